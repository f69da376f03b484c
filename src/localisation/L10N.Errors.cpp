// What the rules engine and the server refuse, in the player's words.
#include "localisation/L10N.h"
#include "config/GlobalConstants.h"
#include "config/Names.h"
#include "core/collections/DictionaryUtils.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Enums.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/base/text/Strings.h"
#include "features/skins/CardItem.h"
#include "features/skins/CardsHelper.h"
#include "localisation/TextHelper.h"
#include "model/world/CrystalType.h"
#include "model/world/LibModel.h"
#include "model/world/ResourceType.h"

namespace orvanta {

using Codes = GlobalConstants::ActionsErrorsCodes;

namespace {

// Gives an empty string for an unknown code, which several callers test for. The texts are those
// that LocalizeConstantMessages stored, so they are in the language of its last run.
std::string FormatOf(std::string_view code) {
    const std::string* text = Codes::LocalizationCodes.Find(code);
    return text ? *text : "";
}

// The substitute applies when the key is absent. A member that is present but empty stays empty, a
// difference on which FormatLimitReachedMessage relies.
std::string TextIn(const Dictionary& error, std::string_view key, std::string_view missing = "") {
    const Value* value = error.Find(key);
    return value ? value->ToText() : std::string(missing);
}

// An absent number reads as 0, so a message can still be filled from an incomplete record.
std::string NumberIn(const Dictionary& error, std::string_view key) {
    return TextHelper::ToDigitNumber(DictionaryUtils::GetIntOrDefault(&error, key, 0), false);
}

// Messages that only need members of the record, "#" marks numbers.
struct PlainMessage {
    std::string_view Code;
    // The order gives the placeholders: the first member fills {0}, the second {1}. An unused slot
    // stays empty.
    std::array<std::string_view, 2> Members;
};
// The order of a row has to fit its text, and it differs even between similar codes: the command
// center mismatch passes expected first, the cannon one actual first. For TooEarlyToFinish with
// expected 30 and now 12, {0} becomes 30 and {1} becomes 12.
constexpr PlainMessage plainMessages[] = {
    {Codes::TooEarlyToFinish, {"#expected", "#now"}},
    {Codes::NoData, {"key"}},
    {Codes::WrongFormat, {"expected"}},
    {Codes::CommandUnlike, {"key", "value"}},
    {Codes::CommandCenterUpgradeLevelMismatch, {"#expected", "#actual"}},
    {Codes::CommandCenterUpgradeCannonLevelMismatch, {"#actual", "#expected"}},
    {Codes::UserLevelMismatch, {"#expected", "#actual"}},
};

std::string FormatPlainMessage(const Dictionary& error, const PlainMessage& message) {
    L10N::Texts parameters;
    for (const std::string_view member : message.Members) {
        // Skips the unused slot of a row with one member, so that no empty parameter is passed.
        // The "#" is cut off before the lookup.
        if (!member.empty())
            parameters.push_back(member[0] == '#' ? NumberIn(error, member.substr(1)) : TextIn(error, member));
    }
    return L10N::GetPluralized(FormatOf(message.Code), std::move(parameters));
}

// Tries the name as a resource, then as a crystal, and at last prints it as it stands. Each way
// fills the placeholders differently, so their texts cannot be exchanged.
std::string FormatInsufficientResourceMessage(const Dictionary& error) {
    const std::string name = TextIn(error, "name"), required = NumberIn(error, "required"),
                      have = NumberIn(error, "have");
    if (const auto resource = EnumNamed<ResourceType>(name)) {
        const std::string_view code = L10N::GetInsufficientResourceCode(*resource);
        // A resource without a message of its own ends here with an empty result; the general
        // message below is not used for it. {0} is what the player has, {1} what is needed.
        return code.empty() ? "" : L10N::GetPluralized(FormatOf(code), {have, required});
    }
    if (const auto crystal = EnumNamed<CrystalType>(name)) {
        const int32_t count = DictionaryUtils::GetIntOrDefault(&error, "have", 0);
        // Here {0} already holds the amount together with the crystal's name in the right plural,
        // and {1} is the required number.
        return L10N::GetPluralized(FormatOf(Codes::InsufficientResourceFormat),
                                   {L10N::GetPluralOfCrystalTypeEnum(count, *crystal, false, false), required});
    }
    // The name comes first here, which moves have to {1} and required to {2}.
    return L10N::GetPluralized(FormatOf(Codes::InsufficientResource), {name, have, required});
}

// What a resource lies in: nothing to upgrade means that there is one to build.
struct Store {
    ResourceType Resource;
    // ClassId is the class of the building that LibModel counts. The two codes are the messages
    // for having none of it and for having at least one.
    std::string_view ClassId, BuildCode, UpgradeCode;
};
// A resource that is not listed has no store: the limit message then becomes the general one, and
// FormatBuildMoreStoragesMessage gives nothing.
constexpr Store stores[] = {
    {ResourceType::gold_ore, "30600", Codes::BuildGoldOreStorages, Codes::LimitHasBeenReachedStoragesGoldOre},
    {ResourceType::minerals, "30400", Codes::BuildMineralsStorages, Codes::LimitHasBeenReachedStoragesMinerals},
    {ResourceType::uranium, "30200", Codes::BuildUraniumCollector, Codes::LimitHasBeenReachedCollectorsUranium},
};

// The pointer leads into the constant table and stays valid for the whole run; nullptr means that
// the resource has no row.
const Store* StoreOf(ResourceType resource) {
    const Store* store = std::ranges::find(stores, resource, &Store::Resource);
    return store == std::end(stores) ? nullptr : store;
}

// Distinguishes three cases: a record with an empty name or a resource without a store gets the
// general text, an unknown name gets an empty one and a log entry, and a resource with a store
// gets advice to build or to upgrade.
std::string FormatLimitReachedMessage(const Dictionary& error) {
    const std::string name = TextIn(error, "res", "none");
    if (name.empty()) return FormatOf(Codes::LimitHasBeenReachedNoFormat);
    const auto resource = EnumNamed<ResourceType>(name);
    if (!resource) {
        zoLog::Error("L10N", "An error names an unknown resource: " + name);
        return {};
    }
    const Store* store = StoreOf(*resource);
    if (!store) return FormatOf(Codes::LimitHasBeenReachedNoFormat);
    // Needs Holder::LibModel to be set. With a count of 0 the advice is to build, from 1 on it is
    // to upgrade.
    const bool hasOne = Holder::LibModel->GetBuildingsCount(store->ClassId) > 0;
    return FormatOf(hasOne ? store->UpgradeCode : store->BuildCode);
}

std::string FormatObjLevelRequiredMessage(const Dictionary& error) {
    const std::string classId = TextIn(error, "objClassId");
    std::string name = L10N::GetLocalizedL10NInfo(GlobalConstants::ItemsNamesLocalizationPrefix + classId);
    // Objects and units have their names under different prefixes. The second key is tried when
    // the first gives nothing: for class 30600 it is "unit_30600".
    if (name == L10N::Empty()) name = L10N::GetLocalizedL10NInfo("unit_" + classId);
    return L10N::GetPluralized(FormatOf(Codes::ObjLevelRequired),
                               {name, TextIn(error, "requiredLevel", "0"), TextIn(error, "objLevel", "0")});
}

std::string FormatCardNotActivatedMessage(const Dictionary& error) {
    const std::string format = FormatOf(Codes::CardNotActivatedFormat);
    const auto classId = Strings::ParseInt(TextIn(error, "cardClassId"));
    // Without a readable class or a text there is nothing to say, and the cards are not asked for.
    if (!classId || format.empty()) return {};
    const std::vector<CardItem> cards = Holder::CardsHelper->GetCards(*classId);
    // The class may have several cards; the name of the first stands for all of them.
    return cards.empty() ? std::string() : FormatOrAsIs(format, cards.front().Name.Text());
}

// Goes from the special to the general: the table of plain messages, codes with a formatter of
// their own, codes with a fixed text, and finally the code taken as a key. A code that needs
// parameters must be caught before the fixed texts, or its placeholders would reach the player
// unfilled.
std::string MessageOf(const Dictionary& error) {
    const std::string code = TextIn(error, "code");
    if (const PlainMessage* plain = std::ranges::find(plainMessages, code, &PlainMessage::Code);
        plain != std::end(plainMessages)) {
        return FormatPlainMessage(error, *plain);
    }
    if (code == Codes::InsufficientResource) return FormatInsufficientResourceMessage(error);
    if (code == Codes::LimitHasBeenReached || code == Codes::StoragesLimit) return FormatLimitReachedMessage(error);
    if (code == Codes::ObjLevelRequired) return FormatObjLevelRequiredMessage(error);
    if (code == Codes::CardNotActivatedFormat) return FormatCardNotActivatedMessage(error);
    if (code == Codes::UpgradeExtractors) {
        return L10N::GetPluralized(FormatOf(code),
                                   {L10N::GetLocalizedL10NInfo(GlobalConstants::ItemsNamesLocalizationPrefix +
                                                               TextIn(error, "class_id_to_fix")),
                                    NumberIn(error, "expected")});
    }
    // A record that names no resource passes the word "none" to the text.
    if (code == Codes::NoAsteroids) {
        return L10N::GetPluralized(FormatOf(code), {TextIn(error, "asteroid_res", "none")});
    }
    if (const std::string known = FormatOf(code); !known.empty()) return known;
    const std::string text = L10N::GetLocalizedOrInputValue(code); // Scripts refuse with the key of a text.
    // Getting the input back means that no text was found. The result is then empty, so that the
    // caller does not show a raw code.
    return text == code ? "" : text;
}

} // namespace

// An empty result stands for "no message", both for an unknown code and for a record that could
// not be read. Exceptions from the formatters end here and are logged.
std::string L10N::FormatActionErrorMessage(const Dictionary& error) {
    try {
        return MessageOf(error);
    } catch (...) { // a member of another kind than it should be
        zoLog::Error("L10N", "FormatActionErrorMessage", std::current_exception());
        return {};
    }
}

// An empty view means that the resource has no message of its own;
// FormatInsufficientResourceMessage checks for that before it looks up a text.
std::string_view L10N::GetInsufficientResourceCode(ResourceType type) {
    switch (type) {
    case ResourceType::builders:
        return Codes::InsufficientResourceBuilders;
    case ResourceType::uranium:
        return Codes::InsufficientResourceUranium;
    case ResourceType::minerals:
        return Codes::InsufficientResourceMinerals;
    case ResourceType::spice:
        return Codes::InsufficientResourceSpice;
    case ResourceType::currency:
        return Codes::InsufficientResourceCurrency;
    case ResourceType::gold_ore:
        return Codes::InsufficientResourceGoldOre;
    case ResourceType::dark_matter:
        return Codes::InsufficientResourceDarkMatter;
    case ResourceType::larva:
        return Codes::InsufficientResourceLarva;
    case ResourceType::ornament:
        return Codes::InsufficientResourceOrnament;
    case ResourceType::zo_coins:
        return Codes::InsufficientResourceZoCoins;
    default:
        return {};
    }
}

std::string L10N::FormatBuildMoreStoragesMessage(const Dictionary& error) {
    const std::string name = TextIn(error, "res", "none");
    // An absent or unknown name becomes none, which has no store, so both end with an empty
    // message.
    const Store* store = StoreOf(EnumNamed<ResourceType>(name).value_or(ResourceType::none));
    if (!store) return {};
    const std::string building =
        GetLocalizedL10NInfo(GlobalConstants::ItemsNamesLocalizationPrefix + std::string(store->ClassId));
    const std::string format = FormatOf(Codes::BuildMoreStoragesFormat);
    std::string message;
    // {0} is the localized building and {1} the resource name just as the record gives it. If the
    // parameters do not fit, the text is returned with its placeholders.
    return TryFormat(message, format, building, name) ? ControlEnglishNumbersSuffix(message) : format;
}

// The format comes from the caller. Its {0} is the expected level and {1} the actual one, the same
// order as in the UserLevelMismatch row above.
std::string L10N::FormatUserLevelMismatchDialogMessage(const Dictionary& error, std::string_view format) {
    return GetPluralized(format, {NumberIn(error, "expected"), NumberIn(error, "actual")});
}

// Chooses the parameters by the members that the record has, whatever the code is. The text of
// that code therefore has to expect the order used here.
std::string L10N::FormatMessage(const Dictionary& error, std::string_view code) {
    const std::string format = FormatOf(code);
    if (format.empty()) return {};
    // This pair is tested first, so it wins over required and have when a record holds all four.
    if (error.Contains("expected") && error.Contains("actual"))
        return FormatUserLevelMismatchDialogMessage(error, format);
    // With one of the two numbers absent, the text is returned as it is, with no placeholder
    // filled.
    if (!error.Contains("required") || !error.Contains("have")) return format;
    Texts parameters{NumberIn(error, "have"), NumberIn(error, "required")};
    // A name goes to the front and shifts the numbers: have 5 and required 20 are {0} and {1}
    // without it, but {1} and {2} with it.
    if (error.Contains("name")) parameters.insert(parameters.begin(), TextIn(error, "name"));
    return GetPluralized(format, std::move(parameters));
}

} // namespace orvanta
