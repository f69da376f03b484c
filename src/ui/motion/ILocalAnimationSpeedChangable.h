#pragma once

namespace orvanta {

struct ILocalAnimationSpeedChangable { // its animations have a speed of their own: reward screens can be hurried
    virtual void ChangeSpeed(float speed) = 0;
};

} // namespace orvanta
