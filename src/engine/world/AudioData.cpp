/*
 * Turns Ogg Vorbis and MP3 files in memory into 16-bit samples. Both decoders pull their bytes
 * through a small in-memory reader that is handed to the library as callbacks, and both report a
 * failed start by leaving their format fields at zero, which the opening function turns into no
 * decoder. Loading uses such a decoder to learn the length, then either decodes a short sound at
 * once or keeps the compressed bytes of a long one.
 */
#include "engine/world/AudioData.h"

#include <mpg123.h>
#include <vorbis/vorbisfile.h>

namespace orvanta {

namespace {

constexpr double longestDecoded = 10; // seconds; what is longer stays compressed

class Reader { // a file in memory, as the decoding libraries want to read it
public:
    explicit Reader(BytesView data) : _data(data) {}
    size_t Read(void* into, size_t count) {
        // The place never passes the end, so this difference can't wrap below zero; at the end the
        // count becomes 0.
        count = std::min(count, _data.size() - _place);
        if (count > 0) std::memcpy(into, _data.data() + _place, count);
        _place += count;
        return count;
    }
    int64_t Seek(int64_t offset, int from) {
        int64_t start = from == SEEK_SET ? 0 : from == SEEK_CUR ? int64_t(_place) : int64_t(_data.size());
        // The place right behind the last byte is allowed, as libraries seek there to learn the
        // size. A refused seek leaves the place as it was.
        if (start + offset < 0 || start + offset > int64_t(_data.size())) return -1;
        return int64_t(_place = size_t(start + offset));
    }
    int64_t Place() const { return int64_t(_place); }

private:
    BytesView _data;
    size_t _place = 0;
};

class VorbisDecoder final : public AudioDecoder {
public:
    explicit VorbisDecoder(BytesView file) : _reader(file) {
        ov_callbacks callbacks{[](void* into, size_t size, size_t count, void* reader) {
                                   // Like fread, this returns whole items and not bytes; the check
                                   // avoids a division by zero.
                                   return size ? static_cast<Reader*>(reader)->Read(into, size * count) / size : 0;
                               },
                               [](void* reader, ogg_int64_t offset, int from) {
                                   return static_cast<Reader*>(reader)->Seek(offset, from) < 0 ? -1 : 0;
                               },
                               nullptr, [](void* reader) { return long(static_cast<Reader*>(reader)->Place()); }};
        // The library keeps the address of the reader member, so the decoder must stay where it
        // was built.
        _open = ov_open_callbacks(&_reader, &_file, nullptr, 0, callbacks) == 0;
        if (!_open) return;
        const vorbis_info* info = ov_info(&_file, -1);
        Channels = info->channels;
        Frequency = int32_t(info->rate);
        Frames = std::max<int64_t>(0, ov_pcm_total(&_file, -1));
    }
    ~VorbisDecoder() override {
        if (_open) ov_clear(&_file);
    }
    int32_t Read(std::span<int16_t> into) override {
        size_t filled = 0;
        // One call yields only a small part of what was asked for, so it is repeated until the
        // buffer is full. The arguments 0, 2 and 1 ask for little-endian, 16-bit, signed samples.
        while (_open && filled < into.size()) {
            int section = 0;
            long bytes = ov_read(&_file, reinterpret_cast<char*>(into.data() + filled),
                                 int((into.size() - filled) * sizeof(int16_t)), 0, 2, 1, &section);
            // After a damaged packet it goes on behind it.
            if (bytes == OV_HOLE) continue;
            if (bytes <= 0) break;
            filled += size_t(bytes) / sizeof(int16_t);
        }
        return int32_t(filled);
    }
    void Seek(int64_t frame) override {
        if (_open) ov_pcm_seek(&_file, std::clamp<int64_t>(frame, 0, Frames));
    }

private:
    Reader _reader;
    OggVorbis_File _file{};
    bool _open = false;
};

class Mp3Decoder final : public AudioDecoder {
public:
    explicit Mp3Decoder(BytesView file) : _reader(file) {
        // A static local is initialised once even when several threads decode their first file
        // together.
        static const int initialised = mpg123_init();
        _handle = initialised == MPG123_OK ? mpg123_new(nullptr, nullptr) : nullptr;
        if (!_handle) return;
        // Gapless decoding cuts off the silence that encoders add at both ends, which also affects
        // the length reported below.
        mpg123_param(_handle, MPG123_ADD_FLAGS, MPG123_QUIET | MPG123_GAPLESS, 0);
        mpg123_param(_handle, MPG123_RESYNC_LIMIT, 16 * 1024, 0);
        mpg123_replace_reader_handle(
            _handle,
            [](void* reader, void* into, size_t count) {
                return ssize_t(static_cast<Reader*>(reader)->Read(into, count));
            },
            [](void* reader, off_t offset, int from) {
                return off_t(static_cast<Reader*>(reader)->Seek(offset, from));
            },
            nullptr);
        long rate = 0;
        int channels = 0, encoding = 0;
        // The scan walks through the whole file, so the length is counted and not estimated; the
        // sample buffer is sized by it.
        if (mpg123_open_handle(_handle, &_reader) != MPG123_OK || mpg123_scan(_handle) != MPG123_OK ||
            mpg123_getformat(_handle, &rate, &channels, &encoding) != MPG123_OK) {
            return;
        }
        // The format must not change half way.
        mpg123_format_none(_handle);
        mpg123_format(_handle, rate, channels, MPG123_ENC_SIGNED_16);
        Channels = channels;
        Frequency = int32_t(rate);
        Frames = std::max<int64_t>(0, mpg123_length(_handle));
    }
    ~Mp3Decoder() override {
        if (_handle) mpg123_delete(_handle);
    }
    int32_t Read(std::span<int16_t> into) override {
        size_t filled = 0, bytes = 0;
        while (filled < into.size()) {
            int result = mpg123_read(_handle, reinterpret_cast<unsigned char*>(into.data() + filled),
                                     (into.size() - filled) * sizeof(int16_t), &bytes);
            // Counted before the result is looked at, because the last call can bring samples
            // along with the end. A new format is only an announcement, and reading goes on.
            filled += bytes / sizeof(int16_t);
            if (result != MPG123_OK && result != MPG123_NEW_FORMAT) break;
        }
        return int32_t(filled);
    }
    void Seek(int64_t frame) override { mpg123_seek(_handle, off_t(std::clamp<int64_t>(frame, 0, Frames)), SEEK_SET); }

private:
    Reader _reader;
    mpg123_handle* _handle = nullptr;
};

} // namespace

std::unique_ptr<AudioDecoder> AudioDecoder::Open(BytesView file) {
    std::unique_ptr<AudioDecoder> decoder;
    // What lacks the Ogg mark is tried as MP3; a file that is neither is turned away by the check
    // of the fields below.
    bool isOgg = file.size() > 4 && std::memcmp(file.data(), "OggS", 4) == 0;
    if (isOgg)
        decoder = std::make_unique<VorbisDecoder>(file);
    else
        decoder = std::make_unique<Mp3Decoder>(file);
    bool isSound = decoder->Frames > 0 && decoder->Frequency > 0 && decoder->Channels >= 1 && decoder->Channels <= 2;
    return isSound ? std::move(decoder) : nullptr;
}

std::shared_ptr<const AudioData> AudioData::FromFile(Bytes file) {
    auto data = std::make_shared<AudioData>();
    std::unique_ptr<AudioDecoder> decoder = AudioDecoder::Open(file);
    if (!decoder) return nullptr;
    data->Channels = decoder->Channels;
    data->Frequency = decoder->Frequency;
    data->Frames = decoder->Frames;
    // Exactly 10 seconds is still decoded. At 44100 Hz that is 441000 frames, or 882000 samples in
    // stereo.
    if (data->Seconds() > longestDecoded) {
        // It reads from where the bytes were.
        decoder.reset();
        data->File = std::move(file);
        return data;
    }
    data->Samples.resize(size_t(data->Frames) * data->Channels);
    // Decoding may stop early, so the buffer shrinks to what arrived and the frames are counted
    // anew: of 2000 stereo samples expected, 1500 read leave 750 frames. A sound with none is
    // treated as unreadable.
    data->Samples.resize(size_t(decoder->Read(data->Samples)));
    data->Frames = int64_t(data->Samples.size()) / data->Channels;
    return data->Frames > 0 ? data : nullptr;
}

} // namespace orvanta
