/*
 * Finds the ground for a map by trying sources in order, each class adding one to the class it
 * derives from. For bases and battles a name set in the debug console wins over the world; a
 * mission falls back on its own config when neither gives a path.
 */
#include "views/base/LandSkin.h"

#include "config/ConfigLoader.h"
#include "debug/console/DebugTool.h"
#include "model/world/LibModel.h"

namespace orvanta {

DefaultLandSkinHelper::~DefaultLandSkinHelper() = default;

// Wraps a bare path, so that lands from the console or a config look like those from the world.
Ref<AsteroidSkinPrefabData> DefaultLandSkinHelper::Land(std::string path) {
    const auto land = New<AsteroidSkinPrefabData>();
    land->Path = std::move(path);
    return land;
}

Ref<AsteroidSkinPrefabData> DefaultLandSkinHelper::GetLandData(const Ref<Dictionary>& world) {
    return _libModel.GetLandDataFromWorld(world);
}

Ref<AsteroidSkinPrefabData> BuilderLandSkinHelper::GetLandData(const Ref<Dictionary>& world) {
    const std::string& other = DebugTool::LandAddressablesName;
    return other.empty() ? DefaultLandSkinHelper::GetLandData(world) : Land(other);
}

Ref<AsteroidSkinPrefabData> BattleLandSkinHelper::GetLandData(const Ref<Dictionary>& world) {
    const std::string& other = DebugTool::BattleLandAddressablesName;
    return other.empty() ? DefaultLandSkinHelper::GetLandData(world) : Land(other);
}

Ref<AsteroidSkinPrefabData> PveLandSkinHelper::GetLandData(const Ref<Dictionary>& world) {
    const Ref<AsteroidSkinPrefabData> land = BattleLandSkinHelper::GetLandData(world);
    // A land without a path counts as none, so the mission's model is used then too.
    if (land && !land->Path.empty()) return land;
    return Land(ConfigLoader::GetValueFromConfig<std::string>(_missionConfig.get(), "asteroid_model"));
}

} // namespace orvanta
