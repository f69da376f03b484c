#pragma once

#include "visuals/controllers/EffectsControllerBase.h"
#include "visuals/effects/VfxInstantiatePropertiesHolder.h"
#include "visuals/projectiles/TargetPositionProvider.h"

namespace orvanta {

class IRocketVC { // It flies by itself, and then goes back to its pool.
public:
    virtual ~IRocketVC() = default;
    virtual Task<> StartAttackTask(Ref<VfxHolder> self, std::shared_ptr<TargetPositionProvider> target,
                                   CancellationToken token) = 0;
};

class RocketProjectileFactory { // `onCreated` may tell the rocket more, before it starts.
public:
    using Context = EffectsControllerBase::AttackContextData;
    using Created = Callback<void(IRocketVC&)>;

    static void Create(const VfxInstantiatePropertiesHolderWithTr& rocket, const Context& context,
                       Created onCreated = {});
    static void Create(const VfxInstantiatePropertiesHolder& rocket, const Vector3& startPosition,
                       const Context& context, Created onCreated = {});
};

} // namespace orvanta
