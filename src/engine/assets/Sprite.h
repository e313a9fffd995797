#pragma once

#include <memory>

#include "engine/assets/Asset.h"
#include "engine/base/Math.h"

namespace Engine {

class Sprite;
class Texture;

/// The part of a texture that shows a drawing. A copy keeps the pixels after their bundle has closed.
struct PictureRegion {
    std::shared_ptr<Texture> texture;  ///< none: nothing is shown
    Rect uv{0, 0, 1, 1};               ///< from 0 to 1, y down
    Vec2 size;                         ///< of the drawing in design pixels, whatever factor it was built at

    /// A part of it, given in design pixels from its top left corner.
    PictureRegion Part(Rect part) const;
};

/// The borders of a nine-slice picture that don't stretch, in design pixels.
struct Borders {
    float left = 0, top = 0, right = 0, bottom = 0;

    bool IsNone() const { return *this == Borders(); }
    bool operator==(const Borders&) const = default;
};

/// A drawing: "X.svg" in the sources, "X.png" to the game. Emptied, it keeps its size and has no texture.
class Picture : public Asset {
public:
    static constexpr std::string_view Kind = "picture";
    /// Every built picture can serve as a sprite too, so one path never stands for two objects.
    using LoadedAs = Sprite;

    Picture() = default;
    Picture(std::string name, PictureRegion region) : Asset(std::move(name)), region_(std::move(region)) {}

    const PictureRegion& Region() const { return region_; }
    Vec2 Size() const { return region_.size; }

protected:
    void Empty() override { region_.texture = nullptr; }

    PictureRegion region_;
};

/// How a built picture is stored: its measures, and where its pixels are.
struct SpriteRecord {
    Vec2 size;
    float factor = 1;
    Vec2 pivot;
    Borders borders;
    std::string page;   ///< path of the `TexturePage`
    std::string atlas;  ///< name of the atlas that holds the page; empty when the picture's own bundle does
    Rect uv{0, 0, 1, 1};

    std::string Encode() const;
    /// Throws `FormatError`.
    static SpriteRecord Decode(std::string_view bytes);
};

/// A picture with a pivot and borders.
class Sprite : public Picture {
public:
    Sprite() = default;
    Sprite(std::string name, PictureRegion region, Vec2 pivot, Borders borders = {});

    /// In design pixels from the top left corner, y down; the centre unless authored.
    Vec2 Pivot() const { return record_.pivot; }
    const Borders& Slices() const { return record_.borders; }

private:
    void Decode(const Blob& data) override;
    void Link() override;
    void Empty() override;

    SpriteRecord record_;
    std::shared_ptr<Asset> page_;
};

}  // namespace Engine
