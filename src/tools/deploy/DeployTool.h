/*
 * Declares the tool that leads a battle from its set-up to the result. Taps are kept in
 * _deployTaps and _heroControlTap, then acted on by Deploy and DeployHeroControlTap, and the steps
 * of a deploy report back with a DeployUnitResult. Changes of a skin and the boost run as tasks
 * while the battle's clock stands, which _isChanging marks. The deploy bars ask through static
 * methods, so they need no pointer to the tool. The private methods are grouped by the source file
 * that defines them.
 */
#pragma once

#include "app/signals/BattleSignals.h"
#include "core/values/Int2.h"
#include "engine/base/Ref.h"
#include "features/deploy/DeployItemData.h"
#include "features/deploy/HeroControlData.h"
#include "net/messages/InstantReplayMessages.h"
#include "sync/queue/SyncQueue.h"
#include "tools/battle/RecordScreenButtons.h"
#include "tools/chain/ToolBase.h"
#include "tools/story/ArrowData.h"
#include "ui/deploy/UIDeployUnitWidget.h"
#include "ui/deploy/UIFormDeployBase.h"
#include "ui/drones/UIDroneInfoWidget.h"
#include "ui/skins/UIHeroSkinItemWidget.h"

namespace orvanta {

// The types declared here appear below as pointers, references, Ref or Handle, so a bare
// declaration is enough. A source file that uses their members has to include their own headers.
class BattleMapView;
class Component;
class ConfigQueryHelpers;
class DeploySettingsHelper;
class Hero;
class HorizontalLayoutGroup;
class LibModel;
class MapObject;
class PlayerPrefsManager;
class QueueResponseSignal;
class RectTransform;
class SignalBus;
class UIChooseHeroSkinWidget;
class UIFormBattleButtons;
class UIFormCursorMarker;
class UIFormEmoticons;
class UIFormMatchmakingDebugInDeploy;
class UIFormMessageBox;
class UIFormNavigationHelp;
class UIFormPlayer;
class UIFormResourcesInBattle;
class UIFormWebSettingsButtons;
class UIPopupDeployUnitWidget;
class UnitsInBattleConfigsHelper;
// The fixed underlying type lets ShowControlResult take this enum by value without its list of
// values. The full definition must name the same int32_t.
enum class DeployHeroControlResult : int32_t;
class DeployUnitsInfo;

// The root tool of a battle that the player fights. It turns his taps into deploys, and keeps the battle's screen up to
// date. Taps wait until the view calls PerformDeploy, so that all deploys of a frame have that frame's time.
class DeployTool : public ToolBase {
public:
    static constexpr float DefaultPopupPivotX = 0.12f;
    // Both texts stand at the same height of 220 and are moved sideways by 2, in opposite
    // directions.
    static constexpr Vector2 FocusHelpTextPosition{2, 220}, SquadUnitsHelpTextPosition{-2, 220};
    static constexpr int32_t CONNECTION_LOST_DIALOG_AFTER_ATTEMPTS_FAILED = 2;

    // The tool keeps the view in a Ref, but the six services as plain references. They must
    // therefore outlive the tool, and none of them can be swapped later.
    DeployTool(BattleMapView* view, PlayerPrefsManager& prefs, LibModel& libModel, ConfigQueryHelpers& queries,
               DeploySettingsHelper& deploySettings, UnitsInBattleConfigsHelper& unitsInBattle, SignalBus& signalBus);
    ~DeployTool() override;
    Task<> SetupTool(CancellationToken token) override;
    Task<> AddChildTool(Ref<ToolBase> child) override;
    void OnChildRemoved() override;
    void Destroy(bool stopAllJobs) override;
    void BackHandler() override;

    void PerformDeploy();
    // It calls Deploy directly and so passes by _deployTaps. Such a deploy does not wait for the
    // next PerformDeploy, and Deploy can tell it from a tap by the flag.
    void AutoDeploy(const Vector3& position) { Deploy(position, /*autoDeploy=*/true); } // at once, for the tutorial
    void BlockGUI();
    void ReturnHome();
    UIFormDeployBase* GetFormDeploy() const;
    const DeployUnitsInfo* GetSelectedData() const; // none: nothing is selected

