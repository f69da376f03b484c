#include "features/zerg/ZergBaseCommonFactory.h"

#include "config/ClassIds.h"
#include "config/ConfigQueryHelpers.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"

namespace orvanta {

using Maker = ZergBaseCommonFactory;
using GlobalConstants::ObjectsClassIds;

int32_t Maker::ZergBaseLayer() {
    static const int32_t layer = Layers::Index("RuzozBase");
    return layer;
}

// ---- Paths

static std::string PathOfCode(int32_t classId, int32_t level) {
    const Dictionary* item = StaticDependenciesHolder::ConfigQueryHelpers->GetConfigItemByClassId(classId, level);
    return Format("MapObjects/{0}.{1}", DictionaryUtils::GetIntOrDefault(item, "code", classId + level),
                  DictionaryUtils::GetIntOrDefault(item, "asset_version", 1));
}

std::string Maker::GetVisualPath(ZergBaseObjectType type, int32_t level) {
    using enum ZergBaseObjectType;
    switch (type) {
    case InsectorShip:
        return "ZergBase/InsectorShip/InsectorShip_Stay";
    case InsectorDockCrane:
        return "ZergBase/InsectorDockCrane/InsectorDockCrane";
    case Altar:
        return Format("ZergBase/Altar/Altar_{0}", level);
    case ZigguratClaws:
        return "ZergBase/ZigguratClaws/ZigguratClaws";
    case Antenna:
        return "ZergBase/Antenna/Antenna";
    case DronBay:
        return "ZergBase/DronBay/DronBay";
    case Ziggurat:
        return "ZergBase/Ziggurat/Ziggurat";
    case Incubator:
        return "ZergBase/Incubator/Incubator";
    case EvolutionChamber:
        return Format("ZergBase/EvolutionChamber/EvolutionChamber_{0}", level);
    case GeneticLab:
        return Format("ZergBase/GeneticLab/GeneticLab_{0}", level);
    case Factory:
        return PathOfCode(ObjectsClassIds::ZergBaseFactory, level);
    case MilitaryBase:
        return PathOfCode(ObjectsClassIds::ZergMilitaryBase, level);
    case UnitLab:
        return PathOfCode(ObjectsClassIds::ZergUnitsLab, level);
    }
    return {};
}

std::string Maker::GetUpgradePath(ZergBaseObjectType type, int32_t level) {
    using enum ZergBaseObjectType;
    const auto upTo = [&](int32_t last, std::string_view path) {
        return level > last ? std::string() : Format("ZergBase/{0}Upgrade_{1}", path, std::max(level, 1));
    };
    switch (type) {
    case Incubator:
        return upTo(5, "Incubator/Incubator");
    case MilitaryBase:
        return upTo(10, "MilitaryBase/MilitaryBase");
    case GeneticLab:
        if (level <= 3) return "ZergBase/GeneticLab/GeneticLabUpgrade_1to3";
        return level > 6 ? std::string() : Format("ZergBase/GeneticLab/GeneticLabUpgrade_{0}to{0}", level);
    case EvolutionChamber:
        return "ZergBase/EvolutionChamber/EvolutionChamberUpgrade";
    case Factory:
        return "ZergBase/Factory/FactoryUpgrade";
    case UnitLab:
        return "ZergBase/UnitLab/UnitLabUpgrade";
    default:
        return {};
    }
}

// ---- Objects

Task<Maker::Holder> Maker::CreateGameObjectOnZergBaseAsync(std::string path, Vector3 position, Quaternion rotation,
                                                           CancellationToken token) {
    constexpr auto kind = ObjectPrefabType::Unknown;
    const Handle<SceneObject> made =
        co_await ObjectsPool::instance().request_obj_instance_async(path, "", position, rotation, kind, token);
    if (!made) co_return nullptr;
    made->SetLayerOfAll(ZergBaseLayer());
    co_return std::make_shared<ObjectsPool::CreatedObjectHolder>(path, made.Get(), kind, /*forceDelete=*/true);
}

Task<Maker::Holder> Maker::CreateZergBaseGameObject(ZergBaseObjectType type, int32_t level, Vector3 position,
                                                    Quaternion rotation, CancellationToken token) {
    return CreateGameObjectOnZergBaseAsync(GetVisualPath(type, level), position, rotation, token);
}

Task<Maker::Holder> Maker::CreateZergBaseUpgradeAsync(ZergBaseObjectType type, int32_t level, Vector3 position,
                                                      Quaternion rotation, CancellationToken token) {
    std::string path = GetUpgradePath(type, level);
    if (path.empty()) return Task<Holder>::Done(nullptr);
    return CreateGameObjectOnZergBaseAsync(std::move(path), position, rotation, token);
}

} // namespace orvanta
