// What stands on each cell, where attackers may land, and the preview of a building that is not placed yet.
#include "views/map/MapView.h"

#include "app/root/AppGlobalState.h"
#include "assets/resources/ResourcesManager.h"
#include "battle/ai/BuildingStates.h"
#include "battle/defences/SentryCannon.h"
#include "config/ClassIds.h"
#include "config/ConfigConstants.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Feature.h"
#include "core/collections/DictionaryUtils.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "render/pools/ObjectsPool.h"
#include "views/map/MapLists.h"
#include "views/map/MapObjectFactory.h"
#include "visuals/camera/TargetWatcher.h"
#include "visuals/land/MapBorderBuilder.h"

namespace orvanta {
namespace {

using Ids = GlobalConstants::ObjectsClassIds;
using Kind = MapObjectType;

// ReleaseMapBorder must hand the border back to the pool under the same name and "1" that
// TryInitMapBorderBuilder requested it with.
constexpr char MAP_BORDER_NAME[] = "MapBorderBuilder";
constexpr int32_t FirstClosedRow = 7; // from here to "map_bottom_corner_y_coord" lies the abyss behind the base

// These kinds take no cells in a battle (TakesCells) and close no ground to landing
// (FillUnavailableCells, UpdateUnavalableCells). A kind added here changes both rules at once.
bool IsWalkedOver(Kind kind) {
    return IsOneOf(kind, Kind::MilitaryBase, Kind::Bomb, Kind::Obstacle, Kind::Decor, Kind::Statue);
}

bool Lists(const std::vector<Int2>& cells, const Int2& cell) {
    return std::ranges::any_of(cells, [&](const Int2& listed) { return Int2::Equals(listed, cell); });
}

} // namespace

// ---- The grid

bool MapView::PositionIsInsideMap(const Int2& position) const {
    return IsInWalkableArea(position.x, position.y);
}

// Grid indices are compared with borders in map coordinates here. Recorded battles depend on that.
bool MapView::IsPositionWalkable(const Int2& pos) const {
    const int32_t x = pos.x - MapOffset, y = pos.y - MapOffset;
    // Testing the smaller and the larger coordinate covers both axes at once. The lower border is
    // part of the area, the high one is not.
    const bool inBorders = std::min(x, y) >= GetLowerDeployableBorder() && std::max(x, y) < GetHighDeployableBorder();
    // Contains has to come before the read, because a position off the grid gives an index that
    // _map does not have.
    return inBorders && _map.Contains(x, y) && _map(x, y) == Kind::Walkable;
}

// Objects are kept in two stores: a grid for the walkable area, shifted by MapOffset, and a
// dictionary keyed by the unshifted position for what lies outside it. An empty cell gives null in
// both cases. The pointer holds no reference, so a caller that is about to clear the cell needs a
// Ref of its own.
MapObject* MapView::FindObjectForPosition(const Int2& position) const {
    if (IsInWalkableArea(position.x, position.y)) {
        return MapObjectsByPosition(position.x - MapOffset, position.y - MapOffset).get();
    }
    const Ref<MapObject>* outside = MapObjectsByCoordsOutsideMap.Find(position);
    return outside ? outside->get() : nullptr;
}

// Both corners belong to the rectangle. A building is met once for each of its cells inside it, so
// AddOnce keeps the result free of repeats.
MapObjectList MapView::FindObjectsForRect(const Int2& topLeftCorner, const Int2& bottomRightCorner) const {
    MapObjectList found;
    for (int32_t x = topLeftCorner.x; x <= bottomRightCorner.x; ++x) {
        for (int32_t y = topLeftCorner.y; y <= bottomRightCorner.y; ++y) {
            if (MapObject* obj = FindObjectForPosition({x, y})) AddOnce(found, *obj);
        }
    }
    return found;
}

// Searches outwards from the start, one step at a time in four directions, so the first fit is the
// one fewest steps away. The start is first pulled inside the buildable borders. If nothing fits,
// that start is returned although it may be occupied, and the caller gets no sign of it.
Int2 MapView::GetBuildingPosition(Int2 startPosition, int32_t width, int32_t height, bool returnFirstInsideMap) const {
    SetPositionWithinBuildableBorders(startPosition);
    std::set<std::pair<int32_t, int32_t>> seen{{startPosition.x, startPosition.y}};
    for (std::deque<Int2> queue{startPosition}; !queue.empty(); queue.pop_front()) {
        const Int2 cell = queue.front();
        const Footprint cells(cell, width, height);
        // Both corners of the footprint must be on the map. With returnFirstInsideMap that is
        // enough; otherwise the footprint must also hold no object.
        if (PositionIsInsideMap(cells.low) && PositionIsInsideMap(cells.high) &&
            (returnFirstInsideMap || FindObjectsForRect(cells.low, cells.high).empty())) {
            return cell;
        }
        for (const Int2& step : {Int2(0, -1), Int2(0, 1), Int2(1, 0), Int2(-1, 0)}) {
            const Int2 next = cell + step;
            // A cell is marked as seen when it enters the queue, not when it is taken out.
            // Neighbours share neighbours, so marking later would queue the same cell several
            // times.
            if (IsInBuildableArea(next) && seen.emplace(next.x, next.y).second) queue.push_back(next);
        }
    }
    return startPosition;
}

// Gives a map section that tiles the base with copies of one object, or null unless this is a test
// server in the Builder state.
Ref<Dictionary> MapView::GetMapSectionWithOnlyMapObjectForDebug(int32_t mapObjectCode) {
    if (!Feature::TestServer() || StaticDependenciesHolder::AppGlobalState->AppState != AppState::Builder)
        return nullptr;
    const Dictionary* item = StaticDependenciesHolder::ConfigQueryHelpers->GetConfigItemByCode(mapObjectCode);
    // The longer side is used for both axes, so a 2 by 4 object gets squares of 4. The floor of 1
    // keeps the loops below moving even if the config gives 0.
    const int32_t side = std::max(
        {1, DictionaryUtils::GetIntOrDefault(item, "Width", 1), DictionaryUtils::GetIntOrDefault(item, "Height", 1)});
    // Keeps whole footprints between the borders. With a side of 3 the centres run from the low
    // border + 2 to the high border - 2. With a side of 4 the upper limit is the high border - 3,
    // because an even footprint reaches one cell further up than down.
    const int32_t low = GetLowBorder() + (side - 1) / 2 + 1, high = GetHighBorder() - 1 - side / 2;
    auto section = New<Dictionary>();
    for (int32_t x = low; x <= high; x += side) {
        for (int32_t y = low; y <= high; y += side) {
            // The key is taken from the count before the entry goes in, so the ids run 1, 2, 3 and
            // so on without gaps.
            section->Set(IntKey(section->Count() + 1),
                         New<Dictionary>(Dictionary{{"code", mapObjectCode}, {"state", 2}, {"x", x}, {"y", y}}));
        }
    }
    return section;
}

// Lays down the grid in layers: open or closed rows first, then the single closed cells, then the
// objects. The order matters, as each layer writes over the one before.
void MapView::BuildFullMap() {
    SpecialHeightCoords().Clear();
    const bool isHome = _appGlobalState->AppState == AppState::Builder;
    for (int32_t i = 0; i < MapSize; ++i) {
        for (int32_t j = 0; j < MapSize; ++j) {
            const bool closed = j >= FirstClosedRow && j <= ConfigConstants::map_bottom_corner_y_coord;
            _map(i, j) = closed ? Kind::Closed : Kind::Walkable;
            // Cells for new obstacles are gathered at home only, and a margin along the edges is
            // left out. The index equal to LeftOuterBorder still belongs to that margin.
            if (!isHome || std::min(i, j) <= LeftOuterBorder || std::max(i, j) >= MapSize - RightOuterBorder) continue;
            // The same cell goes into the list and into the hash. RebuildMapObjectAdded later
            // takes occupied cells out of the hash alone, so the list by itself does not tell what
            // is free.
            _freeCellsForObstaclesHash.Set(_freeCellsForObstacles.emplace_back(i + MapOffset, j + MapOffset), true);
        }
    }
    for (const Int2& cell : _closedCells) {
        if (_map.Contains(cell.x, cell.y)) _map(cell.x, cell.y) = Kind::Closed;
    }
    for (const auto& [id, obj] : MapObjectsGeneral) RebuildMapObjectAdded(*obj);
    SortMapObjectsByType();
    FillSpecialHeightCoords();
}

// Decides whether an object is entered in the grid at all. At home and on visits nearly everything
// is, so that it can be found by its cell. In a battle the kinds and classes named below are left
// out, and units can cross them.
bool MapView::TakesCells(MapObject& obj) const {
    const Kind kind = obj.GetObjectType();
    if (kind == Kind::FactoryResearch || IsOneOf(obj.ClassId(), Ids::Ship, Ids::BrokenShip)) return false;
    if (_appGlobalState->BuilderOrVisit()) return true;
    if (IsWalkedOver(kind) || IsOneOf(obj.ClassId(), Ids::Factory, Ids::UnitsLab, Ids::Aurora)) return false;
    if (obj.IsZergBuilding() || obj.IsSpecialEventBuilding()) return false;
    const SentryCannon* cannon = As<SentryCannon>(&obj);
    // A cannon in its normal state takes no cells until it is triggered. In any other real state
    // it counts like an ordinary building.
    return !cannon || cannon->Triggered() || !cannon->RealStateIsNormal();
}

// The outer ring of a building holds the building but stays walkable: that is where units stand to attack it.
void MapView::RebuildMapObjectAdded(MapObject& obj) {
    if (!TakesCells(obj)) return;
    const Kind kind = obj.GetObjectType();
    // At home and on visits walls and military bases are still entered as holders of their cells,
    // but those cells stay walkable.
    const bool blocks = !_appGlobalState->BuilderOrVisit() || !IsOneOf(kind, Kind::Wall, Kind::MilitaryBase);
    const Footprint cells(obj.Position(), obj.Width(), obj.Height());
    cells.ForEachCell([&](int32_t x, int32_t y) {
        _freeCellsForObstaclesHash.Remove(Int2(x, y));
        if (!IsInWalkableArea(x, y)) return MapObjectsByCoordsOutsideMap.Set({x, y}, &obj);
        Ref<MapObject>& holder = MapObjectsByPosition(x - MapOffset, y - MapOffset);
        // Inside the walkable area the first holder keeps the cell, and a later object changes
        // neither the holder nor the walkability. So an object that moves must leave its cells
        // through EmptyMapCell first.
        if (holder) return;
        holder = &obj;
        // For a 3 by 3 building this closes the middle cell and leaves the eight around it open. A
        // wall one cell wide is nothing but ring, so without its exception it would block nothing.
        if (blocks && (kind == Kind::Wall || !cells.IsOnRing(x, y))) _map(x - MapOffset, y - MapOffset) = kind;
    });
}

// Works from the object's present position, so it has to run before SetPosition. Without
// "destroyed" it frees just the cells this object holds and leaves an overlapping neighbour alone;
// with it, the whole footprint inside the walkable area is freed.
void MapView::EmptyMapCell(MapObject& obj, bool destroyed) {
    // The grid may hold the last reference, and the object is still compared with in the cells
    // that follow.
    const Ref keep(&obj);
    Footprint(obj.Position(), obj.Width(), obj.Height()).ForEachCell([&](int32_t x, int32_t y) {
        if (!IsInWalkableArea(x, y) || (!destroyed && FindObjectForPosition({x, y}) != &obj)) return;
        _map(x - MapOffset, y - MapOffset) = Kind::Walkable;
        MapObjectsByPosition(x - MapOffset, y - MapOffset) = nullptr;
    });
}

// ---- Where attackers may land

bool MapView::IsBlocked(const Int2& cell) const {
    // An entry with an empty list counts as free: FillUnavailableCellsForObject takes ids out of
    // the list but leaves the entry in place.
    const std::vector<int32_t>* blockers = _unavailableCells.Find(cell);
    return blockers && !blockers->empty();
}

// Works in one of two ways. Without _deployCells, the surroundings of the buildings are closed.
// With them, the listed cells are the open ones and the rest of the deployable area is closed,
// wherever the buildings stand.
void MapView::FillUnavailableCells() {
    _unavailableCells.Clear();
    if (_deployCells.empty()) {
        for (const auto& [id, obj] : MapObjectsGeneral) {
            if (obj->Deleted() || IsWalkedOver(obj->GetObjectType())) continue;
            if (IsOneOf(obj->ClassId(), Ids::Factory, Ids::UnitsLab, Ids::Aurora, Ids::Ship, Ids::BrokenShip,
                        Ids::SentryCannon)) {
                continue;
            }
            // No changes are collected for the border here, since InitMapBorder builds its whole
            // grid afterwards.
            FillUnavailableCellsForObject(id, obj->Width(), obj->Height(), obj->Position(), /*remove=*/false,
                                          /*updateMesh=*/false);
        }
        return InitMapBorder();
    }
    for (int32_t x = GetLowerDeployableBorder(); x < GetHighDeployableBorder(); ++x) {
        for (int32_t y = GetLowerDeployableBorder(); y < GetHighDeployableBorder(); ++y) {
            // IsBlocked asks just whether the list has an entry, so -1 is enough to close a cell
            // without naming an object.
            if (!Lists(_deployCells, {x, y})) _unavailableCells.Set({x, y}, {-1});
        }
    }
    InitMapBorder();
}

std::vector<ChangeCell> MapView::FillUnavailableCellsForObject(int32_t objId, int32_t width, int32_t height,
                                                               const Int2& position, bool remove, bool updateMesh) {
    std::vector<ChangeCell> changed;
    // The zone reaches _deployDistance cells beyond the building on each side: a width of 3 with a
    // distance of 2 gives 7.
    Footprint(position, width + 2 * _deployDistance, height + 2 * _deployDistance)
        .ForEachCell([&](int32_t x, int32_t y) {
            // The Contains test keeps a removal from creating entries through the operator[]
            // below.
            if (!IsInBuildableArea(x, y) || (remove && !_unavailableCells.Contains(Int2(x, y)))) return;
            std::vector<int32_t>& blockers = _unavailableCells[Int2(x, y)];
            // Must be read before the erase. Otherwise adding an object again to a cell that it
            // alone blocks would be reported as a change.
            const bool wasFree = blockers.empty();
            // Erased when adding too, so an id stands in a list at most once and one removal is
            // enough. Zones overlap: with 5 and 9 in the list, removing 5 changes nothing for the
            // border, and removing 9 after it opens the cell.
            std::erase(blockers, objId);
            if (!remove) blockers.push_back(objId);
            // The border's grid has its axes the other way round.
            if (updateMesh && (remove ? blockers.empty() : wasFree))
                changed.push_back({y - MapOffset, x - MapOffset, !remove});
        });
    return changed;
}

// Takes the object's zone away from the previous position, if there is one, then adds it at the
// current position, or removes it there too when "remove" is set.
void MapView::UpdateUnavalableCells(MapObject& obj, int32_t objId, int32_t width, int32_t height,
                                    const Int2& currentPosition, const Int2& previousPosition, bool remove,
                                    bool resetMeshTimer, MapObjectType type) {
    if (IsWalkedOver(type) || obj.ClassId() == Ids::SentryCannon) return;
    if (resetMeshTimer) SetMapBorderState(VISUAL_STATE::FADEOUT);
    std::vector<ChangeCell> removed;
    if (previousPosition.Inited) {
        removed =
            FillUnavailableCellsForObject(objId, width, height, previousPosition, /*remove=*/true, /*updateMesh=*/true);
    }
    ChangeCellsAndRebuildBorder(std::move(removed), FillUnavailableCellsForObject(objId, width, height, currentPosition,
                                                                                  remove, /*updateMesh=*/true));
}

void MapView::ChangeCellsAndRebuildBorder(std::vector<ChangeCell> in_removeCell,
                                          const std::vector<ChangeCell>& in_addCell) {
    // The added cells go behind the removed ones. After a short move a cell may be in both lists,
    // first as opened and then as closed, and the closed state has to come last.
    in_removeCell.insert(in_removeCell.end(), in_addCell.begin(), in_addCell.end());
    if (_mapBorderBuilder && !in_removeCell.empty()) _mapBorderBuilder->UpdateNodeState(in_removeCell);
}

void MapView::InitMapBorder() {
    TryInitMapBorderBuilder(MapOffset, MapOffset);
    if (!_mapBorderBuilder) return;
    // A flat grid with x as the row: cell (2, 3) lies at 2 * MapSize + 3.
    std::vector<bool> busy(MapSize * MapSize);
    for (int32_t i = 0; i < MapSize; ++i) {
        for (int32_t j = 0; j < MapSize; ++j) busy[i * MapSize + j] = IsBlocked({i + MapOffset, j + MapOffset});
    }
    _mapBorderBuilder->CreateAndFillCellGrid(MapSize, MapSize, /*cellSize=*/1, busy);
}

void MapView::TryInitMapBorderBuilder(int32_t in_horizontalOffset, int32_t in_verticalOffset) {
    // The flag is set before the request, so a request that brought nothing is not repeated until
    // ReleaseMapBorder resets it. Meanwhile the builder stays null, which its users check for.
    if (std::exchange(_mapBorderIsInit, true)) return;
    const Vector3 corner{float(in_horizontalOffset), 0, float(in_verticalOffset)};
    _mapBorder = ObjectsPool::instance().request_obj_instance(MAP_BORDER_NAME, "1", corner, FromEuler({0, -90, 0}),
                                                              ObjectPrefabType::Effect);
    if (_mapBorder) _mapBorderBuilder = _mapBorder->GetComponent<MapBorderBuilder>();
}

void MapView::SetMapBorderState(VISUAL_STATE in_state) {
    // The cast goes by number, so both enums must list their states with the same values.
    if (_mapBorderBuilder) _mapBorderBuilder->SetVisualState(static_cast<MapBorderBuilder::VISUAL_STATE>(in_state));
}

void MapView::ReleaseMapBorder() {
    // The builder lets go of its resources while its object still exists; the object goes back to
    // the pool after that.
    if (_mapBorderBuilder) _mapBorderBuilder->ReleaseAllResourse();
    if (_mapBorder) {
        ObjectsPool::instance().disable_obj(_mapBorder.Get(), MAP_BORDER_NAME, "1", ObjectPrefabType::Effect,
                                            /*forceDelete=*/true);
    }
    _mapBorderIsInit = false;
    _mapBorder = {};
    _mapBorderBuilder = {};
}

// May change the caller's position: without _deployCells it is pulled inside the deployable
// borders before the test. With them it is left as it is and must match a listed cell.
bool MapView::CheckPositionDeployAvailability(Int2& position, bool resetMesh) {
    if (_deployCells.empty()) SetPositionWithinDeployableBorders(position);
    const bool available = _deployCells.empty() ? !IsBlocked(position) : Lists(_deployCells, position);
    if (!available && resetMesh && !InReplayTutorial()) SetMapBorderState(VISUAL_STATE::FADEOUT);
    return available;
}

// Looks for a landing cell in growing squares around the wanted position, which the first check
// may already have pulled inside the borders. If none is found, the last refused candidate is
// returned, and the caller cannot tell.
Int2 MapView::GetFixedPos(int32_t x, int32_t y) {
    Int2 wanted(x, y), candidate;
    if (CheckPositionDeployAvailability(wanted, /*resetMesh=*/false)) return wanted;
    for (int32_t half = 1; half < MapSize / 2; ++half) {
        // The upper end is left out, so the squares lean to the lower side: around 10 the first
        // one covers 9 and 10, the second 8 to 11.
        for (int32_t cellX = wanted.x - half; cellX < wanted.x + half; ++cellX) {
            for (int32_t cellY = wanted.y - half; cellY < wanted.y + half; ++cellY) {
                candidate = Int2(cellX, cellY);
                if (CheckPositionDeployAvailability(candidate, /*resetMesh=*/true)) return candidate;
            }
        }
    }
    return candidate;
}

void MapView::ShowDeployZone() {
    if (_deployCells.empty()) return;
    // Takes the middle entry of the list, not the middle of the area: with five cells that is
    // index 2. The order of _deployCells thus decides where the camera looks.
    StaticDependenciesHolder::TargetWatcher->SetTarget(_deployCells[_deployCells.size() / 2].ToVector3_XZ(),
                                                       /*shouldStart=*/true, /*persistent=*/false, /*speed=*/0.75f);
}

// ---- The preview

Task<> MapView::BeginPreview(Ref<Dictionary> config, Token cancellationToken) {
    const Token run = _ctsPreview.Restart({DestroyToken(), cancellationToken});
    try {
        EndPreview();
        // The local reference keeps the object alive through the waits below, even if ClearObject
        // empties PreviewObject meanwhile.
        const Ref<MapObject> preview = PreviewObject = _mapObjectFactory->CreateBuilding(config, 0);
        if (preview) {
            preview->SetPreview();
            // The shop's tile has its model already, but not the effects that come with it.
            co_await StaticDependenciesHolder::ResourcesManager
                ->CatalogPrewarmLabelsAsync(preview->GetPrewarmLabels(), MapState::Builder, run,
                                            /*showDownloadSpinner=*/false)
                .With(run);
            co_await preview->SetupView(/*buildingProcessPrefab=*/true, /*preview=*/true, run).With(run);
        }
        // During the waits the preview may have been cleared or replaced by another. Then this one
        // must not be shown as selected.
        if (preview && preview == PreviewObject) {
            if (preview->GetObjectType() == Kind::Bomb) preview->EnableObjectRenders();
            preview->ShowBubbleSelected = false; // Its name stands over the bar.
            preview->SetSelected(true);
            preview->SetState(New<FreezeState>(*preview), /*doNotRaiseEvent=*/true);
        }
    } catch (const CancelledError&) {
    } catch (const std::exception& error) {
        // The error ends here, so the caller does not learn of it, and the run is still closed
        // below.
        zoLog::Error(this, error.what());
    }
    _ctsPreview.End(run);
}

void MapView::ReleaseCtsPreview() {
    _ctsPreview.Cancel();
}

void MapView::ClearObject(MapObject* obj) {
    // PreviewObject may be the last to hold this object. Without the extra reference the next line
    // could destroy it before it is cleaned up.
    const Ref<MapObject> keep(obj);
    PreviewObject = nullptr;
    if (!obj) return;
    if (SceneObject* view = obj->GameObject()) {
        // Puts the view on the ground: (4, 2, 7) becomes (4, 0, 7).
        view->GetTransform().SetPosition(Scaled(view->GetTransform().Position(), {1, 0, 1}));
        obj->SetSelected(false);
    }
    // This also ends the loading of a view that has not come yet.
    obj->Clear();
    obj->ReleaseGameObject(/*immediate=*/true);
}

} // namespace orvanta
