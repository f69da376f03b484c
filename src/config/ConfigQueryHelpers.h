/*
 * Offers named lookups over the loader's rule data, so that callers don't have to know section
 * names and key paths. The methods take a code as a number or as text and return a node of the
 * loader's own tree, or null. The class holds only a reference to the loader and no state of its
 * own. A returned pointer doesn't own its node, so it should be used at once and fetched again
 * after a load, which replaces the tree.
 */
#pragma once

#include "engine/base/Value.h"

namespace orvanta {

class ConfigLoader;
// Declaring the enums with their underlying type is enough to return them by value here, also
// inside an optional. The type has to agree with the one in the full definition.
enum class ActionType : int32_t;
enum class AnalyticsEventTutorialProgressTutorialType : int32_t;

enum class ConfigSections : int32_t { units = 0, heroes = 1, items = 2, heroes_perks = 3, units_specials = 4 };
// Lists the enumerators a second time to make their names available at run time. A new one has to
// be added here too, or it is missing from that description.
BOOST_DESCRIBE_ENUM(ConfigSections, units, heroes, items, heroes_perks, units_specials)

// Records of the configuration by code; none when there is no such one. Read only, though shared.
class ConfigQueryHelpers {
public:
    // The loader is kept by reference, so it has to outlive this object. It may still be empty at
    // this point, because the tree is only read when a lookup is made.
    explicit ConfigQueryHelpers(ConfigLoader& configLoader) : _configLoader(configLoader) {}

    // Buildings, units, heroes, cards
    Dictionary* GetConfigItemByCode(int32_t code) const;
    // Overloads for number and text lead to the same record: 5 and "5" are one key.
    Dictionary* GetConfigItemByCode(std::string_view code) const;
    // Both fields have to match, and the whole section may be walked, unlike the lookups by code.
    Dictionary* GetConfigItemByClassId(int32_t classId, int32_t level) const; // the first listed
    Dictionary* GetConfigUnitByCode(int32_t code) const;
    Dictionary* GetConfigHeroByCode(int32_t code) const;
    Dictionary* GetConfigHeroPerkByCode(int32_t code) const;
    Dictionary* GetConfigUnitSpecialByCode(int32_t code) const;
    Dictionary* GetConfigAllUnitsByCode(int32_t code) const; // units, heroes, perks or specials
    Dictionary* GetConfigAllUnitsByCode(std::string_view code) const;
    // The section is set to `units` when nothing is found, so check the pointer first.
    Dictionary* GetConfigAllUnitsByCode(int32_t code, ConfigSections& section) const; // where it was found
    Dictionary* GetConfigAllUnitsByCode(std::string_view code, ConfigSections& section) const;
    // Falls back to the items, where the buildings are, when no unit has the code.
    Dictionary* GetConfigUnitsOrBuildingsByCode(std::string_view code) const;
    // Also 0 for a unit whose record has no class_id.
    int32_t UnitClassIdByCode(int32_t code) const; // 0: no such unit
    Dictionary* GetConfigCards() const;
    Dictionary* GetConfigCardByCode(int32_t code) const;
    Dictionary* GetConfigCardByCode(std::string_view code) const;
    Dictionary* GetConfigFragments() const;
    Dictionary* GetConfigFragmentByCode(int32_t code) const;
    Dictionary* GetConfigFragmentByCode(std::string_view code) const;

    // Quests, campaigns, events
    Dictionary* GetConfigQuestByCode(int32_t code) const;
    // No value when the quest or its type is missing, or when the type is not the exact name of an
    // enumerator.
    std::optional<AnalyticsEventTutorialProgressTutorialType>
    GetConfigQuestAnalyticsTutorialTypeByCode(int32_t code) const;
    Dictionary* GetConfigMissionDialogByCode(int32_t code) const;
    Dictionary* GetConfigRecommendedAchievmentDialogByCode(int32_t code) const;
    Dictionary* GetConfigRecommendedAchievmentDialogByCode(std::string_view code) const;
    Dictionary* GetConfigCampaignMissions() const;
    Dictionary* GetConfigCampaignMissionByCode(std::string_view code) const;
    // Another name for the method above, with the same result.
    Dictionary* GetCampaignMissionByCode(std::string_view code) const { return GetConfigCampaignMissionByCode(code); }
    Dictionary* GetConfigSpecialEvents() const;
    Dictionary* GetConfigSpecialEventByCode(int32_t code) const;
    Dictionary* GetConfigChristmasTreeSquadReward() const;

