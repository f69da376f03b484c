#pragma once

#include "views/battle/BattleMapView.h"

namespace orvanta {

class DialogData;

// The view of a mission. It answers the battle view's questions from the mission's record in "campaign_missions". A
// defence mission becomes the replay of an attack that it writes itself, from the record's waves.
class PveBattleView : public BattleMapView {
public:
    enum class MissionType : int32_t { attack = 0, clearance = 1, defence = 2 };
    BOOST_DESCRIBE_NESTED_ENUM(MissionType, attack, clearance, defence)
    static constexpr size_t MAX_COORDS_TO_CHECK = 5; // a wave keeps clear of so many waves before it

    ~PveBattleView() override;
    void SetMissionCode(int32_t missionCode); // before anything else
    bool CheckMissionType(MissionType type) const { return Text("mission_type") == NameOf(type); }

    Task<PrepareFirstToolResult> PrepareFirstTool(Token cancellation) override;
    Ref<ILandSkinHelper> GetLandSkinHelper() override;
    std::string Environment() const override { return Text("environment"); }
    bool DisablePerks() const override;
    bool IsOneStar() const override;
    bool Invasion() const override { return Text("campaign_type") == "asteroid_invasion"; }
    int32_t MissionMaxSquads() const override;
    std::string GetVictoryCutsceneName() const override;
    void RunCapsuleDeploy() override;
    void SetupCampaignBadges() override;
    void RefreshOnline() override;
    void AddMissionUnits() override;
    bool NeedShowCursorHelp() override;
    void CheckDefenceCampaign() override;
    void ProcessCampaignType() override;
    bool TimeLimitedBattle() const override;
    bool CampaignDefenceCheck() const override;
    int32_t MissionCode() const override { return _missionCode; }
    std::vector<MissionRewardData> GetRuzozCampaignReward() const override;

private:
    // A key that is missing, or has another kind of value, reads as its default.
    const Value& Setting(std::string_view key) const;
    std::string Text(std::string_view key, std::string_view missing = {}) const;
    std::vector<std::string> Texts(std::string_view key) const;

    Task<> PlayDialogs(ListOf<DialogData> dialogs, Token cancellation);
    const Dictionary* FirstMissionOfInvasion() const;
    Ref<Dictionary> WriteWaves(const std::vector<std::string>& waves);
    Int2 ChooseLandingCell(bool force, std::vector<Int2>& usedCoords);
    void WriteWave(const std::vector<std::string>& items, int32_t time, const Int2& cell, Dictionary& deploys);
    static Ref<Dictionary> GetUnitDeployObj(int32_t at, int32_t x, int32_t y);
    std::map<int32_t, int32_t> GetDefencePerks() const;
    std::string GetReplayAttackerSquadName();

    int32_t _missionCode = 0;
    Ref<Dictionary> _missionConfig;                 // none for an unknown mission
    int32_t _lastCampaignDefenceDeployAtOffset = 0; // milliseconds from the start of the battle

    BOOST_DESCRIBE_CLASS(PveBattleView, (BattleMapView), (), (), ())
};

} // namespace orvanta
