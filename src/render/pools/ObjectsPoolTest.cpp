/*
 * Drives the one shared ObjectsPool through taking, returning, filling and resetting, mostly with
 * small templates registered in code. Since the instance outlives each test, the fixture's
 * destructor empties it. Tests hold objects by Handle, which turns empty once the object is
 * destroyed, and run a frame before they check what the pool has destroyed. AddTemplate has to
 * come before Take or TakeEffect for the same name.
 */
#include "render/pools/ObjectsPool.h"

#include "assets/resources/ResourcesManager.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/tasks/Job.h"
#include "engine/scene/Transform.h"
#include "render/pools/EffectInstantiateQueue.h"
#include "render/quality/DeviceFeatures.h"
#include "ui/forms/UiFormsTest.h"
#include "visuals/bubbles/BubbleRotator.h"
#include "visuals/controllers/ObjectPropertiesCommon.h"

namespace orvanta {
namespace {

using enum ObjectPrefabType;

class ObjectsPoolTest : public UiFormsTest {
protected:
    ObjectsPoolTest() {
        StaticDependenciesHolder::ResourcesManager = Service<ResourcesManager>();
        // A reset would clear it.
        Service<UICamera>().BubbleRotator = nullptr;
    }
    // The event goes first, since a test may have set it to a lambda that refers to its own ended
    // locals. The reset with true then takes objects still in use as well, so the next test starts
    // with an empty pool.
    ~ObjectsPoolTest() override {
        pool.AskForBudgetEvent = {};
        pool.reset(true);
        StaticDependenciesHolder::ResourcesManager.Clear();
    }
    // Registers a template whose first pool limit is 2, the number in force in these tests. The
    // source is returned so that a test can still change its settings, such as a limit or
    // StoreInPool, after this call.
    SceneObject& AddTemplate(const std::string& poolName) {
        SceneObject& source = SceneObject::Create("source");
        auto& settings = NewObject<ObjectPropertiesScriptableObjectCommon>();
        settings.LODPoolLimit = {2, 1, 1};
        source.AddComponent<ObjectPropertiesCommon>().PropHolderCommon = &settings;
        pool.add_to_prefabs_by_code(Unknown, poolName, &source);
        return source;
    }
    SceneObject* Take(const std::string& poolName, bool uncounted = false) {
        return pool.request_obj_instance(poolName, "", {1, 2, 3}, {}, Unknown, true, uncounted);
    }
    // A cap of 0 leaves the usual limit of effects of one kind for one target in force; a larger
    // one replaces it.
    SceneObject* TakeEffect(int32_t target, bool prolong = false, int32_t cap = 0, float seconds = 1) {
        return pool.request_effect_instantiation_internal({.code = "boom",
                                                           .asset_version = "1",
                                                           .target_id = target,
                                                           .time_to_live_external = seconds,
                                                           .prolong_existing_effect = prolong,
                                                           .max_effects_same_id_external = cap});
    }
    ObjectsPool& pool = ObjectsPool::instance();
};

} // namespace

TEST_F(ObjectsPoolTest, CodesBecomePoolNames) {
    struct Row {
        ObjectPrefabType Type;
        std::string WithVersion, Without;
    };
    // The version stands before the endings of DestroyEffect and Backlayer but after that of
    // Destroyed, while Asteroid and Bullet leave it out. An empty version takes its dot away too:
    // tower.3.destroy becomes tower.destroy.
    for (const Row& row : std::initializer_list<Row>{
             {MapObject, "MapObjects/tower.3", "MapObjects/tower"},
             {DestroyEffect, "Effects/tower.3.destroy", "Effects/tower.destroy"},
             {Destroyed, "Effects/tower.destroyed.3", "Effects/tower.destroyed"},
             {Backlayer, "Other/tower.3.backlayer", "Other/tower.backlayer"},
             {Asteroid, "Asteroids/tower", "Asteroids/tower"},
             {Bullet, "tower", "tower"},
         }) {
        EXPECT_EQ(ObjectsPool::UpdateCodeForType("tower", "3", row.Type), row.WithVersion);
        EXPECT_EQ(ObjectsPool::UpdateCodeForType("tower", "", row.Type), row.Without);
    }
    EXPECT_EQ(ObjectsPool::get_prefab_path_by_code(Effect, "boom", "2"), "Effects/boom.2");
    EXPECT_EQ(ObjectsPool::get_prefab_path_by_code(BasicEffect, "boom", "2"), "BasicEffects/boom");
    // A code that already carries its folder and version comes back unchanged, with neither added
    // a second time.
    EXPECT_EQ(ObjectsPool::get_prefab_path_by_code(Unit, "Units/marine.1", "1"), "Units/marine.1");
}

TEST_F(ObjectsPoolTest, WhatComesBackIsUsedAgainOldestFirst) {
    AddTemplate("ship");
    const Handle<SceneObject> first = Take("ship"), second = Take("ship");
    EXPECT_EQ(first->GetTransform().Position(), Vector3(1, 2, 3));
    EXPECT_TRUE(pool.AddedDuringLastRequest);
    // The second goes back before the first, so oldest means longest since its return, not since
    // its creation.
    pool.disable_obj(second.Get(), "ship", false);
    pool.disable_obj(first.Get(), "ship", false);
    // Giving it back twice does no harm.
    pool.disable_obj(first.Get(), "ship", false);
    EXPECT_FALSE(first->ActiveSelf());
    EXPECT_EQ(pool.GetPoolSize("ship"), 2);
    EXPECT_EQ(pool.GetObjectsTakenCodes(), std::vector<std::string>());

    EXPECT_EQ(Take("ship"), second.Get());
    EXPECT_FALSE(pool.AddedDuringLastRequest);
    EXPECT_TRUE(second->ActiveSelf());
    // The object ends without the pool's knowledge.
    DestroyObject(first);
    // The one object given back and not taken again is the destroyed first one, so it has to be
    // passed over and a new one made.
    EXPECT_NE(Take("ship"), nullptr);
    EXPECT_TRUE(pool.AddedDuringLastRequest);
}

TEST_F(ObjectsPoolTest, NoMoreAreInUseThanTheTemplateAllows) {
    AddTemplate("ship");
    SceneObject *first = Take("ship"), *second = Take("ship");
    EXPECT_EQ(Take("ship"), nullptr);
    // This object is neither limited nor kept.
    const Handle<SceneObject> uncounted = Take("ship", true);
    ASSERT_TRUE(uncounted);
    pool.disable_obj(uncounted.Get(), "ship", false);
    Frame();
    EXPECT_FALSE(uncounted);
    // The widget did not give it back.
    DestroyObject(first);
    // The limit counts living objects: with the first one destroyed, one of the two places is free
    // again without a call of disable_obj.
    EXPECT_NE(Take("ship"), nullptr);
    EXPECT_TRUE(pool.IsUsed(second, "ship", "", Unknown));
}

TEST_F(ObjectsPoolTest, SomeAreNotKept) {
    const SceneObject& source = AddTemplate("ship");
    const Handle<SceneObject> ship = Take("ship"), other = Take("ship");
    DeviceFeatures::IsLowMemoryDevice = true;
    pool.disable_obj(ship.Get(), "ship", false);
    // Lowered at once, so that the second return is decided by StoreInPool alone. The flag is
    // static and would also reach later tests.
    DeviceFeatures::IsLowMemoryDevice = false;
    source.GetComponent<ObjectPropertiesCommon>()->PropHolderCommon->StoreInPool = false;
    pool.disable_obj(other.Get(), "ship", false);
    Frame();
    EXPECT_FALSE(ship);
    EXPECT_FALSE(other);
    EXPECT_EQ(pool.GetPoolSize("ship"), 0);
}

TEST_F(ObjectsPoolTest, ARefusedRequestMakesNothing) {
    AddTemplate("ship");
    bool wasKnown = false;
    pool.AskForBudgetEvent = [&](const std::string&, const std::string&, ObjectPrefabType, bool prefabExists,
                                 const IInstantiateCooldownContext*) {
        wasKnown = prefabExists;
        return false;
    };
    int32_t answers = 0;
    const auto answer = [&](const Handle<SceneObject>&) { ++answers; };
    EXPECT_EQ(Take("ship"), nullptr);
    // The handler is told that the template exists, so the pool has looked it up before asking for
    // the budget.
    EXPECT_TRUE(wasKnown);
    const auto refused = pool.request_obj_instance_async("ship", "", {}, {}, Unknown, {}, answer);
    EXPECT_FALSE(refused.Result());
    // A refusal does not call back, unlike the failed load in the next test.
    EXPECT_EQ(answers, 0);
}

TEST_F(ObjectsPoolTest, AnAsynchronousRequestLoadsWhatIsMissing) {
    int32_t answers = 0;
    const auto answer = [&](const Handle<SceneObject>&) { ++answers; };
    const auto button = pool.request_obj_instance_async("Parts/Button", "", {}, {}, Unknown, {}, answer);
    const auto missing = pool.request_obj_instance_async("Parts/NoSuchThing", "", {}, {}, Unknown, {}, answer);
    const CancellationSource nobody = CancellationSource::Create();
    // The token is cancelled before the request is made, so this request must end without an
    // object.
    nobody.Cancel();
    const auto cancelled = pool.request_obj_instance_by_path_async("Parts/Row", nobody.Token());
    ASSERT_TRUE(FramesUntil([&] { return !button.IsPending() && !missing.IsPending() && !cancelled.IsPending(); }));
    ASSERT_TRUE(button.Result());
    EXPECT_TRUE(button.Result()->ActiveSelf());
    EXPECT_FALSE(missing.Result());
    // One answer is for the button and one for the missing asset; the cancelled request was given
    // no callback.
    EXPECT_EQ(answers, 2);
    EXPECT_FALSE(cancelled.Result());
    EXPECT_EQ(pool.GetObjectsTakenCodes(), std::vector<std::string>{"Parts/Button"});
}

TEST_F(ObjectsPoolTest, FillsUpToACount) {
    AddTemplate("ship");
    pool.check_and_fill("ship", "", Unknown, 3, true).Forget();
    // Read without running a frame: with the template already known, the filling is finished
    // within the call. Three is more than the limit of 2, which does not hold back filling.
    EXPECT_EQ(pool.GetPoolSize("ship"), 3);
    pool.add_to_pool("ship", "ship", 2).Forget();
    // The count is a total to reach, not a number to add: 3 are there and 2 are wanted, so nothing
    // is made.
    EXPECT_EQ(pool.GetPoolSize("ship"), 3);
    const SceneObject* ship = Take("ship");
    EXPECT_FALSE(pool.AddedDuringLastRequest);
    EXPECT_TRUE(ship->ActiveSelf());
    // Three were filled in and one was taken, which leaves 2.
    EXPECT_EQ(pool.GetStats(), "ship (2)");
}

TEST_F(ObjectsPoolTest, AResetLeavesWhatIsInUseUnlessTold) {
    AddTemplate("ship");
    const Handle<SceneObject> used = Take("ship"), free = Take("ship");
    pool.disable_obj(free.Get(), "ship", false);
    pool.reset(false);
    Frame();
    EXPECT_TRUE(used);
    EXPECT_FALSE(free);
    // The entry for the template stays as long as one of its objects is in use.
    EXPECT_EQ(pool.GetPrefabsCurrentState().Count(), 1);
    pool.reset(true);
    Frame();
    EXPECT_FALSE(used);
    EXPECT_EQ(pool.GetPrefabsCurrentState().Count(), 0);
}

TEST_F(ObjectsPoolTest, EffectsGoBackWhenTheirTimeIsUp) {
    // The pool's own limit is raised to 9 so that only the limit per target can refuse a request
    // here.
    AddTemplate("boom").GetComponent<ObjectPropertiesCommon>()->PropHolderCommon->LODPoolLimit = {9};
    const Handle<SceneObject> first = TakeEffect(7), second = TakeEffect(7, false, 0, 5);
    // There are already two of one kind for one target.
    EXPECT_EQ(TakeEffect(7), nullptr);
    EXPECT_NE(TakeEffect(8), nullptr);
    EXPECT_NE(TakeEffect(7, false, 3, 5), nullptr);
    // 30 frames of 0.02 make 0.6 seconds, so the first effect, with a life of 1 second, is still
    // there to be prolonged.
    Frames(30, 0.02f);
    // The effect stays for another second.
    EXPECT_EQ(TakeEffect(7, true), first.Get());
    Frames(30, 0.02f);
    // At 1.2 seconds the first life would be over, but prolonged at 0.6 it lasts until 1.6. The
    // next check, at 1.8, finds it gone, while the second effect has 5 seconds.
    EXPECT_TRUE(first->ActiveSelf());
    Frames(30, 0.02f);
    EXPECT_FALSE(first->ActiveSelf());
    EXPECT_TRUE(second->ActiveSelf());
    pool.disable_effect_immediate(second.Get());
    EXPECT_FALSE(second->ActiveSelf());
    // Target 7 still has the effect made with a cap of 3. Without the second that is one, below
    // the usual two.
    EXPECT_NE(TakeEffect(7), nullptr);
}

} // namespace orvanta
