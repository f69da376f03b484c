/*
 * Declares a helper that stands between the signal bus and the analytics. Its handlers take what
 * happens in a battle, from the ready deploy tool to the player quitting, and the reporting
 * methods take a kind of event plus optional details. The listening switch, the battle number and
 * the two clock readings are kept between events, so one object has to live through several
 * battles.
 */
#pragma once

#include <cstdint>
#include <string>

namespace orvanta {

class AnalyticsEvents;
class AppGlobalState;
class AppViews;
class LibModel;
class LibProcessor;
class OnDeployGuiItemClickedSignal;
class OnDeployUnitSignal;
class SignalBus;
// The fixed underlying type lets the enum be passed by value here without its list of values.
enum class AnalyticsEventFirstBattlesStatsBattleEventType : int32_t;

// Reports how a new player gets through his first battles, and stops listening for good when he has had them.
class BattleStatsHelper {
public:
    // Stores references and subscribes to nothing: listening is a separate step, and all six
    // objects must outlive the helper.
    BattleStatsHelper(AppGlobalState& appGlobalState, AppViews& appViews, LibModel& libModel,
                      LibProcessor& libProcessor, AnalyticsEvents& analyticsEvents, SignalBus& signalBus)
        : _appGlobalState(appGlobalState)
        , _appViews(appViews)
        , _libModel(libModel)
        , _libProcessor(libProcessor)
        , _analyticsEvents(analyticsEvents)
        , _signalBus(signalBus) {}

    void Initialize(); // Only the first call counts.
    void Dispose() { Listen(false); }

private:
    using Kind = AnalyticsEventFirstBattlesStatsBattleEventType;
    // A field that an event does not fill keeps -1, or an empty text for DeployType.
    struct Details {
        int32_t ClassId = -1, CellId = -1, FailedReason = -1, NewUnitSelection = -1;
        std::string DeployType;
    };
    static constexpr float MinDragZoomEventStatsInterval = 3; // seconds

    void Listen(bool listen);
    int32_t GetBattleCounter() const;
    void SetNextBattleCounter();
    bool CheckStatsAvailable();
    bool CheckNotSendStatsAnymore();
    std::string GetBattleType() const;
    int32_t GetDeployedUnitsCount() const;
    int32_t GetBattleResult() const;
    int32_t GetBattleDamageDone() const;
    int64_t GetEventTime() const; // whole seconds since the screen was ready
    Details GetSelectedData() const;
    void Send(Kind kind, const Details& details) const;
    void Report(Kind kind) const;
    void ReportLast(Kind kind);

    void OnDeployToolIsReady();
    void OnBattleStarted();
    void OnBattleEnded();
    void OnItemClicked(const OnDeployGuiItemClickedSignal& signal);
    void OnDeployUnit(const OnDeployUnitSignal& signal);
    void OnDrag(bool isDragging);
    void OnZoom(bool isZooming);
    void OnPause(bool isPaused);
    void OnQuit();

    AppGlobalState& _appGlobalState;
    AppViews& _appViews;
    LibModel& _libModel;
    LibProcessor& _libProcessor;
    AnalyticsEvents& _analyticsEvents;
    SignalBus& _signalBus;
    bool _initialized = false, _isListening = false, _sendStats = false;
    int32_t _battleNumber = 0;
    // Held as double because a float counts large numbers of seconds too coarsely for short
    // intervals.
    double _battleStartTime = 0, _lastZoomStatsTime = 0; // real seconds
    std::string _battleType;
};

} // namespace orvanta
