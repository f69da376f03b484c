#pragma once
// For tests of forms: a scene with all services of the game, none of them started.

#include <thread>

#include "app/start/Installers.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/tasks/Job.h"
#include "engine/base/Container.h"
#include "engine/scene/SceneTest.h"
#include "engine/ui/Ui.h"
#include "engine/ui/input/InputFeed.h"
#include "visuals/camera/UICamera.h"

namespace orvanta {

class UiFormsTest : public SceneTest {
protected:
    UiFormsTest() {
        InputFeed::Clear();
        std::unique_ptr<Container>& own = Lifecycle::ContainerOf(Scenes::Active());
        own = std::make_unique<Container>();
        services = own.get();
        SceneObject::Create("Installer").AddComponent<InstallerWithoutInitialize>().InstallBindings(*services);
        SceneObject::Create("jobs").AddComponent<JobManager>();
        JobManager::instance();
        StaticDependenciesHolder::UICamera = Service<UICamera>();
    }
    void TearDown() override {
        SceneTest::TearDown();
        // The camera has ended with the scene.
        StaticDependenciesHolder::UICamera.Clear();
    }
    ~UiFormsTest() override {
        Lifecycle::EndAll();
        Lifecycle::ContainerOf(Scenes::Active()).reset();
    }
    template <class T> T& Service() { return services->Get<T>(); }
    void Frames(int32_t count = 1, float seconds = 0.02f) {
        for (int32_t i = 0; i < count; ++i) Frame(seconds);
    }
    // Templates are read beside the frames: this gives them real time.
    template <class Condition> bool FramesUntil(const Condition& condition) {
        // The limit is high because a busy machine reads slowly.
        for (int32_t i = 0; i < 20000; ++i) {
            if (condition()) return true;
            Frame(0.02f);
            std::this_thread::sleep_for(std::chrono::microseconds(200));
        }
        return false;
    }

    Container* services = nullptr;
};

} // namespace orvanta
