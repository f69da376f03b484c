#pragma once

#include "engine/base/tasks/Cancellation.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

class SceneObject;

class PackModels {
public:
    static Task<Handle<SceneObject>> Load(int32_t packCode, bool shop, CancellationToken token); // It may give none.
};

} // namespace orvanta
