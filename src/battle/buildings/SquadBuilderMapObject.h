#pragma once

#include "battle/buildings/BuilderMapObject.h"

namespace orvanta {

// Holds the units that the squad has donated, and asks for more.
class SquadBuilderMapObject : public BuilderMapObject {
public:
    ~SquadBuilderMapObject() override;
    Event<> RequestExpiredCallback; // once for each request

    static bool AtLeastSquadLevelOneBuilt();
    static int32_t SquadDonateLimit();
    static int32_t SquadDonateLimitSquadwar();
    static int32_t GetCurrentSquadHousingSpace(bool squadWar);
    static int32_t SquadCurrentArmyHousingSpace() { return GetCurrentSquadHousingSpace(/*squadWar=*/false); }
    static int32_t SquadCurrentArmyHousingSpaceSquadwar() { return GetCurrentSquadHousingSpace(/*squadWar=*/true); }
    static int32_t LastDonateRequest(); // the server second at which it runs out
    static void RefreshBadge(SceneObject* squadObject);

    bool Full() const { return SquadCurrentArmyHousingSpace() >= SquadDonateLimit(); }
    static bool FullSquadWar(); // his war base has the room that it had when the war was prepared
    bool HasUnitsInside() const { return SquadCurrentArmyHousingSpace() > 0; }
    bool HasUnitsInsideSquadWar() const { return SquadCurrentArmyHousingSpaceSquadwar() > 0; }
    bool RunningAsCannon() const { return !HasUnitsInside(); }
    bool RunningAsCannonSquadWar() const { return !HasUnitsInsideSquadWar(); }
    int32_t GetSquadCannonBecomeAvailable() const; // the first level that shoots

    int32_t GetLastRequestTime() const; // seconds left; below 0 when it has run out
    float RequestTimePercent() const;   // the part that is left, 0 to 1
    bool HasActiveRequestAndNormalState() const;
    bool HasActiveRequestAndNormalStateAndSameSquad() const;
    std::string SendDonateRequest(std::string_view message, bool squadWar); // gives a text for the player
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
