#pragma once

#include "engine/base/Event.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Value.h"
#include "model/world/ChangeValue.h"
#include "model/world/SessionRecords.h"

namespace orvanta {

class App;
class AsteroidSkinPrefabData;
class CostValueType;
class InboxMessage;
struct MinMax;
enum class SquadWarState : int32_t;
namespace Halvex {
enum class SquadWarState : int32_t;
}

struct LogValue { // one path of a change set
    std::string p1, p2, p3;
    int32_t v0 = 0; // before the first change
    int32_t v1 = 0; // first written
};
using TLog = OrderedMap<std::string, LogValue>; // by "section,object,key"

// The client's copy of the player's state: whole numbers under section, object and key. 0 means absent. In dry mode
// writes go into a copy that reads look at first, so a command can be tried without changing anything.
//
// What the server sends beside the worlds stands in SessionRecords; the inbox and most questions about the player's
// state are answered here too, so that nobody else spells the paths.
class LibModel : public SessionRecords {
public:
    LibModel();
    ~LibModel();
    LibModel(const LibModel&) = delete;
    void BindApp(App& app);
    Callback<std::string(Ref<Dictionary>, bool)> ExecuteDelayedAction; // the application's; gives an error text

    Ref<Dictionary> world; // the current one: what Get, Set and every rule work on
    Ref<Dictionary> our_world, opponent, visit_world;
    bool DryMode = false;
    bool PreviewMode = false; // the current world only shows something: no quests, no factory actions

    // Reading and writing. A 64-bit number, a text or a table reads as 0.
    int32_t Get(std::string_view p1, std::string_view p2, std::string_view p3);
    int32_t DryGet(std::string_view p1, std::string_view p2, std::string_view p3);
    int32_t GetFromWorld(std::string_view p1, std::string_view p2, std::string_view p3, const Dictionary* fromWorld,
                         bool& found);
    int32_t GetFromOurWorldNoDry(std::string_view p1, std::string_view p2, std::string_view p3);
    int32_t GetFromVisitWorldNoDry(std::string_view p1, std::string_view p2, std::string_view p3);
    int32_t GetFromOpponentWorldNoDry(std::string_view p1, std::string_view p2, std::string_view p3);
    int32_t GetOurOrVisitValue(std::string_view p1, std::string_view p2, std::string_view p3);
    int32_t GetByAppState(std::string_view p1, std::string_view p2, std::string_view p3, bool isOpponent);
    int32_t OpponentGet(std::string_view p1, std::string_view p2, std::string_view p3);

    void Set(std::string_view p1, std::string_view p2, std::string_view p3, int32_t v);
    void OpponentSet(std::string_view p1, std::string_view p2, std::string_view p3, int32_t v); // never logged
    void SetToWorld(std::string_view p1, std::string_view p2, std::string_view p3, int32_t v, Dictionary& toWorld,
                    bool dry, bool self);
    void Debug_SetToWorldDirectly(std::string_view p1, std::string_view p2, std::string_view p3, int32_t v);

    // Without p3 the whole object, without p2 the whole section.
    void RemoveKey(std::string_view p1, std::string_view p2, std::string_view p3, bool make_changes);
    void DryRemoveKey(std::string_view p1, std::string_view p2, std::string_view p3, bool make_changes);
    void OpponentRemoveKey(std::string_view p1, std::string_view p2, std::string_view p3, bool make_changes);
    void RemoveKeyFromWorld(std::string_view p1, std::string_view p2, std::string_view p3, Dictionary& fromWorld,
                            bool dry, bool make_changes);

    // A section, or one object of it; none when there is no such table. Do not change it.
    Ref<Dictionary> GetPartWorld(std::string_view p1, std::string_view p2 = {});
    Ref<Dictionary> OpponentGetPartWorld(std::string_view p1, std::string_view p2 = {});
    static Ref<Dictionary> GetPartWorldDryMode(const Dictionary* realWorld, const Dictionary* dryWorldPart,
                                               std::string_view p1, std::string_view p2);
    std::vector<std::string> GetKeys(std::string_view p1, std::string_view p2 = {}); // in dry mode the dry ones first
    std::vector<std::string> OpponentGetKeys(std::string_view p1, std::string_view p2 = {});
    static std::vector<std::string> GetKeysInternal(const Dictionary* worldObj, std::string_view p1,
                                                    std::string_view p2);

