#pragma once

#include "engine/motion/Gradient.h"
#include "engine/ui/UiBehaviour.h"

namespace orvanta {

// Lets colours and motion run along the characters of the text beside it.
class TextEffect : public UiBehaviour {
public:
    Gradient Colors;
    // Is 0 for colours only, and 1 for a wave as well.
    uint8_t Kind = 0;
    // At 0 they are multiplied with the text's colours, and at 1 they take their place.
    uint8_t Mix = 0;
    float Amplitude = 0;
    float DurationInSeconds = 1;
    float CharacterDurationRatio = 0.5f;
    bool AutoPlay = false;
    bool Repeat = false;
    void Play();
    void Stop();

    // For this folder.
    bool IsPlaying() const { return _isPlaying; }
    // Gives false when the character stays as it is.
    bool Touch(int32_t character, int32_t count, Color& color, float& lift) const;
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
