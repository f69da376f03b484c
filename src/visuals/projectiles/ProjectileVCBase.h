#pragma once

#include "visuals/effects/VfxInstantiateHelper.h"

namespace orvanta {

enum class CleanupReason : int32_t { SCENARIO_SUCCESSFULLY_COMPLETE = 0, CLEANUP_MANAGER, MANUAL, DISPOSE };

class IProjectileVC {
public:
    virtual ~IProjectileVC() = default;
    virtual void Release(CleanupReason reason) = 0;
};

// On a pooled model that flies by itself: no map object gives it back, so it does that on its own.
class ProjectileVCBase : public Component, public IProjectileVC {
public:
    ~ProjectileVCBase() override;

    const CancellationToken& LifetimeToken() const { return _lifetimeToken; } // a new one for each flight
    void InitializeProjectile(Ref<VfxHolder> selfVfxHolder);
    void Release(CleanupReason reason) override;
    void Dispose() { Release(CleanupReason::DISPOSE); }
    void StopLifetimeCts() { _lifetime.Cancel(); }

protected:
    virtual void OnReleaseImpl() {}

private:
    RunSlot _lifetime;
    CancellationToken _lifetimeToken;
    Ref<VfxHolder> _selfVfxHolder;

    BOOST_DESCRIBE_CLASS(ProjectileVCBase, (Component), (), (), ())
};

class ProjectileVcCleanupManager { // knows what still flies, for the map that ends
public:
    static void AddProjectile(IProjectileVC& projectile);
    static void RemoveProjectile(IProjectileVC& projectile);
    static void ReleaseAll();
};

} // namespace orvanta
