#include "economy/raffle/RafflePanel.h"

#include "economy/RaffleProxy.h"

namespace Game {

void RafflePanel::BeginPlay() {
    const Ref<UI::Widget> cover = Child("m_cover");
    cover->SetVisible(true);
    // A key may press the covered cross.
    for (const auto& way : {cover, Part("closeButton")}) way->OnClick().Set(Bind(this, &RafflePanel::CutShort));
}

void RafflePanel::EndPlay() {
    HideMediator();
    RaffleProxy::Find()->ShowPrize();
}

}  // namespace Game
