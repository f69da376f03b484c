#pragma once

#include "core/values/Int2.h"
#include "debug/console/DebugItem.h"
#include "debug/console/StoredSwitch.h"
#include "engine/base/Event.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Value.h"
#include "net/Fwd.h"
#include "tools/chain/ToolBase.h"

namespace orvanta {

class BattleResultInfo;
class BuilderMapView;
class Container;
class DebugHelper;
class SyncData;
class UIFormDebugPanel;

struct MapSectionDebug { // a map in place of that of each home base
    Ref<Dictionary> MapSection;
    bool ReplaceMapSection() const; // on test servers
};

struct Debug_LockedShopItemInfo {
    int32_t Code = 0;
    std::string UnlockDesc;
};

// The debug menu, and the switches that it sets for others. The rows of each section stand in ../sections: one call for
// each row, in the order in which the tester sees them.
class DebugTool : public ToolBase {
public:
    DebugTool(MapView* view, Container& services, DebugHelper& debugHelper);
    ~DebugTool() override;
    Task<> SetupTool(CancellationToken cancellationToken) override;
    void ShowForm();
    void CloseForm(); // only hides the menu, for rows that need the screen
    static std::string RootMenu();

    // ---- Switches that are kept between runs
    inline static const StoredSwitch SHOW_LOGS_ON_SCREEN{"logs_on_screen"};
    inline static Event<> OnLogOnScreenChangedEvent;
    inline static const StoredSwitch DontSaveWhatsNewInPrefs{"dont_save_whats_new_in_prefs"};
    inline static const StoredSwitch MATCHMAKING_DEBUG{"matchmaking_debug"}; // battles tell why this opponent came
    inline static const StoredSwitch OldBattleResult{"old_battle_result", StoredSwitch::Servers::All};
    inline static const StoredSwitch OldSkinBattleResult{"old_skin_battle_result", StoredSwitch::Servers::All};
    static constexpr std::string_view ComicKey = "show_comic", DisablePrewarmPrefsKey = "disable_prewarm";

    // ---- Switches of this run: access, server and connection
    inline static bool AllowedOnProd = false; // the debug console, on production servers
    inline static MapSectionDebug MapSectionDebugData;
    inline static float BatteryEmulate = -1;          // in place of the battery's charge; -1: off
    inline static bool ShowHideGUIBy4Fingers = false; // in place of a support request
    inline static bool SimulateBadInternet = false, DownloadAssetBundlesNeedRestart = true;
    inline static Event<Value> OnFpsInfoClicked; // the frame-rate check box of the debug console

    // ---- Of assets and objects
    enum class PoolDisable : int32_t { none = 0, particles = 1, all = 2 }; // what the object pool does not keep
    BOOST_DESCRIBE_NESTED_ENUM(PoolDisable, none, particles, all)
    inline static PoolDisable DISABLE_POOL = PoolDisable::none;
    inline static bool FOUR_X_BENCHMARK = false;    // the next benchmark plays its battles faster
    inline static bool PrewarmBeforePrewarm = true; // a run that writes prewarm lists loads all known ones first
    inline static bool UnionWithExistPrewarmDataFile = true; // it adds to the lists that a former run wrote
    inline static bool ShowAddressablesLogs = false, ShowDestroysLogs = false;
    inline static bool AddressablesPrewarmLabelsRequestByOneAsyncTest = false;
    inline static bool AddressablesPrewarmLabelAssetsRequestByOneAsyncTest = false;
    inline static bool AddressablesPrewarmLabelLocationHandleNoRelease = false;
    inline static bool AddressablesPrewarmLabelLocationHandleAtOnceRelease = false;
    inline static bool EnableAsyncInstantiateUnits = true;
    inline static bool ReleaseMapObjectByClassIdMode = false; // a tap takes all objects of that kind off the screen
    static void ReleaseMapObjectByClassId(const MapObject& object);
    inline static bool RandomSound = true, sound_3d = true; // the load test of sounds
    inline static float sound_delay = 1;                    // seconds between two of them

    // ---- Of the base
    inline static bool DefaultLandSkin = false; // whatever land the world names
    // In place of the land; "": off.
    inline static std::string LandAddressablesName, BattleLandAddressablesName;
    inline static bool KillSpaceportJobs = false;               // no harvest starts
    inline static bool BuilderBlackHoleStateChangeTest = false; // the black hole shows a state of the menu
    // By class; locked in any case.
    inline static std::map<std::string, Debug_LockedShopItemInfo> LockedShopItems;
    inline static bool UnlockShopItems = false; // the home view is to unlock those

