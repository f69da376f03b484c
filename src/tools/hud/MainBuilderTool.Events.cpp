/*
 * Ties the tool to the events it reacts to and unties it again. Initialize turns listening on,
 * then subscribes to hits on the objects already on the map, and then does its first checks.
 * Listen hands one flag to three parts, for the map and camera, the services, and the signal bus.
 * Each part builds a Wiring from that flag and runs through the same list whether it connects or
 * disconnects, so a new line serves both directions. A condition around a line must therefore
 * never hold back the disconnecting.
 */
#include "tools/hud/MainBuilderTool.h"

#include "app/managers/BatteryLevel.h"
#include "app/root/App.h"
#include "app/signals/AppSignals.h"
#include "app/signals/BaseSignals.h"
#include "app/signals/CardSignals.h"
#include "app/signals/ChatSignals.h"
#include "app/signals/EconomySignals.h"
#include "app/signals/PassSignals.h"
#include "app/signals/ScreenSignals.h"
#include "app/signals/SquadSignals.h"
#include "battle/objects/MapObject.h"
#include "config/Feature.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/Container.h"
#include "features/chat/ChatsHelper.h"
#include "features/zerg/RuzozHelper.h"
#include "model/rules/LibProcessor.h"
#include "model/world/LibModel.h"
#include "platform/device/iOSForceTouchSingleton.h"
#include "platform/social/SocialHelpers.h"
#include "platform/social/UwpHelper.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Wiring.h"
#include "tools/selection/SelectObjectTool.h"
#include "ui/hud/UIBatteryLevel.h"
#include "ui/inbox/UINewItemNotification.h"
#include "ui/offers/OffersButtonViewModel.h"
#include "ui/pass/OrvantaPassPromoDataViewModel.h"
#include "ui/roulette/RouletteButtonViewModel.h"
#include "views/base/HomeMapView.h"
#include "visuals/camera/CameraDragControl.h"
#include "visuals/camera/CameraRaycastControl.h"
#include "visuals/camera/GameCamera.h"
#include "visuals/campaign/RuzozCampaignObjectsController.h"
#include "visuals/pass/OrvantaPassBubble.h"

