/*
 * Turns a building type and its level into a prefab path, takes that prefab from the object pool,
 * and wraps it in a holder for the caller. Two static tables drive the paths, one for the models
 * and one for the upgrade scaffolds. The loads all meet in CreateGameObjectOnZergBaseAsync, whose
 * null holder for a missing model is passed upwards until it becomes a null helper. A finished
 * helper is returned before OnVisualObjectInstantiated has run on it, so that call is left to the
 * receiver.
 */
#include "features/zerg/ZergBaseCommonFactory.h"

#include "config/ClassIds.h"
#include "config/ConfigQueryHelpers.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Enums.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "features/zerg/MapObjectWrapper.h"
#include "features/zerg/ZergBaseObjectHelper.h"

namespace orvanta {

using GlobalConstants::ObjectsClassIds;

int32_t ZergBaseCommonFactory::ZergBaseLayer() {
    // The function static is filled on the first call and then kept, so the layer name must be
    // known to Layers by that time.
    static const int32_t layer = Layers::Index("RuzozBase");
    return layer;
}

// ---- Models by type and level

namespace {

class CreateObjectDesc {
public:
    explicit CreateObjectDesc(std::string_view prefabPath) : _prefabPath(prefabPath) {}
    virtual ~CreateObjectDesc() = default;
    virtual std::string GetFullPath(int32_t) const { return _prefabPath; }

protected:
    const std::string _prefabPath;
};

class CreateObjectDesc_WithStandartLvLSufix : public CreateObjectDesc {
public:
    using CreateObjectDesc::CreateObjectDesc;
    // Altar at level 2 becomes "ZergBase/Altar/Altar_2". The level is not checked, so a level
    // without a prefab still gives a path.
    std::string GetFullPath(int32_t lvl) const override { return Format("{0}_{1}", _prefabPath, lvl); }
};

class CreateObjectDesc_ByCodeWithSufix : public CreateObjectDesc { // The configuration knows the level's model.
public:
    CreateObjectDesc_ByCodeWithSufix(std::string_view prefabPath, int32_t classCode)
        : CreateObjectDesc(prefabPath)
        , _classCode(classCode) {}
    std::string GetFullPath(int32_t lvl) const override {
        // Suppose the class code is 500 and the level 3. An item with code 612 and asset_version 2
        // gives "612.2" after the prefix, while an item that lacks both keys gives "503.1", from
        // the class code plus the level and version 1.
        const Dictionary* item = StaticDependenciesHolder::ConfigQueryHelpers->GetConfigItemByClassId(_classCode, lvl);
        return Format("{0}{1}.{2}", _prefabPath, DictionaryUtils::GetIntOrDefault(item, "code", _classCode + lvl),
                      DictionaryUtils::GetIntOrDefault(item, "asset_version", 1));
    }

private:
    const int32_t _classCode;
};

// The answer refers into a static table that is never changed, so it stays valid. A type without a
// row makes at() throw std::out_of_range, so a new building type needs its row here before a model
// can be requested for it.
const CreateObjectDesc& DescOf(ZergBaseObjectType type) {
    using enum ZergBaseObjectType;
    using Plain = CreateObjectDesc;
    using ByLevel = CreateObjectDesc_WithStandartLvLSufix;
    using ByCode = CreateObjectDesc_ByCodeWithSufix;
    // The rows hold only the way to build a path. The configuration is read in GetFullPath, at
    // each call, and not while this table is being filled.
    static const std::map<ZergBaseObjectType, std::shared_ptr<const CreateObjectDesc>> descs{
        {InsectorShip, std::make_shared<Plain>("ZergBase/InsectorShip/InsectorShip_Stay")},
        {InsectorDockCrane, std::make_shared<Plain>("ZergBase/InsectorDockCrane/InsectorDockCrane")},
        {Altar, std::make_shared<ByLevel>("ZergBase/Altar/Altar")},
        {ZigguratClaws, std::make_shared<Plain>("ZergBase/ZigguratClaws/ZigguratClaws")},
        {Antenna, std::make_shared<Plain>("ZergBase/Antenna/Antenna")},
        {DronBay, std::make_shared<Plain>("ZergBase/DronBay/DronBay")},
        {Ziggurat, std::make_shared<Plain>("ZergBase/Ziggurat/Ziggurat")},
        {Incubator, std::make_shared<Plain>("ZergBase/Incubator/Incubator")},
        {EvolutionChamber, std::make_shared<ByLevel>("ZergBase/EvolutionChamber/EvolutionChamber")},
        {GeneticLab, std::make_shared<ByLevel>("ZergBase/GeneticLab/GeneticLab")},
        {Factory, std::make_shared<ByCode>("MapObjects/", ObjectsClassIds::ZergBaseFactory)},
        {MilitaryBase, std::make_shared<ByCode>("MapObjects/", ObjectsClassIds::ZergMilitaryBase)},
        {UnitLab, std::make_shared<ByCode>("MapObjects/", ObjectsClassIds::ZergUnitsLab)}};
    return *descs.at(type);
}

// ---- The scaffolds that hide their upgrades

struct UpgradeGroupDesc { // levels with the same scaffold
    std::string Sufix;
    // Both ends are inclusive, and an end that is left out is open. A group with only Last = 3
    // therefore also takes level 0 and negative levels.
    int32_t First = std::numeric_limits<int32_t>::min(), Last = std::numeric_limits<int32_t>::max();
    bool IsInsideInterval(int32_t lvl) const { return First <= lvl && lvl <= Last; }
};

struct UpgradeByZergBaseObjectType {
    std::string PrefabPath;
    // A row that names only its path keeps this default group. Its suffix is empty and its
    // interval open, so PrefabPath itself is the scaffold at any level.
    std::vector<UpgradeGroupDesc> Groups = {{}}; // at first one for all levels
};

// The first group is open downwards, the others hold one level each. With last = 5, level 0 and
// level 1 share "_1", level 4 gets "_4", and level 6 falls in no group. A last below 2 leaves just
// the first group.
std::vector<UpgradeGroupDesc> OneForEachLevel(int32_t last) {
    std::vector<UpgradeGroupDesc> groups{{.Sufix = "_1", .Last = 1}};
    for (int32_t lvl = 2; lvl <= last; ++lvl) groups.push_back({Format("_{0}", lvl), lvl, lvl});
    return groups;
}

// Null is a normal answer here, unlike in DescOf: a type such as Altar simply has no scaffold.
const UpgradeByZergBaseObjectType* UpgradeOf(ZergBaseObjectType type) {
    using enum ZergBaseObjectType;
    static const std::map<ZergBaseObjectType, UpgradeByZergBaseObjectType> upgrades{
        {Incubator, {"ZergBase/Incubator/IncubatorUpgrade", OneForEachLevel(5)}},
        {EvolutionChamber, {"ZergBase/EvolutionChamber/EvolutionChamberUpgrade"}},
        {GeneticLab,
         {"ZergBase/GeneticLab/GeneticLabUpgrade",
          {{.Sufix = "_1to3", .Last = 3}, {"_4to4", 4, 4}, {"_5to5", 5, 5}, {"_6to6", 6, 6}}}},
        {Factory, {"ZergBase/Factory/FactoryUpgrade"}},
        {MilitaryBase, {"ZergBase/MilitaryBase/MilitaryBaseUpgrade", OneForEachLevel(10)}},
        {UnitLab, {"ZergBase/UnitLab/UnitLabUpgrade"}}};
    const auto found = upgrades.find(type);
    return found == upgrades.end() ? nullptr : &found->second;
}

} // namespace

std::string ZergBaseCommonFactory::GetVisualPath(ZergBaseObjectType type, int32_t lvl) {
    return DescOf(type).GetFullPath(lvl);
}

std::string ZergBaseCommonFactory::GetUpgradePath(ZergBaseObjectType type, int32_t lvl) {
    const UpgradeByZergBaseObjectType* upgrade = UpgradeOf(type);
    if (!upgrade) return {};
    // The first group that contains the level wins, so groups must not overlap. For GeneticLab,
    // level 2 finds "_1to3", level 5 finds "_5to5", and level 7 finds none and yields an empty
    // path.
    const auto group =
        std::ranges::find_if(upgrade->Groups, [lvl](const auto& one) { return one.IsInsideInterval(lvl); });
    return group == upgrade->Groups.end() ? std::string() : upgrade->PrefabPath + group->Sufix;
}

// ---- Objects

Task<ZergBaseCommonFactory::Holder> ZergBaseCommonFactory::CreateGameObjectOnZergBaseAsync(std::string path,
                                                                                           Vector3 position,
                                                                                           Quaternion rotation,
                                                                                           CancellationToken token) {
    constexpr auto kind = ObjectPrefabType::Unknown;
    // The path is a by-value parameter, because the coroutine still needs it after this wait, when
    // a caller's temporary string would be gone. The holder gets the same path and kind as the
    // request.
    const Handle<SceneObject> made =
        co_await ObjectsPool::instance().request_obj_instance_async(path, "", position, rotation, kind, token);
    if (!made) co_return nullptr;
    // Done before the holder is handed out, so the caller receives the model already on the layer
    // of the base.
    made->SetLayerOfAll(ZergBaseLayer());
    co_return std::make_shared<ObjectsPool::CreatedObjectHolder>(path, made.Get(), kind, /*forceDelete=*/true);
}

Task<ZergBaseCommonFactory::Holder> ZergBaseCommonFactory::CreateZergBaseGameObject(ZergBaseObjectType type,
                                                                                    int32_t level, Vector3 position,
                                                                                    Quaternion rotation,
                                                                                    CancellationToken token) {
    // This is a plain function that returns the inner task, so the path is built during the call
    // itself. A type without a row throws here, not when the task is awaited.
    return CreateGameObjectOnZergBaseAsync(GetVisualPath(type, level), position, rotation, token);
}

Task<ZergBaseCommonFactory::Holder> ZergBaseCommonFactory::CreateZergBaseUpgradeAsync(ZergBaseObjectType type,
                                                                                      int32_t level, Vector3 position,
                                                                                      Quaternion rotation,
                                                                                      CancellationToken token) {
    std::string path = GetUpgradePath(type, level);
    // A level without a scaffold gives a finished task and never reaches the pool. The caller sees
    // the same null as for a load that brought no model.
    if (path.empty()) return Task<Holder>::Done(nullptr);
    return CreateGameObjectOnZergBaseAsync(std::move(path), position, rotation, token);
}

// ---- Buildings in their places

Task<ZergBaseCommonFactory::CreateVisualObjectResult>
ZergBaseCommonFactory::CreateZergBaseVisualObjectAsync(const Transform& locatorRoot,
                                                       const Ref<MapObjectWrapper>& logicObj, CancellationToken token) {
    CreateVisualObjectResult result;
    // The child is sought under the name of the place with "Tr" appended. When there is none,
    // position and rotation keep their defaults and the model is still requested.
    if (const Transform* locator = locatorRoot.FindChild(NameOf(logicObj->ObjectPlaceType) + "Tr")) {
        result.Position = locator->Position();
        result.Rotation = locator->Rotation();
    }
    result.ObjectHolder = co_await CreateZergBaseGameObject(logicObj->ObjectType, logicObj->Level(), result.Position,
                                                            result.Rotation, token);
    co_return result;
}

Task<Ref<ZergBaseObjectHelper>>
ZergBaseCommonFactory::CreateZergBaseObjectHelperAsync(const Transform& locatorRoot, Ref<MapObjectWrapper> logicObj,
                                                       std::optional<FactoryAddress> address, CancellationToken token) {
    // logicObj is held by value in this coroutine's frame, so the reference passed down stays
    // valid over the wait.
    const CreateVisualObjectResult visual = co_await CreateZergBaseVisualObjectAsync(locatorRoot, logicObj, token);
    if (!visual.ObjectHolder) co_return nullptr;
    // The helper keeps this place and reuses it for later models and scaffolds, so the locator is
    // searched only once.
    const ZergBaseObjectHelper::Place place{logicObj->ObjectType, logicObj->ObjectPlaceType, visual.Position,
                                            visual.Rotation};
    // The address decides before the type does. It fits only Factory, MilitaryBase and UnitLab,
    // because the factory helper throws for other types when it announces its part.
    if (address) co_return New<ZergBaseFactoryObjectHelper>(logicObj, visual.ObjectHolder, place, *address);
    if (place.ObjectType == ZergBaseObjectType::Incubator)
        co_return New<ZergBaseIncubatorObjectHelper>(logicObj, visual.ObjectHolder, place);
    co_return New<ZergBaseObjectHelper>(logicObj, visual.ObjectHolder, place);
}

} // namespace orvanta
