/*
 * Declares the workers that animate a material over time and the factory that makes one for a set
 * of renderers, a submaterial index and a data asset. The worker base leaves the actual change to
 * private virtuals, one without a time argument and one that takes a step. It holds its run in a
 * slot, through which Dispose() cancels it.
 */
#pragma once

#include "engine/base/tasks/Cancellation.h"
#include "engine/base/tasks/Task.h"
#include "engine/draw/Fwd.h"
#include "engine/scene/DataAsset.h"
#include "visuals/animation/IUnscaleTimeSourceUser.h"

namespace orvanta {

// The property holder keeps its choice as one of these values. NONE has to stay 0, because that is
// what a value-initialised field holds.
enum class MaterialCustomAnimationEnum : int32_t { NONE = 0, ELECTRO_WAVE = 1, PLASMA = 2 };
BOOST_DESCRIBE_ENUM(MaterialCustomAnimationEnum, NONE, ELECTRO_WAVE, PLASMA)

class MaterialCustomAnimationPropHolder_Base : public DataAsset { // how a material changes over time
public:
    // The empty braces make this NONE until something sets it.
    MaterialCustomAnimationEnum MaterialCustomAnimationType{};

    BOOST_DESCRIBE_CLASS(MaterialCustomAnimationPropHolder_Base, (DataAsset), (MaterialCustomAnimationType), (), ())
};

// It follows the application's clock, so that all objects show the same at the same moment.
class MaterialCustomAnimationWorkerBase : public RefCounted, public IUnscaleTimeSourceUser {
public:
    bool UseUnscaleTimeSource() const override { return _useUnscaleTimeSource; }
    void SetUseUnscaleTimeSource(bool value) override { _useUnscaleTimeSource = value; }

    void SyncAndStartUpdateTask(CancellationToken in_cancellationToken);
    void Dispose() { _update.Cancel(); } // It can be started again.

private:
    virtual void SyncByTimeImpl() = 0;
    virtual void UpdateImpl(float in_dt) = 0;
    Task<> StartUpdateTask(CancellationToken token);

    RunSlot _update;
    bool _useUnscaleTimeSource = false;
};

class MaterialCustomAnimationWorkerFactory {
public:
    static Ref<MaterialCustomAnimationWorkerBase>
    CreateWorker(std::vector<Handle<Renderer>> in_rendererArray, int32_t in_submaterialIndex,
                 MaterialCustomAnimationPropHolder_Base* in_materialAnimationPropHolder,
                 CancellationToken in_cancellationToken);
};

} // namespace orvanta
