#pragma once

#include "core/collections/IScrollItemData.h"
#include "engine/base/Ref.h"
#include "features/squad/SquadMembersHelper.h"
#include "sync/records/IDisplayName.h"
#include "sync/records/UserParams.h"

namespace orvanta {

class SquadInfo;

// A player in a squad. His name is what identifies him.
class SquadMember : public RefCounted, public IDisplayName, public IScrollItemData {
public:
    std::string uid;
    std::string name;
    int32_t type = 0; // SquadMemberRole
    int32_t level = 0;
    int32_t fame = 0;
    int32_t old_fame = 0;
    int32_t rank = 0;
    int32_t old_rank = 0;
    Handle<SquadInfo> squad; // set by SetSquadForMembers
    bool selected = false;
    std::string separator_text;
    int32_t squad_units_donated_weekly = 0;
    bool online_status = false;
    bool participate_in_wars = true;
    bool in_other_war = false;
    bool is_separator = false; // a row between the groups of a list
    int32_t last_activity = 0; // server seconds
    int32_t squad_war_member_index = 0;
    bool ShowSquadWarMemberIcon = false;
    std::optional<int32_t> tournament_place;
    Ref<UserParams> user_params;
    std::optional<int32_t> tournament_score;
    std::optional<int32_t> tournament_old_score;

    std::string Name() const override { return name; }
    bool OutOfSquad() const { return type == static_cast<int32_t>(SquadMemberRole::out_of_squad); }
    bool AtWar() const;
    bool LiveReplayIsAvailable() const;
    std::string GetDisplayName() const override;
    std::string ToString() const;

    BOOST_DESCRIBE_CLASS(SquadMember, (),
                         (uid, name, type, level, fame, old_fame, rank, old_rank, selected, separator_text,
                          squad_units_donated_weekly, online_status, participate_in_wars, in_other_war, is_separator,
                          last_activity, squad_war_member_index, ShowSquadWarMemberIcon, tournament_place, user_params,
                          tournament_score, tournament_old_score),
                         (), ())
};

// A member as the squad tournament counts him.
class TournamentSquadMember : public RefCounted, public IDisplayName {
public:
    std::string uid;
    int32_t level = 0;
    std::string name;
    int32_t score = 0;
    int32_t old_score = 0;
    bool in_squad = false;
    int32_t place_in_squad = 0;
    Ref<UserParams> user_params;

    const std::string& Name() const { return name; }
    std::string GetDisplayName() const override;
    // The member of that name, changed in place; a new one when there is none.
    Ref<SquadMember> GetAsSquadMember(const std::vector<Ref<SquadMember>>& members) const;

    BOOST_DESCRIBE_CLASS(TournamentSquadMember, (),
                         (uid, level, name, score, old_score, in_squad, place_in_squad, user_params), (), ())
};

} // namespace orvanta
