#pragma once
// Decoded or compressed sound behind AudioClip: the decoding libraries stay in its source.
#include "engine/base/Bytes.h"

namespace orvanta {

// Gives 16-bit samples out of an MP3 or Ogg Vorbis file.
class AudioDecoder {
public:
    virtual ~AudioDecoder() = default;
    // Counts the samples of all channels, and gives 0 at the end or when the file is broken.
    virtual int32_t Read(std::span<int16_t> into) = 0;
    virtual void Seek(int64_t frame) = 0;

    // None when the file is neither. The bytes must live as long as the decoder.
    static std::unique_ptr<AudioDecoder> Open(BytesView file);

    int32_t Channels = 0, Frequency = 0;
    // Counts the samples of one channel.
    int64_t Frames = 0;
};

struct AudioData {
    int32_t Channels = 0, Frequency = 0;
    int64_t Frames = 0;
    // Holds short sounds, and is empty when the file is decoded while it plays.
    std::vector<int16_t> Samples;
    Bytes File;

    double Seconds() const { return Frequency > 0 ? double(Frames) / Frequency : 0; }
    // Gives none when the file is unreadable. Any thread may call it.
    static std::shared_ptr<const AudioData> FromFile(Bytes file);
};

} // namespace orvanta
