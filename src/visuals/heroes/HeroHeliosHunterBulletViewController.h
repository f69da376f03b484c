#pragma once

#include "visuals/controllers/EffectsControllerBase.h"

namespace orvanta {

// This is the hunter's blade.
class HeroHeliosHunterBulletViewController : public EffectsControllerBase {
public:
    void MakeDamageVfx(const Vector3& position);
};

} // namespace orvanta
