/*
 * Runs the loop of a bullet that hops between victims. Launch readies the bullet and Hop starts a
 * flight; on landing PerformAttack remembers the victim and deals the damage. BulletNoMoves then
 * searches again and either hops on or ends the bullet. Subclasses change the loop through
 * DamageFrom and SearchForTarget.
 */
#include "battle/projectiles/BouncerBullet.h"

#include "engine/base/ClassInfo.h"

namespace orvanta {

static const Registered<BouncerBullet> registered;

BouncerBullet::~BouncerBullet() = default;

void BouncerBullet::SetupBullet(AttackerBattleMapObject* parent, int64_t time) {
    SetPosition(parent->Position());
    Launch(*parent, time);
    if (!parent->Target()) return End(time);
    SetBulletTarget(time, *parent->Target());
}

void BouncerBullet::Launch(const AttackerBattleMapObject& parent, int64_t time) {
    _positionOffset = {0, parent.GetDeployVec().y, 0};
    // The call names Bullet on purpose: a subclass whose Deploy leads to SetupBullet would
    // otherwise come back here without end.
    Bullet::Deploy(time);
    SetDamage(DamageFrom(parent));
    _attackerCodeForStats = parent.Code();
}

void BouncerBullet::SetBulletTarget(int64_t time, MapObject& target) {
    if (const auto* object = As<BattleMapObject>(&target)) SetNextDestinationForced(object->DamagePosition());
    Hop(time, target);
}

void BouncerBullet::Hop(int64_t time, MapObject& target) {
    SetTarget(&target);
    SetSplashCoord();
    // A hop has one stop and takes AttackSpeed, whatever the distance.
    Fly({{time + AttackSpeed(), target.Position(), AttackSpeed()}});
}

void BouncerBullet::PerformAttack(int64_t time) {
    if (!Target()) return;
    RememberTarget(*Target());
    DealDamage(time, GetFavouriteTarget());
    ShowHitOnTarget();
}

void BouncerBullet::BulletNoMoves(int64_t time) {
    // The scan stops as soon as there is a target, so the old one must be cleared or nothing new
    // would be sought.
    SetTarget(nullptr);
    SearchForTarget();
    if (!HasLiveTarget()) return End(time);
    SetBulletTarget(time, *Target());
}

// The first cell of the scan wins, not the nearest.
void BouncerBullet::SearchForTarget() {
    const int32_t radius = SplashRadius();
    // A radius of 1 tries (-1,-1), (-1,0), (-1,1), then (0,-1) and so on through the square of
    // nine cells.
    for (int32_t dx = -radius; dx <= radius && !Target(); ++dx) {
        for (int32_t dy = -radius; dy <= radius && !Target(); ++dy) SetTarget(FindTarget(Position() + Int2(dx, dy)));
    }
    if (Target()) splashCoord = Target()->Position();
}

} // namespace orvanta
