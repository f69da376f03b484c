#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class PlaySound : public Component { // sounds where it is, whenever its object is switched on
public:
    ~PlaySound() override;
    void OnEnable() override;
    std::string SoundName;

private:
    BOOST_DESCRIBE_CLASS(PlaySound, (Component), (SoundName), (), ())
};

class PlaySoundFromAnimation : public Component { // the same for the events of animations
public:
    ~PlaySoundFromAnimation() override;
    void PlaySound(const std::string& in_soundName);

private:
    BOOST_DESCRIBE_CLASS(PlaySoundFromAnimation, (Component), (PlaySound), (), ())
};

} // namespace orvanta
