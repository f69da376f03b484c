/*
 * Works out where a map object stands and which cells it covers. SetPosition turns the cell into
 * an XZ and a Y destination; both setters raise an event through which attached children take over
 * the same values. The footprint methods share one rule for even sizes, which puts the extra cell
 * on the low side, so a change in GetRect has to be matched in GetFixedPosition and
 * GetObjectCoordsWithEdgeOffset. Further down, type, class and item data decide what the base
 * editor may move and how objects are tagged and sorted.
 */
#include "battle/objects/MapObject.h"

#include "battle/ai/BattleStates.h"
#include "battle/buildings/DronBayBuilderMapObject.h"
#include "battle/objects/ObjectHelpers.h"
#include "battle/paths/MovementAlgorithms.h"
#include "config/ConfigConstants.h"
#include "engine/base/tasks/Time.h"
#include "render/quality/QualityManager.h"
#include "visuals/controllers/ObjectPropertiesCommon.h"

namespace orvanta {

using namespace objects;

// Both corners belong to the result, which runs column by column. A high corner below the low one
// on either axis gives an empty list.
static std::vector<Int2> CellsBetween(Int2 low, Int2 high) {
    std::vector<Int2> cells;
    for (int32_t x = low.x; x <= high.x; ++x) {
        for (int32_t y = low.y; y <= high.y; ++y) cells.emplace_back(x, y);
    }
    return cells;
}

void MapObject::SetPosition(Int2 position) {
    _previousPosition = std::exchange(_position, position);
    SyncModelPositionWithPosition();
}

void MapObject::SyncModelPositionWithPosition() {
    const Vector3 place = GetInstantiatePosition();
    SetDestinationXZ(place);
    SetDestinationY(place);
}

bool MapObject::PositionHasChanged(std::string_view mapSection) const {
    const IntKey id(_objectId);
    return LibModel->Get(mapSection, id, "x") != Position().x || LibModel->Get(mapSection, id, "y") != Position().y;
}

// The footprint

bool MapObject::CoordIsInsideObject(Int2 objectPosition, Int2 coord, int32_t width, int32_t height, bool strict) {
    Int2 low, high;
    GetRect(objectPosition, low, high, width, height, strict);
    return coord.x >= low.x && coord.x <= high.x && coord.y >= low.y && coord.y <= high.y;
}

bool MapObject::CoordIsInsideObject(Int2 coord, bool strict) const {
    return coord.Inited && CoordIsInsideObject(Position(), coord, Width(), Height(), strict);
}

// With strict, 3 cells at x = 10 run from 10 - 1 = 9 to 10 + 1 + 1 - 1 = 11, and 4 cells from 8 to
// 11. Without strict a border of one cell is added all round, which makes these 8 to 12 and 7 to
// 12. Both corners carry over whether pos was set.
void MapObject::GetRect(Int2 pos, Int2& leftCorner, Int2& rightCorner, int32_t width, int32_t height, bool strict) {
    const int32_t margin = strict ? 0 : 1;
    leftCorner = {pos.x - width / 2 - margin, pos.y - height / 2 - margin, pos.Inited};
    rightCorner = {pos.x + width / 2 + width % 2 - 1 + margin, pos.y + height / 2 + height % 2 - 1 + margin,
                   pos.Inited};
}

void MapObject::GetRect(Int2 pos, Int2& leftCorner, Int2& rightCorner, bool strict) const {
    GetRect(pos, leftCorner, rightCorner, Width(), Height(), strict);
}

std::vector<Int2> MapObject::GetObjectCoords(int32_t width, int32_t height, Int2 position) {
    Int2 low, high;
    GetRect(position, low, high, width, height, /*strict=*/true);
    return CellsBetween(low, high);
}

std::vector<Int2> MapObject::GetObjectCoords() const {
    return GetObjectCoords(Width(), Height(), Position());
}

// Leaves out in_edgeOffset cells on each side. A width of 5 with an offset of 1 gives half = 1 and
// the cells from -1 to +1 around the position; a width of 4 also gives half = 1, but ends at +0
// because of the -1 for even sizes.
std::vector<Int2> MapObject::GetObjectCoordsWithEdgeOffset(int32_t in_edgeOffset) const {
    const int32_t edges = 2 * in_edgeOffset;
    if (edges >= Width() && edges >= Height()) return {};
    const Int2 half((Width() - edges) / 2, (Height() - edges) / 2);
    return CellsBetween(Position() - half, Position() + half + Int2(Width() % 2 - 1, Height() % 2 - 1));
}

std::vector<Int2> MapObject::GetCircleCoords(int32_t lowBorder, int32_t highBorder, int32_t mapOffset) const {
    const int32_t range = DroneBayBuffRange();
    const Int2 centre = Position();
    std::vector<Int2> cells;
    // lowBorder is included and highBorder is not. Both are compared before mapOffset is taken
    // off, so they use the same coordinates as Position().
    for (int32_t x = std::max(centre.x - range, lowBorder); x <= centre.x + range && x < highBorder; ++x) {
        for (int32_t y = std::max(centre.y - range, lowBorder); y <= centre.y + range && y < highBorder; ++y) {
            // Squares are compared, without a root. With a range of 3 the limit is 18: the cell at
            // (3, 2) from the centre has 13 and is kept, the corner at (3, 3) has exactly 18 and
            // is dropped.
            if ((Int2(x, y) - centre).GetMagnitudeSqr() < 2 * range * range)
                cells.emplace_back(x - mapOffset, y - mapOffset);
        }
    }
    return cells;
}

// The middle of an even footprint lies between two cells, so that axis moves back by half a cell:
// 4 cells at x = 10 cover 8 to 11, and their middle is 9.5.
Vector3 MapObject::GetFixedPosition(Int2 position, int32_t width, int32_t height) {
    return position.ToVector3_XZ() - Vector3{width % 2 == 0 ? 0.5f : 0, 0, height % 2 == 0 ? 0.5f : 0};
}

Vector3 MapObject::GetFixedPosition() const {
    return GetFixedPosition(Position(), Width(), Height());
}

Int2 MapObject::GetEntrancePoint() const {
    const Vector3 middle = GetFixedPosition();
    return Int2::CreateFromFloat(middle.x, middle.z, /*specialRound=*/true);
}

// Heights 1, 3 and 4 all come to y + 1: 0 + 1 - 0, 1 + 1 - 1 and 2 + 0 - 1. Measured from the
// object's own position, that is the row next to it for a height of 1, and its own last row for 3
// and 4.
Int2 MapObject::UpdateRallyPosition(Int2 rallyPosition, bool /*setWithinWalkableBorders*/) const {
    return {rallyPosition.x, rallyPosition.y + Height() / 2 + Height() % 2 - (Height() != 1 ? 1 : 0)};
}

// Destinations

void MapObject::SetDestinationXZ(const Vector3& destination) {
    _destinationXZ = destination;
    _destinationXZUpdated = true;
    m_needUpdateRepairCircleEffectOnMove = IsDroneBay();
    _needUpdateCircleEffectVoded = IsVoded();
    // Raised last, because the children's handlers read DestinationXZ() from this object and must
    // find the new value there.
    DestinationXZChanged(*this);
}

void MapObject::SetDestinationY(const Vector3& destination) {
    DestinationYUpdated = true;
    _destinationY = destination;
    DestinationYChanged(*this);
}

void MapObject::FixPosition() {
    const Transform* model = ObjectTransform();
    if (!model || !Holder::QualityManager->PhysicsEnabled) return;
    // Puts together again what UpdateGameObjectPosition splits between root and model. The visual
    // offset is taken off because MoveModelInternal adds it once more.
    _nextDestinationForced = GameObject()->GetTransform().Position() + model->LocalPosition() - _visualPositionOffset;
}

Vector3 MapObject::RealDestination() const {
    return NextAction ? _nextDestinationForced.value_or(NextAction->Destination) : Position().ToVector3_XZ();
}

void MapObject::OnObjectStateActionPlanned(int64_t /*nextActionAt*/) {
    auto* turning = As<LinearRotationMovementAlgorithm>(Function.get());
    if (!turning || turning->Mode() == LinearRotationMovementAlgorithm::Modes::Default) return;
    if (NextAction) turning->Reset();
    if (!GOPropertiesCommon()) return;
    float time = GOPropertiesCommon()->Rotation180Time();
    if (NextAction && ObjStateIs<MovingState, ActivationState>()) { // The turn ends shortly before the action.
        const auto period = static_cast<float>(NextAction->Period);
        // The period is in milliseconds, Delta() in seconds. A period of 1000 at 0.02 seconds per
        // frame gives max(900, 960) = 960, two frames before the end; at 0.1 seconds the 900 wins.
        // A usual turn time that is shorter than this stays as it is.
        time = std::min(std::max(0.9f * period, period - 2 * Time::Delta() * 1000), time);
    }
    turning->Rotation180Time = time;
}

bool MapObject::ValidatePosition(const Vector3& vector) {
    return FloatIsValid(vector.x) && FloatIsValid(vector.y) && FloatIsValid(vector.z);
}

// Parents

void MapObject::SetParent(MapObject* parent) {
    const Ref self(this);
    // As its own parent, the object would set off its own destination events without end. One that
    // is already a child keeps its place in Children.
    if (parent == this || (parent && std::ranges::find(parent->Children, self) != parent->Children.end())) return;
    if (MapObject* former = Parent.Get()) {
        UnsubscribeFromParent(*former);
        std::erase(former->Children, self);
    }
    Parent = parent;
    if (!parent) return;
    parent->Children.push_back(self);
    SubscribeToParent(*parent);
}

void MapObject::SubscribeToParent(MapObject& parent) {
    parent.DestinationYChanged.Add(this, &MapObject::ParentOnDestinationYChanged);
    parent.DestinationXZChanged.Add(this, &MapObject::ParentOnDestinationXZChanged);
    parent.Destroyed.Add(this, &MapObject::ParentOnDestroyed);
}

void MapObject::UnsubscribeFromParent(MapObject& parent) {
    parent.DestinationYChanged.Remove(this, &MapObject::ParentOnDestinationYChanged);
    parent.DestinationXZChanged.Remove(this, &MapObject::ParentOnDestinationXZChanged);
    parent.Destroyed.Remove(this, &MapObject::ParentOnDestroyed);
}

// The child takes the parent's value without an offset, and its own setter raises the event again,
// so the move also reaches children further down.
void MapObject::ParentOnDestinationYChanged(MapObject& parent) {
    SetDestinationY(parent.DestinationY());
}

void MapObject::ParentOnDestinationXZChanged(MapObject& parent) {
    SetDestinationXZ(parent.DestinationXZ());
}

void MapObject::ParentOnDestroyed(MapObject& /*obj*/, int64_t /*time*/) {
    SetParent(nullptr);
}

// The base editor

bool MapObject::PositionCanBeEdited() const {
    return !IsZergBuilding() && !IsSpecialEventBuilding() && PositionCanBeEditedInternal(ClassId());
}

bool MapObject::PositionCanBeEditedInternal(int32_t classId) {
    return !IsObstacle(classId) &&
           !IsOneOf(classId, ClassIds::Factory, ClassIds::UnitsLab, ClassIds::FactoryResearchCenter,
                    ClassIds::MilitaryBase, ClassIds::BrokenMilitaryBase, ClassIds::DronesLaboratory, ClassIds::Ship,
                    ClassIds::BrokenShip, ClassIds::Aurora);
}

// Decides by the item data alone, so no object has to exist. An unknown code cannot be moved, and
// a missing list of classes counts as an empty one.
bool MapObject::PositionCanBeEditedByCode(int32_t code) {
    const Dictionary* item = ItemOf(code);
    if (!item || IsAsteroid(item) || !PositionCanBeEditedInternal(IntIn(item, "class_id"))) return false;
    const Names classes = TextsIn(item, "classes").value_or(Names());
    return !IsZergBuilding(classes) && !IsSpecialEventBuilding(classes);
}

std::string MapObject::GetEditTag(bool& hasModuleTag) const {
    const std::string tag = IsDecor() ? "Decorations" : IsStatue() ? "statue" : std::to_string(_code);
    hasModuleTag =
        ConfigConstants::modules_available != 0 && LibModel->Get(WorldSections::Map, IntKey(_objectId), "slot_1") > 0;
    return hasModuleTag ? tag + "_module" : tag;
}

static int32_t SortGroup(const MapObject& object) {
    using enum MapObjectType;
    const MapObjectType type = object.GetObjectType();
    if (type == Heroplace) return 3;
    if (type == Statue) return 7;
    if (type == CommandCenter) return 0;
    if (IsOneOf(object.ClassId(), ClassIds::Squad, ClassIds::Laboratory, ClassIds::TechLab)) return 3;
    if (dynamic_cast<const DronBayBuilderMapObject*>(&object)) return 1;
    if (type == Resource) return 2;
    if (type == Military || type == Wall) return 4;
    if (type == Bomb) return 5;
    return type == Decor ? 6 : 8;
}

std::string MapObject::GetSortAttribute() const {
    // The three parts are joined without separator or padding: group 4, shop_sort_id 12 and code
    // 305 give 412305.
    return Format("{0}{1}{2}", SortGroup(*this), ItemInt("shop_sort_id"), _code);
}

// The radius

bool MapObject::ShowRadius() const {
    return IsOneOf(GetObjectType(), MapObjectType::Military, MapObjectType::Bomb) ||
           IsOneOf(ClassId(), ClassIds::DroneBay, ClassIds::Squad) || IsCCCannon();
}

float MapObject::GetMaxDiameter() const {
    return static_cast<float>(GetBuffedProperty("AttackRange") * 2 / 40);
}

float MapObject::GetMinDiameter() const {
    return static_cast<float>(GetBuffedProperty("MinAttackRange") * 2 / 40);
}

} // namespace orvanta
