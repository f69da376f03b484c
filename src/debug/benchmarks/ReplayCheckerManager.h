#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class App;
class SyncData;

class ReplayCheckerManager { // runs recorded battles again and compares how they end
public:
    void BindApp(App& app);
    void Start(); // nothing outside the replay checker
    void StartReplayChecker(const Ref<SyncData>& response);
};

} // namespace orvanta