    // ---- Of battles
    inline static int32_t DebugRubin = 0;            // a forced rubin code
    inline static bool RecoverOpponentMines = false; // on test servers, sprung traps of the opponent are armed again
    inline static bool ShowShieldActivationAfterAttackMessage = false;
    inline static int32_t ATLAS_SKIN = -1, KRATOS_SKIN = -1, VODED_SKIN = -1, PROMETHEUS_SKIN = -1, HELIOS_SKIN = -1,
                          SHIP_SKIN = -1;           // for the next battle; -1: none
    inline static Event<bool> SCROLL_MASK_SWITCHED; // the deploy bars then clip their cards, or cease to

    // ---- Of screens
    inline static bool disableAnimators = false; // of forms, once they are open
    inline static bool NewShop = false, UI_MODE = false, SHOW_HP_IN_PREVIEW = false, ForceShowOldSettingsForm = false;
    inline static bool STORE_SUBSCRIPTIONS_ENABLED = false;      // whatever the configuration says
    inline static bool FULL_SEASON_TIME = false;                 // the port tells the season's end to the second
    inline static bool DONATE_TO_SELF = false;                   // the player may answer his own requests in the chat
    inline static bool BIG_LIMIT = false;                        // of requests for card fragments
    inline static bool AddTournamentPushBeforeStart5min = false; // in place of half a day
    inline static std::optional<bool> debugScroll; // the list of languages is long: without (true) or with a pool
    inline static int32_t scrollItemsCount = 0;    // its length without one
    inline static bool UsePassDebugValues = false; // the season pass takes the date below for today
    inline static int32_t PassDay = 0, PassMonth = 0, PassYear = 2020; // 0, 0 and 2020: today's own

protected:
    void Initialize() override;
    void UnsubscribeToEvents() override;
    void AddAllForms() override;
    virtual void OnCreateSections() {} // for the sections of one game
    virtual void OnCreateElements() {} // for its rows

    // Counters of the game services; each game has its own
    virtual void GPGSIncrementPVPWins() {}
    virtual void GPGSIncrementOre() {}
    virtual void GPGSIncrementDestroyedCC() {}
    virtual void GPGSIncrementUraniumSteal() {}
    virtual void GPGSIncrementUnitsDonated() {}
    virtual void GPGSIncrementMineralSteal() {}
    virtual void GPGSIncrementDefenseWins() {}

    // ---- For the sections
    using Click = Callback<void()>;
    Ref<DebugItem> AddButton(std::string_view section, std::string label, Click onClick);
    void AddInput(std::string_view section, std::string label, Callback<void(const std::string&)> onClick);
    Ref<DebugItem> AddCheckBox(std::string_view section, std::string label, bool value, Click onClick);
    void AddSwitch(std::string_view section, std::string label, bool& value); // a check box that flips it
    void AddSwitch(std::string_view section, std::string label, const StoredSwitch& value);
    void AskForText(std::string title, std::string prompt, Callback<void(const std::string&)> answer);
    void Restart();                       // the commands that were not sent yet are kept
    void RestartAndReinitPlatformItems(); // the switches then show their new values
    // Nothing happens on other maps.
    void OpenAtHome(const std::function<Ref<ToolBase>(MapView*)>& make);
    static BuilderMapView* Home(); // or none

    // Commands that only test servers know
    static Ref<ActionBase> TestCommand(std::string_view name, Ref<Dictionary> parameters = {});
    bool Run(const Ref<ActionBase>& command);         // dry, then for real and at once; it tells why not
    void ForceRun(const Ref<ActionBase>& command);    // the server is to decide
    void RunAndRestart(std::string_view testCommand); // nothing happens when the rules refuse it

    void LoadPreviewWorld(const OrderedMap<int32_t, int32_t>& levels, // see PreviewMap
                          const OrderedMap<int32_t, Int2>& offsets = {});

    Container& _services;
    DebugHelper& _debugHelper;

private:
    void Init(); // builds the menu anew
    void CreateSections();
    void CreateElements();
    void RefreshForm();
    void SetupFormDebugPanel(UIFormDebugPanel& form);
    void SearchChangeEventHandler(const UIEventArgs& args);
    void BackButtonHandler();
    void RootButtonHandler();
    void EmptySearchEventHandler();

