#pragma once

#include <vector>

#include "core/events/Subscriptions.h"
#include "core/module/Facade.h"
#include "core/module/Proxy.h"

namespace Game {

enum class MailState { unRead = 0, readed = 1 };

struct MailRewardItem {
    int ItemId = 0;
    int ItemCount = 0;
};

struct MailInfo {
    int MailId = 0;
    int Title = 0;    ///< a client string
    int Content = 0;  ///< a client string
    std::vector<MailRewardItem> Items;
    MailState State = MailState::unRead;
};

/// The player's mails. `MailFacade` registers it for the whole run.
class MailProxy final : public Proxy {
public:
    static constexpr const char* NAME = "MailProxy";

    static Ref<MailProxy> Find() { return MediatorFacadeHelper::GetProxy<MailProxy>(NAME); }

    MailProxy() : Proxy(NAME) {}

    void OnRegister() override {
        subscriptions_.Add(GameEventType::Mail_InitMailData, Bind(this, &MailProxy::OnInitUserMailData));
    }
    void OnRemove() override { subscriptions_.RemoveAll(); }

    std::vector<MailInfo> MailItemList;

private:
    /// Where a source of mails would fill the list. The server has none.
    void OnInitUserMailData() {}

    Subscriptions subscriptions_;
};

}  // namespace Game
