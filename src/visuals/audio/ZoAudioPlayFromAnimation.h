#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

// The sound plays at its place, or as one of the interface.
enum class PLAY_SOUND_AS_TYPE_ENUM : int32_t { DEFAULT = 0, UI = 1 };
BOOST_DESCRIBE_ENUM(PLAY_SOUND_AS_TYPE_ENUM, DEFAULT, UI)

// Plays what the events of an animation name.
class ZoAudioPlayFromAnimation : public Component {
public:
    ~ZoAudioPlayFromAnimation() override;
    void OnCreate() override;
    void PlaySound(const std::string& in_soundName);

    // The sound plays there. Without one it plays here.
    Handle<Transform> OverrideTransform;
    PLAY_SOUND_AS_TYPE_ENUM SoundType = PLAY_SOUND_AS_TYPE_ENUM::DEFAULT;

private:
    Handle<Transform> _workTransform;
    BOOST_DESCRIBE_CLASS(ZoAudioPlayFromAnimation, (Component), (OverrideTransform, SoundType, PlaySound), (), ())
};

// Plays one sound, in the first frame after it was switched on.
class ZoAudioPlayOnEnable : public ZoAudioPlayFromAnimation {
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
