// Ciphers, digests and secure random bytes. Stateless, for any thread.
#pragma once

#include "engine/base/Bytes.h"
#include "engine/base/Error.h"

namespace orvanta {

class CryptoError : public Error {
public:
    using Error::Error;
};

std::array<uint8_t, 16> Md5Digest(BytesView data);
std::array<uint8_t, 32> HmacSha256(BytesView key, BytesView data);

// AES-256 with a 32-byte key, a 16-byte IV and PKCS#7 padding. Both raise CryptoError.
Bytes EncryptAesCbc(BytesView plain, BytesView key, BytesView iv);
Bytes DecryptAesCbc(BytesView cipher, BytesView key, BytesView iv);

void FillWithSecureRandom(std::span<uint8_t> bytes);
bool EqualInConstantTime(BytesView a, BytesView b);

} // namespace orvanta
