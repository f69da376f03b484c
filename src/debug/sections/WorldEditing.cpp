/*
 * Gives debug handlers nested dictionaries to write into, and has the app receive its last
 * response again to rebuild a battle.
 */
#include "debug/sections/WorldEditing.h"

#include "app/root/App.h"
#include "core/services/StaticDependenciesHolder.h"

namespace orvanta {

Dictionary& WorldEditing::Branch(Dictionary& tree, std::string_view key) {
    if (!tree[key].AsDictionary()) tree.Set(key, New<Dictionary>());
    return *tree[key].AsDictionary();
}

void WorldEditing::ReloadBattle() {
    StaticDependenciesHolder::App->ReReceiveLastResponse(/*lastNeedWorld=*/false, /*lastOpponent=*/false);
}

} // namespace orvanta
