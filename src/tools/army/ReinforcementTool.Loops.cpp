/*
 * Carries out what the player confirms on the reinforcement form: ordering lost units, recharging,
 * and finishing production for spice. Handlers note the kind of work in _reinforceType and
 * _reinforceData, settle the price and then give a coroutine to RunLoop, which allows one at a
 * time. The coroutines work through the factories in slices, so that long lists do not block a
 * frame, and send the actions to the model. While one is running, closing the form and starting
 * further work are refused.
 */
#include "tools/army/ReinforcementTool.h"

#include "battle/ai/BuildingStates.h"
#include "battle/buildings/FactoryBuilderMapObject.h"
#include "battle/buildings/HeroplaceBuilderMapObject.h"
#include "battle/buildings/IncubatorMapObject.h"
#include "battle/buildings/ShipBuilderMapObject.h"
#include "battle/objects/MapObject.h"
#include "config/GlobalConstants.h"
#include "config/texts/DialogStrings.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/tasks/Time.h"
#include "engine/ui/layout/Layout.h"
#include "model/world/ResourceType.h"
#include "sync/commands/BuildingActions.h"
#include "sync/commands/DefenceActions.h"
#include "sync/commands/ProductionActions.h"
#include "sync/commands/ShopActions.h"
#include "tools/army/Factories.h"
#include "tools/chain/CommandOn.h"
#include "tools/chain/ToolForms.h"
#include "tools/dialogs/MessageBoxTool.h"
#include "tools/selection/SelectObjectTool.h"
#include "ui/dialogs/UIFormMessageBox.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/hud/UIFormWait.h"
#include "ui/widgets/ButtonsSetup.h"
#include "views/map/MapView.h"

