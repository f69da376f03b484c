/*
 * Keeps the lifetime of a projectile that flies by itself, and a list of those in flight.
 * InitializeProjectile enters it in the list and opens a new lifetime; Release ends both and gives
 * the model back. ReleaseAll does this for what is still listed.
 */
#include "visuals/projectiles/ProjectileVCBase.h"

#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<ProjectileVCBase> registered;

ProjectileVCBase::~ProjectileVCBase() = default;

void ProjectileVCBase::InitializeProjectile(Ref<VfxHolder> selfVfxHolder) {
    _selfVfxHolder = std::move(selfVfxHolder);
    ProjectileVcCleanupManager::AddProjectile(*this);
    _lifetimeToken = _lifetime.Restart({DestroyToken()});
}

// The lifetime ends first, so that no flight goes on moving a model that has been given back.
void ProjectileVCBase::Release(CleanupReason reason) {
    StopLifetimeCts();
    ProjectileVcCleanupManager::RemoveProjectile(*this);
    VfxInstantiateHelper::ClearLinkedVfxWithNullCheck(std::exchange(_selfVfxHolder, nullptr));
    OnReleaseImpl();
}

static std::unordered_map<IProjectileVC*, Handle<IProjectileVC>>& Flying() {
    static auto& flying = *new std::unordered_map<IProjectileVC*, Handle<IProjectileVC>>;
    return flying;
}

static bool isCleaning = false;

void ProjectileVcCleanupManager::AddProjectile(IProjectileVC& projectile) {
    // The clear at the end of ReleaseAll would drop a newcomer without releasing it.
    if (isCleaning) throw InvalidOperationError("Cannot add projectiles during cleanup.");
    Flying()[&projectile] = &projectile;
}

void ProjectileVcCleanupManager::RemoveProjectile(IProjectileVC& projectile) {
    Flying().erase(&projectile);
}

void ProjectileVcCleanupManager::ReleaseAll() {
    if (std::exchange(isCleaning, true)) throw InvalidOperationError("Cleanup is already in progress.");
    try {
        // Walks a copy, since each Release erases its own entry from Flying().
        for (const auto& [address, projectile] : std::unordered_map(Flying()))
            if (projectile) projectile->Release(CleanupReason::CLEANUP_MANAGER);
    } catch (...) {
        isCleaning = false;
        throw;
    }
    Flying().clear();
    isCleaning = false;
}

} // namespace orvanta
