#pragma once

namespace orvanta {

// Marks what has animations with a speed of their own, so that reward screens can be hurried.
struct ILocalAnimationSpeedChangable {
    virtual void ChangeSpeed(float speed) = 0;
};

} // namespace orvanta
