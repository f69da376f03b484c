/*
 * Keeps the keys and addresses of the practice server in a JSON file and copies each value into
 * StartSettings, where the rest of the process reads it. The constructor loads the file first and
 * then makes only the keys that are missing, so keys stay the same over restarts. New keys reach
 * the file when SetAddresses saves.
 */
#include "practice/PracticeSettings.h"

#include "core/settings/StartSettings.h"
#include "engine/base/text/Json.h"
#include "engine/base/text/Strings.h"
#include "engine/outside/Crypto.h"
#include "practice/KeptJson.h"

namespace orvanta {

// Gives two hex digits for each byte, so 16 bytes become a text of 32 characters.
static std::string NewKey(size_t bytes) {
    Bytes key(bytes);
    FillWithSecureRandom(key);
    return ToHex(key);
}

PracticeSettings::PracticeSettings(std::string path) : _path(std::move(path)) {
    if (const Ref<Dictionary> tree = KeptJson::Read(_path))
        for (const auto& [key, value] : *tree) Set(key, value.ToText());
    struct Key {
        const char* Name;
        size_t Bytes;
    };
    // The hub's keys are used as texts of 32 characters, the others as the bytes that their digits stand for.
    for (const Key& key : {Key{"protocol_key", 32},
                           {"protocol_iv", 16},
                           {"link_key", 32},
                           {"hub_crypt_key", 16},
                           {"hub_auth_key", 16},
                           {"journey_key", 16},
                           {"IRONSOURCE_ANDROID_APPKEY", 4},
                           {"IRONSOURCE_IOS_APPKEY", 4}}) {
        if (!_values.Contains(key.Name)) Set(key.Name, NewKey(key.Bytes));
    }
}

void PracticeSettings::SetAddresses(int32_t webPort, int32_t hubPort) {
    Set("server_url", "http://127.0.0.1:" + std::to_string(webPort));
    Set("mo_server_url", "http://127.0.0.1:" + std::to_string(hubPort));
    Set("custom_support_url", "http://127.0.0.1:" + std::to_string(webPort) + "/support");
    Set("link_domains", "127.0.0.1");
    Set("assets_url", "http://127.0.0.1:" + std::to_string(webPort) + "/assets");
    Set("pass_season_logo_url_format", "http://127.0.0.1:" + std::to_string(webPort) + "/pictures/UI/Season{0}.png");
    Save();
}

void PracticeSettings::Set(std::string_view key, std::string value) {
    // StartSettings comes first, because the next line moves the value away.
    StartSettings::Set(key, value);
    _values.Set(std::string(key), std::move(value));
}

void PracticeSettings::Save() const {
    const auto tree = New<Dictionary>();
    for (const auto& [key, value] : _values) tree->Set(key, value);
    KeptJson::Write(_path, Json::Write(tree, {.Indented = true}));
}

int32_t PracticeSettings::PortOf(std::string_view key) const {
    // Takes what follows the last colon, so an address that ends in ":8080" gives 8080. Without an
    // address the text is empty, nothing can be parsed, and the port is 0.
    const std::string address = _values.Get(key, "");
    return Strings::ParseInt(std::string_view(address).substr(address.rfind(':') + 1)).value_or(0);
}

} // namespace orvanta
