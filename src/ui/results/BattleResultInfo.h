#pragma once

#include "engine/base/Ref.h"
#include "features/zerg/MissionRewardData.h"

namespace orvanta {

class BattleResultRewardItem;
class DeployedUnits;

// A finished battle, as the result screen shows it. `Victory` is the attacker's.
class BattleResultInfo : public RefCounted {
public:
    BattleResultInfo();
    ~BattleResultInfo() override;

    bool OurDefence() const;
    bool IsVictoryInBattle() const; // of the player of this device
    bool ShouldShowResourcesCounters() const { return IsVictoryInBattle() && !IsRuzozCampain; }
    bool HasRestPoints() const { return RestPoints > 0; }
    bool ShouldShowGotNothingInBattle() const;
    bool ShareReplayButtonIsActive() const;
    bool ShouldShowRestPoints() const;
    bool FameIsVisible() const { return PVP && !Squadwar && !InvasionStreaming && !IsRuzozCampain; }
    bool GotResourcesInBattle() const;

    std::vector<Ref<DeployedUnits>> GetDeployedUnits() const { return ShownUnits(LostUnits, HeroesSkins); }
    bool LostAnyUnits(bool calcWithoutRuzoz) const { return LostAnyUnits(LostUnits, calcWithoutRuzoz); }
    bool HasLostUnitsToReturn() const;

    // Copies in their order, ready to show. The skins are by class of the hero.
    static std::vector<Ref<DeployedUnits>> ShownUnits(const std::vector<Ref<DeployedUnits>>& units,
                                                      const std::map<int32_t, int32_t>& heroesSkins);
    // A hero always counts as lost.
    static bool LostAnyUnits(const std::vector<Ref<DeployedUnits>>& units, bool calcWithoutRuzoz);
    // Creatures cost larvae when they land, which no rest point brings back.
    static bool SpentLarvae(const std::vector<Ref<DeployedUnits>>& units);

    bool Squadwar = false;
    int32_t OverallDamage = 0; // percent
    std::vector<Ref<BattleResultRewardItem>> RewardItems;
    std::array<int32_t, 3> LeftBehind{}; // loot that found no room: minerals, uranium, gold ore
    bool HasLootBuff = false;
    bool Victory = false;
    std::optional<std::string> OurUserName;
    int32_t AttackerOriginalFame = 0;
    bool TutorialCompleted = false;
    int32_t Fame = 0; // earned by the attacker
    int32_t Stars = 0;
    std::optional<int32_t> TournamentScore;
    bool PVP = false;
    bool StreamingReplayMode = false;
    bool CampaignDefenceMode = false;
    bool InvasionStreaming = false;
    std::vector<Ref<DeployedUnits>> LostUnits;
    std::string AttackerName, AttackerLevel;
    std::optional<std::string> DefenderName = ""; // against nobody: maybe the key of a text
    int32_t DefenderFame = 0;
    std::string DefenderLevel;
    bool OneStarBattle = false;
    int32_t RestPoints = 0;
    std::map<int32_t, int32_t> HeroesSkins; // class of the hero to that of the skin
    bool GotResourcesInBattleNoOverLimit = false;
    bool ShareButtonEnabled = true;
    bool IsSquadWarOpponent = false;
    bool IsRuzozCampain = false;
    std::vector<MissionRewardData> MissionFinds; // of that campaign
    std::string UnitsExpendedText;
};

} // namespace orvanta
