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
    bool IsAtHome() const;                         // the player looks at his own base
    bool IsBusy() const;                           // it is being built, or it works
    bool MayHintAt(const Transform* anchor) const; // at home, and not while it is selected
    void ShowResearchHint(bool wanted, Transform* follow);
    void ShowIconOfWork(int32_t unitClass); // on the progress bubble; -1 leaves the icon as it is
    void StopSelectHighlight() const;
    int32_t OwnOrOpponentValue(std::string_view key) const; // as WorldValue, but of the opponent in a battle
    static Int2 Walkable(Int2 cell, bool setWithinWalkableBorders);

    // For what adds units to a factory or to the ship
    std::optional<Names> CanBuildClasses(bool isUpgrading) const; // while upgrading, those of the level before
    std::string FirstErrorOfUpgrade() const;                      // the code; "" when the rules allow it
    bool NewLevelIsApplied() const;
    std::string CodeOfAppliedLevel() const;

    // For what refills a resource of the player piece by piece; `At()` is the end of the piece in progress.
    int32_t BoostedRechargeTime() const;
    int32_t SecondsUntilRecharged(int32_t boostAmp) const;
    std::string RechargeText(int32_t held) const;
    void ShowRecharging(std::string_view iconType, int32_t secondsLeft); // on the progress bubble
};

} // namespace orvanta
