/*
 * Sets the music and effect volumes to 0 for a video, and afterwards has the music manager, if
 * there is one, set the volume again.
 */
#include "platform/ads/GenericRewardedVideoManager.h"

#include "core/log/zoLog.h"
#include "render/pools/MasterAudioHelper.h"
#include "visuals/audio/MusicManager.h"

namespace orvanta {

void GenericRewardedVideoManager::MuteAllSounds() {
    zoLog::Info(this, "Muting sounds");
    MasterAudioHelper::SetMusicVolume(0);
    MasterAudioHelper::SetGlobalSFXValue(0);
}

void GenericRewardedVideoManager::UnMuteAllSounds() {
    zoLog::Info(this, "Unmuting sounds");
    if (MusicManager* music = MusicManager::instance()) music->SetVolume();
}

} // namespace orvanta
