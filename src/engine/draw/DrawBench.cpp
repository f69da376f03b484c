// Each pair stands beside its yardstick: a merge beside a plain copy, a frame with new blocks beside one without.
#include <benchmark/benchmark.h>

#include "engine/draw/Camera.h"
#include "engine/draw/DrawSystem.h"
#include "engine/draw/Material.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/shaders/Shader.h"
#include "engine/scene/Transform.h"

namespace orvanta {

namespace {

// The merge and the plain copy both count PartCount items per iteration, so their items per second
// can be compared directly.
constexpr int32_t PartCount = 900, PartVertices = 64;

// The points form a grid of 8 by 8: point 10 lies at (2, 1, 0). The 62 triangles run over
// neighbouring numbers, so many lie within one row and have no area; they are there for their
// count, not for a picture. All parts share this one mesh and differ in their placement alone.
std::vector<MeshPart> WallParts() {
    const Handle<Mesh> wall = Mesh::Make("wall");
    std::vector<Vector3> places(PartVertices), normals(PartVertices, {0, 1, 0});
    std::vector<Vector2> uv(PartVertices);
    std::vector<int32_t> triangles;
    for (int32_t i = 0; i < PartVertices; ++i) places[i] = {static_cast<float>(i % 8), static_cast<float>(i / 8), 0};
    for (int32_t i = 0; i + 2 < PartVertices; ++i) triangles.insert(triangles.end(), {i, i + 1, i + 2});
    wall->SetPositions(places);
    wall->SetNormals(normals);
    wall->SetUv(0, uv);
    wall->SetTriangles(triangles);
    std::vector<MeshPart> parts;
    for (int32_t i = 0; i < PartCount; ++i)
        parts.push_back({wall, Placement({static_cast<float>(i), 0, 0}, AngleAxis(90, {0, 1, 0}), {1, 1, 1})});
    return parts;
}

void CombineWalls(benchmark::State& state) {
    const std::vector<MeshPart> parts = WallParts();
    const Handle<Mesh> merged = Mesh::Make("walls");
    // The target is made before the loop, so that only the merging into it is timed.
    for (auto _ : state) merged->Combine(parts);
    state.SetItemsProcessed(state.iterations() * PartCount);
}
BENCHMARK(CombineWalls);

void CopySameVertexBytes(benchmark::State& state) {
    // Two Vector3 and one Vector4 per vertex. With 12 and 16 bytes for these, that is 900 * 64 *
    // 40 = 2304000 bytes.
    const size_t size = PartCount * PartVertices * (sizeof(Vector3) * 2 + sizeof(Vector4));
    std::vector<uint8_t> from(size, 1), to(size);
    for (auto _ : state) {
        std::memcpy(to.data(), from.data(), size);
        // Nobody reads the copy, so without this the compiler could drop it.
        benchmark::DoNotOptimize(to.data());
    }
    state.SetItemsProcessed(state.iterations() * PartCount);
}
BENCHMARK(CopySameVertexBytes);

// Draws 600 bodies with 20 materials, 30 bodies to each. At most 100 new blocks fit, as the stride
// below would otherwise run past the last body.
void RenderBase(benchmark::State& state, int32_t newBlocks) {
    SceneObject& root = SceneObject::Create("Base");
    Camera& camera = SceneObject::Create("Camera", &root.GetTransform()).AddComponent<Camera>();
    camera.GetTransform().SetPosition({0, 0, -60});
    std::vector<Handle<Material>> looks(20);
    for (auto& look : looks) look = Material::Make(Shader::Find("ZOVR/HalfLambert/Main"));
    const std::vector<MeshPart> walls = WallParts();
    std::vector<MeshRenderer*> bodies;
    for (int32_t i = 0; i < 600; ++i) {
        SceneObject& body = SceneObject::Create("Body", &root.GetTransform());
        // Whole numbers give 30 columns from -15 to 14 and 20 rows from -10 to 9.
        body.GetTransform().SetPosition({static_cast<float>(i % 30 - 15), static_cast<float>(i / 30 - 10), 0});
        body.AddComponent<MeshFilter>().SetMesh(walls[0].Source);
        bodies.push_back(&body.AddComponent<MeshRenderer>());
        bodies.back()->SetSharedMaterial(looks[i % 20]);
    }
    const int32_t tint = Shader::PropertyId("_HighlightColor");
    PropertyBlock block;
    float share = 0;
    for (auto _ : state) {
        for (int32_t i = 0; i < newBlocks; ++i) {
            // The share grows with each block, so that blocks set one after another differ in
            // value.
            block.SetColor(tint, {share += 0.001f, 0, 0, 1});
            // The stride of 6 spreads the blocks over the whole list: 100 of them reach bodies 0
            // to 594.
            bodies[i * 6]->SetPropertyBlock(&block);
        }
        DrawSystem::RenderFrame();
    }
    DestroyObject(&root);
}
BENCHMARK_CAPTURE(RenderBase, With100NewBlocks, 100);
BENCHMARK_CAPTURE(RenderBase, WithoutBlocks, 0);

} // namespace

} // namespace orvanta
