#pragma once

#include "engine/base/tasks/Routine.h"
#include "engine/scene/Component.h"

namespace orvanta {

class AudioClip;
class AudioSource;
class ZoMusicClip;

// Pieces of music, one after the other, through the AudioSource beside it. Its object's name is the playlist's name.
class ZoPlaylist : public Component {
public:
    ~ZoPlaylist() override;
    void OnCreate() override;
    void OnRemoved() override;

    bool random = false;
    bool fadeBetweenTracks = true;
    float fadeDuration = 0.5f; // between tracks
    bool loop = false;         // from the start again after the last track
    Handle<ZoMusicClip> CurrentTrack;

    void AddZoMusicClip(ZoMusicClip& clip);
    void AddTrack(const Handle<AudioClip>& clip, float volume, int32_t numberOfPlays);
    int32_t TracksCount() const { return int32_t(_tracks.size()); }
    float PlaybackPosition() const; // seconds
    bool isPlaying() const;

    void Play(bool fadeIn, float fadeInDuration, float startTime); // silent until all its tracks are loaded
    void Stop(bool fadeOut, float fadeOutDuration);
    void StopPlaylist();
    ZoMusicClip* GetNextTrack();
    bool CheckTracks(); // whether all are loaded; starts to load what is not
    Task<> PrewarmTracks();

private:
    struct Fade { // of one track
        bool Allowed = false, In = false;
        float InTime = 0, OutStart = 0;
    };
    std::vector<Handle<ZoMusicClip>> MissingTracks() const;
    Routine PlayTracks(bool fadeIn, float fadeInDuration, float startTime);
    bool GoesRoundByItself() const; // To stop and begin the same piece would leave a gap.
    void Begin(const ZoMusicClip& track, float fadeInDuration, float startTime);
    void SetVolumeAt(float elapsed, float volume, const Fade& fade);
    Routine FadeOut(float duration);

    std::vector<Handle<ZoMusicClip>> _tracks;
    Handle<AudioSource> _audioSource;
    RoutineHandle _playJob, _stopJob;
    BOOST_DESCRIBE_CLASS(ZoPlaylist, (Component), (random, fadeBetweenTracks, fadeDuration, loop), (), ())
};

} // namespace orvanta
