#pragma once

#include "engine/scene/Transform.h"
#include "visuals/camera/ISelectableSceneObject.h"
#include "visuals/controllers/EffectsControllerBase.h"

namespace orvanta {

class RefCounted;

// It stands on the base of a tournament's winner, a little higher when the port's plate lies under it.
class TournamentCupViewController : public EffectsControllerBase, public ISelectableGameObject {
public:
    void AfterInstantiateImpl(RefCounted* parentLogicObject) override;
    bool OnHit() override { return true; }

    Vector3 Position;
    Handle<Transform> HeightOffsetTransform;

    BOOST_DESCRIBE_CLASS(TournamentCupViewController, (EffectsControllerBase), (Position, HeightOffsetTransform), (),
                         ())
};

} // namespace orvanta
