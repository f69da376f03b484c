/*
 * Declares the sender that the rest of the program calls with plain numbers and names when
 * something worth counting happens. Public methods are grouped by subject, and the private helpers
 * below them hold what the members of a group have in common. SendOne and SendMany pass finished
 * stats to StatSenderTransport. The object itself remembers only whether this run is the first
 * launch; what has to survive a restart is stored under the preference keys at the top.
 */
#pragma once

#include "engine/base/Log.h"
#include "platform/statistics/Stat.h"

namespace orvanta {

// Only references to these classes are used here, so their headers are needed just where the
// methods are defined.
class AnalyticsEvents;
class AppGlobalState;
class AttributionService;
class ClassInfo;
class PlayerPrefsManager;
class StatSenderTransport;

// With its underlying type given, the enum can be passed by value without its list of values. The
// type has to match the one in the full definition.
enum class ResourceType : int32_t;

// Makes statistics of what happens: one method for each thing that is counted, so that nobody else knows their paths.
// Some things are told to the analytics and attribution services as well.
class StatSender {
public:
    // Kept as text. While it is missing or empty, TrackLaunchStart reports an installation, so
    // changing the name of this key would count every device again.
    static constexpr std::string_view PrefsKeyInstalled = "installed"; // Unix seconds of the first launch
    // Unix seconds as text, written by TrackLaunchStart only when the key is missing. A device
    // that already has the other key gets this one at its next launch, with the time of that
    // launch and without a new installation being told.
    static constexpr std::string_view PrefsKeyInstalledForRate = "installed_for_rate";
    // A JSON list of Unix seconds, such as [5,7]. The key exists only while something waits to be
    // told.
    static constexpr std::string_view MaintenanceStatsKey = "__stat_maintenance"; // breaks that are not yet told
    static constexpr int32_t ServerSaleOfferCode = 999;

    // Keeps references and owns none of these, so all of them must outlive the sender.
    StatSender(PlayerPrefsManager& playerPrefsManager, LoggerOf<StatSender>& logger,
               StatSenderTransport& statSenderTransport, AnalyticsEvents& analyticsEvents,
               AppGlobalState& appGlobalState, AttributionService& attribution);

    // Goes through the same path as a list of one. Whether the stat leaves at once or waits for
    // the hub depends on its flags.
    void SendOne(const Stat& stat);
    void SendMany(const std::vector<Stat>& stats);
    static bool DisableStats();
    static std::string DeviceId(); // its model and its graphics device

    // The application's life
    void TrackLaunchStart();
    void TrackLaunchDone() {}
    // False until TrackLaunchStart has run, then true for the rest of the run if that call found
    // no installation time.
    bool FirstLaunch() const { return _firstLaunch; } // on this device
    // Does not look whether the device was counted before; TrackLaunchStart does that. Each direct
    // call tells another installation.
    void SendInstalledImmediately();
    void SendLogin();
    void SendSessionInvalid();
    void SendInBattle();
    void SendDiskFull();
    void SendCurrentIME();
    void SendLoginInputStarted();
    void SendLoginInputCompletedSuccessfuly();
    void SendLoginInputHasNotBeenInputed();
    void SendAppActivateStarted();
    void SendAppActivateSuccess();
    void SendAppActivated();
    void SendAppDeactivated();
    // JSON text with the facts of the device and the id for statistics under "game_uid". It
    // identifies a player or device, so it does not belong in a log.
    std::string PerfProfileForActivateStat();
    // The stat and a Firebase event with the same time.
    void SendMaintenanceTime(int32_t time);
    // Stores the current time and sends nothing. Failures are logged and do not reach the caller.
    void AddMaintenanceStats();  // the server is being maintained: told when it is back
    void SendMaintenanceStats(); // those of before
    // The stat alone, without the Firebase event.
    void SendMaintenanceTimestamp(int32_t time);

