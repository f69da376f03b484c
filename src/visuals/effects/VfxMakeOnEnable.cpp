/*
 * Creates the asset's effect under this object whenever the component is enabled, ending the run
 * before it and putting a time limit on the new one.
 */
#include "visuals/effects/VfxMakeOnEnable.h"

#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "visuals/controllers/EffectsControllerBase.h"
#include "visuals/effects/VfxInstantiateHelper.h"
#include "visuals/effects/VfxInstantiatePropertiesHolder.h"

namespace orvanta {

static const Registered<VfxMakeOnEnable> registered;

VfxMakeOnEnable::~VfxMakeOnEnable() = default;

Task<> VfxMakeOnEnable::MakeVfx() {
    // This comes before the Holder check, so a run in progress stops even if the asset has been
    // cleared since.
    _makeVfxTaskCts.Cancel();
    if (!Holder) co_return;
    CancellationSource run = _makeVfxTaskCts = CancellationSource::Create({DestroyToken()});
    // The constant is in milliseconds, the call takes seconds.
    run.CancelAfter(EffectsControllerBase::VFX_TIMEOUT_IN_MS / 1000.0f);
    VfxInstantiateProperties desc = Holder->Desc;
    desc.ParentTransform = &GetTransform();
    const auto creation =
        PlayCreateSound ? Holder->CreateVfxAsync(desc, run.Token()) : desc.CreateVFXAsync(run.Token());
    co_await creation.Quietly();
    run.Dispose(); // its own: the stored one may be a later run's by now
}

} // namespace orvanta
