#pragma once

#include "engine/scene/SceneObject.h"
#include "visuals/army/FactoryAddress.h"

namespace orvanta {

enum class AreaGroupType : int32_t { Ground = 0, Flying = 1 };
enum class NavMeshAgentType : int32_t { Humanoid = 0, Mid = 1, Big = 2 };
BOOST_DESCRIBE_ENUM(NavMeshAgentType, Humanoid, Mid, Big)

enum class NavMeshAreaName : int32_t { // as the navigation of the bases calls its areas
    DefaultBaseWalkable = 0,
    DefaultBaseRoad,
    DefaultBaseFlying,
    ZergBaseWalkable,
    ZergBaseRoad,
    ZergBaseFlying
};
BOOST_DESCRIBE_ENUM(NavMeshAreaName, DefaultBaseWalkable, DefaultBaseRoad, DefaultBaseFlying, ZergBaseWalkable,
                    ZergBaseRoad, ZergBaseFlying)

struct AreaGroupKey {
    FactoryLocationType _locationType{};
    AreaGroupType _areaGroup{};
    auto operator<=>(const AreaGroupKey&) const = default;
};

struct UnitNavMeshDesc { // how the units of one class move on a base
    static constexpr float MotionStopTimeout = 0.4f, MotionStopDistance = 4; // so long a stall, so near the goal

    orvanta::AreaGroupType AreaGroupType{};
    float Speed = 0, AngularSpeed = 0, Acceleration = 0, Radius = 0, Height = 0;
    float AnimationRefSpeed = Speed; // At this speed it walks as its clip does.
    float MotionStopVelocity = 1, Rotation180Time = 1.25f;
};

// Gives a unit's model the controller by which it lives on a base, outside of battles.
class UnitLifeControllerFactory {
public:
    // None for a class that lives on no base.
    template <class T>
    static T* AddUnitLifeController(SceneObject& obj, int32_t unitId, FactoryLocationType locationType) {
        const UnitNavMeshDesc* desc = FindDesc(unitId);
        if (!desc) return nullptr;
        T& controller = obj.AddComponent<T>();
        controller.Init(*desc, locationType);
        return &controller;
    }
    static void RemoveUnitLifeController(SceneObject* obj);

    static AreaGroupType GetAreaGroupTypeByUnitId(int32_t id);
    static int32_t GetAgentTypeId(NavMeshAgentType agentType); // -1: the navigation knows no such type
    static int32_t GetAreaMask(FactoryLocationType locationType, AreaGroupType areaGroupType);

private:
    static const UnitNavMeshDesc* FindDesc(int32_t unitId);
};

} // namespace orvanta
