/*
 * Answers questions about the player, units, buffs and options by joining two sources: the world
 * state in LibModel and the configuration. The usual path reads a code from the world, looks up
 * the configured item for that code and takes one field from it, with a default when the field is
 * missing. Several defaults differ between similar methods, so callers depend on which one they
 * ask. Nothing here changes the world.
 */
#include "model/rules/LibProcessor.h"
#include "app/root/AppGlobalState.h"
#include "app/root/AppViews.h"
#include "config/ConfigLoader.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "core/collections/DictionaryUtils.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Error.h"
#include "model/world/LibModel.h"
#include "views/battle/BattleMapView.h"

namespace orvanta {

using Utils = DictionaryUtils;

static Dictionary* Item(int32_t code) {
    return Holder::ConfigQueryHelpers->GetConfigItemByCode(code);
}

// The world holds a code under upgrades, not a level. The level is a field of the item configured
// for that code, and 1 when it can't be found.
int32_t LibProcessor::cc_level(bool ourWorld) {
    LibModel& model = *Holder::LibModel;
    const int32_t code = ourWorld ? model.GetFromOurWorldNoDry(WorldSections::User, "upgrades", "40100")
                                  : model.GetFromOpponentWorldNoDry(WorldSections::User, "upgrades", "40100");
    return Utils::GetIntOrDefault(Item(code), "level", 1);
}

// Unlike cc_level, this answers 0 when the level is unknown, and also while a sync is in progress,
// before the model is touched.
int32_t LibProcessor::current_view_cc_level() {
    if (Holder::AppGlobalState->IsSyncInProgress()) return 0;
    LibModel& model = *Holder::LibModel;
    int32_t code = 0;
    if (!Holder::AppGlobalState->BattleOrReplay()) {
        code = model.Get(WorldSections::User, "upgrades", "40100");
    } else {
        const BattleMapView* battle = Holder::AppViews->BattleMapView();
        // Without a battle view the opponent is taken to be a player. In a battle that isn't PVP
        // the code comes from map object 1 instead of the opponent's upgrades.
        const bool againstPlayer = battle == nullptr || battle->PVP;
        code = againstPlayer ? model.GetFromOpponentWorldNoDry(WorldSections::User, "upgrades", "40100")
                             : model.GetFromOpponentWorldNoDry(WorldSections::Map, "1", "code");
    }
    return Utils::GetIntOrDefault(Item(code), "level", 0);
}

// Gives 0 both before our world is loaded and when reading fails. The failure is logged and goes
// no further, so callers can't tell the two cases apart.
int32_t LibProcessor::level() {
    try {
        LibModel& model = *Holder::LibModel;
        return model.OurWorldLoaded() ? model.GetFromOurWorldNoDry(WorldSections::User, "stats", "level") : 0;
    } catch (...) {
        zoLog::Error(std::current_exception());
        return 0;
    }
}

int32_t LibProcessor::fame() {
    return Holder::LibModel->GetFromOurWorldNoDry(WorldSections::User, "stats", "fame");
}

int32_t LibProcessor::ItemClassByCode(int32_t code) const {
    return Utils::GetIntOrDefault(Item(code), "class_id", 0);
}

// The number is turned into its text key, so both overloads share one lookup among the configured
// units. ItemClassByCode searches the items instead.
int32_t LibProcessor::UnitClassByCode(int32_t code) const {
    return UnitClassByCode(IntKey(code));
}

int32_t LibProcessor::UnitClassByCode(std::string_view code) const {
    return Utils::GetIntOrDefault(Holder::ConfigQueryHelpers->GetConfigAllUnitsByCode(code), "class_id", 0);
}

std::string LibProcessor::GetAssetVersionByUnitCode(std::string_view code) const {
    return Utils::GetValueOrDefault(Holder::ConfigQueryHelpers->GetConfigAllUnitsByCode(code), "asset_version", "1")
        .ToText();
}

bool LibProcessor::GetUnitIsFlying(std::string_view code) const {
    return Utils::GetValueOrDefault(Holder::ConfigQueryHelpers->GetConfigAllUnitsByCode(code), "IsFlying", false)
        .ToBool();
}

// ClassToCode lists the codes that belong to each class name. An unknown class has no list and
// gives false, the same as a code that isn't listed.
bool LibProcessor::IsOfClass(std::string_view name, std::string_view code) const {
    const auto* codes = Holder::ConfigLoader->ClassToCode.Find(name);
    return codes != nullptr && std::ranges::find(*codes, code) != codes->end();
}
bool LibProcessor::IsHeroByCode(std::string_view code) const {
    return IsOfClass(ObjectClasses::Hero, code);
}
bool LibProcessor::IsHeroPerkByCode(std::string_view code) const {
    return IsOfClass(ObjectClasses::HeroPerks, code);
}
bool LibProcessor::IsPerkByCode(std::string_view code) const {
    return IsOfClass(ObjectClasses::Perks, code);
}
bool LibProcessor::IsSpecialPerkByCode(std::string_view code) const {
    return IsOfClass(ObjectClasses::SpecialPerks, code);
}

// Upgrades is keyed by unit class and holds the code the player currently has for it.
// GetUnitLevelByClass builds on this, going from class to code to configured level.
int32_t LibProcessor::GetUnitCodeByClass(int32_t unitClass) {
    return Holder::LibModel->Get(WorldSections::User, "upgrades", IntKey(unitClass));
}

int32_t LibProcessor::GetUnitLevelByClass(int32_t unitClass) {
    return Utils::GetIntOrDefault(Holder::ConfigQueryHelpers->GetConfigUnitByCode(GetUnitCodeByClass(unitClass)),
                                  "level", 1);
}

Dictionary* LibProcessor::GetFeatureByName(std::string_view name) const {
    return Holder::ConfigLoader->Section({"features", name});
}

// Takes the boosted part off the total and limits the rest by the item's buff_cap. With a value of
// 30, boosts of 10 and a cap of 15, 20 remains and 15 is returned. A buff without a configured
// item gives 0.
int32_t LibProcessor::GetBuffValueNoBoostNoCap(std::string_view buffCode) {
    const Dictionary* item = Holder::ConfigQueryHelpers->GetConfigItemByCode(buffCode);
    if (item == nullptr) return 0;
    LibModel& model = *Holder::LibModel;
    const int32_t value = model.GetFromOurWorldNoDry(WorldSections::Buffs, buffCode, "value");
    const int32_t own = value - model.GetFromOurWorldNoDry(WorldSections::BuffsBoosts, buffCode, "value");
    // Boosts greater than the value give 0, not a negative number. Without a configured cap the
    // total value is the upper bound, which leaves the result unchanged as long as the boosts
    // aren't negative.
    return own < 0 ? 0 : std::min(own, Utils::GetIntOrDefault(item, "buff_cap", value));
}

// Here 0 can mean either no configured cap or a cap of 0.
int32_t LibProcessor::GetBuffCap(std::string_view buffCode) const {
    return Utils::GetIntOrDefault(Holder::ConfigQueryHelpers->GetConfigItemByCode(buffCode), "buff_cap", 0);
}

// The fallback is for an absent option. One that is present but of the wrong kind throws, so a
// mistake in the configuration isn't hidden behind the default.
int32_t LibProcessor::GetReviewOpts(std::string_view param, int32_t missing) const {
    const Value value = Holder::ConfigLoader->Value({"review_opts", param});
    if (value.IsNone()) return missing;
    if (!value.AsInt()) throw ConversionError("review_opts/" + std::string(param) + " is no whole number");
    return *value.AsInt();
}

std::vector<std::string> LibProcessor::GetReviewOpts(std::string_view param,
                                                     const std::vector<std::string>& missing) const {
    const Value value = Holder::ConfigLoader->Value({"review_opts", param});
    if (value.IsNone()) return missing;
    // The kind of the elements is checked for the whole list here, which is what allows each text
    // to be dereferenced below. An empty list is a valid answer and doesn't bring in the fallback.
    const List* list = value.AsListOf(ValueKind::Text);
    if (list == nullptr) throw ConversionError("review_opts/" + std::string(param) + " is no list of texts");
    std::vector<std::string> texts;
    for (const Value& text : *list) texts.push_back(*text.AsText());
    return texts;
}

} // namespace orvanta