    // The deploy bars ask these of the battle on screen.
    static std::optional<HeroControlData> RequestHeroActualData(int32_t classId);
    // An empty optional means that there are no data, which a caller can tell from data whose
    // values are all zero. Check it before reading.
    static std::optional<HeroDroneData> GetConnectedDroneData(int32_t heroId);
    static int32_t GetActiveSkinClassId(int32_t heroClassId);
    static int32_t GetActiveShipSkinClassId();
    static int32_t GetSkinLevel(int32_t skinClassId);
    static bool BattleIsCovered(); // by a question or the result

protected:
    void AddAllForms() override;
    void AddForm(std::string_view name) override;

private:
    // None is the default in ShowArrowHelpData, so a freshly made or reset record names no help.
    enum class HelpType : int32_t { None = 0, Focus = 1, SquadUnits = 2 };
    // SetupFormCursorMarker receives just the form, so the record has to stay on the tool in
    // _setupFormCursorMarkerData until the form is set up.
    struct ShowArrowHelpData { // what the cursor marker points at
        HelpType Type = HelpType::None;
        Handle<RectTransform> Target;
        CursorMarkerDirection Direction = CursorMarkerDirection::NoDirection;
        std::string ArrowText;
        Vector2 TextPosition;
    };
    // The class travels with the point. If the selection changes before the tap is dealt with, the
    // tap still names the hero it was meant for.
    struct HeroControlTap {
        Vector3 Hit;
        int32_t HeroClass = 0;
    };

    // ---- Set-up and the items of the bar (DeployTool.cpp)
    void Listen(bool listen) override;
    void SetupFormDeploy(const std::function<void(UIFormDeployBase&)>& setup);
    void SetupFormDeployUnits(UIFormDeployBase& form);
    void InitUnits();
    void InitPerks();
    bool TwoRowsPerksInDeploy() const;
    void SetSelectedUnit(UIFormDeployBase& form);
    // With no kind given the optional is empty, which differs from every value of UnitsTypes, also
    // from one whose number is 0.
    Ref<DeployItemData> GetSelectedDataItem(const DeployItems& items, std::optional<UnitsTypes> kind = {}) const;
    int32_t CodeOf(int32_t classId) const;
    void UpdateOnlineUnitsAndLarvaCounters();
    void UpdateDeployedUnitHousingSpaceInfo();
    void RefreshFormDeployUnits();
    void RefreshUnitsScroll();
    void ResetCooldownInForm();
    void OnDialogActivityChangedHandler(const DialogActivityChangedSignal& signal);

    void WarnOfFullStorages();

    // ---- Taps and what comes of them (DeployTool.Taps.cpp)
    void OnRaycastHit(const Vector3& hit);
    void Deploy(const Vector3& hit, bool autoDeploy);
    // Test the result with care: None is no refusal here, so a caller must not treat it as a
    // failed deploy or look for a message to show.
    DeployUnitResult Decide(const DeployItemData& selected, const Vector3& hit); // None: a silent success
    DeployUnitResult UseSpecialPerk(const Vector3& hit, int32_t perkClass, int32_t code);
    DeployUnitResult CheckPerk(int32_t perkClass, int32_t code);
    DeployUnitResult Place(const DeployItemData& selected, int32_t code, Int2 cell);
    // The selected item is read-only here, while the entry comes as a pointer to changeable data,
    // so changes to counts or states can be made through the entry alone.
    DeployUnitResult Book(const DeployItemData& selected, DeployItemData* entry, bool isPerk);
    // It returns the same type as Decide and its steps, so a step can give its message and stop in
    // a single return statement.
    DeployUnitResult Refuse(DeployUnitResult result, std::string_view message);
    DeployUnitResult ShowMessageIfCantDeploy(DeployUnitResult result);
    void DeploySpecialPerk(const Vector3& hit, int32_t perkClass);
    void DeployHeroControlTap(const HeroControlTap& tap);
    void DeployHeroPerk(const Ref<DeployItemData>& itemToDeploy, bool byTap);
    void DeployUnitOfType(bool perkToDeploy);
    void ShowControlResult(DeployHeroControlResult result);
    void ControlSquadUnitsWasDeployed(int32_t classId);
    bool NotHeroOrUsedPerk(int32_t selectedUnitClass) const;
    bool NoMoreUnits() const;
    void SelectedItemChangedHandler(UIDeployUnitWidget* widget);
    void DeployUnitItemClickedHandler(UIFormDeployBase::CardClick click);
    void HeroReceiveDamageHandler(Hero& hero);
    void HeroDestroyedHandler(MapObject& hero);
    // A used perk leaves the hero's skin as it was, hence the false: the card is refreshed under
    // the same skin class.
    void ControlPerkUsedHandler(int32_t classId) { RefreshItemByClassId(classId, /*heroSkinClassIdChanged=*/false); }
    void RefreshItemByClassId(int32_t classId, bool heroSkinClassIdChanged);
    void PerksCooldownChanged(bool cooldownIsActive);

