#pragma once

#include <memory>
#include <string_view>

#include "core/ui/RequireChild.h"

namespace Game {

class StoryProxy;
struct StoryConfig;

/// One part of the story's panel, bound to a child of it. The mediator owns it and makes it anew for every story.
class StoryBaseView : public Object {
public:
    void InitView(const Ref<UI::Component>& parent, std::string_view viewName) {
        _view = RequireChild<UI::Component>(parent, viewName);
        if (_view) OnGetUIElement();
    }
    void SetActive(bool active) {
        if (_view) _view->SetVisible(active);
    }
    void Dispose() {
        if (_view) _view->Dispose();
    }

    virtual void OnGetUIElement() {}
    virtual void UpdateViewInfo(Ref<StoryProxy>) {}
    virtual void UpdateViewInfo(Ref<StoryProxy>, int /*index*/) {}
    virtual void UpdateViewInfo(Ref<StoryProxy>, std::shared_ptr<const StoryConfig>) {}
    virtual void OnDestory() {}

protected:
    template <class T = UI::Widget>
    Ref<T> Child(std::string_view name) const {
        return RequireChild<T>(_view, name);
    }

    Ref<UI::Component> _view;
    Ref<StoryProxy> _storyProxy;
};

}  // namespace Game
