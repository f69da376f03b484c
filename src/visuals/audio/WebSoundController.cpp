/*
 * Turns the two volumes, music and effects, into a single switch. On means that at least one
 * stored volume is above 0. SoundOn carries the stored values to the mixer, while SetSoundOn
 * changes the mixer and then stores what it reads there. The volumes to return to live in static
 * fields, which begin at 1 and last only as long as the program.
 */
#include "visuals/audio/WebSoundController.h"

#include "core/services/StaticDependenciesHolder.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "render/pools/MasterAudioHelper.h"
#include "visuals/audio/MusicManager.h"

namespace orvanta {

static PlayerPrefsManager& Prefs() {
    return *StaticDependenciesHolder::StoredPrefsManager;
}
static constexpr std::string_view musicKey = MusicManager::MUSIC_VOLUME_KEY, effectsKey = MusicManager::SFX_VOLUME_KEY;

WebSoundController::Volumes WebSoundController::Current() {
    return {MasterAudioHelper::MusicVolume(), MasterAudioHelper::SoundsVolume()};
}

// Not a pure question: it fills in missing preferences and may change the mixer.
bool WebSoundController::SoundOn() {
    SaveSoundSettingsToPlayerPrefsIfNotSaved();
    const Volumes stored = ReadSoundSettingsFromPlayerPrefs();
    CheckMasterAudioVolume(stored);
    return stored.Music > 0 || stored.Effects > 0;
}

void WebSoundController::SetSoundOn(bool value) {
    // The volumes must be remembered before the next step sets them to 0.
    RememberSoundSettingsBeforeSwitchOff(value);
    CheckMasterAudioVolume(value ? Volumes{_beforeSwitchOffPlaylistVolume, _beforeSwitchOffEffectsVolume}
                                 : Volumes{0, 0});
    SaveSoundSettings();
}

void WebSoundController::SaveSoundSettingsToPlayerPrefsIfNotSaved() {
    const Volumes now = Current();
    // Each key is tested alone, so a volume already stored is not overwritten.
    if (!Prefs().HasKey(musicKey)) Prefs().SetFloat(musicKey, now.Music);
    if (!Prefs().HasKey(effectsKey)) Prefs().SetFloat(effectsKey, now.Effects);
}

WebSoundController::Volumes WebSoundController::ReadSoundSettingsFromPlayerPrefs() {
    const Volumes now = Current();
    return {Prefs().GetFloat(musicKey, now.Music), Prefs().GetFloat(effectsKey, now.Effects)};
}

void WebSoundController::CheckMasterAudioVolume(const Volumes& volumes) {
    const Volumes now = Current();
    if (volumes.Music != now.Music) SetPlaylistMasterVolume(volumes.Music);
    if (volumes.Effects != now.Effects) SetGlobalSFXVolume(volumes.Effects);
}

void WebSoundController::RememberSoundSettingsBeforeSwitchOff(bool value) {
    if (value) return;
    const Volumes now = Current();
    // Silence is remembered as 1 and 1, so that switching on is heard; with music at 0.3 and
    // effects at 0, both are kept as they are.
    const bool wasSilent = now.Music == 0 && now.Effects == 0;
    _beforeSwitchOffPlaylistVolume = wasSilent ? 1 : now.Music;
    _beforeSwitchOffEffectsVolume = wasSilent ? 1 : now.Effects;
}

void WebSoundController::SaveSoundSettings() {
    const Volumes now = Current();
    Prefs().SetFloat(musicKey, now.Music);
    Prefs().SetFloat(effectsKey, now.Effects);
}

void WebSoundController::SetPlaylistMasterVolume(float volume) {
    MasterAudioHelper::SetMusicVolume(volume);
}

void WebSoundController::SetGlobalSFXVolume(float volume) {
    MasterAudioHelper::SetGlobalSFXValue(volume);
}

} // namespace orvanta
