/*
 * Checks that a show which is cancelled during the camera switch makes no loading screen. The
 * fixture sets up the main scene and the splash surroundings that the switch needs. The test then
 * calls DestroyTool from inside the switch, through the budget event of the object pool, and
 * counts the calls of a replaced factory.
 */
#include "app/start/Preloader.h"

#include "assets/resources/ResourcesManager.h"
#include "render/managers/SceneRenderMgr.h"
#include "render/pools/ObjectsPool.h"
#include "tools/loading/PreloaderTool.h"
#include "ui/forms/UiFormsTest.h"
#include "visuals/campaign/EnvironmentHolder.h"
#include "visuals/campaign/GlobalMapEnvViewController.h"

namespace orvanta {

class PreloaderTest : public UiFormsTest {
protected:
    PreloaderTest() {
        StaticDependenciesHolder::ResourcesManager = Service<ResourcesManager>();
        auto& names = NewObject<EnvironmentHolder>();
        names.SplashScreenEnvName = "FlightEnv";
        SceneObject::Create(SceneRenderMgr::MAIN_SCENE_LEVEL_NAME)
            .AddComponent<GlobalMapEnvViewController>()
            .EnvHolder = &names;
        // The manager may know the level of another test.
        SceneRenderMgr::Initialized = false;
        SceneRenderMgr::Init().Forget();
    }
    ~PreloaderTest() override {
        // The handler captures locals of the test by reference and the pool is shared, so it must
        // be dropped before the next test.
        ObjectsPool::instance().AskForBudgetEvent = {};
        ObjectsPool::instance().reset(true);
        StaticDependenciesHolder::ResourcesManager.Clear();
    }
};

TEST_F(PreloaderTest, NothingComesOverAMapThatWasThereBeforeIt) {
    int32_t made = 0;
    Service<Factory<PreloaderTool, MapView*>>().SetMake([&made](Container&, MapView*) -> Ref<PreloaderTool> {
        // ShowFormPreloader catches and logs this exception, so the count is what reveals a late
        // tool.
        ++made;
        throw InvalidOperationError("too late");
    });
    Preloader& preloader = Service<Preloader>();
    bool isCameraWaiting = false;
    // The surroundings of the camera ask for it.
    ObjectsPool::instance().AskForBudgetEvent = [&](auto&&...) {
        preloader.DestroyTool();
        return isCameraWaiting = true;
    };
    const Task<> showing = preloader.ShowFormPreloader(false);
    ASSERT_TRUE(FramesUntil([&] { return !showing.IsPending(); }));
    // Without this check the test would also pass if the switch never reached the handler, since
    // made would be 0 then too.
    EXPECT_TRUE(isCameraWaiting);
    EXPECT_EQ(made, 0);
}

} // namespace orvanta
