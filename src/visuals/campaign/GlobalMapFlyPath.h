/*
 * Holds what a route on the asteroid map is made of: the geometry of a path, a component that
 * animates its visible strip, and a data asset with the settings for building them. CalcPath
 * returns a route as a list of points, PathData carries such a list with its end directions and
 * slots, and CreatePathVisual takes a PathData and returns the animation component. A
 * GlobalMapFlyPath keeps its own points and length, so it needs SetPoints before it is asked for a
 * position.
 */
#pragma once

#include "engine/base/Maths.h"
#include "engine/scene/Component.h"
#include "engine/scene/DataAsset.h"

namespace orvanta {

class Mesh;
class MeshFilter;
class Renderer;

class GlobalMapFlyPath { // It tells where a ship is on a smooth way through points of the asteroid map.
public:
    // The values run from 0 to 7 in this order, so a new type belongs at the end: one put in after
    // URAN would turn ORE from 2 into 3 wherever the number is kept.
    enum class FLY_PATH_TYPE : int32_t {
        MINERAL = 0,
        URAN,
        ORE,
        ALLY_SUCCESS_ATTACK,
        ENEMY_SUCCESS_ATTACK,
        FAILED_ATTACK,
        ALLY_LIVE_ATTACK,
        ENEMY_LIVE_ATTACK
    };
    enum class FLY_PATH_SLOTS_MODE : int32_t { FREE = 0, CLOCKWISE_SORTED = 1 };
    struct PathData : RefCounted {
        std::vector<Vector3> Points;
        Vector3 StartDirection, EndDirection;
        // -1 cannot be an index counted from 0, so it stands for an end that has no slot set.
        int32_t StartSlotIndex = -1, EndSlotIndex = -1;
    };

    // Measures the points it is given and needs no object. PathLenght, spelled almost the same,
    // returns the length stored in an object, which is 0 to begin with.
    static float PathLength(std::span<const Vector3> points);
    static std::vector<Vector3> BuildSmoothPointPath(std::span<const Vector3> sourcePoints,
                                                     int32_t pointsCountPerSegment);
    void SetPoints(std::vector<Vector3> points);
    float PathLenght() const { return _length; }
    Vector3 GetPositionByPathValue(float value) const; // 0 to 1

private:
    struct PathPointStruct {
        Vector3 Position;
        float RelativePosition = 0;
    };
    std::vector<PathPointStruct> _pathPointList;
    float _length = 0;
};

// Shows such a way: dots run along it, and now and then a blink.
class GlobalMapFlyPathAnimation : public Component {
public:
    ~GlobalMapFlyPathAnimation() override;
    void OnFrame() override;
    void OnRemoved() override;

    float DotTiling = 1, DotMoveSpeed = 1, BlinkMoveSpeed = 1, BlinkHidenPeriodTimelenght = 1,
          BlinkUVRealativeScale = 1;
    Handle<Renderer> DotRenderer, BlinkRenderer;
    Handle<MeshFilter> DotMeshFilter, BlinkMeshFilter;
    Handle<SceneObject> StartPoint, EndPoint;

    void SetMesh(Handle<Mesh> in_pathMesh, float in_uvMeshLenght); // The mesh ends with this object.
    void SetPathStartEndDirectionVec(Vector3 in_startPos, Vector3 in_startDirection, Vector3 in_endPos,
                                     Vector3 in_endDirection);
    void SwitchPathDirection(bool in_forward);
    void SetType(GlobalMapFlyPath::FLY_PATH_TYPE type);
    void ApplyColor(const Color& color);

private:
    void MoveBlink(float dt, float sign);

    Handle<Mesh> m_mesh;
    float m_currentDotMoveValue = 0, m_currentBlinkMoveValue = 0, m_currentBlinkHidenTime = 0, m_pathUVLenght = 1;
    bool m_isBlinkMoveState = true, m_isForwardDirection = true;
    Vector3 m_startPos, m_startDirection, m_endPos, m_endDirection;
    // The private list is empty, so the running values such as m_currentDotMoveValue are not
    // described. A new public setting must be added here by name, or reflection will not see it.
    BOOST_DESCRIBE_CLASS(GlobalMapFlyPathAnimation, (Component),
                         (DotTiling, DotMoveSpeed, BlinkMoveSpeed, BlinkHidenPeriodTimelenght, BlinkUVRealativeScale,
                          DotRenderer, BlinkRenderer, DotMeshFilter, BlinkMeshFilter, StartPoint, EndPoint),
                         (), ())
};

class GlobalMapFlyPathObstacle : public Component { // Paths keep this far from its object.
public:
    float Radius = 0;
    BOOST_DESCRIBE_CLASS(GlobalMapFlyPathObstacle, (Component), (Radius), (), ())
};

class GlobalMapFlyPathBuilderHolder : public DataAsset { // It finds routes, and makes the strips that show them.
public:
    static constexpr int32_t POINT_COUNT_SEGMENT = 5;
    Handle<SceneObject> PathTemplate;
    float ExpandCornerRadius = 1, UVScale = 1;
    // With the default of 0.5 the strip is 1 unit wide.
    float LineWide = 0.5f; // half of the strip's width
    float PathFinderOffset = 0.5f, Offset = 0.5f, AsteroidSlotsBeltRadius = 6, PathSlotRadius = 0.5f;

    std::vector<Vector3> CalcPath(Vector3 in_startPoint, Vector3 in_startPointForPathFinder, Vector3 in_endPoint,
                                  Vector3 in_endPointForPathFinder) const;
    GlobalMapFlyPathAnimation* CreatePathVisual(const GlobalMapFlyPath::PathData& pathData,
                                                GlobalMapFlyPath::FLY_PATH_TYPE type, int32_t layer) const;
    // Being static, it cannot read the settings of the asset, so the caller passes the scale and
    // the half width. The length comes back through the last argument, which must be a variable.
    static Handle<Mesh> CreateMeshLine(std::span<const Vector3> in_pointList, bool in_texcoordByDistance,
                                       float in_texCoordScaleU, float in_lineWide, float& out_resultPathLenght);
    static std::vector<Vector3> CreateExpandCorner(float in_expandCornerRadius, std::span<const Vector3> in_pointArray);
    BOOST_DESCRIBE_CLASS(GlobalMapFlyPathBuilderHolder, (DataAsset),
                         (PathTemplate, ExpandCornerRadius, UVScale, LineWide, PathFinderOffset, Offset,
                          AsteroidSlotsBeltRadius, PathSlotRadius),
                         (), ())
};

} // namespace orvanta
