#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class AsteroidSkinPrefabData : public RefCounted { // how a land looks
public:
    std::string Path, Environment; // names of its assets
    BOOST_DESCRIBE_CLASS(AsteroidSkinPrefabData, (), (Path, Environment), (), ())
};

class LandSkinsHelper {
public:
    Ref<AsteroidSkinPrefabData> GetAsteroidSkinPrefabPath(std::string_view skinId); // none: the scripts know no such
};

} // namespace orvanta
