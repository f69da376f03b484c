#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

enum class PLAY_SOUND_AS_TYPE_ENUM : int32_t { DEFAULT = 0, UI = 1 }; // at its place, or as one of the interface
BOOST_DESCRIBE_ENUM(PLAY_SOUND_AS_TYPE_ENUM, DEFAULT, UI)

class ZoAudioPlayFromAnimation : public Component { // plays what the events of an animation name
public:
    ~ZoAudioPlayFromAnimation() override;
    void OnCreate() override;
    void PlaySound(const std::string& in_soundName);

    Handle<Transform> OverrideTransform; // where it sounds; none: here
    PLAY_SOUND_AS_TYPE_ENUM SoundType = PLAY_SOUND_AS_TYPE_ENUM::DEFAULT;

private:
    Handle<Transform> _workTransform;
    BOOST_DESCRIBE_CLASS(ZoAudioPlayFromAnimation, (Component), (OverrideTransform, SoundType, PlaySound), (), ())
};

class ZoAudioPlayOnEnable : public ZoAudioPlayFromAnimation { // one sound, in the first frame after it was switched on
public:
    ~ZoAudioPlayOnEnable() override;
    void OnEnable() override { m_needPlaySound = true; }
    void OnDisable() override { m_needPlaySound = false; }
    void OnFrame() override;
    std::string SoundName;

private:
    bool m_needPlaySound = false;
    BOOST_DESCRIBE_CLASS(ZoAudioPlayOnEnable, (ZoAudioPlayFromAnimation), (SoundName), (), ())
};

} // namespace orvanta
