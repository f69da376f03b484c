/*
 * Keeps an object's hit points in step with the buffs it gets from others, and shows buffs, boosts
 * and freezing through render managers, effects and animations. A change of buffs runs through
 * UpdateLocalBuffs, which turns a percentage into a loss or gain of hit points and then refreshes
 * the plate. Several setters compare with the former value through std::exchange, so that a
 * repeated call does not repeat the work. Freezing swaps the state object for a moment, to play
 * the frozen look without leaving the real state.
 */
#include "battle/objects/MapObject.h"

#include "battle/ai/BuildingStates.h"
#include "battle/buildings/FactoryBuilderMapObject.h"
#include "battle/objects/ObjectHelpers.h"
#include "battle/units/Unit.h"
#include "config/GlobalConstants.h"
#include "render/managers/FreezeGameObjectRenderMgr.h"
#include "render/managers/PlateRenderMgr.h"
#include "render/pools/EffectInstantiateQueue.h"
#include "render/pools/MasterAudioHelper.h"
#include "render/pools/ObjectsPool.h"
#include "scripting/lua/MapObjectCachedValueSource.h"
#include "views/battle/BattleMapView.h"
#include "views/drones/LocalBuffs.h"
#include "visuals/selection/BoostGameObjectRenderMgr.h"

