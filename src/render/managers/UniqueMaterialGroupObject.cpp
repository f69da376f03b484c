/*
 * Merges the plates that share one material into a single drawn mesh. A table holds one plate for
 * each owner; adding or removing one counts a use of its mesh asset and marks the group dirty.
 * That starts a coroutine which waits until the late update is over, loads the material and the
 * meshes, and combines what arrived. Uses still held are given back by Dispose, not by the
 * destructor.
 */
#include "render/managers/UniqueMaterialGroupObject.h"

#include "config/ConfigConstants.h"
#include "engine/base/tasks/Frame.h"
#include "engine/draw/Renderer.h"

namespace orvanta {

UniqueMaterialGroupObject::UniqueMaterialGroupObject(Ref<DownloadableCatalogAsset<Material>> in_materialHelper,
                                                     std::string name)
    : _name(std::move(name))
    , _mesh(std::in_place, GetObjectName(""), BACKPLATE_SORTING_ORDER)
    , _materialHelper(std::move(in_materialHelper)) {
    _materialHelper->UseAsset();
    // Hidden until a rebuild has a material to draw it with.
    _mesh->Drawer->SetEnabled(false);
    _mesh->AnnounceAsPartOfMap();
}

UniqueMaterialGroupObject::~UniqueMaterialGroupObject() = default;

void UniqueMaterialGroupObject::Dispose() {
    // An empty _mesh marks a disposed group, so a second call does not give the uses back twice.
    if (!_mesh) return;
    _rebuild.Cancel();
    _mesh.reset();
    _materialHelper->UnuseAsset();
    for (const auto& [key, plate] : _objetCodeToSinglePlateMap) plate.MeshHelper->UnuseAsset();
    _objetCodeToSinglePlateMap.Clear();
}

void UniqueMaterialGroupObject::AddPlate(const void* owner, const Matrix4& matrix,
                                         Ref<DownloadableCatalogAsset<Mesh>> mesh) {
    // When nothing was added, no use is counted, so that uses and table entries stay paired.
    if (!_objetCodeToSinglePlateMap.Add(owner, {mesh, matrix})) return;
    mesh->UseAsset();
    SetDirty();
}

void UniqueMaterialGroupObject::RemovePlate(const void* owner) {
    const SinglePlate* plate = _objetCodeToSinglePlateMap.Find(owner);
    if (!plate) return;
    // This comes before Remove, because plate points into the table.
    plate->MeshHelper->UnuseAsset();
    _objetCodeToSinglePlateMap.Remove(owner);
    SetDirty();
}

void UniqueMaterialGroupObject::SetActive(bool active) {
    _mesh->SetActive(active);
}

void UniqueMaterialGroupObject::SetReceiveShadowEnable(bool enable) {
    if (_mesh->Drawer) _mesh->Drawer->SetReceivesShadows(enable);
}

void UniqueMaterialGroupObject::SetDirty() {
    // The first change sets the flag and starts a rebuild; further ones find it set and return.
    // The mesh is tested first, so the flag is not raised when no rebuild can start.
    if (!_mesh || !_mesh->Carrier || std::exchange(_isDirty, true)) return;
    RebuildMeshTask(_rebuild.Restart({_mesh->Carrier->DestroyToken()})).Forget();
}

// Gives none for what does not come in time; the next rebuild asks again.
template <class T>
Task<Handle<T>> UniqueMaterialGroupObject::Load(Ref<DownloadableCatalogAsset<T>> download, CancellationToken token) {
    Handle<T> asset;
    if (download->TryGetAlreadyLoadedAsset(asset)) co_return asset;
    _inLoading = true;
    // The token of this rebuild is not passed on, so cancelling the rebuild ends only the waiting
    // here.
    download->GetAssetAsync({}).Forget(); // Another group may have begun the same load.
    const Deadline limit(static_cast<float>(ConfigConstants::load_unique_material_group_timeout), TimeKind::Unscaled);
    while (download->State() == AssetState::LOAD_IN_PROGRESS && !limit.IsReached()) co_await Frame::Next(token);
    download->TryGetAlreadyLoadedAsset(asset);
    co_return asset;
}

Task<> UniqueMaterialGroupObject::RebuildMeshTask(CancellationToken token) {
    co_await Frame::Reach(FramePhase::AfterLateUpdate, token);
    // Cleared before the loads, so that a change made during them restarts the rebuild instead of
    // being ignored.
    _isDirty = false;
    token.ThrowIfCancelled();
    const Handle<Material> material = co_await Load(_materialHelper, token);
    token.ThrowIfCancelled();
    if (material) {
        _mesh->Drawer->SetSharedMaterial(material);
        _mesh->Drawer->SetEnabled(true);
        _mesh->Rename(GetObjectName(material->Name()));
    }
    std::vector<MeshPart> parts;
    for (const auto& [key, plate] : _objetCodeToSinglePlateMap) { // Whoever changes the table cancels this walk.
        const Handle<Mesh> source = co_await Load(plate.MeshHelper, token);
        token.ThrowIfCancelled();
        if (source) parts.push_back({source, plate.Matrix});
    }
    // Load raises this flag and only a rebuild that gets this far lowers it, so a cancelled one
    // leaves IsLoaded false until its successor is through.
    _inLoading = false;
    if (_mesh->Merged) _mesh->Merged->Combine(parts);
}

} // namespace orvanta
