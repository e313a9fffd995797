#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "engine/assets/Sprite.h"
#include "engine/base/HandlerList.h"
#include "engine/scene/Component.h"
#include "engine/video/VideoDecoder.h"

namespace Engine {

class VideoThread;

/// Plays an MP4 file without sound into a picture that a loader can show: `<video/>`. Its position and its notices
/// follow game time, however fast the pictures are decoded, and a run that draws nothing decodes none. Notices come in
/// the animation step, never inside a call.
class VideoPlayer final : public Component {
public:
    VideoPlayer();
    ~VideoPlayer() override;

    /// Opens a file in place of the one before; `OnPrepared` or `OnError` follows, under the virtual clock in the next
    /// animation step.
    void Prepare(std::string file);
    void SetLooping(bool looping) { looping_ = looping; }
    /// From the start. It does nothing unless a file is prepared.
    void Play();
    /// The picture stays as it is, and no notice follows, not that of a file that was being prepared either.
    void Stop();
    /// Stops, and frees the file and the picture.
    void Release();
    bool IsPlaying() const { return state_ == State::Playing; }

    /// Each file has its own, from `OnPrepared` on; it is transparent until the first picture has been decoded.
    const PictureRegion& TargetPicture() const { return target_; }

    HandlerList<>& OnPrepared() { return prepared_; }
    /// At the end of every pass, a looping one's too.
    HandlerList<>& OnPassEnded() { return passEnded_; }
    /// Once for a file; the player has stopped by then.
    HandlerList<std::string>& OnError() { return error_; }

    /// For whoever is about to draw: brings the pictures of all players up to their positions.
    static void RefreshPictures();

    void Describe(std::string& out) const override;

private:
    template <class>
    friend class StepList;

    enum class State { Still, Preparing, Playing };

    void OnDestroyed() override { Release(); }
    bool IsAnimating() const { return state_ != State::Still; }
    void Advance();
    std::int64_t PassFrames() const;

    std::unique_ptr<VideoThread> thread_;
    VideoDecoder::Facts facts_;
    PictureRegion target_;
    HandlerList<> prepared_, passEnded_;
    HandlerList<std::string> error_;
    State state_ = State::Still;
    std::int64_t frames_ = 0;  // into this pass
    bool looping_ = false;
    bool isListed_ = false;
};

}  // namespace Engine
