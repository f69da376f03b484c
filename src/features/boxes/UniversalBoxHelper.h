#pragma once

#include "engine/base/tasks/Task.h"

namespace orvanta {

class SceneObject;
class ToolBase;

class UniversalBoxHelper {
public:
    static constexpr std::string_view HarvesterUniversalBoxPrefabPath =
        "Harvesters/UniversalContainer/UniversalContainer";

    int32_t GetUniversalBoxId(std::string_view boxId) const; // 0: there is no such box
    Task<Handle<SceneObject>> GetHarvesterUniversalBoxObject(CancellationToken cancellationToken); // a new model
    Task<> OpenUniversalBox(ToolBase& parent, std::string code); // It ends when the player has seen the content.
    std::string GetUniversalBoxIconId(int32_t code) const;
    std::string GetUniversalBoxName(int32_t code) const;
    std::string GetUniversalBoxPreviewName(std::string_view boxId) const; // It is "" for a box without a preview.
};

} // namespace orvanta
