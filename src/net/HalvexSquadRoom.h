#pragma once

namespace orvanta {

class HalvexSquadRoom { // who of the squad is online
public:
    const std::set<std::string, std::less<>>& UsersRepository() const; // names, some of them user ids
};

} // namespace orvanta
