#pragma once

#include "battle/objects/MapObject.h"

namespace orvanta {

// A building of the player's base or of a visited one. Those without behaviour of their own are of this very class.
class BuilderMapObject : public MapObject {
public:
    ~BuilderMapObject() override;
    MapObjectType GetObjectType() const override { return MapObjectType::OtherBuilding; }
    void DisableCurrentStateEffects() override;
    void EnableCurrentStateEffects() override;

protected:
    // The player looks at his own base.
    bool IsAtHome() const;
    // The building is being built, or it works.
    bool IsBusy() const;
    // Hints show at home, and not while the building is selected.
    bool MayHintAt(const Transform* anchor) const;
    void ShowResearchHint(bool wanted, Transform* follow);
    // Shows the icon on the progress bubble; -1 leaves it as it is.
    void ShowIconOfWork(int32_t unitClass);
    void StopSelectHighlight() const;
    // Reads as WorldValue, but from the opponent's world in a battle.
    int32_t OwnOrOpponentValue(std::string_view key) const;
    static Int2 Walkable(Int2 cell, bool setWithinWalkableBorders);

    // For what adds units to a factory or to the ship
    // While the building is upgraded, these are the classes of the level before.
    std::optional<Names> CanBuildClasses(bool isUpgrading) const;
    // The code is empty when the rules allow the upgrade.
    std::string FirstErrorOfUpgrade() const;
    bool NewLevelIsApplied() const;
    std::string CodeOfAppliedLevel() const;

    // For what refills a resource of the player piece by piece; `At` is the end of the piece in progress.
    int32_t BoostedRechargeTime() const;
    int32_t SecondsUntilRecharged(int32_t boostAmp) const;
    std::string RechargeText(int32_t held) const;
    // Shows it on the progress bubble.
    void ShowRecharging(std::string_view iconType, int32_t secondsLeft);
};

} // namespace orvanta