namespace orvanta {

using namespace objects;

constexpr std::string_view Hitpoints = "Hitpoints";

int32_t MapObject::HP() const {
    // Unread marks hit points that nobody has asked for yet. The first read fills them from HPMax,
    // and a later change of HPMax does not by itself alter them.
    if (_hp != Unread) return _hp;
    _hp = HPMax();
    if (BattleMapView::ExtraHitpointsTEST) {
        const auto* unit = dynamic_cast<const Unit*>(this);
        if (unit && !unit->DefenderHero && !unit->DefenderUnit && !unit->DefenderSquadUnit) _hp += 10000;
    }
    return _hp;
}

int32_t MapObject::MaxHP() const {
    // While an object is being upgraded, its maximum is still that of the item in UpgradeFrom,
    // reckoned with the present modules. -1 means that there is no former item, as with a new
    // building.
    const int32_t formerCode = ObjStateIs<BuildingProcessState>() ? ItemInt("UpgradeFrom", -1) : -1;
    if (formerCode == -1) return HPMax();
    MapObjectValueRequest request;
    request.Code = formerCode;
    request.ModulesCodes = _modules;
    request.IsOpponent = IsOpponent();
    request.ConfigSection = ConfigSection;
    return _valueSource->GetIntValue(Hitpoints, request, HPMax());
}

// Buffs of other objects

void MapObject::AddLocalBuff(const Ref<LocalBuffData>& buff, int64_t time) {
    UpdateLocalBuffs(_localBuffs->Add(buff), time);
}

void MapObject::RemoveLocalBuff(const Ref<LocalBuffData>& buff, int64_t time) {
    UpdateLocalBuffs(_localBuffs->Remove(buff), time);
}

// A loss divides by what the gain multiplied with, so that a buff and its removal cancel out.
static int32_t Rescaled(int32_t hp, int32_t percent) {
    // With 200 hit points, +25 gives 200 * 125 / 100 = 250, and -25 then gives 250 * 100 / 125 =
    // 200. Both ways round down.
    const auto value = static_cast<float>(hp);
    return Maths::FloorToInt(percent >= 0 ? value * (100 + percent) / 100 : value * 100 / (100 - percent));
}

// Before a battle, who gives his ship another skin has all buffs made anew at the time 0. That is no hit, which would
// wake a sleeping cannon.
void MapObject::UpdateLocalBuffs(const OrderedMap<std::string, int32_t>& changes, int64_t time) {
    // Holds a reference to the end of the method, as the damage dealt below may lead to the
    // object's release.
    const Ref self(this);
    const int32_t* percent = changes.Find(Hitpoints);
    // A gain comes out negative: 200 hit points and +25 give 200 - 250 = -50, and SetHP then gets
    // 250. A loss after time 0 goes through ReceiveDamage if the object can fight.
    const int32_t damage = percent ? HP() - Rescaled(HP(), *percent) : 0;
    if (damage != 0) {
        if (auto* fighter = As<BattleMapObject>(this); fighter && damage > 0 && time > 0) {
            fighter->ReceiveDamage({.Damage = damage,
                                    .Time = time,
                                    .AttackerCode = _code,
                                    .Attacker = true,
                                    .Perk = GetObjectType() == MapObjectType::Perk,
                                    .DamageCenterPos = GetFixedPosition(),
                                    .FromUnit = As<Unit>(this) != nullptr});
        } else {
            SetHP(HP() - damage);
        }
        // The pointer is set here, since damage differs from 0 only if a percentage was found. The
        // value is taken from the raw hit points, not the current ones: 25 percent of 400 gives
        // 100.
        HPBuffValue = Maths::FloorToInt(static_cast<float>(*percent) * GetRawValue(Hitpoints) / 100);
        UpdateHpDmgBubble(damage);
    }
    UpdateHpBuff();
}

void MapObject::UpdateHpBuff() {
    SetUnderDroneBayBuff(_localBuffs->GetBuffPercent(Hitpoints) > 0);
}

// The flag may have been reset while the object's plate was there, so that is taken away each time.
void MapObject::SetUnderDroneBayBuff(bool value) {
    if (std::exchange(m_underDroneBayBuff, value) && value) return;
    if (value)
        SelectRepairPlateRenderMgr::instance().RegisterMapObject(*this);
    else
        SelectRepairPlateRenderMgr::instance().UnegisterMapObject(*this);
}

int32_t MapObject::DroneBayBuffRange() const {
    // -1 stands for not yet read. Once read, the range is kept, so later changes of the property
    // do not show here.
    if (_droneBayBuffRange == -1) _droneBayBuffRange = GetBuffedProperty("BuffRange");
    return _droneBayBuffRange;
}

void MapObject::AuraDmgIncreaseApplied(int32_t auraDmgIncrease) {
    if (std::exchange(_auraDmgIncrease, auraDmgIncrease) == auraDmgIncrease) return;
    AuraDmgChanged();
    // A change from one nonzero value to another registers the object again.
    if (auraDmgIncrease != 0)
        IncreaseDamagePlateRenderMgr::instance().RegisterMapObject(*this);
    else
        IncreaseDamagePlateRenderMgr::instance().UnegisterMapObject(*this);
}

// Boost

int32_t MapObject::BoostTill() const {
    // Gives the seconds left, not a point in time: boost_till 1000 at server time 940 gives 60.
    // Zero or less means that the boost is over.
    return WorldValue("boost_till") - ServerTimeSec();
}

bool MapObject::BoostByRarity() const {
    return WorldValue("rarity_boost") > 0;
}

// An object that was never shown as boosted has nothing to take back.
void MapObject::RegisterBoost(bool fade) {
    _showsBoost = true;
    BoostGameObjectRenderMgr::instance().RegisterMapObject(*this, fade);
}

void MapObject::UnregisterBoost(bool fade) {
    if (_showsBoost) BoostGameObjectRenderMgr::instance().UnregisterMapObject(*this, fade);
}

void MapObject::CheckBoost(bool fade) {
    using enum MapObjectType;
    const bool canBeBoosted =
        IsOneOf(GetObjectType(), Resource, Statue, Heroplace) ||
        IsOneOf(ClassId(), ClassIds::Ship, ClassIds::Factory, ClassIds::Incubator, ClassIds::ZergBaseFactory);
    // While the object moves, is being built or has no model, its boost display and _isBoosted
    // stay as they were, until a later check.
    if (!canBeBoosted || !GameObject() || _isMoving || RealStateIs<BuildingProcessState>()) return;
    if (m_buildsiteObj && !As<FactoryBuilderMapObject>(this)) return;
    const bool isBoosted = BoostTill() > 0;
    if (isBoosted)
        RegisterBoost(fade);
    else
        UnregisterBoost(fade);
    // The render manager hears of every check that gets this far, OnBoostChanged just of a real
    // change.
    if (std::exchange(_isBoosted, isBoosted) != isBoosted) OnBoostChanged();
}

// Freeze

void MapObject::Freeze() {
    if (_wasFreezed) return;
    // Must come before the swap, as the effects to be switched off are those of the real state.
    StopAnimationAndStateBasedEffects();
    if (!_freezeState) _freezeState = New<FreezeState>(*this);
    // The animation and effect calls below read _objState, so the freeze state stands in for the
    // real one until they are done. Returning between the two swaps would leave the object in the
    // freeze state.
    Ref<GameObjectState> real = std::exchange(_objState, _freezeState);
    PlayAnimationForCurrentState();
    ApplyRepeatableEffects();
    DisableFreezeTransforms();
    _objState = std::move(real);
    _wasFreezed = true;
}

void MapObject::Unfreeze() {
    if (!_wasFreezed) return;
    StartAnimationAndStateBasedEffects();
    _wasFreezed = false;
}

void MapObject::RegisterFreeze(bool fade) {
    FreezeGameObjectRenderMgr::instance().RegisterMapObject(*this, fade);
}

void MapObject::UnregisterFreeze(bool fade) {
    FreezeGameObjectRenderMgr::instance().UnregisterMapObject(*this, fade);
}

int64_t MapObject::FreezedTill() const {
    const auto* deactivated = As<DeactivatedState>(ObjState());
    return deactivated ? deactivated->At() : 0;
}

void MapObject::DisableFreezeTransforms() {
    SetActive(DisabledOnFreezeTransforms(), false);
}

void MapObject::EnableFreezeTransforms() {
    SetActive(DisabledOnFreezeTransforms(), true);
}

void MapObject::EnableFreezeTransformsIfNeeded() {
    if (!ObjStateIs<BuildingProcessState, BuildingCancelState, WaitForNormalState>()) EnableFreezeTransforms();
}

void MapObject::DisableFreezeTransformsIfNeeded() {
    // FreezeState is in this list but not in that of EnableFreezeTransformsIfNeeded, so it does
    // not hold back enabling.
    if (ObjStateIs<BuildingProcessState, BuildingCancelState, FreezeState, WaitForNormalState>())
        DisableFreezeTransforms();
}

void MapObject::PlayRetreatEffect(int64_t timeToLive) {
    // Plays once: the first call sets the flag and later ones return here.
    if (std::exchange(_retreatEffectPlayed, true)) return;
    MasterAudioHelper::Play2DSound("units", "teleport_units_after_battle");
    const Vector3 place = BasicTransform() ? BasicTransform()->Position() : Position().ToVector3_XZ();
    // The time to live comes in milliseconds and is passed on in seconds, 2500 as 2.5.
    ObjectsPool::instance().request_effect_instantiation({.code = std::string(GlobalConstants::RETREAT_EFFECT_CODE),
                                                          .asset_version = "1",
                                                          .position = place,
                                                          .target_id = GetAISortId(),
                                                          .time_to_live_external = timeToLive / 1000.0f});
}

} // namespace orvanta
