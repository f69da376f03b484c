#pragma once

#include "battle/results/BattleLogBuilder.h"
#include "sync/commands/Command.h"
#include "sync/commands/RaidActions.h"
#include "sync/records/Waypoint.h"

// What a battle brought. The rules work out loot, losses and fame from these parameters, here and on the server, and
// write the results back into them.

namespace orvanta {

enum class CrystalType : int32_t;

class BattleActionBase : public Command {
public:
    using Counts = OrderedMap<int32_t, int32_t>; // by code or object id

    struct Params { // the battle as its view has seen it
        std::string OpponentUid;
        int32_t OpponentWorldId = 0;
        double OpponentWorldCreatedAt = 0;
        bool OpponentIsBot = false;

        OrderedMap<std::string, int32_t> DamageDone; // to the defender's objects
        Counts ModulesReceivedDamage;                // by the module's card
        std::optional<Counts> LostDefenders, AttackerHeroesDamage, DefenderHeroesDamage;
        Counts LostUnits;
        std::optional<Counts> TowersWithLimitedShots; // object id to shots fired

        int64_t BattleLength = 0; // milliseconds
        int32_t CollectAt = 0, RetreatAt = 0, RestPoint = 0;
        std::optional<RevengeT> Revenge;
        std::optional<OrderedMap<int64_t, Waypoint>> CameraWaypoints;
        int32_t AsteroidId = 0, MissionCode = 0; // 0: against a player or a bot
        bool Squadwar = false, OneStar = false;
        int32_t RubinCode = 0, RubinCodeVisual = 0;
        std::string RubinHash;

        int32_t ActionID = 0;
        bool ForDryMode = false; // without deployments
        bool IntermediateRun = false;
        bool GpgsIncrement = true, CheckBattleLog = true;
    };

    static constexpr int32_t UNITS_RETURNED_VERSION = 2;
    static constexpr int32_t SKIN_CODE_OFFSET = 1000000; // from a hero's code to the key of his skin
    static constexpr std::string_view TUTORIAL_BATTLE_PARAM = "tutorial_battle", SAVE_BATTLE_KEY = "save_battle";
    // Beside the units' codes, the record of deployments has these groups.
    static constexpr std::string_view RETREAT_AT_KEY = "retreat", INVASION_HELP_KEY = "invasion",
                                      MISSION_KEY = "mission", RUBIN_KEY = "rubin";

    Ref<Dictionary> ExecuteImmediate() override;
    bool PVP = false;
    int32_t DeployLogSize = 0; // units deployed

    // Deployments by unit code, from the battle's log. Both return or count what they added; entries up to `minAt` are
    // left out when it is above 0.
    static int32_t AddDeployedUnits(Dictionary& record, int32_t minAt, bool deployOnly);
    static int32_t AddCampaignInvasionPerkDeploy(Dictionary& record, int32_t minAt);
    static int32_t AddSquadDeploy(Dictionary& record);
    static void AddRetreatAt(Dictionary& record, int32_t retreatAt);
    static void AddMissionCode(Dictionary& record, int32_t missionCode, int32_t asteroidId);
    static void AddRubinCode(Dictionary& record, int32_t rubinCode);
    static Ref<Dictionary> GetDeployedUnits(int32_t retreatAt, int32_t missionCode, int32_t asteroidId,
                                            int32_t rubinCode, int32_t& deployCount);
    // Where one unit came down, and where it fell; none when its log tells neither.
    static Ref<Dictionary> GetDeployAction(const BattleLogBuilder::Entries& entries, int32_t minAt, bool deployOnly,
                                           int32_t& deployCount);
    static Ref<Dictionary> GetUnitDeployAction(Ref<Dictionary> deployment, const LogEntry& entry, bool deployOnly);
    static Ref<Dictionary> GetAttackInfo(); // units by code, and the skins of heroes
    static Ref<Dictionary> GetDestroyedInfo(const Counts& lostUnits);

    // Parameters that were kept as JSON have lost their kinds of numbers: a copy as the rules expect it.
    static Ref<Dictionary> PrepareSerializedParamsForBattleModifier(const Dictionary& parameters);

