#pragma once

#include "core/io/HttpTransport.h"

namespace orvanta {

// Protects the frames of the hub. A counter travels in clear: we send back the last one that the server has sent.
// The keys are the installation's: "hub_crypt_key" and "hub_auth_key", 32 letters and digits each, same as the
// server's.
class GameProtocolEncryptionHelper : public IEncryptHelper {
public:
    static constexpr int32_t PayloadSize = 4;

    GameProtocolEncryptionHelper(); // raises when a key is missing
    Task<std::optional<Bytes>> Encrypt(Bytes plaintext) override;
    Task<std::optional<Bytes>> Decrypt(Bytes data) override;
    Bytes Protect(BytesView plaintext) const;
    Bytes Open(BytesView data); // raises when the frame was not made with our keys
    std::array<uint8_t, PayloadSize> Payload() const;

private:
    Bytes _cryptKey, _authKey;
    uint32_t _callCounter = 0;
};

} // namespace orvanta
