#pragma once

#include "core/values/Int2.h"
#include "engine/base/Maths.h"
#include "model/world/CostValueType.h"
#include "tools/chain/ToolBase.h"

namespace orvanta {

class CrystalCost;
class FactoryBuilderMapObject;
class BaseEditorTool;
class Changes;
class GameObjectState;
class Job;
class ModulesChangedSignal;
class SelectionData;
class UIFormSelectedObject;
enum class ButtonsSetup : int32_t;

enum class SelectMode : int32_t {
    Normal = 0,
    InfoOnly = 1, // The base is another player's.
    EditBase = 2  // in the layout that is being edited
};

// Open while one map object is selected: it marks the object, keeps its action bar current and carries out what
// is pressed there. Each section names the file of its bodies.
class SelectObjectTool : public ToolBase {
public:
    using Names = std::vector<std::string>;
    static constexpr size_t MAX_ACTIONS = 6;

    // ---- Its life and its marks (SelectObjectTool.cpp)

    // A selection that a long press has begun is moving, and knows the pressed cell.
    static Ref<SelectObjectTool> Create(MapView* view, MapObject& selectedObject, bool isMoving = false,
                                        Int2 hitPos = {}, SelectMode mode = SelectMode::Normal);
    SelectObjectTool(MapView* view, Ref<MapObject> selectedObject, bool isMoving, Int2 hitPos, SelectMode mode);
    ~SelectObjectTool() override;
    inline static Event<> OnSelectObjectTollDestoryEvent;

    MapObject* SelectedObject() const { return _object.get(); }
    Task<> SetupTool(CancellationToken cancellationToken) override;
    void Destroy(bool stopAllJobs) override;
    void BackHandler() override; // What hovers goes back to its place.
    Task<> AttachDialog(Ref<ToolBase> dialog) override;
    void DetachDialog() override;
    void OnChildRemoved() override;
    void ResetSelectedObject();
    void ClearTool(bool stopAllJobs);
    void SetupFormYPosition(float y);
    void HighlightAction(std::string_view action);

    // ---- Which actions are offered (SelectObjectTool.Offer.cpp)

    void UpdateAvailableActions();
    static std::vector<Ref<SelectedObjectData>> PrepareButtonsData(std::string_view classId, const Names& actions,
                                                                   MapObject* obj);
    static std::string GetSelectedObjectTitle(const MapObject* obj);
    static void FilterInventoryActionsAvailability(Names& actions, MapObject* obj);

    // ---- What their buttons show (SelectObjectTool.Buttons.cpp)

    void BuilderTimerHandler() override;
    void UpdateRequestReinforcementTimeCounter() { UpdateAction("request"); }
    void ResetRequestCost() { _requestCost = 0; }
    void DisableRequestButton();

    // ---- What they do (SelectObjectTool.Actions.cpp, SelectObjectTool.Questions.cpp)

    void ActionClickedHandler(std::string_view action);
    void SendRequestDonate(const Value&) override;
    void OpenOrder();

    // ---- Moving (SelectObjectTool.Moving.cpp)

    bool IsMoving() const { return _isMoving; }
    bool FollowedFinger() const { return _followedFinger; } // so the player has chosen the place
    void ResetMoving();

    // ---- The rings of a range, which outlive their tool (SelectObjectTool.Rings.cpp)

    inline static bool StopOtherJobs = false;                // Every running ring finishes at its next step.
    static SceneObject* RequestRadius(const MapObject& obj); // a ring of the pool; may be none
    static Ref<Job> SetupRadiusSelect(const MapObject& obj, SceneObject* ring);
    static void SetupRadiusScaleDeselect(const Ref<Job>& job, const std::string& code, SceneObject* ring,
                                         bool doNotAnimate);
    static void KillLastDeselectJob() { StopOtherJobs = true; }

protected:
    void Initialize() override { ListenToView(true); }
    void UnsubscribeToEvents() override;
    void AddAllForms() override;
    void LogToolCreated() override;

private:
    struct Price {
        int32_t Amount = 0;
        ResourceType Resource{};
    };
    struct Question {
        ButtonsSetup Buttons;
        std::string Title, Message;
        Ref<Cost> Price; // on the yes button
    };
    using Button = SelectedObjectData;
    using Method = void (SelectObjectTool::*)();

