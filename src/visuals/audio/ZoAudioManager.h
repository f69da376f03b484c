#pragma once

#include "engine/base/Maths.h"
#include "engine/base/tasks/Routine.h"
#include "engine/scene/Component.h"
#include "engine/world/AudioMixer.h"

namespace orvanta {

class AppGlobalState;
class AudioClip;
class PlayerPrefsManager;
class PrewarmProgress;
class ResourcesQuality;
class ZoAudioClip;
class ZoAudioGroup;
class ZoAudioSource;
class ZoMusicClip;
class ZoPlaylist;
enum class MapState : int32_t;
struct TransformReference;

struct SoundPrewarmData {
    std::string SoundGroupName; // or the name of a variation or a piece of music
    orvanta::MapState MapState{};
};

// The game's sounds, by name. It finds them below its own object: ZoAudioGroup with ZoAudioClip below, ZoPlaylist with
// ZoMusicClip below. Levels are decibels: -80 is silence, 0 full. Game code calls MasterAudioHelper.
class ZoAudioManager : public Component {
public:
    using MixerGroup = Handle<AudioMixerGroup>; // none: the sound's own
    static constexpr float JustStartedInterval = 0.1f, SOUNDS_OFF_DB = -80, TTS_OVER_VOLUME = 4, MUSIC_TTS_DB = -20;
    static constexpr int32_t MAX_SOUNDS_PER_FRAME = 5;
    static constexpr std::string_view SoundCodeFormat = "Sounds/{0}", MUSIC_ON_KEY = "music_on", SFX_ON_KEY = "sfx_on",
                                      MUSIC_VOLUME = "MusicVolume", SOUNDS_VOLUME = "SoundsVolume",
                                      SOUNDS_BUS_VOLUME = "SoundsBusVolume",
                                      LO_PRIORITY_SOUNDS_VOLUME = "LoPrioritySoundsVolume",
                                      HI_PRIORITY_SOUNDS_VOLUME = "HiPrioritySoundsVolume", TTS_VOLUME = "TTSVolume";

    ~ZoAudioManager() override;
    void Construct(PlayerPrefsManager& playerPrefsManager, ResourcesQuality& resourcesQuality,
                   AppGlobalState& appGlobalState);
    void OnCreate() override;
    void OnFrame() override;
    void OnRemoved() override;
    void OnApplicationQuit() override { _quit = true; }

    Handle<ZoAudioSource> audioSourcePrefab; // of the players
    int32_t defaultPoolCapacity = 10;
    Handle<Transform> ListinerTransform; // sounds of the interface hang on it; the game's camera takes it along
    MixerGroup SoundsBusMixerGroup, MusicMixerGroup, SoundsMixerGroup, LoPrioritySoundsMixerGroup,
        HiPrioritySoundsMixerGroup, UIMixerGroup, TtsGroup;

    // Play. None: sounds are off, the name is unknown, has just begun, or sounds as often as it may. Which clip: -1
    // leaves it to the sound. Who plays manually stops and releases the player himself.
    ZoAudioSource* Play(std::string_view soundName, Transform* transform, bool s2D, const MixerGroup& mixerGroup,
                        int32_t index, bool manually, bool createGroupIfNotExists, bool withoutInstanceCheck,
                        const Handle<AudioClip>& newClip);
    void PlaySound(std::string_view soundName, Transform* transform, bool s2D, const MixerGroup& mixerGroup = {},
                   int32_t index = -1);
    ZoAudioSource* PlaySoundManually(std::string_view soundName, Transform* transform, bool s2D,
                                     const MixerGroup& mixerGroup = {}, int32_t index = -1);
    void PlaySound2D(std::string_view soundName, const MixerGroup& mixerGroup = {}, int32_t index = -1);
    ZoAudioSource* PlaySoundManually2D(std::string_view soundName, const MixerGroup& mixerGroup = {},
                                       int32_t index = -1);
    ZoAudioSource* PlayNewSound2D(std::string_view soundName, const Handle<AudioClip>& clip, bool manually,
                                  const MixerGroup& mixerGroup); // a new clip of it, which may be a new sound
    ZoAudioSource* PlayAtPoint(std::string_view soundName, const Vector3& position, const MixerGroup& mixerGroup,
                               int32_t index, bool manually);
    void PlaySoundAtPoint(std::string_view soundName, const Vector3& position, const MixerGroup& mixerGroup = {},
                          int32_t index = -1);
    ZoAudioSource* PlaySoundAtPointManually(std::string_view soundName, const Vector3& position,
                                            const MixerGroup& mixerGroup = {}, int32_t index = -1);

    // Stop and ask
    static void StopSound(std::string_view soundName, const Transform* transform);
    void StopSound2D(std::string_view soundName);
    void StopAllSounds(const Transform* transform);
    void StopAllSounds();
    static bool SoundIsPlaying(std::string_view soundName); // or is held
    static int32_t GetCurrentlyPlayingSounds();
    bool SoundExists(std::string_view soundName) const { return GetAudioGroupForPrewarm(soundName) != nullptr; }
    bool AudioGroupExist(std::string_view soundName) const { return SoundExists(soundName); }
    bool SoundLoaded(std::string_view soundName) const;
    // To ask for it here counts as a play.
    ZoAudioGroup* GetAudioGroup(std::string_view soundName, bool createIfNotExists, bool in_withoutInsctanceCountCheck);
    ZoAudioGroup* GetAudioGroupForPrewarm(std::string_view soundName) const;
    static Ref<TransformReference> GetTransformReference(Transform& transform);

