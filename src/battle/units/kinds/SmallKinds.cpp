/*
 * Defines battle unit kinds that differ from Unit or UnitTargeted by a few overrides, and
 * registers each concrete class. Where attacker and defender share behaviour, it sits in a
 * template over the base class, and two empty classes instantiate it. The kinds that act on death
 * do their extra work first and then pass on to Base::OnDestroyed.
 */
#include "battle/units/kinds/Twins.h"
#include "engine/base/ClassInfo.h"

namespace orvanta {

class Amaat : public Unit {};
class Soobek : public Unit {};

// The dragonfly's view animates itself, and its wreck is not lowered.
template <class Base> class DragonflyKind : public Base {
public:
    bool SpecialAnimationCase() override { return true; }
    bool CanLiftDownDestroy() const override { return false; }

    // The height is dropped: a damage position of (4, 2, 7) gives (4, 0, 7). Without a target the
    // result is a default Vector3.
    Vector3 GetRotateTo() override {
        const BattleMapObject* target = this->TargetAsBattleMapObject();
        return target ? Vector3{target->DamagePosition().x, 0, target->DamagePosition().z} : Vector3();
    }
};

class Dragonfly : public DragonflyKind<Unit> {};
class DragonflyDefender : public DragonflyKind<UnitTargeted> {};

template <class Base> class BerserkKind : public Base {
public:
    bool CheckIfSplashDoesntReachCoord(int32_t x, int32_t y) const override {
        return this->IsOutsideWiderSplash(x, y, 1);
    }
};

class Berserk : public BerserkKind<Unit> {};
class BerserkDefender : public BerserkKind<UnitTargeted> {};

// A charge that is shot down explodes where it falls.
template <class Base> class C4Kind : public Base {
public:
    void OnDestroyed(int64_t time) override {
        // A defending charge always counts as loaded; an attacking one only while it has not
        // attacked yet.
        const bool isLoaded = IsDefendingTwin<Base> || this->AttacksCounter == 0;
        // Either value at zero skips the explosion, but the base class still handles the death.
        if (isLoaded && this->SplashRadiusForDamageOnDeath() > 0 && this->DamageOnDeath() > 0)
            this->DealDamageOnDestroyInternal(time, 1);
        Base::OnDestroyed(time);
    }
};

class C4 : public C4Kind<Unit> {};
class C4Defender : public C4Kind<UnitTargeted> {};

class Maverick : public Unit {
public:
    bool CanHaveForcedDestroy() const override { return false; }
};

// Not built on a shared template, because only the defender also refuses to walk over walls.
class MaverickDefender : public UnitTargeted {
public:
    bool CanHaveForcedDestroy() const override { return false; }
    bool WallsAreWalkable() const override { return false; }
};

template <class Base> class ZergBugKind : public Base {
public:
    void OnDestroyed(int64_t time) override {
        this->SpawnOnDestroyed(time);
        Base::OnDestroyed(time);
    }
};

class ZergBug : public ZergBugKind<Unit> {};
class ZergBugDefender : public ZergBugKind<UnitTargeted> {};

// Registration is per concrete type, so a new kind needs one line here for each of its twins.
static const Registered<Amaat> registeredAmaat;
static const Registered<Soobek> registeredSoobek;
static const Registered<Dragonfly> registeredDragonfly;
static const Registered<DragonflyDefender> registeredDragonflyDefender;
static const Registered<Berserk> registeredBerserk;
static const Registered<BerserkDefender> registeredBerserkDefender;
static const Registered<C4> registeredC4;
static const Registered<C4Defender> registeredC4Defender;
static const Registered<Maverick> registeredMaverick;
static const Registered<MaverickDefender> registeredMaverickDefender;
static const Registered<ZergBug> registeredZergBug;
static const Registered<ZergBugDefender> registeredZergBugDefender;

} // namespace orvanta
