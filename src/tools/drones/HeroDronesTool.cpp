/*
 * Runs the window in which drones are linked to heroes. Lua functions supply what the window and
 * its list of heroes show, while changes go out as actions that carry the code, state and object
 * id of the laboratory. Opening the list stores the drone in _selectedDrone, and the steps that
 * follow, choosing a hero, connecting and disconnecting, read it from there, so OpenSelector has
 * to come first. After a successful action, or a change to the laboratory on the map, Refresh
 * rebuilds the model and hides the list.
 */
#include "tools/drones/HeroDronesTool.h"

#include "app/signals/ApplyChangesSignal.h"
#include "battle/objects/MapObject.h"
#include "battle/objects/ObjectHelpers.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FactoryStrings.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "engine/base/Value.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/ui/RectTransform.h"
#include "features/drones/HeroDronesModel.h"
#include "features/skins/SkinsHelper.h"
#include "localisation/L10N.h"
#include "scripting/lua/LuaHelper.h"
#include "sync/commands/DefenceActions.h"
#include "sync/queue/ActionBase.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Wiring.h"
#include "tools/dialogs/MessageBoxTool.h"
#include "tools/drones/InstantUpgradeTool.h"
#include "tools/research/RunningResearch.h"
#include "tools/upgrade/UnitInfoTool.h"
#include "ui/dialogs/UIFormMessageBox.h"
#include "ui/drones/HeroDroneSelectorWidget.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/widgets/ButtonsSetup.h"
#include "views/map/MapView.h"

