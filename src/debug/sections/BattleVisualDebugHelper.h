/*
 * Declares static helpers only: no instance is needed, and the flags and UnitsForPath are one
 * state shared by the whole program.
 */
#pragma once

#include "core/values/Int2.h"
#include "engine/base/Maths.h"
#include "engine/base/tasks/Task.h"
#include "engine/scene/Fwd.h"

namespace orvanta {

class BattleVisualDebugHelper { // texts over the objects of a battle
public:
    inline static bool DamageAndHP = false;
    inline static bool DisableAttackDistance = false, ShowTurretTarget = false;
    inline static std::vector<int32_t> UnitsForPath; // by class

    static void AddUnitToShowPath(int32_t classId);
    // A class that was not added is ignored.
    static void RemoveUnit(int32_t classId) { std::erase(UnitsForPath, classId); }
    static bool PathEnabledForUnit(int32_t classId) { return std::ranges::count(UnitsForPath, classId) > 0; }
    // The path comes by value, so the task has its own copy whatever becomes of the caller's.
    static Task<> ShowPath(std::vector<Int2> path); // for a moment, which it waits

    // Pair this with ReleaseDefaultCube so that the cube goes back to the pool.
    static SceneObject* RequestDefaultCube(const Vector3& position);
    static void ReleaseDefaultCube(SceneObject* cube);
    static SceneObject* RequestDefaultBubbleAndSetup(const Vector3& position, Transform* follow,
                                                     std::optional<Vector3> offset = {});
    static void UpdateHint(SceneObject* bubble, const std::string& text);
    static void ReleaseDefaultBubble(SceneObject* bubble);
};

} // namespace orvanta
