/*
 * Ties a heroplace to its linked hero, to the damage aura it spreads and to its model. A state
 * change first puts the hero into the matching state and then runs the base class's handling. The
 * aura takes its radius and bonus from the hero's perk, and is written onto the shooting buildings
 * in reach. Name, level, prefab and info action also depend on the hero, and each has a fallback
 * for an empty place.
 */
#include "battle/buildings/HeroplaceBuilderMapObject.h"

#include "battle/ai/BaseSceneStates.h"
#include "battle/ai/BuildingStates.h"
#include "battle/buildings/CCWithCannonBuilderMapObject.h"
#include "battle/heroes/Hero.h"
#include "battle/objects/ObjectHelpers.h"
#include "config/Names.h"
#include "config/texts/ShopStrings.h"
#include "engine/base/ClassInfo.h"
#include "features/army/HeroplaceHelperMapObject.h"
#include "features/skins/SkinsHelper.h"
#include "views/base/BuilderMapView.h"
#include "views/replay/AIVersionHelper.h"
#include "visuals/bubbles/NameLevelBubble.h"
#include "visuals/buildings/HeroplaceEffectViewController.h"

namespace orvanta {

using namespace objects;

static const Registered<HeroplaceBuilderMapObject> registered;

HeroplaceBuilderMapObject::~HeroplaceBuilderMapObject() = default;

// The hero

bool HeroplaceBuilderMapObject::IsRegen() const {
    return RealStateIs<BrokenState>();
}

// Both conditions must hold: the real state is normal and the world value dont_defend is 0.
bool HeroplaceBuilderMapObject::IsDefendState() const {
    return RealStateIsNormal() && WorldValue("dont_defend") == 0;
}

// Outside the builder and visit modes, or without a hero, nothing happens, the visual effect
// included. A place that does not defend sends its hero to regenerate at the entrance. A hero who
// is already stopped or roaming keeps that state and just gets his health bubble; any other state
// is replaced by the stopped one.
void HeroplaceBuilderMapObject::SetHeroState() {
    if (!AppGlobalState->BuilderOrVisit() || !LinkedHero) return;
    if (!IsDefendState())
        LinkedHero->SetRegenState(GetEntrancePoint());
    else if (LinkedHero->ObjStateIs<BuilderSceneStoppedState, RoamingState>())
        LinkedHero->CreateAndInitHpProgressBblWithAlwaysShow();
    else
        LinkedHero->SetBuilderStoppedState();
    // Comes after the hero's own change and uses the real state of the place, the same one IsRegen
    // and IsDefendState judge by.
    HeroplaceHelperMapObject::SetVisualEffect(*this, GetObjStateBasedOnState(/*realState=*/true).get());
}

int32_t HeroplaceBuilderMapObject::GetHeroCode() const {
    return LibModel->Get(WorldSections::Heroes, IntKey(WorldValue("hero_id")), "code");
}

void HeroplaceBuilderMapObject::OnStateChanged() {
    SetHeroState();
    BuilderMapObject::OnStateChanged();
}

Int2 HeroplaceBuilderMapObject::GetEntrancePoint() const {
    const Vector3 middle = GetPositionForRoaming();
    return Int2::CreateFromFloat(middle.x, middle.z, /*specialRound=*/true);
}

// The aura

int32_t HeroplaceBuilderMapObject::GetHeroPerkCode() const {
    // Without a hero the perk code is 0, and the config lookup is then made with that code.
    return LinkedHero ? LinkedHero->PerkCode() : 0;
}

Dictionary* HeroplaceBuilderMapObject::GetPerkConfigData() const {
    return ConfigQueryHelper->GetConfigHeroPerkByCode(GetHeroPerkCode());
}

int32_t HeroplaceBuilderMapObject::GetPerkAuraValue(std::string_view propertyName) const {
    return IntIn(GetPerkConfigData(), propertyName);
}

static constexpr std::string_view AuraRadiusKey = "DefenceModeAuraRadius";

// A radius overwritten on the hero himself wins over the one in his perk's config.
int32_t HeroplaceBuilderMapObject::DefenceModeAuraRadius() const {
    const bool heroHasHisOwn = LinkedHero && LinkedHero->IsPropertyOverwritten(AuraRadiusKey);
    return heroHasHisOwn ? LinkedHero->GetBuffedProperty(AuraRadiusKey) : GetPerkAuraValue(AuraRadiusKey);
}

// Squared, to be compared with squared distances without a root. When VodedAuraFixed is false, the
// perk's radius is used even if the hero has overwritten his own.
int32_t HeroplaceBuilderMapObject::GetAuraRadiusSqr() const {
    const int32_t radius =
        AIVersionHelper::VodedAuraFixed() ? DefenceModeAuraRadius() : GetPerkAuraValue(AuraRadiusKey);
    return radius * radius;
}

// Needs the place itself to be voded. The squared radius is worked out once and shared by the
// whole pass over the map, in which deleted objects are left alone.
void HeroplaceBuilderMapObject::SetupAuraForBuildings() {
    if (!AppGlobalState->BuilderOrVisit() || !IsVoded() || !BaseView()) return;
    const int32_t radiusSqr = GetAuraRadiusSqr();
    for (const auto& [id, object] : BaseView()->MapObjectsGeneral) {
        if (!object->Deleted()) UpdateAuraDmgIncreaseForObj(*object, radiusSqr);
    }
}

void HeroplaceBuilderMapObject::UpdateAuraDmgIncreaseForObj(MapObject& obj, int32_t auraRadiusSqr) {
    // Cleared before the checks, so an object that no longer qualifies loses its earlier bonus
    // when this runs again.
    obj.AuraDmgIncreaseApplied(0);
    const bool shoots = As<AttackerBattleMapObject>(&obj) || As<CCWithCannonBuilderMapObject>(&obj);
    if (!IsDefendState() || !shoots || obj.GetObjectType() == MapObjectType::Bomb || obj.IsVoded()) return;
    // The edge counts: with a radius of 5 the limit is 25, and a cell 3 by 4 away has exactly 25.
    const auto isNear = [&](Int2 cell) { return cell.GetDistanceSquared(Position()) <= auraRadiusSqr; };
    // One covered cell in reach is enough for the whole object to get the bonus.
    if (std::ranges::any_of(obj.GetObjectCoords(), isNear)) obj.AuraDmgIncreaseApplied(AuraDmgIncrease());
}

// The view

HeroplaceEffectViewController* HeroplaceBuilderMapObject::GetViewController() {
    // Searched on the model while the handle is empty, and kept once found.
    if (!m_viewController) m_viewController = ComponentOf<HeroplaceEffectViewController>(GameObject());
    return m_viewController.Get();
}

void HeroplaceBuilderMapObject::UpdateNameLevel(NameLevelBubble* nameLevelBubbleScript) {
    if (!nameLevelBubbleScript) return;
    const int32_t level = LinkedHero ? LinkedHero->GetHeroLevel() : 0;
    nameLevelBubbleScript->UpdateNameLevel(DisplayName(), level, level > 0, LinkedHero && LinkedHero->BoostTill() > 0);
}

// Empty for level 0 or no hero. Otherwise the text starts with a space so it can follow a name:
// level 5 goes into LevelFormat as "5", or as "#G5##" while the hero is boosted.
std::string HeroplaceBuilderMapObject::GetStringLevel() const {
    const int32_t level = LinkedHero ? LinkedHero->GetHeroLevel() : 0;
    if (level <= 0) return {};
    // Needs no check of the hero, since a level above 0 can only come from one.
    const std::string number = Format(LinkedHero->BoostTill() > 0 ? "#G{0}##" : "{0}", level);
    return " " + FormatOrAsIs(GlobalConstants::ShopStrings::LevelFormat, number);
}

// A skin counts only if its card names a heroplace_prefab; with no skin, or an empty name, the
// base class's choice is used.
std::string HeroplaceBuilderMapObject::FindPrefabCode(bool buildingProcessPrefab) const {
    const int32_t skin = LinkedHero ? LinkedHero->SkinCode : 0;
    const std::string code = skin > 0 ? TextIn(ConfigQueryHelper->GetConfigCardByCode(skin), "heroplace_prefab") : "";
    return code.empty() ? BuilderMapObject::FindPrefabCode(buildingProcessPrefab) : code;
}

void HeroplaceBuilderMapObject::AfterInstantiate() {
    BuilderMapObject::AfterInstantiate();
    // The cached controller belonged to the previous model, so it is dropped and looked up on the
    // new one at the next request.
    ResetViewController();
}

void HeroplaceBuilderMapObject::Clear() {
    // Switches the effect off before the base class clears the object, and uses just the cached
    // controller, without a search.
    if (m_viewController)
        m_viewController->SetupEffectType(HeroplaceEffectViewController::HeroplaceEffectStateEnum::DISABLE);
    BuilderMapObject::Clear();
}

std::string HeroplaceBuilderMapObject::GetInfoAction() const {
    return LinkedHero && !SkinsHelper::CardsClassIdsForHero(LinkedHero->ClassId()).empty() ? "skins" : "info";
}

// The range is in tenths of a cell and doubled into a diameter: 25 gives 50 tenths and thus 5
// cells. Whole division drops the rest, so 27 also gives 5. Below 40 tenths, as with 19 giving 38,
// the base class's diameter is used.
float HeroplaceBuilderMapObject::GetMaxDiameter() const {
    const int32_t tenths = 2 * GetBuffedProperty("DefenceAttackRange");
    const int32_t cells = tenths / 10;
    return tenths >= 40 ? static_cast<float>(cells) : BuilderMapObject::GetMaxDiameter();
}

} // namespace orvanta
