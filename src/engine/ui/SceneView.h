#pragma once

#include <string>

#include "engine/scene/Renderer.h"
#include "engine/ui/Component.h"

namespace Engine::UI {

/// Shows a UI component at a scene object's place: a number on a piece, a bubble over a head. 100 px are 1 unit and y
/// runs down. It is sorted, scaled and hidden like a sprite of that object, but never turns or mirrors, and takes no
/// touches. The component is disposed with it.
class SceneView final : public Renderer {
public:
    struct Authored {
        RendererLook look;
        std::string package, component;

        static Authored Read(ComponentReader& reader);
    };

    SceneView() = default;
    explicit SceneView(const Authored& authored);

    /// An authored one is made when it is first asked for, at the latest in the object's first frame; its package must
    /// be loaded by then.
    Ref<UI::Component> Content();
    /// Takes it from its parent, and disposes the one shown before. Its x and y count from the object's place.
    void SetContent(const Ref<UI::Component>& content);

    void Draw(Batch& batch, const DrawPlace& place) const override;

private:
    void OnStarted() override { Content(); }
    void OnDestroyed() override { SetContent(nullptr); }

    std::string package_, component_;  // until it has been made
    Ref<UI::Component> content_;
};

}  // namespace Engine::UI
