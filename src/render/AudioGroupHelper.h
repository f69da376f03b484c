#pragma once

namespace orvanta {

class SoundCooldownLimiterMgr;
class ZoAudioManager;

class AudioGroupHelper { // the audio manager for code that has no services
public:
    static void DisableSounds();
    static void SetZoAudioManager(ZoAudioManager& zoAudioManager);
    static void SetSoundCooldownLimiterMgr(SoundCooldownLimiterMgr& limiter);
    static float MusicVolume(); // 0 to 1
    static void SetMusicVolume(float volume);
    static float SfxVolume();
    static void SetSfxVolume(float volume);
};

} // namespace orvanta
