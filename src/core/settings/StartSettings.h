#pragma once

#include "engine/base/Bytes.h"

namespace orvanta {

// Keys, ids and other values that belong to an installation, not to the source: one JSON object of texts, read once.
// The file is named by the variable ORVANTA_SETTINGS, else it is "settings.json" in the data folder. Never log what
// stands in it.
class StartSettings {
public:
    static std::string Text(std::string_view key, std::string_view missing = "");
    // The setting is written as hexadecimal digits; a missing or malformed one gives nothing.
    static Bytes Binary(std::string_view key);
    // Sets a value for this run, for launch options and tests.
    static void Set(std::string_view key, std::string_view value);
    // The next question reads the file anew.
    static void Forget();
};

} // namespace orvanta
