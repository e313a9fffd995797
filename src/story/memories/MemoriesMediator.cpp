/*
 * Fills the gallery with one row per memory record of the proxy. GetUIElement gives the list its
 * renderer, and InitComplete then sets the item count, from which the list asks RenderMemory for
 * its rows. The renderer therefore has to be in place before the count.
 */
#include "story/memories/MemoriesMediator.h"

#include "core/module/Facade.h"
#include "core/ui/CommonMethods.h"
#include "core/ui/FirstOpening.h"
#include "engine/ui/Ui.h"
#include "story/memories/MemoriesProxy.h"

namespace Game {
namespace {

constexpr int TitleText = 7010040;

}  // namespace

void MemoriesMediator::GetMediatorData() {
    proxy_ = MediatorFacadeHelper::GetProxy<MemoriesProxy>(MemoriesProxy::NAME);
}

void MemoriesMediator::GetUIElement() {
    frame_ = PanelCommonBase::On(Child<UI::Component>("frame"), TitleText,
                                 Bind(this, [] { Raise(GameEventType::Memories_CloseMemoriesMediator); }));

    list_ = RequireChild<UI::List>(Child<UI::Component>("m_listCom"), "memeriesList");
    list_->SetRenderer(Bind(this, &MemoriesMediator::RenderMemory));
}

void MemoriesMediator::InitComplete() {
    CheckOpenBeginnerTutorial(NAME);
    // The views of an earlier filling go first, as RenderMemory only ever appends.
    CommonMethods::ClearViewList(items_);
    list_->SetItemCount(static_cast<int>(proxy_->MemoryDatas.size()));
}

void MemoriesMediator::OnDestoryView() {
    CommonMethods::ClearViewList(items_);
    frame_->OnDestoryComponent();
}

void MemoriesMediator::RenderMemory(int index, const UI::List::Row& row) {
    const MemoryData& memory = *proxy_->MemoryDatas.at(index);
    const auto& item = items_.emplace_back(MakeOwn<MemoryItemView>());
    // The component comes before the data, because the data is written into the row's children.
    item->SetComponent(row);
    item->SetData(memory.MemoryId, memory.Unlocked);
}

}  // namespace Game
