/*
 * Looks up a picture by its address and paints it over the widget's whole box, with the same
 * rectangle used for its touch shape.
 */
#include "engine/ui/Image.h"

#include "engine/base/Console.h"
#include "engine/render/Mask.h"
#include "engine/ui/Packages.h"

namespace Engine::UI {

void Image::SetAddress(std::string address) {
    address_ = std::move(address);
    const auto found = Packages::FindPicture(address_);
    if (!found && !address_.empty()) Console::Error("There is no picture at \"{}\"", address_);
    // An address that finds nothing replaces the previous picture with an empty one.
    picture_ = found.value_or(SlicedPicture());
}

void Image::Paint(const Painting& painting) const {
    picture_.Paint(painting, {0, 0, Width(), Height()}, color_);
}

PictureGrid Image::Shape() const {
    return picture_.GridOver({0, 0, Width(), Height()});
}

}  // namespace Engine::UI
