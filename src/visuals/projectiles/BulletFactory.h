/*
 * Describes a shot and offers two ways to fire it: with a given flight time, or with one taken
 * from the shooter's next action.
 */
#pragma once

#include "engine/base/Maths.h"

namespace orvanta {

class BattleMapObject;
class MapObject;
class Transform;

class BulletFactory { // how a view fires a bullet
public:
    enum class CREATION_POSITION_SOURCE : int32_t { FROM_POSITION = 0, FROM_TRANSFORM_POSITION };
    enum class USE_START_DIRECTION : int32_t { DONT_USE = 0, USE };
    enum class TARGET_SOURCE : int32_t { WORLD_POSITION = 0, LOGIC_OBJECT };

    // The three enums decide which fields are read. FROM_TRANSFORM_POSITION takes position and
    // rotation from CreationTr, which must then be set; otherwise CreationPosition and
    // StartDirectionRotation serve. The rotation counts only with USE.
    struct Desc {
        std::string PrefabName;
        float FlyTime = 0; // seconds
        Handle<MapObject> ParentLogicObj;
        CREATION_POSITION_SOURCE CreationPositionSourceType{};
        USE_START_DIRECTION UseStartDirectionType{};
        Vector3 CreationPosition;
        Quaternion StartDirectionRotation;
        Handle<Transform> CreationTr;
        TARGET_SOURCE TargetSourceType{};
        Vector3 TargetPosition;
        Handle<BattleMapObject> TargetLogicObj;
    };

    static void CalculateLifetimeAndCreate(Desc desc, BattleMapObject& shooter); // it lands with the next action
    static void Create(const Desc& desc);
};

} // namespace orvanta
