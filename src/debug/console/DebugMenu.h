/*
 * Holds the tree of the debug menu as compile-time data: string ids for the sections, and a table
 * that gives each id its parent and, if wanted, a title. DebugTool::CreateSections walks the table
 * from top to bottom and registers the entries with the helper, putting its own root in place of
 * an empty parent. The functions that add rows then name a section by the same id, so constants
 * and table must agree. The tree comes from the table alone; how the constants are grouped has no
 * effect on it.
 */
#pragma once

namespace orvanta {

// The sections of the debug menu, in their order. Those without a parent stand at its root. What a tester reads is the
// title, or the id when there is none.
struct DebugMenu {
    using Name = std::string_view;
    // Where the table gives no title, the text of a constant is both key and caption, so changing
    // it also changes what the tester reads. Two sections with the same text could not be told
    // apart by id.
    static constexpr Name BattleMenu = "BATTLE", PathfinderMenu = "PATHFINDER",
                          AddUnitsToDeployMenu = "ADD UNITS TO DEPLOY",
                          AddUnitsToOurSquadMenu = "ADD UNITS TO OUR SQUAD",
                          AddUnitsToOpponentSquadMenu = "ADD UNITS TO OPPONENT'S SQUAD",
                          VisualDebugMenu = "VISUAL DEBUG", CrystalDropsTestMenu = "CRYSTAL DROP TEST",
                          CameraMenu = "CAMERA", EmbassyMenu = "EMBASSY", SpecialEventsMenu = "SPECIAL EVENTS",
                          GraphicsMenu = "Graphics", PreviewMenu = "PREVIEW";
    // The deepest branch here has three levels below the root: MISC, then DRAG THRESHOLD, then UI
    // THRESHOLD or CAMERA DRAG THRESHOLD. RATE is declared with them but stands at the root.
    static constexpr Name MiscMenu = "MISC", ReviewMenu = "REVIEW", ScrollMenu = "SCROLL",
                          ThresholdMenu = "DRAG THRESHOLD", MiscBatteryMenu = "Battery emulate",
                          UiThresholdMenu = "UI THRESHOLD", DragThresholdMenu = "CAMERA DRAG THRESHOLD",
                          RateMenu = "RATE";
    // The two player lists belong to SQUAD WARS and the two member lists to SQUAD WARS V2, so rows
    // for one must not be added under the ids of the other.
    static constexpr Name CampaignPreviewMenu = "CAMPAIGN PREVIEW", RuzozCampaignPreviewMenu = "RUZOZ CAMPAIGN PREVIEW",
                          SquadWarsMenu = "SQUAD WARS", PlayersUsMenu = "List squadwar players for us",
                          PlayersEnemyMenu = "List squadwar players for enemy", SquadWarsV2Menu = "SQUAD WARS V2",
                          SW2OurMembersMenu = "SW2 - our members", SW2EnemyMembersMenu = "SW2 - enemy members";
    // Only GPGS has a parent here, SOCIAL; the others are root sections.
    static constexpr Name SocialMenu = "SOCIAL", GpgsMenu = "GPGS", PlatformsMenu = "PLATFORMS", FormsMenu = "FORMS",
                          LandSkinsMenu = "LAND SKINS", UnlockShopItemsMenu = "UNLOCK SHOP ITEMS",
                          ComicsMenu = "COMICS", WebViewMenu = "WEB VIEW", OrvantaPassMenu = "ORVANTA PASS",
                          MicroPassMenu = "MICRO PASS", AdsMenu = "ADS";
    // The five simulation sections hang under BENCHMARK, although TTS stands between it and them
    // in the table: a child need not follow its parent directly.
    static constexpr Name BenchmarkMenu = "BENCHMARK", BenchmarkSimulateClassUnitMenu = "Simulate class units",
                          BenchmarkSimulateClassHeroMenu = "Simulate class heroes",
                          BenchmarkSimulateShipMenu = "Simulate ship",
                          BenchmarkSimulateClassPerkMenu = "Simulate class perks",
                          BenchmarkSimulateCustomMenu = "Simulate custom";
    // START TASK is a child of SQUAD EVENT, not of SQUAD. CreateSections leaves out STEAM on other
    // platforms.
    static constexpr Name TtsMenu = "TTS", SteamMenu = "STEAM", PrewarmMenu = "PREWARM", SquadMenu = "SQUAD",
                          SquadEventMenu = "SQUAD EVENT", StartTaskMenu = "START TASK", RubinMenu = "RUBIN";
    // The place takes the class of who wears them.
    static constexpr Name HeroesSkinsMenu = "SKINS", ModulesHeroesSkinsMenu = "Modules",
                          ContainersHeroesSkinsMenu = "Containers", FragmentsHeroesSkinsMenu = "Fragments",
                          BattleSkinMenu = "Battle Skins", PatternHeroesSkinsMenu = "heroes_skins_{0}",
                          PatternBattleSkinMenu = "battle_skins_{0}";
    // All of these stand at the root. AddAbTestsSection runs after the whole table, so AB TESTS is
    // already registered by then.
    static constexpr Name PerksMenu = "PERKS", PhysicsMenu = "PHYSICS", FirebaseMenu = "FIREBASE",
                          AddressablesMenu = "ADDRESSABLES", ReplayMenu = "REPLAY", StorageMenu = "STORAGE",
                          TestGameFreezeMenu = "TEST GAME FREEZE", Ruzoz = "RUZOZ", TavikMenu = "TAVIK",
                          AbTestMenu = "AB TESTS", LuaMenu = "LUA";

