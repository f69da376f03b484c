#pragma once

#include "engine/base/OrderedMap.h"
#include "features/army/StatueItemData.h"

namespace orvanta {

class MapObject;

// What a tech lab can sculpt. The records keep the locks that they were made with, until Reset.
class AllStatues {
public:
    using Statues = std::vector<Ref<StatueItemData>>;
    using Catalogue = OrderedMap<StatueType, Statues>;

    static const Catalogue& GetAllStatues(MapObject* techLab); // without a lab only what was built before
    static Statues GetAllStatuesByType(StatueType type, MapObject* techLab);
    static Ref<StatueItemData> GetStatueDataByCode(int32_t code, MapObject* techLab); // a new record
    static void Reset() { _statuesList.Clear(); }
    static std::string GetTemplateCode(int32_t statueCode, int32_t buffCode);
    static bool UseObeliskBuffs(); // not in the battles of a squad war

private:
    static inline Catalogue _statuesList;
};

} // namespace orvanta