    // The interface
    void SendFormOpened(const ClassInfo& formType);
    void SendFormClosed(const ClassInfo& formType);
    void SendRateMeDialogShowError(std::string_view error);
    void SendRateMeDialogShowSuccess();
    void SendRateMeDialogDontAskAgain();
    void SendRateMeDialogRemindMeLater();
    void SendRateMeDialogOpenMarket();
    void SendPlaylistMasterVolume();
    void SendGlobalSfxValue();
    void SendZoomLevel(int32_t zoomLevel); // percent of the camera's height

    // The player's progress
    void SendTutorialStep(int32_t stepId, std::string_view subType, std::string_view description, bool battle,
                          bool started);
    void StatTutorialBegin();
    // Told widely: to attribution and the social network under their own event names and as stats
    // besides.
    void TutorialComplete();
    void Townhall(int32_t level);
    void SendQuestFinished(int32_t questID);
    void StatLevelUp(int32_t level);
    void StatFameChange(int32_t currentFame, int32_t currentLevel);
    void StatCcLevelStart(int32_t ccLvl);
    void StatCcLevelEnd(int32_t ccLvl);

    // Rewarded videos, sharing
    void SendUserAdsOut();
    void SendUserAdStart(int32_t adNumber);
    void SendUserAdFinished(int32_t adNumber);
    void SendFbShareReplay();
    void SendTwitterShareReplay();
    void SendFbShareInGame();
    void SendOvShareInGame();
    void FbInviteRequest();
    void FbShareReplayRequest();
    void FbUnknownRequest();
    void SharingReplay();
    void ShareGeneric();
    void SharingInviteInGame();
    void SharingInviteToSquad();

    // Opponents and battles
    void ScanStarted(int32_t ccLevel, int32_t fame);
    // Fame is told as the lower end of its step of 250: 1249 gives 1000, 1250 gives 1250 and -10
    // gives -250, so negative values round down too.
    void ScanNext(int32_t ccLevel, int32_t fame);
    void SquadWarAttack(int32_t ccLevel, int32_t fame);
    void ScanReturnHome(int32_t ccLevel, int32_t fame);
    void ScanBattleStarted(int32_t ccLevel, int32_t fame);
    void ScanBattleEnded(int32_t ccLevel, int32_t fame);
    void SendUnitsBeforeDoRetreat(int32_t unitsCount);
    void SendHousingBeforeDoRetreat(int32_t housingSpace);
    void SendUnitsAfterDoRetreat(int32_t unitsCount);
    void SendHousingAfterDoRetreat(int32_t housingSpace);
    void SendReplayError(std::string_view replayIdent);

    // Performance
    void SendFPS(int32_t lod, int32_t fps, int32_t ccLevel, int32_t userLevel, int64_t memoryUsage,
                 int64_t heapAllocation); // megabytes
    // Zero is not told.
    void SendMem(int64_t mem);            // megabytes
    void SendLowMemory();
    void SendMemoryFreed(int32_t memoryFreed); // bytes

    // Assets
    void AssetNeeded(std::string_view url);
    void AssetBeginDownload(std::string_view url);
    void AssetReceivedFromCache(std::string_view url);
    void AssetReceivedFromWWW(std::string_view url);
    // Address and error share the data field, joined by a semicolon: "a" and "b" give "a;b".
    void AssetDownloadFailed(std::string_view url, std::string_view error);
    void AssetApplicationFailed(std::string_view url);
    void AssetApplicationSuccess(std::string_view url);
    void AssetRetryStarted(int32_t retryCnt, std::string_view url);
    void AssetRetryFailed(int32_t retryCnt, std::string_view url);
    void AssetRetrySuccess(int32_t retryCnt, std::string_view url);
    void AssetAddressablesErrorInvalidKey();
    void AssetAddressablesErrorUnableToWriteData();
    void AssetAddressablesErrorUnknown();

