#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class SceneObject;
class ZoText;

// Lists the buffs of one side under a heading, where the configuration allows that; without any it hides the group.
void ShowBattleBonuses(const Handle<SceneObject>& group, ZoText& label, ZoText& list, std::string_view heading,
                       const std::function<std::vector<std::string>()>& buffs);

} // namespace orvanta
