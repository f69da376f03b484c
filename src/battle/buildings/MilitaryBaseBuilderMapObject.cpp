/*
 * Runs a factory's military base: its fill level and repair hint, the units standing on it, the
 * cells they may take and the watch on its model's visibility. Unit counts and the group index
 * come from the linked factory, since the base keeps no numbers of its own for them. The
 * visibility handler has to follow the model, so each change of the model first removes it from
 * the old observer.
 */
#include "battle/buildings/MilitaryBaseBuilderMapObject.h"

#include "battle/buildings/FactoryBuilderMapObject.h"
#include "battle/objects/ObjectHelpers.h"
#include "battle/units/Unit.h"
#include "config/Names.h"
#include "config/texts/BubblesStrings.h"
#include "engine/base/ClassInfo.h"
#include "sync/commands/DefenceActions.h"
#include "visuals/controllers/ModelParts.h"
#include "visuals/controllers/RendererVisibilityObserver.h"

namespace orvanta {

using namespace objects;

static const Registered<MilitaryBaseBuilderMapObject> registered;
static const Registered<MilitaryBaseZergBaseBuilderMapObject> registeredZerg;

MilitaryBaseBuilderMapObject::~MilitaryBaseBuilderMapObject() = default;
MilitaryBaseZergBaseBuilderMapObject::~MilitaryBaseZergBaseBuilderMapObject() = default;

// Both numbers are filed under the factory's id, not the base's own. A total equal to the limit
// already counts as full.
bool MilitaryBaseBuilderMapObject::Full() const {
    const IntKey factory(WorldValue("factory_id"));
    return LibModel->Get(GetFactoryUnitsSectionName(), factory, "total") >=
           LibModel->Get(WorldSections::Map, factory, "limit");
}

// What the player lacks does not count: the hint shall make him save for it.
bool MilitaryBaseBuilderMapObject::CheckRepairActionAvailability() {
    // A stored answer is returned before anything else is checked, even the class;
    // RepairActionChecked must be cleared to get a new one.
    if (RepairActionChecked) return _repairAvailable;
    // Leaves without setting the flag, so this refusal is not stored.
    if (ClassId() != ClassIds::BrokenMilitaryBase) return false;
    using Errors = GlobalConstants::ActionsErrorsCodes;
    const auto repair = New<RepairAction>(Code(), State(), ObjectId(), ItemInt("UpgradeTo"));
    // The action is only tried out here, and its first error code is read after that trial; an
    // empty result stands for no error.
    const std::string error = repair->DryRun().empty() ? "" : FirstErrorCode(*repair);
    // Just these two errors rule a repair out. Any other, such as a lack of resources, leaves it
    // available.
    _repairAvailable =
        error != Errors::LimitHasBeenReached && error != Format(Errors::ActionIsNotAllowedFormat, "repair");
    RepairActionChecked = true;
    return _repairAvailable;
}

// A broken base is checked for repair and a working one for being full. If neither hint applies,
// the bubble goes back to the pool, which also removes one shown earlier.
void MilitaryBaseBuilderMapObject::UpdateHintBubbleInternal(Transform* objTransform) {
    const bool mayHint = MayHintAt(objTransform) && ObjStateIsNormal();
    if (mayHint && ClassId() == ClassIds::BrokenMilitaryBase && CheckRepairActionAvailability())
        ShowHint(objTransform, GlobalConstants::BubblesStrings::Repair, "repair");
    else if (mayHint && IsOneOf(ClassId(), ClassIds::MilitaryBase, ClassIds::ZergMilitaryBase) && Full())
        ShowHint(objTransform, GlobalConstants::BubblesStrings::Full);
    else
        ReturnHintBubbleToPool();
}

// Its units

void MilitaryBaseBuilderMapObject::ChangeEnabledUnits(bool enabled) {
    for (const Ref<MapObject>& unit : Units) {
        if (SceneObject* view = unit->GameObject()) view->SetActive(enabled);
    }
}

void MilitaryBaseBuilderMapObject::UpdateAllUnitsCoords() {
    for (const Ref<MapObject>& object : Units) {
        if (Unit* unit = As<Unit>(object.get())) unit->UpdateMilitaryBaseCoords();
    }
}

// Lists the cells of a rectangle around the middle. SpaceportHeight on the model supplies size,
// offset and excluded cells; without it the building's own size and position serve.
std::vector<Int2> MilitaryBaseBuilderMapObject::GetMilitaryBaseCoords(bool checkExcluded) const {
    const auto* yard = ComponentOf<SpaceportHeight>(GameObject());
    const int32_t width = yard ? yard->Width : Width(), height = yard ? yard->Height : Height();
    const Int2 middle = yard ? Position() + Int2(yard->OffsetX, yard->OffsetY) : Position();
    std::vector<Int2> cells;
    for (int32_t x = 0; x < width; ++x) {
        // Half the size is a whole division: a width of 3 gives offsets -1 to 1, and a width of 4
        // gives -2 to 1, one cell more on the low side.
        for (int32_t y = 0; y < height; ++y) cells.push_back(middle + Int2(x - width / 2, y - height / 2));
    }
    if (!yard || !checkExcluded) return cells;
    // Excluded offsets count from the shifted middle, not from the building's position, and lose
    // their fractions.
    for (const Vector2& offset : yard->Excluded)
        std::erase(cells, middle + Int2(static_cast<int32_t>(offset.x), static_cast<int32_t>(offset.y)));
    return cells;
}

// The flag is ignored, so the drone cell comes back without the Walkable step that the research
// center applies.
Int2 MilitaryBaseBuilderMapObject::UpdateRallyPosition(Int2 rallyPosition, bool /*setWithinWalkableBorders*/) const {
    return UpdateRallyPositionForDrone(rallyPosition);
}

Int2 MilitaryBaseBuilderMapObject::UpdateRallyPositionForDrone(Int2 rallyPosition) const {
    return DroneCell(GameObject(), rallyPosition);
}

// The view

std::optional<int32_t> MilitaryBaseBuilderMapObject::FactoryIndex() const {
    // No factory means no index, and FactoryGroupMember then sends no signals.
    return Factory ? Factory->FactoryIndex() : std::nullopt;
}

void MilitaryBaseBuilderMapObject::BeforeGameObjectChanged() {
    // Empties the handle while taking the observer out of it, so a second call finds nothing and
    // does no harm.
    if (RendererVisibilityObserver* observer = std::exchange(_observer, {}).Get())
        observer->VisibleChanged.Remove(this, &MilitaryBaseBuilderMapObject::VisibilityChangedHanler);
}

void MilitaryBaseBuilderMapObject::GameObjectChanged() {
    // Must come before the handle is overwritten, or the handler would stay on the old observer
    // with no way left to remove it.
    BeforeGameObjectChanged();
    _observer = ComponentBelow<RendererVisibilityObserver>(GameObject());
    if (_observer) _observer->VisibleChanged.Add(this, &MilitaryBaseBuilderMapObject::VisibilityChangedHanler);
    FactoryGroupMember::GameObjectChanged();
}

// Tells the group's views before the model is released. The observer is let go afterwards, and
// only if the model is really gone; if the base class kept it, visibility is still watched.
void MilitaryBaseBuilderMapObject::ReleaseGameObject(bool immediate, bool forceDelete) {
    TrySendFactoryVisualPartIsEmptySignal();
    StopSelectHighlight();
    FactoryGroupMember::ReleaseGameObject(immediate, forceDelete);
    if (!GameObject()) BeforeGameObjectChanged();
}

void MilitaryBaseBuilderMapObject::Clear() {
    BeforeGameObjectChanged();
    // Has to stand before the list is cleared, as the units can no longer be reached through it
    // afterwards.
    EnableUnits();
    Units.clear();
    FactoryGroupMember::Clear();
}

Vector3 MilitaryBaseBuilderMapObject::UnmarkedUpgradeBubblePosition() const {
    const Vector3 middle = GetFixedPosition();
    // Moves from the middle to the centre of the last cell in x: a width of 3 adds 1, a width of 4
    // adds 1.5.
    return {middle.x + Width() * 0.5f - 0.5f, UPGRADE_BUBBLE_HEIGHT, middle.z + BubbleOffset().z};
}

} // namespace orvanta
