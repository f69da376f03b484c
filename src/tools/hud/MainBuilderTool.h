#pragma once

#include "core/values/Int2.h"
#include "tools/chain/INotification.h"
#include "tools/chain/ToolBase.h"

namespace orvanta {

class MapObject;

class MainBuilderTool : public ToolBase { // the home base's root tool
public:
    inline static std::vector<Ref<INotification>> Notifications; // until a tool can show them
    bool Initialized() const;
    void OpenSettings();
    void AddSelectedTool(MapObject& selectedObject, bool isMoving, Int2 hitPos);
    void MoveCameraToShip();
    void MoveCameraToMilitaryBase();
    void IncrementShopCounter();
    void DecrementShopCounter();
    void IncrementUnlockerCounter();
    void DecrementUnlockerCounter();
    void SubscribeToBubbleHitRaycast(MapObject& obj);
    void SubscribeToHitEvent(MapObject& obj);
    void UnsubscribeToBubbleHitRaycast(MapObject& obj);
    void UnsubscribeToHitEvent(MapObject& obj);
    void UpdateInboxCounter();
    void UpdateBattleButton();
    void UpdateSquadButton();
    void UpdateNewEventsOnGlobalMapCounter();
    void UpdateInboxTutorialsNotification();
    void RefreshSocialAchievements();
    void ShowGPConnectionForm();
};

} // namespace orvanta
