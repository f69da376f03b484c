/*
 * Holds the ranges that bound panning. UpdateLimits reads only x and y, so a range kept for a
 * particular mode takes effect once it is copied into them.
 */
#pragma once

#include "core/values/MathUtil.h"
#include "engine/base/Describe.h"
#include "engine/scene/Component.h"

namespace orvanta {

BOOST_DESCRIBE_STRUCT(MinMax, (), (min, max))

inline float Clamp(float value, const MinMax& range) { // also of a range whose ends are swapped
    // The ends are inclusive. With swapped ends the result is still one of them: for min 5 and max
    // -5, a value of 0 gives 5 and 7 gives -5. std::clamp would be undefined there.
    return value < range.min ? range.min : value > range.max ? range.max : value;
}

class CameraLimitControl : public Component { // how far the rig may be panned; "y" is the world's z
public:
    ~CameraLimitControl() override;
    void OnCreate() override;

    MinMax x{-16, 16}, y{-16, 16}; // in use
    MinMax TutorModeXLimits{-100, 100}, TutorModeYLimits{-100, 100};
    MinMax AsteroidsModeXLimits{-100, 100}, AsteroidsModeYLimits{-100, 100};
    MinMax RuzozAsteroidsModeXLimits{-100, 100}, RuzozAsteroidsModeYLimits{-100, 100};
    MinMax AsteroidsSquadWarModeXLimits{-100, 100}, AsteroidsSquadWarModeYLimits{-100, 100};
    MinMax RuzozBaseModeXLimits{-100, 100}, RuzozBaseModeYLimits{-100, 100};

    // Changes the caller's vector directly: with the default ranges, x 20 becomes 16.
    void UpdateLimits(Vector3& dragTarget) const;

    BOOST_DESCRIBE_CLASS(CameraLimitControl, (Component),
                         (x, y, TutorModeXLimits, TutorModeYLimits, AsteroidsModeXLimits, AsteroidsModeYLimits,
                          RuzozAsteroidsModeXLimits, RuzozAsteroidsModeYLimits, AsteroidsSquadWarModeXLimits,
                          AsteroidsSquadWarModeYLimits, RuzozBaseModeXLimits, RuzozBaseModeYLimits),
                         (), ())
};

} // namespace orvanta
