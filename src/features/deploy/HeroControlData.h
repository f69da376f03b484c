/*
 * Holds the state of one hero in battle and answers whether he has a control or perk at all, and
 * whether one is still left to use.
 */
#pragma once

#include "features/deploy/DeployItemData.h"

namespace orvanta {

struct HeroControlData { // what a hero of the battle can still do
    enum class ItemType : int32_t { TargetControl = 0, PerkDeployControl = 1 };

    ItemType WidgetType = ItemType::TargetControl;
    int32_t HeroClassId = 0, HeroPerkClassId = 0, UseControlCount = 0, UseLeftCount = 0, ObjectId = 0;
    bool IsDeployed = false, HeroPerkUsed = false, IsDead = false;
    float HeroHPLeft = 0;
    DeployWidgetState State = DeployWidgetState::Normal;

    // Ignores what is used up: with UseControlCount 2, UseLeftCount 0 and no perk this is true,
    // while the next method gives false.
    bool HeroHasAbilityToControlTargetOrPerk() const { return UseControlCount > 0 || HeroPerkClassId > 0; }
    bool HeroCanControlTargetOrHasPerkToDeploy() const {
        return (UseControlCount > 0 && UseLeftCount > 0) || (HeroPerkClassId > 0 && !HeroPerkUsed);
    }
};

} // namespace orvanta