    // Network, configuration, pushes
    void SendBatchSent(int32_t commandsCount);
    void SendWorldInResponseAndActionsInQueue(int32_t actionQueueCount);
    void SendSfConnectionHttp();
    void SendSfLag(int32_t avgLag, int32_t maxLag);
    // The value is ten times the given time, as a whole number, with halves going to the even
    // neighbour: 0.25 gives 2.5 and is told as 2, 0.75 gives 7.5 and is told as 8.
    void ConfigDownloadTimeFullUrl(std::string_view config, float timeInMS);
    void ConfigDownloadTimeRelativeUrl(std::string_view config, float timeInMS);
    // The key is the name of the analytics event and also the name of the stat.
    void SendRemoteConfigStatEvent(std::string_view key);
    void PushLocalOfType(std::string_view type, std::string_view data);
    void PushLocalUnknown();
    void PushRemoteOfType(std::string_view type);
    void PushRemoteUnknown();
    void SendRegisterRequestForRemotePushes();
    void SendRegisteredForRemotePushes(std::string_view token);

    // The economy
    enum class SpendType : int32_t { // what premium currency was spent on
        BuyMinerals = 0,
        BuyUranium,
        BuyGoldOre,
        BuyMineralsShop,
        BuyUraniumShop,
        BuyGoldOreShop,
        BuyPack,
        Unknown,
        // Stands after Unknown, so the values before it keep their numbers: Unknown is 7 and this
        // is 8.
        BuyDailyOffer
    };
    // Makes the names readable at run time, and they are sent as text, for example
    // spend_type=BuyGoldOreShop. A new value has to be added here too, and renaming one changes
    // what is reported.
    BOOST_DESCRIBE_NESTED_ENUM(SpendType, BuyMinerals, BuyUranium, BuyGoldOre, BuyMineralsShop, BuyUraniumShop,
                               BuyGoldOreShop, BuyPack, Unknown, BuyDailyOffer)
    static SpendType GetSpendTypeByRes(ResourceType res, bool shop);
    void SendOfferEvent(int32_t serverTimeSec, std::string_view type, std::string_view state, int32_t discount);
    void StatEarnVirtualCurrency(std::string_view resourceName, int32_t amount);
    // In the event, itemID becomes item_name and buyingAmount becomes value: item 2 bought three
    // times gives item_name=2 and value=3.
    void StatSpendVirtualCurrency(std::string_view resourceName, int32_t amount, SpendType type, int32_t itemID,
                                  int32_t buyingAmount);
    void StatJoinSquad(int32_t squadId);
    void StatPresentOffer(int32_t code) {}

private:
    // The line is for the log, the name for the stat.
    void SendActivity(std::string_view line, std::string_view name, int32_t value);
    // Adds the current input method on Android and sends at once.
    void SendKeyboard(std::string_view name);
    void SendRateMe(std::string_view name, Stat::Text data = {});
    void SendShare(std::string_view where, std::string_view kind, std::string_view what);
    void SendScan(int32_t ccLevel, int32_t fame, std::string_view name, StatFlag flag);
    void SendArmy(std::string_view name, int32_t value);
    void SendPerformance(std::string_view subtype, std::string_view name, int32_t value, StatFlag flag);
    void SendAsset(std::string_view name, std::string_view url, int32_t value = 1);
    void SendAssetError(std::string_view kind);
    void SendConfigTime(std::string_view subtype, std::string_view config, float timeInMS);
    using Texts = std::initializer_list<std::pair<std::string_view, std::string>>;
    // An initializer list only points to its pairs, which are gone when the calling statement
    // ends. Whatever must last longer has to be copied.
    void TellAttribution(std::string_view event, Texts texts);

    PlayerPrefsManager& _playerPrefsManager;
    Logger& _logger;
    StatSenderTransport& _statSenderTransport;
    AnalyticsEvents& _analyticsEvents;
    AppGlobalState& _appGlobalState;
    AttributionService& _attribution;
    // Written only by TrackLaunchStart.
    bool _firstLaunch = false;
};

} // namespace orvanta
