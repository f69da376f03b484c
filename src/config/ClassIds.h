/*
 * Gives names to the numeric class ids of buildings, units, projectiles, heroes, perks and map
 * objects, grouped in structs that serve as scopes. Most groups carry an IdsList, which is a
 * choice of ids in its own order and may leave out constants declared beside it. The lists repeat
 * the numbers as literals, so nothing ties them to the constants: a changed or added id has to be
 * entered in both places. Some ids appear in several groups under different names, and those
 * copies must stay equal.
 */
#pragma once

// Class ids of the configuration's items. Code that treats a kind of object specially names it here, never by number.
// IdsList: what the game iterates over or tests for membership, in this order.

namespace orvanta::GlobalConstants {

// Buildings and base objects.
struct ObjectsClassIds {
    static constexpr int32_t CommandCenter = 40100;
    // Has an id of its own but is not in IdsList, so code that walks the list does not meet it.
    static constexpr int32_t CcCannon = 42000;
    // This id and the six zerg base ids further down, 55100, 55200, 55300, 66100, 95100 and 96100,
    // are declared again in ZergBuildingClassIds. They are listed there and not in the IdsList of
    // this struct.
    static constexpr int32_t GeneticLaboratory = 45000;
    // The three broken variants, 45100, 60200 and 90200, are separate classes, so a test for
    // Squad, MilitaryBase or Ship does not match them. None of them is in IdsList.
    static constexpr int32_t BrokenSquad = 45100;
    static constexpr int32_t Squad = 45200;
    // The five hero places, 46100 to 46500, are the right-hand values of
    // HeroesToHeroplace::Mapping. Go by the mapping and not by the names: 46300 is RaynorHero
    // here, but its hero is Kratos, 6100.
    static constexpr int32_t HeliosHeroplace = 46100;
    static constexpr int32_t AtlasHero = 46200;
    static constexpr int32_t RaynorHero = 46300;
    static constexpr int32_t VodedHero = 46400;
    static constexpr int32_t PrometheusHero = 46500;
    static constexpr int32_t UraniumReactor = 30100;
    static constexpr int32_t UraniumCollector = 30200;
    static constexpr int32_t MineralExtractor = 30300;
    static constexpr int32_t MineralStorage = 30400;
    static constexpr int32_t GoldOreExtractor = 30500;
    static constexpr int32_t GoldOreStorage = 30600;
    // The spaceport storages are classes apart from the ordinary storages. Code meant for every
    // mineral storage has to test both 30400 and 31300.
    static constexpr int32_t UraniumSpaceportStorage = 31200;
    static constexpr int32_t MineralSpaceportStorage = 31300;
    static constexpr int32_t GoldOreSpaceportStorage = 31400;
    static constexpr int32_t GalacticPort = 32100;
    static constexpr int32_t Wall = 20100;
    static constexpr int32_t MilitaryBase = 60100;
    static constexpr int32_t BrokenMilitaryBase = 60200;
    static constexpr int32_t Factory = 50100;
    static constexpr int32_t UnitsLab = 50200;
    static constexpr int32_t FactoryResearchCenter = 51100;
    static constexpr int32_t ZergBaseFactory = 55100;
    static constexpr int32_t ZergFactoryResearchCenter = 55200;
    static constexpr int32_t ZergUnitsLab = 55300;
    static constexpr int32_t ZergMilitaryBase = 66100;
    static constexpr int32_t Incubator = 95100;
    static constexpr int32_t EvolutionChamber = 96100;
    static constexpr int32_t Laboratory = 70100;
    // Its number falls among the defences from 10100 to 11400, but unlike them it is left out of
    // IdsList. A test by number range would wrongly take it in.
    static constexpr int32_t DronesLaboratory = 11200;
    static constexpr int32_t DroneBay = 80100;
    static constexpr int32_t TechLab = 75100;
    static constexpr int32_t Ship = 90100;
    static constexpr int32_t BrokenShip = 90200;
    static constexpr int32_t Aurora = 90300;
    static constexpr int32_t Cannon = 10100;
    static constexpr int32_t LaserTower = 10200;
    static constexpr int32_t GatlingTower = 10300;
    static constexpr int32_t MissileTurret = 10400;
    static constexpr int32_t Artillery = 10500;
    static constexpr int32_t SentryCannon = 10600;
    static constexpr int32_t Prismatic = 10700;
    static constexpr int32_t IonCannon = 10800;
    static constexpr int32_t AirDisruptor = 10900;
    static constexpr int32_t DefDevastator = 11000;
    static constexpr int32_t Scorcher = 11300;
    static constexpr int32_t Barrier = 11400;
    static constexpr int32_t Bouncer = 19100;
    static constexpr int32_t PhaserCannon = 21000;
    static constexpr int32_t Generator = 23000;
    static constexpr int32_t Mine = 12100;
    static constexpr int32_t Bombshell = 13100;
    static constexpr int32_t RocketCharge = 14100;
    static constexpr int32_t BallisticMissile = 15100;
    static constexpr int32_t ElectronicWarfare = 16100;
    static constexpr int32_t HalloweenBomb = 17100;
    static constexpr int32_t TrapWithUnits = 18100;
    static constexpr int32_t BlackHoleBomb = 22000;
    // These four statues are not in IdsList, while the three from 95001 to 95003 are.
    static constexpr int32_t EntityStatue = 5000;
    static constexpr int32_t ImpulseStatue = 5100;
    static constexpr int32_t SpiritStatue = 5200;
    static constexpr int32_t ShadowStatue = 5300;
    static constexpr int32_t MarineStatue = 95001;
    static constexpr int32_t SS4Statue = 95002;
    static constexpr int32_t RoboSantaStatue = 95003;
    // The flags run without a gap from 95201 to 95212 and each is in IdsList. Incubator, 95100,
    // lies between the statues and the flags, so a range from 95001 to 95212 would include a
    // building that is neither.
    static constexpr int32_t UsaFlag = 95201;
    static constexpr int32_t AustraliaFlag = 95202;
    static constexpr int32_t JapanFlag = 95203;
    static constexpr int32_t KoreaFlag = 95204;
    static constexpr int32_t BritainFlag = 95205;
    static constexpr int32_t FranceFlag = 95206;
    static constexpr int32_t SpainFlag = 95207;
    static constexpr int32_t GermanyFlag = 95208;
    static constexpr int32_t ItalyFlag = 95209;
    static constexpr int32_t CanadaFlag = 95210;
    static constexpr int32_t ChinaFlag = 95211;
    static constexpr int32_t RussiaFlag = 95212;
    static constexpr int32_t Obstacle = 91100;
    // Neither this one nor ChristmasTree is in IdsList; of the last three constants only Obstacle
    // is.
    static constexpr int32_t VideoObstacle = 91200;
    static constexpr int32_t ChristmasTree = 801000;

