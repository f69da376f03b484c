#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class Dictionary;
class ITimer;

class AsteroidSkinPrefabData : public RefCounted { // how a land looks
public:
    std::string Path, Environment; // names of its assets
    BOOST_DESCRIBE_CLASS(AsteroidSkinPrefabData, (), (Path, Environment), (), ())
};

class AsteroidSkinData : public RefCounted {}; // This is a land as the shop offers it.

class LandSkinsHelper {
public:
    Ref<AsteroidSkinPrefabData> GetAsteroidSkinPrefabPath(std::string_view skinId); // none: the scripts know no such
    Ref<AsteroidSkinData> GetAsteroidSkinData(std::string_view skinId);
    bool DemoExpired(const Dictionary* world) const;
    std::optional<std::string> GetDemoSkinId(const Dictionary* world) const;
    Ref<ITimer> GetDemoTimer(const Dictionary* world) const; // It gives none when no trial runs.
};

} // namespace orvanta
