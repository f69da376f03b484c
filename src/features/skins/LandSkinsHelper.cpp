#include "features/skins/LandSkinsHelper.h"

#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "scripting/lua/LuaHelper.h"

namespace orvanta {

Ref<AsteroidSkinPrefabData> LandSkinsHelper::GetAsteroidSkinPrefabPath(std::string_view skinId) {
    const auto question =
        New<Dictionary>(std::initializer_list<std::pair<std::string_view, Value>>{{"skinId", skinId}});
    return StaticDependenciesHolder::LuaHelper->CallFunction<AsteroidSkinPrefabData>("zo.getAsteroidSkinPrefab",
                                                                                     LuaHelper::Twice(question));
}

static const RegisteredService<LandSkinsHelper> service;

} // namespace orvanta
