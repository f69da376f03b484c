/*
 * Collects units whose attacks do something other than plain damage. Some send bullets: a blast in
 * place of its direct damage, an arc or Zeus in place of its splash, and an arc once more on
 * death. A Zeus also summons a perk with each splash, and the marauder adds a damage-reducing aura
 * to it. Ravens instead change their own splash damage, by a flag refreshed after each deploy,
 * attack or move.
 */
#include "battle/perks/Perk.h"
#include "battle/units/kinds/Twins.h"
#include "config/GlobalConstants.h"
#include "engine/base/ClassInfo.h"
#include "views/replay/AIVersionHelper.h"
#include "visuals/machines/RavenViewController.h"

namespace orvanta {

// A blast does not hit its target: it fires a bullet that carries the damage.
template <class Base> class BlastKind : public Base {
public:
    void DealDamage(int64_t time, MapObjectType favouriteTarget) override {
        // Without a target nothing happens, not even the self-destruct check. A target that isn't
        // a battle object gets no bullet, but the two steps after the shot still run.
        if (!this->Target()) return;
        if (this->AimsAtBattleObject())
            this->FireFromShotPoint(this->GetBuffedProperty("BulletItemCode", -1), time, IsDefendingTwin<Base>);
        this->CheckAttackSelfDestruction(time);
        this->DropLostTarget();
    }
};

class Blast : public BlastKind<Unit> {};
class BlastDefender : public BlastKind<UnitTargeted> {};

// A bullet that jumps from target to target takes the place of the splash.
template <class Base> class ArcShooter : public Base {
public:
    void DealSplashDamage(int64_t time, MapObjectType favouriteTarget) override {
        if (!this->AimsAtBattleObject() || !this->HasLiveTarget()) return;
        // Both times are equal, so this shot has no added delay, unlike the one an arc fires on
        // death.
        this->FireArcBullet(this->GetBuffedProperty("BulletItemCode", -1), time, time, this->Target()->Position());
    }
};

// An arc that dies with a target fires once more, from its own cell.
template <class Base> class ArcKind : public ArcShooter<Base> {
public:
    void OnDestroyed(int64_t time) override {
        // Handled before the base death code, while the target can still be read. Under the newer
        // AI rule a live target is no longer required, only the right kind of aim.
        if (this->AimsAtBattleObject() && (this->HasLiveTarget() || AIVersionHelper::ArcBombAndSplashFixed())) {
            this->FireArcBullet(this->GetBuffedProperty("OnDestroyedItemCode", -1), time,
                                time + this->GetBuffedProperty("CooldownBeforeDeathDmg"), this->Position());
        }
        Base::OnDestroyed(time);
    }
};

class Arc : public ArcKind<Unit> {};
class ArcDefender : public ArcKind<UnitTargeted> {};

// A Zeus casts its perk with every shot.
template <class Base> class ZeusKind : public ArcShooter<Base> {
public:
    void DealSplashDamage(int64_t time, MapObjectType favouriteTarget) override {
        // The bullet goes first and does nothing without a live target. The perk is summoned
        // either way, on the shooter's own cell.
        ArcShooter<Base>::DealSplashDamage(time, favouriteTarget);
        Unit* unit = Base::Summon({.Code = this->PerkCode(),
                                   .At = time,
                                   .Cell = this->Position(),
                                   .Defender = this->IsDefender(),
                                   .SetState = true});
        // The summon may give no unit, so both links are made only on success. The side is copied
        // to the perk itself because the flag belongs to Perk.
        if (unit) unit->Summoner = this;
        if (auto* perk = As<Perk>(unit)) perk->DefenderPerk = this->IsDefender();
    }
};

class Zeus : public ZeusKind<Unit> {
public:
    bool MoveThroughtWalls() const override { return GlobalConstants::IsWex; }
};

class ZeusDefender : public ZeusKind<UnitTargeted> {};

// The attackers around a marauder take less damage.
class Marauder : public Zeus {
public:
    int32_t AuraDmgReduction() const { return GetPerkPropertyInt("AuraDmgReduction"); }
    // The unit's own radius wins, and the perk's value is used when it has none.
    int32_t AuraRadius() const { return GetBuffedProperty("AuraRadius", GetPerkPropertyInt("AuraRadius")); }
    int32_t AuraRadiusSqr() const {
        // Computed on first use and then kept, so a later change of the radius isn't noticed. A
        // radius of 3 is stored as 9.
        return _auraRadiusSqr >= 0 ? _auraRadiusSqr : _auraRadiusSqr = AuraRadius() * AuraRadius();
    }
    bool HasAura() const override { return true; }

    int32_t GetDamageAfterResist(MapObject* obj, int32_t damage) override {
        // The reduction is rounded down: for 55 damage and 10 percent, 550 / 100 gives 5, and 50
        // remains.
        return IsUnderAura(obj, AuraRadiusSqr()) ? damage - damage * AuraDmgReduction() / 100 : damage;
    }

private:
    mutable int32_t _auraRadiusSqr = -1;
};

// A raven's splash is multiplied while no flying ally is near. It looks around after each action.
template <class Base> class RavenKind : public Base {
public:
    int32_t GetDamageForSplash() override {
        // Without a configured factor, rage multiplies by 1 and changes nothing.
        return this->Damage() * (_rageDmg ? this->GetBuffedProperty("RageDamageAmp", 1) : 1);
    }

    bool CheckAlly(const Unit& unit) const override {
        const int32_t radius = this->Cached(_alliesCheckRadius, "AlliesCheckRadius");
        // Both sides are squared distances, and an ally exactly on the radius still counts as
        // near.
        return unit.IsFlying() && this->GetDistanceToPos(unit.Position()) <= radius * radius;
    }

    void Deploy(int64_t time) override {
        Base::Deploy(time);
        // Looked up after the base call, here and in the overrides below, so that the result
        // reflects what the action changed.
        CheckRageDamage();
    }

    void Attack(int64_t time) override {
        Base::Attack(time);
        CheckRageDamage();
    }

    void MoveToNextPoint(int64_t time) override {
        Base::MoveToNextPoint(time);
        CheckRageDamage();
    }

    void MoveToNextExternalPoint(int64_t time) override {
        Base::MoveToNextExternalPoint(time);
        CheckRageDamage();
    }

private:
    bool HasAllies() const {
        return std::ranges::any_of(this->Army(this->OwnSide()),
                                   [this](const auto* list) { return this->HasAliveUnits(*list); });
    }

    void CheckRageDamage() {
        // The flag is set whether or not a view exists, so damage doesn't depend on the model.
        // Allies that come or go between two of this raven's actions count only from its next one.
        _rageDmg = !HasAllies();
        if (auto* view = this->template ControllerAs<RavenViewController>()) view->SetTransformationState(_rageDmg);
    }

    // A negative value means that the radius hasn't been read yet.
    mutable int32_t _alliesCheckRadius = -1;
    bool _rageDmg = false;
};

class Raven : public RavenKind<Unit> {};
class RavenDefender : public RavenKind<UnitTargeted> {};

static const Registered<Blast> registeredBlast;
static const Registered<BlastDefender> registeredBlastDefender;
static const Registered<Arc> registeredArc;
static const Registered<ArcDefender> registeredArcDefender;
static const Registered<Zeus> registeredZeus;
static const Registered<ZeusDefender> registeredZeusDefender;
static const Registered<Marauder> registeredMarauder;
static const Registered<Raven> registeredRaven;
static const Registered<RavenDefender> registeredRavenDefender;

} // namespace orvanta