    void ExecuteOnWorld(Ref<Dictionary> useWorld, const std::function<void()>& method); // as the current world
    bool OurWorldLoaded() const { return our_world != nullptr; }

    // What a command has read, so that it is asked again only when one of these values changes.
    bool LogGets() const { return _logGets; }
    void SetLogGets(bool log);                   // forgets what was read
    std::vector<std::string> UniqueGets() const; // "section/object/key", each once

    // Values of the remote configuration. Within a command a key reads the same, and the server learns what was read.
    OrderedMap<std::string, std::string> RemoteConfig, RemoteConfigReadCache;
    std::string ReadKeyFromRemoteConfig(std::string_view key);
    void RemoteConfigCacheClear() { RemoteConfigReadCache.Clear(); }

    // The change log: what every path held before the present change set
    void SaveInitialValue(std::string_view p1, std::string_view p2, std::string_view p3, int32_t v, bool dry);
    Changes GetChangesForLog(const TLog& log, bool dry);
    Changes GetChangesForView();
    std::string GetChangesForServer(); // "section/object/key=value,…", as the server writes it
    std::string GetChangesForServerForLog(const TLog& log);
    Changes Commit(bool clear, bool saveChangesToApply); // `clear` counts in dry mode; a real log always ends here
    Changes DryCommit(bool clear);
    void Rollback();
    void Rollback(const Changes& changes); // relative to what the values are by now
    void ApplyChangesToLog(const Changes& changes);
    void ClearLogTEST();

    Event<const Changes&> ModelChangedCallback;
    bool RaiseModelChangedEvent = true; // while false, notifications are dropped
    void NotifyAboutAllChanges();
    void OnModelChanged(const Changes& changes);

    // Squads, wars, tournaments, battles: SessionRecords
    static constexpr std::string_view NEW_SESSION_ID = "new_session";
    void ResetSessionIdToNewSession(bool sendLogin, bool needResetAttacks);
    void SetOurSquadInfo(Ref<SquadInfo> value);
    void ResetOurSquadInfo();
    void ResetOurSquadDetailedInfo();
    void ReadNumberOfSavedOppenentsID();
    void SetBattleTrophies(const Dictionary* data);
    Ref<Dictionary> GetOpponentClone() const; // of the battle that is being saved
    Ref<SquadWarMember> GetOurSquadWarMemberData() const;
    Ref<SquadWarMember> GetSquadWarMemberData(std::string_view name) const;
    Ref<SquadWarMember> GetSquadWarMemberData(bool our, std::string_view name) const;
    SquadWarState GetWarState() const;
    bool CanEditWarBase();
    bool CanNotEditWarBaseAllChecks();
    int32_t GetScanDebt();
    Ref<Badge> GetBadgeForSquadBuilding() const;
    Ref<Badge> GetDefenderSquadBadge() const;
    Ref<Badge> GetAttakerSquadBadge() const;
    std::string GetReplayAttackerName() const;
    std::string GetReplayDefenderName() const;
    void UpdateSquadWarSection(SquadWarState newState);
    void UpdateSquadwarState(Halvex::SquadWarState state); // the realtime server tells it
    void MangleSquadWarMap(Dictionary* mapSw);
    void SetLastAttacksSeen();
    int32_t GetLastSquadWarId();
    bool CommanderSquadMessageAvailable(std::string_view playerName); // true while it can NOT be sent

    // Flags that the server and the rules leave in the player's world
    bool CampaignEnabled();
    int32_t GetSendClearOnComplete();
    int32_t ShouldExecuteQuest(); // its start runs the tools' quest-start action
    bool ShouldExecuteQuestOnStart();
    bool ShowBlurScreenForExecuteQuestOnStart();
    bool ShouldResetCamera();
    bool CameraLock();
    bool DoNotLockGUI();
    bool CameraCutSceneControl();
    int32_t ShowCutScene();
    bool CutSceneInBuilder();
    bool FlyOnStart();
    bool CategoryEnabled(std::string_view shopCategory);
    bool ItemEnabled(std::string_view itemCode);

