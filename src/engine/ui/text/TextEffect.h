#pragma once

#include "engine/motion/Gradient.h"
#include "engine/ui/UiBehaviour.h"

namespace orvanta {

class TextEffect : public UiBehaviour { // colours and motion that run along the characters of the text beside it
public:
    Gradient Colors;
    uint8_t Kind = 0; // 0 colours only, 1 also a wave
    uint8_t Mix = 0;  // 0 multiplied with the text's colours, 1 in their place
    float Amplitude = 0;
    float DurationInSeconds = 1;
    float CharacterDurationRatio = 0.5f;
    bool AutoPlay = false;
    bool Repeat = false;
    void Play();
    void Stop();

    // For this folder.
    bool IsPlaying() const { return _isPlaying; }
    bool Touch(int32_t character, int32_t count, Color& color, float& lift) const; // false: this one stays as it is
    static void StepAll();
    void EngineSwitched(bool on) override;

private:
    void Redraw();
    float _elapsed = 0;
    bool _isPlaying = false;
};
BOOST_DESCRIBE_STRUCT(TextEffect, (UiBehaviour),
                      (Colors, Kind, Mix, Amplitude, DurationInSeconds, CharacterDurationRatio, AutoPlay, Repeat))

} // namespace orvanta
