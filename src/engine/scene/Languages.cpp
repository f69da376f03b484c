/*
 * Turns a locale or a language name into one of a fixed set of English names, and reads the user's
 * locale from the environment. What DeviceLocale returns can go straight into LanguageNamed, where
 * an empty locale ends as "Unknown".
 */
#include "engine/scene/Languages.h"

#include "engine/base/text/Strings.h"

namespace orvanta {

// The last two have no code: they are found by their name, or chosen by script and region below.
static constexpr std::pair<std::string_view, std::string_view> languages[] = {
    {"af", "Afrikaans"}, {"ar", "Arabic"},          {"be", "Belarusian"},
    {"bg", "Bulgarian"}, {"ca", "Catalan"},         {"cs", "Czech"},
    {"da", "Danish"},    {"de", "German"},          {"el", "Greek"},
    {"en", "English"},   {"es", "Spanish"},         {"et", "Estonian"},
    {"eu", "Basque"},    {"fa", "Farsi"},           {"fi", "Finnish"},
    {"fo", "Faroese"},   {"fr", "French"},          {"he", "Hebrew"},
    {"hi", "Hindi"},     {"hu", "Hungarian"},       {"id", "Indonesian"},
    {"is", "Icelandic"}, {"it", "Italian"},         {"ja", "Japanese"},
    {"ko", "Korean"},    {"lt", "Lithuanian"},      {"lv", "Latvian"},
    {"nb", "Norwegian"}, {"nl", "Dutch"},           {"nn", "Norwegian"},
    {"no", "Norwegian"}, {"pl", "Polish"},          {"pt", "Portuguese"},
    {"ro", "Romanian"},  {"ru", "Russian"},         {"sk", "Slovak"},
    {"sl", "Slovenian"}, {"sv", "Swedish"},         {"th", "Thai"},
    {"tr", "Turkish"},   {"uk", "Ukrainian"},       {"vi", "Vietnamese"},
    {"zh", "Chinese"},   {"", "ChineseSimplified"}, {"", "ChineseTraditional"},
};

std::string LanguageNamed(std::string_view localeOrName) {
    for (const auto& [code, name] : languages)
        if (name == localeOrName) return std::string(name);
    const std::string locale = Strings::Lower(localeOrName);
    // "en_US.UTF-8" becomes "en_us.utf-8" and is cut at the first mark to "en". Without a mark the
    // whole text is the code.
    const std::string_view code = std::string_view(locale).substr(0, locale.find_first_of("-_.@"));
    // Script or region decides between the two; a bare "zh" matches neither and gets "Chinese"
    // from the table.
    if (code == "zh") {
        const auto says = [&](std::string_view part) { return locale.find(part) != std::string::npos; };
        if (says("hant") || says("tw") || says("hk") || says("mo")) return "ChineseTraditional";
        if (says("hans") || says("cn") || says("sg")) return "ChineseSimplified";
    }
    for (const auto& [known, name] : languages)
        if (known == code && !code.empty()) return std::string(name);
    return "Unknown";
}

std::string DeviceLocale() {
    // The order is the system's own precedence. A variable that is set but empty counts as not
    // set.
    for (const char* variable : {"LC_ALL", "LC_MESSAGES", "LANG"})
        if (const char* value = std::getenv(variable); value && *value) return value;
    return {};
}

} // namespace orvanta
