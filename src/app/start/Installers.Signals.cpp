// Every signal of the game. Their records stand with those who fire them.
#include "app/start/Installers.h"
#include "engine/base/SignalBus.h"
#include "features/chat/ChatsHelper.h"

namespace orvanta {

// These names are only declared, since the bus needs a signal's type here and not its fields; a
// change to a signal's record doesn't touch this list. Each name must stay in the same namespace
// as its record: if a record moved elsewhere, the line here could go on compiling but would name a
// different type, and the real signal would stay undeclared. A new signal needs two edits, one
// here and one in BindSignals. The 146 names below and one nested in ChatsHelper make the 147
// types that BindSignals declares, each once.
class AccountDeletedSignal;
class AchievementNextSignal;
class AchievementTillSignal;
class ActionsSentSignal;
class ActiveStoreSubscriptionChangedSignal;
class ApplyChangesSignal;
class AsteroidSkinsChangedSignal;
class BlurScreenToolDestroyedSignal;
class BoostEndedSignal;
class CardActivatedSignal;
class CardUpgradedSignal;
class CardsInfoChangedSignal;
class ChatGlobalChatHistoryReceivedSignal;
// This and ChatNewGlobalMessageSignal are separate types with separate declarations, so
// subscribing to one doesn't subscribe to the other. The squad pair below is split in the same
// way.
class ChatNewGlobalMessageFromServerSignal;
class ChatNewGlobalMessageSignal;
class ChatNewSquadMessageFromServerSignal;
class ChatNewSquadMessageSignal;
class ChatSquadChatHistoryReceivedSignal;
class ComicsDestroySignal;
class ComicsInitializeSignal;
// CurrentSquadWarChangedSignal, CurrentSquadWarVisualStateChangedSignal and
// OnSquadWarStateChangedSignal are three different types; the first two are declared in the battle
// group, the last with the hub pushes.
class CurrentSquadWarChangedSignal;
class CurrentSquadWarVisualStateChangedSignal;
class CutsceneDestroySignal;
class DeduvaReceivedSignal;
class DialogActivityChangedSignal;
class DiamondPromoElapsedSignal;
class DonateUnitSignal;
// The prefix Factory_ is part of a plain class name. These signals are not tied to the Factory
// template that the installers and Initializer use to make objects.
class Factory_AddUnitsSignal;
class Factory_FactoryVisualPartChangeSignal;
class Factory_FillStateChangeSignal;
class Factory_OnFactoryGateAnimationEventSignal;
class Factory_RemoveUnitsSignal;
class Factory_SendFullArmySignal;
class Factory_UnitUpgradedSignal;
class Factory_WorkStateChangeSignal;
class FormPlayerTournamentScoreStateChangedSignal;
class FormRecommendAchButtonStateChangedSignal;
class FormSelectedObjectRefreshedSignal;
class FullscreenChangedSignal;
class GalacticPortUnlockedSignal;
class GameCameraSwitchCameraSignal;
class GameReadySignal;
class GoldPromoElapsedSignal;
class GotTournamentRegistrationResultSignal;
class GuiVfxEffectCompletedSignal;
class HalvexConnectionStateChangedSignal;
class HalvexForceDisconnectSignal;
class LandSkinDemoTimeOutSignal;
class LocaleAppliedSignal;
class MainBuilderToolChildRemovedSignal;
class MainBuilderToolInitializedSignal;
class MicroPassLifeTimeElapsedSignal;
class MicroPassPresaleTimeElapsedSignal;
class MicroPassSpecialNickNameChangedSignal;
class MicroPassTopCooldownSignal;
class MicroPassesShowGotResourceVfxSignal;
class ModuleWasSetSuccessfullySignal;
class ModulesChangedSignal;
class NewNotPoolGameObjectsSignal;
// Stands outside the list's alphabetical order, which has no effect on the program; it is declared
// in the group of application state, quality and camera.
class GameObjectsTouchedSignal;
class OfferLifetimeElapsedSignal;
class OffersChangedSignal;
// OnQuitSignal is another type, declared in another group, so code that must act on both has to
// subscribe twice.
class OnApplicationQuitSignal;
class OnBattleEndedSignal;
class OnBattleStartedSignal;
class OnBeforeUnloadSignal;
class OnCameraReachedTargetSignal;
class OnClickableItemEnabledChangedSignal;
class OnCursorMarkerShowSignal;
class OnCutsceneChangedSignal;
class OnDeployGuiItemClickedSignal;
class OnDeployToolIsReadySignal;
class OnDeployUnitSignal;
class OnForceReloadSignal;
class OnInGameNoticeSignal;
class OnInstantReplayBattleMessageSignal;
class OnInstantReplayStartSignal;
class OnInstantReplaySubscribeFromUserSignal;
class OnInstantReplayUpdateSignal;
class OnPauseChangedSignal;
class OnQuitSignal;
class OnSquadChangedSignal;
class OnSquadJoinedSignal;
class OnSquadKickedSignal;
class OnSquadLeftSignal;
class OnSquadUnitsChangedSignal;
class OnSquadWarBattleSignal;
class OnSquadWarStateChangedSignal;
class OnlineUpdatedForUidSignal;
class OnlineUpdatedSignal;
class OrientationChangedSignal;
class OrvantaPassChangedSignal;
class OrvantaPassTokensReceivedSignal;
// The one name in the list that doesn't end in Signal, so a search for that suffix passes it by.
class OurSquadInfoCleared;
class PassRewardClaimedSignal;
class PassSeasonChangedSignal;
class PayingChangedSignal;
class PreloaderToolDestroyedSignal;
// One of the four signals declared with needsSubscriber set to true, along with QueueFailedSignal,
// QueueResponseSignal and RestartAppSignal; the rest keep the default, false. Moving one of the
// four to another group in BindSignals changes that flag too.
class ProcessRequestsSignal;
class PromoOffersChangedSignal;
class QuestExecutedSignal;
class QueueFailedSignal;
class QueueResponseSignal;
class RefreshMicroPassesSignal;
class ResourcesChangedSignal;
class ResourcesQualityChangedSignal;
class RestartAppSignal;
class RestartOnAdminUrlHandledSignal;
// Not the same type as SynchronizeSignal: this one is declared with the micro passes, the other
// with the application state.
class ResyncSignal;
class RouletteLifeTimeElapsedSignal;
class RouletteRewardsResetSignal;
class RouletteRewardsResetTimeByCooldownHasComeSignal;
class SafeAreaChangedSignal;
class ScreenDimensionChangeSignal;
class SelectModuleInfoShownSignal;
class SelectObjectToolActionsShownSignal;
class ShipActivatedTutorialCompletedSignal;
class ShowConnectionProblemFormSignal;
class ShowHideRuzozZigguratSignal;
class ShowPreloaderSignal;
class ShowRestartAppFormSignal;
class SpecialEventStateChangedSignal;
class SquadInfoChangedSignal;
class SquadInfoReceivedSignal;
class SquadsTournamentNotificationsChangedSignal;
class SquadsTournamentsChangedSignal;
class SquadsTournamentsDataSignal;
class SynchronizeSignal;
class TryStartOfferSignal;
class UiCameraShowHideGuiSignal;
class UiCameraStartedSignal;
class UnitDeployedSignal;
class UnitDonatedToSomeoneSignal;
class UnitDonatedToUsSignal;
class UnlockerLifeTimeElapsedSignal;
class UnlockersActivityChangedSignal;
class UpgradeBuildingsInfoShownSignal;
class UpgradeFinishedSignal;
class UserOfflineInSquadGroupSignal;
// Its counterpart is UserOfflineInSquadGroupSignal. One name says Room and the other Group, so
// swapping Online for Offline in a copied line gives a name that isn't in this list.
class UserOnlineInSquadRoomSignal;
class ZergObjectOnChangeUpgradeSignal;
class ZergObjectSelectedSignal;
class ZergObjectsDeselectSignal;
class Ziggurat_ZergFeedSignal;
class Ziggurat_ZergSelectedSignal;
class ZoCoinsReceivedSignal;

// Folds over the comma operator, which calls Declare on the bus once for each type, from left to
// right, with the same flag. The four types of the Screen group, for example, become four calls in
// the order written, each with needsSubscriber false. An empty list compiles and does nothing. The
// types can't be deduced from the arguments, so the caller must write them out, and as the flag
// covers the whole list, signals that need a different one go in a separate call.
template <class... Signals> static void Declare(SignalBus& bus, bool needsSubscriber = false) {
    (bus.Declare<Signals>(needsSubscriber), ...);
}

// InstallBindings calls this straight after binding the bus and before it binds the services, so
// the signals are declared by the time a service is built. The groups only sort the names for the
// reader, except that the queue and restart group passes true. ResetNewSquadMessagesEventSignal is
// nested in ChatsHelper, and a nested class can't be declared ahead from outside its class, which
// is why ChatsHelper.h is included while the other signals get by with a forward declaration.
// Leaving a name out of the lists gives no compile error here, so a new signal's entry must be
// checked by hand.
void InitializeDIBase::BindSignals(SignalBus& bus) {
    // Realtime hub pushes, chat, squads and live replays
    Declare<HalvexConnectionStateChangedSignal, ChatNewSquadMessageFromServerSignal, ChatNewSquadMessageSignal,
            ChatNewGlobalMessageFromServerSignal, ChatNewGlobalMessageSignal, ChatSquadChatHistoryReceivedSignal,
            ChatGlobalChatHistoryReceivedSignal, HalvexForceDisconnectSignal, UserOnlineInSquadRoomSignal,
            UserOfflineInSquadGroupSignal, OnSquadJoinedSignal, OnSquadKickedSignal, OnSquadLeftSignal,
            OnSquadChangedSignal, OnInGameNoticeSignal, OnForceReloadSignal, OnSquadWarStateChangedSignal,
            OnSquadWarBattleSignal, LocaleAppliedSignal, OnInstantReplayBattleMessageSignal,
            OnInstantReplaySubscribeFromUserSignal, OnInstantReplayUpdateSignal, OnInstantReplayStartSignal,
            DonateUnitSignal, UnitDonatedToSomeoneSignal, UnitDonatedToUsSignal, OnlineUpdatedSignal,
            GameCameraSwitchCameraSignal>(bus);
    // Sync queue and restart
    Declare<ProcessRequestsSignal, QueueResponseSignal, QueueFailedSignal, RestartAppSignal>(bus, true);
    // Application state, quality and camera
    Declare<ResourcesQualityChangedSignal, ApplyChangesSignal, CardsInfoChangedSignal, ShowConnectionProblemFormSignal,
            ShowRestartAppFormSignal, SynchronizeSignal, UiCameraShowHideGuiSignal, UiCameraStartedSignal,
            GameObjectsTouchedSignal>(bus);
    // Zerg base and ziggurat
    Declare<ShowHideRuzozZigguratSignal, ZergObjectSelectedSignal, ZergObjectsDeselectSignal,
            ZergObjectOnChangeUpgradeSignal, Ziggurat_ZergSelectedSignal, Ziggurat_ZergFeedSignal>(bus);
    // Unit factories
    Declare<Factory_SendFullArmySignal, Factory_AddUnitsSignal, Factory_RemoveUnitsSignal,
            Factory_FactoryVisualPartChangeSignal, Factory_OnFactoryGateAnimationEventSignal,
            Factory_UnitUpgradedSignal, Factory_WorkStateChangeSignal, Factory_FillStateChangeSignal>(bus);
    // Resources, timers, promotions and currencies
    Declare<ResourcesChangedSignal, GoldPromoElapsedSignal, DiamondPromoElapsedSignal, OfferLifetimeElapsedSignal,
            RouletteLifeTimeElapsedSignal, RouletteRewardsResetTimeByCooldownHasComeSignal, RouletteRewardsResetSignal,
            ShowPreloaderSignal, OrvantaPassChangedSignal, ZoCoinsReceivedSignal, DeduvaReceivedSignal,
            SpecialEventStateChangedSignal>(bus);
    // Screen
    Declare<ScreenDimensionChangeSignal, FullscreenChangedSignal, SafeAreaChangedSignal, OrientationChangedSignal>(bus);
    // Tournaments, squad info and passes
    Declare<SquadsTournamentsDataSignal, SquadsTournamentsChangedSignal, SquadsTournamentNotificationsChangedSignal,
            GotTournamentRegistrationResultSignal, SquadInfoChangedSignal, SquadInfoReceivedSignal,
            UpgradeFinishedSignal, PassSeasonChangedSignal, ActiveStoreSubscriptionChangedSignal,
            GalacticPortUnlockedSignal, PassRewardClaimedSignal>(bus);
    // Battle, application life and squad wars
    Declare<OnBattleStartedSignal, OnBattleEndedSignal, OnDeployToolIsReadySignal, OnDeployUnitSignal,
            OnDeployGuiItemClickedSignal, OnApplicationQuitSignal, OnBeforeUnloadSignal, OnSquadUnitsChangedSignal,
            AccountDeletedSignal, ChatsHelper::ResetNewSquadMessagesEventSignal, OnlineUpdatedForUidSignal,
            OurSquadInfoCleared, CurrentSquadWarVisualStateChangedSignal, CurrentSquadWarChangedSignal,
            OrvantaPassTokensReceivedSignal, RestartOnAdminUrlHandledSignal>(bus);
    // Tutorial and screen-flow hooks
    Declare<SelectModuleInfoShownSignal, UpgradeBuildingsInfoShownSignal, ModuleWasSetSuccessfullySignal,
            SelectObjectToolActionsShownSignal, MainBuilderToolInitializedSignal, PreloaderToolDestroyedSignal,
            BlurScreenToolDestroyedSignal, MainBuilderToolChildRemovedSignal, CardUpgradedSignal, CardActivatedSignal,
            ShipActivatedTutorialCompletedSignal, GuiVfxEffectCompletedSignal>(bus);
    // Skins, offers, quests and forms
    Declare<AsteroidSkinsChangedSignal, LandSkinDemoTimeOutSignal, ActionsSentSignal, OffersChangedSignal,
            PromoOffersChangedSignal, QuestExecutedSignal, PayingChangedSignal, TryStartOfferSignal,
            FormRecommendAchButtonStateChangedSignal, FormPlayerTournamentScoreStateChangedSignal,
            FormSelectedObjectRefreshedSignal>(bus);
    // Micro passes, unlockers, boosts and resync
    Declare<RefreshMicroPassesSignal, MicroPassLifeTimeElapsedSignal, MicroPassTopCooldownSignal,
            MicroPassPresaleTimeElapsedSignal, MicroPassesShowGotResourceVfxSignal,
            MicroPassSpecialNickNameChangedSignal, UnlockerLifeTimeElapsedSignal, UnlockersActivityChangedSignal,
            BoostEndedSignal, ResyncSignal>(bus);
    // Scene, pause, cutscenes, comics and achievements
    Declare<OnClickableItemEnabledChangedSignal, OnPauseChangedSignal, OnCutsceneChangedSignal, OnQuitSignal,
            DialogActivityChangedSignal, NewNotPoolGameObjectsSignal, OnCursorMarkerShowSignal,
            OnCameraReachedTargetSignal, ComicsDestroySignal, GameReadySignal, CutsceneDestroySignal,
            ComicsInitializeSignal, UnitDeployedSignal, ModulesChangedSignal, AchievementTillSignal,
            AchievementNextSignal>(bus);
}

} // namespace orvanta
