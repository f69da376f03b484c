/*
 * Checks the flight of the model frame by frame, and how a prop holder dresses a box and its seal.
 * The first test counts frames against delays divided by the speed, so its counts depend on the
 * default times in the component.
 */
#include "ui/boxes/HarvesterModelRendererController.h"

#include "engine/draw/Material.h"
#include "engine/draw/Renderer.h"
#include "engine/motion/Animator.h"
#include "engine/motion/AnimatorController.h"
#include "engine/scene/SceneTest.h"
#include "visuals/buildings/UniversalContainerPropHolder.h"

namespace orvanta {

class HarvesterModelRendererControllerTest : public SceneTest {};

TEST_F(HarvesterModelRendererControllerTest, ItFliesInAndOpensAtItsOwnSpeed) {
    SceneObject& object = SceneObject::Create("harvester");
    auto& model = object.AddComponent<HarvesterModelRendererController>();
    auto& animator = object.AddComponent<Animator>();
    Transform& place = object.GetTransform();
    place.SetLocalPosition({9, 0, 0});
    std::string told;

    model.GoToOpenState(0, [&] { told += "open "; });
    Frame();
    EXPECT_EQ(place.LocalPosition().x, 9) << "without an animator nothing opens";

    // The call above came before this assignment, so it returned early and told nothing.
    model.ModelAnimatior = &animator;
    model.AnimationsSpeed = 5;
    // The time that passes is a fifth of both times.
    model.GoToOpenState(1, [&] { told += "open "; });
    Frame();
    // The delay of 1 / 5 = 0.2 seconds still runs, and the move starts from where the object
    // stood.
    EXPECT_EQ(place.LocalPosition().x, 9);
    for (int32_t i = 0; i < 4; ++i) Frame();
    EXPECT_EQ(told, "open ");
    EXPECT_EQ(place.LocalPosition().x, 0);
    EXPECT_EQ(animator.Speed(), 5);
    // The wait before the speed returns to 1 is real time and is not divided by 5.
    for (int32_t i = 0; i < 6; ++i) Frame();
    EXPECT_EQ(animator.Speed(), 1);

    // The setup lists are empty here, so any index gives zero poses and a flight of no length;
    // only the delay keeps this job from ending at once.
    model.StartModelJob(
        -3, [&] { told += "lost "; }, 1);
    model.StartModelJob(
        7, [&] { told += "here "; }, 0); // in place of the other
    for (int32_t i = 0; i < 9; ++i) Frame();
    EXPECT_EQ(told, "open here ");
}

TEST_F(HarvesterModelRendererControllerTest, ABoxIsDressedWholeOrNotAtAll) {
    auto& looks = NewObject<UniversalContainerPropHolder>();
    auto& box = SceneObject::Create("box").AddComponent<MeshRenderer>();
    auto& seal = SceneObject::Create("seal").AddComponent<MeshRenderer>();
    Material &red = NewObject<Material>(), &star = NewObject<Material>();
    looks.ContainerMaterialsArr = {&red};
    looks.TagMaterialsArr = {&star};
    const Handle<Material> before = box.SharedMaterial();
    for (const auto& [container, tag] : {std::pair(1, 0), {0, 1}, {-1, 0}}) {
        looks.SetupMaterials(&box, &seal, container, tag);
        // The pair 0, 1 matters most: the container index is valid, yet the box stays as it was
        // because the tag has no material.
        EXPECT_EQ(box.SharedMaterial(), before);
    }
    looks.SetupMaterials(&box, &seal, 0, 0);
    EXPECT_EQ(box.SharedMaterial(), &red);
    EXPECT_EQ(seal.SharedMaterial(), &star);
}

} // namespace orvanta
