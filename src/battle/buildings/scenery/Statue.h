/*
 * A statue whose short buff text stands where its name would be, and whose effects are switched
 * through a view controller. The buff code and value are read on each call and not stored, so they
 * switch from the tech lab to the world entry by themselves once the statue is no longer a
 * preview.
 */
#pragma once

#include "battle/buildings/BuilderMapObject.h"

namespace orvanta {

class StatueItemData;
class StatueViewController;

class Statue : public BuilderMapObject { // gives the base a buff, which it shows in place of its name
public:
    ~Statue() override;
    static std::string GetBuffText(int32_t buffCode, int32_t buffValue);
    static std::string GetShortBuffText(int32_t buffCode, int32_t buffValue);
    static Ref<StatueItemData> Describe(int32_t statueCode, int32_t buffCode, int32_t buffValue); // may be none
    Ref<StatueItemData> GetCurrentStatue() const;
    int32_t GetBuffCode() const;
    int32_t GetBuffValue() const;

    MapObjectType GetObjectType() const override { return MapObjectType::Statue; }
    void OnStateChanged() override;
    void UpdateNameLevel(NameLevelBubble* nameLevelBubbleScript) override;
    void AfterInstantiate() override;
    void OnLiftUpAsync(LiftUpType in_liftUpType) override;
    void OnLiftDownAsync() override;
    void Clear() override;
    void ResetViewController() override { m_viewController = {}; }
    int32_t BoostTill() const override;
    void OnBoostChanged() override;
    std::string GetStringLevel() const override { return {}; }

private:
    StatueViewController* TryInitViewController();
    void SetWorking(bool isWorking);

    // Filled on first use by TryInitViewController and emptied by ResetViewController, so go
    // through the former and not through this handle.
    Handle<StatueViewController> m_viewController;
};

} // namespace orvanta
