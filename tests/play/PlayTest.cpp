#include "support/driver/Play.h"

#include "engine/ui/Root.h"
#include "support/EngineTest.h"

namespace Engine {
namespace {

class Player : public EngineTest {
protected:
    template <class T>
    static Ref<T> Add(const Ref<UI::Component>& parent, const char* name, Vec2 position) {
        const Ref<T> widget = UI::Make<T>();
        widget->SetName(name);
        widget->SetPosition(position);
        widget->SetSize({100, 100});
        parent->AddChild(widget);
        return widget;
    }
};

TEST_F(Player, PressesOnlyWhatAFingerCouldReach) {
    const Ref<UI::Component> root = &UI::Root::Instance();
    const auto button = Add<UI::Graph>(Add<UI::Component>(root, "shop", {300, 200}), "buy", {});
    Add<UI::Graph>(root, "buy", {900, 200});
    int clicks = 0;
    button->OnClick().Set(Bind(scope_, [&] { ++clicks; }));

    Play::Press("buy");
    EXPECT_EQ(clicks, 0) << "the topmost one is meant";
    Play::Press("shop/buy");
    EXPECT_EQ(clicks, 1);

    const auto cover = Add<UI::Graph>(root, "cover", {300, 200});
    EXPECT_THROW(Play::Press("shop/buy"), std::runtime_error);
    cover->Dispose();
    button->SetVisible(false);
    EXPECT_THROW(Play::WaitFor("shop/buy", 1), std::runtime_error);
}

}  // namespace
}  // namespace Engine
