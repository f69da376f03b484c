/*
 * Relays clicks from the blocks of the army screen to the form's own events, and switches between
 * two sheets that have one deck each. The sheet chosen in SetCurrentSheet decides which deck
 * Refresh fills, so a sheet has to be set before data can be shown. OnStart and OnRemoved make and
 * undo the same wiring through ListenToBlocks. The cursor marker runs beside this as a single job,
 * ended by its deadline or by HideCursorMarker.
 */
#include "ui/army/UIFormArmyManagement.h"

#include "battle/buildings/FactoryBuilderMapObject.h"
#include "battle/objects/MapObject.h"
#include "config/texts/AsteroidBubbleConstants.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormReinforceConfirmationConstants.h"
#include "config/texts/FormSquadWarMainConstants.h"
#include "engine/base/Enums.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/tasks/Time.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Fields.h"
#include "engine/scene/SceneObject.h"
#include "tools/chain/ToolBase.h"
#include "tools/chain/Wiring.h"
#include "ui/army/UIArmyManagementDeckWidget.h"
#include "ui/army/UIArmyManagementSquadWidget.h"
#include "ui/army/UIUnitsManagementWIdget.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/Shown.h"
#include "ui/scroll/UIDeck.h"
#include "ui/text/ZoText.h"
#include "ui/widgets/ButtonsSetup.h"

