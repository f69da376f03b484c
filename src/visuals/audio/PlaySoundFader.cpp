/*
 * Plays one 3D sound at a time and ends it at once or by a fade. Setup must come first, with a
 * name and the owner's token; PlayAtPosition and FadeOut do nothing without it. A sound is held in
 * _currentSoundInstance while it plays and passes to _fadingSoundInstance when a fade takes it
 * over; StopCurrent deals with both. Dispose is final and may come from the token, the owner or
 * the destructor.
 */
#include "visuals/audio/PlaySoundFader.h"

#include "core/log/zoLog.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/tasks/Time.h"
#include "engine/base/text/Format.h"
#include "engine/world/AudioSource.h"
#include "render/pools/MasterAudioHelper.h"
#include "visuals/audio/ZoAudioSource.h"

namespace orvanta {

void PlaySoundFader::CheckDisposed() const {
    if (_isDisposed)
        throw InvalidOperationError("PlaySoundFader: This PlaySoundFader has been disposed and cannot be used.");
}

void PlaySoundFader::Setup(std::string_view soundNameToPlay, float fadeDuration,
                           CancellationToken externalCancellationToken) {
    CheckDisposed();
    if (soundNameToPlay.empty()) {
        zoLog::Error("PlaySoundFader Setup: soundNameToPlay cannot be null or empty.");
        _isInitialized = false;
        return;
    }
    if (fadeDuration < 0) {
        zoLog::Warn(this, Format("PlaySoundFader Setup: fadeDuration ({0}) is negative. Using 0.", fadeDuration));
        // A duration of 0 makes FadeOut stop the sound at once.
        fadeDuration = 0;
    }
    StopCurrent(true);
    _soundName = soundNameToPlay;
    _fadeOutDuration = fadeDuration;
    _isInitialized = true;
    // The old token must forget this object, or it could still dispose it on behalf of a former
    // owner.
    _externalToken.Remove({this, &PlaySoundFader::Dispose});
    _externalToken = std::move(externalCancellationToken);
    // It is disposed at once when the token has fired before.
    _externalToken.Add({this, &PlaySoundFader::Dispose});
}

void PlaySoundFader::PlayAtPosition(const Vector3& position) {
    CheckDisposed();
    if (!_isInitialized) return;
    StopCurrent(true);
    _currentSoundInstance = MasterAudioHelper::Play3DSoundAndGetSoundPtr(_soundName, position);
}

void PlaySoundFader::FadeOut() {
    CheckDisposed();
    if (_isInitialized) StopCurrent(false);
}

void PlaySoundFader::StopImmediately() {
    CheckDisposed();
    StopCurrent(true);
}

bool PlaySoundFader::IsPlayingOrFading() const {
    CheckDisposed();
    return _currentSoundInstance || _fade.IsPending();
}

void PlaySoundFader::StopCurrent(bool immediately) {
    // Nobody else knows its sound any more.
    if (_fade.IsPending()) {
        // A cancelled Fade returns without stopping its sound, so that is done here.
        _internalFadeCts.Cancel();
        _fade = {};
        MasterAudioHelper::StopSoundByPtr(_fadingSoundInstance.Get());
    }
    const Handle<ZoAudioSource> sound = std::exchange(_currentSoundInstance, nullptr);
    if (!sound) return;
    const AudioSource* source = sound->audioSource.Get();
    if (immediately || !source || source->Volume() <= 0.001f || _fadeOutDuration <= 0)
        return MasterAudioHelper::StopSoundByPtr(sound.Get());
    _fadingSoundInstance = sound;
    _internalFadeCts = CancellationSource::Create();
    _fade = Fade(sound, _fadeOutDuration, _internalFadeCts.Token());
}

// The volume falls in a straight line from where it stood: 0.8 over 0.5 seconds is at 0.4 after
// 0.25. Unscaled time lets the fade go on while the game is paused.
Task<> PlaySoundFader::Fade(Handle<ZoAudioSource> sound, float duration, CancellationToken token) {
    const float volume = sound->audioSource->Volume();
    for (float elapsed = 0; elapsed < duration; elapsed += Time::UnscaledDelta()) {
        // The player may be gone after any frame.
        if (!sound || !sound->audioSource) co_return;
        sound->audioSource->SetVolume(volume * (1 - elapsed / duration));
        if (co_await Frame::Next(token).Quietly()) co_return;
    }
    if (sound) MasterAudioHelper::StopSoundByPtr(sound.Get());
}

void PlaySoundFader::Dispose() {
    if (std::exchange(_isDisposed, true)) return;
    // The token would otherwise keep a callback into a destroyed object.
    std::exchange(_externalToken, {}).Remove({this, &PlaySoundFader::Dispose});
    // StopImmediately would raise here, because _isDisposed is already set.
    StopCurrent(true);
    _soundName.clear();
    _isInitialized = false;
}

} // namespace orvanta
