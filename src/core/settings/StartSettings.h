#pragma once

#include "engine/base/Bytes.h"

namespace orvanta {

// Keys, ids and other values that belong to an installation, not to the source: one JSON object of texts, read once.
// The file is named by the variable ORVANTA_SETTINGS, else it is "settings.json" in the data folder. Never log what
// stands in it.
class StartSettings {
public:
    static std::string Text(std::string_view key, std::string_view missing = "");
    static Bytes Binary(std::string_view key); // written as hexadecimal digits; empty when missing or malformed
    static void Set(std::string_view key, std::string_view value); // for this run: launch options and tests
    // The next question reads the file anew.
    static void Forget();
};

} // namespace orvanta
