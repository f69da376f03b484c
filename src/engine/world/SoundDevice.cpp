/*
 * Plays the chosen sounds through OpenAL on a fixed pool of sources, one per voice. Each call of
 * Play ends the voices whose sound was dropped, starts or restarts those that need it, and updates
 * level, pitch and direction of the rest. Clips with samples in memory use one whole buffer,
 * shared through _decoded; the others are decoded piece by piece into a small queue that Feed
 * refills. A stream therefore depends on Play being called again before its queue runs out.
 */
#include "engine/world/SoundDevice.h"

#include <dlfcn.h>

namespace orvanta {

namespace {

constexpr size_t mostVoices = 64;
// Four buffers of 12000 frames hold one second at 48000 Hz; a longer gap between calls of Play
// lets a stream run dry.
constexpr size_t streamBuffers = 4;
constexpr int32_t streamFrames = 12000; // a buffer is about a quarter of a second

// The library places only sounds of one channel in space.
std::vector<int16_t> MixedDown(std::span<const int16_t> stereo) {
    std::vector<int16_t> mono(stereo.size() / 2);
    // The sum is taken in 32 bits: 30000 and 30000 would overflow 16 bits before the division.
    for (size_t i = 0; i < mono.size(); ++i) mono[i] = int16_t((int32_t(stereo[2 * i]) + stereo[2 * i + 1]) / 2);
    return mono;
}

void Upload(ALuint buffer, std::span<const int16_t> samples, int32_t channels, int32_t frequency, bool mono) {
    // Declared out here because `samples` may point into it until alBufferData has copied the
    // data.
    std::vector<int16_t> mixed;
    if (mono && channels == 2) {
        mixed = MixedDown(samples);
        samples = mixed;
        channels = 1;
    }
    alBufferData(buffer, channels == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16, samples.data(),
                 ALsizei(samples.size_bytes()), frequency);
}

void IgnoreError(const char*, int, const char*, int, const char*, ...) {}

// Without a sound card the libraries would fill the terminal. The game is then silent, and that says enough.
void HushLibraries() {
    // A level already set in the environment is kept.
    setenv("ALSOFT_LOGLEVEL", "0", /*replace=*/0);
    using Handler = void (*)(const char*, int, const char*, int, const char*, ...);
    // Looked up at run time, so a system without this library simply skips the handler. It is not
    // closed again, as the handler has to stay in place.
    void* alsa = dlopen("libasound.so.2", RTLD_LAZY);
    if (auto* set = reinterpret_cast<int (*)(Handler)>(alsa ? dlsym(alsa, "snd_lib_error_set_handler") : nullptr))
        set(IgnoreError);
}

} // namespace

std::unique_ptr<SoundDevice> SoundDevice::Open(bool onlySilent) {
    HushLibraries();
    // This must be set before the device is opened, for the library picks its driver then.
    if (onlySilent) setenv("ALSOFT_DRIVERS", "null", 1);
    ALCdevice* device = alcOpenDevice(nullptr);
    if (!device) return nullptr;
    ALCcontext* context = alcCreateContext(device, nullptr);
    if (!context || !alcMakeContextCurrent(context)) {
        if (context) alcDestroyContext(context);
        alcCloseDevice(device);
        return nullptr;
    }
    return std::unique_ptr<SoundDevice>(new SoundDevice(device, context));
}

SoundDevice::SoundDevice(ALCdevice* device, ALCcontext* context) : _device(device), _context(context) {
    // Levels are worked out where the loudest sounds are chosen.
    alDistanceModel(AL_NONE);
    // The library may offer fewer sources than asked for. The pool then stays smaller, and
    // VoiceCount tells callers how many there are.
    while (_voices.size() < mostVoices) {
        ALuint source = 0;
        alGenSources(1, &source);
        if (alGetError() != AL_NO_ERROR) break;
        // Positions count from the listener, since SoundWorld has already turned them into its
        // axes.
        alSourcei(source, AL_SOURCE_RELATIVE, AL_TRUE);
        _voices.emplace_back().Source = source;
    }
}

// Voices end first, because OpenAL refuses to delete a buffer that a source still holds. A name of
// 0, for a variant never made, is ignored. The context must no longer be current when it is
// destroyed.
SoundDevice::~SoundDevice() {
    for (Voice& voice : _voices) {
        End(voice);
        alDeleteSources(1, &voice.Source);
    }
    for (auto& [data, decoded] : _decoded) {
        alDeleteBuffers(1, &decoded.Stereo);
        alDeleteBuffers(1, &decoded.Mono);
    }
    alcMakeContextCurrent(nullptr);
    alcDestroyContext(_context);
    alcCloseDevice(_device);
}

int32_t SoundDevice::VoicesInUse() const {
    return int32_t(std::count_if(_voices.begin(), _voices.end(), [](const Voice& voice) { return !!voice.Playing; }));
}

// Dropped sounds end first, so their voices are free for the newcomers. A sound that keeps its
// place keeps its voice and plays on without a break.
void SoundDevice::Play(std::span<const std::shared_ptr<Sound>> loudest) {
    for (Voice& voice : _voices) {
        if (voice.Playing && std::find(loudest.begin(), loudest.end(), voice.Playing) == loudest.end()) End(voice);
    }
    ForgetUnused();
    for (const std::shared_ptr<Sound>& sound : loudest) {
        auto free = _voices.end();
        auto voice =
            std::find_if(_voices.begin(), _voices.end(), [&](const Voice& one) { return one.Playing == sound; });
        if (voice == _voices.end()) {
            free = std::find_if(_voices.begin(), _voices.end(), [](const Voice& one) { return !one.Playing; });
            if (free == _voices.end()) return;
            voice = free;
            sound->Moved = true;
        }
        // Crossing a blend of 0 needs the other variant of the samples, mono or as they are, so
        // the voice starts again at the current position.
        if (voice->Playing && voice->Mono != (sound->Blend > 0)) sound->Moved = true;
        if (std::exchange(sound->Moved, false)) {
            End(*voice);
            Begin(*voice, sound);
        }
        Follow(*voice);
    }
}

// Playing is set even if there is nothing to play, so the voice counts as taken and the sound is
// not begun anew on each call.
void SoundDevice::Begin(Voice& voice, const std::shared_ptr<Sound>& sound) {
    voice.Playing = sound;
    voice.Data = sound->Clip ? sound->Clip->Data() : nullptr;
    voice.Mono = sound->Blend > 0;
    if (!voice.Data) return;
    if (!voice.Data->Samples.empty()) {
        alSourcei(voice.Source, AL_BUFFER, ALint(BufferOf(voice.Data, voice.Mono)));
        alSourcef(voice.Source, AL_SEC_OFFSET, float(sound->Position));
    } else {
        voice.Decoder = AudioDecoder::Open(voice.Data->File);
        if (!voice.Decoder) return;
        // Seconds become frames: 2.5 s at 44100 Hz is frame 110250.
        voice.Decoder->Seek(int64_t(sound->Position * voice.Data->Frequency));
        voice.Buffers.resize(streamBuffers);
        alGenBuffers(streamBuffers, voice.Buffers.data());
        for (ALuint buffer : voice.Buffers) {
            // Near the end of a clip some buffers stay empty and out of the queue. They remain in
            // Buffers, so End deletes them too.
            if (FillBuffer(voice, buffer)) alSourceQueueBuffers(voice.Source, 1, &buffer);
        }
    }
    // Level and direction have to be right before the first sample is heard.
    Follow(voice);
    alSourcePlay(voice.Source);
}

void SoundDevice::Follow(Voice& voice) {
    const Sound& sound = *voice.Playing;
    alSourcef(voice.Source, AL_GAIN, std::min(sound.Level, 8.0f));
    // The library's own limit is 1 by default and would cut louder levels.
    alSourcef(voice.Source, AL_MAX_GAIN, 8);
    alSourcef(voice.Source, AL_PITCH, std::max(sound.Pitch, 0.01f));
    // The library looks along -z; a sound half in space stands nearer to the middle.
    Vector3 way = Normalized(sound.Place) * sound.Blend + Vector3{0, 0, 1} * (1 - sound.Blend);
    // Only the direction matters, as the distance model is off. A sound at (1, 0, 0) with blend
    // 0.5 ends up at (0.5, 0, -0.5).
    alSource3f(voice.Source, AL_POSITION, way.x, way.y, -way.z);
    if (voice.Decoder)
        Feed(voice);
    else
        alSourcei(voice.Source, AL_LOOPING, sound.Loop ? AL_TRUE : AL_FALSE);
}

// Played buffers are taken off the queue, refilled and put at its end. Once a stream that does not
// loop has no more data they stay off, so the queue empties and is not restarted.
void SoundDevice::Feed(Voice& voice) {
    ALint done = 0, state = 0, queued = 0;
    alGetSourcei(voice.Source, AL_BUFFERS_PROCESSED, &done);
    for (; done > 0; --done) {
        ALuint buffer = 0;
        alSourceUnqueueBuffers(voice.Source, 1, &buffer);
        if (FillBuffer(voice, buffer)) alSourceQueueBuffers(voice.Source, 1, &buffer);
    }
    alGetSourcei(voice.Source, AL_SOURCE_STATE, &state);
    alGetSourcei(voice.Source, AL_BUFFERS_QUEUED, &queued);
    // A long frame let it run dry.
    if (state == AL_STOPPED && queued > 0) alSourcePlay(voice.Source);
}

// Gives false when there is nothing left to play. `count` is in single samples across all
// channels, not frames. A looping clip starts over only after a read of 0, and just once, so an
// empty file cannot hang here.
bool SoundDevice::FillBuffer(Voice& voice, ALuint buffer) {
    std::vector<int16_t> samples(size_t(streamFrames) * voice.Data->Channels);
    int32_t count = voice.Decoder->Read(samples);
    if (count == 0 && voice.Playing->Loop) {
        voice.Decoder->Seek(0);
        count = voice.Decoder->Read(samples);
    }
    if (count == 0) return false;
    Upload(buffer, std::span(samples).first(size_t(count)), voice.Data->Channels, voice.Data->Frequency, voice.Mono);
    return true;
}

// The order matters: a source has to stop before it lets go of its buffers, and only then can they
// be deleted. Dropping Data last lets ForgetUnused notice a clip that nobody else holds.
void SoundDevice::End(Voice& voice) {
    if (!voice.Playing) return;
    alSourceStop(voice.Source);
    alSourcei(voice.Source, AL_BUFFER, 0);
    // A stopped one would report its next buffers as played before it has begun.
    alSourceRewind(voice.Source);
    if (!voice.Buffers.empty()) alDeleteBuffers(ALsizei(voice.Buffers.size()), voice.Buffers.data());
    voice.Buffers.clear();
    voice.Decoder.reset();
    voice.Data.reset();
    voice.Playing.reset();
}

// Made on first use and shared by all voices of the clip. One-channel data uses the Stereo slot in
// both cases, as it needs no mixing.
ALuint SoundDevice::BufferOf(const std::shared_ptr<const AudioData>& data, bool mono) {
    Decoded& decoded = _decoded[data.get()];
    decoded.Data = data;
    ALuint& buffer = mono && data->Channels == 2 ? decoded.Mono : decoded.Stereo;
    if (buffer == 0) {
        alGenBuffers(1, &buffer);
        Upload(buffer, data->Samples, data->Channels, data->Frequency, mono);
    }
    return buffer;
}

// A voice holds its Data while it plays, so no source uses the buffers of an expired entry.
// Entries go by address, which later data may take over, hence the cleanup before new voices
// begin.
void SoundDevice::ForgetUnused() {
    for (auto entry = _decoded.begin(); entry != _decoded.end();) {
        Decoded& decoded = entry->second;
        if (!decoded.Data.expired()) {
            ++entry;
            continue;
        }
        if (decoded.Stereo) alDeleteBuffers(1, &decoded.Stereo);
        if (decoded.Mono) alDeleteBuffers(1, &decoded.Mono);
        entry = _decoded.erase(entry);
    }
}

} // namespace orvanta
