/*
 * Finds the level a unit has in battle by building a request for the value source, and remembers
 * each answer. GetUnitOverriddenLevel looks in the cache first and goes through CreateRequest only
 * on a miss; for a hero that in turn asks GetHeroData for the id and skin. Answers stay until
 * ResetCache is called.
 */
#include "ui/army/UnitsInBattleConfigsHelper.h"

#include "battle/heroes/Hero.h"
#include "config/ClassIds.h"
#include "config/ConfigQueryHelpers.h"
#include "engine/base/Container.h"
#include "views/battle/BattleMapView.h"

namespace orvanta {

static const RegisteredService<UnitsInBattleConfigsHelper> service;

int32_t UnitsInBattleConfigsHelper::GetUnitOverriddenLevel(int32_t classId, int32_t unitCode, bool hero,
                                                           int32_t cellId) {
    // Code 0 stands for no unit, and is answered without filling the cache.
    if (unitCode == 0) return 0;
    const std::tuple key{unitCode, hero, cellId};
    if (const auto known = _unitsLevels.find(key); known != _unitsLevels.end()) return known->second;
    // A squad gets level 0 without a request, and that 0 is cached like any other answer.
    if (classId == GlobalConstants::ObjectsClassIds::Squad) return _unitsLevels[key] = 0;
    const Ref<MapObjectValueRequest> request = CreateRequest(classId, unitCode, hero, cellId, /*raw=*/false);
    return _unitsLevels[key] = _valueSource.Get().GetIntValue("level", *request, 0);
}

Ref<MapObjectValueRequest> UnitsInBattleConfigsHelper::CreateRequest(int32_t classId, int32_t code, bool hero,
                                                                     int32_t cellId, bool raw) {
    Ref<MapObjectValueRequest> request;
    if (hero) {
        const auto ofHero = New<HeroValueRequest>();
        // GetHeroData needs a place for the skin's class, but the request takes only the hero's id
        // and the skin's code.
        int32_t skinClass = 0;
        GetHeroData(classId, ofHero->HeroId, skinClass, ofHero->SkinCode);
        request = ofHero;
    } else {
        const auto ofUnit = New<ZergValueRequest>();
        // A cell of -1 means none, and leaves the request's own default in place.
        if (cellId != -1) ofUnit->ZergCellId = cellId;
        request = ofUnit;
    }
    request->ConfigSection = hero ? ConfigSections::heroes : ConfigSections::units;
    request->Code = code;
    request->Raw = raw;
    return request;
}

// The outputs are written in every case: without a battle view or a matching attacker they become
// 0 and the result is false.
bool UnitsInBattleConfigsHelper::GetHeroData(int32_t heroClassId, int32_t& heroId, int32_t& skinClass,
                                             int32_t& skinCode) {
    const BattleMapView* view = _appViews.Get().BattleMapView();
    const Hero* hero = view ? view->FindAttackerHero(heroClassId) : nullptr;
    heroId = hero ? hero->ObjectId() : 0;
    skinClass = hero ? hero->SkinClass : 0;
    skinCode = hero ? hero->SkinCode : 0;
    return hero != nullptr;
}

} // namespace orvanta
