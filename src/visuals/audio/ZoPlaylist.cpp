/*
 * Plays lists of music tracks through one AudioSource each and lets callers start, stop and
 * crossfade those lists by name. Play begins only when no track lacks its clip; otherwise it sets
 * the loads going and has to be called again. One routine then takes track after track from
 * GetNextTrack and sets the volume frame by frame, and a second one fades the source out after
 * Stop. Both write the same volume, so each is stopped before the other starts. The manager's
 * functions that start music do nothing while it is off.
 */
#include "visuals/audio/ZoPlaylist.h"

#include "core/settings/PlatformHelper.h"
#include "engine/base/Random.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/tasks/Time.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "engine/world/AudioClip.h"
#include "engine/world/AudioMixer.h"
#include "engine/world/AudioSource.h"
#include "visuals/audio/ZoAudioManager.h"
#include "visuals/audio/ZoMusicClip.h"

namespace orvanta {

static const Registered<ZoMusicClip> registeredClip;
static const Registered<ZoPlaylist> registered;

// A track

ZoMusicClip::~ZoMusicClip() = default;

void ZoMusicClip::LoadAsync(Callback<void()> cb) {
    if (!clip) Load(std::move(cb)).Forget();
}

Task<> ZoMusicClip::LoadAsync() {
    return clip ? Task<>() : Load({});
}

Task<> ZoMusicClip::Load(Callback<void()> cb) {
    // In the replay checker a track without a clip thus stays missing, and CheckTracks keeps Play
    // from starting.
    if (!PlatformHelper::IsReplayChecker && clipReference.KeyIsValid()) {
        AssetLoad<Handle<AudioClip>> load = clipReference.Current();
        // The load failed before, so it is tried again.
        if (load.IsDone() && !load.Result()) clipReference.Release();
        load = clipReference.Load();
        clip = co_await load.Wait();
    }
    cb();
}

void ZoMusicClip::Release() {
    // With no clip the track counts as missing again, so the next CheckTracks loads it anew.
    clip = nullptr;
    clipReference.Release();
}

// The playlist

ZoPlaylist::~ZoPlaylist() = default;

void ZoPlaylist::OnCreate() {
    _audioSource = GetComponent<AudioSource>();
}

void ZoPlaylist::OnRemoved() {
    // A fade would need further frames, and this component is going. The duration is not used
    // without a fade.
    Stop(false, 0.5f);
}

void ZoPlaylist::AddZoMusicClip(ZoMusicClip& clip) {
    _tracks.emplace_back(&clip);
}

void ZoPlaylist::AddTrack(const Handle<AudioClip>& clip, float volume, int32_t numberOfPlays) {
    SceneObject& object = SceneObject::Create(clip ? std::string_view(clip->Name()) : "Track", &GetTransform());
    auto& track = object.AddComponent<ZoMusicClip>();
    track.clip = clip;
    track.volume = volume;
    track.numberOfPlays = numberOfPlays;
    AddZoMusicClip(track);
}

float ZoPlaylist::PlaybackPosition() const {
    return _audioSource ? _audioSource->Position() : 0;
}

bool ZoPlaylist::isPlaying() const {
    return _audioSource && _audioSource->IsPlaying();
}

std::vector<Handle<ZoMusicClip>> ZoPlaylist::MissingTracks() const {
    std::vector<Handle<ZoMusicClip>> missing;
    // Handles whose track is gone are passed over, so they do not hold Play back; GetNextTrack
    // clears them out.
    for (const Handle<ZoMusicClip>& track : _tracks)
        if (track && !track->clip) missing.push_back(track);
    return missing;
}

// The answer describes the state before the loads that it starts, so even a clip that arrives at
// once gives false here.
bool ZoPlaylist::CheckTracks() {
    const std::vector<Handle<ZoMusicClip>> missing = MissingTracks();
    for (const Handle<ZoMusicClip>& track : missing) track->LoadAsync().Forget();
    return missing.empty();
}

Task<> ZoPlaylist::PrewarmTracks() {
    // The clips load one after another. A track can be destroyed during the wait for an earlier
    // one, so its handle is tested again. The list walked is a copy, and _tracks may change
    // meanwhile.
    for (const Handle<ZoMusicClip>& track : MissingTracks())
        if (track) co_await track->LoadAsync();
}

ZoMusicClip* ZoPlaylist::GetNextTrack() {
    std::erase_if(_tracks, [](const Handle<ZoMusicClip>& track) { return !track; });
    if (_tracks.empty()) return nullptr;
    const auto count = int32_t(_tracks.size());
    // A random list looks at neither the play counts nor the loop flags: it goes on until it is
    // stopped, and may pick the same track twice running.
    if (random) return _tracks[size_t(Random::Range(0, count))].Get();
    int32_t next = 0;
    if (CurrentTrack) {
        // currentPlay starts at 1 and goes up at the end of each play. With numberOfPlays 2, the
        // first end finds 1 < 2 and repeats; the second finds 2 < 2 false, and the count returns
        // to 1 for the next round. A looping track returns before it is counted.
        if (CurrentTrack->loop || CurrentTrack->currentPlay++ < CurrentTrack->numberOfPlays) return CurrentTrack.Get();
        CurrentTrack->currentPlay = 1;
        // A current track that is not in the list gives count + 1, which the lines below treat
        // like the end of the list.
        next = int32_t(std::ranges::find(_tracks, CurrentTrack) - _tracks.begin()) + 1;
    }
    if (next >= count && !loop) return nullptr;
    return _tracks[size_t(next < count ? next : 0)].Get();
}

void ZoPlaylist::Play(bool fadeIn, float fadeInDuration, float startTime) {
    // CheckTracks comes before the test for a running job, so a call during playback still loads
    // what is missing, but does not restart the music.
    if (_tracks.empty() || !_audioSource || !CheckTracks() || _playJob.IsRunning()) return;
    // Otherwise the end of that fade would silence what begins now.
    GetRoutines().Stop(_stopJob);
    // Without a current track GetNextTrack begins at the first one, unless the order is random.
    CurrentTrack = nullptr;
    _playJob = GetRoutines().Start(PlayTracks(fadeIn, fadeInDuration, startTime));
}

bool ZoPlaylist::GoesRoundByItself() const {
    // PlayTracks asks this every frame. A second track added meanwhile turns it false, and the
    // routine moves on once the elapsed time has passed the length.
    return loop && !fadeBetweenTracks && _tracks.size() == 1;
}

void ZoPlaylist::Begin(const ZoMusicClip& track, float fadeInDuration, float startTime) {
    const float length = track.clip->Length();
    // The clip must be loaded by now. A start beyond the end wraps round: 130 s into a clip of 60
    // s gives 10. Too close to the end for the fade-in, it goes back to 0: at 59 s only 1 s is
    // left, too little for a fade of 2 s.
    float start = length > 0 ? std::fmod(startTime, length) : 0;
    if (length - start < fadeInDuration) start = 0;
    // A position counts for the next start only.
    _audioSource->Stop();
    _audioSource->SetClip(track.clip);
    _audioSource->SetVolume(track.volume);
    _audioSource->SetLoop(GoesRoundByItself());
    _audioSource->SetPosition(start);
    _audioSource->Play();
}

void ZoPlaylist::SetVolumeAt(float elapsed, float volume, const Fade& fade) {
    // With volume 0.8 and an InTime of 0.5, 0.25 s gives 0.4. On the way out, with OutStart 59.5
    // and fadeDuration 0.5, 59.75 s gives 0.4 again. An InTime of 0 never enters the first branch,
    // so nothing is divided by it.
    if (fade.Allowed && fade.In && elapsed < fade.InTime)
        _audioSource->SetVolume(volume * elapsed / fade.InTime);
    else if (fade.Allowed && fadeBetweenTracks && elapsed > fade.OutStart)
        _audioSource->SetVolume(volume * (1 - std::clamp((elapsed - fade.OutStart) / fadeDuration, 0.0f, 1.0f)));
    else if (elapsed > fade.InTime && elapsed < fade.OutStart)
        _audioSource->SetVolume(volume);
}

Routine ZoPlaylist::PlayTracks(bool fadeIn, float fadeInDuration, float startTime) {
    // The caller's fade-in holds for the first track; the later ones take the playlist's own
    // settings, set at the end of each round.
    Fade fade{.In = fadeIn, .InTime = fadeIn ? fadeInDuration : fadeDuration};
    while (true) {
        CurrentTrack = GetNextTrack();
        if (!CurrentTrack || !CurrentTrack->clip) break;
        Begin(*CurrentTrack, fadeInDuration, startTime);
        const float length = CurrentTrack->clip->Length();
        fade.OutStart = length - fadeDuration;
        // The clip must be longer than two fades, or they would overlap: with 0.5 s each, longer
        // than 1 s. A shorter one keeps the volume that Begin gave it.
        fade.Allowed = length > 2 * fade.InTime;
        float elapsed = 0;
        // An empty track takes a frame as well.
        do {
            SetVolumeAt(elapsed, CurrentTrack->volume, fade);
            co_yield {};
            // The source or the track can have gone during the frame, and StopPlaylist empties
            // CurrentTrack too.
            if (!_audioSource || !CurrentTrack) co_return;
            // Unscaled time, since the music runs on when the game is slowed or paused.
            elapsed += Time::UnscaledDelta();
        } while (elapsed < length || GoesRoundByItself());
        fade.In = fadeBetweenTracks;
        fade.InTime = fadeDuration;
    }
    StopPlaylist();
}

void ZoPlaylist::Stop(bool fadeOut, float fadeOutDuration) {
    // During a fade-out the play job is already stopped, so another Stop returns here and leaves
    // that fade its own pace.
    if (!_playJob.IsRunning()) return;
    GetRoutines().Stop(_playJob);
    if (!fadeOut)
        StopPlaylist();
    else if (!_stopJob.IsRunning())
        _stopJob = GetRoutines().Start(FadeOut(fadeOutDuration));
}

Routine ZoPlaylist::FadeOut(float duration) {
    // The fade goes down from the present volume, which may be partway through a fade-in: from 0.6
    // over 2 s, it is at 0.45 after 0.5 s. A duration of 0 stops at once.
    const float start = _audioSource ? _audioSource->Volume() : 0;
    for (float time = 0; time < duration && _audioSource; time += Time::UnscaledDelta()) {
        _audioSource->SetVolume(start * (1 - time / duration));
        co_yield {};
    }
    StopPlaylist();
}

void ZoPlaylist::StopPlaylist() {
    if (_audioSource) _audioSource->Stop();
    // The play job is not stopped here, as it calls this itself at its end. After a call from
    // elsewhere, the empty CurrentTrack makes it return on its next frame.
    CurrentTrack = nullptr;
    GetRoutines().Stop(_stopJob);
}

// Playlists by name

ZoPlaylist* ZoAudioManager::GetPlaylist(std::string_view playlistName) const {
    const auto found = _playlists.find(playlistName);
    return found == _playlists.end() ? nullptr : found->second.Get();
}

void ZoAudioManager::StartPlaylist(std::string_view playlistName, bool fadeIn, float fadeInDuration, float startTime) {
    ZoPlaylist* playlist = IsMusicOn() ? GetPlaylist(playlistName) : nullptr;
    if (playlist) playlist->Play(fadeIn, fadeInDuration, startTime);
}

void ZoAudioManager::StopPlaylist(std::string_view playlistName, bool fadeOut, float fadeOutDuration) {
    // Unlike a start, a stop works with the music off as well.
    if (ZoPlaylist* playlist = GetPlaylist(playlistName)) playlist->Stop(fadeOut, fadeOutDuration);
}

void ZoAudioManager::StopAllPlaylists(bool fadeOut, float fadeDuaration) {
    for (const auto& [name, playlist] : _playlists)
        if (playlist) playlist->Stop(fadeOut, fadeDuaration);
}

void ZoAudioManager::Crossfade(std::string_view fadeOutPlaylist, std::string_view fadeInPlaylist,
                               float crossfadeDuration, float startTime) {
    Crossfade(std::vector{std::string(fadeOutPlaylist)}, std::vector{std::string(fadeInPlaylist)}, crossfadeDuration,
              startTime);
}

void ZoAudioManager::Crossfade(const std::vector<std::string>& fadeOutPlaylists,
                               const std::vector<std::string>& fadeInPlaylists, float crossfadeDuration,
                               float startTime) {
    if (!IsMusicOn()) return;
    // The stops come first: a list named on both sides begins its fade-out, then Play cancels that
    // and starts it afresh.
    for (const std::string& name : fadeOutPlaylists) StopPlaylist(name, true, crossfadeDuration);
    for (const std::string& name : fadeInPlaylists) StartPlaylist(name, true, crossfadeDuration, startTime);
}

void ZoAudioManager::PlayOnlyOnePlaylist(std::string_view playlistName, bool crossFade, float fadeDuration) {
    if (!IsMusicOn()) return;
    // If the chosen list is already playing, Play leaves it alone, so it does not jump back to its
    // beginning.
    for (const auto& [name, playlist] : _playlists) {
        if (!playlist) continue;
        if (name == playlistName)
            playlist->Play(crossFade, fadeDuration, 0);
        else
            playlist->Stop(crossFade, fadeDuration);
    }
}

void ZoAudioManager::AddTrackToPlaylist(std::string_view playlistName, const Handle<AudioClip>& clip, float volume,
                                        int32_t numberOfPlays) {
    if (ZoPlaylist* playlist = GetPlaylist(playlistName)) playlist->AddTrack(clip, volume, numberOfPlays);
}

} // namespace orvanta
