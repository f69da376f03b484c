/*
 * Fills and empties the process-wide service slots of the holder. Fill passes the running
 * container and ForgetServices passes none, and both go through SetServices, so one list of slots
 * serves start and shutdown alike. After ForgetServices the listed slots throw when they are
 * dereferenced, instead of leading to a service that may be gone.
 */
#include "core/services/StaticDependenciesHolder.h"

#include "core/services/ForgetServices.h"
#include "engine/base/Container.h"
#include "engine/base/tasks/Frame.h"

namespace orvanta {

// Clears every slot, and fills it anew if there is a container.
template <class... T> static void SetAll(Container* container, ServiceSlot<T>&... slots) {
    (slots.Clear(), ...);
    // The comma fold goes from left to right, so the slots are filled in the order of the caller's
    // list. Code that runs inside one Get can use the slots before it, but those after it are
    // still empty and throw. T comes from the slot's type, not from its name.
    if (container) ((slots = container->Get<T>()), ...);
}

// A new ServiceSlot must also be added to this list, or it stays empty for good. The position
// matters if making a service reads other slots.
static void SetServices(Container* container) {
    // Set before the slots, so that a service made during the filling can already use a
    // FactorySlot.
    factorySlotContainer = container;
    SetAll(container, Holder::ActionEventListenerFactory, Holder::ZoEventsHelper, Holder::InfoUpgradeSetup,
           Holder::ZoIdUrlProvider, Holder::UwpHelper, Holder::StoredPrefsManager, Holder::RewardedVideoManager,
           Holder::Social, Holder::HalvexGameChat, Holder::HalvexGameDonate, Holder::HalvexSafeHub,
           Holder::HalvexGameInstantReplay, Holder::HalvexSquadRoom, Holder::SyncQueue, Holder::ProtocolCipher,
           Holder::BatteryLevel, Holder::ConfigLoader, Holder::App, Holder::SupportManager, Holder::BuildSettings,
           Holder::LaunchOptions, Holder::SharingHelpers, Holder::TopHelper, Holder::TVHelper,
           Holder::SocialConnectionHelper, Holder::LibModifiers, Holder::LibProcessor, Holder::GameCamera,
           Holder::CameraModeChangeHelper, Holder::UIFormManager, Holder::BubbleCanvases, Holder::ResourcesManager,
           Holder::UICamera, Holder::TopCamera, Holder::StatSender, Holder::RequestHelper, Holder::ScreenTimeout,
           Holder::SelectedObjectPool, Holder::RenderCamera, Holder::TextureDownloadManager,
           Holder::TextureDownloadHelper, Holder::PerformanceMonitor, Holder::FlyBy, Holder::LocaleManager,
           Holder::UserInfo, Holder::SquadEventHelper, Holder::MessagesManager, Holder::BlurScreenManager,
           Holder::AppGlobalState, Holder::AppViews, Holder::BrowserManager, Holder::PopupsManager,
           Holder::CustomSupportManager, Holder::DeepIntegrationManager, Holder::ConfigQueryHelpers, Holder::FPSCounter,
           Holder::Signals, Holder::TavikHolder, Holder::UserProfileHelper, Holder::StreamingManager,
           Holder::BenchmarkManager, Holder::TargetWatcher, Holder::FriendsManager, Holder::SocialHelpers,
           Holder::SyncQueueChecker, Holder::UidHelper, Holder::Steam, Holder::AskForReviewSupport, Holder::LibModel,
           Holder::BattleActionFactory, Holder::TTSManager, Holder::DialogsHelper, Holder::ShopItemIconCollection,
           Holder::DeepIntegrationHelper, Holder::StoreSubscriptionsHelper, Holder::QualityManager,
           Holder::FluentSender, Holder::BattleMusicController, Holder::BuilderMusicController, Holder::DebugHelper,
           Holder::LandSkinsHelper, Holder::RuzozHelper, Holder::RuzozBaseHelper, Holder::InboxHelper,
           Holder::RouletteV2Helper, Holder::ZoIdStatus, Holder::SimulateBattleHelper, Holder::BattleResultHelper,
           Holder::PrivacyPolicyHelper, Holder::AudioManager, Holder::TasksHelper, Holder::SquadWarHelper,
           Holder::CardsHelper, Holder::OrvantaPassLuaHelper, Holder::GUIVfxEffectController,
           Holder::UniversalBoxHelper, Holder::DeploySettingsHelper, Holder::LuaHelper, Holder::LuaTutorials,
           Holder::LoadingProfiler, Holder::PrewarmProfiler, Holder::BackplateRender, Holder::BuildingCollisionMgr,
           Holder::GraphicSettingsMgr, Holder::PrewarmManager, Holder::ResourcesQuality, Holder::AsyncTargetWatcher,
           Holder::ToolsRoot, Holder::MapObjectFactory, Holder::UnlockersHelper, Holder::MicroPassHelper,
           Holder::NickNameHelper, Holder::ResourcesHelper, Holder::AbTestHelper, Holder::CrashReportHelper,
           Holder::WallRenderMgr, Holder::UnitsInBattleConfigsHelper, Holder::ZoIdWebGLLibHelper,
           Holder::DodAdevizuZezoror, Holder::WebViewHelper, Holder::ShopSupplyHelper, Holder::BoostHelper);
}

// Keeps the address of the container, which must therefore stay alive until ForgetServices has
// run.
void StaticDependenciesHolder::Fill(Container& container) {
    SetServices(&container);
}

// Destroys no service, since the slots hold plain pointers. Call it while the container still
// exists, as Frame::Shutdown may end work that uses the services.
void ForgetServices() {
    Frame::Shutdown(); // What still waits must not wake without them.
    // With no container the slots are only cleared, and the factory slots lose their container
    // too.
    SetServices(nullptr);
}

} // namespace orvanta