    // Questions about the player's world
    bool TutorialCompleted();
    bool IsQuestActive(std::string_view id);
    int32_t GetBuildingsCount(std::string_view classId);
    int32_t GetCodeFromUpgradesSectionByClass(int32_t unitClass, bool ourWorld);
    int32_t GetUnitCodeByClassFromWorld(int32_t unitClass, bool opponentWorld);
    int32_t GetCommandCenterLevel();
    int32_t GetSquadLevelInModel();
    int32_t GetSquadLevelCodeInModel();
    int32_t GetFirstRunAt(bool fromOurWorld);
    int32_t GetRestPoints();
    int32_t GetNextRestPointsAt();
    bool ClassIdSeen(std::string_view classId);
    int32_t GetArmyBoost();
    int32_t GetInventoryBoost(int32_t inventoryCode);
    int32_t TimeBoost();
    int32_t LootBoost();
    int32_t ExtraBuildersAvailable();
    int32_t ExtraBuildersFree();
    int32_t ExtraBuildersUsed();
    int32_t GetAsteroidScanRadius();
    Dictionary* GetUnlockedBuildings() const;
    Dictionary* GetSeenUnlockedBuildings() const;
    Dictionary* GetGalacticPortItems() const;
    std::optional<OrderedMap<std::string, int32_t>> GetEmbassyItems() const;
    Ref<CostValueType> GetCellZergUnitDeployCost(int32_t cellIndex);
    Ref<CostValueType> GetCellZergUnitBuildCost(std::string_view cellIndex);

    // Skins and lands
    static constexpr int32_t WHITE_DRAGON_SKIN_CODE = 95401;
    static constexpr int32_t WHITE_DRAGON_TEXTURE_INDEX = 1;
    static constexpr int32_t DEFAULT_DRAGON_TEXTURE_INDEX = 0;
    static std::string GetLandIdFromWorld(const Dictionary* fromWorld);
    Ref<AsteroidSkinPrefabData> GetLandDataFromWorld(Ref<Dictionary> fromWorld);
    std::string GetLandNameFromWorldDefault(Ref<Dictionary> fromWorld);
    bool IsSkinAvailable(int32_t code);
    bool IsSkinEnabled(int32_t code);
    bool IsWhiteDragonSkinAvailable();
    bool IsWhiteDragonSkinEnabled();
    int32_t GetDragonTextureIndex();

    // The quest that rewards watched videos
    static constexpr int32_t VIDEO_REWARD_QUEST_ID = 3151;
    int32_t GetCurrentVideoAdStep();
    bool VideoQuestIsStarted();
    static bool IsVideoReward(int32_t questsId) { return questsId == VIDEO_REWARD_QUEST_ID; }
    bool VideoAdsQuestIsAvailable();
    std::vector<int32_t> GetVideoRewardsMaxDeduvasCount();
    std::vector<MinMax> GetVideoRewardsMinMaxDeduvasCount();

    // Offers of premium currency: times in server seconds, 0 when there is none
    static constexpr int32_t BONUS_DEDUVA_QUEST_ID = 3201, SPECIAL_DEDUVA_QUEST_ID = 3301;
    bool BonusDeduvaQuestIsStarted();
    int32_t BonusDeduvaAvailableTill();
    int32_t BonusDeduvaValue();
    int32_t BonusDeduvaValueByCode(int32_t code); // percent on top of a pack
    bool SpecialDeduvaQuestIsStarted();
    int32_t SpecialDeduvaAvailableAt();
    int32_t SpecialDeduvaAvailableTill();
    bool IsSpecialDeduvaAvailableByCode(std::string_view code);
    bool FirstDeduvaePurchaseBonusIsActive(); // never bought any
    int32_t GetActiveRubinCode();
    int32_t ActiveSubscriptionDeduvaClaimed();
    int32_t ActiveSubscriptionDeduvaTotal();

    // The newest known online record of a player belongs into his world.
    static constexpr std::string_view ONLINE_VERSION_KEY = "version";
    static int32_t GetOnlineVersion(std::string_view name, const Dictionary* worldToCheck);
    int32_t GetOurOnlineVersion();
    void CheckOnlineSection(std::string_view name, Dictionary* worldToCheck, bool force);
    void RefreshOnlineInWorldFromManager(std::string_view name, std::string_view uid, Dictionary* worldToCheck);

