#pragma once

#include "engine/base/Event.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Value.h"
#include "engine/base/tasks/Cancellation.h"
#include "engine/base/tasks/Task.h"
#include "model/world/ShopCategory.h"

namespace orvanta {

enum class CameraMode : int32_t;
enum class ColorsValues : int32_t;
enum class ContentType : int32_t;
enum class MessageDetailsType : int32_t;
enum class ResourceType : int32_t;
class ActionBase;
class BoostAction;
class BuyAttemptsAction;
class BuyForSpiceTool;
class BuyResourceAction;
class BuyResourceForSpiceAction;
class BuyShieldAction;
class BuySkinAction;
class ClassInfo;
class CostValueType;
class DeduvaReceivedSignal;
class DeployedUnits;
class FinishNowAction;
class FinishProductionNow;
class IFormAsyncSubscription;
class IFormSubscription;
class INotification;
class MapObject;
class MapView;
class MessageBoxTool;
class MicroPassesShowGotResourceVfxSignal;
class RequestNowAction;
class ResourcesChangedSignal;
class ScanAction;
class SceneObject;
class SelectedObjectData;
class ShopInventoryBase;
class ShopItemDetails;
class SquadInfo;
class SquadLevelsTool;
class SquadRequestTool;
class SquadWarMember;
class UIEventArgs;
class UIFormMessageBox;
class UIFormProxy;
class UserProfileTool;
class ZoCoinsReceivedSignal;
struct FactoriesData;
struct Int2;
struct MessageBoxOptions;
struct MessageInputOptions;
struct Ray;
struct ReinforceData;
struct ReinforcementInputData;
struct ResourceNameValue;
struct ResourceVfxEffectData;
struct Vector3;
template <class T, class... Args> class Factory;
template <class T> class UIAction;
template <class... Args> class UIUniTaskAction;

using CallbackObject = Callback<void(const Value&)>;

// What follows a command that may have to ask the player first: {.Done = [this](const Value&) { Refresh(); }}.
struct AfterAction {
    CallbackObject Done; // gets Param once the command has run and the prompt has closed
    Value Param;
    Callback<void()> Failed; // the player has closed the prompt without accepting
};

struct ActionChecks {
    Callback<void()> NotEnoughResources; // before a remedy is offered
    bool ShowErrorMessage = true;
    bool OnlyDryMode = false; // only tries the command; AfterAction::Done runs all the same
};

// A screen's controller. Tools form a chain: the root, its one child, the child's child; the last one is what the
// player works with. A tool owns what is below it, its forms and its subscriptions, and Destroy ends them all.
//
// The class also carries what many screens share; each section names the file of its bodies. Its templates stand in
// ToolForms.h, for the .cpp files of tools. README.md shows how a tool is written.
class ToolBase : public RefCounted {
public:
    using ShopItemPredicate = Callback<bool(const ShopItemDetails&)>;
    using FormHandler = Callback<void(const UIEventArgs&)>;
    static constexpr bool IsData = false;

    explicit ToolBase(MapView* view = nullptr, bool log = true); // no view: outside a map
    ~ToolBase() override;
    void Construct(Factory<UIFormProxy, const ClassInfo&, CancellationToken>& proxies) { _proxies = &proxies; }

    // ---- The chain (ToolBase.cpp). A tool is made, attached, used and destroyed.

    Event<ToolBase&> ChildAdded; // attached and set up
    Event<ToolBase&> Destroyed;  // the last step of Destroy

    MapView* View() const { return _view.get(); } // may be destroyed before the tool is
    MapView* GetToolView() const { return View(); }
    void ResetView();
    bool IsDestroying() const { return _isDestroying; }
    const CancellationToken& ToolCancellationToken() const { return _token; } // ends with the tool

