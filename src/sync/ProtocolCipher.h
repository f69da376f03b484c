#pragma once

#include "engine/base/Bytes.h"

namespace orvanta {

// The one cipher of files, links and HTTP bodies. Every failure is logged and gives none.
class ProtocolCipher {
public:
    std::optional<Bytes> Encrypt(BytesView plaintext);
    std::optional<std::string> Decrypt(BytesView data);
    std::optional<Bytes> DecryptBytes(BytesView data);
    std::optional<std::string> EncryptInstantlyToHexString(std::string_view plaintext);
};

} // namespace orvanta
