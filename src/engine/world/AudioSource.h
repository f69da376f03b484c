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
    void SetVolume(float volume) { _volume = volume; } // 0..1
    float Pitch() const { return _pitch; }
    void SetPitch(float pitch) { _pitch = pitch; } // 1 = as recorded
    bool Loop() const { return _loop; }
    void SetLoop(bool loop) { _loop = loop; }
    float Position() const;
    void SetPosition(float seconds);
    float SpatialBlend() const { return _spatialBlend; }
    void SetSpatialBlend(float share) { _spatialBlend = share; } // 0 flat, 1 in space
    Handle<AudioMixerGroup> Output() const { return _output; }
    void SetOutput(Handle<AudioMixerGroup> group) { _output = group; }
    float NearDistance() const { return _nearDistance; } // full level up to here
    void SetNearDistance(float distance) { _nearDistance = distance; }
    float FarDistance() const { return _farDistance; } // no quieter beyond
    void SetFarDistance(float distance) { _farDistance = distance; }

    void Play();
    void PlayOnce(AudioClip& clip, float volume = 1); // beside its own clip
    void Stop();
    bool IsPlaying() const;
    static void PlayAtPoint(AudioClip& clip, const Vector3& point, float volume = 1);

    void EngineSwitched(bool on) override;
    static void StepAll(); // MotionSteps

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
    float _position = 0;           // where the next Play starts
    std::shared_ptr<Sound> _sound; // what it plays now
};

class AudioListener : public Component { // one in the program, where its transform is
public:
    ~AudioListener() override;
    void EngineSwitched(bool on) override;

private:
    BOOST_DESCRIBE_CLASS(AudioListener, (Component), (), (), ())
};

} // namespace orvanta
