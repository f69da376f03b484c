/*
 * Keeps every playing sound on its own clock and picks the loudest for the device. Step moves
 * positions on, removes what has ended, then works out level and direction and hands the sorted
 * list to SoundDevice. The clock does not depend on voices, so an unheard sound still ends on time
 * and can come back at the right position.
 */
#include "engine/world/SoundWorld.h"

#include "engine/scene/Application.h"
#include "engine/world/AudioMixer.h"
#include "engine/world/SoundDevice.h"

namespace orvanta {

SoundWorld& SoundWorld::Get() {
    // Components may outlive every static object.
    static auto* world = new SoundWorld;
    return *world;
}

// The caller shares the sound with the list, so changes to it count from the next step.
std::shared_ptr<Sound> SoundWorld::Start(Sound sound) {
    return _sounds.emplace_back(std::make_shared<Sound>(std::move(sound)));
}

// These are just marked; the next Step removes them.
void SoundWorld::StopAllOf(const AudioSource& source) {
    for (const std::shared_ptr<Sound>& sound : _sounds) {
        if (sound->Source == &source) sound->Ended = true;
    }
}

// Erasing first avoids duplicates and moves a listener that is switched on again to the end, where
// it counts. Switching it off hands over to the one before.
void SoundWorld::SetListener(AudioListener& listener, bool on) {
    std::erase(_listeners, &listener);
    if (on) _listeners.push_back(&listener);
}

void SoundWorld::OpenDevice(bool onlySilent) {
    // Set even if opening fails, so Step does not try again each time.
    _triedDevice = true;
    _device = SoundDevice::Open(onlySilent);
    // The world itself is never destroyed, so the device needs this to be closed at exit. The
    // static registers it once, however often a device is opened.
    static const int closing = std::atexit([] { SoundWorld::Get().CloseDevice(); });
    (void)closing;
}

void SoundWorld::CloseDevice() {
    _device.reset();
}

int32_t SoundWorld::VoicesInUse() const {
    return _device ? _device->VoicesInUse() : 0;
}

void SoundWorld::Advance(Sound& sound, float seconds) {
    const AudioSource* source = sound.Source.Get();
    // A sound that never had a source is not lost and plays on by itself.
    if (!sound.Clip || sound.Source.IsLost()) { // released, or the object is gone
        sound.Ended = true;
        return;
    }
    sound.Pitch = source ? std::max(0.0f, source->Pitch()) : 1;
    // IsMain requires a source.
    sound.Loop = sound.IsMain && source->Loop();
    if (!std::exchange(sound.Fresh, false)) sound.Position += double(seconds) * sound.Pitch;
    double length = sound.Clip->Length();
    if (sound.Position < length) return;
    // With length 3, position 3.1 becomes 0.1. Moved stays unset, because the voice loops by
    // itself.
    if (sound.Loop && length > 0)
        sound.Position = std::fmod(sound.Position, length);
    else
        sound.Ended = true;
}

void SoundWorld::Listen(Sound& sound) const {
    const AudioSource* source = sound.Source.Get();
    const AudioMixerGroup* group = source ? source->Output().Get() : nullptr;
    sound.Level = sound.Volume * (source ? std::clamp(source->Volume(), 0.0f, 1.0f) : 1) * (group ? group->Gain() : 1);
    sound.Blend = source ? std::clamp(source->SpatialBlend(), 0.0f, 1.0f) : 1;
    if (sound.Blend <= 0) return;
    if (_listeners.empty()) {
        // Without a listener only the part outside space is heard: 0.75 of the level at blend
        // 0.25.
        sound.Level *= 1 - sound.Blend;
        return;
    }
    if (source) sound.Point = source->GetTransform().Position();
    const Transform& ear = _listeners.back()->GetTransform();
    sound.Place = Inverse(ear.Rotation()) * (sound.Point - ear.Position());
    // The lower bounds prevent a division by 0 and keep the clamp's limits in order.
    float near = std::max(source ? source->NearDistance() : 1, 1e-3f);
    float far = std::max(source ? source->FarDistance() : 500, near);
    // It is half as loud at twice the distance.
    float quieter = near / std::clamp(Length(sound.Place), near, far);
    // With near 1, distance 4 and blend 0.5 the level is multiplied by 0.5 + 0.5 * 0.25 = 0.625.
    // Beyond `far` it fades no further.
    sound.Level *= 1 - sound.Blend + sound.Blend * quieter;
}

void SoundWorld::Step(float seconds) {
    for (const std::shared_ptr<Sound>& sound : _sounds) {
        if (!sound->Ended) Advance(*sound, seconds);
    }
    std::erase_if(_sounds, [](const std::shared_ptr<Sound>& sound) { return sound->Ended; });
    // The device is opened only once there is a sound to play and a window.
    if (!_triedDevice && !_sounds.empty() && Application::NativeWindow()) OpenDevice(false);
    if (!_device) return;

    std::vector<std::shared_ptr<Sound>> heard;
    for (const std::shared_ptr<Sound>& sound : _sounds) {
        Listen(*sound);
        if (sound->Level > 1e-4f && sound->Pitch > 0) heard.push_back(sound);
    }
    // Stable, so equally loud sounds do not trade places, and voices, from step to step.
    std::stable_sort(heard.begin(), heard.end(), [](const auto& a, const auto& b) { return a->Level > b->Level; });
    heard.resize(std::min(heard.size(), _device->VoiceCount()));
    _device->Play(heard);
}

} // namespace orvanta
