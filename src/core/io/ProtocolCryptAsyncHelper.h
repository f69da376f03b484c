#pragma once

#include "core/io/HttpTransport.h"

namespace orvanta {

class ProtocolCipher;

class ProtocolCryptAsyncHelper : public IEncryptHelper { // the protocol cipher for those who wait; it is done at once
public:
    explicit ProtocolCryptAsyncHelper(ProtocolCipher& protocolCipher) : _protocolCipher(protocolCipher) {}
    Task<std::optional<Bytes>> Encrypt(Bytes plaintext) override;
    Task<std::optional<Bytes>> Decrypt(Bytes data) override;

private:
    ProtocolCipher& _protocolCipher;
};

} // namespace orvanta
