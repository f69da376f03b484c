/*
 * Maps squad roles to what they may do, with permissions built on one another: CanMessageToSquad
 * is the base, CanPrivateMessageToMember adds major, and CanAcceptApprentices adds sergeant. A
 * change to the base therefore reaches the others that call it.
 */
#pragma once

namespace orvanta {

// The numbers must stay as they are, since a squad record carries the role as a number that
// CanInviteToSquad casts to this type. They don't follow the permissions: commander is 0, sergeant
// 1 and major 4, so use the predicates and don't compare by size.
enum class SquadMemberRole : int32_t {
    commander = 0,
    sergeant = 1,
    recruit = 2,
    apprentice = 3,
    major = 4,
    general = 5,
    out_of_squad = 10000
};
BOOST_DESCRIBE_ENUM(SquadMemberRole, commander, sergeant, recruit, apprentice, major, general, out_of_squad)

class SquadMembersHelper { // what each role may do
public:
    static bool IsCommander(SquadMemberRole role) { return role == SquadMemberRole::commander; }
    static bool IsSergeant(SquadMemberRole role) { return role == SquadMemberRole::sergeant; }
    static bool IsReqruit(SquadMemberRole role) { return role == SquadMemberRole::recruit; }
    static bool IsApprentice(SquadMemberRole role) { return role == SquadMemberRole::apprentice; }
    static bool IsMajor(SquadMemberRole role) { return role == SquadMemberRole::major; }
    static bool IsGeneral(SquadMemberRole role) { return role == SquadMemberRole::general; }

    static bool CanMessageToSquad(SquadMemberRole role) { return IsCommander(role) || IsGeneral(role); }
    static bool CanStartSquadWar(SquadMemberRole role) { return CanMessageToSquad(role); }
    static bool CanEditSquadInfo(SquadMemberRole role) { return CanMessageToSquad(role); }
    static bool CanPrivateMessageToMember(SquadMemberRole role) { return CanMessageToSquad(role) || IsMajor(role); }
    static bool CanAcceptApprentices(SquadMemberRole role) {
        return CanPrivateMessageToMember(role) || IsSergeant(role);
    }
    static bool CanAcceptToSquadChatMessage(SquadMemberRole role) { return !IsApprentice(role); }
    static bool IsRoleAvailable(SquadMemberRole role);
    static bool CanInviteToSquad();
};

} // namespace orvanta
