/*
 * Lets a pet drone hover in battle and break apart when it is destroyed. The hover is a coroutine
 * that drifts TargetingLocator around its local origin, beside a turner that works on the same
 * transform. Destruction stops both and starts a second task that hides the body and spawns the
 * wreck. Release undoes all this, so that the object can be used again.
 */
#include "visuals/drones/PetDronesBaseViewController.h"

#include "app/root/AppGlobalState.h"
#include "battle/combat/AttackerBattleMapObject.h"
#include "core/services/StaticDependenciesHolder.h"
#include "render/quality/LODScript.h"
#include "visuals/controllers/ViewTools.h"
#include "visuals/destruction/TolvanePhisxExplosionParts.h"
#include "visuals/projectiles/HeroUnitBulletBaseViewController.h"

namespace orvanta {

using Pet = PetDronesBaseViewController;

class Pet2_BulletViewController : public HeroUnitBulletBaseViewController {
public:
    void AfterInstantiateImpl(RefCounted* parentLogicObject) override {
        HeroUnitBulletBaseViewController::AfterInstantiateImpl(parentLogicObject);
        // The bullet flies only if its parent has an owner of the attacking side's type, because
        // the deploy direction comes from there.
        if (const auto* pet = ParentLogicObj() ? As<AttackerBattleMapObject>(ParentLogicObj()->Owner.Get()) : nullptr)
            AttackTaskCts(LifetimeToken(), pet->GetDeployVec(), BulletOffsetSpeed).Forget();
    }

    BOOST_DESCRIBE_CLASS(Pet2_BulletViewController, (HeroUnitBulletBaseViewController), (), (), ())
};

static const AllRegistered<Pet, Pet2_BulletViewController> registered;

static constexpr float TurnTime = 0.3f, HoverRadius = 0.5f, DriftTime = 3, DestroyDelay = 0.5f;

PetDronesBaseViewController::~PetDronesBaseViewController() = default;

void PetDronesBaseViewController::AfterInstantiateImpl(RefCounted* parentLogicObject) {
    UnitViewControllerBase::AfterInstantiateImpl(parentLogicObject);
    // Outside a battle or replay the drone neither hovers nor turns.
    if (!StaticDependenciesHolder::AppGlobalState->BattleOrReplay() || !TargetingLocator) return;
    _turner.Setup(*this, TargetingLocator, TurnTime, TurnTime, AimingCurve);
    HoverTask(_moveTask.Restart({LifetimeToken()})).Forget();
}

void PetDronesBaseViewController::OnReleaseImpl() {
    StopHover();
    // The task is cancelled before the wreck is cleared, or it could still store a new one
    // afterwards.
    _destroyTask.Cancel();
    if (_phisXParts) std::exchange(_phisXParts, {})->OnRelease();
    ClearVfx(_destroyVfxHolder);
    // Shows the body again, which DestroyTask may have hidden.
    SetSelfActive(true);
    UnitViewControllerBase::OnReleaseImpl();
}

void PetDronesBaseViewController::OnDestroyImpl() {
    StopHover();
    DestroyTask(_destroyTask.Restart({LifetimeToken()})).Forget();
    UnitViewControllerBase::OnDestroyImpl();
}

void PetDronesBaseViewController::SetSelfActive(bool active) {
    orvanta::EnableRenderers(LODScript::AllLevelsOf(MainBody), active);
}

Task<> PetDronesBaseViewController::HoverTask(CancellationToken token) {
    for (;; co_await Frame::Next(token)) {
        // Each drift starts at the present position, so there is no jump, and ends at a random
        // point within 0.5 of the origin, 3 seconds later.
        const Vector3 from = TargetingLocator->LocalPosition(), to = Random::InsideUnitSphere() * HoverRadius;
        co_await Ramp(DriftTime, token, [&](float share) {
            TargetingLocator->SetLocalPosition(Lerp(from, to, MoveRandomCurve.Evaluate(share)));
        });
    }
}

void PetDronesBaseViewController::StopHover() {
    _moveTask.Cancel();
    _turner.Dispose();
    // The drift is taken back, so the wreck, which is parented to this locator, appears at its
    // origin.
    if (TargetingLocator) TargetingLocator->SetLocalPosition({});
}

Task<> PetDronesBaseViewController::DestroyTask(CancellationToken token) {
    co_await WaitSeconds(DestroyDelay, token);
    // The body is hidden even if no wreck is set up.
    SetSelfActive(false);
    if (!DestroyVfxPropHolder) co_return;
    // A copy, so the changes below do not reach the shared description.
    VfxInstantiateProperties pieces = DestroyVfxPropHolder->Desc;
    pieces.ParentTransform = TargetingLocator;
    pieces.UseParentLayer = false;
    const Ref<VfxHolder> wreck = co_await pieces.CreateVFXHolderAsync(token);
    if (!wreck) co_return;
    // The wreck is stored before the next await, so that OnReleaseImpl can clear it even if the
    // task is cancelled halfway.
    _destroyVfxHolder = wreck;
    MakeVfx(ExplosionVfxPropHolder, &wreck->ObjWptr->GetTransform(), nullptr, token);
    // Null if the wreck has no such component, and the wreck then stays whole.
    _phisXParts = wreck->ObjWptr->GetComponent<TolvanePhisxExplosionParts>();
    if (_phisXParts) co_await _phisXParts->BreakApart(ExplosionCustomForces, TargetingLocator, token);
}

} // namespace orvanta
