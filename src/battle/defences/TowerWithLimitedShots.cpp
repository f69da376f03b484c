/*
 * Limits an attacking tower to the shots stored with it on the map. The stored count is read, not
 * written, here: what is left in a battle is that count minus AttacksCounter. An attack reaches
 * the base class only while shots remain, and CheckAttacks then refreshes the fill level and
 * freezes a tower that has run out.
 */
#include "battle/defences/TowerWithLimitedShots.h"

#include "app/root/AppGlobalState.h"
#include "battle/ai/BuildingStates.h"
#include "config/Names.h"
#include "engine/base/ClassInfo.h"
#include "model/world/LibModel.h"

namespace orvanta {

static const Registered<TowerWithLimitedShots> registered;

TowerWithLimitedShots::~TowerWithLimitedShots() = default;

int32_t TowerWithLimitedShots::Setting(std::string_view key) const {
    const IntKey id(ObjectId());
    return IsBattleOrReplay() ? LibModel->GetFromOpponentWorldNoDry(WorldSections::Map, id, key)
                              : LibModel->Get(WorldSections::Map, id, key);
}

void TowerWithLimitedShots::ResetCachedProperties() {
    AttackerBattleMapObject::ResetCachedProperties();
    _maxAttacks = -1; // An upgrade may bring room for more.
}

void TowerWithLimitedShots::Attack(int64_t time) {
    DelayAttackBegin();
    if (AmmunitionForAttacksIsAvailable()) AttackerBattleMapObject::Attack(time);
    CheckAttacks();
}

void TowerWithLimitedShots::CheckAttacks() {
    UpdateFillLevel(/*smooth=*/true);
    AfterAttackCheck();
    // A victim's explosion may have brought the tower down, and it must not rise from its ruins.
    if (!IsDestroyed() && !AmmunitionForAttacksIsAvailable()) SetState(New<FreezeState>(*this));
}

float TowerWithLimitedShots::GetFillLevel() const {
    if (ObjStateIs<DeactivatedState>() || MaxAttacks() == 0) return 0;
    // With 10 shots stored, room for 20 and 4 attacks made, the level is (10 - 4) / 20 = 0.3. The
    // test above also keeps a maximum of 0 out of the division.
    return static_cast<float>(AttacksLeftInBattle()) / static_cast<float>(MaxAttacks());
}

void TowerWithLimitedShots::UpdateHintBubble() {
    const bool wanted = IsAtHome() && GameObject() && !Selected() && !ObjStateIs<BuildingProcessState>() && !Full() &&
                        LibModel->TutorialCompleted();
    if (!wanted) return ReturnHintBubbleToPool();
    ShowHint(nullptr, "Reload", "recharge");
}

} // namespace orvanta
