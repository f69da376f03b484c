#pragma once

#include "battle/combat/BattleMapObject.h"

namespace orvanta {

class DronBayHpBuff;

// The buildings around a drone bay have more hit points as long as it stands.
class DronBayBattleMapObject : public BattleMapObject {
public:
    DronBayBattleMapObject();
    ~DronBayBattleMapObject() override;
    void AddBuffsToOtherObjects(const MapObjectGrid& mapObjectsByPosition, int32_t lowBorder, int32_t highBorder,
                                int32_t mapOffset, int64_t time) override;
    void RemoveBuffsDivenToOtherObjects(int64_t time) override;

private:
    std::unique_ptr<DronBayHpBuff> _buff;
};

} // namespace orvanta
