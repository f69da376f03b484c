/*
 * Maps keys to sprites, and in some tables to heights, colours or codes. A caller picks the table
 * for the place where the icon is shown and searches it with FindIcon, either by text or by an
 * enumeration's member, whose name then serves as the key. The tables are constexpr and hold views
 * of literals, so an entry found in them stays valid for the whole run. Several tables list the
 * same keys with other sprites or heights, so a new resource or crystal has to be added to each of
 * them.
 */
#pragma once

#include "engine/base/Describe.h"
#include "engine/base/Maths.h"

// Sprites and colours of actions, resources, crystals, rewards and info lines.

namespace orvanta::GlobalConstants {

// Holds views and owns no text. With literals that is enough; an entry built from a temporary
// string would be left with dangling views.
struct IconName {
    std::string_view Key, Sprite; // Key: an action, or the name of an enumeration's member
};
// Has a Key like IconName, so FindIcon works on both. An entry written without a height gets 0.
struct IconSetup {
    std::string_view Key, Sprite;
    float Height = 0; // canvas units
};

// The entry of an action or of an enumeration's member; none when there is no such one.
template <class Entry, size_t N> const Entry* FindIcon(const std::array<Entry, N>& icons, std::string_view key) {
    // A linear search that compares whole keys with their case and returns the first match; a
    // second entry with the same key is never reached. The pointer leads into the array passed in,
    // so that array has to outlive it. Do not pass a temporary.
    for (const Entry& entry : icons)
        if (entry.Key == key) return &entry;
    // Callers have to test for null before they read Sprite or Height.
    return nullptr;
}
// Turns the member into its name and hands it to the overload above. Keys must therefore equal the
// members' names exactly: renaming a member without its table entry still compiles, but the search
// then returns null. The constraint keeps this overload to enumerations, so text goes straight to
// the other one.
template <class Entry, size_t N, class E>
    requires std::is_enum_v<E>
const Entry* FindIcon(const std::array<Entry, N>& icons, E member) {
    return FindIcon(icons, std::string_view(NameOf(member)));
}

struct SelectedObjectIcons {
    // The constants from here to IncubatorRechargeIconId are actions, that is, keys of
    // _iconNamesMap, and not sprites. Uranium, for example, leads to "ui_bbl_uranium". Each of
    // them has to keep an entry in the map, or its button finds no icon.
    static constexpr std::string_view Uranium = "uranium";
    static constexpr std::string_view Minerals = "minerals";
    static constexpr std::string_view GoldOre = "gold_ore";
    static constexpr std::string_view Larva = "larva";
    // The key for this resource is "spice", here as in the resource tables below; its sprite in
    // the map is "ui_bbl_ruby". All three words appear in this header, and only the key can be
    // searched for.
    static constexpr std::string_view Deduva = "spice";
    static constexpr std::string_view SwitchOn = "switch_on";
    static constexpr std::string_view SwitchOff = "switch_off";
    static constexpr std::string_view IonCannonSwitchOn = "ion_cannon_switch_on";
    static constexpr std::string_view PrismaticMultyTarget = "prismatic_multy_target";
    static constexpr std::string_view PrismaticSingle = "prismatic_single";
    static constexpr std::string_view HeroesHeal = "heroes_heal";
    static constexpr std::string_view SW_Attack = "sw_attack";
    static constexpr std::string_view SW_Donate = "sw_donate";
    static constexpr std::string_view SW_Request = "sw_request";
    // The constant ends in EditBase but its key is "sw_edit". The map also has "edit_base", a
    // separate action that at present shares the sprite.
    static constexpr std::string_view SW_EditBase = "sw_edit";
    static constexpr std::string_view SW_Results = "sw_results";
    static constexpr std::string_view SW_Visit = "sw_visit";
    static constexpr std::string_view SW_Watch = "sw_watch";
    static constexpr std::string_view IncubatorRechargeAllIconId = "recharge_all_incubator";
    static constexpr std::string_view IncubatorRechargeIconId = "recharge_incubator";
    // This and the next constant name icons directly. They are not keys of the map below, so a
    // search there would find nothing.
    static constexpr std::string_view CcWithCannonIconLevel05 = "42000";
    static constexpr std::string_view CcWithCannonIconLevel6 = "ui_icon_cc_12_6";
    // Several actions may share a sprite: "refuse" and "cancel" both give "ui_bbl_cancel", and
    // "upgrade", "upgrade2" and "upgrade_now" all give "ui_bbl_upgrade". An action therefore
    // cannot be told from its sprite. The size is written out and has to grow with the list: too
    // small does not compile, while too large leaves entries with an empty key at the end, which a
    // search for an empty text would find.
    static constexpr std::array<IconName, 66> _iconNamesMap{
        {{"info", "ui_bbl_info"},
         {"accept", "ui_bbl_accept"},
         {"refuse", "ui_bbl_cancel"},
         {"cancel", "ui_bbl_cancel"},
         {"move", "ui_bbl_move"},
         {"select_row", "ui_bbl_select_row"},
         {"rotate_row", "ui_bbl_rotate_row"},
         {"switch", "ui_bbl_heroes_defence"},
         {"switch_on", "ui_bbl_heroes_defence"},
         {"switch_off", "ui_bbl_heroes_sleep"},
         {"upgrade", "ui_bbl_upgrade"},
         {"upgrade2", "ui_bbl_upgrade"},
         {"info_cc_cannon", "ui_icon_cc_arm"},
         {"upgrade_cc_cannon", "ui_icon_cc_arm"},
         {"upgrade_now", "ui_bbl_upgrade"},
         {"boost", "ui_bbl_boost"},
         {"order", "ui_bbl_produce"},
         {"upgrade_unit", "ui_bbl_research"},
         {"collect", "ui_bbl_crystal"},
         {"minerals", "ui_bbl_crystal"},
         {"uranium", "ui_bbl_uranium"},
         {"gold_ore", "ui_bbl_ore"},
         {"larva", "ui_larva"},
         {"spice", "ui_bbl_ruby"},
         {"request", "ui_bbl_request"},
         {"finish_production_now", "ui_bbl_ruby"},
         {"sell", "ui_bbl_sell"},
         {"gather", "ui_bbl_crystal"},
         {"repair", "ui_bbl_repair"},
         {"rearm", "ui_bbl_rearm"},
         {"rearm_all", "ui_bbl_rearm_all"},
         {"squad", "ui_bbl_corporation"},
         {"reinforce", "ui_bbl_reinforce"},
         {"recharge", "ui_bbl_recharge_2_small"},
         {"recharge_all", "ui_bbl_recharge_small"},
         {"recharge_incubator", "ui_larva_recharge"},
         {"recharge_all_incubator", "ui_icon_larva_recharge_all"},
         {"reload", "ui_bbl_uranium"},
         {"reload_all", "ui_bbl_rearm_all"},
         {"create", "ui_bbl_create_obelisk"},
         {"statue_reclaim", "ui_bbl_reclaim_obelisk"},
         {"statue_boost", "ui_bbl_boost_obelisk"},
         {"finish_now", "ui_bbl_ruby"},
         {"edit_base", "ui_bbl_edit"},
         {"delete", "ui_bbl_delete"},
         {"ion_cannon_switch_on", "ui_bbl_air_ground"},
         {"prismatic_multy_target", "ui_bbl_prismatic_massive_attack"},
         {"prismatic_single", "ui_bbl_prismatic_attack"},
         {"heroes_heal", "ui_bbl_heroes_heal"},
         {"sw_results", "ui_bbl_info"},
         {"sw_request", "ui_bbl_request"},
         {"sw_donate", "ui_bbl_request"},
         {"sw_edit", "ui_bbl_edit"},
         {"sw_visit", "ui_bbl_recon_clanwar"},
         {"sw_attack", "ui_bbl_attack_clanwar"},
         {"sw_watch", "ui_bbl_sw_watch"},
         {"rotate", "ui_bbl_disraptor_rotate"},
         {"change_pirate_base", "ui_bbl_action_change_pirate_base"},
         {"home", "ui_bbl_home"},
         {"skins", "ui_icon_cards_natural"},
         {"inventory", "ui_icon_inventory"},
         {"land_skins", "ast_skin_icon"},
         {"zikkurat", "icon_zikkurat"},
         {"help_engineer", "icon_help_engineer"},
         {"heroes_drones", "icon_steal_drone_01"},
         {"colonist_way", "ui_bbl_colonization_way"}}};

