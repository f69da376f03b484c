/*
 * Changes the geometry that a MeshBuilder already holds: vertices are moved in place, triangles
 * are mirrored, or a model takes their place. The line and rotation effects mark their graphic
 * dirty in each late frame, and their ModifyMesh moves the time on, so each rebuild is one step.
 * The two model effects share ScaleOf, Append and AppendUv, which unroll indexed triangles into a
 * plain stream before it is written back. An effect that is not active leaves the mesh as it was.
 */
#include "engine/base/tasks/Time.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "ui/graphics/UIButtonLineMeshEffect.h"
#include "ui/graphics/UICutByMeshMeshEffect.h"
#include "ui/graphics/UIRotationMeshEffect.h"
#include "ui/graphics/UISymmetryMeshEffect.h"

namespace orvanta {

static const Registered<UIButtonLineMeshEffect> registeredLine;
static const Registered<UIRotationMeshEffect> registeredRotation;
static const Registered<ReplacingMeshEffect> registeredBase;
static const Registered<UIMeshToCanvasMeshEffect> registeredMesh;
static const Registered<UICutByMeshMeshEffect> registeredCut;
static const Registered<UISymmetryMeshEffect> registeredSymmetry;

UIButtonLineMeshEffect::~UIButtonLineMeshEffect() = default;
UIRotationMeshEffect::~UIRotationMeshEffect() = default;
UIMeshToCanvasMeshEffect::~UIMeshToCanvasMeshEffect() = default;
UICutByMeshMeshEffect::~UICutByMeshMeshEffect() = default;
UISymmetryMeshEffect::~UISymmetryMeshEffect() = default;

namespace {

// The vertex is a copy, so it must be written back. The count and the triangles stay the same.
void ForEachVertex(MeshBuilder& mesh, auto change) {
    for (int32_t i = 0; i < mesh.VertexCount(); ++i) {
        UiVertex vertex = mesh.GetVertex(i);
        change(vertex);
        mesh.SetVertex(i, vertex);
    }
}

// The bounds hold a centre and half sizes; this gives the lower corner and the full size, without
// depth. Centre 0 and half size 1 become -1 and 2.
Rect ExtentOf(const Mesh& mesh) {
    const Bounds box = mesh.LocalBounds();
    return {box.center.x - box.extents.x, box.center.y - box.extents.y, box.extents.x * 2, box.extents.y * 2};
}

// A frame without length gives 0 instead of a division by zero. Values outside the frame are held
// at its edges.
float ShareOf(float value, float from, float length) {
    return length == 0 ? 0 : Maths::Clamp01((value - from) / length);
}

} // namespace

Graphic* UIButtonLineMeshEffect::TargetGraphic() {
    if (!_targetGraphic) _targetGraphic = GetComponent<Graphic>();
    return _targetGraphic.Get();
}

void UIButtonLineMeshEffect::OnLateFrame() {
    if (Graphic* graphic = TargetGraphic()) graphic->SetVerticesDirty();
}

void UIButtonLineMeshEffect::ModifyMesh(MeshBuilder& mesh) {
    // Measured on the first build, even while inactive, and then kept. It starts from the first
    // vertex rather than 0, so a mesh wholly on one side of the origin is measured rightly.
    if (!_deltaXHalf) {
        float left = 0, right = 0;
        if (mesh.VertexCount() > 0) left = right = mesh.GetVertex(0).Position.x;
        for (const UiVertex& vertex : mesh.Vertices()) {
            left = std::min(left, vertex.Position.x);
            right = std::max(right, vertex.Position.x);
        }
        _deltaXHalf = std::max(right - left, 0.001f) / 2;
    }
    if (!IsActiveAndEnabled()) return;
    const float next = _time + Time::UnscaledDelta() * Speed;
    // The time is an angle between 0 and a quarter turn; outside that it starts again at 0, so a
    // negative speed holds it there.
    _time = next > 0 && next < Maths::Pi / 2 ? next : 0;
    const float sine = std::abs(std::sin(_time)), cosine = std::abs(std::cos(_time));
    ForEachVertex(mesh, [&](UiVertex& vertex) {
        // With a half width of 100, angle 0 puts every vertex at -100, a band without width on the
        // left edge. At an eighth of a turn x is halved, and near a quarter turn all meet at 100.
        // This needs a mesh centred on 0.
        vertex.Position.x = *_deltaXHalf * (sine - cosine) + sine * cosine * vertex.Position.x;
        vertex.Tint.a = Alpha;
    });
}

Graphic* UIRotationMeshEffect::TargetGraphic() {
    if (!_targetGraphic) _targetGraphic = GetComponent<Graphic>();
    return _targetGraphic.Get();
}

void UIRotationMeshEffect::OnLateFrame() {
    if (Graphic* graphic = TargetGraphic()) graphic->SetVerticesDirty();
}

float UIRotationMeshEffect::ProcessCurrentTime(float currentTime) const {
    const float next = currentTime + Time::UnscaledDelta() * float(RotationSpeed);
    // Past either end the angle becomes 0 and the overshoot is lost: with a range from 0 to 360,
    // 350 + 20 gives 0, not 10.
    return next < RotationTimeRange.x || next > RotationTimeRange.y ? 0 : next;
}

void UIRotationMeshEffect::ModifyMesh(MeshBuilder& mesh) {
    if (!IsActiveAndEnabled() || RotationSpeed == 0) return;
    _time = ProcessCurrentTime(_time);
    // The time is an angle in degrees, and the minus makes a positive speed turn clockwise, around
    // the origin of the graphic's space.
    const Quaternion turn = AngleAxis(-_time, {0, 0, 1});
    ForEachVertex(mesh, [&](UiVertex& vertex) { vertex.Position = turn * vertex.Position; });
}

// Enabling runs again this way; the effect ends up enabled even if it was off before.
void ReplacingMeshEffect::Refresh_FromEditor() {
    SetEnabled(false);
    SetEnabled(true);
}

Vector3 ReplacingMeshEffect::ScaleOf(const Mesh& mesh) const {
    if (ScaleType == MeshScaleType::ABSOLUTE) return {Scale, Scale, Scale};
    const Rect widget = Rectangle().LocalRect(), extent = ExtentOf(mesh);
    // The reach is taken from the origin, not from the model's centre, because scaling also starts
    // there. A model from -1 to 3 has a reach of 3.
    const float radiusX = std::max(std::abs(extent.x), std::abs(extent.x + extent.width)),
                radiusY = std::max(std::abs(extent.y), std::abs(extent.y + extent.height));
    // A model or widget without size here would divide by zero, so the model shrinks to a point.
    if (radiusX == 0 || radiusY == 0 || widget.height == 0) return {};
    const float x = widget.width * 0.5f / radiusX, y = widget.height * 0.5f / radiusY;
    if (!SaveAspectRatio) return {x, y, Scale * (x + y) / 2};
    // The smaller factor wins, so the model fits both ways. A reach of 1 by 1 in a 200 by 100
    // widget offers 100 and 50 and takes 50. Scale affects only the depth here.
    const float both = radiusX / radiusY > widget.width / widget.height ? x : y;
    return {both, both, Scale * both};
}

void ReplacingMeshEffect::Append(const Mesh& mesh, const Vector3& scale, const Graphic& graphic,
                                 std::vector<UiVertex>& stream) {
    const auto positions = mesh.Positions(), normals = mesh.Normals();
    const auto tangents = mesh.Tangents();
    const auto colors = mesh.Colors();
    const Color own = graphic.GetColor();
    for (int32_t part = 0; part < mesh.SubMeshCount(); ++part) {
        // Each index gets its own vertex, so shared corners are repeated. Normals and tangents the
        // model lacks keep their defaults, and its colours are multiplied by the graphic's.
        for (const int32_t index : mesh.Triangles(part)) {
            UiVertex& vertex = stream.emplace_back();
            vertex.Position = Scaled(positions[index], scale);
            if (!normals.empty()) vertex.Normal = normals[index];
            if (!tangents.empty()) vertex.Tangent = tangents[index];
            vertex.Tint = ToColor32(colors.empty() ? own : colors[index] * own);
        }
    }
}

// The stream must begin at this mesh's first vertex, because the walk repeats the order of Append.
// Without coordinates nothing is written.
void ReplacingMeshEffect::AppendUv(const Mesh& mesh, int32_t set, std::span<UiVertex> stream) {
    const auto uv = mesh.Uv(set);
    if (uv.empty()) return;
    size_t next = 0;
    for (int32_t part = 0; part < mesh.SubMeshCount(); ++part)
        for (const int32_t index : mesh.Triangles(part))
            (set == 0 ? stream[next].Uv0 : stream[next].Uv1) = {uv[index].x, uv[index].y, 0, 0}, ++next;
}

void UIMeshToCanvasMeshEffect::ModifyMesh(MeshBuilder& mesh) {
    const Graphic* graphic = GetComponent<Graphic>();
    if (!IsActiveAndEnabled() || !ReferenceMesh || !graphic) return;
    std::vector<UiVertex> stream;
    Append(*ReferenceMesh, ScaleOf(*ReferenceMesh), *graphic, stream);
    AppendUv(*ReferenceMesh, 0, stream);
    AppendUv(*ReferenceMesh, 1, stream);
    mesh.WriteTriangles(stream);
}

void UICutByMeshMeshEffect::ModifyMesh(MeshBuilder& mesh) {
    const Graphic* graphic = GetComponent<Graphic>();
    if (!IsActiveAndEnabled() || !FrameMesh || !graphic) return;
    const auto* image = dynamic_cast<const Image*>(graphic);
    Rect frame;
    // They are the coordinates of the sprite.
    Vector4 uv;
    if (!GetUV0FromMesh && image && image->GetSprite()) {
        frame = ExtentOf(*FrameMesh);
        uv = image->GetSprite()->OuterUv();
    }
    // All segments take the scale of the frame, not their own, or they would no longer fit
    // together.
    const Vector3 scale = ScaleOf(*FrameMesh);
    std::vector<UiVertex> stream;
    // Indices out of range and empty slots are skipped, and a repeated index is drawn twice. With
    // no segment chosen the graphic becomes empty.
    for (const int32_t index : UsedSegmentSet) {
        if (index < 0 || index >= int32_t(SegmentArray.size()) || !SegmentArray[index]) continue;
        const Mesh& segment = *SegmentArray[index];
        const size_t first = stream.size();
        Append(segment, scale, *graphic, stream);
        // The span is taken after Append, since growing the vector may move its storage.
        const std::span<UiVertex> added = std::span(stream).subspan(first);
        if (GetUV0FromMesh && !segment.Uv(0).empty()) {
            AppendUv(segment, 0, added);
            continue;
        }
        for (UiVertex& vertex : added) {
            // The positions are already scaled, so the frame must be too: from -1 with length 2 at
            // scale 50, x = 0 gives (0 + 50) / 100 = 0.5.
            const float x = ShareOf(vertex.Position.x, frame.x * scale.x, frame.width * scale.x),
                        y = ShareOf(vertex.Position.y, frame.y * scale.y, frame.height * scale.y);
            vertex.Uv0 = {Maths::Lerp(uv.x, uv.z, x), Maths::Lerp(uv.y, uv.w, y), 0, 0};
        }
    }
    mesh.WriteTriangles(stream);
}

void UISymmetryMeshEffect::ModifyMesh(MeshBuilder& mesh) {
    if (!IsActiveAndEnabled() || (!HorizontalFlip && !VerticalFlip)) return;
    std::vector<UiVertex> stream;
    mesh.ReadTriangles(stream);
    // The order runs backwards, so that the triangles still face the viewer.
    const auto mirror = [&](float Vector3::*axis) {
        // Counting down from the old size never meets the copies being added. Each call doubles
        // the stream, and the second mirrors the result of the first: 6 vertices become 12, then
        // 24.
        for (size_t i = stream.size(); i-- > 0;) {
            UiVertex copy = stream[i];
            copy.Position.*axis = -copy.Position.*axis;
            stream.push_back(copy);
        }
    };
    if (HorizontalFlip) mirror(&Vector3::x);
    if (VerticalFlip) mirror(&Vector3::y);
    mesh.WriteTriangles(stream);
}

} // namespace orvanta