    // The order is neither numeric nor that of the declarations, so search it linearly. The
    // array's size is deduced from the literals, so code that uses it should not assume a fixed
    // length.
    static constexpr std::array IdsList{
        40100, 45200, 46100, 46200, 46300, 46400, 46500, 30100, 30200, 30300, 30400, 30500, 30600, 31200, 31300, 31400,
        20100, 50100, 50200, 70100, 75100, 80100, 90100, 90300, 10100, 10200, 10300, 10400, 10500, 10600, 10700, 10800,
        10900, 11000, 11300, 11400, 19100, 21000, 22000, 23000, 12100, 13100, 14100, 15100, 16100, 17100, 18100, 95001,
        95002, 95003, 95201, 95202, 95203, 95204, 95205, 95206, 95207, 95208, 95209, 95210, 95211, 95212, 91100};
};

// Units, including spawned and special ones.
struct UnitCLassIds {
    static constexpr int32_t Marine = 100;
    static constexpr int32_t Hawk = 200;
    static constexpr int32_t Wasp = 300;
    static constexpr int32_t Vulcan = 400;
    static constexpr int32_t C4Roach = 500;
    static constexpr int32_t Hornet = 600;
    static constexpr int32_t Raptor = 700;
    static constexpr int32_t Cyborg = 750;
    static constexpr int32_t Healer = 800;
    static constexpr int32_t SS8Thunder = 900;
    static constexpr int32_t Imperator = 1000;
    static constexpr int32_t Dragonfly = 1100;
    static constexpr int32_t Maverick = 1150;
    static constexpr int32_t Berserk = 1200;
    static constexpr int32_t Hercules = 1300;
    // The ids named Special or PerkSpecial are distinct from the unit they are named after: a test
    // for Hercules, 1300, does not match 1350. They are not in IdsList.
    static constexpr int32_t HerculesSpecial = 1350;
    static constexpr int32_t Seeres = 1400;
    static constexpr int32_t SeeresSpecial = 1450;
    static constexpr int32_t SeeresPerkSpecial = 1480;
    static constexpr int32_t Moros = 1500;
    static constexpr int32_t MorosSpecial = 1550;
    static constexpr int32_t MorosSpheresPerkSpecial = 1590;
    static constexpr int32_t Blast = 1600;
    static constexpr int32_t Raven = 1700;
    static constexpr int32_t Lurker = 1800;
    static constexpr int32_t MileShadow = 1850;
    static constexpr int32_t Arc = 1900;
    // The next two ids are also perks: 2900 is PerksClassIds::BlackHolePerk and 2950 is both
    // CCBombPerk and CcCannonDefencePerk there. The number alone does not tell which group is
    // meant, so the caller must know.
    static constexpr int32_t BlackHoleDefencePerk = 2900;
    static constexpr int32_t CcCannonDefencePerk = 2950;
    static constexpr int32_t Tank = 3000;
    static constexpr int32_t Zeus = 3300;
    // The same number as ZergUnitsClassIds::Arataan. It is in that struct's IdsList but not in
    // this one, so a membership test here answers no for 3400.
    static constexpr int32_t Bug = 3400;
    static constexpr int32_t Boiler = 3900;
    static constexpr int32_t Rhinoceros = 4000;
    // The two spawn ids are units of their own and not in IdsList. Code that should treat them
    // like the rhinoceros has to name all three ids.
    static constexpr int32_t RhinocerosSpawn1 = 4030;
    static constexpr int32_t RhinocerosSpawn2 = 4060;
    static constexpr int32_t Marauder = 4300;
    static constexpr int32_t BugCampaign = 8094;
    static constexpr int32_t Volcano = 8600;
    static constexpr int32_t SS9 = 8700;
    static constexpr int32_t SS9Raptor = 8800;
    static constexpr int32_t Medic = 8900;
    static constexpr int32_t MedicKid = 8950;
    static constexpr int32_t TrapGroundSpecial = 18200;
    static constexpr int32_t TrapAirSpecial = 18300;
    static constexpr int32_t SuperHawk = 43100;
    static constexpr int32_t SuperWasp = 43200;
    static constexpr int32_t SuperVulcan = 43300;
    static constexpr int32_t SuperC4 = 43400;
    static constexpr int32_t SuperImperator = 43700;
    static constexpr int32_t SuperDragonfly = 43800;
    static constexpr int32_t SuperSeeres = 44100;
    static constexpr int32_t SuperSeeresSphere = 44150;
    static constexpr int32_t Snowman = 44600;
    static constexpr int32_t WitchSeeres = 44700;
    static constexpr int32_t WitchSeeresBats = 44750;

