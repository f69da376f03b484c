#pragma once

#include "features/infolines/CardRows.h"

namespace orvanta {

struct UnitUpgradingInfo;

// The catalogue of card layouts: what the info card and the upgrade card of each class show. It holds no
// values; InfoUpgradeSetupHelper writes those into the rows.
class InfoUpgradeSetup : public CardRows {
public:
    using UnitUpgradingInfo = orvanta::UnitUpgradingInfo;
    struct UpgradingUnitData {
        int32_t ClassId = 0, Code = 0;
        std::shared_ptr<orvanta::UnitUpgradingInfo> UnitUpgradingInfo;
    };
    class InfoUpgradeDeskPair;
    static constexpr int32_t OffsetBetween6FieldsInfoWidgetsWithButton = 10;
    static constexpr std::string_view HeroDroneClass = "hero_drone"; // among an item's "classes"

    std::map<std::string, Ref<Info>, std::less<>> ClassesInfo; // by Info::GetKey
    void InitializeClassesInfo();                              // asks the scripts and the locale, once
    void ReinitializeClassesInfo();
    Info* Find(std::string_view key); // builds the cards when that has not happened yet
    // The class id goes before the logic class.
    Info* FindByConfig(const Dictionary* config, bool info, bool ccCannon, bool squadCannonMode);

private:
    using Pair = InfoUpgradeDeskPair;
    Info* FindByKind(const Dictionary& config, bool info);
    using InfoCustomGetter = void (*)(Info&); // makes a card that is like others into one of its own

    // Most cards show a model, and their description below it.
    Info& AddCard(std::string key, Lines scales = {}, Fields fields = {});
    Pair AddCards(std::string_view name, const Lines& scales = {}, const Fields& fields = {});
    Pair AddCards(int32_t classId, const Lines& scales = {}, const Fields& fields = {});

    static void HideUpgrade(Info& card);
    static std::string GetStandartInfoTitle(MapObject*, const Dictionary* config, const std::string& localizedObjName);

    void SetupBuildings();
    void SetupDefences();
    void SetupUnits();
    void SetupPerks();
    void SetupHeroes();
    void SetupZergs();

    // ---- The economy and the base (InfoUpgradeSetup.Buildings.cpp)

    void UraniumReactorInit();
    void MineralExtractorInit();
    void GoldOreExtractorInit();
    void UraniumCollectorInit(int32_t classId);
    void MineralStorageInit(int32_t classId);
    void GoldOreStorageInit(int32_t classId);
    void DroneBayInit();
    void LaboratoryInit();
    void DronesLaboratoryInit();
    void TechLabInit();
    void SquadInit();
    void SquadCannonModeInit();
    void FactoryInit();
    void ZergFactoryInit();
    void UnitsLabInit();
    void ZergUnitsLabInit();
    void MilitaryBaseInit();
    void ZergMilitaryBaseInit();
    void AuroraInit();
    void BarrierInit();
    void WallInit();
    void ShipInit();
    void CommandCenterInit();
    void CommandCenterWithCannonInit();
    Pair AddUnlocker(int32_t classId, Info::InfoScroll list);
    void AddMilitaryBase(int32_t classId);

    // ---- Defences and statues (InfoUpgradeSetup.Defences.cpp)

    Pair SetupTower(int32_t classId, const Fields& fields, const Lines& scales);
    void SetupTowerWithModules(int32_t classId, const Lines& scalesWithModules);
    void SetupDevastator();
    Pair SetupBomb(int32_t classId, const Fields& fields, const Lines& scales);
    void SetupBallisticMissile();
    void SetupBombshell();
    void SetupTrapWithUnits();
    void SetupStatue(int32_t classId);
    void SetupCcCannonDefencePerk();

    // ---- What a ship and a barrier cast (InfoUpgradeSetup.Perks.cpp)

    Pair AddEffect(int32_t classId, const Lines& scales, const Fields& fields);
    Pair AddPerk(int32_t classId, const Lines& scales, const Fields& fields);
    void SetupAirStrikePerk(int32_t classId);
    void SetupSpotPerk(int32_t classId);
    void SetupHealingPerk();
    void SetupFreezeBombPerk();
    void SetupMapSensingPerk();
    void SetupSteamPerk();
    void SetupAcceleratorPerk();
    void SetupNuclearStrikePerk();
    void SetupDestabilizePerk();
    void SetupPulsarsPerk();
    void SetupCarpetBombPerk();
    void SetupFocusPerk();
    void SetupAnomalyPerk();
    void SetupMorosSpheresPerkSpecial();
    void SetupBarrierPerks();
    void SetupBarrierAirStrikePerk();
    void SetupBarrierNuclearStrikePerk();
    void SetupBarrierBlackHolePerk();

    // ---- Units (InfoUpgradeSetup.Units.cpp)

    Pair SetupUnit(std::string_view logicClassName, const Fields& fields, const Lines& scales);
    void SetupSummoners();
    void SetupSummonedUnits();
    void SetupHercules();
    static void SetMedicKidCustomInfo(Info& card) { HideUpgrade(card); }
    static void SetSS9RaptorCustomInfo(Info& card) { HideUpgrade(card); }
    static void SetSeeresSpecialCustomInfo(Info& card) { HideUpgrade(card); }
    static void SetWitchSeeresBatsCustomInfo(Info& card) { HideUpgrade(card); }
    static void SetMorosSpecialCustomInfo(Info& card) { HideUpgrade(card); }
    static void TrapUnitsCustomInfo(Info& card);
    static void HerculesSpecialInfoSetter(Info& card);

    // ---- Heroes and what they cast (InfoUpgradeSetup.Heroes.cpp)

    Pair SetupHero(int32_t classId, const Fields& fields);
    std::optional<Fields> GetHeliosFieldsInfo(MapObject* place);
    std::optional<Lines> GetHeliosLineScales(MapObject* place);
    Pair AddHeroPerk(std::string_view name, int32_t heroClassId, const Lines& scales, const Fields& fields);
    Pair AddHeroPerk(int32_t classId, int32_t heroClassId, const Lines& scales, const Fields& fields);
    Pair AddBaseAbility(std::string_view name, int32_t heroClassId, const Lines& scales, const Fields& fields);
    void SetupFollowPerk();
    void SetupHeliosTectonicPerk();
    void SetupHeliosReplicantPerk();
    void SetupRagePerk();
    void SetupDefencePerk();
    void SetupPolarizationPerk();
    void SetupVodedFreezePerk();
    void SetupPrometheusRagePerk();
    void SetupHeroHealPerk();
    void SetupHeroPoisonPerk();
    void SetupHeroEmpPerk();

    // ---- Zergs and their base (InfoUpgradeSetup.Zergs.cpp)

    void SetupRuzozGeneticLab();
    void SetupRuzozEvolutionChamber();
    void SetupIncubator();
    Pair SetupZergUnit(int32_t classId, const Abilities& abilities);
    static void SetZergFlySpecialCustomInfo(Info& card) { HideUpgrade(card); }

    bool _initialized = false;
};

} // namespace orvanta
