#pragma once

#include "core/io/HttpTransport.h"

namespace orvanta {

class ProtocolCipher;

// The protocol cipher for those who wait; it is done at once.
class ProtocolCryptAsyncHelper : public IEncryptHelper {
public:
    explicit ProtocolCryptAsyncHelper(ProtocolCipher& protocolCipher) : _protocolCipher(protocolCipher) {}
    Task<std::optional<Bytes>> Encrypt(Bytes plaintext) override;
    Task<std::optional<Bytes>> Decrypt(Bytes data) override;

private:
    ProtocolCipher& _protocolCipher;
};

} // namespace orvanta
