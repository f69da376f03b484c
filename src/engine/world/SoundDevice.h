#pragma once
// The sound library: included by SoundDevice.cpp and SoundWorld.cpp alone.
#include "engine/world/AudioData.h"
#include "engine/world/SoundWorld.h"

#include <al.h>
#include <alc.h>

namespace orvanta {

// Plays what SoundWorld asks for. A sound holds a voice only while it is among the loudest.
class SoundDevice {
public:
    static std::unique_ptr<SoundDevice> Open(bool onlySilent); // none when there is no device
    ~SoundDevice();
    void Play(std::span<const std::shared_ptr<Sound>> loudest); // the others fall silent
    size_t VoiceCount() const { return _voices.size(); }
    int32_t VoicesInUse() const;

private:
    struct Voice {
        ALuint Source = 0;
        std::shared_ptr<Sound> Playing;
        std::shared_ptr<const AudioData> Data;
        bool Mono = false;
        std::unique_ptr<AudioDecoder> Decoder; // of a long clip, with its few buffers
        std::vector<ALuint> Buffers;
    };
    struct Decoded { // buffers of short clips, kept while the clip lives
        std::weak_ptr<const AudioData> Data;
        ALuint Stereo = 0, Mono = 0;
    };

    SoundDevice(ALCdevice* device, ALCcontext* context);
    void Begin(Voice& voice, const std::shared_ptr<Sound>& sound);
    void Follow(Voice& voice);
    void Feed(Voice& voice);
    bool FillBuffer(Voice& voice, ALuint buffer);
    void End(Voice& voice);
    ALuint BufferOf(const std::shared_ptr<const AudioData>& data, bool mono);
    void ForgetUnused();

    ALCdevice* _device;
    ALCcontext* _context;
    std::vector<Voice> _voices;
    std::unordered_map<const AudioData*, Decoded> _decoded;
};

} // namespace orvanta
