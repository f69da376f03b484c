/*
 * Keeps the model's records of the session consistent when squad data, attacks or a war's state
 * change, and derives from them what other code may show or do. SetOurSquadInfo is the center: it
 * swaps in the new squad, carries over war members, may trigger the copy of the base for the war,
 * refreshes the short squad record and then tells listeners. The value of squad_war_version
 * decides where war data lives: versions other than 2 rely on stored states, while version 2 asks
 * SquadWarHelper. Badges and names are picked by the state the app is in.
 */
#include "model/world/LibModel.h"
#include "app/root/AppGlobalState.h"
#include "app/root/AppViews.h"
#include "app/signals/SquadSignals.h"
#include "battle/objects/MapObject.h"
#include "config/ConfigConstants.h"
#include "config/ConfigLoader.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "core/collections/DictionaryUtils.h"
#include "core/collections/FixedSizeQueue.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Error.h"
#include "engine/base/SignalBus.h"
#include "engine/base/text/Strings.h"
#include "engine/scene/SystemInfo.h"
#include "features/chat/ChatMuteHelper.h"
#include "features/squad/SquadDataLoaderHelper.h"
#include "features/squadwar/SquadWarHelper.h"
#include "model/modifiers/ModifierValues.h"
#include "platform/account/UserInfo.h"
#include "platform/statistics/StatSender.h"
#include "sync/commands/BasicAction.h"
#include "sync/commands/SquadActions.h"
#include "sync/records/Attack.h"
#include "sync/records/SquadInfo.h"
#include "sync/records/SquadWarMember.h"
#include "sync/records/SyncData.h"
#include "views/base/BuilderMapView.h"