    // An unknown action gives an empty name and not an error, so a caller that needs an icon has
    // to test the result.
    static std::string_view Get(std::string_view action); // empty when it has none
    static std::string_view GetCcWithCannonIcon(int32_t cannonLevel);
};

// Names icons for the two states of a switch. They lack the "ui_" at the front that the sprites in
// _iconNamesMap have: "bbl_heroes_defence" here, "ui_bbl_heroes_defence" there. The two forms are
// different texts, so one cannot be put in place of the other.
struct SwitchButtonIcons {
    static constexpr std::string_view HeroplaceIconIdSwitchOn = "bbl_heroes_defence";
    static constexpr std::string_view HeroplaceIconIdSwitchOff = "bbl_heroes_sleep";
    static constexpr std::string_view IonCannonIconIdSwitchOn = "bbl_air_ground";
    // The same icon as for switched on, so the picture alone does not show the state of this
    // switch.
    static constexpr std::string_view IonCannonIconIdSwitchOff = "bbl_air_ground";
    static constexpr std::string_view PrismaticIconIdMultitarget = "bbl_prismatic_massive_attack";
    static constexpr std::string_view PrismaticIconIdSingletarget = "bbl_prismatic_attack";
};

inline constexpr std::string_view DailyOfferTimeIcon = "ui_harvester";
// The same sprite that the actions "info_cc_cannon" and "upgrade_cc_cannon" have; a change of the
// sprite's name concerns all three places.
inline constexpr std::string_view Cc12IconId = "ui_icon_cc_arm";
inline constexpr std::string_view Cc13IconId = "ui_icon_cc_13";
inline constexpr std::string_view PassRewardIconSpice = "ui_icon_ruby_video_reward_centered";
inline constexpr std::string_view UnknownCardFullSprite = "ui_icon_all_cards";
inline constexpr std::string_view OpenContainerCompensationDarkMatterIconId = "ui_icon_dark_matter_big";
inline constexpr std::string_view ShieldIconId = "ui_icon_shield_2";
// An array of characters, unlike its neighbours, so it ends in a zero and can go where a C string
// is needed. A string_view gives no such promise. The same sprite stands under "TournamentScore"
// in UserProfileRewardTypeIconsMapping.
inline constexpr char TournamentTrophyIconId[] = "ui_icon_epic_trophy";
// Like the switch icons, these two names have no "ui_" in front. They are the picture for the
// ordinary button and the one for healing.
inline constexpr std::string_view FinishNowButtonDefaultIconName = "bbl_ruby";
inline constexpr std::string_view FinishNowButtonHealIconName = "bbl_heroes_heal";
inline constexpr std::string_view DeployBackPlateNormalStateIconName = "back_standart_unit";
inline constexpr std::string_view DeployBackPlateNormalStateIconNameYellow = "back_standart_unit_yellow";
// A type of sale to compare with, not a sprite; the sprite for it is the next constant.
inline constexpr std::string_view SaleTypeFB = "fb";
inline constexpr std::string_view ShopItemIconSaleTypeFB = "fb_sale_sml";
inline constexpr std::string_view ShopItemIconSaleTypeHallowen = "icon_shop_sale_helloween";

// By resource.
inline constexpr std::array<IconSetup, 9> UIResourcesIconsBig{{{"spice", "ui_icon_ruby_big", 37},
                                                               {"uranium", "ui_icon_uranium_big", 46},
                                                               {"minerals", "ui_icon_minerals_big", 46},
                                                               {"gold_ore", "ui_icon_gold_ore_big", 44},
                                                               {"larva", "ui_larva_small", 42},
                                                               {"energy", "ui_icon_energy_capacity", 45},
                                                               {"ornament", "ui_icon_christmas_ball", 42},
                                                               {"dark_matter", "ui_icon_dark_matter_big", 42},
                                                               {"zo_coins", "ui_icon_zo_coin_small", 42}}};
// Has the same nine keys as the big icons, in the same order. Sprites and heights are paired: for
// "zo_coins" the height is 26 here and 28 in the small table, because the sprites differ. Changing
// a sprite means checking its height as well.
inline constexpr std::array<IconSetup, 9> UIResourcesIconsDefault{{{"spice", "ui_icon_ruby_small", 26},
                                                                   {"uranium", "ui_icon_uranium_small", 37},
                                                                   {"minerals", "ui_icon_minerals_small", 34},
                                                                   {"gold_ore", "ui_icon_gold_ore_small", 34},
                                                                   {"larva", "ui_larva_small", 30},
                                                                   {"energy", "ui_icon_energy_capacity", 34},
                                                                   {"ornament", "ui_icon_christmas_ball", 30},
                                                                   {"dark_matter", "ui_icon_dark_matter_big", 34},
                                                                   {"zo_coins", "ui_icon_zo_coin_34", 26}}};
// Uses the sprites of the default table, except for "zo_coins", and gets smaller icons by the
// height alone: "uranium" goes from 37 to 30.
inline constexpr std::array<IconSetup, 9> UIResourcesIconsSmall{{{"spice", "ui_icon_ruby_small", 20},
                                                                 {"uranium", "ui_icon_uranium_small", 30},
                                                                 {"minerals", "ui_icon_minerals_small", 28},
                                                                 {"gold_ore", "ui_icon_gold_ore_small", 28},
                                                                 {"larva", "ui_larva_small", 24},
                                                                 {"energy", "ui_icon_energy_capacity", 28},
                                                                 {"ornament", "ui_icon_christmas_ball", 24},
                                                                 {"dark_matter", "ui_icon_dark_matter_big", 28},
                                                                 {"zo_coins", "ui_icon_zo_coin", 28}}};
// Each height is 2 less than in the small table: "spice" has 18 against 20, "larva" 22 against 24.
// The numbers are written out, so a change there does not reach this table.
inline constexpr std::array<IconSetup, 9> UIResourcesIconsSmallest{{{"spice", "ui_icon_ruby_small", 18},
                                                                    {"uranium", "ui_icon_uranium_small", 28},
                                                                    {"minerals", "ui_icon_minerals_small", 26},
                                                                    {"gold_ore", "ui_icon_gold_ore_small", 26},
                                                                    {"larva", "ui_larva_small", 22},
                                                                    {"energy", "ui_icon_energy_capacity", 26},
                                                                    {"ornament", "ui_icon_christmas_ball", 22},
                                                                    {"dark_matter", "ui_icon_dark_matter_big", 26},
                                                                    {"zo_coins", "ui_icon_zo_coin_34", 26}}};

// By crystal; the last two by pass reward.
inline constexpr std::array<IconSetup, 13> UICrystallsIconsHistory{
    {{"entity_fr", "ui_crystal_green_small", 26},
     {"entity_sh", "ui_crystal_green_medium", 26},
     {"entity_cr", "ui_crystal_green_big", 26},
     {"shadow_fr", "ui_crystal_magent_small", 26},
     {"shadow_sh", "ui_crystal_magent_medium", 26},
     {"shadow_cr", "ui_crystal_magent_big", 26},
     {"spirit_fr", "ui_crystal_blue_small", 26},
     {"spirit_sh", "ui_crystal_blue_medium", 26},
     {"spirit_cr", "ui_crystal_blue_big", 26},
     {"impulse_fr", "ui_crystal_orange_small", 26},
     {"impulse_sh", "ui_crystal_orange_medium", 26},
     {"impulse_cr", "ui_crystal_orange_big", 26},
     {"statue_booster", "ui_icon_boost_obelisk_small", 26}}};
// Heights grow with the crystal: 18.8, 28 and 35 for the endings _fr, _sh and _cr. In the history
// table above they are all 26, and only the sprite tells the sizes apart.
inline constexpr std::array<IconSetup, 13> UICrystallsIconsDefault{
    {{"entity_fr", "ui_crystal_green_small", 18.8f},
     {"entity_sh", "ui_crystal_green_medium", 28},
     {"entity_cr", "ui_crystal_green_big", 35},
     {"shadow_fr", "ui_crystal_magent_small", 18.8f},
     {"shadow_sh", "ui_crystal_magent_medium", 28},
     {"shadow_cr", "ui_crystal_magent_big", 35},
     {"spirit_fr", "ui_crystal_blue_small", 18.8f},
     {"spirit_sh", "ui_crystal_blue_medium", 28},
     {"spirit_cr", "ui_crystal_blue_big", 35},
     {"impulse_fr", "ui_crystal_orange_small", 18.8f},
     {"impulse_sh", "ui_crystal_orange_medium", 28},
     {"impulse_cr", "ui_crystal_orange_big", 35},
     {"statue_booster", "ui_icon_boost_obelisk_small", 36}}};
// Crystals are 1.4 times as high as in the default table: 18.8 becomes 26.32, 28 becomes 39.2 and
// 35 becomes 49. "statue_booster" does not follow this and has 46, where the factor would give
// 50.4.
inline constexpr std::array<IconSetup, 13> UICrystallsIconsPass{
    {{"entity_fr", "ui_crystal_green_small", 26.32f},
     {"entity_sh", "ui_crystal_green_medium", 39.2f},
     {"entity_cr", "ui_crystal_green_big", 49},
     {"shadow_fr", "ui_crystal_magent_small", 26.32f},
     {"shadow_sh", "ui_crystal_magent_medium", 39.2f},
     {"shadow_cr", "ui_crystal_magent_big", 49},
     {"spirit_fr", "ui_crystal_blue_small", 26.32f},
     {"spirit_sh", "ui_crystal_blue_medium", 39.2f},
     {"spirit_cr", "ui_crystal_blue_big", 49},
     {"impulse_fr", "ui_crystal_orange_small", 26.32f},
     {"impulse_sh", "ui_crystal_orange_medium", 39.2f},
     {"impulse_cr", "ui_crystal_orange_big", 49},
     {"statue_booster", "ui_icon_boost_obelisk_small", 46}}};
// Crystals are twice as high as in the pass table, or 2.8 times the default: 35 becomes 98.
// "statue_booster" is again set by itself, at 50. Nothing computes these numbers, so a new default
// height has to be carried through both tables by hand.
inline constexpr std::array<IconSetup, 13> UICrystallsIconsEmbassy{
    {{"entity_fr", "ui_crystal_green_small", 52.64f},
     {"entity_sh", "ui_crystal_green_medium", 78.4f},
     {"entity_cr", "ui_crystal_green_big", 98},
     {"shadow_fr", "ui_crystal_magent_small", 52.64f},
     {"shadow_sh", "ui_crystal_magent_medium", 78.4f},
     {"shadow_cr", "ui_crystal_magent_big", 98},
     {"spirit_fr", "ui_crystal_blue_small", 52.64f},
     {"spirit_sh", "ui_crystal_blue_medium", 78.4f},
     {"spirit_cr", "ui_crystal_blue_big", 98},
     {"impulse_fr", "ui_crystal_orange_small", 52.64f},
     {"impulse_sh", "ui_crystal_orange_medium", 78.4f},
     {"impulse_cr", "ui_crystal_orange_big", 98},
     {"statue_booster", "ui_icon_boost_obelisk_small", 50}}};

// For places that set the size themselves, since the entries have no height. The keys are those of
// the tables above, but some sprites are not: "minerals" is "icon_minerals" here and
// "ui_icon_minerals_big" in the big table.
inline constexpr std::array<IconName, 9> ResourceTypeIconsMapping{{{"spice", "ui_icon_ruby_small"},
                                                                   {"minerals", "icon_minerals"},
                                                                   {"uranium", "icon_uranium"},
                                                                   {"gold_ore", "icon_minerals_yellow"},
                                                                   {"energy", "ui_icon_energy_capacity"},
                                                                   {"larva", "ui_larva"},
                                                                   {"ornament", "ui_icon_christmas_ball_big"},
                                                                   {"dark_matter", "ui_icon_dark_matter_big"},
                                                                   {"zo_coins", "ui_icon_zo_coin"}}};
// Has the same 13 keys as the tables with heights, with other sprites. Sprites are found by their
// exact names, so spellings such as "crisltall" and "greent_max" have to stay as they are unless
// the sprites are renamed as well. Do not build the names from colour and size: the entries are
// not regular enough for that.
inline constexpr std::array<IconName, 13> CrystallsIcons{{{"entity_fr", "icon_crisltall_obelisk_green_small"},
                                                          {"entity_sh", "icon_crisltall_obelisk_green_medium"},
                                                          {"entity_cr", "icon_crisltall_obelisk_greent_max"},
                                                          {"shadow_fr", "icon_crisltall_obelisk_magent_small"},
                                                          {"shadow_sh", "icon_crisltall_obelisk_magent_medium"},
                                                          {"shadow_cr", "icon_crisltall_obelisk_magent_max"},
                                                          {"spirit_fr", "icon_crisltall_obelisk_blue_small"},
                                                          {"spirit_sh", "icon_crisltall_obelisk_blue_medium"},
                                                          {"spirit_cr", "icon_crisltall_obelisk_blue_max"},
                                                          {"impulse_fr", "icon_crisltall_obelisk_orange_small"},
                                                          {"impulse_sh", "icon_crisltall_obelisk_orange_medium"},
                                                          {"impulse_cr", "icon_crisltall_obelisk_orange_max"},
                                                          {"statue_booster", "icon_boost_obelisk_small"}}};
// The keys are names of reward types, and their case counts. The sprite found here can in turn be
// looked up in UserProfileMedalIconsOffsets: "BestPlace" gives "top_plase_icon_fame", which has
// the offset 12, 6, 13, 21.5. "YearsInGame" and three others give sprites with no entry there, so
// that second search may find nothing.
inline constexpr std::array<IconName, 8> UserProfileRewardTypeIconsMapping{
    {{"Fame", "ui_icon_gold_trophy"},
     {"TournamentScore", "ui_icon_epic_trophy"},
     {"BestPlace", "top_plase_icon_fame"},
     {"TopTournamentPlace", "ui_icon_prize"},
     {"SeasonMedals", "ui_icon_participate_reward"},
     {"YearsInGame", "ui_icon_veteran"},
     {"WinsCount", "ui_icon_own_stars"},
     {"WarsCount", "ui_icon_make_revenge"}}};

// Looked up by sprite and not by key. Having no member called Key, it cannot be searched with
// FindIcon and needs a loop of its own.
struct MedalOffset {
    std::string_view Sprite;
    Vector4 Offset;
};
// Each sprite has its own entry even where the numbers are equal, as for the five
// "ui_icon_place_big_" sprites. Renaming a sprite here means renaming it in the table that leads
// to it, or its offset is no longer found.
inline constexpr std::array<MedalOffset, 14> UserProfileMedalIconsOffsets{
    {{"ui_icon_gold_trophy", {4.5f, 11, 4, 9}},
     {"ui_icon_epic_trophy", {4.5f, 11, 4, 9}},
     {"ui_icon_messenger", {4.5f, 9, 4, 9}},
     {"ui_icon_dip_representative", {4.5f, 9, 4, 9}},
     {"ui_icon_consul", {4.5f, 9, 4, 9}},
     {"ui_icon_general_consul", {4.5f, 9, 4, 9}},
     {"ui_icon_ambassador", {4.5f, 9, 4, 9}},
     {"ui_icon_place_big_1", {9.4f, 9, 8.6f, 9}},
     {"ui_icon_place_big_2", {9.4f, 9, 8.6f, 9}},
     {"ui_icon_place_big_3", {9.4f, 9, 8.6f, 9}},
     {"ui_icon_place_big_4", {9.4f, 9, 8.6f, 9}},
     {"ui_icon_place_big_5", {9.4f, 9, 8.6f, 9}},
     {"top_plase_icon_fame", {12, 6, 13, 21.5f}},
     {"ui_icon_prize", {5.5f, 4, 4.5f, 27}}}};

// Both ends belong to the range, so a single pack is written with First equal to Last, as for 42.
struct PackCodes {
    int32_t First, Last, Code; // what the packs from first to last show
};
// Pack 2 shows 6, while packs 20 and 42 both show 12. Packs between the ranges, such as 5 or 35,
// have no entry, and the caller has to cope with that. The ranges do not overlap, so at most one
// fits a pack and their order does not matter; keep it so when adding one.
inline constexpr std::array<PackCodes, 3> PackIconsCodesMapping{{{1, 3, 6}, {13, 31, 12}, {42, 42, 12}}};
// The ranges of the icon table without the first: packs 1 to 3 have an icon code but no code for a
// model.
inline constexpr std::array<PackCodes, 2> Pack3DModelsCodesMapping{{{13, 31, 12}, {42, 42, 12}}};
// The numbers appear again as text in PackInfoCompensationIconsMapping, so a changed code has to
// be changed in both tables. Entries are plain pairs with no Key, so FindIcon does not serve this
// table.
inline constexpr std::array<std::pair<std::string_view, int32_t>, 4> BonusTypeToItemCodeMapping{
    {{"minerals", 1111211}, {"uranium", 1111311}, {"gold_ore", 1111411}, {"spice", 1111111}}};
// Four sprites here are item codes written as text, and the last is an ordinary sprite name.
// "dark_matter" has no item code, which is why the table above does not list it.
inline constexpr std::array<IconName, 5> PackInfoCompensationIconsMapping{{{"minerals", "1111211"},
                                                                           {"uranium", "1111311"},
                                                                           {"gold_ore", "1111411"},
                                                                           {"spice", "1111111"},
                                                                           {"dark_matter", "ui_icon_dark_matter_big"}}};

// The two sprites of one button, for its resting and its pressed state. With a Key it can be
// searched by FindIcon like the icon tables.
struct ButtonSprites {
    std::string_view Key, Normal, Pressed;
};
// The keys are in lower case, while those of the table below begin with a capital. FindIcon
// compares case, so "Green" finds nothing here and "green" finds nothing there.
inline constexpr std::array<ButtonSprites, 2> PopupButtonInAtlasColoredSpriteNames{
    {{"green", "btn_middle_green", "btn_middle_green_press"}, {"red", "btn_middle_red", "btn_middle_red_press"}}};
// The sprites for "Gray" have no colour in their names, so names cannot be put together from the
// key; take them from the table.
inline constexpr std::array<ButtonSprites, 4> LeaveButtonInAtlasColoredSpriteNames{
    {{"Green", "btn_leave_green", "btn_leave_green_press"},
     {"Red", "btn_leave_red", "btn_leave_red_press"},
     {"Blue", "btn_leave_blue", "btn_leave_blue_press"},
     {"Gray", "btn_leave", "btn_leave_press"}}};

// Bars, and their increase.
inline constexpr Color RedScaleColor{0.95f, 0.29f, 0, 1};
// Each colour with Increase in its name belongs to the bar colour directly before it. The two are
// shown on one bar, so a change to either has to keep them easy to tell apart.
inline constexpr Color RedScaleIncreaseColor{0.95f, 0.67f, 0, 1};
inline constexpr Color GreenScaleColor{0.007f, 0.64f, 0.007f, 1};
inline constexpr Color GreenScaleIncreaseColor{0.48f, 0.96f, 0.05f, 1};
inline constexpr Color BlueScaleColor{0.06f, 0.27f, 0.8f, 1};
inline constexpr Color BlueScaleIncreaseColor{0.47f, 0.46f, 0.91f, 1};
inline constexpr Color PurpleScaleColor{0.63f, 0.27f, 0.97f, 1};
inline constexpr Color PurpleScaleIncreaseColor{0.84f, 0.45f, 0.92f, 1};
inline constexpr Color MineralsScaleColor{0.76f, 0.93f, 0.93f, 1};
// Darker than the bar itself, with all three parts lower: 0.47, 0.68, 0.9 against 0.76, 0.93,
// 0.93. The blue-green pair is made the same way, while for red, green, blue and yellow the
// increase is the brighter one. Code must not assume either direction.
inline constexpr Color MineralsScaleIncreaseColor{0.47f, 0.68f, 0.9f, 1};
inline constexpr Color YellowScaleColor{0.82f, 0.62f, 0, 1};
inline constexpr Color YellowScaleIncreaseColor{0.99f, 0.96f, 0.01f, 1};
inline constexpr Color BlueGreenScaleColor{0.76f, 1, 1, 1};
inline constexpr Color BlueGreenScaleIncreaseColor{0.36f, 0.63f, 0.83f, 1};

// Widths and icons for the lines with bars. The keys of both tables are names, compared with their
// case.
struct LineScaleWidgetConstants {
    // Pairs of a name and a width, without a member called Key, so they cannot be searched with
    // FindIcon.
    static constexpr std::array<std::pair<std::string_view, float>, 2> WidthTypes{{{"Short", 202}, {"Long", 515}}};
    // Not all values are sprite names: "WallDamage" gives "2700", and the four TectonicPerkDamage
    // entries also give digits. Whoever shows the icon has to accept both forms. Some keys share a
    // sprite, as "Hitpoints" and "Heal" do, so that each line can later get its own picture
    // without a change to the code that looks it up.
    static constexpr std::array<IconName, 47> IconsMapping{
        {{"Damage", "ui_icon_damage"},
         {"DamageIncrease", "ui_icon_increase_damage"},
         {"DamagePerShotOrSeconds", "ui_icon_dps"},
         {"ZergDamagePerShotOrSeconds", "ui_icon_zerg_hp_100"},
         {"DamageRadius", "ui_icon_damage_area"},
         {"Hitpoints", "ui_icon_hitpoints"},
         {"ZergHitpoints", "ui_icon_zerg_health_100"},
         {"Heal", "ui_icon_hitpoints"},
         {"Uranium", "ui_icon_uranium_big"},
         {"Minerals", "ui_icon_minerals_big"},
         {"GoldOre", "ui_icon_gold_ore_big"},
         {"Energy", "ui_icon_energy_capacity"},
         {"Larva", "ui_larva"},
         {"LarvaRecharge", "ui_larva_recharge"},
         {"LarvaProduction", "ui_icon_larva_production"},
         {"EnergyInfo", "ui_icon_energy_capacity"},
         {"OnlineUnitsLimit", "ui_icon_radar_big"},
         {"ProductionRateMinerals", "ui_icon_pr_cristal"},
         {"ProductionRateGoldOre", "ui_icon_pr_ore"},
         {"ProductionRateUranium", "ui_icon_pr_uran"},
         {"Rearm", "ui_bbl_rearm"},
         {"Units", "ui_icon_troops_capacity"},
         {"Statue", "ui_icon_max_obelisk"},
         {"Duration", "ui_icon_duration"},
         {"AbilityDuration", "ui_icon_duration"},
         {"HeroRegenTime", "ui_icon_time_heal"},
         {"HeroPerkMoveSpeedIncrease", "ui_icon_speed_boost"},
         {"WallDamage", "2700"},
         {"HeroPerkDeployedUnits", "ui_icon_combat_units"},
         {"HeroPerkDeployedUnitsPrometheus", "ui_icon_combat_units_prometheus"},
         {"ZergAttackSpeed", "ui_icon_zerg_attack_speed"},
         {"HeroPerkDeployedUnitsKratos", "ui_icon_combat_units_kratos"},
         {"HeroPerkDeployedUnitsHelios", "ui_icon_combat_units_helios"},
         {"DeathDamage", "ui_icon_death_damage"},
         {"HeroControlUseCount", "ui_icon_hero_control_scale"},
         {"SeeresSpheres", "ui_icon_siris_scale"},
         {"DisruptDistance", "ui_icon_disraptor"},
         {"ResourcesCapacityUnderAttack", "ui_icon_cc_capacity"},
         {"MorosMinions", "ui_icon_moros_sfera"},
         {"DefenceFreezeTime", "ui_icon_def_freez_time"},
         {"UnitsStunTime", "ui_icon_stun_time"},
         {"SS9Raptor", "ui_icon_ss9_raptor"},
         {"TectonicPerkDamageBuildings", "10100"},
         {"TectonicPerkDamageWalls", "20100"},
         {"TectonicPerkDamageUnits", "100"},
         {"TectonicPerkDamageHeroes", "46200"},
         {"ReplicantPerkUnitsMaxCount", "ui_bbl_sw_watch"}}};
};

// Icons for the lines of plain fields. Some keys are also in LineScaleWidgetConstants, but do not
// always mean the same picture: "Energy" is "ui_icon_energy_cost_lite" here and
// "ui_icon_energy_capacity" there, while "Larva" is the same in both. Search the table of the
// widget that is being filled.
struct FieldInfoConstants {
    static constexpr std::array<IconName, 11> IconsMapping{{{"FavoriteTarget", "ui_icon_favorite_target"},
                                                            {"Target", "ui_icon_target"},
                                                            {"DamageArea", "ui_icon_damage_area_pictogramm"},
                                                            {"DamageType", "ui_icon_damage_type"},
                                                            {"Energy", "ui_icon_energy_cost_lite"},
                                                            {"HousingSpace", "ui_icon_housing_space"},
                                                            {"MovementSpeed", "ui_icon_moovment_speed"},
                                                            {"TrainingTime", "ui_icon_training_time"},
                                                            {"Unit", "ui_icon_units"},
                                                            {"Larva", "ui_larva"},
                                                            {"Rare", "ui_icon_rarity"}}};
};

// Colours by what the bubble belongs to. The player's own hero and another's have different ones,
// so the owner has to be known before a colour is chosen. All are fully opaque; fading has to be
// done elsewhere.
struct HitpointsBubbleColors {
    static constexpr Color UnitsSpriteColor{0, 0.89f, 0, 1};
    static constexpr Color ObjectsSpriteColor{0.824f, 0.39f, 0.94f, 1};
    static constexpr Color HerculesSpriteColor{0, 0.5f, 1, 1};
    static constexpr Color NotMyHeroSpriteColor{0.584f, 0.286f, 0.721f, 1};
    static constexpr Color MyHeroSpriteColor{0.992f, 0.965f, 0.011f, 1};
};

// Leads from a locale code to the code of a flag. The locales are spelled as LocaleOf returns
// them, so the two can be chained: "Portuguese" gives "ptbr", and that gives 80009. LocaleOf knows
// more languages than there are flags here; "vi" or "tr", for instance, finds no entry, and the
// caller has to handle it.
struct LanguageFlagIcons {
    static constexpr int32_t RussianFlag = 80001;
    static constexpr int32_t EnglishFlag = 80002;
    static constexpr int32_t FrenchFlag = 80003;
    static constexpr int32_t GermanFlag = 80004;
    static constexpr int32_t JapaneseFlag = 80005;
    static constexpr int32_t KoreanFlag = 80006;
    static constexpr int32_t ItalianFlag = 80007;
    static constexpr int32_t SpainFlag = 80008;
    static constexpr int32_t PtBrFlag = 80009;
    static constexpr int32_t ChineseFlag = 80010;
    static constexpr std::string_view RussianLocale = "ru";
    static constexpr std::string_view EnglishLocale = "en";
    static constexpr std::string_view FrenchLocale = "fr";
    static constexpr std::string_view GermanLocale = "de";
    static constexpr std::string_view JapaneseLocale = "ja";
    static constexpr std::string_view KoreanLocale = "ko";
    static constexpr std::string_view ItalianLocale = "it";
    static constexpr std::string_view SpainLocale = "es";
    // Without a hyphen. A system code such as "pt-br" has to go through LocaleOf first, or it
    // matches nothing in the map below.
    static constexpr std::string_view PtBrLocale = "ptbr";
    static constexpr std::string_view ChineseLocale = "zh";
    // Repeats the ten flag constants as plain numbers, in the same order as the map below. A new
    // flag needs four changes: its code, its locale, this list and the map. If the list is
    // forgotten, the flag can be found by its locale but is missing wherever all flags are listed.
    static constexpr std::array FlagsIconCodesList{80001, 80002, 80003, 80004, 80005,
                                                   80006, 80007, 80008, 80009, 80010};
    // Built from the constants above, so a changed code or locale reaches it by itself, which is
    // not true of the list before it.
    static constexpr std::array<std::pair<std::string_view, int32_t>, 10> LanguageToIconsMap{
        {{RussianLocale, RussianFlag},
         {EnglishLocale, EnglishFlag},
         {FrenchLocale, FrenchFlag},
         {GermanLocale, GermanFlag},
         {JapaneseLocale, JapaneseFlag},
         {KoreanLocale, KoreanFlag},
         {ItalianLocale, ItalianFlag},
         {SpainLocale, SpainFlag},
         {PtBrLocale, PtBrFlag},
         {ChineseLocale, ChineseFlag}}};
};

} // namespace orvanta::GlobalConstants
