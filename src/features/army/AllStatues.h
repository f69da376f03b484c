#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class MapObject;
class StatueItemData;
enum class StatueType : int32_t;

class AllStatues {
public:
    static bool UseObeliskBuffs(); // not in the battles of a squad war
    static void Reset();
    static OrderedMap<StatueType, std::vector<Ref<StatueItemData>>> GetAllStatues(MapObject* techLab);
    static Ref<StatueItemData> GetStatueDataByCode(int32_t code, MapObject* techLab);
};

} // namespace orvanta
