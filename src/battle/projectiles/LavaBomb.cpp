/*
 * Runs bombs that stay on one cell and burst there pulse after pulse over a widening area.
 * SetupBullet plans the pulses in advance. PerformAttack then turns the attack counter into a
 * radius and two ring bounds before it calls the inherited explosion, because the coordinate test
 * has only those fields to go by. One subclass sets itself up on deployment, the other adds a
 * single visual effect to its first pulse.
 */
#include "battle/projectiles/PhaserCannonBomb.h"
#include "config/GlobalConstants.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/ClassInfo.h"
#include "engine/scene/SceneObject.h"
#include "visuals/effects/VfxInstantiateHelper.h"
#include "visuals/perks/ZergBugPerkViewController.h"

namespace orvanta {

// Lava pulses several times, each time one step wider. After the first pulse only the new ring burns.
class LavaBomb : public PhaserCannonBomb {
public:
    bool DamagePerimeterOnly() const { return GetProperty("DamagePerimeterOnly", true); }
    int32_t SplashRadiusStep() const { return GetBuffedProperty("SplashRadiusStep"); }
    int32_t SplashRadiusMin() const { return GetBuffedProperty("SplashRadiusMin", SplashRadius()); }
    // The sum is divided only once, so fractions of a cell add up: a minimum of one cell and a
    // step of half a cell give 1, 2 and 2 cells for counters 1, 2 and 3.
    int32_t CurrentSplashRadius() const {
        return std::min(SplashRadius(),
                        (SplashRadiusMin() + AttacksCounter * SplashRadiusStep()) / GlobalConstants::CellSizeUnit);
    }

    // The parent is not read, so it may be null here, unlike in the base method. With a fuse of
    // 500, a period of 1000 and three attacks, the pulses come at time + 500, + 1500 and + 2500.
    void SetupBullet(AttackerBattleMapObject* parent, int64_t time) override {
        SetTarget(nullptr);
        SetSplashCoord();
        std::vector<AtCoordPair> pulses;
        for (int32_t i = 0; i < AttacksBeforeDie(); ++i)
            pulses.push_back({time + Fuse() + i * Period(), Position(), Period()});
        Fly(std::move(pulses));
    }

    void PerformAttack(int64_t time) override {
        const int32_t radius = CurrentSplashRadius();
        _outer = radius + SplashRadiusStep() / GlobalConstants::CellSizeUnit;
        // An inner bound of 0 excludes nothing, which gives the full disc.
        _inner = DamagePerimeterOnly() && AttacksCounter > 1 ? radius : 0;
        ExplodeAmongEnemies(time, radius);
    }

    // Both edges belong to the ring. With bounds 3 and 4, (3, 0) gives 9 and burns, while (2, 2)
    // gives 8 and is spared.
    bool CheckIfSplashDoesntReachCoord(int32_t x, int32_t y) const override {
        const int32_t distance = x * x + y * y;
        return distance > _outer * _outer || distance < _inner * _inner;
    }

protected:
    int32_t Period() const { return AttackSpeed() + AttackDelay(); }

private:
    int32_t _inner = 0, _outer = 0; // These bound the ring of the running pulse.
};

class PoisonPerk : public LavaBomb {
public:
    void Deploy(int64_t time) override {
        LavaBomb::Deploy(time);
        SetupBullet(As<AttackerBattleMapObject>(Summoner.Get()), time);
    }
};

// A dead bug leaves this pool.
class ZergBugPerk : public LavaBomb {
public:
    static constexpr std::string_view EXPLOSION_NAME_RADIUS_7 = "ZergBugExplosionVfx_radius7";
    static constexpr std::string_view EXPLOSION_NAME_RADIUS_10 = "ZergBugExplosionVfx_radius10";
    static constexpr int32_t QUEEN_PERK_RADIUS = 400, EXPLOSION_RELEASE_TIME = 2733;

    void PerformAttack(int64_t time) override {
        LavaBomb::PerformAttack(time);
        // PerformAttack runs at each pulse, but the exchange lets only the first one through to
        // the effect.
        if (!std::exchange(_needMakeExplosionOnce, false) || PlatformHelper::IsReplayChecker) return;
        const bool isSmall = GetBuffedProperty("SplashRadius") < QUEEN_PERK_RADIUS;
        MakeExplosion(isSmall ? EXPLOSION_NAME_RADIUS_7 : EXPLOSION_NAME_RADIUS_10, Position().ToVector3_XZ(),
                      AttacksBeforeDie() * Period())
            .Forget();
    }

private:
    // Being static, this needs no living perk after it suspends. The name must view text that
    // outlives the wait, as the two constants do. A life of 3000 gives the effect 5.733 seconds.
    static Task<> MakeExplosion(std::string_view name, Vector3 point, int32_t life) {
        const VfxInstantiateProperties pool{.Name = std::string(name),
                                            .OverrideLifetime =
                                                static_cast<float>(life + EXPLOSION_RELEASE_TIME) / 1000,
                                            .Offset = {{point}}};
        const Handle<SceneObject> effect = co_await pool.CreateVFXAsync({});
        if (auto* view = effect ? effect->GetComponent<ZergBugPerkViewController>() : nullptr)
            view->SetupPerkTime(life);
    }

    bool _needMakeExplosionOnce = true;
};

static const Registered<LavaBomb> registeredLavaBomb;
static const Registered<PoisonPerk> registeredPoisonPerk;
static const Registered<ZergBugPerk> registeredZergBugPerk;

} // namespace orvanta
