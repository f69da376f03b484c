/*
 * Answers questions about the rule data by turning them into key paths below "configs" and handing
 * these to the loader. Most methods are one such path; a few walk a whole section to search by
 * something other than its key, or convert what they find. Nothing is copied or remembered between
 * calls, so each call sees the loader's current tree, and before the first load the searches end
 * in their "not found" results. The macros near the end write out the methods that differ only in
 * name and section.
 */
#include "config/ConfigQueryHelpers.h"

#include "config/ConfigLoader.h"
#include "core/collections/DictionaryUtils.h"
#include "engine/base/Container.h"
#include "model/modifiers/ModifierValues.h"
#include "platform/AnalyticsEvents.h"
#include "sync/queue/ActionType.h"

namespace orvanta {

// The order decides which record wins when a code occurs in several sections: with 7 in both units
// and heroes, the unit is returned. Items are left out because buildings are looked up separately,
// so a search through this table never reports `items`.
static constexpr std::pair<ConfigSections, std::string_view> unitSections[] = {
    {ConfigSections::units, "units"},
    {ConfigSections::heroes, "heroes"},
    {ConfigSections::heroes_perks, "heroes_perks"},
    {ConfigSections::units_specials, "units_specials"}};

// Gives null both when a key on the path is absent and when the path ends in something other than
// a dictionary, so callers need only one check.
Dictionary* ConfigQueryHelpers::Find(std::initializer_list<std::string_view> keys) const {
    return _configLoader.Section(keys);
}

// Items are keyed by code, so finding one by class means walking the section in its order until
// both numbers match. The cost grows with the number of items. A record that lacks one of the
// fields reads as -1 there, which no search for ordinary, non-negative numbers matches.
Dictionary* ConfigQueryHelpers::GetConfigItemByClassId(int32_t classId, int32_t level) const {
    const Dictionary* items = Find({"items"});
    if (items == nullptr) return nullptr;
    for (const auto& [code, record] : *items) {
        Dictionary* item = record.AsDictionary();
        if (DictionaryUtils::GetIntOrDefault(item, "class_id", -1) == classId &&
            DictionaryUtils::GetIntOrDefault(item, "level", -1) == level) {
            return item;
        }
    }
    return nullptr;
}

// Tries the sections in the table's order and stops at the first hit. The section is written on
// both outcomes, so a caller may pass an uninitialized variable.
Dictionary* ConfigQueryHelpers::GetConfigAllUnitsByCode(std::string_view code, ConfigSections& section) const {
    for (const auto& [place, name] : unitSections) {
        if (Dictionary* unit = Find({name, code})) {
            section = place;
            return unit;
        }
    }
    // Not a place where anything was found, only a defined value. Callers have to test the
    // returned pointer before they rely on the section.
    section = ConfigSections::units;
    return nullptr;
}

// Keys in the tree are text, so the number is turned into its key first, and both overloads share
// one search.
Dictionary* ConfigQueryHelpers::GetConfigAllUnitsByCode(int32_t code, ConfigSections& section) const {
    return GetConfigAllUnitsByCode(IntKey(code), section);
}

// For callers that don't care where the record was; the section is dropped.
Dictionary* ConfigQueryHelpers::GetConfigAllUnitsByCode(std::string_view code) const {
    ConfigSections section;
    return GetConfigAllUnitsByCode(code, section);
}

Dictionary* ConfigQueryHelpers::GetConfigAllUnitsByCode(int32_t code) const {
    return GetConfigAllUnitsByCode(IntKey(code));
}

// Units go first, so a code that exists in both places gives the unit. Code "9" in the tests is in
// none of the unit sections and therefore comes from "items".
Dictionary* ConfigQueryHelpers::GetConfigUnitsOrBuildingsByCode(std::string_view code) const {
    Dictionary* unit = GetConfigAllUnitsByCode(code);
    return unit != nullptr ? unit : GetConfigItemByCode(code);
}

// A result of 0 covers two cases: no record has this code, or the record has no class_id.
int32_t ConfigQueryHelpers::UnitClassIdByCode(int32_t code) const {
    return DictionaryUtils::GetIntOrDefault(GetConfigAllUnitsByCode(code), "class_id", 0);
}

std::optional<AnalyticsEventTutorialProgressTutorialType>
ConfigQueryHelpers::GetConfigQuestAnalyticsTutorialTypeByCode(int32_t code) const {
    // A missing quest or field becomes an empty text, which is the name of no enumerator, so these
    // cases need no check of their own and end as no value, like an unknown name. The spelling has
    // to match the enumerator exactly.
    const std::string type = DictionaryUtils::GetStringOrEmpty(GetConfigQuestByCode(code), "analytics_tutorial_type");
    return EnumNamed<AnalyticsEventTutorialProgressTutorialType>(type);
}

// Searches the boxes by the "code" inside them and returns the key of the first match, the reverse
// of the usual lookup by key.
std::optional<std::string> ConfigQueryHelpers::GetUniversalBoxId(int32_t code) const {
    const Dictionary* boxes = GetUniversalBoxesConfigs();
    if (boxes == nullptr) return std::nullopt;
    for (const auto& [id, box] : *boxes) {
        const Dictionary* record = box.AsDictionary();
        // The null check can't be left to the default. A box without a code counts as 0, and an
        // entry that is no record would read as 0 too and wrongly answer a search for code 0.
        if (record != nullptr && DictionaryUtils::GetIntOrDefault(record, "code", 0) == code) return id;
    }
    return std::nullopt;
}

// The section maps the name of a type to the commands it covers. The first entry that names a
// known type and lists the command wins; with "fast": ["b", "a"], the command "a" gives `fast`.
// Without the section, or without a match, the type is `user`.
ActionType ConfigQueryHelpers::GetActionType(std::string_view cmd) const {
    const Dictionary* types = GetActionTypes();
    if (types == nullptr) return ActionType::user;
    for (const auto& [name, commands] : *types) {
        // `auto` is a C++ keyword and can't name an enumerator, so the configuration's "auto" is
        // looked up as `auto_`. A name that matches no enumerator gives no type, and its commands
        // are ignored.
        const auto type = EnumNamed<ActionType>(name == "auto" ? "auto_" : name);
        if (type && rules::Lists(commands, cmd)) return *type;
    }
    return ActionType::user;
}

// Reads the value itself rather than a dictionary, so it goes to the loader directly instead of
// through Find. A number is not converted: 5 gives no id. The result owns its text and stays valid
// when the tree is replaced.
std::optional<std::string> ConfigQueryHelpers::GetZoIdSocialCommunityId(std::string_view socialNetwork) const {
    const Value id = _configLoader.Value({"socials", socialNetwork, "community_id"});
    return id.AsText() != nullptr ? std::optional(*id.AsText()) : std::nullopt;
}

// Find starts below "configs" and finds nothing for an empty path, so the node itself has to be
// fetched from the root.
Dictionary* ConfigQueryHelpers::GetConfigs() const {
    return _configLoader.DirectValue({"configs"}).AsDictionary();
}

Dictionary* ConfigQueryHelpers::GetConfigSquadWarV2() const {
    return Find({"SquadWar", "Rewards", "War"});
}
Dictionary* ConfigQueryHelpers::GetRestPoints() const {
    return Find({"rest_points"});
}
Dictionary* ConfigQueryHelpers::GetConfigSquadWarV2Loot() const {
    return Find({"SquadWar", "Rewards", "War", "Loot"});
}
// "Battle" is a sibling of "War" under "Rewards", so this loot is not part of what
// GetConfigSquadWarV2 returns.
Dictionary* ConfigQueryHelpers::GetConfigSquadWarV2BattleLoot() const {
    return Find({"SquadWar", "Rewards", "Battle", "Loot"});
}
Dictionary* ConfigQueryHelpers::GetSquadEventFirstPlaceRewardsConfig() const {
    return Find({"SquadEvents", "Rewards"});
}
Dictionary* ConfigQueryHelpers::GetSquadTournamentScoreByFameConfig() const {
    return Find({"SquadTournament", "ScoreByFame"});
}
Dictionary* ConfigQueryHelpers::GetSquadTournamentSquadScoreMultiplierConfig() const {
    return Find({"SquadTournament", "SquadScoreMultiplier"});
}
Dictionary* ConfigQueryHelpers::GetSquadTournamentNewbeeMultiplierConfig() const {
    return Find({"SquadTournament", "NewbeeMultiplier"});
}
Dictionary* ConfigQueryHelpers::GetSquadTournamentRewardsConfig() const {
    return Find({"SquadTournament", "Rewards"});
}
Dictionary* ConfigQueryHelpers::GetProfileSeasonFameData() const {
    return Find({"Profile", "SeasonFame"});
}

// The others each read one section, or one record of it.
#define SECTION(operation, section)                                                                                    \
    Dictionary* ConfigQueryHelpers::operation() const {                                                                \
        return Find({section});                                                                                        \
    }
// The section has to be a literal or other text, as it becomes the first key; the number becomes
// the second. Find gives null when either is absent.
#define BY_NUMBER(operation, section)                                                                                  \
    Dictionary* ConfigQueryHelpers::operation(int32_t code) const {                                                    \
        return Find({section, IntKey(code)});                                                                          \
    }
// Same path with the code already as text. It can share a method name with the numeric form, since
// the parameter type tells the overloads apart.
#define BY_TEXT(operation, section)                                                                                    \
    Dictionary* ConfigQueryHelpers::operation(std::string_view code) const {                                           \
        return Find({section, code});                                                                                  \
    }

// A line here needs a matching declaration in the class, or it does not compile. A declaration
// without its line does compile and fails only when a call is linked. Section names are matched as
// written, and their styles are mixed: "squad_exp" but "SquadFame".
SECTION(GetConfigCards, "cards")
SECTION(GetConfigFragments, "fragments")
SECTION(GetConfigCampaignMissions, "campaign_missions")
SECTION(GetConfigSpecialEvents, "special_events")
SECTION(GetConfigChristmasTreeSquadReward, "christmas_tree_squad_reward")
SECTION(GetConfigSquadExp, "squad_exp")
SECTION(GetConfigSquadLevels, "squad_levels")
SECTION(GetSquadTasks, "squad_tasks")
SECTION(GetSquadFameConfig, "SquadFame")
SECTION(GetConfigPassStars, "PassStars")
SECTION(GetGrowthFundConfig, "GrowthFund")
SECTION(GetContainersConfig, "containers")
SECTION(GetUniversalBoxesConfigs, "Boxes")
SECTION(GetConfigLeaderboards, "leaderboards")
SECTION(GetIntegrationConfig, "integration")
SECTION(GetActionTypes, "action_types")

BY_NUMBER(GetConfigItemByCode, "items")
BY_NUMBER(GetConfigUnitByCode, "units")
BY_NUMBER(GetConfigHeroByCode, "heroes")
BY_NUMBER(GetConfigHeroPerkByCode, "heroes_perks")
BY_NUMBER(GetConfigUnitSpecialByCode, "units_specials")
BY_NUMBER(GetConfigCardByCode, "cards")
BY_NUMBER(GetConfigFragmentByCode, "fragments")
BY_NUMBER(GetConfigQuestByCode, "quests")
BY_NUMBER(GetConfigMissionDialogByCode, "mission_dialogs")
BY_NUMBER(GetConfigRecommendedAchievmentDialogByCode, "recommended_ach_dialogs")
BY_NUMBER(GetConfigSpecialEventByCode, "special_events")
BY_NUMBER(GetConfigSquadExpByCode, "squad_exp")
BY_NUMBER(GetConfigSquadLevelByCode, "squad_levels")
BY_NUMBER(GetSquadTaskByCode, "squad_tasks")
BY_NUMBER(GetConfigLevelsByCode, "levels")
BY_NUMBER(GetConfigInventoryByCode, "inventory")
BY_NUMBER(GetConfigRubinByCode, "rubin")
BY_NUMBER(GetConfigPassStarsForSeason, "PassStars")

BY_TEXT(GetConfigItemByCode, "items")
BY_TEXT(GetConfigCardByCode, "cards")
BY_TEXT(GetConfigFragmentByCode, "fragments")
BY_TEXT(GetConfigRecommendedAchievmentDialogByCode, "recommended_ach_dialogs")
BY_TEXT(GetConfigCampaignMissionByCode, "campaign_missions")
BY_TEXT(GetSquadTaskByCode, "squad_tasks")
BY_TEXT(GetInvasionSquadRewardsByLevel, "invasion_squad_rewards")
BY_TEXT(GetConfigContainerByCode, "containers")
BY_TEXT(GetConfigDailyOfferByCode, "DailyOffers")
BY_TEXT(GetAsteroidSkin, "AsteroidSkins")
BY_TEXT(GetConfigLeaderboardByName, "leaderboards")
BY_TEXT(GetConfigUrlsByName, "urls")
BY_TEXT(GetConfigConstantByCode, "constants")

#undef SECTION
#undef BY_NUMBER
#undef BY_TEXT

static const RegisteredService<ConfigQueryHelpers> service;

} // namespace orvanta
