/*
 * Plays the sound of a ray at a transform and bends its pitch to the heat. Play both starts the
 * sound and retunes it, so it may be called again at each change of level.
 */
#include "visuals/machines/PrismaticRaySound.h"

#include "battle/units/OverheatLevel.h"
#include "engine/world/AudioSource.h"
#include "render/pools/MasterAudioHelper.h"
#include "visuals/audio/ZoAudioSource.h"
#include "visuals/controllers/ViewSteps.h"

namespace orvanta {

PrismaticRaySound::PrismaticRaySound(std::string soundName, Transform& soundRootTr,
                                     CancellationToken parentLifetimeToken)
    : _soundName(std::move(soundName))
    , _soundRootTr(&soundRootTr)
    , _parentLifetimeToken(std::move(parentLifetimeToken)) {}

void PrismaticRaySound::Play(OverheatLevel level) {
    const bool isPlaying = bool(_source);
    if (!isPlaying && _soundRootTr) _source = MasterAudioHelper::Play3DSoundAndGetSoundPtr(_soundName, *_soundRootTr);
    const Handle<AudioSource> voice = _source ? _source->audioSource : nullptr;
    if (!voice) return;
    const float from = voice->Pitch(), to = OVERHEAT_PITCH_MAP.at(size_t(level));
    // A new sound takes its pitch at once, through a ramp of no length; a playing one glides from
    // its present pitch, even in the middle of a glide.
    Ramp(isPlaying ? CHANGE_PITCH_TIMELENGHT : 0, _glide.Restart({_parentLifetimeToken}), [=](float share) {
        if (voice) voice->SetPitch(std::lerp(from, to, share));
    }).Forget();
}

void PrismaticRaySound::Stop() {
    _glide.Cancel();
    if (!_source) return;
    // Restored before the source is given back, so its next user does not inherit the raised
    // pitch.
    if (_source->audioSource) _source->audioSource->SetPitch(1);
    std::exchange(_source, {})->Stop(/*forceRelease=*/true);
}

} // namespace orvanta
