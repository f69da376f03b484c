#pragma once

#include "engine/base/Maths.h"
#include "engine/ui/UiBehaviour.h"

namespace orvanta {

class Material;

// Draws a band of light that sweeps over the graphic beside it.
class UIShiny : public UiBehaviour {
public:
    ~UIShiny() override;
    void OnEnable() override;
    void OnFrame() override;
    void OnDisable() override;

    // Counts the seconds of one sweep, in real time.
    float Duration = 1;
    // Tells how bright the band is, and 0 is none.
    float effectFactor = 1;
    // Counts the seconds until it sweeps again. At 0 it sweeps once.
    float Pause = 0;
    bool PlayOnEnable = false;
    void Play();
    void Stop();
    bool IsPlaying() const { return _time >= 0; }

private:
    void Show(float place);
    Handle<Material> _material, _former;
    float _time = -1;
    BOOST_DESCRIBE_CLASS(UIShiny, (UiBehaviour), (Duration, effectFactor, Pause, PlayOnEnable, Play, Stop), (), ())
};

} // namespace orvanta
