#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

// Sounds where it is, whenever its object is switched on.
class PlaySound : public Component {
public:
    ~PlaySound() override;
    void OnEnable() override;
    std::string SoundName;

private:
    BOOST_DESCRIBE_CLASS(PlaySound, (Component), (SoundName), (), ())
};

// Sounds at the events of animations.
class PlaySoundFromAnimation : public Component {
public:
    ~PlaySoundFromAnimation() override;
    void PlaySound(const std::string& in_soundName);

private:
    BOOST_DESCRIBE_CLASS(PlaySoundFromAnimation, (Component), (PlaySound), (), ())
};

} // namespace orvanta
