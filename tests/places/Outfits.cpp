// Every piece of clothing, worn and as its icon.

#include "config/WardrobeTables.h"
#include "core/ui/UIManager.h"
#include "engine/ui/Ui.h"
#include "support/driver/Place.h"
#include "support/driver/Travel.h"
#include "wardrobe/ClothesChangeHelper.h"

namespace Game {
namespace {

// The widget joins the root before it is returned, so callers can finish it in the same
// expression, with a colour, an address or clothes.
template <class Kind>
Ref<Kind> AddToRoot(Vec2 position, Vec2 size) {
    const auto widget = UI::Make<Kind>();
    widget->SetPosition(position);
    widget->SetSize(size);
    UI::Root::Instance().AddChild(widget);
    return widget;
}

// The sheet has the size of the whole root and goes in before any clothes, so it hides the main
// view and lies behind what is added later.
void ShowSand() {
    Play::StartGame();
    Travel::ToMain();
    Play::Wait(2);  // until the login's tip has gone
    AddToRoot<UI::Graph>({}, UI::Root::Instance().Size())->SetColor(Color{0.97f, 0.91f, 0.79f, 1});
}

/// Twelve of them fill the screen.
void Dress(const std::vector<std::vector<int>>& outfits) {
    // Lays the figures out in rows of six. Index 7 gives column 1 and row 1, so its feet are at
    // 170 + 318 = 488 and 520 + 535 = 1055. A thirteenth outfit would start a third row at 1590.
    for (int i = 0; i < std::ssize(outfits); ++i) {
        const Vec2 feet{170.f + static_cast<float>(i % 6) * 318, 520.f + static_cast<float>(i / 6) * 535};
        ClothesChangeHelper::SetClothesView(AddToRoot<UI::Graph>(feet, {}), 50, {}, outfits[i]);
    }
    Play::Wait(0.5);
}

const Place suits("outfits", "the eight suits and the brands' four rewards", [] {
    ShowSand();
    std::vector<std::vector<int>> outfits;
    for (const auto& [id, suit] : SuitCfgManager::Instance().TableDataDict()) outfits.push_back(suit->clothesId);
    // The rewards follow the suits from the table: eight and four make the twelve that Dress has
    // room for.
    outfits.insert(outfits.end(),
                   {{10037, 10002, 10003}, {10010, 10011, 10038}, {10023, 10039, 10021}, {10028, 10040}});
    Dress(outfits);
});

// The lists hold from two to five ids, and a slot that no id covers stays empty.
const Place mixed("outfits-mixed", "twelve mixes across suits, some with empty slots", [] {
    ShowSand();
    Dress({{10001, 10002},
           {10010, 10024, 10008},
           {10037, 10034, 10018},
           {10032, 10006, 10025, 10021, 10009},
           {10019, 10015, 10007, 10030, 10036},
           {10005, 10033, 10016, 10026, 10013},
           {10014, 10029, 10008, 10027},
           {10028, 10006, 10034, 10012, 10004},
           {10001, 10040, 10035, 10022},
           {10023, 10011, 10017, 10009},
           {10032, 10039, 10003, 10031},
           {10037, 10024, 10016, 10008, 10038}});
});

const Place icons("clothes-icons", "the icons of all clothes", [] {
    ShowSand();
    // The icon addresses below point into this package, so it has to be loaded before the first
    // loader gets one.
    UIManager::Instance().LoadPackageAsset("Panel_ClothesChange");
    for (int i = 0; const auto& [id, piece] : ClothesCfgManager::Instance().TableDataDict()) {
        // Eight icons to a row: index 9 lands at 20 + 238 = 258 and 8 + 214 = 222. With icons of
        // 206 this leaves gaps of 32 across and 8 down.
        const Vec2 corner{20.f + static_cast<float>(i % 8) * 238, 8.f + static_cast<float>(i / 8) * 214};
        AddToRoot<UI::Loader>(corner, {206, 206})->SetAddress("ui://Panel_ClothesChange/" + piece->iconRes);
        ++i;
    }
    Play::Wait(0.1);
});

}  // namespace
}  // namespace Game
