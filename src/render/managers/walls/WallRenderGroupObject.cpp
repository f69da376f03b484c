#include "render/managers/walls/WallRenderGroupObject.h"

#include "battle/defences/WallVisualConst.h"
#include "engine/base/text/Format.h"
#include "engine/draw/Material.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "render/managers/walls/WallSegmentPropHolder.h"
#include "visuals/controllers/MaterialCustomAnimationWorkerFactory.h"

namespace orvanta {

WallRenderGroupObject::WallRenderGroupObject(int32_t code, const WallSegmentPropHolder_Base& holder, bool isOpponent) {
    const std::string name = Format("Wall({0})_(generated)", code);
    if (const auto* single = dynamic_cast<const WallSegmentPropHolderSingleMaterial*>(&holder)) {
        AddLayer(name, isOpponent && single->EnemyMaterial ? single->EnemyMaterial : single->SingleMaterial,
                 {single->MeshTower, single->MeshShortSegment, single->MeshShortSegmentSideless,
                  single->MeshLongSegment, single->MeshLongSegmentSideless});
    }
    const auto* twin = dynamic_cast<const WallSegmentPropHolderDoubleMaterial*>(&holder);
    if (!twin) return;
    const auto half = [twin](Handle<Mesh> DoubleMaterialMesh::*mesh) {
        return Pieces{twin->DoubleMeshTower.*mesh, twin->DoubleMeshShortSegment.*mesh,
                      twin->DoubleMeshShortSegment_Sideless.*mesh, twin->DoubleMeshLongSegment.*mesh,
                      twin->DoubleMeshLongSegment_Sideless.*mesh};
    };
    AddLayer(name + "_Mat0", isOpponent && twin->EnemyMaterial ? twin->EnemyMaterial : twin->Mat0,
             half(&DoubleMaterialMesh::Mesh0));
    AddLayer(name + "_Mat1", twin->Mat1, half(&DoubleMaterialMesh::Mesh1));
    if (!twin->MaterialAnimationPropHolder) return;
    const MergedMesh& animated = *_layers.back().Target;
    _materialAnimationWorker = MaterialCustomAnimationWorkerFactory::CreateWorker(
        {animated.Drawer}, 0, twin->MaterialAnimationPropHolder.Get(), animated.Carrier->DestroyToken());
}

WallRenderGroupObject::~WallRenderGroupObject() {
    if (_materialAnimationWorker) _materialAnimationWorker->Dispose();
}

void WallRenderGroupObject::AddLayer(const std::string& name, Handle<Material> material, Pieces pieces) {
    auto target = std::make_unique<MergedMesh>(name);
    target->Drawer->SetSharedMaterial(std::move(material));
    target->AnnounceAsPartOfMap();
    _layers.push_back({std::move(pieces), std::move(target)});
}

std::vector<MeshPart> WallRenderGroupObject::Pieces::Place(std::span<const SegmentRenderDataStruct> segments) const {
    using Bits = WallVisualConst;
    std::vector<MeshPart> parts;
    parts.reserve(3 * segments.size());
    for (const SegmentRenderDataStruct& cell : segments) {
        const auto add = [&](const Handle<Mesh>& mesh, const Quaternion& turn) {
            if (mesh) parts.push_back({mesh, Placement(cell.Position.ToVector3_XZ(), turn, {1, 1, 1})});
        };
        const bool hasTower = cell.ElementsVisibility & Bits::TOWER_MASK;
        const Handle<Mesh>&capped = hasTower ? Short : Long, &open = hasTower ? ShortSideless : LongSideless;
        if (hasTower) add(Tower, {});
        if (cell.ElementsVisibility & (hasTower ? Bits::WALL_X_MASK : Bits::LONG_WALL_X_MASK))
            add(cell.SideMeshVisibility & Bits::SIDE_MESH_X_MASK ? capped : open, {});
        if (cell.ElementsVisibility & (hasTower ? Bits::WALL_Z_MASK : Bits::LONG_WALL_Z_MASK))
            add(cell.SideMeshVisibility & Bits::SIDE_MESH_Z_MASK ? capped : open, Bits::Z_ROTATION);
    }
    return parts;
}

void WallRenderGroupObject::RebuildMesh(std::span<const SegmentRenderDataStruct> segments) {
    for (const Layer& layer : _layers) {
        Mesh* merged = layer.Target->Merged.Get();
        if (!merged) continue;
        merged->Combine(layer.Sources.Place(segments));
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

} // namespace orvanta
