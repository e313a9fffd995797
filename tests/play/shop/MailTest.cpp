/*
 * Plays the mail panel and the gift code window through taps and typed text, then compares what
 * they show with the player's balances. The mail test fills the proxy's list itself, since an
 * opened panel reads it from there.
 */
#include "ShopFixture.h"
#include "economy/MailProxy.h"
#include "engine/ui/TextInput.h"
#include "support/driver/Treasures.h"

namespace Game {
namespace {

class Mailbox : public ShopFixture {};

TEST_F(Mailbox, AMailIsOnlyShownAndOutlastsThePanel) {
    StartInGarden();
    Open(Event::Mail_BuildMailMediator);
    EXPECT_TRUE(Shows(7010104) && !Play::Find("btn_delall"));
    TapAway();
    EXPECT_FALSE(Play::Find("MailMediator"));

    auto& mails = MailProxy::Find()->MailItemList;
    // Row 1 is the second mail, whose 200 of 1010002 show up as x200. They are not paid out, and
    // neither delete button shortens this list.
    mails = {{1, 7010258, 7010257, {}}, {2, 7010259, 7010316, {{1010002, 200}}}};
    Open(Event::Mail_BuildMailMediator);
    Treasures::TapRow("m_mailList", 1);
    EXPECT_TRUE(Shows(7010316));
    EXPECT_EQ(Play::Texts("m_items"), Lines{"x200"});
    Press("btn_delMail");
    EXPECT_EQ(Play::Texts("m_mailList").size(), 3) << "two titles, and one is read";
    Press("btn_delall");
    EXPECT_FALSE(Play::Find("MailMediator"));
    EXPECT_EQ(mails.size(), 2);
    EXPECT_EQ(Balance(Gold), 600);
}

class GiftCode : public ShopFixture {};

TEST_F(GiftCode, OnlyAWellFormedCommandClosesTheWindow) {
    constexpr int Empty = 7010198, Invalid = 7010199;
    // A code without a tip closes the window even if it has no effect, as with ADD and red.
    // 2147483648 is one more than a 32-bit int holds and is refused.
    const struct {
        const char* code;
        int tip = 0, gold = 0, trowels = 0;
    } cases[] = {
        {"  ", Empty},
        {"add_res_1010002_5", Invalid},
        {"@add_res_1010002@5", Invalid},
        {"@add_res_1010002_2147483648", Invalid},
        {"@ADD_res_1010002_5"},
        {"@red_res_1010002_5"},
        {"any_1@ add__res 1010002_ 5_more@x", 0, 5},
        {"@Red_res_1010002_7", 0, -7},
        {"@add_item_1020001_3", 0, 0, 3},
        {"@Red_item_1020001_2", 0, 0, -2},
    };
    StartInGarden();
    for (const auto& [code, tip, gold, trowels] : cases) {
        SCOPED_TRACE(code);
        // Taken anew for each case, because the balances carry over from one code to the next.
        const std::pair expected(Balance(Gold) + gold, Items(Trowel) + trowels);
        Open(Event::UICommon_ShowExchangeCodeWindow);
        Play::Press("m_input");
        Play::Type(code);
        Press("btn_submit");
        EXPECT_EQ(std::pair(Balance(Gold), Items(Trowel)), expected);
        EXPECT_EQ(Play::Find("btn_submit") != nullptr, tip != 0);
        if (tip == 0) continue;
        EXPECT_TRUE(Shows(tip));
        Press("frame/closeButton");
    }
}

}  // namespace
}  // namespace Game
