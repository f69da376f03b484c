/*
 * Switches playlists for the moments of the game and loads the first sounds. Before it switches, a
 * Start method ends the builder routine, which would otherwise change the playlist again later.
 * That routine waits for AudioBundleLoaded, which PrewarmAssets sets, and then sleeps for as long
 * as PlayBuilderPlaylist tells it. Volumes go from the stored preferences to the mixer in
 * SetVolume and back in SaveVolume.
 */
#include "visuals/audio/MusicManager.h"

#include "assets/resources/ResourcesManager.h"
#include "assets/resources/ResourcesQuality.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "engine/scene/Fields.h"
#include "engine/world/AudioClip.h"
#include "model/world/LibModel.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "platform/statistics/StatSender.h"
#include "render/pools/MasterAudioHelper.h"
#include "render/quality/QualityManager.h"
#include "visuals/audio/BattleMusicController.h"
#include "visuals/audio/BuilderMusicController.h"
#include "visuals/audio/ZoMusicClip.h"
#include "visuals/audio/ZoPlaylist.h"

namespace orvanta {

static const Registered<MusicManager> registered;
static const Registered<BattleMusicController> registeredBattle;
static const Registered<BuilderMusicController> registeredBuilder;

static void PlayOnly(MusicManager::Playlist playlist) {
    MasterAudioHelper::PlayOnlyOnePlaylist(MasterAudioConstants::AvailablePlaylistsEnumStr(playlist), true,
                                           MasterAudioHelper::FadeDurationPlaylists);
}

MusicManager::~MusicManager() = default;

// _current_builder_music is kept, so the turn goes on where it was: if builder played before a
// battle, ambience comes first afterwards.
void MusicManager::KillBuilderMusicJob() {
    GetRoutines().Stop(_builder_music_job);
    Holder::BuilderMusicController->Stop();
}

void MusicManager::StartMusic(Playlist playlist) {
    KillBuilderMusicJob();
    Holder::BattleMusicController->Stop();
    PlayOnly(playlist);
}

void MusicManager::StartBattleMusic() {
    if (PlatformHelper::IsReplayChecker) return;
    zoLog::Debug(this, "StartBattleMusic -> starting ...");
    KillBuilderMusicJob();
    PlayOnly(Playlist::battle);
    Holder::BattleMusicController->Play();
}

// Music of bases

void MusicManager::StartBuilderMusic() {
    KillBuilderMusicJob();
    Holder::BattleMusicController->Stop();
    _builder_music_job = GetRoutines().Start(BuilderMusic());
}

Routine MusicManager::BuilderMusic() {
    while (!AudioBundleLoaded) co_yield {};
    if (!Holder::LibModel->TutorialCompleted())
        MasterAudioHelper::StopAllPlaylists(true, MasterAudioHelper::FadeDurationPlaylists);
    while (true) {
        // Real time, so that a paused or slowed game does not stretch the turn.
        co_yield Step::Seconds(PlayBuilderPlaylist(), TimeKind::Real);
        co_yield {};
    }
}

// Takes the other playlist of the pair, beginning with builder, as none counts like ambience. The
// seconds it returns come from the current track: a builder clip of 60 seconds gives 60, an
// ambience clip of the same length 180, and one of 2 seconds counts as 5, so 15 for ambience.
float MusicManager::PlayBuilderPlaylist() {
    const bool isAmbience = _current_builder_music == Playlist::builder;
    _current_builder_music = isAmbience ? Playlist::ambience : Playlist::builder;
    const std::string name = MasterAudioConstants::AvailablePlaylistsEnumStr(_current_builder_music);
    const ZoPlaylist* playlist = MasterAudioHelper::GetPlaylist(name);
    // Without the playlist the next call comes after 1 second.
    if (!playlist) return TIMES_TO_WAIT_MUSIC_LOADED;
    if (playlist->TracksCount() > 0) {
        PlayOnly(_current_builder_music);
        Holder::BuilderMusicController->Play();
        // The track is read after PlayOnly, which has just switched to this playlist.
        const AudioClip* clip = playlist->CurrentTrack ? playlist->CurrentTrack->clip.Get() : nullptr;
        if (clip && clip->Length() > 0)
            return std::max(clip->Length(), MIN_SECONDS_COUNT_TO_CHANGE_PLAYLIST_IF_NOVALID_CLIP) *
                   float(isAmbience ? TIMES_TO_PLAY_AMBIENT_BEFORE_BUILDER_MUSIC : 1);
    }
    // There was no track or no usable length: going back to none makes the next try, 5 seconds
    // later, begin with builder.
    _current_builder_music = Playlist::none;
    return MIN_SECONDS_COUNT_TO_CHANGE_PLAYLIST_IF_NOVALID_CLIP;
}

// The player's volumes, and the sounds behind the loading screen

void MusicManager::SetVolume() {
    // A volume that was never stored counts as 1.
    Holder::QualityManager->SetVolumes(Holder::StoredPrefsManager->GetFloat(MUSIC_VOLUME_KEY, 1),
                                       Holder::StoredPrefsManager->GetFloat(SFX_VOLUME_KEY, 1));
}

void MusicManager::SaveVolume() {
    // Before the sound is there and while it is off, the mixer answers 0: his volumes would be lost.
    if (!MasterAudioHelper::IsSetUp() || Holder::QualityManager->IsMuted()) return;
    Holder::StoredPrefsManager->SetFloat(MUSIC_VOLUME_KEY, MasterAudioHelper::MusicVolume());
    Holder::StoredPrefsManager->SetFloat(SFX_VOLUME_KEY, MasterAudioHelper::SoundsVolume());
    Holder::StoredPrefsManager->Save();
}

std::vector<std::string> MusicManager::GetDownloadAssets() {
    if (!Holder::ResourcesQuality->Current().IsSoundsOn()) return {};
    return {"sounds_start"};
}

Task<std::vector<std::string>> MusicManager::GetPrewarmAssets() {
    std::vector<std::string> addresses;
    AssetLoad<AssetLocations> lookup = AssetCatalogue::Locations(GetDownloadAssets());
    for (const Ref<AssetLocation>& location : co_await lookup.Wait()) addresses.push_back(location->PrimaryKey);
    // Released after the keys are copied out, as the locations come from the lookup.
    lookup.Release();
    co_return addresses;
}

Task<> MusicManager::PrewarmAssets(Ref<PrewarmProgress> progress, CancellationToken cancellationToken) {
    const std::vector<std::string> labels = GetDownloadAssets();
    // With sounds off there is no label, AudioBundleLoaded is not set here, and the builder
    // routine keeps waiting without music.
    if (labels.empty()) co_return;
    co_await Holder::ResourcesManager->PrewarmLabels(labels, MapState::Builder, progress, cancellationToken);
    SetVolume();
    Holder::StatSender->SendPlaylistMasterVolume();
    Holder::StatSender->SendGlobalSfxValue();
    // Set last, so that the music of the base starts with the player's volumes already applied.
    AudioBundleLoaded = true;
}

Task<> MusicManager::PrewarmAssetsForget() {
    if (!Holder::ResourcesQuality->Current().IsSoundsOn()) return {};
    return Holder::ResourcesManager->CatalogPrewarmLabelsAsync({"sounds_main", "music"}, MapState::Builder, {}, false);
}

} // namespace orvanta
