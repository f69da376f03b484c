#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class UniversalDamageHelper : public Component { // It stands on an effect that shows damage.
public:
    void OnEnable() override { SetEmissions(true); }
    void ParticleSystemEmissionOff() { SetEmissions(false); } // Fire and smoke then die out by themselves.

private:
    void SetEmissions(bool enabled) const;

    BOOST_DESCRIBE_CLASS(UniversalDamageHelper, (Component), (), (), ())
};

} // namespace orvanta
