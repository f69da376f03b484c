/*
 * Picks the cells where the waves of a campaign defence land. GetRandomDeployCoord draws one of
 * four border strips, built on first use, and returns either a random cell of it or the border
 * cell nearest to the command center. _closestPointToCCSelected remembers that the nearest cell
 * was used, which turns the chance off.
 */
#include "views/battle/BattleMapView.h"

#include "config/Names.h"
#include "engine/base/Random.h"
#include "model/world/LibModel.h"

namespace orvanta {

namespace {

int32_t LowEdge() {
    return MapView::GetLowerDeployableBorder();
}

// The high border itself lies outside: a border of 40 makes 39 the last cell.
int32_t HighEdge() {
    return MapView::GetHighDeployableBorder() - 1;
}

} // namespace

// Waves land on the four edges of the map. One of them, sooner or later, lands as near to the command center as it can.
Int2 BattleMapView::GetRandomDeployCoord(bool force) {
    InitDefenceCampaignDeployCoords();
    const auto strips = static_cast<int32_t>(_defenceCampaignDeployCoords.size());
    const CoordsPair& strip = _defenceCampaignDeployCoords[Random::Range(0, strips)];
    // The upper bound is left out, as the index above requires, so 51 to 99 pass: 49 draws in 100.
    // A forced call skips this chance and gets the nearest cell even after it has been used.
    const bool byChance = !_closestPointToCCSelected && Random::Range(0, 100) > CLOSEST_TO_CC_POINT_SELECT_CHANCE;
    if (!force && !byChance) return GetRandomCoordInArea(strip);
    _closestPointToCCSelected = true;
    return GetClosestToCCDeployCoord();
}

void BattleMapView::InitDefenceCampaignDeployCoords() {
    if (!_defenceCampaignDeployCoords.empty()) return;
    const int32_t low = LowEdge(), high = HighEdge();
    _defenceCampaignDeployCoords = {
        {{low, low}, {low, high}}, {{high, low}, {high, high}}, {{low, low}, {high, low}}, {{low, high}, {high, high}}};
}

Int2 BattleMapView::GetRandomCoordInArea(const CoordsPair& area) {
    return {Random::Range(area.LowBorder.x, area.HighBorder.x), Random::Range(area.LowBorder.y, area.HighBorder.y)};
}

Int2 BattleMapView::GetCCCoord() const {
    return {_libModel->GetFromOpponentWorldNoDry(WorldSections::Map, "1", "x"),
            _libModel->GetFromOpponentWorldNoDry(WorldSections::Map, "1", "y")};
}

Int2 BattleMapView::GetClosestToCCDeployCoord() const {
    const Int2 center = GetCCCoord();
    const Int2 candidates[] = {
        {LowEdge(), center.y}, {HighEdge(), center.y}, {center.x, LowEdge()}, {center.x, HighEdge()}};
    // With edges 0 and 39 and the center at (10, 20), the squared distances are 100, 841, 400 and
    // 361, so (0, 20) wins. On a tie the earlier candidate wins.
    return *std::ranges::min_element(candidates, {}, [&](const Int2& cell) { return cell.GetDistanceSquared(center); });
}

// True when the cell is free. A used cell (10, 10) blocks 9 to 11 on both axes, diagonals
// included, but not (12, 10). An empty list blocks nothing.
bool BattleMapView::CheckCoord(const Int2& deployCoord, std::span<const Int2> usedCoords) {
    return std::ranges::none_of(usedCoords, [&](const Int2& used) {
        return std::abs(used.x - deployCoord.x) < 2 && std::abs(used.y - deployCoord.y) < 2;
    });
}

} // namespace orvanta
