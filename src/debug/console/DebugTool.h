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

// A map that takes the place of that of each home base.
struct MapSectionDebug {
    Ref<Dictionary> MapSection;
    // Holds on test servers.
    bool ReplaceMapSection() const;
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
    void CloseForm(); // It only hides the menu, for rows that need the screen.
    static std::string RootMenu();

    // ---- Switches that are kept between runs
    inline static const StoredSwitch SHOW_LOGS_ON_SCREEN{"logs_on_screen"};
    inline static Event<> OnLogOnScreenChangedEvent;
    inline static const StoredSwitch DontSaveWhatsNewInPrefs{"dont_save_whats_new_in_prefs"};
    inline static const StoredSwitch MATCHMAKING_DEBUG{"matchmaking_debug"}; // Battles tell why this opponent came.
    inline static const StoredSwitch OldBattleResult{"old_battle_result", StoredSwitch::Servers::All};
    inline static const StoredSwitch OldSkinBattleResult{"old_skin_battle_result", StoredSwitch::Servers::All};
    static constexpr std::string_view ComicKey = "show_comic", DisablePrewarmPrefsKey = "disable_prewarm";

    // ---- Switches of this run: access, server and connection
    // Allows the debug console on production servers.
    inline static bool AllowedOnProd = false;
    inline static MapSectionDebug MapSectionDebugData;
    // Takes the place of the battery's charge, unless it is -1.
    inline static float BatteryEmulate = -1;
    // The gesture does this in place of a support request.
    inline static bool ShowHideGUIBy4Fingers = false;
    inline static bool SimulateBadInternet = false, DownloadAssetBundlesNeedRestart = true;
    // The frame-rate check box of the debug console raises it.
    inline static Event<Value> OnFpsInfoClicked;

    // ---- Of assets and objects
    // Tells what the object pool does not keep.
    enum class PoolDisable : int32_t { none = 0, particles = 1, all = 2 };
    BOOST_DESCRIBE_NESTED_ENUM(PoolDisable, none, particles, all)
    inline static PoolDisable DISABLE_POOL = PoolDisable::none;
    // A run that writes prewarm lists loads all known ones first.
    inline static bool FOUR_X_BENCHMARK = false; // The next benchmark plays its battles faster.
    inline static bool PrewarmBeforePrewarm = true;
    // The run adds to the lists that a former one wrote.
    inline static bool UnionWithExistPrewarmDataFile = true;
    inline static bool ShowAddressablesLogs = false, ShowDestroysLogs = false;
    inline static bool AddressablesPrewarmLabelsRequestByOneAsyncTest = false;
    inline static bool AddressablesPrewarmLabelAssetsRequestByOneAsyncTest = false;
    inline static bool AddressablesPrewarmLabelLocationHandleNoRelease = false;
    inline static bool AddressablesPrewarmLabelLocationHandleAtOnceRelease = false;
    inline static bool EnableAsyncInstantiateUnits = true;
    inline static bool ReleaseMapObjectByClassIdMode =
        false; // A tap on an object takes all of its kind off the screen.
    static void ReleaseMapObjectByClassId(const MapObject& object);
    // Both belong to the load test of sounds.
    inline static bool RandomSound = true, sound_3d = true;
    // Seconds between two sounds.
    inline static float sound_delay = 1;

    // ---- Of the base
    // The default land shows, whatever land the world names.
    inline static bool DefaultLandSkin = false;
    // They take the place of the land, unless they are empty.
    inline static std::string LandAddressablesName, BattleLandAddressablesName;
    // No harvest starts.
    inline static bool KillSpaceportJobs = false;
    // The keys are classes, which are locked in any case.
    inline static bool BuilderBlackHoleStateChangeTest = false; // The black hole shows a state of the menu.
    inline static std::map<std::string, Debug_LockedShopItemInfo> LockedShopItems;
    inline static bool UnlockShopItems = false; // The home view is to unlock those.

    // ---- Of battles
    // The code of a rubin that is forced.
    inline static int32_t DebugRubin = 0;
    inline static bool RecoverOpponentMines = false; // On test servers, sprung traps of the opponent are armed again.
    inline static bool ShowShieldActivationAfterAttackMessage = false;
    // The next battle uses it; -1 stands for none.
    inline static int32_t ATLAS_SKIN = -1, KRATOS_SKIN = -1, VODED_SKIN = -1, PROMETHEUS_SKIN = -1, HELIOS_SKIN = -1,
                          SHIP_SKIN = -1;
    inline static Event<bool> SCROLL_MASK_SWITCHED; // The deploy bars then clip their cards, or cease to.