namespace orvanta {

using namespace GlobalConstants;
using Form = UIFormArmyManagement;

static const Registered<UIFormArmyManagement> registered;

void UIFormArmyManagement::OnStart() {
    UIForm::OnStart();
    TitleText->SetText(FormReinforceConfirmationConstants::ArmyManagementTitle);
    MainBaseButton->SetText(FormReinforceConfirmationConstants::ArmyMainBase);
    ZergBaseButton->SetText(FormReinforceConfirmationConstants::ArmyZergBase);
    // The block events belong to classes and not to instances, so the wiring made here has to be
    // undone in OnRemoved, or they would go on calling a removed form.
    ListenToBlocks(true);
}

void UIFormArmyManagement::OnRemoved() {
    ListenToBlocks(false);
    UIForm::OnRemoved();
}

// One table serves both directions, since `listen` is handed to Wiring. A line added here is
// connected on start and disconnected on removal.
void UIFormArmyManagement::ListenToBlocks(bool listen) {
    using Units = UIUnitsManagementWIdget;
    using Heroes = UIArmyManagementHeroWidget;
    using Gifts = UIArmyManagementSquadWidget;
    using Zergs = UIArmyManagementRuzozWidget;
    const Wiring wire(this, listen);
    // PassOn forwards the arguments of the block's event and Tell sends none. The target event is
    // a template argument, so each line gets its own handler.
    wire(Units::ReinforceClickEvent, &Form::PassOn<&Form::ReinforceEvent, DataType>);
    wire(Units::FinishNowClickEvent, &Form::PassOn<&Form::FinishNowEvent, DataType>);
    wire(Units::GoButtonClickEvent, &Form::PassOn<&Form::GoButtonClickEvent, DataType>);
    wire(Units::OpenShipEvent, &Form::PassOn<&Form::OpenShipEvent, DataType>);
    wire(Units::ActivateEvent, &Form::Tell<&Form::ActivateShipEvent>);
    wire(Units::RemoveUnitsEvent, &Form::Tell<&Form::RemoveUnitsEvent>);
    wire(Units::ShipSkinClickEvent, &Form::OnShipSkinClick);
    wire(Units::OnTimeBecameInThePastEvent, &Form::Tell<&Form::OnTimeBecameInThePastEvent>);
    wire(UIHeroSkinItemWidget::OnTimeBecameInThePastEvent, &Form::Tell<&Form::OnTimeBecameInThePastEvent>);
    wire(UIArmyManagementFactoryWidget::ClickEvent, &Form::PassOn<&Form::FactoryClickEvent, FactoryBuilderMapObject*>);
    wire(Heroes::FinishAllClickEvent, &Form::PassOn<&Form::FinishNowEvent, DataType>);
    wire(Heroes::FinishHeroClickEvent, &Form::PassOn<&Form::HeroFinishNowEvent, MapObject*>);
    wire(Heroes::SkinClickEvent, &Form::OnSkinClick);
    wire(Heroes::OnFakeSkinItemClickEvent, &Form::PassOn<&Form::OnFakeSkinItemClickEvent, SkinItem*>);
    wire(Gifts::FindSquadEvent, &Form::PassOn<&Form::FindSquadEvent, SquadManagementData*>);
    wire(Gifts::SquadClickEvent, &Form::PassOn<&Form::OpenSquadEvent, SquadManagementData*>);
    wire(Gifts::RequestEvent, &Form::PassOn<&Form::RequestEvent, SquadManagementData*>);
    wire(Gifts::RemoveSquadUnitsEvent, &Form::Tell<&Form::RemoveSquadUnitsEvent>);
    wire(Zergs::GoButtonClickEvent, &Form::PassOn<&Form::GoButtonClickEvent, DataType>);
    wire(Zergs::OnZergClickedEvent, &Form::PassOn<&Form::ZergClickedEvent, ZergCellData*>);
}

void UIFormArmyManagement::SetupMode(ReinforcementInputData::VisualMode visualMode) {
    const bool isWar = visualMode == ReinforcementInputData::VisualMode::SquadWar;
    // Both roots are set on every call, so the form can also return from squad war to another
    // mode. The texts are written for squad war alone.
    SetShown(SquadWarButtonsRoot, isWar);
    SetShown(AttentionRoot, isWar);
    if (!isWar) return;
    BackToMapButton->SetText(AsteroidBubbleConstants::ToAsteroidMap);
    AttackButton->SetText(FormSquadWarMainConstants::AttackButtonText);
    AttentionText->SetText(DialogStrings::SquadWarAttackAttention);
}

void UIFormArmyManagement::SetupButtons(ButtonsSetup setup) {
    // None leaves both layouts as they are; it does not hide them.
    if (setup == ButtonsSetup::None) return;
    SetShown(MainBaseButtonLayout, true);
    SetShown(ZergBaseButtonLayout, setup == ButtonsSetup::MainBaseAndZergBase);
}

void UIFormArmyManagement::SetCurrentSheet(SheetType sheet) {
    // The exchange stores the new sheet and gives back the old one, so choosing the open sheet
    // again does nothing and raises no event. Listeners of CurrentSheetChangedEvent already read
    // the new value.
    if (std::exchange(_currentSheet, sheet) == sheet) return;
    MainBaseButton->SetInteractable(sheet != SheetType::MainBase);
    ZergBaseButton->SetInteractable(sheet != SheetType::ZergBase);
    DisableAllLogicalGroups();
    // The group is looked up by the name of the enum value, such as "ZergBase", so a renamed value
    // needs a renamed group. All groups go off first, which leaves just this one on.
    EnableLogicalGroup(NameOf(sheet));
    InvokeUIAction(CurrentSheetChangedEvent);
}

void UIFormArmyManagement::Refresh(const Ref<ArmyManagementData>& data) {
    // Without a sheet there is no deck to choose, so the data is dropped here and not kept for
    // later.
    if (_currentSheet == SheetType::None) return;
    (_currentSheet == SheetType::MainBase ? Deck : ZergDeck)
        ->Refresh(data, /*stopMoving=*/false, /*controlZeroAnchoredPosition=*/true);
}

void UIFormArmyManagement::ShowCursorMarker() {
    // A call while the marker is up changes nothing, so it does not prolong the display either.
    if (!_markerJob.IsRunning()) PointAtClose(_markerJob.Restart({DestroyToken()})).Forget();
}

Task<> UIFormArmyManagement::PointAtClose(CancellationToken token) {
    // The deadline is set before the wait for the animator, so that wait uses up part of
    // CursorMarkerVisibilityTime.
    const Deadline end(CursorMarkerVisibilityTime, TimeKind::Real);
    SetShown(CursorMarker, true);
    // The marker is activated before this wait and triggered after it, so "Show" does not reach an
    // animator that is not initialized yet.
    co_await Frame::Until([this] { return CursorMarker->IsInitialized(); }, token);
    CursorMarker->SetTrigger("Show");
    co_await Frame::Until([end] { return end.IsReached(); }, token);
    HideCursorMarker();
}

void UIFormArmyManagement::HideCursorMarker() {
    _markerJob.Cancel();
    // The flag is a static of ToolBase, so it is cleared for all tools, whether time ran out or
    // the marker was hidden from outside.
    ToolBase::ShowReinforcementHelp = false;
    CursorMarker->SetTrigger("Hide");
    SetShown(CursorMarker, false);
}

} // namespace orvanta