namespace orvanta {

using Tool = MainBuilderTool;

void MainBuilderTool::Initialize() {
    Listen(true);
    // Needs a view, for it walks the view's objects without asking whether there is one;
    // UnsubscribeToHitsEvents does ask.
    SubscribeToHitsEvents();
    Subscribe(OrvantaPassBubbleViewModel::OnOrvantaPassBubbleClickedEvent,
              &Tool::OnOrvantaPassBubbleClickedEventHandler);
    BatteryLevel::CheckBattery();
    ShowExclamationOnSquadWarButton(false);
    // Login waits for a completed tutorial, so a new player is not interrupted by it. Nothing here
    // waits for the login to finish.
    if (_libModel->TutorialCompleted()) Holder::SocialHelpers->LoginToGameCenterIfNeeded().Forget();
}

void MainBuilderTool::Listen(bool listen) {
    ListenToMap(listen);
    ListenToServices(listen);
    ListenToSignals(listen);
}

void MainBuilderTool::ListenToMap(bool listen) {
    const Wiring wire(this, listen);
    // The home view can be absent, both when connecting and when disconnecting. Only its own
    // events are skipped then; the static events and the camera below are wired all the same.
    if (HomeMapView* view = Home()) {
        wire(view->StatsChanged, &Tool::UpdateFormPlayer);
        wire(view->ResearchCompleted, &Tool::ResearchCompletedHandler);
        wire(view->SquadwarEventsCountChanged, &Tool::SquadwarEventsCountChangedHandler);
        wire(view->BuilderTimer, &Tool::BuilderTimerHandler);
        wire(view->OnlineUpdatedForUid, &Tool::UpdateNewMessagesCounter); // His squad task may be done.
        wire(view->KickedFromSquad, &Tool::KickedFromSquadHandlerSilentKick);
        wire(view->SquadWarStateChangedCallback, &Tool::SquadWarStateChangedHandler);
        wire(view->SquadWarBattleCallback, &Tool::SquadWarBattle);
    }
    // These events belong to the class and not to an object of the view, so they do not go away
    // with the view. A tool that is not taken off them would still be called.
    wire(RuzozCampaignObjectsController::OnInsectorTouchedEvent, &Tool::OnInsectorTouchedEventHandler);
    wire(RuzozCampaignObjectsController::OnBlackHoleTouchedEvent, &Tool::OnBlackHoleTouchedEventHandler);

    // The camera is used without a check, so it must still exist when listening is turned off.
    CameraRaycastControl& touches = *Holder::GameCamera->RaycastControl();
    wire(touches.OnRaycastHit, &Tool::OnRaycastHit);
    wire(touches.OnStationaryCallback, &Tool::OnStationaryHandler);
    // When turning off, the singleton is asked for only if it already exists, so that
    // disconnecting is no reason to create one.
    if (listen || iOSForceTouchSingleton::isInstantinated())
        wire(iOSForceTouchSingleton::instance()->ForceTouch, &Tool::ForceTouchHandler);
    // The feature decides only about connecting. Disconnecting always runs: if the feature was on
    // at the start and off at the end, a check in both directions would leave the handler behind.
    // This relies on taking off a handler that was never connected doing no harm.
    if (!listen || Feature::MapObjectHighlightUnderMouse())
        wire(Holder::GameCamera->DragControl()->OnMouseMoveRayCallback, &Tool::ControlHighlightOnMouseMove);
    wire(SelectObjectTool::OnSelectObjectTollDestoryEvent, &Tool::OnSelectObjectTollDestoryEventHandler);
}

void MainBuilderTool::ListenToServices(bool listen) {
    const Wiring wire(this, listen);
    wire(Holder::LibProcessor->QuestStartedCallback, &Tool::OnQuestStarted);
    wire(Holder::LibProcessor->QuestFinishedCallback, &Tool::OnQuestFinished);
    wire(Holder::LibProcessor->QuestCheckedCallback, &Tool::OnQuestChecked);
    wire(Holder::App->ServerResponseErrorCallback, &Tool::ServerResponseErrorHandler);
    wire(Holder::App->IntroCompletedCallback, &Tool::IntroCompletedHandler);
    // Static like the two events in ListenToMap, and reached without the App object that the lines
    // above go through.
    wire(App::TutorialCompleted, &Tool::AppOnTutorialCompleted);
    wire(NewInboxItemNotificationViewModel::OnClickedEvent, &Tool::OnInboxHandler);
    wire(SocialHelpers::SocialStatusAccountListReceivedEvent, &Tool::SocialAPIOnAccountSelect);
    // The same pattern as for the mouse highlight: the platform is asked only when connecting.
    if (!listen || PlatformHelper::IsWsaStandalonePlatform())
        wire(Holder::UwpHelper->FullScreenChangedEvent, &Tool::WsaFullScreenChangedEventHandler);
    wire(_libModel->InboxMessageAdded, &Tool::UpdateInboxCounter);

    // The first day and the later campaign share their handlers, so a change to one of these
    // camera moves shows in both. The events before the dialogs and those before the tap lead to
    // different handlers and must not be swapped.
    RuzozHelper& zerg = *_ruzozHelper;
    wire(zerg.DayOneDoCustomActionsBeforeDialogsEvent, &Tool::MoveCameraToBlackHoleWithDelayedCompletedCallback);
    wire(zerg.CampaignAvailableDoCustomActionsBeforeDialogsEvent,
         &Tool::MoveCameraToBlackHoleWithDelayedCompletedCallback);
    wire(zerg.DayOneDoCustomActionsBeforeTapEvent, &Tool::MoveToBlackHoleAndPointByArrow);
    wire(zerg.CampaignAvailableDoCustomActionsBeforeTapEvent, &Tool::MoveToBlackHoleAndPointByArrow);
    wire(zerg.CampaignAvailableGoToAsteroidsMapEvent, &Tool::CampaignAvailableGoToAsteroidsMapEventHandler);
    wire(zerg.ZergBaseDayOneDoCustomActionsBeforeDialogsEvent, &Tool::MoveCameraToInsectorWithDelayedCompletedCallback);
    wire(zerg.ZergBaseAvailableDoCustomActionsBeforeDialogsEvent,
         &Tool::MoveCameraToInsectorWithDelayedCompletedCallback);

    wire(UIBatteryLevel::OnLowChargeIndicatorClickedEvent, &Tool::OnLowChargeIndicatorClickedEventHandler);
    wire(OffersButtonViewModel::OffersButtonClicked, &Tool::OffersButtonClicked);
    wire(BatteryLevel::OnChangeBatteryLevel, &Tool::ChangeBatteryLevelHandler);
    // The pass button is refreshed here because a promo can run out by time alone, without any
    // change to the pass.
    wire(OrvantaPassPromoDataViewModel::PromoBecameInThePast, &Tool::RefreshOrvantaPassButton);
    wire(RouletteButtonViewModel::OnRouletteButtonClickedEvent, &Tool::RouletteButtonClicked);
}

void MainBuilderTool::ListenToSignals(bool listen) {
    const Wiring<Tool> wire(this, listen);
    SignalBus& bus = *_signalBus;
    // One signal may have several handlers, each on its own line. Both of these must be wired,
    // since neither calls the other from here.
    wire.Signal<ResourcesChangedSignal>(bus, &Tool::ResourcesChangedSignalHandler);
    wire.Signal<ResourcesChangedSignal>(bus, &Tool::RefreshFormBuilderBattleScanButton); // It shows whether he can pay.
    wire.Signal<FormSelectedObjectRefreshedSignal>(bus, &Tool::OnFormSelectedObjectRefreshedSignalHandler);
    wire.Signal<ChatNewSquadMessageSignal>(bus, &Tool::NewChatMessageHandler);
    wire.Signal<ChatSquadChatHistoryReceivedSignal>(bus, &Tool::HistoryLoadedHandler);
    // UpdateFormPlayer also answers StatsChanged in ListenToMap and two more signals below, so it
    // cannot assume which of them called it.
    wire.Signal<OrvantaPassChangedSignal>(bus, &Tool::UpdateFormPlayer);
    wire.Signal<CurrentSquadWarChangedSignal>(bus, &Tool::UpdateSquadButton); // The first war may just have come.
    wire.Signal<SquadInfoChangedSignal>(bus, &Tool::UpdateSquadButton);
    wire.Signal<SquadsTournamentsChangedSignal>(bus, &Tool::SquadsTournamentsChangedSignalHandler);
    wire.Signal<PassSeasonChangedSignal>(bus, &Tool::OnSeasonPassStartedHandler);
    wire.Signal<ActiveStoreSubscriptionChangedSignal>(bus, &Tool::UpdateFormPlayer);
    wire.Signal<GalacticPortUnlockedSignal>(bus, &Tool::ShowOrvantaPassButtonAfterUnlock);
    wire.Signal<SquadsTournamentNotificationsChangedSignal>(bus, &Tool::OnSquadsTournamentNotificationsChangedHandler);
    wire.Signal<ZoCoinsReceivedSignal>(bus, &Tool::OnZoCoinsReceivedSignalHandler);
    wire.Signal<DeduvaReceivedSignal>(bus, &Tool::OnDeduvaReceivedHandler);
    wire.Signal<MicroPassesShowGotResourceVfxSignal>(bus, &Tool::OnMicroPassesShowGotResourceVfxSignalHandler);
    wire.Signal<UpgradeFinishedSignal>(bus, &Tool::OnUpgradeFinishedSignalHandler);
    wire.Signal<ChatsHelper::ResetNewSquadMessagesEventSignal>(bus, &Tool::ResetNewSquadMessages);
    wire.Signal<OrvantaPassTokensReceivedSignal>(bus, &Tool::OnOrvantaPassTokensReceivedHandler);
    // The second handler of this signal, next to UpdateFormPlayer further up; the button and the
    // player's form are refreshed separately.
    wire.Signal<OrvantaPassChangedSignal>(bus, &Tool::UpdateOrvantaPassButton);
    wire.Signal<LandSkinDemoTimeOutSignal>(bus, &Tool::LandSkinDemoTimeOutSignalHandler);
    wire.Signal<AsteroidSkinsChangedSignal>(bus, &Tool::AsteroidSkinsChangedSignalHandler);
    wire.Signal<OffersChangedSignal>(bus, &Tool::OnFirstOfferChangedHandler);
    // An offer that runs out and a change of the promo offers both end in UpdateOffersButton,
    // while OffersChangedSignal has a handler of its own.
    wire.Signal<OfferLifetimeElapsedSignal>(bus, &Tool::UpdateOffersButton);
    wire.Signal<PromoOffersChangedSignal>(bus, &Tool::UpdateOffersButton);
    // A change in paying and an explicit request take the same way, so TryStartOffers can be
    // called several times in a row.
    wire.Signal<PayingChangedSignal>(bus, &Tool::TryStartOffers);
    wire.Signal<TryStartOfferSignal>(bus, &Tool::TryStartOffers);
    wire.Signal<RouletteLifeTimeElapsedSignal>(bus, &Tool::OnRouletteLifeTimeElapsedSignalHandler);
    wire.Signal<RouletteRewardsResetTimeByCooldownHasComeSignal>(
        bus, &Tool::OnRouletteRewardsResetTimeByCooldownHasComeSignalHandler);
    wire.Signal<RouletteRewardsResetSignal>(bus, &Tool::UpdateRouletteButtons);
    // This signal and the one of the tournament score below only move the roulette buttons;
    // UpdateRouletteButtons is kept for the reset of the rewards.
    wire.Signal<FormRecommendAchButtonStateChangedSignal>(bus, &Tool::RefreshRouletteButtonsPosition);
    wire.Signal<ResourcesQualityChangedSignal>(bus, &Tool::OnResourcesQualityChangedSignalHandler);
    wire.Signal<FormPlayerTournamentScoreStateChangedSignal>(bus, &Tool::RefreshRouletteButtonsPosition);
    wire.Signal<RefreshMicroPassesSignal>(bus, &Tool::RefreshMicroPassButton);
    wire.Signal<MicroPassSpecialNickNameChangedSignal>(bus, &Tool::UpdateFormPlayer);
    wire.Signal<GameCameraSwitchCameraSignal>(bus, &Tool::OnGameCameraSwitchCameraSignalHandler);
}

// The home view introduces the objects that come later.
void MainBuilderTool::SubscribeToHitsEvents() {
    // Each object gets two subscriptions, one for its bubble and one for itself. An addition here
    // needs its counterpart in UnsubscribeToHitsEvents.
    for (const auto& [id, obj] : View()->MapObjectsGeneral) {
        SubscribeToBubbleHitRaycast(*obj);
        SubscribeToHitEvent(*obj);
    }
}

void MainBuilderTool::UnsubscribeToHitsEvents() {
    // Without a view there is no list of objects left to walk.
    if (!View()) return;
    // Walks the objects on the map now, not those present when subscribing, so it has to run while
    // the view still holds them. Objects that came later are covered as well.
    for (const auto& [id, obj] : View()->MapObjectsGeneral) {
        UnsubscribeToBubbleHitRaycast(*obj);
        UnsubscribeToHitEvent(*obj);
    }
}

} // namespace orvanta
