/*
 * Starts, moves and ends sounds for a component, while SoundWorld advances them in StepAll. A
 * source shares one Sound with that world for its own clip and speaks to it through flags: Ended
 * gives it up, Moved tells of a jump. One-off sounds are started without keeping hold of them.
 */
#include "engine/world/AudioSource.h"

#include "engine/base/tasks/Time.h"
#include "engine/scene/Fields.h"
#include "engine/world/AudioMixer.h"
#include "engine/world/SoundWorld.h"

namespace orvanta {

static const Registered<AudioSource> registered;
static const Registered<AudioListener> registeredListener;

AudioSource::AudioSource() = default;
AudioSource::~AudioSource() = default;

void AudioSource::SetClip(Handle<AudioClip> clip) {
    if (_clip == clip) return;
    if (_sound) _sound->Ended = true;
    _clip = clip;
    _position = 0;
}

float AudioSource::Position() const {
    return IsPlaying() ? float(_sound->Position) : _position;
}

void AudioSource::SetPosition(float seconds) {
    seconds = std::max(0.0f, seconds);
    if (IsPlaying()) {
        _sound->Position = seconds;
        _sound->Moved = true;
    } else {
        _position = seconds;
    }
}

void AudioSource::Play() {
    if (_sound) _sound->Ended = true;
    if (!_clip || !IsActiveAndEnabled()) return;
    Sound sound{_clip, this, true};
    // The stored position counts for one start only; the next Play begins at 0 unless SetPosition
    // is called again. A Play refused above leaves it untouched.
    sound.Position = std::exchange(_position, 0.0f);
    _sound = SoundWorld::Get().Start(std::move(sound));
}

void AudioSource::PlayOnce(AudioClip& clip, float volume) {
    if (IsActiveAndEnabled()) SoundWorld::Get().Start({&clip, this, false, volume});
}

void AudioSource::PlayAtPoint(AudioClip& clip, const Vector3& point, float volume) {
    SoundWorld::Get().Start({&clip, nullptr, false, volume, point});
}

void AudioSource::Stop() {
    // Sounds from PlayOnce name this source too, though _sound does not hold them, so they are
    // ended through the world.
    SoundWorld::Get().StopAllOf(*this);
    _sound.reset();
    _position = 0;
}

bool AudioSource::IsPlaying() const {
    return _sound && !_sound->Ended && _clip;
}

void AudioSource::EngineSwitched(bool on) {
    if (!on) Stop();
}

void AudioSource::StepAll() {
    SoundWorld::Get().Step(Time::UnscaledDelta());
}

AudioListener::~AudioListener() = default;

void AudioListener::EngineSwitched(bool on) {
    SoundWorld::Get().SetListener(*this, on);
}

} // namespace orvanta
