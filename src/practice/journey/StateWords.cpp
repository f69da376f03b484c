/*
 * Gives the journey scripts a word that puts one building of each class on the shown base into a
 * given state and hands back how many classes it met. State and end are written both to the world
 * model and to the live object, which then refreshes itself, so that the two agree.
 */
#include "app/root/AppViews.h"
#include "battle/objects/ObjectStates.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/outside/ScriptHost.h"
#include "model/world/LibModel.h"
#include "practice/journey/JourneyWords.h"
#include "sync/queue/SyncQueue.h"
#include "views/base/HomeMapView.h"
#include "views/map/MapLists.h"

namespace orvanta {

// Behind the server's back, an hour before it ends: one building of each class.
static int32_t PutBuildingsInState(int32_t state) {
    auto* home = dynamic_cast<HomeMapView*>(Holder::AppViews->GetCurrentMapView());
    if (!home) throw Error("The base is not on the screen.");
    // A normal building waits for nothing, so its end is 0. With a server time of 1000, another
    // state ends at 4600.
    const int32_t end = state == ObjectStates::Normal ? 0 : Holder::SyncQueue->ServerTimeSec() + 3600;
    std::set<int32_t> classes;
    for (const Ref<MapObject>& building : ObjectsOf(home->MapObjectsGeneral)) {
        // The insertion fails for a class already seen, so only its first building is changed.
        if (!classes.insert(building->ClassId()).second) continue;
        const std::string id = std::to_string(building->ObjectId());
        Holder::LibModel->Debug_SetToWorldDirectly("map", id, "state", state);
        Holder::LibModel->Debug_SetToWorldDirectly("map", id, "at", end);
        building->SetState(state);
        building->SetAt(end);
        building->SetObjStateBasedOnState();
    }
    return static_cast<int32_t>(classes.size());
}

static const JourneyWords words([](ScriptHost& script) {
    script.SetFunction("put_buildings_in_state", [](int32_t state) { return PutBuildingsInState(state); });
});

} // namespace orvanta
