#pragma once

#include "core/io/HttpTransport.h"

namespace orvanta {

// Gzip for what is sent and received. Never unpacks more than MaxSize bytes, whatever a download claims to hold.
class GZipHelper : public ICompressHelper {
public:
    static constexpr int32_t CompressionLevel = 5;
    static constexpr size_t MaxSize = size_t(512) << 20;

    Task<std::optional<Bytes>> Compress(Bytes data) override;
    // Gives none for no data.
    Task<std::optional<Bytes>> Decompress(Bytes data) override;

    // Raises an Error when the data is damaged or too large.
    static Bytes UnGzip(BytesView data, size_t limit = MaxSize);
    // Gives none when there is nothing or it is damaged.
    static std::optional<std::string> DecompressImmediatelyToString(BytesView data);
};

// The same for the store build, piece by piece.
class MsGZipHelper : public ICompressHelper {
public:
    Task<std::optional<Bytes>> Compress(Bytes data) override;
    Task<std::optional<Bytes>> Decompress(Bytes data) override;
};

} // namespace orvanta
