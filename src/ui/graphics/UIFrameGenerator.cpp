/*
 * Builds a ring-shaped mesh between an inner and an outer outline, each a rectangle whose corners
 * may be cut and rounded. Generate() lays out both outlines, turns their corners into points, the
 * whole inner row first and then the outer one, and makes coloured, textured vertices of them.
 * BuildMesh() runs it again for each build and joins the k-th inner point to the k-th outer one.
 * That pairing makes the number of points at a corner matter as much as their places.
 */
#include "ui/graphics/UIFrameGenerator.h"

#include "core/log/zoLog.h"
#include "engine/scene/Fields.h"
#include "engine/ui/RectTransform.h"

namespace orvanta {

static const Registered<UIFrameGenerator> registered;

namespace {

// Clockwise from the bottom left, in the same order as the shares below, so one index picks both a
// corner's number and its place.
constexpr std::array corners{&RectCorners::BL, &RectCorners::TL, &RectCorners::TR, &RectCorners::BR};
constexpr std::array<Vector2, 4> shares{{{0, 0}, {0, 1}, {1, 1}, {1, 0}}};

bool IsCorner(int32_t index) {
    if (index >= 0 && index < 4) return true;
    zoLog::Error("The index of a rectangle's corner has to be in the range 0-3");
    return false;
}

// Where the lines a1-a2 and b1-b2 meet; (0, 0) when they are parallel.
Vector2 GetIntersectionPointCoordinates(const Vector2& a1, const Vector2& a2, const Vector2& b1, const Vector2& b2) {
    const Vector2 a = a2 - a1, b = b2 - b1, between = a1 - b1;
    const float d = b.x * a.y - b.y * a.x;
    return d == 0 ? Vector2{} : b1 + b * ((between.x * a.y - between.y * a.x) / d);
}

float TurnBetween(const Vector2& from, const Vector2& to) { // degrees
    const float lengths = std::sqrt(Dot(from, from) * Dot(to, to));
    // A side without length has no direction. The clamp below keeps a rounding error just above 1
    // out of acos, which would give NaN.
    if (lengths < 1e-15f) return 0;
    return std::acos(std::clamp(Dot(from, to) / lengths, -1.0f, 1.0f)) * Maths::ToDegrees;
}

Vector2 TurnedClockwise(const Vector2& v, float degrees) {
    const float sine = std::sin(degrees * Maths::ToRadians), cosine = std::cos(degrees * Maths::ToRadians);
    return {v.x * cosine + v.y * sine, v.y * cosine - v.x * sine};
}

} // namespace

float RectCorners::Get(int32_t index) const {
    // A wrong index is logged and answered with BL.
    return IsCorner(index) ? this->*corners[index] : BL;
}

void RectCorners::Set(int32_t index, float value) {
    if (IsCorner(index)) this->*corners[index] = value;
}

UIFrameGenerator::~UIFrameGenerator() = default;

Vector2 UIFrameGenerator::ApplyRectTransform(const Vector2& share) const {
    const Rect area = Rectangle().LocalRect();
    const Vector2 pivot = Rectangle().Pivot();
    // A rectangle 200 wide with a band of 15 and no offset leaves 170 inside; the outer outline
    // then grows by 15 on each side, to 200 again.
    const float more = 2 * (FrameOffset - FrameWidth);
    return {(share.x - pivot.x) * (area.width + more), (share.y - pivot.y) * (area.height + more)};
}

UIFrameGenerator::Outline UIFrameGenerator::CreateBaseFrame(const RectCorners& cuts, float grow) const {
    Outline outline;
    for (int32_t i = 0; i < 4; ++i)
        outline[i].PosWorld = ApplyRectTransform(shares[i]) + (shares[i] * 2 - Vector2{1, 1}) * grow;
    // A second loop, since each corner needs the places of both its neighbours. Adding 3 instead
    // of taking 1 keeps the index from going negative.
    for (int32_t i = 0; i < 4; ++i) CreateBaseFrameCornerPoints((i + 3) % 4, i, (i + 1) % 4, cuts.*corners[i], outline);
    return outline;
}

void UIFrameGenerator::CreateBaseFrameCornerPoints(int32_t previous, int32_t own, int32_t next, float cut,
                                                   Outline& outline) {
    FrameCorner& corner = outline[own];
    const Vector2 place = corner.PosWorld;
    const Vector2 toPrevious = Normalized(outline[previous].PosWorld - place),
                  toNext = Normalized(outline[next].PosWorld - place);
    corner.Cut = cut;
    if (cut <= 0) {
        corner.FramePoints[0] = {place, toNext, toPrevious};
        return;
    }
    // A corner at (0, 0) with its previous one along x, its next along y and a cut of 10 becomes
    // (10, 0) and (0, 10).
    const Vector2 a = place + toPrevious * cut, b = place + toNext * cut;
    corner.FramePoints = {{{a, Normalized(b - a), toPrevious}, {b, toNext, Normalized(a - b)}}};
}

// Replaces a sharp point by an arc that starts and ends size away from it, around the spot where
// the perpendiculars to both edges meet. For the point (0, 0), edges along x and y and a size of
// 20 that is (20, 20), and (20, 0) turns clockwise to (0, 20). It adds segments + 1 points, but at
// least two.
void UIFrameGenerator::ChamferPointSimple(const FramePoint& point, float size, int32_t segments) {
    const Vector2 before = point.DirToPrev, after = point.DirToNext;
    const Vector2 a = point.Position + before * size, b = point.Position + after * size;
    const Vector2 centre =
        GetIntersectionPointCoordinates(a, a + Vector2{-before.y, before.x}, b, b + Vector2{after.y, -after.x});
    const float turn = TurnBetween(-before, after);
    m_positions.push_back(a);
    for (int32_t k = 1; k < segments; ++k)
        m_positions.push_back(centre + TurnedClockwise(a - centre, turn * float(k) / float(segments)));
    m_positions.push_back(b);
}

// Adds evenly spaced points on the straight edges around the arc. With innerOffset 35, size 20 and
// two straight segments they lie 35 and 27.5 away before the arc, and 27.5 and 35 after it. These
// segments are taken from the arc's share, so the total stays chamferSegments + 1 while the arc
// keeps at least one.
void UIFrameGenerator::ChamferPoint_wStraightSegment(const FramePoint& point, float size, float innerOffset,
                                                     int32_t chamferSegments, int32_t straightBefore,
                                                     int32_t straightAfter) {
    const int32_t before = std::max(straightBefore, 0), after = std::max(straightAfter, 0);
    const float span = innerOffset - size;
    for (int32_t k = 0; k < before; ++k)
        m_positions.push_back(point.Position + point.DirToPrev * (innerOffset - span / float(before) * float(k)));
    ChamferPointSimple(point, size, chamferSegments - before - after);
    for (int32_t k = after - 1; k >= 0; --k)
        m_positions.push_back(point.Position + point.DirToNext * (innerOffset - span / float(after) * float(k)));
}

// A corner and its counterpart in the other outline should give as many points, since these are joined in pairs.
void UIFrameGenerator::ChamferCorner(int32_t index, const FrameCorner& corner, const FrameCorner& other, float size,
                                     bool straight) {
    const int32_t whole = NumChamferSegments, half = (NumChamferSegments + 1) / 2,
                  lead = NumOuterChamferStraightSegments;
    // How far from the outer point the inner rounding starts, measured along the edge; by default
    // 15 + 20 * 1 + 0 - 0 = 35.
    const float innerOffset = FrameWidth + ChamferSize_Inner * ChamferK_Inner.*corners[index] +
                              CutCorners_Inner.*corners[index] - CutCorners_Outer.*corners[index];
    const auto& [first, second] = corner.FramePoints;
    const bool isCut = corner.Cut > 0, isOtherCut = other.Cut > 0;
    if (!UseChamfer) {
        m_positions.push_back(first.Position);
        // An uncut corner opposite a cut one repeats its point, so both rows get two.
        if (isCut || isOtherCut) m_positions.push_back(isCut ? second.Position : first.Position);
    } else if (isCut && straight) {
        ChamferPoint_wStraightSegment(first, size, innerOffset, half, lead, 0);
        ChamferPoint_wStraightSegment(second, size, innerOffset, half, 0, lead);
    } else if (isCut) {
        ChamferPointSimple(first, size, half);
        ChamferPointSimple(second, size, half);
    } else if (!straight) {
        ChamferPointSimple(first, size, whole);
    } else if (isOtherCut) {
        ChamferPoint_wStraightSegment(first, 0, innerOffset, whole, lead, lead);
        ChamferPoint_wStraightSegment(first, 0, innerOffset, whole, lead, lead);
    } else {
        ChamferPoint_wStraightSegment(first, size, innerOffset, whole, lead, lead);
    }
}

void UIFrameGenerator::Generate() {
    const Outline inner = CreateBaseFrame(CutCorners_Inner, 0), outer = CreateBaseFrame(CutCorners_Outer, FrameWidth);
    m_positions.clear();
    for (int32_t i = 0; i < 4; ++i)
        ChamferCorner(i, inner[i], outer[i], ChamferSize_Inner * ChamferK_Inner.*corners[i], false);
    // The outer row begins where the inner one ends, so the size is taken between the two loops.
    const int32_t row = int32_t(m_positions.size());
    for (int32_t i = 0; i < 4; ++i)
        ChamferCorner(i, outer[i], inner[i], ChamferSize_Outer * ChamferK_Outer.*corners[i], true);

    // Both rows end where they began.
    const Vector2 innerStart = m_positions[0], outerStart = m_positions[row];
    // Both starts were copied first, because the insert moves the outer row along by one. The
    // repeated point lets u reach 1 at the place where it began at 0.
    m_positions.insert(m_positions.begin() + row, innerStart);
    m_positions.push_back(outerStart);
    m_numPointsInRow = row + 1;
    MakeVertices();
    if (GeneratePlanarUV) MakePlanarUv();
    // Last, because planar coordinates replace a whole channel and would wipe what the streams
    // write to UV1.
    for (UiVertex& vertex : m_verts) vertex = ApplyVertexStreamsToVert(vertex);
}

void UIFrameGenerator::MakeVertices() {
    const Color32 color = ToColor32(GetColor());
    m_verts.assign(m_positions.size(), {});
    for (size_t i = 0; i < m_verts.size(); ++i) {
        m_verts[i].Position = {m_positions[i].x, m_positions[i].y, 0};
        m_verts[i].Tint = color;
    }

    const int32_t row = m_numPointsInRow;
    const auto middle = [&](int32_t k) { return Lerp(m_positions[k], m_positions[row + k], FrameUvReferenceLine); };
    m_perimeter = 0;
    for (int32_t k = 1; k < row; ++k) m_perimeter += Length(middle(k) - middle(k - 1));
    m_verts[row].Uv0 = {0, 1, 0, 0};
    float way = 0;
    for (int32_t k = 1; k < row; ++k) {
        way += Length(middle(k) - middle(k - 1));
        // After 100 of a perimeter of 400, u is 0.25; a band without length gets 0.
        const float u = m_perimeter > 0 ? way / m_perimeter : 0;
        m_verts[k].Uv0 = {u, 0, 0.5f, 0.5f};
        m_verts[row + k].Uv0 = {u, 1, 0.5f, 0.5f};
    }
}

void UIFrameGenerator::MakePlanarUv() {
    if (PlanarUVChannel != 0 && PlanarUVChannel != 1) return;
    const Vector2 start = ApplyRectTransform({0, 0}), size = ApplyRectTransform({1, 1}) - start;
    for (UiVertex& vertex : m_verts) {
        // The inner rectangle spans 0 to 1, so outer points can fall outside: 15 beyond an inner
        // width of 170 is about -0.09.
        const Vector2 share = (Vector2{vertex.Position.x, vertex.Position.y} - start) / size;
        (PlanarUVChannel == 0 ? vertex.Uv0 : vertex.Uv1) = {share.x, share.y, 0, 0};
    }
}

void UIFrameGenerator::BuildMesh(MeshBuilder& mesh) {
    Generate();
    for (const UiVertex& vertex : m_verts) mesh.AddVertex(vertex);
    const int32_t row = m_numPointsInRow;
    for (int32_t k = 0; k + 1 < row; ++k) {
        // Two triangles a step, both wound clockwise. The indexes count from 0, so the mesh has to
        // come in empty.
        mesh.AddTriangle(k, row + k, row + k + 1);
        mesh.AddTriangle(k, row + k + 1, k + 1);
    }
}

} // namespace orvanta
