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

class ITargetingAlgorithm { // the point of a target at which a shooter aims
public:
    virtual ~ITargetingAlgorithm() = default;
    virtual Vector3 GetPosition(ITargetSource& source, const Vector3& shooter) const = 0;
};

class TargetingAlgorithm_WorldPoint : public ITargetingAlgorithm { // its middle
public:
    Vector3 GetPosition(ITargetSource& source, const Vector3& shooter) const override { return source.GetPosition(); }
};

class TargetingAlgorithm_RadiusSurface : public ITargetingAlgorithm { // the nearest point of its surface
public:
    Vector3 GetPosition(ITargetSource& source, const Vector3& shooter) const override {
        return source.GetPosition() - Normalized(source.GetPosition() - shooter) * source.GetRadius();
    }
};

class TargetPositionProvider { // where a shot flies to
public:
    TargetPositionProvider(std::unique_ptr<ITargetSource> source, std::unique_ptr<ITargetingAlgorithm> algorithm)
        : _targetSource(std::move(source))
        , _algorithm(std::move(algorithm)) {}

    void TryUpdateTargetPos() { _targetSource->TryUpdate(); } // once a frame
    Vector3 GetTargetWorldSpacePos(const Vector3& shooter) const {
        return _algorithm->GetPosition(*_targetSource, shooter);
    }

private:
    std::unique_ptr<ITargetSource> _targetSource;
    std::unique_ptr<ITargetingAlgorithm> _algorithm;
};

} // namespace orvanta
