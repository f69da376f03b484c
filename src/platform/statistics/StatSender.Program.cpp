// Opponents and battles, performance, assets, the network.
#include "platform/statistics/StatSender.h"
#include "app/root/AppGlobalState.h"
#include "config/FirebaseWrapper.h"
#include "config/GlobalConstants.h"
#include "core/settings/PlatformHelper.h"
#include "core/values/MathUtil.h"
#include "engine/base/text/Format.h"
#include "platform/AnalyticsEvents.h"

namespace orvanta {

using enum StatFlag;

// Opponents and battles

void StatSender::SendScan(int32_t ccLevel, int32_t fame, std::string_view name, StatFlag flag) {
    // Fame enters the path in steps, not exactly; otherwise nearly each player would open a path
    // of his own and the counts could not be compared.
    constexpr int32_t fameStep = 250;
    const int32_t step = MathUtil::roundToNumberFloor(static_cast<float>(fame), fameStep);
    // The level of the command center comes before the fame step, and the number is 1, so that the
    // sum counts the scans of each group.
    SendOne({"mm", std::to_string(ccLevel), std::to_string(step), std::string(name), 1, {}, {flag}});
}

// The steps of the search go with the batch; only the start and the end of a battle are sent by
// HttpSync.
void StatSender::ScanStarted(int32_t ccLevel, int32_t fame) {
    SendScan(ccLevel, fame, "start", HalvexSync);
}

void StatSender::ScanNext(int32_t ccLevel, int32_t fame) {
    SendScan(ccLevel, fame, "scan", HalvexSync);
}

void StatSender::SquadWarAttack(int32_t ccLevel, int32_t fame) {
    SendScan(ccLevel, fame, "squadwar_attack", HalvexSync);
}

void StatSender::ScanReturnHome(int32_t ccLevel, int32_t fame) {
    SendScan(ccLevel, fame, "return", HalvexSync);
}

// Sent at once and not with the batch, like its counterpart ScanBattleEnded. Both have to use the
// same flag for starts and ends to travel the same way.
void StatSender::ScanBattleStarted(int32_t ccLevel, int32_t fame) {
    SendScan(ccLevel, fame, "battle_started", HttpSync);
}

void StatSender::ScanBattleEnded(int32_t ccLevel, int32_t fame) {
    SendScan(ccLevel, fame, "battle_ended", HttpSync);
}

// Serves the four numbers around a retreat. The names pair up as before and after, so the
// difference shows what the retreat changed: 20 units before and 15 after mean 5 fewer.
void StatSender::SendArmy(std::string_view name, int32_t value) {
    SendOne({"system", "app", "battle", std::string(name), value, {}, {HttpSync}});
}

void StatSender::SendUnitsBeforeDoRetreat(int32_t unitsCount) {
    SendArmy("units_before_retreat", unitsCount);
}

void StatSender::SendHousingBeforeDoRetreat(int32_t housingSpace) {
    SendArmy("housing_before_retreat", housingSpace);
}

void StatSender::SendUnitsAfterDoRetreat(int32_t unitsCount) {
    SendArmy("units_after_retreat", unitsCount);
}

void StatSender::SendHousingAfterDoRetreat(int32_t housingSpace) {
    SendArmy("housing_after_retreat", housingSpace);
}

void StatSender::SendReplayError(std::string_view replayIdent) {
    // The replay is named in the data, not in the path, so that the errors of different replays
    // add up under one name.
    SendOne({"system", "app", "errors", "replays", 1, std::string(replayIdent), {HttpSync}});
}

// Performance

void StatSender::SendPerformance(std::string_view subtype, std::string_view name, int32_t value, StatFlag flag) {
    // The device goes along as data, which lets the numbers be told apart by device without a path
    // for each.
    SendOne({"prf", "client", std::string(subtype), std::string(name), value, DeviceId(), {flag}});
}

void StatSender::SendFPS(int32_t lod, int32_t fps, int32_t ccLevel, int32_t userLevel, int64_t memoryUsage,
                         int64_t heapAllocation) {
    // A rate of 0 is not reported, and the replay checker reports none at all.
    if (fps == 0 || PlatformHelper::IsReplayChecker) return;
    // A failure to measure must not disturb the caller, so whatever is thrown here ends in the
    // log. The task is let go with Forget, and nothing here waits for its result.
    try {
        SendPerformance("fps", "lod" + std::to_string(lod), fps, HalvexSync);
        // The same rate goes out a second time, grouped by the command center's level. With level
        // 8 and lod 1 the paths are "prf", "client", "fps", "lod1" and "prf", "fps", "8", "1".
        SendOne({"prf", "fps", std::to_string(ccLevel), std::to_string(lod), fps, DeviceId()});
        _analyticsEvents
            .SendPerformance(fps, static_cast<double>(memoryUsage), static_cast<double>(heapAllocation), lod, ccLevel,
                             userLevel, AppStateExtensions::GetAppStateAsString(_appGlobalState.AppState))
            .Forget();
    } catch (...) {
        _logger.Write(LogLevel::Error, "Failed to send fps", std::current_exception());
    }
}

void StatSender::SendMem(int64_t mem) {
    // Zero and less are not reported. The number is cut to 32 bits, so the caller has to choose a
    // unit in which it fits.
    if (mem > 0) SendPerformance("mem", "current", static_cast<int32_t>(mem), HalvexSync);
}

void StatSender::SendLowMemory() {
    // Sent at once, since a program short of memory may be ended while a batch still waits.
    // Firebase gets the same key as its event's name.
    SendPerformance("mem", GlobalConstants::LowMemoryPrefsKey, 1, HttpSync);
    FirebaseWrapper::AnalyticsLogEvent(GlobalConstants::LowMemoryPrefsKey);
}

void StatSender::SendMemoryFreed(int32_t memoryFreed) {
    // Whole units of 1024, the rest dropped: 1536 gives 1, and less than 1024 gives 0.
    SendPerformance("mem", "memory_freed", memoryFreed / 1024, HttpSync);
}

// Assets

void StatSender::SendAsset(std::string_view name, std::string_view url, int32_t value) {
    // The address is data and the name says what happened, so that each kind of event can be
    // counted over different assets. The number is the retry count where there is one.
    SendOne({"system", "app", "bundles", std::string(name), value, std::string(url)});
}

void StatSender::AssetNeeded(std::string_view url) {
    SendAsset("asset_needed", url);
    _logger.Write(LogLevel::Debug, nullptr, "asset_needed. url = {0}", url);
}

void StatSender::AssetBeginDownload(std::string_view url) {
    SendAsset("asset_begin_download", url);
    _logger.Write(LogLevel::Debug, nullptr, "asset_begin_download. url = {0}", url);
}

void StatSender::AssetReceivedFromCache(std::string_view url) {
    SendAsset("asset_received_from_cache", url);
    _logger.Write(LogLevel::Debug, nullptr, "asset_received_from_cache. url = {0}", url);
}

void StatSender::AssetReceivedFromWWW(std::string_view url) {
    SendAsset("asset_received_from_www", url);
    _logger.Write(LogLevel::Debug, nullptr, "asset_received_from_www. url = {0}", url);
}

void StatSender::AssetDownloadFailed(std::string_view url, std::string_view error) {
    // There is one place for data, so address and error share it with a semicolon between them:
    // address first, then error. The log below keeps them apart.
    SendAsset("asset_download_failed", std::string(url) + ";" + std::string(error));
    _logger.Write(LogLevel::Debug, nullptr, "asset_download_failed. url = {0}. error = {1}", url, error);
}

void StatSender::AssetApplicationFailed(std::string_view url) {
    SendAsset("asset_application_failed", url);
    _logger.Write(LogLevel::Debug, nullptr, "asset_application_failed. url = {0}", url);
}

void StatSender::AssetApplicationSuccess(std::string_view url) {
    SendAsset("asset_application_success", url);
    _logger.Write(LogLevel::Debug, nullptr, "asset_application_success. url = {0}", url);
}

// The count of retries becomes the statistic's number, as it does for the failed and the
// successful retry. Adding these numbers up does not count the retries.
void StatSender::AssetRetryStarted(int32_t retryCnt, std::string_view url) {
    SendAsset("asset_retry_started", url, retryCnt);
    _logger.Write(LogLevel::Debug, nullptr, "asset_retry_started. url = {0}", url);
}

void StatSender::AssetRetryFailed(int32_t retryCnt, std::string_view url) {
    SendAsset("asset_retry_failed", url, retryCnt);
    _logger.Write(LogLevel::Debug, nullptr, "asset_retry_failed. url = {0}", url);
}

void StatSender::AssetRetrySuccess(int32_t retryCnt, std::string_view url) {
    SendAsset("asset_retry_success", url, retryCnt);
    _logger.Write(LogLevel::Debug, nullptr, "asset_retry_success. url {0}= ", url);
}

void StatSender::SendAssetError(std::string_view kind) {
    // The kind takes the place of the address, so that the three errors below share one name and
    // differ in their data.
    SendAsset("addressables_error", kind);
}

void StatSender::AssetAddressablesErrorInvalidKey() {
    SendAssetError("invalid_key");
}

void StatSender::AssetAddressablesErrorUnableToWriteData() {
    SendAssetError("unable_write");
}

void StatSender::AssetAddressablesErrorUnknown() {
    SendAssetError("unknown");
}

// Network and configuration

void StatSender::SendBatchSent(int32_t commandsCount) {
    // The number is how many commands the batch held, so the sum gives commands and the count of
    // rows gives batches.
    SendOne({"processor", "commands", "total", "batch_sent", commandsCount});
}

void StatSender::SendWorldInResponseAndActionsInQueue(int32_t actionQueueCount) {
    SendOne({"system", "app", "game", "actions_in_queue_after_world", actionQueueCount});
}

void StatSender::SendSfConnectionHttp() {
    // Sent by HttpSync, whereas SendSfLag leaves its numbers to the batch.
    SendOne({"realtime", "sf", "connection", "http", 1, {}, {HttpSync}});
}

void StatSender::SendSfLag(int32_t avgLag, int32_t maxLag) {
    // A statistic has room for one number: the average takes it, and the maximum goes into the
    // data as text.
    SendOne({"realtime", "sf", "connection", "lag", avgLag, std::to_string(maxLag)});
}

// The number is a whole one, so times are sent in tenths of a millisecond, as "10x" in the names
// says: 12.34 ms gives 123. A reader has to divide by ten.
void StatSender::SendConfigTime(std::string_view subtype, std::string_view config, float timeInMS) {
    // Halves go to the even neighbour.
    const double tenths = std::nearbyint(double(timeInMS * 10));
    SendOne({"config", "download", std::string(subtype), std::string(config), static_cast<int32_t>(tenths)});
}

void StatSender::ConfigDownloadTimeFullUrl(std::string_view config, float timeInMS) {
    SendConfigTime("full_url_time_10x", config, timeInMS);
}

void StatSender::ConfigDownloadTimeRelativeUrl(std::string_view config, float timeInMS) {
    SendConfigTime("relative_url_time_10x", config, timeInMS);
}

// The key serves twice, as the name of the Firebase event and as the last part of the statistic's
// path.
void StatSender::SendRemoteConfigStatEvent(std::string_view key) {
    FirebaseWrapper::AnalyticsLogEvent(key);
    SendOne({"client", "firebase", "rc_stat", std::string(key), 1});
}

// Pushes

void StatSender::PushLocalOfType(std::string_view type, std::string_view data) {
    SendOne({"app", "push", "local", std::string(type), 1, std::string(data), {HttpSync}});
}

void StatSender::PushLocalUnknown() {
    // The data is empty but present here; the remote pushes below carry none.
    PushLocalOfType("unknown", "");
}

void StatSender::PushRemoteOfType(std::string_view type) {
    SendOne({"app", "push", "remote", std::string(type), 1, {}, {HttpSync}});
}

void StatSender::PushRemoteUnknown() {
    PushRemoteOfType("unknown");
}

// The registration is told as an analytics event of its own kind, not as a Stat. It begins here
// with Requested and ends in SendRegisteredForRemotePushes.
void StatSender::SendRegisterRequestForRemotePushes() {
    _analyticsEvents.SendPushRegistrationStatus(AnalyticsEventPushRegistrationStatusStatus::Requested).Forget();
}

void StatSender::SendRegisteredForRemotePushes(std::string_view token) {
    using enum AnalyticsEventPushRegistrationStatusStatus;
    // An empty token stands for a failed registration, so this has to be called in that case too.
    // The token itself is not sent.
    _analyticsEvents.SendPushRegistrationStatus(token.empty() ? Failed : Success).Forget();
}

} // namespace orvanta
