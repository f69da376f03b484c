/*
 * Turns events of the application's life into Stat records and hands them to StatSenderTransport,
 * which decides how they leave. SendOne and SendMany are the way there for every stat built here,
 * and small helpers such as SendActivity and SendKeyboard fill in the parts their callers share.
 * PlayerPrefsManager keeps what must outlast a run: the time of installation and the list of
 * maintenance times. TrackLaunchStart has to run before FirstLaunch can answer true. Install, app
 * open and one kind of maintenance report also go to analytics directly, past the transport.
 */
#include "platform/statistics/StatSender.h"

#include "config/FirebaseWrapper.h"
#include "core/collections/DictionaryUtils.h"
#include "core/settings/PlatformHelper.h"
#include "core/values/DateTimeUtils.h"
#include "engine/base/Container.h"
#include "engine/base/tasks/Time.h"
#include "engine/base/text/Json.h"
#include "engine/draw/DrawSystem.h"
#include "engine/scene/SystemInfo.h"
#include "platform/AnalyticsEvents.h"
#include "platform/account/UIDHelper.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "platform/statistics/StatSenderTransport.h"
#include "render/quality/DeviceFeatures.h"
#include "ui/text/MobileKeyboard.h"

namespace orvanta {

using enum StatFlag;

StatSender::StatSender(PlayerPrefsManager& playerPrefsManager, LoggerOf<StatSender>& logger,
                       StatSenderTransport& statSenderTransport, AnalyticsEvents& analyticsEvents,
                       AppGlobalState& appGlobalState, AttributionService& attribution)
    : _playerPrefsManager(playerPrefsManager)
    , _logger(logger)
    , _statSenderTransport(statSenderTransport)
    , _analyticsEvents(analyticsEvents)
    , _appGlobalState(appGlobalState)
    , _attribution(attribution) {}

void StatSender::SendOne(const Stat& stat) {
    _statSenderTransport.SendOne(stat);
}

void StatSender::SendMany(const std::vector<Stat>& stats) {
    _statSenderTransport.SendMany(stats);
}

// The flag belongs to the transport's class and not to an object, so one value holds for all
// senders in the process.
bool StatSender::DisableStats() {
    return StatSenderTransport::DisableStats;
}

std::string StatSender::DeviceId() {
    return SystemInfo::DeviceModel() + "/" + DrawSystem::Facts().Name;
}

// The first launch

void StatSender::TrackLaunchStart() {
    // Both keys get this same text on a first launch, so the two times can't differ by a second.
    const std::string now = std::to_string(DateTimeUtils::GetCurrentUNIXTimestamp());
    // Asked before the next line writes the key. Otherwise the last branch could not tell that
    // something new needs saving.
    const bool isRateKnown = _playerPrefsManager.HasKey(PrefsKeyInstalledForRate);
    if (!isRateKnown) _playerPrefsManager.SetString(PrefsKeyInstalledForRate, now);
    // An empty value counts as no installation, just as a missing one does.
    if (_playerPrefsManager.GetString(PrefsKeyInstalled).empty()) {
        _playerPrefsManager.SetString(PrefsKeyInstalled, now);
        // Nothing sets it back: a second call in the same run takes the other branch and
        // FirstLaunch stays true.
        _firstLaunch = true;
        SendInstalledImmediately();
        // This one travels as a generic event, in another queue of the transport than the stats.
        _analyticsEvents.SendInstall("", "", "", SystemInfo::DeviceUniqueIdentifier()).Forget();
        _playerPrefsManager.Save();
    } else if (!isRateKnown) {
        _playerPrefsManager.Save();
    }
}

// Builds one list and sends it in one call, so all the HttpSync entries share a request. An Apple
// device with both ids gives four stats: install_device, install_idfa and install_odin go to the
// game server at once, while plain "install" waits for the hub and is told to the two outside
// services. An Android device gives no install_idfa.
void StatSender::SendInstalledImmediately() {
    const auto installed = [](std::string_view name, std::string id) {
        return Stat("user", "sessions", "installs", std::string(name), 1, std::move(id), {HttpSync});
    };
    std::vector<Stat> stats{installed("install_device", SystemInfo::DeviceUniqueIdentifier()),
                            Stat("install", "", "", "", 0, {}, {Appsflyer, Facebook})};
    // An id that is still empty now is left out, and TrackLaunchStart does not come back here once
    // the installation is stored.
    const std::string &idfa = UIDHelper::IDFA, &odin = UIDHelper::ODIN;
    const bool isApple = PlatformHelper::IPhonePlayer();
    // The ids themselves stay out of the log.
    if (isApple) {
        const auto known = [](const std::string& id) { return id.empty() ? "none" : "known"; };
        _logger.Write(LogLevel::Debug, nullptr, "Proceeding with IDFA: {0}; ODIN: {1}", known(idfa), known(odin));
        if (idfa.empty()) _logger.Write(LogLevel::Warning, "IDFA Disabled on device");
        if (odin.empty()) _logger.Write(LogLevel::Warning, "No ODIN for device");
    }
    if (isApple && !idfa.empty()) stats.push_back(installed("install_idfa", idfa));
    if ((isApple || PlatformHelper::IsAnyAndroid()) && !odin.empty()) stats.push_back(installed("install_odin", odin));
    SendMany(stats);
}

// Sessions and the keyboard

void StatSender::SendLogin() {
    SendOne({"user", "sessions", "game", "login", 1});
}

void StatSender::SendSessionInvalid() {
    SendOne({"user", "sessions", "game", "invalid", 1});
}

void StatSender::SendInBattle() {
    SendOne({"user", "sessions", "game", "in_battle", 1});
}

void StatSender::SendDiskFull() {
    SendOne({"system", "app", "storage", "full", 1});
}

void StatSender::SendKeyboard(std::string_view name) {
    // Elsewhere than on Android the data is an empty text.
    const std::string method = PlatformHelper::IsAnyAndroid() ? AndroidKeyboard::GetCurrentIME() : "";
    SendOne({"system", "app", "keyboard", std::string(name), 1, method, {HttpSync}});
}

void StatSender::SendCurrentIME() {
    SendKeyboard("current");
}

void StatSender::SendLoginInputStarted() {
    SendKeyboard("login_input_started");
}

void StatSender::SendLoginInputCompletedSuccessfuly() {
    SendKeyboard("login_input_completed_successfuly");
}

void StatSender::SendLoginInputHasNotBeenInputed() {
    SendKeyboard("login_input_has_not_been_inputed");
}

// To and from the background

void StatSender::SendActivity(std::string_view line, std::string_view name, int32_t value) {
    _logger.Write(LogLevel::Information, line);
    // The device profile goes along as data, and HttpSync sends it now instead of with the next
    // hub batch.
    SendMany({{"system", "app", "activity", std::string(name), value, PerfProfileForActivateStat(), {HttpSync}}});
}

void StatSender::SendAppActivateStarted() {
    SendActivity("App activation started", "activate_started", 1);
    FirebaseWrapper::AnalyticsLogEvent("app_open");
}

void StatSender::SendAppActivateSuccess() {
    // Thousandths with the rest cut off: 12.3456 becomes 12345.
    SendActivity("App activation success", "activate_success", static_cast<int32_t>(Time::Real() * 1000));
}

void StatSender::SendAppActivated() {
    SendActivity("App activated. ", "activated", 1);
}

void StatSender::SendAppDeactivated() {
    SendActivity("App deactivated", "deactivated", 1);
}

std::string StatSender::PerfProfileForActivateStat() {
    const auto profile = New<Dictionary>();
    for (const auto& [key, fact] : DeviceFeatures::GetSystemInfoWithAdditinalData()) profile->Set(key, fact);
    // The same id that the transport uses for its requests, so a profile can be matched to a
    // player, or to a device before there is a player id.
    profile->Set("game_uid", _statSenderTransport.GetStatsUid());
    return DictionaryUtils::ToZoJson(profile);
}

// Maintenance breaks: noted while the server is away, told when it is back

void StatSender::SendMaintenanceTimestamp(int32_t time) {
    // The value of the stat is the time itself and not a count as in most stats here.
    SendOne({"system", "app", "activity", "maintenance", time});
}

void StatSender::SendMaintenanceTime(int32_t time) {
    // Firebase hears of a time only on this path. The stored ones sent by SendMaintenanceStats
    // skip it.
    SendMaintenanceTimestamp(time);
    FirebaseWrapper::AnalyticsLogEvent("maintenance", {{"time", std::to_string(time)}});
}

static std::vector<int32_t> ReadTimes(const std::string& json) {
    std::vector<int32_t> times;
    // Text that can't be read ends in an exception, which the callers have to catch.
    ReadField(Json::Read(json), times);
    return times;
}

// Reads the whole list, appends the current time and writes it back: [5] becomes [5,7] at second
// 7. If the stored text is damaged, the exception comes before SetString, so the old text stays
// until SendMaintenanceStats removes it.
void StatSender::AddMaintenanceStats() {
    try {
        std::vector<int32_t> times;
        if (_playerPrefsManager.HasKey(MaintenanceStatsKey)) {
            times = ReadTimes(_playerPrefsManager.GetString(MaintenanceStatsKey));
        }
        times.push_back(DateTimeUtils::GetCurrentUNIXTimestamp());
        _playerPrefsManager.SetString(MaintenanceStatsKey, Json::Write(WriteField(times)));
    } catch (...) {
        _logger.Write(LogLevel::Warning,
                      "Error while trying to add maintenance stat: " + ErrorMessage(std::current_exception()));
    }
}

void StatSender::SendMaintenanceStats() {
    if (!_playerPrefsManager.HasKey(MaintenanceStatsKey)) return;
    try {
        // The list is read in full before the first time is sent, so damaged text sends nothing at
        // all.
        for (const int32_t time : ReadTimes(_playerPrefsManager.GetString(MaintenanceStatsKey)))
            SendMaintenanceTimestamp(time);
    } catch (const Error& error) { // It would fail again after every answer of the server.
        _logger.Write(LogLevel::Warning, "The stored maintenance times are dropped: " + error.Message());
    }
    // Reached after success and after a caught Error alike. Without it the same times would be
    // told again at the next call.
    _playerPrefsManager.DeleteKey(MaintenanceStatsKey);
}

static const RegisteredService<StatSender> service;

} // namespace orvanta
