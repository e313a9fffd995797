#include "engine/anim/SkeletonPlayer.h"

#include <fmt/core.h>

#include "engine/anim/Skeleton.h"
#include "engine/anim/StepList.h"
#include "engine/base/Clock.h"
#include "engine/scene/ComponentKinds.h"

namespace Engine {

double SkeletonPlay::Time() const {
    return static_cast<double>(frames_) * Clock::FrameSeconds;
}

float SkeletonPlay::TimeInPass() const {
    const double length = motion_->length;
    return static_cast<float>(loops_ && length > 0 ? std::fmod(Time(), length) : std::min(Time(), length));
}

float SkeletonPlay::Weight() const {
    return std::min(1.0f, static_cast<float>((Time() + Clock::Tolerance) / Skeleton::BlendSeconds));
}

bool SkeletonPlay::TakeEndedPass() {
    const double length = motion_->length;
    if (IsOver() || Time() + Clock::Tolerance < length * static_cast<double>(passes_ + 1)) return false;
    ++passes_;
    return true;
}

SkeletonPlayer::Authored SkeletonPlayer::Authored::Read(ComponentReader& reader) {
    return {RendererLook::Read(reader), reader.Link<Skeleton>("data"), reader.Text("play"), reader.Flag("loop", true)};
}

SkeletonPlayer::SkeletonPlayer(const Authored& authored) : Renderer(authored.look), skeleton_(authored.skeleton) {
    if (!authored.animation.empty()) Play(0, authored.animation, authored.loop);
}

void SkeletonPlayer::SetSkeleton(std::shared_ptr<const Skeleton> skeleton) {
    Reset();
    skeleton_ = std::move(skeleton);
}

Ref<SkeletonPlay> SkeletonPlayer::Play(int trackIndex, std::string_view animation, bool loop) {
    Own<SkeletonPlay> play = MakeOwn<SkeletonPlay>();
    const Ref<SkeletonPlay> answer = play;
    play->name_ = animation;
    play->loops_ = loop;
    play->motion_ = FindMotion(animation);
    if (play->motion_) {
        Track& track = tracks_[trackIndex];
        // One that never advanced has never been seen: there is nothing to blend from.
        if (!track.empty() && track.back()->frames_ == 0) track.pop_back();
        track.push_back(std::move(play));
    } else {
        missing_.push_back(std::move(play));
    }
    if (IsRunning()) StepList<SkeletonPlayer>::Join(*this);
    return answer;
}

Ref<SkeletonPlay> SkeletonPlayer::Current(int track) const {
    const auto found = tracks_.find(track);
    return found == tracks_.end() ? nullptr : found->second.back().Get();
}

const SkeletonMotion* SkeletonPlayer::FindMotion(std::string_view animation) const {
    return skeleton_ ? skeleton_->Rig().FindMotion(animation) : nullptr;
}

bool SkeletonPlayer::HasAnimation(std::string_view animation) const {
    return FindMotion(animation) != nullptr;
}

float SkeletonPlayer::LengthOf(std::string_view animation) const {
    const SkeletonMotion* motion = FindMotion(animation);
    return motion ? motion->length : 0;
}

void SkeletonPlayer::Reset() {
    tracks_.clear();
    missing_.clear();
}

void SkeletonPlayer::OnEnabled() {
    StepList<SkeletonPlayer>::Join(*this);
}

void SkeletonPlayer::OnDestroyed() {
    Reset();
}

bool SkeletonPlayer::IsAnimating() const {
    const auto moves = [](const auto& entry) { return entry.second.size() > 1 || !entry.second.back()->IsOver(); };
    return IsRunning() && (!missing_.empty() || std::ranges::any_of(tracks_, moves));
}

void SkeletonPlayer::Advance() {
    std::vector<std::pair<int, Ref<SkeletonPlay>>> ended;
    for (auto& [index, track] : tracks_) {
        for (const auto& play : track) ++play->frames_;
        if (track.back()->TakeEndedPass()) ended.emplace_back(index, track.back());
        while (track.size() > 1 && track[1]->Weight() >= 1) track.erase(track.begin());
    }

    // A handler may replace or reset what has ended beside it, which is then silent.
    const std::vector<Ref<SkeletonPlay>> missing(missing_.begin(), missing_.end());
    for (const auto& [index, play] : ended) {
        if (play && play == Current(index)) play->onComplete_.Call();
    }
    for (const auto& play : missing) {
        if (play) play->onComplete_.Call();
        std::erase_if(missing_, [&](const auto& other) { return play == other.Get(); });
    }
}

SkeletonPose SkeletonPlayer::Pose() const {
    if (!skeleton_) return {};
    const SkeletonPose& setUp = skeleton_->Rig().setUp;
    SkeletonPose pose = setUp;
    for (const auto& [index, track] : tracks_) {
        const SkeletonPose below = track.size() > 1 ? pose : SkeletonPose();
        track.front()->motion_->Apply(track.front()->TimeInPass(), setUp, pose);
        for (auto play = track.begin() + 1; play != track.end(); ++play) {
            SkeletonPose next = below;
            (*play)->motion_->Apply((*play)->TimeInPass(), setUp, next);
            pose.BlendTowards(next, (*play)->Weight());
        }
    }
    return pose;
}

void SkeletonPlayer::Draw(Batch& batch, const DrawPlace& place) const {
    const Picture* sheet = skeleton_ ? skeleton_->Sheet() : nullptr;
    if (!sheet) return;
    const SkeletonRig& rig = skeleton_->Rig();
    const SkeletonPose pose = Pose();
    const std::vector<Affine> boneMaps = rig.BoneMaps(pose);
    const Affine toTarget = place.localToTarget * PixelsToUnits;
    for (int index = 0; index < std::ssize(rig.slots); ++index) {
        const auto& [color, shown] = pose.slots[index];
        if (shown < 0) continue;
        const SkeletonRig::Slot& slot = rig.slots[index];
        const SheetPart& part = skeleton_->PartOf(index, shown);
        AddPicture(batch, sheet->Region().Part(part.area), part.pivot - part.area.Position(),
                   toTarget * boneMaps[slot.bone] * slot.attachments[shown].toBone, place.tint * color, slot.additive);
    }
}

void SkeletonPlayer::Describe(std::string& out) const {
    Renderer::Describe(out);
    if (skeleton_) out += " skeleton " + skeleton_->Name();
    for (const auto& [index, track] : tracks_) {
        for (const auto& play : track) out += fmt::format(" track {} {} frame {}", index, play->name_, play->frames_);
    }
}

}  // namespace Engine
