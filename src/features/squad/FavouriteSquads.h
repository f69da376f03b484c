#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class SquadInfo;

// Holds the squads that the player has marked, by their ids.
class FavouriteSquads {
public:
    static FavouriteSquads& Instance();

    // The list changed since the friends were read last.
    bool shouldRefresh = true;
    void Add(const Ref<SquadInfo>& squad);
    void Remove(SquadInfo& squad);
    void Clear() { _squads.clear(); }
    std::vector<Ref<SquadInfo>> Squads() const;

private:
    std::map<int32_t, Ref<SquadInfo>> _squads;
};

} // namespace orvanta
