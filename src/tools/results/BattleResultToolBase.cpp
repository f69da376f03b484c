#include "tools/results/BattleResultToolBase.h"

#include "app/managers/BlurScreenManager.h"
#include "app/root/App.h"
#include "app/root/AppGlobalState.h"
#include "app/root/AppViews.h"
#include "battle/results/BattleResultHelper.h"
#include "battle/results/BattleResultRewardItem.h"
#include "config/Feature.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormBattleButtonsConstants.h"
#include "config/texts/LoadingTextStrings.h"
#include "core/collections/EnumUtils.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Ref.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Screen.h"
#include "engine/ui/RectTransform.h"
#include "features/boxes/UniversalBoxHelper.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "platform/friends/ShareReplayParams.h"
#include "platform/links/ShareUtils.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Wiring.h"
#include "tools/replay/ShareReplayTool.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/forms/UIForm.h"
#include "views/battle/BattleMapView.h"
#include "views/map/MapView.h"
#include "visuals/audio/MusicManager.h"
#include "visuals/camera/UICamera.h"

namespace orvanta {

using Holder = StaticDependenciesHolder;
using namespace GlobalConstants;

BattleResultToolBase::BattleResultToolBase(MapView* view, Ref<BattleResultViewModel> viewModel)
    : ToolBase(view)
    , _battleMapView(&dynamic_cast<BattleMapView&>(*view))
    , _viewModel(std::move(viewModel)) {
    IgnoreAndroidBackButton = CameraCallbacksHere = true;
}

BattleResultToolBase::~BattleResultToolBase() = default;

void BattleResultToolBase::Listen(bool listen) {
    const Wiring wire(this, listen);
    wire(_battleMapView->BattleSentEvent, &BattleResultToolBase::BattleSentEventHandler);
    wire(BattleResultRewardItem::OnClickedEvent, &BattleResultToolBase::OnRewardItemClickedHandler);
}

void BattleResultToolBase::Destroy(bool stopAllJobs) {
    if (IsDestroying()) return;
    if (!_battleSent) SendBattle();
    ToolBase::Destroy(stopAllJobs);
}

void BattleResultToolBase::SetupForm(UIForm& form) {
    Subscribe(_viewModel->OnCloseEvent, [this](const UIEventArgs&) { ExitBattle().Forget(); });
    Subscribe(_viewModel->OnShareEvent, &BattleResultToolBase::ShareReplayHandler);
    Subscribe(_viewModel->OnRestPointsUsageChangedEvent, &BattleResultToolBase::OnRestPointsUsageChangedEventHandler);
    Subscribe(_viewModel->ShowNoRestPointsMessageEvent,
              [this](const UIEventArgs&) { ShowMessage(FormBattleButtonsConstants::NoRestPoints); });
    _viewModel->SetModel(Holder::BattleResultHelper->RefreshBattleResultInfo(_battleMapView.get(), nullptr));
    if (MusicManager* music = MusicManager::instance())
        _viewModel->Model->IsVictoryInBattle() ? music->StartVictoryMusic() : music->StartDefeatMusic();
    form.SetViewModel(_viewModel);
}

void BattleResultToolBase::SendBattle() {
    _battleSent = true;
    _battleMapView->SendBattleAction(/*dry=*/false);
}

void BattleResultToolBase::BattleSentEventHandler() {
    _viewModel->SetContinueButtonText(DialogStrings::OkCapital);
    _viewModel->SetTimerText("");
    _viewModel->SetRestPointsButtonInteractable(false);
}

void BattleResultToolBase::OnRestPointsUsageChangedEventHandler(int32_t code) {
    if (_battleSent) return; // The choice travels with the battle.
    _battleMapView->RestPoint = code;
    _viewModel->UpdateRestPointsUsageType(code);
}

void BattleResultToolBase::OnRewardItemClickedHandler(const UIEventArgs& args) {
    const auto* item = dynamic_cast<BattleResultRewardItem*>(args.Sender());
    const auto place = item ? dynamic_cast<RectTransform*>(item->PopupMarker.Get()) : nullptr;
    const std::string text = place ? item->GetDescriptionText(RarityType::Common) : "";
    if (text.empty()) return;
    constexpr float centerRange = 100; // pixels
    const float offset = Holder::UICamera->CameraComponent->WorldToScreen(place->Position()).x - Screen::Width() / 2.0f;
    _viewModel->ShowInfoPopup(text, place, offset <= -centerRange ? 0.33f : offset >= centerRange ? 0.67f : 0.5f);
}

void BattleResultToolBase::ShareReplayHandler() {
    const BattleMapView& view = *_battleMapView;
    if (view.At() < 1) return;
    const UserInfo& user = *Holder::UserInfo;
    AddChildTool(
        ShareReplayTool::Create(
            View(),
            ShareReplayParams{.attacker_name = user.userName(),
                              .defender_name = user.visitUserName,
                              .attacker_user_params = user.userParams,
                              .defender_user_params = user.visitUserParams,
                              .replay_ident = ShareUtils::GenerateReplayIdent(view.At(), user.uniqueIdentifier()),
                              .opponent_squad = user.visitSquadName,
                              .opponent_squad_badge =
                                  user.visitSquadBadge ? Holder::LibModel->GetDefenderSquadBadge() : nullptr,
                              .stars = view.Stars,
                              .fame_count = view.Fame,
                              .damage_percent = view.TotalDamage,
                              .is_attack = true,
                              .squad_war_replay = Holder::LibModel->IsSquadWarOpponent}))
        .Forget();
}

Task<> BattleResultToolBase::ExitBattle() {
    if (std::exchange(_isLeaving, true)) co_return;
    const Ref self(this);
    SendBattle();
    co_await Frame::Skip(3, ToolCancellationToken());
    for (const Ref<BattleResultRewardItem>& item : _viewModel->Model->RewardItems) {
        if (!item->IsBox()) continue;
        try {
            co_await Holder::UniversalBoxHelper->OpenUniversalBox(*this, item->code);
        } catch (const std::exception&) { // A box that stays shut must not keep the player from home.
            zoLog::Error("BattleResultTool", "The box " + item->code + " was not opened", std::current_exception());
        }
        if (IsDestroying()) co_return;
    }
    ReturnHome();
    Destroy(false);
}

void BattleResultToolBase::ReturnHome() {
    Holder::LibModel->RequestSquadInfo = Holder::LibModel->IsSquadWarOpponent;
    Holder::AppViews->DisableViews();
    Holder::BlurScreenManager->SetBlurScreen(LoadingTextStrings::Loading, /*showButton=*/false, /*isScan=*/false);
    if (!Feature::TutorialLessRequests())
        return Holder::App->SendNeedWorldRequest(/*loadActionsFromDisc=*/false, /*tellAboutSavedCommands=*/false)
            .Forget();
    Holder::App->CreateResponseWithOurWorld();
    Holder::App->ReReceiveLastResponse(/*lastNeedWorld=*/true, /*lastOpponent=*/false);
}

} // namespace orvanta
