#pragma once

namespace orvanta {

class SystemLanguageHelper {
public:
    static std::string CurrentLanguage(); // the device's: "English", "ChineseSimplified", "pl" ... "Unknown"
};

} // namespace orvanta