    // ---- Choices before the battle (DeployTool.Skins.cpp)
    Task<> PauseTime(CancellationToken token);
    // PauseTime is a task that has to be awaited, while this is a plain call. That is why a
    // destructor, which cannot wait, is able to make it.
    void ResumeTime();
    // Give the guard a name. An unnamed one would end within its own statement and start the clock
    // before the change is made. Keep one per pause as well, for a copy has a destructor of its
    // own and would resume the time again.
    struct ResumesTime { // The clock goes on at the end of its scope, also when the change has failed.
        DeployTool& Tool;
        ~ResumesTime() {
            // A change waits on tasks, so the tool may already be closing when the scope ends. The
            // clock is then left alone.
            if (!Tool.IsDestroying()) Tool.ResumeTime();
        }
    };
    // The body of this template is not in the header, so it can be instantiated just where its
    // definition is visible. The same holds for ShowPopup.
    template <class Content> Task<Handle<Content>> PreparePopup();
    template <class Content> void ShowPopup(const RectTransform& marker, float pivot);
    float GetPopupPivotsX(UIDeployUnitWidget& card, size_t count, const HorizontalLayoutGroup& layout,
                          Component& item) const;
    bool HideChooseHeroSkinPopupIfShown(); // whether it was
    void ShowChooseHeroSkinPopupEventHandler(UIDeployUnitWidget* card);
    void ShowChooseZergPopupEventHandler(UIDeployUnitWidget* card);
    // The clicked widget is not needed. The task is started and not awaited, so this handler may
    // return before the popup is on the screen.
    void ShowChooseShipSkinPopupEventHandler(UIHeroSkinItemWidget*) { ShowChooseShipSkinPopupAsync().Forget(); }
    void ShipSkinItemWidgetClickedEventHandler(UIHeroSkinItemWidget* item);
    // The card comes as a Ref, though the click handler gets a raw pointer. The coroutine keeps
    // its own copy of the parameter, so the reference lasts through its waits.
    Task<> ShowChooseHeroSkinPopupAsync(Ref<UIDeployUnitWidget> card);
    void ChooseHeroSkinWidgetClickedEventHandler(UIChooseHeroSkinWidget& sender);
    // The hero is passed as a Ref for the same reason: the task still needs it after a wait, when
    // the caller's variables are gone.
    Task<> ChangeHeroSkinAsync(Ref<Hero> hero, int32_t skinClass);
    Task<> ShowChooseZergPopupAsync(Ref<UIDeployUnitWidget> card);
    void OnPopupDeployUnitWidgetClickedEventHandler(UIPopupDeployUnitWidget& item);
    bool ControlShipSkinIsAvailable() const;
    void SetControlShipSkin(bool controlAvailable);
    std::vector<Ref<SkinItem>> GetShipSkins();
    bool SkinPerkActive(int32_t shipSkinClassId) const;
    int32_t GetShipObjectId() const;
    Task<> ShowChooseShipSkinPopupAsync();
    Task<> SetShipSkinAsync(Ref<SkinItem> skin);

    // ---- Buttons (DeployTool.Buttons.cpp)
    void SetupFormBattleButtons(UIFormBattleButtons& form);
    void SetButtons();
    void HideBattleButtons();
    bool IsOver() const; // also when the player has ended it
    void UpdateEndBattleButtonAndResourcesWidgets();
    void UpdateScanButton();
    void SetupInventoryButtons();
    void ScanHandler();
    void EndButton();
    void SetupMessageBoxWithResourcesCounters(std::string title, std::string message);
    void YesHandler();
    void UpdateFormMessageBox();
    void UpdateMessageBoxResourcesCounters(UIFormMessageBox& form) const;
    void CloseMessageBox();
    void OnInventoryArmyEventHandler();
    Task<> SetArmyBoostAsync();

