/*
 * Runs a factory together with its group: the research center, the units laboratory and the
 * military base that stand around it. Counters and limits are read from the model on each call,
 * and from them come the light, the permission to produce, the hint and the cost of reinforcing.
 * Changes of work and fill go out as signals addressed by the factory's slot, so a factory without
 * an address sends none. The zerg variant at the end also hands its bubble anchor on to the
 * research center.
 */
#include "battle/buildings/FactoryBuilderMapObject.h"

#include "app/signals/FactorySignals.h"
#include "battle/ai/BuildingStates.h"
#include "battle/buildings/FactoryResearchCenter.h"
#include "battle/objects/ObjectHelpers.h"
#include "config/Names.h"
#include "config/texts/BubblesStrings.h"
#include "engine/base/ClassInfo.h"
#include "engine/base/SignalBus.h"
#include "engine/base/text/Strings.h"
#include "features/army/AllUnits.h"
#include "features/army/UnitDetails.h"
#include "model/world/ConfigSearchHelper.h"
#include "model/world/ReinforceData.h"

namespace orvanta {

using namespace objects;

static const Registered<FactoryBuilderMapObject> registered;
static const Registered<FactoryZergBaseBuilderMapObject> registeredZerg;

FactoryBuilderMapObject::~FactoryBuilderMapObject() = default;
FactoryZergBaseBuilderMapObject::~FactoryZergBaseBuilderMapObject() = default;

// The group

void FactoryBuilderMapObject::SetResearchCenter(MapObject* researchCenter) {
    // Stored first, because the last call here reads it back through ResearchCenter(). The center
    // gets a pointer to this factory in return.
    _researchCenter = researchCenter;
    if (auto* center = As<FactoryResearchCenter>(researchCenter)) center->Factory = this;
    ControlResearchCenterObjectTransformOverridenForBubbles();
}

int32_t FactoryBuilderMapObject::UnitsLabId() const {
    return LibModel->GetFromOurWorldNoDry(WorldSections::Map, IntKey(ObjectId()), "units_lab_id");
}

int32_t FactoryBuilderMapObject::UnitsLabCode() const {
    return LibModel->GetFromOurWorldNoDry(WorldSections::Map, IntKey(ObjectId()), "lab_code");
}

void FactoryBuilderMapObject::ApplyOverridenPositionToFactoryGroupImpl(int32_t factoryIndex) {
    // An index outside the table moves nothing.
    if (factoryIndex < 0 || factoryIndex >= std::ssize(FactoryGroupPositionMap)) return;
    const FactoryGroupPosition& slot = FactoryGroupPositionMap[factoryIndex];
    // The offset is relative to the slot and turns with it. In slot 3, at (27.3, -57.18) in x and
    // z and turned by -35 degrees, the offset (0, 5) of the military base becomes about (-2.87,
    // 4.10), which puts it near (24.43, -53.08).
    const auto place = [&](MapObject* object, const Vector3& offset) {
        if (auto* member = As<FactoryGroupMember>(object))
            member->ApplyOverridenPosition(GetChildWorldPosition(slot.WorldPosition, slot.DirectionAngle, offset),
                                           slot.DirectionAngle);
    };
    place(this, {});
    place(UnitsLab.Get(), UnitLabOffset);
    place(MilitarBase.Get(), CosmoportOffset);
}

Vector3 FactoryBuilderMapObject::GetChildWorldPosition(const Vector3& parentWorldPos, int32_t parentWorldAngle,
                                                       const Vector3& childOffset) {
    // The offset is turned around the vertical axis before the parent's position is added; the
    // other order would swing the child around the world's origin.
    return parentWorldPos + AngleAxis(static_cast<float>(parentWorldAngle), {0, 1, 0}) * childOffset;
}

void FactoryBuilderMapObject::SendWorkStateSignal() {
    const auto address = FactoryAddress();
    if (!address) return;
    using enum FactoryWorkStateType;
    // The kind of unit matters only while the factory works; otherwise the state is Stay whatever
    // "out" holds.
    const auto state = !IsWorkingState() ? Stay : IsGoldOreUnit(GetOutUnitClass()) ? WorkWithTechLab : Work;
    Holder::Signals->Fire(Factory_WorkStateChangeSignal{*address, state});
}

void FactoryBuilderMapObject::UpdateFillState() {
    const auto address = FactoryAddress();
    if (!address) return;
    using enum FactoryFillStateType;
    FactoryFillStateType state = Default_Gray;
    // In a battle or a replay the counts are not looked at and the light stays gray.
    if (!IsBattleOrReplay()) {
        const Dictionary* world = (IsAtHome() ? LibModel->our_world : LibModel->visit_world).get();
        const int32_t limit = GetLimit(world);
        // What is finished is compared before what is finished and ordered together. With a limit
        // of 10, a total of 10 is green even with 2 more in the line, 4 and 6 are yellow, 4 and 5
        // are red.
        state = Total(world) == limit ? Full_Green : GetCurrentUnits(world) == limit ? Ordered_Yellow : Empty_Red;
    }
    Holder::Signals->Fire(Factory_FillStateChangeSignal{*address, state});
}

// Production

int32_t FactoryBuilderMapObject::Read(const Dictionary* world, std::string_view section, std::string_view object,
                                      std::string_view key) const {
    // The call requires this flag, but its result is not passed on to the caller.
    bool found = false;
    return world ? LibModel->GetFromWorld(section, object, key, world, found) : LibModel->Get(section, object, key);
}

int32_t FactoryBuilderMapObject::Total(const Dictionary* world) const {
    return Read(world, GetFactoryUnitsSectionName(), IntKey(ObjectId()), "total");
}

int32_t FactoryBuilderMapObject::GetLimit(const Dictionary* world) const {
    // A factory of the new kind has a limit of its own on the map; the others share the player's
    // limit for their type.
    if (NewFactory()) return Read(world, "map", IntKey(ObjectId()), "limit");
    return Read(world, "user", "limits", ProductionType());
}

int32_t FactoryBuilderMapObject::GetCurrentUnits(const Dictionary* world) const {
    return NewFactory() ? Total(world) + Line() : SharedCount(world);
}

int32_t FactoryBuilderMapObject::SharedCount(const Dictionary* world) const {
    const std::string type = ProductionType();
    return Read(world, "user", type, "count") + Read(world, "user", type, "production");
}

bool FactoryBuilderMapObject::IsWorkingState() const {
    return ObjStateIs<WorkingProcessState>();
}

bool FactoryBuilderMapObject::CanProduce() const {
    // The new kind counts its line as well, so 4 made and 6 ordered fill a limit of 10. For the
    // old kind just the owned units count: with 9 owned and 3 ordered an order still fits.
    return (NewFactory() ? GetCurrentUnits() : LibModel->Get(WorldSections::User, ProductionType(), "count")) <
           GetLimit();
}

bool FactoryBuilderMapObject::CanProducePerks() const {
    // Here the ordered ones do count: 9 owned and 3 ordered make 12, which is too many for a limit
    // of 10. The limit is the player's even for a factory of the new kind.
    return SharedCount(nullptr) < LibModel->Get(WorldSections::User, "limits", ProductionType());
}

FactoryBuilderMapObject::Counts FactoryBuilderMapObject::CountsIn(const Dictionary* world,
                                                                  std::string_view section) const {
    Counts counts;
    // Without a world, a section or an entry for this factory the result is empty.
    const Dictionary* factories = world ? (*world)[section].AsDictionary() : nullptr;
    const Dictionary* units = factories ? (*factories)[IntKey(ObjectId())].AsDictionary() : nullptr;
    if (!units) return counts;
    for (const auto& [key, count] : *units) {
        // Keys that are no numbers, such as "total", are skipped, so the result holds unit classes
        // only.
        if (const auto unitClass = Strings::ParseInt(key)) counts[*unitClass] = count.ToInt();
    }
    return counts;
}

FactoryBuilderMapObject::Counts FactoryBuilderMapObject::GetReinforce() const {
    // Losses are read from the player's own world, whereas GetFactoryUnits reads the model's
    // current one.
    return CountsIn(LibModel->our_world.get(), "reinforce");
}

FactoryBuilderMapObject::Counts FactoryBuilderMapObject::GetFactoryUnits() const {
    return CountsIn(LibModel->world.get(), GetFactoryUnitsSectionName());
}

// Adds up cost and build time over the lost units, with one sum for each resource. 3 lost units at
// a cost of 50 and a build time of 20 add 150 to their resource and 60 to the time.
ReinforceData FactoryBuilderMapObject::GetReinforceCostAndTime() {
    ReinforceData data{.ReinforceUnits = GetReinforce(), .Factory = this};
    for (const auto& [unitClass, count] : data.ReinforceUnits) {
        const Dictionary* unit = ConfigQueryHelper->GetConfigUnitByCode(CodeOfClass(unitClass));
        // A class without a config stays in ReinforceUnits but adds neither cost nor time.
        if (!unit) continue;
        const ResourceType resource = ResourceIn(unit, "Resource");
        Ref<CostValueType>& cost = data.ReinforceCost[resource];
        // The first unit that uses a resource creates its sum, which starts at 0.
        if (!cost) cost = New<CostValueType>(0, resource);
        cost->Value += count * IntIn(unit, "Cost");
        data.Time += count * IntIn(unit, "BuildTime");
    }
    return data;
}

static MapObject::Names ClassesOf(const Dictionary* item) {
    return TextsIn(item, "CanBuildClasses").value_or(MapObject::Names());
}

MapObject::Names FactoryBuilderMapObject::GetCanBuildUnits() const {
    Names classes = ClassesOf(Properties());
    // The laboratory adds its classes only when both its id and its code are set. They are
    // appended as they are, so a class listed in both places appears twice.
    if (UnitsLabId() != 0 && UnitsLabCode() != 0)
        std::ranges::move(ClassesOf(ItemOf(UnitsLabCode())), std::back_inserter(classes));
    return classes;
}

std::set<std::string> FactoryBuilderMapObject::GetCanBuildClasses(const Dictionary* config) {
    // A set, since several levels may list the same class.
    std::set<std::string> classes;
    for (const Dictionary* level : ConfigSearchHelper::BuildingLevels(config)) {
        for (const std::string& unitClass : ClassesOf(level)) classes.insert(unitClass);
    }
    return classes;
}

std::set<std::string> FactoryBuilderMapObject::GetAllFactoryAndUnitsLabCanBuildClasses() const {
    // Starts from the config found along "UpgradeFrom" rather than from the present level, so
    // classes of other levels are included.
    const Dictionary* first = ConfigSearchHelper::GetBuildingConfigChain("UpgradeFrom", Properties());
    std::set<std::string> classes = GetCanBuildClasses(first);
    Dictionary* lab = ItemOf(UnitsLabCode());
    if (!lab) {
        const bool isZerg = IsZergBuilding(TextsIn(first, "classes").value_or(Names()));
        // Without a laboratory, the level 1 item of the matching kind stands in, so the answer
        // covers what the group could build and not just what it can build now.
        lab = ConfigQueryHelper->GetConfigItemByClassId(isZerg ? ClassIds::ZergUnitsLab : ClassIds::UnitsLab, 1);
    }
    if (lab) classes.merge(GetCanBuildClasses(ConfigSearchHelper::GetBuildingConfigChain("UpgradeFrom", lab)));
    return classes;
}

bool FactoryBuilderMapObject::IsGoldOreUnit(int32_t in_altarUnitClass) {
    for (const auto& [key, unit] : AllUnits::GetAllUnits()) {
        // The units are searched by ClassId, not by their key, and an unknown class counts as no.
        if (unit->ClassId == in_altarUnitClass) return unit->LabUnit;
    }
    return false;
}

ResourceType FactoryBuilderMapObject::GetConsumingResourceInWorkingState() const {
    return GetConsumingResourceByUnitByParamName("out");
}

// The view

void FactoryBuilderMapObject::OnStateChanged() {
    FactoryGroupMember::OnStateChanged();
    SendWorkStateSignal();
}

std::string FactoryBuilderMapObject::FindPrefabCode(bool buildingProcessPrefab) const {
    // While it is being built up, the building shows the prefab of the next level, if there is
    // one: 50100 with an UpgradeTo of 50200 gives 50200. The suffix is added at home only.
    const int32_t next = buildingProcessPrefab ? ItemInt("UpgradeTo") : 0;
    return std::to_string(next != 0 ? next : Code()) + (IsAtHome() ? ItemText("builder_suffix") : "");
}

void FactoryBuilderMapObject::ReleaseGameObject(bool immediate, bool forceDelete) {
    // The highlight is stopped while the game object still exists; the signal about the empty part
    // waits until it is released.
    StopSelectHighlight();
    FactoryGroupMember::ReleaseGameObject(immediate, forceDelete);
    TrySendFactoryVisualPartIsEmptySignal();
}

void FactoryBuilderMapObject::UpdateHintBubbleInternal(Transform* objTransform) {
    using GlobalConstants::BubblesStrings;
    const bool hasClock = IsBusy() || IsZergBuildingUpgrading();
    const std::string type = MayHintAt(objTransform) && !hasClock ? ProductionType() : "";
    // A factory of units hints only while an order fits. One of perks hints either way and says
    // whether there is room or it is full.
    if (type == "units" && CanProduce())
        ShowHint(objTransform, BubblesStrings::Produce, "order");
    else if (type == "perks")
        ShowHint(objTransform, CanProducePerks() ? BubblesStrings::Produce : BubblesStrings::Full);
    else
        ReturnHintBubbleToPool();
}

Vector3 FactoryBuilderMapObject::GetTutorialPosition() const {
    if (!GameObject()) return FactoryGroupMember::GetTutorialPosition();
    // The object's own transform is preferred; that of the game object serves when there is none.
    return (ObjectTransform() ? *ObjectTransform() : GameObject()->GetTransform()).Position();
}

Vector3 FactoryBuilderMapObject::UnmarkedUpgradeBubblePosition() const {
    return FactoryGroupMember::UnmarkedUpgradeBubblePosition() + Vector3{0, 0, -1};
}

// On the zerg base

void FactoryZergBaseBuilderMapObject::SetObjectTransformOverridenForBubbles(SceneObject* holder) {
    // The base must store the new anchor first, as the next call reads it to pass it on.
    FactoryBuilderMapObject::SetObjectTransformOverridenForBubbles(holder);
    ControlResearchCenterObjectTransformOverridenForBubbles();
}

void FactoryZergBaseBuilderMapObject::ResetZergObjects() {
    // The reset may change the anchor, so the center is brought in line here too.
    FactoryBuilderMapObject::ResetZergObjects();
    ControlResearchCenterObjectTransformOverridenForBubbles();
}

void FactoryZergBaseBuilderMapObject::ControlResearchCenterObjectTransformOverridenForBubbles() {
    // A center of another type is left as it is.
    if (auto* center = As<FactoryResearchCenterZergBase>(ResearchCenter()))
        center->SetObjectTransformOverridenForBubbles(ObjectTransformOverridenForBubbles());
}

} // namespace orvanta
