/*
 * Puts each piece of clothing on the heroine by itself and compares the corners of everything
 * drawn. Outline takes a snapshot of the screen, and a set of outlines reveals any piece that
 * looks like another or changes nothing.
 */
#include <set>

#include "config/WardrobeTables.h"
#include "engine/app/Snapshot.h"
#include "engine/render/Batch.h"
#include "engine/ui/Ui.h"
#include "support/EngineTest.h"
#include "support/driver/Play.h"
#include "support/driver/Travel.h"
#include "wardrobe/ClothesChangeHelper.h"

namespace Game {
namespace {

using SkinsTest = EngineTest;

/// The corners of all that is drawn: two pieces that differ only in colour would have the same.
std::vector<float> Outline() {
    Batch batch;
    Snapshot::Build(batch);
    std::vector<Batch::Vertex> room;
    std::vector<float> corners;
    for (const auto& vertex : batch.VerticesByRun(room))
        corners.insert(corners.end(), {vertex.position.x, vertex.position.y});
    return corners;
}

TEST_F(SkinsTest, EveryPieceChangesTheHeroineInAWayOfItsOwn) {
    Play::StartGame();
    Travel::ToMain();
    const auto holder = UI::Make<UI::Graph>();
    UI::Root::Instance().AddChild(holder);
    const auto heroine = ClothesChangeHelper::SetClothesView(holder, 80, {900, -1000, 0}).skeleton;

    // The set begins with her outline before any piece is put on, so a piece that draws nothing
    // new is caught too. The comparison is exact, and the test runs no frames between outlines.
    std::set<std::vector<float>> seen{Outline()};
    for (const auto& [id, piece] : ClothesCfgManager::Instance().TableDataDict()) {
        ClothesChangeHelper::SetClothes(heroine, {id});
        EXPECT_TRUE(seen.insert(Outline()).second) << piece->skinName;
    }
    ClothesChangeHelper::SetClothes(heroine, {});
    EXPECT_TRUE(seen.contains(Outline())) << "something stays on her";
}

}  // namespace
}  // namespace Game
