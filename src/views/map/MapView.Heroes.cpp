// Heroes: those who attack, those who defend from their places, and one who has just been hired.
#include "views/map/MapView.h"

#include "app/root/AppGlobalState.h"
#include "battle/buildings/HeroplaceBuilderMapObject.h"
#include "battle/combat/UnitParams.h"
#include "battle/heroes/Hero.h"
#include "battle/heroes/HeroDefender.h"
#include "battle/heroes/VodedHeroplaceBattleMapObject.h"
#include "battle/objects/ObjectStates.h"
#include "config/ConfigQueryHelpers.h"
#include "config/GlobalConstants.h"
#include "core/collections/DictionaryUtils.h"
#include "core/log/Guarded.h"
#include "core/tasks/Job.h"
#include "debug/console/DebugTool.h"
#include "features/skins/SkinsHelper.h"
#include "model/world/LibModel.h"
#include "render/pools/EffectInstantiateQueue.h"
#include "render/pools/MasterAudioHelper.h"
#include "render/pools/ObjectsPool.h"
#include "scripting/lua/MapObjectCachedValueSource.h"
#include "views/battle/BattleMapView.h"
#include "views/battle/BattleViewHelperBase.h"
#include "views/map/MapLists.h"
#include "views/map/UnitViews.h"

