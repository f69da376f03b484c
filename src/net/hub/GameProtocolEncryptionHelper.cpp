/*
 * Encrypts and authenticates frames with two keys from the settings, and carries a counter along.
 * Open takes the counter from an accepted frame, and Protect puts it into the next one.
 */
#include "net/hub/GameProtocolEncryptionHelper.h"

#include "core/settings/StartSettings.h"
#include "net/hub/AesThenHmac.h"

namespace orvanta {

static Bytes ReadKey(const char* name) {
    // The length is counted in bytes, which become the key unchanged.
    const std::string text = StartSettings::Text(name);
    if (text.size() != 32) {
        throw InvalidOperationError(std::string("The setting \"") + name + "\" has to be a key of 32 characters");
    }
    return Bytes(text.begin(), text.end());
}

GameProtocolEncryptionHelper::GameProtocolEncryptionHelper()
    : _cryptKey(ReadKey("hub_crypt_key"))
    , _authKey(ReadKey("hub_auth_key")) {}

Task<std::optional<Bytes>> GameProtocolEncryptionHelper::Encrypt(Bytes plaintext) {
    co_return Protect(plaintext);
}

Task<std::optional<Bytes>> GameProtocolEncryptionHelper::Decrypt(Bytes data) {
    co_return Open(data);
}

// Lowest byte first, whatever the machine's own order: 0x01020304 gives 04 03 02 01.
std::array<uint8_t, GameProtocolEncryptionHelper::PayloadSize> GameProtocolEncryptionHelper::Payload() const {
    std::array<uint8_t, PayloadSize> payload;
    for (int32_t i = 0; i < PayloadSize; ++i) payload[i] = static_cast<uint8_t>(_callCounter >> (8 * i));
    return payload;
}

Bytes GameProtocolEncryptionHelper::Protect(BytesView plaintext) const {
    return AesThenHmac::SimpleEncrypt(plaintext, _cryptKey, _authKey, Payload());
}

Bytes GameProtocolEncryptionHelper::Open(BytesView data) {
    if (data.empty()) throw Error("Data is null for decryption");
    // What is shorter than the tag can't even be checked.
    auto plain = data.size() < 32 ? std::nullopt : AesThenHmac::SimpleDecrypt(data, _cryptKey, _authKey, PayloadSize);
    if (!plain) throw Error("Result of decryption is null");
    // Only reached once the frame was accepted, so a refused one leaves the counter alone. It also
    // has at least 32 bytes by now.
    _callCounter = 0;
    for (int32_t i = 0; i < PayloadSize; ++i) _callCounter |= static_cast<uint32_t>(data[i]) << (8 * i);
    return std::move(*plain);
}

} // namespace orvanta
