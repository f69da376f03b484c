/*
 * Packs and unpacks gzip data with zlib in two ways. Gzip and GUnzip handle a whole member with
 * one zlib call, into a buffer whose size is known beforehand. GzipStream keeps its State between
 * calls of Feed and lets the output grow piece by piece until Finish. Both ways use State, which
 * pairs zlib's setup with its release. GUnzip reports broken data as a code, while the stream
 * raises FormatError.
 */
#include "engine/outside/Compression.h"

#include "engine/base/Error.h"

#include <zlib.h>

namespace orvanta {
namespace {

constexpr int GzipWindow = 15 + 16;     // zlib's way to say: largest window, gzip header and trailer
constexpr size_t SmallestMember = 18;   // header and trailer alone
constexpr uint64_t LargestRatio = 1032; // deflate cannot pack more tightly
constexpr size_t PieceSize = 16 * 1024;

// The last four bytes hold the unpacked length, lowest byte first: 88 13 00 00 is 0x1388, or 5000.
// The caller makes sure that they exist. The top byte is cast before its shift, as it could
// otherwise run into the sign of an int.
uint32_t StatedSize(BytesView member) {
    const uint8_t* end = member.data() + member.size();
    return end[-4] | end[-3] << 8 | end[-2] << 16 | static_cast<uint32_t>(end[-1]) << 24;
}

} // namespace

struct GzipStream::State {
    explicit State(Direction direction, int32_t level = 5) : direction(direction) {
        const int result = direction == Direction::Compress
                               ? deflateInit2(&stream, level, Z_DEFLATED, GzipWindow, 8, Z_DEFAULT_STRATEGY)
                               : inflateInit2(&stream, GzipWindow);
        if (result != Z_OK) throw std::bad_alloc();
    }
    ~State() {
        if (direction == Direction::Compress)
            deflateEnd(&stream);
        else
            inflateEnd(&stream);
    }
    // zlib's inner state points back to its z_stream, so a State must stay at its address. Moving
    // a GzipStream moves only the pointer to it.
    State(const State&) = delete;

    // The input is borrowed and must live until Run returns. zlib only reads it, which is why the
    // const may be cast away.
    void SetInput(BytesView input) {
        stream.next_in = const_cast<Bytef*>(input.data());
        stream.avail_in = static_cast<uInt>(input.size());
    }

    // Runs until the input is used up and everything that is ready has been taken out.
    void Run(Bytes& output, int flush) {
        // After the end of the member nothing more is read, and further input is ignored.
        while (!ended) {
            const size_t had = output.size();
            output.resize(had + PieceSize);
            stream.next_out = output.data() + had;
            stream.avail_out = PieceSize;
            const int result = direction == Direction::Compress ? deflate(&stream, flush) : inflate(&stream, flush);
            // Cuts off what zlib left unused: with 6384 of 16384 bytes free, 10000 are kept.
            output.resize(output.size() - stream.avail_out);
            // Z_BUF_ERROR only says that no progress was possible, for example when the last round
            // filled its piece exactly. Free room in the output means that zlib has nothing more
            // to give for now; a full piece calls for another round.
            if (result == Z_STREAM_END)
                ended = true;
            else if (result != Z_OK && result != Z_BUF_ERROR)
                throw FormatError("broken gzip data");
            else if (stream.avail_out > 0)
                break;
        }
    }

    z_stream stream{};
    Direction direction;
    bool ended = false;
};

Bytes Gzip(BytesView data, int32_t level) {
    GzipStream::State state(GzipStream::Direction::Compress, std::clamp(level, 0, 9));
    // The bound is asked for after the setup, so it includes the gzip header and trailer. It is
    // what lets a single call with Z_FINISH succeed.
    Bytes packed(deflateBound(&state.stream, data.size()));
    state.SetInput(data);
    state.stream.next_out = packed.data();
    state.stream.avail_out = static_cast<uInt>(packed.size());
    if (deflate(&state.stream, Z_FINISH) != Z_STREAM_END) throw InvalidOperationError("the data could not be packed");
    packed.resize(state.stream.total_out);
    return packed;
}

int32_t GUnzip(BytesView member, Bytes& data) {
    data.clear();
    // This check comes first because StatedSize reads four bytes back from the end.
    if (member.size() < SmallestMember) return Z_DATA_ERROR;
    // The trailer may state anything. What cannot be true must not reserve memory.
    const uint32_t size = StatedSize(member);
    // A member of 100 bytes can state at most 103200. The second limit keeps the size within the
    // int32_t that is returned.
    if (size > member.size() * LargestRatio || size > std::numeric_limits<int32_t>::max()) return Z_DATA_ERROR;

    GzipStream::State state(GzipStream::Direction::Decompress);
    data.resize(size);
    // An empty member still needs a place to write to.
    uint8_t nothing = 0;
    state.SetInput(member);
    state.stream.next_out = size > 0 ? data.data() : &nothing;
    state.stream.avail_out = size;
    // Everything must fit in one call. A trailer that states too little leaves no room, and one
    // that states too much fails zlib's own length check.
    const int result = inflate(&state.stream, Z_FINISH);
    if (result == Z_STREAM_END && state.stream.total_out == size) return static_cast<int32_t>(size);
    data.clear();
    // Codes of 0 and above become Z_DATA_ERROR here, so a failure cannot be taken for a byte
    // count.
    return result < 0 ? result : Z_DATA_ERROR;
}

// A stream that has been moved from has no state left and must not be fed or finished.
GzipStream::GzipStream(Direction direction) : _state(std::make_unique<State>(direction)) {}
GzipStream::GzipStream(GzipStream&&) noexcept = default;
GzipStream& GzipStream::operator=(GzipStream&&) noexcept = default;
GzipStream::~GzipStream() = default;

Bytes GzipStream::Feed(BytesView piece) {
    Bytes ready;
    _state->SetInput(piece);
    if (!piece.empty()) _state->Run(ready, Z_NO_FLUSH);
    return ready;
}

Bytes GzipStream::Finish() {
    Bytes rest;
    // Drops the pointer to the last piece, which its owner may have freed by now.
    _state->SetInput({});
    _state->Run(rest, Z_FINISH);
    if (!_state->ended) throw FormatError("the gzip data ends too early");
    return rest;
}

} // namespace orvanta
