/*
 * Checks how scene objects are lent, parked for reuse and destroyed, and that the use counts of
 * their resources follow. Releasing an instance parks it by default, and the next request for the
 * same path gets it back; the two flags destroy it instead, at once or at the end of the frame. An
 * instance holds one use of its resource while it is lent or parked. The tests therefore compare
 * instances with the counts kept by the resource and bundle managers.
 */
#include "core/resources/ObjectManager.h"

#include "unit/core/resources/ResourceFixture.h"

namespace Game {
namespace {

class ObjectManagerTest : public ResourceFixture {
protected:
    void Request(const char* path, const Scope& receiver) {
        const auto note = [this](const Ref<SceneObject>& instance) { answers_.push_back(instance); };
        objects_.InstantiateObjectAsync(path, AsyncPriority::MIDDLE, Bind(receiver, note));
    }

    ObjectManager& objects_ = ObjectManager::Instance();
    std::vector<Ref<SceneObject>> answers_;
};

TEST_F(ObjectManagerTest, ParkedInstancesComeBackOldestFirstAndEachOnce) {
    const auto first = objects_.InstantiateObject(Ball), second = objects_.InstantiateObject(Ball);
    objects_.ReleaseObject(second);
    objects_.ReleaseObject(first);
    // Already parked, so neither this release nor the destroying one below has an effect. A second
    // entry would lend the same instance twice.
    objects_.ReleaseObject(second);
    objects_.ReleaseObject(second, true, true);
    EXPECT_FALSE(second->IsActive());

    EXPECT_EQ(objects_.InstantiateObject(Ball), second);
    EXPECT_TRUE(second->IsActive());
    Request(Ball, scope_);
    // Parked instances are handed out at once, without a frame in between.
    EXPECT_EQ(answers_.at(0), first);
    EXPECT_EQ(objects_.InstantiateObject(Ball)->Name(), "Ball");
    EXPECT_EQ(resources_.UsedCountOf(Ball), 3);
}

TEST_F(ObjectManagerTest, TheLastDestroyedInstanceTakesItsTemplateAlong) {
    const auto now = objects_.InstantiateObject(Ball), later = objects_.InstantiateObject(Ball);
    objects_.ReleaseObject(now, true, true);
    objects_.ReleaseObject(later, true, false);
    EXPECT_TRUE(!now && later);
    // "later" is still alive until the frame ends, but its use is already given back, so the
    // template is gone.
    EXPECT_EQ(resources_.CachedCount(), 0);

    objects_.ReleaseObject(now);
    EXPECT_EQ(TakeMessages("The scene object you wanna release is null!"), 1);
    // Alive but no longer known to the manager, which gives another message than the null
    // reference above.
    objects_.ReleaseObject(later);
    EXPECT_EQ(TakeMessages("Cannot find the scene object in the cache! scene object name:Ball"), 1);
    RunFrames();
    EXPECT_FALSE(later);
}

TEST_F(ObjectManagerTest, InstancesThatDiedWithTheirSceneGiveTheirUsesBack) {
    const auto parked = objects_.InstantiateObject(Ball), lent = objects_.InstantiateObject(Kite);
    objects_.ReleaseObject(parked);
    parked->DestroyNow();
    lent->DestroyNow();

    // Comes upon the dead parked instance, reports it, gives its use back and makes a new one, so
    // the count is 1 and not 2.
    const auto fresh = objects_.InstantiateObject(Ball);
    EXPECT_EQ(TakeMessages("The scene object item in recycled list cache is null!"), 1);
    EXPECT_EQ(resources_.UsedCountOf(Ball), 1);

    objects_.ReleaseObject(fresh);
    objects_.ClearRecycledSceneObjects();
    RunFrames();
    EXPECT_FALSE(fresh);
    // Includes the Kite that died while lent: its use must have been given back too, without a
    // release.
    EXPECT_EQ(objects_.InstanceCount() + resources_.CachedCount() + bundles_.RefCountOf("art"), 0);
}

TEST_F(ObjectManagerTest, EachBackgroundRequestGetsItsOwnInstanceOrNone) {
    Request(Ball, scope_);
    Request(Ball, scope_);
    Request("Assets/Toys/None.prefab", scope_);
    // This Scope ends with the statement, so the request has no receiver left. It gets no answer
    // and must not keep a use of Kite.
    Request(Kite, Scope());
    RunFrames(8);

    ASSERT_EQ(answers_.size(), 3u);
    EXPECT_TRUE(answers_[0] && answers_[1] && answers_[0] != answers_[1] && !answers_[2]);
    EXPECT_EQ(resources_.UsedCountOf(Ball), 2);
    EXPECT_FALSE(resources_.UsedCountOf(Kite));
    EXPECT_EQ(TakeMessages("the object you wanna instantiate is null! asset path: Assets/Toys/None.prefab"), 1);
    EXPECT_EQ(TakeMessages("无法找到指定的资源") + TakeMessages("指定资产数据为空"), 2);
}

TEST_F(ObjectManagerTest, AParkedInstanceThatDiedGivesItsUseBackAndAnEmptyPathIsAnswered) {
    const auto parked = objects_.InstantiateObject(Ball);
    objects_.ReleaseObject(parked);
    parked->DestroyNow();
    // Sweeps out dead instances without waiting for the next request for their path.
    objects_.ForgetLostInstances();
    EXPECT_EQ(resources_.UseCount(), 0);
    EXPECT_TRUE(objects_.InstantiateObject(Ball));

    Request("", scope_);
    EXPECT_EQ(TakeMessages("you wanna instantiate is null"), 1);
    // The empty path is answered with one null reference right away, so a caller isn't left
    // waiting.
    EXPECT_EQ(answers_, std::vector<Ref<SceneObject>>(1));
}

}  // namespace
}  // namespace Game
