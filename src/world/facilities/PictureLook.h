#pragma once

#include <string_view>
#include <vector>

#include "engine/scene/SceneObject.h"
#include "engine/tween/Tween.h"
#include "world/facilities/FacilityLook.h"

namespace Engine {
class SpriteRenderer;
}  // namespace Engine

namespace Game {

struct ModelStyleConfig;

/// Moves a facility that is made of sprites by clips and tweens, as the three modes of its ModelStyle row say.
class PictureLook final : public FacilityLook {
public:
    /// A tap's particles play in every mode.
    enum class TextureFacilityClickMode { None = 0, Compress = 1, Shake = 2, PlayMode = 3, Both = 4 };
    enum class TextureFacilityAppearMode { None = 0, ShowAfterParticle = 1, ShowFromSmall = 2, ShowFromTop = 3 };
    enum class TextureFacilityDisappearMode { None = 0, Directly = 1, FlyToTop = 2 };

    /// The facility has its place and scale by now.
    PictureLook(SceneObject& facility, const ModelStyleConfig& style);

    Ref<Renderer> MainRenderer() const override;
    void Grow() override;
    void Click() override;
    void Glint() override;
    void EndGlint() override;
    double Disappear() override;

private:
    /// Answers the clip's length; 0 when there is none.
    double PlayClip(std::string_view name);
    void PlayFacilityClickCompressAnima();
    void ComeDown();
    void SetBrightness(float brightness);

    SceneObject& facility_;
    std::vector<Ref<SpriteRenderer>> sprites_;
    Vec3 isoPosition_, _modelScale;
    TextureFacilityClickMode _facilityClickMode = TextureFacilityClickMode::None;
    TextureFacilityAppearMode _facilityAppearMode = TextureFacilityAppearMode::None;
    TextureFacilityDisappearMode _facilityDisappearMode = TextureFacilityDisappearMode::None;
    Tween _tweenSequence, glint_;
};

}  // namespace Game
