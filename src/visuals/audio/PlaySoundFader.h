#pragma once

#include "engine/base/Maths.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

class ZoAudioSource;

// One sound at a place that can fade away. It ends with the token of its owner; after that, or after Dispose, most
// calls raise an InvalidOperationError.
class PlaySoundFader {
public:
    PlaySoundFader() = default;
    PlaySoundFader(const PlaySoundFader&) = delete;
    ~PlaySoundFader() { Dispose(); }

    void Setup(std::string_view soundNameToPlay, float fadeDuration, CancellationToken externalCancellationToken);
    void PlayAtPosition(const Vector3& position); // in place of the sound before
    void FadeOut();
    void StopImmediately();
    bool IsPlayingOrFading() const;
    bool CheckInitialized() const { return _isInitialized; }
    void Dispose();
    void Destroy() { Dispose(); }

private:
    void CheckDisposed() const;
    void StopCurrent(bool immediately);
    static Task<> Fade(Handle<ZoAudioSource> sound, float duration, CancellationToken token);

    std::string _soundName;
    float _fadeOutDuration = 0.5f;
    bool _isInitialized = false, _isDisposed = false;
    Handle<ZoAudioSource> _currentSoundInstance;
    Handle<ZoAudioSource> _fadingSoundInstance; // while _fade runs
    Task<> _fade;
    CancellationSource _internalFadeCts;
    CancellationToken _externalToken;
};

} // namespace orvanta
