/*
 * Draws a mesh whose vertices follow bones. PoseOf gives the matrix for one bone, and both ways of
 * use rest on it: Collect puts the matrices into the draw list beside the calls, and BakeMesh
 * applies them to the vertices itself. WorldBounds works from a box for each bone, so it need not
 * walk through the vertices.
 */
#include "engine/draw/Camera.h"
#include "engine/draw/DrawSystem.h"
#include "engine/draw/Matrices.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/shaders/ShaderPrelude.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"

namespace orvanta {

SkinnedMeshRenderer::SkinnedMeshRenderer() = default;
SkinnedMeshRenderer::~SkinnedMeshRenderer() = default;

// From the mesh's space to the world, as this bone takes it; a missing bone moves with the renderer.
static Matrix4 PoseOf(const SkinnedMeshRenderer& renderer, const Mesh& mesh, size_t bone) {
    // The bind pose leads from the mesh's space into the bone's, and the bone's matrix from there
    // to the world.
    const auto bones = renderer.Bones();
    if (bone >= bones.size() || !bones[bone]) return renderer.GetTransform().WorldMatrix();
    return bones[bone]->WorldMatrix() * mesh.BindPoses()[bone];
}

// Every vertex lies between the places to which its bones would take it, so the boxes of all bones hold it.
Bounds SkinnedMeshRenderer::WorldBounds() const {
    if (!_mesh) return Renderer::WorldBounds();
    const auto boxes = _mesh->BoneBoxes();
    if (boxes.empty() || _bones.empty()) return Matrices::Box(GetTransform().WorldMatrix(), _mesh->LocalBounds());
    BoxBuilder all;
    for (size_t i = 0; i < boxes.size(); ++i) {
        if (boxes[i].extents.x < 0) continue; // no vertex follows it
        // The box is in the bone's own space, so no bind pose is needed. Where a bone is missing,
        // that space is too, and the whole mesh's box stands in.
        if (i < _bones.size() && _bones[i])
            all.Add(Matrices::Box(_bones[i]->WorldMatrix(), boxes[i]));
        else
            all.Add(Matrices::Box(GetTransform().WorldMatrix(), _mesh->LocalBounds()));
    }
    return all.Result();
}

void SkinnedMeshRenderer::Collect(const Camera& camera, DrawList& into) {
    if (!_mesh) return;
    // Without bones the mesh is drawn as a plain one, with -1 as its first bone.
    const size_t count = _bones.empty() ? 0 : std::min<size_t>(_mesh->BindPoses().size(), ShaderPrelude::MaximumBones);
    const int32_t first = count ? into.StartSkin() : -1;
    for (size_t i = 0; i < count; ++i) into.AddBone(PoseOf(*this, *_mesh, i));
    CollectMesh(camera, *_mesh, GetTransform().WorldMatrix(), into, nullptr, first, static_cast<int32_t>(count));
}

void SkinnedMeshRenderer::BakeMesh(Mesh& into) const {
    // `into` is emptied even when there is nothing to bake, so it must not be the mesh that this
    // renderer draws.
    into.Clear();
    if (!_mesh || !_mesh->IsReadable()) return;
    const Matrix4 toOwn = Inverse(GetTransform().WorldMatrix());
    std::vector<Matrix4> poses(_bones.empty() ? 0 : _mesh->BindPoses().size());
    // Undoing the renderer's own matrix leaves the pose in its space; a missing bone thus changes
    // nothing.
    for (size_t i = 0; i < poses.size(); ++i) poses[i] = toOwn * PoseOf(*this, *_mesh, i);

    std::vector<Vector3> positions(_mesh->Positions().begin(), _mesh->Positions().end());
    std::vector<Vector3> normals(_mesh->Normals().begin(), _mesh->Normals().end());
    const BoneWeight* weight = _mesh->BoneWeights().data();
    const auto bonesPerVertex = _mesh->BonesPerVertex();
    for (size_t vertex = 0; vertex < bonesPerVertex.size() && !poses.empty(); ++vertex) {
        Vector3 position, normal;
        float sum = 0;
        for (int i = 0; i < bonesPerVertex[vertex]; ++i, ++weight) {
            // The loop still steps past a skipped weight, as the weights of all vertices lie in
            // one row.
            if (weight->Bone < 0 || static_cast<size_t>(weight->Bone) >= poses.size()) continue;
            const Matrix4& pose = poses[weight->Bone];
            sum += weight->Weight;
            position += TransformPoint(pose, positions[vertex]) * weight->Weight;
            if (!normals.empty())
                normal += TransformDirection(Matrices::ForNormals(pose), normals[vertex]) * weight->Weight;
        }
        // If weights of 0.5 and 0.25 are left, dividing by 0.75 makes them whole again; a vertex
        // with none keeps its place.
        if (sum <= 0) continue;
        positions[vertex] = position / sum;
        if (!normals.empty()) normals[vertex] = Normalized(normal);
    }
    into.SetPositions(positions);
    into.SetNormals(normals);
    into.SetColors(_mesh->Colors());
    for (int32_t set = 0; set < 4; ++set) into.SetUv(set, _mesh->Uv(set));
    for (int32_t i = 0; i < _mesh->SubMeshCount(); ++i) into.SetTriangles(_mesh->Triangles(i), i);
}

BOOST_DESCRIBE_STRUCT(SkinnedMeshRenderer, (Renderer), (SharedMesh, SetSharedMesh, Bones, SetBones))
static const Registered<SkinnedMeshRenderer> registered;

} // namespace orvanta