    virtual bool Ready() const { return true; }
    virtual Task<> SetupTool(CancellationToken cancellationToken);
    virtual void Destroy(bool stopAllJobs);
    virtual Task<> AddChildTool(Ref<ToolBase> child); // in place of the present one
    virtual void RemoveChildTool(bool stopAllJobs);
    virtual Task<> AttachDialog(Ref<ToolBase> dialog);
    virtual void DetachDialog() { _childDialog = nullptr; }
    virtual void ClearParentTool();
    virtual void OnBeforeChildAdded() {}
    virtual void OnBeforeChildRemoved(ToolBase& child) {}
    virtual void OnChildRemoved() {}
    void CheckOnBeforeChildRemoved();
    Task<> WaitDestroy(CancellationToken token); // a cancelled token ends it without an error
    Task<bool> SkipFrame();                      // true: destroyed meanwhile

    virtual Value Save() { return {}; }                           // what a saved chain keeps of the tool
    virtual Task<> RestoreSetup(CancellationToken) { return {}; } // after SetupTool, in a restored chain
    virtual void HideTutorialStartButtons() {}
    virtual void ShowTutorialStartButtons() {}

    Ref<ToolBase> ChildTool() const { return _childTool; }
    Ref<ToolBase> ChildDialog() const { return _childDialog; }
    ToolBase* ParentTool() const { return _parentTool.Get(); } // also after Destroy, while the parent exists
    Ref<ToolBase> GetLatestChildOrOurself();
    Ref<ToolBase> GetLatestNotIsDestroyingChildOrOurself();
    Ref<ToolBase> GetFirstParentOrYourSelf();
    template <class T> T* FindParentToolInHierarchy(); // this tool first, then upwards
    template <class T> T* FindToolInHierarchy();       // below this tool

    bool CameraCallbacksHere = false; // true: handled here, and not by the parent
    bool CameraCallbacksCheck() const { return !_childTool || !_childTool->CameraCallbacksHere; }
    virtual CameraMode GetToolCameraMode() const;
    Task<> SwitchCameraToBaseMode(CancellationToken token);

    bool IgnoreAndroidBackButton = false; // while this is the last tool of the chain
    bool CheckIgnoreAndroidBackButton() const;
    bool SupportsOwnBackHandler() const { return _supportOwnBackHandler; }
    virtual void BackHandler() {}

    // ---- Forms (ToolBase.Forms.cpp). A tool has one proxy for each class of form.

    template <class T> Ref<UIFormProxy> CreateFormProxy();
    template <class T> UIFormProxy* GetFormProxy() const;
    template <class T> T* GetForm() const;                                            // none before it was shown
    template <class T> void GetUIForm(const std::function<void(T&)>& callback) const; // now, or never
    // The set-up runs as soon as the form exists. Without a proxy it is dropped, and the task gives none.
    template <class T> void SetupUIForm(const std::function<void(T&)>& setup, bool setupSkipFrame = false);
    template <class T> Task<Handle<T>> SetupUIFormAsync(bool setupSkipFrame = false);
    template <class T> Ref<UIFormProxy> RegisterProxy(const std::function<void(T&)>& setup = {});
    template <class T> void ShowFormModal(const std::function<void(T&)>& setup = {});
    template <class T> void ShowUIForm(std::string_view canvasName);
    // None when the token is cancelled or the tool ends before the form is there.
    template <class T> Task<Handle<T>> ShowForm(std::string canvasName, CancellationToken token);
    template <class T> Task<Handle<T>> ShowModalForm(CancellationToken token);
    template <class T> void HideUIForm();
    template <class T> Task<> HideUIForm(CancellationToken token);
    void HideUIForms();
    void AddFormProxy(Ref<UIFormProxy> proxy);
    void RemoveFormProxy(const UIFormProxy* proxy);
    UIFormProxy* GetFormProxy(std::string_view formName) const;
    const OrderedMap<std::string, Ref<UIFormProxy>>& FormProxies() const { return _formProxies; }
    static std::string_view GetFormMapping(std::string_view formName); // its successor; "": none

    // Destroy ends these subscriptions. With checkExistSubscription an action keeps its first handler.
    template <class T, class Handler>
    void Subscribe(const UIAction<T>& e, Handler handler, bool checkExistSubscription = true);
    template <class... Args, class Handler>
    void Subscribe(const UIUniTaskAction<Args...>& e, Handler handler, bool checkExistSubscription = true);
    // The handler is a member function of this tool, which may leave out the event's argument.
    template <class T, class Tool, class... Params> void Subscribe(const UIAction<T>& e, void (Tool::*)(Params...));
    void UnsubscribeAllFormsSubscribtions();

