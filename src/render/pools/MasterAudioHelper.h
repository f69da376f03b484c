#pragma once

#include "engine/base/Event.h"
#include "engine/base/Maths.h"
#include "render/pools/SoundCooldownLimiterMgr.h"

namespace orvanta {

class AudioClip;
class AudioMixerGroup;
class Transform;
class ZoAudioManager;
class ZoAudioSource;
class ZoPlaylist;

// Sounds by name, for all of the game. Without an audio manager it is silent: nothing happens, results are none, 0 or
// false. Levels are those of the settings' sliders, 0 to 1.
class MasterAudioHelper {
public:
    using Source = ZoAudioSource*;
    static constexpr float FadeDurationPlaylists = 2;
    inline static Event<const std::string&> PlaySoundEvent; // a sound at a place begins

    static void SetZoAudioManager(ZoAudioManager* zoAudioManager); // its levels are the tops of the sliders
    static void SetSoundCooldownLimiterMgr(SoundCooldownLimiterMgr* limiter);
    static bool SoundsEnabled() { return _soundsEnabled; }
    static void EnableSounds() { _soundsEnabled = true; }
    static void DisableSounds() { _soundsEnabled = false; }
    static bool SoundExists(std::string_view name);
    static bool SoundEnabledAndExists(std::string_view name);

    // In space. Who takes the source stops it himself.
    static void Play3DSound(std::string_view name, const Vector3& position);
    static void Play3DSound(std::string_view name, Transform& transform); // silent while its object is inactive
    static void Play3DSound(std::string_view pref, std::string_view name, const Transform& transform);
    static Source Play3DSoundAndGetSoundPtr(std::string_view name, const Vector3& position);
    static Source Play3DSoundAndGetSoundPtr(std::string_view name, Transform& transform);
    static void StopSoundByPtr(Source source);
    static void StopAllSounds(Transform& transform);

    // Of the interface
    static void Play2DSound(std::string_view soundName); // unknown names are silent
    static void Play2DSound(std::string_view pref, std::string_view name);
    static Source PlayNewSound2D(std::string_view name, const Handle<AudioClip>& clip, bool manually,
                                 const Handle<AudioMixerGroup>& mixerGroup);
    static void StopSound2D(std::string_view name);

    // Music
    static void StartPlaylist(std::string_view name, bool fadeIn, float fadeInDuration, float startTime);
    static void StopPlaylist(std::string_view name, bool fadeOut, float duration);
    static void StopAllPlaylists(bool fadeOut, float duration);
    static void PlayOnlyOnePlaylist(std::string_view name, bool crossFade, float duration);
    static ZoPlaylist* GetPlaylist(std::string_view name);

    // Levels
    static Handle<AudioMixerGroup> GetSoundsMixerGroup();
    static Handle<AudioMixerGroup> GetTtsMixerGroup();
    static bool IsSetUp(); // Without a manager, all levels read 0.
    static float MusicVolume();
    static void SetMusicVolume(float volume);
    static float SoundsVolume();
    static void SetSoundsVolume(float volume);
    static void SetGlobalSFXValue(float volume) { SetSoundsVolume(volume); }
    static void FadeMusicToVolume(float volume, float duration);
    static void FadeAllSoundsExceptTtsToVolume(float volume, float duration);
    static void PauseGlobalSFX();
    static void ResumeGlobalSFX();

    // Whether a loud and frequent sound may be heard again; false without a limiter.
    static bool CanPlay(SoundCooldownLimiterMgr::SoundTag tag);
    static bool TryPlay(SoundCooldownLimiterMgr::SoundTag tag) { return CanPlay(tag); }

private:
    inline static bool _soundsEnabled = true;
};

} // namespace orvanta
