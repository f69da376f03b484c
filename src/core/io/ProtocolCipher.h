#pragma once

#include "engine/base/Bytes.h"
#include "engine/base/Callback.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

// The one cipher of data at rest and of what the game server delivers outside the realtime hub: downloads, files,
// preferences, links, HTTP bodies. AES-256-CBC; the server uses the same key and IV. Every failure is logged and gives
// none, also an empty input and a missing key.
class ProtocolCipher {
public:
    Task<> Init(); // the key and the IV of the installation: "protocol_key", "protocol_iv"; before everything else
    static inline bool initialized = false;

    std::optional<Bytes> Encrypt(BytesView plaintext);
    void Encrypt(std::string_view plaintext, const Callback<void(std::optional<Bytes>)>& callback);
    std::optional<std::string> EncryptInstantlyToHexString(std::string_view plaintext);
    std::optional<std::string> Decrypt(BytesView data);
    std::optional<std::string> DecryptInstantly(BytesView data) { return Decrypt(data); }
    std::optional<Bytes> DecryptBytes(BytesView data);

private:
    static inline Bytes _key, _iv;
};

} // namespace orvanta
