#pragma once

#include "visuals/animation/IUnscaleTimeSourceUser.h"

namespace orvanta {

class Levitation : public UnscalableComponent { // bobs up and down
public:
    ~Levitation() override;
    void OnCreate() override;
    void OnEnable() override { _time = _startOffsetRandomTime; }
    void OnFrame() override;

private:
    float _amplitude = 0, _duration = 1, _heightOffset = 0; // the second is the seconds of one cycle
    bool _randomPhaseAtStart = false;
    Vector3 _defaultPosition;
    float _time = 0, _startOffsetRandomTime = 0;

    BOOST_DESCRIBE_CLASS(Levitation, (UnscalableComponent), (), (),
                         (_amplitude, _duration, _heightOffset, _randomPhaseAtStart))
};

} // namespace orvanta