    // While a tutorial restricts the screen, only these forms show, besides those that always may.
    static inline Event<> AllowedFormsChanged;
    static void SetAllowedForms(std::optional<std::vector<std::string>> allowedForms);
    static bool IsFormAllowed(std::string_view formName);

    // ---- Commands that data names (ToolBase.Commands.cpp). Data reaches only the member functions that a tool's
    // class lists in its description; nothing happens for any other name.

    void InvokeMethod(std::string_view methodName, Ref<Dictionary> params);
    void InvokeMethodNoParams(std::string_view methodName, bool removeChildTool);
    void InvokeMethodNullParams(std::string_view methodName, bool removeChildTool); // its parameter is a pointer
    Value InvokeMethodNoParamsWithReturnValue(std::string_view methodName);
    Event<const UIEventArgs&> OkClicked;
    virtual void OkFormWithParamsHandler(const UIEventArgs& args);
    void CloseFormWithParamsHandler(const UIEventArgs& args);
    virtual void OnCloseMessage() {}

    void execute_quest(const Dictionary* params);
    void quest_reward(const Dictionary* params);
    void open_popup(const Dictionary* pars);
    void open_login(const Dictionary* = nullptr);
    void open_supply_category(const Dictionary* = nullptr);
    void open_shop_category(const Dictionary* params);
    virtual void next_message(const Dictionary*);
    void close_message(const Dictionary*) { OnCloseMessage(); }
    virtual void rec_ach_check(const Dictionary*) {}
    void start_replay(const Dictionary*) {} // Old data still names these two.
    void load_replay(const Dictionary*) {}
    void check_video_ads();
    std::string get_user_name() const;
    std::string get_bonus_percent() const;

    bool ExecuteAction(const Ref<ActionBase>& action, bool showMessage); // dry, then for real
    bool ExecuteQuestWithId(int32_t id);
    void ExecuteQuestOnStart();
    void PerformBuildTutorialUnits(int32_t factoryId);
    Ref<ActionBase> CheckPVPAvailable(); // the dry run; no result text: battles are open
    bool CheckPVP();                     // false: shows why
    bool OpenLoginCheck();               // opens the login for a player without a name
    void ShowMessage(std::string_view msg, MessageDetailsType type = {});
    void ClearAllMessages();
    void OpenPopupInternal(std::string title, std::string message, ContentType buttonContentType,
                           ResourceType buttonResource, std::string buttonText, bool localized, bool error);
    void OpenBattleLog(bool openAttackSheet);
    void OpenSquadTournamentUI();
    void OpenShopCategory(ShopCategory shopCategory, int32_t scrollToRecomendedObjClassId = -1,
                          ResourceType scrollToResource = {}, const ShopItemPredicate& scrollToItemPredicate = {});
    static Ref<ToolBase> CreateSettingsTool(MapView* view);
    void UpdateCutScene(float delay);
    void PushFormWidget(std::string_view formName, std::string_view widgetName);
    static void ClickWidget(SceneObject* widget);

    // ---- Commands with checks and prompts (ToolBase.Prompts.cpp). Each prompt takes the place of the present child.
    // The dry run happens inside the call, so the command's errors can be read right after it.