    // Load and release
    void RemoveAudioGroup(std::string_view audiogroup_name);
    void RemoveAudioGroups(std::string_view nameRegExp);
    void ReleaseSounds(); // those that nobody has heard for long
    void ForceLoadSounds();
    void PrewarmSound(std::string_view code); // a few a frame
    Task<> PrewarmSoundsAsync(std::vector<SoundPrewarmData> data, Ref<PrewarmProgress> progress);
    Task<> PrewarmPlaylistAsync(std::vector<std::string> codes);

    // Players
    ZoAudioSource* GetSourceFromPool();
    void InsertSourceToPool(ZoAudioSource& source);

    // Music
    void StartPlaylist(std::string_view playlistName, bool fadeIn, float fadeInDuration, float startTime);
    void StopPlaylist(std::string_view playlistName, bool fadeOut, float fadeOutDuration);
    void StopAllPlaylists(bool fadeOut, float fadeDuaration);
    void Crossfade(std::string_view fadeOutPlaylist, std::string_view fadeInPlaylist, float crossfadeDuration,
                   float startTime);
    void Crossfade(const std::vector<std::string>& fadeOutPlaylists, const std::vector<std::string>& fadeInPlaylists,
                   float crossfadeDuration, float startTime);
    void PlayOnlyOnePlaylist(std::string_view playlistName, bool crossFade, float fadeDuration);
    void StartPlaylistFromSeconds(std::string_view, bool) {}
    void AddTrackToPlaylist(std::string_view playlistName, const Handle<AudioClip>& clip, float volume,
                            int32_t numberOfPlays);
    ZoPlaylist* GetPlaylist(std::string_view playlistName) const;

    // The player's switches
    bool IsSoundOn() const { return IsOn(SFX_ON_KEY); }
    bool IsMusicOn() const { return IsOn(MUSIC_ON_KEY); }
    void ApplayPlayerSettings();
    void SetMusicOnOff(bool music_on);
    void SetSoundsOnOff(bool sound_on);

    // Levels
    float musicVolume() const;
    void SetMusicVolume(float level); // the same value as the last time changes nothing
    float soundsVolume() const;
    void SetSoundsVolume(float level);
    void InitializeDefaults();
    float SoundBusDefaultVolume();
    void ControlTtsVolume(); // speech is a little louder than all else

    // Fades; each replaces the one before
    float TTSMusicFadeDuration = 0.5f, SceneSoundsFadeOutTime = 1;
    void FadeSoundsExceptTtsToVolume(float volumeDb, float duration);
    void FadeMusicToVolume(float volumeDb, float duration);
    void TTSFadeOutMusic() { FadeMusicToVolume(MUSIC_TTS_DB, TTSMusicFadeDuration); }
    void TTSFadeInMusic() { FadeMusicToVolume(0, TTSMusicFadeDuration); }
    void FadeOutSceneSoundsVolume(); // while one runs, another is ignored
    void RestoreSceneSoundsVolume();

    // Plays sounds without end, as the debug menu's settings say
    void StartSoundPerfomance();
    void StopSoundPerfomance();

private:
    template <class T> using ByName = std::map<std::string, T, std::less<>>;

    void RegisterSounds();
    void RegisterMusic();
    void CreateCts();
    bool MayPlay(std::string_view soundName) const;
    ZoAudioSource* GetSourceFor(const ZoAudioGroup& group, bool withoutInstanceCheck);
    void Attach(ZoAudioSource& source, Transform& transform);
    static void StopSources(const TransformReference& reference);
    Routine PutSourceToQueue(Handle<ZoAudioSource> source);
    Routine PrewarmQueuedSounds();
    Routine SoundPerfomance();
    bool IsOn(std::string_view key) const;
    void Restart(RoutineHandle& job, Routine routine);
    Routine FadeMixerGroup(MixerGroup group, std::string_view parameter, float target, float duration);
    Routine FadeOutSceneSounds();

    PlayerPrefsManager* _playerPrefsManager = nullptr;
    ResourcesQuality* _resourcesQuality = nullptr;
    AppGlobalState* _appGlobalState = nullptr;

    ByName<Handle<ZoAudioGroup>> _sounds;
    ByName<Handle<ZoPlaylist>> _playlists;
    ByName<std::vector<Handle<ZoAudioClip>>> _clips;
    ByName<std::vector<Handle<ZoMusicClip>>> _musicClips;
    ByName<float> _justStartedSounds;            // until when each may not begin again
    std::deque<Handle<ZoAudioSource>> _pool;     // idle ones, the oldest first
    CancellationSource _cancellationTokenSource; // of sounds that load before they play
    bool _quit = false;

    inline static std::unordered_map<int32_t, int32_t> _countOfAudioGroupInstances; // by the group's instance id

    std::deque<std::string> _soundsQueue;
    int32_t sounds_prewarm_count = 0;
    RoutineHandle _prewarmSoundsJob, _sound_perfomance_job;

    Handle<AudioMixer> _mixer; // all groups belong to one
    std::vector<AudioGroupSettings> _authoredLevels;
    float _musicVolume = 0, _soundsVolume = 0; // as last set
    std::optional<float> _soundBusDefaultVolume;
    float scene_sounds_volume = 0, hi_priority_sounds_volume = 0; // before the scene fell silent
    bool _areSceneLevelsSaved = false;
    RoutineHandle _soundBusVolumeFadeJob, TTSMusicFadeJob, _fadeOutSceneSoundsJob;

    BOOST_DESCRIBE_CLASS(ZoAudioManager, (Component),
                         (audioSourcePrefab, defaultPoolCapacity, ListinerTransform, SoundsBusMixerGroup,
                          MusicMixerGroup, SoundsMixerGroup, LoPrioritySoundsMixerGroup, HiPrioritySoundsMixerGroup,
                          UIMixerGroup, TtsGroup, TTSMusicFadeDuration, SceneSoundsFadeOutTime),
                         (), ())
};

} // namespace orvanta
