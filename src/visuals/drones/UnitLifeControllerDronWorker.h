#pragma once

#include "visuals/army/UnitLifeControllerBase.h"

namespace orvanta {

// Goes from one work point of the zerg base to another.
class UnitLifeControllerDronWorker : public UnitLifeControllerBase {
public:
    using WorkPoints = std::shared_ptr<const std::vector<Handle<Transform>>>; // Each looks away from its work.
    static constexpr float MoveToPointOffset = 0.85f;
    static constexpr int32_t IdleAnimationIndex = 0;
    static constexpr Vector2 WorkAnimationCountRange{4, 6};

    ~UnitLifeControllerDronWorker() override;

    void SetWorkPointsAndStartRoaming(WorkPoints workPointTrList); // Later changes of the list count.

private:
    Task<> RoamingFromPointToPointTask(WorkPoints points, CancellationToken token);
    bool GetRandomWorkPointPair(const std::vector<Handle<Transform>>& points, Vector3& outMoveToPoint,
                                Vector3& outTargetAtPoint);

    int32_t _lastPointIndex = -1;

    BOOST_DESCRIBE_CLASS(UnitLifeControllerDronWorker, (UnitLifeControllerBase), (), (), ())
};

} // namespace orvanta