    template <class T> T* ObjectAs() const { return dynamic_cast<T*>(_object.get()); }
    // Without a target they concern the selected object. The second has run dry.
    template <class Action> Ref<Action> CommandFor(const MapObject* target = nullptr) const;
    template <class Action> Ref<Action> Tried(const MapObject* target = nullptr) const;
    Ref<class RepairAction> RepairCommand() const;
    bool IsEditing() const { return _mode == SelectMode::EditBase; }
    bool IsViewGoing() const;
    Ref<BaseEditorTool> Editor() const;
    FactoryBuilderMapObject* FactoryOfObject() const;
    MapObject& WorkingObject() const; // the research center, for a factory's upgrade
    bool SendNow();                   // false: what was sent has closed this window

    void ListenToView(bool listen);
    void ListenToObject(bool listen);
    void MarkObject();
    void ShowBar();
    Task<> ShowWithDelay(CancellationToken token);
    void SetupFormSelectedObject(UIFormSelectedObject& form);
    void OnButtonClicked(const UIEventArgs& args);
    void StateChangedHandler();
    void ResourcesChangedHandlerInternal();
    void OnlineUpdatedHandler(const std::string& name);
    void ModulesChangedSignalHandler(const ModulesChangedSignal& signal);
    void CheckHighlight(UIFormSelectedObject& form, bool checkActions);
    void RemoveBuyForSpiceTool();
    void CreateSelection();
    void SetSelectionActive();
    void UpdateSelectionForFactoryOrSpaceport();
    void PlaceMarks(const Vector3& position, Int2 cell);
    void DestroySelection();
    void ShowRadiusView();
    void HideRadiusView();
    void RenewRadiusView();
    void ChangesAppliedHandler(const Changes& changes);
    void ShowVodedAuraEffect();

    bool Offers(std::string_view action) const { return std::ranges::count(_availableActions, action) > 0; }
    bool ObjectOffers(std::string_view action) const;
    void AddAction(std::string_view action);
    void RemoveAction(std::string_view action) { std::erase(_availableActions, action); }
    void OfferEditorActions();
    void OfferOwnActions();
    void CheckRepairAction();
    void CheckRechargeActions();
    void CheckReloadAllAction();
    void CheckWallActionsAvailability();
    void UpdateButtons();
    void RebuildBar();

    void UpdateAction(std::string_view action);
    void UpdateButtonsInfos();
    void RequestExpiredHandler();
    Price UpgradePrice(bool second) const;
    Price OwnPrice(const Ref<CostValueType>& tried, std::string_view amountKey, std::string_view resourceKey) const;
    std::optional<int32_t> EnergyToLimit() const; // none: neither a ship nor an incubator
    void MoveButtonUpdate(Button& button);
    void UpgradeButtonUpdate(Button& button);
    void InfoCcCannonButtonUpdate(Button& button);
    void UpgradeCcCannonButtonUpdate(Button& button);
    void MarkCannonLevel(Button& button) const;
    void GatherButtonUpdate(Button& button);
    void RepairButtonUpdate(Button& button);
    void RearmButtonUpdate(Button& button);
    void RearmAllButtonUpdate(Button& button);
    void SellButtonUpdate(Button& button);
    void BoostButtonUpdate(Button& button);
    void InventoryButtonUpdateDefault(Button& button);
    void StatueBoostButtonUpdate(Button& button);
    void RequestNowButtonUpdate(Button& button);
    void ReloadButtonUpdate(Button& button);
    void ReloadAllButtonUpdate(Button& button);
    void RechargeButtonUpdate(Button& button);
    void RechargeAllButtonUpdate(Button& button);
    void SwitchButtonUpdate(Button& button);
    void CollectButtonUpdate(Button& button);
    void CreateButtonUpdate(Button& button);
    void FinishNowButtonUpdate(Button& button);

