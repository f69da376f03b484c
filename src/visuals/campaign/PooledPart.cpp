/*
 * Borrows one object at a time from the pool and copes with requests that overlap. Each Load and
 * Release raises a generation number, and a finished request keeps its object only if the number
 * is still the one it started with.
 */
#include "visuals/campaign/PooledPart.h"

#include "engine/scene/SceneObject.h"
#include "render/pools/ObjectsPool.h"

namespace orvanta {

PooledPart::PooledPart(ObjectPrefabType type, std::string version, bool forceDelete)
    : _state(std::make_shared<State>(State{.Type = type, .Version = std::move(version), .ForceDelete = forceDelete})) {}

PooledPart::~PooledPart() {
    ++_state->Generation;
}

Task<bool> PooledPart::Load(std::string code, Vector3 position) {
    Release();
    // The owner may be gone after the wait, so from here on only this copy and locals are used.
    // The generation is read after Release has raised it, which makes it this request's own.
    const std::shared_ptr<State> state = _state;
    const int32_t generation = state->Generation;
    state->IsLoading = true;
    ObjectsPool& pool = ObjectsPool::instance();
    const auto made =
        co_await pool.request_obj_instance_async(code, state->Version, position, {}, state->Type).Quietly();
    if (generation != state->Generation) {
        // IsLoading is left alone here, as it may belong to a newer request by now.
        if (made.Value) pool.disable_obj(made.Value.Get(), code, state->Version, state->Type, state->ForceDelete);
        co_return false;
    }
    state->IsLoading = false;
    state->Object = made.Value;
    state->Code = std::move(code);
    co_return true;
}

void PooledPart::Release() {
    ++_state->Generation;
    _state->IsLoading = false;
    if (SceneObject* object = std::exchange(_state->Object, {}).Get())
        ObjectsPool::instance().disable_obj(object, _state->Code, _state->Version, _state->Type, _state->ForceDelete);
}

} // namespace orvanta
