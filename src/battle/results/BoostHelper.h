#pragma once

#include "model/world/Label.h"

namespace orvanta {

class LuaHelper;
class SyncQueue;

struct BoostData { // the boost button of a building
    Label MainActionButtonText, TimerText;
    bool ActionButtonIsDisabled = false, ActionButtonIsVisible = false;
    std::string Resource;    // the name of its type
    int32_t BoostPeriod = 0; // seconds
};
BOOST_DESCRIBE_STRUCT(BoostData, (),
                      (MainActionButtonText, TimerText, ActionButtonIsDisabled, ActionButtonIsVisible, Resource,
                       BoostPeriod))

class BoostHelper {
public:
    BoostHelper(Lazy<LuaHelper>& luaHelper, SyncQueue& syncQueue) : _luaHelper(luaHelper), _syncQueue(syncQueue) {}
    BoostData GetBoostData(int32_t objectId) const; // The button is hidden when the scripts have no answer.

private:
    Lazy<LuaHelper>& _luaHelper;
    SyncQueue& _syncQueue;
};

} // namespace orvanta
