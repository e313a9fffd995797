#pragma once

#include <string>

#include "engine/ui/SlicedPicture.h"
#include "engine/ui/Widget.h"

namespace Engine::UI {

/// A picture of a package, stretched over the box apart from its authored borders.
class Image final : public Widget {
public:
    const std::string& Address() const { return address_; }
    /// "ui://Package/Item". An unknown one shows nothing and writes a console line; an empty one clears.
    void SetAddress(std::string address);
    const SlicedPicture& GetPicture() const { return picture_; }

    Color GetColor() const { return color_; }
    void SetColor(Color color) { color_ = color; }

private:
    void Paint(const Painting& painting) const override;
    PictureGrid Shape() const override;

    std::string address_;
    SlicedPicture picture_;
    Color color_;
};

}  // namespace Engine::UI
