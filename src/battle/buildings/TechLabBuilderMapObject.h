/*
 * Reads the lab's statue and buff from the world, passes its state on to the view, and caches
 * whether a statue can be made.
 */
#pragma once

#include "battle/buildings/BuilderMapObject.h"

namespace orvanta {

class StatueItemData;
enum class StatueType : int32_t;

class TechLabBuilderMapObject : public BuilderMapObject { // makes statues, and holds each until it is deployed
public:
    ~TechLabBuilderMapObject() override;
    static int32_t GetStatuesCount();
    int32_t GetMaxStatues() const { return ItemInt("MaxStatues"); }
    int32_t GetBuffCode() const;
    int32_t GetBuffValue() const;
    Ref<StatueItemData> GetCurrentStatue() const; // none while it holds none
    void UpdateControllerState();
    void SetTechLabControllerState(StatueType type);
    bool CanBuildStatue();
    // Only marks the answer as stale; the scan itself waits for the next CanBuildStatue.
    void ResetCanBuildValue() { _canBuildDirty = true; }

    void GameObjectChanged() override;
    void OnStateChanged() override;
    void DisableCurrentStateEffects() override;
    void EnableCurrentStateEffects() override;
    void UpdateHintBubble() override;

private:
    // _canBuildValue counts only while _canBuildDirty is false. Starting dirty makes the first
    // call compute it.
    bool _canBuildDirty = true, _canBuildValue = false;
};

} // namespace orvanta
