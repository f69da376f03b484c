/*
 * Makes sound clips out of Ogg and MP3 files or raw samples and answers questions about them.
 * Resource loading, background decoding and sample conversion all end in one helper that wraps
 * finished audio data in a clip object. The clip only holds a shared pointer to that data, and its
 * getters fall back to zero when there is none.
 */
#include "engine/world/AudioClip.h"

#include "engine/base/Maths.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Resources.h"
#include "engine/world/AudioData.h"

namespace orvanta {

static const Registered<AudioClip> registered;

namespace {

AudioClip* MakeClip(std::string_view name, std::shared_ptr<const AudioData> data) {
    if (!data) return nullptr;
    AudioClip& clip = NewObject<AudioClip>();
    clip.SetName(name);
    clip.SetData(std::move(data));
    return &clip;
}

Object* ReadClip(std::string_view path, BytesView file) {
    // Without a slash rfind gives npos, and adding 1 wraps to 0, so the whole path becomes the
    // name. The bytes are copied because a long sound keeps its file.
    return MakeClip(path.substr(path.rfind('/') + 1), AudioData::FromFile(Bytes(file.begin(), file.end())));
}

const bool readersAdded = [] {
    Resources::AddReader("ogg", &ReadClip);
    Resources::AddReader("mp3", &ReadClip);
    return true;
}();

} // namespace

AudioClip::AudioClip() = default;
AudioClip::~AudioClip() = default;

Task<Handle<AudioClip>> AudioClip::Decode(std::string name, Bytes file) {
    // Held through a shared pointer so that copies of the function don't copy the file and the
    // bytes can be moved out. That empties them, so the work can run only once.
    auto shared = std::make_shared<Bytes>(std::move(file));
    std::function<std::shared_ptr<const AudioData>()> work = [shared] {
        return AudioData::FromFile(std::move(*shared));
    };
    std::shared_ptr<const AudioData> data = co_await RunOnWorker<std::shared_ptr<const AudioData>>(std::move(work));
    co_return Handle<AudioClip>(MakeClip(name, std::move(data)));
}

Handle<AudioClip> AudioClip::FromSamples(std::string name, std::span<const float> samples, int32_t channels,
                                         int32_t frequency) {
    if (channels < 1 || channels > 2 || frequency <= 0) return {};
    auto data = std::make_shared<AudioData>();
    data->Channels = channels;
    data->Frequency = frequency;
    // An incomplete last frame is dropped: 5 stereo samples give 2 frames, and the loop reads 4.
    data->Frames = int64_t(samples.size()) / channels;
    for (float sample : samples.first(size_t(data->Frames) * channels)) {
        data->Samples.push_back(int16_t(Maths::RoundToInt(std::clamp(sample, -1.0f, 1.0f) * 32767)));
    }
    return MakeClip(name, std::move(data));
}

float AudioClip::Length() const {
    return _data ? float(_data->Seconds()) : 0;
}
int32_t AudioClip::Samples() const {
    return _data ? int32_t(_data->Frames) : 0;
}
int32_t AudioClip::Channels() const {
    return _data ? _data->Channels : 0;
}
int32_t AudioClip::Frequency() const {
    return _data ? _data->Frequency : 0;
}

std::string_view AudioClip::LoadType() const {
    return _data && _data->Samples.empty() ? "Streaming" : "DecompressOnLoad";
}

std::string_view AudioClip::LoadState() const {
    return _data ? "Loaded" : "Unloaded";
}

int64_t AudioClip::SizeInMemory() const {
    if (!_data) return Object::SizeInMemory();
    return Object::SizeInMemory() + int64_t(_data->Samples.size() * sizeof(int16_t) + _data->File.size());
}

void AudioClip::OnUnload() {
    // Gives up only this clip's share; whoever still holds the data keeps it alive.
    _data.reset();
}

} // namespace orvanta
