/*
 * Describes the effects that go with a building's start, flight and landing, and declares the two
 * tasks for the start and the landing. The effects can be set in two places: a data asset that
 * holds handles to descriptors, or descriptors kept on the view itself. IsNewSetup tells which of
 * the two counts.
 */
#pragma once

#include "engine/base/tasks/Cancellation.h"
#include "engine/scene/DataAsset.h"
#include "engine/scene/Transform.h"
#include "visuals/controllers/EffectsControllerBase.h"
#include "visuals/effects/VfxInstantiateHelper.h"

namespace orvanta {

class VfxInstantiatePropertiesHolder;

class BackplatePlatformVcPropHolder : public DataAsset {
public:
    Handle<VfxInstantiatePropertiesHolder> LiftUpVfxDesc, LiftUpLinkedVfxDesc, LoopVfxDesc, LiftDownVfxDesc;
    float LiftDownVfxDelay = 0;

    // A field added to the asset stays unknown to reflection until it is named in this list too.
    BOOST_DESCRIBE_CLASS(BackplatePlatformVcPropHolder, (DataAsset),
                         (LiftUpVfxDesc, LiftUpLinkedVfxDesc, LoopVfxDesc, LiftDownVfxDesc, LiftDownVfxDelay), (), ())
};

// A building flies on this platform. The effects of a start or a landing appear together, when all have come.
class BackplatePlatformViewController : public EffectsControllerBase {
public:
    void OnReleaseImpl() override;

    bool IsNewSetup = false; // PropHolder and LinkVfxTr count, not the fields between
    VfxInstantiateProperties LiftUpSmokeVfxDesc, LiftUpDebrisVfxDesc, FlyLoopVfxDesc, LiftDownSmokeVfxDesc;
    float LiftDownSmokeVfxDelay = 0;
    Handle<BackplatePlatformVcPropHolder> PropHolder;
    Handle<Transform> LinkVfxTr;

    // Both parameters are taken by value, so the coroutine keeps its own copies across its
    // suspensions.
    Task<> OnLiftUpTask(Vector3 in_startPoint, CancellationToken in_token);
    Task<> OnLiftDownTask(Vector3 in_destination, CancellationToken in_token);

private:
    RunSlot _onLiftUpOrDown;

    BOOST_DESCRIBE_CLASS(BackplatePlatformViewController, (EffectsControllerBase),
                         (IsNewSetup, LiftUpSmokeVfxDesc, LiftUpDebrisVfxDesc, FlyLoopVfxDesc, LiftDownSmokeVfxDesc,
                          LiftDownSmokeVfxDelay, PropHolder, LinkVfxTr),
                         (), ())
};

} // namespace orvanta
