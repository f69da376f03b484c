/*
 * Asks the engine for the device's language and logs a warning the first time it is unknown.
 */
#include "localisation/SystemLanguageHelper.h"

#include "core/log/zoLog.h"
#include "engine/scene/Application.h"

namespace orvanta {

std::string SystemLanguageHelper::CurrentLanguage() {
    std::string language = Application::SystemLanguage();
    static bool isTold = false; // Every request asks for the language.
    // A known language leaves the flag alone, as && stops before the exchange.
    if (language == "Unknown" && !std::exchange(isTold, true))
        zoLog::Warn("SystemLanguage", "System returned language: " + language);
    return language;
}

} // namespace orvanta
