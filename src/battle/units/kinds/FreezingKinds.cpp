/*
 * Builds two pairs of units on a common layer that freezes a building with each attack and deals
 * damage on death. On death the damage comes first, then the visual effect, then the base
 * handling. The tank creates its effect at once and lets it expire, while the snowman receives it
 * later through a callback and holds it until Clear.
 */
#include "battle/units/kinds/Twins.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/ClassInfo.h"
#include "engine/scene/SceneObject.h"
#include "visuals/effects/VfxInstantiateHelper.h"
#include "visuals/perks/GroundProgressViewControllerBase.h"

namespace orvanta {

namespace {

constexpr float TANK_ON_DEATH_FREEZE_VFX_LIFETIME_AFTER_DESTROY = 0.5f,
                SNOWMAN_ON_DEATH_FREEZE_VFX_LIFETIME_AFTER_DESTROY = 1.5f;

// Does nothing when the effect is null or carries no progress component.
void ShowProgress(SceneObject* effect, float freeze, float afterwards) {
    auto* view = effect ? effect->GetComponent<GroundProgressViewControllerBase>() : nullptr;
    if (view) view->SetupPerkProgressTimeProp(0, freeze, afterwards);
}

} // namespace

// Each attack freezes the tower that it hits. The explosion of its death freezes towers and stuns units.
template <class Base> class FreezingKind : public Base {
public:
    void Attack(int64_t time) override {
        // The freeze comes before the base attack, which may destroy or drop the target.
        this->FreezeMilitaryBuilding(time, this->Target());
        Base::Attack(time);
    }

    void OnDestroyed(int64_t time) override {
        this->DealDamageOnDestroyInternal(time, 1);
        // A replay checker skips the picture only. The damage above still runs, so the outcome of
        // the battle doesn't depend on this test.
        if (!PlatformHelper::IsReplayChecker) MakeOnDeathStunEffect();
        Base::OnDestroyed(time);
    }

    int32_t GetBuildingFreezeTimeOnDeathWithOverrides() const override {
        return IsDefendingTwin<Base> ? this->GetBuffedProperty("stun_time_on_death")
                                     : this->BuildingFreezeTimeOnDeath();
    }

protected:
    VfxInstantiateProperties Frost(std::string name, float afterwards) const {
        // The effect outlasts the freeze: a freeze time of 3 with 0.5 afterwards gives a lifetime
        // of 3.5. Its place is taken from the unit's position at the moment of the call.
        return {.Name = std::move(name),
                .OverrideLifetime = this->GetBuildingFreezeTime() + afterwards,
                .Offset = {{this->Position().ToVector3_XZ()}}};
    }

private:
    virtual void MakeOnDeathStunEffect() = 0;
};

template <class Base> class TankKind : public FreezingKind<Base> {
    void MakeOnDeathStunEffect() override {
        constexpr float afterwards = TANK_ON_DEATH_FREEZE_VFX_LIFETIME_AFTER_DESTROY;
        const float freeze = this->GetBuildingFreezeTime();
        // With no freeze time there is no progress to show, so no effect is created.
        if (freeze > 0) ShowProgress(this->Frost("TankOnDeathFreezeVfx", afterwards).CreateVFX(), freeze, afterwards);
    }
};

class Tank : public TankKind<Unit> {};
class TankDefender : public TankKind<UnitTargeted> {};

template <class Base> class SnowmanKind : public FreezingKind<Base> {
public:
    void Clear() override {
        // The holder is emptied in the same step, so a second Clear has no effect left to remove.
        VfxInstantiateHelper::ClearLinkedVfxWithNullCheck(std::exchange(_snowManVfxHolder, nullptr));
        Base::Clear();
    }

private:
    static constexpr float Afterwards = SNOWMAN_ON_DEATH_FREEZE_VFX_LIFETIME_AFTER_DESTROY;

    void MakeOnDeathStunEffect() override {
        // An effect already held is kept, because a second one would replace the holder through
        // which Clear reaches the first.
        if (_snowManVfxHolder) return;
        this->Frost("SuperSnowman-AoeWithProgressOnDeathFreezeVfx", Afterwards)
            .CreateVFXHolderAsync(this->MapObjectDestroyToken, {this, &SnowmanKind::KeepEffect})
            .Forget();
    }

    void KeepEffect(Ref<VfxHolder> holder) {
        _snowManVfxHolder = std::move(holder);
        // The progress is set up here and not at the request, since the effect exists only once
        // the callback brings it. The holder may arrive empty.
        if (_snowManVfxHolder)
            ShowProgress(_snowManVfxHolder->ObjWptr.Get(), this->GetBuildingFreezeTime(), Afterwards);
    }

    Ref<VfxHolder> _snowManVfxHolder;
};

class Snowman : public SnowmanKind<Unit> {};
class SnowmanDefender : public SnowmanKind<UnitTargeted> {};

static const Registered<Tank> registeredTank;
static const Registered<TankDefender> registeredTankDefender;
static const Registered<Snowman> registeredSnowman;
static const Registered<SnowmanDefender> registeredSnowmanDefender;

} // namespace orvanta
