/*
 * Gives a unit two lives, tracked by two flags. With neither set it fights in its first form; with
 * only _shieldReleased set it is switching and ignores hits; with both set it takes damage like
 * its base. A lethal hit leads through BreakShield to the switching state, whose start deals the
 * explosion and whose end loads the special form. The later, real death explodes again.
 */
#include "battle/ai/BattleStates.h"
#include "battle/units/kinds/Twins.h"
#include "config/ConfigQueryHelpers.h"
#include "config/GlobalConstants.h"
#include "config/Icons.h"
#include "engine/base/ClassInfo.h"
#include "visuals/heroes/HerculesViewController.h"

namespace orvanta {

// The blow that would kill a Hercules breaks its shield instead. The shield explodes, and the unit comes back in its
// special form with fresh hit points.
template <class Base> class HerculesKind : public Base {
public:
    static constexpr int32_t HERCULES_DAMAGE_REDUCTION_COEFF = 1;

    // Zero means that no special form has been taken yet.
    int32_t GetCode() const override { return _formCode != 0 ? _formCode : Base::GetCode(); }

    bool CheckIfSplashDoesntReachCoord(int32_t x, int32_t y) const override {
        return this->IsOutsideWiderSplash(x, y, 2);
    }

    void ReceiveDamage(const Hit& hit) override {
        // During the switch the unit has 0 hit points, so further hits are dropped until
        // LeaveSwitchState sets _switched.
        if (this->IsDestroyed() || (_shieldReleased && !_switched)) return;
        if (_shieldReleased) return Base::ReceiveDamage(hit);
        const int32_t remaining = this->HP() - this->DamageOf(hit);
        if (remaining > 0) return Base::ReceiveDamage(hit);
        // The overkill is taken off the reported damage. With 30 hit points and a hit of 50 that
        // isn't reduced, remaining is -20 and 30 is reported. A hit that leaves exactly 0 also
        // breaks the shield.
        BreakShield(hit, hit.Damage + remaining);
    }

    void DelaySwitchBegin(int64_t time) override {
        Base::DelaySwitchBegin(time);
        this->DealDamageOnDestroyInternal(time, HERCULES_DAMAGE_REDUCTION_COEFF);
    }

    void Switch(int64_t time) override {
        this->DelaySwitchEnd(time);
        // The form is loaded before the bubble is updated, so that the bubble shows the new hit
        // points.
        HerculesResetProperties();
        this->UpdateHitpointsBubble();
        this->SetStateAfterDeployed();
    }

    void LeaveSwitchState() override {
        // From here on ReceiveDamage lets hits through again. The properties are reset here as
        // well, so this path doesn't rely on Switch for them.
        _switched = true;
        this->SetIsHidden(false);
        HerculesResetProperties();
        this->OnUnitMoved();
    }

    void OnDestroyed(int64_t time) override {
        this->DealDamageOnDestroyInternal(time, HERCULES_DAMAGE_REDUCTION_COEFF);
        Base::OnDestroyed(time);
    }

    std::optional<Color> GetForceColor() const override {
        // The forced colour marks the unit while its shield holds. After that the base decides.
        return _shieldReleased ? Base::GetForceColor() : GlobalConstants::HitpointsBubbleColors::HerculesSpriteColor;
    }

    void EnterSwitchState() override {
        if (View()) View()->StartPlaySwitchAnimation();
    }

    void OnEnterAttackState() override {
        if (View()) View()->SetDamagePointToChest();
        Base::OnEnterAttackState();
    }

    void OnLeaveAttackState() override {
        if (View()) View()->SetDamagePointToShield();
        Base::OnLeaveAttackState();
    }

    void AfterInstantiate() override {
        Base::AfterInstantiate();
        if (View()) View()->Reset();
    }

private:
    HerculesViewController* View() const { return this->template ViewPart<HerculesViewController>(); }
    void HerculesExternalPlanSwitch(int64_t time) { this->SetState(New<SwitchingState>(*this)); }

    void BreakShield(const Hit& hit, int32_t reported) {
        _shieldReleased = true;
        this->SetIsHidden(true);
        // A unit that already has an action pending gets the switch as an external plan at the
        // time of the hit. Otherwise the switch starts at once, with the hit recorded as its last
        // action.
        if (this->NextAction) {
            this->PlanExternalAction(hit.Time, {this, &HerculesKind::HerculesExternalPlanSwitch});
        } else {
            this->LastActionAt = hit.Time;
            HerculesExternalPlanSwitch(hit.Time);
        }
        // The hit doesn't go to the base's ReceiveDamage, so its effects on count, bubble and
        // listeners are produced here by hand.
        this->SetHP(0);
        this->CountDamage(hit, reported);
        this->UpdateHpDmgBubble(reported);
        this->OnAttacked(reported, hit.Time);
    }

    void HerculesResetProperties() {
        this->ResetHitpoints();
        this->ResetDamage();
        this->ResetMoveSpeed();
        // The form comes before the two calls on initial hit points, so that they work with the
        // new properties.
        TakeSpecialForm(this->ItemInt("SpecialsCode", -1));
        this->ResetInitialHPForBubble();
        this->SetupInitialHP();
    }

    // The numbers are those of the new form, but for paths, lists and the log the unit stays what it was.
    void TakeSpecialForm(int32_t code) {
        Dictionary* form = this->ConfigQueryHelper->GetConfigUnitSpecialByCode(code);
        // If the config has no such form, the unit keeps its old properties and code but still
        // returns with its hit points reset.
        if (!form) return;
        this->SetProperties(form);
        this->ConfigSection = ConfigSections::units_specials;
        _formCode = code;
    }

    int32_t _formCode = 0;
    bool _shieldReleased = false, _switched = false;
};

class Hercules : public HerculesKind<Unit> {};
class HerculesDefender : public HerculesKind<UnitTargeted> {};

static const Registered<Hercules> registeredHercules;
static const Registered<HerculesDefender> registeredHerculesDefender;

} // namespace orvanta
