/*
 * Explodes bombs on the cell where they lie and then ends them. The plain bomb also triggers its
 * parent's destruction visuals, through a handle kept since SetupBullet. ExplodeAmongEnemies is
 * the shorter path for subclasses.
 */
#include "battle/projectiles/PhaserCannonBomb.h"

#include "engine/base/ClassInfo.h"
#include "visuals/controllers/EffectsControllerBase.h"
#include "visuals/defences/IExternallyTriggerableDestruction.h"

namespace orvanta {

static const Registered<PhaserCannonBomb> registeredPhaserCannonBomb;
static const Registered<CCBomb> registeredCCBomb;
static const Registered<CCBombRoundSplash> registeredCCBombRoundSplash;
static const Registered<ArcBomb> registeredArcBomb;

PhaserCannonBomb::~PhaserCannonBomb() = default;

// The parent is dereferenced, so it must not be null.
void PhaserCannonBomb::SetupBullet(AttackerBattleMapObject* parent, int64_t time) {
    _parentVcWPtr = parent->EffectsController.Get();
}

void PhaserCannonBomb::PerformAttack(int64_t time) {
    splashCoord = Position();
    FillSplashCoords(SplashDamageReductionCoeff(), SplashRadiusForDamageOnDeath(), DamageOnDeath());
    ClearSplashData();
    FillTargetsForBuildingsSplash();
    DealSplashDamage(time, GetFavouriteTarget());
    ResetTargetAndCoord();
    MakeExplosionImpl();
}

void PhaserCannonBomb::ExplodeAmongEnemies(int64_t time, int32_t radius) {
    splashCoord = Position();
    SplashAround(time, GetSplashCoeff(), radius, Damage());
    ResetTargetAndCoord();
}

void PhaserCannonBomb::MakeExplosionImpl() const {
    if (auto* wreck = dynamic_cast<IExternallyTriggerableDestruction*>(_parentVcWPtr.Get()))
        wreck->TriggerDestruction();
}

void PhaserCannonBomb::BulletNoMoves(int64_t time) {
    ResetTargetAndCoord();
    End(time);
}

// The field is read here, so it must be set before deployment: with 1500, a bomb deployed at 10000
// explodes at 11500.
void CCBomb::Deploy(int64_t time) {
    PhaserCannonBomb::Deploy(time);
    SetBulletTarget(time + CooldownBeforeDeathDmg, CooldownBeforeDeathDmg);
}

// The position must be set before SetBulletTarget, which uses the bomb's own cell. The given time
// is the explosion itself; the fuse serves only as the interval.
void ArcBomb::SetupBullet(AttackerBattleMapObject* parent, int64_t time) {
    Deploy(time);
    SetPosition(parent->Position());
    SetBulletTarget(time, Fuse());
}

} // namespace orvanta
