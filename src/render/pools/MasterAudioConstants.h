/*
 * Gathers the strings by which code names sounds, and the list of playlists. Most sounds stand
 * without their group; MasterAudioHelper joins the two with a dot, so GuiPostPref and ButtonClick
 * become "gui.button_click". CardUpgrade has its group inside already and goes whole to the call
 * with one name, as a prefix would make it "gui.gui.card_upgrade". Playlists need no strings of
 * their own, because AvailablePlaylistsEnumStr takes the name from the enumerator. The constants
 * are views of literals and stay valid for the whole run, but a name here does not prove that the
 * sound exists: the helper asks the audio manager when it plays.
 */
#pragma once

namespace orvanta {

// Names of sounds. A full name is group and sound: "gui.button_click".
class MasterAudioConstants {
public:
    // The spelling of the enumerators is data: AvailablePlaylistsEnumStr returns the identifier
    // itself, so additional_battle gives "additional_battle". Renaming one therefore changes the
    // playlist name that callers get at run time, and the compiler will not point that out. The
    // underlying type is fixed, so a cast from any int32_t is well defined even if no enumerator
    // has that number, and this is why the conversion checks the value before it names it.
    enum class AvailablePlaylistsEnum : int32_t {
        // This is what a value-initialised variable holds. It is a defined value like the others,
        // so it is converted to "none" without an error; the fallback "ambience" is only for
        // numbers outside the list.
        none = 0,
        // Numbers count up from here, 1 for ambience to 8 for scan. An entry put in between shifts
        // all after it, which matters wherever the values are kept or passed as numbers; one added
        // at the end shifts nothing.
        ambience,
        victory,
        defeat,
        builder,
        battle,
        additional_battle,
        additional_drama,
        // The last number is 8, so a cast from 9 is undefined to the conversion, which logs an
        // error and answers "ambience".
        scan
    };
    // The list is repeated by hand because the macro cannot read the enum. An enumerator left out
    // here still compiles, but has no descriptor, so a lookup that rests on the description does
    // not find it. The nested form declares friends and so has to stand inside the class.
    BOOST_DESCRIBE_NESTED_ENUM(AvailablePlaylistsEnum, none, ambience, victory, defeat, builder, battle,
                               additional_battle, additional_drama, scan)
    static std::string AvailablePlaylistsEnumStr(AvailablePlaylistsEnum playlist); // an unknown one is "ambience"

    // Groups, and the ending of a bullet's sound
    static constexpr std::string_view GuiPostPref = "gui", AvatarsPostPref = "avatars", BuildingsPostPref = "buildings",
                                      UnitsPref = "units", ObstaclesPref = "obstacles", PerksPref = "perks",
                                      BULLET_SOUND_POSTFIX = "bullet";

    // Sounds of the groups
    static constexpr std::string_view Activation = "activation", Triggered = "triggered",
                                      AmbiencePlanet = "ambience_planet", BuildingProcessComplete = "building_complete",
                                      BuildingProcessStart = "building_start", ButtonClick = "button_click",
                                      BuyRubin = "buy_rubin", ChangeResources = "change_resources", Close = "close",
                                      Collect = "collect", CleanOver = "clean_over", CleanStarted = "clean_started",
                                      CleanSpiceFound = "clean_spice", Destroy = "destroy", Death = "death",
                                      Defeat = "defeat", Explosion = "explosion", LevelUp = "level_up", Open = "open",
                                      ChristmasOpen = "christmas_open", NpcDialog = "npc_dialog", Over = "over",
                                      Placed = "placed", TeleportUnitAfterBattle = "teleport_units_after_battle",
                                      Jump = "jump", PlacedDenied = "placed_denied", Repair = "repair", Ready = "ready",
                                      Rubin = "rubin", SelfDestroy = "self_destroy", ShotAir = "shot_air",
                                      Shot = "shot", Star = "star", Start = "start", Steal = "steal", Take = "take",
                                      ProcessComplete = "process_complete", DissectionStatue = "dissection_statue",
                                      Healing = "healing", Deploy = "deploy", AchievedMission = "achieved_mission",
                                      NewRecommendedAchievement = "new_mission",
                                      AccelerationCrystals = "acceleration_crystals", ShipEnergyStart = "energy_start",
                                      ShipEnergyEnd = "energy_end", PassLevelUnlocked = "pass_level_unlock",
                                      GoldPassBought = "gold_pass_bought", PassSeasonStarted = "season_started",
                                      EnterZergBase = "enter_zerg_base", EnterZiggurat = "enter_ziggurat",
                                      CardFlyStart = "card_fly_start", Victory = "victory",
                                      MessageRecd = "message_recd", MessageSent = "message_sent",
                                      MessageHelp = "message_help", TextOutput = "text_output",
                                      CrystalDrop = "drop_crystal", OpenChest = "chest_open", Airship = "airship",
                                      ControlHero = "control_hero", CardUpgrade = "gui.card_upgrade",
                                      MicroPassClaim = "micro_pass_claim", UseSpecialAbility = "use_special_ability";

