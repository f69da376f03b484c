#pragma once

#include "engine/scene/DataAsset.h"
#include "visuals/controllers/EffectsControllerBase.h"
#include "visuals/effects/VfxInstantiatePropertiesHolder.h"
#include "visuals/perks/AoeBaseVc.h"

namespace orvanta {

class AoeRangeArrayDesc : public DataAsset { // the sizes in which the effect of an area was made
public:
    struct AoeRangeDesc {
        float Range = 0;
        std::string Sufix; // It follows the effect's name.

        BOOST_DESCRIBE_CLASS(AoeRangeDesc, (), (Range, Sufix), (), ())
    };

    ~AoeRangeArrayDesc() override;

    std::vector<AoeRangeDesc> AvalibleAoeRages;

    // The nearest; of two, the later
    bool TryFindReferenceRange(float range, std::string& sufix, float& referenceRange) const;

    BOOST_DESCRIBE_CLASS(AoeRangeArrayDesc, (DataAsset), (AvalibleAoeRages), (), ())
};

// The view of a perk that acts on a circle. It makes the effect of that circle; derived classes tell its size and
// times.
class AoeWithTimeoutProgressCreatorVcBase : public EffectsControllerBase {
public:
    struct AoeParamsStruct { // seconds and cells
        float createDelay = 0, progressStartDelay = 0, activeTimelenght = 0,
              waitBeforeDestroy = AoeBaseVc::WAIT_BEFORE_DESTROY, range = 0;
        bool linkToParent = false;
        Callback<void(AoeBaseVc&)> onCreateCompliteAction;
        float chargeDelay = 0, attackSpeed = 0;
        int32_t attacksBeforeDie = 0;
        bool isDefender = false;
    };

    ~AoeWithTimeoutProgressCreatorVcBase() override;
    void AfterInstantiateImpl(RefCounted* parentLogicObject) override;

    Handle<AoeRangeArrayDesc> AoeDesc;
    Handle<VfxInstantiatePropertiesHolder> AoeVfxDescHolder;

protected:
    virtual AoeParamsStruct GetAoeParams() = 0;

private:
    Task<> CreateArea(AoeParamsStruct params);

    BOOST_DESCRIBE_CLASS(AoeWithTimeoutProgressCreatorVcBase, (EffectsControllerBase), (AoeDesc, AoeVfxDescHolder), (),
                         ())
};

} // namespace orvanta
