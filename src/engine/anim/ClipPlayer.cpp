/*
 * Plays clips by counting whole frames and writing each moment through a ClipPose. Begin is the
 * one way in: both forms of Play reach it, and it shows the first moment and joins the StepList.
 * Advance needs playing_ to be set and clears it at the end.
 */
#include "engine/anim/ClipPlayer.h"

#include <fmt/core.h>

#include "engine/anim/AnimationClip.h"
#include "engine/anim/StepList.h"
#include "engine/base/Clock.h"
#include "engine/scene/ComponentKinds.h"

namespace Engine {

ClipPlayer::Authored ClipPlayer::Authored::Read(ComponentReader& reader) {
    return {reader.Link<AnimationClip>("clip"), reader.Flag("play")};
}

ClipPlayer::ClipPlayer(const Authored& authored) : playsWhenActivated_(authored.playsWhenActivated) {
    SetClip(authored.clip);
}

void ClipPlayer::AddClip(ClipPointer clip) {
    if (!clip) return;
    std::erase_if(clips_, [&](const ClipPointer& other) { return other->Name() == clip->Name(); });
    clips_.push_back(std::move(clip));
}

void ClipPlayer::SetClip(ClipPointer clip) {
    AddClip(clip);
    // A null clip is not added but does clear the default, after which Play without a name returns
    // false.
    default_ = std::move(clip);
}

bool ClipPlayer::Play(std::string_view name) {
    const auto found = std::ranges::find(clips_, name, &Asset::Name);
    return found != clips_.end() && Begin(*found);
}

void ClipPlayer::Stop() {
    playing_ = nullptr;
    pose_.Undo();
}

bool ClipPlayer::Begin(ClipPointer clip) {
    if (!clip) return false;
    playing_ = std::move(clip);
    frames_ = 0;
    // The earlier clip may have changed objects that this one has no part for, so its changes go
    // first.
    pose_.Undo();
    pose_.Show(Owner(), *playing_, 0);
    StepList<ClipPlayer>::Join(*this);
    return true;
}

void ClipPlayer::OnEnabled() {
    if (playsWhenActivated_) Play();
    StepList<ClipPlayer>::Join(*this);
}

void ClipPlayer::Advance() {
    const bool ends = ++frames_ >= Clock::FramesIn(playing_->Length());
    const auto seconds = static_cast<float>(static_cast<double>(frames_) * Clock::FrameSeconds);
    // The last step shows the exact length, since a whole number of frames may miss the final key.
    pose_.Show(Owner(), *playing_, ends ? playing_->Length() : seconds);
    // Only the clip is let go; pose_ keeps its changes until Stop or the next Begin takes them
    // back.
    if (ends) playing_ = nullptr;
}

void ClipPlayer::Describe(std::string& out) const {
    if (playing_) out += fmt::format(" clip {} frame {}", playing_->Name(), frames_);
}

}  // namespace Engine
