/*
 * Defines the squad roles and the notices for changes to a squad or its membership. Each notice is
 * plain data that names its squad by id, and the membership ones add the user.
 */
#pragma once

#include "net/messages/Message.h"
#include "net/messages/ValueObjects.h"

namespace orvanta::Halvex {

enum class SquadRole : int32_t { Commander = 0, Sergeant = 1, Recruit = 2, Apprentice = 3, Major = 4, General = 5 };
BOOST_DESCRIBE_ENUM(SquadRole, Commander, Sergeant, Recruit, Apprentice, Major, General)

struct SquadRoles { // the numbers are no order
    // Rank comes from the position here: General, number 5, stands second and Sergeant, number 1,
    // fourth. Apprentice is in neither list, so a search must handle a miss.
    static constexpr SquadRole SquadEnlistedRolesInPriorityOrder[] = {
        SquadRole::Commander, SquadRole::General, SquadRole::Major, SquadRole::Sergeant, SquadRole::Recruit};
    // Equals the list above without its last entry; change both together.
    static constexpr SquadRole SquadEnlistedRolesWithoutRecruitsInPriorityOrder[] = {
        SquadRole::Commander, SquadRole::General, SquadRole::Major, SquadRole::Sergeant};
};

struct SquadJoinedResponse {
    Halvex::SquadId SquadId;
    Halvex::UserUid UserUid;
    Halvex::UserName UserName;
};
BOOST_DESCRIBE_STRUCT(SquadJoinedResponse, (), (SquadId, UserUid, UserName))

struct SquadLeftResponse {
    Halvex::SquadId SquadId;
    Halvex::UserUid UserUid;
    Halvex::UserName UserName;
};
BOOST_DESCRIBE_STRUCT(SquadLeftResponse, (), (SquadId, UserUid, UserName))

struct SquadKickedResponse {
    Halvex::SquadId SquadId;
    Halvex::UserUid UserUid;
    Halvex::UserName UserName;
    bool Silent = false;
};
BOOST_DESCRIBE_STRUCT(SquadKickedResponse, (), (SquadId, UserUid, UserName, Silent))

struct SquadChangedResponse {
    // Only the id is sent, so what changed must be learned elsewhere.
    Halvex::SquadId SquadId;
};
BOOST_DESCRIBE_STRUCT(SquadChangedResponse, (), (SquadId))

} // namespace orvanta::Halvex
