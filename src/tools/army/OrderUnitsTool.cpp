/*
 * Runs the order screen for one factory at a time: it copies the factory's state into the form,
 * turns presses into commands and steps to the neighbouring factories. Listen and SetupForm
 * connect the events; commands, timer ticks and state changes then end in UpdateForm. RefreshForm
 * first initialises the order queue again and serves larger changes such as another factory, while
 * UpdateFormAndQueue is the lighter path. The handlers share _factoryObject, which is replaced in
 * SwipeEndHandler between unhooking and hooking its listener.
 */
#include "tools/army/OrderUnitsTool.h"

#include "app/managers/MessagesManager.h"
#include "app/signals/EconomySignals.h"
#include "battle/ai/BuildingStates.h"
#include "battle/buildings/FactoryBuilderMapObject.h"
#include "battle/objects/MapObject.h"
#include "config/Names.h"
#include "config/texts/FactoryStrings.h"
#include "config/texts/UnlockersConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "engine/base/tasks/Time.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "features/army/AllUnits.h"
#include "features/quests/UnlockersHelper.h"
#include "model/world/LibModel.h"
#include "model/world/ReinforceData.h"
#include "sync/commands/ProductionActions.h"
#include "sync/queue/ActionBase.h"
#include "tools/army/Factories.h"
#include "tools/army/ReinforcementTool.h"
#include "tools/campaign/AsteroidsCampaignTool.h"
#include "tools/chain/CommandOn.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Wiring.h"
#include "tools/hud/MainBuilderTool.h"
#include "tools/selection/SelectObjectTool.h"
#include "tools/story/CursorMarkerTool.h"
#include "tools/upgrade/UpgradeBuildingTool.h"
#include "tools/zerg/RuzozBaseTool.h"
#include "ui/army/UIOrderUnitsItemWidget.h"
#include "ui/army/UIOrderUnitsQueueItemWidget.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/forms/UIFormProxy.h"
#include "ui/text/ZoText.h"
#include "ui/widgets/UIPopupInfoTextWidget.h"
#include "views/base/BuilderMapView.h"
#include "views/map/MapView.h"

