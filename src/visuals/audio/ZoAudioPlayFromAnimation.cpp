/*
 * Plays named sounds through the audio manager, at a transform's place or as a flat sound of the
 * interface. ZoAudioPlayOnEnable raises a flag when it is switched on and plays in its next
 * OnFrame, unless it is switched off before then.
 */
#include "visuals/audio/ZoAudioPlayFromAnimation.h"

#include "core/services/StaticDependenciesHolder.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "engine/world/AudioMixer.h"
#include "visuals/audio/ZoAudioManager.h"

namespace orvanta {

static const Registered<ZoAudioPlayFromAnimation> registered;
static const Registered<ZoAudioPlayOnEnable> registeredOnEnable;

ZoAudioPlayFromAnimation::~ZoAudioPlayFromAnimation() = default;
ZoAudioPlayOnEnable::~ZoAudioPlayOnEnable() = default;

void ZoAudioPlayFromAnimation::OnCreate() {
    if (SoundType == PLAY_SOUND_AS_TYPE_ENUM::DEFAULT)
        _workTransform = OverrideTransform ? OverrideTransform : Handle<Transform>(&GetTransform());
}

void ZoAudioPlayFromAnimation::PlaySound(const std::string& in_soundName) {
    ZoAudioManager& manager = *StaticDependenciesHolder::AudioManager;
    switch (SoundType) {
    case PLAY_SOUND_AS_TYPE_ENUM::UI:
        return manager.PlaySound2D(in_soundName, manager.UIMixerGroup);
    case PLAY_SOUND_AS_TYPE_ENUM::DEFAULT:
        // The position is read anew at each call; a transform that is gone means silence, not an
        // error.
        if (_workTransform) manager.PlaySoundAtPoint(in_soundName, _workTransform->Position());
        return;
    }
    throw ArgumentError("SoundType", "there is no such type");
}

void ZoAudioPlayOnEnable::OnFrame() {
    // The flag falls before the sound starts, so switching on once gives one sound.
    if (std::exchange(m_needPlaySound, false)) PlaySound(SoundName);
}

} // namespace orvanta
