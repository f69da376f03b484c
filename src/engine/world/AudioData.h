#pragma once
// Decoded or compressed sound behind AudioClip: the decoding libraries stay in its source.
#include "engine/base/Bytes.h"

namespace orvanta {

class AudioDecoder { // 16-bit samples out of an MP3 or Ogg Vorbis file
public:
    virtual ~AudioDecoder() = default;
    virtual int32_t Read(std::span<int16_t> into) = 0; // samples of all channels; 0 at the end or when it is broken
    virtual void Seek(int64_t frame) = 0;

    // None when the file is neither. The bytes must live as long as the decoder.
    static std::unique_ptr<AudioDecoder> Open(BytesView file);

    int32_t Channels = 0, Frequency = 0;
    int64_t Frames = 0; // samples of one channel
};

struct AudioData {
    int32_t Channels = 0, Frequency = 0;
    int64_t Frames = 0;
    std::vector<int16_t> Samples; // of a short sound
    Bytes File;                   // of a long one, which is decoded while it plays

    double Seconds() const { return Frequency > 0 ? double(Frames) / Frequency : 0; }
    static std::shared_ptr<const AudioData> FromFile(Bytes file); // none when unreadable; any thread
};

} // namespace orvanta
