#pragma once

#include "engine/base/Maths.h"
#include "engine/base/tasks/Cancellation.h"

namespace orvanta {

class BattleMapObject;

class ITargetSource { // a sphere to aim at
public:
    virtual ~ITargetSource() = default;
    virtual void TryUpdate() {}
    virtual Vector3 GetPosition() = 0;
    virtual float GetRadius() = 0;
};

class TargetSource_Point : public ITargetSource {
public:
    TargetSource_Point(const Vector3& worldPosition, float radius) : _worldPosition(worldPosition), _radius(radius) {}
    Vector3 GetPosition() override { return _worldPosition; }
    float GetRadius() override { return _radius; }

private:
    Vector3 _worldPosition;
    float _radius;
};

// Where an object is hit. A unit is looked at in each frame, all else once; one that is gone keeps its last place.
class TargetSource_BattleMapObject : public ITargetSource {
public:
    explicit TargetSource_BattleMapObject(BattleMapObject& target);
    void TryUpdate() override { _needUpdateTargetPos |= _updateEveryFrame; }
    Vector3 GetPosition() override;
    float GetRadius() override;

    const CancellationToken TargetMapObjectLifeTimeToken;

private:
    void Refresh();

    Handle<BattleMapObject> _targetWPtr;
    bool _updateEveryFrame, _needUpdateTargetPos = true;
    Vector3 _lastUpdatedWorldPosition;
    float _lastUpdatedRadius = 0;
};

using ITargetingAlgorithm = Vector3 (*)(ITargetSource& source, const Vector3& shooter);
Vector3 TargetingAlgorithm_WorldPoint(ITargetSource& source, const Vector3& shooter);    // its middle
Vector3 TargetingAlgorithm_RadiusSurface(ITargetSource& source, const Vector3& shooter); // its nearest point

class TargetPositionProvider { // where a shot flies to
public:
    TargetPositionProvider(std::unique_ptr<ITargetSource> source, ITargetingAlgorithm algorithm)
        : _targetSource(std::move(source))
        , _algorithm(algorithm) {}

    void TryUpdateTargetPos() { _targetSource->TryUpdate(); } // once a frame
    Vector3 GetTargetWorldSpacePos(const Vector3& shooter) const { return _algorithm(*_targetSource, shooter); }

private:
    std::unique_ptr<ITargetSource> _targetSource;
    ITargetingAlgorithm _algorithm;
};

} // namespace orvanta
