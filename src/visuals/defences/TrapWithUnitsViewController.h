#pragma once

#include "visuals/controllers/EffectsControllerBase.h"

namespace orvanta {

class TrapWithUnitsViewController : public EffectsControllerBase { // a trap from which defenders come
public:
    enum class TRAP_MODE_ENUM : int32_t { TURN_OFF = 0, GROUND_DEFENCE, AIR_DEFENCE };
    BOOST_DESCRIBE_NESTED_ENUM(TRAP_MODE_ENUM, TURN_OFF, GROUND_DEFENCE, AIR_DEFENCE)

    ~TrapWithUnitsViewController() override;
    void OnGUISetupImpl(MapObject* logicMapObject) override;

    Handle<SceneObject> AirGroup, GroundGroup;

    void SetTrapMode(TRAP_MODE_ENUM mode);
    void SetUnscaledDeltaTime(bool unscaled);

    BOOST_DESCRIBE_CLASS(TrapWithUnitsViewController, (EffectsControllerBase), (AirGroup, GroundGroup), (), ())
};

} // namespace orvanta
