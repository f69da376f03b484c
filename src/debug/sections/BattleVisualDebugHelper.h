#pragma once

#include "engine/base/Maths.h"
#include "engine/scene/Fwd.h"

namespace orvanta {

class BattleVisualDebugHelper { // texts over the objects of a battle
public:
    inline static bool DamageAndHP = false;
    inline static bool DisableAttackDistance = false, ShowTurretTarget = false;

    static SceneObject* RequestDefaultCube(const Vector3& position);
    static void ReleaseDefaultCube(SceneObject* cube);
    static SceneObject* RequestDefaultBubbleAndSetup(const Vector3& position, Transform* follow,
                                                     std::optional<Vector3> offset = {});
    static void UpdateHint(SceneObject* bubble, const std::string& text);
    static void ReleaseDefaultBubble(SceneObject* bubble);
};

} // namespace orvanta
