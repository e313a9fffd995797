#pragma once

#include <string>

#include "core/ui/FairyItemBase.h"
#include "engine/tween/Tween.h"
#include "engine/ui/SkeletonLoader.h"
#include "engine/ui/Text.h"

namespace Game {

/// The frame of an alert window ("AlertFrame"): a title, and the blossom spirit, who pops up happy or sad. The window
/// owns it and tears it down when it leaves the root.
class TipsWindowFrame : public FairyItemBase {
public:
    /// The title may have markup.
    void SetData(std::string title, bool happyOrSad);
    /// Lets the spirit shrink away while the window hides.
    void PlayHide();

    void GetUIElement() override;
    void InitComplete() override;
    void OnDestory() override;

private:
    /// One step of a bounce: to a share of the spirit's own size.
    struct Bounce {
        float share;
        double seconds;
    };

    void ShowYKQAnima();
    void PlayShow();
    void PlayBounces(float fromShare, std::initializer_list<Bounce> bounces);
    void ScaleTo(float share);

    Ref<UI::SkeletonLoader> _ykq_loader;
    Ref<UI::Text> _title;
    std::string _ykqAnima;
    Ref<SkeletonPlayer> _ykqKa;
    std::string _titleText;
    Tween _tweenSequence;
    Vec3 _orginScacle;
};

}  // namespace Game
