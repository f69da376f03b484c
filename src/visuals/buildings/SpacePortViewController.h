/*
 * Declares a factory part that joins effects, a fill state and selection in one view, with a lamp
 * renderer and a rectangle for placing units as its described fields.
 */
#pragma once

#include "visuals/army/FactoryAddress.h"
#include "visuals/buildings/FactoryPartStates.h"
#include "visuals/buildings/FactoryPartWithFillStateHelper.h"
#include "visuals/camera/ISelectableSceneObject.h"
#include "visuals/controllers/EffectsControllerBase.h"

namespace orvanta {

class Renderer;

class SpacePortViewController : public EffectsControllerBase,
                                public IFactoryPartWithFillState,
                                public ISelectableGameObject {
public:
    void OnReleaseImpl() override;
    void SetFactoryFillState(FactoryFillStateType state) override;
    // Reports every hit as taken and does nothing else here.
    bool OnHit() override { return true; }

    Handle<Renderer> RendererLampMesh;
    // The rectangle lies flat, so its height runs along z and it holds nothing about how high a
    // unit stands.
    Rect UnitPlaceRect; // Units stand here: x and y are its own x and z.

private:
    FactoryPartWithFillStateHelper _fillStateHelper;

    BOOST_DESCRIBE_CLASS(SpacePortViewController, (EffectsControllerBase), (RendererLampMesh, UnitPlaceRect), (), ())
};

} // namespace orvanta
