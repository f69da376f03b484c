/*
 * Packs and unpacks gzip data in two ways, which read each other's output. GZipHelper hands the
 * whole buffer to the engine in one call, while MsGZipHelper feeds a stream in pieces through
 * Stream. Both hold the output to a size limit: one by the size the data states, the other by
 * counting what comes out. Too much output ends in a FormatError on either way.
 */
#include "model/rules/GZipHelper.h"

#include "core/log/zoLog.h"
#include "engine/base/Error.h"
#include "engine/outside/Compression.h"

namespace orvanta {
namespace {

// A gzip member ends with its unpacked size, four bytes with the lowest first: 09 00 00 00 gives
// 9. The caller must make sure that there are at least four bytes.
uint32_t StatedSize(BytesView member) {
    const uint8_t* end = member.data() + member.size();
    return end[-4] | end[-3] << 8 | end[-2] << 16 | static_cast<uint32_t>(end[-1]) << 24;
}

Bytes Stream(BytesView data, GzipStream::Direction direction) {
    constexpr size_t pieceSize = 4096;
    GzipStream stream(direction);
    Bytes result;
    const auto take = [&](const Bytes& piece) {
        // Checked before the piece is appended, so the result itself never grows past MaxSize.
        if (result.size() + piece.size() > GZipHelper::MaxSize) throw FormatError("The packed data is too large");
        result.insert(result.end(), piece.begin(), piece.end());
    };
    // The last piece may be shorter: 10000 bytes go in as 4096, 4096 and 1808.
    for (size_t from = 0; from < data.size(); from += pieceSize) {
        take(stream.Feed(data.subspan(from, std::min(pieceSize, data.size() - from))));
    }
    take(stream.Finish());
    return result;
}

} // namespace

Task<std::optional<Bytes>> GZipHelper::Compress(Bytes data) {
    try {
        co_return Gzip(data, CompressionLevel);
    } catch (...) {
        zoLog::Error("GZipHelper", "Compress thrown unknown error", std::current_exception());
        throw;
    }
}

Task<std::optional<Bytes>> GZipHelper::Decompress(Bytes data) {
    if (data.empty()) {
        zoLog::Warn("GZipHelper", "Trying to decompress empty data!");
        co_return std::nullopt;
    }
    try {
        co_return UnGzip(data);
    } catch (...) {
        zoLog::Error(std::current_exception());
        throw;
    }
}

Bytes GZipHelper::UnGzip(BytesView data, size_t limit) {
    // Refuses by the stated size before anything is unpacked. Data too short to state one goes on
    // to GUnzip.
    if (data.size() >= 4 && StatedSize(data) > limit) throw FormatError("The packed data is too large");
    Bytes bytes;
    const int32_t result = GUnzip(data, bytes);
    // Zero counts as a failure too, not as an empty result.
    if (result <= 0) throw FormatError("UnGzip returned negative error code: " + std::to_string(result));
    return bytes;
}

std::optional<std::string> GZipHelper::DecompressImmediatelyToString(BytesView data) {
    if (data.empty()) return std::nullopt;
    try {
        const Bytes bytes = UnGzip(data);
        return std::string(bytes.begin(), bytes.end());
    } catch (const FormatError&) {
        // Other exceptions still reach the caller.
        return std::nullopt;
    }
}

Task<std::optional<Bytes>> MsGZipHelper::Compress(Bytes data) {
    co_return Stream(data, GzipStream::Direction::Compress);
}

Task<std::optional<Bytes>> MsGZipHelper::Decompress(Bytes data) {
    co_return Stream(data, GzipStream::Direction::Decompress);
}

} // namespace orvanta
