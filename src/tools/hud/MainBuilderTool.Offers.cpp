/*
 * Keeps the buttons for offers, the pass, the micro passes and the roulettes in step with their
 * helpers, and opens the windows behind them. A refresh asks a helper for a new model, puts it
 * into a view model and gives that to the form; clicks on the passes come back through the view
 * model's OnClickEvent. The buttons depend on each other's places: refreshing the pass button
 * moves the inbox and chat buttons, and the player's panel sets the offset for micro passes and
 * roulettes. Work that has to wait runs in coroutines that end quietly once their token is
 * cancelled.
 */
#include "tools/hud/MainBuilderTool.h"

#include "app/managers/BlurScreenManager.h"
#include "app/root/AppViews.h"
#include "app/signals/EconomySignals.h"
#include "app/signals/PassSignals.h"
#include "config/ConfigConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "engine/base/tasks/Frame.h"
#include "features/micropass/MicroPassHelper.h"
#include "features/offers/OfferState.h"
#include "features/offers/OffersHelper.h"
#include "features/pass/OrvantaPassHelper.h"
#include "features/pass/OrvantaPassLuaHelper.h"
#include "features/roulette/RouletteV2Helper.h"
#include "model/world/LibModel.h"
#include "tools/chain/ToolForms.h"
#include "tools/notifications/OrvantaPassProgressNotification.h"
#include "tools/offers/OfferClaimedRewardsTool.h"
#include "tools/offers/OffersTool.h"
#include "tools/pass/GotPassTokenGiftTool.h"
#include "tools/roulette/RouletteTool.h"
#include "ui/hud/HudButtons.h"
#include "ui/hud/UIFormPlayer.h"
#include "ui/hud/UIFormResources.h"
#include "ui/micropass/MicroPassesButtonsViewModel.h"
#include "ui/micropass/UIFormMicroPassButton.h"
#include "ui/mvvm/ViewModelHolderBase.h"
#include "ui/offers/OffersButtonViewModel.h"
#include "ui/pass/OrvantaPassButtonViewModel.h"
#include "ui/pass/OrvantaPassPromoDataViewModel.h"
#include "ui/roulette/RouletteButtonViewModel.h"
#include "ui/roulette/UIFormRouletteButtons.h"
#include "ui/roulette/UIFormRouletteButtonsViewModel.h"
#include "views/base/HomeMapView.h"