namespace orvanta {

using namespace objects;
using namespace GlobalConstants;
using Tool = HeroDronesTool;

Ref<Tool> HeroDronesTool::Create(MapView* view, MapObject& dronesLaboratory) {
    return FactorySlot<Tool>().Create(view, Ref(&dronesLaboratory));
}

HeroDronesTool::HeroDronesTool(MapView* view, Ref<MapObject> dronesLaboratory, LuaHelper& luaHelper,
                               SignalBus& signalBus)
    : ToolBase(view)
    , _dronesLaboratory(std::move(dronesLaboratory))
    , _luaHelper(luaHelper)
    , _signalBus(signalBus)
    , _heroDronesViewModel(New<HeroDronesViewModel>()) {
    // Goes with the BackHandler override, which must be able to close just the list of heroes and
    // leave the window open.
    _supportOwnBackHandler = true;
}

HeroDronesTool::~HeroDronesTool() = default;

// The widget events belong to their classes, not to single widgets, so these connections also hold
// for the widgets that a later Refresh fills.
void HeroDronesTool::Listen(bool listen) {
    const Wiring wire(this, listen);
    wire(HeroDroneWidgetViewModel::InfoClicked, &Tool::OpenInfo);
    wire(HeroDroneWidgetViewModel::InstantUpgradeClicked, &Tool::OpenInstantUpgrade);
    wire(HeroDroneWidgetViewModel::SelectHeroClicked, &Tool::OpenSelector);
    wire(HeroDroneSelectorViewModel::DisconnectDroneClicked, &Tool::Disconnect);
    wire(SelectorElementViewModel::ElementClicked, &Tool::OnHeroChosen);
    wire.Signal<ApplyChangesSignal>(_signalBus, &Tool::OnApplyChanges);
}

void HeroDronesTool::AddAllForms() {
    ShowFormModal<UIFormHeroDrones>([this](UIFormHeroDrones& form) {
        Subscribe(form.CloseClicked, &Tool::Close);
        Subscribe(_heroDronesViewModel->OnCloseEvent, &Tool::Close);
        Refresh();
    });
}

// One step back closes one layer: an open list is hidden first, and the next call closes the
// window. With no form or no visible list the tool closes at once.
void HeroDronesTool::BackHandler() { // The list of heroes lies over the drones.
    auto* form = GetForm<UIFormHeroDrones>();
    if (!form || !form->heroDroneSelectorWidget->GetSceneObject().ActiveSelf()) return Close();
    form->heroDroneSelectorWidget->Hide();
}

// Rebuilds everything from Lua, for the first display as well as after changes. Without a form it
// does nothing, so a signal that comes too early or too late has no effect.
void HeroDronesTool::Refresh() {
    auto* form = GetForm<UIFormHeroDrones>();
    if (!form) return;
    const auto model =
        _luaHelper.CallFunction<HeroDronesModel>("zo.getHeroDronesModel", LuaHelper::Twice(ServerTimeSec()));
    // If Lua gives no model, an empty one takes its place, so that the window doesn't keep showing
    // outdated drones.
    _heroDronesViewModel->SetModel(model ? *model : HeroDronesModel());
    form->SetViewModel(_heroDronesViewModel);
    // The list was opened against the former model, so it is hidden whenever the drones are
    // rebuilt.
    form->heroDroneSelectorWidget->Hide();
}

// Changes to other map objects are ignored. Reacting to them would hide the list while the player
// is choosing from it.
void HeroDronesTool::OnApplyChanges(const ApplyChangesSignal& signal) {
    if (signal.Changes.HasChange("map", IntKey(_dronesLaboratory->ObjectId()))) Refresh();
}

void HeroDronesTool::OpenInfo(const HeroDroneWidgetModel& drone) {
    if (!drone.CanUpgrade) return ShowMessage(DialogStrings::EngineerComplexImpossibleUpgrade);
    AddChildTool(
        UnitInfoTool::Create(
            View(),
            {.UnitCode = drone.Code, .WithNext = true, .Laboratory = _dronesLaboratory, .ClassId = drone.ClassId}))
        .Forget();
}

void HeroDronesTool::OpenInstantUpgrade(const HeroDroneWidgetModel& drone) {
    AddChildTool(InstantUpgradeTool::Create(View(), {RunningResearch::InfoOf(*_dronesLaboratory), drone.ClassId,
                                                     drone.Level, _dronesLaboratory}))
        .Forget();
}

// The drone that is being upgraded in this laboratory can't get a new hero. That check returns
// before the assignment, so a refused drone doesn't replace the one selected before.
void HeroDronesTool::OpenSelector(RectTransform& anchor, int32_t droneClassId) {
    auto* form = GetForm<UIFormHeroDrones>();
    if (!form) return;
    if (RunningResearch::SubjectOf(_dronesLaboratory->ObjectId()).ClassId == droneClassId)
        return ShowMessage(L10N::GetLocalizedL10NInfo("drones_upgraded_now"));
    _selectedDrone = droneClassId;
    if (const auto model = _luaHelper.CallFunction<HeroDroneSelectorModel>("zo.getHeroDroneSelectorModel",
                                                                           LuaHelper::Twice(droneClassId)))
        form->heroDroneSelectorWidget->Show(anchor, *model);
}

// The order of the tests decides the case. With drone 12 selected, a hero who has 12 loses it, a
// hero with 0 gets 12 at once, and a hero who has 15 leads to the question whether 12 should
// replace 15.
void HeroDronesTool::OnHeroChosen(const SelectorElementModel& hero) {
    if (hero.ConnectedDrone == _selectedDrone) return Disconnect();
    if (hero.ConnectedDrone < 1) return Connect(hero.HeroId);
    // The text key is made from the class id, so drone 15 is looked up as "unit_15".
    const auto nameOf = [](int32_t drone) { return L10N::GetLocalizedL10NInfo(Format("unit_{0}", drone)); };
    const std::string question =
        FormatOrAsIs(FactoryStrings::DronesLaboratoryReplaceMsg, nameOf(hero.ConnectedDrone), nameOf(_selectedDrone));
    // The question and the drone are captured by value, because the box may be set up after this
    // method has returned.
    const auto setUp = [question, drone = _selectedDrone](UIFormMessageBox& box) {
        box.SetMessage(ButtonsSetup::YesNo, FactoryStrings::DronesLaboratoryReplaceTitle, question);
        box.SetupYesButtonText(DialogStrings::Yes);
        box.ShowSubject(SkinsHelper::GetCardIconId(drone));
    };
    // Just the hero is captured for the answer. Connect reads _selectedDrone when Yes is pressed,
    // so the selection must not change while the modal box is open.
    AddMessageBoxTool({.Modal = true,
                       .SetUp = setUp,
                       .Yes = Owned(this, [this, id = hero.HeroId](const UIEventArgs&) { Connect(id); })})
        .Forget();
}

void HeroDronesTool::Connect(int32_t heroId) {
    const MapObject& lab = *_dronesLaboratory;
    Send(*New<ConnectDroneToHeroAction>(_selectedDrone, heroId, lab.Code(), lab.State(), lab.ObjectId()));
}

// Names the drone but no hero, so it serves both the button in the list and a click on the hero
// who already has this drone.
void HeroDronesTool::Disconnect() {
    const MapObject& lab = *_dronesLaboratory;
    Send(*New<DisconnectDroneToHeroAction>(_selectedDrone, lab.Code(), lab.State(), lab.ObjectId()));
}

// A refused action changes nothing here: nothing is sent and the list stays open. After success
// the actions are sent at once and the window is rebuilt, which also hides the list. The action is
// needed only during the call, so callers may pass a temporary one.
void HeroDronesTool::Send(ActionBase& action) {
    if (!action.ExecuteAction()) return;
    View()->SendActions(/*notifyNow=*/true);
    Refresh();
}

} // namespace orvanta
