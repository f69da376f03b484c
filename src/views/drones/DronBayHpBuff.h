#pragma once

#include "battle/objects/MapObjectGrid.h"
#include "core/values/Int2.h"

namespace orvanta {

class LocalBuffData;
class MapObject;

// A drone bay raises the hit points of what stands within its range. Times are milliseconds of the server.
class DronBayHpBuff {
public:
    explicit DronBayHpBuff(int32_t buffPercent);
    ~DronBayHpBuff();

    void AddBuff(const MapObjectGrid& mapObjectsByPosition, std::span<const Int2> coordsWithBuff,
                 const MapObject& owner, int64_t time);
    void ClearBuffs(int64_t time);

private:
    std::vector<Handle<MapObject>> _underBuffObjects; // two bays buff each other, so neither may keep the other alive
    int32_t _buffPercent;
    Ref<LocalBuffData> _localBuffData;
};

} // namespace orvanta