    // One for each section or group of rows
    void AddOrvantaPassMenu(), AddMicroPassMenu(), AddEmbassyMenu(), AddSpecialEventsMenu(), AddComicsMenu(),
        AddWebViewMenu(), AddUnlockShopItemsMenu(), AddLandskinsMenu(), AddFormsMenu(), AddFakeInboxMessage(),
        AddBattleResults(), AddSelectModuleMenu(), AddModuleInfoForm(), AddChangeAsteroidForm(), AddAdsMenu(),
        AddLuaMenu(), AddRateMenu(), AddTestGameFreezeMenu(), AddBenchmarkMenu(), AddSimulations(),
        AddShipSimulations(), AddCustomSimulations(), AddPrewarmMenu(), AddAddressablesMenu(), AddMiscMenu(),
        AddSessionRows(), AddInterfaceRows(), AddDeviceRows(), AddProfilingMenues(), AddMiscBatteryMenu(), AddEffects(),
        AddScrollMenu(), AddThresholdMenus(), AddPreviewMenu(), AddSocialMenu(), AddPlatformsMenu(), AddSteamMenu(),
        AddTtsMenu(), AddFirebaseMenu(), AddRubinMenu(), AddBattleMenu(), AddBuffs(), AddCrystalDrops(), AddUnitLists(),
        AddVisualDebug(), AddPathfinderMenu(), AddPercsMenu(), AddReplayMenu(), AddCampaignpreviewMenu(),
        AddRuzozCampaignPreviewMenu(), ComposeRuzozSection(), AddSquadMenu(), AddSquadEventMenu(), AddSquadWarsMenu(),
        AddSquadWarsV2Menu(), AddCameraMenu(), AddGraphicsMenu(), AddPhisicsMenu(), AddHeroesSkinsMenu(),
        AddContainers(), AddSkins(), AddStorageMenu(), AddTavikMenu(), AddAbTestsSection();
    void AddABTestKeySection(const std::string& key);

    // Battles
    void PVPAttackYourselfHandler();
    void AttackYourselfWithPerksHandler();
    void SquadWarAttackYourselfHandler();
    void AttackYourselfHandler(); // with what the answer holds
    void AttackYourself(void (*adjust)(SyncData& response));
    static void AsPvp(SyncData& response);
    static void AsSquadWar(SyncData& response);
    static void AsSquadWarOfBenchmark(SyncData& response);
    void StartBenchmark(void (*adjust)(SyncData& response)); // nullptr: as they were recorded
    struct PrewarmSimulateBattle;
    void PrewarmSimulateBattleStart(const PrewarmSimulateBattle& battle);
    void AddBuff(std::string_view code, int32_t amount, bool our, std::string_view message);
    void PerksAndEnergyHandler();
    void SwitchShieldActivationMessageActivity();
    void EnterReplayAndStart();
    static void ReplayStartHandler(const std::string& ident);

    // Units
    using PickUnit = void (DebugTool::*)(int32_t code);
    void AddUnits(std::string_view section, PickUnit pick);
    void AddUnitOfList(std::span<const int32_t> classIds, std::string_view section, PickUnit pick);
    void AddUnitsToDeployHandler(int32_t unit);
    void AddUnitsToOurSquadHandler(int32_t unit);
    void AddUnitsToOpponentSquadHandler(int32_t unit);
    bool AddFakeUnitsToSquad(const Ref<Dictionary>& world, int32_t unit); // false: it told why not

    // Squad wars
    void ListSquadWarPlayers(std::string_view group, bool enemy);
    static Task<> CreateSquadWarMembersMenu(Ref<DebugTool> self);
    void FillSquadWarMembersMenu(std::string_view group, const std::optional<Halvex::SquadWarSquad>& squad);

    void ShowBattleResult(const Ref<BattleResultInfo>& info);

    // Skins, cards and lands
    void AddFragment(int32_t cardClass, int32_t fragment);
    void FillMissingFragments(int32_t cardClass); // those that its next level wants
    void UpgradeSkin(int32_t cardClass);
    void SetSkin(int32_t owner, int32_t cardClass);
    void ResetHeroSkin(int32_t heroClass);
    void ResetShipSkin();
    void AddContainer(const std::string& container);
    void OpenContainer(const std::string& container);
    void SetBuilderSkin(std::string_view land);

    void ControlDeployUnitsScrollMask();
    void ReplaceMapWithOneObject();
    Task<> PrewarmLabels(std::vector<std::string> labels); // until the menu closes
    Task<> PrewarmAllLabels();
    void ClearCacheAllLabelsHandler();
    void LoadAllLabelsAddressablesAndBlackHole();
    void LoadSkinUnitsLabelsAddressablesAndBlackHole();
    void LoadPreview1();
    void LoadPreview3();
    void AddStarsOrvantaPassSeason(int32_t stars);
    void AddMicroPassesResource(int32_t points);
    void AddUnitExp(int32_t amount); // to those of the hive
    void AddDarkMatter(int32_t amount);
    void AddOrnamentMatter(int32_t amount);
    static std::string ListFolder(const std::string& folder, int32_t depth); // below that of the player's files
    CancellationSource _ctsPrewarm;
    RunSlot _squadWarMembers;           // their listing; a new menu ends the former one
    std::vector<std::string> _fakeUids; // the next one first
    bool _switchedScrollDeployunitsItemData = false, _switchedScrollDeployunitsItemDataInit = false;
};

} // namespace orvanta
