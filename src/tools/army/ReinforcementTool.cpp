/*
 * Runs the tool's two windows, the overview and the confirmation of one reinforcement. The
 * overview gets its content from UpdateForm, which composes _armyManagementData anew and hands it
 * to the form; view callbacks, signals, removed child tools and sheet changes lead there. While a
 * reinforce or finish task is pending, UpdateForm returns without touching the form. Removing
 * units takes two steps, with the chosen units held in _unitsToRemove until the question is
 * answered. Destroy cancels the loop before the base class takes the tool down, and calls back to
 * the starter last.
 */
#include "tools/army/ReinforcementTool.h"

#include "app/signals/EconomySignals.h"
#include "app/signals/SquadSignals.h"
#include "battle/buildings/FactoryBuilderMapObject.h"
#include "battle/buildings/MilitaryBaseBuilderMapObject.h"
#include "battle/buildings/ShipBuilderMapObject.h"
#include "battle/buildings/SquadBuilderMapObject.h"
#include "battle/objects/MapObject.h"
#include "config/ConfigConstants.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormReinforceConfirmationConstants.h"
#include "config/texts/FormSelectedObjectConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/tasks/zoTimer.h"
#include "engine/base/Container.h"
#include "features/army/ArmyRows.h"
#include "features/quests/UnlockersHelper.h"
#include "features/zerg/RuzozHelper.h"
#include "sync/commands/SquadActions.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Wiring.h"
#include "tools/dialogs/MessageBoxTool.h"
#include "tools/dialogs/MessageInputYesNoTool.h"
#include "tools/squad/SquadRequestTool.h"
#include "tools/upgrade/UpgradeBuildingTool.h"
#include "ui/army/UIFormReinforceConfirmation.h"
#include "ui/dialogs/UIFormMessageInputYesNo.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/forms/UIFormProxy.h"
#include "ui/hud/UIFormWait.h"
#include "ui/widgets/ButtonsSetup.h"
#include "views/base/BuilderMapView.h"
#include "views/map/MapView.h"

