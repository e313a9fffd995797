/*
 * Stores a picture's measures and finds the texture that shows it. Decode reads the record and
 * sets up a region without a texture; Link, which must come later, fetches the page from a bundle
 * or an atlas and fills the texture in. Empty lets go of both texture and page but leaves the
 * measures.
 */
#include "engine/assets/Sprite.h"

#include <array>

#include "engine/assets/Atlas.h"
#include "engine/assets/Bundle.h"
#include "engine/base/Console.h"

namespace Engine {
namespace {

/// The numbers of a record in the order in which they are stored.
template <class Record>
auto NumbersOf(Record& r) {
    // Encode and Decode both walk this list, so its order is the stored format: a change here
    // makes entries built before it unreadable.
    return std::array{&r.size.x,       &r.size.y,      &r.factor,        &r.pivot.x,        &r.pivot.y,
                      &r.borders.left, &r.borders.top, &r.borders.right, &r.borders.bottom, &r.uv.x,
                      &r.uv.y,         &r.uv.width,    &r.uv.height};
}

}  // namespace

PictureRegion PictureRegion::Part(Rect part) const {
    // Guards the divisions below; a region without a size has no parts.
    if (size.x <= 0 || size.y <= 0) return {};
    // Texture units for each design pixel: a width of 200 over a uv width of 0.5 gives 0.0025, so
    // a part at x = 40 starts 0.1 further right.
    const Vec2 scale{uv.width / size.x, uv.height / size.y};
    return {texture,
            {uv.x + part.x * scale.x, uv.y + part.y * scale.y, part.width * scale.x, part.height * scale.y},
            part.Size()};
}

std::string SpriteRecord::Encode() const {
    ByteWriter writer;
    for (const float* number : NumbersOf(*this)) writer.Float(*number);
    writer.Text(page);
    writer.Text(atlas);
    return writer.Take();
}

SpriteRecord SpriteRecord::Decode(std::string_view bytes) {
    ByteReader reader(bytes);
    SpriteRecord record;
    for (float* number : NumbersOf(record)) *number = reader.Float();
    record.page = reader.Text();
    record.atlas = reader.Text();
    reader.ExpectEnd();
    if (record.size.x <= 0 || record.size.y <= 0 || record.factor <= 0) throw FormatError("the picture has no size");
    return record;
}

Sprite::Sprite(std::string name, PictureRegion region, Vec2 pivot, Borders borders)
    : Picture(std::move(name), std::move(region)), record_{.pivot = pivot, .borders = borders} {}

void Sprite::Decode(const Blob& data) {
    record_ = SpriteRecord::Decode(data.View());
    region_ = {nullptr, record_.uv, record_.size};
}

void Sprite::Link() {
    std::shared_ptr<TexturePage> page;
    std::shared_ptr<Atlas> atlas;
    if (record_.atlas.empty()) {
        page = Bundle::Find<TexturePage>(record_.page);
    } else {
        atlas = Atlas::Request(record_.atlas);
        if (atlas) page = atlas->Page(record_.page);
        if (!page) Console::Error("The sprite {} is without its atlas {}", Path(), record_.atlas);
    }
    if (page) region_.texture = page->GetTexture();
    // An atlas holds its pages, and is in use for as long as one of its sprites is.
    page_ = atlas ? std::shared_ptr<TexturePage>(atlas, page.get()) : page;
}

void Sprite::Empty() {
    Picture::Empty();
    page_ = nullptr;
}

}  // namespace Engine
