#pragma once

#include "engine/base/tasks/Task.h"

namespace orvanta {

class SceneObject;

class UniversalBoxHelper {
public:
    static constexpr std::string_view HarvesterUniversalBoxPrefabPath =
        "Harvesters/UniversalContainer/UniversalContainer";

    int32_t GetUniversalBoxId(std::string_view boxId) const; // 0: there is no such box
    Task<Handle<SceneObject>> GetHarvesterUniversalBoxObject(CancellationToken cancellationToken); // a new model
};

} // namespace orvanta
