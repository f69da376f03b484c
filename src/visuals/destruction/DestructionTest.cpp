/*
 * Checks the destruction code on small models built in the scene: debris put back in place, the
 * choice of effect by damage level, the placing of points by rays, and meshes split into separate
 * triangles. The expected numbers follow from the positions, scales and bone weights set in each
 * test, so changing one of those means working them out anew.
 */
#include "engine/draw/Renderer.h"
#include "engine/draw/particles/Particles.h"
#include "engine/scene/SceneTest.h"
#include "engine/world/Rigidbody.h"
#include "visuals/controllers/AutoLODMeshUtility.h"
#include "visuals/destruction/BuildingDestructionToolHelper.h"
#include "visuals/destruction/MeshRaycast.h"
#include "visuals/destruction/TolvanePhisxExplosionParts.h"

namespace orvanta {
namespace {

using enum DestructionConfig::EffectType;

// Adds a plate two units wide to the scene fixture, for the tests that need a mesh to hit or
// split.
class DestructionTest : public SceneTest {
protected:
    // A square that looks along its z axis.
    static void AddPlate(SceneObject& object) {
        const Handle<Mesh> mesh = Mesh::Make("plate");
        mesh->SetPositions(std::array<Vector3, 4>{{{-1, -1, 0}, {1, -1, 0}, {1, 1, 0}, {-1, 1, 0}}});
        // The two triangles share corners 0 and 2, so four vertices serve six indices.
        mesh->SetTriangles(std::array{0, 1, 2, 0, 2, 3});
        object.AddComponent<MeshFilter>().SetMesh(mesh);
        object.AddComponent<MeshRenderer>();
    }
};

TEST_F(DestructionTest, AMendedModelStandsAsBefore) {
    Transform& model = SceneObject::Create("tower").GetTransform();
    Transform& piece = SceneObject::Create("piece", &model).GetTransform();
    piece.SetLocalPosition({1, 2, 3});
    piece.SetLocalEuler({0, 90, 0});
    auto& body = piece.GetSceneObject().AddComponent<Rigidbody>();
    auto& debris = model.GetSceneObject().AddComponent<TolvanePhisxExplosionParts>();
    debris.BreakPartArray.emplace_back().transform = &piece;
    // With inertia on and a step of no length, the body's velocity is still expected to be zero.
    debris.UseInertia = true;

    debris.OnInstantiate();
    Time::SetScale(0); // A paused game has steps without length.
    Frame();
    // Lets the piece go: the checks below expect it to have no parent.
    debris.StartSimulate(TolvanePhisxExplosionParts::ApplayHandTuneForcesEnum::YES);
    Time::SetScale(1);
    EXPECT_EQ(body.Velocity(), Vector3());
    EXPECT_EQ(piece.Parent(), nullptr);
    // Both the piece and the model move, so the checks pass only if the pose is restored relative
    // to the model.
    piece.SetPosition({50, 0, 0});
    model.SetPosition({0, 0, 7});

    debris.OnRelease();
    EXPECT_EQ(piece.Parent(), &model);
    EXPECT_EQ(piece.LocalPosition(), (Vector3{1, 2, 3}));
    EXPECT_NEAR(piece.LocalEuler().y, 90, 1e-3f);
    EXPECT_TRUE(body.Kinematic());
}

TEST_F(DestructionTest, DamageBurnsHigherWithEachLevel) {
    auto& settings = NewObject<DestructionSettings>();
    settings.AddStage("small", Fire);
    settings.AddStage("large", Fire);
    // The point's own level is 3: level 3 gives the first stage, 4 the second, 5 stays on the
    // second, and 2 gives none.
    for (const auto& [level, point, name] : {std::tuple(3, 3, "small"), {4, 3, "large"}, {5, 3, "large"}, {2, 3, ""}})
        EXPECT_EQ(settings.GetEffectPrefabName(Fire, level, point).value_or(""), name) << level;
    EXPECT_FALSE(settings.GetEffectPrefabName(Gas, 3, 0));
    // Of two stages the first call removes one; the other two calls must leave the last in place.
    for (int32_t i = 0; i < 3; ++i) settings.RemoveLastStage(Fire);
    EXPECT_EQ(settings.GetEffectPrefabNames(Fire).size(), 1);
    DestroyObject(&settings);
}

TEST_F(DestructionTest, APointSitsWhereItsRayHitsTheModel) {
    SceneObject& model = SceneObject::Create("tower");
    Transform& wall = SceneObject::Create("wall", &model.GetTransform()).GetTransform();
    wall.SetLocalPosition({0, 0, 1});
    // The scale shows whether distances measured in the wall's space still count in the model's
    // units.
    wall.SetLocalScale({2, 2, 2});
    AddPlate(wall.GetSceneObject());
    model.GetTransform().SetPosition({100, 0, 0});

    auto& tool = model.AddComponent<BuildingDestructionToolHelper>();
    // The first ray runs down the z axis from 5 and meets the wall at 1, a distance of 4. The
    // second runs along x at z 0, level with the wall's plane and never reaching it.
    tool.ShowEffect({{.RayOrigin{0, 0, 5}}, {.RayOrigin{5, 0, 0}}});
    tool.Raycast();
    const DestructionPoint &hit = tool.Points()[0], &missed = tool.Points()[1];
    EXPECT_EQ(hit.TransformPath, "wall");
    EXPECT_LT(Length(hit.Position), 1e-4f);
    EXPECT_NEAR(hit.Direction.z, 1, 1e-4f);
    EXPECT_EQ(missed.TransformPath, "") << "its ray runs beside the wall";

    const auto again = tool.GetEditorPoint(DestructionConfig::Point::FromEditorPoint(hit));
    ASSERT_TRUE(again);
    // The point lies 1 from the model's middle, and the origin is set 2 further out.
    EXPECT_NEAR(again->RayOrigin.z, 3, 1e-4f);
}

TEST_F(DestructionTest, FlatTrianglesShareNothing) {
    SceneObject& object = SceneObject::Create("plate");
    AddPlate(object);
    Mesh& mesh = *object.GetComponent<MeshFilter>()->GetMesh();
    // Vertex 1 is shared by bones 1 and 2 at one half each; the other vertices hang on a single
    // bone.
    mesh.SetBoneWeights(std::array<uint8_t, 4>{1, 2, 1, 1},
                        std::array<BoneWeight, 5>{{{0, 1}, {1, 0.5f}, {2, 0.5f}, {3, 1}, {4, 1}}});
    // Corner 1 is named twice but counts once, so bones 1 and 2 get 0.5 each and bone 3 wins with
    // 1.
    EXPECT_EQ(MeshRaycast::GetTriangleBoneIndex(mesh, std::array{1, 2, 1}), 3);
    AutoLODMeshUtility::Smooth2FlatShading(mesh);
    EXPECT_EQ(mesh.VertexCount(), 6);
    EXPECT_EQ(mesh.Positions()[5], (Vector3{-1, 1, 0}));
    // The six corners use vertices 0, 1, 2, 0, 2 and 3, and vertex 1 brings two weights, which
    // makes seven.
    ASSERT_EQ(mesh.BoneWeights().size(), 7);
    EXPECT_EQ(mesh.BoneWeights()[6].Bone, 4);
}

} // namespace
} // namespace orvanta
