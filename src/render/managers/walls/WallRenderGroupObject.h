#pragma once

#include "core/values/Int2.h"
#include "engine/draw/Mesh.h"
#include "render/managers/MergedMesh.h"
#include "render/managers/VisibleState.h"

namespace orvanta {

class MaterialCustomAnimationWorkerBase;
class WallSegmentPropHolderDoubleMaterial;
class WallSegmentPropHolderSingleMaterial;

struct SegmentRenderDataStruct { // one cell of a wall; the bits are those of WallVisualConst
    Int2 Position;
    uint8_t ElementsVisibility = 0;
    uint8_t SideMeshVisibility = 0; // which segments get caps
};

// All walls of one code: one merged mesh for each of their materials.
class WallRenderGroupObject {
public:
    static constexpr int32_t SAFE_VERTEX_LIMIT = 64511; // Above it the indices take 32 bits.
    virtual ~WallRenderGroupObject();

    void RebuildMesh(std::span<const SegmentRenderDataStruct> segments);
    void SetVisible(VisibleState state);
    void SetupShadows(bool enable);

protected:
    struct Pieces { // what a wall shows of one material
        Handle<Mesh> MeshTower, MeshShortSegment, MeshShortSegmentSideless, MeshLongSegment, MeshLongSegmentSideless;
    };
    const MergedMesh& AddLayer(const std::string& name, Handle<Material> material, Pieces pieces);
    static std::string NameOf(int32_t code);

private:
    struct Layer {
        Pieces Sources;
        std::unique_ptr<MergedMesh> Target;
        std::vector<MeshPart> CombineList; // during a rebuild
    };
    void StartCombineMesh(size_t in_segmentCount);
    void AddTowerMesh(const Matrix4& matrix);
    void AddShortSegmentMesh(const Matrix4& matrix, bool in_sideExist);
    void AddLongSegmentMesh(const Matrix4& matrix, bool in_sideExist);
    void AddMesh(Handle<Mesh> Pieces::*piece, const Matrix4& matrix);
    void FinishCombineMesh();

    std::vector<Layer> _layers;
};

class WallRenderGroupObjectSingleMaterial : public WallRenderGroupObject {
public:
    WallRenderGroupObjectSingleMaterial(int32_t code, const WallSegmentPropHolderSingleMaterial& holder,
                                        bool isOpponent);
};

class WallRenderGroupObjectDoubleMaterial : public WallRenderGroupObject { // The second material may be animated.
public:
    WallRenderGroupObjectDoubleMaterial(int32_t code, const WallSegmentPropHolderDoubleMaterial& holder,
                                        bool isOpponent);
    ~WallRenderGroupObjectDoubleMaterial() override;

private:
    Ref<MaterialCustomAnimationWorkerBase> _materialAnimationWorker;
};

} // namespace orvanta
