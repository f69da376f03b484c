#pragma once

#include "engine/base/Value.h"

namespace orvanta {

class AsteroidSkinPrefabData : public RefCounted { // the look of a base's ground
public:
    std::string Path, Environment;
};

class ILandSkinHelper { // each kind of map finds its ground in its own way
public:
    virtual ~ILandSkinHelper() = default;
    virtual Ref<AsteroidSkinPrefabData> GetLandData(const Ref<Dictionary>& world) = 0;
};

} // namespace orvanta
