/*
 * Drives the audio manager and checks what can be heard by looking at the sound sources below its
 * player object. The set-up writes a bundle with a short sound for each audio file of the game,
 * starts the bundle manager on it and only then the audio manager. The tests start, stop, mute or
 * soften sounds, let frames pass, and look again. As the length of a sound is known, the waiting
 * times decide whether it is still playing.
 */
#include <gmock/gmock.h>

#include <functional>

#include "core/audio/AudioManager.h"
#include "core/resources/AssetBundleManager.h"
#include "core/time/TimeHelper.h"
#include "engine/base/Clock.h"
#include "engine/io/Files.h"
#include "engine/scene/Camera.h"
#include "engine/scene/Template.h"
#include "engine/ui/Toolkit.h"
#include "support/EngineTest.h"
#include "support/TestAssets.h"
#include "support/TestSounds.h"
#include "userdata/PlayerSettingInfo.h"

namespace Game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

/// Has every sound of the game under its name, each one second long.
class AudioTest : public EngineTest {
protected:
    AudioTest() {
        std::vector<BundleEntry> entries;
        for (const Files::Entry& group : Files::List("Assets/Res/Audios")) {
            // Sounds lie one folder deep, as group and file. Only the names are taken from the
            // real files, and the ending is .mp3 for each.
            for (const Files::Entry& file : Files::List(group.path)) {
                const std::string path = fmt::format("{}/{}.mp3", group.path, AssetNameOf(file.name));
                entries.push_back(TestAssets::SoundEntry(path, TestAssets::Wave(1)));
            }
        }
        TestAssets::WriteContent(DataFolder() + "/content", std::move(entries));
        AssetBundleManager::Instance().InitAssetBundleManager();
        audio_.Init();
    }

    std::vector<Ref<SoundSource>> Sources() { return audio_.soundPlayerObject()->FindAllBelow<SoundSource>(); }
    // Names come in the order of the sources, on which the tests with several names rely.
    std::vector<std::string> Playing() {
        std::vector<std::string> names;
        for (const auto& source : Sources()) {
            if (source->IsPlaying()) names.push_back(source->Clip()->Name());
        }
        return names;
    }
    static Ref<SoundListener> AddCameraWithListener() {
        const auto object = SceneObject::Create();
        object->Add<Camera>(Camera::Authored{.main = true});
        return object->Add<SoundListener>();
    }

    AudioManager& audio_ = AudioManager::Instance();
};

TEST_F(AudioTest, OnlySilentPlayersAreDroppedAndTheirSoundsCanStartAgain) {
    audio_.Play(AudioRes::MainBGM, true);
    audio_.Play(AudioRes::TaskFinish);
    audio_.Stop(AudioRes::TaskFinish);
    // The music still plays and keeps its source; the stopped effect loses its own.
    audio_.DropSilentPlayers(0);
    EXPECT_EQ(Sources().size(), 1u);

    // The dropped sound has to get a new player here.
    audio_.Play(AudioRes::TaskFinish);
    EXPECT_EQ(Playing().size(), 2u);
}

TEST_F(AudioTest, MusicReplacesMusicWhileEffectsOverlap) {
    audio_.Play(AudioRes::LoginBGM, true);
    audio_.Play(AudioRes::NewTask);
    // The same sound as the line before, started through its group: it overlaps the first one and
    // does not replace it.
    audio_.Effect().Play("task_new");
    audio_.Play(AudioRes::MainBGM, true);
    EXPECT_THAT(Playing(), ElementsAre("task_new", "task_new", "bgm_scene"));
    // The old music is silent at once, but its item is counted until frames have run.
    EXPECT_EQ(audio_.GetPlayer(AudioRes::LoginBGM).SoundCount(), 1);

    // Longer than the effects last, while the looping music goes on.
    RunSeconds(2);
    EXPECT_THAT(Playing(), ElementsAre("bgm_scene"));
    EXPECT_EQ(audio_.GetPlayer(AudioRes::LoginBGM).SoundCount(), 0);
    EXPECT_TRUE(audio_.Stop(AudioRes::MainBGM));
    EXPECT_FALSE(audio_.Stop(AudioRes::MainBGM));
}

