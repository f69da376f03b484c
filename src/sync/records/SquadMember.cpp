/*
 * Answers questions about a squad member that his record alone can't settle, and turns a
 * tournament entry into a member record. AtWar looks him up by name in our squad from LibModel,
 * while live replays come from the OnlineStateManager singleton by name and uid. GetAsSquadMember
 * writes into a record of the list it is given, so whoever shares that record sees the changes.
 */
#include "sync/records/SquadMember.h"

#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Format.h"
#include "features/squad/OnlineStateManager.h"
#include "model/world/LibModel.h"
#include "sync/records/SquadInfo.h"

namespace orvanta {

bool SquadMember::AtWar() const {
    const Ref<SquadInfo> squad = StaticDependenciesHolder::LibModel->OurSquadInfo();
    return SquadInfo::GetSquadWarMember(squad.get(), true, name) != nullptr;
}

bool SquadMember::LiveReplayIsAvailable() const {
    OnlineStateManager& manager = OnlineStateManager::Instance();
    // An online member matches any live replay, an offline one only a replay in which he defends.
    return online_status ? manager.IsAnyLiveReplayAvailable(name, uid)
                         : manager.IsLiveReplayAvailableForDefender(name, uid);
}

std::string SquadMember::GetDisplayName() const {
    return UserParams::NameWithTag(user_params, name);
}

std::string SquadMember::ToString() const {
    return Format("[SquadMember name={0}, type={1}, level={2}, fame={3}, old_fame={4}, rank={5}, old_rank={6}, "
                  "online={7}, tournament_score={8}, tournament_old_score={9}]",
                  name, type, level, fame, old_fame, rank, old_rank, online_status, tournament_score,
                  tournament_old_score);
}

std::string TournamentSquadMember::GetDisplayName() const {
    return UserParams::NameWithTag(user_params, name);
}

Ref<SquadMember> TournamentSquadMember::GetAsSquadMember(const std::vector<Ref<SquadMember>>& members) const {
    const auto known = std::ranges::find(members, name, &SquadMember::name);
    const Ref<SquadMember> member = known != members.end() ? *known : New<SquadMember>();
    member->tournament_place = place_in_squad;
    member->tournament_score = score;
    member->tournament_old_score = old_score;
    member->name = name;
    member->level = level;
    member->uid = uid;
    // The role is only ever overwritten for someone who has left. Otherwise a known member keeps
    // his type, and a new record keeps the default 0.
    if (!in_squad) member->type = static_cast<int32_t>(SquadMemberRole::out_of_squad);
    return member;
}

} // namespace orvanta