    void Open(Ref<ToolBase> child);
    bool TryInventoryAction(std::string_view action);
    void OpenInventory();
    void OpenLandSkins();
    void ProcessCollect();
    void OpenSquad();
    struct Card {
        bool Upgrade = false, Second = false, CcCannon = false;
    };
    void OpenCard(const Card& card);
    void OpenInfo();
    void OpenCcCannonInfo() { OpenCard({.CcCannon = true}); }
    void OpenUpgrade() { OpenCard({.Upgrade = true}); }
    void OpenUpgrade2() { OpenCard({.Upgrade = true, .Second = true}); }
    void OpenCcCannonUpgrade() { OpenCard({.Upgrade = true, .CcCannon = true}); }
    void OpenRequest() { ReinforcementRequest(_object.get()); }
    void OpenReinforce();
    void OpenTechLab();
    void OpenResearch();
    void OpenLayouts();
    void OpenZergTutorial();
    void OpenColonistWay();
    void OpenHeroDrones();
    void SelectRowOfWalls();
    void DeleteObject();
    void ProcessUpgrade();
    void ProcessFinishNow();
    void ProcessFinishProductionNow();
    void ProcessGather();
    void ProcessRepair();
    void ProcessBoost();

    void Ask(Question question, Method onYes);
    std::string GetLocalizedName() const;
    void EndWith(const Ref<ActionBase>& action);
    void ProcessUpgradeNow();
    void UpgradeAndNeverAskAgain();
    void OpenReclaim();
    void ProcessReclaim();
    void OpenStatueBoost();
    void ProcessStatueBoost();
    void OpenCancelDialog();
    void ProcessCancel();
    void OpenSellDialog();
    void ProcessSell();
    void OpenSwitchDialog();
    void ProcessSwitch();
    void OpenReload();
    void ProcessReload();
    void OpenReloadAll();
    void ProcessReloadAll();
    void ReloadAllCallback();
    void OpenRearm();
    void ProcessRearm();
    void OpenRearmAll();
    void ProcessRearmAll();
    void RearmAllCallback();
    void OpenRechargeDialog();
    void ProcessRecharge();
    void OpenRechargeAllDialog();
    void ProcessRechargeAll();
    void RechargedCallback(const Value&);
    bool BuyMissing(Price price, Method afterwards); // false: nothing is missing

    void SetIsMoving(bool value);
    void LiftObject();
    void LowerObject();
    void UpdateHeroState();
    bool CanMove() const; // not while a building site is being set up around it
    void StartMoving();
    void HoverOver(Int2 cell);
    void Deny(std::string_view message);
    void OnTouchDownHandler(const Vector3& hit);
    void OnDragHandler(const Vector3& hit);
    void OnRaycastHit(const Vector3& hit);
    void OnStationaryHandler(const Vector3& hit);
    void MoveObject();
    void RefuseMoving();
    bool ApplyToLayout(const Ref<ActionBase>& action);
    void ProcessRotate();
    void UpdateRotationAfterRotateAction();

    inline static bool _upgradeNowAndDoNotAsk = false;
    Ref<MapObject> _object;
    SelectMode _mode;
    bool _isMovingParam;
    Int2 _hitPosParam;
    Ref<GameObjectState> _previousState;
    Ref<SelectionData> _objectSelectionPlane;
    Handle<SceneObject> _radiusGameObj;
    std::string _radiusPrefabCode;
    Ref<Job> _animateRadiusJob;
    RunSlot _showWithDelay;
    bool _initialized = false, _hidden = false; // hidden: by a story dialog at the bottom

    Vector3 _distanceToCenterOfObject; // from the touched cell
    bool _isMoving = false, _firstHitInsideObject = false, _dragHappened = false, _followedFinger = false;
    bool _firstRaycastInMovingState; // The tap that ends a long press moves nothing.

    Names _availableActions, _availableToUserActions; // the second: with a button, in the bar's order
    std::string _selectedObjectTitle;
    bool _isDroppingAction = false;

    // The buttons find these, and the questions show them.
    Price _reload{0, ResourceType::uranium}, _recharge{0, ResourceType::minerals}, _rearm{0, ResourceType::minerals},
        _rearmAll{0, ResourceType::minerals};
    int32_t _reloadAllUraniumCost = 0, _reloadAllMineralCost = 0, _reloadAllGoldOreCost = 0;
    int32_t _rechargeAllCost = 0, _energyRecharge = 0, _requestCost = 0, _boostTime = 0, _statueBoostTime = 0;
    ResourceType _boostResource = ResourceType::minerals;
    Ref<CrystalCost> _statueBoostResource;
};

} // namespace orvanta
