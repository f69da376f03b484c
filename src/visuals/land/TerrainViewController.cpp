/*
 * Shows and hides groups of terrain objects to fit the state of the game. The app state is
 * compared each frame and selects the builder or the battle group, while the aurora and cargo ship
 * places change when their methods are called. Instantiate brings both places to a known state
 * first, and the last values are remembered so that repeated calls cost nothing.
 */
#include "visuals/land/TerrainViewController.h"

#include "core/services/StaticDependenciesHolder.h"
#include "engine/scene/Fields.h"
#include "render/managers/BackPlateDescHolder.h"
#include "visuals/land/LightingDescriptionHolder.h"

namespace orvanta {

static const Registered<TerrainViewController> registered;

// Empty handles are skipped, so a terrain need not fill in every object.
static void Switch(bool active, std::initializer_list<Handle<SceneObject>> objects) {
    for (const Handle<SceneObject>& object : objects)
        if (object) object->SetActive(active);
}

TerrainViewController::TerrainViewController() = default;
TerrainViewController::~TerrainViewController() = default;

void TerrainViewController::Instantiate() {
    // Both flags are set to the opposite of what follows. Otherwise a flag that is already false
    // would make the calls return early and leave the objects as the scene had them.
    _lastAvailableAurora = _lastAvailableCargoShip = true;
    OnAuroraAvailableChange(false);
    OnCargoShipAvailableChange(false);
}

void TerrainViewController::OnFrame() {
    const AppState state = StaticDependenciesHolder::AppGlobalState->AppState;
    if (state == _lastState) return;
    // This also stores the new state, so UpdateImpl runs once per change and not on each frame.
    OnStateChange(state);
    UpdateImpl();
}

void TerrainViewController::OnStateChange(AppState state) {
    _lastState = state;
    // A replay counts as a fight, and every other state shows the builder group.
    const bool isFight = state == AppState::Battle || state == AppState::Replay;
    Switch(!isFight, {BuilderGroup});
    Switch(isFight, {BattleGroup});
    // The hook runs after the groups are switched, so it finds them in their new state.
    OnStateChangeImpl(state);
}

void TerrainViewController::OnAuroraAvailableChange(bool available) {
    if (std::exchange(_lastAvailableAurora, available) == available) return;
    Switch(available, {AuroraPlaceOn, AuroraPlaceOn_AO});
    Switch(!available, {AuroraPlaceOff, AuroraPlaceOff_AO});
}

void TerrainViewController::OnCargoShipAvailableChange(bool available) {
    if (std::exchange(_lastAvailableCargoShip, available) == available) return;
    // The builder and battle copies follow the same flag together, so a later change of app state
    // needs no further switching here.
    Switch(available,
           {BuilderCargoShipPlaceOn, BuilderCargoShipPlaceOn_AO, BattleCargoShipPlaceOn, BattleCargoShipPlaceOn_AO});
    Switch(!available, {BuilderCargoShipPlaceOff, BuilderCargoShipPlaceOff_AO, BattleCargoShipPlaceOff,
                        BattleCargoShipPlaceOff_AO});
}

void TerrainViewController::SetupMarkerStartPoint(bool enable) {
    Switch(enable, {MarkerStartPoint});
}

void TerrainViewController::SetParticlesActive(bool isActive) {
    for (const Handle<SceneObject>& particles : _particles) Switch(isActive, {particles});
}

// The pointer can be null when no description is set, so callers should test it.
BackPlateDescHolder* TerrainViewController::BackplatesDescription() const {
    return _backplatesDescription.Get();
}

LightingDescriptionHolder* TerrainViewController::LightingDescription() const {
    return _lightingDescription.Get();
}

} // namespace orvanta
