#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class SquadInfo;

class FavouriteSquads { // the squads that the player has marked, by their ids
public:
    static FavouriteSquads& Instance();

    bool shouldRefresh = true; // the list changed since the friends were read last
    void Add(const Ref<SquadInfo>& squad);
    void Remove(SquadInfo& squad);
    void Clear() { _squads.clear(); }
    std::vector<Ref<SquadInfo>> Squads() const;

private:
    std::map<int32_t, Ref<SquadInfo>> _squads;
};

} // namespace orvanta
