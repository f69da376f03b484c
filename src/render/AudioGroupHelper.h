#pragma once

#include "engine/base/Event.h"
namespace orvanta {

class SoundCooldownLimiterMgr;
class ZoAudioManager;

class AudioGroupHelper { // the audio manager for code that has no services
public:
    inline static Event<const std::string&> PlaySoundEvent; // a sound at a place begins
    static void DisableSounds();
    static void SetZoAudioManager(ZoAudioManager& zoAudioManager);
    static void SetSoundCooldownLimiterMgr(SoundCooldownLimiterMgr& limiter);
    static float MusicVolume(); // 0 to 1
    static void SetMusicVolume(float volume);
    static float SfxVolume();
    static void SetSfxVolume(float volume);
};

} // namespace orvanta
