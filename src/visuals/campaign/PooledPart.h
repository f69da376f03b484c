#pragma once

#include "engine/base/Maths.h"
#include "engine/base/tasks/Task.h"
#include "engine/outside/Fwd.h"
#include "render/pools/ObjectPrefabType.h"

namespace orvanta {

// One object from the pool that a view shows. What arrives after a newer request or a release goes straight back.
class PooledPart {
public:
    explicit PooledPart(ObjectPrefabType type, std::string version = "1", bool forceDelete = true);
    PooledPart(const PooledPart&) = delete;
    ~PooledPart();

    SceneObject* Get() const { return _state->Object.Get(); }
    bool IsLoading() const { return _state->IsLoading; }
    // False: the request is no longer wanted. True also when the pool has nothing of that code.
    Task<bool> Load(std::string code, Vector3 position = {});
    void Release();

private:
    struct State {
        ObjectPrefabType Type;
        std::string Version, Code;
        bool ForceDelete = true, IsLoading = false;
        int32_t Generation = 0;
        Handle<SceneObject> Object;
    };
    std::shared_ptr<State> _state; // A request may outlive its owner.
};

} // namespace orvanta
