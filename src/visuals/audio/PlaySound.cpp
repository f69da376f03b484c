/*
 * Plays a named 3D sound at the position the object has at that moment: one component when it is
 * enabled, with its SoundName, the other when called, with the name it is given.
 */
#include "visuals/audio/PlaySound.h"

#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "render/pools/MasterAudioHelper.h"

namespace orvanta {

static const Registered<PlaySound> registered;
static const Registered<PlaySoundFromAnimation> registeredFromAnimation;

PlaySound::~PlaySound() = default;
PlaySoundFromAnimation::~PlaySoundFromAnimation() = default;

void PlaySound::OnEnable() {
    MasterAudioHelper::Play3DSound(SoundName, GetTransform().Position());
}

void PlaySoundFromAnimation::PlaySound(const std::string& in_soundName) {
    MasterAudioHelper::Play3DSound(in_soundName, GetTransform().Position());
}

} // namespace orvanta
