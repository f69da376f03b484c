/*
 * Encrypts and decrypts with one key and IV taken from the settings. Both are static, so Init on
 * one object sets them for all, and it has to run before the first use. The public methods run the
 * cipher inside Guarded, which turns an exception into a log entry and an empty optional. The
 * async helper offers the same work as tasks, in the form the secure HTTP transport expects.
 */
#include "core/io/ProtocolCipher.h"

#include "core/io/CoreCryptoUtils.h"
#include "core/io/ProtocolCryptAsyncHelper.h"
#include "core/log/zoLog.h"
#include "core/settings/StartSettings.h"
#include "engine/base/Container.h"

namespace orvanta {

using Core::CryptoUtils;

// What goes wrong here is logged and gives none: nobody wants to lose a screen to a damaged file.
template <class Work> static auto Guarded(const char* what, const Work& work) -> std::optional<decltype(work())> {
    try {
        return work();
    } catch (...) {
        zoLog::Error("ProtocolCipher", what, std::current_exception());
        return {};
    }
}

Task<> ProtocolCipher::Init() {
    _key = StartSettings::Binary("protocol_key");
    _iv = StartSettings::Binary("protocol_iv");
    // AES-256 takes a key of 32 bytes, and the IV is one block of 16. In the settings that is 64
    // and 32 hexadecimal digits.
    initialized = _key.size() == 32 && _iv.size() == 16;
    if (!initialized) {
        zoLog::Error("ProtocolCipher", "The settings hold no \"protocol_key\" of 64 and \"protocol_iv\" of 32 "
                                       "hexadecimal digits: nothing can be encrypted or read");
    }
    co_return;
}

std::optional<Bytes> ProtocolCipher::Encrypt(BytesView plaintext) {
    return Guarded("Error during encryption",
                   [&] { return CryptoUtils::EncryptBytesToBytes_Aes(plaintext, _key, _iv); });
}

void ProtocolCipher::Encrypt(std::string_view plaintext, const Callback<void(std::optional<Bytes>)>& callback) {
    // The callback runs before this method returns, and with none after a failure. It is called
    // outside Guarded, so its own errors reach the caller.
    callback(Encrypt(BytesView(reinterpret_cast<const uint8_t*>(plaintext.data()), plaintext.size())));
}

std::optional<std::string> ProtocolCipher::EncryptInstantlyToHexString(std::string_view plaintext) {
    const auto bytes = Encrypt(BytesView(reinterpret_cast<const uint8_t*>(plaintext.data()), plaintext.size()));
    return bytes && !bytes->empty() ? std::optional(ToHex(*bytes)) : std::nullopt;
}

std::optional<std::string> ProtocolCipher::Decrypt(BytesView data) {
    return Guarded("Error during decryption", [&] { return CryptoUtils::DecryptStringFromBytes_Aes(data, _key, _iv); });
}

std::optional<Bytes> ProtocolCipher::DecryptBytes(BytesView data) {
    return Guarded("Error during decryption", [&] {
        auto bytes = CryptoUtils::DecryptBytesFromBytes_Aes(data, _key, _iv);
        // Throwing sends a missing result down the same path as other failures: it is logged, and
        // the caller gets none.
        if (!bytes) throw InvalidOperationError("there is no key, or nothing to decrypt");
        return std::move(*bytes);
    });
}

Task<std::optional<Bytes>> ProtocolCryptAsyncHelper::Encrypt(Bytes plaintext) {
    co_return _protocolCipher.Encrypt(plaintext);
}

Task<std::optional<Bytes>> ProtocolCryptAsyncHelper::Decrypt(Bytes data) {
    co_return _protocolCipher.DecryptBytes(data);
}

static const RegisteredService<ProtocolCipher> service;

} // namespace orvanta
