#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/HandlerList.h"
#include "engine/scene/Renderer.h"

namespace Engine {

class Picture;
class Skeleton;
struct SheetPart;
struct SkeletonMotion;
struct SkeletonPose;

/// One play of an animation. Its player owns it; it goes when it has been replaced and blended out, or with a reset.
class SkeletonPlay final : public Object {
public:
    const std::string& Name() const { return name_; }
    /// Seconds of the animation since it began, over all passes.
    double Time() const { return seconds_; }
    /// Called at the end of each pass, and no more once the play has been replaced. A handler may play something else
    /// or destroy the object.
    HandlerList<>& OnComplete() { return onComplete_; }

private:
    friend class SkeletonPlayer;

    /// So many seconds ago.
    float TimeInPass(double ago) const;
    /// How far it had blended in by then, from 0 to 1.
    float Weight(double ago) const;
    bool IsOver() const { return !loops_ && passes_ > 0; }
    /// Counts a pass that has ended; at most one a frame.
    bool TakeEndedPass();

    std::string name_;
    const SkeletonMotion* motion_ = nullptr;
    bool loops_ = false;
    double seconds_ = 0;
    double delay_ = 0;  // left to wait in the queue of an empty track
    std::int64_t passes_ = 0;
    HandlerList<> onComplete_;
};

/// Shows a skeleton, with its root at the object's place, and plays its animations. A higher track overrules the lower
/// ones in what it has keys for. It stands still while it is not running, but goes on unseen while only a hidden
/// UI object keeps it from that.
class SkeletonPlayer final : public Renderer {
public:
    struct Authored {
        RendererLook look;
        std::shared_ptr<const Skeleton> skeleton;
        std::string animation;  ///< played on track 0 from the start; none when empty
        bool loop = true;
        std::vector<std::string> skins;

        static Authored Read(ComponentReader& reader);
    };

    SkeletonPlayer() = default;
    explicit SkeletonPlayer(const Authored& authored);

    const std::shared_ptr<const Skeleton>& GetSkeleton() const { return skeleton_; }
    /// Resets the player and takes its skins off. With none it shows nothing.
    void SetSkeleton(std::shared_ptr<const Skeleton> skeleton);

    /// Replaces what runs on the track, also the same animation, and blends over from it. A single play keeps its last
    /// frame. A missing animation changes nothing, and its play completes once, in the next animation step.
    Ref<SkeletonPlay> Play(int track, std::string_view animation, bool loop);
    /// Plays it when the pass that runs on the track has ended, and all that was queued before; on an empty track after
    /// `delay` seconds. `Play` empties the queue.
    Ref<SkeletonPlay> Queue(int track, std::string_view animation, bool loop, double delay = 0);
    /// Holds the track at one moment of an animation, without blending: for those who keep the time themselves.
    void ShowMoment(int track, std::string_view animation, float seconds);
    /// The last play of the track, also when it has ended.
    Ref<SkeletonPlay> Current(int track) const;
    bool HasAnimation(std::string_view animation) const;
    /// In seconds; 0 for a missing one.
    float LengthOf(std::string_view animation) const;

    /// With 0.25 everything takes four times as long.
    float TimeScale() const { return timeScale_; }
    void SetTimeScale(float scale) { timeScale_ = scale > 0 ? scale : 0; }

    /// The skins are worn over one another: of two that have a picture for the same attachment the later wins, and
    /// where none has one the skin "default" shows. The running animations go on.
    void ClearSkins();
    /// False, and nothing changes, when the skeleton has no such skin.
    bool AddSkin(std::string_view name);
    /// In the order in which they were added.
    std::vector<std::string> Skins() const;

    /// Clears all tracks, silently, and so goes back to the set-up pose.
    void Reset();

    /// Worked out when asked for, so that a game without a window pays nothing for it.
    SkeletonPose Pose() const;
    Rect Bounds() const override;
    void Draw(Batch& batch, const DrawPlace& place) const override;
    void Describe(std::string& out) const override;

private:
    template <class>
    friend class StepList;
    using Plays = std::vector<Own<SkeletonPlay>>;
    struct Track {
        bool IsMoving() const;
        void Begin(Own<SkeletonPlay> play);

        Plays plays;  ///< those that are still blending out, then the current one
        Plays queue;
    };

    /// A part as it is drawn.
    struct Piece {
        const SheetPart* part = nullptr;
        const Picture* sheet = nullptr;
        Affine toTarget;
        Color color;
    };

    /// The pose of an earlier frame, or of a coming one, if nothing comes between.
    SkeletonPose PoseAt(std::int64_t frame) const;
    std::vector<Piece> PiecesAt(std::int64_t frame, const Affine& toTarget) const;
    /// Those of this frame, or what looks the same.
    std::vector<Piece> Pieces(const Affine& toTarget) const;
    /// The farthest that any of them has moved, in pixels. Other colours count too.
    static float Distance(std::span<const Piece> from, std::span<const Piece> to);

    const SkeletonMotion* FindMotion(std::string_view animation) const;
    Own<SkeletonPlay> NewPlay(std::string_view animation, bool loop);
    void OnDestroyed() override;
    bool IsAnimating() const;
    bool IsAwake() const;
    void Advance();

    std::shared_ptr<const Skeleton> skeleton_;
    std::map<int, Track> tracks_;
    Plays missing_;
    std::vector<int> skins_;
    float timeScale_ = 1;
    bool isListed_ = false;
};

}  // namespace Engine
