#pragma once

#include "core/io/HttpTransport.h"

namespace orvanta {

// Gzip for what is sent and received. Never unpacks more than MaxSize bytes, whatever a download claims to hold.
class GZipHelper : public ICompressHelper {
public:
    static constexpr int32_t CompressionLevel = 5;
    static constexpr size_t MaxSize = size_t(512) << 20;

    Task<std::optional<Bytes>> Compress(Bytes data) override;
    Task<std::optional<Bytes>> Decompress(Bytes data) override; // none for no data

    static Bytes UnGzip(BytesView data, size_t limit = MaxSize); // an Error when it is damaged or too large
    static std::optional<std::string> DecompressImmediatelyToString(BytesView data); // none: nothing or damaged
};

// The same for the store build, piece by piece.
class MsGZipHelper : public ICompressHelper {
public:
    Task<std::optional<Bytes>> Compress(Bytes data) override;
    Task<std::optional<Bytes>> Decompress(Bytes data) override;
};

} // namespace orvanta
