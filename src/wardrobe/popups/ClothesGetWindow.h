#pragma once

#include "core/events/Subscriptions.h"
#include "core/types/ClothesTypes.h"
#include "core/ui/popups/ClosedWindows.h"
#include "engine/ui/Button.h"
#include "engine/ui/Window.h"

namespace Game {

/// Announces a piece of clothing that has just been gained, and offers the collection book. It can be left once the
/// name has come. The popup manager opens and disposes it.
class ClothesGetWindow final : public UI::Window {
public:
    static constexpr const char* NAME = ClosedWindows::ClothesGet;

    ClothesGetWindow();

    void SetData(AddClothesWinodwFrom from, int clotheId);

private:
    void OnInit() override;
    void OnHide() override;

    void OnPieceShown();
    void OnNameShown();
    void OnBeginnerReady();
    void OnGoCollectionClick();
    void OnBackClick();

    AddClothesWinodwFrom _from = AddClothesWinodwFrom::Null;
    int _clotheId = 0;
    bool _closeByCloseBtn = false;
    Ref<UI::Component> piece_, label_;
    Ref<UI::Button> goCollection_, back_;
    Subscriptions subscriptions_;
};

}  // namespace Game
