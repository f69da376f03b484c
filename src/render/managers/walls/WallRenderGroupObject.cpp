/*
 * Merges the pieces of many wall cells into one mesh for each material. The subclass constructors
 * add layers, each pairing a set of source pieces with the merged mesh that it feeds. A rebuild
 * then runs in three stages: it reserves the part lists, walks the cells to append pieces with
 * their matrices, and combines each list into its layer's target. The part lists hold data just
 * between the first and last stage, so a rebuild needs the full set of cells and not a change to
 * it.
 */
#include "render/managers/walls/WallRenderGroupObject.h"

#include "battle/defences/WallVisualConst.h"
#include "engine/base/text/Format.h"
#include "engine/draw/Material.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "render/managers/walls/WallSegmentPropHolder.h"
#include "visuals/controllers/MaterialCustomAnimationWorkerFactory.h"

namespace orvanta {

WallRenderGroupObject::~WallRenderGroupObject() = default;

std::string WallRenderGroupObject::NameOf(int32_t code) {
    return Format("Wall({0})_(generated)", code);
}

// The returned reference stays valid when a later call makes _layers grow, because the merged mesh
// lives on the heap behind a unique_ptr. A reference to the layer itself would not.
const MergedMesh& WallRenderGroupObject::AddLayer(const std::string& name, Handle<Material> material, Pieces pieces) {
    const Layer& layer = _layers.emplace_back(std::move(pieces), std::make_unique<MergedMesh>(name));
    layer.Target->Drawer->SetSharedMaterial(std::move(material));
    layer.Target->AnnounceAsPartOfMap();
    return *layer.Target;
}

void WallRenderGroupObject::RebuildMesh(std::span<const SegmentRenderDataStruct> segments) {
    using Bits = WallVisualConst;
    // Three is the most that one cell can add to a layer: a tower and a short segment along each
    // axis. Ten cells reserve room for 30 parts.
    StartCombineMesh(3 * segments.size());
    for (const auto& [position, shown, sides] : segments) {
        // Segment pieces run along x, so the same mesh serves both axes and is turned by
        // Z_ROTATION for z.
        const Matrix4 alongX = Placement(position.ToVector3_XZ(), {}, {1, 1, 1}),
                      alongZ = Placement(position.ToVector3_XZ(), Bits::Z_ROTATION, {1, 1, 1});
        const bool sideX = sides & Bits::SIDE_MESH_X_MASK, sideZ = sides & Bits::SIDE_MESH_Z_MASK;
        // The tower bit decides which segment bits count. With a tower the long ones are ignored,
        // and without it the short ones are.
        if (shown & Bits::TOWER_MASK) {
            AddTowerMesh(alongX);
            if (shown & Bits::WALL_X_MASK) AddShortSegmentMesh(alongX, sideX);
            if (shown & Bits::WALL_Z_MASK) AddShortSegmentMesh(alongZ, sideZ);
        } else {
            if (shown & Bits::LONG_WALL_X_MASK) AddLongSegmentMesh(alongX, sideX);
            if (shown & Bits::LONG_WALL_Z_MASK) AddLongSegmentMesh(alongZ, sideZ);
        }
    }
    FinishCombineMesh();
}

void WallRenderGroupObject::StartCombineMesh(size_t in_segmentCount) {
    for (Layer& layer : _layers) layer.CombineList.reserve(in_segmentCount);
}

void WallRenderGroupObject::AddTowerMesh(const Matrix4& matrix) {
    AddMesh(&Pieces::MeshTower, matrix);
}

void WallRenderGroupObject::AddShortSegmentMesh(const Matrix4& matrix, bool in_sideExist) {
    AddMesh(in_sideExist ? &Pieces::MeshShortSegment : &Pieces::MeshShortSegmentSideless, matrix);
}

void WallRenderGroupObject::AddLongSegmentMesh(const Matrix4& matrix, bool in_sideExist) {
    AddMesh(in_sideExist ? &Pieces::MeshLongSegment : &Pieces::MeshLongSegmentSideless, matrix);
}

// The member pointer picks the same piece from each layer, so both halves of a wall of two
// materials land on the same matrix. A layer that has no mesh for the piece adds nothing.
void WallRenderGroupObject::AddMesh(Handle<Mesh> Pieces::*piece, const Matrix4& matrix) {
    for (Layer& layer : _layers)
        if (const Handle<Mesh>& mesh = layer.Sources.*piece) layer.CombineList.push_back({mesh, matrix});
}

void WallRenderGroupObject::FinishCombineMesh() {
    for (Layer& layer : _layers) {
        // The list is taken out before the check below, so a layer whose merged mesh is gone does
        // not carry old parts into the next rebuild.
        const std::vector<MeshPart> parts = std::exchange(layer.CombineList, {});
        Mesh* merged = layer.Target->Merged.Get();
        if (!merged) continue;
        merged->Combine(parts);
        merged->SetWideIndices(merged->VertexCount() > SAFE_VERTEX_LIMIT);
    }
}

void WallRenderGroupObject::SetVisible(VisibleState state) {
    for (const Layer& layer : _layers) layer.Target->SetActive(state == VisibleState::SHOW);
}

void WallRenderGroupObject::SetupShadows(bool enable) {
    for (const Layer& layer : _layers) {
        if (!layer.Target->Drawer) continue;
        layer.Target->Drawer->SetCastsShadows(enable ? ShadowCasting::On : ShadowCasting::Off);
        layer.Target->Drawer->SetReceivesShadows(enable);
    }
}

// Walls of one material, and of two

WallRenderGroupObjectSingleMaterial::WallRenderGroupObjectSingleMaterial(
    int32_t code, const WallSegmentPropHolderSingleMaterial& holder, bool isOpponent) {
    // The order must follow the fields of Pieces. They share one type, so two swapped meshes would
    // still compile.
    AddLayer(NameOf(code), isOpponent && holder.EnemyMaterial ? holder.EnemyMaterial : holder.SingleMaterial,
             {holder.MeshTower, holder.MeshShortSegment, holder.MeshShortSegmentSideless, holder.MeshLongSegment,
              holder.MeshLongSegmentSideless});
}

WallRenderGroupObjectDoubleMaterial::WallRenderGroupObjectDoubleMaterial(
    int32_t code, const WallSegmentPropHolderDoubleMaterial& holder, bool isOpponent) {
    const auto half = [&holder](Handle<Mesh> DoubleMaterialMesh::*mesh) {
        return Pieces{holder.DoubleMeshTower.*mesh, holder.DoubleMeshShortSegment.*mesh,
                      holder.DoubleMeshShortSegment_Sideless.*mesh, holder.DoubleMeshLongSegment.*mesh,
                      holder.DoubleMeshLongSegment_Sideless.*mesh};
    };
    AddLayer(NameOf(code) + "_Mat0", isOpponent && holder.EnemyMaterial ? holder.EnemyMaterial : holder.Mat0,
             half(&DoubleMaterialMesh::Mesh0));
    // An opponent's material replaces the first one alone; this layer looks the same on both
    // sides.
    const MergedMesh& animated = AddLayer(NameOf(code) + "_Mat1", holder.Mat1, half(&DoubleMaterialMesh::Mesh1));
    if (holder.MaterialAnimationPropHolder)
        _materialAnimationWorker = MaterialCustomAnimationWorkerFactory::CreateWorker(
            {animated.Drawer}, 0, holder.MaterialAnimationPropHolder.Get(), animated.Carrier->DestroyToken());
}

// This body runs before the base class destroys its layers, so the worker is disposed while the
// merged mesh that it animates still exists. There is no worker when the holder has no animation.
WallRenderGroupObjectDoubleMaterial::~WallRenderGroupObjectDoubleMaterial() {
    if (_materialAnimationWorker) _materialAnimationWorker->Dispose();
}

} // namespace orvanta
