#pragma once

#include "core/values/Int2.h"
#include "engine/base/Callback.h"

namespace orvanta {

// What a map object will do next. Times are milliseconds on GameObjectState::Now().
class AIAction : public RefCounted {
public:
    using Method = Callback<void(int64_t)>;

    AIAction(int64_t at, const Vector3& destination, Method action, int64_t period, bool keepLastAnimationSpeed = false,
             bool checkAnimations = false, bool useRotateTo = false, const Vector3& rotateTo = {}) {
        SetParams(at, destination, std::move(action), period, keepLastAnimationSpeed, checkAnimations, useRotateTo,
                  rotateTo);
    }
    void SetParams(int64_t at, const Vector3& destination, Method action, int64_t period, bool keepLastAnimationSpeed,
                   bool checkAnimations, bool useRotateTo, const Vector3& rotateTo) {
        At = at;
        Destination = destination;
        Action = std::move(action);
        Period = period;
        KeepLastAnimationSpeed = keepLastAnimationSpeed;
        CheckAnimations = checkAnimations;
        UseRotateTo = useRotateTo;
        RotateTo = rotateTo;
    }

    int64_t At = 0;
    Vector3 Destination; // where the model is by then
    Method Action;       // is given At
    int64_t Period = 0;  // one cycle of the state's animation is stretched to this
    bool UseRotateTo = false;
    Vector3 RotateTo;
    bool KeepLastAnimationSpeed = false; // the animation is not stretched
    bool CheckAnimations = false;        // the animation starts anew even when the record is the same
};

struct AtCoordPair { // one step of a flight that was worked out beforehand
    int64_t At = 0;
    Int2 Coord;
    int64_t Period = 0;
};

} // namespace orvanta
