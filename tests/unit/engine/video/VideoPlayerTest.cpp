/*
 * Plays a short film on game time and checks when the player gives its notices and which picture
 * its target holds. Notices are kept with the frame they came at, so the expected lists check
 * order and moment at once. Pictures reach the target through RefreshPictures; without that call
 * the player still runs and ends on time. The last two tests use the thread and the decoder
 * without a player.
 */
#include "engine/video/VideoPlayer.h"

#include <gmock/gmock.h>

#include "engine/base/Clock.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "engine/render/Texture.h"
#include "engine/scene/SceneObject.h"
#include "engine/video/VideoThread.h"
#include "support/EngineTest.h"

namespace Engine {
namespace {

using Lines = std::vector<std::string>;

class VideoPlayerTest : public EngineTest {
protected:
    VideoPlayerTest() {
        const auto note = [this](const char* what) { heard_.push_back(fmt::format("{} {}", what, Clock::Frame())); };
        player_->OnPrepared().Add(Bind(scope_, [=] { note("prepared"); }));
        player_->OnPassEnded().Add(Bind(scope_, [=] { note("ended"); }));
        player_->OnError().Add(Bind(scope_, [=](const std::string&) { note("error"); }));
    }

    void Start(const std::string& file) {
        player_->Prepare(file);
        // Prepare answers in the next frame and not inside the call, so Play comes after one
        // frame.
        RunFrames();
        player_->Play();
    }

    /// What the target picture holds now.
    std::string Colour() const {
        const std::uint8_t* pixel = player_->TargetPicture().texture->Read()->At(960, 540);
        if (pixel[3] == 0) return "none";
        for (int i = 0; const char* name : {"red", "green", "blue"}) {
            // The margins of 250 and 5 let a slightly inexact decoded colour pass.
            if (pixel[i] > 250 && pixel[(i + 1) % 3] < 5 && pixel[(i + 2) % 3] < 5) return name;
            ++i;
        }
        return fmt::format("{} {} {}", pixel[0], pixel[1], pixel[2]);
    }
    std::string DrawnAfter(int frames) const {
        RunFrames(frames);
        VideoPlayer::RefreshPictures();
        return Colour();
    }

    /// 30 frames long: red, green and blue for ten each.
    const std::string film_ = Folders::Content() + "/StoryVideos/Colours.mp4";
    const Ref<VideoPlayer> player_ = SceneObject::Create()->Add<VideoPlayer>();
    Lines heard_;
};

TEST_F(VideoPlayerTest, NoticesFollowGameTimeAndNothingIsDecodedUnlessItIsDrawn) {
    Start(film_);
    RunFrames(100);
    EXPECT_FALSE(player_->IsPlaying());
    player_->SetLooping(true);
    player_->Play();
    RunFrames(70);
    // This is frame 171: the third pass began at 161 and would end at 191, so stopping it keeps
    // that notice away.
    player_->Stop();
    RunFrames(100);
    EXPECT_EQ(heard_, (Lines{"prepared 1", "ended 31", "ended 131", "ended 161"}));
    EXPECT_EQ(Colour(), "none");
}

TEST_F(VideoPlayerTest, DrawingGetsThePictureOfTheMomentAcrossJumpsAndLoops) {
    player_->SetLooping(true);
    Start(film_);
    // Counted from Play the frames are 0, 9, 10, 25, 30, 31 and 72. At 30 the last picture still
    // stands, and 72 lies 12 frames into the third pass, hence green.
    const std::pair<int, const char*> steps[] = {{0, "red"},  {9, "red"}, {1, "green"}, {15, "blue"},
                                                 {5, "blue"}, {1, "red"}, {41, "green"}};
    for (const auto& [frames, colour] : steps) EXPECT_EQ(DrawnAfter(frames), colour) << "frame " << Clock::Frame();
    player_->Stop();
    EXPECT_EQ(DrawnAfter(10), "green");
}

TEST_F(VideoPlayerTest, AFileThatCannotBeReadGivesOneErrorAndTheNextOnePlays) {
    const std::string whole = Files::Read(film_).value(), broken = DataFolder() + "/broken.mp4";
    player_->Prepare(broken);
    EXPECT_EQ(heard_, Lines{}) << "inside the call";
    RunFrames(10);
    // Each round takes 10 frames, which puts the errors at 11, 21 and 31. The last file lacks a
    // single byte and must be refused all the same.
    for (const std::string& bytes : {std::string(), std::string(5000, 'x'), whole.substr(0, whole.size() - 1)}) {
        Files::Write(broken, bytes);
        Start(broken);
        EXPECT_FALSE(player_->IsPlaying());
        RunFrames(9);
    }
    Start(film_);
    EXPECT_EQ(heard_, (Lines{"error 1", "error 11", "error 21", "error 31", "prepared 41"}));
    EXPECT_EQ(DrawnAfter(0), "red");
}

TEST_F(VideoPlayerTest, DamagedPicturesAreAnErrorAndNoHang) {
    std::string bytes = Files::Read(film_).value();
    // Overwrites the picture data after the four letters of its tag and keeps what comes before,
    // so the file still opens and the error comes once a picture is asked for.
    std::fill(bytes.begin() + bytes.find("mdat") + 4, bytes.end(), '\xFF');
    Files::Write(DataFolder() + "/damaged.mp4", bytes);
    Start(DataFolder() + "/damaged.mp4");
    EXPECT_EQ(DrawnAfter(0), "none");
    RunFrames(100);
    EXPECT_EQ(heard_, (Lines{"prepared 1", "error 2"}));
}

TEST_F(VideoPlayerTest, WhatWasStoppedReplacedOrDestroyedIsSilent) {
    player_->Prepare("missing.mp4");
    player_->Stop();
    RunFrames(5);
    player_->Prepare("missing.mp4");
    // Replaces the request made in the same frame, so only the film answers, at frame 6.
    Start(film_);
    DrawnAfter(5);
    player_->Owner().DestroyNow();
    RunFrames(100);
    VideoPlayer::RefreshPictures();
    EXPECT_EQ(heard_, Lines{"prepared 6"});
}

// As in a window, where nobody waits for the thread.
TEST_F(VideoPlayerTest, WithoutWaitingThePictureArrivesAtALaterCall) {
    VideoThread thread;
    thread.Open(film_);
    std::optional<VideoThread::Opened> opened;
    while (!(opened = thread.TakeOpened(false))) std::this_thread::yield();
    Texture& texture = *opened->texture;
    // The numbers count the film's own pictures, not game frames: 7 is green here though frame 7
    // is red. The last step goes backwards.
    for (const auto& [picture, channel] : {std::pair{7, 1}, {14, 2}, {0, 0}}) {
        while (texture.Read()->At(960, 540)[channel] < 250) {
            thread.Show(picture, texture, false);
            std::this_thread::yield();
        }
    }
    EXPECT_FALSE(thread.TakeError());
}

TEST_F(VideoPlayerTest, AMissingModuleIsAnOrdinaryFailure) {
    EXPECT_THAT([&] { VideoDecoder::Open(film_, "absent.so"); },
                testing::ThrowsMessage<std::runtime_error>(testing::HasSubstr("absent.so")));
}

}  // namespace
}  // namespace Engine