namespace orvanta {
namespace {

// This hero never leaves his place: the place fights with the numbers that he has at the battle's time.
void ArmVodedPlace(VodedHeroplaceBattleMapObject& place, Dictionary* hero, MapObjectCachedValueSource& values,
                   const UnitParams& params, int32_t at) {
    // The hero's properties are written over the place, so its own class id is kept aside and put
    // back afterwards.
    const int32_t classId = place.ClassId();
    if (hero) place.SetProperties(hero);
    place.SetClassId(classId);
    place.SetSkinCode(params.SkinClass, params.SkinCode, /*raiseSkinChanged=*/true);
    // The values are cached for the given time and from scratch, after the properties and the skin
    // are in place.
    place.CacheConfigs(at, /*reset=*/true); // An elixir may be at work.
    const auto request = New<MapObjectValueRequest>();
    request->ConfigSection = ConfigSections::heroes;
    request->Code = params.UnitCode;
    request->IsOpponent = true;
    // The class and the level of the perk are added to make one code: class 1200 at level 3 would
    // give 1203. Either counts as 0 if it has no value.
    place.SetupAuraForBuildings(values.GetIntValue("BaseAbilityPerkClass", *request, 0) +
                                values.GetIntValue("BaseAbilityPerkLevel", *request, 0));
    place.SkinChanged();
}

} // namespace

void MapView::AddHeroes(const World& world, bool defender) {
    const Dictionary* heroes = world ? (*world)["heroes"].AsDictionary() : nullptr;
    if (!heroes) return;
    for (const auto& [heroId, entry] : *heroes) {
        const Dictionary* hero = entry.AsDictionary();
        if (!hero) continue;
        const IntKey placeId(DictionaryUtils::GetIntOrDefault(hero, "heroplace_id", 0));
        // Places and skins are looked up in the world that was passed in, which need not be the
        // player's own.
        const int32_t placeState = DictionaryUtils::Get(*world, "map", placeId, "state");
        const bool isAway = IsOneOf(placeState, ObjectStates::Working, ObjectStates::Broken);
        // Only a battle or replay leaves out a hero whose place is working or broken. At other
        // times he is added all the same.
        if (isAway && _appGlobalState->BattleOrReplay()) continue;
        const int32_t skinClass = DictionaryUtils::GetIntOrDefault(hero, "skin", 0);
        const int32_t skinCode = DictionaryUtils::Get(*world, "cards", IntKey(skinClass), "code");
        Guarded(this, heroId, [&] { AddHero(*hero, defender, heroId, skinClass, skinCode); });
    }
}

// Null does not always mean failure: a place that fights by itself is armed here and needs no
// unit. Callers therefore have to check the result before they use the hero.
Ref<Unit> MapView::AddHero(const Dictionary& heroData, bool defender, std::string_view heroId, int32_t skinClass,
                           int32_t skinCode) {
    const UnitParams params{.UnitCode = DictionaryUtils::GetIntOrDefault(&heroData, "code", 0),
                            .Hero = true,
                            .DefendersArmy = defender,
                            .DefendersSquad = true,
                            .SkinClass = skinClass,
                            .SkinCode = skinCode,
                            .HeroId = Strings::ParseInt(heroId).value_or(0)};
    MapObject* place = FindObjectById(DictionaryUtils::GetIntOrDefault(&heroData, "heroplace_id", 0));
    // An attacker may come without a place, but a defender may not. PlaceDefenderHero relies on
    // this and uses the place unchecked.
    if (params.UnitCode == 0 || (defender && !place)) return nullptr;
    if (defender && _appGlobalState->BattleOrReplay()) {
        auto* guarded = As<HeroplaceBattleMapObject>(place);
        // The place learns its hero even if it is not in the defending state and no unit is made.
        if (guarded) guarded->HeroId = params.HeroId;
        if (!guarded || !guarded->IsDefendState()) return nullptr;
        if (auto* voded = As<VodedHeroplaceBattleMapObject>(place)) {
            // The cast to a reference throws if this view is no BattleMapView, so a voded place in
            // a battle or replay requires that view.
            ArmVodedPlace(*voded, _configQueryHelpers->GetConfigHeroByCode(params.UnitCode), *_valueSource, params,
                          dynamic_cast<BattleMapView&>(*this).ViewHelper->TimeForCollect);
            return nullptr;
        }
    }

    Ref<Unit> hero = AddUnit(params);
    if (!hero) return nullptr;
    RecreateHeroPathMap(hero.get());
    // A defender is put at his place, whereas an attacker only gets his deployed code here and no
    // position.
    if (defender)
        PlaceDefenderHero(*hero, place);
    else if (As<Hero>(hero))
        hero->SetDeployedUnitCode();
    return hero;
}

void MapView::PlaceDefenderHero(Unit& unit, MapObject* heroplace) {
    const bool onBase = _appGlobalState->BuilderOrVisit();
    // The callback may run late, when the unit has possibly moved on, so the model is then brought
    // to the unit's position. It holds the unit by reference, which means the unit must still
    // exist at that time.
    UnitViews::Show(unit, heroplace->GetEntrancePoint(), CancellationToken, [&unit, onBase](bool late) {
        if (late) unit.SyncModelPositionWithPosition();
        unit.UpdateHitpointsBubble();
        if (late && onBase) unit.SyncModelPositionWithPositionOnce();
    });
    unit.UnitIndex = 0;
    // The two branches exclude each other: a guard in a battle or replay, or a hero on a base. A
    // unit that fits neither is shown and turned but not linked to the place.
    if (auto* guard = As<HeroDefender>(&unit); guard && _appGlobalState->BattleOrReplay()) {
        guard->Heroplace = heroplace;
        guard->SetDeployedUnitCode();
        heroplace->Reinstantiate().Forget();
    } else if (Hero* hero = As<Hero>(&unit); hero && onBase) {
        hero->Heroplace = heroplace;
        hero->HeroObjectsForRoaming = &HeroTargets;
        // The place is given its hero before SetHeroState, so that the state is set with the link
        // in both directions.
        if (auto* home = As<HeroplaceBuilderMapObject>(heroplace)) {
            home->LinkedHero = hero;
            home->SetHeroState();
            home->Reinstantiate().Forget();
        }
        heroplace->OnStateChanged();
    }
    unit.RandomRotate();
}

std::string MapView::GetHeroDefenderType(int32_t heroCode) const {
    // Outside a battle or replay there is no defender type, and the caller gets an empty string.
    // Inside one, a hero whose config names no class falls back to HeroDefender.
    if (!_appGlobalState->BattleOrReplay()) return {};
    std::string named =
        DictionaryUtils::GetStringOrEmpty(_configQueryHelpers->GetConfigHeroByCode(heroCode), "defender_class_name");
    return named.empty() ? "HeroDefender" : named;
}

void MapView::UpdateHero(Unit& hero, const ChangeValue& change) {
    hero.SetCode(change.Value);
    // If the code has no config, the old properties stay, but the view is still rebuilt. The
    // rebuild comes after the code and properties so that it uses the new ones.
    if (Dictionary* item = _configQueryHelpers->GetConfigHeroByCode(change.Value)) hero.SetProperties(item);
    UnitViews::Rebuild(hero, CancellationToken);
    hero.OnCodeChanged();
}

void MapView::StartHeroAppearingJob(std::string newHeroId) {
    // The id travels by value because the routine needs it after the delay, when the caller's
    // string may be gone.
    RunAfter(_heroAppearingJob, HeroAppearingRoutine(std::move(newHeroId)));
}

void MapView::KillHeroAppearingJob() {
    // The member is emptied before the job is killed, so code that runs during the kill no longer
    // finds it, and a second call passes null.
    JobHelper::kill_job(std::exchange(_heroAppearingJob, nullptr));
}

Routine MapView::HeroAppearingRoutine(std::string newHeroId) {
    // Real time is used, so the wait does not follow the speed of the game clock.
    co_yield Step::Seconds(HERO_APPEAR_DELAY, TimeKind::Real);
    // The record is read only after the wait. If the hero has left the world by then, the routine
    // ends without a trace.
    const Dictionary* data = DictionaryUtils::GetSection(_libModel->our_world.get(), {"heroes", newHeroId});
    if (!data) co_return;
    const int32_t skinClass = SkinsHelper::GetSkin(newHeroId, /*isHero=*/true);
    const int32_t skinCode = SkinsHelper::GetSkinCode(skinClass, /*returnFirstLevelIfZero=*/false, /*checkVisit=*/true);
    const Ref<Unit> hero = AddHero(*data, /*defender=*/true, newHeroId, skinClass, skinCode);
    // The sound and the effect belong to a unit that is really there, and the effect needs his
    // position.
    if (!hero) co_return;
    MasterAudioHelper::Play2DSound("units", "placed");
    ObjectsPool::instance().request_effect_instantiation({.code = std::string(GlobalConstants::RETREAT_EFFECT_CODE),
                                                          .asset_version = "1",
                                                          .position = hero->Position().ToVector3_XZ(),
                                                          .target_id = _totalUnits,
                                                          .time_to_live_external = -1});
}

} // namespace orvanta
