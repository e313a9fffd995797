#pragma once

#include <type_traits>

#include "core/events/EventCenter.h"
#include "core/ui/FairyBase.h"
#include "match/MatchProxy.h"

namespace Game {

/// The base of the four popups round a level. The match module makes a new one for every opening; its view is the
/// component of its own name in the level's package.
class LevelPopup : public FairyBase {
public:
    std::string SetPackageName() const override;
    std::string GetViewComponentName() const override { return MediatorName(); }

protected:
    using Event = GameEventType;

    explicit LevelPopup(std::string name) : FairyBase(std::move(name)) {}

    /// Shows a UI text in a child that is a text or a button.
    void SetCaption(std::string_view child, int textId) const;

    const Ref<MatchProxy> _matchProxy = MatchProxy::Find();
};

}  // namespace Game