TEST_F(AudioTest, BadPathsPlayNothing) {
    // An empty path, a name without its group and a blank name give no item at all.
    EXPECT_FALSE(audio_.Play("") || audio_.Play("match_click") || audio_.Effect().Play(" "));
    // A well-formed path to a missing sound does give an item, but one that never plays.
    EXPECT_FALSE(audio_.Play("Effect/missing")->Playing());
    audio_.Play("Effect/missing");
    EXPECT_GE(TakeMessages(""), 1) << "the asset cache reports it";
    // Time enough for the items of the missing sound to be cleared away.
    RunSeconds(0.6);
    EXPECT_EQ(audio_.GetPlayer("Effect/missing").SoundCount(), 0);
}

TEST_F(AudioTest, AMatchSoundStartsAgainOnlyWhenItsLastStartHasEnded) {
    // The ways a start can end: it runs out, its item is destroyed, the sound is stopped, or the
    // player object goes with all its sources.
    const std::function<void(SoundItem&)> endings[] = {
        [](SoundItem&) { RunSeconds(1.6); },
        [](SoundItem& item) { item.Destroy(); },
        [&](SoundItem&) { audio_.Stop(AudioRes::MatchClick); },
        [&](SoundItem&) {
            audio_.soundPlayerObject()->DestroyNow();
            audio_.GC();
        },
    };
    auto item = audio_.Play(AudioRes::MatchClick);
    for (const auto& end : endings) {
        // Refused, as the last start is still sounding.
        EXPECT_FALSE(audio_.Play(AudioRes::MatchClick));
        end(*item);
        EXPECT_TRUE(item->isOver());
        const auto next = audio_.Play(AudioRes::MatchClick);
        ASSERT_TRUE(next);

        // The old item is ended once more while its successor plays, perhaps on the same source.
        item->Destroy();
        EXPECT_TRUE(next->Playing()) << "a sound that is over has no say over its old source";
        EXPECT_EQ(Sources().size(), 1u);
        // The next ending has to act on the start that is sounding now.
        item = next;
    }
}

TEST_F(AudioTest, EachSwitchGovernsItsGroupsThoseMadeLaterToo) {
    const auto music = audio_.Play(AudioRes::MainBGM, true), click = audio_.Play(AudioRes::MatchClick);
    audio_.SetSoundMute(true);
    EXPECT_TRUE(click->mute() && !music->mute());
    // Started after the switch was set, and muted all the same.
    EXPECT_TRUE(audio_.Effect().Play("gold_in")->mute());
    audio_.SetMusicMute(true);
    audio_.SetSoundMute(false);
    // Muted music plays on unheard, so it need not start again when the switch is turned back.
    EXPECT_TRUE(!click->mute() && music->mute() && music->Playing());
    EXPECT_TRUE(PlayerSettingInfo::MusicMute() && !PlayerSettingInfo::SoundMute());

    // The settings are written directly here, past the manager, so the groups follow only with
    // SetAudioProperty.
    PlayerSettingInfo::SetMusicMute(false);
    PlayerSettingInfo::SetSoundMute(true);
    audio_.SetAudioProperty();
    EXPECT_TRUE(audio_.Effect().Play("gold_in")->mute() && !music->mute());
}

TEST_F(AudioTest, TheUIsSoundsAreHeardUntilSoundIsSwitchedOff) {
    UI::Toolkit::Instance().PlaySound("ui_click");
    audio_.SetSoundMute(true);
    // Played once before the switch and once after it. The second leaves no playing source, so the
    // name is found once.
    UI::Toolkit::Instance().PlaySound("ui_click");
    EXPECT_THAT(Playing(), ElementsAre("ui_click"));
}

