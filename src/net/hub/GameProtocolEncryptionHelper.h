#pragma once

#include "core/io/HttpTransport.h"

namespace orvanta {

// Protects the frames of the hub. A counter travels in clear: we send back the last one that the server has sent.
// The keys are the installation's: "hub_crypt_key" and "hub_auth_key", 32 letters and digits each, same as the
// server's.
class GameProtocolEncryptionHelper : public IEncryptHelper {
public:
    static constexpr int32_t PayloadSize = 4;

    // Raises an error when a key is missing.
    GameProtocolEncryptionHelper();
    Task<std::optional<Bytes>> Encrypt(Bytes plaintext) override;
    Task<std::optional<Bytes>> Decrypt(Bytes data) override;
    Bytes Protect(BytesView plaintext) const;
    // Raises an error when the frame was not made with our keys.
    Bytes Open(BytesView data);
    std::array<uint8_t, PayloadSize> Payload() const;

private:
    Bytes _cryptKey, _authKey;
    uint32_t _callCounter = 0;
};

} // namespace orvanta