    // Squads
    Dictionary* GetConfigSquadExp() const;
    Dictionary* GetConfigSquadExpByCode(int32_t code) const;
    Dictionary* GetConfigSquadLevels() const;
    Dictionary* GetConfigSquadLevelByCode(int32_t code) const;
    Dictionary* GetSquadTasks() const;
    Dictionary* GetSquadTaskByCode(int32_t code) const;
    Dictionary* GetSquadTaskByCode(std::string_view code) const;
    Dictionary* GetSquadFameConfig() const;
    Dictionary* GetConfigSquadWarV2() const;
    Dictionary* GetRestPoints() const;
    Dictionary* GetConfigSquadWarV2Loot() const;
    Dictionary* GetConfigSquadWarV2BattleLoot() const;
    Dictionary* GetSquadEventFirstPlaceRewardsConfig() const;
    Dictionary* GetSquadTournamentScoreByFameConfig() const;
    Dictionary* GetSquadTournamentSquadScoreMultiplierConfig() const;
    Dictionary* GetSquadTournamentNewbeeMultiplierConfig() const;
    Dictionary* GetSquadTournamentRewardsConfig() const;
    Dictionary* GetInvasionSquadRewardsByLevel(std::string_view level) const;

    // Levels, inventory, passes, boxes, skins
    Dictionary* GetConfigLevelsByCode(int32_t code) const;
    Dictionary* GetConfigInventoryByCode(int32_t code) const;
    Dictionary* GetConfigRubinByCode(int32_t code) const;
    Dictionary* GetConfigPassStars() const;
    // The season number is the key within the section that GetConfigPassStars returns whole.
    Dictionary* GetConfigPassStarsForSeason(int32_t season) const;
    Dictionary* GetGrowthFundConfig() const;
    Dictionary* GetProfileSeasonFameData() const;
    Dictionary* GetContainersConfig() const;
    Dictionary* GetConfigContainerByCode(std::string_view code) const;
    Dictionary* GetConfigDailyOfferByCode(std::string_view code) const;
    Dictionary* GetUniversalBoxesConfigs() const;
    // Gives the box's key, not its record; the first match counts, and a box without a code is
    // found under 0.
    std::optional<std::string> GetUniversalBoxId(int32_t code) const;
    Dictionary* GetAsteroidSkin(std::string_view skinId) const;

    // The rest
    Dictionary* GetConfigLeaderboards() const;
    Dictionary* GetConfigLeaderboardByName(std::string_view name) const;
    Dictionary* GetConfigUrlsByName(std::string_view name) const;
    Dictionary* GetIntegrationConfig() const;
    Dictionary* GetConfigConstantByCode(std::string_view code) const; // the record, not its value
    Dictionary* GetActionTypes() const;
    // If several types list the command, the first in the configuration's order is taken.
    ActionType GetActionType(std::string_view cmd) const; // `user` when it is listed nowhere
    // Only an id stored as text is returned, never one stored as a number.
    std::optional<std::string> GetZoIdSocialCommunityId(std::string_view socialNetwork) const;
    Dictionary* GetConfigs() const; // all of it

private:
    // The common way to the loader for the dictionary lookups. Paths start below "configs", so
    // that key must not be given.
    Dictionary* Find(std::initializer_list<std::string_view> keys) const;

    // Nothing read through it is cached, so a reload needs no notice to this class.
    ConfigLoader& _configLoader;
};

} // namespace orvanta
