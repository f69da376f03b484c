/*
 * Extends the common hero view with a flying animation set, an ability effect and a buff display
 * for groups of units. Animation lookup and ability state are overridden here, and three overrides
 * take units into and out of the buff system. The public fields are described for reflection,
 * while the buff renderer stays private to this class.
 */
#pragma once

#include "battle/units/Unit.h"
#include "visuals/controllers/EffectsControllerWithAnimator.h"
#include "visuals/controllers/HeroViewControllerBase.h"
#include "visuals/perks/IVodedLikeBuffRenderUser.h"
#include "visuals/perks/VodedBuffRender.h"
#include "visuals/selection/BuffHighlightColorSchemeHolder.h"

namespace orvanta {

class AoeVfxVC;
class RefCounted;

// Voded and his skins have an aura, hover over walls, and mark the units in their stasis.
class VodedHeroSkinViewControllerBase : public HeroViewControllerBase, public IVodedLikeBuffRenderUser {
public:
    void AfterInstantiateImpl(RefCounted* parentLogicObject) override;
    void OnReleaseImpl() override;
    void OnDestroyImpl() override;
    int32_t GetAnimationIndexByState(STANDART_ANIMATION_STATE_ENUM state) override;
    void SetAbilityState(bool abilityEnable, SetAbilityStateSource source) override;
    // The type is fixed in code and not read from a field, so a skin that needs another highlight
    // has to override this.
    BUFF_HIGHLIGHT_TYPE_ENUM BuffHiglightType() const override { return WraithHilightBuffType; }
    void AddUnitsToBuffSystem(const std::vector<Ref<Unit>>& units) override;
    void RemoveUnitsFromBuffSystem(const std::vector<Ref<Unit>>& units) override;
    void RemoveAllUnitsFromBuffSystem() override;

    Handle<AoeVfxVC> AbilityController; // Every model must have one.
    // Only the death index starts at -1, which no list position can have, so code that reads it
    // must be ready for a negative number.
    int32_t AirMoveAnimationIndex = 0, AirDeathAnimationIndex = -1, DeactivationAnimationIndex = 0,
            ActivationAnimationIndex = 0;
    Handle<VodedBuffDescByClassHolder> BuffDescHolder;
    std::string BuffPrefabName;

    void OnFreezeStateChange(bool isFreeze);

protected:
    // The result can be null, so each caller has to test it before reading from it.
    const Unit* Voded() const; // None when the model stands on its place, or in a form.
    int32_t PerkValue(std::string_view key) const;

private:
    // It is absent from the described members below, so code that walks those lists does not see
    // it.
    Ref<VodedBuffRender> _particleSystemBuffRender;

    BOOST_DESCRIBE_CLASS(VodedHeroSkinViewControllerBase, (HeroViewControllerBase),
                         (AbilityController, AirMoveAnimationIndex, AirDeathAnimationIndex, DeactivationAnimationIndex,
                          ActivationAnimationIndex, BuffDescHolder, BuffPrefabName),
                         (), ())
};

} // namespace orvanta
