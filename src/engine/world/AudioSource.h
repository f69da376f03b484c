#pragma once
// A place that sounds. Time and end of a sound count on the unscaled clock, not on what a device reports.
#include "engine/base/Maths.h"
#include "engine/base/Ref.h"
#include "engine/scene/Component.h"

namespace orvanta {

class AudioClip;
class AudioMixerGroup;
struct Sound;

class AudioSource : public Component {
public:
    AudioSource();
    ~AudioSource() override;

    Handle<AudioClip> Clip() const { return _clip; }
    void SetClip(Handle<AudioClip> clip);
    float Volume() const { return _volume; }
    // Takes 0 to 1.
    void SetVolume(float volume) { _volume = volume; }
    float Pitch() const { return _pitch; }
    // At 1 it sounds as recorded.
    void SetPitch(float pitch) { _pitch = pitch; }
    bool Loop() const { return _loop; }
    void SetLoop(bool loop) { _loop = loop; }
    float Position() const;
    void SetPosition(float seconds);
    float SpatialBlend() const { return _spatialBlend; }
    // At 0 it is flat, and at 1 in space.
    void SetSpatialBlend(float share) { _spatialBlend = share; }
    Handle<AudioMixerGroup> Output() const { return _output; }
    void SetOutput(Handle<AudioMixerGroup> group) { _output = group; }
    // The sound has its full level up to here.
    float NearDistance() const { return _nearDistance; }
    void SetNearDistance(float distance) { _nearDistance = distance; }
    // The sound gets no quieter beyond.
    float FarDistance() const { return _farDistance; }
    void SetFarDistance(float distance) { _farDistance = distance; }

    void Play();
    // Plays it beside its own clip.
    void PlayOnce(AudioClip& clip, float volume = 1);
    void Stop();
    bool IsPlaying() const;
    static void PlayAtPoint(AudioClip& clip, const Vector3& point, float volume = 1);

    void EngineSwitched(bool on) override;
    static void StepAll();

private:
    BOOST_DESCRIBE_CLASS(AudioSource, (Component),
                         (Clip, SetClip, Volume, SetVolume, Pitch, SetPitch, Loop, SetLoop, SpatialBlend,
                          SetSpatialBlend, Output, SetOutput, NearDistance, SetNearDistance, FarDistance,
                          SetFarDistance),
                         (), ())
    Handle<AudioClip> _clip;
    Handle<AudioMixerGroup> _output;
    float _volume = 1, _pitch = 1, _spatialBlend = 0, _nearDistance = 1, _farDistance = 500;
    bool _loop = false;
    float _position = 0;
    std::shared_ptr<Sound> _sound;
};

// There is one in the program, and it hears from where its transform is.
class AudioListener : public Component {
public:
    ~AudioListener() override;
    void EngineSwitched(bool on) override;

private:
    BOOST_DESCRIBE_CLASS(AudioListener, (Component), (), (), ())
};

} // namespace orvanta