    // Results, 0 until a run
    int32_t BuffLoot() const { return Written(Keys().BuffLoot); }
    int32_t MineralsBuff2() const { return Written(Keys().MineralsBuff2); }
    int32_t UraniumBuff2() const { return Written(Keys().UraniumBuff2); }
    int32_t GoldOreBuff2() const { return Written(Keys().GoldOreBuff2); }
    int32_t DropChance() const { return Written(Keys().DropChance); }
    int32_t UraniumBuff() const { return Written(Keys().UraniumBuff); }
    int32_t MineralsBuff() const { return Written(Keys().MineralsBuff); }
    int32_t GoldOreBuff() const { return Written(Keys().GoldOreBuff); }
    bool CrystalBuff() const { return Written(Keys().CrystalBuff) != 0; }
    int32_t MineralsAvailable() const { return Written(Keys().MineralsAvailable); }
    int32_t UraniumAvailable() const { return Written(Keys().UraniumAvailable); }
    int32_t GoldOreAvailable() const { return Written(Keys().GoldOreAvailable); }
    CrystalType Crystal() const;
    int32_t Rubin() const { return Written("rubin_code"); }
    Ref<Dictionary> Rewards() const { return (*Parameters)["rewards"].AsDictionary(); }
    int32_t MineralsEarned() const { return Written("minerals_earned"); }
    int32_t UraniumEarned() const { return Written("uranium_earned"); }
    int32_t GoldOreEarned() const { return Written("gold_ore_earned"); }
    int32_t DamagePercent() const { return Written("damage_percent"); }
    int32_t Fame() const { return Written("fame"); }
    int32_t Stars() const { return Written("stars"); }
    bool OneStar() const { return (*Parameters)["one_star"].AsBool().value_or(false); }

protected:
    struct ResultKeys {
        std::string_view BuffLoot, MineralsBuff2, UraniumBuff2, GoldOreBuff2, DropChance, UraniumBuff, MineralsBuff,
            GoldOreBuff, CrystalBuff, MineralsAvailable, UraniumAvailable, GoldOreAvailable;
    };
    virtual const ResultKeys& Keys() const;

    explicit BattleActionBase(const Params& params);
    explicit BattleActionBase(const Ref<Dictionary>& parameters); // takes them as they are

private:
    void AddOpponent(const Params& params);
    void AddDeployments(const Params& params);
};

class BattleAction : public BattleActionBase {
public:
    explicit BattleAction(const Params& params) : BattleActionBase(params) {}
    explicit BattleAction(const Ref<Dictionary>& parameters) : BattleActionBase(parameters) {}
    std::string_view ActionName() const override { return "battle"; }

protected:
    const ResultKeys& Keys() const override;
};

// Commands that save a battle for a later check can also be made from the parameters of an earlier one.
class SaveBattleAction : public BattleAction {
public:
    using BattleAction::BattleAction;
    std::string_view ActionName() const override { return SAVE_BATTLE_KEY; }
};

class PVPBattleAction : public BattleActionBase {
public:
    PVPBattleAction(const Params& params, int32_t scanStartedAt, std::optional<int32_t> lastTopPlace,
                    std::optional<int32_t> opponentLastTopPlace);
    explicit PVPBattleAction(const Ref<Dictionary>& parameters) : BattleActionBase(parameters) {}
    std::string_view ActionName() const override { return "PVPBattle"; }
};
class BotBattleAction : public PVPBattleAction {
public:
    using PVPBattleAction::PVPBattleAction;
    std::string_view ActionName() const override { return "BotBattle"; }
};
class PVPSaveBattleAction : public PVPBattleAction {
public:
    using PVPBattleAction::PVPBattleAction;
    std::string_view ActionName() const override { return "PVPSaveBattle"; }
};

class PVEBattleAction : public BattleActionBase {
public:
    explicit PVEBattleAction(const Params& params) : BattleActionBase(params) {}
    explicit PVEBattleAction(const Ref<Dictionary>& parameters) : BattleActionBase(parameters) {}
    std::string_view ActionName() const override { return "PVEBattle"; }
};
class PVESaveBattleAction : public PVEBattleAction {
public:
    using PVEBattleAction::PVEBattleAction;
    std::string_view ActionName() const override { return "PVESaveBattle"; }
};

class SquadWarBattleAction : public BattleActionBase {
public:
    SquadWarBattleAction(const Params& params, int32_t squadwarId) : BattleActionBase(params) {
        AddParameter("squadwar_id", squadwarId);
    }
    explicit SquadWarBattleAction(const Ref<Dictionary>& parameters) : BattleActionBase(parameters) {}
    std::string_view ActionName() const override { return "SquadWarBattle"; }
    int32_t SquadExp() const { return Written("squad_exp"); }
    int32_t SquadDamage() const { return Written("squad_damage"); }
    int32_t SquadDamageBefore() const { return Written("squad_damage_before"); }
    int32_t SquadHealth() const { return Written("squad_health"); }
};
class SquadWarSaveBattleAction : public SquadWarBattleAction {
public:
    using SquadWarBattleAction::SquadWarBattleAction;
    std::string_view ActionName() const override { return "SquadWarSaveBattle"; }
};

class PVEDefenceBattleAction : public GlobalCommand<"PVEDefenceBattle"> { // the player's base was attacked
public:
    struct Params {
        using Counts = BattleActionBase::Counts;
        std::optional<Counts> LostDefenders, DefenderHeroesDamage, TowersWithLimitedShots;
        OrderedMap<std::string, int32_t> DamageDone;
        Counts ModulesReceivedDamage;
        bool EndBattleCalled = false, OneStar = false;
        int32_t MissionCode = 0, AsteroidId = 0;
    };

    explicit PVEDefenceBattleAction(const Params& params);
    Ref<Dictionary> ExecuteImmediate() override;
};

} // namespace orvanta
