/*
 * Plays one clip of a sound group through an engine AudioSource and then goes back to the audio
 * manager's pool. Play and PlayAsync both lead to PlayInternal, which picks the clip, sets up the
 * source and, for a one-shot that nobody holds, starts PlayToEnd as its timer. Stop and Release
 * both raise _play, which is how a load still under way learns that the player is no longer its
 * own.
 */
#include "visuals/audio/ZoAudioSource.h"

#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/tasks/Routine.h"
#include "engine/base/tasks/Time.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "engine/world/AudioClip.h"
#include "engine/world/AudioMixer.h"
#include "engine/world/AudioSource.h"
#include "visuals/audio/ZoAudioClip.h"
#include "visuals/audio/ZoAudioGroup.h"
#include "visuals/audio/ZoAudioManager.h"

namespace orvanta {

static const Registered<ZoAudioSource> registered;

TransformReference::~TransformReference() = default;
ZoAudioSource::~ZoAudioSource() = default;

void ZoAudioSource::Play(ZoAudioGroup& audioGroup, bool s2D, const Handle<AudioMixerGroup>& audioMixerGroup,
                         int32_t index, bool manually) {
    _manually = manually;
    if (IsActiveAndEnabled())
        PlayInternal(audioGroup, s2D, audioMixerGroup, index);
    else
        Stop(false); // nothing would ever end it
}

Task<> ZoAudioSource::PlayAsync(Handle<ZoAudioGroup> audioGroup, bool s2D, Handle<AudioMixerGroup> audioMixerGroup,
                                int32_t index, bool manually, CancellationToken cancellationToken) {
    _manually = manually;
    const int32_t play = ++_play;
    if (IsActiveAndEnabled()) co_await audioGroup->LoadClipsAsync(cancellationToken, true);
    // The player was stopped, and perhaps given to somebody else.
    if (play != _play || IsDestroyed()) co_return;
    // The group may have been destroyed during the load, which empties its handle.
    if (cancellationToken.IsCancelled() || !audioGroup || !IsActiveAndEnabled())
        Stop(false);
    else
        PlayInternal(*audioGroup, s2D, audioMixerGroup, index);
}

void ZoAudioSource::PlayInternal(ZoAudioGroup& audioGroup, bool s2D, const Handle<AudioMixerGroup>& audioMixerGroup,
                                 int32_t index) {
    const ZoAudioClip* variation = index == -1 ? audioGroup.Clip() : audioGroup.Clip(index);
    if (!variation || !variation->clip || !audioSource) return Stop(false);
    currentAudioGroup = &audioGroup;
    audioSource->SetVolume(variation->volume);
    audioSource->SetClip(variation->clip);
    audioSource->SetOutput(audioMixerGroup ? audioMixerGroup : audioGroup.defaultMixerGroup);
    audioSource->SetLoop(audioGroup.loop);
    audioSource->SetSpatialBlend(s2D ? 0 : 1);
    // Loops and held players get no timer: they go on until somebody calls Stop.
    if (audioGroup.loop || _manually)
        audioSource->Play();
    else
        GetRoutines().Start(PlayToEnd());
}

Routine ZoAudioSource::PlayToEnd() {
    // Half a second is added, so a clip of 2 seconds keeps the player for 2.5. Unscaled time lets
    // it run out while the game is paused.
    const float duration = audioSource->Clip()->Length() + 0.5f;
    audioSource->Play();
    for (float elapsed = 0; elapsed < duration; elapsed += Time::UnscaledDelta()) co_yield {};
    Stop(false);
}

bool ZoAudioSource::IsPlaying() const {
    return audioSource && audioSource->IsPlaying();
}

void ZoAudioSource::StopAudioSource() {
    if (audioSource) audioSource->Stop();
}

void ZoAudioSource::Stop(bool forceRelease) {
    ++_play;
    StopAudioSource();
    // This ends the timer of PlayToEnd too; left running, it would cut short the next sound on
    // this player.
    GetRoutines().StopAll();
    if (forceRelease || !_manually) Release();
}

void ZoAudioSource::Release() {
    if (_quit) return;
    ++_play;
    StopAudioSource();
    if (ZoAudioManager* manager = StaticDependenciesHolder::AudioManager.Get()) manager->InsertSourceToPool(*this);
}

// What it hung on went back to its pool. A loop may go on when that comes back.
void ZoAudioSource::OnDisable() {
    if (tRef && !_manually && audioSource && !audioSource->Loop()) Stop(false);
}

void ZoAudioSource::OnRemoved() {
    // Stop leaves a held player with its holder, so Release follows to give that one up as well.
    Stop(false);
    Release();
}

} // namespace orvanta
