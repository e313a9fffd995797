/*
 * Collects shrunk pictures and draws them as one page of rows with captions. The first picture
 * that is not empty fixes the columns and the shrinking for the whole sheet, so later ones must
 * have its size, and the count given at the start must match what is added. Draw places the kept
 * cells in a batch and takes a snapshot of it.
 */
#include "ContactSheet.h"

#include <algorithm>
#include <cmath>

#include "engine/app/Snapshot.h"
#include "engine/text/TextLayout.h"

namespace Engine {
namespace {

constexpr int LongestSide = 2600;
constexpr int Gap = 6;
constexpr int CaptionHeight = 26;

/// Each pixel is the mean of a square of the picture's.
Pixels Shrunk(const Pixels& picture, int by) {
    // Rounds down, so a rest at the right and lower edge is dropped: 1001 pixels shrunk by 2 give
    // 500.
    Pixels small = Pixels::Blank(picture.width / by, picture.height / by);
    for (int y = 0; y < small.height; ++y) {
        for (int x = 0; x < small.width; ++x) {
            for (int channel = 0; channel < 4; ++channel) {
                int sum = 0;
                for (int i = 0; i < by * by; ++i) sum += picture.At(x * by + i % by, y * by + i / by)[channel];
                small.At(x, y)[channel] = static_cast<std::uint8_t>(sum / (by * by));
            }
        }
    }
    return small;
}

// Rounds up: 7 pictures in 3 columns need 3 rows. ChooseLayout also uses it to find the factor for
// shrinking.
int RowsFor(int count, int columns) {
    return (count + columns - 1) / columns;
}

}  // namespace

void ContactSheet::ChooseLayout(const Pixels& picture) {
    if (columns_ == 0) {
        // Solves for a page 1.5 times as wide as high. Twelve pictures of 400 by 800 give the root
        // of 36, so 6 columns and 2 rows, which is 2400 by 1600.
        columns_ = static_cast<int>(std::lround(std::sqrt(1.5 * pictureCount_ * picture.height / picture.width)));
    }
    columns_ = std::clamp(columns_, 1, pictureCount_);
    const int side = std::max(picture.width * columns_, picture.height * RowsFor(pictureCount_, columns_));
    // A longer side of 4800 gives 2, one of 2400 gives 1. Gaps and captions are not counted, so
    // the page can come out slightly larger than the limit.
    if (pictureCount_ > 1) shrink_ = RowsFor(side, LongestSide);
}

void ContactSheet::Add(const Pixels& picture, std::string caption) {
    if (picture.bytes.empty()) return;
    if (cells_.empty()) ChooseLayout(picture);
    cells_.push_back({Shrunk(picture, shrink_), std::move(caption)});
}

Pixels ContactSheet::Draw() const {
    if (cells_.size() < 2) return cells_.empty() ? Pixels() : cells_.front().picture;
    const Vec2 size{static_cast<float>(cells_.front().picture.width),
                    static_cast<float>(cells_.front().picture.height)};
    const Vec2 pitch = size + Vec2{Gap, CaptionHeight};
    const auto at = [&](int column, int row) {
        return Vec2{Gap + pitch.x * static_cast<float>(column), pitch.y * static_cast<float>(row)};
    };

    Batch batch;
    // The place one column and one row past the last cell marks the far corner of the page.
    batch.Begin(at(columns_, RowsFor(static_cast<int>(cells_.size()), columns_)) + Vec2{0, Gap});
    for (int i = 0; const Cell& cell : cells_) {
        const Affine place = Affine::Translation(at(i % columns_, i / columns_));
        ++i;
        batch.Add(Texture::Create(cell.picture), place, {0, CaptionHeight, size.x, size.y}, Batch::WholeTexture);
        TextLayout caption;
        caption.SetStyle({.size = 20, .fit = TextFit::WidthFollows});
        caption.SetText(cell.caption);
        caption.Draw(batch, place);
    }
    return Snapshot::Take(batch);
}

}  // namespace Engine