// What the model decides by the records of the session: squad wars, badges, names.
namespace orvanta {
namespace {

enum ObjectState : int32_t { Building = 1, Normal = 2 };

// Gives callers a badge they can use without a check when none is stored.
Ref<Badge> OrDefault(const Ref<Badge>& badge) {
    return badge ? badge : Badge::GetDefaultBage();
}

std::string Decorated(const Ref<UserParams>& params, const std::string& name) {
    return params ? params->GetNameWidthGoldenPassTag(name) : name;
}

} // namespace

void LibModel::ResetSessionIdToNewSession(bool sendLogin, bool needResetAttacks) {
    // Everything tied to the old session is dropped before the new id and token are set, and the
    // login goes out last so that it follows both. The token starts out as the device's
    // identifier.
    InviteToSquadHelper::Clear();
    if (needResetAttacks) ResetAttacks();
    ResetOurSquadInfo();
    ResetSquadsFindToJoinResults();
    SessionId = NEW_SESSION_ID;
    SessionToken = SystemInfo::DeviceUniqueIdentifier();
    if (sendLogin) Holder::StatSender->SendLogin();
}

// The war's members are asked for apart, and an answer about the squad does not bring them.
static void KeepWarMembers(const SquadInfo& before, SquadInfo& squad) {
    // Members are carried over only within the same squad and only when the new record brings none
    // of its own; otherwise old members would replace fresh ones.
    if (before.id != squad.id || !squad.squad_war.empty()) return;
    squad.squad_war_id = before.squad_war_id;
    squad.enemy_squad = before.enemy_squad;
    squad.squad_war = before.squad_war;
    squad.squad_war_enemy = before.squad_war_enemy;
    // The member objects are shared and not copied, so their link back still names the earlier
    // squad until it is set here.
    for (const SquadInfo::WarMembers* side : {&squad.squad_war, &squad.squad_war_enemy})
        for (const Ref<SquadWarMember>& member : *side) member->SquadInfo = &squad;
}

void LibModel::SetOurSquadInfo(Ref<SquadInfo> value) {
    // The new value is in place before anything below runs, so methods called from here that ask
    // for our squad already see it, while the earlier one stays alive in the local reference.
    const Ref<SquadInfo> before = std::exchange(_ourSquadInfo, std::move(value));
    // Members are worth keeping only if the earlier record belonged to the war that is running
    // now.
    const bool isAtWar = SquadWar() && SquadWar()->current && before && SquadWar()->current->id == before->squad_war_id;
    if (isAtWar && _ourSquadInfo && ConfigConstants::squad_war_version == 2) KeepWarMembers(*before, *_ourSquadInfo);
    if (before) {
        before->ClearAttacks();
        // A change can be noticed only against an earlier record, so the first squad loaded in a
        // session does not cause a copy of the base here.
        if (_ourSquadInfo && ConfigConstants::squad_war_version != 2 &&
            before->squad_war_state != _ourSquadInfo->squad_war_state) {
            UpdateSquadWarSection(_ourSquadInfo->squad_war_state);
        }
    }
    OurSquadInfoLoadingState = _ourSquadInfo ? LoadingStateEnum::LOADED : LoadingStateEnum::EMPTY;
    // The short record is brought up to date before the notifications, so listeners that read the
    // role or the badge do not get old values.
    if (_ourSquadInfo && m_ourSquadBasicInfo) TakeOverMembers(*_ourSquadInfo);
    SquadInfoChanged();
    Holder::Signals->Fire(SquadInfoChangedSignal(_ourSquadInfo));
}

void LibModel::TakeOverMembers(SquadInfo& squad) {
    SquadBasicInfo& basic = *m_ourSquadBasicInfo;
    basic.squad_war_state = squad.squad_war_state;
    basic.last_matchmaking_run = squad.last_matchmaking_run;
    basic.badge = squad.badge;
    basic.lvl = squad.lvl;
    basic.exp = squad.exp;
    // The lowest assumption comes first and is replaced once the player is found among the
    // members; without members the role stays recruit.
    basic.role = static_cast<int32_t>(SquadMemberRole::recruit);
    if (!squad.members.empty()) {
        // Sorting has to come before the search, as the iterator found below would otherwise point
        // at a different member.
        squad.SortSquadMembers();
        const auto own = std::ranges::find_if(squad.members, [](const Ref<SquadMember>& member) {
            return Holder::UserInfo->CheckOurNameOrUid(member->name) || // The name is not known yet at the start.
                   Holder::UserInfo->CheckOurNameOrUid(member->uid);
        });
        if (own != squad.members.end()) basic.role = (*own)->type;
        squad.RefreshOnlines();
    }
    SortSquadWarMembers(squad.squad_war);
    SortSquadWarMembers(squad.squad_war_enemy);
}

void LibModel::ResetOurSquadInfo() {
    // The short record goes first, so listeners told by the detailed reset find both records gone.
    // The signal for the cleared squad follows at the end.
    m_ourSquadBasicInfo = nullptr;
    ResetOurSquadDetailedInfo();
    Holder::Signals->Fire<OurSquadInfoCleared>();
}

// Leaves the short record alone, so badge, role and war state stay readable while the details are
// absent. SetOurSquadInfo still notifies listeners, with null.
void LibModel::ResetOurSquadDetailedInfo() {
    OurSquadInfoLoadingState = LoadingStateEnum::EMPTY;
    SetOurSquadInfo(nullptr);
}

void LibModel::ReadNumberOfSavedOppenentsID() {
    const Dictionary* scan = Holder::ConfigLoader->Section({"other", "scan"});
    const int32_t count = DictionaryUtils::GetIntOrDefault(scan, "numberOfOppenentsID", 3);
    // Starts an empty queue, so ids gathered earlier are dropped. A configured 0 or negative
    // number still gives room for one.
    LastOppenentsIDs = std::make_unique<FixedSizeQueue<std::string>>(std::max(1, count));
}

void LibModel::SetBattleTrophies(const Dictionary* data) {
    const Dictionary* trophies = data != nullptr ? (*data)["battle_trophies"].AsDictionary() : nullptr;
    if (trophies == nullptr) return;
    // The numbers are gathered apart and moved over at the end: a value such as "x" throws
    // halfway, and the earlier trophies then stay complete. A text such as "7" becomes 7.
    Numbers numbers;
    for (const auto& [key, value] : *trophies) numbers.Set(key, value.ToInt());
    battle_trophies = std::move(numbers);
}

Ref<Dictionary> LibModel::GetOpponentClone() const {
    // A missing response is an error of the caller and not an empty opponent. No copy is made
    // here.
    if (!ResponseWithOpponent) throw InvalidOperationError("ResponseTextWithOpponent is null!");
    return ResponseWithOpponent->opponent;
}

int32_t LibModel::GetScanDebt() {
    return GetFromOurWorldNoDry(WorldSections::Online, "sc", "sd");
}

Ref<SquadWarMember> LibModel::GetOurSquadWarMemberData() const {
    return GetSquadWarMemberData(Holder::UserInfo->userName());
}

Ref<SquadWarMember> LibModel::GetSquadWarMemberData(std::string_view name) const {
    return GetSquadWarMemberData(true, name);
}

Ref<SquadWarMember> LibModel::GetSquadWarMemberData(bool our, std::string_view name) const {
    return SquadInfo::GetSquadWarMember(OurSquadInfo().get(), our, name);
}

SquadWarState LibModel::GetWarState() const {
    // Outside version 2 the state is the one last stored in the short record; with version 2 it is
    // worked out anew from the visual state at each call.
    if (ConfigConstants::squad_war_version != 2) {
        return m_ourSquadBasicInfo ? m_ourSquadBasicInfo->squad_war_state : SquadWarState::none;
    }
    switch (Holder::SquadWarHelper->CurrentSquadWarVisualState()) {
    case SquadWarVisualStates::Preparing:
        return SquadWarState::preparing;
    case SquadWarVisualStates::Active:
        return SquadWarState::active;
    // Both the counting of results and the truce after it count as results.
    case SquadWarVisualStates::CalculatingResults:
    case SquadWarVisualStates::Truce:
        return SquadWarState::results;
    default:
        return SquadWarState::none;
    }
}

bool LibModel::CanEditWarBase() {
    if (squadId == 0) return false;
    if (ConfigConstants::squad_war_version == 1) {
        // Compares with the squad_id that UpdateSquadWarSection put on object 1 of the war copy. A
        // copy made for a former squad carries another number and cannot be edited.
        if (GetFromOurWorldNoDry(WorldSections::MapSquadWar, "1", "squad_id") != squadId) return false;
    } else if (!SquadWar() || !SquadWar()->current || !SquadWar()->our_world) {
        return false;
    }
    // Being in the squad is not enough; the player must also be among the members of this war.
    return GetOurSquadWarMemberData() != nullptr;
}

// Adds the time limit to CanEditWarBase: the base can be changed only during preparations. True
// means that editing is refused.
bool LibModel::CanNotEditWarBaseAllChecks() {
    return squadId == 0 || !CanEditWarBase() || GetWarState() != SquadWarState::preparing;
}

// The war is fought on a copy of the base, as it stands when preparations begin.
void LibModel::UpdateSquadWarSection(SquadWarState newState) {
    // Works only on the step into preparing, for a player who takes part, with a loaded world.
    // Version 2 keeps its war world elsewhere and needs no copy.
    if (newState != SquadWarState::preparing || ConfigConstants::squad_war_version == 2 ||
        !GetOurSquadWarMemberData() || !OurWorldLoaded()) {
        return;
    }
    const Value map = (*our_world)["map"];
    if (map.AsDictionary() == nullptr) return;
    try {
        // The copy is deep because the steps below rewrite objects in it; with shared objects the
        // player's real base would change too. It is put in the world first and then changed in
        // place.
        const Value copy = map.DeepCopy();
        our_world->Set("map_sw", copy);
        Dictionary* center = (*copy.AsDictionary())["1"].AsDictionary();
        if (center == nullptr) return;
        // Marks whose war the copy belongs to, which CanEditWarBase checks later.
        center->Set("squad_id", squadId);
        MangleSquadWarMap(copy.AsDictionary());
    } catch (...) {
        // A failure is logged and goes no further, so the squad update that led here can finish.
        zoLog::Error(this, "Error trying to copy map_sw to map after war state changed to preparing",
                     std::current_exception());
    }
}

// What is being built or upgraded takes part as it was before.
void LibModel::MangleSquadWarMap(Dictionary* mapSw) {
    if (mapSw == nullptr) return;
    // Only tables inside the map are changed while the loop runs; adding or removing objects here
    // would disturb the iteration.
    for (const auto& [id, value] : *mapSw) {
        Dictionary* object = value.AsDictionary();
        if (object == nullptr) continue;
        const Dictionary* item =
            Holder::ConfigQueryHelpers->GetConfigItemByCode(DictionaryUtils::GetIntOrDefault(object, "code", 0));
        if (item == nullptr || DictionaryUtils::GetIntOrDefault(object, "state", 0) != Building) continue;
        const int32_t former = DictionaryUtils::GetIntOrDefault(item, "UpgradeFrom", 0);
        // Above level 1 the object goes back to what it was upgraded from: code 7 at level 3
        // becomes 6. At level 1 there is no former stage, so the code stays and the building
        // counts as finished.
        if (DictionaryUtils::GetIntOrDefault(item, "level", 0) > 1 && former > 0) object->Set("code", former);
        object->Set("state", int32_t(Normal));
        // Clears the finishing time, which would have no meaning in the Normal state.
        object->Set("at", 0);
    }
}

void LibModel::UpdateSquadwarState(Halvex::SquadWarState changed) {
    const auto number = static_cast<int32_t>(changed);
    // The two enums are matched by number. Anything outside 1 to 4 becomes none, so an unknown
    // value cannot enter the records.
    const auto state = number >= 1 && number <= 4 ? static_cast<SquadWarState>(number) : SquadWarState::none;
    if (m_ourSquadBasicInfo) m_ourSquadBasicInfo->squad_war_state = state;
    if (const Ref<SquadInfo> squad = OurSquadInfo()) squad->squad_war_state = state;
    SquadDataLoaderHelper::Instance().GetSquadInfo(true, std::nullopt);
}

// The server learns it from the player's world.
void LibModel::SetLastAttacksSeen() {
    // With no attacks, or none unseen, nothing is written and no action is run.
    if (!Attacks() || std::ranges::all_of(*Attacks(), &Attack::seen)) return;
    int32_t newest = 0;
    for (const auto& attack : *Attacks()) {
        attack->seen = true;
        // The newest time is taken over the whole list, including attacks seen before, so the
        // saved mark does not fall behind them.
        newest = std::max(newest, attack->created_at);
    }
    New<SaveValToModelAction>("attacks", "seen_at", newest)->RealRun();
}

int32_t LibModel::GetLastSquadWarId() {
    const Dictionary* from = our_world.get();
    // Version 1 keeps the war copy in the player's own world under "map_sw"; the other versions
    // read "map" of the war's own world.
    if (ConfigConstants::squad_war_version != 1) from = SquadWar() ? SquadWar()->our_world.get() : nullptr;
    const Dictionary* map =
        from != nullptr ? (*from)[ConfigConstants::squad_war_version == 1 ? "map_sw" : "map"].AsDictionary() : nullptr;
    int32_t last = 0;
    if (map == nullptr) return last;
    // Ids are compared as numbers, so 12 beats 3. A key that is no number counts as 0, as does an
    // empty map.
    for (const auto& [id, object] : *map) last = std::max(last, Strings::ParseInt(id).value_or(0));
    return last;
}

bool LibModel::CommanderSquadMessageAvailable(std::string_view playerName) {
    const BuilderMapView* home = Holder::AppViews->CityMapView();
    const MapObject* squad = home != nullptr ? home->FindSquad() : nullptr;
    if (squad == nullptr) return false;
    const auto message = New<SendMessageToSquadAction>(squad->Code(), squad->State(), squad->ObjectId(), playerName);
    // The action itself decides whether the message could be sent: a dry run with a result means
    // yes, and nothing is really sent.
    return !message->DryRun().empty();
}

Ref<Badge> LibModel::GetBadgeForSquadBuilding() const {
    switch (Holder::AppGlobalState->AppState) {
    case AppState::Battle:
    case AppState::Replay:
        return GetDefenderSquadBadge();
    case AppState::Visit:
        return Holder::UserInfo->visitSquadBadge;
    case AppState::Builder:
        // A short record may be there while squadId is 0; then the default badge is shown.
        return m_ourSquadBasicInfo && squadId != 0 ? m_ourSquadBasicInfo->badge : Badge::GetDefaultBage();
    default:
        return Badge::GetDefaultBage();
    }
}

Ref<Badge> LibModel::GetDefenderSquadBadge() const {
    switch (Holder::AppGlobalState->AppState) {
    case AppState::Battle:
        // In battle the defender is the player whose base is on screen, hence the badge kept for
        // visits. A replay has badges of its own, as neither side need be the current player.
        return OrDefault(Holder::UserInfo->visitSquadBadge);
    case AppState::Replay:
        return OrDefault(ReplayDefenderSquadBadge);
    default:
        return Badge::GetDefaultBage();
    }
}

Ref<Badge> LibModel::GetAttakerSquadBadge() const {
    switch (Holder::AppGlobalState->AppState) {
    case AppState::Battle:
        return OrDefault(m_ourSquadBasicInfo ? m_ourSquadBasicInfo->badge : nullptr);
    case AppState::Replay:
        return OrDefault(ReplayAttackerSquadBadge);
    default:
        return Badge::GetDefaultBage();
    }
}

std::string LibModel::GetReplayAttackerName() const {
    return Decorated(ReplayAttackerUserParams, ReplayAttackerName);
}

std::string LibModel::GetReplayDefenderName() const {
    return Decorated(ReplayDefenderUserParams, ReplayDefenderName);
}

} // namespace orvanta