    // ---- Of screens
    // The animators of forms stop once the forms are open.
    inline static bool disableAnimators = false;
    inline static bool NewShop = false, UI_MODE = false, SHOW_HP_IN_PREVIEW = false, ForceShowOldSettingsForm = false;
    // They are enabled, whatever the configuration says.
    inline static bool STORE_SUBSCRIPTIONS_ENABLED = false;
    // Requests for card fragments get a big limit.
    inline static bool FULL_SEASON_TIME = false; // The port tells the season's end to the second.
    inline static bool DONATE_TO_SELF = false;   // The player may answer his own requests in the chat.
    inline static bool BIG_LIMIT = false;
    // The push comes then in place of half a day before.
    inline static bool AddTournamentPushBeforeStart5min = false;
    inline static std::optional<bool> debugScroll; // The list of languages is long: without (true) or with a pool.
    inline static int32_t scrollItemsCount = 0;
    inline static bool UsePassDebugValues = false; // The season pass then takes this date for today.
    inline static int32_t PassDay = 0, PassMonth = 0, PassYear = 2020; // These values stand for today's.

protected:
    void Initialize() override;
    void UnsubscribeToEvents() override;
    void AddAllForms() override;
    // A game adds its own sections here.
    virtual void OnCreateSections() {}
    // A game adds its own rows here.
    virtual void OnCreateElements() {}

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
    // A check box flips the value.
    void AddSwitch(std::string_view section, std::string label, bool& value);
    void AddSwitch(std::string_view section, std::string label, const StoredSwitch& value);
    void AskForText(std::string title, std::string prompt, Callback<void(const std::string&)> answer);
    // Nothing happens on other maps.
    void Restart();                       // It keeps the commands that were not sent yet.
    void RestartAndReinitPlatformItems(); // The switches then show their new values.
    void OpenAtHome(const std::function<Ref<ToolBase>(MapView*)>& make);
    // There may be none.
    static BuilderMapView* Home();

    // Commands that only test servers know
    static Ref<ActionBase> TestCommand(std::string_view name, Ref<Dictionary> parameters = {});
    // Runs the command dry, then for real and at once; it tells why not.
    bool Run(const Ref<ActionBase>& command);
    void ForceRun(const Ref<ActionBase>& command);    // The server is to decide.
    void RunAndRestart(std::string_view testCommand); // Nothing happens when the rules refuse it.

    // PreviewMap tells what the levels mean.
    void LoadPreviewWorld(const OrderedMap<int32_t, int32_t>& levels, const OrderedMap<int32_t, Int2>& offsets = {});

    Container& _services;
    DebugHelper& _debugHelper;

private:
    // Builds the menu anew.
    void Init();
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
    // Attacks with what the answer holds.
    void AttackYourselfHandler();
    void AttackYourself(void (*adjust)(SyncData& response));
    static void AsPvp(SyncData& response);
    static void AsSquadWar(SyncData& response);
    static void AsSquadWarOfBenchmark(SyncData& response);
    // With nullptr, the battles run as they were recorded.
    void StartBenchmark(void (*adjust)(SyncData& response));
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
    bool AddFakeUnitsToSquad(const Ref<Dictionary>& world, int32_t unit); // It tells why not.

    // Squad wars
    void ListSquadWarPlayers(std::string_view group, bool enemy);
    static Task<> CreateSquadWarMembersMenu(Ref<DebugTool> self);
    void FillSquadWarMembersMenu(std::string_view group, const std::optional<Halvex::SquadWarSquad>& squad);

    void ShowBattleResult(const Ref<BattleResultInfo>& info);

    // Skins, cards and lands
    void AddFragment(int32_t cardClass, int32_t fragment);
    // Adds those that its next level wants.
    void FillMissingFragments(int32_t cardClass);
    void UpgradeSkin(int32_t cardClass);
    void SetSkin(int32_t owner, int32_t cardClass);
    void ResetHeroSkin(int32_t heroClass);
    void ResetShipSkin();
    void AddContainer(const std::string& container);
    void OpenContainer(const std::string& container);
    void SetBuilderSkin(std::string_view land);

    void ControlDeployUnitsScrollMask();
    void ReplaceMapWithOneObject();
    // Goes on until the menu closes.
    Task<> PrewarmLabels(std::vector<std::string> labels);
    Task<> PrewarmAllLabels();
    void ClearCacheAllLabelsHandler();
    void LoadAllLabelsAddressablesAndBlackHole();
    void LoadSkinUnitsLabelsAddressablesAndBlackHole();
    void LoadPreview1();
    void LoadPreview3();
    void AddStarsOrvantaPassSeason(int32_t stars);
    void AddMicroPassesResource(int32_t points);
    // The units of the hive get it.
    void AddUnitExp(int32_t amount);
    void AddDarkMatter(int32_t amount);
    void AddOrnamentMatter(int32_t amount);
    // Lists a folder below that of the player's files.
    static std::string ListFolder(const std::string& folder, int32_t depth);
    CancellationSource _ctsPrewarm;
    RunSlot _squadWarMembers;           // A new menu lists them once.
    std::vector<std::string> _fakeUids; // The next one comes first.
    bool _switchedScrollDeployunitsItemData = false, _switchedScrollDeployunitsItemDataInit = false;
};

} // namespace orvanta
