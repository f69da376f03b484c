/*
 * Declares a rocket charge view that is given a left and a right shot transform and overrides the
 * base class's spawn offset for each rocket index.
 */
#pragma once

#include "engine/scene/Transform.h"
#include "visuals/projectiles/RocketChargeBaseViewController.h"

namespace orvanta {

class HornetRocketViewController : public RocketChargeBaseViewController { // The first leaves on the right.
public:
    void SetShotTransformsWeak(Handle<Transform> left, Handle<Transform> right);

private:
    Vector3 GetOffsetSpawnPos(int32_t rocketIndex) override;

    Handle<Transform> _shotTransformLeftWPtr, _shotTransformRightWPtr;

    BOOST_DESCRIBE_CLASS(HornetRocketViewController, (RocketChargeBaseViewController), (), (), ())
};

} // namespace orvanta
