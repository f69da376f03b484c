/*
 * Holds the start settings in one dictionary that is read from a JSON file at first use and shared
 * by the whole process. Text and Binary read from it, Set changes it in memory, and MakeKeys adds
 * missing keys and writes the dictionary back. A file that can't be used leaves an empty
 * dictionary, so readers fall back to their defaults.
 */
#include "core/StartSettings.h"

#include "core/zoLog.h"
#include "engine/base/Json.h"
#include "engine/scene/Application.h"
#include "engine/scene/Files.h"

namespace orvanta {

static std::string PathOfFile() {
    const char* named = std::getenv("ORVANTA_SETTINGS");
    return named != nullptr ? named : Application::DataFolder() + "/settings.json";
}

static Ref<Dictionary> Read() {
    // Declared outside the try so the catch can name the file; it is still empty if finding the
    // path was what failed.
    std::string path;
    try {
        path = PathOfFile();
        if (const auto bytes = Files::Read(path)) {
            const Value tree = Json::Read({reinterpret_cast<const char*>(bytes->data()), bytes->size()});
            if (tree.AsDictionary() != nullptr) {
                return tree.AsDictionary();
            }
            zoLog::Error("StartSettings", "The settings file must hold one JSON object: " + path);
        }
    } catch (...) { // the error tells the place, never the text
        zoLog::Error("StartSettings", "The settings file can't be read: " + path, std::current_exception());
    }
    return New<Dictionary>();
}

static Dictionary& Settings() {
    static const Ref<Dictionary> settings = Read();
    return *settings;
}

std::string StartSettings::Text(std::string_view key, std::string_view missing) {
    const Value* found = Settings().Find(key);
    return found != nullptr ? found->ToText() : std::string(missing);
}

Bytes StartSettings::Binary(std::string_view key) {
    // Text that is not hex gives empty bytes instead of an error, so the caller must check the
    // size.
    return FromHex(Text(key)).value_or(Bytes());
}

void StartSettings::MakeKeys() {
    Dictionary& settings = Settings();
    bool isChanged = false;
    for (const auto& [key, size] : {std::pair("protocol_key", 32), std::pair("protocol_iv", 16)}) {
        if (settings.Find(key) != nullptr) {
            continue;
        }
        std::random_device random;
        Bytes bytes(size);
        std::ranges::generate(bytes, [&] { return static_cast<uint8_t>(random()); });
        settings.Set(key, ToHex(bytes));
        isChanged = true;
    }
    // Values given to Set beforehand are written too, as the whole dictionary goes to the file.
    if (isChanged) {
        const std::string text = Json::Write(Value(Ref<Dictionary>(&settings)));
        Files::Write(PathOfFile(), {reinterpret_cast<const uint8_t*>(text.data()), text.size()});
    }
}

void StartSettings::Set(std::string_view key, std::string_view value) {
    Settings().Set(key, value);
}

} // namespace orvanta
