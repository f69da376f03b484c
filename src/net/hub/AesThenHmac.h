#pragma once

#include "engine/base/Bytes.h"

namespace orvanta {

// Frames that nobody can read or change on the way: a part in clear, a random IV, the AES-256-CBC ciphertext, and an
// HMAC-SHA256 tag over all three. Both keys have 32 bytes. For any thread.
class AesThenHmac {
public:
    static Bytes SimpleEncrypt(BytesView secretMessage, BytesView cryptKey, BytesView authKey,
                               BytesView nonSecretPayload = {});
    // None when the frame is too short or was changed. The part in clear is not in the result.
    static std::optional<Bytes> SimpleDecrypt(BytesView encryptedMessage, BytesView cryptKey, BytesView authKey,
                                              int32_t nonSecretPayloadLength = 0);
};

} // namespace orvanta
