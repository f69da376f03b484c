/*
 * Finds, for a hero's place in battle, which hero stands there, which skin he wears and whether he
 * defends. The answers come from the opponent's world: the map record under this object's id names
 * the hero, and the hero's record names the skin. The skin then decides the prefab. State changes
 * and clearing reach the effect view first and the base class after it.
 */
#include "battle/heroes/HeroplaceBattleMapObject.h"

#include "battle/ai/GameObjectState.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "core/collections/DictionaryUtils.h"
#include "engine/base/ClassInfo.h"
#include "features/army/HeroplaceHelperMapObject.h"
#include "model/world/LibModel.h"
#include "visuals/buildings/HeroplaceEffectViewController.h"

namespace orvanta {

static const Registered<HeroplaceBattleMapObject> registered;

HeroplaceBattleMapObject::~HeroplaceBattleMapObject() = default;

bool HeroplaceBattleMapObject::IsDefendState() const {
    // Both must hold: a normal real state and a zero dont_defend in the opponent's map record.
    return RealStateIsNormal() &&
           LibModel->GetFromOpponentWorldNoDry(WorldSections::Map, IntKey(ObjectId()), "dont_defend") == 0;
}

int32_t HeroplaceBattleMapObject::OfItsHero(std::string_view key) const {
    const int32_t heroId = LibModel->GetFromOpponentWorldNoDry(WorldSections::Map, IntKey(ObjectId()), "hero_id");
    return LibModel->GetFromOpponentWorldNoDry(WorldSections::Heroes, IntKey(heroId), key);
}

// An own SkinCode wins over the world. The hero's "skin" is the id of a card, so the Cards section
// turns it into a code; an id below 1 gives 0.
int32_t HeroplaceBattleMapObject::GetHeroSkinCode() const {
    if (SkinCode != 0) return SkinCode;
    const int32_t skin = OfItsHero("skin");
    return skin >= 1 ? LibModel->GetFromOpponentWorldNoDry(WorldSections::Cards, IntKey(skin), "code") : 0;
}

std::string HeroplaceBattleMapObject::GetSkinHeroplacePrefab() const {
    const int32_t skin = GetHeroSkinCode();
    return skin > 0 ? DictionaryUtils::GetStringOrDefault(ConfigQueryHelper->GetConfigCardByCode(skin),
                                                          "heroplace_prefab_battle", "")
                    : "";
}

// An empty skin prefab falls back to the base class's choice.
std::string HeroplaceBattleMapObject::FindPrefabCode(bool buildingProcessPrefab) const {
    const std::string own = GetSkinHeroplacePrefab();
    return !own.empty() ? own : AttackerBattleMapObject::FindPrefabCode(buildingProcessPrefab);
}

HeroplaceEffectViewController* HeroplaceBattleMapObject::GetViewController() {
    return ViewPart<HeroplaceEffectViewController>();
}

void HeroplaceBattleMapObject::OnStateChanged() {
    HeroplaceHelperMapObject::SetVisualEffect(*this, GetObjStateBasedOnState(/*realState=*/true).get());
    AttackerBattleMapObject::OnStateChanged();
}

void HeroplaceBattleMapObject::Clear() {
    if (HeroplaceEffectViewController* view = GetViewController())
        view->SetupEffectType(HeroplaceEffectViewController::HeroplaceEffectStateEnum::DISABLE);
    AttackerBattleMapObject::Clear();
}

} // namespace orvanta
