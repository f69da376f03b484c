/*
 * Shows the result of a battle through a view model and, when the player leaves, sends the battle,
 * opens the boxes among the rewards and only then goes home. The events of the form come through
 * the view model, while clicks on rewards come through a static event, which is added in
 * Initialize and has to be removed again in UnsubscribeToEvents. A background task turns the Enter
 * key into a click on the OK button until the tool is cancelled.
 */
#include "tools/results/BattleResultInfoTool.h"

#include "battle/results/BattleResultHelper.h"
#include "battle/results/BattleResultRewardItem.h"
#include "core/collections/EnumUtils.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Screen.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/input/Input.h"
#include "features/boxes/UniversalBoxHelper.h"
#include "tools/chain/ToolForms.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/forms/UIForm.h"
#include "ui/forms/UIFormProxy.h"
#include "ui/results/BattleResultModernViewModel.h"
#include "views/battle/BattleMapView.h"
#include "visuals/camera/UICamera.h"

namespace orvanta {

BattleResultInfoTool::BattleResultInfoTool(MapView* view)
    : BattleResultToolBase(view)
    , _battleResultViewModel(New<BattleResultModernViewModel>()) {}

void BattleResultInfoTool::Initialize() {
    BattleResultToolBase::Initialize();
    BattleResultRewardItem::OnClickedEvent.Add(this, &BattleResultInfoTool::OnRewardItemClickedHandler);
    PressOkByEnter(ToolCancellationToken()).Forget();
}

// The button comes last, so that he has seen the result and his choice of a rest point.
Task<> BattleResultInfoTool::PressOkByEnter(CancellationToken token) {
    // While a child tool is open, Enter is not taken as a press of this button.
    const auto isPressed = [this] { return !ChildTool() && Input::KeyDown(KeyCode::Enter); };
    while (!co_await Frame::Until(isPressed, token).Quietly()) {
        const auto* form = GetForm<UIFormBattleResultModern>();
        const RectTransform* button = form ? form->GetTransformByName("OkButton") : nullptr;
        if (button && button->GetSceneObject().ActiveInHierarchy()) ClickWidget(&button->GetSceneObject());
        // KeyDown holds for the whole frame, so without this wait a single press would be handled
        // over and over.
        co_await Frame::Next(token);
    }
}

void BattleResultInfoTool::UnsubscribeToEvents() {
    BattleResultToolBase::UnsubscribeToEvents();
    BattleResultRewardItem::OnClickedEvent.Remove(this, &BattleResultInfoTool::OnRewardItemClickedHandler);
}

void BattleResultInfoTool::AddAllForms() {
    RegisterProxy<UIFormBattleResultModern>([this](UIForm& form) {
        SetupBattleResultModern(form);
    })->ShowModal(UIFormProxy::ScaleModes::Mobile);
}

void BattleResultInfoTool::SetupBattleResultModern(UIForm& form) {
    BattleResultViewModel& result = *_battleResultViewModel;
    Subscribe(result.OnCloseEvent, &BattleResultInfoTool::OnCloseEventHandler);
    Subscribe(result.OnShareEvent, &BattleResultInfoTool::ShareReplayHandler);
    Subscribe(result.OnRestPointsUsageChangedEvent, &BattleResultInfoTool::OnRestPointsUsageChangedEventHandler);
    Subscribe(result.ShowNoRestPointsMessageEvent, &BattleResultInfoTool::ShowNoRestPointsMessageEventHandler);
    // The model has to be set first: the music reads the victory from it, and the form then gets a
    // view model that is already filled.
    result.SetModel(Holder::BattleResultHelper->RefreshBattleResultInfo(_battleMapView.get(), nullptr));
    PlayMusic(result.Model->IsVictoryInBattle());
    form.SetViewModel(_battleResultViewModel);
}

void BattleResultInfoTool::SetContinueButtonText(std::string text) {
    _battleResultViewModel->SetContinueButtonText(std::move(text));
}

void BattleResultInfoTool::SetRestPointsButtonInteractable(bool value) {
    _battleResultViewModel->SetRestPointsButtonInteractable(value);
}

void BattleResultInfoTool::OnRestPointsUsageChangedEventHandler(int32_t code) {
    // Once the battle is sent the choice can no longer change, so neither the rest point nor the
    // display is touched.
    if (BattleSent()) return;
    UseRestPoint(code);
    _battleResultViewModel->UpdateRestPointsUsageType(code);
}

void BattleResultInfoTool::OnRewardItemClickedHandler(const UIEventArgs& args) {
    const auto* item = dynamic_cast<BattleResultRewardItem*>(args.Sender());
    const auto place = item ? dynamic_cast<RectTransform*>(item->PopupMarker.Get()) : nullptr;
    const std::string text = place ? item->GetDescriptionText(RarityType::Common) : "";
    if (text.empty()) return;
    // Measures how far the marker lies from the middle of the screen. At a width of 1920, x = 800
    // gives -160 and a pivot of 0.33, 1000 gives 40 and 0.5, and 1200 gives 240 and 0.67; an
    // offset of exactly 100 already counts as the side.
    const float offset = Holder::UICamera->CameraComponent->WorldToScreen(place->Position()).x - Screen::Width() / 2.0f;
    const float pivot = offset <= -PivotCenterRange ? 0.33f : offset >= PivotCenterRange ? 0.67f : 0.5f;
    _battleResultViewModel->ShowInfoPopup(text, place, pivot);
}

Task<> BattleResultInfoTool::ExitBattle() {
    // Closing can be asked for again while the boxes are being opened; only the first call goes
    // on.
    if (std::exchange(_isLeaving, true)) co_return;
    // Sent before the boxes, so that a box that fails or takes long does not hold the battle back.
    SendBattle();
    co_await Frame::Skip(3, ToolCancellationToken());
    for (const Ref<BattleResultRewardItem>& item : _battleResultViewModel->Model->RewardItems) {
        if (!item->IsBox()) continue;
        try {
            co_await Holder::UniversalBoxHelper->OpenUniversalBox(*this, item->code);
        } catch (const std::exception&) { // A box that stays shut must not keep the player from home.
            zoLog::Error(this, "The box " + item->code + " was not opened", std::current_exception());
        }
        // The tool may have been destroyed while the box was open, and then it must not go home or
        // be destroyed again from here.
        if (IsDestroying()) co_return;
    }
    ReturnHome();
    Destroy(false);
}

} // namespace orvanta
