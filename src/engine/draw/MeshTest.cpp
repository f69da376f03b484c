/*
 * Checks meshes through what their callers can see: merging parts, refusing streams that do not
 * fit, keeping bounds, living as long as a filter shows them, and bending with bones. Most tests
 * start from small quads, change one thing and compare counts, bounds or single vertices with
 * values worked out by hand. Objects are destroyed in between, and frames are run before the
 * result is looked at.
 */
#include "engine/draw/Mesh.h"

#include "engine/base/Error.h"
#include "engine/draw/DrawTest.h"
#include "engine/draw/Matrices.h"
#include "engine/scene/Resources.h"
#include "engine/scene/Transform.h"

namespace orvanta {

namespace {

using MeshTest = DrawTest;

// 20000 quads have 80000 vertices, more than the 65536 that indices of 16 bits can tell apart.
TEST_F(MeshTest, EnoughPartsForWideIndicesMergeIntoOne) {
    const Handle<Mesh> quad = MakeQuad(1), plain = MakeQuad(1);
    quad->SetNormals(std::vector<Vector3>(4, {0, 0, -1}));
    const int32_t count = 20000;
    std::vector<MeshPart> parts;
    // Part 1 is mirrored along x and part 7 has no normals; all the others are alike, so these two
    // show up at known vertices.
    for (int32_t i = 0; i < count; ++i)
        parts.push_back(
            {i == 7 ? plain : quad, Placement({static_cast<float>(i), 0, 0}, {}, {i == 1 ? -1.0f : 1.0f, 1, 1})});
    const Handle<Mesh> merged = Mesh::Make();
    merged->Combine(parts);

    EXPECT_EQ(merged->VertexCount(), count * 4);
    EXPECT_TRUE(merged->UsesWideIndices());
    EXPECT_EQ(merged->SubMeshCount(), 1);
    // The quads are 1 wide and stand at x = 0 to 19999. They reach from -0.5 to 19999.5, which
    // gives the centre 9999.5 and the extent 10000.
    EXPECT_EQ(merged->LocalBounds().center, (Vector3{(count - 1) / 2.0f, 0, 0}));
    EXPECT_EQ(merged->LocalBounds().extents, (Vector3{count / 2.0f, 0.5f, 0}));
    // Each part has four vertices, so number 4 is the first of part 1.
    EXPECT_EQ(merged->Normals()[4], (Vector3{0, 0, -1})) << "of the mirrored one";
    EXPECT_EQ(merged->Normals()[7 * 4], (Vector3{0, 1, 0})) << "up where a part has none";
    const auto triangles = merged->Triangles();
    ASSERT_EQ(triangles.size(), size_t(count) * 6);
    for (size_t i = 0; i < triangles.size(); i += 3) { // all face the same way, the mirrored one too
        const auto at = merged->Positions();
        const Vector3 a = at[triangles[i]], b = at[triangles[i + 1]], c = at[triangles[i + 2]];
        // The cross product points towards -z, as the normals do, when the corners run the
        // expected way round.
        ASSERT_LT(Cross(b - a, c - a).z, 0) << "triangle " << i / 3;
    }
}

TEST_F(MeshTest, MissingPartsAreSkippedWithOneLine) {
    const Handle<Mesh> lost = MakeQuad(), dropped = MakeQuad(), merged = Mesh::Make();
    dropped->Upload(true);
    EXPECT_FALSE(dropped->IsReadable());
    EXPECT_EQ(dropped->VertexCount(), 4);
    DestroyObject(lost);
    Frame();
    // A destroyed mesh, an empty handle and one that is no longer readable are passed over. Only
    // the last quad is left, and the three losses make a single line in the log.
    merged->Combine(std::array<MeshPart, 4>{{{lost, {}}, {{}, {}}, {dropped, {}}, {MakeQuad(), {}}}});
    EXPECT_EQ(merged->VertexCount(), 4);
    EXPECT_EQ(log.Lines.size(), 1u);
    merged->Combine({});
    EXPECT_EQ(merged->VertexCount(), 0);
}

TEST_F(MeshTest, UnequalStreamsAndForeignCornersAreErrors) {
    const Handle<Mesh> mesh = MakeQuad();
    EXPECT_THROW(mesh->SetNormals(std::vector<Vector3>(3)), ArgumentError);
    // Sets are counted from 0 to 3.
    EXPECT_THROW(mesh->SetUv(4, std::vector<Vector2>(4)), ArgumentError);
    // A quad has the corners 0 to 3.
    EXPECT_THROW(mesh->SetTriangles(std::array{0, 1, 4}), ArgumentError);
    // Its second triangle would read outside.
    mesh->SetPositions(std::vector<Vector3>(3));
    EXPECT_TRUE(mesh->Triangles().empty());
}

TEST_F(MeshTest, BoundsSetByHandHoldUntilPositionsAreSet) {
    const Handle<Mesh> mesh = MakeQuad(2);
    EXPECT_EQ(mesh->LocalBounds().extents, (Vector3{1, 1, 0}));
    mesh->SetLocalBounds({{}, {9, 9, 9}});
    mesh->SetColors(std::vector<Color>(4));
    EXPECT_EQ(mesh->LocalBounds().extents, (Vector3{9, 9, 9}));
    // Other streams leave the bounds alone, but new positions replace those set by hand: x from 0
    // to 4 and y from 0 to 2 give half of that as extents.
    mesh->SetPositions(std::vector<Vector3>{{0, 0, 0}, {4, 0, 0}, {0, 2, 0}, {0, 0, 0}});
    EXPECT_EQ(mesh->LocalBounds().extents, (Vector3{2, 1, 0}));
}

TEST_F(MeshTest, AGeneratedMeshGoesWithItsLastFilter) {
    const Handle<Mesh> mesh = MakeQuad(), kept = MakeQuad();
    SceneObject &first = SceneObject::Create("first"), &second = SceneObject::Create("second");
    first.AddComponent<MeshFilter>().SetMesh(mesh);
    second.AddComponent<MeshFilter>().SetMesh(mesh);
    MeshFilter& third = SceneObject::Create("third").AddComponent<MeshFilter>();
    third.SetMesh(kept);
    // Takes `kept` out again before the object goes, so that the filter has nothing left to take
    // with it.
    third.SetMesh({});
    DestroyObject(&first);
    DestroyObject(&third.GetSceneObject());
    Frame();
    Frame();
    // The second filter still shows the mesh after the first is gone.
    EXPECT_TRUE(mesh);
    EXPECT_TRUE(kept) << "taken out before: it is its maker's";
    DestroyObject(&second);
    Frame();
    Frame();
    EXPECT_FALSE(mesh);
}

// A strip of two quads on two bones: the second one turns the upper half.
TEST_F(MeshTest, SkinsBakeTheirPresentPoseAndBoundIt) {
    const Handle<Mesh> strip = Mesh::Make();
    strip->SetPositions(std::array<Vector3, 3>{{{0, 0, 0}, {1, 0, 0}, {0, 2, 0}}});
    strip->SetTriangles(std::array{0, 2, 1});
    // One bone for each vertex with a full share: the first two follow bone 0, the one at (0, 2,
    // 0) follows bone 1.
    strip->SetBoneWeights(std::array<uint8_t, 3>{1, 1, 1}, std::array<BoneWeight, 3>{{{0, 1}, {0, 1}, {1, 1}}});
    Matrix4 down;
    // The second bone stands at (0, 1, 0).
    down.m[13] = -1;
    strip->SetBindPoses({Matrix4(), down});
    SceneObject& body = SceneObject::Create("Body");
    SkinnedMeshRenderer& skin = body.AddComponent<SkinnedMeshRenderer>();
    Transform& lower = SceneObject::Create("lower", &body.GetTransform()).GetTransform();
    Transform& upper = SceneObject::Create("upper", &lower).GetTransform();
    upper.SetLocalPosition({0, 1, 0});
    skin.SetSharedMesh(strip);
    skin.SetBones(std::array<Handle<Transform>, 2>{&lower, &upper});
    body.GetTransform().SetPosition({10, 0, 0});
    upper.SetLocalEuler({0, 0, 90}); // turns up to the left

    const Handle<Mesh> baked = Mesh::Make();
    skin.BakeMesh(*baked);
    // The bind pose takes (0, 2, 0) to (0, 1, 0) in the bone's space, the quarter turn makes it
    // (-1, 0, 0), and the bone's place adds 1 to y. The body's shift to x = 10 is not in the baked
    // mesh.
    EXPECT_LT(Length(baked->Positions()[2] - Vector3{-1, 1, 0}), 1e-5f);
    const Bounds bounds = skin.WorldBounds();
    for (const Vector3& position : baked->Positions()) {
        // The baked positions are the body's own, the bounds are the world's, so the shift is
        // added here.
        const Vector3 way = position + Vector3{10, 0, 0} - bounds.center;
        EXPECT_LE(std::abs(way.x), bounds.extents.x + 1e-4f);
        EXPECT_LE(std::abs(way.y), bounds.extents.y + 1e-4f);
    }
}

} // namespace

} // namespace orvanta
