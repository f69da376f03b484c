// What the squad sends while a map is open: gifts that wait in the online state, and the news of its war.
#include "views/map/MapView.h"

#include "app/root/AppGlobalState.h"
#include "app/signals/SquadRoomSignals.h"
#include "app/signals/SquadSignals.h"
#include "config/GlobalConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "features/donations/FragmentsDonateHelper.h"
#include "features/events/SpecialEventsHelper.h"
#include "features/squad/OnlineStateManager.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "sync/commands/DonationActions.h"
#include "sync/commands/QuestActions.h"
#include "sync/queue/ActionBase.h"
#include "sync/records/SquadInfo.h"
#include "sync/records/SyncData.h"

namespace orvanta {

// Takes in online updates and squad war news and turns them into actions, signals and counters.
// Gifts found in the player's own online state are moved over by an action, which is then sent at
// once. War news raises a total of events, which is kept beside the number the player already
// knows. That known number is stored in the preferences together with the war it belongs to, so
// that a later load can tell whether it still holds.
static constexpr const char *KnownEventsKey = GlobalConstants::SQUAD_WAR_EVENTS_COUNT_KEY,
                            *WarOfKnownEventsKey = "SquadWarOfEvents";

static int32_t LatestWar(const LibModel& model) { // 0: there was none
    return model.SquadWar() ? model.SquadWar()->Latest() : 0;
}

void MapView::OnlineUpdated(const OnlineUpdatedSignal& signal) {
    OnlineStateManager& states = OnlineStateManager::Instance();
    const Halvex::OnlineUpdateResponse& update = signal.Response;
    const std::string name = update.UserName.ToString(), token = update.Token.ToString();
    // This has to be asked before ResetPatch below drops the patch it looks into.
    const bool ourUnitsChanged = name == _userInfo->userName() && states.HasDonatedUnitsSectionInPatch(name, token);
    states.ResetPatch(name, token);
    const Ref<Dictionary> record = update.OnlineData ? WriteField(*update.OnlineData).AsDictionary() : nullptr;
    states.UpdateOnlineState(name, record, update.Version, /*force=*/false);
    // Fired last, so that listeners find the new online state already in place.
    if (ourUnitsChanged) _signalBus->Fire<OnSquadUnitsChangedSignal>();
}

void MapView::OnOnlineChangedForUid(const std::string& uid) {
    // Gifts are taken only from the player's own record; for other names only the news is passed
    // on. The transfers come first, so listeners hear of the change after them.
    if (!uid.empty() && uid == _userInfo->userName()) {
        TransferFragmentsFromOnlineWithCheck();
        TransferSpecialEventResourceFromOnlineWithCheck();
    }
    OnlineUpdatedForUid(uid);
    _signalBus->Fire(OnlineUpdatedForUidSignal{uid});
}

void MapView::TransferFragmentsFromOnlineWithCheck() {
    const Ref<OnlineAndVersion> record = OnlineStateManager::Instance().GetOnline(_userInfo->userName());
    if (!record) return;
    const OrderedMap<std::string, int32_t> fragments = FragmentsDonateHelper::GetUnits(*record);
    if (fragments.Count() == 0) return;
    // The action runs here first and is then sent without delay; FragmentsReceived gets the same
    // counts that were handed to it.
    New<TransferCardsFromOnline>(fragments)->RealRun();
    SendActions(/*notifyNow=*/true);
    FragmentsReceived(fragments);
}

void MapView::TransferSpecialEventResourceFromOnlineWithCheck() {
    const Ref<OnlineAndVersion> record = OnlineStateManager::Instance().GetOnline(_userInfo->userName());
    if (!record) return;
    const int32_t count = record->ReadOnlineState(SpecialEventsHelper::UNITS_SECTION,
                                                  IntKey(SpecialEventsHelper::GetCurrentSpecialEventCode()), 0);
    // Zero is also the default of the read above, so a missing entry for the current event sends
    // no action.
    if (count < 1) return;
    New<TransferSpecialEventResourcesFromOnline>(count)->RealRun();
    SendActions(/*notifyNow=*/true);
}

void MapView::SquadWarStateChanged(const OnSquadWarStateChangedSignal& signal) {
    if (_appGlobalState->AppState != AppState::Builder) return;
    const Halvex::SquadWarState state = signal.SquadWarStateChangedResponse.SquadWarState;
    _libModel->UpdateSquadwarState(state);
    if (state == Halvex::SquadWarState::Preparing) { // Each war counts its own events, as the server does.
        // The change to Preparing is itself counted below, so a new war starts with a total of 1
        // and 0 known.
        _totalSquadwarEvents = _knownSquadwarEvents = 0;
        _squadwarEvents.clear();
    }
    ++_totalSquadwarEvents;
    SquadwarEventsCountChanged();
    if (state == Halvex::SquadWarState::Results) New<UpdateInboxAction>()->RealRun();
    SquadWarStateChangedCallback();
}

void MapView::SquadWarBattle(const Halvex::SquadWarBattleResponse& data) {
    const Ref<SquadInfo> squad = _libModel->OurSquadInfo();
    if (!squad || _appGlobalState->AppState != AppState::Builder) return;
    squad->UpdateSquadWarMembersOnBattle(data);
    // The two names together identify an event. A second message with the same pair still updates
    // the members above and reaches the callback below, but leaves the total as it is.
    const std::string pair = data.AttackerName.ToString() + data.DefenderName.ToString();
    // The beginning and the end of an event count once.
    if (std::ranges::count(_squadwarEvents, pair) == 0) {
        _squadwarEvents.push_back(pair);
        ++_totalSquadwarEvents;
        SquadwarEventsCountChanged();
    }
    SquadWarBattleCallback(data);
}

void MapView::SaveNewTotalSquadwarEvents() {
    // From here on all events so far are known. The pairs are dropped with them, and the count is
    // stored with its war, because LoadSquadWarEvents trusts it for that war only.
    _knownSquadwarEvents = _totalSquadwarEvents;
    _squadwarEvents.clear();
    StaticDependenciesHolder::StoredPrefsManager->SetInt(KnownEventsKey, _knownSquadwarEvents);
    StaticDependenciesHolder::StoredPrefsManager->SetInt(WarOfKnownEventsKey, LatestWar(*_libModel));
    StaticDependenciesHolder::StoredPrefsManager->Save();
    SquadwarEventsCountChanged();
}

void MapView::LoadSquadWarEvents() {
    const Ref<SquadBasicInfo> squad = _libModel->OurSquadBasicInfo();
    // Without a squad the total is 0, and a stored count above that is then reset below.
    _totalSquadwarEvents = squad ? squad->events_counter : 0;
    _knownSquadwarEvents = StaticDependenciesHolder::StoredPrefsManager->GetInt(KnownEventsKey);
    const int32_t war = StaticDependenciesHolder::StoredPrefsManager->GetInt(WarOfKnownEventsKey);
    // The known events were another war's, or another squad's.
    if (war != LatestWar(*_libModel) || _totalSquadwarEvents < _knownSquadwarEvents) _knownSquadwarEvents = 0;
    SquadwarEventsCountChanged();
}

} // namespace orvanta
