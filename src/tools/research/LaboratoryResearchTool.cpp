/*
 * Runs the laboratory's window: a form with the units and perks to improve, and a second form with
 * the details of the research that runs. SetupTool opens the first form once the base class is
 * done. A tap leads to an explanation, to UpgradeBuildingTool if nothing is researched, or to the
 * details. The timer moves the progress in both forms, while a change of the laboratory's At takes
 * both down and builds them again. What is researched is asked of RunningResearch each time and
 * not stored here.
 */
#include "tools/research/LaboratoryResearchTool.h"

#include "app/signals/EconomySignals.h"
#include "battle/ai/BuildingStates.h"
#include "battle/buildings/ShipBuilderMapObject.h"
#include "battle/objects/MapObject.h"
#include "battle/objects/ObjectHelpers.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "config/texts/DialogStrings.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "engine/base/tasks/Frame.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "features/army/AllUnits.h"
#include "model/world/ConfigSearchHelper.h"
#include "sync/commands/ProductionActions.h"
#include "tools/chain/CommandOn.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Wiring.h"
#include "tools/upgrade/UpgradeBuildingTool.h"
#include "ui/forms/UIScreenshoter.h"
#include "ui/research/UILaboratoryOrderItem.h"
#include "ui/upgrade/UIFormInfoAndUpgrade.h"
#include "views/base/BuilderMapView.h"
#include "views/map/MapView.h"

