/*
 * Puts one world into all three places of the model and remembers what stood there. End and Pause
 * give a place back only if it still holds what they expect, so a world stored meanwhile survives.
 */
#include "model/world/ShownWorld.h"

#include "core/services/StaticDependenciesHolder.h"

namespace orvanta {

static LibModel& Model() {
    return *StaticDependenciesHolder::LibModel;
}

ShownWorld::ShownWorld(Ref<Dictionary> world) : _world(std::move(world)) {
    // Ended first, so that _before takes the player's own worlds and not the world shown until
    // now.
    if (_current) _current->End();
    _current = this;
    for (size_t i = 0; i < places.size(); ++i) _before[i] = std::exchange(Model().*places[i], _world);
}

void ShownWorld::End() {
    // Makes a second call harmless, such as the destructor's after an explicit End().
    if (_current != this) return;
    _current = nullptr;
    for (size_t i = 0; i < places.size(); ++i)
        if (Ref<Dictionary>& place = Model().*places[i]; place == _world) place = _before[i];
}

ShownWorld::Pause::Pause() : _shown(_current) {
    for (size_t i = 0; _shown && i < places.size(); ++i) {
        Ref<Dictionary>& place = Model().*places[i];
        // Inside another Pause this is false for places already given back, so the inner one
        // leaves them to the outer.
        _wasShown[i] = place == _shown->_world;
        if (_wasShown[i]) place = _shown->_before[i];
    }
}

ShownWorld::Pause::~Pause() {
    // If the showing ended or was replaced within the scope, there is nothing to bring back.
    if (!_shown || _shown.get() != _current) return;
    for (size_t i = 0; i < places.size(); ++i)
        if (Ref<Dictionary>& place = Model().*places[i]; _wasShown[i] && place == _shown->_before[i])
            place = _shown->_world;
}

void ExecuteAtHome(const std::function<void()>& method) {
    // Must come before model.world is read, or the shown world would be taken for the player's.
    const ShownWorld::Pause own;
    LibModel& model = Model();
    const bool isVisit = model.our_world && model.visit_world && model.world == model.visit_world;
    model.ExecuteOnWorld(isVisit ? model.our_world : model.world, method);
}

} // namespace orvanta
