#include "localisation/SystemLanguageHelper.h"

#include "core/log/zoLog.h"
#include "engine/scene/Application.h"

namespace orvanta {

std::string SystemLanguageHelper::CurrentLanguage() {
    std::string language = Application::SystemLanguage();
    if (language == "Unknown") zoLog::Warn("SystemLanguage", "System returned language: " + language);
    return language;
}

} // namespace orvanta
