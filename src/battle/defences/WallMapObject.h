#pragma once

#include "battle/combat/BattleMapObject.h"
#include "battle/defences/WallVisualConst.h"

namespace orvanta {

class WallProperties;

// One segment of a wall is drawn as part of a merged mesh while it rests on the ground. It sinks for units that pass.
class WallMapObject : public BattleMapObject {
public:
    static constexpr float WAITING_INTERVAL = 3; // seconds for which it stays down

    ~WallMapObject() override;
    MapObjectType GetObjectType() const override { return MapObjectType::Wall; }
    std::string FindPrefabCode(bool /*buildingProcessPrefab*/) const override { return std::to_string(Code()); }
    bool ReleaseEvenBeforeFinishLastAction() const override { return true; }
    bool IgnoreHighlight() const override { return true; }
    Vector3 GetUpgradeBubblePosition() const override { return GetFixedPosition() + Vector3{0, 1.8f, 0}; }

    WallProperties* WallVc() const;
    uint8_t ElementsVisibility() const { return _elementsVisibility; }
    void ApplyElementsVisibility(uint8_t in_elementsVisibility);
    void ApplyElementsVisibility(bool tower_enable, bool wall_X_enable, bool wall_Z_enable, bool long_wall_X_enable,
                                 bool long_wall_Z_enable);
    void SwapWallRowElementsDirection();
    void UpdateWallRegistration(bool in_wallPrefubIsChange);
    void SetRootObjActive(bool in_isActive);
    void ResetWallGameObject(bool enableObjectTransform);
    void ReleaseGameObject(bool immediate, bool forceDelete = false) override;
    static Task<> ReloadAllWallsPrefabs();

    void ClearPathForUnit();
    void UnitWentAway();
    void MoveY() override;
    void MoveTransformsBack();

private:
    uint8_t _elementsVisibility = 0;
    int32_t _unitMovingCounter = 0;
    float _timeWaitingStarted = 0;
    Vector3 _lastDestination;
};

} // namespace orvanta
