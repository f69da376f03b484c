/*
 * Switches music and sounds on and off, sets their mixer levels in decibels and fades them over
 * time. The switches store the player's choice and then set the level, and each change of level
 * also adjusts the speech group, which follows the louder of the two. Fades are routines that
 * write to the mixer once a frame and leave the remembered _musicVolume and _soundsVolume as they
 * were.
 */
#include "visuals/audio/ZoAudioManager.h"
#include "assets/resources/ResourcesQuality.h"
#include "core/log/zoLog.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/tasks/Time.h"
#include "engine/world/AudioMixer.h"
#include "platform/prefs/PlayerPrefsManager.h"

namespace orvanta {

using MixerGroup = ZoAudioManager::MixerGroup;

static float LevelOf(const MixerGroup& group, std::string_view parameter) { // 0 when it cannot be read
    return group && group->GetMixer() ? group->Mixer().Get(parameter).value_or(0) : 0;
}

static void SetLevel(const MixerGroup& group, std::string_view parameter, float level) {
    if (group && group->GetMixer()) group->Mixer().Set(parameter, level);
}

// Switches

bool ZoAudioManager::IsOn(std::string_view key) const {
    // A key that was never stored reads as 1, so sound is on until somebody turns it off.
    return !PlatformHelper::IsReplayChecker && _resourcesQuality->Current().IsSoundsOn() &&
           _playerPrefsManager->GetInt(key, 1) == 1;
}

void ZoAudioManager::ApplayPlayerSettings() {
    SetMusicOnOff(_playerPrefsManager->GetInt(MUSIC_ON_KEY, 1) == 1);
    SetSoundsOnOff(_playerPrefsManager->GetInt(SFX_ON_KEY, 1) == 1);
}

void ZoAudioManager::SetMusicOnOff(bool music_on) {
    _playerPrefsManager->SetInt(MUSIC_ON_KEY, music_on);
    SetMusicVolume(music_on ? 0 : SOUNDS_OFF_DB);
    _playerPrefsManager->Save();
    if (!music_on) StopAllPlaylists(false, 0.5f);
}

void ZoAudioManager::SetSoundsOnOff(bool sound_on) {
    if (!sound_on) StopAllSounds();
    _playerPrefsManager->SetInt(SFX_ON_KEY, sound_on);
    SetSoundsVolume(sound_on ? 0 : SOUNDS_OFF_DB);
    _playerPrefsManager->Save();
}

// Levels

float ZoAudioManager::musicVolume() const {
    return LevelOf(MusicMixerGroup, MUSIC_VOLUME);
}

void ZoAudioManager::SetMusicVolume(float level) {
    // The comparison is with the last level set here, not with what the mixer holds now.
    if (!MusicMixerGroup || level == _musicVolume) return;
    _musicVolume = level;
    SetLevel(MusicMixerGroup, MUSIC_VOLUME, level);
    ControlTtsVolume();
}

float ZoAudioManager::soundsVolume() const {
    return LevelOf(SoundsMixerGroup, SOUNDS_VOLUME);
}

void ZoAudioManager::SetSoundsVolume(float level) {
    if (!SoundsMixerGroup || level == _soundsVolume) return;
    _soundsVolume = level;
    SetLevel(SoundsMixerGroup, SOUNDS_VOLUME, level);
    ControlTtsVolume();
}

void ZoAudioManager::InitializeDefaults() {
    // Read once and then kept, because a fade moves this bus and its level would later be mistaken
    // for the default. LevelOf falls back to 0, so the value is set after this line in any case.
    if (!_soundBusDefaultVolume) _soundBusDefaultVolume = LevelOf(SoundsBusMixerGroup, SOUNDS_BUS_VOLUME);
}

float ZoAudioManager::SoundBusDefaultVolume() {
    InitializeDefaults();
    return *_soundBusDefaultVolume;
}

void ZoAudioManager::ControlTtsVolume() {
    // With music at 0 and sounds at SOUNDS_OFF_DB the louder is 0, and speech gets 0 +
    // TTS_OVER_VOLUME. It falls silent when both are off; the tolerance allows for float rounding.
    const float level = std::max(_soundsVolume, _musicVolume);
    const bool isSilent = std::abs(level - SOUNDS_OFF_DB) < 1e-4f;
    SetLevel(TtsGroup, TTS_VOLUME, isSilent ? SOUNDS_OFF_DB : level + TTS_OVER_VOLUME);
}

// Fades

void ZoAudioManager::Restart(RoutineHandle& job, Routine routine) {
    // The old fade has to end first, or two routines would write different levels to the same
    // parameter in each frame.
    GetRoutines().Stop(job);
    job = GetRoutines().Start(std::move(routine));
}

// The routine keeps a view of the parameter name, so the text must outlive the fade; the callers
// pass constants.
Routine ZoAudioManager::FadeMixerGroup(MixerGroup group, std::string_view parameter, float target, float duration) {
    const float start = LevelOf(group, parameter);
    // From 0 to -20 in 2 seconds, the level at t = 0.5 is 0 + 0.25 * -20 = -5. A duration of 0
    // skips the loop, and with it the division.
    for (float t = 0; t < duration; t += Time::UnscaledDelta()) {
        SetLevel(group, parameter, start + t / duration * (target - start));
        co_yield {};
    }
    // The last step in the loop stops short of the target, so it is set exactly here.
    SetLevel(group, parameter, target);
}

void ZoAudioManager::FadeSoundsExceptTtsToVolume(float volumeDb, float duration) {
    if (IsMusicOn())
        Restart(_soundBusVolumeFadeJob, FadeMixerGroup(SoundsBusMixerGroup, SOUNDS_BUS_VOLUME, volumeDb, duration));
}

void ZoAudioManager::FadeMusicToVolume(float volumeDb, float duration) {
    if (IsMusicOn()) Restart(TTSMusicFadeJob, FadeMixerGroup(MusicMixerGroup, MUSIC_VOLUME, volumeDb, duration));
}

void ZoAudioManager::FadeOutSceneSoundsVolume() {
    zoLog::Warn(this, "FadeOutSceneSounds");
    // A fade under way is left to finish rather than begun again.
    if (!_fadeOutSceneSoundsJob.IsRunning()) _fadeOutSceneSoundsJob = GetRoutines().Start(FadeOutSceneSounds());
}

Routine ZoAudioManager::FadeOutSceneSounds() {
    if (!std::exchange(_areSceneLevelsSaved, true)) { // A second fade would save the silence of the first.
        scene_sounds_volume = LevelOf(LoPrioritySoundsMixerGroup, LO_PRIORITY_SOUNDS_VOLUME);
        hi_priority_sounds_volume = LevelOf(HiPrioritySoundsMixerGroup, HI_PRIORITY_SOUNDS_VOLUME);
    }
    const auto fadeTo = [this](float share) {
        // Share 0 gives the level itself and share 1 gives SOUNDS_OFF_DB. Were that -80, a level
        // of -10 would be at -45 halfway.
        const auto between = [share](float level) { return level + share * (SOUNDS_OFF_DB - level); };
        SetLevel(LoPrioritySoundsMixerGroup, LO_PRIORITY_SOUNDS_VOLUME, between(scene_sounds_volume));
        SetLevel(HiPrioritySoundsMixerGroup, HI_PRIORITY_SOUNDS_VOLUME, between(hi_priority_sounds_volume));
    };
    for (float t = 0; t < SceneSoundsFadeOutTime; t += Time::UnscaledDelta()) {
        fadeTo(t / SceneSoundsFadeOutTime);
        co_yield {};
    }
    fadeTo(1);
}

void ZoAudioManager::RestoreSceneSoundsVolume() {
    // A fade still running would overwrite the restored levels in the next frame. With the flag
    // cleared, the next fade saves the levels afresh.
    GetRoutines().Stop(_fadeOutSceneSoundsJob);
    _areSceneLevelsSaved = false;
    SetLevel(LoPrioritySoundsMixerGroup, LO_PRIORITY_SOUNDS_VOLUME, scene_sounds_volume);
    SetLevel(HiPrioritySoundsMixerGroup, HI_PRIORITY_SOUNDS_VOLUME, hi_priority_sounds_volume);
}

} // namespace orvanta
