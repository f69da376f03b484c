/*
 * Keeps one shared map of marked squads by id; adding an id again replaces its record, and both
 * adding and removing set the flag on the record and ask for a refresh.
 */
#include "features/squad/FavouriteSquads.h"

#include "sync/records/SquadInfo.h"

namespace orvanta {

FavouriteSquads& FavouriteSquads::Instance() {
    static FavouriteSquads squads;
    return squads;
}

void FavouriteSquads::Add(const Ref<SquadInfo>& squad) {
    squad->is_favorite = true;
    _squads[squad->id] = squad;
    shouldRefresh = true;
}

void FavouriteSquads::Remove(SquadInfo& squad) {
    squad.is_favorite = false;
    _squads.erase(squad.id);
    shouldRefresh = true;
}

std::vector<Ref<SquadInfo>> FavouriteSquads::Squads() const {
    std::vector<Ref<SquadInfo>> squads;
    // They come in ascending order of id.
    for (const auto& [id, squad] : _squads) squads.push_back(squad);
    return squads;
}

} // namespace orvanta