    Task<Ref<MessageBoxTool>> AddMessageBoxTool(MessageBoxOptions options);
    void ShowMessageBox(std::string title, std::string desc, FormHandler destroyCallback = {}); // with Yes and No
    Ref<BuyForSpiceTool> AddBuyForSpiceTool();
    void ExecuteActionWithChecksAndPrompts(Ref<ActionBase> action, AfterAction after = {}, ActionChecks checks = {});
    void ExecuteRequestNowWithPrompt(Ref<RequestNowAction> action, AfterAction after = {});
    void ExecuteBoostActionWithPrompt(Ref<BoostAction> action, std::string prompt, std::string title,
                                      AfterAction after = {});
    void ExecuteBuyAttemptWithPrompt(Ref<BuyAttemptsAction> action, std::string prompt, std::string title,
                                     AfterAction after = {});
    void ExecuteFinishNowWithPrompt(Ref<FinishNowAction> action, AfterAction after = {});
    void ExecuteFinishProductionNowWithPrompt(Ref<FinishProductionNow> action, AfterAction after = {});
    void ExecuteBuySkinWithPrompt(Ref<BuySkinAction> action, AfterAction after = {});
    void ExecuteBuyShieldWithPrompt(Ref<BuyShieldAction> action, AfterAction after = {});
    void ExecuteBuyResourceWithPrompt(Ref<BuyResourceAction> action, AfterAction after = {});
    void ExecuteBuyResourceAmountWithPrompt(Ref<BuyResourceForSpiceAction> action, AfterAction after = {});
    void ShowBuySpiceDialog(const CostValueType& res);
    void UpgradeObject(MapObject& obj, bool upgrade2, CallbackObject afterUpgradeCallback, Value afterUpgradeCbParam,
                       bool ccCannon, Ref<ActionBase> inventoryAction, bool checkActionWithHighlight);
    void UpgradeSpecialEventObject(CallbackObject afterUpgradeCallback);
    void UpgradeUnitOrPerk(MapObject& laboratory, int32_t classId, CallbackObject afterUpgradeCallback,
                           Value afterUpgradeCbParam, Ref<ActionBase> inventoryAction);
    void ExecuteClaimResourcesWithPrompt(ActionBase& action, Callback<void()> cb); // `cb` runs the command
    static std::string ComposeNotEnoughStorageString(int32_t actual, int32_t expected, ResourceType res);
    static std::string GetResourceValueForStorageString(int32_t value, ResourceType res);
    void ClickedForInfoPopupHandler(const UIEventArgs& args);
    void OnClickedForPopupHandler(Dictionary* params);

    // ---- Notifications wait until the screen is free, then show one by one (ToolBase.Notifications.cpp).

    bool HasActiveNotification() const { return _hasActiveNotification; }
    void SetLastNotification(Ref<INotification> notification);
    void SetNextNotification(Ref<INotification> notification);
    void PutNotificationsTo(std::vector<Ref<INotification>>& queue);
    void TryShowNextNotification();
    Task<> ShowDialogsFromModifiers(CancellationToken token); // until the player has read all lines

    // ---- Effects for what the player has received (ToolBase.Effects.cpp). Root tools subscribe the handlers.

    void OnDeduvaReceivedHandler(const DeduvaReceivedSignal& signal);
    void OnZoCoinsReceivedSignalHandler(const ZoCoinsReceivedSignal& signal);
    void OnMicroPassesShowGotResourceVfxSignalHandler(const MicroPassesShowGotResourceVfxSignal& signal);
    void CheckResourcesReceivedEffectsToPlay(); // starts the next one, unless one is playing
    void PlayDeduvaReceivedEffect(int32_t count, Callback<void()> completed = {});
    void PlayZoCoinsReceivedEffect(int32_t countReceived, Callback<void()> completed = {});
    void PlayMicroPassResourceReceivedEffect(const std::vector<ResourceNameValue>& resources,
                                             Callback<void()> completed = {});
    void SetDeduvaRefreshClampMaxValue(bool reset, Callback<void(bool wasReset)> callback = {});
    std::optional<int32_t> GetDeduvaRefreshClampMaxValue() const; // without the spice that has yet to fly
    void RemoveDeduvasReceivedToPlayEffects();

    // ---- Small entry points (ToolBase.EntryPoints.cpp)

    static constexpr float MinVisibleBatteryChargeValue = 0.11f;
    bool LowBatteryLevel() const { return _lowBatteryLevel; }
    void ChangeBatteryLevelHandler(float level);
    virtual void OnBatteryLevelChanged() {}
    void ExecuteAsteroidOnClick(MapObject* obj);
    void ExecuteAsteroidOnClickAction(Ref<ActionBase> action);
    void OpenPackInfo(int32_t code, const Vector3& position, Callback<void()> completed);
    void OnBattleDefence() { OpenScanAndHistory(/*openAttackSheet=*/false); }
    void OpenScanAndHistory(bool openAttackSheet);
    virtual void DisableBattleButtonCounterAttacks() {}
    void OpenFriendsForm();
    MapObject* GetHeroplaceForCardInfo(int32_t cardClassId) const;
    template <class T> void UpdateScanCost(bool gray);
    void SellLimitRarity(int32_t code, int32_t count);
    void ShowLoading();

