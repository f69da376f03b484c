#pragma once

namespace orvanta {

class CostValueType;
class Dictionary;
class LocalizedText;
enum class CardType : int32_t;
enum class CrystalType : int32_t;
enum class DeployHeroControlResult : int32_t;
enum class MapObjectType : int32_t;
enum class RarityType : int32_t;
enum class ResourceType : int32_t;
enum class ShopCategory : int32_t;
enum class SquadMemberRole : int32_t;
enum class SquadType : int32_t;

enum class TimeMemberType : int32_t { millisecond, second, minute, hour, day, month, year };
BOOST_DESCRIBE_ENUM(TimeMemberType, millisecond, second, minute, hour, day, month, year)

// Texts in the player's language: from the locale that the configuration loader has, else from the built-in tables.
// Nothing is kept here, so a new locale counts at once; nothing here raises.
//
// A text may hold numbered places, {0}, and plural ones, {0:apple, apples}: forms for one, few, many and other, of
// which the parameter's number picks. In English, "~" behind a number makes it an ordinal.
class L10N {
public:
    using Texts = std::vector<std::string>;

    static constexpr std::string_view GenetiveLocalizationKeyPostfix = "_genetive"; // of the key for that form

    static const std::string& Localization() { return _localization; } // the language's code, in capitals: "KO"
    static void SetLocalization(std::string_view locale);
    static std::string Empty(); // marks a missing text: visible on test servers, else ""

    // One text. A missing one is Empty, or the key itself on test servers and where `keyIfNotFound` asks for it.
    static std::string GetLocalizedL10NInfo(std::string_view key, bool returnGenetiveIfExists = false,
                                            bool keyIfNotFound = false);
    static std::string GetLocalizedL10NInfoWithParams(std::string_view key, const Texts& parameters,
                                                      bool returnGenetiveIfExists, bool keyIfNotFound);
    static std::string GetLocalizedOrInputValue(std::string_view dictionaryValue); // of a key, or of a text itself
    static std::string GetLocalizedL10NInfoClassIdOrCode(std::string_view classId, std::string_view code,
                                                         std::string_view keyPref);
    static bool Contains(std::string_view key);
    static std::string GetCardName(int32_t classId);
    static std::string GetCardDescriptionKey(int32_t classId);
    static std::string GetCardDescription(int32_t classId);
    static std::string GetCardFragmentName(int32_t classId, int32_t fragmentNum);

    // With parameters
    static std::string Format(std::string_view text, Texts arguments); // of a key, or of a text itself
    static std::string GetLocalizedOrInputValueWithParams(std::string_view text, Texts parameters);
    static std::string GetLocalizedOrInputValueWithLocalizedParams(std::string_view text, Texts parameters);
    static std::string GetPluralized(std::string_view text, Texts parameters);
    static std::string GetPluralizedWithoutDigitalValue(std::string_view text, Texts parameters); // the words alone

    // "3 apples", or "apples" without the number. Held places are still to be filled: "{0} apples"; without the number
    // the word then becomes the parameter.
    static std::string ControlPluralInOneFewManyOtherFormat(std::string_view text, bool withoutDigitalValue,
                                                            bool holdFormatParameter, Texts& parameters);
    static std::string ControlPluralInOneFewManyOtherFormat(std::string_view text, bool withoutDigitalValue,
                                                            bool holdFormatParameter, const Texts& parameters) {
        Texts own = parameters;
        return ControlPluralInOneFewManyOtherFormat(text, withoutDigitalValue, holdFormatParameter, own);
    }
    static bool IsPluralizedFormat(std::string_view text);
    static std::string_view ControlPluralWord(int32_t count, std::string_view one, std::string_view few,
                                              std::string_view many, std::string_view other);
    static int32_t GetPluralParamNumber(int32_t index, const Texts& parameters); // -1: none, or no number

    // "1 500 minerals"; the member's name when its text is missing
    static std::string GetPluralOfResorceTypeEnum(int32_t count, ResourceType type, bool withoutDigitalValue,
                                                  bool genetive);
    static std::string GetPluralOfCrystalTypeEnum(int32_t count, CrystalType type, bool withoutDigitalValue,
                                                  bool genetive);
    static std::string GetPluralOfTimeMemberTypeEnum(int32_t count, TimeMemberType type);

    // Errors of commands, as the rules engine and the server report them: records with a "code". "": there is no text.
    static std::string FormatActionErrorMessage(const Dictionary& error);
    static std::string FormatBuildMoreStoragesMessage(const Dictionary& error); // for the resource under "res"
    static std::string FormatUserLevelMismatchDialogMessage(const Dictionary& error, std::string_view format);
    static std::string FormatMessage(const Dictionary& error, std::string_view code);
    static std::string_view GetInsufficientResourceCode(ResourceType type); // "": there is none

    // Replaces all built-in texts, error messages and names of enumerations by those of the language.
    static void LocalizeConstantMessages();

    // Names as the last pass found them
    static std::string GetLocalizedEnumTypeValueResourceType(ResourceType member);
    static std::string GetLocalizedEnumTypeValueMapObjectType(MapObjectType member);
    static std::string GetLocalizedEnumTypeValueSquadType(SquadType member);
    static std::string GetLocalizedEnumTypeValueSquadMemberRole(SquadMemberRole member);
    static std::string GetLocalizedEnumTypeValueShopCategory(ShopCategory member);
    static std::string GetLocalizedEnumTypeValueShopCategory(std::string_view name);
    static std::string GetLocalizedEnumDeployHeroControlResult(DeployHeroControlResult member);
    static std::string GetLocalizedEnumTypeValueRarityType(RarityType rarity, CardType cardType);

    // Clean-up of one text
    static std::string Clean(std::string_view text);
    static std::string ControlRtlParmBrackets(std::string_view text);      // "{0{" becomes "{0}" in mirrored languages
    static std::string ControlEnglishNumbersSuffix(std::string_view text); // "21~" becomes "21st" in English
    static std::string AddEnglishSuffixToNumberedString(std::string_view digits);

private:
    static std::optional<std::string> GetL10NItem(std::string_view key);
    static std::optional<std::string> GetHardcodedLocale(std::string_view key);
    static std::string GetPluralOf(int32_t count, std::string key, bool withoutDigitalValue, std::string name);

    static inline std::string _localization = "EN";
};

} // namespace orvanta
