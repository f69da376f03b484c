#pragma once

#include "battle/perks/FriendlySplashPerk.h"

namespace orvanta {

// Sends every unit in its circle against one object, once.
class FocusPerk : public FriendlySplashPerk {
public:
    ~FocusPerk() override;
    void SetTarget(MapObject* focusTarget) { _focusTarget = focusTarget; }
    void Deploy(int64_t time) override;
    void AddDeployEntryToLog(int64_t time) override;
    void DealSplashDamage(int64_t time, MapObjectType favouriteTarget) override;
    void AfterInstantiate() override;

private:
    Handle<MapObject> _focusTarget;
    int64_t _focusTargetTill = 0;
    bool _dmgDone = false;
};

} // namespace orvanta
