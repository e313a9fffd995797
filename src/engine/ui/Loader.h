#pragma once

#include <memory>
#include <string>

#include "engine/ui/Component.h"
#include "engine/ui/SlicedPicture.h"

namespace Engine::UI {

/// Shows what the game chooses: a picture or component by its address, or a picture from elsewhere. It is touched in
/// its whole box.
class Loader final : public Component {
public:
    enum class Fit {
        Contain,  ///< as large as the box allows, undistorted
        Shrink,   ///< the same, but never larger than it is
        Cover,    ///< fills the box undistorted; the rest of a picture is cut off
        Stretch,
        None,
    };
    enum class Align { Left, Centre, Right };
    enum class VerticalAlign { Top, Middle, Bottom };

    Loader() { SetSolid(true); }

    const std::string& Address() const { return address_; }
    /// "ui://Package/Item". An unknown one shows nothing and writes a console line; an empty one clears.
    void SetAddress(std::string address);
    /// None clears.
    void SetPicture(const std::shared_ptr<const Picture>& picture);
    /// A part of it, in its own pixels from the top left corner.
    void SetPicture(const std::shared_ptr<const Picture>& picture, const Rect& part);
    /// A picture made at run time.
    void SetRegion(PictureRegion region);
    void Clear();

    /// The content's own size; zero without content.
    Vec2 ContentSize() const;
    /// Where the content lies in the box.
    Rect ContentArea() const;
    /// The component shown, if it is one.
    Ref<Widget> ContentObject() const { return object_; }

    void SetFit(Fit fit);
    void SetAlign(Align align);
    void SetVerticalAlign(VerticalAlign align);
    /// Tints a picture.
    Color GetColor() const { return color_; }
    void SetColor(Color color) { color_ = color; }

private:
    void OnResized() override { PlaceObject(); }
    void Paint(const Painting& painting) const override;
    PictureGrid Shape() const override;
    void PlaceObject();

    std::string address_;
    SlicedPicture picture_;
    Ref<Widget> object_;
    Fit fit_ = Fit::Contain;
    Vec2 alignment_{0.5f, 0.5f};
    Color color_;
};

}  // namespace Engine::UI
