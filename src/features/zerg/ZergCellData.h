/*
 * Describes one cell of the zerg base as an item of a scroll list: its state, what it takes to
 * unlock it and the zerg inside, if there is one. The fields are set independently, so code that
 * changes State has to keep ZergItem and UnlockProgress in step with it.
 */
#pragma once

#include "core/collections/IScrollItemData.h"
#include "model/world/CostValueType.h"

namespace orvanta {

struct ZergItemData {
    int32_t Code = 0, ClassId = 0, Level = 0;
    Ref<CostValueType> BuildCost, DeployCost;
};

class ZergCellData : public RefCounted, public IScrollItemData { // A cell of the zerg base holds one zerg.
public:
    enum class States : int32_t { None = 0, Empty = 1, Busy = 2, LockedWithProgress = 3, Locked = 4 };
    BOOST_DESCRIBE_NESTED_ENUM(States, None, Empty, Busy, LockedWithProgress, Locked)
    States State{};
    int32_t CellId = 0, RequiredUnitExpToUnlockCell = 0;
    bool Selected = false;
    float UnlockProgress = 0;
    std::optional<ZergItemData> ZergItem;
    // LockedWithProgress counts as locked too. None does not, so a new cell whose State nobody has
    // set reads as unlocked.
    bool IsLocked() const { return State == States::LockedWithProgress || State == States::Locked; }
    std::string Name() const override { return {}; }
};

} // namespace orvanta
