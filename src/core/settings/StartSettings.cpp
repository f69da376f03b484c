/*
 * Answers by key from one dictionary, which the first question or Set reads from the JSON file and
 * keeps. A failed read gives an empty dictionary that is kept as well, so the file isn't tried
 * again until Forget. Values from Set live in this dictionary alone and are lost with it.
 */
#include "core/settings/StartSettings.h"

#include "core/log/zoLog.h"
#include "engine/base/text/Json.h"
#include "engine/scene/Application.h"
#include "engine/scene/Files.h"

namespace orvanta {

static Ref<Dictionary> Read() {
    const char* named = std::getenv("ORVANTA_SETTINGS");
    std::string path = named != nullptr ? named : "";
    try {
        if (path.empty()) {
            path = Application::DataFolder() + "/settings.json";
        }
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

// Made with new and not destroyed, so that settings can still be asked for while statics are torn
// down at exit.
static Ref<Dictionary>& Known() {
    static Ref<Dictionary>& settings = *new Ref<Dictionary>;
    return settings;
}

static Dictionary& Settings() {
    Ref<Dictionary>& settings = Known();
    if (settings == nullptr) {
        settings = Read();
    }
    return *settings;
}

std::string StartSettings::Text(std::string_view key, std::string_view missing) {
    // A key that is present with an empty text gives that text, not the fallback.
    const Value* found = Settings().Find(key);
    return found != nullptr ? found->ToText() : std::string(missing);
}

Bytes StartSettings::Binary(std::string_view key) {
    return FromHex(Text(key)).value_or(Bytes());
}

void StartSettings::Set(std::string_view key, std::string_view value) {
    Settings().Set(key, value);
}

void StartSettings::Forget() {
    Known() = nullptr;
}

} // namespace orvanta
