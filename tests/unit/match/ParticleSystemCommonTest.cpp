/*
 * Plays an effect twice under a piece and checks that each time it ends switched off and away from
 * the piece.
 */
#include "match/effects/ParticleSystemCommon.h"

#include "engine/anim/ParticleEmitter.h"
#include "engine/scene/SceneObject.h"
#include "support/EngineTest.h"

namespace Game {
namespace {

using PooledEffect = EngineTest;

TEST_F(PooledEffect, GoesBackToThePoolAfterEveryPlay) {
    const Ref<SceneObject> piece = SceneObject::Create("Piece"), effect = SceneObject::Create("Effect");
    effect->Add<ParticleEmitter>(
        ParticleEmitter::Authored{.recipe = std::make_shared<ParticleRecipe>(), .stopAction = StopAction::Destroy});
    effect->Add<ParticleSystemCommon>();

    for (int play = 0; play < 2; ++play) {
        effect->SetParent(piece);
        effect->SetActive(true);
        RunSeconds(3);
        // The emitter is authored to destroy its object when it stops; the effect must outlive
        // that to be played again.
        ASSERT_TRUE(effect);
        EXPECT_FALSE(effect->IsActive());
        EXPECT_NE(effect->Parent(), piece);
    }
}

}  // namespace
}  // namespace Game
