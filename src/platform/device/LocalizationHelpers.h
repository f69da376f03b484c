#pragma once

namespace orvanta {

class LocalizationHelpers {
public:
    // Two capital letters for the device's language; "EN" for one that is not known.
    static std::string Get2LetterISOLanguageCodeFromSystemLanguage();
    static std::string_view TwoLetterCodeOf(std::string_view systemLanguage); // "" for one that is not listed
};

} // namespace orvanta
