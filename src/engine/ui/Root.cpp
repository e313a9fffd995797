/*
 * Draws the whole UI and finds what lies under a point. Both follow the order of children_, in
 * which later ones lie on top and sorting orders must ascend, as DrawAll splits the list by binary
 * search. The modal layer is not in that list; drawing and touch each put it right below the
 * topmost visible modal window. The free functions convert between screen, global and root space
 * or pass settings on to the toolkit.
 */
#include "engine/ui/Root.h"

#include <algorithm>

#include "engine/app/Screen.h"
#include "engine/render/Batch.h"
#include "engine/scene/CameraStack.h"
#include "engine/ui/Toolkit.h"

namespace Engine::UI {

Root::Root() : modalLayer_(Make<Graph>()) {
    SetName("UIRoot");
    SetSize(DesignSize);
    modalLayer_->SetName("ModalLayer");
    modalLayer_->SetSize(DesignSize);
    // Relations pass on only changes, so the layer must have the root's size before this to match
    // it from then on.
    modalLayer_->GetRelations().Keep(Edge::Width, *this, Edge::Width);
    modalLayer_->GetRelations().Keep(Edge::Height, *this, Edge::Height);
}

Root& Root::Instance() {
    return Toolkit::Instance().GetRoot();
}

Rect Root::SafeArea() const {
    const Rect safe = Screen::SafeArea();
    // The top left corner is y + height on a screen that counts from the bottom. At a content
    // scale of 2, a strip of 100 window pixels on the left gives a corner at x = 50 and takes 50
    // off the width.
    const Vec2 corner = ScreenToGlobal({safe.x, safe.y + safe.height}) / contentScale_;
    const Vec2 size = Size() - (Screen::Size() - safe.Size()) / contentScale_;
    return {corner.x, corner.y, size.x, size.y};
}

Ref<Window> Root::TopModalWindow() const {
    for (auto child = children_.rbegin(); child != children_.rend(); ++child) {
        auto* window = dynamic_cast<Window*>(*child);
        if (window && window->IsModal() && window->IsVisible()) return window;
    }
    return nullptr;
}

Ref<Widget> Root::ObjectAt(Vec2 global) {
    if (!IsVisible() || !IsTouchable()) return nullptr;
    const Vec2 point = GlobalToLocal(global);
    const Ref<Window> modal = TopModalWindow();
    for (auto child = children_.rbegin(); child != children_.rend(); ++child) {
        if (Widget* hit = (*child)->Hit(point)) return hit;
        // The window itself was missed, so the layer takes the touch and nothing below can be
        // reached.
        if (modal.Get() == *child) return modalLayer_;
    }
    return nullptr;
}

void Root::DrawAll(Batch& batch) const {
    const Painting painting{batch, Affine::Scaling({contentScale_, contentScale_}) * ToParent(), Alpha(), IsGreyed()};
    const auto drawEach = [&, modal = TopModalWindow().Get()](auto first, auto last) {
        for (; first != last && IsVisible(); ++first) {
            // Filling just before the window darkens what has been drawn so far and leaves the
            // window and all later children bright.
            if (*first == modal && modal->Darkens()) {
                batch.Fill(painting.toGlobal, {0, 0, Width(), Height()}, painting.With(modalColor_));
            }
            (*first)->Draw(painting);
        }
    };
    // Scene objects of the UI layer stand above the panels of order 0 and below all higher ones.
    const auto higher = std::ranges::upper_bound(children_, 0, {}, &Widget::SortingOrder);
    drawEach(children_.begin(), higher);
    // Drawn even when the root is hidden, unlike the children on either side.
    CameraStack::UICamera()->Draw(batch);
    drawEach(higher, children_.end());
    if (IsVisible()) DrawNodeContent(painting);
}

void Root::HidePopupsAbove(const Ref<Widget>& touched) {
    // A window of a higher order lies over a popup without being beside it.
    const auto covers = [&](const Window& popup) {
        return touched && std::ranges::any_of(children_, [&](const Widget* child) {
                   return child->SortingOrder() > popup.SortingOrder() && dynamic_cast<const Window*>(child) &&
                          touched->IsWithin(*child);
               });
    };
    // Loops over a copy, so a Hide that changes popups_ cannot upset the iteration.
    const auto popups = popups_;
    for (auto popup = popups.rbegin(); popup != popups.rend(); ++popup) {
        if (!*popup) continue;
        // Going from the top down, this stops at the popup that was touched and leaves those
        // beneath it open. With nothing touched, all are hidden.
        if (touched && touched->IsWithin(**popup)) return;
        if (!covers(**popup)) (*popup)->Hide();
    }
}

Vec2 ScreenToGlobal(Vec2 screen) {
    return Screen::FlipY(screen);
}

Vec2 GlobalToScreen(Vec2 global) {
    return Screen::FlipY(global);
}

std::optional<Vec2> WorldToRoot(Vec3 world) {
    const Ref<Camera> camera = CameraStack::Main();
    // Without a main camera there is nothing to project with.
    if (!camera) return std::nullopt;
    return Root::Instance().GlobalToLocal(ScreenToGlobal(camera->WorldToScreen(world)));
}

bool IsPointerOverUI(int finger) {
    return Toolkit::Instance().Touches().IsOverUI(Root::Instance(), finger);
}

void SetSoundPlayer(Delegate<std::string> player, std::string tapSound) {
    Toolkit::Instance().soundPlayer = std::move(player);
    Toolkit::Instance().tapSound = std::move(tapSound);
}

void SetSoundsOn(bool on) {
    Toolkit::Instance().soundsOn = on;
}

}  // namespace Engine::UI
