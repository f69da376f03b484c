#pragma once

#include "core/values/Int2.h"
#include "engine/base/Ref.h"

namespace orvanta {

class LocalBuffData;
class MapObject;
template <class T> class Grid;

// A drone bay raises the hit points of what stands within its range. Times are milliseconds of the server.
class DronBayHpBuff {
public:
    explicit DronBayHpBuff(int32_t buffPercent);
    ~DronBayHpBuff();

    void AddBuff(const Grid<MapObject*>& mapObjectsByPosition, std::span<const Int2> coordsWithBuff,
                 const MapObject& owner, int64_t time);
    void ClearBuffs(int64_t time);

private:
    std::vector<Handle<MapObject>> _underBuffObjects; // two bays buff each other, so neither may keep the other alive
    int32_t _buffPercent;
    Ref<LocalBuffData> _localBuffData;
};

} // namespace orvanta