    // Not sorted, as 4000 stands before 3900, so a binary search would fail. Spawned units,
    // specials and BugCampaign are absent, which means that a missing id may still belong to a
    // unit.
    static constexpr std::array IdsList{100,   200,   300,   400,   500,   600,   700,   750,  800,  900,
                                        1000,  1100,  1150,  1200,  1300,  1400,  1500,  1600, 1700, 1800,
                                        1900,  3000,  3300,  4000,  3900,  4300,  8600,  8700, 8900, 43100,
                                        43200, 43300, 43400, 43700, 43800, 44100, 44600, 44700};
};

// Projectiles that exist as objects of their own; never defenders.
struct BulletsClassIds {
    static constexpr int32_t BlastBullet = 1650;
    static constexpr int32_t ArcBullet = 1930;
    static constexpr int32_t ArcBulletHero = 1950;
    static constexpr int32_t ArcBomb = 1960;
    static constexpr int32_t HeroSpecialBullet = 1970;
    // The one projectile constant that is not in IdsList; a membership test does not recognise
    // 1980 as a projectile.
    static constexpr int32_t ArcBulletSelfDirected = 1980;
    static constexpr int32_t ZeusBullet = 3330;
    static constexpr int32_t BouncerBullet = 19150;
    static constexpr int32_t PhaserCannonBomb = 21050;
    static constexpr int32_t CCBomb = 21150;
    static constexpr int32_t HeliosBulldozerBullet = 24000;
    static constexpr int32_t HeliosBaseBullet = 92000;

    // Projectile ids often lie close to the id of a unit or building, such as 1650 after Blast,
    // 1600, or 19150 after Bouncer, 19100. Compare whole ids and do not round them.
    static constexpr std::array IdsList{1650, 19150, 1930, 1950, 1960, 3330, 21050, 21150, 1970, 92000, 24000};
};

// In the order in which heroes are listed.
struct HeroesClassIds {
    static constexpr int32_t Atlas = 6000;
    static constexpr int32_t Kratos = 6100;
    static constexpr int32_t Voded = 6200;
    static constexpr int32_t Prometheus = 6300;
    static constexpr int32_t Helios = 9200;

    // Helios comes first although 9200 is the highest id. Sorting the list would change the order
    // in which heroes are listed.
    static constexpr std::array IdsList{9200, 6000, 6100, 6200, 6300};

