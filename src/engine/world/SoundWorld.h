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
    Handle<AudioSource> Source; // whose settings and place it follows; none: it has its own
    bool IsMain = false;        // of its source, whose loop and pitch it follows
    float Volume = 1;           // beside the source's
    Vector3 Point;
    double Position = 0; // seconds
    bool Fresh = true;   // the first step counts no time
    bool Moved = true;   // the position was set: a voice has to jump there
    bool Ended = false;

    // As of the last step:
    float Level = 0, Pitch = 1, Blend = 0;
    bool Loop = false;
    Vector3 Place; // seen from the listener
};

class SoundWorld {
public:
    static SoundWorld& Get();
    std::shared_ptr<Sound> Start(Sound sound);
    void StopAllOf(const AudioSource& source);
    void SetListener(AudioListener& listener, bool on);
    void Step(float seconds);

    void OpenDevice(bool onlySilent); // a silent one serves tests
    void CloseDevice();
    int32_t VoicesInUse() const;

private:
    void Advance(Sound& sound, float seconds);
    void Listen(Sound& sound) const; // how loud it is, and from where
    std::vector<std::shared_ptr<Sound>> _sounds;
    std::vector<AudioListener*> _listeners; // the last one counts
    std::unique_ptr<SoundDevice> _device;
    bool _triedDevice = false;
};

} // namespace orvanta
