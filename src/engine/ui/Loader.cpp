/*
 * Shows either a picture or a component made from an address, fitted and aligned in the loader's
 * box. Each setter of content clears the old content first, so the two are not shown together.
 * ContentArea does the fitting for both: a picture is painted into that area, while a component is
 * moved and scaled to it by PlaceObject, which runs again whenever the box, fit or alignment
 * changes.
 */
#include "engine/ui/Loader.h"

#include <algorithm>

#include "engine/base/Console.h"
#include "engine/render/Batch.h"
#include "engine/ui/Packages.h"

namespace Engine::UI {

void Loader::Clear() {
    address_.clear();
    picture_ = {};
    if (object_) object_->Dispose();
}

void Loader::SetAddress(std::string address) {
    // The same address keeps a component that is already shown, along with its state. A picture is
    // looked up again.
    if (address == address_ && object_) return;
    Clear();
    address_ = std::move(address);
    if (address_.empty()) return;
    if (auto picture = Packages::FindPicture(address_)) {
        picture_ = std::move(*picture);
    } else if ((object_ = Packages::CreateAt(address_))) {
        // With its pivot at zero, the object can be placed by the top left corner of the content
        // area.
        object_->SetPivot({});
        AddChild(object_);
        PlaceObject();
    } else {
        Console::Error("There is no picture or component at \"{}\"", address_);
    }
}

void Loader::SetPicture(const std::shared_ptr<const Picture>& picture) {
    Clear();
    if (picture) picture_ = SlicedPicture::Of(*picture);
}

void Loader::SetPicture(const std::shared_ptr<const Picture>& picture, const Rect& part) {
    SetRegion(picture ? picture->Region().Part(part) : PictureRegion());
}

void Loader::SetRegion(PictureRegion region) {
    Clear();
    picture_.region = std::move(region);
}

void Loader::SetFit(Fit fit) {
    fit_ = fit;
    PlaceObject();
}

void Loader::SetAlign(Align align) {
    // The enumerators 0, 1 and 2 become 0, 0.5 and 1, the share of the free room that lies before
    // the content.
    alignment_.x = static_cast<float>(align) / 2;
    PlaceObject();
}

void Loader::SetVerticalAlign(VerticalAlign align) {
    alignment_.y = static_cast<float>(align) / 2;
    PlaceObject();
}

Vec2 Loader::ContentSize() const {
    return object_ ? object_->Size() : picture_.region.size;
}

Rect Loader::ContentArea() const {
    Vec2 size = ContentSize();
    // A loader without a size has nothing to fit its content to.
    if (size.x > 0 && size.y > 0 && Size() != Vec2()) {
        // For content of 200 by 50 in a box of 100 by 100 these are 0.5 and 2. Contain takes 0.5
        // and gives 100 by 25; Cover takes 2 and gives 400 by 100.
        const float across = Width() / size.x, down = Height() / size.y;
        switch (fit_) {
            case Fit::Contain: size = size * std::min(across, down); break;
            case Fit::Shrink: size = size * std::min({across, down, 1.0f}); break;
            case Fit::Cover: size = size * std::max(across, down); break;
            case Fit::Stretch: size = Size(); break;
            case Fit::None: break;
        }
    }
    // Negative when the content is larger than the box: centred content 400 wide in a box of 100
    // starts at -150.
    const Vec2 corner = (Size() - size) * alignment_;
    return {corner.x, corner.y, size.x, size.y};
}

void Loader::PlaceObject() {
    if (!object_) return;
    const Rect area = ContentArea();
    const Vec2 size = object_->Size();
    object_->SetPosition(area.Position());
    // Content without a width or height keeps its scale, as there is nothing to divide by.
    if (size.x > 0 && size.y > 0) object_->SetScale({area.width / size.x, area.height / size.y});
}

void Loader::Paint(const Painting& painting) const {
    // Other fits are not clipped, so with None large content reaches beyond the box.
    const bool cuts = fit_ == Fit::Cover && Size() != Vec2();
    if (cuts) painting.batch.PushClip(painting.toGlobal, {0, 0, Width(), Height()});
    picture_.Paint(painting, ContentArea(), color_);
    Component::Paint(painting);
    if (cuts) painting.batch.PopClip();
}

PictureGrid Loader::Shape() const {
    return object_ ? Widget::Shape() : picture_.GridOver(ContentArea());
}

}  // namespace Engine::UI
