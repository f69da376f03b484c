#pragma once

#include "engine/base/Ref.h"
#include "net/messages/InstantReplayMessages.h"
#include "sync/records/DeployedUnits.h"
#include "tools/battle/RecordScreenButtons.h"
#include "tools/chain/ToolBase.h"

namespace orvanta {

class BattleMapView;
class LibModel;
class MapObject;
class MapView;
class UIForm;
class UIFormCampaignDefence;
class UIFormCutScene;
class UIFormDeployUnits;
class UIFormEmoticons;
class UIFormPlayAgain;
class UIFormPlayingReplay;
class UserOfflineInSquadGroupSignal;

// The root tool of a battle that is played back: a recorded one, a live one, a campaign's defence or a demonstration.
class ReplayTool : public ToolBase {
public:
    static constexpr int32_t MaxSpeed = 4;
    static constexpr float DelayBeforeQuit = 3; // seconds from the battle's end to its closing form

    explicit ReplayTool(MapView* view);
    ~ReplayTool() override;
    Task<> SetupTool(CancellationToken token) override;
    void Destroy(bool stopAllJobs) override;
    void BackHandler() override;

    void BlockGUI() { _guiBlocked = true; }
    void ReturnHome();
    void CheckTimeAndReturnHomeButton();
    bool IsRaidOnUs() const;
    void ForceEndBattle();
    bool InvationStreamingWithDeploy() const; // The watcher of an invasion may still help.

    // A tester's mark in the battle outlives a restart of the replay.
    inline static int64_t _lastSavedOffset = 0;
    inline static bool _resetSavedOffset = false; // The mark is used once.

private:
    void AddAllForms() override;
    void AddForm(std::string_view name) override;
    void Listen(bool listen) override;
    void SetupFormCutScene(UIFormCutScene& form);
    void WithHud(const std::function<void(UIFormPlayingReplay&)>& change);
    void SetupFormPlayingReplay(UIFormPlayingReplay& form);
    void ResourcesUpdateHandler();
    void BattleTimerHandler();
    void BattleBeginHandler();
    void BattleEndHandler();
    void PauseClickedHandler();
    void SpeedClickedHandler();
    void ShareReplayHandler();
    void ExitClickedHandler();
    void PlayAgainHandler();
    Task<> ShowPlayAgainInterface(CancellationToken token);
    void SetupFormPlayAgain(UIFormPlayAgain& form);
    void SetupFormBattleResultModern(UIForm& form);

    void CountArmy();
    Ref<DeployedUnits> GetDeployedUnitsDataByCode(int32_t code) const;
    void UnitDeployedHandler(int32_t code);
    void RefreshLostUnits(int32_t code);
    void HeroDestroyedHandler(MapObject& hero);

    // ---- Watching live, and aids for testers (ReplayTool.Watching.cpp)
    void SetupFormEmoticons(UIFormEmoticons& form);
    void SpeedChangedEventHandler(int32_t speed);
    void EmotionReceivedEventHandler(const Halvex::InstantReplayBattleMessageData& data);
    void StreamingReplayPauseHandler() { ShowStalled(true); }
    void StreamingReplayUnpauseHandler() { ShowStalled(false); }
    void ShowStalled(bool stalled);
    void OnUserLeaveHandler(const UserOfflineInSquadGroupSignal& signal);
    void SaveTimeHandler();
    void LoadTimeHandler();
    void RunInCheckerMode();
    std::string CheckerText() const;

    // ---- Perks in a campaign's defence, and help in an invasion (ReplayTool.Deploys.cpp)
    void AddDeployForms();
    void ListenToDeploys(bool listen);
    void OnRaycastHit(const Vector3& hit);
    void SetupFormCampaignDefence(UIFormCampaignDefence& form);
    void DropPerk(UIFormCampaignDefence& form, const Vector3& hit);
    void PerksCooldownChanged(bool isActive);
    void ExitClickedHandlerDefenceMode();
    void SetupFormDeployUnits(UIFormDeployUnits& form);
    void SendHelp(UIFormDeployUnits& bar, const Vector3& hit);
    void RefreshCampaignDefence(); // the stars and the damage
    void ControlPerksInteractableByReplaySpeed(int32_t speed);
    void EndDeploys();      // The battle is over.
    void HideDeployForms(); // The result comes.

    inline static std::vector<std::string> _enteredInvasionStreamingReplayIdents; // in which the player has helped
    Ref<BattleMapView> _battleMapView;
    LibModel& _libModel;
    std::vector<Ref<DeployedUnits>> _attackInfo;
    RecordScreenButtons _recordButtons{*this};
    bool _hasDeploys = false, _guiBlocked = false, _isLeaving = false;
};

} // namespace orvanta
