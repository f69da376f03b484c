#pragma once

#include "engine/base/Maths.h"

// Constants built into the client. Tables of their own: ClassIds.h, Names.h, Icons.h, and the texts of all screens
// (texts.txt, one header a table in config/texts/).

namespace orvanta {

class Dictionary;

namespace GlobalConstants {

inline constexpr bool IsOv = true;   // this product
inline constexpr bool IsWex = false; // its sibling
inline constexpr std::string_view GAME_NAME_SMALL = "ov";
inline constexpr std::string_view RU_STORE_DEEP_LINK_PREFIX = "orvanta";

// Numbers.
inline constexpr int32_t REFERENCE_WIDTH = 960; // reference screen size of the UI
inline constexpr int32_t REFERENCE_HEIGHT = 640;
inline constexpr float REFERENCE_RATIO = 1.5f;
inline constexpr int32_t TargetDPI = 300;
inline constexpr int32_t TargetFrameRate = 50;  // target frames per second
inline constexpr int32_t TickTime = 20;         // milliseconds
inline constexpr int64_t OneSecondTicks = 1000; // ticks per second, seconds per tick, one second
inline constexpr float TickToSecond = 0.001f;
inline constexpr int32_t OneSecond = 1;
inline constexpr int32_t AttackSpeedUnit = 1000;
inline constexpr int32_t MovementSpeedMultiplier = 100; // a factor and its inverse
inline constexpr float MovementSpeedMultiplierInverse = 0.01f;
inline constexpr int32_t CellSizeUnit = 40;
inline constexpr int32_t DistanceAStarMultiplierInt = 30; // distance factor of the A* path search
inline constexpr float DistanceAStarMultiplierFloat = 30.0f;
inline constexpr int32_t SquareRoot = 141; // 100 times the square root of two, rounded down
inline constexpr int32_t OneHundredPercent = 100;
inline constexpr int32_t BIG_PRIME = 16769023;
inline constexpr int32_t UNITPATH_INDEX_TWO_POINTS = 100000; // the path map that searches for one goal
inline int32_t DEFAULT_WAVE_DEPTH = 400;                     // of the wave path finder; the debug menu changes both
inline int32_t MaxWeightOccupied = 300;                      // cap of an occupied cell's weight
inline constexpr int32_t DRONE_CODE = 1, BOT_CODE = 15;
inline constexpr int32_t SearchObjectRadius = 1;
inline constexpr int32_t MAXIMUM_ACTIONS_PER_ITEM = 6;
inline constexpr int32_t CommandCenterCode = 40101; // item code and map object id of the command center
inline constexpr int32_t CommandCenterMapObjectId = 1;
inline constexpr int32_t CHARTBOOST_OBSTACLE_CODE = 91119;
inline constexpr float WALL_HEIGHT = 2.0f, MeshHeight = 0.05f;
inline constexpr float DragObjectHeight = 4.0f;
inline constexpr float BaseEditObjectHideHeight = 100.0f;
inline constexpr float ObjectsMovingTime = 0.2f; // seconds
inline constexpr float SelectionMovingTime = 0.1f;
inline constexpr float BubbleHeight = 2.5f;
inline constexpr float SelectionBorderScaleAddMultiplier = 0.05f; // selection marker placement
inline constexpr float SelectionPrefabHeight = 0.01f;
inline constexpr float SelectionPrefabYScale = 0.01f;
inline constexpr float RadiusPrefabYAddition = 0.012f;
inline constexpr float SelectionGridY = 0.0f;
inline constexpr int32_t BorderUvsFrequencyMultiplication = 10; // texture repeat of the map border
inline constexpr float FormSelectedObjectFirstAndLastObjectsCollidersXAddition = 30.0f;
inline constexpr float FormSelectedObjectFirstAndLastObjectsCollidersYAddition = 30.0f;
inline constexpr int32_t HitpointsBubblesPool = 20; // pooled bubbles
inline constexpr int32_t TargetBubblesPool = 2;
inline constexpr float LockedShopItemRendererAlpha = 0.25f;
inline constexpr float UI_ANIMATIONS_BOOST_SPEED = 5.0f;
inline constexpr int32_t BadgeScale = 100;
inline constexpr float EmbassyCrystallIconMultiplier = 2.0f;
inline constexpr Vector2 DeleteAccountInputFieldSize{240, 35};
inline constexpr float TCP_TRANSPORT_INITIALIZATION_TIMEOUT_SEC = 3.0f; // seconds
inline constexpr float ConnectionLostShowIconInterval = 3.0f;           // seconds
inline constexpr float TopPreladerWaitTime = 5.0f;
inline constexpr int32_t MessageOnScreenTime = 3; // seconds
inline constexpr float InactiveTimeout = 240.0f;  // seconds of inactivity
inline constexpr float InactiveLastTouchTimeout = 120.0f;
inline constexpr float LastTouchPrecision = 5.0f;
inline constexpr float DELAY_FOR_SKIP_TUTORIAL = 13.0f; // seconds
inline constexpr float BackspaceInStandaloneInputDelayBeforeFirstSymbolDeleting =
    0.6f; // auto-repeat of backspace on desktop, seconds
inline constexpr float BackspaceInStandaloneDeletingInterval = 0.05f;
inline constexpr int32_t SQUAD_SHOULD_TO_DOWNLOAD_PAGES_COUNT_ON_START = 10;
inline constexpr int32_t SquadButtonCounterMaxDisplayValueRestriction = 19; // counters show at most this value
inline constexpr int32_t InboxButtonCounterMaxDisplayValueRestriction = 19;
inline constexpr int32_t MaxSquadItemWidgetDisplayNameSymbolsCount = 20;
inline constexpr float TaskItemWidgetRecommendedAchievementOffset = -30.0f;
inline constexpr int32_t InboxWidgetOffsetBetwennTitleTextAndMessageText = 10;
inline constexpr int64_t CameraWaypointInterval = 1000;     // milliseconds
inline constexpr int32_t PerkEffectCodeOffset = 10'000'000; // a perk's code or class id plus this names its effect
inline constexpr int32_t BombDamageFormIconCode = 1000009;  // icon codes of info lines
inline constexpr int32_t BombDamageRadiusFormIconCode = 1000010;
inline constexpr int32_t BombRearmCostFormIconCode = 1000011;
inline constexpr int32_t BombHitpointsScaleIconCode = 1000000;
inline constexpr int32_t BombDurationScaleIconCode = 1000018;
inline constexpr int32_t ShipEnergyScaleIconCode = 1000019;
inline constexpr int32_t BombTriggerRadiusIconCode = 1000012;
inline constexpr int32_t BombDamageRadiusIconCode = 1000013;
inline constexpr int32_t BombDamageTypeIconCode = 1000014;
inline constexpr int32_t BombTargetsIconCode = 1000015;
inline constexpr int32_t BombFavouriteTargetIconCode = 1000016;
inline constexpr int32_t BombEnergyCostIconCode = 1000017;

// Appended to the code of an object's template.
inline constexpr char DESTROY_EFFECT_POSTFIX[] = ".destroy";
inline constexpr char DESTROYED_EFFECT_POSTFIX[] = ".destroyed";
inline constexpr char DAMAGE_EFFECT_POSTFIX[] = ".damage";
inline constexpr char SELF_DESTROY_EFFECT_POSTFIX[] = ".selfdestroy";
inline constexpr char BACKLAYER_POSTFIX[] = ".backlayer";
inline constexpr char MOVING_DESTROY_EFFECT_SUFFIX[] = ".moving";
inline constexpr char DEPLOY_EFFECT_SUFFIX[] = ".deploy";
inline constexpr char CommonFormat[] = "{0}_common";
inline constexpr char NameCloneFormat[] = "{0}(Clone)";
inline constexpr char DEFAULT_ASSET_VERSION[] = "1";
inline constexpr char SELECT_REPAIR_PLATE_VERSION[] = "1";

// Codes of templates and effects.
inline constexpr char DEPLOY_CAPSULE_CODE[] = "47201";
inline constexpr char RETREAT_EFFECT_CODE[] = "4000001";
inline constexpr char CursorPrefabCode[] = "999990";
inline constexpr char SelectedObjectPlanePrefabCode[] = "999992";
inline constexpr char ObjectSelectionPrefabCode[] = "999996";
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
inline constexpr char NameAndLevelPrefabCode[] = "800003";
inline constexpr char TargetPrefabCode[] = "800004.1";
inline constexpr char HeroTargetPrefabCode[] = "HeroControlBubble";
inline constexpr char RadiusHeroTargetPrefabCode[] = "ground_circles";
inline constexpr char ResourcesCountPrefabCode[] = "800005";
inline constexpr char BuildSitePrefabCode[] = "buildsite";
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
inline constexpr char UpgradeBubbleCode[] = "800006";
inline constexpr char AsteroidBubbleCode[] = "800100";
inline constexpr char AsteroidSquadWarBubbleCode[] = "800101";
inline constexpr char AsteroidSquadWarV2BubbleCode[] = "800101sw2";

// Templates that stand in when a code has none.
inline constexpr std::string_view DefaultObjectPrefabCode = "7777777";
inline constexpr std::string_view DefaultUnitPrefabCode = "7777777";
inline constexpr std::string_view DefaultIconPrefabCode = "7777777";
inline constexpr std::string_view DefaultEffectPrefabCode = "7777777";
inline constexpr std::string_view DefaultBulletPrefabCode = "7777777";
inline constexpr std::string_view DefaultOtherObjPrefabCode = "7777777";
inline bool UseTestBuildingsPrefabs = false, UseTestUnitsPrefabs = false, UseTestOtherPrefabs = false;
inline constexpr bool ShowShopIcons = true;

// Cameras that take pictures of badges and bases.
inline constexpr std::string_view BADGE_RTT_SNAPSHOT_CAMERA_PREFAB_NAME = "UIPrefabs/BadgeRTTCamera";
inline constexpr std::string_view BASE_EDITOR_SNAPSHOT_CAMERA_PREFAB_NAME = "UIPrefabs/BaseSnapshotCamera";

// Tags and layers of scene objects.
inline constexpr char LandMineralTag[] = "LandMineral";
inline constexpr char LandUraniumTag[] = "LandUranium";
inline constexpr char CampaignAsteroidTag[] = "CampaignAsteroid";
inline constexpr char ZegsCampaignAsteroidTag[] = "RuzozCampaignAsteroid";
inline constexpr char AsteroidNamePrefix[] = "asteroid_";
inline constexpr char AsteroidsRuzozMapLayer[] = "AsteroidsRuzozMap";
inline constexpr char AsteroidsMapLayer[] = "AsteroidsMap";
inline constexpr char AsteroidsSquadWarMapLayer[] = "AsteroidsMapSquadWar";
inline constexpr char RuzozBaseLayer[] = "RuzozBase";
inline constexpr char BUILDING_MODE_LAYER[] = "Default";
inline constexpr char MainBubblesLayer[] = "MainBubbles";
inline constexpr char CampaingAsteroidsRuzozBubblesLayer[] = "AsteroidBubblesRuzoz";
inline constexpr char CampaingAsteroidsBubblesLayer[] = "AsteroidBubbles";
inline constexpr char SquadWarAsteroidsBubblesLayer[] = "AsteroidBubblesSquadWar";
inline constexpr char RuzozBaseBubblesLayer[] = "BubblesRuzozBase";
inline constexpr char UpgradeBubblesLayer[] = "Default";

// Text formats. "#" and a colour tag start coloured text, "##" ends it; "#@" is a time, "#&" a golden pass name.
inline constexpr std::string_view AT_CHAR = "@";
inline constexpr std::string_view GOLDEN_PASS_CHAR = "&";
inline constexpr std::string_view GOLDEN_PASS_NAME_FORMAT_STR = "#&{0}##";
inline constexpr std::string_view SpecialSymbolsRegexString = "([@]|[\\&])";
inline constexpr std::string_view DoubleSpace = "  ";
inline constexpr std::string_view StarSymbol = "★";
inline constexpr std::string_view Minus = "-";
inline constexpr std::string_view Percentage = "%";

// Parameters.
inline constexpr std::string_view EmptyTimerStringsZofLabel = "{0}";
inline constexpr std::string_view ParamWithPercentage = "{0}%";
inline constexpr std::string_view ParamWithPlusPercentage = "+{0}%";
inline constexpr std::string_view ParamWithPlus = "+{0}";
inline constexpr std::string_view ParamGreenWithPlus = "#G+{0}##";
inline constexpr std::string_view ParamRedWithPlus = "#R+{0}##";
inline constexpr std::string_view ParamRed = "#R{0}##";
inline constexpr std::string_view ParamGreen = "#G{0}##";
inline constexpr std::string_view TwoParams = "{0}{1}";
inline constexpr std::string_view TwoParamsPointed = "{0}.{1}";
inline constexpr std::string_view TwoParamsSlashN = "{0}\n{1}";
inline constexpr std::string_view TwoParamsDoubleSlashN = "{0}\n\n{1}";
inline constexpr std::string_view TwoParamsDoublePoints = "{0}: {1}";
inline constexpr std::string_view XFormat = "X{0}";
inline constexpr std::string_view PseudoItemXFormat = "x{0}";
inline constexpr std::string_view FormatOneXSmallFormat = "<size=85%><color=#00B6F3>X</color></size>{0}";
inline constexpr std::string_view FormatOneXSmallerFormat = "<size=80%>X</size>{0}";
inline constexpr std::string_view TimeFormatSecondStr = "{0}\n#@{1}##";
inline constexpr std::string_view RoundBracketsMinusValue = " (-{0})";
inline constexpr std::string_view OneParamsR8 = "{0}r8";
inline constexpr std::string_view MillisecondsFormatOneParam = "{0:0.#}";
inline constexpr std::string_view MillisecondsFormatTwoParams = "{0:0.#}{1}";
inline constexpr std::string_view MillisecondsFormatTwoParams2Digits = "{0:0.##}{1}";
inline constexpr std::string_view FormatOneTimeParameterNoColor = "#@{0}##";
inline constexpr std::string_view ParamGreenArrowOrangeParam = "{0} <sprite name=arrow_right> #O{1}##";
inline constexpr std::string_view BuffTMPIcon = "<rotate=-90><sprite name=buff></rotate>";
inline constexpr std::string_view DebuffTMPIcon = "<rotate=90><sprite name=debuff></rotate>";
inline constexpr std::string_view TimerSpriteFormatStr = "<sprite name=time> {0}";

// One parameter.
inline constexpr std::string_view FormatOneParameterX = "x{0}";
inline constexpr std::string_view FormatOneParameterOrange = "#O{0}##";
inline constexpr std::string_view FormatOneParameterOrangePlus = "#O+{0}##";
inline constexpr std::string_view FormatOneParameterBlue = "#B{0}##";
inline constexpr std::string_view FormatOneParameterYellow = "#Y{0}##";
inline constexpr std::string_view FormatOneParameterBlueNewStr = "\n#B{0}##";
inline constexpr std::string_view FormatOneParameterGreen = "#G{0}##";
inline constexpr std::string_view FormatOneParameterGreenPlus = "#G+{0}##";
inline constexpr std::string_view FormatOneParameterRed = "#R{0}##";
inline constexpr std::string_view FormatOneParameterNoColor = "{0}";
inline constexpr std::string_view FormatOneParameterRoundBracketsNoColor = "({0})";
inline constexpr std::string_view FormatOneParameterPlusNoColor = "+{0}";
inline constexpr std::string_view FormatOneParameterRightPlusNoColor = "{0}<size=120%>+</size>";
inline constexpr std::string_view FormatOneParameterRightPlusNoColorWithoutSizeScale = "{0}+";

// Several parameters.
inline constexpr std::string_view FormatTwoParametersNoColor = "{0} {1}";
inline constexpr std::string_view FormatTwoParametersDotsNoColor = "{0}: {1}";
inline constexpr std::string_view FormatTwoParametersNoColor2SlashN = "{0}\n\n{1}";
inline constexpr std::string_view FormatTwoParametersSecondPlusOrangeColor = "{0}#O+{1}##";
inline constexpr std::string_view FormatTwoParametersSecondMinusOrangeColor = "{0}#O-{1}##";
inline constexpr std::string_view FormatTwoParametersSecondOrangeColor = "{0}#O{1}##";
inline constexpr std::string_view FormatTwoParametersSlashFirstOrangeColor = "#O{0}##/{1}";
inline constexpr std::string_view FormatTwoParametersWithBracketForFirst = "({0}) {1}";
inline constexpr std::string_view FormatTwoParametersWithBracketForSecondNoColor = "{0} ({1})";
inline constexpr std::string_view FormatTwoParametersGreen = "{0}#G+{1}##";
inline constexpr std::string_view FormaThreeParametersGreen = "{0}#G+{1}###Y+{2}##";
inline constexpr std::string_view FormatTwoParametersOrange = "{0}#O+{1}##";
inline constexpr std::string_view FormatTwoParametersGreenWithSmallSpace = "{0}<size=50%> </size>#G+{1}##";
inline constexpr std::string_view FormatTwoParametersOrangeGreen = "#O{0}###G+{1}##";
inline constexpr std::string_view FormatTwoParametersMinusGreen = "{0}#G-{1}##";
inline constexpr std::string_view FormatTwoParametersNoPlusRed = "{0}#R{1}##";
inline constexpr std::string_view FormatTwoParametersNoPlusGreen = "{0}#G{1}##";
inline constexpr std::string_view FormatTwoParametersGreenNoPlus = "{0}#G{1}##";
inline constexpr std::string_view FormatTwoParametersNoPlusRedWithSmallSpace = "{0}<size=50%> </size>#R{1}##";
inline constexpr std::string_view FormatTwoParametersGreenNoPlusWithBracket = "({0})#G{1}##";
inline constexpr std::string_view FormatTwoParametersWithBracketForSecondAndBuffGreen = "{0} ({1})#G+{2}##";
inline constexpr std::string_view FormatTwoParametersBlue = "{0}#B+{1}##";
inline constexpr std::string_view FormatThreeParametersGreen = "{0}#G+{1}+{2}##";
inline constexpr std::string_view FormatTwoParametersWithBracketForSecondAndTwoBuffGreen = "{0} ({1})#G+{2}+{3}##";
inline constexpr std::string_view FormatThreeParameters = "{0}{1}{2}";
inline constexpr std::string_view FormatThreeParametersBlue = "{0}#B+{1}+{2}##";
inline constexpr std::string_view FormatThreeParametersLastOrangeColor = "{0} {1} #O{2}##";
inline constexpr std::string_view TwoParamsSlash = "{0}/{1}";
inline constexpr std::string_view TwoParamsSlashWithSpace = "{0} / {1}";
inline constexpr std::string_view TwoParamsSlashFirstIncreased120Percentage = "<size=125%>{0}</size>/{1}";
inline constexpr std::string_view TwoParamsSlashGreen = "#G{0}##/#G{1}##";
inline constexpr std::string_view TwoParamsSlashRed = "#R{0}##/{1}";
inline constexpr std::string_view TwoParamsSlashRedGreen = "#R{0}###G/{1}##";
inline constexpr std::string_view TwoParamsMinus = "{0} - {1}";
inline constexpr std::string_view TwoParamsMinusNoSpaces = "{0}-{1}";
inline constexpr std::string_view TwoParamsMinusNoSpacesWithBrackets = "({0}-{1})";

// Resources as inline sprites, alone and behind a cost.
inline constexpr std::string_view MineralsSpriteTag = "<sprite name=minerals>";
inline constexpr std::string_view UraniumSpriteTag = "<sprite name=uranium>";
inline constexpr std::string_view DeduvasSpriteTag = "<sprite name=deduva>";
inline constexpr std::string_view GoldOreSpriteTag = "<sprite name=gold_ore>";
inline constexpr std::string_view LarvaSpriteTag = "<sprite name=larva>";
inline constexpr std::string_view ChristmasBallSpriteTag = "<sprite name=christmas_ball>";
inline constexpr std::string_view DarkMatterSpriteTag = "<sprite name=dark_matter>";
inline constexpr std::string_view ZoCoinsSpriteTag = "<sprite name=zo_coin>";
inline constexpr std::string_view MineralsFormatCostTag = "{0} <sprite name=minerals>";
inline constexpr std::string_view UraniumFormatCostTag = "{0} <sprite name=uranium>";
inline constexpr std::string_view DeduvasFormatCostTag = "{0} <sprite name=deduva>";
inline constexpr std::string_view GoldOreFormatCostTag = "{0} <sprite name=gold_ore>";
inline constexpr std::string_view LarvaFormatCostTag = "{0} <sprite name=larva>";
inline constexpr std::string_view ChristmasBallFormatCostTag = "{0} <sprite name=christmas_ball>";
inline constexpr std::string_view DarkMatterFormatCostTag = "{0} <sprite name=dark_matter>";
inline constexpr std::string_view ZoCoinsFormatCostTag = "{0} <sprite name=zo_coin>";

// Other texts.
inline constexpr char Deduva[] = "Deduva";
inline constexpr char ItemsNamesLocalizationPrefix[] = "shop_item_";
inline constexpr char ItemsShotNamesLocalizationPrefix[] = "shop_item_short_";
inline constexpr char UnitsNamesLocalizationPrefix[] = "unit_";
inline constexpr char VISITING_FAKE_NAME[] = "__VISIT_NAME__";
inline constexpr char ResponseDecriptionError[] = "Response decription error!";
inline constexpr char Error503FromWWWHeaders[] = "503_error_from_www_headers";
inline constexpr char Error500FromWrapperTimeout[] = "500_error_from_client_timeout";
inline constexpr char LocalizedPopupKey[] = "localized";

// Popups.
inline constexpr std::string_view PopupTypeCustom = "custom";
inline constexpr std::string_view PopupTypeInfo = "info";
inline constexpr std::string_view PopupTypeHouston = "houston";
inline constexpr std::string_view PopupTypeWarning = "warning";
inline constexpr std::string_view PopupTypePromo = "promo";
inline constexpr std::string_view PopupTypeEffectFame = "effect_fame";
inline constexpr std::string_view PopupTypeEffectFameReset = "effect_fame_reset";
inline constexpr std::string_view PopupButtonColorGreen = "green";
inline constexpr std::string_view PopupButtonColorRed = "red";
inline constexpr std::string_view PopupButtonColorGray = "gray";

// Names of stored preferences.
inline constexpr char SQUAD_WAR_EVENTS_COUNT_KEY[] = "SquadWarEventsCount";
inline constexpr char ObtainResourcesByOneClickPrefsKey[] = "OneClickResources";
inline constexpr char UsePerkInBattleKey[] = "use_in_battle_{0}";
inline constexpr char LowMemoryPrefsKey[] = "low_memory";
inline constexpr char LowMemoryCooldownPrefsKey[] = "low_memory_cooldown";
inline constexpr char CHAT_LAST_MSG_TIMESTAMP_KEY[] = "chat_last_msg";
inline constexpr char INBOX_LAST_MSG_TIMESTAMP_KEY[] = "inbox_last_msg";
inline constexpr char MAINTENANCE_STATS_KEY[] = "maintanatnce_stats";
inline constexpr char MESSAGE_INPUT_BOX_LAST_ENTERED_MESSAGE[] = "message_input_box_last_message";
inline constexpr char MESSAGE_INPUT_BOX_LAST_ENTERED_MESSAGE_SQUAD_WAR[] = "message_input_box_last_message_squad_war";
inline constexpr char MESSAGE_COMMANDER_TO_SQUAD_LAST_ENTERED_MESSAGE[] = "commander_to_squad_last_message";
inline constexpr char REPLAY_SHARED_TIMESTAMP_KEY[] = "replay_shared_time";
inline constexpr char REPLAY_WAS_SHARED[] = "replay_was_shared";
inline constexpr char CHAT_MUTED_PLAYERS_KEY[] = "chat_muted_players";
inline constexpr char SQUAD_CHAT_MUTED_PLAYERS_KEY[] = "squad_chat_muted_players";

// Class ids and actions of special kinds.
inline constexpr std::array ClassesWithBulletsVsAir{700, 750};
inline constexpr std::array ClassesWithBullets{10500, 10400, 10800, 10600, 14100, 15100, 21000, 200,
                                               600,   1000,  1400,  1700,  6000,  6100,  6200,  6300};
inline constexpr std::array DamageOverTimeClassIds{2100, 2600, 2900, 3360};
inline constexpr std::array ClassesShouldBeTeleportedInFactory{900, 1200, 1300, 1400};
inline constexpr std::array<std::string_view, 2> AcceptRefuseActions{"accept", "refuse"};
inline constexpr std::array<std::string_view, 3> AcceptRefuseRotateActions{"accept", "refuse", "rotate"};
inline constexpr std::array<std::string_view, 1> AcceptAction{"accept"};

// Status lines of the account service: keys of the locale, or the texts themselves where it has none.
struct ZoIdStatusFormatStrings {
    static constexpr std::string_view OnStartGame = "zoid_setstatus_enter";
    static constexpr std::string_view OnCCUpgrage = "zoid_setstatus_cc_level";
    static constexpr std::string_view OnAnyBuildUpgrade = "zoid_setstatus_upgrade";
    static constexpr std::string_view OnBattleWin = "zoid_setstatus_battle_win";
    static constexpr std::string_view OnAchievementUnlock = "zoid_setstatus_achivement";
    static constexpr std::string_view SquadPrefix = "zoid_squad_prefix";
};

// Item codes of the buffs.
struct AllBuffs {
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
inline constexpr std::array BattleLootBuffsCodes{20003};
inline constexpr std::array CrystalDropBuffsCodes{20004};
inline constexpr std::array ProtectionBuffsCodes{20005, 20006};
inline constexpr std::array AttackerBuffsCodes{20001, 20002, 20007, 20008, 20009, 20010, 20040, 20041,
                                               20042, 20043, 20044, 20045, 20046, 20047, 20048, 20049};
inline constexpr std::array UnitsHPBuffsCodes{20007, 20008, 20010};
inline constexpr std::array UnitsDMGBuffsCodes{20001, 20002, 20009};
inline constexpr std::array BuildingsHPBuffsCodes{20005};
inline constexpr std::array BuildingsDMGBuffsCodes{20006};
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
    for (const auto& [name, locale] : languageMap)
        if (name == language) return locale;
    return {};
}

// Colour tags of the text markup. Cyrillic look-alikes count too; "l" in front changes nothing.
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
inline constexpr Color ZoTextGrayScaleColor{1, 1, 1, 1};
inline constexpr Color COLOR_FOR_SELECTION_GRID{0, 1, 0, 0.5f};

// Offsets within and around a cell.
inline constexpr std::array<Vector3, 12> CellsHorizontal{{{0, 0, 0},
                                                          {-1, 0, 0},
                                                          {1, 0, 0},
                                                          {0, 0, 0},
                                                          {-1, 0, 0},
                                                          {1, 0, 0},
                                                          {0, 0, 0},
                                                          {-1, 0, 0},
                                                          {1, 0, 0},
                                                          {0, 0, 0},
                                                          {-1, 0, 0},
                                                          {1, 0, 0}}};
inline constexpr std::array<Vector3, 12> CellsVertical{{{0, 0, 0},
                                                        {0, 0, -1},
                                                        {0, 0, 1},
                                                        {0, 0, 0},
                                                        {0, 0, -1},
                                                        {0, 0, 1},
                                                        {0, 0, 0},
                                                        {0, 0, -1},
                                                        {0, 0, 1},
                                                        {0, 0, 0},
                                                        {0, 0, -1},
                                                        {0, 0, 1}}};
inline constexpr std::array<Vector3, 12> CellsDiagonalNE{{{0, 0, 0},
                                                          {-1, 0, 0},
                                                          {0, 0, 1},
                                                          {0, 0, 0},
                                                          {-1, 0, 0},
                                                          {0, 0, 1},
                                                          {0, 0, 0},
                                                          {-1, 0, 0},
                                                          {0, 0, 1},
                                                          {0, 0, 0},
                                                          {-1, 0, 0},
                                                          {0, 0, 1}}};
inline constexpr std::array<Vector3, 12> CellsDiagonalSW{{{0, 0, 0},
                                                          {0, 0, -1},
                                                          {1, 0, 0},
                                                          {0, 0, 0},
                                                          {0, 0, -1},
                                                          {1, 0, 0},
                                                          {0, 0, 0},
                                                          {0, 0, -1},
                                                          {1, 0, 0},
                                                          {0, 0, 0},
                                                          {0, 0, -1},
                                                          {1, 0, 0}}};
inline constexpr std::array<Vector3, 12> CellsDiagonalNW{{{0, 0, 0},
                                                          {0, 0, 1},
                                                          {1, 0, 0},
                                                          {0, 0, 0},
                                                          {0, 0, 1},
                                                          {1, 0, 0},
                                                          {0, 0, 0},
                                                          {0, 0, 1},
                                                          {1, 0, 0},
                                                          {0, 0, 0},
                                                          {0, 0, 1},
                                                          {1, 0, 0}}};
inline constexpr std::array<Vector3, 12> CellsDiagonalSE{{{0, 0, 0},
                                                          {-1, 0, 0},
                                                          {0, 0, -1},
                                                          {0, 0, 0},
                                                          {-1, 0, 0},
                                                          {0, 0, -1},
                                                          {0, 0, 0},
                                                          {-1, 0, 0},
                                                          {0, 0, -1},
                                                          {0, 0, 0},
                                                          {-1, 0, 0},
                                                          {0, 0, -1}}};
inline constexpr std::array<Vector3, 9> BulletsSpreadingOut{{{0, 0, 0},
                                                             {1.4f, 0, 0.4f},
                                                             {-1.1f, 0, 1.4f},
                                                             {0.4f, 0, 1.2f},
                                                             {-1.3f, 0, -1.2f},
                                                             {0.4f, 0, -0.5f},
                                                             {1.5f, 0, 1.5f},
                                                             {-1.4f, 0, -0.4f},
                                                             {1.4f, 0, -1.5f}}};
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
inline constexpr std::array<Vector3, 5> PositionsWithinCellDrones{
    {{0, 0, 0.1f}, {-0.15f, 0, 0.15f}, {0.15f, 0, 0.2f}, {-0.1f, 0, 0.15f}, {0.2f, 0, 0.15f}}};
inline constexpr std::array<Vector3, 5> PositionsWithinCellHeight{
    {{0, 0, 0}, {0, 0.5f, 0}, {0, 1, 0}, {0, 1.5f, 0}, {0, 0.75f, 0}}};

std::string FacebookIdForEnv(); // the id of this client at the social network
float TargetFrameTime();        // seconds, by the frame rate that the game asked for
void ResetTargetFrameTime();
float InstantiateMaxTime(); // seconds a frame for making objects; no limit during the first tutorial

// Short texts of a world's buffs of these codes; none during a squad war battle.
std::vector<std::string> GetBuffs(Dictionary* world, std::span<const int32_t> codes);
std::vector<std::string> GetDefendBuffs(Dictionary* world);
std::vector<std::string> GetAttackerBuffs(Dictionary* world);

} // namespace GlobalConstants
} // namespace orvanta