    // Callers should check for 0 before using the result as a class id; no place in Mapping has
    // that value.
    static int32_t GetHeroPlaceCode(int32_t heroClassId); // 0 for what is no hero
};

// Variants of the hero Helios.
struct HeliosSkinsClassIds {
    // These numbers lie far below the class ids in the other structs, which begin at 100. There is
    // no IdsList, so a new variant has only its constant to add here.
    static constexpr int32_t Grader = 53;
    static constexpr int32_t Replicant = 54;
    static constexpr int32_t Tectonic = 55;
    static constexpr int32_t Hunter = 56;
};

struct HeroDronesClassIds {
    static constexpr int32_t Alpha = 6400;
    static constexpr int32_t Betta = 6500;
    static constexpr int32_t Gamma = 6600;
    static constexpr int32_t Delta = 6700;
    static constexpr int32_t Sigma = 6800;
    static constexpr int32_t Omega = 6900;
    // Epsilon and Micron are outside the run from 6400 to 6900 and are not in IdsList, so code
    // that walks the list sees six drones, not eight.
    static constexpr int32_t Epsilon = 8400;
    static constexpr int32_t Micron = 8500;

    static constexpr std::array IdsList{6400, 6500, 6600, 6700, 6800, 6900};
};

struct ZergUnitsClassIds {
    static constexpr int32_t Arataan = 3400;
    static constexpr int32_t Soobek = 3500;
    static constexpr int32_t Amaat = 3600;
    static constexpr int32_t Vimmana = 3700;
    // Declared but not in IdsList, which holds only the four ids from 3400 to 3700.
    static constexpr int32_t ZergFly = 3750;

    static constexpr std::array IdsList{3400, 3500, 3600, 3700};
};

// The buildings of the separate zerg base.
struct ZergBuildingClassIds {
    static constexpr int32_t GeneticLaboratory = 45000;
    static constexpr int32_t Incubator = 95100;
    static constexpr int32_t FactoryZergBase = 55100;
    static constexpr int32_t FactoryResearchZergBase = 55200;
    static constexpr int32_t MilitaryBaseZergBase = 66100;
    static constexpr int32_t UnitsLabZergBase = 55300;
    static constexpr int32_t EvolutionChamber = 96100;

    // The same seven values exist in ObjectsClassIds, some under turned-round names:
    // FactoryZergBase here is ZergBaseFactory there, both 55100. Change both together, or code
    // using one name stops matching objects compared by the other.
    static constexpr std::array IdsList{45000, 95100, 55100, 55200, 66100, 55300, 96100};
};

// Objects of the global asteroid map.
struct AsteroidClassIds {
    static constexpr int32_t ResourceAsteroid = 500000;
    static constexpr int32_t PlayerAsteroid = 500100;
    static constexpr int32_t EmptyAsteroid = 500200;
    static constexpr int32_t ZergAsteroid = 500300;

    // Starts with the player's asteroid and puts the resource asteroid third, so a position in the
    // list does not follow from the id.
    static constexpr std::array IdsList{500100, 500200, 500000, 500300};
};

// Perks deployed in battle.
struct PerksClassIds {
    static constexpr int32_t AirStrikePerk = 2000;
    static constexpr int32_t AreaHealingPerk = 2100;
    static constexpr int32_t AirSpotPerk = 2200;
    static constexpr int32_t MapSensingPerk = 2300;
    static constexpr int32_t FreezeBombPerk = 2400;
    static constexpr int32_t StimpackPerk = 2500;
    static constexpr int32_t NuclearStrikePerk = 2600;
    static constexpr int32_t DestabilizePerk = 2700;
    static constexpr int32_t AcceleratorPerk = 2800;
    static constexpr int32_t BlackHolePerk = 2900;
    static constexpr int32_t CCBombPerk = 2950;
    // Two names for 2950. They cannot both be case labels of one switch, since duplicate values do
    // not compile; the same holds for CarpetBombPerk and Squall, both 3200.
    static constexpr int32_t CcCannonDefencePerk = 2950;
    static constexpr int32_t PulsarsPerk = 3100;
    static constexpr int32_t CarpetBombPerk = 3200;
    static constexpr int32_t Squall = 3200;
    static constexpr int32_t ZeusPerk = 3360;
    static constexpr int32_t ZergBugPerk = 3460;
    static constexpr int32_t Anomaly = 3800;
    static constexpr int32_t PoisonPerk = 4100;
    static constexpr int32_t EmpPerk = 4200;
    static constexpr int32_t FocusPerk = 7960;
    static constexpr int32_t BarrierBlackHole = 61000;
    static constexpr int32_t BarrierNuclearStrike = 61100;
    static constexpr int32_t BarrierAirStrike = 61200;
    static constexpr int32_t SpiderBlackHole = 61400;

