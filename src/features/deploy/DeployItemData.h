#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

enum class UnitsTypes : int32_t { None = 0, Units = 1, ZergUnits = 2, Perks = 3 };
enum class DeployWidgetState : int32_t { Normal = 0, Selected = 1, Locked = 2 };

// One entry of the deploy bar, with how many of it are left: a hero, the zerg of a cell, units, the squad's, or a perk.
class DeployItemData : public RefCounted {
public:
    DeployItemData() = default;
    DeployItemData(int32_t classId, int32_t count, int32_t cellId = -1);

    int32_t ClassId() const { return _classId; }
    void SetClassId(int32_t classId);
    UnitsTypes UnitType() const { return _unitType; }
    UnitsTypes GetUnitType() const;
    void Deploy() { --Count; }

    bool IsHero = false;
    int32_t Count = 0;
    int32_t CellId = -1; // of a zerg; -1: it is none

private:
    int32_t _classId = 0;
    UnitsTypes _unitType = UnitsTypes::None;
};

using DeployItems = std::vector<Ref<DeployItemData>>;

// The first item of that class, or none. Without a cell, any cell will do.
Ref<DeployItemData> FindDeployItem(const DeployItems& items, int32_t classId, std::optional<int32_t> cellId = {});

} // namespace orvanta