    // ---- Highlights and help for beginners (ToolBase.Highlights.cpp)

    void HighlightObject(int32_t classId, std::string_view action, SceneObject* object,
                         MapObject* mapObjectToHighlight);
    void CheckBeginnersHelpHighlight();
    void SetHighlightForBeginners(const Dictionary* error);
    void UpdateHighlightData(ActionBase& action, std::string_view title);
    void HighlightWithDialog(ActionBase& action, std::string_view title, bool showArrow, bool setupHelpDialog);
    Task<> SetupHelpMessageBox();
    bool HelpDialogIsActive() const;
    Dictionary* GetCurrentCommandCenterConfig() const;
    virtual bool HighlightWidgets();
    virtual bool CanBuildMoreHighlightObjects();
    void ViewHighlightUpdate();
    void CheckActionWithHighlight(ActionBase& action);
    bool ExecuteQuestWithBlurScreenAndHighlight(int32_t questId);
    void ControlHighlightOnMouseMove(const Ray& ray);
    MapObject* FindIntersectedBuilding(const Ray& ray) const;
    void CheckHighlight(MapObject* selectedObject);
    void RemoveHighlight(MapObject* obj);

    // ---- Cells, placement checks and the build preview (ToolBase.Placement.cpp)

    MapObject* FindObjectForPosition(Int2 hitPos) const;
    Int2 GetCenterPosition() const;
    Int2 GetBuildingPositionForWidthHeightFromCenter(int32_t height, int32_t width) const;
    Int2 CheckAroundPositions(Int2 hitPosition, MapObject& obj) const;
    bool ObjectCanNotBePlacedOnPosition(MapObject& obj, Int2 pos) const;
    bool CheckBounds(Int2 pos, MapObject& obj) const;
    bool CheckBounds(Int2 pos, int32_t width, int32_t height, Int2& topLeftCorner, Int2& bottomRightCorner) const;
    Task<bool> PreviewObject(int32_t objCode, bool setupPreviewObject);
    Ref<SelectedObjectData> GetSelectedObjectButtonData(std::string_view action) const;
    void RefreshSelectObjectButton(std::string_view action, Ref<SelectedObjectData> data);
    void UpdateAcceptButton(bool enable);
    // None when the tap lies outside the map. A touch that has dragged the object brings its offset.
    std::optional<Int2> CellAfterTap(MapObject& obj, Int2 tapped, const Vector3* dragOffset) const;
    static void HoverPreviewAt(MapObject& preview, Int2 cell);

    // ---- The counters of the HUD (ToolBase.Counters.cpp)

    virtual void BuilderTimerHandler() {}
    void CheckShieldTime();
    static int32_t GetShieldSeconds();
    void UpdateFormResources();
    void UpdateFormUnitsLimit();
    void UpdateFormPlayer();
    void ResourcesChangedHandler();
    void ResourcesChangedSignalHandler(const ResourcesChangedSignal& signal);
    int32_t GetUnitsBuilt(bool zergBase) const;
    int32_t GetUnitsBuildLimit(bool zergBase) const;
    int32_t GetMaxEnergy() const;
    int32_t GetMaxLarva() const;

    // ---- Scans, shields and the start of an attack (ToolBase.Scan.cpp)