namespace orvanta {

using namespace GlobalConstants;
using Tool = OrderUnitsTool;

// Spaces out the refreshes that come from the timer; those caused by commands or state changes do
// not wait for it.
static constexpr float RefreshInterval = 0.5f; // seconds
// The classes that ShowSpaceportHandler highlights, one for each kind of base.
static constexpr int32_t MilitaryBaseClass = 60100, ZergMilitaryBaseClass = 66100;

Ref<Tool> OrderUnitsTool::Create(MapView* view, FactoryBuilderMapObject& factory) {
    return FactorySlot<Tool>().Create(view, Ref(&factory));
}

// The factory must not be null. The initialisers read _factoryObject, because the parameter has
// already been moved from.
OrderUnitsTool::OrderUnitsTool(MapView* view, Ref<FactoryBuilderMapObject> factory)
    : ToolBase(view)
    , _factoryObject(std::move(factory))
    , _zergBase(_factoryObject->IsZergBuilding())
    , _factories(FactoriesOf(view, _zergBase)) {
    CameraCallbacksHere = true;
    // FactoryIndex and the next and previous steps count places in this order, so stepping follows
    // the positions on the map.
    SortFromLeftToRight(_factories);
}

OrderUnitsTool::~OrderUnitsTool() = default;

Task<> OrderUnitsTool::SetupTool(CancellationToken cancellationToken) {
    co_await ToolBase::SetupTool(cancellationToken);
    // The marker is cleared only after the base set-up has finished, and only while the tutorial
    // runs.
    if (!Holder::LibModel->TutorialCompleted()) CursorMarkerTool::Clear();
}

// One method both connects and disconnects, depending on the flag, so a handler added here is also
// released here.
void OrderUnitsTool::Listen(bool listen) {
    const Wiring wire(this, listen);
    // Only a BuilderMapView has the builder timer; on another view the form is refreshed by events
    // alone.
    if (auto* base = dynamic_cast<BuilderMapView*>(View())) wire(base->BuilderTimer, &Tool::BuilderTimerHandler);
    wire(View()->ResearchCompleted, &Tool::RefreshForm);
    ListenToFactory(listen);
    wire(UIOrderUnitsItemWidget::OnInfoClicked, &Tool::InfoClicked);
    wire(UIOrderUnitsItemWidget::OnItemClicked, &Tool::ItemClicked);
    wire(UIOrderUnitsItemWidget::OnUnlockerTimerClicked, &Tool::UnlockerTimerClicked);
    wire.Signal<UnlockersActivityChangedSignal>(*Holder::Signals, &Tool::OnUnlockersActivityChanged);
}

// Kept apart from Listen so that SwipeEndHandler can move this one subscription to another
// factory. It acts on whatever _factoryObject holds at the time of the call.
void OrderUnitsTool::ListenToFactory(bool listen) {
    const Wiring wire(this, listen);
    wire(_factoryObject->StateChanged, &Tool::FactoryStateChanged);
}

void OrderUnitsTool::AddAllForms() {
    const Ref<UIFormProxy> proxy = RegisterProxy<UIFormOrderUnits>([this](UIFormOrderUnits& form) { SetupForm(form); });
    RefreshForm();
    proxy->ShowModal();
}

// Connects the form's events and sets what does not depend on the factory's changing state;
// UpdateForm fills in the rest.
void OrderUnitsTool::SetupForm(UIFormOrderUnits& form) {
    Subscribe(form.CloseEvent, &Tool::Close);
    Subscribe(form.RemoveEvent, &Tool::RemoveHandler);
    Subscribe(form.FinishNowEvent, &Tool::FinishNowHandler);
    Subscribe(form.ReinforceEvent, &Tool::ReinforceHandler);
    Subscribe(form.ShowSpaceportEvent, &Tool::ShowSpaceportHandler);
    Subscribe(form.NextFactoryEvent, &Tool::SelectNext);
    Subscribe(form.PreviousFactoryEvent, &Tool::SelectPrevious);
    Subscribe(form.SwipeInTheMiddleEvent, &Tool::SwipeEndHandler);
    Subscribe(form.CurrentSheetChangedEvent, &Tool::CurrentSheetChangedHandler);
    // The tech module stays grey until the tutorial is completed.
    form.ControlTechModuleGrayScale(!Holder::LibModel->TutorialCompleted());
    // The sheet is kept in a static member, so a newly opened form starts on the sheet that was
    // last used.
    form.SetCurrentSheet(_lastOpenedOrderUnitsSheet);
    form.CheckFactoryButtonsActivity(int32_t(_factories.size()), /*deactivateButtons=*/_zergBase);
}

// ---- What the form shows

void OrderUnitsTool::RefreshForm() {
    SetupUIForm<UIFormOrderUnits>([this](UIFormOrderUnits&) { RefreshFormAsync().Forget(); });
}

// Initialises the queue before filling the form, since UpdateForm ends by updating the queue
// icons.
Task<> OrderUnitsTool::RefreshFormAsync() {
    const Handle<UIFormOrderUnits> form = GetForm<UIFormOrderUnits>();
    co_await form->InitOrderQueue(ToolCancellationToken());
    // The tool or the form may have gone during the wait, so both are tested before they are used
    // again.
    if (IsDestroying() || !form) co_return;
    UpdateForm(*form);
    // UpdateForm sends actions, which may close the form, so the handle is tested once more.
    if (form) form->HideInfoPopup();
}

// Lists the units this factory can build at some level and marks those it can build now. If all
// levels give A, B and C and the present level gives only A, all three can be listed but only A is
// Available. Although const, the method changes the shared UnitDetails records.
std::vector<Ref<UnitDetails>> OrderUnitsTool::GetAvailableUnits() const {
    const std::set<std::string> ofAllLevels = _factoryObject->GetAllFactoryAndUnitsLabCanBuildClasses();
    std::vector<Ref<UnitDetails>> units;
    for (const auto& [name, unit] : AllUnits::GetAllUnits()) {
        if (!ofAllLevels.contains(name)) continue;
        // Old marks are cleared before the second loop sets new ones; the records are shared and
        // may still hold the state of another factory.
        unit->Available = unit->IsNew = false;
        if (unit->HasClass(ObjectClasses::Units) && Holder::UnlockersHelper->CanOrderUnit(unit->Code))
            units.push_back(unit);
    }
    // Runs after the clearing loop, or its marks would be lost. Names without a record are
    // skipped.
    for (const std::string& name : _factoryObject->GetCanBuildUnits())
        if (const Ref<UnitDetails>* unit = AllUnits::GetAllUnits().Find(name)) (*unit)->Available = true;
    return units;
}

void OrderUnitsTool::UpdateFormAndQueue() {
    // The time is noted here for every caller, so a refresh after a command also postpones the
    // next one from the timer.
    _lastUpdateFormAndQueueTime = Time::Real();
    SetupUIForm<UIFormOrderUnits>([this](UIFormOrderUnits& form) { UpdateForm(form); });
}

void OrderUnitsTool::UpdateForm(UIFormOrderUnits& form) {
    // Waiting actions go out first, so that the values below reflect them. Sending may also close
    // this tool, hence the test that follows.
    View()->SendActions(/*notifyNow=*/true);
    if (IsDestroying()) return;
    FactoryBuilderMapObject& factory = *_factoryObject;
    form.AvailableUnits = GetAvailableUnits();
    form.SetSpaceportGroup(SpaceportLimitsArmy());
    form.Reinforce = factory.GetReinforce();
    // Remembered for ItemClicked, which therefore judges by the state at the last update.
    _lineIsFull = !factory.CanProduce();

    // Here the command only supplies its first error, its time and its price; FinishNowHandler
    // makes a new one to carry out.
    const auto finish = TriedOn<FinishProductionNow>(factory);
    _militaryBaseIsFull =
        ActionBase::ErrorCode(finish->GetFirstError().get()) == ActionsErrorsCodes::MilitaryBaseIsFull;
    form.finishNowAvailable = !_militaryBaseIsFull;
    // With units to reinforce, the time shown is that of reinforcing; otherwise it is the rest of
    // the production, where a result of -3 becomes 0.
    form.TotalTime =
        form.Reinforce.Count() > 0 ? factory.GetReinforceCostAndTime().Time : std::max(finish->TotalTime(), 0);
    form.spiceNeeded = finish->SpiceNeeded();

    form.SetFactoryIndex(FactoryIndex());
    form.FactoryId = factory.ObjectId();
    form.at = factory.At();
    form.currentUnits = factory.GetCurrentUnits();
    form.maxUnits = form.maxUnitsLimit = factory.GetLimit();
    form.UnitsInQueue = OrderAction::UnitsInQueue(factory.ObjectId());
    form.Boosted = factory.BoostTill() > 0;
    form.BoostAmp = factory.GetBuffedProperty("boost_amp", 1);
    form.UpdateWidgets();
    form.UpdateQueueIcons();
}

// True when the factory is filled exactly to its limit, say 20 of 20, and its military base
// exists, is not in the building state and can be upgraded. During the tutorial it is false.
bool OrderUnitsTool::SpaceportLimitsArmy() const {
    const MapObject* base = _factoryObject->MilitarBase.Get();
    return Holder::LibModel->TutorialCompleted() && _factoryObject->Total() == _factoryObject->GetLimit() && base &&
           !base->RealStateIs<BuildingProcessState>() && base->HasClass(ObjectClasses::Upgradeable);
}

// Counts from 0 and gives -1 for a factory that is not in the list.
int32_t OrderUnitsTool::FactoryIndex() const {
    const auto place = std::ranges::find(_factories, _factoryObject);
    return place != _factories.end() ? int32_t(place - _factories.begin()) : -1;
}

// Does nothing under a child tool. After an update at 10.0 seconds, a tick at 10.3 is passed over
// and one at 10.5 updates the form.
void OrderUnitsTool::BuilderTimerHandler() {
    if (ChildTool()) return;
    if (!Holder::LibModel->TutorialCompleted()) CursorMarkerTool::Instance().Check();
    if (Time::Real() - _lastUpdateFormAndQueueTime >= RefreshInterval) UpdateFormAndQueue();
}

void OrderUnitsTool::FactoryStateChanged() {
    // Changes under a child tool are not lost: OnChildRemoved updates the form when the child
    // goes.
    if (!ChildTool()) UpdateFormAndQueue();
}

void OrderUnitsTool::OnChildRemoved() {
    const auto* base = dynamic_cast<BuilderMapView*>(View());
    // No update is made while this tool or the map view is being torn down.
    if (!IsDestroying() && !(base && base->Destroying)) UpdateFormAndQueue();
    ToolBase::OnChildRemoved();
}

// ---- What the player presses

void OrderUnitsTool::ItemClicked(UIOrderUnitsItemWidget& item) {
    using enum UIOrderUnitsItemWidget::State;
    // These cards explain themselves even when the line is full, because their check comes first.
    if (item.CurrentState() == locked || item.CurrentState() == limit) return ExplainLock(item);
    if (_lineIsFull) return ShowMessage(FactoryStrings::LineIsFull);
    Order(item);
}

// The command may wait for a prompt, so the form is updated in the Done callback and not right
// after the call.
void OrderUnitsTool::Order(UIOrderUnitsItemWidget& item) {
    const auto order = CommandOn<OrderAction>(*_factoryObject, item.ClassId);
    // The card is held through a Handle, because it may be gone by the time the command is done.
    const auto ordered = [this, order, card = Handle(&item)](const Value&) {
        UpdateFormAndQueue();
        // The form is fetched after the update, which can close it. The card is animated only if
        // the command left its Result empty.
        auto* form = GetForm<UIFormOrderUnits>();
        if (form && card && order->Result.empty()) form->AddUnitClassToAnimate(*card, /*startNow=*/true);
    };
    ExecuteActionWithChecksAndPrompts(order, {.Done = Owned(this, ordered)});
}

// Shows why a card cannot be ordered. A second click on the same card leaves an open popup as it
// is, while a click on another card shows that card's reason.
void OrderUnitsTool::ExplainLock(UIOrderUnitsItemWidget& item) {
    // The card is recorded before the early returns, so an automatic click also counts as the last
    // one.
    const bool isRepeated = std::exchange(_lastOrderClickedItem, &item).Get() == &item;
    if (item.itemButton->IsAutoClicking() || item.itemButton->WasAutoClickBeforeOnClickEvent) return;
    auto* form = GetForm<UIFormOrderUnits>();
    if (!form || (isRepeated && form->InfoPopupIsShown())) return;
    // A card without a marker of its own has the popup placed at its icon.
    form->ShowInfoPopupAt(item.LockedReason(), item.PopupMarker ? item.PopupMarker.Get() : &item.Icon->Rectangle());
}

// Works as a toggle: if a popup is open, whichever control opened it, the click only hides it.
// Without an end time nothing happens.
void OrderUnitsTool::UnlockerTimerClicked(RectTransform* timer, int32_t unlockerCode) {
    const std::optional<int32_t> till = Holder::UnlockersHelper->GetTimerActiveTill(unlockerCode);
    auto* form = GetForm<UIFormOrderUnits>();
    if (!till || !form) return;
    if (form->InfoPopupIsShown()) return form->HideInfoPopup();
    form->ShowInfoPopupAt(FormatOrAsIs(UnlockersConstants::UnlockerTimerActiveTill, *till), timer,
                          [](UIPopupInfoTextWidget& content) {
                              // The popup must contain a ZoText; the search includes inactive
                              // objects, so the text need not be visible yet.
                              ZoText& text = *content.GetSceneObject().GetComponentBelow<ZoText>(Search::WithInactive);
                              text.TimeFormat = TimeFormatType::DHMSFirstTwoValuesNoZerosIncludeSeconds;
                              text.SetEmptyTimeFormatStrings();
                          });
}

void OrderUnitsTool::InfoClicked(UIOrderUnitsItemWidget& item) {
    // An open child is removed first, so that the info tool takes its place under this one.
    RemoveChildTool(/*stopAllJobs=*/false);
    AddChildTool(UpgradeBuildingTool::Create(View(), nullptr, UpgradeBuildingTool::OpenMode::UnitPerkInfo,
                                             {.UnitOrPerkCode = AllUnits::CurrentCode(item.ClassId)}))
        .Forget();
}

void OrderUnitsTool::RemoveHandler(const UIEventArgs& args) {
    OrderQueueItemDetail* item = nullptr;
    // Arguments that carry no queue item are ignored.
    if (!UIEventArgsWithObj::GetParamT(args, item)) return;
    const int32_t classId = item->classId; // The refresh uses the record again.
    // The command names the unit by its place in the queue. If it fails, the player gets a message
    // and the form stays unchanged.
    if (!ExecuteAction(CommandOn<CancelUnitAction>(*_factoryObject, item->index), /*showMessage=*/true)) return;
    UpdateFormAndQueue();
    if (auto* form = GetForm<UIFormOrderUnits>()) form->CheckRemovingAnimationIfRunning(classId);
}

void OrderUnitsTool::FinishNowHandler() {
    const auto finish = CommandOn<FinishProductionNow>(*_factoryObject);
    const AfterAction after{.Done = Owned(this, [this](const Value&) { UpdateFormAndQueue(); })};
    // After the tutorial the player is prompted about the spice price; during it the command goes
    // straight to the usual checks.
    if (Holder::LibModel->TutorialCompleted()) return ExecuteFinishProductionNowWithPrompt(finish, after);
    ExecuteActionWithChecksAndPrompts(finish, after);
}

void OrderUnitsTool::ReinforceHandler() {
    AddChildTool(ReinforcementTool::Create(View(), _factoryObject->GetReinforceCostAndTime())).Forget();
}

// Leads the player to the upgrade of the military base. From the two home screens it is
// highlighted at once; from the campaign the request is stored and the player is sent home. Under
// another root tool, or without a base, nothing happens.
void OrderUnitsTool::ShowSpaceportHandler() {
    const Ref<MapObject> base = _factoryObject->MilitarBase.Get();
    if (!base) return;
    const Ref<ToolBase> root = View()->ActiveTool();
    if (As<MainBuilderTool>(root)) return HighlightObject(MilitaryBaseClass, "upgrade", base->GameObject(), base.get());
    if (As<RuzozBaseTool>(root))
        return HighlightObject(ZergMilitaryBaseClass, "upgrade", base->ObjectTransformOverridenForBubbles(),
                               base.get());
    const auto campaign = As<AsteroidsCampaignTool>(root);
    if (!campaign) return;
    using Home = MainBuilderTool;
    const auto params = New<Dictionary>();
    params->Set("delay", 0.5f);
    params->Set(Home::HIGHLIGHT_CLASS, MilitaryBaseClass);
    params->Set(Home::HIGHLIGHT_ACTION, "upgrade");
    params->Set(Home::HIGHLIGHT_SCENE_OBJ, Ref(base->GameObject()));
    params->Set(Home::HIGHLIGHT_MAP_OBJ, base);
    // The request must be stored before the return home starts, because it is handed over through
    // this static member.
    Home::Data = ExecuteData{std::string(Home::HIGHLIGHT_OBJ), params};
    campaign->ReturnHomeHandler();
}

void OrderUnitsTool::CurrentSheetChangedHandler() {
    if (const auto* form = GetForm<UIFormOrderUnits>()) _lastOpenedOrderUnitsSheet = form->CurrentSheet();
}

// Only records the step; the factory changes in SwipeEndHandler, when the form reports the middle
// of the swipe. With fewer than two factories, or during the tutorial, the request is dropped.
void OrderUnitsTool::Select(const UIEventArgs& args, int32_t defaultDirection) {
    if (_factories.size() < 2 || !Holder::LibModel->TutorialCompleted()) return;
    isSelecting = true;
    // A number in the event's arguments takes precedence over the direction of the button.
    if (!UIEventArgsWithObj::GetParamInt(args, selectDirection)) selectDirection = defaultDirection;
}

void OrderUnitsTool::SwipeEndHandler() {
    // Taking the flag back makes a swipe without a request, or a second event for the same one, do
    // nothing.
    if (!std::exchange(isSelecting, false)) return;
    const int32_t index = FactoryIndex() + selectDirection;
    // The selection still belongs to the old factory, so it is reset and cleared before the
    // switch.
    if (auto* selection = View()->ActiveTool()->FindToolInHierarchy<SelectObjectTool>()) {
        selection->ResetSelectedObject();
        selection->ClearTool(/*stopAllJobs=*/true);
    }
    // This must come before the assignment: afterwards the old factory could no longer be reached
    // through _factoryObject and would keep its listener.
    ListenToFactory(false);
    // The row is closed into a ring. Of three factories, a step right from index 2 gives 3 % 3 =
    // 0, and a step left from index 0 gives -1, which selects the last.
    _factoryObject = index < 0 ? _factories.back() : _factories[size_t(index) % _factories.size()];
    ListenToFactory(true);
    RefreshForm();
}

} // namespace orvanta
