/*
 * Shows a title and a small animated figure that bounces in and out. `SetData` picks the animation
 * by mood, and `InitComplete` loads the figure before `PlayShow`, which needs it and its resting
 * scale. All bounces are shares of that scale and run in one sequence, which a new one replaces.
 */
#include "core/ui/frames/TipsWindowFrame.h"

#include "core/resources/SkeletonHelper.h"
#include "engine/tween/SceneTweens.h"
#include "engine/tween/Sequence.h"

namespace Game {

void TipsWindowFrame::GetUIElement() {
    _ykq_loader = Child<UI::SkeletonLoader>("m_ykq");
    _title = Child<UI::Text>("title");
    _title->SetMarkup(true);
}

void TipsWindowFrame::SetData(std::string title, bool happyOrSad) {
    _titleText = std::move(title);
    _ykqAnima = happyOrSad ? "kaixin" : "chuitousangqi";
    SetDataComplete();
}

void TipsWindowFrame::InitComplete() {
    _title->SetText(_titleText);
    ShowYKQAnima();
    PlayShow();
}

void TipsWindowFrame::ShowYKQAnima() {
    if (!_ykq_loader) return;
    const Ref<SkeletonPlayer> before = _ykqKa;
    // The scale is read only from a new figure. Read from one shrunk to 0.7, it would make later
    // bounces settle at 0.7 of the right size.
    _ykqKa = SkeletonHelper::SetSkeletonAnimationToLoader3D("yurbhuaxian", _ykq_loader, {}, {}, 0, _ykqAnima, true);
    // A spirit that was there already may be in the middle of a bounce, or hidden.
    if (_ykqKa && _ykqKa != before) _orginScacle = _ykqKa->Owner().LocalScale();
}

void TipsWindowFrame::PlayShow() {
    // For a resting scale of 2 this runs from 1.4 through 2.1 and 1.96 to 2, in half a second.
    PlayBounces(0.7f, {{1.05f, 0.2}, {0.98f, 0.2}, {1, 0.1}});
}

void TipsWindowFrame::PlayHide() {
    PlayBounces(1, {{1.05f, 0.1}, {0.7f, 0.12}});
    // The bounce ends at 0.7, and from there the figure vanishes at once.
    _tweenSequence.OnComplete(Bind(this, &TipsWindowFrame::ScaleTo, 0.0f));
}

void TipsWindowFrame::PlayBounces(float fromShare, std::initializer_list<Bounce> bounces) {
    // Two sequences would pull at the same scale, so the old one goes first.
    _tweenSequence.Kill();
    if (!_ykqKa) return;
    ScaleTo(fromShare);
    const Sequence sequence(this);
    for (const auto& [share, seconds] : bounces) {
        sequence.Append(TweenScale(&_ykqKa->Owner(), _orginScacle * share, seconds));
    }
    _tweenSequence = sequence;
}

void TipsWindowFrame::ScaleTo(float share) {
    if (_ykqKa) _ykqKa->Owner().SetLocalScale(_orginScacle * share);
}

void TipsWindowFrame::OnDestory() {
    if (_ykq_loader) _ykq_loader->Dispose();  // the spirit and its tweens go with it
}

}  // namespace Game
