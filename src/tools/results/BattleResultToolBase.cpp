/*
 * Carries a finished battle from the result screen to the server and the player back to his own
 * world. A subclass decides when to call SendBattle and supplies the three setters through which
 * BattleSentEventHandler updates its controls once the view reports the battle as sent. The flag
 * _battleSent links the two ways of sending: Destroy sends only if SendBattle has not run before.
 */
#include "tools/results/BattleResultToolBase.h"

#include "app/managers/BlurScreenManager.h"
#include "app/root/App.h"
#include "app/root/AppGlobalState.h"
#include "app/root/AppViews.h"
#include "config/Feature.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormBattleButtonsConstants.h"
#include "config/texts/LoadingTextStrings.h"
#include "core/log/LogSecrets.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Ref.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "platform/friends/ShareReplayParams.h"
#include "platform/links/ShareUtils.h"
#include "tools/chain/ToolForms.h"
#include "tools/replay/ShareReplayTool.h"
#include "views/battle/BattleMapView.h"
#include "views/battle/BattleViewHelperBase.h"
#include "views/map/MapView.h"
#include "visuals/audio/MusicManager.h"

namespace orvanta {

using namespace GlobalConstants;

// The view must be non-null and a BattleMapView: the cast to a reference throws std::bad_cast for
// another kind of view.
BattleResultToolBase::BattleResultToolBase(MapView* view)
    : ToolBase(view)
    , _battleMapView(&dynamic_cast<BattleMapView&>(*view)) {
    IgnoreAndroidBackButton = CameraCallbacksHere = true;
}

// Defined here, where BattleMapView is a complete type, since the header only forward-declares it.
BattleResultToolBase::~BattleResultToolBase() = default;

void BattleResultToolBase::Initialize() {
    _battleMapView->BattleSentEvent.Add(this, &BattleResultToolBase::BattleSentEventHandler);
}

// Must name the same object and method as Initialize, or the view would go on calling a screen
// that is gone.
void BattleResultToolBase::UnsubscribeToEvents() {
    _battleMapView->BattleSentEvent.Remove(this, &BattleResultToolBase::BattleSentEventHandler);
}

void BattleResultToolBase::Destroy(bool stopAllJobs) {
    if (IsDestroying()) return;
    // Comes before the base teardown, while the screen and its view are still intact. The check
    // above keeps a repeated Destroy from getting here again.
    if (!_battleSent) SendBattle();
    ToolBase::Destroy(stopAllJobs);
}

void BattleResultToolBase::SendBattle() {
    // Set before the call, so that a Destroy set off by the sending does not send a second time.
    // The method does not test the flag itself; callers do that through BattleSent.
    _battleSent = true;
    _battleMapView->SendBattleAction(/*dry=*/false);
}

void BattleResultToolBase::UseRestPoint(int32_t code) {
    // The code has to be in the view before the save, which is given that same view.
    _battleMapView->RestPoint = code;
    _battleMapView->ViewHelper->SaveBattleImmediately(*_battleMapView);
}

void BattleResultToolBase::BattleSentEventHandler() {
    SetContinueButtonText(DialogStrings::OkCapital);
    SetTimerText("");
    SetRestPointsButtonInteractable(false);
}

void BattleResultToolBase::PlayMusic(bool victory) const {
    // Without a music manager the screen simply stays silent.
    if (MusicManager* music = MusicManager::instance()) {
        if (victory)
            music->StartVictoryMusic();
        else
            music->StartDefeatMusic();
    }
}

void BattleResultToolBase::ShowNoRestPointsMessageEventHandler() {
    ShowMessage(FormBattleButtonsConstants::NoRestPoints);
}

void BattleResultToolBase::ShareReplayHandler() {
    const BattleMapView& view = *_battleMapView;
    // A battle whose At is below 1 has nothing from which to make a replay ident, so the button
    // does nothing.
    if (view.At() < 1) return;
    const UserInfo& user = *Holder::UserInfo;
    const std::string ident = ShareUtils::GenerateReplayIdent(view.At(), user.uniqueIdentifier());
    // The user id goes into the log only through LogSecrets::Hinted, not as it is.
    zoLog::Debug(this, Format("Generated replay ident {0} from: at = {1}, userName = {2}, userId = {3}", ident,
                              view.At(), user.userName(), LogSecrets::Hinted(user.uniqueIdentifier())));
    // The player is entered as the attacker and the visited user as the defender, which is why
    // is_attack is fixed to true. The badge is fetched only if the visited user has one; otherwise
    // the replay gets a null badge.
    AddChildTool(
        ShareReplayTool::Create(
            View(), ShareReplayParams{.attacker_name = user.userName(),
                                      .defender_name = user.visitUserName,
                                      .attacker_user_params = user.userParams,
                                      .defender_user_params = user.visitUserParams,
                                      .replay_ident = ident,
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

void BattleResultToolBase::ReturnHome() {
    // Set before either way home below, so that the flag is in place when the world arrives. It
    // becomes true only after a squad war battle, and is cleared after others.
    Holder::LibModel->RequestSquadInfo = Holder::LibModel->IsSquadWarOpponent;
    Holder::AppViews->DisableViews();
    Holder::BlurScreenManager->SetBlurScreen(LoadingTextStrings::Loading, /*showButton=*/false, /*isScan=*/false);
    if (!Feature::TutorialLessRequests())
        return Holder::App->SendNeedWorldRequest(/*loadActionsFromDisc=*/false, /*tellAboutSavedCommands=*/false)
            .Forget();
    // The feature saves a request: the app builds the response from the player's own world, then
    // handles it as if it had just been received. The order matters, because the second call works
    // on what the first has made.
    Holder::App->CreateResponseWithOurWorld();
    Holder::App->ReReceiveLastResponse(/*lastNeedWorld=*/true, /*lastOpponent=*/false);
}

} // namespace orvanta
