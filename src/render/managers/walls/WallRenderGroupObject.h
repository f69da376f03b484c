#pragma once

#include "core/values/Int2.h"
#include "engine/draw/Mesh.h"
#include "render/managers/MergedMesh.h"
#include "render/managers/VisibleState.h"

namespace orvanta {

class MaterialCustomAnimationWorkerBase;
class WallSegmentPropHolder_Base;

struct SegmentRenderDataStruct { // one cell of a wall; the bits are those of WallVisualConst
    Int2 Position;
    uint8_t ElementsVisibility = 0;
    uint8_t SideMeshVisibility = 0; // which segments get caps
};

// All walls of one code: one merged mesh for each of their one or two materials.
class WallRenderGroupObject {
public:
    static constexpr int32_t SAFE_VERTEX_LIMIT = 64511; // Above it the indices take 32 bits.
    WallRenderGroupObject(int32_t code, const WallSegmentPropHolder_Base& holder, bool isOpponent);
    ~WallRenderGroupObject();

    void RebuildMesh(std::span<const SegmentRenderDataStruct> segments);
    void SetVisible(VisibleState state);
    void SetupShadows(bool enable);

private:
    struct Pieces {
        Handle<Mesh> Tower, Short, ShortSideless, Long, LongSideless;
        std::vector<MeshPart> Place(std::span<const SegmentRenderDataStruct> segments) const;
    };
    struct Layer {
        Pieces Sources;
        std::unique_ptr<MergedMesh> Target;
    };
    void AddLayer(const std::string& name, Handle<Material> material, Pieces pieces);

    std::vector<Layer> _layers;
    Ref<MaterialCustomAnimationWorkerBase> _materialAnimationWorker;
};

} // namespace orvanta
