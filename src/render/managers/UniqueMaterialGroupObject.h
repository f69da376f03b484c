#pragma once

#include "assets/resources/DownloadableCatalogAsset.h"
#include "engine/base/OrderedMap.h"
#include "engine/draw/Material.h"
#include "engine/draw/Mesh.h"
#include "render/managers/MergedMesh.h"

namespace orvanta {

class MapObject;

// All plates of one material, as one mesh. Changes of a frame are merged once, at its end; a change while assets are
// still on their way starts that work anew.
class UniqueMaterialGroupObject : public RefCounted {
public:
    static constexpr int32_t BACKPLATE_SORTING_ORDER = 10;
    explicit UniqueMaterialGroupObject(Ref<DownloadableCatalogAsset<Material>> in_materialHelper);
    ~UniqueMaterialGroupObject() override;
    void Dispose();

    void AddPlate(const MapObject* key, const Vector3& place, Ref<DownloadableCatalogAsset<Mesh>> mesh,
                  bool isDoubled = false); // A doubled one is drawn again, turned half round.
    void RemovePlate(const MapObject* key);
    bool IsEmpty() const { return _objetCodeToSinglePlateMap.Count() == 0; }
    bool IsLoaded() const { return !_inLoading; }
    void SetActive(bool active);
    void SetReceiveShadowEnable(bool enable);
    void SetDirty();

private:
    struct SinglePlate {
        Ref<DownloadableCatalogAsset<Mesh>> MeshHelper;
        Matrix4 Matrix;
        bool IsDoubled;
    };
    static std::string GetObjectName(const std::string& text) { return "BackPlate(" + text + ")_(generated)"; }
    Task<> RebuildMeshTask(CancellationToken token);
    template <class T> Task<Handle<T>> Load(Ref<DownloadableCatalogAsset<T>> download, CancellationToken token);

    std::optional<MergedMesh> _mesh;
    Ref<DownloadableCatalogAsset<Material>> _materialHelper;
    OrderedMap<const MapObject*, SinglePlate> _objetCodeToSinglePlateMap;
    RunSlot _rebuild;
    bool _isDirty = false, _inLoading = false;
};

} // namespace orvanta
