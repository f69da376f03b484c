#pragma once

#include "visuals/animation/IUnscaleTimeSourceUser.h"

namespace orvanta {

// Moves its object up and down.
class Levitation : public UnscalableComponent {
public:
    ~Levitation() override;
    void OnCreate() override;
    void OnEnable() override { _time = _startOffsetRandomTime; }
    void OnFrame() override;

private:
    // The second counts the seconds of one cycle.
    float _amplitude = 0, _duration = 1, _heightOffset = 0;
    bool _randomPhaseAtStart = false;
    Vector3 _defaultPosition;
    float _time = 0, _startOffsetRandomTime = 0;

    BOOST_DESCRIBE_CLASS(Levitation, (UnscalableComponent), (), (),
                         (_amplitude, _duration, _heightOffset, _randomPhaseAtStart))
};

} // namespace orvanta
