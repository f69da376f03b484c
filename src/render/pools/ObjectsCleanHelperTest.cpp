/*
 * Checks the clean helpers, the pool's budget questions and ObjectsPoolUser against the real
 * ObjectsPool singleton. The fixture sets global state for an Android device short of memory, and
 * its destructor empties the pool, which outlives each test. Tests put templates in with
 * AddTemplate, draw instances with Take, and then look at handles and pool sizes.
 */
#include "app/root/App.h"
#include "app/signals/BattleSignals.h"
#include "config/ConfigConstants.h"
#include "core/settings/BuildSettingsAsset.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/SignalBus.h"
#include "engine/scene/SceneTest.h"
#include "model/rules/TestGame.h"
#include "render/pools/AdditiveSceneObjectsCleanHelperBase.h"
#include "render/pools/FrameBudgetManager.h"
#include "render/pools/IInstantiateCooldownContext.h"
#include "render/pools/ObjectsCleanHelperBase.h"
#include "render/pools/ObjectsPool.h"
#include "render/pools/ObjectsPoolUser.h"

#include <thread>

namespace orvanta {
namespace {

class ObjectsCleanHelperTest : public SceneTest {
protected:
    ObjectsCleanHelperTest() {
        game.signals.Declare<NewNotPoolGameObjectsSignal>();
        // Makes the battle helper use the low-quality cooldown, the one that the cooldown test
        // sets.
        App::GotLowMemoryThisSession = true;
        StaticDependenciesHolder::BuildSettings = settings;
        PlatformHelper::debugPlatform = Platforms::android;
    }
    ~ObjectsCleanHelperTest() override {
        App::GotLowMemoryThisSession = false;
        ConfigConstants::instantiate_obj_cooldown_low_quality = 0;
        pool.reset(true);
        // The static pointer refers to a member of this fixture, so it is cleared before that
        // member dies.
        StaticDependenciesHolder::BuildSettings.Clear();
        PlatformHelper::debugPlatform = Platforms::unknown;
    }
    void AddTemplate(const std::string& poolName) {
        pool.add_to_prefabs_by_code(ObjectPrefabType::Unknown, poolName, &SceneObject::Create("source"));
    }
    Handle<SceneObject> Take(const std::string& poolName) {
        return pool.request_obj_instance(poolName, "", {}, {}, ObjectPrefabType::Unknown);
    }
    TestGame game{R"({"features": {"clean_with_additive_scene": {"android_prod": 0}}})"};
    BuildSettingsAsset settings;
    ObjectsPool& pool = ObjectsPool::instance();
};

// The fixed hash makes all requests come from the same asker, so only the pool name and isIgnored
// make a difference.
struct Somebody : IInstantiateCooldownContext {
    std::optional<int32_t> GetContextHash() const override { return 5; }
    bool ShouldIgnoreInstantiateCooldown() const override { return isIgnored; }
    bool isIgnored = false;
};

} // namespace

TEST_F(ObjectsCleanHelperTest, WhatABattleMadeGoesWithIt) {
    AddTemplate("known");
    const Handle<SceneObject> before = Take("known");
    const auto helper = New<NotBuilderObjectsCleanHelper>();
    AddTemplate("new");
    // The first object comes from a template known before the helper but is itself handed out
    // later, so it must go while its template stays. The second lies free in the pool at Dispose
    // and must go together with its template.
    const Handle<SceneObject> used = Take("known"), free = Take("new");
    pool.disable_obj(free.Get(), "new", false);
    helper->Dispose();
    Frame();
    EXPECT_TRUE(before);
    EXPECT_FALSE(used);
    EXPECT_FALSE(free);
    EXPECT_EQ(pool.GetPoolSize("new"), 0);
    ASSERT_EQ(pool.GetPrefabsCurrentState().Count(), 1);
    EXPECT_EQ(pool.GetPrefabsCurrentState().begin()->first, "known");
}

TEST_F(ObjectsCleanHelperTest, NewObjectsMoveToASceneOfTheirOwn) {
    ASSERT_TRUE(AdditiveSceneObjectsCleanHelperBase::IsSupported());
    const auto helper = New<BuilderObjectsCleanHelper>();
    const Task<> start = helper->InitializeAdditiveScene({});
    // The bound keeps an endless load from hanging the test: after 3000 turns, with at least 0.6
    // seconds of sleep, the assertion below fails instead.
    for (int32_t i = 0; i < 3000 && start.IsPending(); ++i) {
        Frame();
        // The file is read beside the frames.
        std::this_thread::sleep_for(std::chrono::microseconds(200));
    }
    ASSERT_TRUE(helper->SceneObjectsCleanHelper->IsSceneLoaded());
    const Handle<SceneObject> made(&SceneObject::Create("made"));
    game.signals.Fire(NewNotPoolGameObjectsSignal{{made}});
    EXPECT_EQ(made->GetScene().Name(), "BuilderObjectsCleanScene");
    helper->Dispose();
    for (int32_t i = 0; i < 5; ++i) Frame();
    EXPECT_FALSE(made);
    EXPECT_EQ(Scenes::Find("BuilderObjectsCleanScene"), nullptr);
}

TEST_F(ObjectsCleanHelperTest, TheSameOneDoesNotGetTooManyTooQuickly) {
    ConfigConstants::instantiate_obj_cooldown_low_quality = 500;
    const auto helper = New<NotBuilderObjectsCleanHelper>();
    helper->SubscribeToAskForBudget();
    Somebody somebody;
    const auto ask = [&](const std::string& poolName) {
        return pool.CheckForBudget(poolName, ObjectPrefabType::MapObject, poolName, true, &somebody);
    };
    EXPECT_TRUE(ask("boom"));
    time.Move(0.3f);
    // Only 0.3 of the 0.5 seconds have passed. Each pool name has its own clock, so smoke is
    // allowed at the same moment.
    EXPECT_FALSE(ask("boom"));
    EXPECT_TRUE(ask("smoke"));
    somebody.isIgnored = true;
    EXPECT_TRUE(ask("boom"));
    somebody.isIgnored = false;
    time.Move(0.3f);
    // Now 0.6 seconds have passed since the first boom. The refused and the ignored request at 0.3
    // left the spawn time alone; had either renewed it, only 0.3 would have passed.
    EXPECT_TRUE(ask("boom"));

    // The battle is busy, so effects of damage wait.
    FrameBudgetManager::timeInFrameLeft = 0;
    // No context is given, so the cooldown has no say and the frame budget alone decides. It is
    // asked about DamageEffect but not about MapObject.
    EXPECT_FALSE(pool.CheckForBudget("boom", ObjectPrefabType::DamageEffect, "boom", true, nullptr));
    EXPECT_TRUE(pool.CheckForBudget("boom", ObjectPrefabType::MapObject, "boom", true, nullptr));
    helper->Dispose();
    // Dispose has given up the budget slot, so nobody refuses although no time is left in the
    // frame.
    EXPECT_TRUE(pool.CheckForBudget("boom", ObjectPrefabType::DamageEffect, "boom", true, nullptr));
}

TEST_F(ObjectsCleanHelperTest, APoolUserHoldsOneObject) {
    AddTemplate("Units/marine");
    // The code marine with the kind Unit leads to the pool name Units/marine, which is why the
    // template was added under that name.
    const auto user = New<ObjectsPoolUser<Transform>>("marine", ObjectPrefabType::Unit);
    const Handle<Transform> marine = user->GetObject({}).Result();
    ASSERT_TRUE(marine);
    EXPECT_EQ(user->GetObject({}).Result(), marine);
    user->ReturnToPool();
    EXPECT_EQ(pool.GetPoolSize("Units/marine"), 1);
    const CancellationSource nobody = CancellationSource::Create();
    nobody.Cancel();
    // A cancelled token yields nothing and leaves the free marine in the pool.
    EXPECT_FALSE(user->GetObject(nobody.Token()).Result());
    EXPECT_EQ(pool.GetPoolSize("Units/marine"), 1);
}

} // namespace orvanta
