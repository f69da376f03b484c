#include "core/services/StaticDependenciesHolder.h"

#include "engine/base/Container.h"

namespace orvanta {

template <class... T> static void FillAll(Container& container, ServiceSlot<T>&... slots) {
    ((slots = container.Get<T>()), ...);
}

void StaticDependenciesHolder::Fill(Container& container) {
    factorySlotContainer = &container;
    ActionEventListenerFactory = container.Get<Factory<ActionEventListener>>();
    FillAll(container, ZoEventsHelper, InfoUpgradeSetup, ZoIdUrlProvider, UwpHelper, StoredPrefsManager,
            RewardedVideoManager, Social, HalvexGameChat, HalvexGameDonate, HalvexSafeHub, HalvexGameInstantReplay,
            HalvexSquadRoom, SyncQueue, ProtocolCipher, BatteryLevel, ConfigLoader, App, SupportManager, BuildSettings,
            LaunchOptions, SharingHelpers, TopHelper, TVHelper, SocialConnectionHelper, LibModifiers, LibProcessor,
            GameCamera, CameraModeChangeHelper, UIFormManager, BubbleCanvases, ResourcesManager, UICamera, TopCamera,
            StatSender, RequestHelper, ScreenTimeout, SelectedObjectPool, RenderCamera, TextureDownloadManager,
            TextureDownloadHelper, PerformanceMonitor, FlyBy, LocaleManager, UserInfo, SquadEventHelper,
            MessagesManager, BlurScreenManager, AppGlobalState, AppViews, BrowserManager, PopupsManager,
            CustomSupportManager, DeepIntegrationManager, ConfigQueryHelpers, FPSCounter, Signals, TavikHolder,
            UserProfileHelper, StreamingManager, BenchmarkManager, TargetWatcher, FriendsManager, SocialHelpers,
            SyncQueueChecker, UidHelper, Steam, AskForReviewSupport, LibModel, BattleActionFactory, TTSManager,
            DialogsHelper, ShopItemIconCollection, DeepIntegrationHelper, StoreSubscriptionsHelper, QualityManager,
            FluentSender, BattleMusicController, BuilderMusicController, DebugHelper, LandSkinsHelper, RuzozHelper,
            RuzozBaseHelper, InboxHelper, RouletteV2Helper, ZoIdStatus, SimulateBattleHelper, BattleResultHelper,
            PrivacyPolicyHelper, AudioManager, TasksHelper, SquadWarHelper, CardsHelper, OrvantaPassLuaHelper,
            GUIVfxEffectController, UniversalBoxHelper, DeploySettingsHelper, LuaHelper, LuaTutorials, LoadingProfiler,
            PrewarmProfiler, BackplateRender, BuildingCollisionMgr, GraphicSettingsMgr, PrewarmManager,
            ResourcesQuality, AsyncTargetWatcher, ToolsRoot, MapObjectFactory, UnlockersHelper, MicroPassHelper,
            NickNameHelper, ResourcesHelper, AbTestHelper, CrashReportHelper, WallRenderMgr, UnitsInBattleConfigsHelper,
            ZoIdWebGLLibHelper, DodAdevizuZezoror, WebViewHelper, ShopSupplyHelper, BoostHelper);
}

} // namespace orvanta
