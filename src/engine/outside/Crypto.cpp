/*
 * Wraps OpenSSL and turns its failures into CryptoError. Encryption and decryption share one path:
 * OpenAes checks the sizes and sets up a context, and RunAes passes the whole input through it,
 * once. Sizes that OpenSSL takes as int go through CheckedSize first.
 */
#include "engine/outside/Crypto.h"

#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/hmac.h>
#include <openssl/rand.h>

namespace orvanta {
namespace {

constexpr size_t KeySize = 32, BlockSize = 16;

// OpenSSL's calls here return 1 for success, so both 0 and negative results count as failures.
// Pointers are compared with null first, which gives 1 or 0.
void Check(int result, const char* step) {
    if (result != 1) throw CryptoError(step);
}

// The limit leaves room for the block that padding can add: 2147483647 - 16 = 2147483631 bytes
// still pass.
int CheckedSize(size_t size) {
    if (size > std::numeric_limits<int>::max() - BlockSize) throw CryptoError("the data is too long");
    return static_cast<int>(size);
}

using Context = std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)>;

Context OpenAes(BytesView key, BytesView iv, int encrypt) {
    if (key.size() != KeySize) throw CryptoError("the key has to have 32 bytes");
    if (iv.size() != BlockSize) throw CryptoError("the initialisation vector has to have 16 bytes");
    Context context(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    Check(context != nullptr, "no cipher");
    Check(EVP_CipherInit_ex(context.get(), EVP_aes_256_cbc(), nullptr, key.data(), iv.data(), encrypt), "no cipher");
    return context;
}

Bytes RunAes(EVP_CIPHER_CTX* context, BytesView input, const char* failure) {
    // Padding makes the output longer by up to one block: 40 bytes need room for 56 and shrink to
    // 48 once the written bytes are counted.
    Bytes output(input.size() + BlockSize);
    int written = 0, last = 0;
    Check(EVP_CipherUpdate(context, output.data(), &written, input.data(), CheckedSize(input.size())), failure);
    // Writes or checks the padding, so wrong padding shows only here, after the update has
    // succeeded.
    Check(EVP_CipherFinal_ex(context, output.data() + written, &last), failure);
    output.resize(static_cast<size_t>(written + last));
    return output;
}

} // namespace

std::array<uint8_t, 16> Md5Digest(BytesView data) {
    std::array<uint8_t, 16> digest;
    Check(EVP_Digest(data.data(), data.size(), digest.data(), nullptr, EVP_md5(), nullptr), "no MD5 digest");
    return digest;
}

std::array<uint8_t, 32> HmacSha256(BytesView key, BytesView data) {
    // An empty key may come without an address, which OpenSSL refuses.
    static constexpr uint8_t none = 0;
    std::array<uint8_t, 32> code;
    const void* bytes = key.empty() ? &none : key.data();
    Check(HMAC(EVP_sha256(), bytes, CheckedSize(key.size()), data.data(), data.size(), code.data(), nullptr) != nullptr,
          "no SHA-256 code");
    return code;
}

Bytes EncryptAesCbc(BytesView plain, BytesView key, BytesView iv) {
    // The temporary context lives until the whole expression has ended, so the bare pointer holds
    // throughout RunAes.
    return RunAes(OpenAes(key, iv, 1).get(), plain, "the encryption failed");
}

Bytes DecryptAesCbc(BytesView cipher, BytesView key, BytesView iv) {
    const Context context = OpenAes(key, iv, 0);
    // Padding adds at least one byte, so even an empty text encrypts to 16 bytes and no valid
    // input is empty.
    if (cipher.empty() || cipher.size() % BlockSize != 0)
        throw CryptoError("the data does not consist of whole blocks");
    return RunAes(context.get(), cipher, "wrong padding: another key, or broken data");
}

void FillWithSecureRandom(std::span<uint8_t> bytes) {
    Check(RAND_bytes(bytes.data(), CheckedSize(bytes.size())), "no secure random bytes");
}

bool EqualInConstantTime(BytesView a, BytesView b) {
    // Sizes are compared first, so the comparison cannot read past the shorter input. Only the
    // contents take constant time, not the lengths.
    return a.size() == b.size() && CRYPTO_memcmp(a.data(), b.data(), a.size()) == 0;
}

} // namespace orvanta
