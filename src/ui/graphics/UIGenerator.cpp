/*
 * Gives graphics that build their own mesh a common base: six animated numbers written into spare
 * vertex channels, and the placing of models within the widget's rectangle. While the streams are
 * switched on, each frame advances the numbers, and a new mesh is requested when the vertex values
 * have changed. During the build the current numbers are stamped onto the vertices. The two mesh
 * classes at the end send a model down this path, one flat and one with depth.
 */
#include "ui/graphics/UIGenerator.h"

#include "engine/base/Random.h"
#include "engine/base/tasks/Time.h"
#include "engine/draw/Mesh.h"
#include "engine/scene/Fields.h"
#include "engine/ui/RectTransform.h"
#include "ui/graphics/UIMesh.h"

namespace orvanta {

static const Registered<UIGenerator> registered;
static const Registered<UIMesh> registeredMesh;
static const Registered<UIMesh3D> registeredMesh3D;

UIGenerator::~UIGenerator() = default;
UIMesh::~UIMesh() = default;
UIMesh3D::~UIMesh3D() = default;

// Streams are applied in this order, so the later of two on one channel wins.
std::array<UIVertexStreamAnimation*, 6> UIGenerator::Streams() {
    return {&VertexStreamAnimation_0, &VertexStreamAnimation_1, &VertexStreamAnimation_2,
            &VertexStreamAnimation_3, &VertexStreamAnimation_4, &VertexStreamAnimation_5};
}

void UIGenerator::OnEnable() {
    maskablePrevValue = Maskable();
    if (!ApplyVertexStreams) return;
    for (UIVertexStreamAnimation* animation : Streams()) OnEnableVertexStreamAnimation(*animation);
}

void UIGenerator::OnFrame() {
    // A change of maskability counts as a new enabling, which also restarts the animations that
    // reset or pick a random time.
    if (Maskable() != maskablePrevValue) OnEnable();
    if (ApplyVertexStreams) {
        const float seconds = UseUnscaledTime ? Time::UnscaledDelta() : Time::Delta();
        for (UIVertexStreamAnimation* animation : Streams()) UpdateVertexStreamAnimation(*animation, seconds);
    }
    if (CheckVertexValuesChanged()) ForceMeshUpdate();
}

void UIGenerator::ForceMeshUpdate() {
    SetVerticesDirty();
    SetMaterialDirty();
}

// Random beats reset when both are set; with neither, the animation goes on from its old time.
void UIGenerator::OnEnableVertexStreamAnimation(UIVertexStreamAnimation& animation) {
    if (animation.RandomOnEnable)
        animation.Time = Random::Range(0.0f, 1.0f);
    else if (animation.ResetOnEnable)
        animation.Time = 0;
}

void UIGenerator::UpdateVertexStreamAnimation(UIVertexStreamAnimation& animation, float seconds) {
    // Neither Time nor Value is touched here, so a Value set from elsewhere stays.
    if (animation.AnimationType == VertexStreamAnimationType::SetCurrentValueOnly) return;
    animation.Time += animation.Speed * seconds;
    if (!animation.DisableConstrainToZeroOne) {
        // 1.3 wraps to 0.3 and, below, -0.3 to 0.7, while exactly 1 stays 1, so the end of a curve
        // can be reached.
        if (animation.Time > 1) animation.Time = std::fmod(animation.Time, 1.0f);
        if (animation.Time < 0) animation.Time = std::fmod(animation.Time, 1.0f) + 1;
    }
    const bool isCurve = animation.AnimationType == VertexStreamAnimationType::AnimationCurve;
    animation.Value = isCurve ? animation.AnimationCurve.Evaluate(animation.Time) : animation.Time;
}

// The value replaces what the channel held. UV0 and the first two numbers of UV1 cannot be chosen,
// so the texture coordinates there survive.
void UIGenerator::ApplyVertexStreamToVert(UiVertex& vertex, const UIVertexStreamAnimation& animation) {
    if (!animation.Active) return;
    switch (animation.VertexChannel) {
    case VertexStreamChannel::UV1_z:
        vertex.Uv1.z = animation.Value;
        break;
    case VertexStreamChannel::UV1_w:
        vertex.Uv1.w = animation.Value;
        break;
    case VertexStreamChannel::UV2_x:
        vertex.Uv2.x = animation.Value;
        break;
    case VertexStreamChannel::UV2_y:
        vertex.Uv2.y = animation.Value;
        break;
    case VertexStreamChannel::UV2_z:
        vertex.Uv2.z = animation.Value;
        break;
    case VertexStreamChannel::UV2_w:
        vertex.Uv2.w = animation.Value;
        break;
    case VertexStreamChannel::Off:
        break;
    }
}

UiVertex UIGenerator::ApplyVertexStreamsToVert(UiVertex vertex) const {
    if (!ApplyVertexStreams) return vertex;
    for (const UIVertexStreamAnimation* animation : const_cast<UIGenerator*>(this)->Streams())
        ApplyVertexStreamToVert(vertex, *animation);
    return vertex;
}

Vector2 UIGenerator::ApplyRectTransform(const Vector2& share) const {
    const Rect area = Rectangle().LocalRect();
    return {area.x + share.x * area.width, area.y + share.y * area.height};
}

Vector3 UIGenerator::ApplyRectTransform3D(const Vector3& share) const {
    const Vector2 place = ApplyRectTransform({share.x, share.y});
    // The depth is passed on in units, not as a share, so it doesn't scale with the rectangle.
    return {place.x, place.y, share.z};
}

void UIGenerator::AddModel(const Mesh& model, ModelPlace place, MeshBuilder& into) const {
    const auto positions = model.Positions(), normals = model.Normals();
    const auto tangents = model.Tangents(), uv0 = model.Uv(0), uv1 = model.Uv(1);
    const auto colors = model.Colors();
    const Color own = GetColor();
    // Taken before any vertex is added: the model's indexes count from 0 and are moved up by what
    // the mesh already holds.
    const int32_t first = into.VertexCount();
    for (size_t i = 0; i < positions.size(); ++i) {
        UiVertex vertex;
        vertex.Position = place == ModelPlace::AsIs ? positions[i] : ApplyRectTransform3D(positions[i]);
        // Flat drops the depth, AsIs skips the rectangle, and only Deep passes on normals and
        // tangents.
        if (place == ModelPlace::Flat) vertex.Position.z = 0;
        if (place == ModelPlace::Deep && !normals.empty()) vertex.Normal = normals[i];
        if (place == ModelPlace::Deep && !tangents.empty()) vertex.Tangent = tangents[i];
        vertex.Tint = ToColor32(colors.empty() ? own : own * colors[i]);
        if (!uv0.empty()) vertex.Uv0 = {uv0[i].x, uv0[i].y, 0, 0};
        if (!uv1.empty()) vertex.Uv1 = {uv1[i].x, uv1[i].y, 0, 0};
        // The streams come last, since the assignment above sets z and w of UV1 to 0.
        into.AddVertex(ApplyVertexStreamsToVert(vertex));
    }
    for (int32_t part = 0; part < model.SubMeshCount(); ++part) {
        const auto indices = model.Triangles(part);
        // Indexes left over after the last full triple are skipped.
        for (size_t i = 0; i + 2 < indices.size(); i += 3)
            into.AddTriangle(first + indices[i], first + indices[i + 1], first + indices[i + 2]);
    }
}

void UIMesh::BuildMesh(MeshBuilder& into) {
    if (mesh) AddModel(*mesh, ModelPlace::Flat, into);
}

void UIMesh3D::BuildMesh(MeshBuilder& into) {
    if (mesh) AddModel(*mesh, ModelPlace::Deep, into);
}

} // namespace orvanta