namespace orvanta {

using GlobalConstants::DialogStrings;
using Tool = ReinforcementTool;
using enum ArmyManagementData::DataType;

// Gives an empty list for energy, larva and heroes, so loops over factories simply do nothing for
// them.
static FactoryList FactoriesFor(const MapView* view, ArmyManagementData::DataType type) {
    return type == army || type == zergsarmy ? FactoriesOf(view, /*zergBase=*/type == zergsarmy) : FactoryList();
}

// A press on close has no effect until the running loop has ended.
void ReinforcementTool::CloseHandler() {
    if (!ReinforceOrFinishProductionIsRunning()) Destroy(/*stopAllJobs=*/false);
}

// Every loop waits for a frame before it does anything, so it counts as running before its first command.
Task<> ReinforcementTool::RunLoop(Loop loop) {
    // A second request is dropped, not queued.
    if (ReinforceOrFinishProductionIsRunning()) co_return;
    // The task is stored as well as awaited, so that the handlers can see that work is in
    // progress.
    const Task<> task = _reinforceOrFinishProductionTask = (this->*loop)(_loop.Restart({ToolCancellationToken()}));
    co_await task.Quietly();
    if (As<MessageBoxTool>(ChildTool())) RemoveChildTool(/*stopAllJobs=*/false); // The progress has no button.
    UpdateForm();
}

// Called after each piece of work, and waits for the next frame only once half a frame's time is
// used up. At a target of 60 frames a second that is about 8 ms; shorter pieces follow one another
// in the same frame.
Task<> ReinforcementTool::EndSlice(Slices& slices, CancellationToken token) {
    if (Time::Real() - slices.Start <= GlobalConstants::TargetFrameTime() / 2) co_return;
    // Counts only the slices that ran over. The old value is compared, so with a limit of 3 a
    // count of 3 shows nothing and a count of 4 brings up the progress box.
    if (slices.Count++ > FRAMES_BEFORE_SHOWING_MSGBOX) {
        // The texts are captured by copy, so the set-up does not depend on the loop's own Slices.
        const auto setUp = [slices](UIFormMessageBox& box) {
            box.SetMessage(ButtonsSetup::NoButtons, slices.Title, slices.Message);
        };
        AddMessageBoxTool({.Modal = true, .SetUp = setUp}).Forget();
    }
    co_await Frame::Next(token);
    // Measured after the wait, so the time spent waiting does not count against the next slice.
    slices.Start = Time::Real();
}

// ---- Reinforcing

void ReinforcementTool::ReinforceHandler(DataType type) {
    const auto section = _armyManagementData ? _armyManagementData->Find<ArmyOrEnergyData>(type) : nullptr;
    if (ReinforceOrFinishProductionIsRunning() || !section) return;
    // Keeps its own record for the steps that follow, which may pass through a purchase prompt.
    _reinforceData = section->ReinforceData;
    _reinforceType = type;
    ReinforceConfirmationHandler();
}

// Expects _reinforceData to be set. If it names a factory, only that one is reinforced and the
// tool closes afterwards; otherwise everything of the chosen type is handled and the tool stays
// open.
void ReinforcementTool::ReinforceConfirmationHandler() {
    if (ReinforceOrFinishProductionIsRunning()) return;
    if (_reinforceData->Factory)
        ExecuteReinforceForOneFactory();
    else
        ExecuteReinforceAll();
}

void ReinforcementTool::ExecuteReinforceForOneFactory() {
    RemoveChildTool(/*stopAllJobs=*/false);
    ExecuteReinforceWithAllCostsCheck({this, &Tool::ReinforceCallbackOneFactory});
}

void ReinforcementTool::ExecuteReinforceAll() {
    RemoveChildTool(/*stopAllJobs=*/false);
    ExecuteReinforceWithAllCostsCheck({this, &Tool::ReinforceCallbackAll});
}

// Runs the callback only when every price has passed. The first shortage ends the pass, and the
// purchase it offers starts a new one from the beginning.
void ReinforcementTool::ExecuteReinforceWithAllCostsCheck(const Callback<void()>& callback) {
    for (const auto& [resource, cost] : _reinforceData->ReinforceCost)
        if (!ExecuteReinforceWithCostCheck(resource, cost->Value, callback)) return;
    callback();
}

// It offers what lacks of the resource, and after the purchase all prices are looked at again.
bool ReinforcementTool::ExecuteReinforceWithCostCheck(ResourceType resource, int32_t cost,
                                                      const Callback<void()>& callback) {
    using enum ResourceType;
    // With a cost of 500 and 320 in hand, 180 are missing and are offered for spice.
    const int32_t missing = cost - CostValueType::GetUserResourceCount(resource);
    // Only these three resources are offered for purchase; another kind passes here even when it
    // is short.
    if (missing <= 0 || (resource != minerals && resource != uranium && resource != gold_ore)) return true;
    // The callback is captured by value, because the reference may no longer be valid when the
    // purchase is done.
    const auto again = [this, callback](const Value&) {
        // The purchase is sent before prices are compared again, so that it counts. Sending may
        // close the tool, hence the test below.
        View()->SendActions(/*notifyNow=*/true);
        if (!IsDestroying()) ExecuteReinforceWithAllCostsCheck(callback);
    };
    ExecuteBuyResourceAmountWithPrompt(New<BuyResourceForSpiceAction>(resource, missing), {.Done = Owned(this, again)});
    // Tells the caller to stop; from here only a completed purchase carries on.
    return false;
}

void ReinforcementTool::ReinforceCallbackOneFactory() {
    RunLoop(&Tool::ReinforceOneRoutineAsync).Forget();
}

void ReinforcementTool::ReinforceCallbackAll() {
    RunLoop(&Tool::ReinforceAllItemsAsync).Forget();
}

Task<> ReinforcementTool::ReinforceOneRoutineAsync(CancellationToken token) {
    co_await Frame::Next(token);
    // Waiting actions are sent and given a frame, so that the factory is judged by its new state.
    View()->SendActions(/*notifyNow=*/true);
    co_await Frame::Next(token);
    // The factory may have disappeared since the data was made, so it is locked and checked again;
    // if it fails, nothing is ordered.
    if (const auto factory = _reinforceData->Factory.Lock(); factory && CanBeReinforced(*factory))
        ExecuteReinforceForFactory(*factory);
    co_await Frame::Next(token);
    Destroy(/*stopAllJobs=*/false);
}

Task<> ReinforcementTool::ReinforceAllItemsAsync(CancellationToken token) {
    co_await Frame::Next(token);
    Slices slices{DialogStrings::ReinforceTitle, DialogStrings::ProcessReinforce, Time::Real()};
    const bool recharges = _reinforceData->Energy || _reinforceData->Larva;
    // A recharge of energy or larva passes over the factories altogether.
    for (const auto& factory : recharges ? FactoryList() : FactoriesFor(View(), _reinforceType)) {
        if (!CanBeReinforced(*factory)) continue;
        ExecuteReinforceForFactory(*factory);
        // The pause comes between factories, so all orders of one factory run without a break.
        co_await EndSlice(slices, token);
    }
    if (_reinforceData->Larva) Recharge(View()->Incubator.get());
    if (_reinforceData->Energy) Recharge(View()->Ship.get());
    co_await Frame::Next(token);
    // Sends what is still waiting, such as a recharge, which is not sent where it is executed.
    View()->SendActions(/*notifyNow=*/true);
    co_await Frame::Next(token);
}

// Gives one order for each missing unit: 3 of one class and 1 of another make 4 orders. A failed
// order shows its message and the loop goes on with the next.
void ReinforcementTool::ExecuteReinforceForFactory(FactoryBuilderMapObject& factory) {
    for (const auto& [unitClass, count] : factory.GetReinforce()) {
        for (int32_t i = 0; i < count; ++i) {
            ExecuteAction(CommandOn<OrderAction>(factory, unitClass), /*showMessage=*/true);
            View()->SendActions(/*notifyNow=*/true); // The next order needs the factory's new state.
        }
    }
}

void ReinforcementTool::Recharge(MapObject* source) {
    // A missing building is passed over, and so is one that is still in the building state.
    if (source && !source->RealStateIs<BuildingProcessState>())
        ExecuteAction(CommandOn<RechargeAllAction>(*source), /*showMessage=*/true);
}

// Works only under a SelectObjectTool. The order form is opened whether or not the reset succeeds;
// the actions are sent only if it does.
void ReinforcementTool::ChangeUnitsHandler() {
    const Ref<SelectObjectTool> selection = dynamic_cast<SelectObjectTool*>(ParentTool());
    if (!selection) return;
    if (CommandOn<ResetFactoryReinforceAction>(*selection->SelectedObject())->ExecuteAction())
        View()->SendActions(/*notifyNow=*/true);
    selection->OpenOrder();
}

// ---- Finishing for spice

std::optional<int32_t> ReinforcementTool::SpiceToFinish(DataType type) {
    // Types that cannot be finished for spice, such as squad, give no value. That differs from a
    // price of 0, which still counts as an offer.
    switch (type) {
    case army:
    case zergsarmy:
        return GetSpiceForFinishUnitsProduction(/*zergBase=*/type == zergsarmy);
    case energy:
        return GetSpiceForFinishEnergyRecharging();
    case heroes:
        return GetSpiceForFinishHeroesProduction();
    case larva:
        return GetSpiceForFinishLarvaRecharging();
    default:
        return {};
    }
}

void ReinforcementTool::FinishNowHandler(DataType type) {
    if (ReinforceOrFinishProductionIsRunning()) return;
    _reinforceType = type;
    // The price is worked out again at the press, since the one on the form may have aged while
    // production went on.
    if (const std::optional<int32_t> spice = SpiceToFinish(type))
        ExecuteFinishProductionWithCostCheck(New<CostValueType>(*spice, ResourceType::spice));
}

void ReinforcementTool::ExecuteFinishProductionWithCostCheck(Ref<CostValueType> price) {
    if (price->Enough())
        ShowFinishNowMessageBox(price);
    else
        ShowBuySpiceDialog(*price);
}

// The loop starts from the Yes button while the box is still open, so _messageBoxFormShown tells
// it when the box has gone.
void ReinforcementTool::ShowFinishNowMessageBox(Ref<CostValueType> price) {
    const auto setUp = [this, price](UIFormMessageBox& box) {
        // Set when the box is set up and cleared by Destroyed, whichever way the box is closed.
        _messageBoxFormShown = true;
        box.SetMessage(ButtonsSetup::YesClose, DialogStrings::FinishNowQuestion, DialogStrings::AreYouSure);
        box.SetupYesButtonCost(price, /*iconFromRight=*/true, TextAnchor::MiddleCenter,
                               /*checkEnoughResourcesFontStyle=*/true);
    };
    AddMessageBoxTool(
        {.Modal = true,
         .SetUp = Owned(this, setUp),
         .Yes =
             Owned(this, [this](const UIEventArgs&) { RunLoop(&Tool::FinishProductionNowAllRoutineAsync).Forget(); }),
         .Destroyed = Owned(this, [this](const UIEventArgs&) { _messageBoxFormShown = false; })})
        .Forget();
}

Task<> ReinforcementTool::FinishProductionNowAllRoutineAsync(CancellationToken token) {
    // The wait form must not appear until the question is gone.
    co_await Frame::Until([this] { return !_messageBoxFormShown; }, token);
    co_await Frame::Next(token);
    ShowUIForm<UIFormWait>("TopCanvas");
    co_await FinishEverything(token).Quietly();
    // Hidden only after FinishEverything has ended, so the wait form covers all its frames.
    SetupUIForm<UIFormWait>([this](UIFormWait&) { HideUIForm<UIFormWait>(); });
}

// Handles just the kind in _reinforceType: for the other kinds the lists are empty and source
// stays null.
Task<> ReinforcementTool::FinishEverything(CancellationToken token) {
    co_await Frame::Next(token);
    Slices slices{DialogStrings::FinishProduction, DialogStrings::ProcessFinishProduction, Time::Real()};
    // Only a command that succeeded is followed by a possible pause; a factory with nothing to
    // finish costs no frame.
    for (const auto& factory : FactoriesFor(View(), _reinforceType))
        if (CommandOn<FinishProductionNow>(*factory)->ExecuteAction()) co_await EndSlice(slices, token);
    for (const Ref<MapObject>& obj : _reinforceType == heroes ? View()->Heroplaces : MapObjectList()) {
        const auto place = As<HeroplaceBuilderMapObject>(obj);
        // Places where no hero is regenerating are left alone.
        if (place && place->IsRegen() && CommandOn<FinishNowAction>(*place)->ExecuteAction())
            co_await EndSlice(slices, token);
    }
    const MapObject* source = nullptr;
    if (_reinforceType == energy) source = View()->Ship.get();
    if (_reinforceType == larva) source = View()->Incubator.get();
    // The ship or the incubator is finished only while it is working, so a recharge that ended in
    // the meantime is not finished again.
    if (source && source->RealStateIs<WorkingProcessState>()) CommandOn<FinishNowAction>(*source)->RealRun();
    co_await Frame::Next(token);
    // Nothing is sent inside the loops above; the finished work goes out together here.
    View()->SendActions(/*notifyNow=*/true);
    co_await Frame::Next(token);
}

// Finishes a single hero with a prompt and without a loop. The place must not be null, and the
// form is updated once the command is done.
void ReinforcementTool::HeroFinishNowHandler(MapObject* heroplace) {
    ExecuteFinishNowWithPrompt(CommandOn<FinishNowAction>(*heroplace),
                               {.Done = Owned(this, [this](const Value&) { UpdateForm(); })});
}

} // namespace orvanta
