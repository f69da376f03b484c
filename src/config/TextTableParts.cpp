/*
 * Picks or builds the texts, colours and icon names that depend on something known only at run
 * time: the platform, a month, a rarity, or whether a translation exists. Functions returning
 * std::string_view hand out text owned elsewhere, while those returning std::string build a new
 * one on each call. Each choice ends in a default, so an unexpected platform, rarity or action
 * still gives a defined result.
 */
#include "config/TextTableParts.h"

#include "config/Icons.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormEngineerConstants.h"
#include "config/texts/FormResourcesInBattleConstants.h"
#include "config/texts/FormUtilityConstants.h"
#include "config/texts/RouletteConstants.h"
#include "config/texts/ShareStrings.h"
#include "core/collections/EnumUtils.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/text/Format.h"
#include "localisation/L10N.h"

namespace orvanta::GlobalConstants {

std::string_view ShareStringsPart::FBMessengerURL() {
    // A platform that is not Android gets the iOS address, whatever it is.
    return PlatformHelper::IsAnyAndroid() ? ShareStrings::FBMessenger_Android_URL : ShareStrings::FBMessenger_Ios_URL;
}

namespace {

// The Google text is the default for a platform that is neither iPhone nor Amazon. The three
// parameters have one type, so swapped arguments would still compile.
std::string_view OfGameServices(const LocalizedText& apple, const LocalizedText& amazon, const LocalizedText& google) {
    if (PlatformHelper::IPhonePlayer()) return apple;
    return PlatformHelper::IsAmazon() ? amazon : google;
}

} // namespace

std::string_view DialogStringsPart::ConnectToGCTitle() {
    return OfGameServices(DialogStrings::connectToGCTitle, DialogStrings::connectToGameCircleTitle,
                          DialogStrings::connectToGPTitle);
}

std::string_view DialogStringsPart::GCConnectionNeeded() {
    return OfGameServices(DialogStrings::gcConnectionNeeded, DialogStrings::gamecircleConnectionNeeded,
                          DialogStrings::gpConnectionNeeded);
}

std::string_view DialogStringsPart::ErrorConnectingToGC() {
    return OfGameServices(DialogStrings::ErrorConnectingToGameCenter, DialogStrings::ErrorConnectingToGameCircle,
                          DialogStrings::ErrorConnectingToGoogle);
}

std::string RouletteConstantsPart::GetRouletteEventName(int32_t eventIndex) {
    // The prefix is a template: the index is put into it first, and the finished key is then
    // looked up.
    return L10N::GetLocalizedL10NInfo(Format(RouletteConstants::RouletteEventNamePrefix, eventIndex), false, true);
}

std::string FormResourcesInBattleConstantsPart::DamagePercentsFormat() {
    // Passing "{0}" as the first argument puts the placeholder back into the result, so the
    // returned text is itself a template with the damage word already filled in.
    return Format(FormResourcesInBattleConstants::PercentageFormat, "{0}",
                  FormResourcesInBattleConstants::DamageText.Text());
}

std::string FormUtilityConstantsPart::AgoFormat() {
    // Keeps {0} open in the same way: with the word "ago" the result is "{0} ago", which a later
    // Format with "5 min" turns into "5 min ago".
    return Format("{0} {1}", "{0}", FormUtilityConstants::ago.Text());
}

std::string FormUtilityConstantsPart::GetMonthStr(Months month) {
    // The enumerator's name is part of the key, so Months::march looks up "fu_march". Renaming an
    // enumerator would break its lookup.
    return L10N::GetLocalizedL10NInfo("fu_" + NameOf(month));
}

std::string FormUtilityConstantsPart::GetMonthStr(int32_t month) {
    // The range is checked before the cast, so 0 or 13 gives an empty text instead of a Months
    // value that has no name.
    return month >= 1 && month <= 12 ? GetMonthStr(static_cast<Months>(month)) : std::string();
}

std::string FormUtilityConstantsPart::GetMonthsStr(std::span<const int32_t> months) {
    std::string names;
    for (int32_t month : months) {
        const std::string name = GetMonthStr(month);
        // The first name gets a space in front, so the list can follow other text directly; later
        // ones get a comma. Invalid months are skipped without a stray comma: 3, 13, 5 gives "
        // March, May" in English. An empty list gives an empty text, without the space.
        if (!name.empty()) names += (names.empty() ? " " : ", ") + name;
    }
    return names;
}

std::string_view FormEngineerConstantsPart::SelectUpdateText(std::string_view latest, std::string_view previous) {
    // L10N::Empty() counts as no text, just like an empty view. The previous text is returned
    // unchecked, so it may be empty too.
    return latest.empty() || latest == L10N::Empty() ? previous : latest;
}

std::string_view FormEngineerConstantsPart::UpdateText() {
    return SelectUpdateText(FormEngineerConstants::UpdateTextR44, FormEngineerConstants::UpdateTextR43);
}

std::string_view FormEngineerConstantsPart::UpdateMiniTitle() {
    // Chosen separately from UpdateText, so the title can come from one release and the text from
    // the other when only one of them is filled in.
    return SelectUpdateText(FormEngineerConstants::UpdateMiniTitleR44, FormEngineerConstants::UpdateMiniTitleR43);
}

std::string FormAltarInfoPart::GetAltarItemText(std::string_view name) {
    const std::string text = L10N::GetLocalizedL10NInfo(name);
    // Without a translation the name itself is returned, so the caller has something to show.
    return text.empty() || text == L10N::Empty() ? std::string(name) : text;
}

Color CardsFragmentsConstantsPart::GetColorByRarity(RarityType rarity) {
    switch (rarity) {
    case RarityType::Rare:
        return ColorRarityRareLevelBack;
    case RarityType::Epic:
        return ColorRarityEpicLevelBack;
    case RarityType::Legendary:
        return ColorRarityLegendaryLevelBack;
    // Common and any value without a case of its own share this branch, as in the two functions
    // below.
    default:
        return ColorRarityCommonLevelBack;
    }
}

// Both colours come from one branch, so a colour cannot be paired with the fade of another rarity.
std::pair<Color, Color> CardsFragmentsConstantsPart::GetContainerItemColorsByRarity(RarityType rarity) {
    switch (rarity) {
    case RarityType::Rare:
        return {ColorRarityRare, ColorRarityRareFade};
    case RarityType::Epic:
        return {ColorRarityEpic, ColorRarityEpicFade};
    case RarityType::Legendary:
        return {ColorRarityLegendary, ColorRarityLegendaryFade};
    default:
        return {ColorRarityCommon, ColorRarityCommonFade};
    }
}

std::string_view CardsFragmentsConstantsPart::GetCardIconSetIdByRarity(RarityType rarity) {
    switch (rarity) {
    case RarityType::Rare:
        return RareCardSetImageId;
    case RarityType::Epic:
        return EpicCardSetImageId;
    case RarityType::Legendary:
        return LegendaryCardSetImageId;
    default:
        return DefaultCardSetImageId;
    }
}

std::string_view SelectedObjectIcons::Get(std::string_view action) {
    const IconName* icon = FindIcon(_iconNamesMap, action);
    // An action without an icon gives an empty view, so callers can test empty() instead of
    // handling a null pointer.
    return icon ? icon->Sprite : std::string_view();
}

std::string_view SelectedObjectIcons::GetCcWithCannonIcon(int32_t cannonLevel) {
    // Level 5 and below, zero and negatives included, use the first icon; 6 and above use the
    // second, so level 9 looks like level 6.
    return cannonLevel < 6 ? CcWithCannonIconLevel05 : CcWithCannonIconLevel6;
}

} // namespace orvanta::GlobalConstants
