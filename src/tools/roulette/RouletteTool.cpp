/*
 * Runs the roulette window from the click on spin to the opening of the won boxes. A spin has two
 * halves: Spin asks the helper for a preview that decides where the wheel stops, and only
 * TakePrize, once the wheel has stopped or the player has left, really executes it. Between them
 * _turn records the prize that is still owed. The view model's busy flag blocks clicks and
 * refreshes during that time, and UpdateRoulette clears it and loads a fresh model at the end.
 * Boxes that can no longer be opened here go as a notification to the root tool.
 */
#include "tools/roulette/RouletteTool.h"

#include "app/managers/MessagesManager.h"
#include "app/root/AppGlobalState.h"
#include "app/signals/BaseSignals.h"
#include "app/signals/EconomySignals.h"
#include "config/texts/DialogStrings.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/SignalBus.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Strings.h"
#include "engine/draw/Camera.h"
#include "engine/ui/RectTransform.h"
#include "features/roulette/RouletteV2Helper.h"
#include "localisation/L10N.h"
#include "model/world/ChangeValue.h"
#include "tools/chain/INotification.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Wiring.h"
#include "tools/dialogs/MessageBoxTool.h"
#include "tools/shop/AdsHelper.h"
#include "ui/controls/UITrigger.h"
#include "ui/dialogs/UIFormBubblePopup.h"
#include "ui/dialogs/UIFormMessageBox.h"
#include "ui/roulette/RouletteViewModel.h"
#include "ui/widgets/UIPopupInfoTextWidget.h"
#include "views/map/MapView.h"
#include "visuals/camera/UICamera.h"

