/*
 * Ties a decoration's lifetime to TrashPsRenderMgr, registering it on instantiation and
 * unregistering it on release, and works out the delay between particles.
 */
#include "render/managers/TrashViewController.h"

#include "engine/base/Random.h"
#include "engine/draw/particles/Particles.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "render/managers/TrashPsRenderMgr.h"

namespace orvanta {

static const Registered<TrashParamHolder> registeredHolder;
static const Registered<TrashViewController> registered;

TrashParamHolder::~TrashParamHolder() = default;
TrashViewController::~TrashViewController() = default;

float TrashPS::GetNextParticleSpawnInterval() const {
    if (!PS) return 1;
    // The rate is particles a second of simulated time: a rate of 0.5 at double speed gives 1 /
    // 0.5 / 2 = 1 second. The random argument can vary the interval between calls.
    return 1 / PS->Emission().RateOverTime.Evaluate(0, Random::Unit()) / PS->Main().SimulationSpeed;
}

void TrashViewController::AfterInstantiateImpl(RefCounted* parentLogicObject) {
    EffectsControllerBase::AfterInstantiateImpl(parentLogicObject);
    TrashPsRenderMgr::instance().RegisterTrash(this);
}

void TrashViewController::OnReleaseImpl() {
    EffectsControllerBase::OnReleaseImpl();
    TrashPsRenderMgr::instance().UnregisterTrash(this);
}

} // namespace orvanta
