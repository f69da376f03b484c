#pragma once

#include "battle/buildings/BuilderMapObject.h"

namespace orvanta {

enum class ESpecialEventState : int32_t;

class ChristmasTree : public BuilderMapObject { // its hint tells of a gift, or counts down the special event
public:
    static constexpr float DefaultYOffset = 5.4f, LevelYOffset = 0.45f;
    ~ChristmasTree() override;
    Vector3 GetBubbleOffsetByObjLevel() const { return {0, GetLevel() * LevelYOffset + DefaultYOffset, 0}; }
    void ResetCachedEventState() { _shown.reset(); }
    bool CanUpgrade() const { return false; }

    MapObjectType GetObjectType() const override { return MapObjectType::Unknown; }
    void GameObjectChanged() override;
    void OnSelectedChanged() override;
    Vector3 BubbleOffset() const override { return GetBubbleOffsetByObjLevel(); }
    void UpdateHintBubble() override;
    Vector3 GetTutorialPosition() const override;
    Vector3 GetUpgradeBubblePosition() const override;

private:
    bool HasGift() const;

    std::optional<std::pair<ESpecialEventState, bool>> _shown; // the hint was filled for it, with a gift or without
};

} // namespace orvanta
