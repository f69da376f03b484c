/*
 * Finds a flight route over the global map, rounds its corners and shows it as an animated strip.
 * CalcPath asks the navigation mesh for a route and adds points near the corners. CreatePathVisual
 * smooths a list of points, makes a flat mesh from it and hands that to a
 * GlobalMapFlyPathAnimation, which colours it and moves its textures each frame. Separately,
 * SetPoints and GetPositionByPathValue turn a share of the way, from 0 to 1, into a position on a
 * curve rounded by the same rule as the strip.
 */
#include "visuals/campaign/GlobalMapFlyPath.h"

#include "engine/draw/Mesh.h"
#include "engine/scene/Fields.h"
#include "engine/world/NavMesh.h"
#include "render/managers/SceneRenderMgr.h"
#include "visuals/controllers/ViewTools.h"

namespace orvanta {

static const AllRegistered<GlobalMapFlyPathAnimation, GlobalMapFlyPathObstacle, GlobalMapFlyPathBuilderHolder>
    registered;

// The curve starts at from, ends at to and is drawn towards control without reaching it. At t =
// 0.5 the weights are 0.25, 0.5 and 0.25.
static Vector3 Bezier(const Vector3& from, const Vector3& control, const Vector3& to, float t) {
    return from * ((1 - t) * (1 - t)) + control * (2 * t * (1 - t)) + to * (t * t);
}

// ---- The way

float GlobalMapFlyPath::PathLength(std::span<const Vector3> points) {
    // Fewer than two points give 0, as the loop does not run.
    float length = 0;
    for (size_t i = 1; i < points.size(); ++i) length += Length(points[i] - points[i - 1]);
    return length;
}

// Each source point becomes the control of one curve, which runs from the middle of the segment
// before it to the middle of the one after. Neighbouring curves thus meet in the same place and
// direction. At the two ends the missing neighbour is replaced by the point itself, so the path
// keeps its exact start and end. The result has steps points for each source point.
std::vector<Vector3> GlobalMapFlyPath::BuildSmoothPointPath(std::span<const Vector3> sourcePoints,
                                                            int32_t pointsCountPerSegment) {
    std::vector<Vector3> smooth;
    if (sourcePoints.size() < 2) return smooth;
    // At least two, because the last curve divides by steps - 1.
    const int32_t steps = std::max(pointsCountPerSegment, 2);
    const size_t last = sourcePoints.size() - 1;
    for (size_t i = 0; i <= last; ++i) {
        const Vector3 corner = sourcePoints[i];
        const Vector3 from = (sourcePoints[i == 0 ? 0 : i - 1] + corner) / 2;
        const Vector3 to = (corner + sourcePoints[std::min(i + 1, last)]) / 2;
        // A curve stops short of t = 1, where the next one begins, so no point is doubled; the
        // last goes the full way. With sources at 0, 10 and 20 on a line and two steps, the points
        // are 0, 1.25, 5, 10, 15 and 20.
        for (int32_t step = 0; step < steps; ++step)
            smooth.push_back(Bezier(from, corner, to, float(step) / float(i == last ? steps - 1 : steps)));
    }
    return smooth;
}

// Stores each point with its share of the whole length: points at 0, 3 and 10 get 0, 0.3 and 1.
// The first and last shares are written as exact numbers, so rounding in the sum cannot move the
// ends. A single point is stored twice, with length zero.
void GlobalMapFlyPath::SetPoints(std::vector<Vector3> points) {
    _length = PathLength(points);
    _pathPointList.clear();
    if (points.empty()) return;
    _pathPointList.push_back({points.front(), 0});
    float covered = 0;
    for (size_t i = 1; i + 1 < points.size(); ++i) {
        covered += Length(points[i] - points[i - 1]);
        _pathPointList.push_back({points[i], _length > 0 ? covered / _length : 0});
    }
    _pathPointList.push_back({points.back(), 1});
}

Vector3 GlobalMapFlyPath::GetPositionByPathValue(float value) const {
    const auto& points = _pathPointList;
    // A path without length has no shares to search, so the call warns and returns the zero
    // vector. Callers cannot tell that from a real position at the origin.
    if (points.size() < 2 || _length <= 0) {
        zoLog::Warn(this, points.size() < 2 ? "Try get path pos, but path have less then 2 points"
                                            : "Try get path pos, but path is zero length");
        return {};
    }
    if (value <= 0) return points.front().Position;
    if (value >= 1) return points.back().Position;
    const auto middle = [&](size_t a, size_t b) {
        return PathPointStruct{(points[a].Position + points[b].Position) / 2,
                               (points[a].RelativePosition + points[b].RelativePosition) / 2};
    };
    // Looks for the first point at or beyond value. The first point is left out of the search, so
    // next - 1 is a valid index; the last is left out too, and is the answer when no other fits.
    const size_t next =
        std::ranges::lower_bound(points.begin() + 1, points.end() - 1, value, {}, &PathPointStruct::RelativePosition) -
        points.begin();
    // A curve belongs to a corner and reaches half a segment to each side, so the half in which
    // value lies decides between the two corners.
    const size_t corner = value > middle(next - 1, next).RelativePosition ? next : next - 1;
    const PathPointStruct from = middle(corner == 0 ? 0 : corner - 1, corner);
    const PathPointStruct to = middle(corner, std::min(corner + 1, points.size() - 1));
    // Between the two middles the share is turned into t. With points at 0, 10 and 20, value 0.6
    // picks the corner at 10, whose curve runs from 5 (share 0.25) to 15 (share 0.75). So t is
    // 0.35 / 0.5 = 0.7 and the position is 12. The point before value and the one after it have
    // different shares, which keeps the divisor above zero.
    return Bezier(from.Position, points[corner].Position, to.Position,
                  (value - from.RelativePosition) / (to.RelativePosition - from.RelativePosition));
}

// ---- The builder

std::vector<Vector3> GlobalMapFlyPathBuilderHolder::CalcPath(Vector3 in_startPoint, Vector3 in_startPointForPathFinder,
                                                             Vector3 in_endPoint,
                                                             Vector3 in_endPointForPathFinder) const {
    const int32_t area = NavMesh::AreaIndex("GlobalMapNavigation");
    // The search runs at height 0, and the outer points are flattened below too, so the whole
    // route lies in one plane.
    const Vector3 from = AtHeight(in_startPointForPathFinder, 0), to = AtHeight(in_endPointForPathFinder, 0);
    std::vector<Vector3> route;
    // The mask has one bit for the named area, so index 3 gives 8. If the area is unknown, -1 sets
    // all bits and lets the search use any area.
    if (!NavMesh::FindPath(from, to, area < 0 ? -1 : 1 << area, route) || route.size() < 2) {
        zoLog::Warn(this, "GlobalMapFlyPath BuildPath() failed: NavMeshAgent could not find path");
        // Without a route the way is a straight line. That keeps at least two points, and four
        // once the outer ones are added.
        route = {from, to};
    }
    route.insert(route.begin(), AtHeight(in_startPoint, 0));
    route.push_back(AtHeight(in_endPoint, 0));
    return CreateExpandCorner(ExpandCornerRadius, route);
}

// Adds points near the corners so that later smoothing bends the path there and leaves the long
// stretches straight. With a radius of 2, a segment of length 10 gets points at 2 and 8, one of
// length 5 gets its middle, and one of length 2 gets none. The source points all stay in the list.
std::vector<Vector3> GlobalMapFlyPathBuilderHolder::CreateExpandCorner(float in_expandCornerRadius,
                                                                       std::span<const Vector3> in_pointArray) {
    if (in_pointArray.size() < 2) return {};
    std::vector<Vector3> widened{in_pointArray.front()};
    for (const Vector3& point : in_pointArray.subspan(1)) {
        // Each pass ends by adding its source point, so the last entry is the segment's start. It
        // is copied, because adding points may move the list in memory.
        const Vector3 from = widened.back(), way = point - from;
        if (Length(way) > 3 * in_expandCornerRadius) {
            widened.push_back(from + Normalized(way) * in_expandCornerRadius);
            widened.push_back(point - Normalized(way) * in_expandCornerRadius);
        } else if (Length(way) > in_expandCornerRadius) {
            widened.push_back(from + way * 0.5f);
        }
        widened.push_back(point);
    }
    return widened;
}

// The strip fades in over its first five points, and out over its last five.
static float AlphaOfPoint(std::span<const float> distances, size_t point, float previous) {
    // With eleven points one unit apart, the alphas are 0, 0.25, 0.5, 0.75, 1 for the first five,
    // 1 for the sixth, and 1, 0.75, 0.5, 0.25, 0 for the rest. In a strip too short for both
    // fades, the fade-in is tested first and wins. Where a fade has no length, the previous alpha
    // is kept to avoid dividing by zero.
    const size_t last = distances.size() - 1, fade = std::min<size_t>(4, last);
    if (point == 0 || point == last) return 0;
    if (point <= fade) return distances[fade] > 0 ? distances[point] / distances[fade] : previous;
    if (point < last - fade) return 1;
    const float tail = distances[last] - distances[last - fade];
    return tail > 0 ? (distances[last] - distances[point]) / tail : previous;
}

// Lays two vertices at each point, one on either side of the path, and joins them with two
// triangles for each segment. Colours carry the fade at both ends. Fewer than two points give a
// mesh with no vertices. The length handed back is the texture coordinate at the path's end, which
// the moving blink needs for its speed.
Handle<Mesh> GlobalMapFlyPathBuilderHolder::CreateMeshLine(std::span<const Vector3> in_pointList,
                                                           bool in_texcoordByDistance, float in_texCoordScaleU,
                                                           float in_lineWide, float& out_resultPathLenght) {
    std::vector<float> distances{0};
    std::vector<Vector3> sides; // Each segment has one.
    for (size_t i = 1; i < in_pointList.size(); ++i) {
        const Vector3 way = in_pointList[i] - in_pointList[i - 1], direction = Normalized(way);
        distances.push_back(distances.back() + Length(way));
        // The segment's direction turned by a right angle in the ground plane: (1, 0, 0) gives (0,
        // 0, 1).
        sides.push_back({-direction.z, 0, direction.x});
    }
    // By distance, the texture repeats evenly however long the path is; otherwise it is stretched
    // once over the whole path.
    const float scale = in_texcoordByDistance ? in_texCoordScaleU : 1 / distances.back();
    std::vector<Vector3> positions;
    std::vector<Vector2> uv;
    std::vector<Color> colors;
    std::vector<int32_t> triangles;
    float alpha = 0;
    for (size_t i = 0; !sides.empty() && i <= sides.size(); ++i) {
        // An inner point takes the mean direction of its two segments, so both share its vertices
        // and the strip has no gap at a bend. The end points use their one segment. The offset
        // goes both ways, which makes the strip twice in_lineWide across.
        const Vector3 side = Normalized(sides[i == 0 ? 0 : i - 1] + sides[std::min(i, sides.size() - 1)]) * in_lineWide;
        alpha = AlphaOfPoint(distances, i, alpha);
        positions.insert(positions.end(), {in_pointList[i] + side, in_pointList[i] - side});
        uv.insert(uv.end(), {Vector2{scale * distances[i], 1}, Vector2{scale * distances[i], 0}});
        colors.insert(colors.end(), 2, Color{1, 1, 1, alpha});
        // Point i owns vertices 2i and 2i + 1, so the first segment gives the triangles 1, 0, 2
        // and 1, 2, 3. The last point starts no segment and adds none.
        if (const auto at = static_cast<int32_t>(2 * i); i < sides.size())
            triangles.insert(triangles.end(), {at + 1, at, at + 2, at + 1, at + 2, at + 3});
    }
    const Handle<Mesh> mesh = Mesh::Make("flyPath(generated)");
    mesh->SetPositions(positions);
    mesh->SetUv(0, std::span<const Vector2>(uv));
    mesh->SetColors(std::span<const Color>(colors));
    mesh->SetTriangles(triangles);
    out_resultPathLenght = scale * distances.back();
    return mesh;
}

// Returns null if the template or its animation component is missing or there are fewer than two
// points, so the caller must check. The new object hangs under the global map's root and is hidden
// along with it.
GlobalMapFlyPathAnimation* GlobalMapFlyPathBuilderHolder::CreatePathVisual(const GlobalMapFlyPath::PathData& pathData,
                                                                           GlobalMapFlyPath::FLY_PATH_TYPE type,
                                                                           int32_t layer) const {
    if (!PathTemplate || !PathTemplate->GetComponent<GlobalMapFlyPathAnimation>() || pathData.Points.size() < 2)
        return nullptr;
    SceneObject& object = *SceneObject::Instantiate(*PathTemplate, Vector3{}, Quaternion{});
    object.GetTransform().SetParent(SceneRenderMgr::instance().GlobalMapObjectsRootTransform(), /*keepWorld=*/false);
    // The mesh holds the path's points as they are, so the object must add no shift, turn or scale
    // of its own below the root.
    object.GetTransform().ResetLocal();
    object.SetLayerOfAll(layer);
    auto* visual = object.GetComponent<GlobalMapFlyPathAnimation>();
    // Must come before SwitchPathDirection, which places the markers from the values stored by
    // this call.
    visual->SetPathStartEndDirectionVec(pathData.Points.front(), pathData.StartDirection, pathData.Points.back(),
                                        pathData.EndDirection);
    visual->SwitchPathDirection(/*in_forward=*/true);
    visual->SetType(type);
    float length = 0;
    const Handle<Mesh> strip =
        CreateMeshLine(GlobalMapFlyPath::BuildSmoothPointPath(pathData.Points, POINT_COUNT_SEGMENT),
                       /*in_texcoordByDistance=*/true, UVScale, LineWide, length);
    visual->SetMesh(strip, length);
    return visual;
}

// ---- The strip on the map

static void SetTiling(const Handle<Renderer>& renderer, float tiling, float offset) {
    // The vector holds the scale in its first two numbers and the offset in the last two. Just the
    // coordinate along the path changes; the one across it stays as it is.
    static const int32_t property = Shader::PropertyId("_MainTex_ST");
    SetOnRenderer(renderer, property, Vector4{tiling, 1, offset, 0});
}

GlobalMapFlyPathAnimation::~GlobalMapFlyPathAnimation() = default;

void GlobalMapFlyPathAnimation::OnRemoved() {
    // The mesh was generated for this strip alone, so it has to be destroyed with it.
    DestroyObject(m_mesh.Get());
}

// Dots and blink draw the same mesh, each with its own texture movement. The strip takes over the
// mesh and frees it in OnRemoved.
void GlobalMapFlyPathAnimation::SetMesh(Handle<Mesh> in_pathMesh, float in_uvMeshLenght) {
    for (const Handle<MeshFilter>& filter : {DotMeshFilter, BlinkMeshFilter})
        if (filter) filter->SetMesh(in_pathMesh);
    m_mesh = in_pathMesh;
    m_pathUVLenght = in_uvMeshLenght;
}

void GlobalMapFlyPathAnimation::SetPathStartEndDirectionVec(Vector3 in_startPos, Vector3 in_startDirection,
                                                            Vector3 in_endPos, Vector3 in_endDirection) {
    m_startPos = in_startPos;
    m_startDirection = in_startDirection;
    m_endPos = in_endPos;
    m_endDirection = in_endDirection;
}

// Turning the path round keeps the mesh: the two markers trade places here, and OnFrame reads the
// flag to reverse the textures.
void GlobalMapFlyPathAnimation::SwitchPathDirection(bool in_forward) {
    m_isForwardDirection = in_forward;
    const auto place = [](const Handle<SceneObject>& marker, const Vector3& position, const Vector3& direction) {
        // Turning the minus x axis onto -direction points the marker's plus x axis along
        // direction.
        if (marker) marker->GetTransform().SetPositionAndRotation(position, FromTo({-1, 0, 0}, -direction));
    };
    place(in_forward ? StartPoint : EndPoint, m_startPos, m_startDirection);
    place(in_forward ? EndPoint : StartPoint, m_endPos, m_endDirection);
}

void GlobalMapFlyPathAnimation::SetType(GlobalMapFlyPath::FLY_PATH_TYPE type) {
    static constexpr Color colors[] = {{0.7058824f, 0.7843137f, 0.7843137f, 1},
                                       {0.2235294f, 0.5372549f, 0.2235294f, 1},
                                       {0.9019608f, 0.8235294f, 0, 1},
                                       {0.47f, 0.96f, 0.095f, 1},
                                       {1, 0, 0, 1},
                                       {0.51f, 0.51f, 0.51f, 1},
                                       {0.24f, 0.44f, 1, 1},
                                       {0.89f, 0.365f, 0.365f, 1}};
    // The cast turns a negative value into a huge one, so a single comparison catches both ends. A
    // new path type needs its colour in the table, at the place given by its number, or it throws
    // here.
    if (static_cast<size_t>(type) >= std::size(colors)) throw std::out_of_range("type");
    ApplyColor(colors[static_cast<size_t>(type)]);
}

void GlobalMapFlyPathAnimation::ApplyColor(const Color& color) {
    static const int32_t tint = Shader::PropertyId("_TintColor");
    SetOnRenderer(DotRenderer, tint, color);
    // Markers may be missing and are skipped. The strip's own object is included, in case it
    // carries a renderer itself.
    for (const SceneObject* part : {StartPoint.Get(), EndPoint.Get(), &GetSceneObject()})
        if (part) SetOnRenderer(part->GetComponent<Renderer>(), tint, color);
}

void GlobalMapFlyPathAnimation::OnFrame() {
    const float dt = Time::Delta(), sign = m_isForwardDirection ? 1 : -1;
    m_currentDotMoveValue = WrapAboveOne(m_currentDotMoveValue + dt * DotMoveSpeed);
    // The offset falls as the value grows, which carries the dots towards the path's end. A
    // negative tiling mirrors the texture, and the same falling offset then moves them towards the
    // start.
    SetTiling(DotRenderer, sign * DotTiling, -m_currentDotMoveValue);
    if (BlinkRenderer) MoveBlink(dt, sign);
}

void GlobalMapFlyPathAnimation::MoveBlink(float dt, float sign) {
    // The blink takes turns between crossing the path and staying hidden, and each state has its
    // own counter. The reference is bound before the state flips, so the reset below clears the
    // counter that has just run out.
    float& progress = m_isBlinkMoveState ? m_currentBlinkMoveValue : m_currentBlinkHidenTime;
    // Crossing is counted as a share of the path, hiding in seconds. Dividing by the length keeps
    // the speed even: at speed 10, a length of 20 takes 2 seconds and a length of 40 takes 4.
    progress += m_isBlinkMoveState ? dt * BlinkMoveSpeed / m_pathUVLenght : dt;
    if (progress >= (m_isBlinkMoveState ? 1 : BlinkHidenPeriodTimelenght)) {
        progress = 0;
        m_isBlinkMoveState = !m_isBlinkMoveState;
        BlinkRenderer->SetEnabled(m_isBlinkMoveState);
    }
    // While hidden, the renderer is off and there is no texture to move.
    if (!m_isBlinkMoveState) return;
    const float margin = 1 / BlinkUVRealativeScale;
    SetTiling(BlinkRenderer, sign * BlinkUVRealativeScale,
              margin - m_currentBlinkMoveValue * (m_pathUVLenght + margin));
}

} // namespace orvanta
