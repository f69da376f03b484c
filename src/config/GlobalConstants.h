/*
 * Gathers the numbers, codes, names and colours that the game shares, with a few functions for
 * values known only at run time. Entries marked constexpr are fixed at compile time, while the
 * plain inline variables are single objects shared by all files and can change as the game runs.
 * LocaleOf turns a language name into a locale code by searching languageMap, and GetBuffs takes
 * one of the lists of buff codes to make the texts of that group.
 */
#pragma once

#include "engine/base/Maths.h"

namespace orvanta {

// Only pointers to it appear below, so the declaration is enough and the header need not include
// the class.
class Dictionary;

namespace GlobalConstants {

// This build is not the sibling of the game.
inline constexpr bool IsWex = false;
inline constexpr std::string_view GAME_NAME_SMALL = "ov";

// Numbers.
inline constexpr int32_t TargetFrameRate = 50;
// 64 bits wide, so a product with it is computed in 64 bits: 30 days are 2,592,000,000 ticks, more
// than an int32_t holds.
inline constexpr int64_t OneSecondTicks = 1000; // a tick is a millisecond
// The inverse of OneSecondTicks, so the two have to change together: 1500 ticks times 0.001 are
// 1.5 seconds.
inline constexpr float TickToSecond = 0.001f;
inline constexpr int32_t MovementSpeedMultiplier = 100;      // a straight step, in the units of MoveSpeed
// A configured distance of 100 is thus 2.5 cells; dividing as integers would drop the half.
inline constexpr int32_t CellSizeUnit = 40;                  // the configuration's distances count so many to a cell
// Has to keep its ratio to MovementSpeedMultiplier, or path costs would favour the wrong steps.
// Going two cells across and two along costs 2 * 141 = 282 by diagonals, and 4 * 100 = 400 by
// straight steps.
inline constexpr int32_t SquareRoot = 141;                   // a diagonal step: 100 times √2, rounded down
inline constexpr int32_t UNITPATH_INDEX_TWO_POINTS = 100000; // the path map that searches for one goal
// Not constexpr, because it can be written at run time; it cannot serve as an array size or a
// template argument. Being inline, it is one variable for the whole program, so a change is seen
// wherever the header is used.
inline int32_t DEFAULT_WAVE_DEPTH = 400;                     // of the wave path finder; the debug menu changes it
inline int32_t MaxWeightOccupied = 300;                      // of an occupied cell; the debug menu changes it
inline constexpr int32_t CommandCenterCode = 40101;
inline constexpr float WALL_HEIGHT = 2.0f, MeshHeight = 0.05f;
inline constexpr float ObjectsMovingTime = 0.2f; // seconds
inline constexpr float SelectionPrefabHeight = 0.01f;
// 0.002 more than SelectionPrefabHeight, so the two heights do not coincide.
inline constexpr float RadiusPrefabYAddition = 0.012f;
inline constexpr int32_t HitpointsBubblesPool = 20;
inline constexpr float LockedShopItemRendererAlpha = 0.25f;
inline constexpr int32_t BadgeScale = 100;
inline constexpr Vector2 DeleteAccountInputFieldSize{240, 35};
// Four minutes.
inline constexpr float InactiveTimeout = 240.0f; // seconds
inline constexpr int32_t InboxButtonCounterMaxDisplayValueRestriction = 19;
// A code of 2100 gives 10'002'100. The sums stay apart from the plain codes as long as those are
// below ten million.
inline constexpr int32_t PerkEffectCodeOffset = 10'000'000; // a perk's code or class id plus this names its effect

// Appended to the code of an object's template.
inline constexpr char DESTROY_EFFECT_POSTFIX[] = ".destroy";
// Begins with the whole of DESTROY_EFFECT_POSTFIX, so a test for ".destroy" anywhere in a name
// matches this one too. Compare the full ending to tell them apart.
inline constexpr char DESTROYED_EFFECT_POSTFIX[] = ".destroyed";
inline constexpr char DAMAGE_EFFECT_POSTFIX[] = ".damage";
inline constexpr char SELF_DESTROY_EFFECT_POSTFIX[] = ".selfdestroy";
inline constexpr char BACKLAYER_POSTFIX[] = ".backlayer";
inline constexpr char MOVING_DESTROY_EFFECT_SUFFIX[] = ".moving";
inline constexpr char DEPLOY_EFFECT_SUFFIX[] = ".deploy";
// A pattern, not an ending: the code replaces {0}, so that 123 becomes "123_common".
inline constexpr char CommonFormat[] = "{0}_common";
inline constexpr char DEFAULT_ASSET_VERSION[] = "1";

// Codes of templates and effects.
inline constexpr char RETREAT_EFFECT_CODE[] = "4000001";
// These codes are kept as text even where they are all digits, because others of the same kind are
// not numbers, such as "800004.1" or "HeroControlBubble". Code that takes a template code must not
// parse it as an integer.
inline constexpr char SelectedObjectPlanePrefabCode[] = "999992";
inline constexpr char MineralForBotPrefabCode[] = "999981";
inline constexpr char UraniumForBotPrefabCode[] = "999982";
inline constexpr char GoldOreForBotPrefabCode[] = "999983";
inline constexpr char GoldOreToCollectPrefabCode[] = "999984";
inline constexpr char GoldOreUnableToCollectPrefabCode[] = "999985";
inline constexpr char MineralsToCollectPrefabCode[] = "999994";
inline constexpr char UraniumToCollectPrefabCode[] = "999995";
inline constexpr char MineralsUnableToCollectPrefabCode[] = "999997";
inline constexpr char UraniumUnableToCollectPrefabCode[] = "999998";
inline constexpr char RadiusPrefabCode[] = "999999";
inline constexpr char TargetPrefabCode[] = "800004.1";
inline constexpr char HeroTargetPrefabCode[] = "HeroControlBubble";
inline constexpr char RadiusHeroTargetPrefabCode[] = "ground_circles";
inline constexpr char CrystalDropEffectPrefabCode[] = "crystal_drop";
inline constexpr char CrystalDropReclaimEffectPrefabCode[] = "crystal_drop_reclaim";
inline constexpr char GiftEffectPrefabCode[] = "gift_explosion";

// Bubbles over map objects.
inline constexpr char HitpointsBubbleCode[] = "800000";
inline constexpr char HitpointsBubbleCodeHero[] = "800007";
inline constexpr char ProgressBubbleCode[] = "800001";
inline constexpr char HintBubbleCode[] = "800002";
inline constexpr char NameLevelBubbleCode[] = "800003";
inline constexpr char ResourceCounterBubbleCode[] = "800005";
inline constexpr char AsteroidBubbleCode[] = "800100";
inline constexpr char AsteroidSquadWarBubbleCode[] = "800101";
// Starts with the whole of AsteroidSquadWarBubbleCode, so the two must be compared in full and not
// by their beginning.
inline constexpr char AsteroidSquadWarV2BubbleCode[] = "800101sw2";

// Templates that stand in when a code has none.
inline bool UseTestBuildingsPrefabs = false, UseTestUnitsPrefabs = false, UseTestOtherPrefabs = false;

// Cameras that take pictures of badges and bases.
inline constexpr std::string_view BADGE_RTT_SNAPSHOT_CAMERA_PREFAB_NAME = "UIPrefabs/BadgeRTTCamera";
inline constexpr std::string_view BASE_EDITOR_SNAPSHOT_CAMERA_PREFAB_NAME = "UIPrefabs/BaseSnapshotCamera";

// Tags and layers of scene objects.
inline constexpr char LandMineralTag[] = "LandMineral";
inline constexpr char LandUraniumTag[] = "LandUranium";
inline constexpr char CampaignAsteroidTag[] = "CampaignAsteroid";
// The text differs from the constant's name, so a search for one of them does not find the other.
// The same holds for the layers below, whose constants say Campaing while the texts do not.
inline constexpr char ZegsCampaignAsteroidTag[] = "RuzozCampaignAsteroid";
inline constexpr char AsteroidsRuzozMapLayer[] = "AsteroidsRuzozMap";
inline constexpr char AsteroidsMapLayer[] = "AsteroidsMap";
inline constexpr char AsteroidsSquadWarMapLayer[] = "AsteroidsMapSquadWar";
inline constexpr char MainBubblesLayer[] = "MainBubbles";
inline constexpr char CampaingAsteroidsRuzozBubblesLayer[] = "AsteroidBubblesRuzoz";
inline constexpr char CampaingAsteroidsBubblesLayer[] = "AsteroidBubbles";
inline constexpr char SquadWarAsteroidsBubblesLayer[] = "AsteroidBubblesSquadWar";
inline constexpr char RuzozBaseBubblesLayer[] = "BubblesRuzozBase";

// Texts.
inline constexpr std::string_view Minus = "-";
inline constexpr std::string_view Percentage = "%";
inline constexpr char Deduva[] = "Deduva";
inline constexpr char ItemsNamesLocalizationPrefix[] = "shop_item_";
inline constexpr char ItemsShotNamesLocalizationPrefix[] = "shop_item_short_";
inline constexpr char VISITING_FAKE_NAME[] = "__VISIT_NAME__";

// Popups.
inline constexpr std::string_view PopupTypeEffectFame = "effect_fame";
inline constexpr std::string_view PopupTypeEffectFameReset = "effect_fame_reset";

// Names of stored preferences.
inline constexpr char SQUAD_WAR_EVENTS_COUNT_KEY[] = "SquadWarEventsCount";
// The text is the name under which a value is stored on the device. Changing it leaves the value
// saved under the former name unread, as if the player had never set it.
inline constexpr char ObtainResourcesByOneClickPrefsKey[] = "OneClickResources";
inline constexpr char LowMemoryPrefsKey[] = "low_memory";
inline constexpr char LowMemoryCooldownPrefsKey[] = "low_memory_cooldown";
inline constexpr char CHAT_LAST_MSG_TIMESTAMP_KEY[] = "chat_last_msg";
inline constexpr char INBOX_LAST_MSG_TIMESTAMP_KEY[] = "inbox_last_msg";
inline constexpr char MESSAGE_INPUT_BOX_LAST_ENTERED_MESSAGE[] = "message_input_box_last_message";
// Separate from the key above, so a message begun in one box does not overwrite the one begun in
// the other.
inline constexpr char MESSAGE_INPUT_BOX_LAST_ENTERED_MESSAGE_SQUAD_WAR[] = "message_input_box_last_message_squad_war";
inline constexpr char MESSAGE_COMMANDER_TO_SQUAD_LAST_ENTERED_MESSAGE[] = "commander_to_squad_last_message";
inline constexpr char REPLAY_SHARED_TIMESTAMP_KEY[] = "replay_shared_time";
inline constexpr char CHAT_MUTED_PLAYERS_KEY[] = "chat_muted_players";
inline constexpr char SQUAD_CHAT_MUTED_PLAYERS_KEY[] = "squad_chat_muted_players";

// Class ids of special kinds.
inline constexpr std::array ClassesWithBulletsVsAir{700, 750};
// Not in ascending order, so look for an id by a plain search; a binary search would miss some.
// The element type is deduced from the literals, which is why they are all plain integers.
inline constexpr std::array ClassesWithBullets{10500, 10400, 10800, 10600, 14100, 15100, 21000, 200,
                                               600,   1000,  1400,  1700,  6000,  6100,  6200,  6300};
inline constexpr std::array DamageOverTimeClassIds{2100, 2600, 2900, 3360};

// Status lines of the account service: keys of the locale, or the texts themselves where it has none.
struct ZoIdStatusFormatStrings {
    static constexpr std::string_view OnStartGame = "zoid_setstatus_enter";
    static constexpr std::string_view OnCCUpgrage = "zoid_setstatus_cc_level";
    static constexpr std::string_view OnAnyBuildUpgrade = "zoid_setstatus_upgrade";
    static constexpr std::string_view OnBattleWin = "zoid_setstatus_battle_win";
    static constexpr std::string_view OnAchievementUnlock = "zoid_setstatus_achivement";
    // The prefix is looked up by key like the lines above, and is not itself a complete status
    // line.
    static constexpr std::string_view SquadPrefix = "zoid_squad_prefix";
};

// Item codes of the buffs.
struct AllBuffs {
    // The codes are text here and integers in the lists below. A new buff needs both: its code in
    // this struct, and the same number in the lists of the groups it belongs to.
    static constexpr std::string_view GroundUnitsDMG = "20001";
    static constexpr std::string_view AirUnitsDMG = "20002";
    static constexpr std::string_view BattleLoot = "20003";
    static constexpr std::string_view CrystalDrop = "20004";
    static constexpr std::string_view BuildingsHP = "20005";
    static constexpr std::string_view BuildingsDMG = "20006";
    static constexpr std::string_view AirUnitsHP = "20007";
    static constexpr std::string_view GroundUnitsHP = "20008";
    static constexpr std::string_view AllUnitsDMG = "20009";
    static constexpr std::string_view AllUnitsHP = "20010";
    static constexpr std::string_view AllResourcesProduction = "20011";
    static constexpr std::string_view MineralsProduction = "20012";
    static constexpr std::string_view UraniumProduction = "20013";
    static constexpr std::string_view GoldOreProduction = "20014";
    static constexpr std::string_view GroundHeroDamage = "20040";
    static constexpr std::string_view FlyingHeroDamage = "20041";
    static constexpr std::string_view FlyingHeroHP = "20042";
    static constexpr std::string_view GroundHeroHP = "20043";
    static constexpr std::string_view AllHeroesDamage = "20044";
    static constexpr std::string_view AllHeroesHP = "20045";
    static constexpr std::string_view PrometheusHP = "20046";
    static constexpr std::string_view PrometheusDamage = "20047";
    static constexpr std::string_view HornetDamage = "20048";
    static constexpr std::string_view HornetHP = "20049";
};
// A list even for a single code, so that it can be passed as a span to GetBuffs like the longer
// ones.
inline constexpr std::array BattleLootBuffsCodes{20003};
inline constexpr std::array CrystalDropBuffsCodes{20004};
// What GetDefendBuffs shows: the health and the damage of buildings, in this order, since GetBuffs
// walks the codes from first to last.
inline constexpr std::array ProtectionBuffsCodes{20005, 20006};
// What GetAttackerBuffs shows. Units and heroes are included, while loot (20003), crystals (20004)
// and production (20011 to 20014) are left out, so a world that has only those yields no texts
// here.
inline constexpr std::array AttackerBuffsCodes{20001, 20002, 20007, 20008, 20009, 20010, 20040, 20041,
                                               20042, 20043, 20044, 20045, 20046, 20047, 20048, 20049};
// Air, ground and all units; the codes that concern heroes alone are not in it. The list for
// damage below is built the same way.
inline constexpr std::array UnitsHPBuffsCodes{20007, 20008, 20010};
inline constexpr std::array UnitsDMGBuffsCodes{20001, 20002, 20009};
inline constexpr std::array BuildingsHPBuffsCodes{20005};
inline constexpr std::array BuildingsDMGBuffsCodes{20006};
// Holds the code for all resources next to the three for single ones, so code that sums over the
// list counts both kinds.
inline constexpr std::array ResourcesProductionBuffsCodes{20011, 20012, 20013, 20014};

// System language names and locale codes to the game's locale codes.
inline constexpr std::array<std::pair<std::string_view, std::string_view>, 35> languageMap{
    {{"English", "en"},
     {"Russian", "ru"},
     {"Korean", "ko"},
     {"German", "de"},
     {"French", "fr"},
     {"Japanese", "ja"},
     {"Spanish", "es"},
     {"Italian", "it"},
     {"Portuguese", "ptbr"},
     {"ChineseSimplified", "zh"},
     {"ChineseTraditional", "zh"},
     {"Chinese", "zh"},
     {"Vietnamese", "vi"},
     {"Turkish", "tr"},
     {"Arabic", "ar"},
     {"Hindi", "hi"},
     {"Farsi", "fa"},
     {"en", "en"},
     {"ru", "ru"},
     {"ko", "ko"},
     {"de", "de"},
     {"fr", "fr"},
     {"ja", "ja"},
     {"es", "es"},
     {"it", "it"},
     {"ptbr", "ptbr"},
     {"pt-br", "ptbr"},
     {"zh", "zh"},
     {"vi", "vi"},
     {"tr", "tr"},
     {"ar", "ar"},
     {"pl", "pl"},
     {"uk", "uk"},
     {"hi", "hi"},
     {"fa", "fa"}}};

// Empty for a name or code that is not listed.
constexpr std::string_view LocaleOf(std::string_view language) {
    // The match is exact, including case: "Portuguese" and "pt-br" both give "ptbr", while "PT-BR"
    // gives nothing. The search is linear and stops at the first match, so a name listed twice
    // would use its earlier entry.
    for (const auto& [name, locale] : languageMap)
        if (name == language) return locale;
    // There is no default language here; a caller that needs one has to test for the empty result.
    return {};
}

// Colour tags of the text markup (ZoText.h). Cyrillic look-alikes count too; "l" in front changes nothing.
inline constexpr std::array<std::pair<std::string_view, Color>, 22> ZoTextTagsColorMapping{
    {{"R", {1, 0, 0, 1}},
     {"G", {0.31f, 0.73f, 0.06f, 1}},
     {"B", {0.28f, 0.64f, 1, 1}},
     {"O", {1, 0.52f, 0, 1}},
     {"g", {0.65f, 1, 0.61f, 1}},
     {"Y", {1, 0.78f, 0, 1}},
     {"M", {0.76f, 0.94f, 0.94f, 1}},
     {"W", {1, 1, 1, 1}},
     {"&", {0.9490196f, 0.6745098f, 0.2f, 1}},
     {"В", {0.28f, 0.64f, 1, 1}},
     {"О", {1, 0.52f, 0, 1}},
     {"М", {0.76f, 0.94f, 0.94f, 1}},
     {"lR", {1, 0, 0, 1}},
     {"lG", {0.31f, 0.73f, 0.06f, 1}},
     {"lB", {0.28f, 0.64f, 1, 1}},
     {"lВ", {0.28f, 0.64f, 1, 1}},
     {"lO", {1, 0.52f, 0, 1}},
     {"lО", {1, 0.52f, 0, 1}},
     {"lg", {0.65f, 1, 0.61f, 1}},
     {"lY", {1, 0.78f, 0, 1}},
     {"lM", {0.76f, 0.94f, 0.94f, 1}},
     {"lМ", {0.76f, 0.94f, 0.94f, 1}}}};
// Plain green at half opacity, so what lies under the grid still shows through.
inline constexpr Color COLOR_FOR_SELECTION_GRID{0, 1, 0, 0.5f};

// Offsets within and around a cell.
inline constexpr std::array<Vector3, 9> BulletsSpreadingOut{{{0, 0, 0},
                                                             {1.4f, 0, 0.4f},
                                                             {-1.1f, 0, 1.4f},
                                                             {0.4f, 0, 1.2f},
                                                             {-1.3f, 0, -1.2f},
                                                             {0.4f, 0, -0.5f},
                                                             {1.5f, 0, 1.5f},
                                                             {-1.4f, 0, -0.4f},
                                                             {1.4f, 0, -1.5f}}};
// x and z stay between -0.45 and 0.45 and y is 0, so each point lies flat and less than half a
// unit from the middle along either axis. The first is the middle itself. With 14 entries, a
// larger index has to be wrapped or limited before use: index 15 wrapped gives entry 1.
inline constexpr std::array<Vector3, 14> PositionsWithinCell{{{0, 0, 0},
                                                              {0.4f, 0, 0.4f},
                                                              {-0.1f, 0, 0.4f},
                                                              {-0.4f, 0, 0.2f},
                                                              {0.3f, 0, -0.2f},
                                                              {-0.15f, 0, -0.35f},
                                                              {0.45f, 0, 0.35f},
                                                              {0.25f, 0, 0.15f},
                                                              {-0.3f, 0, -0.25f},
                                                              {-0.2f, 0, 0.1f},
                                                              {0.1f, 0, 0.4f},
                                                              {-0.35f, 0, -0.45f},
                                                              {0.15f, 0, -0.3f},
                                                              {-0.45f, 0, 0.45f}}};
// Unlike the table above it has no point in the middle: z runs from 0.1 to 0.2 in all five. An
// index limited for the 14 positions above does not fit here.
inline constexpr std::array<Vector3, 5> PositionsWithinCellDrones{
    {{0, 0, 0.1f}, {-0.15f, 0, 0.15f}, {0.15f, 0, 0.2f}, {-0.1f, 0, 0.15f}, {0.2f, 0, 0.15f}}};
// Differs in height alone. The entries do not rise steadily: the last, 0.75, lies between the
// second and the third, so the last index is not the highest point.
inline constexpr std::array<Vector3, 5> PositionsWithinCellHeight{
    {{0, 0, 0}, {0, 0.5f, 0}, {0, 1, 0}, {0, 1.5f, 0}, {0, 0.75f, 0}}};

// A production build reads social_app_id from the start settings, and other builds read
// social_test_app_id; the setting has to exist for the kind of build in use.
std::string FacebookIdForEnv(); // the id of this client at the social network
// The first call stores the result, so a later change of the frame rate goes unseen until
// ResetTargetFrameTime is called. A rate of 50 gives 0.02.
float TargetFrameTime();        // seconds, by the frame rate that the game asked for
void ResetTargetFrameTime();
// About 0.067 s once the tutorial is completed, and the largest float before that. Adding to that
// value gains nothing, so use it only to compare elapsed time with. It reads LibModel, which has
// to be set before the call.
float InstantiateMaxTime(); // seconds a frame for making objects; no limit during the first tutorial

// Short texts of a world's buffs of these codes; none during a squad war battle.
std::vector<std::string> GetBuffs(Dictionary* world, std::span<const int32_t> codes);
// Asks for ProtectionBuffsCodes. A null world gives an empty list, as it does for the attacker
// below.
std::vector<std::string> GetDefendBuffs(Dictionary* world);
std::vector<std::string> GetAttackerBuffs(Dictionary* world);

} // namespace GlobalConstants
} // namespace orvanta