    // The inbox: messages of the server and of the client itself
    const std::vector<Ref<InboxMessage>>& InboxActions() const { return _inboxActions; }
    Event<> InboxMessageAdded;
    std::vector<int32_t> ProcessedDelayedActions; // ids; 0 is none
    void AddInboxMessage(Ref<Dictionary> item, bool insert, bool raiseEvent);
    void SortInboxActions();
    std::string ExecuteInboxMessage(Ref<InboxMessage> msg, bool executeAtCmd); // "" or what went wrong
    void RemoveInboxMessage(const Ref<InboxMessage>& message);
    void ClearInboxMessages();
    int64_t GetLastInboxTimeStamp(); // milliseconds: what the player has seen
    void OnInboxMessageAdded() { InboxMessageAdded(); }
    static void TryGetRewardItem(const Dictionary& inbox_params, InboxMessage& inboxAction);

    // Actions of the server that wait for the base's root tool
    const std::vector<Ref<Dictionary>>& BuilderDelayedActions() const { return _builderDelayedActions; }
    void AddBuilderDelayedActions(int32_t actionID, Ref<Dictionary> actionData);
    void ExecuteBuilderDelayedActions();

    // Messages that the client makes from the world; each call replaces those of the call before.
    void AddClientInboxMessages();
    bool CheckAndAddContainersToInbox();
    std::optional<OrderedMap<std::string, int32_t>> GetContainers();
    void UpdateInventoryInbox();
    std::optional<OrderedMap<std::string, int32_t>> GetShopInventory();
    static void AddToDictionaryIfNotEmpty(Dictionary& dict, const Dictionary& itemConfig, std::string_view p,
                                          std::string_view v);
    void AddLowMemoryMessageToInbox();
    void RemoveLowMemoryMessage(bool toggleInboxMessageChanged);
    bool CheckAndAddBonusDeduvaMessageToInbox();
    bool CheckAndAddSpecialDeduvaMessageToInbox();
    void CheckAndAddSubscriptionToInbox(int32_t code, bool raiseEvent);
    void RefreshSubscriptionsInInbox();
    void AddStoreSubscriptionDeduvaReceivedInboxMessage(const Dictionary& subscription);
    void RemoveBonusDeduvaFromInbox();
    void RemoveSpecialDeduvaFromInbox();
    void RemoveSubsriptionFromInbox();
    void CheckAsteroidCampaignInboxMessage(int32_t code, int32_t objectId);
    struct MapObjectParams {
        int32_t Code = 0, ObjectId = 0;
    };
    void CheckAsteroidCampaignBecameAvailableInboxMessage(std::optional<MapObjectParams> data = {}); // none: all

private:
    void EmptyObject(std::string_view p1, std::string_view p2, Dictionary& object, bool dry, bool make_changes);
    void TakeOverMembers(SquadInfo& squad);
    bool FlagIs(int32_t value, std::string_view object, std::string_view key);
    bool IsOffered(std::string_view filter, std::string_view key);
    Ref<Dictionary> VisitOrOurWorld() const;
    int32_t SkinFlag(int32_t code, std::string_view flag);
    Ref<CostValueType> CellCost(std::string_view cellIndex);
    struct ToolMessage; // its button calls a method of the base's tool
    void AddToInbox(const ToolMessage& message, bool raiseEvent);
    bool AnnounceOffer(const Dictionary* record, std::string_view questId, bool subscription);
    bool RemoveQuestMessages(int32_t quest);
    bool AnnounceQuestOffer(int32_t quest, int32_t till);
    void AnnounceCampaign(int32_t code, int32_t objectId, const Dictionary& item);
    int32_t RemoveMessages(const std::function<bool(const InboxMessage&)>& condition);
    int64_t TakeCampaignMessage(std::string_view questId);

    Ref<Dictionary> _dryWorld, _dryOpponent; // only what dry runs wrote, zeros included
    TLog _log, _dryLog;
    std::deque<Changes> _changesToApply;
    bool _logGets = false;
    OrderedMap<std::string, bool> _uniqueGets;
    std::vector<Ref<InboxMessage>> _inboxActions;
    std::vector<Ref<Dictionary>> _builderDelayedActions;
};

} // namespace orvanta
