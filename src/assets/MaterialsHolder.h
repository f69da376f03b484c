#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class MaterialsHolder : public Component {
public:
    void ChangeMaterialShaderToFixUvDamage(); // in the background
};

} // namespace orvanta
