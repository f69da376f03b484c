#pragma once
// A recorded sound. Short ones lie decoded in memory, long ones stay compressed and are decoded while they play.
#include "engine/base/Bytes.h"
#include "engine/base/Ref.h"
#include "engine/base/tasks/Task.h"
#include "engine/scene/Object.h"

namespace orvanta {

struct AudioData;

class AudioClip : public Object {
public:
    AudioClip();
    ~AudioClip() override;

    static Task<Handle<AudioClip>> Decode(std::string name, Bytes file); // MP3, Ogg Vorbis; none when unreadable
    static Handle<AudioClip> FromSamples(std::string name, std::span<const float> samples, int32_t channels,
                                         int32_t frequency);
    float Length() const;    // seconds
    int32_t Samples() const; // of one channel
    int32_t Channels() const;
    int32_t Frequency() const;
    std::string_view LoadType() const;
    std::string_view LoadState() const;
    int64_t SizeInMemory() const override;

    const std::shared_ptr<const AudioData>& Data() const { return _data; } // for this folder
    void SetData(std::shared_ptr<const AudioData> data) { _data = std::move(data); }

protected:
    void OnUnload() override;

private:
    BOOST_DESCRIBE_CLASS(AudioClip, (Object), (), (), ())
    std::shared_ptr<const AudioData> _data;
};

} // namespace orvanta
