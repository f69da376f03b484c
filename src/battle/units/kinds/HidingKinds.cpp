/*
 * Holds two ways of hiding. The lurker ties it to its states: it surfaces to activate or attack,
 * and takes its shield back at the end of a switching state. The wasp ties it to time: each deploy
 * or move compares the clock with its last attack and may raise the shield, while an attack or a
 * harmful hit takes it down.
 */
#include "battle/ai/BattleStates.h"
#include "battle/units/kinds/Twins.h"
#include "engine/base/ClassInfo.h"
#include "visuals/heroes/IInvisibleStateUser.h"

namespace orvanta {

// A lurker is hidden, and nothing touches it, whenever it does not attack.
template <class Base> class LurkerKind : public Base {
public:
    bool IgnoreAllDamage() const override { return this->IsHidden(); }
    bool CanHaveForcedDestroy() const override { return false; }

    void Deploy(int64_t time) override {
        this->SetIsHidden(true);
        Base::Deploy(time);
        // The base deploy may already have brought the unit into the open, and then it must not be
        // shielded again.
        if (!this->IsHidden()) return;
        LurkerHideChanging(/*hidden=*/true);
        this->SetShield(time);
    }

    void Activate(int64_t time) override {
        Surface(time);
        Base::Activate(time);
    }

    void LeaveAttackState() override {
        LurkerHideChanging(/*hidden=*/true);
        // The model fades at once, but the shield returns only in Switch, after the delay of this
        // state.
        this->SetState(New<SwitchingState>(*this));
    }

    void Switch(int64_t time) override {
        this->DelaySwitchEnd(time);
        this->SetShield(time);
        this->SetStateAfterDeployed();
    }

    void ReceiveDamage(const Hit& hit) override {
        if (!this->IsHidden()) Base::ReceiveDamage(hit);
    }

    bool SetToDisruptedState(std::vector<AtCoordPair> coords, Vector3 attackerPosition, bool canMove) override {
        // A hidden lurker reports that it was not disrupted, and the base isn't asked.
        return !this->IsHidden() && Base::SetToDisruptedState(std::move(coords), attackerPosition, canMove);
    }

    void OnUnitMoved() override {
        if (!this->IsHidden()) Base::OnUnitMoved();
    }

    void AfterInstantiate() override { // The model may come after the deploy.
        Base::AfterInstantiate();
        if (this->IsHidden()) LurkerHideChanging(/*hidden=*/true);
    }

protected:
    void Surface(int64_t time) {
        LurkerHideChanging(/*hidden=*/false);
        this->ResetShield(time);
    }

    void LurkerHideChanging(bool hidden) {
        auto* view = this->template ControllerAs<IInvisibleStateUser>();
        if (view) view->SetInvisibleState(hidden ? InvisibleStateType::INVISIBLE : InvisibleStateType::VISIBLE);
    }
};

class Lurker : public LurkerKind<Unit> {
public:
    void OnEnterAttackState() override {
        // This callback gets no time, so the time of the last action stands in for it.
        Surface(LastActionAt);
        LurkerKind::OnEnterAttackState();
    }

    void AfterSelectControlledTarget(int64_t time) override {
        LurkerHideChanging(/*hidden=*/true);
        // Switch is called directly, so the shield returns without the wait of a switching state.
        Switch(time);
    }
};

class LurkerDefender : public LurkerKind<UnitTargeted> {
public:
    bool WallsAreWalkable() const override { return false; }
};

// Nobody can aim at a wasp that has not fought for a while, but a splash still finds it.
class Wasp : public Unit {
public:
    int32_t VisibilityPeriod() const { return GetBuffedProperty("WaspVisibilityPeriod"); }

    void Deploy(int64_t time) override {
        // The check comes before the base call here and in both moves, so the base already works
        // with the updated shield.
        CheckShield(time);
        Unit::Deploy(time);
    }

    void MoveToNextPoint(int64_t time) override {
        CheckShield(time);
        Unit::MoveToNextPoint(time);
    }

    void MoveToNextExternalPoint(int64_t time) override {
        CheckShield(time);
        Unit::MoveToNextExternalPoint(time);
    }

    void Attack(int64_t time) override {
        ResetShieldInternal(time);
        Unit::Attack(time);
    }

    void ReceiveDamage(const Hit& hit) override {
        Unit::ReceiveDamage(hit);
        // Runs after the damage is applied, so a killed wasp is left alone. A hit on a visible
        // wasp doesn't restart its period, since only a hidden one passes this test.
        if (hit.Damage > 0 && IsHidden() && !IsDestroyed()) ResetShieldInternal(hit.Time);
    }

private:
    void CheckShield(int64_t time) {
        // The comparison is strict: with a period of 3000 and a last attack at 10000, the wasp
        // stays visible at 13000 and is shielded from 13001.
        if (VisibilityPeriod() < time - _lastAttack) SetShield(time);
    }

    void ResetShieldInternal(int64_t time) {
        _lastAttack = time;
        ResetShield(time);
    }

    // Starting at 0 lets a wasp deployed later than one period into the clock begin shielded.
    int64_t _lastAttack = 0;
};

static const Registered<Lurker> registeredLurker;
static const Registered<LurkerDefender> registeredLurkerDefender;
static const Registered<Wasp> registeredWasp;

} // namespace orvanta
