#pragma once

#include "engine/base/Maths.h"
#include "engine/ui/UiBehaviour.h"

namespace orvanta {

class Material;

class UIShiny : public UiBehaviour { // a band of light that sweeps over the graphic beside it
public:
    ~UIShiny() override;
    void OnEnable() override;
    void OnFrame() override;
    void OnDisable() override;

    float Duration = 1;     // seconds of one sweep, on real time
    float effectFactor = 1; // how bright; 0 is none
    float Pause = 0;        // seconds until it sweeps again; 0: it sweeps once
    bool PlayOnEnable = false;
    void Play(); // from its start
    void Stop(); // back to the start
    bool IsPlaying() const { return _time >= 0; }

private:
    void Show(float place);
    Handle<Material> _material, _former;
    float _time = -1;
    BOOST_DESCRIBE_CLASS(UIShiny, (UiBehaviour), (Duration, effectFactor, Pause, PlayOnEnable, Play, Stop), (), ())
};

} // namespace orvanta
