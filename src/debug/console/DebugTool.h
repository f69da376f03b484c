#pragma once

#include "engine/base/Event.h"
#include "engine/base/Value.h"
#include "tools/chain/ToolBase.h"

namespace orvanta {

class Container;
class DebugHelper;
class UIFormDebugPanel;

struct MapSectionDebugData {
    bool ReplaceMapSection = false;
    Ref<Dictionary> MapSection;
};

struct Debug_LockedShopItemInfo {
    int32_t Code = 0;
    std::string UnlockDesc;
};

// The debug menu, and the switches that it sets for others. Rows are added in ../sections, a file for each section:
// one call for each row, in the order in which the tester sees them.
class DebugTool : public ToolBase {
public:
    DebugTool(MapView* view, Container& services, DebugHelper& debugHelper);
    ~DebugTool() override;
    Task<> SetupTool(CancellationToken cancellationToken) override;
    void ShowForm();
    void CloseForm(); // It only hides the menu, for rows that need the screen.
    static std::string RootMenu();

    enum class PoolDisable : int32_t { none = 0, particles = 1, all = 2 }; // what the object pool does not keep
    BOOST_DESCRIBE_NESTED_ENUM(PoolDisable, none, particles, all)
    inline static PoolDisable DISABLE_POOL = PoolDisable::none;
    inline static bool PrewarmBeforePrewarm = true; // a run that writes prewarm lists loads all known ones first
    inline static bool UnionWithExistPrewarmDataFile = true; // it adds to the lists that a former run wrote
    inline static bool disableAnimators = false;             // of forms, once they are open
    inline static bool AllowedOnProd = false;                // the debug console, on production servers
    inline static bool ShowCatalogLogs = false;
    inline static bool ShowHideGUIBy4Fingers = false;       // in place of a support request
    inline static bool KillSpaceportJobs = false;           // no harvest starts
    inline static bool BIG_LIMIT = false;                   // of requests for card fragments
    inline static bool STORE_SUBSCRIPTIONS_ENABLED = false; // whatever the configuration says
    inline static int32_t DebugRubin = 0;                   // a forced rubin code
    inline static bool CatalogPrewarmLabelLocationHandleNoRelease = false;
    inline static bool CatalogPrewarmLabelLocationHandleAtOnceRelease = false;
    inline static bool RandomSound = true, sound_3d = true; // the load test of sounds
    inline static float sound_delay = 1;                    // seconds between two of them
    inline static float BatteryEmulate = -1;                // in place of the battery's charge; -1: off
    inline static bool DefaultLandSkin = false;             // whatever land the world names
    inline static std::string LandCatalogName;              // in place of the base's own land
    inline static std::string BattleLandCatalogName;        // in place of the land that is fought on
    inline static MapSectionDebugData MapSectionDebug;      // in place of the map of the next world
    static constexpr std::string_view LogsOnScreenPrefsKey = "logs_on_screen";
    static bool SHOW_LOGS_ON_SCREEN(); // kept between runs; never on the players' servers
    static void SetShowLogsOnScreen(bool show);
    inline static Event<> OnLogOnScreenChangedEvent;
    inline static Event<Value> OnFpsInfoClicked;     // the frame-rate check box of the debug console
    inline static bool RecoverOpponentMines = false; // On test servers, sprung traps of the opponent are armed again.
    inline static bool OldBattleResult = false;      // Battles end with the older screen.
    inline static bool MATCHMAKING_DEBUG = false;    // The battle screen offers to tell why this opponent was chosen.
    inline static Event<bool> SCROLL_MASK_SWITCHED;  // The deploy bars then clip their cards, or cease to.
    inline static bool EnableAsyncInstantiateUnits = true;
    inline static bool ShowShieldActivationAfterAttackMessage = false;
    inline static bool DontSaveWhatsNewInPrefs = false;             // The news are told at every start.
    inline static bool UsePassDebugValues = false;                  // The season pass then takes this date for today.
    inline static int32_t PassDay = 0, PassMonth = 0, PassYear = 0; // A part that is not set stays today's.
    inline static std::vector<int32_t> QueuedBuildingUnlocks; // The home view writes these classes into the world.
    inline static std::map<std::string, Debug_LockedShopItemInfo> LockedShopItems; // They are locked in any case.
    static inline bool BuilderBlackHoleStateChangeTest = false;
    inline static bool ReleaseMapObjectByClassIdMode = false, NewShop = false;
    static void ReleaseMapObjectByClassId(MapObject& obj);

protected:
    void Initialize() override;
    void UnsubscribeToEvents() override;
    void AddAllForms() override;
    virtual void OnCreateSections() {} // A game adds its own here,
    virtual void OnCreateElements() {} // and its rows here.

    // For the sections
    void AddButton(std::string_view section, std::string label, Callback<void()> onClick);
    void AddCheckBox(std::string_view section, std::string label, bool value, Callback<void()> onClick);
    void AddSwitch(std::string_view section, std::string label, bool& value); // a check box that flips it
    void Restart();                       // It keeps the commands that were not sent yet.
    void RestartAndReinitPlatformItems(); // The switches then show their new values.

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

    void AddFormsMenu();
    void AddChangeAsteroidForm();
    void OpenAtHome(const std::function<Ref<ToolBase>(MapView*)>& make); // nothing happens on other maps
    void AddAdsMenu();
    void AddLuaMenu();
    void AddRateMenu();
    static Task<> RateInfoHandler();
    static Task<> AddOneDayPassedToRateInfoHandler();
    void AddMiscMenu();
    void AddMiscBatteryMenu();
    void AddThresholdMenus();
    void ReloadInbox();
    void ShowActiveStoreSubscription();
    void ControlDeployUnitsScrollMask();
    void OpenPackInfoTool();
    void Create10LocalPushes();
    void AddMessages();
    static Task<> AddMessagesRouting(Ref<DebugTool> self, int32_t count);

    Container& _services;
    DebugHelper& _debugHelper;
    bool _switchedScrollDeployunitsItemData = false, _switchedScrollDeployunitsItemDataInit = false;
};

} // namespace orvanta
