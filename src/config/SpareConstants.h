/*
 * Holds compile-time values: sizes, timings, object codes, text templates and tables of cell
 * offsets. Each is inline constexpr, so the sources that include the header share one definition
 * of it. The templates number their arguments from {0} and carry two kinds of markup:
 * angle-bracket tags for size, sprite or rotation, and short marks in which # plus one character
 * opens a stretch and ## closes it. Several entries repeat another's value by writing it out again
 * instead of referring to it, so related entries have to be changed together.
 */
#pragma once

#include "engine/base/Maths.h"

namespace orvanta::GlobalConstants {

// These constants are part of the game's list, but nothing reads them: a change here changes nothing.

inline constexpr bool IsOv = true;
inline constexpr std::string_view RU_STORE_DEEP_LINK_PREFIX = "orvanta";
// Width, height and REFERENCE_RATIO are written separately and must agree: 960 / 640 = 1.5.
inline constexpr int32_t REFERENCE_WIDTH = 960;
inline constexpr int32_t REFERENCE_HEIGHT = 640;
// Written as a float literal because dividing the two integer sizes would drop the fraction: 960 /
// 640 in int32_t is 1, not 1.5.
inline constexpr float REFERENCE_RATIO = 1.5f;
inline constexpr int32_t TargetDPI = 300;
inline constexpr int32_t TickTime = 20;
inline constexpr int32_t OneSecond = 1;
inline constexpr int32_t AttackSpeedUnit = 1000;
inline constexpr float MovementSpeedMultiplierInverse = 0.01f;
// The same multiplier as the float below, kept as an integer so that whole-number arithmetic stays
// free of conversions. The two must stay equal, or integer and float distances would no longer be
// on one scale.
inline constexpr int32_t DistanceAStarMultiplierInt = 30;
inline constexpr float DistanceAStarMultiplierFloat = 30.0f;
// The whole in integer percentages. Multiply before dividing by it: 40 * 25 / 100 is 10, while 25
// / 100 * 40 is 0.
inline constexpr int32_t OneHundredPercent = 100;
// Equals 4095 * 4095 - 2. It lies below 2 to the power of 24, so a float holds it exactly, but an
// int32_t product has little room: times 128 is 2146434944 and still fits, times 129 overflows.
inline constexpr int32_t BIG_PRIME = 16769023;
// One declaration defines both codes, so they share the type and both are inline constexpr.
inline constexpr int32_t DRONE_CODE = 1, BOT_CODE = 15;
inline constexpr int32_t SearchObjectRadius = 1;
inline constexpr int32_t MAXIMUM_ACTIONS_PER_ITEM = 6;
inline constexpr int32_t CommandCenterMapObjectId = 1;
inline constexpr int32_t CHARTBOOST_OBSTACLE_CODE = 91119;
inline constexpr float DragObjectHeight = 4.0f;
inline constexpr float BaseEditObjectHideHeight = 100.0f;
inline constexpr float SelectionMovingTime = 0.1f;
inline constexpr float BubbleHeight = 2.5f;
inline constexpr float SelectionBorderScaleAddMultiplier = 0.05f;
inline constexpr float SelectionPrefabYScale = 0.01f;
inline constexpr float SelectionGridY = 0.0f;
inline constexpr int32_t BorderUvsFrequencyMultiplication = 10;
// X and Y have their own additions, equal at present, so one axis can be changed without the
// other.
inline constexpr float FormSelectedObjectFirstAndLastObjectsCollidersXAddition = 30.0f;
inline constexpr float FormSelectedObjectFirstAndLastObjectsCollidersYAddition = 30.0f;
inline constexpr int32_t TargetBubblesPool = 2;
inline constexpr float UI_ANIMATIONS_BOOST_SPEED = 5.0f;
inline constexpr float EmbassyCrystallIconMultiplier = 2.0f;
inline constexpr float TCP_TRANSPORT_INITIALIZATION_TIMEOUT_SEC = 3.0f;
inline constexpr float ConnectionLostShowIconInterval = 3.0f;
inline constexpr float TopPreladerWaitTime = 5.0f;
inline constexpr int32_t MessageOnScreenTime = 3;
inline constexpr float InactiveLastTouchTimeout = 120.0f;
inline constexpr float LastTouchPrecision = 5.0f;
inline constexpr float DELAY_FOR_SKIP_TUTORIAL = 13.0f;
inline constexpr float BackspaceInStandaloneInputDelayBeforeFirstSymbolDeleting = 0.6f;
inline constexpr float BackspaceInStandaloneDeletingInterval = 0.05f;
inline constexpr int32_t SQUAD_SHOULD_TO_DOWNLOAD_PAGES_COUNT_ON_START = 10;
inline constexpr int32_t SquadButtonCounterMaxDisplayValueRestriction = 19;
inline constexpr int32_t MaxSquadItemWidgetDisplayNameSymbolsCount = 20;
inline constexpr float TaskItemWidgetRecommendedAchievementOffset = -30.0f;
inline constexpr int32_t InboxWidgetOffsetBetwennTitleTextAndMessageText = 10;
// Being int64_t, it makes a sum or product with an int32_t run in 64 bits.
inline constexpr int64_t CameraWaypointInterval = 1000;
// These twelve icon codes are distinct but not in numeric order: 1000009 to 1000019 are all taken,
// and 1000000 stands apart. Check the whole group before giving a new icon a number.
inline constexpr int32_t BombDamageFormIconCode = 1000009;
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
// The suffix follows the name without a space: "tank" gives "tank(Clone)". Code that strips or
// compares the suffix has to match it exactly.
inline constexpr char NameCloneFormat[] = "{0}(Clone)";
inline constexpr char SELECT_REPAIR_PLATE_VERSION[] = "1";
// The digits are kept as text, so comparing this code with a numeric id needs a conversion first.
// As a char array its sizeof is 6, because the closing null character counts too.
inline constexpr char DEPLOY_CAPSULE_CODE[] = "47201";
inline constexpr char CursorPrefabCode[] = "999990";
inline constexpr char ObjectSelectionPrefabCode[] = "999996";
inline constexpr char NameAndLevelPrefabCode[] = "800003";
inline constexpr char ResourcesCountPrefabCode[] = "800005";
inline constexpr char BuildSitePrefabCode[] = "buildsite";
inline constexpr char UpgradeBubbleCode[] = "800006";
// The six defaults from here on hold the same text but are separate constants, so one kind can get
// its own fallback without touching the rest. While they are equal, the code alone does not tell
// which kind was asked for.
inline constexpr std::string_view DefaultObjectPrefabCode = "7777777";
inline constexpr std::string_view DefaultUnitPrefabCode = "7777777";
inline constexpr std::string_view DefaultIconPrefabCode = "7777777";
inline constexpr std::string_view DefaultEffectPrefabCode = "7777777";
inline constexpr std::string_view DefaultBulletPrefabCode = "7777777";
inline constexpr std::string_view DefaultOtherObjPrefabCode = "7777777";
inline constexpr bool ShowShopIcons = true;
inline constexpr char AsteroidNamePrefix[] = "asteroid_";
inline constexpr char RuzozBaseLayer[] = "RuzozBase";
// This layer and UpgradeBubblesLayer both name "Default", so objects put on either share one layer
// and cannot be told apart by it.
inline constexpr char BUILDING_MODE_LAYER[] = "Default";
inline constexpr char UpgradeBubblesLayer[] = "Default";
// A view of one character, not a char, so it can be passed where text is expected; comparing it
// with a single char needs AT_CHAR[0].
inline constexpr std::string_view AT_CHAR = "@";
inline constexpr std::string_view GOLDEN_PASS_CHAR = "&";
// Opens a stretch with # and the character of GOLDEN_PASS_CHAR, then closes it with ##: "Nova"
// gives "#&Nova##". The & is written out here, so a change to GOLDEN_PASS_CHAR has to be repeated
// in this text and in the expression below.
inline constexpr std::string_view GOLDEN_PASS_NAME_FORMAT_STR = "#&{0}##";
// After C++ unescaping the pattern is ([@]|[\&]). Its one group captures a single @ or &, the same
// characters as AT_CHAR and GOLDEN_PASS_CHAR; in "#@5##" it finds the @.
inline constexpr std::string_view SpecialSymbolsRegexString = "([@]|[\\&])";
inline constexpr std::string_view DoubleSpace = "  ";
// Not an ASCII character: in UTF-8 it takes three bytes, so size() is 3 although one symbol is
// drawn. Cutting text by bytes could split it.
inline constexpr std::string_view StarSymbol = "★";
inline constexpr std::string_view EmptyTimerStringsZofLabel = "{0}";
// The percent sign is plain text and scales nothing, so the argument must already be a percentage:
// 15 gives "15%", and 0.15 gives "0.15%".
inline constexpr std::string_view ParamWithPercentage = "{0}%";
inline constexpr std::string_view ParamWithPlusPercentage = "+{0}%";
// The plus is fixed text, so the argument should not be negative: 5 gives "+5", but -5 gives
// "+-5".
inline constexpr std::string_view ParamWithPlus = "+{0}";
// The plus stands inside the marked stretch and takes its colour along with the number: 7 gives
// "#G+7##".
inline constexpr std::string_view ParamGreenWithPlus = "#G+{0}##";
inline constexpr std::string_view ParamRedWithPlus = "#R+{0}##";
inline constexpr std::string_view ParamRed = "#R{0}##";
inline constexpr std::string_view ParamGreen = "#G{0}##";
inline constexpr std::string_view TwoParams = "{0}{1}";
inline constexpr std::string_view TwoParamsPointed = "{0}.{1}";
// The escape is a real line break by the time the text is formatted, not a backslash followed by a
// letter.
inline constexpr std::string_view TwoParamsSlashN = "{0}\n{1}";
inline constexpr std::string_view TwoParamsDoubleSlashN = "{0}\n\n{1}";
inline constexpr std::string_view TwoParamsDoublePoints = "{0}: {1}";
// Differs from PseudoItemXFormat only in the capital letter: 3 gives "X3" here and "x3" there.
inline constexpr std::string_view XFormat = "X{0}";
inline constexpr std::string_view PseudoItemXFormat = "x{0}";
// The size and colour tags close right after the X, so the number that follows keeps the size and
// colour of the surrounding text.
inline constexpr std::string_view FormatOneXSmallFormat = "<size=85%><color=#00B6F3>X</color></size>{0}";
inline constexpr std::string_view FormatOneXSmallerFormat = "<size=80%>X</size>{0}";
// The second argument goes on its own line inside an @ stretch: "Ready in" and "5s" give "Ready
// in", a line break, then "#@5s##".
inline constexpr std::string_view TimeFormatSecondStr = "{0}\n#@{1}##";
// Begins with a space so that it can be appended straight to another text. The minus is fixed, so
// pass the size of the reduction: 5 gives " (-5)", and -5 would give " (--5)".
inline constexpr std::string_view RoundBracketsMinusValue = " (-{0})";
inline constexpr std::string_view OneParamsR8 = "{0}r8";
// In this number pattern 0 is a digit that is always written and # one that is left out when it is
// zero: 1.52 gives "1.5" and 2.0 gives "2", without a trailing point.
inline constexpr std::string_view MillisecondsFormatOneParam = "{0:0.#}";
// The second argument follows the number directly, so a unit that needs a gap must bring its own
// space: 1.52 and "s" give "1.5s".
inline constexpr std::string_view MillisecondsFormatTwoParams = "{0:0.#}{1}";
// Keeps up to two decimals: 1.254 and "s" give "1.25s", 1.5 gives "1.5s" and 2.0 gives "2s".
inline constexpr std::string_view MillisecondsFormatTwoParams2Digits = "{0:0.##}{1}";
inline constexpr std::string_view FormatOneTimeParameterNoColor = "#@{0}##";
// Shows a change from one value to another: the old value plain, an arrow sprite, then the new
// value in an O stretch.
inline constexpr std::string_view ParamGreenArrowOrangeParam = "{0} <sprite name=arrow_right> #O{1}##";
// The icon is turned by -90 here and by +90 in DebuffTMPIcon, so the two point in opposite
// directions. The rotation is closed after the sprite, which keeps the text that follows upright.
inline constexpr std::string_view BuffTMPIcon = "<rotate=-90><sprite name=buff></rotate>";
inline constexpr std::string_view DebuffTMPIcon = "<rotate=90><sprite name=debuff></rotate>";
inline constexpr std::string_view TimerSpriteFormatStr = "<sprite name=time> {0}";
inline constexpr std::string_view FormatOneParameterX = "x{0}";
inline constexpr std::string_view FormatOneParameterOrange = "#O{0}##";
inline constexpr std::string_view FormatOneParameterOrangePlus = "#O+{0}##";
inline constexpr std::string_view FormatOneParameterBlue = "#B{0}##";
inline constexpr std::string_view FormatOneParameterYellow = "#Y{0}##";
// The same stretch as FormatOneParameterBlue with a line break in front, so it can be appended to
// a text without adding a separator.
inline constexpr std::string_view FormatOneParameterBlueNewStr = "\n#B{0}##";
inline constexpr std::string_view FormatOneParameterGreen = "#G{0}##";
inline constexpr std::string_view FormatOneParameterGreenPlus = "#G+{0}##";
inline constexpr std::string_view FormatOneParameterRed = "#R{0}##";
// Adds nothing to its argument; it lets code that picks a template by case treat the plain case
// like the marked ones.
inline constexpr std::string_view FormatOneParameterNoColor = "{0}";
inline constexpr std::string_view FormatOneParameterRoundBracketsNoColor = "({0})";
inline constexpr std::string_view FormatOneParameterPlusNoColor = "+{0}";
// The size tag encloses only the plus, so the number keeps its own size; the next template gives
// the same text without the enlargement.
inline constexpr std::string_view FormatOneParameterRightPlusNoColor = "{0}<size=120%>+</size>";
inline constexpr std::string_view FormatOneParameterRightPlusNoColorWithoutSizeScale = "{0}+";
inline constexpr std::string_view FormatTwoParametersNoColor = "{0} {1}";
inline constexpr std::string_view FormatTwoParametersDotsNoColor = "{0}: {1}";
inline constexpr std::string_view FormatTwoParametersNoColor2SlashN = "{0}\n\n{1}";
// The first value stays plain and the plus belongs to the marked part: 10 and 3 give "10#O+3##".
// FormatTwoParametersOrange holds the same text.
inline constexpr std::string_view FormatTwoParametersSecondPlusOrangeColor = "{0}#O+{1}##";
// The minus is part of the template, so the second argument is the amount taken off, without a
// sign: 10 and 3 give "10#O-3##".
inline constexpr std::string_view FormatTwoParametersSecondMinusOrangeColor = "{0}#O-{1}##";
inline constexpr std::string_view FormatTwoParametersSecondOrangeColor = "{0}#O{1}##";
// The first stretch closes before the slash, so the slash and the second value stay unmarked: 2
// and 5 give "#O2##/5".
inline constexpr std::string_view FormatTwoParametersSlashFirstOrangeColor = "#O{0}##/{1}";
inline constexpr std::string_view FormatTwoParametersWithBracketForFirst = "({0}) {1}";
inline constexpr std::string_view FormatTwoParametersWithBracketForSecondNoColor = "{0} ({1})";
inline constexpr std::string_view FormatTwoParametersGreen = "{0}#G+{1}##";
// Of the three # characters in a row, two close the G stretch and the third opens the Y one: 10, 2
// and 3 give "10#G+2###Y+3##". Removing one would break both stretches.
inline constexpr std::string_view FormaThreeParametersGreen = "{0}#G+{1}###Y+{2}##";
inline constexpr std::string_view FormatTwoParametersOrange = "{0}#O+{1}##";
// The space between the values is drawn at half size, which separates them less than a normal
// space would.
inline constexpr std::string_view FormatTwoParametersGreenWithSmallSpace = "{0}<size=50%> </size>#G+{1}##";
// Here too ### is an end followed by a start: 4 and 2 give "#O4###G+2##", an O stretch followed
// directly by a G one.
inline constexpr std::string_view FormatTwoParametersOrangeGreen = "#O{0}###G+{1}##";
inline constexpr std::string_view FormatTwoParametersMinusGreen = "{0}#G-{1}##";
inline constexpr std::string_view FormatTwoParametersNoPlusRed = "{0}#R{1}##";
// Without a fixed plus the second argument brings its own sign, if it needs one.
// FormatTwoParametersGreenNoPlus is the same text.
inline constexpr std::string_view FormatTwoParametersNoPlusGreen = "{0}#G{1}##";
inline constexpr std::string_view FormatTwoParametersGreenNoPlus = "{0}#G{1}##";
inline constexpr std::string_view FormatTwoParametersNoPlusRedWithSmallSpace = "{0}<size=50%> </size>#R{1}##";
inline constexpr std::string_view FormatTwoParametersGreenNoPlusWithBracket = "({0})#G{1}##";
// Takes three arguments: the value, the one in brackets and the bonus. 10, 12 and 2 give "10
// (12)#G+2##".
inline constexpr std::string_view FormatTwoParametersWithBracketForSecondAndBuffGreen = "{0} ({1})#G+{2}##";
inline constexpr std::string_view FormatTwoParametersBlue = "{0}#B+{1}##";
// Both bonuses share one G stretch, unlike FormaThreeParametersGreen, which gives each its own:
// 10, 2 and 3 give "10#G+2+3##".
inline constexpr std::string_view FormatThreeParametersGreen = "{0}#G+{1}+{2}##";
// Takes four arguments: 10, 15, 2 and 3 give "10 (15)#G+2+3##". Passing fewer leaves the last
// places without a value.
inline constexpr std::string_view FormatTwoParametersWithBracketForSecondAndTwoBuffGreen = "{0} ({1})#G+{2}+{3}##";
inline constexpr std::string_view FormatThreeParameters = "{0}{1}{2}";
inline constexpr std::string_view FormatThreeParametersBlue = "{0}#B+{1}+{2}##";
inline constexpr std::string_view FormatThreeParametersLastOrangeColor = "{0} {1} #O{2}##";
inline constexpr std::string_view TwoParamsSlash = "{0}/{1}";
inline constexpr std::string_view TwoParamsSlashWithSpace = "{0} / {1}";
// The tag closes before the slash, so only the first value is enlarged, to 125%.
inline constexpr std::string_view TwoParamsSlashFirstIncreased120Percentage = "<size=125%>{0}</size>/{1}";
// Each value has its own stretch, so the slash between them stays unmarked: 3 and 5 give
// "#G3##/#G5##".
inline constexpr std::string_view TwoParamsSlashGreen = "#G{0}##/#G{1}##";
inline constexpr std::string_view TwoParamsSlashRed = "#R{0}##/{1}";
// The slash belongs to the second stretch and takes its colour: 3 and 5 give "#R3###G/5##". In
// TwoParamsSlashRed the slash and the second value stay unmarked.
inline constexpr std::string_view TwoParamsSlashRedGreen = "#R{0}###G/{1}##";
inline constexpr std::string_view TwoParamsMinus = "{0} - {1}";
inline constexpr std::string_view TwoParamsMinusNoSpaces = "{0}-{1}";
inline constexpr std::string_view TwoParamsMinusNoSpacesWithBrackets = "({0}-{1})";
// These tags insert an icon by its sprite name. The names are repeated in the cost templates
// below, so renaming a sprite means changing both groups.
inline constexpr std::string_view MineralsSpriteTag = "<sprite name=minerals>";
inline constexpr std::string_view UraniumSpriteTag = "<sprite name=uranium>";
inline constexpr std::string_view DeduvasSpriteTag = "<sprite name=deduva>";
inline constexpr std::string_view GoldOreSpriteTag = "<sprite name=gold_ore>";
inline constexpr std::string_view LarvaSpriteTag = "<sprite name=larva>";
inline constexpr std::string_view ChristmasBallSpriteTag = "<sprite name=christmas_ball>";
inline constexpr std::string_view DarkMatterSpriteTag = "<sprite name=dark_matter>";
inline constexpr std::string_view ZoCoinsSpriteTag = "<sprite name=zo_coin>";
// The amount comes first, then a space and the same tag as in MineralsSpriteTag: 500 puts "500 "
// in front of the icon.
inline constexpr std::string_view MineralsFormatCostTag = "{0} <sprite name=minerals>";
inline constexpr std::string_view UraniumFormatCostTag = "{0} <sprite name=uranium>";
inline constexpr std::string_view DeduvasFormatCostTag = "{0} <sprite name=deduva>";
inline constexpr std::string_view GoldOreFormatCostTag = "{0} <sprite name=gold_ore>";
inline constexpr std::string_view LarvaFormatCostTag = "{0} <sprite name=larva>";
inline constexpr std::string_view ChristmasBallFormatCostTag = "{0} <sprite name=christmas_ball>";
inline constexpr std::string_view DarkMatterFormatCostTag = "{0} <sprite name=dark_matter>";
inline constexpr std::string_view ZoCoinsFormatCostTag = "{0} <sprite name=zo_coin>";
// A key is this prefix plus an identifier, as in "unit_" + "12" = "unit_12"; the underscore is
// already included.
inline constexpr char UnitsNamesLocalizationPrefix[] = "unit_";
inline constexpr char ResponseDecriptionError[] = "Response decription error!";
inline constexpr char Error503FromWWWHeaders[] = "503_error_from_www_headers";
inline constexpr char Error500FromWrapperTimeout[] = "500_error_from_client_timeout";
inline constexpr char LocalizedPopupKey[] = "localized";
inline constexpr std::string_view PopupTypeCustom = "custom";
inline constexpr std::string_view PopupTypeInfo = "info";
inline constexpr std::string_view PopupTypeHouston = "houston";
inline constexpr std::string_view PopupTypeWarning = "warning";
inline constexpr std::string_view PopupTypePromo = "promo";
inline constexpr std::string_view PopupButtonColorGreen = "green";
inline constexpr std::string_view PopupButtonColorRed = "red";
inline constexpr std::string_view PopupButtonColorGray = "gray";
// A template, not a finished key: the argument keeps the keys of different perks apart, so 7 gives
// "use_in_battle_7".
inline constexpr char UsePerkInBattleKey[] = "use_in_battle_{0}";
inline constexpr char MAINTENANCE_STATS_KEY[] = "maintanatnce_stats";
inline constexpr char REPLAY_WAS_SHARED[] = "replay_was_shared";
// The element type and length are deduced, so this is std::array<int, 4>; adding a class changes
// the type itself.
inline constexpr std::array ClassesShouldBeTeleportedInFactory{900, 1200, 1300, 1400};
// The length is spelled out in the type here. A longer list fails to compile until the number is
// raised, while a shorter one leaves empty views at the end. In the three lists "accept" comes
// first, so index 0 means the same in each.
inline constexpr std::array<std::string_view, 2> AcceptRefuseActions{"accept", "refuse"};
inline constexpr std::array<std::string_view, 3> AcceptRefuseRotateActions{"accept", "refuse", "rotate"};
inline constexpr std::array<std::string_view, 1> AcceptAction{"accept"};
// With all four components at 1, multiplying another colour by it leaves that colour unchanged.
inline constexpr Color ZoTextGrayScaleColor{1, 1, 1, 1};
// One group of three offsets, the centre, -x and +x, written four times, so entry i equals entry i
// % 3: index 7 is (-1, 0, 0), like index 1. y is 0 throughout, which keeps the cells on the ground
// plane. The tables below have the same layout, so one index picks the matching cell in each.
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
// The same triples along z: centre, -z, +z.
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
// Centre, -x, +z. The two neighbours touch at a corner: the step from (-1, 0, 0) to (0, 0, 1) is
// (1, 0, 1).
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
// Centre, -z, +x: the neighbours of CellsDiagonalNE mirrored through the centre, in swapped order.
// The step between them is again (1, 0, 1), so both tables follow one diagonal on opposite sides
// of the centre.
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
// Centre, +z, +x. The step from the second cell to the third is (1, 0, -1), the other diagonal.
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
// Centre, -x, -z: CellsDiagonalNW mirrored through the centre, with the same step of (1, 0, -1).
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

} // namespace orvanta::GlobalConstants
