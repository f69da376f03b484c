#pragma once

#include "assets/prewarm/SimulateBattleHelper.h"
#include "assets/prewarm/SimulatedBattle.h"

namespace orvanta {

class AppGlobalState;
class AssetCollector;

struct SimulateServices {
    ConfigLoader& Config;
    ConfigQueryHelpers& Queries;
    SimulateBattleHelper& Helper;
    AssetCollector& Collector;
    AppGlobalState& State;
};

// Shows entities one after another in a battle: each appears, acts, is hurt, falls and is cleared away.
class SimulateBase {
public:
    enum class EType : int32_t { One = 0, Class = 1, All = 2 }; // the one or the class that Code names, or the family
    struct SimulateOptions : RefCounted {
        EType Type = EType::All;
        std::string Code;
        bool PrewarmMode = false; // writes the lists; else it is a benchmark
    };

    explicit SimulateBase(const SimulateServices& services) : _services(services) {}
    virtual ~SimulateBase();

    virtual std::string_view WorldTextPath() const = 0; // of the stored battle
    virtual std::vector<std::string> BlackList() const { return {"asteroid", "kit_foam_vfx"}; }
    const std::string& Filename() const { return _filename; }
    const std::string& CurrentEntity() const { return _currentPrewarmEntity; }
    Task<> Run(Ref<ISimulatedBattle> battle, CancellationToken token); // goes on where an earlier battle has ended

protected:
    static constexpr int32_t ShipCode = 90101;

    virtual int32_t Count() const = 0;
    virtual std::string_view StartText() const = 0; // for the log
    virtual Task<> Start(Ref<ISimulatedBattle> battle, CancellationToken token);
    // False: the same one is to be shown once more, in its other form.
    virtual Task<bool> Show(Ref<ISimulatedBattle> battle, int32_t index, CancellationToken token) = 0;

    static Task<> Pause(float seconds, CancellationToken token);
    void Begin(const std::string& entity, const std::string& classId, int32_t index);
    void WarnOfUnknown() const;
    std::string ClassOfItem(const std::string& code) const; // "" when there is none
    static Ref<Dictionary> ShipRecord(Value code, int32_t skin = 0, int32_t skinCode = 0);

    SimulateServices _services;
    std::string _filename = "prewarm.json";

private:
    int32_t _prewarmIndex = 0;
    std::string _currentPrewarmEntity;
};

} // namespace orvanta
