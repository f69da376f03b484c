/*
 * Checks on the real ObjectsPool that timed effects come back to it, either after their time or
 * through DisableAll. The fixture registers a prefab as "boom", and Take requests an instance and
 * arms it. Frames then moves the time on.
 */
#include "visuals/effects/AutoDisableObject.h"

#include "assets/resources/ResourcesManager.h"
#include "render/pools/ObjectsPool.h"
#include "ui/forms/UiFormsTest.h"
#include "visuals/bubbles/BubbleRotator.h"

namespace orvanta {
namespace {

class AutoDisableObjectTest : public UiFormsTest {
protected:
    AutoDisableObjectTest() {
        StaticDependenciesHolder::ResourcesManager = Service<ResourcesManager>();
        // A reset would clear it.
        Service<UICamera>().BubbleRotator = nullptr;
        pool.add_to_prefabs_by_code(ObjectPrefabType::Unknown, "boom", &SceneObject::Create("source"));
    }
    ~AutoDisableObjectTest() override {
        // The pool is a singleton, so its objects would otherwise reach the next test.
        pool.reset(true);
        StaticDependenciesHolder::ResourcesManager.Clear();
    }
    static void Arm(SceneObject& effect, float seconds) {
        AutoDisableObject::LinkAndSetup(effect, "boom", ObjectPrefabType::Unknown, seconds, false, false);
    }
    SceneObject& Take(float seconds) {
        SceneObject& effect = *pool.request_obj_instance("boom", "", {}, {}, ObjectPrefabType::Unknown, true, false);
        Arm(effect, seconds);
        return effect;
    }
    ObjectsPool& pool = ObjectsPool::instance();
};

// Four frames after the second Arm, 0.4 of its 1.2 seconds have passed; after twelve, the whole
// 1.2. A pool size of 1 shows that arming twice gave one return.
TEST_F(AutoDisableObjectTest, AnEffectThatIsArmedAgainStillReturns) {
    const Handle<SceneObject> effect = &Take(1);
    Frames(5, 0.1f);
    Arm(*effect, 1.2f);
    Frames(4, 0.1f);
    EXPECT_TRUE(effect->ActiveSelf());
    Frames(8, 0.1f);
    EXPECT_FALSE(effect->ActiveSelf());
    EXPECT_EQ(pool.GetPoolSize("boom"), 1);
}

TEST_F(AutoDisableObjectTest, AMapThatEndsTakesAllBack) {
    const std::array effects{Handle<SceneObject>(&Take(100)), Handle<SceneObject>(&Take(100))};
    Frames(2);
    AutoDisableObject::DisableAll();
    for (const auto& effect : effects) EXPECT_FALSE(effect->ActiveSelf());
    EXPECT_EQ(pool.GetPoolSize("boom"), 2);
}

} // namespace
} // namespace orvanta
