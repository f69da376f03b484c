// Connects the units of a map to the path maps of their kinds.
#include "views/map/MapView.h"

#include "app/root/AppGlobalState.h"
#include "battle/paths/UnitPath.h"
#include "battle/units/Unit.h"

namespace orvanta {

// Gives the units of a battle their routes. Each unit code has two path maps built on the same
// ground, one ordinary and one for forced targets, which units of that code share. AddPathMap
// makes them and subscribes the unit to the ordinary one; the other path methods rebuild, mark or
// detach what exists. Special heights are kept in one table apart from the paths.
PathGround MapView::Ground(int32_t lowBorder, int32_t highBorder) {
    return {_map, MapObjects, MapObjectsByPosition, MapObjectsByType, MapOffset, lowBorder, highBorder};
}

void MapView::AddPathMap(Unit& unit) {
    if (!_appGlobalState->BattleOrReplay() || !unit.NeedPath()) return;
    const PathGround ground = Ground(GetLowerDeployableBorder(), GetHighDeployableBorder());
    const bool wallsAreWalkable = unit.GetProperty("WallsAreWalkable");
    const int32_t code = unit.Code(), range = unit.AttackRange();
    UnitPath::CreatePathMap(code, ground, code, range, wallsAreWalkable)
        ->PathChanged.Add(&unit, &Unit::PathChangedHandler);
    // The unit does not subscribe to the map for forced targets.
    UnitPath::CreatePathMap(UnitPath::GetForcedTargetPathMapCode(code), ground, code, range, wallsAreWalkable);
}

// Other units of that code find the new maps, but do not hear of their changes. Recorded battles depend on that.
void MapView::RecreateHeroPathMap(Unit* hero) {
    if (!hero) return;
    // The hero must leave the old map before it is deleted; afterwards GetPath would not find it.
    if (UnitPath* path = UnitPath::GetPath(hero->Code())) path->PathChanged.Remove(hero, &Unit::PathChangedHandler);
    UnitPath::DeleteUnitPath(hero->Code());
    UnitPath::DeleteUnitPath(UnitPath::GetForcedTargetPathMapCode(hero->Code()));
    AddPathMap(*hero);
}

void MapView::BuildAllPaths() {
    for (const SortedUnits* units : {&Units, &SquadUnits}) {
        for (const auto& [code, list] : *units) {
            if (UnitPath* path = UnitPath::GetPath(code)) path->BuildPaths();
            if (UnitPath* forced = UnitPath::GetPath(UnitPath::GetForcedTargetPathMapCode(code))) forced->BuildPaths();
        }
    }
}

void MapView::SetPathMapsDirty() {
    for (const auto& [id, path] : UnitPath::Paths()) path->SetDirty(true);
}

void MapView::UnsubscribeUnitPathsSubscribtions() {
    for (const auto& [id, path] : UnitPath::Paths()) path->UnsubscribeAll();
}

OrderedMap<Int2, Vector3>& MapView::SpecialHeightCoords() {
    // The table is static: it is made at the first call and shared by all instances of MapView.
    static OrderedMap<Int2, Vector3> heights;
    return heights;
}

void MapView::FillSpecialHeightCoords() {
    for (const auto& [id, obj] : MapObjectsGeneral) AddToSpecialHeightCoords(*obj);
}

void MapView::AddToSpecialHeightCoords(MapObject& obj) {
    for (const Int2& cell : obj.GetHeightSpecialCoords()) SpecialHeightCoords().Set(cell, cell.ToVector3_XZ());
}

} // namespace orvanta
