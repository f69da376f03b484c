#pragma once
// All sounds that play, and the device that lets the loudest of them be heard.
#include "engine/base/Maths.h"
#include "engine/base/Ref.h"
#include "engine/scene/Transform.h"
#include "engine/world/AudioClip.h"
#include "engine/world/AudioSource.h"

namespace orvanta {

class SoundDevice;

struct Sound {
    Handle<AudioClip> Clip;
    // The sound follows its settings and place. Without a source it has its own.
    Handle<AudioSource> Source;
    // Is set for the main sound of its source, whose loop and pitch it follows.
    bool IsMain = false;
    float Volume = 1;
    Vector3 Point;
    // Counts seconds.
    double Position = 0;
    // The first step counts no time.
    bool Fresh = true;
    // The position was set, and a voice has to jump there.
    bool Moved = true;
    bool Ended = false;

    // As of the last step:
    float Level = 0, Pitch = 1, Blend = 0;
    bool Loop = false;
    // Is seen from the listener.
    Vector3 Place;
};

class SoundWorld {
public:
    static SoundWorld& Get();
    std::shared_ptr<Sound> Start(Sound sound);
    void StopAllOf(const AudioSource& source);
    void SetListener(AudioListener& listener, bool on);
    void Step(float seconds);

    // A silent one serves tests.
    void OpenDevice(bool onlySilent);
    void CloseDevice();
    int32_t VoicesInUse() const;

private:
    void Advance(Sound& sound, float seconds);
    void Listen(Sound& sound) const;
    std::vector<std::shared_ptr<Sound>> _sounds;
    // The last one counts.
    std::vector<AudioListener*> _listeners;
    std::unique_ptr<SoundDevice> _device;
    bool _triedDevice = false;
};

} // namespace orvanta
