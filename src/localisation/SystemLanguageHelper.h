#pragma once

namespace orvanta {

class SystemLanguageHelper {
public:
    // Gives the device's language, such as "English", "ChineseSimplified" or "pl", or "Unknown".
    static std::string CurrentLanguage();
};

} // namespace orvanta
