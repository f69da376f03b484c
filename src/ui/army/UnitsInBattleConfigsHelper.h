#pragma once

#include "app/root/AppViews.h"
#include "engine/base/Ref.h"
#include "scripting/lua/MapObjectCachedValueSource.h"
#include "scripting/lua/MapObjectValueRequest.h"

namespace orvanta {

// Zerg cells and the skins of heroes raise levels in a battle. This asks the scripts once for each unit.
class UnitsInBattleConfigsHelper {
public:
    UnitsInBattleConfigsHelper(Lazy<MapObjectCachedValueSource>& valueSource, Lazy<AppViews>& appViews)
        : _valueSource(valueSource)
        , _appViews(appViews) {}

    int32_t GetUnitOverriddenLevel(int32_t classId, int32_t unitCode, bool hero, int32_t cellId);
    Ref<MapObjectValueRequest> CreateRequest(int32_t classId, int32_t code, bool hero, int32_t cellId, bool raw);
    bool GetHeroData(int32_t heroClassId, int32_t& heroId, int32_t& skinClass, int32_t& skinCode);
    void ResetCache() { _unitsLevels.clear(); }

private:
    Lazy<MapObjectCachedValueSource>& _valueSource;
    Lazy<AppViews>& _appViews;
    std::map<std::tuple<int32_t, bool, int32_t>, int32_t> _unitsLevels; // by code, hero and cell
};

} // namespace orvanta
