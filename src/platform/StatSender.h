/*
 * Declares one call for each thing the game reports: spending, app life cycle, tutorial, asset
 * loading, performance and the sync queue. Most calls take plain numbers and text and return
 * nothing, so a caller learns of no failure from them. SendOne takes a ready Stat for what has no
 * call of its own.
 */
#pragma once

namespace orvanta {

class ClassInfo;
struct Stat;

enum class ResourceType : int32_t;

class StatSender {
public:
    // Numbers run on from 0, so BuyPack is 6, Unknown 7 and BuyDailyOffer 8. An entry put in the
    // middle would shift those after it.
    enum class SpendType : int32_t { // what premium currency was spent on
        BuyMinerals = 0,
        BuyUranium,
        BuyGoldOre,
        BuyMineralsShop,
        BuyUraniumShop,
        BuyGoldOreShop,
        BuyPack,
        Unknown,
        BuyDailyOffer
    };
    static SpendType GetSpendTypeByRes(ResourceType res, bool shop);
    // Three of the arguments are plain int32_t, so the compiler won't notice if amount, itemID and
    // buyingAmount are swapped.
    void StatSpendVirtualCurrency(std::string_view resourceName, int32_t amount, SpendType type, int32_t itemID,
                                  int32_t buyingAmount);
    void StatEarnVirtualCurrency(std::string_view resourceName, int32_t amount);

    void TrackLaunchStart();
    void SendCurrentIME();
    void SendAppActivateStarted();
    void SendAppActivateSuccess();
    void SendAppActivated();
    void SendAppDeactivated();
    void SendLowMemory();
    // Counts bytes in 32 bits, which end just below 2 GiB, whereas SendMem takes megabytes.
    void SendMemoryFreed(int32_t bytes);
    void TutorialComplete();
    void StatTutorialBegin();
    void SendWorldInResponseAndActionsInQueue(int32_t count);
    void ResetIapPredictFlags();
    void SendRateMeDialogShowSuccess();
    void SendRateMeDialogShowError(std::string_view error);
    void SendRateMeDialogDontAskAgain();
    void SendRateMeDialogRemindMeLater();
    void SendRateMeDialogOpenMarket();
    void AssetNeeded(std::string_view url);
    void AssetBeginDownload(std::string_view url);
    void AssetReceivedFromCache(std::string_view url);
    void AssetReceivedFromWWW(std::string_view url);
    void AssetDownloadFailed(std::string_view url, std::string_view error);
    void AssetApplicationSuccess(std::string_view url);
    void AssetApplicationFailed(std::string_view url);
    // The retry calls take the count before the address, unlike AssetDownloadFailed, where the
    // address comes first.
    void AssetRetryStarted(int32_t retryCnt, std::string_view url);
    void AssetRetrySuccess(int32_t retryCnt, std::string_view url);
    void AssetRetryFailed(int32_t retryCnt, std::string_view url);
    void AssetCatalogErrorInvalidKey();
    void AssetCatalogErrorUnableToWriteData();
    void AssetCatalogErrorUnknown();
    // Stat is only declared above, so a caller has to include its header to build one.
    void SendOne(const Stat& stat);
    void SendFPS(int32_t lod, int32_t fps, int32_t ccLevel, int32_t userLevel, int64_t memoryUsage,
                 int64_t heapAllocation);
    void SendMem(int64_t mem); // megabytes
    void SendRemoteConfigStatEvent(std::string_view key);
    void SendFormOpened(const ClassInfo& formType);
    void SendFormClosed(const ClassInfo& formType);
    void SendLogin();
    void SendTutorialStep(int32_t stepId, std::string_view subType, std::string_view description, bool battle,
                          bool started);
    void SendQuestFinished(int32_t questID);
    void StatLevelUp(int32_t level);
    void StatPresentOffer(int32_t code);
    void SendPlaylistMasterVolume(); // whether music is to be heard
    void SendGlobalSfxValue();       // and sounds

    // Of the sync queue
    void SendBatchSent(int32_t count);
    void SendMaintenanceStats();
    void SendSessionInvalid();
};

} // namespace orvanta