namespace orvanta {

using Tool = RouletteTool;
using Texts = GlobalConstants::DialogStrings;

static constexpr std::string_view tag = "RouletteTool";

Ref<Tool> RouletteTool::Create(MapView* view, int32_t rouletteCode) {
    return FactorySlot<Tool>().Create(view, rouletteCode);
}

// The view model gets the tool's cancellation token, so its work ends with the tool.
RouletteTool::RouletteTool(MapView* view, int32_t rouletteCode, RouletteV2Helper& rouletteHelper, AdsHelper& adsHelper)
    : ToolBase(view)
    , _code(rouletteCode)
    , _rouletteHelper(rouletteHelper)
    , _adsHelper(adsHelper)
    , _viewModel(New<RouletteViewModel>(ToolCancellationToken())) {}

RouletteTool::~RouletteTool() = default;

void RouletteTool::Listen(bool listen) {
    const Wiring wire(this, listen);
    // The view model's events are static and belong to no single instance, so they have to be
    // detached when the tool goes, like the signals below.
    wire(RouletteViewModel::OnCloseEvent, &Tool::OnClose);
    wire(RouletteViewModel::OnSpinEvent, &Tool::OnSpin);
    wire(RouletteViewModel::OnAdsSpinEvent, &Tool::OnAdsSpin);
    wire(_adsHelper.OnAdsAvailableEvent, &Tool::OnAdsAvailableEventHandler);
    wire(RouletteViewModel::OnResetRewardsEvent, &Tool::OnResetRewards);
    wire(RouletteViewModel::OnRouletteInitializedEvent, &Tool::OnRouletteInitialized);
    wire(RouletteViewModel::OnRouletteInfoEvent, &Tool::OnRouletteInfoClicked);
    wire(OfferRewardWidgetViewModel::RewardClicked, &Tool::OnRewardInfoClicked);
    SignalBus& bus = *Holder::Signals;
    wire.Signal<RouletteLifeTimeElapsedSignal>(bus, &Tool::OnRouletteLifeTimeElapsedSignalHandler);
    wire.Signal<ResourcesChangedSignal>(bus, &Tool::OnResourcesChangedSignalHandler);
    wire.Signal<RouletteRewardsResetSignal>(bus, &Tool::OnRouletteRewardsResetSignalHandler);
    wire.Signal<UpgradeFinishedSignal>(bus, &Tool::OnUpgradeFinished);
}

// ---- The window

void RouletteTool::AddAllForms() {
    ShowFormModal<UIFormRoulette>([this](UIFormRoulette& form) { FormRouletteInit(form); });
    // Registered along with the window because ShowInfo later writes into this bubble.
    RegisterProxy<UIFormBubblePopup>()->Show("TopCanvas");
}

void RouletteTool::FormRouletteInit(UIFormRoulette& form) {
    Subscribe(form.FormOpenedEvent, &Tool::OnFormOpenedEventHandler);
    const Ref<RouletteModel> model = _rouletteHelper.GetRouletteModel(_code);
    // Without a model there is nothing to show, so the tool closes before the form gets a view
    // model.
    if (!model) return Destroy(false);
    _viewModel->SetModel(model);
    // Sets the starting state by hand; later changes come in through the event.
    OnAdsAvailableEventHandler(_adsHelper.AdIsReady());
    form.SetViewModel(_viewModel);
}

void RouletteTool::OnFormOpenedEventHandler() {
    // ShowRoulette returns false if it could not show the wheel yet. The flag then makes
    // OnRouletteInitialized try again.
    _needShowRoulette = !_viewModel->ShowRoulette();
    _rouletteHelper.SetRouletteWasSeen(_code);
}

void RouletteTool::OnRouletteInitialized() {
    _viewModel->ResetRoulette();
    // The exchange clears the flag, so the delayed showing happens once and not at each later
    // initialisation.
    if (std::exchange(_needShowRoulette, false)) _viewModel->ShowRoulette();
}

// What changes while the wheel turns is shown afterwards: a refresh would stop it.
void RouletteTool::UpdateRoulette(bool resetIsBusy) {
    // Callers that end a turn pass true, outside events pass false. A reset signal that comes
    // during a spin is dropped here, but not lost: the refresh at the end of the turn fetches the
    // current model.
    if (IsDestroying() || (_viewModel->IsBusy() && !resetIsBusy)) return;
    _viewModel->SetIsBusy(false);
    const Ref<RouletteModel> model = _rouletteHelper.GetRouletteModel(_code);
    if (!model) return Destroy(false);
    _viewModel->SetModel(model);
    _viewModel->ResetRoulette();
}

// ---- Spins

void RouletteTool::OnSpin() {
    // CheckRouletteSpin decides whether the spin may go ahead, and the wheel starts only from its
    // callback.
    if (!_viewModel->IsBusy())
        _rouletteHelper.CheckRouletteSpin(*this, _code, Owned(this, [this] { Spin(/*useAds=*/false); }));
}

void RouletteTool::OnAdsAvailableEventHandler(bool available) {
    _viewModel->AdsIsAvailable.SetValue(available);
}

void RouletteTool::OnAdsSpin() {
    if (_viewModel->IsBusy()) return;
    if (!_adsHelper.AdIsReady()) return ShowMessage(Texts::AdsNotAvailable.Text());
    // Keeps a second spin from starting while the ad runs. It is cleared again on any result,
    // before Spin sets it for the turn itself.
    _viewModel->SetIsBusy(true);
    // The Ref keeps the tool alive until the ad reports back, by which time the window may have
    // been closed.
    _adsHelper.ShowAd([self = Ref(this)](AdsHelper::Result result) {
        if (self->IsDestroying()) return;
        self->_viewModel->SetIsBusy(false);
        if (result == AdsHelper::Result::Success) return self->Spin(/*useAds=*/true);
        zoLog::Debug(tag, Format("OnAdsSpin -> _adsHelper.ShowAd -> res: {0}", static_cast<int32_t>(result)));
    });
}

void RouletteTool::Spin(bool useAds) {
    // Only a preview: it names the winning key so that the wheel can stop there. Both error exits
    // below come before the busy flag is set, so the window stays usable after them.
    const RouletteSpinResult spin = _rouletteHelper.RouletteSpinPreview(_code, useAds);
    if (const std::string error = spin.Error.Text(); !error.empty())
        return zoLog::Error(tag, "OnSpin ->, error: " + error);
    if (spin.Result.RewardKey.empty()) return zoLog::Error(tag, "OnSpin -> string.IsNullOrEmpty(key)");
    _viewModel->SetIsBusy(true);
    // Spins paid for with an ad are not recorded here. The record has to come before the
    // notification is refreshed, which could otherwise show the old state.
    if (!useAds) _rouletteHelper.SetRouletteWasSpin(_code);
    _viewModel->RefreshSpinButtonNotification();
    const auto& slots = _viewModel->Model->Rewards;
    const auto won = std::ranges::find(slots, spin.Result.RewardKey, [](const auto& slot) { return slot->Key; });
    const auto stopped = [this, useAds](int32_t, RouletteSlotWidget* slot) { ClaimReward(slot, useAds); };
    // If the wheel does not start, no turn is recorded, nothing is taken and the window is free
    // again.
    if (!_viewModel->StartSpin(spin.Result.RewardKey, Owned(this, stopped))) return _viewModel->SetIsBusy(false);
    // From here on a prize is owed. The result of BeginTurn lives in _turn and is released with
    // it.
    _turn = {(*won)->Widget, useAds, _rouletteHelper.BeginTurn()};
}

std::optional<Changes> RouletteTool::TakePrize(const OfferRewardWidgetModel& prize, bool useAds) {
    // Executes the spin for real; an empty result means that it was refused.
    std::optional<Changes> changes = _rouletteHelper.RouletteSpin(_code, useAds);
    if (!changes)
        ShowMessage(Label{.Key = "roulette_spin_error"}.Text(), MessageDetailsType::Critical);
    else if (!prize.BoxReward)
        ShowMessage(L10N::Format("roulette_won", {prize.GetRewardInfo(), prize.GetCountText()}));
    return changes;
}

void RouletteTool::ClaimReward(RouletteSlotWidget* claimedSlot, bool useAds) {
    // Keeps the tool alive through the messages below and, captured by the animation's callback,
    // until that has run.
    const Ref self(this);
    if (Holder::AppGlobalState->Quitting) return; // The wheel has stopped because everything ends.
    // Cleared before the prize is taken, or a Destroy during the claim would find the turn still
    // open and take it a second time.
    _turn.reset();
    const Ref<RouletteRewardViewModel> won = claimedSlot ? claimedSlot->Reward() : nullptr;
    if (!won || IsDestroying()) return UpdateRoulette(/*resetIsBusy=*/true);
    const std::optional<Changes> changes = TakePrize(*won->Model, useAds);
    if (!changes) return UpdateRoulette(/*resetIsBusy=*/true);
    const UniversalBoxHelper::Boxes boxes = UniversalBoxHelper::GetBoxes(*changes);
    _viewModel->ShowClaimRewardAnimation(claimedSlot, [self, boxes, won] {
        // The prize has already been booked, so if the window closed during the animation only the
        // opening of the boxes is put off.
        if (self->IsDestroying()) return self->OpenLater(boxes);
        if (boxes.Count() == 0) return self->UpdateRoulette(/*resetIsBusy=*/true);
        // Tells OpenBoxes how many boxes belong to the slot; a prize that is not a box counts 0,
        // so all its boxes are bonus boxes.
        self->OpenBoxes(boxes, won->IsBox() ? won->GetCountValue() : 0).Forget();
    });
}

// The slot's own boxes appear where they are opened, bonus boxes come from their corner of the window.
Task<> RouletteTool::OpenBoxes(UniversalBoxHelper::Boxes boxes, int32_t boxesOfSlot) {
    const CancellationToken token = ToolCancellationToken();
    std::optional<Vector3> corner;
    // Worked out once, before the boxes open. Without a form or marker it stays empty, and no box
    // gets a special starting point.
    if (const auto* form = GetForm<UIFormRoulette>(); form && form->BoxesMarker)
        corner = Holder::UICamera->CameraComponent->WorldToScreen(form->BoxesMarker->Position());
    const auto startOf = [boxesOfSlot, corner](int32_t opened) {
        // With two boxes in the slot and three in all, opened 0 and 1 give no position and opened
        // 2 gives the corner.
        return opened >= boxesOfSlot ? corner : std::nullopt;
    };
    co_await Holder::UniversalBoxHelper->OpenBoxes(*this, std::move(boxes), token, /*startDelay=*/0.4f, startOf);
    // The wait may outlast the window, and a cancelled token means that there is no wheel left to
    // refresh.
    if (!token.IsCancelled()) UpdateRoulette(/*resetIsBusy=*/true);
}

// ---- Resets, and the end

namespace {

class WonBoxesNotification : public INotification { // opens what was won in a roulette that the player has left
public:
    explicit WonBoxesNotification(UniversalBoxHelper::Boxes boxes) : _boxes(std::move(boxes)) {}
    // Won boxes wait for no condition of their own.
    bool CanShow() override { return true; }
    Task<> Show(Ref<ToolBase> parentTool, CancellationToken token) override {
        // Opens over the tool that shows the notification, as the roulette is gone; hence also no
        // delay and no starting corner.
        co_await Holder::UniversalBoxHelper->OpenBoxes(*parentTool, _boxes, token, /*startDelay=*/0, {});
    }

private:
    const UniversalBoxHelper::Boxes _boxes;
};

} // namespace

void RouletteTool::OpenLater(UniversalBoxHelper::Boxes boxes) {
    // Placed on the root of the tool chain, which can outlive this tool. An empty win leaves no
    // notification.
    if (boxes.Count() > 0) GetFirstParentOrYourSelf()->SetNextNotification(New<WonBoxesNotification>(std::move(boxes)));
}

// Who leaves while the wheel turns gets his prize at once.
void RouletteTool::Destroy(bool stopAllJobs) {
    // Looked up before the teardown, which may cut this tool off from its parents.
    const Ref root = GetFirstParentOrYourSelf();
    // Emptying the member means that a repeated Destroy, or a wheel that stops late, finds no open
    // turn. The local copy holds the turn until the prize is taken.
    const std::optional<Turn> turn = std::exchange(_turn, {});
    ToolBase::Destroy(stopAllJobs);
    // If the root is closing as well, no tool is left to show the boxes, and the spin is not
    // executed.
    if (!turn || !IsDestroying() || root->IsDestroying()) return;
    if (const auto changes = TakePrize(*turn->Prize, turn->UseAds)) OpenLater(UniversalBoxHelper::GetBoxes(*changes));
}

void RouletteTool::OnResetRewards() {
    if (_viewModel->IsBusy()) return;
    // The refresh runs from the callback, after the helper's checks and the reset itself.
    _rouletteHelper.ResetRouletteRewards(*this, _code, Owned(this, [this] { UpdateRoulette(/*resetIsBusy=*/true); }),
                                         /*withChecks=*/true);
}

void RouletteTool::OnRouletteRewardsResetSignalHandler(const RouletteRewardsResetSignal& signal) {
    // The signal covers several things under text keys; roulette 7 is found as "roulette|7". An
    // entry of 0 does not count as a reset.
    const auto reset = signal.ResetAt.find("roulette|" + std::to_string(_code));
    if (reset != signal.ResetAt.end() && reset->second > 0) UpdateRoulette(/*resetIsBusy=*/false);
}

void RouletteTool::OnRouletteLifeTimeElapsedSignalHandler(const RouletteLifeTimeElapsedSignal& signal) {
    // Ignores other roulettes, a tool that is closing and a roulette that the helper still reports
    // as open.
    if (signal.RouletteCode() != _code || IsDestroying() || !View() || _rouletteHelper.IsOpen(_code)) return;
    const auto tell = [](UIFormMessageBox& form) {
        form.SetMessage(ButtonsSetup::Yes, Texts::RouletteTitle.Text(), Texts::RouletteTimeIsOver.Text());
    };
    const auto close = [self = Ref(this)](const UIEventArgs&) {
        // The player may close the window himself while the message is up, so the tool is checked
        // again when the box goes.
        if (!self->IsDestroying()) self->Destroy(false);
    };
    // The box hangs on the root and not on this tool, which is closed only after the box has gone.
    GetFirstParentOrYourSelf()->AddMessageBoxTool({.Modal = true, .SetUp = tell, .Destroyed = close}).Forget();
}

// ---- What things are

void RouletteTool::OnRouletteInfoClicked(const std::string& info, UITrigger* target) {
    ShowInfo(info, target, 0.8f);
}

void RouletteTool::OnRewardInfoClicked(const Ref<OfferRewardWidgetModel>& reward, UITrigger* target) {
    // No info opens during a spin or over a child tool, such as a box info that is already
    // showing.
    if (_viewModel->IsBusy() || ChildTool()) return;
    if (reward->BoxReward)
        Holder::UniversalBoxHelper->OpenUniversalBoxInfo(*this, reward->BoxReward->BoxId).Forget();
    else
        ShowInfo(reward->GetRewardInfo(), target, {});
}

void RouletteTool::ShowInfo(const std::string& info, UITrigger* target, std::optional<float> pivot) {
    auto* bubble = GetForm<UIFormBubblePopup>();
    if (!bubble || !target) return;
    // The length is captured by value because the bubble calls fit with its own widget, perhaps
    // after this method has returned.
    const auto fit = [length = Strings::Units(info).size()](UIPopupInfoTextWidget* widget) {
        if (!widget) return;
        widget->SetWordWrap(true);
        // Three sizes: up to SingleLineTextMinLength the text sets its own width, below
        // WideMinLength it gets the default width, and from exactly WideMinLength on the wide one.
        if (length <= SingleLineTextMinLength) return widget->AlignByCenterRemovePreferredWidth();
        widget->AlignByCenter();
        widget->SetPreferredWidth(length < WideMinLength ? PopupDefaultWidth : PopupWideWidth);
    };
    bubble->Show(info, &target->Rectangle(), {.SetupCallback = fit, .Pivot = pivot});
}

} // namespace orvanta
