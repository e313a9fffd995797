/*
 * Takes tokens from a Hold, which is on as long as one of them is held, and ends them by hand or
 * through their owner.
 */
#include "engine/base/Hold.h"

#include "support/EngineTest.h"

namespace Engine {
namespace {

class HoldTest : public EngineTest {
protected:
    Hold hold_;
};

TEST_F(HoldTest, IsOnUntilTheLastTokenEndsByHandOrWithItsOwner) {
    Own<Object> panel = MakeOwn<Object>();
    const Hold::Token byHand = hold_.Take(scope_), withOwner = hold_.Take(panel);
    byHand.End();
    // Ending a token again must not count against the other one.
    byHand.End();
    EXPECT_TRUE(hold_.IsOn());
    EXPECT_EQ(Hold::TokensHeld(), 1);

    const Ref<Object> gone = panel;
    panel.Reset();
    withOwner.End();
    EXPECT_FALSE(hold_.Take(gone).IsHeld());
    EXPECT_EQ(hold_.Count(), 0);
}

TEST_F(HoldTest, SetKeepsOneTokenAtMostAndNeverEndsAnothers) {
    Object owner;
    Hold::Token token;
    // The second true adds no token, so one false is enough to switch off.
    for (const bool held : {false, true, true, false}) hold_.Set(token, &owner, held);
    EXPECT_FALSE(hold_.IsOn());
    hold_.Take(scope_);
    hold_.Set(token, &owner, false);
    EXPECT_TRUE(hold_.IsOn());
}

TEST_F(HoldTest, ATokenMayOutliveItsHold) {
    // The temporary Hold is gone after this statement.
    const Hold::Token token = Hold().Take(scope_);
    token.End();
    EXPECT_EQ(Hold::TokensHeld(), 0);
}

}  // namespace
}  // namespace Engine