TEST_F(AudioTest, ASourcePlaysAtTheSoundsVolumeTimesTheGroups) {
    audio_.BG().SetVolume(0.5f);
    const auto music = audio_.Play(AudioRes::IndoorBGM, true);
    EXPECT_FLOAT_EQ(music->GetAudioSource()->Volume(), 0.5f);
    music->SetVolume(0.8f);
    // The group's new volume reaches a sound that is already playing: 0.8 * 0.25 = 0.2.
    audio_.BG().SetVolume(0.25f);
    EXPECT_FLOAT_EQ(music->GetAudioSource()->Volume(), 0.2f);
}

TEST_F(AudioTest, TheBoardsHelpersChooseTheirSounds) {
    using enum ElementType;
    // Each call is paired with a pattern for the whole name of the sound; an empty one means
    // silence. The combo number is held between 1 and 7, so 0 gives the first sound and 12 the
    // seventh.
    const std::pair<std::function<void()>, std::string> cases[] = {
        {[&] { audio_.PlayMatchCombo(0); }, "match_combo1"},
        {[&] { audio_.PlayMatchCombo(3); }, "match_combo3"},
        {[&] { audio_.PlayMatchCombo(12); }, "match_combo7"},
        {[&] { audio_.PlayMatchCombine(CombineNone); }, ""},
        {[&] { audio_.PlayMatchCombine(CombineBigBoom); }, "match_Bigbomb_create"},
        {[&] { audio_.PlayMatchCombine(Vacancy); }, ""},
        {[&] { audio_.PlayMatchBlast(Vacancy); }, "match_lantern_blast"},
        {[&] { audio_.PlayMatchBlast(LanternRed); }, ""},
        {[&] { audio_.PlayElementDestroy(Stone2); }, "match_Stone[1-4]"},
        {[&] { audio_.PlayElementDestroy(WoodBox1); }, "match_Box[1-4]"},
        {[&] { audio_.PlayElementDestroy(Snail2); }, ""},
        {[&] { audio_.PlayGrassLandDestroy(GrassType::Leaves4); }, "match_grassland"},
        {[&] { audio_.PlayGrassLandDestroy(GrassType::Ceramic1); }, ""},
        {[&] { audio_.PlayUseProp(1020004); }, "match_fan"},
        {[&] { audio_.PlayUseProp(0); }, ""},
        {[&] { audio_.PlayMatchAudioClip("match_Whole_blast"); }, "match_Whole_blast"},
        {[&] { audio_.PlayMatchAudioClip(""); }, ""},
    };
    for (const auto& [play, heard] : cases) {
        play();
        EXPECT_THAT(Playing().empty() ? "" : Playing().front(), testing::MatchesRegex(heard));
        // Outlasts the sound, so that the next case begins in silence.
        RunSeconds(1.6);
    }
    // Of the silent cases only one writes a message; the others are silent without complaint.
    EXPECT_EQ(TakeMessages("match blast audio is null"), 1);
}

TEST_F(AudioTest, ASoundOnAnObjectIsHeardFromThereAndLeavesNothingBehind) {
    AddCameraWithListener();
    const auto bee = SceneObject::Create();
    // At 15 units to the side a sound is heard at half its volume.
    bee->SetPosition({15, 0, 0});
    EXPECT_FLOAT_EQ(audio_.Effect().Play("scene_flys", false, bee)->GetAudioSource()->HeardVolume(), 0.5f);
    RunSeconds(1.6);
    // The source was put on the object itself and has to go when the sound is over.
    EXPECT_FALSE(bee->Find<SoundSource>());
}

TEST_F(AudioTest, OnlyTheLastCamerasListenerSurvives) {
    const auto first = AddCameraWithListener(), last = AddCameraWithListener();
    const auto oldRoot = audio_.soundPlayerObject();
    // A second Init replaces the player object, so the reference to the old one becomes empty.
    audio_.Init();
    audio_.ResetAudioListener();
    audio_.SetAudioLisenter(Ref(&last->Owner()));
    EXPECT_TRUE(!first && last && !oldRoot);
}