    // Only part of the perks above: 2900, 2950, 3360, 3460, 4100, 4200 and the four from 61000 to
    // 61400 are missing. Since 3200 has two names, its single entry covers both CarpetBombPerk and
    // Squall.
    static constexpr std::array IdsList{2000, 2100, 2200, 2300, 2400, 2500, 2600, 2700, 2800, 3100, 3200, 7960, 3800};
};

struct AuroraPerksClassIds {
    // These three repeat the values in PerksClassIds and are in both lists. Code that walks both
    // lists meets each of them twice.
    static constexpr int32_t NuclearStrikePerk = 2600;
    static constexpr int32_t DestabilizePerk = 2700;
    static constexpr int32_t AcceleratorPerk = 2800;

    static constexpr std::array IdsList{2600, 2700, 2800};
};

// Abilities of heroes.
struct HeroesPerksClassIds {
    static constexpr int32_t RagePerk = 7000;
    static constexpr int32_t DefencePerk = 7100;
    static constexpr int32_t PolarizationPerk = 7200;
    static constexpr int32_t VodedFreezePerk = 7300;
    static constexpr int32_t PrometheusRagePerk = 7600;
    static constexpr int32_t HeroEmpPerk = 7700;
    static constexpr int32_t HeroHealPerk = 7800;
    static constexpr int32_t HeroPoisonPerk = 7900;
    static constexpr int32_t HeroOnlyCastingPerk = 8000;
    // This id and 91000 lie far from the other hero abilities, amid ids of ships and obstacles
    // such as 90300 and 91100. Use IdsList to recognise an ability; a range from 7000 to 8000
    // would miss these two and would take in FocusPerk, 7960, from PerksClassIds.
    static constexpr int32_t FollowPerk = 90500;
    static constexpr int32_t ReplicantPerk = 91000;

    static constexpr std::array IdsList{7000, 7100, 7200, 7300, 7600, 7700, 7800, 7900, 8000, 90500, 91000};
};

// From hero class to the class of its place; its values tell what is a hero place.
struct HeroesToHeroplace {
    // The pairs stand in the same order as HeroesClassIds::IdsList, and a new hero belongs in
    // both. The size is written out as 5: a sixth pair does not compile until it is raised, while
    // a size too large would leave pairs of zeros at the end.
    static constexpr std::array<std::pair<int32_t, int32_t>, 5> Mapping{
        {{9200, 46100}, {6000, 46200}, {6100, 46300}, {6200, 46400}, {6300, 46500}}};
};

// Names by which battle objects are made.
struct LogicClasses {
    // These are class names and not ids, so several class ids can share one. Dragonfly, Berserk,
    // C4, Maverick, Seeres, Moros and Rhinoceros match the names of attacker classes registered in
    // the kinds sources; rename a class and its string together.
    static constexpr std::string_view Unit = "Unit";
    static constexpr std::string_view C4 = "C4";
    static constexpr std::string_view Healer = "Healer";
    static constexpr std::string_view Raven = "Raven";
    static constexpr std::string_view Lurker = "Lurker";
    static constexpr std::string_view Dragonfly = "Dragonfly";
    static constexpr std::string_view Berserk = "Berserk";
    static constexpr std::string_view Maverick = "Maverick";
    static constexpr std::string_view Blast = "Blast";
    static constexpr std::string_view Arc = "Arc";
    static constexpr std::string_view Boiler = "Boiler";
    static constexpr std::string_view Hercules = "Hercules";
    static constexpr std::string_view RagePerk = "RagePerk";
    static constexpr std::string_view FollowPerk = "FollowPerk";
    static constexpr std::string_view ReplicantPerk = "ReplicantPerk";
    static constexpr std::string_view PolarizationPerk = "PolarizationPerk";
    static constexpr std::string_view DefencePerk = "DefencePerk";
    static constexpr std::string_view FreezePerk = "FreezePerk";
    static constexpr std::string_view Tank = "Tank";
    static constexpr std::string_view Zeus = "Zeus";
    static constexpr std::string_view Marauder = "Marauder";
    static constexpr std::string_view Rhinoceros = "Rhinoceros";
    static constexpr std::string_view Seeres = "Seeres";
    static constexpr std::string_view Moros = "Moros";
    static constexpr std::string_view Medic = "Medic";
};

} // namespace orvanta::GlobalConstants
