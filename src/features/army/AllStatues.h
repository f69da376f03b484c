#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class MapObject;
class StatueItemData;

class AllStatues {
public:
    static bool UseObeliskBuffs(); // not in the battles of a squad war
    static void Reset();
    static Ref<StatueItemData> GetStatueDataByCode(int32_t code, MapObject* techLab);
};

} // namespace orvanta
