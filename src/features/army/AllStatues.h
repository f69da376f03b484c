#pragma once

#include "engine/base/OrderedMap.h"
#include "features/army/StatueItemData.h"

namespace orvanta {

class MapObject;

// It lists what a tech lab can sculpt. The records keep the locks that they were made with, until Reset.
class AllStatues {
public:
    using Statues = std::vector<Ref<StatueItemData>>;
    using Catalogue = OrderedMap<StatueType, Statues>;

    static const Catalogue& GetAllStatues(MapObject* techLab); // Without a lab it builds nothing.
    static Statues GetAllStatuesByType(StatueType type, MapObject* techLab);
    static Ref<StatueItemData> GetStatueDataByCode(int32_t code, MapObject* techLab); // It makes a new record.
    static void Reset() { _statuesList.Clear(); }
    static std::string GetTemplateCode(int32_t statueCode, int32_t buffCode);
    static bool UseObeliskBuffs(); // They do not count in the battles of a squad war.

private:
    static inline Catalogue _statuesList;
};

} // namespace orvanta
