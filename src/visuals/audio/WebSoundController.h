#pragma once

namespace orvanta {

class WebSoundController { // the one sound switch of the web page's settings, kept in the stored volumes
public:
    static bool SoundOn();
    static void SetSoundOn(bool value); // back on: as loud as before
    static void SetPlaylistMasterVolume(float volume);
    static void SetGlobalSFXVolume(float volume);

private:
    struct Volumes {
        float Music = 1, Effects = 1;
    };
    static Volumes Current();
    static void SaveSoundSettingsToPlayerPrefsIfNotSaved();
    static Volumes ReadSoundSettingsFromPlayerPrefs();
    static void CheckMasterAudioVolume(const Volumes& volumes);
    static void RememberSoundSettingsBeforeSwitchOff(bool value);
    static void SaveSoundSettings();

    inline static float _beforeSwitchOffPlaylistVolume = 1, _beforeSwitchOffEffectsVolume = 1;
};

} // namespace orvanta
