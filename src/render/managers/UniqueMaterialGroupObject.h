#pragma once

#include "assets/resources/DownloadableCatalogAsset.h"
#include "engine/base/OrderedMap.h"
#include "engine/draw/Material.h"
#include "engine/draw/Mesh.h"
#include "render/managers/MergedMesh.h"

namespace orvanta {

// All plates of one material, as one mesh. Changes of a frame are merged once, at its end; a change while assets are
// still on their way starts that work anew.
class UniqueMaterialGroupObject : public RefCounted {
public:
    static constexpr int32_t BACKPLATE_SORTING_ORDER = 10;
    explicit UniqueMaterialGroupObject(Ref<DownloadableCatalogAsset<Material>> in_materialHelper,
                                       std::string name = "BackPlate");
    ~UniqueMaterialGroupObject() override;
    void Dispose();

    void AddPlate(const void* owner, const Matrix4& matrix, Ref<DownloadableCatalogAsset<Mesh>> mesh);
    void RemovePlate(const void* owner);
    bool IsEmpty() const { return _objetCodeToSinglePlateMap.Count() == 0; }
    bool IsLoaded() const { return !_inLoading; }
    void SetActive(bool active);
    void SetReceiveShadowEnable(bool enable);
    void SetDirty();

private:
    struct SinglePlate {
        Ref<DownloadableCatalogAsset<Mesh>> MeshHelper;
        Matrix4 Matrix;
    };
    std::string GetObjectName(const std::string& text) const { return _name + "(" + text + ")_(generated)"; }
    Task<> RebuildMeshTask(CancellationToken token);
    template <class T> Task<Handle<T>> Load(Ref<DownloadableCatalogAsset<T>> download, CancellationToken token);

    std::string _name;
    std::optional<MergedMesh> _mesh;
    Ref<DownloadableCatalogAsset<Material>> _materialHelper;
    OrderedMap<const void*, SinglePlate> _objetCodeToSinglePlateMap;
    RunSlot _rebuild;
    bool _isDirty = false, _inLoading = false;
};

} // namespace orvanta
