#pragma once

#include "visuals/projectiles/RocketChargeBaseViewController.h"

namespace orvanta {

class HornetRocketViewController : public RocketChargeBaseViewController {
public:
    void SetShotTransformsWeak(Handle<Transform> left, Handle<Transform> right);
};

} // namespace orvanta
