#pragma once

#include "engine/base/Event.h"
#include "engine/base/Value.h"
#include "tools/chain/ToolBase.h"

namespace orvanta {

struct MapSectionDebugData {
    bool ReplaceMapSection = false;
    Ref<Dictionary> MapSection;
};

struct Debug_LockedShopItemInfo {
    int32_t Code = 0;
    std::string UnlockDesc;
};

class DebugTool : public ToolBase {
public:
    using ToolBase::ToolBase;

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
    inline static bool UsePassDebugValues = false; // The season pass then takes this date for today.
    inline static int32_t PassDay = 0, PassMonth = 0, PassYear = 0; // A part that is not set stays today's.
    inline static std::vector<int32_t> QueuedBuildingUnlocks; // The home view writes these classes into the world.
    inline static std::map<std::string, Debug_LockedShopItemInfo> LockedShopItems; // They are locked in any case.
    static inline bool BuilderBlackHoleStateChangeTest = false;
    inline static bool ReleaseMapObjectByClassIdMode = false, NewShop = false;
    static void ReleaseMapObjectByClassId(MapObject& obj);
};

} // namespace orvanta
