#pragma once

#include "battle/buildings/BuilderMapObject.h"

namespace orvanta {

// Holds the units that the squad has donated, and asks for more.
class SquadBuilderMapObject : public BuilderMapObject {
public:
    ~SquadBuilderMapObject() override;
    // Tells each request once.
    Event<> RequestExpiredCallback;

    static bool AtLeastSquadLevelOneBuilt();
    static int32_t SquadDonateLimit();
    static int32_t SquadDonateLimitSquadwar();
    static int32_t GetCurrentSquadHousingSpace(bool squadWar);
    static int32_t SquadCurrentArmyHousingSpace() { return GetCurrentSquadHousingSpace(/*squadWar=*/false); }
    static int32_t SquadCurrentArmyHousingSpaceSquadwar() { return GetCurrentSquadHousingSpace(/*squadWar=*/true); }
    // Gives the second of the server at which the request runs out.
    static int32_t LastDonateRequest();
    static void RefreshBadge(SceneObject* squadObject);

    bool Full() const { return SquadCurrentArmyHousingSpace() >= SquadDonateLimit(); }
    bool HasUnitsInside() const { return SquadCurrentArmyHousingSpace() > 0; }
    bool HasUnitsInsideSquadWar() const { return SquadCurrentArmyHousingSpaceSquadwar() > 0; }
    bool RunningAsCannon() const { return !HasUnitsInside(); }
    bool RunningAsCannonSquadWar() const { return !HasUnitsInsideSquadWar(); }
    // Gives the first level that shoots.
    int32_t GetSquadCannonBecomeAvailable() const;

    // Gives the seconds that are left, and less than 0 when the request has run out.
    int32_t GetLastRequestTime() const;
    // Gives the part of the time that is left, from 0 to 1.
    float RequestTimePercent() const;
    bool HasActiveRequestAndNormalState() const;
    bool HasActiveRequestAndNormalStateAndSameSquad() const;
    // Returns a text for the player.
    std::string SendDonateRequest(std::string_view message, bool squadWar);
    void RaiseRequestExpired();

    void AfterInstantiate() override;
    void UpdateHintBubble() override;
    bool IsSquadCannon() const override;
    void Clear() override;
    Names GetAvailableActions() override;

private:
    void SquadInfoChangedHandler() { RefreshBadge(GameObject()); }

    int32_t _requestExpiredCalled = -1;
};

} // namespace orvanta