namespace orvanta {

// ---- Offers

void MainBuilderTool::UpdateOffersButton() {
    if (auto* form = GetForm<UIFormResources>()) form->UpdateOffersButton(_offersHelper->GetOffersButtonModel());
}

void MainBuilderTool::OffersButtonClicked() {
    Open(OffersTool::Create(View()));
}

// The button follows every change of state, while the window with the rewards opens for a purchase
// alone.
void MainBuilderTool::OnFirstOfferChangedHandler(const OffersChangedSignal& signal) {
    UpdateOffersButton();
    if (signal.State == OfferState::Bought) OpenAbove(OfferClaimedRewardsTool::Create(View(), signal.PackId));
}

void MainBuilderTool::TryStartOffers() {
    _offersHelper->TryStartOffers();
}

// ---- The pass

bool MainBuilderTool::ShouldShowOrvantaPassButton() {
    // Both limits are inclusive: season 1 is enough, and with a minimum level of 4 a command
    // center of level 4 passes. A season id of 0 or less hides the button at any level.
    return OrvantaPassHelper::GetSeasonId() >= 1 &&
           _libModel->GetCommandCenterLevel() >= ConfigConstants::orvanta_pass_button_min_cc_level;
}

// The click event lives in the shared view model and not in the form, which is why the form has no
// name here. The refresh runs even when there is no view model to subscribe to.
void MainBuilderTool::SetupFormOrvantaPassButton(UIFormOrvantaPassButton&) {
    if (const auto button = OrvantaPassHelper::PassButtonViewModel())
        Subscribe(button->OnClickEvent, &MainBuilderTool::OnOrvantaPassBubbleClickedEventHandler);
    RefreshOrvantaPassButton();
}

void MainBuilderTool::RefreshOrvantaPassButton() {
    SetupUIForm<UIFormOrvantaPassButton>([this](UIFormOrvantaPassButton&) {
        UpdateOrvantaPassButton();
        ControlInboxAndChatButtonsPosition();
    });
}

// Does nothing until the form, the model and the view model are all there, so it can be called at
// any time.
void MainBuilderTool::UpdateOrvantaPassButton() {
    auto* form = GetForm<UIFormOrvantaPassButton>();
    if (!form) return;
    const Ref<OrvantaPassButtonModel> model = Holder::OrvantaPassLuaHelper->GetOrvantaPassButtonData();
    const Ref<OrvantaPassButtonViewModel> button = OrvantaPassHelper::PassButtonViewModel();
    if (!model || !button) return;

    // New stars fly to the button, which keeps its old model until they arrive.
    const int32_t stars = button->Model ? model->StarsTotal - button->Model->StarsTotal : 0;
    // Going from 120 stars to 135 gives 15, so the old model stays and the notification below
    // carries the new one. The first model gives 0, and a total that falls, say from 135 to 0,
    // gives a negative number; in both cases the new model is set at once.
    if (stars <= 0) button->SetModel(model);
    form->SetViewModel(button);
    if (stars > 0)
        SetLastNotification(
            New<OrvantaPassProgressNotification>(model, stars, form->GetStarsReceivedEffectTargetPosition()));

    const Ref<OrvantaPassPromoData> promo = OrvantaPassHelper::GetOrvantaPassPromoData();
    // A promo is shown once for this tool: the first time exchange returns false and the code goes
    // on, the next time it returns true and the code stops here. Data without a promo
    // short-circuits past the flag and is set each time, without using up that one showing.
    if (!promo || (promo->HasPromo() && std::exchange(_passPromoShown, true))) return;
    const auto bubble = New<OrvantaPassPromoDataViewModel>();
    bubble->SetModel(promo);
    button->SetPromo(bubble);
}

Task<> MainBuilderTool::UpdateOrvantaPassButtonCounters(CancellationToken cancellationToken, int32_t waitTime) {
    // The wait is in milliseconds, and the cast has to come before the division: 1500 gives 1.5
    // seconds, where whole numbers would give 1. After a cancelled wait the button is not touched.
    if (co_await Frame::Delay(float(waitTime) / 1000, TimeKind::Game, cancellationToken).Quietly()) co_return;
    UpdateOrvantaPassButton();
}

void MainBuilderTool::ShowOrvantaPassButton() {
    // Without a proxy the form was not added yet, perhaps because its condition failed at the
    // start. AddForm tests the condition again and runs the setup, so the refresh and the showing
    // below are for a form that is already registered.
    if (!GetFormProxy<UIFormOrvantaPassButton>()) return AddForm("UIFormOrvantaPassButton");
    RefreshOrvantaPassButton();
    ShowUIForm<UIFormOrvantaPassButton>("MainCanvas");
}

void MainBuilderTool::ShowOrvantaPassButtonAfterUnlock() {
    if (!ShouldShowOrvantaPassButton()) return;
    ControlInboxAndChatButtonsPosition();
    ShowOrvantaPassButton();
}

void MainBuilderTool::OnSeasonPassStartedHandler() {
    if (ShouldShowOrvantaPassButton()) ShowOrvantaPassButton();
}

void MainBuilderTool::OnOrvantaPassTokensReceivedHandler(const OrvantaPassTokensReceivedSignal& signal) {
    // Nobody waits for the task. It takes the tool's own token, which is what ends it if the tool
    // goes first.
    ShowGotPassTokenFormAsync(signal.TokensCount).Forget();
}

// Not while a blurred or loading screen hides the base.
Task<> MainBuilderTool::ShowGotPassTokenFormAsync(int32_t tokensCount) {
    const CancellationToken token = ToolCancellationToken();
    if (co_await Frame::Until(&BlurScreenManager::IsBlurScreenOrPreloaderNotActive, token).Quietly()) co_return;
    // One more frame passes after the screen has cleared, and the token is tested again after this
    // wait as well.
    if (co_await Frame::Skip(1, token).Quietly()) co_return;
    // The amount comes from the signal, but the total is read after the waits, so it includes
    // tokens that arrived in the meantime.
    const GotPassTokenGiftTool::InputData bought{.BoughtTokensAmount = tokensCount,
                                                 .TotalBoughtTokensAmount = OrvantaPassHelper::GetBoughtTokensCount()};
    OpenAbove(GotPassTokenGiftTool::Create(View(), bought));
}

// ---- Micro passes

void MainBuilderTool::SetupMicroPassButtons(UIFormMicroPassButton& form) {
    form.GetTransform().SetSiblingIndex(0);
    RefreshRouletteButtonsPosition(); // The panel above may have told its height before this button was there.
    // Tested after the position is refreshed, so the button gets its place even without a view
    // model.
    if (!_microPassesButtonsViewModel) return;
    Subscribe(_microPassesButtonsViewModel->OnClickEvent, &MainBuilderTool::OnMicroPassButtonHandler);
    UpdateMicroPassButtons();
}

void MainBuilderTool::UpdateMicroPassButtons() {
    SetupUIForm<UIFormMicroPassButton>([this](UIFormMicroPassButton& form) {
        // The model is renewed before the view model is handed over, so the form doesn't start out
        // with the old buttons.
        RefreshMicroPassButton();
        form.SetViewModel(_microPassesButtonsViewModel);
    });
}

void MainBuilderTool::RefreshMicroPassButton() {
    if (_microPassesButtonsViewModel) _microPassesButtonsViewModel->SetModel(_microPassHelper->GetMicroPassesButtons());
}

// ---- Roulettes

void MainBuilderTool::SetupFormRouletteButtons(UIFormRouletteButtons&) {
    UpdateRouletteButtons();
}

void MainBuilderTool::UpdateRouletteButtons() {
    SetupUIForm<UIFormRouletteButtons>([this](UIFormRouletteButtons& form) {
        const auto data = New<RouletteButtonsData>();
        data->Buttons = _rouletteV2Helper->GetButtonModels();
        _rouletteButtonsViewModel->SetModel(data);
        form.SetViewModel(_rouletteButtonsViewModel);
        RefreshRouletteButtonsPosition();
    });
}

// The buttons stand below the player's panel, and beside the tutorials' button while that shows. That of the micro pass
// comes after them.
void MainBuilderTool::RefreshRouletteButtonsPosition() {
    const auto* player = GetForm<UIFormPlayer>();
    // Without the player's panel the offset is zero and the buttons stand at their base position.
    const Vector2 top = player ? player->GetTopOffset() : Vector2{};
    SetupUIForm<UIFormMicroPassButton>([top](UIFormMicroPassButton& form) { form.SetOffset(top); });
    SetupUIForm<UIFormRouletteButtons>([this, top](UIFormRouletteButtons&) {
        Vector2 offset = top;
        const auto* tutorials = GetForm<UIFormRecommendAchButton>();
        // The tutorials' form is registered hidden, so its existence is not enough; its scene
        // object must be active too. The micro pass button was placed above without this shift.
        if (tutorials && tutorials->GetSceneObject().ActiveSelf())
            offset = offset + tutorials->GetHorizontalOffsetPlusFormWidth();
        else
            _rouletteButtonsViewModel->ResetFormOffset();
        const auto x = int32_t(offset.x), y = int32_t(offset.y);
        // Top and bottom get opposite values, which moves the frame without changing its height.
        // An offset of (220, -90) gives left 220, top 90 and bottom -90: to the right by 220 and
        // down by 90. Fractions are cut off.
        _rouletteButtonsViewModel->SetFormOffset(/*left=*/x, /*right=*/0, /*top=*/-y, /*bottom=*/y);
    });
}

void MainBuilderTool::UpdateRouletteButtonsNotifications() {
    const Ref<RouletteButtonsData> data = _rouletteButtonsViewModel->Model;
    // There is no model until UpdateRouletteButtons has run once. After that the notifications are
    // changed inside the existing model, which is why UpdateStaticData follows instead of
    // SetModel.
    if (!data) return;
    _rouletteV2Helper->UpdateButtonsNotifications(data->Buttons);
    _rouletteButtonsViewModel->UpdateStaticData();
}

void MainBuilderTool::RouletteButtonClicked(RouletteButtonViewModel& viewModel) {
    // Without a city view the click is dropped, as the roulette window is created on that view.
    if (BuilderMapView* city = _appViews->CityMapView()) Open(RouletteTool::Create(city, viewModel.Model->Code));
}

void MainBuilderTool::OnRouletteLifeTimeElapsedSignalHandler() {
    if (!_rouletteV2Helper->CheckRoulettes()) UpdateRouletteButtons(); // A reset refreshes them itself.
}

void MainBuilderTool::OnRouletteRewardsResetTimeByCooldownHasComeSignalHandler(
    const RouletteRewardsResetTimeByCooldownHasComeSignal& signal) {
    _rouletteV2Helper->ResetRouletteRewards(*this, signal.RouletteCode(), /*success=*/{}, /*withChecks=*/false);
}

} // namespace orvanta
