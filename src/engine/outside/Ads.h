/*
 * Interfaces to an advertising service and to a watcher of ad quality. Showing a video returns
 * nothing: what becomes of it arrives through the events of AdMediation, so handlers should be
 * added before the first show. AdQuality instead takes its two callbacks with the call that starts
 * it.
 */
#pragma once

#include "engine/base/Callback.h"
#include "engine/base/Event.h"

namespace orvanta {

struct AdInfo {
    std::string InstanceName, Text; // Text goes to the log
};

class AdMediation {
public:
    virtual ~AdMediation() = default;
    Event<AdInfo> Opened, Closed, Available;
    Event<> Unavailable;
    Event<std::string, AdInfo> ShowFailed;        // error text
    Event<std::string, AdInfo> Rewarded, Clicked; // placement

    virtual void Start(std::string_view key) = 0;
    virtual void SetAdaptersDebug(bool debug) = 0;
    virtual void SetUserId(std::string_view id) = 0;
    virtual void OnApplicationPause(bool paused) = 0;
    virtual void ShowRewardedVideo() = 0;
};

struct AdQualityOptions {
    // Left empty, it says that no user is known, which differs from an empty id.
    std::optional<std::string> UserId;
    int32_t LogLevel = 0;
    bool TestMode = false;
};

class AdQuality {
public:
    virtual ~AdQuality() = default;
    virtual void Start(std::string_view key, AdQualityOptions options, Callback<void()> started,
                       Callback<void(int32_t, std::string_view)> failed) = 0; // code, text
};

} // namespace orvanta