    // What a tap on an object sounds like
    static constexpr std::string_view
        TapUniversal = "select_general_universal",
        TapCommandCenter = "select_general_command_center", TapSquadBase = "select_general_squad_base",
        TapFactory = "select_general_factory", TapSquadFlag = "select_general_squad_flag",
        TapLaboratoryResearch = "select_general_engineering_bay", TapUnitsLab = "select_general_units_lab",
        TapAuroraReactor = "select_general_aurora_reactor", TapObeliskTechLab = "select_general_obelisk_tech_lab",
        TapObelisk = "select_general_obelisk", TapMilitary = "select_defense", TapWall = "select_defense_wall",
        TapMine = "select_defense_trap", TapAirDisruptor = "select_defence_air_disruptor",
        TapBarrierAntenna = "select_defence_barrier_antenna", TapBouncer = "select_defence_bouncer",
        TapCannon = "select_defence_cannon", TapSentryCannon = "select_defence_centry_cannon",
        TapDevastator = "select_defence_devastator", TapGattling = "select_defence_gattling",
        TapGenerator = "select_defence_generator_cannon", TapIonCannon = "select_defence_ion_cannon",
        TapLazzer = "select_defence_lazzer", TapMegaCannon = "select_defence_mega_cannon",
        TapMissle = "select_defence_missle", TapPhaseCannon = "select_defence_phase_cannon",
        TapPrismaticRay = "select_defence_prismatic_ray", TapSiegeCannon = "select_defence_siege_cannon",
        TapAtlasHeroplace = "select_heroplace_atlas", TapKratosHeroplace = "select_heroplace_kratos",
        TapVodedHeroplace = "select_heroplace_voded", TapPrometheusHeroplace = "select_heroplace_atlas",
        TapHeroplace = "select_heroplace", TapResourse = "select_resourse",
        TapUraniumCollector = "select_resource_uran_collector", TapUraniumReactor = "select_resource_uran_reactor",
        TapMineralStorage = "select_resource_mineral_storage",
        TapMineralExtractor = "select_resource_mineral_extractor", TapGoldOreStorage = "select_resource_ore_storage",
        TapGoldOreExtractor = "select_resource_ore_extractor",
        TapMineralSpaceportStorage = "select_resource_mineral_port",
        TapGoldOreSpaceportStorage = "select_resource_ore_port",
        TapUraniumSpaceportStorage = "select_resource_uran_port", TapObstacle = "select_general_obstacle",
        TapDroneBay = "select_general_dron_bay", TapFlag = "select_general_flag", TapStatue = "tap_statue",
        TapDecor = "tap_decor", TapSpaceportStorage = "tap_spaceport", TapMilitaryBase = "select_general_spaceport",
        TapFactoryWorking = "tap_factory_working";
};

} // namespace orvanta
