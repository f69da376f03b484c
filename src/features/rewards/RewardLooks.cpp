/*
 * Maps a reward's type and value to its icon, name and count. OrvantaPassHelper holds the general
 * rules, with special looks for the embassy; PassRewardData and PassRewardDataItem first decide
 * which of their fields is the value and then use those rules. Since type checks compare enum
 * positions, the order of PassRewardType matters here.
 */
#include "config/GlobalConstants.h"
#include "config/Icons.h"
#include "config/LocalizedText.h"
#include "config/texts/CardsFragmentsConstants.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormOrvantaPort.h"
#include "config/texts/PassConstants.h"
#include "core/collections/Extentions.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Strings.h"
#include "features/boxes/UniversalBoxHelper.h"
#include "features/inventory/InventoryHelper.h"
#include "features/pass/OrvantaPassHelper.h"
#include "features/skins/SkinsHelper.h"
#include "localisation/L10N.h"
#include "localisation/TextHelper.h"
#include "model/world/CostValueType.h"
#include "model/world/CrystalType.h"
#include "model/world/PassRewardData.h"
#include "model/world/PassRewardType.h"
#include "model/world/ResourceType.h"

namespace orvanta {

// Here stand the icons, names and counts of all kinds of reward.

using Type = PassRewardType;

static bool IsPercent(Type type) {
    // Relies on the percent kinds standing together in the enum. A kind put between these two
    // would be treated as a percentage.
    return type >= Type::resource_minerals_percent && type <= Type::resource_gold_ore_percent;
}

// The three kinds that fill a share of the storages.
struct PercentKind {
    ResourceType Resource;
    const OrvantaPassHelper::PercentIcons& Icons;
    const LocalizedText& EmbassyFormat;
};

// What isn't minerals or uranium comes out as gold ore, so callers test IsPercent first.
static PercentKind PercentKindOf(Type type) {
    using Pass = OrvantaPassHelper;
    if (type == Type::resource_minerals_percent)
        return {ResourceType::minerals, Pass::MineralsPercentToIconId,
                GlobalConstants::FormOrvantaPort::MineralsPercentageFormat};
    if (type == Type::resource_uranium_percent)
        return {ResourceType::uranium, Pass::UraniumPercentToIconId,
                GlobalConstants::FormOrvantaPort::UraniumPercentageFormat};
    return {ResourceType::gold_ore, Pass::GoldOrePercentToIconId,
            GlobalConstants::FormOrvantaPort::GoldOrePercentageFormat};
}

static std::string Digits(int32_t value) {
    return TextHelper::ToDigitNumber(value, /*smallSpaceSeparator=*/true);
}

std::string OrvantaPassHelper::GetIconIdByFillPercentage(const PercentIcons& table, int32_t value) {
    // Takes the first threshold that reaches the value, so the table must be ascending and not
    // empty. With 25, 50 and 100, a value of 30 gets the icon of 50, and 120 gets the last one.
    for (const auto& [threshold, icon] : table)
        if (threshold >= value) return std::string(icon);
    return std::string(table.back().second);
}

RewardIcon OrvantaPassHelper::GetIconId(Type rewardType, int32_t value, bool embassy) {
    // Just the embassy shows how full the share is; elsewhere a percent kind falls through to the
    // plain icon of its resource below.
    if (embassy && IsPercent(rewardType)) return {GetIconIdByFillPercentage(PercentKindOf(rewardType).Icons, value)};
    // Crystals have a table for each place, with a height beside the sprite. A crystal that isn't
    // in the table gets an empty icon.
    if (Extentions::IsCrystal(rewardType)) {
        const auto& table = embassy ? GlobalConstants::UICrystallsIconsEmbassy : GlobalConstants::UICrystallsIconsPass;
        const GlobalConstants::IconSetup* icon = GlobalConstants::FindIcon(table, rewardType);
        return icon ? RewardIcon{.IconId = std::string(icon->Sprite), .CrystalHeight = icon->Height} : RewardIcon();
    }
    switch (rewardType) {
    case Type::minerals:
    case Type::resource_minerals_percent:
        return {"ui_icon_pass_minerals"};
    case Type::uranium:
    case Type::resource_uranium_percent:
        return {"ui_icon_pass_uranium"};
    case Type::gold_ore:
    case Type::resource_gold_ore_percent:
        return {"ui_icon_pass_ore"};
    case Type::dark_matter:
        return {"ui_icon_dark_matter"};
    case Type::cards_chest:
        return {SkinsHelper::GetPackIconId(value)};
    case Type::card_full:
        return {std::to_string(value)};
    case Type::rarity:
        return InventoryHelper::GetInventoryIcons(value);
    case Type::spice:
        return {std::string(GlobalConstants::PassRewardIconSpice)};
    case Type::zo_coins:
        return {"ui_icon_zo_coin"};
    case Type::box:
        return {Holder::UniversalBoxHelper->GetUniversalBoxIconId(value)};
    case Type::unknown_card_full:
        return {std::string(GlobalConstants::UnknownCardFullSprite)};
    case Type::pseudo:
        return {InventoryHelper::GetPseudoItemIcon(value)};
    case Type::rest_point:
        return {"ui_rest_point_100"};
    default:
        return {};
    }
}

RewardTexts OrvantaPassHelper::GetCountOrName(Type rewardType, int32_t value) {
    // Another check by enum order: a type outside this range gets neither name nor count.
    if (rewardType < Type::minerals || rewardType > Type::rest_point) return {};
    // Must come before the switch, whose default would show 30 as a plain number and not as "30%".
    if (IsPercent(rewardType)) return {.Count = Format("{0}%", value)};
    switch (rewardType) {
    case Type::cards_chest:
        return {.Name = SkinsHelper::GetPackName(value)};
    case Type::card_full:
        return {.Name = L10N::GetCardName(value)};
    case Type::rarity:
        return {.Name = InventoryHelper::GetInventoryName(value)};
    case Type::box:
        return {.Name = Holder::UniversalBoxHelper->GetUniversalBoxName(value)};
    // These kinds get empty texts on purpose of the switch: the default would print their value as
    // a count.
    case Type::unknown_card_full:
    case Type::card_fragment:
    case Type::pseudo:
        return {};
    default:
        return {.Count = Digits(value)};
    }
}

RewardTexts OrvantaPassHelper::GetCountAndNameByPassRewardType(Type rewardType, int32_t value, bool embassy) {
    // The embassy puts the percentage into the name itself, so Count stays empty.
    if (embassy && IsPercent(rewardType))
        return {.Name = L10N::Format(PercentKindOf(rewardType).EmbassyFormat, {std::to_string(value)})};
    RewardTexts texts = GetCountOrName(rewardType, value);
    // Percent kinds get their resource from PercentKindOf, the others from the general mapping, so
    // 30 percent of minerals has the count "30%" and the name of minerals. Crystals are matched by
    // enumerator name, so each crystal reward type needs a CrystalType with the same name.
    const ResourceType resource = IsPercent(rewardType) ? PercentKindOf(rewardType).Resource
                                                        : CostValueType::MapPassRewardTypeToResourceType(rewardType);
    if (resource != ResourceType::none)
        texts.Name = L10N::GetLocalizedEnumTypeValueResourceType(resource);
    else if (Extentions::IsCrystal(rewardType))
        texts.Name = L10N::GetPluralOfCrystalTypeEnum(1, *EnumNamed<CrystalType>(NameOf(rewardType)),
                                                      /*withoutDigitalValue=*/true, /*genetive=*/false);
    else if (rewardType == Type::rest_point)
        texts.Name = GlobalConstants::DialogStrings::RestPointsHelpTitle.Text();
    return texts;
}

// ---- PassRewardData

int32_t PassRewardData::Number() const {
    // A numeric code wins over the count: code "120" with count 3 gives 120, while a code that
    // doesn't parse gives 3.
    return Strings::ParseInt(code).value_or(count);
}

bool PassRewardData::Equals(const PassRewardData& other) const {
    if (type != other.type) return false;
    const auto boxKey = [](const PassRewardData& box) {
        // A box without a code is known by its count, so count 7 without a code equals the code
        // "7".
        return box.code.empty() ? std::to_string(box.count) : box.code;
    };
    if (type == Type::box) return boxKey(*this) == boxKey(other);
    // Packs, cards and inventory items must also agree in their number. For the remaining kinds
    // the type is enough: 100 and 500 minerals are equal.
    return (type != Type::cards_chest && type != Type::card_full && type != Type::rarity) || Number() == other.Number();
}

RewardIcon PassRewardData::GetIconId() const {
    if (type == Type::card_full) return {std::to_string(count)};
    // A reward without a type can still show an object, whose class id then serves as the icon id.
    if (type == Type::none && AdditionalRewardObjectClassId > 0) return {std::to_string(AdditionalRewardObjectClassId)};
    return OrvantaPassHelper::GetIconId(type, type == Type::rarity ? Number() : count);
}

RewardTexts PassRewardData::GetCountAndName() const {
    const bool isNamedByCode = type == Type::card_full || type == Type::rarity;
    RewardTexts texts = OrvantaPassHelper::GetCountOrName(type, isNamedByCode ? Number() : count);
    // A box with a code takes its name from that code, replacing the one just looked up by count.
    if (type == Type::box && !code.empty()) texts.Name = Holder::UniversalBoxHelper->GetUniversalBoxPreviewName(code);
    return texts;
}

// ---- PassRewardDataItem

PassRewardDataItem::~PassRewardDataItem() = default;

int32_t PassRewardDataItem::Id() const {
    // An explicit id wins, then a numeric code. With id 0 and code "45" the result is 45; with
    // neither it is 0.
    return id != 0 ? id : Strings::ParseInt(code).value_or(0);
}

int32_t PassRewardDataItem::ResourcePercent() const {
    // The count is a percentage just for the percent kinds, so the rest answer 0 and not their
    // amount.
    return IsPercent(type) ? count : 0;
}

bool PassRewardDataItem::IsCrystal() const {
    return Extentions::IsCrystal(type);
}

RewardIcon PassRewardDataItem::GetIconId() const {
    return OrvantaPassHelper::GetIconId(type, Id());
}

std::string PassRewardDataItem::GetNameStaticWrapper(Type type, int32_t code) {
    return OrvantaPassHelper::GetCountAndNameByPassRewardType(type, code).Name;
}

std::string PassRewardDataItem::GetName() const {
    // Without a usable id the count stands in for it, so a card with id 0, no numeric code and
    // count 310 is named as card 310.
    return GetNameStaticWrapper(type, Id() >= 1 ? Id() : count);
}

std::string PassRewardDataItem::GetCount() const {
    // Plain digits for percent kinds too, without the percent sign that GetCountOrName adds.
    return Digits(count);
}

std::string PassRewardDataItem::GetDescriptionText(RarityType rarityType) const {
    // A text set on the item wins over the one derived from its type.
    return OverridenDiscription.empty() ? GetDescriptionText(type, Id(), rarityType) : OverridenDiscription;
}

std::string PassRewardDataItem::GetDescriptionText(Type type, int32_t code, RarityType) const {
    switch (type) {
    case Type::dark_matter:
        return GlobalConstants::PassConstants::PassDarkMatterHint;
    case Type::cards_chest:
        return GlobalConstants::CardsFragmentsConstants::PackGoalDescription;
    case Type::card_full:
        return SkinsHelper::GetCardDescription(code);
    case Type::rarity:
        return InventoryHelper::GetInventoryDescription(code);
    default:
        // Kinds without a description of their own show their name, so a box is described by the
        // name of the box.
        return GetNameStaticWrapper(type, code);
    }
}

} // namespace orvanta
