#pragma once

#include "battle/units/Unit.h"

namespace orvanta {

class HeliosHero;

// A replica jumps out of Helios towards his aim, to one of three sides. Nobody can aim at it until it has landed.
class HeliosReplica : public Unit {
public:
    enum class MoveDirection : int32_t { Forward = 0, Right = 1, Left = 2 };

    ~HeliosReplica() override;
    static void ResetSeed() { _seed = 0; } // A replay has to choose the cells that its battle chose.

    int32_t AfterSpawnMoveSpeed() const { return GetBuffedProperty("AfterSpawnMoveSpeed", 700); } // ms of a jump
    bool IsHidden() const override { return _hidden.value_or(true); } // One that cannot jump stays hidden.
    void Deploy(int64_t time) override;
    void SetStateAfterDeployed() override;
    void OnStateChanged() override;
    std::vector<Int2> GetPossibleDeployMoveCells(Int2 dirToTarget, Int2 fromPosition, const UnitPath* unitPath,
                                                 int32_t radius) const;
    static std::optional<Int2> SelectCellByDirection(const std::vector<Int2>& candidates, Int2 dirToTarget,
                                                     Int2 fromPosition, MoveDirection direction);

    MoveDirection Direction = MoveDirection::Forward;

private:
    HeliosHero* ItsHero() const;
    bool JumpFrom(HeliosHero& hero); // false: no cell ahead is free
    bool PositionIsClosed(const UnitPath* unitPath, Int2 pos) const;
    static int64_t ComputeDot(Int2 cell, Int2 from, Int2 scoringVec);

    static inline int32_t _seed = 0;
    std::optional<bool> _hidden;
    bool _shouldLittleRunFromHero = true;
};

} // namespace orvanta
