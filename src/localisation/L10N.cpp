/*
 * Turns keys into texts of the player's language. Except for Contains, the lookups here run
 * through GetLocalizedL10NInfo: the loaded locale comes first, then the built-in tables, and a
 * text that is found passes Clean and ControlRtlParmBrackets. The code in _localization steers the
 * search and the English ordinals. The configuration loader and the locale manager are fetched
 * from Holder at each call, and either may be absent.
 */
#include "localisation/L10N.h"

#include "config/ConfigLoader.h"
#include "config/Feature.h"
#include "config/HintsStrings.h"
#include "config/texts/CardsFragmentsConstants.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Lacks.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/base/text/Strings.h"
#include "localisation/LocaleManager.h"

namespace orvanta {

static bool IsDigit(char character) {
    return character >= '0' && character <= '9';
}

// Capitals are a rule: GetL10NItem searches under this code as it stands, and the ordinals compare
// it with "EN".
void L10N::SetLocalization(std::string_view locale) {
    _localization = Strings::Upper(locale);
}

std::string L10N::Empty() {
    return Feature::TestServer() ? "!!!!" : "";
}

// Lookup

std::optional<std::string> L10N::GetL10NItem(std::string_view key) {
    const ConfigLoader* loader = Holder::ConfigLoader.Get();
    const Dictionary* texts = loader ? loader->Locale(key) : nullptr;
    const Value* text = texts ? texts->Find(_localization) : nullptr;
    // The screen stays while the texts of another language are on their way, and so does the old language.
    if (texts && !text) text = texts->Find(Strings::Upper(loader->LoadedLocale));
    return text ? std::optional(text->ToText()) : std::nullopt;
}

std::optional<std::string> L10N::GetHardcodedLocale(std::string_view key) {
    const auto& languages = GlobalConstants::HintsStrings::PreloaderMessages();
    for (const std::string& language : {Strings::Lower(_localization), std::string("en")}) {
        const auto* texts = languages.Find(language);
        if (const std::string* text = texts ? texts->Find(key) : nullptr) return *text;
    }
    return {};
}

std::string L10N::GetLocalizedL10NInfo(std::string_view key, bool returnGenetiveIfExists, bool keyIfNotFound) {
    if (key.empty()) return Empty();
    std::optional<std::string> text;
    if (returnGenetiveIfExists) text = GetL10NItem(std::string(key).append(GenetiveLocalizationKeyPostfix));
    // Only a missing genitive leads to the plain key; an empty one goes on to the built-in texts.
    if (!text) text = GetL10NItem(key);
    if (!text || text->empty()) text = GetHardcodedLocale(key);
    if (text && !text->empty()) return ControlRtlParmBrackets(Clean(*text));
    const ConfigLoader* loader = Holder::ConfigLoader.Get(); // Before the first texts have come, all are away.
    // A lack is noted only once the texts of the current language are loaded and the loader has no
    // entry at all for the key. Callers that set keyIfNotFound may pass whole sentences, which are
    // no lack.
    if (!keyIfNotFound && loader && Strings::Upper(loader->LoadedLocale) == _localization && !loader->Locale(key))
        Lacks::Noticed("text", key);
    return keyIfNotFound || Feature::TestServer() ? std::string(key) : "";
}

bool L10N::Contains(std::string_view key) {
    // With a loader the built-in tables are not asked, so a key can fail here and still get a text
    // from GetLocalizedL10NInfo.
    const std::optional<std::string> text =
        Holder::ConfigLoader ? Holder::ConfigLoader->GetLocale(key, _localization) : GetHardcodedLocale(key);
    return text && !text->empty();
}

std::string L10N::GetLocalizedOrInputValue(std::string_view dictionaryValue) {
    if (dictionaryValue.empty()) return {};
    return GetLocalizedL10NInfo(dictionaryValue, /*returnGenetiveIfExists=*/false, /*keyIfNotFound=*/true);
}

static int32_t CountPlaces(std::string_view text) { // {0}, each time that it occurs
    int32_t count = 0;
    // Going on from open + 1 finds the inner brace of "{{0}". A plural place, {0:a,b}, does not
    // count, as ':' follows its digits.
    for (size_t open = text.find('{'); open != std::string_view::npos; open = text.find('{', open + 1)) {
        size_t end = open + 1;
        while (end < text.size() && IsDigit(text[end])) ++end;
        if (end > open + 1 && end < text.size() && text[end] == '}') ++count;
    }
    return count;
}

std::string L10N::GetLocalizedL10NInfoWithParams(std::string_view key, const Texts& parameters,
                                                 bool returnGenetiveIfExists, bool keyIfNotFound) {
    if (key.empty()) return {};
    const std::string text = GetLocalizedL10NInfo(key, returnGenetiveIfExists, keyIfNotFound);
    // Occurrences count, not distinct numbers: "{0} of {0}" has two places, so a single parameter
    // leaves it unfilled.
    if (parameters.empty() || CountPlaces(text) != static_cast<int32_t>(parameters.size())) return text;
    return FormatListOrAsIs(text, std::vector<FormatArg>(parameters.begin(), parameters.end()));
}

std::string L10N::GetLocalizedL10NInfoClassIdOrCode(std::string_view classId, std::string_view code,
                                                    std::string_view keyPref) {
    if (!classId.empty()) {
        const std::string key = std::string(keyPref).append(classId);
        // With a code at hand, a missing text comes back as its key and is told apart by that: if
        // "unit_77" has no text, the search goes on with "unit_" and the code.
        const std::string text =
            GetLocalizedL10NInfo(key, /*returnGenetiveIfExists=*/false, /*keyIfNotFound=*/!code.empty());
        if (text != Empty() && (code.empty() || text != key)) return text;
    }
    return code.empty() ? Empty() : GetLocalizedL10NInfo(std::string(keyPref).append(code));
}

std::string L10N::GetCardName(int32_t classId) {
    return GetLocalizedL10NInfo("card_" + std::to_string(classId));
}

std::string L10N::GetCardDescriptionKey(int32_t classId) {
    return "card_desc_" + std::to_string(classId);
}

std::string L10N::GetCardDescription(int32_t classId) {
    return GetLocalizedL10NInfo(GetCardDescriptionKey(classId));
}

std::string L10N::GetCardFragmentName(int32_t classId, int32_t fragmentNum) {
    const std::string_view format = GlobalConstants::CardsFragmentsConstants::FragmentNameFormat;
    return GetCardName(classId) + " " + FormatOrAsIs(format, fragmentNum);
}

// Clean-up

std::string L10N::Clean(std::string_view text) {
    // This quotation mark was read in the wrong encoding.
    std::string clean = Strings::Replace(text, "\u0092", "'");
    if (clean.find('~') != std::string::npos) clean = ControlEnglishNumbersSuffix(clean);
    return Strings::Replace(clean, "\\n", "\n");
}

// Tracks how many digits end the result so far. A "~" behind digits becomes a suffix, one behind
// "}" or at the very start stays for a later pass, and others vanish: "a~b" gives "ab".
std::string L10N::ControlEnglishNumbersSuffix(std::string_view text) {
    if (_localization != "EN" || text.find('~') == std::string_view::npos) return std::string(text);
    std::string result;
    size_t digits = 0; // right before this place
    for (const char character : text) {
        if (character != '~') {
            digits = IsDigit(character) ? digits + 1 : 0;
            result += character;
        } else if (digits > 0) {
            const std::string number = result.substr(result.size() - digits);
            result.replace(result.size() - digits, digits, AddEnglishSuffixToNumberedString(number));
            // The result ends in letters now; in "1~~" the second mark must not take them for
            // digits.
            digits = 0;
        } else if (result.empty() || result.back() == '}') {
            // This stands behind a place that is still to be filled.
            result += character;
        }
    }
    return result;
}

std::string L10N::AddEnglishSuffixToNumberedString(std::string_view digits) {
    std::string result(digits);
    if (digits.empty()) return result;
    // 11, 12, 13 and also 112 take "th" whatever their last digit, so '0' sends them to the
    // default case. 21 has a '2' there and gets "st".
    const bool isTeen = digits.size() > 1 && digits[digits.size() - 2] == '1';
    switch (isTeen ? '0' : digits.back()) {
    case '1':
        return result + "st";
    case '2':
        return result + "nd";
    case '3':
        return result + "rd";
    default:
        return result + "th";
    }
}

std::string L10N::ControlRtlParmBrackets(std::string_view text) {
    std::string result(text);
    if (!Holder::LocaleManager || !Holder::LocaleManager->IsRtlLocale()) return result;
    for (size_t place = 0; place + 2 < result.size(); ++place) {
        const char brace = result[place];
        // Two equal braces around a single digit mark a mirrored place; "{0}" and "{10{" stay as
        // they are.
        if ((brace != '{' && brace != '}') || !IsDigit(result[place + 1]) || result[place + 2] != brace) continue;
        result[place] = '{';
        result[place + 2] = '}';
        // Jumps over the place just mended. In "}0}1}" its closing brace would otherwise match
        // again and turn "{0}1}" into "{0{1}".
        place += 2;
    }
    return result;
}

} // namespace orvanta
