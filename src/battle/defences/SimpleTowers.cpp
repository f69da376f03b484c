/*
 * Defines four attackers that differ from their common base in what a shot or their destruction
 * sets off. Two of them summon a special unit that carries the damage on, and one chooses its own
 * splash cells from a generator seeded by time. The classes stay local to this source and are
 * reached through the registrations at its end.
 */
#include "battle/combat/AttackerBattleMapObject.h"
#include "battle/projectiles/BouncerBullet.h"
#include "battle/projectiles/PhaserCannonBomb.h"
#include "core/values/MersenneTwister.h"
#include "engine/base/ClassInfo.h"

namespace orvanta {

class Artillery : public AttackerBattleMapObject {};

// The bouncer launches a bullet that jumps from unit to unit, in place of a splash.
class Bouncer : public AttackerBattleMapObject {
public:
    void DealSplashDamage(int64_t time, MapObjectType favouriteTarget) override {
        if (!AimsAtBattleObject() || !HasLiveTarget()) return;
        Unit* unit = Summon({.Code = GetBuffedProperty("BulletItemCode", -1),
                             .At = time,
                             .Cell = Position(),
                             .Defender = true,
                             .Point = GetDeployVec()});
        // The summoned unit is set up only if it really is a bouncer bullet.
        if (auto* bullet = As<BouncerBullet>(unit)) bullet->SetupBullet(this, time);
    }
};

// The gatling hits one cell near its target, which the time of the shot decides, or sprays the whole square.
class Gatling : public AttackerBattleMapObject {
public:
    int32_t SplashMulti() const { return Cached(_splashMulti, "SplashMulti"); }

    void FillSplashCoords(int32_t reductionCoeff, int32_t splashRadius, int32_t damage) override {
        // A radius of -1 stands for the tower's own.
        const int32_t radius = splashRadius == -1 ? SplashRadius() : splashRadius;
        _splashCoords.Clear();
        if (SplashMulti() >= 1) return FillMultiSplashCoords(Damage(), radius);
        _splashCoords.Set(GetSpecialSplashCoord(LastActionAt, radius), Damage());
    }

    bool BulletDestinationSpecial() const override { return true; }

    Vector3 GetBulletDestinationSpecial(Vector3 defaultValue, int32_t bulletIndex) override {
        const Vector3 point =
            GetSpecialSplashCoord(NextAction ? NextAction->At : LastActionAt, SplashRadius()).ToVector3_XZ();
        // The cell decides x and z, while the height stays that of the default destination.
        return {point.x, defaultValue.y, point.z};
    }

private:
    void FillMultiSplashCoords(int32_t baseDamage, int32_t radius) {
        for (int32_t x = -radius; x <= radius; ++x) {
            for (int32_t y = -radius; y <= radius; ++y) {
                // A radius of 1 covers 9 cells. With a base damage of 200 and a SplashMulti of 40,
                // the centre takes 200 and each of the other eight takes 80.
                _splashCoords.Set(splashCoord + Int2(x, y),
                                  x == 0 && y == 0 ? baseDamage : baseDamage * SplashMulti() / 100);
            }
        }
    }

    Int2 GetSpecialSplashCoord(int64_t time, int32_t radius) {
        // The generator is built anew from the time, so the same moment yields the same cell
        // however often it is asked for.
        MersenneTwister random(SeedAt(time));
        if (_radiusRemainder == 0) _radiusRemainder = radius % 2;
        // This draw is thrown away, but it moves the sequence on. Removing it, or swapping the two
        // draws below, would send shots to other cells.
        random.Next();
        const int32_t dx = random.Next(-radius, radius + _radiusRemainder);
        const int32_t dy = random.Next(-radius, radius + _radiusRemainder);
        return {splashCoord.x + dx, splashCoord.y + dy};
    }

    mutable std::optional<int32_t> _splashMulti;
    int32_t _radiusRemainder = 0;
};

// The wreck of a phaser cannon explodes after a while.
class PhaserCannon : public AttackerBattleMapObject {
public:
    static constexpr std::string_view PhaserCannonSelectorPrefabCode = "PhaserCannonSelector";

    std::string GetRadiusPrefabCode() const override { return std::string(PhaserCannonSelectorPrefabCode); }

    void OnDestroyed(int64_t time) override {
        // The state is tested and the bomb left before the base handles the destruction. A cannon
        // that is not in its normal state leaves none.
        if (RealStateIsNormal()) LeaveBomb(time);
        AttackerBattleMapObject::OnDestroyed(time);
    }

private:
    void LeaveBomb(int64_t time) {
        // The buffed value comes first, then the item's own, then -1.
        const int32_t code = GetBuffedProperty("BulletItemCode", ItemInt("BulletItemCode", -1));
        auto* bomb = As<PhaserCannonBomb>(Summon({.Code = code, .At = time, .Cell = Position(), .Defender = true}));
        if (!bomb) return;
        const int32_t fuse = GetBuffedProperty("CooldownBeforeDeathDmg", ItemInt("CooldownBeforeDeathDmg"));
        bomb->SetupBullet(this, time);
        bomb->Deploy(time);
        bomb->SetPosition(Position());
        // The target time is absolute and the second argument is the duration: a fuse of 1500 from
        // time 10000 ends at 11500.
        bomb->SetBulletTarget(time + fuse, fuse);
    }
};

static const Registered<Artillery> registeredArtillery;
static const Registered<Bouncer> registeredBouncer;
static const Registered<Gatling> registeredGatling;
static const Registered<PhaserCannon> registeredPhaserCannon;

} // namespace orvanta
