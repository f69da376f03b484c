/*
 * Drives the queue one frame at a time by calling Execute by hand, and checks which callbacks ran
 * and in what order. Each callback adds a letter to one string, which so records both sequence and
 * number. Queue, pool and frame budget are shared by the whole program, so the fixture brings them
 * to a known state before each test and clears the queue and the pool after it. The tests set the
 * time left in the frame themselves to have requests granted or refused.
 */
#include "render/pools/EffectInstantiateQueue.h"

#include "core/services/StaticDependenciesHolder.h"
#include "engine/draw/Camera.h"
#include "engine/scene/SceneTest.h"
#include "render/pools/FrameBudgetManager.h"
#include "render/pools/ObjectsPool.h"
#include "render/quality/PerformanceMonitor.h"

namespace orvanta {
namespace {

class EffectInstantiateQueueTest : public SceneTest {
protected:
    EffectInstantiateQueueTest() {
        // Other tests have asked for effects and not waited for them.
        queue.Reset();
        StaticDependenciesHolder::PerformanceMonitor =
            SceneObject::Create("monitor").AddComponent<PerformanceMonitor>();
        // Far above the dearest fixed cost, 2.69, so that requests are granted on time left and
        // not on a count of refusals.
        FrameBudgetManager::timeInFrameLeft = 1000;
        // Refusals in a row would soon be granted: a grant ends the count of other tests.
        for (const BudgetType type : {BudgetType::FXUse, BudgetType::FXNew})
            FrameBudgetManager::AskForBudget(type, "", 0);
        pool.add_to_prefabs_by_code(ObjectPrefabType::BasicEffect, "mark", &SceneObject::Create("mark"));
        pool.add_to_prefabs_by_code(ObjectPrefabType::Bullet, "7", &SceneObject::Create("7"));
    }
    ~EffectInstantiateQueueTest() override {
        // Waiting requests hold callbacks that capture this fixture, so they have to go before it
        // does.
        queue.Reset();
        pool.reset(true);
        StaticDependenciesHolder::PerformanceMonitor.Clear();
    }
    void AskForBullets(int32_t count, const Vector3& place = {}) {
        for (int32_t i = 0; i < count; ++i)
            queue.RequestBullet({.code = "7",
                                 .asset_version = "1",
                                 .position = place,
                                 .prioity = 1,
                                 .cb = [this](Handle<SceneObject> made) { told += made ? "b" : "?"; }});
    }
    ObjectsPool& pool = ObjectsPool::instance();
    EffectInstantiateQueue& queue = EffectInstantiateQueue::instance();
    std::string told;
};

} // namespace

TEST_F(EffectInstantiateQueueTest, AFewAFrameTheMostImportantFirst) {
    AskForBullets(40);
    // Asked for last, but 9 beats the bullets' 1, so its letter comes first.
    queue.RequestBasicEffect({.code = "mark", .prioity = 9, .cb = [this](Handle<SceneObject>) { told += "m"; }});
    EXPECT_FALSE(queue.Execute(nullptr));
    EXPECT_EQ(told, "mbbbb");
    for (int32_t i = 0; i < 10; ++i) queue.Execute(nullptr);
    // Of 41 requests 5 were made in the first frame. Of the other 36, 25 pass on and 11 are
    // dropped without a callback, which leaves 30 letters.
    EXPECT_EQ(told.size(), 5 + EffectInstantiateQueue::MAX_TRANSFER); // the others were too many

    told.clear();
    // In a busy frame, what is refused goes first in the next.
    FrameBudgetManager::timeInFrameLeft = 0;
    AskForBullets(1);
    EXPECT_FALSE(queue.Execute(nullptr));
    EXPECT_EQ(told, "");
    FrameBudgetManager::timeInFrameLeft = 1000;
    // True this time, because one request does not fill the frame.
    EXPECT_TRUE(queue.Execute(nullptr));
    EXPECT_EQ(told, "b");
}

TEST_F(EffectInstantiateQueueTest, OutOfSightPatienceIsShort) {
    Camera& camera = SceneObject::Create("eye").AddComponent<Camera>();
    FrameBudgetManager::timeInFrameLeft = 0;
    AskForBullets(1, {0, 0, -50});
    AskForBullets(1, {0, 0, 50});
    queue.Execute(&camera);
    // The one behind the camera has gone.
    queue.Execute(&camera);
    FrameBudgetManager::timeInFrameLeft = 1000;
    queue.Execute(&camera);
    // Both bullets would add the same letter, so the length shows that just one outlasted the
    // frames without time.
    EXPECT_EQ(told, "b");
}

} // namespace orvanta
