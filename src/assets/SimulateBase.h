#pragma once

#include "assets/SimulateBattleHelper.h"
#include "assets/SimulatedBattle.h"

namespace orvanta {

class AppGlobalState;
class PrewarmAssetCollector;

enum class SimulateType : int32_t {
    Units,
    Heroes,
    CardsHeroes,
    Building,
    BuildingBuilder,
    ShipBuilding,
    FactoryBuilder,
    ObstacleBuilder,
    StatueBuilding
};

struct SimulateOptions {
    enum class Amount : int32_t { One, Class, All }; // Code says which
    enum class Units : int32_t { Unit, Hero, CardHero, CardHeroWithHero, Perk };
    enum class Ships : int32_t { Ship, Card, ShipWithCard };

    Amount Type = Amount::All;
    std::string Code, CardClassCode;
    Units UnitType = Units::Unit;
    Ships ShipType = Ships::ShipWithCard;
    float DelayBetween = 0;   // seconds between units, unless lists are written
    bool PrewarmMode = false; // writes the lists; else it is a benchmark
};

struct SimulateServices {
    ConfigLoader& Config;
    ConfigQueryHelpers& Queries;
    SimulateBattleHelper& Helper;
    PrewarmAssetCollector& Collector;
    AppGlobalState& State;
};

// Shows entities one after another in a battle: each appears, acts, is hurt, falls and is cleared away.
class SimulateBase {
public:
    SimulateBase(const SimulateServices& services, SimulateOptions options);
    virtual ~SimulateBase();
    static std::unique_ptr<SimulateBase> Create(SimulateType type, const SimulateServices& services,
                                                const SimulateOptions& options);

    virtual std::string_view WorldTextPath() const = 0; // of the stored battle
    virtual std::vector<std::string> BlackList() const { return {"asteroid", "kit_foam_vfx"}; }
    const std::string& Filename() const { return _filename; }
    Task<> Run(ISimulatedBattle& battle, CancellationToken token);

protected:
    static constexpr int32_t ShipCode = 90101;

    virtual int32_t Count() const = 0;
    virtual Task<> Prepare(ISimulatedBattle& battle, CancellationToken token);
    // False: the same one is to be shown once more, in its other form.
    virtual Task<bool> Show(ISimulatedBattle& battle, int32_t index, CancellationToken token) = 0;

    static Task<> Pause(float seconds, CancellationToken token);
    void Begin(const std::string& entity, const std::string& classId, int32_t index);
    void WarnOfUnknown(const std::string& entity) const;
    std::string ClassOfItem(const std::string& code) const; // "" when there is none
    static Ref<Dictionary> ShipRecord(Value code, int32_t skin = 0, int32_t skinCode = 0);

    SimulateServices _services;
    SimulateOptions _options;
    std::string _filename = "prewarm.json";
};

} // namespace orvanta
