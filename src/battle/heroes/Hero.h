/*
 * Declares the attacking hero with the state he keeps between orders and hits: the running perk,
 * the count of used orders, the bubble over the ordered target and the collider helper. UsedPerk
 * and CanPerformUserControl answer whether he may still act, while SetHeroPerkActive and
 * IncrementControlUsed move that state on. The perk hooks do nothing in Hero itself, and
 * GlowingHero fills the two that switch the effect.
 */
#pragma once

#include "battle/heroes/HeroKind.h"

namespace orvanta {

// Only named here, so the destructor, which deletes the helper, has to stay in a source file that
// includes its header.
class HeroColliderHelper;

// An attacking hero has one perk in a battle and takes a few orders. On a base it rests at its place or roams.
class Hero : public HeroKind<Unit> {
public:
    // One event serves all heroes, so a listener tells them apart by the argument.
    static inline Event<Hero&> OnHeroReceiveDamage;

    Hero();
    ~Hero() override;

    bool HeroPerkActive() const { return _heroPerkActive; } // Meanwhile no other perk changes the hero.
    void SetHeroPerkActive(bool active);
    // A hero whose perk code is 0 counts as having used it, so he is not taken for one who can
    // still cast.
    virtual bool UsedPerk() const { return PerkCode() == 0 || HeroPerkUsed; }
    virtual int32_t AttackerHeroCastingStatePeriod() const;
    virtual void PerkDeployed(int64_t /*time*/) {}
    virtual void EnablePerkEffect(HeroPerk& /*perk*/) {}
    virtual void DisablePerkEffect(HeroPerk& /*perk*/) {}
    void CheckAndAndApplyBuffsAndDebuffs(int64_t time) override;

    int32_t UserControls() const { return GetBuffedProperty("user_controls"); }
    int32_t UserControlsUsed() const { return _userControlsUsed; }
    // With 2 orders allowed, a living hero may act at 0 and 1 used but not at 2.
    bool CanPerformUserControl() const { return !IsDestroyed() && _userControlsUsed < UserControls(); }
    void IncrementControlUsed();
    bool SaveControlTarget(MapObject& target, int64_t targetTill, bool showSpecialBubble) override;
    void ClearControlledTarget() override;
    void ControlTargetCheckNoTarget() override { ReleaseHeroTargetBubble(); }
    void TargetUpdateBubble(MapObject& target) override;
    void RequestHeroTargetBubble(MapObject* target);
    void ReleaseHeroTargetBubble();

    void LogDeployAction(int64_t time) override { LogDeploy(time, ObjectId(), SummonedUnitsCode); }
    void ReceiveDamage(const Hit& hit) override;
    void NotifyOnHPChange();
    void OnDestroyed(int64_t time) override;
    void Clear() override;

    void SetRegenState(Int2 targetPos);
    void SetStoppedState() override;
    void SetBuilderStoppedState();
    void SetRoamingToPosition(Int2 targetPos);
    void CheckBubble(bool disable);
    Int2 GetRallyPosition() override;
    void MoveToNextPointBuilder(int64_t time) override;
    void IgnoreEffectsChanged() override;
    void SetupCollider();
    void DestroyCollider();

    void EnableCurrentStateEffects() override;
    void DisableCurrentStateEffects() override;
    void InstantiateUnitInSamePositionAndRotation() override;
    Task<> InstantiateUnitInSamePositionAndRotationAsync(Callback<void()> cb, CancellationToken ct = {}) override;

    const Objects* HeroObjectsForRoaming = nullptr; // The map view keeps this list.

private:
    void SetupRadiusEffect(Handle<SceneObject> effect);
    Vector3 GetHeroControlBubbleOffset() const;
    bool RestsInsideItsPlace() const;

    bool _heroPerkActive = false;
    // Mutable because the const getter fills it; -1 means that it has not been read yet.
    mutable int32_t _attackerHeroCastingStatePeriod = -1;
    int32_t _userControlsUsed = 0, targetWidth = 0;
    Handle<SceneObject> _heroTargetBubble;
    std::unique_ptr<HeroColliderHelper> _colliderHelper;
};

class GlowingHero : public Hero { // His model lights up while his perk runs.
public:
    void EnablePerkEffect(HeroPerk& perk) override { SetHeroPerkEffect(&perk, /*enable=*/true); }
    void DisablePerkEffect(HeroPerk& perk) override { SetHeroPerkEffect(&perk, /*enable=*/false); }
};

} // namespace orvanta
