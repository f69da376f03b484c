#pragma once

#include "engine/base/Event.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

class AudioClip;
class ZoAudioSource;

// Speaks the lines of dialogs. A service turns their text into sound; without its address (tts_route) they stay silent.
class TTSManager {
public:
    static constexpr std::string_view Jane = "jane", Narrator = "narrator";
    static constexpr float Volume = 0.3f, SoundsFadeOutValue = 0.7f, SoundsFadeOutTime = 0.4f, SoundsFadeInTime = 1.2f;

    struct ClipRequestDto {
        std::string Text, Code, Profile, Lang, Format, Signature;
        std::string ToJson() const;
    };
    class ClipRequest : public RefCounted {
    public:
        ClipRequest(std::string text, std::string code, std::string profile, std::string lang);
        ClipRequestDto Dto;
        std::string GetKey() const { return GetKeyByCodeAndLocale(Dto.Code, Dto.Lang); }
        static std::string GetKeyByCodeAndLocale(std::string_view code, std::string_view locale);
        std::string Address() const;
    };

    ~TTSManager();
    Event<bool> SoundPlayed; // true at a line's end, false when it is not spoken; a stopped one says nothing

    Task<> LoadClipAndPlay(std::string text, std::string code, std::string profile);
    void StopLoadingAndPlaying();
    void StopLoadingAndPlayingByCode(std::string_view code);
    void ResetLastPlayedClipInfo() { _lastPlayedKey.clear(); } // The same line may be spoken again.
    Ref<ClipRequest> CreateClipRequest(std::string text, std::string code, std::string profile);
    static Task<Handle<AudioClip>> LoadAudioClip(Ref<ClipRequest> request, CancellationToken cancellationToken);
    static std::string CleanText(std::string text); // as it is spoken, without markup

private:
    void PlayClip(const ClipRequest& request, const Handle<AudioClip>& clip);
    Task<> ControlIsPlaying(Handle<ZoAudioSource> source, CancellationToken token);

    std::string _lastPlayedKey; // of the clip that was started last
    Ref<ClipRequest> _currentClipRequestData;
    Handle<ZoAudioSource> _source;
    CancellationSource _loading, _playing;
};

} // namespace orvanta
