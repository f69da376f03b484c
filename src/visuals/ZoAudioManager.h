/*
 * Declares the component through which game code loads, plays, fades and stops sound. Sounds and
 * playlists are addressed by name, and a sound may be tied to a transform, to a fixed point or to
 * neither. Plain play calls return nothing, while the manual ones hand back the source, which the
 * caller then has to stop and release. Volume calls work on whole groups of sounds.
 */
#pragma once

#include "engine/base/Maths.h"
#include "engine/base/Task.h"
#include "engine/scene/Component.h"

namespace orvanta {

class AudioClip;
class AudioMixerGroup;
class PrewarmProgress;
class ZoAudioSource;
class ZoPlaylist;
// Declared with its underlying type so that SoundPrewarmData can hold it by value without the
// enumerators.
enum class MapState : int32_t;

struct SoundPrewarmData {
    std::string SoundGroupName;
    // The type is qualified because the field of the same name hides it inside the struct.
    orvanta::MapState MapState{};
};

class ZoAudioManager : public Component { // the game's sounds, by name; levels are decibels
public:
    using MixerGroup = Handle<AudioMixerGroup>; // none: the sound's own
    MixerGroup SoundsMixerGroup, UIMixerGroup, TtsGroup;

    // The list is taken by value, so the caller need not keep its own alive while the task runs.
    Task<> PrewarmSoundsAsync(std::vector<SoundPrewarmData> sounds, Ref<PrewarmProgress> progress);
    bool SoundExists(std::string_view soundName) const;

    // Which clip: -1 leaves it to the sound. Who plays manually stops and releases the source himself.
    void PlaySound(std::string_view soundName, Transform* transform, bool s2D, MixerGroup mixerGroup = {},
                   int32_t index = -1);
    ZoAudioSource* PlaySoundManually(std::string_view soundName, Transform* transform, bool s2D,
                                     MixerGroup mixerGroup = {}, int32_t index = -1);
    void PlaySoundAtPoint(std::string_view soundName, const Vector3& position, MixerGroup mixerGroup = {},
                          int32_t index = -1);
    ZoAudioSource* PlaySoundAtPointManually(std::string_view soundName, const Vector3& position,
                                            MixerGroup mixerGroup = {}, int32_t index = -1);
    void PlaySound2D(std::string_view soundName, MixerGroup mixerGroup = {}, int32_t index = -1);
    // Unlike the other play calls, this one is given the clip itself, and a flag decides whether
    // the caller handles the source.
    ZoAudioSource* PlayNewSound2D(std::string_view soundName, const Handle<AudioClip>& clip, bool manually,
                                  MixerGroup mixerGroup);
    void StopSound2D(std::string_view soundName);
    void StopAllSounds(Transform* transform);

    void StartPlaylist(std::string_view name, bool fadeIn, float fadeInDuration, float startTime);
    void StopPlaylist(std::string_view name, bool fadeOut, float duration);
    void StopAllPlaylists(bool fadeOut, float duration);
    void PlayOnlyOnePlaylist(std::string_view name, bool crossFade, float duration);
    ZoPlaylist* GetPlaylist(std::string_view name) const;

    float musicVolume() const;
    void SetMusicVolume(float level);
    float soundsVolume() const;
    void SetSoundsVolume(float level);
    float SoundBusDefaultVolume();
    void FadeMusicToVolume(float level, float duration);
    void FadeSoundsExceptTtsToVolume(float level, float duration);
    void FadeOutSceneSoundsVolume();
    void RestoreSceneSoundsVolume();
};

} // namespace orvanta
