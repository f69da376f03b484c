// The gzip format (RFC 1952), whole or in pieces. For any thread.
#pragma once

#include "engine/base/Bytes.h"

namespace orvanta {

// Makes one member, and clamps levels outside 0 to 9.
Bytes Gzip(BytesView data, int32_t level = 5);

// Unpacks one member into a buffer of the size that its trailer states. Gives the number of bytes written;
// 0 or below: nothing, or broken.
int32_t GUnzip(BytesView member, Bytes& data);

class GzipStream {
public:
    enum class Direction : int32_t { Compress, Decompress };

    explicit GzipStream(Direction direction);
    GzipStream(GzipStream&&) noexcept;
    GzipStream& operator=(GzipStream&&) noexcept;
    ~GzipStream();

    // Gives what is ready so far, which may be empty. Broken input raises FormatError.
    Bytes Feed(BytesView piece);
    // Gives the last block and the trailer, and a short input raises FormatError.
    Bytes Finish();

    struct State;

private:
    std::unique_ptr<State> _state;
};

} // namespace orvanta
