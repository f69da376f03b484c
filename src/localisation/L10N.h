#pragma once

namespace orvanta {

class Dictionary;

// Texts in the player's language.
class L10N {
public:
    static std::string GetLocalizedL10NInfoWithParams(std::string_view key, const std::vector<std::string>& parameters,
                                                      bool returnGenetiveIfExists, bool keyIfNotFound);
    static void LocalizeConstantMessages(); // the built-in texts
    static std::string Empty();             // marks a missing text: visible on test servers, else ""
    static std::string GetLocalizedL10NInfo(std::string_view key, bool returnGenetiveIfExists = false,
                                            bool keyIfNotFound = false);
    static bool Contains(std::string_view key);
    static std::string GetLocalizedOrInputValue(std::string_view text);
    static bool IsPluralizedFormat(std::string_view text);
    static std::string ControlPluralInOneFewManyOtherFormat(std::string_view text, bool withoutDigitalValue,
                                                            bool holdFormatParameter,
                                                            const std::vector<std::string>& pars);
    static std::string Format(std::string_view text, const std::vector<std::string>& arguments); // never fails
    static std::string FormatActionErrorMessage(const Dictionary& error); // "" when there is none
    static std::string Localization();                                    // the language's code: "ko"
};

} // namespace orvanta
