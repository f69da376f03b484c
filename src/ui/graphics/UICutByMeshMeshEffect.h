#pragma once

#include "engine/draw/Mesh.h"
#include "engine/ui/MeshEffect.h"

namespace orvanta {

class Graphic;

enum class MeshScaleType : int32_t { ABSOLUTE = 0, USE_WIDGET_RECT = 1 };
BOOST_DESCRIBE_ENUM(MeshScaleType, ABSOLUTE, USE_WIDGET_RECT)

class ReplacingMeshEffect : public MeshEffect { // puts meshes in place of the graphic's own
public:
    MeshScaleType ScaleType = MeshScaleType::ABSOLUTE;
    bool SaveAspectRatio = false;
    float Scale = 1;
    void Refresh_FromEditor(); // after a change

protected:
    Vector3 ScaleOf(const Mesh& mesh) const;
    // Its triangles, scaled, in its own colours and that of the graphic.
    static void Append(const Mesh& mesh, const Vector3& scale, const Graphic& graphic, std::vector<UiVertex>& stream);
    static void AppendUv(const Mesh& mesh, int32_t set, std::span<UiVertex> stream); // set 0 or 1; none leaves them
    BOOST_DESCRIBE_CLASS(ReplacingMeshEffect, (UiBehaviour), (ScaleType, SaveAspectRatio, Scale), (), ())
};

class UIMeshToCanvasMeshEffect : public ReplacingMeshEffect { // draws a model in the graphic's place
public:
    ~UIMeshToCanvasMeshEffect() override;
    void ModifyMesh(MeshBuilder& mesh) override;
    Handle<Mesh> ReferenceMesh;

private:
    BOOST_DESCRIBE_CLASS(UIMeshToCanvasMeshEffect, (ReplacingMeshEffect), (ReferenceMesh), (), ())
};

// Draws some segments of a frame, each with the part of the graphic's sprite that lies under it in the whole frame.
class UICutByMeshMeshEffect : public ReplacingMeshEffect {
public:
    ~UICutByMeshMeshEffect() override;
    void ModifyMesh(MeshBuilder& mesh) override;
    Handle<Mesh> FrameMesh;
    std::vector<Handle<Mesh>> SegmentArray;
    bool GetUV0FromMesh = false;
    std::set<int32_t> UsedSegmentSet;

private:
    BOOST_DESCRIBE_CLASS(UICutByMeshMeshEffect, (ReplacingMeshEffect), (FrameMesh, SegmentArray, GetUV0FromMesh), (),
                         ())
};

} // namespace orvanta
