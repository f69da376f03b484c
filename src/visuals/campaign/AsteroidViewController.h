#pragma once

#include "visuals/campaign/AsteroidPathSlots.h"
#include "visuals/controllers/EffectsControllerBase.h"

namespace orvanta {

class Material;

enum class AsteroidObjectType_ENUM : int32_t { EMPTY = 0, PLAYER_BUILDING = 1, DROP_POD = 2, UNIT = 3, LOCKED = 4 };
enum class AsteroidAnimationState_ENUM : int32_t { IDLE = 0, CAPTURE = 1 };

class AsteroidViewController : public EffectsControllerBase { // an asteroid, and what stands on it
public:
    Vector3 HarvesterPlace, BuildingPlace; // offsets from its middle
    float HarvesterGMPathUpOffset = 0;     // the height of the paths that lead to it
    Ref<orvanta::AsteroidPathSlots> AsteroidPathSlots;

    void CheckBuildingItem(bool forceDelete, AsteroidObjectType_ENUM type, std::string_view buildingCode);
    void SetAnimationState(float startDelay, AsteroidAnimationState_ENUM state, AsteroidObjectType_ENUM fromType,
                           AsteroidObjectType_ENUM toType, std::string_view fromCode, std::string_view toCode);
    bool AnimationIsPlaying() const;
    void PlayBattleEffect(float delay);
    void OnAsteroidSelectedChanged(bool selected);
    void SwitchWireframeObject(bool active, Material* material);
};

} // namespace orvanta
