#pragma once

#include "assets/prewarm/IPrewarmLoader.h"
#include "core/services/MonoSingleton.h"
#include "engine/base/tasks/Routine.h"
#include "render/pools/MasterAudioConstants.h"

namespace orvanta {

// Which music plays: "builder" and "ambience" in turn on bases, one playlist for each other moment. It also loads the
// first sounds behind the loading screen; the music of the base waits for them.
class MusicManager : public MonoSingleton<MusicManager>, public IPrewarmLoader {
public:
    using Playlist = MasterAudioConstants::AvailablePlaylistsEnum;
    static constexpr int32_t TIMES_TO_PLAY_AMBIENT_BEFORE_BUILDER_MUSIC = 3;
    static constexpr float MIN_SECONDS_COUNT_TO_CHANGE_PLAYLIST_IF_NOVALID_CLIP = 5, TIMES_TO_WAIT_MUSIC_LOADED = 1;
    static constexpr std::string_view MUSIC_VOLUME_KEY = "Music_Volume", SFX_VOLUME_KEY = "SFX_Volume";

    bool AudioBundleLoaded = false; // the first sounds are there

    ~MusicManager() override;
    void StartBuilderMusic();
    void StartBattleMusic();
    void StartVictoryMusic() { StartMusic(Playlist::victory); }
    void StartDefeatMusic() { StartMusic(Playlist::defeat); }
    void StartScanMusic() { StartMusic(Playlist::scan); }
    void KillBuilderMusicJob();
    void SetVolume();         // as the player has stored it
    static void SaveVolume(); // as he has set it

    std::vector<std::string> GetDownloadAssets() override;
    Task<std::vector<std::string>> GetPrewarmAssets() override;
    Task<> PrewarmAssets(Ref<PrewarmProgress> progress, CancellationToken cancellationToken) override;
    Task<> PrewarmAssetsForget() override;

private:
    void StartMusic(Playlist playlist);
    Routine BuilderMusic();
    float PlayBuilderPlaylist(); // gives the seconds until the next one

    RoutineHandle _builder_music_job;
    Playlist _current_builder_music = Playlist::none;
};

} // namespace orvanta
