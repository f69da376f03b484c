/*
 * Turns the engine's name for the system language into a two-letter code, by searching one
 * constant string of "Name=XX" entries. TwoLetterCodeOf does the search and gives an empty view
 * for a name that is not listed. The other method asks the application for the language and
 * replaces an empty result by "EN", with an error in the log.
 */
#include "platform/device/LocalizationHelpers.h"

#include "core/log/zoLog.h"
#include "engine/base/text/Format.h"
#include "engine/scene/Application.h"

namespace orvanta {

// Belarusian and Indonesian have other codes today; those who receive these know the old ones.
static constexpr std::string_view codes =
    " Afrikaans=AF Arabic=AR Basque=EU Belarusian=BY Bulgarian=BG Catalan=CA Chinese=ZH ChineseSimplified=ZH"
    " ChineseTraditional=ZH Czech=CS Danish=DA Dutch=NL English=EN Estonian=ET Faroese=FO Finnish=FI French=FR"
    " German=DE Greek=EL Hebrew=HE Hungarian=HU Unknown=EN Icelandic=IS Indonesian=IN Italian=IT Japanese=JA"
    " Korean=KO Latvian=LV Lithuanian=LT Norwegian=NO Polish=PL Portuguese=PT Romanian=RO Russian=RU"
    " SerboCroatian=SH Slovak=SK Slovenian=SL Spanish=ES Swedish=SV Thai=TH Turkish=TR Ukrainian=UK Vietnamese=VI";

std::string_view LocalizationHelpers::TwoLetterCodeOf(std::string_view systemLanguage) {
    // The space and the equals sign make the match cover a whole name: " Chinese=" does not hit
    // "ChineseSimplified=". Each entry in the list therefore needs a space before it, the first
    // one too.
    const std::string entry = Format(" {0}=", systemLanguage);
    const size_t found = codes.find(entry);
    // For "English" the entry " English=" has 9 characters, and the two behind it are "EN". The
    // view points into the constant list, so it stays valid after the call.
    return found == std::string_view::npos ? "" : codes.substr(found + entry.size(), 2);
}

std::string LocalizationHelpers::Get2LetterISOLanguageCodeFromSystemLanguage() {
    const std::string language = Application::SystemLanguage();
    const std::string_view code = TwoLetterCodeOf(language);
    if (!code.empty()) return std::string(code);
    // "Unknown" is itself listed as EN and does not come here; a name such as "Hindi" does.
    zoLog::Error("Get2LetterISOLanguageCodeFromSystemLanguage",
                 Format("Unknown system language {0}. Defaulting to {1}", language, "EN"));
    return "EN";
}

} // namespace orvanta