    static inline bool ShowReinforcementHelp = false; // The player was told that the army is empty.
    void ScanClickedHandler(const UIEventArgs& args);
    void FightStart();
    void ExecuteScanAction();
    void ScanStarted(const Value&);
    Ref<CostValueType> GetScanCost();
    static int32_t GetCutShieldTime();
    void ShowScanShieldDialog(int32_t cutTime);
    void SetupScanShieldDialog(UIFormMessageBox& form, int32_t cutTime);
    void ShowShieldResetMsgBox();
    void SetupResetShieldMsgBox(UIFormMessageBox& form);
    void YesHandler(const UIEventArgs& args);
    void OnApproveScan();
    void OnCancel() { ResetFlags(); }
    void ResetFlags() { _scanClicked = _approveScanClicked = false; }
    void NoArmyHelp(std::string_view err);
    void ShowShieldInfo();
    static std::string GetShieldInfoMessage(int32_t serverTime);
    void ShieldInfoYesCallbackHandler(const UIEventArgs& args);
    Task<> ShowDialogsBeforeBattle(Ref<MapObject> obj, CancellationToken token);

    // ---- Squads, their wars, and visits (ToolBase.Squad.cpp)

    Ref<UserProfileTool> AddProfileTool(std::string userName, std::string userUid, bool showViewSquadButton);
    void AddProfileToolForUs();
    void AddSquadInfoTool(Ref<SquadInfo> squad);
    Ref<SquadLevelsTool> AddSquadLevelsTool(Ref<SquadInfo> squad);
    Ref<SquadRequestTool> AddSquadDonateRequestTool(bool squadWar, MessageInputOptions options);
    virtual void SwitchToSquadWar(std::optional<int32_t> squadWarId);
    void SquadWarAttack(SquadWarMember& target);
    void SquadWarAttackInternal(std::string_view opponentName, int32_t squadWarVersion);
    virtual void SquadWarStateChangedHandler();
    virtual void Visit(std::string_view uid, std::string_view name, bool isBot, bool squadwarBase, int32_t squad_id);
    bool VisitByAction(Ref<ActionBase> action, bool squadwarBase);
    void StopSquadWar();
    void CommanderMessageHandler(const UIEventArgs& args);
    void ReinforcementRequest(MapObject* squad);
    virtual void SendRequestDonate(const Value&) {}
    void BuildSquadMessage(FormHandler yesCallback);
    void SetupMessageBoxForBuildSquad(UIFormMessageBox& form);

    // ---- The army, and what refilling it costs (ToolBase.Army.cpp)

    ReinforceData GetAllReinforceUnits(bool zergBase);
    ReinforceData GetEnergyData();
    void AddRecharge(ReinforceData& data);
    ReinforceData GetLarvaData();
    void AddLarvaRecharge(ReinforceData& data);
    std::vector<Ref<DeployedUnits>> GetAllUnitsInQueues(bool zergBase);
    std::vector<Ref<DeployedUnits>> GetEnergyInQueue();
    std::vector<Ref<DeployedUnits>> GetLarvaInQueue(bool& isWorking);
    ColorsValues GetShipIndicatorColor();
    ColorsValues GetIncubatorIndicatorColor();
    ColorsValues GetLarvaIndicatorColor();
    bool HasHeroWithRegenState();
    FactoriesData GetTotalFactoriesData(bool zergBase);
    int32_t GetSpiceForFinishUnitsProduction(bool zergBase);
    int32_t GetSpiceForFinishHeroesProduction();
    int32_t GetSpiceForFinishEnergyRecharging();
    int32_t GetSpiceForFinishLarvaRecharging();
    void UpdateShipReinforceIndicatorAndButton();
    void UpdateUnitsReinforceIndicatorAndButton();
    void ControlUnitslLimitsForm();
    void RefreshRuzozResources();
    void ShowArmyManagementTool(ToolBase* parentTool = nullptr, const ReinforcementInputData* inputData = nullptr);

    // ---- The shop's catalogue, and what of it can be bought (ToolBase.Shop*.cpp)