namespace orvanta {

using namespace objects;
using namespace GlobalConstants;
using Tool = LaboratoryResearchTool;

Ref<Tool> LaboratoryResearchTool::Create(MapView* view, MapObject& laboratory) {
    return Holder::LaboratoryResearchToolFactory.Create(view, Ref(&laboratory));
}

LaboratoryResearchTool::LaboratoryResearchTool(MapView* view, Ref<MapObject> laboratory, SignalBus& signalBus)
    : ToolBase(view)
    , _laboratory(std::move(laboratory))
    , _signalBus(signalBus)
    , _backdropsBelow(UIScreenshoter::ScreenshotCounter) {}

LaboratoryResearchTool::~LaboratoryResearchTool() = default;

Task<> LaboratoryResearchTool::SetupTool(CancellationToken cancellationToken) {
    co_await ToolBase::SetupTool(cancellationToken);
    // The tool may have been destroyed during the wait, and then no form may be opened.
    if (!IsDestroying()) InitForms();
}

void LaboratoryResearchTool::Listen(bool listen) {
    const Wiring wire(this, listen);
    wire(_laboratory->AtChanged, &Tool::AtChangedHandler);
    if (auto* base = dynamic_cast<BuilderMapView*>(View())) wire(base->BuilderTimer, &Tool::TimerHandler);
    // This event comes from AllUnits and not from the laboratory, so the list also follows
    // upgrades that were finished elsewhere.
    wire(AllUnits::OnUnitUpgradedEvent, &Tool::RefreshItems);
    wire.Signal<UnlockerLifeTimeElapsedSignal>(_signalBus, &Tool::OnUnlockerLifeTimeElapsed);
}

void LaboratoryResearchTool::AddAllForms() {
    // Just the proxies are made here. InitForms shows the first form, and a tap on the running
    // research shows the second.
    CreateFormProxy<UIFormLaboratoryResearch>();
    CreateFormProxy<UIFormInfoAndUpgrade>();
}

void LaboratoryResearchTool::InitForms() {
    // In another state the laboratory can research nothing, so the tool closes. The check also
    // holds after ReopenForms, when the state may have changed.
    if (!_laboratory->ObjStateIsNormal() && !_laboratory->ObjStateIs<WorkingProcessState>()) return Close();
    SetupUIForm<UIFormLaboratoryResearch>([this](UIFormLaboratoryResearch& form) { SetupResearchForm(form); });
    GetFormProxy<UIFormLaboratoryResearch>()->ShowModal();
}

// A research has begun or ended, so both forms begin anew. They wait for the windows that close: else their backdrop
// would be a picture of a dark backdrop.
Task<> LaboratoryResearchTool::ReopenForms(CancellationToken token) {
    RemoveChildTool(/*stopAllJobs=*/false);
    UnsubscribeAllFormsSubscribtions();
    RemoveAllForms();
    // The old proxies must go before AddAllForms makes new ones of the same types.
    RemoveFormProxy(GetFormProxy<UIFormLaboratoryResearch>());
    RemoveFormProxy(GetFormProxy<UIFormInfoAndUpgrade>());
    AddAllForms();
    // If the tool was opened with the counter at 1 and it now stands at 3, this waits until it is
    // 1 or less.
    co_await Frame::Until([this] { return UIScreenshoter::ScreenshotCounter <= _backdropsBelow; }, token);
    InitForms();
}

bool LaboratoryResearchTool::IsResearching() const {
    return _laboratory->RealStateIs<WorkingProcessState>();
}

std::optional<UIFormLaboratoryResearch::UpgradingUnitData> LaboratoryResearchTool::GetUpgradingUnitData() const {
    const auto [classId, code] = GetUpgradingUnitCode(_laboratory->ObjectId());
    // Without a running research the result is empty, and ToggleOrders then gets no unit to mark.
    if (!IsResearching() || classId <= 0 || code <= 0) return {};
    return {{classId, code, GetUnitUpgradingInfo()}};
}

void LaboratoryResearchTool::SetupResearchForm(UIFormLaboratoryResearch& form) {
    Subscribe(form.OnCloseClickedEvent, &Tool::Close);
    Subscribe(form.OnItemClickedEvent, &Tool::ItemClickedHandler);
    Subscribe(form.CurrentSheetChangedEvent, &Tool::CurrentSheetChangedHandler);
    form.CurrentLaboratoryConfig = _laboratory->Properties();
    // A new form would not know the sheet that was last open, so it is restored from the static
    // field.
    form.SetCurrentSheet(_lastOpenedLaboratorySheet);
    RefreshItems();
}

void LaboratoryResearchTool::RefreshItems() {
    // Has to come first: the form learns here which unit is researched, and RefreshUpgradingItem
    // then asks it for that unit's item.
    if (auto* form = GetForm<UIFormLaboratoryResearch>()) form->ToggleOrders(GetUpgradingUnitData());
    RefreshUpgradingItem();
}

void LaboratoryResearchTool::RefreshUpgradingItem() {
    const auto* form = GetForm<UIFormLaboratoryResearch>();
    // Null without a form, without a research, or when the form has no item for it; then there is
    // nothing to update.
    UILaboratoryOrderItem* item = form && IsResearching() ? form->GetUpgradingItem() : nullptr;
    if (!item) return;
    int32_t timeLeft = 0;
    float percent = 0;
    _laboratory->FillTimeLeftAndPercent(timeLeft, percent);
    // Once the time is up, the progress group disappears.
    item->ProgressGroup->SetActive(timeLeft > 0);
    item->UpdateTimer(timeLeft, percent);
}

void LaboratoryResearchTool::TimerHandler() {
    // When the research has ended there is no current info, so the details keep what they showed
    // last.
    if (auto* details = GetForm<UIFormInfoAndUpgrade>(); details && IsResearching())
        details->UpdateUnitUpgradingInfo(GetUnitUpgradingInfo());
    RefreshUpgradingItem();
}

void LaboratoryResearchTool::CurrentSheetChangedHandler() {
    if (const auto* form = GetForm<UIFormLaboratoryResearch>()) _lastOpenedLaboratorySheet = form->CurrentSheet();
}

void LaboratoryResearchTool::ItemClickedHandler(UILaboratoryOrderItem* item) {
    using enum UILaboratoryOrderItem::State;
    auto* form = GetForm<UIFormLaboratoryResearch>();
    if (!form) return;
    // Locked and maxed items are answered first, whether or not a research is running.
    if (item->CurrentState() == Locked) return form->ShowInfoPopupAt(item->LockedReason(), item->PopupMarker.Get());
    if (item->CurrentState() == MaxLevel)
        return form->ShowInfoPopupAt(
            ActionsErrorsCodes::GetLocalizedValue(ActionsErrorsCodes::LimitHasBeenReachedNoFormat),
            item->Icon ? &item->Icon->Rectangle() : item->PopupMarker.Get());
    // With the laboratory idle, the item's code goes to UpgradeBuildingTool, where the research
    // can be started. A view without a ship passes -1 as the ship's id.
    if (!IsResearching()) {
        const int32_t shipId = View()->Ship ? View()->Ship->ObjectId() : -1;
        return AddChildTool(UpgradeBuildingTool::Create(View(), _laboratory.get(),
                                                        UpgradeBuildingTool::OpenMode::UnitPerkUpgrade,
                                                        {.UnitOrPerkCode = item->Code, .SkinnedObjectId = shipId}))
            .Forget();
    }
    // One research runs at a time: another item just brings a message, and the running one opens
    // its details.
    if (item->Code != GetUpgradingUnitCode(_laboratory->ObjectId()).Code)
        return ShowMessage(DialogStrings::EngineerComplexImpossibleUpgrade);
    SetupUIForm<UIFormInfoAndUpgrade>([this](UIFormInfoAndUpgrade& details) { SetupDetails(details); });
    GetFormProxy<UIFormInfoAndUpgrade>()->ShowModal();
}

void LaboratoryResearchTool::SetupDetails(UIFormInfoAndUpgrade& form) {
    // Closing the details ends the whole tool and does not lead back to the list.
    Subscribe(form.OnCloseEvent, &Tool::Close);
    Subscribe(form.OnUnitUpgradeFinishNowEvent, &Tool::FinishNowHandler);
    Subscribe(form.OnInventoryFinishInstantlyEvent, &Tool::InventoryFinishHandler);
    Subscribe(form.OnUnitUpgradeCancelEvent, &Tool::CancelHandler);
    const ConfigQueryHelpers& config = *Holder::ConfigQueryHelpers;
    Dictionary* unit = config.GetConfigAllUnitsByCode(GetUpgradingUnitCode(_laboratory->ObjectId()).Code);
    if (!unit) return;
    Dictionary* next = config.GetConfigAllUnitsByCode(IntIn(unit, "UpgradeTo"));
    form.CurrentObjectData = unit;
    form.MaxLevelItemConfig = ConfigSearchHelper::GetUnitConfigChain("UpgradeTo", unit);
    // A unit at its last level has no next one and is compared with itself. If code 101 names 102
    // in UpgradeTo, 102 is the next level; if 102 has no config, it is 101 again.
    form.NextLevelItemConfig = next ? next : unit;
    form.UnderDroneBayBuff = false;
    form.AuraDmgIncreaseBuff = 0;
    form.IsUnit = true;
    form.Init({.Info = true, .SelectedObject = _laboratory, .UnitUpgrading = GetUnitUpgradingInfo()});
}

void LaboratoryResearchTool::FinishNowHandler() {
    // The forms are not touched here. Once the laboratory's At changes, AtChangedHandler builds
    // them anew.
    ExecuteFinishProductionNowWithPrompt(CommandOn<FinishProductionNow>(*_laboratory));
}

} // namespace orvanta