    // An entry may stop early, and the members left out are empty views: {CameraMenu} has neither
    // parent nor title, so it goes to the root and shows its id.
    struct Section {
        // The table fills these by position and CreateSections unpacks them by position. As all
        // three have one type, a changed order would still compile and mix up parents and titles.
        Name Id, Parent, Title;
    };
    // Every parent stands above its children; keep it so when adding entries, since they are
    // registered in this order. The ids per class must match the patterns above: heroes_skins_{0}
    // with 6000 gives heroes_skins_6000, listed under SKINS as ATLAS. A class without such an
    // entry has no section for its rows to go to.
    static constexpr Section Sections[] = {
        {BattleMenu},
        {PathfinderMenu, BattleMenu},
        {AddUnitsToDeployMenu, BattleMenu},
        {AddUnitsToOurSquadMenu, BattleMenu},
        {AddUnitsToOpponentSquadMenu, BattleMenu},
        {VisualDebugMenu, BattleMenu},
        {CrystalDropsTestMenu, BattleMenu},
        {CameraMenu},
        {EmbassyMenu},
        {SpecialEventsMenu},
        {GraphicsMenu},
        {PreviewMenu},
        {MiscMenu},
        {ReviewMenu, MiscMenu},
        {ScrollMenu, MiscMenu},
        {ThresholdMenu, MiscMenu},
        {MiscBatteryMenu, MiscMenu},
        {UiThresholdMenu, ThresholdMenu},
        {DragThresholdMenu, ThresholdMenu},
        {RateMenu},
        {CampaignPreviewMenu},
        {RuzozCampaignPreviewMenu, CampaignPreviewMenu},
        {SquadWarsMenu},
        {PlayersUsMenu, SquadWarsMenu},
        {PlayersEnemyMenu, SquadWarsMenu},
        {SquadWarsV2Menu},
        {SW2OurMembersMenu, SquadWarsV2Menu},
        {SW2EnemyMembersMenu, SquadWarsV2Menu},
        {SocialMenu},
        {GpgsMenu, SocialMenu},
        {PlatformsMenu},
        {FormsMenu},
        {LandSkinsMenu},
        {UnlockShopItemsMenu},
        {ComicsMenu},
        {WebViewMenu},
        {OrvantaPassMenu},
        {MicroPassMenu},
        {AdsMenu},
        {BenchmarkMenu},
        {TtsMenu},
        {BenchmarkSimulateClassUnitMenu, BenchmarkMenu},
        {BenchmarkSimulateClassHeroMenu, BenchmarkMenu},
        {BenchmarkSimulateShipMenu, BenchmarkMenu},
        {BenchmarkSimulateClassPerkMenu, BenchmarkMenu},
        {BenchmarkSimulateCustomMenu, BenchmarkMenu},
        {SteamMenu},
        {PrewarmMenu},
        {SquadMenu},
        {SquadEventMenu},
        {StartTaskMenu, SquadEventMenu},
        {RubinMenu},
        {HeroesSkinsMenu},
        {"heroes_skins_6000", HeroesSkinsMenu, "ATLAS"},
        {"heroes_skins_6100", HeroesSkinsMenu, "KRATOS"},
        {"heroes_skins_6200", HeroesSkinsMenu, "VODED"},
        {"heroes_skins_6300", HeroesSkinsMenu, "PROMETHEUS"},
        {"heroes_skins_9200", HeroesSkinsMenu, "HELIOS"},
        {"heroes_skins_90100", HeroesSkinsMenu, "SHIP"},
        {ModulesHeroesSkinsMenu, HeroesSkinsMenu, "MODULES"},
        {ContainersHeroesSkinsMenu, HeroesSkinsMenu},
        {FragmentsHeroesSkinsMenu, HeroesSkinsMenu},
        {BattleSkinMenu, HeroesSkinsMenu, "SET SKIN FOR NEXT BATTLE/REPLAY"},
        {"battle_skins_6000", BattleSkinMenu, "ATLAS"},
        {"battle_skins_6100", BattleSkinMenu, "KRATOS"},
        {"battle_skins_6200", BattleSkinMenu, "VODED"},
        {"battle_skins_6300", BattleSkinMenu, "PROMETHEUS"},
        {"battle_skins_9200", BattleSkinMenu, "HELIOS"},
        {"battle_skins_90100", BattleSkinMenu, "SHIP"},
        {PerksMenu},
        {PhysicsMenu},
        {FirebaseMenu},
        {AddressablesMenu},
        {ReplayMenu},
        {StorageMenu},
        {TestGameFreezeMenu},
        {Ruzoz},
        {TavikMenu},
        {AbTestMenu},
        {LuaMenu},
    };
};

} // namespace orvanta
