#pragma once

#include "battle/combat/AttackerBattleMapObject.h"

namespace orvanta {

// A bomb lies hidden until a unit steps near it, and ends with its explosion. At home it then waits to be armed again.
class BombBattleMapObject : public AttackerBattleMapObject {
public:
    static constexpr std::string_view BROKEN_SUFFIX = "broken";

    ~BombBattleMapObject() override;
    MapObjectType GetObjectType() const override { return MapObjectType::Bomb; }
    Names IgnoreClasses() const { return GetListProperty("ignore_classes"); }
    const Names& TriggerIgnoreClasses() const;
    bool TargetNotIgnored(const MapObject& unit) const { return !ListsClass(TriggerIgnoreClasses(), unit.ClassId()); }
    bool TargetNotIgnored(int32_t classId) const { return !ListsClass(IgnoreClasses(), classId); }

    bool TryTrigger(MapObject& unit, Vector2 position, int64_t time);
    void Attack(int64_t time) override;
    void DealDamage(int64_t time, MapObjectType favouriteTarget) override;
    void DealSplashDamage(int64_t time, MapObjectType favouriteTarget) override;
    bool CheckIfSplashDoesntReachCoord(int32_t x, int32_t y) const override { return IsOutsideWiderSplash(x, y, 1); }

    bool CanContainBacklayer() const override { return false; }
    std::string FindPrefabCode(bool buildingProcessPrefab) const override;
    void SetObjStateBasedOnState() override;
    void UpdateHintBubble() override;
    Vector3 GetUpgradeBubblePosition() const override;
    void RegisterFreeze(bool fade) override;
    void ReleaseGameObject(bool immediate, bool forceDelete = false) override;
    void SetRadiusToGroundEffect(Handle<SceneObject> in_effect) override;
    void Reveal() override;
    void Hide() override;
    void EnableCurrentStateEffects() override;
    bool ActiveOnStart = true; // A bomb that waits for the fall of its building is not.

private:
    struct DamageInfo {
        Ref<BattleMapObject> Target;
        int32_t Dmg = 0, HousingSpace = 0, SortID = 0;
    };

    std::vector<DamageInfo> CollectVictims(MapObjectType favouriteTarget, bool limited);
    static void KeepSmallest(std::vector<DamageInfo>& victims, int32_t housingSpace);

    int32_t _totalTargets = 0;
    bool _objectEnabled = true; // the model is drawn
    mutable std::optional<Names> _triggerIgnoreClasses;
};

} // namespace orvanta
