/*
 * Shows the card of a zerg unit and runs its evolution: start, start with an item, finish with an
 * item, finish now, or cancel. Buttons raise events on the view model, which SetupForm binds to
 * the handlers. A handler that succeeds goes through End, which notes the outcome, sends the
 * queued actions and closes the card. Destroy then reports that outcome to whoever opened it.
 */
#include "tools/zerg/RuzozInfoTool.h"

#include "battle/ai/BuildingStates.h"
#include "battle/buildings/EvolutionChamberBuilderMapObject.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/tasks/zoTimer.h"
#include "engine/base/Container.h"
#include "features/inventory/InventoryHelper.h"
#include "sync/commands/ProductionActions.h"
#include "tools/chain/CommandOn.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Wiring.h"
#include "tools/research/RunningResearch.h"
#include "ui/zerg/UIFormZergUnitInfo.h"
#include "views/map/MapView.h"

namespace orvanta {

using Tool = RuzozInfoTool;
using enum Tool::OnDestroyUnitUpgradeStates;

Ref<Tool> RuzozInfoTool::Create(MapView* view, ToolParameters parameters) {
    return StaticDependenciesHolder::RuzozInfoToolFactory.Create(view, std::move(parameters));
}

static Ref<InfoItemData> DataOf(const Tool::ToolParameters& parameters) {
    return New<InfoItemData>(
        InfoItemData::Options{.Code = parameters.Code,
                              .Mode = parameters.ViewMode,
                              .SelectedObject = parameters.SelectedObject,
                              .IsOurWorld = parameters.IsOurWorld,
                              .Upgrading = parameters.UpgradingUnitInfo,
                              .InfoParamsMode = InfoParamsModes::FieldsInfoJoinedWithUniqueAbilities});
}

// The details object refers to the view model, so the view model has to be constructed before it.
RuzozInfoTool::RuzozInfoTool(MapView* view, ToolParameters parameters)
    : ToolBase(view)
    , _parameters(std::move(parameters))
    , _viewModel(New<RuzozInfoItemViewModel>())
    , _details(*this, *_viewModel, InfoPopup::ArrowPosition::top) {
    // Reads the member and not the parameter, which has been moved from by now.
    _viewModel->SetModel(DataOf(_parameters));
}

RuzozInfoTool::~RuzozInfoTool() = default;

void RuzozInfoTool::Destroy(bool stopAllJobs) {
    // A second call returns here, so the outcome is reported just once.
    if (IsDestroying()) return;
    ToolBase::Destroy(stopAllJobs);
    _parameters.OnDestroyedEvent(_outcome);
}

void RuzozInfoTool::Listen(bool listen) {
    Wiring(this, listen)(View()->EvolutionChamberResearchCompleted, &Tool::OnEvolved);
    _details.Listen(listen);
}

void RuzozInfoTool::AddAllForms() {
    ShowFormModal<UIFormZergUnitInfo>([this](UIFormZergUnitInfo& form) { SetupForm(form); });
}

void RuzozInfoTool::SetupForm(UIFormZergUnitInfo& form) {
    Subscribe(form.FormOpenedEvent, &Tool::OnFormOpened);
    Subscribe(_viewModel->OnUpgradeEvent, &Tool::OnUpgrade);
    Subscribe(_viewModel->OnInstantlyUpgradeUnitEvent, &Tool::OnUpgradeWithItem);
    Subscribe(_viewModel->OnInstantlyFinishUpgradeUnitEvent, &Tool::OnFinishWithItem);
    Subscribe(_viewModel->OnFinishNowUpgradeUnitEvent, &Tool::OnFinishNow);
    Subscribe(_viewModel->OnCancelUpgradingUnitEvent, &Tool::OnCancelUpgrade);
    Subscribe(_viewModel->OnCloseEvent, &Tool::Close);
    form.SetViewModel(_viewModel);
}

void RuzozInfoTool::OnFormOpened() {
    // The model is shown five frames after the form opens, which gives the layout time to settle.
    constexpr int32_t framesOfLayout = 5;
    // The card can be closed within those frames, so the callback holds a Handle and tests it
    // instead of relying on a raw this.
    const auto show = [self = Handle(this)] {
        if (self && !self->IsDestroying()) self->_viewModel->SetupAndShowModel3D(/*showInstantly=*/false);
    };
    zoTimer::SkipFrames(show, framesOfLayout);
}

void RuzozInfoTool::RefreshUpgradingUnitInfo(std::optional<UnitUpgradingInfo> data) {
    _viewModel->Model->UpgradingUnitInfo = std::move(data);
    _viewModel->RefreshUnitUpgradingInfo();
}

// ---- Evolving

MapObject* RuzozInfoTool::Chamber() const {
    // The cast gives null both for a missing object and for one that is no evolution chamber, so
    // callers need just one test.
    return dynamic_cast<EvolutionChamberBuilderMapObject*>(_parameters.SelectedObject.get());
}

void RuzozInfoTool::OnEvolved() { // Who reads about another zerg goes on.
    if (_parameters.ViewMode != InfoItemData::ViewMode::Info) Close();
}

void RuzozInfoTool::End(OnDestroyUnitUpgradeStates outcome) {
    // Once the card is closing, a late answer cannot replace the outcome already noted.
    if (IsDestroying()) return;
    // Set before Close, because Destroy passes it on.
    _outcome = outcome;
    View()->SendActions(/*notifyNow=*/true);
    Close();
}

Callback<void()> RuzozInfoTool::Ending(OnDestroyUnitUpgradeStates outcome) {
    // The Handle does not keep the card alive: if the card is gone when the answer comes, nothing
    // happens.
    return [self = Handle(this), outcome] {
        if (self) self->End(outcome);
    };
}

void RuzozInfoTool::OnUpgrade() {
    // The chamber comes from the view and not from the parameters, so this works even if the card
    // was opened with another object or none.
    const Ref<MapObject> chamber(View()->EvolutionChamber);
    if (!chamber) return;
    UpgradeUnitOrPerk(
        *chamber, _viewModel->Model->ClassId, [end = Ending(UnitStartedUpgrading)](const Value&) { end(); }, {},
        nullptr);
}

void RuzozInfoTool::OnUpgradeWithItem() {
    const int32_t classId = _viewModel->Model->ClassId;
    const auto upgrade = [this, classId](const Ref<ActionBase>& action) {
        // Looked up when the player confirms and not when the dialog opens; without a chamber the
        // upgrade is dropped.
        const Ref<MapObject> chamber(Chamber());
        if (!chamber) return;
        const auto end = [end = Ending(UnitInventoryInstantlyUpgraded)](const Value&) { end(); };
        UpgradeUnitOrPerk(*chamber, classId, end, {}, action);
    };
    // The upgrade runs only once the dialog supplies the inventory action. The lambda captures a
    // raw this, so it is wrapped in Owned to tie it to the tool.
    InventoryHelper::CreateInventoryActionWithPromptDialog(
        *this, InventoryHelper::GetInventoryItem(InventoryAction::unit_upgrade), _parameters.SelectedObject.get(),
        Owned(this, upgrade), Dictionary{{"unit_class_id", classId}}.Copy(), classId, _viewModel->Model->Code);
}

void RuzozInfoTool::OnFinishWithItem() {
    if (MapObject* chamber = Chamber())
        RunningResearch::FinishWithItem(*this, *chamber, Ending(UnitInventoryFinishedUpgrading));
}

void RuzozInfoTool::OnFinishNow() {
    // The lambda below copies this Ref, so the object can still be examined when the answer
    // arrives.
    const Ref<MapObject> object = _parameters.SelectedObject;
    if (!object) return;
    const auto finished = [this, object](const Value&) {
        if (IsDestroying()) return;
        View()->SendActions(/*notifyNow=*/true);
        // The card closes only if the object has left its working state. If it is still working,
        // for example on a further item, the actions have been sent but the card stays open.
        if (!object->ObjStateIs<WorkingProcessState>()) End(UnitFinishedNowUnpgradingForDeduva);
    };
    ExecuteFinishProductionNowWithPrompt(CommandOn<FinishProductionNow>(*object), {.Done = Owned(this, finished)});
}

void RuzozInfoTool::OnCancelUpgrade() {
    if (MapObject* chamber = Chamber()) RunningResearch::Cancel(*this, *chamber, Ending(UnitUpgradingCanceled));
}

} // namespace orvanta