    static constexpr int32_t MAX_ITEMS = 999; // of a class that the command center does not list
    OrderedMap<ShopCategory, std::vector<Ref<ShopItemDetails>>> ShopItems;
    void InitShopForm(); // unless the catalogue is filled
    void ClearShopItems();
    int32_t GetCommandCenterMaxCode() const;
    int32_t GetBuildExperience(int32_t itemCode) const;
    void AddShopContainers();
    void SortShopItems();
    static Ref<ShopInventoryBase> GetRubinItem(int32_t inventoryCode, int32_t count);
    static bool SpaceportStorageDisabled(ShopItemDetails& item);
    static bool UnitsLabAvailability(ShopItemDetails& item);
    static bool GalacticPortAvailability(ShopItemDetails& item);
    static bool UpdateShieldAvailability(ShopItemDetails& item);
    static bool UpdateBuyResourceItem(ShopItemDetails& item);
    static void UpdateDroneBayCost(ShopItemDetails& item);
    static bool IsSpaceportStorage(int32_t classId);
    void CategoryNewItemsUpdate(ShopItemDetails& item);
    void UpdateShopCategoriesSeen();
    void CheckNewShopBuildingsCount();
    void CheckUnlockerCounters();
    void UpdateShopCounter();
    // The first opens a new shop, the second uses an open one.
    void OpenShopCategoryInternal(ShopCategory category, int32_t scrollToRecomendedObjClassId,
                                  ResourceType scrollToResource, ToolBase* addChildToTool,
                                  const ShopItemPredicate& scrollToItemPredicate);
    void OpenShopCategoryInternal(ShopCategory category, const ShopItemPredicate& scrollToItemPredicate);
    static void OpenShopShowDeduvas(); // over the base that is shown; nothing in a battle

protected:
    // Each tool overrides what it needs of these.
    virtual void Listen(bool listen) {} // subscribes to services and signals, or ends that
    virtual void Initialize() { Listen(true); }
    virtual void UnsubscribeToEvents() { Listen(false); }
    virtual void AddForm(std::string_view name) {}
    virtual void AddAllForms() {}
    virtual void RemoveAllForms(); // closes every proxy
    virtual void SubscribeToAllowEvents();
    virtual void LogToolCreated();
    virtual void LogDestroy();
    virtual ToolBase* NoArmyHelper() { return this; } // the tool that explains an empty army; none: an error
    void UpdateFormsVisibility();

    bool _supportOwnBackHandler = false;
    Handle<MapObject> _higlightObject; // the building under the mouse pointer
    std::vector<Ref<SelectedObjectData>> _selectedObjectButtonsData;
    Ref<ScanAction> _action;
    bool _scanClicked = false, _approveScanClicked = false;
    int32_t _totalNumberOfAvailableShopBuildings = 0, _totalNumberOfUnlockerCounters = 0;
    OrderedMap<ShopCategory, int32_t> _numberOfAvailableBuildingsPerCategory, _numberOfUnlockerCounters;

private:
    Ref<UIFormProxy> CreateFormProxy(const ClassInfo& formType);
    Task<Ref<UIFormProxy>> FormOf(Ref<UIFormProxy> proxy, bool setupSkipFrame); // none: no form comes
    template <class Handler> auto Own(Handler handler);                         // a closure gets this tool as its owner
    void UnsubscribeToAllowEvents();
    Task<> ShowNotifications();

    Factory<UIFormProxy, const ClassInfo&, CancellationToken>* _proxies = nullptr;
    CancellationSource _cancellation;
    CancellationToken _token;
    Ref<MapView> _view;
    OrderedMap<std::string, Ref<UIFormProxy>> _formProxies;
    Ref<ToolBase> _childTool, _childDialog;
    Handle<ToolBase> _parentTool;
    std::vector<std::unique_ptr<IFormSubscription>> _subscriptions;
    std::vector<std::unique_ptr<IFormAsyncSubscription>> _asyncSubscriptions;
    std::vector<Ref<INotification>> _notifications;
    std::vector<ResourceVfxEffectData> _resourcesReceivedToPlayEffects;
    bool _log = true, _isDestroying = false, _hasActiveNotification = false, _lowBatteryLevel = false;

    BOOST_DESCRIBE_CLASS(ToolBase, (),
                         (execute_quest, quest_reward, open_popup, open_login, open_supply_category, open_shop_category,
                          next_message, close_message, rec_ach_check, start_replay, load_replay, check_video_ads,
                          get_user_name, get_bonus_percent, OnBattleDefence, OpenFriendsForm, OpenSquadTournamentUI),
                         (), ())
};

} // namespace orvanta
