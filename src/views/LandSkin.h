#pragma once

#include "features/LandSkinsHelper.h"
#include "engine/base/Value.h"

namespace orvanta {

class ILandSkinHelper { // each kind of map finds its ground in its own way
public:
    virtual ~ILandSkinHelper() = default;
    virtual Ref<AsteroidSkinPrefabData> GetLandData(const Ref<Dictionary>& world) = 0;
};

} // namespace orvanta
