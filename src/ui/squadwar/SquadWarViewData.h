#pragma once

#include "model/world/PassRewardData.h"
#include "sync/records/SquadInfo.h"

namespace orvanta {

struct ResourcesSW2VisitData { // what an enemy's base in a squad war can yield
    int32_t Minerals = 0, Uranium = 0, GoldOre = 0;
    int32_t ChanceToGetCrystals = 0, ChanceToGetCrystalsBuff = 0, ChanceToGetChest = 0;
};

struct FormSquadWarResultMVVMVDataModel {
    ButtleResult Result = ButtleResult::Draw;
    std::string MySquadName, EnemySquadName;
    int32_t MySquadLevel = 0, EnemySquadLevel = 0;
    Ref<Badge> MySquadBadge, EnemySquadBadge;
    int32_t MySquadMembersCount = 0, EnemySquadMembersCount = 0;
    float MySquadDamagePercent = 0, EnemySquadDamagePercent = 0; // the health that is left
    float MySquadDamage = 0, EnemySquadDamage = 0, MySquadHP = 0, EnemySquadHP = 0;
    int32_t MySquadStarsCount = 0, EnemySquadStarsCount = 0;
    int32_t MySquadStarsExperienceCount = 0, EnemySquadStarsExperienceCount = 0;
    int32_t MySquadStarsBonusCount = 0, EnemySquadStarsBonusCount = 0; // The winner gets this experience on top.
    std::vector<Ref<PassRewardDataItem>> WarResultLoot;
};

} // namespace orvanta
