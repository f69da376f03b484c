/*
 * Carries JSON values as gzipped, AES-CBC enciphered bodies; Read undoes the steps of Write in
 * reverse, with the same key and IV from the start settings.
 */
#include "practice/tops/PackedAnswers.h"

#include "core/settings/StartSettings.h"
#include "engine/base/Error.h"
#include "engine/base/text/Json.h"
#include "engine/outside/Compression.h"
#include "engine/outside/Crypto.h"

namespace orvanta {

// The try spans the whole body, so an Error in deciphering, unpacking or parsing gives an empty
// value.
Value PackedAnswers::Read(const WebQuestion& question) try {
    Bytes text;
    const Bytes packed =
        DecryptAesCbc(question.Body, StartSettings::Binary("protocol_key"), StartSettings::Binary("protocol_iv"));
    return GUnzip(packed, text) > 0 ? Json::Read(std::string(text.begin(), text.end())) : Value();
} catch (const Error&) {
    return {};
}

WebAnswer PackedAnswers::Write(const Value& answer) {
    const std::string text = Json::Write(answer);
    // Packed before enciphering, since enciphered bytes hardly compress.
    const Bytes packed = Gzip(BytesView(reinterpret_cast<const uint8_t*>(text.data()), text.size()));
    return {.Body = EncryptAesCbc(packed, StartSettings::Binary("protocol_key"), StartSettings::Binary("protocol_iv"))};
}

} // namespace orvanta
