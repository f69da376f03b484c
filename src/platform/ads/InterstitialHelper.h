#pragma once

#include "engine/base/tasks/Task.h"

namespace orvanta {

class AnalyticsHelpers;
class AppViews;
class LibModel;
class ToolBase;
class Tools;
class ZoIdWebGLLib;
template <class T> class LoggerOf;

// One portal shows adverts between screens: when the player comes back to his base, and not too often.
class InterstitialHelper {
public:
    InterstitialHelper(ZoIdWebGLLib& zoIdWebGLLib, Tools& tools, AnalyticsHelpers& analyticsHelpers, AppViews& appViews,
                       LibModel& libModel, LoggerOf<InterstitialHelper>& logger);
    ~InterstitialHelper();
    Task<> Initialize();
    Task<> ShowInterstitialIfReady();

private:
    void OnTopToolChanged(ToolBase* tool);
    bool IsAtHome() const;

    ZoIdWebGLLib& _zoIdWebGLLib;
    Tools& _tools;
    AnalyticsHelpers& _analyticsHelpers;
    AppViews& _appViews;
    LibModel& _libModel;
    LoggerOf<InterstitialHelper>& _logger;
    float _lastInterstitialCheckTime = 0; // of the game's time
    bool _listens = false;
};

} // namespace orvanta
