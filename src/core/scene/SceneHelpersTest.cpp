/*
 * Checks the singletons and the helpers for paths, billboards and layers on small scenes built by
 * hand. The singletons keep static state, so the order of steps within their tests matters, and
 * each uses a type of its own that nothing else here touches.
 */
#include "core/collections/Extentions.h"
#include "core/scene/TransformHelper.h"
#include "core/services/ClassSingleton.h"
#include "core/services/MonoSingleton.h"
#include "engine/scene/SceneTest.h"

namespace orvanta {
namespace {

class OnlyOne : public MonoSingleton<OnlyOne> {
    BOOST_DESCRIBE_CLASS(OnlyOne, (Component), (), (), ())
};
const Registered<OnlyOne> registeredOnlyOne;

class SceneHelpers : public SceneTest {};

TEST_F(SceneHelpers, TheOneComponentIsFoundMadeAndNeverMadeAgain) {
    EXPECT_FALSE(OnlyOne::isInstantinated());
    OnlyOne* made = OnlyOne::instance();
    ASSERT_NE(made, nullptr);
    EXPECT_EQ(made->Name(), std::string(FullTypeName<OnlyOne>()) + ".Singleton");
    EXPECT_EQ(OnlyOne::instance(), made);
    // The null below comes from OnRemoved, which drops the cached instance and marks the program
    // as quitting; it must have run by the end of this frame.
    DestroyObject(&made->GetSceneObject());
    Frame();
    // The program is ending.
    EXPECT_EQ(OnlyOne::instance(), nullptr);
    // Enabling the new component clears the quitting mark, so the next call searches the scene
    // again and finds this one instead of making another.
    auto& placed = SceneObject::Create("placed").AddComponent<OnlyOne>();
    EXPECT_EQ(OnlyOne::instance(), &placed);
}

TEST_F(SceneHelpers, ChildrenAreFoundByPath) {
    SceneObject& root = SceneObject::Create("Root(Clone)");
    SceneObject& panel = SceneObject::Create("Panel", &root.GetTransform());
    SceneObject& icon = SceneObject::Create("Icon", &panel.GetTransform());
    SceneObject& last = SceneObject::Create("Last", &root.GetTransform());
    // The path starts with the root itself, whose "(Clone)" ending does not count.
    EXPECT_EQ(Extentions::GetTransformByPath(root.GetTransform(), "Root/Panel/Icon"), &icon.GetTransform());
    // Each step of a path goes down one level, and Icon lies below Panel.
    EXPECT_EQ(Extentions::GetTransformByPath(root.GetTransform(), "Root/Icon"), nullptr);
    // Depth first: a child's own children come before its next sibling.
    EXPECT_EQ(Extentions::Childrens(root.GetTransform()),
              (std::vector{&panel.GetTransform(), &icon.GetTransform(), &last.GetTransform()}));
}

TEST_F(SceneHelpers, BillboardsTurnTheirUpSideToTheCamera) {
    Transform& parent = SceneObject::Create("parent").GetTransform();
    // The turned parent shows that the camera's place is brought into the parent's space.
    parent.SetRotation(FromEuler({0, 90, 0}));
    Transform& sign = SceneObject::Create("sign", &parent).GetTransform();
    Transform& camera = SceneObject::Create("camera").GetTransform();
    camera.SetPosition({3, 4, 0});
    TransformHelper::RotateBillboard(sign, camera);
    // The camera is 5 units from the origin, so (3, 4, 0) becomes (0.6, 0.8, 0).
    EXPECT_NEAR(Dot(sign.Up(), Vector3{0.6f, 0.8f, 0}), 1, 1e-5);
    TransformHelper::RotateVerticalBillboard(parent, camera);
    // Without its height the direction is (3, 0, 0), of which (1, 0, 0) remains.
    EXPECT_NEAR(Dot(parent.Forward(), Vector3{1, 0, 0}), 1, 1e-5);
}

TEST_F(SceneHelpers, LayersSpareWhatIsToldToStay) {
    SceneObject& root = SceneObject::Create("root");
    SceneObject& child = SceneObject::Create("child", &root.GetTransform());
    SceneObject& special = SceneObject::Create("special", &root.GetTransform());
    special.SetLayer(7);
    ObjectLayer::SetLayerForObject(root, 3, 7, true);
    EXPECT_EQ(root.Layer(), 3);
    EXPECT_EQ(child.Layer(), 3);
    EXPECT_EQ(special.Layer(), 7);
    // Without children only the root takes layer 4.
    ObjectLayer::SetLayerForObject(root, 4, false);
    EXPECT_EQ(child.Layer(), 3);
}

TEST(ClassSingletonTest, IsMadeAtItsFirstUse) {
    struct Counter {
        int32_t Count = 0;
    };
    EXPECT_FALSE(ClassSingleton<Counter>::isInstantinated());
    ++ClassSingleton<Counter>::instance().Count;
    EXPECT_EQ(ClassSingleton<Counter>::get().Count, 1);
    ClassSingleton<Counter>::Destroy();
    // Unlike MonoSingleton, this one is made anew after its end, with a fresh count.
    EXPECT_EQ(ClassSingleton<Counter>::get().Count, 0);
    // The instance is static, so it is cleared for a repeated run.
    ClassSingleton<Counter>::Destroy();
}

} // namespace
} // namespace orvanta