    // ---- Helps, watchers, leaving, and a lost connection (DeployTool.Helps.cpp)
    bool ShouldShowFormCursorMarker() const;
    void CheckCursorMarkerHelp();
    bool CheckFocusPerkHelp();
    void ShowSquadUnitsWidgetIfVisibleAndTheOnly(const DeployItems& units);
    static bool OnlySquadUnitsRemains(const DeployItems& units);
    void ShowFormCursorMarker(ShowArrowHelpData help);
    void SetupFormCursorMarker(UIFormCursorMarker& form);
    void CloseFormCursorMarker();
    bool IsFormCursormMarkerActive() const;
    void HideFormCursorMarkerIfFocusPerkHelpWasShown();
    bool IsShowNavigationHelp() const;
    void SetupFormNavigation(UIFormNavigationHelp& form);
    void ShowNavigationHelp();
    static bool GetNavigationHelpState(); // whether it shows the gestures of phones
    void OnPreviewReady();
    void PlayHandler(); // the screen's record was looked at: the battle goes on
    void PauseClickedHandler();
    void SetupFormEmoticons(UIFormEmoticons& form);
    void SubscribersChangedEventHandler();
    void EmotionReceivedHandler(const Halvex::InstantReplayBattleMessageData& data);
    void PausedHandler(bool pause);
    void OnQueueResponseSignal(const QueueResponseSignal& signal);
    void OnResponseFailed(EQueueState status);
    void OnResponseReceived(EQueueState status);
    void CheckConnectionLostPopup();
    std::string GetReconnectInMessage() const;
    void SetupFormMatchmakingDebug(UIFormMatchmakingDebugInDeploy& form);
    void OpenMatchmakingDebug();

    // ---- Figures, the beginning and the end (DeployTool.Course.cpp)
    void SetupFormResourcesInBattle(UIFormResourcesInBattle& form);
    void SetupFormPlayer(UIFormPlayer& form);
    void UpdateBattleTrophies();
    void ResourcesUpdateHandler();
    void ShowResources(UIFormResourcesInBattle& form);
    void SetDamageGroup();
    void SetEnableSmoothForResourcesCounters(bool value);
    void ShowHideLootReasonText(bool show);
    bool ShouldShowFormAttackTimer() const;
    void BattleTimerHandler();
    void BattleBeginHandler();
    void ShowUnderShieldScanBubbleIfNeeded();
    void SetupFormWebSettingsButtons(UIFormWebSettingsButtons& form);
    void ControlWebSettingsButtonBattleMode();
    void BattleEndHandler();
    Task<> ShowResults();
    Ref<ToolBase> CreateResultTool() const;

    Ref<BattleMapView> _battleMapView;
    PlayerPrefsManager& _prefs;
    LibModel& _libModel;
    ConfigQueryHelpers& _queries;
    DeploySettingsHelper& _deploySettings;
    UnitsInBattleConfigsHelper& _unitsInBattle;
    SignalBus& _signalBus;

    DeployItems _units, _perks, _heroPerksDeployQueue, _dueHeroPerks; // due: of heroes who nearly fall
    // Several points can wait here for one frame, for example three fingers at once.
    // _heroControlTap has room for one tap, so a later one replaces it.
    std::vector<Vector3> _deployTaps;
    std::optional<HeroControlTap> _heroControlTap;
    // The 0 belongs to the second name alone. The total has no default and needs a value from the
    // constructor before anything reads it, as do the two flags on the next line.
    int32_t _unitsTotalHousingSpace, _unitsDeployedHousingSpace = 0;
    bool _isSeparateDeploy, _twoRowsPerksInDeploy;
    bool _heroControlActive = false, _guiBlocked = false, _squadUnitsWasDeployed = false, _focusPerkUsed = false;

    RunSlot _showPopupCts;
    int32_t _defaultActiveSkinClassId = 0;
    bool _isChanging = false; // The clock stands for a new skin or a boost.

    // Being static, both flags outlive the tool: a help shown in one battle still counts as shown
    // when the next battle makes a new DeployTool.
    inline static bool _perkFocusHelpWasShown = false, _squadUnitsHelpWasShown = false; // Each shows once in a run.
    ShowArrowHelpData _setupFormCursorMarkerData;
    bool _cursorMarkerHelpIsActive = false, _connectionProblemsOpened = false;
    int32_t _retryAt = 0; // server seconds
    // The buttons receive the tool while it is still being built. Their constructor may keep the
    // reference, but must not read the members declared after this one, which have no values yet.
    RecordScreenButtons _recordButtons{*this};

    int32_t _fameToWin = 0, _fameToLose = 0;
    // Three states are needed: empty before there is any outcome, then true or false. A plain bool
    // could not tell a first false from no outcome at all.
    std::optional<bool> _lastVictoryFlag;
};

} // namespace orvanta
