/*
 * Makes Voded's place fight as a tower and strengthen the towers near it. SetupAuraForBuildings
 * stores the perk code, from which the aura values are then read, and hands the damage increase to
 * each tower in the radius. Whether the place defends decides its object type and, without a skin
 * prefab, its look. The hero is listed as a child, and freezing is passed on to the view that
 * shows him.
 */
#include "battle/heroes/VodedHeroplaceBattleMapObject.h"

#include "app/root/AppGlobalState.h"
#include "battle/combat/UnitParams.h"
#include "config/ConfigQueryHelpers.h"
#include "core/collections/DictionaryUtils.h"
#include "engine/base/ClassInfo.h"
#include "views/battle/BattleMapView.h"
#include "views/replay/AIVersionHelper.h"
#include "visuals/buildings/HeroplaceWithHeroVC.h"

namespace orvanta {

static const Registered<VodedHeroplaceBattleMapObject> registered;

VodedHeroplaceBattleMapObject::~VodedHeroplaceBattleMapObject() = default;

// The type can change during the object's life, because it follows the defend state at each call.
MapObjectType VodedHeroplaceBattleMapObject::GetObjectType() const {
    return IsDefendState() ? MapObjectType::Military : MapObjectType::Heroplace;
}

// One cell is added before squaring: a range of 7 gives 64, not 49.
int32_t VodedHeroplaceBattleMapObject::GetAttackRangePow2() const {
    return (AttackRange() + 1) * (AttackRange() + 1);
}

int32_t VodedHeroplaceBattleMapObject::GetPerkAuraValue(std::string_view propertyName) const {
    return DictionaryUtils::GetIntOrDefault(ConfigQueryHelper->GetConfigHeroPerkByCode(_perkCode), propertyName, 0);
}

// An overwritten property replaces the perk's value entirely.
int32_t VodedHeroplaceBattleMapObject::DefenceModeAuraRadius() const {
    constexpr std::string_view key = "DefenceModeAuraRadius";
    return IsPropertyOverwritten(key) ? GetBuffedProperty(key) : GetPerkAuraValue(key);
}

void VodedHeroplaceBattleMapObject::SetupAuraForBuildings(int32_t perkCode) {
    if (!IsBattleOrReplay()) return;
    // Stored before the radius is read, since the aura values are looked up by this code.
    _perkCode = perkCode;
    if (!BattleView()) return;
    const int32_t radius =
        AIVersionHelper::VodedAuraFixed() ? DefenceModeAuraRadius() : GetPerkAuraValue("DefenceModeAuraRadius");
    // The edge belongs to the aura: with a radius of 5, a cell 3 and 4 away (25) is near, one 4
    // and 4 away (32) is not.
    const auto isNear = [&](Int2 cell) { return Position().GetDistanceSquared(cell) <= radius * radius; };
    for (const auto& [id, object] : BattleView()->MapObjectsGeneral) {
        // Told to every object before the choice below, so those passed over get an increase of 0.
        object->AuraDmgIncreaseApplied(0);
        auto* tower = As<AttackerBattleMapObject>(object.get());
        // One near cell is enough for a large building. Bombs and other Voded objects get nothing.
        if (!tower || tower->GetObjectType() == MapObjectType::Bomb || tower->IsVoded() ||
            std::ranges::none_of(tower->GetObjectCoords(), isNear))
            continue;
        tower->AuraDmgIncreaseApplied(AuraDmgIncrease());
        tower->SetDamage(tower->Damage() + tower->GetAuraDmgIncreaseVal());
    }
}

std::string VodedHeroplaceBattleMapObject::FindPrefabCode(bool buildingProcessPrefab) const {
    if (std::string own = GetSkinHeroplacePrefab(); !own.empty()) return own;
    // The plain code names the defending look. At home, in the base editor or when not defending,
    // the builder suffix is added.
    const bool defends = !IsAtHome() && AppGlobalState->AppState != AppState::BaseEditor && IsDefendState();
    return std::to_string(Code()) + (defends ? "" : ItemText("builder_suffix"));
}

std::vector<UnitParams> VodedHeroplaceBattleMapObject::GetChildrenParams() const {
    std::vector<UnitParams> children = HeroplaceBattleMapObject::GetChildrenParams();
    const int32_t hero = GetOpponentHeroCode(), skin = GetHeroSkinCode();
    const Dictionary* card = skin >= 1 ? ConfigQueryHelper->GetConfigCardByCode(skin) : nullptr;
    // A hero code of 0 means that nobody stands here, so no child is added.
    if (hero != 0) AddChild(children, hero, DictionaryUtils::GetIntOrDefault(card, "class_id", 0), skin);
    return children;
}

void VodedHeroplaceBattleMapObject::SkinChanged() {
    // The prefab depends on the skin, so the object is built anew; the caller does not wait for
    // it.
    Reinstantiate().Forget();
}

void VodedHeroplaceBattleMapObject::RegisterFreeze(bool fade) {
    HeroplaceBattleMapObject::RegisterFreeze(fade);
    SetFreezeStateToHeroplaceWithHero(true);
}

void VodedHeroplaceBattleMapObject::UnregisterFreeze(bool fade) {
    HeroplaceBattleMapObject::UnregisterFreeze(fade);
    SetFreezeStateToHeroplaceWithHero(false);
}

void VodedHeroplaceBattleMapObject::SetFreezeStateToHeroplaceWithHero(bool in_isFreeze) {
    if (auto* view = ControllerAs<HeroplaceWithHeroVC>()) view->OnFreezeStateChange(in_isFreeze);
}

} // namespace orvanta
