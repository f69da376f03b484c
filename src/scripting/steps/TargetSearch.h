#pragma once

#include "engine/base/Maths.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

class MapObject;
class RectTransform;
class Transform;
enum class CursorMarkerDirection : int32_t;

// Looks for what a tutorial names, now or until it appears.
template <class T> class ISearch : public RefCounted {
public:
    virtual T* FindTarget() = 0;
    Task<Handle<T>> FindTarget(float timeout, CancellationToken cancellationToken); // real frames, game seconds
};

class MapObjectSearch : public ISearch<MapObject> {
public:
    explicit MapObjectSearch(int32_t mapId) : _mapId(mapId) {}
    using ISearch::FindTarget;
    MapObject* FindTarget() override;

private:
    const int32_t _mapId;
};

class TransformSearch : public ISearch<Transform> { // by names of nodes; the first must exist
public:
    explicit TransformSearch(std::vector<std::string> path) : _path(std::move(path)) {}
    using ISearch::FindTarget;
    Transform* FindTarget() override;

private:
    const std::vector<std::string> _path;
};

class RectTransformSearch : public ISearch<RectTransform> {
public:
    using ISearch::FindTarget;
    virtual Vector3 GetPosition(const RectTransform& rect, CursorMarkerDirection direction) const = 0;
    virtual void GetCorners(const RectTransform& rect, std::span<Vector3, 4> fourCornersArray) const = 0;
    virtual bool WorldSpace() const = 0; // whether the position is one of the map
};

class UIElementSearch : public RectTransformSearch {
public:
    UIElementSearch(bool pathExact, std::vector<std::string> path) : _pathExact(pathExact), _path(std::move(path)) {}
    using ISearch::FindTarget;
    RectTransform* FindTarget() override;
    Vector3 GetPosition(const RectTransform& rect, CursorMarkerDirection direction) const override;
    void GetCorners(const RectTransform& rect, std::span<Vector3, 4> fourCornersArray) const override;
    bool WorldSpace() const override { return false; }

private:
    const bool _pathExact;
    const std::vector<std::string> _path;
};

class BubbleSearch : public RectTransformSearch { // one of those that float over map objects
public:
    explicit BubbleSearch(std::vector<std::string> path) : _path(std::move(path)) {}
    using ISearch::FindTarget;
    RectTransform* FindTarget() override;
    Vector3 GetPosition(const RectTransform& rect, CursorMarkerDirection direction) const override;
    void GetCorners(const RectTransform& rect, std::span<Vector3, 4> fourCornersArray) const override;
    bool WorldSpace() const override { return true; }

private:
    const std::vector<std::string> _path;
};

struct PositionTarget {
    Vector3 Position;
};

// "obj.12" is a map object, "position.3.0.5" a place, "collider.Root.Child" a node of the scene, "bubble.Name" a
// bubble; anything else is a path of elements of the interface: "UIFormShop.Buy".
class TargetSearch {
public:
    using Target = std::variant<Ref<MapObjectSearch>, PositionTarget, Ref<RectTransformSearch>, Ref<TransformSearch>>;
    static Target Parse(const std::string& target, bool pathExact); // raises for a number that is none
};

} // namespace orvanta
