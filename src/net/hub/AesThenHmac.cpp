/*
 * Encrypts first and then signs, and on the way back checks the signature before it decrypts. Both
 * directions rely on the same layout, clear part, IV, ciphertext and tag, so a change to one must
 * be made in the other. Wrong arguments raise, while a bad frame gives none.
 */
#include "net/hub/AesThenHmac.h"

#include "engine/base/Error.h"
#include "engine/base/text/Format.h"
#include "engine/outside/Crypto.h"

namespace orvanta {

// The key length is in bits, the other two are in bytes.
static constexpr size_t keyBits = 256, ivSize = 16, tagSize = 32;

// With 4 bytes in clear, a message of 10 gives 4 + 16 + 16 + 32 = 68 bytes, as CBC pads it to a
// full block.
Bytes AesThenHmac::SimpleEncrypt(BytesView secretMessage, BytesView cryptKey, BytesView authKey,
                                 BytesView nonSecretPayload) {
    const auto check = [](BytesView key, const char* name) {
        if (key.size() * 8 != keyBits) {
            throw ArgumentError(name, Format("Key needs to be {0} bit (not {1})!", keyBits, key.size() * 8));
        }
    };
    check(cryptKey, "cryptKey");
    check(authKey, "authKey");
    if (secretMessage.empty()) throw ArgumentError("secretMessage", "Secret Message Required!");

    std::array<uint8_t, ivSize> iv;
    FillWithSecureRandom(iv);
    const Bytes cipher = EncryptAesCbc(secretMessage, cryptKey, iv);
    Bytes frame;
    frame.reserve(nonSecretPayload.size() + ivSize + cipher.size() + tagSize);
    frame.insert(frame.end(), nonSecretPayload.begin(), nonSecretPayload.end());
    frame.insert(frame.end(), iv.begin(), iv.end());
    frame.insert(frame.end(), cipher.begin(), cipher.end());
    // Taken before the tag is appended, so it covers everything in front of it, the IV included.
    const auto tag = HmacSha256(authKey, frame);
    frame.insert(frame.end(), tag.begin(), tag.end());
    return frame;
}

std::optional<Bytes> AesThenHmac::SimpleDecrypt(BytesView encryptedMessage, BytesView cryptKey, BytesView authKey,
                                                int32_t nonSecretPayloadLength) {
    if (cryptKey.size() * 8 != keyBits) {
        throw ArgumentError("cryptKey", Format("CryptKey needs to be {0} bit!", keyBits));
    }
    if (authKey.size() * 8 != keyBits) {
        throw ArgumentError("authKey", Format("AuthKey needs to be {0} bit!", keyBits));
    }
    if (encryptedMessage.empty()) throw ArgumentError("encryptedMessage", "Encrypted Message Required!");
    if (nonSecretPayloadLength < 0) throw ArgumentError("nonSecretPayloadLength", "must not be negative");

    const auto clear = static_cast<size_t>(nonSecretPayloadLength);
    // Must come before the slicing below, which needs an IV and a tag to be there: with 4 bytes in
    // clear, at least 52.
    if (encryptedMessage.size() < clear + ivSize + tagSize) return {};
    const BytesView signedPart = encryptedMessage.first(encryptedMessage.size() - tagSize);
    // The comparison takes equally long wherever the first difference is, so its timing tells
    // nothing about the right tag.
    if (!EqualInConstantTime(HmacSha256(authKey, signedPart), encryptedMessage.last(tagSize))) return {};
    return DecryptAesCbc(signedPart.subspan(clear + ivSize), cryptKey, signedPart.subspan(clear, ivSize));
}

} // namespace orvanta
