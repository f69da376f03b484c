#pragma once

#include "core/values/Int2.h"
#include "engine/base/Value.h"

namespace orvanta {

class ConfigLoader;
class ConfigQueryHelpers;

class GridHelper { // places squares row by row over the cells on which one builds
public:
    static constexpr int32_t MIN_X = -22, MIN_Y = -22, MAX_X = 16, MAX_Y = 16;
    void Reset() { *this = {}; }
    bool TryPlace(int32_t size, Int2& position); // false: this row begins beyond the last cell

private:
    Int2 _cursor{MIN_X, MIN_Y};
    int32_t _maxBusyY = MIN_Y;
};

// Worlds that no server sends: they hold everything of the configuration, so that all of it is loaded once.
class SyntheticWorlds {
public:
    using Worlds = std::vector<Ref<Dictionary>>;
    SyntheticWorlds(const ConfigLoader& loader, const ConfigQueryHelpers& config, const Dictionary& ourWorld)
        : _loader(loader)
        , _config(config)
        , _ourWorld(ourWorld) {}

    Ref<Dictionary> GetWorldCopy() const;
    Worlds GetMapsWithBuildings(const std::vector<int32_t>& codes) const;
    Worlds CreateWorldsForAllHeroes() const; // each hero at every level, then in every skin
    Ref<Dictionary> GetArmy() const;         // one of every unit
    Ref<Dictionary> GetMapWithFactories(const Dictionary& army, Dictionary& factoryUnits) const;
    Ref<Dictionary> GetDeployUnits() const; // every unit once, ten milliseconds apart
    const Dictionary& Section(std::string_view name, std::string_view error) const;

private:
    struct Hero {
        int32_t Code, BaseCode, Skin; // 0: none
    };
    std::vector<Hero> GetAllHeroes() const;
    std::map<int32_t, int32_t> GetAllHeroplaces() const; // the item that belongs to a hero's first code

    const ConfigLoader& _loader;
    const ConfigQueryHelpers& _config;
    const Dictionary& _ourWorld;
};

} // namespace orvanta
