#include <sstream>

#include "engine/app/Lifecycle.h"
#include "engine/base/Task.h"
#include "engine/scene/ComponentSteps.h"
#include "engine/scene/SceneObject.h"
#include "support/EngineTest.h"
#include "support/HookProbe.h"

namespace Engine {
namespace {

class ComponentTest : public EngineTest {
protected:
    ~ComponentTest() override { NewRun(); }  // the last hooks still write to the journal

    Ref<HookProbe> Probe(std::string name, const Ref<SceneObject>& parent = {}) {
        return SceneObject::Create(name, parent)->Add<HookProbe>(journal_);
    }
    std::string Heard() { return std::exchange(journal_, {}); }
    /// Runs a frame and answers who heard this hook in it.
    std::string Hearers(const std::string& hook) {
        Heard();
        RunFrames();
        std::string names;
        std::istringstream words(Heard());
        for (std::string word; words >> word;) {
            if (word.ends_with("." + hook)) names += word.substr(0, word.find('.'));
        }
        return names;
    }

    std::string journal_;
};

TEST_F(ComponentTest, HooksRunOnceAndInOrder) {
    const auto a = Probe("a");
    EXPECT_EQ(Heard(), "a.created a.enabled ");
    RunFrames(2);
    EXPECT_EQ(Heard(), "a.started a.frame a.after a.fixed a.frame a.after ");

    a->SetEnabled(false);
    a->Owner().SetActive(false);
    RunFrames();
    a->SetEnabled(true);
    EXPECT_EQ(Heard(), "a.disabled ");
    a->Owner().SetActive(true);
    a->Owner().DestroyLater();
    a->Owner().DestroyLater();
    RunFrames(2);
    EXPECT_EQ(Heard(), "a.enabled a.fixed a.frame a.after a.disabled a.destroyed ");
    EXPECT_FALSE(a);
}

TEST_F(ComponentTest, IsCreatedWhenItsObjectFirstBecomesActive) {
    const auto parent = SceneObject::Create();
    parent->SetActive(false);
    const auto a = Probe("a", parent), b = Probe("b", &a->Owner()), never = Probe("n", parent);
    b->SetEnabled(false);
    RunFrames();
    EXPECT_EQ(Heard(), "");

    a->Owner().SetParent(nullptr);
    EXPECT_EQ(Heard(), "a.created a.enabled b.created ");
    parent->DestroyNow();
    EXPECT_EQ(Heard(), "");
    EXPECT_EQ(Hearers("started"), "a");
    b->SetEnabled(true);
    EXPECT_EQ(Hearers("started"), "b");
}

TEST_F(ComponentTest, TheEntryStepsFirstAndTheOthersInOrderOfCreation) {
    const auto a = Probe("a"), b = Probe("b"), entry = Probe("e");
    ComponentSteps::Instance().SetEntry(*entry);
    a->SetEnabled(false);
    EXPECT_EQ(Hearers("frame"), "eb");

    a->SetEnabled(true);
    b->At("frame", [&] { Probe("c"); });
    EXPECT_EQ(Hearers("frame"), "eab");
    EXPECT_EQ(Hearers("frame"), "eabc");
}

TEST_F(ComponentTest, DestroyingDuringAStepSkipsNobodyElse) {
    const auto a = Probe("a"), b = Probe("b"), c = Probe("c"), d = Probe("d"), e = Probe("e");
    b->At("frame", [&] {
        a->Owner().DestroyNow();
        c->Owner().DestroyNow();
        d->Owner().DestroyLater();
        b->Owner().DestroyNow();
    });
    EXPECT_EQ(Hearers("frame"), "abde");
    EXPECT_EQ(Hearers("frame"), "e");
}

TEST_F(ComponentTest, AnObjectGoesBeforeItsChildrenAndTakesItsTasksAlong) {
    const auto a = Probe("a"), b = Probe("b", &a->Owner());
    Probe("c", &b->Owner());
    Probe("d", &a->Owner());
    const TaskHandle task = StartTask(b, []() -> Task { co_await Seconds{9}; }());
    Heard();

    a->Owner().DestroyLater();
    a->Owner().DestroyNow();
    EXPECT_FALSE(task.IsRunning());
    RunFrames();
    EXPECT_EQ(Heard(), "a.disabled a.destroyed b.disabled b.destroyed c.disabled c.destroyed d.disabled d.destroyed ");
}

TEST_F(ComponentTest, AnyHookMayDestroyTheWholeFamily) {
    for (const char* hook : {"created", "enabled", "started", "fixed", "frame", "after", "disabled", "destroyed"}) {
        SCOPED_TRACE(hook);
        const auto parent = SceneObject::Create();
        parent->SetActive(false);
        const auto a = Probe("a", parent), b = Probe("b", parent);
        a->At(hook, [&] { parent->DestroyNow(); });
        parent->SetActive(true);
        RunFrames(3);
        if (a) a->DestroyNow();

        EXPECT_FALSE(parent || a || b);
        const std::string heard = Heard();
        const auto count = [&](const std::string& word) {
            int found = 0;
            for (auto at = heard.find(word); at != heard.npos; at = heard.find(word, at + 1)) ++found;
            return found;
        };
        EXPECT_EQ(count("a.destroyed"), 1) << heard;
        EXPECT_EQ(count("b.destroyed"), count("b.created")) << heard;
        EXPECT_EQ(count(".disabled"), count(".enabled")) << heard;
    }
}

TEST_F(ComponentTest, AHookThatThrowsStopsNobodyElse) {
    const auto a = Probe("a"), b = Probe("b");
    a->At("frame", [] { throw std::runtime_error("slipped"); });
    EXPECT_EQ(Hearers("frame"), "ab");
    EXPECT_EQ(Hearers("frame"), "ab");
    a->At("disabled", [] { throw std::runtime_error("slipped"); });
    a->Owner().DestroyNow();
    EXPECT_EQ(Heard(), "a.disabled a.destroyed ");
    EXPECT_EQ(TakeMessages("slipped"), 2);
}

TEST_F(ComponentTest, RunningComponentsHearPauseAndQuit) {
    const auto a = Probe("a"), off = Probe("o"), entry = Probe("e");
    ComponentSteps::Instance().SetEntry(*entry);
    off->SetEnabled(false);
    Heard();
    Lifecycle::Pause();
    EXPECT_EQ(Heard(), "e.paused a.paused ");
    Lifecycle::Resume();
    EXPECT_EQ(Hearers("resumed"), "ea");
    Lifecycle::RequestQuit();
    EXPECT_EQ(Hearers("quit"), "ea");
}

}  // namespace
}  // namespace Engine
