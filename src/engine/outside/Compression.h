// The gzip format (RFC 1952), whole or in pieces. For any thread.
#pragma once

#include "engine/base/Bytes.h"

namespace orvanta {

Bytes Gzip(BytesView data, int32_t level = 5); // one member; levels outside 0 to 9 are clamped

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

    Bytes Feed(BytesView piece); // what is ready so far; may be empty. Broken input raises FormatError
    Bytes Finish();              // last block and trailer; a short input raises FormatError

    struct State;

private:
    std::unique_ptr<State> _state;
};

} // namespace orvanta
