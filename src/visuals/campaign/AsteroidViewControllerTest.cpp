/*
 * Checks that a drop pod comes back when the map is reopened, and stays away once it has been
 * cleared. Switching the asteroid's object off and on stands for closing and opening the map, and
 * the pod is recognised as a child of the asteroid.
 */
#include "visuals/campaign/AsteroidViewController.h"

#include "assets/resources/ResourcesManager.h"
#include "engine/scene/Transform.h"
#include "render/pools/ObjectsPool.h"
#include "ui/forms/UiFormsTest.h"
#include "visuals/bubbles/BubbleRotator.h"

namespace orvanta {
namespace {

class AsteroidViewControllerTest : public UiFormsTest {
protected:
    AsteroidViewControllerTest() {
        StaticDependenciesHolder::ResourcesManager = Service<ResourcesManager>();
        Service<UICamera>().BubbleRotator = nullptr; // A reset would clear it.
        pool.add_to_prefabs_by_code(ObjectPrefabType::Effect, view.DropPodTemplate, &SceneObject::Create("source"));
    }
    ~AsteroidViewControllerTest() override {
        // The pool is one shared instance, so it is emptied for the next test.
        pool.reset(true);
        StaticDependenciesHolder::ResourcesManager.Clear();
    }
    void OpenMap(bool open) {
        asteroid.SetActive(open);
        // Gives the loading tasks time to finish before anything is checked.
        Frames(5);
    }
    void Show(AsteroidObjectType_ENUM type) { view.CheckBuildingItem(/*forceDelete=*/false, type, ""); }
    void Clear() { view.CheckBuildingItem(/*forceDelete=*/true, AsteroidObjectType_ENUM::EMPTY, ""); }
    bool HasPod() const { return asteroid.GetTransform().ChildCount() > 0; }

    ObjectsPool& pool = ObjectsPool::instance();
    SceneObject& asteroid = SceneObject::Create("asteroid");
    // Has to be declared after the asteroid, to which it is added.
    AsteroidViewController& view = asteroid.AddComponent<AsteroidViewController>();
};

TEST_F(AsteroidViewControllerTest, APodThatHasLeftStaysAwayWhenTheMapOpens) {
    OpenMap(false);
    // The view is disabled, so this request is only stored.
    Show(AsteroidObjectType_ENUM::DROP_POD);
    OpenMap(true);
    EXPECT_TRUE(HasPod());
    OpenMap(false);
    OpenMap(true);
    EXPECT_TRUE(HasPod());

    Clear();
    EXPECT_FALSE(HasPod());
    OpenMap(false);
    OpenMap(true);
    EXPECT_FALSE(HasPod()) << "it left while the map was open";

    OpenMap(false);
    Show(AsteroidObjectType_ENUM::DROP_POD);
    // This has to wipe the stored request, as no pod has been loaded yet.
    Clear();
    OpenMap(true);
    EXPECT_FALSE(HasPod()) << "it left while the map was closed";
}

} // namespace
} // namespace orvanta
