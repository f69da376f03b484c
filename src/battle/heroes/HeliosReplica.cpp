/*
 * Brings a replica out on the cell of its hero and moves it one or two cells towards what the hero
 * attacks or walks to. Deploy sets the cell, SetStateAfterDeployed tries the jump once, and
 * JumpFrom gathers open cells ahead and lets Direction pick among them. The jumps run as a
 * DisruptedState, and OnStateChanged shows the replica when that state ends. Replicas share one
 * seed for jumps without an aim, so the order in which they jump then decides their cells.
 */
#include "battle/heroes/HeliosReplica.h"

#include "battle/ai/BattleStates.h"
#include "battle/heroes/HeliosHero.h"
#include "battle/paths/UnitPath.h"
#include "battle/perks/ReplicantPerk.h"
#include "engine/base/ClassInfo.h"

namespace orvanta {

static const Registered<HeliosReplica> registered;

HeliosReplica::~HeliosReplica() = default;

HeliosHero* HeliosReplica::ItsHero() const {
    const auto* perk = As<ReplicantPerk>(Summoner.Get());
    return perk ? As<HeliosHero>(perk->PerkHero.Get()) : nullptr;
}

void HeliosReplica::Deploy(int64_t time) {
    SetPosition(ItsHero() ? ItsHero()->Position() : Position());
    Unit::Deploy(time);
}

void HeliosReplica::SetStateAfterDeployed() {
    HeliosHero* hero = ItsHero();
    // The flag is spent only when the hero exists and the summoner still lives, because && stops
    // before the exchange otherwise.
    const bool jumps = hero && !Summoner->IsDestroyed() && std::exchange(_shouldLittleRunFromHero, false);
    if (!jumps || !JumpFrom(*hero)) Unit::SetStateAfterDeployed();
}

bool HeliosReplica::JumpFrom(HeliosHero& hero) {
    SetPosition(hero.Position());
    if (!hero.Target() || !hero.Target()->CanBeTarget()) hero.SearchForTarget();
    const bool fights = hero.ObjStateIs<AttackState>() && hero.Target() && !hero.Target()->IsDestroyed();
    const Int2 cell = Position(), aim = fights ? hero.Target()->Position() : hero.NextPoint();
    // Without an inited aim the way is zero: all open neighbours then qualify, the seed picks one,
    // and no second jump follows.
    const Int2 way = aim.Inited ? aim - cell : Int2(0, 0);
    const UnitPath* map = UnitPath::GetPath(Code());
    const std::vector<Int2> candidates = GetPossibleDeployMoveCells(way, cell, map, 1);
    if (candidates.empty()) return false;
    std::optional<Int2> first = SelectCellByDirection(candidates, way, cell, Direction);
    if (!first) first = candidates[_seed++ % candidates.size()]; // There is no aim to go by.
    const int32_t period = AfterSpawnMoveSpeed();
    // Deployed at 10000 with a period of 700, the first jump is timed for 10700 and a second, if a
    // cell is open, for 11400.
    std::vector<AtCoordPair> jumps{{DeployTime() + period, *first, period}};
    if (const auto second =
            SelectCellByDirection(GetPossibleDeployMoveCells(way, *first, map, 1), way, *first, Direction)) {
        jumps.push_back({DeployTime() + 2 * period, *second, period});
    }
    SetState(New<DisruptedState>(*this, jumps, cell.ToVector3_XZ(), /*canMove=*/true, first->ToVector3_XZ()));
    _hidden = true;
    return true;
}

void HeliosReplica::OnStateChanged() {
    Unit::OnStateChanged();
    // An unset _hidden does not equal true, so a replica that never jumped is left as it is.
    if (_hidden == true && !ObjStateIs<DisruptedState>()) _hidden = false;
}

std::vector<Int2> HeliosReplica::GetPossibleDeployMoveCells(Int2 dirToTarget, Int2 fromPosition,
                                                            const UnitPath* unitPath, int32_t radius) const {
    const bool hasAim = dirToTarget.x != 0 || dirToTarget.y != 0;
    std::vector<Int2> cells;
    for (int32_t i = -radius; i <= radius; ++i) {
        for (int32_t j = -radius; j <= radius; ++j) {
            const Int2 cell = fromPosition + Int2(i, j);
            if ((i == 0 && j == 0) || PositionIsClosed(unitPath, cell)) continue;
            // A dot of at least 1 keeps the cells strictly ahead: way (3, 1) leaves (0, 1), (1,
            // -1), (1, 0) and (1, 1).
            if (!hasAim || ComputeDot(cell, fromPosition, dirToTarget) >= 1) cells.push_back(cell);
        }
    }
    return cells;
}

std::optional<Int2> HeliosReplica::SelectCellByDirection(const std::vector<Int2>& candidates, Int2 dirToTarget,
                                                         Int2 fromPosition, MoveDirection direction) {
    const int32_t alongX = std::abs(dirToTarget.x), alongY = std::abs(dirToTarget.y);
    if (candidates.empty() || alongX + alongY == 0) return {};
    // With way (3, 1) and all cells open, ahead is (1, 0). Forward takes (1, 0) and Left (0, 1);
    // Right wants (0, -1), which is not a candidate, so the best score along it gives (1, -1).
    const Int2 ahead = Signs({alongX >= alongY ? dirToTarget.x : 0, alongY >= alongX ? dirToTarget.y : 0});
    const Int2 side = direction == MoveDirection::Right  ? Int2(ahead.y, -ahead.x)
                      : direction == MoveDirection::Left ? Int2(-ahead.y, ahead.x)
                                                         : ahead;
    if (std::ranges::count(candidates, fromPosition + side) > 0) return fromPosition + side;
    const Int2 scoring = direction == MoveDirection::Forward ? dirToTarget : side;
    return *std::ranges::max_element(candidates, {},
                                     [&](Int2 cell) { return ComputeDot(cell, fromPosition, scoring); });
}

bool HeliosReplica::PositionIsClosed(const UnitPath* unitPath, Int2 pos) const {
    return unitPath && !unitPath->PositionIsWalkable(pos, WallsAreWalkable());
}

int64_t HeliosReplica::ComputeDot(Int2 cell, Int2 from, Int2 scoringVec) {
    return int64_t{cell.x - from.x} * scoringVec.x + int64_t{cell.y - from.y} * scoringVec.y;
}

} // namespace orvanta
