#pragma once

#include "model/modifiers/BattleModifier.h"
#include "model/world/ChangeValue.h"

namespace orvanta {

class LibModel;

// The defender's world is the current one while this lives. Whatever happens, the player's world comes back afterwards,
// and with it the changes that the command had made before, so that they are committed or rolled back as its own.
class DefendersTurn {
public:
    DefendersTurn();
    ~DefendersTurn(); // an error: what was written on the defender is undone
    DefendersTurn(const DefendersTurn&) = delete;
    DefendersTurn& operator=(const DefendersTurn&) = delete;

    void End(bool announceChanges); // keeps what was written on the defender
    void EndDry();

private:
    void ComeBack();

    LibModel& _model;
    Changes _ownChanges;
    Ref<Dictionary> _ownWorld;
};

// One finished battle, or one that still goes on ("intermediate_run"): what there was to loot, what was destroyed, and
// what follows for both sides. The steps run in the order of Apply; where they round down, the server does so too.
class BattleResult {
public:
    BattleResult(Dictionary& params, Dictionary& cmd, const Dictionary* item);
    Ref<Dictionary> Apply();

private:
    static constexpr size_t Count = 3;
    static constexpr std::array<ResourceType, Count> Types{ResourceType::minerals, ResourceType::uranium,
                                                           ResourceType::gold_ore};
    using Amounts = std::array<int32_t, Count>;
    using Ids = BattleModifier::Ids;

    struct Collector {
        std::string id;
        const Dictionary* config;
    };
    struct LootRules {
        int32_t storagePercent, storageCap, collectorPercent;
        int32_t goldCap, goldPercent, goldCollectorPercent;
        int32_t spaceportPercent;
    };

    static std::optional<size_t> IndexOf(ResourceType type);
    static std::optional<size_t> ResourceOf(const Dictionary& config);

    void ReadAttacker();
    void ReadDefender();
    void Classify(const std::string& id);
    void ClassifyHolder(const std::string& id, const Dictionary& config, const Value& classes);
    LootRules RulesOfThisBattle();
    void SplitStock(const LootRules& rules);
    void ReadCollectors(const LootRules& rules);
    void Distribute(const LootRules& rules);
    Ref<Dictionary> CountDamage();
    Ref<Dictionary> CountCommandCenter(int32_t damage, int32_t hitpoints);
    void CountLoot(const std::string& id, int32_t damage, int32_t hitpoints, const Value& classes);
    void CountStars();
    Ref<Dictionary> CountFame();
    Ref<Dictionary> ChangeDefender(bool& inBattle);
    Ref<Dictionary> ChangeDefendersResources();
    void ChangeCollectors();
    void StoreOpponentChanges();
    Ref<Dictionary> ChangeAttacker();
    void StoreResults();
    void StoreIntermediateResults();
    Ref<Dictionary> AddToStats(std::string_view section, std::string_view name);

    Dictionary& _params;
    Dictionary& _cmd;
    const Dictionary* _item;
    LibModel& _model;
    const bool _intermediate, _squadWar;
    const std::optional<std::string> _mission;
    const int32_t _collectTime;
    int64_t _startedAt = 0; // milliseconds

    Amounts _attackerHad{}, _missionTook{};
    const Dictionary* _centerConfig = nullptr;
    std::string _center;
    int32_t _centerHitpoints = 0;
    Ids _bombs;
    std::array<Ids, Count> _storages, _spaceports;
    std::vector<Collector> _collectors;
    BattleModifier::Entities _entities;

    Amounts _stock{}, _storageLoot{}, _centerHolds{}, _collected{}, _available{};
    Amounts _looted{}, _takenFromStock{};
    std::vector<std::string> _destroyedNames;
    int64_t _totalHitpoints = 0, _destroyedHitpoints = 0;
    bool _centerDestroyed = false;
    int32_t _damagePercent = 0, _stars = 0;
    int32_t _attackerFame = 0, _defenderFame = 0, _defenderEvent = 0;
};

// What the attacker deployed is spent: units of the army and of the factories, zerg cells, the ship's energy.
class DeploymentCost {
public:
    DeploymentCost(Dictionary& params, Dictionary& cmd, const Dictionary* item,
                   const std::optional<std::string>& mission, int64_t battleStartedAt);
    Ref<Dictionary> Spend();

private:
    Ref<Dictionary> SpendCode(int32_t code, const List& records);
    Ref<Dictionary> SpendZerg(const Dictionary& unit, int32_t cell);
    Ref<Dictionary> SpendUnits(int32_t code, const Dictionary& unit, const List& records, int32_t count);
    Ref<Dictionary> SpendPerks(const Dictionary& unit, int32_t count);
    Ref<Dictionary> CheckMission(int32_t code, int32_t squadUnits);
    Ref<Dictionary> Subtract(std::string_view section, std::string_view object, std::string_view key, int32_t value);

    Dictionary& _params;
    Dictionary& _cmd;
    const Dictionary* _item;
    LibModel& _model;
    const std::optional<std::string>& _mission;
    const int64_t _battleStartedAt;
    const bool _atRestPoint;
    std::string _ship;
    int64_t _firstDeployment = -1; // carries over from code to code, as on the server
};

} // namespace orvanta