TEST_F(AudioTest, GardenSoundsRepeatEachAtItsPlaceUntilTheirObjectGoes) {
    const auto run = [](double seconds) {
        for (auto frames = Clock::FramesIn(seconds); frames > 0; --frames) {
            // The repeats hang on TimeHelper's timers, so these are moved on after every frame.
            RunFrames();
            TimeHelper::TimerUpdate();
        }
    };
    TimeHelper::TimerInit();
    AddCameraWithListener();
    // Two places share one sound. They differ in distance, and the second has a limit of one
    // repeat.
    const auto bundle = TestAssets::MakeBundle({TestAssets::XmlEntry("Assets/Shore.prefab", Template::Kind, R"(
        <object>
          <object position="3 0 80"><ActionSound3D SoundType="scene_lake" PlaybackInterval="10"/></object>
          <object position="9 0"><ActionSound3D SoundType="scene_lake" PlaybackInterval="10" PlayCount="1"/></object>
        </object>)")});
    const auto shore = bundle->Load<Template>("Assets/Shore.prefab")->Instantiate();
    const auto heard = [&] {
        std::vector<std::pair<std::string, float>> sounds;
        for (const auto& source : shore->FindAllBelow<SoundSource>()) {
            if (source->IsPlaying()) sounds.emplace_back(source->Clip()->Name(), source->HeardVolume());
        }
        return sounds;
    };
    run(0.1);
    // Depth does not count: the place 80 away in z is heard at half volume, the one 9 to the side
    // not at all. The second start takes the next of the numbered sounds.
    EXPECT_THAT(heard(), ElementsAre(std::pair("scene_lake", 0.5f), std::pair("scene_lake2", 0.f)));
    // Six tenths of the interval of 10 are 6 seconds. With the one second of sound before it, no
    // repeat comes before 7, and 6.9 have passed.
    run(6.8);
    EXPECT_THAT(heard(), IsEmpty()) << "no pause is shorter than six tenths";

    Clock::Skip(60);
    TimeHelper::OnApplicationReturnToFront(false);
    EXPECT_THAT(heard(), IsEmpty()) << "the time away does not count";
    run(15.1);
    const auto lastStart = [&](const char* name) { return audio_.GetPlayer(name).LastStart(); };
    // The sounds are used in turn. After two first starts and one repeat at each place, the first
    // place's third start is the fifth in all and comes round to scene_lake2.
    const double third = lastStart("Effect/scene_lake2");
    EXPECT_GT(third, lastStart("Effect/scene_lake3"));
    EXPECT_LT(lastStart("Effect/scene_lake"), third) << "the second place repeats once";

    shore->DestroyNow();
    // Long enough for another repeat, so an unchanged start time shows that none came.
    run(15.1);
    EXPECT_EQ(lastStart("Effect/scene_lake2"), third);
}

TEST_F(AudioTest, TheMusicIsSofterWhileSomethingSoundsAboveIt) {
    const auto music = audio_.Play(AudioRes::MatchBGM, true);
    const auto volume = [&] { return music->GetAudioSource()->Volume(); };
    // A volume of its own, to show that the music returns to this and not to full.
    music->SetVolume(0.5f);
    audio_.PlayAboveMusic(AudioRes::Match_Fail);
    EXPECT_EQ(volume(), 0.5f) << "it glides";
    RunSeconds(0.9);
    // The sound above lasts a second, so at 0.9 the music is still held down.
    EXPECT_LT(volume(), 0.2f);
    RunSeconds(1);
    EXPECT_EQ(volume(), 0.5f);

    audio_.SetSoundMute(true);
    audio_.PlayAboveMusic(AudioRes::Match_Fail);
    RunSeconds(0.9);
    // Muted, the same sound leaves the music as it is.
    EXPECT_EQ(volume(), 0.5f) << "nothing is heard above it";
}

}  // namespace
}  // namespace Game
