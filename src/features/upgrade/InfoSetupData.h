#pragma once

#include "battle/objects/MapObject.h"
#include "engine/base/tasks/Task.h"
#include "features/upgrade/Info.h"

namespace orvanta {

class InfoItemData;

struct SetupParameters { // what one filling of a card works on
    bool Info = true;    // else the card of an upgrade
    InfoItemData* ZergInfoItem = nullptr;
    Ref<Dictionary> CurrentObjectData, NextLevelItemConfig, MaxLevelItemConfig;
    Ref<MapObject> SelectedObject;
    bool AllowToRememberCounterValues = false; // later fillings show in orange what differs from this one
    bool OurWorld = false, CcCannon = false, NextCcWithCannonInUpgrade = false, UnderDroneBayBuff = false;
    int32_t HpDronBay = 0, AuraDmgIncreaseBuff = 0, SpaceportCurrentUnits = 0, SpaceportUnitsLimit = 0;
    std::string RarityValue;
    Callback<void(bool)> SquadHQIsFullCallback;
};

// What an info card is about, and how its owner shows the model. Copied whole.
struct InfoSetupData {
    bool Info = false; // else the card of an upgrade
    bool IsUnit = false;
    InfoItemData* ZergInfoItem = nullptr;
    Ref<orvanta::Info> Setup;
    bool IsNotOurWorld = false;
    Ref<Dictionary> ConfigCurrentLevel, ConfigNextLevel, ConfigMaxLevel;
    Ref<MapObject> SelectedObject;
    bool IgnoreHeroSkinSetup = false;
    std::optional<int32_t> SkinClassId; // a skin to show in place of the hero's own
    bool UnitIsInUpgradingState = false;
    int32_t CodeForProfileModel = 0;
    Callback<void(bool)> SetRendererActiveCallback;
    Callback<void(int32_t)> SetupIconCallback; // the icon of a class, in place of a model
    Callback<Task<>(std::string, Callback<void(bool)>)> SetModelToRendererByPathForModelCallback;
    Callback<Task<>(std::string, const InfoSetupData&)> SetModelToRendererCallback;
    Callback<void(MapObject*, orvanta::Info*)> SetupModelDelegateCallback;
    CancellationSource CancellationTokenSource;
    bool AllowToRememberCounterValues = false, CcCannon = false, NextCcWithCannonInUpgrade = false,
         UnderDroneBayBuff = false;
    int32_t HpDronBay = 0, AuraDmgIncreaseBuff = 0, SpaceportCurrentUnits = 0, SpaceportUnitsLimit = 0;
    Callback<void(bool)> SquadHQIsFullCallback;

    bool IsValidForRendererSetup() const;
    SetupParameters GetSetupParameters() const;
    bool IsOurWorld() const { return !IsNotOurWorld; }
    Ref<Dictionary> GetConfig() const { // the level that the card shows
        return Info && !UnitIsInUpgradingState ? ConfigCurrentLevel : ConfigNextLevel;
    }
};

} // namespace orvanta