namespace orvanta {

using namespace GlobalConstants;
using Tool = ReinforcementTool;
using enum ArmyManagementData::DataType;

Ref<Tool> ReinforcementTool::Create(MapView* view, const ReinforceData& reinforceData, DataType reinforceType) {
    return FactorySlot<Tool>().Create(view, reinforceData, reinforceType);
}

Ref<Tool> ReinforcementTool::Create(MapView* view, bool showReinforcementHelp, std::optional<InputData> inputData) {
    return FactorySlot<Tool>().Create(view, showReinforcementHelp, std::move(inputData));
}

// Filling _reinforceData is what makes AddAllForms show the confirmation instead of the overview.
ReinforcementTool::ReinforcementTool(MapView* view, ReinforceData reinforceData, DataType reinforceType)
    : ToolBase(view)
    , _reinforceData(std::move(reinforceData))
    , _reinforceType(reinforceType) {}

// Leaves _reinforceData empty, so the overview is shown. An inputData also sets the form's mode
// and asks for a callback when the tool is destroyed.
ReinforcementTool::ReinforcementTool(MapView* view, bool showReinforcementHelp, std::optional<InputData> inputData)
    : ToolBase(view)
    , _showReinforcementHelp(showReinforcementHelp)
    , _inputData(std::move(inputData)) {}

// Defined here, where MapObject is a complete type; the header merely declares it, yet holds Refs
// to it.
ReinforcementTool::~ReinforcementTool() = default;

void ReinforcementTool::Listen(bool listen) {
    const Wiring wire(this, listen);
    if (auto* base = dynamic_cast<BuilderMapView*>(View())) {
        wire(base->UnitDonateCallback, &Tool::DonateUnitHandler);
        wire(base->ResourcesChanged, &Tool::ResourcesChanged);
    }
    // The list is taken when listening starts, so that disconnecting reaches the same heroplaces
    // even if the view's list has changed since.
    if (listen) _heroplaces = View()->Heroplaces;
    for (const Ref<MapObject>& place : _heroplaces) wire(place->StateChanged, &Tool::UpdateForm);
    wire.Signal<UnlockersActivityChangedSignal>(*Holder::Signals, &Tool::OnUnlockersActivityChangedSignalHandler);
    wire.Signal<OnSquadUnitsChangedSignal>(*Holder::Signals, &Tool::OnSquadUnitsChanged);
}

void ReinforcementTool::Destroy(bool stopAllJobs) {
    // Several handlers may end the tool, and a second call must not run the callback again.
    if (IsDestroying()) return;
    const auto* base = dynamic_cast<BuilderMapView*>(View());
    // The active tool's indicators are renewed before this tool goes; a base that is itself being
    // torn down is left alone.
    if (const Ref<ToolBase> root = base && !base->Destroying ? base->ActiveTool() : nullptr) {
        root->UpdateUnitsReinforceIndicatorAndButton();
        root->UpdateShipReinforceIndicatorAndButton();
        root->ControlUnitslLimitsForm();
    }
    _loop.Cancel();
    ToolBase::Destroy(stopAllJobs);
    // The type stays None unless the squad war attack was started, so the starter can tell an
    // attack from a plain close.
    if (_inputData) _inputData->DestroyCallback(_toolDestroyType);
}

void ReinforcementTool::AddAllForms() {
    RegisterProxy<UIFormWait>();
    if (_reinforceData)
        ShowFormModal<UIFormReinforceConfirmation>([this](auto& form) { SetupFormReinforceConfirmation(form); });
    else
        ShowFormModal<UIFormArmyManagement>([this](auto& form) { SetupFormArmyManagemetn(form); });
}

void ReinforcementTool::RemoveAllForms() {
    // This has to come before the base class removes the forms in its own way.
    if (UIFormProxy* overview = GetFormProxy<UIFormArmyManagement>(); overview && _closeImmediately)
        overview->CloseImmediately();
    ToolBase::RemoveAllForms();
}

// ---- The overview

void ReinforcementTool::SetupFormArmyManagemetn(UIFormArmyManagement& form) {
    Subscribe(form.CloseEvent, &Tool::CloseHandler);
    Subscribe(form.ReinforceEvent, &Tool::ReinforceHandler);
    Subscribe(form.FinishNowEvent, &Tool::FinishNowHandler);
    Subscribe(form.HeroFinishNowEvent, &Tool::HeroFinishNowHandler);
    Subscribe(form.FactoryClickEvent, &Tool::FactoryClickHandler);
    // Handlers that return a Task are subscribed through lambdas, which hand the Task back to the
    // event.
    Subscribe(form.GoButtonClickEvent, [this](DataType type) { return GoButtonClickHandler(type); });
    Subscribe(form.SkinClickEvent, &Tool::SkinClickHandler);
    Subscribe(form.OnFakeSkinItemClickEvent, &Tool::OnFakeSkinItemClickEventHandler);
    Subscribe(form.OpenSquadEvent, &Tool::OpenSquadHandler);
    Subscribe(form.FindSquadEvent, &Tool::FindSquadHandler);
    Subscribe(form.RequestEvent, &Tool::RequestHandler);
    Subscribe(form.OpenShipEvent, [this](DataType type) { return OpenShipHandler(type); });
    Subscribe(form.ActivateShipEvent, &Tool::ActivateShipHandler);
    Subscribe(form.RemoveUnitsEvent, &Tool::RemoveUnitsHandler);
    Subscribe(form.RemoveSquadUnitsEvent, &Tool::RemoveSquadUnitsHandler);
    Subscribe(form.ShipSkinClickEvent, &Tool::ShipSkinClickHandler);
    // Must be subscribed before SetupSheets runs, or the choice of the first sheet would not reach
    // UpdateForm.
    Subscribe(form.CurrentSheetChangedEvent, &Tool::UpdateForm);
    Subscribe(form.ZergClickedEvent, [this](ZergCellData* cell) { return ZergClickedHandler(cell); });
    Subscribe(form.OnTimeBecameInThePastEvent, &Tool::UpdateForm);
    if (_inputData) {
        form.SetupMode(_inputData->Mode);
        Subscribe(form.StartSquadWarAttackEvent, &Tool::StartSquadWarAttackEventHandler);
    }
    SetupSheets(form);
}

// Choosing the first sheet is what fills the form.
void ReinforcementTool::SetupSheets(UIFormArmyManagement& form) {
    using Form = UIFormArmyManagement;
    // States from ZergBaseAvailable upward count as having a hive, so the test relies on the order
    // of the enum.
    const bool hasHive = Holder::RuzozHelper->BuilderBlackHoleState() >= BuilderBlackHoleStates::ZergBaseAvailable;
    form.SetupButtons(hasHive ? Form::ButtonsSetup::MainBaseAndZergBase : Form::ButtonsSetup::MainBase);
    // The overview opens on the sheet for the place the player is in; the ziggurat counts as part
    // of the hive.
    const bool isInHive = View()->Mode == BuilderMode::ruzoz_base || View()->Mode == BuilderMode::ruzoz_ziggurat;
    form.SetCurrentSheet(isInHive ? Form::SheetType::ZergBase : Form::SheetType::MainBase);
}

void ReinforcementTool::UpdateForm() {
    auto* form = GetForm<UIFormArmyManagement>();
    // Calls can arrive late, such as the one put off by ResourcesChanged, so the state is tested
    // again here.
    if (IsDestroying() || ReinforceOrFinishProductionIsRunning() || !form) return;
    ComposeFormData();
    form->Refresh(_armyManagementData);
    if (_showReinforcementHelp) {
        // The result of Find is used untested, so ComposeFormData must have added an army section.
        if (_armyManagementData->Find<ArmyOrEnergyData>(army)->Full())
            form->ShowCursorMarker();
        else
            form->HideCursorMarker();
    }
}

void ReinforcementTool::OnChildRemoved() {
    // The base class goes first, so that the form is composed after it has dealt with the removal.
    ToolBase::OnChildRemoved();
    UpdateForm();
}

// Waits a frame, so the update does not run inside the callback that reports the change. Nothing
// is scheduled while a task is pending.
void ReinforcementTool::ResourcesChanged() {
    if (!ReinforceOrFinishProductionIsRunning()) zoTimer::WaitForNextFrame(Callback<void()>(this, &Tool::UpdateForm));
}

void ReinforcementTool::OnUnlockersActivityChangedSignalHandler(const UnlockersActivityChangedSignal& signal) {
    const auto isActive = [](int32_t code) { return Holder::UnlockersHelper->CheckUnlockerIsActive(code).Success; };
    // One inactive code is enough to skip the update; an empty list passes the test and updates.
    if (std::ranges::all_of(signal.UnlockersCodes, isActive)) UpdateForm();
}

void ReinforcementTool::DonateUnitHandler() {
    if (ReinforceOrFinishProductionIsRunning()) return;
    RemoveChildTool(/*stopAllJobs=*/false);
    UpdateForm(); // The gift belongs into the squad's block, so all is composed anew.
}

void ReinforcementTool::StartSquadWarAttackEventHandler() {
    // Set before Destroy, which hands it to the callback.
    _toolDestroyType = InputData::DestroyType::Attack;
    Destroy(/*stopAllJobs=*/false);
}

// ---- The confirmation

void ReinforcementTool::SetupFormReinforceConfirmation(UIFormReinforceConfirmation& form) {
    using Texts = FormReinforceConfirmationConstants;
    using enum UIFormReinforceConfirmation::Mode;
    const ReinforceData& data = *_reinforceData;
    // With nothing to order or nothing to pay, the tool closes before a handler is attached. Zero
    // units with Energy and one cost still get the window; three units without a cost do not.
    if ((data.ReinforceUnits.Count() == 0 && !data.Energy) || data.ReinforceCost.Count() == 0)
        return Destroy(/*stopAllJobs=*/false);
    Subscribe(form.OnCloseClickedEvent, &Tool::CloseHandler);
    Subscribe(form.OnReinforceClickedEvent, &Tool::ReinforceConfirmationHandler);
    Subscribe(form.OnChangeClickedEvent, &Tool::ChangeUnitsHandler);

    auto rows = SortedByClass(RowsOfUnits(data.ReinforceUnits));
    // Appended after the sorting, so the energy row stays last; its amount is what the ship lacks
    // to its limit.
    if (data.Energy && View()->Ship) rows.push_back(RowOfEnergy(View()->Ship->EnergyToLimit()));
    // Types other than army, heroes and energy leave both texts empty.
    std::string title, button;
    if (_reinforceType == army || _reinforceType == heroes) {
        title = Texts::TitleText;
        button = Texts::ReinforceButtonText;
    } else if (_reinforceType == energy) {
        title = Texts::ShipTitleText;
        button = DialogStrings::Recharge;
    }
    // One cost gets the button for a single cost, two or more the counter; zero was turned away
    // above.
    form.SetupForm(data.ReinforceCost.Count() == 1 ? ScrollOneCostButton : ScrollCostCounterOneTextButton, title,
                   button, data.ReinforceCost, std::move(rows), /*changeButtonIsGray=*/true);
}

// ---- Removing units, and asking the squad for more

void ReinforcementTool::RemoveUnitsHandler() {
    const auto* form = GetForm<UIFormArmyManagement>();
    if (!form) return;
    // The sheet in view decides whose units are marked, and YesFormMessageBox later reads the same
    // type to find the bases.
    _unitsToRemoveType = form->CurrentSheet() == UIFormArmyManagement::SheetType::ZergBase ? zergsarmy : army;
    _unitsToRemove = _armyManagementData->Find<ArmyOrEnergyData>(_unitsToRemoveType)->ReadyUnits;
    ShowFormMessageBox();
}

void ReinforcementTool::RemoveSquadUnitsHandler() {
    const auto gifts = _armyManagementData->Find<SquadManagementData>(squad);
    if (!gifts) return;
    _unitsToRemoveType = squad;
    _unitsToRemove = gifts->Units;
    ShowFormMessageBox();
}

// Removes nothing itself: YesFormMessageBox is passed as the callback and works from the type and
// units that the two callers have set.
void ReinforcementTool::ShowFormMessageBox() {
    AskBeforeLoss(*this, DialogStrings::DeleteMilitaryUnits, DialogStrings::DeleteMilitaryUnitsQuestion,
                  {this, &Tool::YesFormMessageBox});
}

void ReinforcementTool::YesFormMessageBox() {
    MapView& view = *View();
    // Goes from base to base while the unit still has some to remove. If the count drops to 0 at
    // the second base, the third is not asked.
    const auto removeFrom = [&](const auto& bases, AvailableTechnologyItem& unit) {
        for (const auto& base : bases)
            if (unit.ItemsToRemoveCount() > 0)
                UpgradeBuildingTool::TryToRemoveUnitsFromMilitaryBase(base.get(), unit.class_id, unit.code, unit);
    };
    for (const Ref<AvailableTechnologyItem>& unit : _unitsToRemove) {
        if (_unitsToRemoveType == army) removeFrom(view.MilitaryBases, *unit);
        if (_unitsToRemoveType == zergsarmy) removeFrom(view.ZergMilitaryBases, *unit);
        // Gifts are taken out with one action per unit, addressed to the squad building; if none
        // is found, no action is made.
        if (const MapObject* hall = _unitsToRemoveType == squad ? view.FindSquad() : nullptr)
            ExecuteAction(
                New<RemoveUnitFromSquadAction>(hall->Code(), hall->ObjectId(), unit->code, unit->ItemsToRemoveCount()),
                /*showMessage=*/true);
    }
    // Comes after the loop has made the removals and before UpdateForm composes the numbers anew.
    view.SendActions(/*notifyNow=*/true);
    UpdateForm();
}

void ReinforcementTool::RequestHandler(SquadManagementData* gifts) {
    ReinforcementRequest(gifts->Squad.Get());
}

// The argument goes unused. SetUp is static and fills the form, while Apply is bound to this tool
// and refreshes the overview whatever text was entered.
void ReinforcementTool::SendRequestDonate(const Value&) {
    AddSquadDonateRequestTool(
        /*squadWar=*/false,
        {.SetUp = &Tool::SetupFormInputForSendRequestDonate, .Apply = {this, &Tool::MessageInputApplyHandler}});
}

void ReinforcementTool::SetupFormInputForSendRequestDonate(UIFormMessageInputYesNo& form) {
    form.SetupForm({.TitleText = FormSelectedObjectConstants::RequestNowTitle,
                    .ApplyButtonText = DialogStrings::Ok,
                    .CancelButtonText = DialogStrings::Cancel,
                    .PromptText = DialogStrings::NeedsReinforcementUnits,
                    .SetupPromptTextAsMessageIfMessageIsEmpty = true,
                    .RememberOutMessageAndShowOnStartNextTime = true,
                    .MaxMessageSymbolsCount = ConfigConstants::chat_message_max_chars});
}

} // namespace orvanta
