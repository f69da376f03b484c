/*
 * Gives code that the container did not create two ways to reach it. A ServiceSlot holds the
 * address of one shared service, written by Fill and read through the arrow; a FactorySlot holds
 * nothing and asks the container for a factory at each Create. Both depend on Fill having run, and
 * both lose their container side when ForgetServices runs. A shared service needs a member here
 * and an entry in SetServices, while a factory slot needs only its member.
 */
#pragma once

#include "engine/base/Error.h"

namespace orvanta {

// Declarations are enough here, because a slot stores just a pointer and a factory slot stores
// nothing. Code that calls a method of a service must include the header of that service itself,
// and this header stays cheap to include.
class AbTestHelper;
class AccountSelectTool;
class ActionEventListener;
class App;
class AppGlobalState;
class AppLoadingProfiler;
class AppViews;
class AskForReviewSupport;
class AsteroidsCampaignTool;
class AsteroidsRuzozCampaignTool;
class AsyncTargetWatcher;
class BackPlateRenderMgr;
class BaseEditorTool;
class BatteryLevel;
class BattleActionFactory;
class BattleMusicController;
class BattleResultHelper;
class BattleResultInfoTool;
class BenchmarkManager;
class BlurScreenManager;
class BoostHelper;
class BrowserManager;
class BubbleCanvases;
class BuildSettingsAsset;
class BuilderMusicController;
class BuildingCollisionMgr;
class BuyPremiumPassInfoTool;
class CameraModeChangeHelper;
class CameraPlayer;
class CardsHelper;
class ChangeAsteroidTool;
class ComicsTool;
class CommandCenterProgressInfoTool;
class ConfigLoader;
class ConfigQueryHelpers;
class CrashReportHelper;
class CustomSupportManager;
class DODAdevizuZezoror;
class DebugHelper;
class DeepIntegrationHelper;
class DeepIntegrationManager;
class DeepIntegrationTool;
class DeploySettingsHelper;
class DeployTool;
class DialogsHelper;
class DialogsTool;
class DonateUnitsTool;
class EngineerTool;
class EvolutionTool;
class FluentSender;
class FlyBy;
class FpsCounter;
class FragmentsInfoTool;
class FriendsManager;
class FriendsTool;
class FullScreenChatTool;
class GameCamera;
class GameShorter;
class GraphicSettingsMgr;
class GuiVfxEffectController;
class HallOfFameTool;
class HalvexGameChat;
class HalvexGameDonate;
class HalvexGameInstantReplay;
class HalvexSafeHub;
class HalvexSquadRoom;
class InboxHelper;
class InfoUpgradeSetup;
class InfoUpgradeSetupHelper;
class InventoryV2Tool;
class LaboratoryResearchTool;
class LandSkinsHelper;
class LaunchOptions;
class LibModel;
class LibModifiers;
class LibProcessor;
class LocaleManager;
class LoginInputTool;
class LuaHelper;
class LuaTutorials;
class MainBuilderTool;
class MapObjectFactory;
class MessageBoxNotification;
class MessageBoxTool;
class MessagesManager;
class MicroPassHelper;
class MicroPassTool;
class ModuleInfoTool;
class NickNameHelper;
class OrvantaPassLuaHelper;
class OrvantaPortTool;
class PassPremiumRewardLineInfoTool;
class PerformanceMonitor;
class PlayerPrefsManager;
class PopupsManager;
class PrewarmManager;
class PrewarmProfiler;
class PrivacyPolicyHelper;
class ProtocolCipher;
class QualityManager;
class RenderCamera;
class ReplayTool;
class RequestDonateFragmentsMVVMTool;
class RequestHelper;
class ResourcesHelper;
class ResourcesManager;
class ResourcesQuality;
class RewardedVideoManager;
class RouletteV2Helper;
class RuzozBaseHelper;
class RuzozBaseTool;
class RuzozHelper;
class RuzozInfoTool;
class RuzozResourcesTool;
class ScreenTimeout;
class SelectBaseTool;
class SelectModuleMVVMTool;
class SelectedObjectPool;
class SettingsTool;
class SharingHelpers;
class ShopItemIconCollection;
class ShopSupplyHelper;
class ShopTool;
class SignalBus;
class SimulateBattleHelper;
class SimulateBattleManager;
class Social;
class SocialConnectionHelper;
class SocialHelpers;
class SocialTool;
class SoundSettingsTool;
class SquadEventHelper;
class SquadEventRewardInfoTool;
class SquadTasksRankTool;
class SquadTool;
class SquadWarDamageDoneTool;
class SquadWarHelper;
class SquadWarMemberEditTool;
class SquadWarResultsMVVMTool;
class StatSender;
class Steam;
class StoreSubscriptionsHelper;
class StreamingManager;
class SupportManager;
class SyncQueue;
class SyncQueueChecker;
class TTSManager;
class TVTool;
class TargetWatcher;
class TasksHelper;
class TavikHolder;
class TextureDownloadHelper;
class TextureDownloadManager;
class Tools;
class TopCamera;
class TopHelper;
class TopTool;
class TournamentFAQTool;
class TvHelper;
class UICamera;
class UIDHelper;
class UIFormManager;
class UIFormProxy;
class UnitsInBattleConfigsHelper;
class UniversalBoxHelper;
class UniversalBoxTool;
class UnlockersHelper;
class UserInfo;
class UserProfileHelper;
class UserProfileTool;
class UwpHelper;
class VideoAdsTool;
class WallRenderMgr;
class WebViewHelper;
class ZergBaseTutorialTool;
class ZikkuratRuzozTool;
class ZoAudioManager;
class ZoEventsHelper;
class ZoIdStatus;
class ZoIdUrlProvider;
class ZoIdWebGLLibHelper;

// One slot of the locator below: none until the container has made the service.
template <class T> class ServiceSlot {
public:
    // Keeps the address and copies nothing, so the service must live until the slot is cleared or
    // set again. The parameter is a plain reference, so a temporary object does not bind to it.
    ServiceSlot& operator=(T& service) {
        _service = &service;
        return *this;
    }
    // Forgets the address without destroying the service. From here on the slot behaves as it did
    // before it was filled.
    void Clear() { _service = nullptr; }
    // Lets a caller test the slot in an if without the risk of the exception below. Being
    // explicit, it keeps a slot from turning silently into a number in arithmetic or comparisons.
    explicit operator bool() const { return _service != nullptr; }
    // Const speaks of the slot, not of the service: a const slot still hands out a T that can be
    // changed.
    T& operator*() const {
        // Turns a use that comes too early, or after Clear, into an exception at the place of the
        // call. Without it the null pointer would be dereferenced, which is undefined behaviour
        // and may show up far from its cause.
        if (_service == nullptr) {
            throw InvalidOperationError("the service was asked for before the container has made it");
        }
        return *_service;
    }
    // The inner star is the slot itself and the outer one calls the operator above, so the arrow
    // has the same check. Holder::App->... on an empty slot throws before any method of the
    // service is entered.
    T* operator->() const { return &**this; }
    // For callers that can go on without the service: it does not throw, so the result has to be
    // tested before use.
    T* Get() const { return _service; } // may be none

private:
    // The null initializer is a constant, so a static slot is already empty before constructors of
    // other static objects run; one that reads it too early gets the exception, not a random
    // address. The pointer is neither atomic nor locked, so other threads may read it only once
    // the filling is done, and must have stopped before it is cleared.
    T* _service = nullptr;
};

// Being inline, this is one variable for the whole program, shared by the factory slots of all
// types. SetServices writes it: null before Fill, the container while the game runs, null again
// after ForgetServices. It does not own the container.
inline Container* factorySlotContainer = nullptr; // of the running game

// Makes a new T at each call: these arguments first, then services. Include engine/base/Container.h where you call it.
template <class T> class FactorySlot {
public:
    // The argument types choose the factory, after decay has removed references, const and array
    // bounds. Create("x", 5) looks for Factory<T, const char*, int>, and a const std::string&
    // counts as std::string. No conversion is made for that choice: an int passed where the
    // factory is declared with int64_t names another factory type, so cast or construct the
    // argument at the call.
    template <class... Args> Ref<T> Create(Args&&... args) const {
        // The factory may know a template or a subclass.
        using Made = Factory<T, std::decay_t<Args>...>;
        // The factory is looked up at each call and nothing is cached, so a slot needs no clearing
        // of its own. Call this only between Fill and ForgetServices, since the container pointer
        // is null outside that time. The arguments are forwarded, so one passed with std::move may
        // be empty afterwards.
        return Services<T>()->template Get<Made>().Create(std::forward<Args>(args)...);
    }
    // Returns the slot itself, so that callers write Holder::DeployToolFactory->Create(...) with
    // the same arrow as for a service. There is no check here, as a factory slot has no empty
    // state.
    const FactorySlot* operator->() const { return this; }

private:
    // The unused template parameter is needed. It makes the call in Create depend on T, so the
    // compiler looks into Container only when Create is instantiated. With a direct use of
    // factorySlotContainer this header would need the full definition of Container, and so would
    // the files that include it.
    template <class> static Container* Services() { return factorySlotContainer; }
};

// The main services for code that the container does not create: map objects, components, static helpers, scripts.
// Filled once when the program starts, read-only afterwards; the container owns what stands here.
class StaticDependenciesHolder {
public:
    // A factory that is itself kept as a service: it is fetched from the container once, during
    // Fill, and not at each call like the factory slots further down. It is the factory that takes
    // no arguments.
    static inline ServiceSlot<Factory<ActionEventListener>> ActionEventListenerFactory;
    // The type is written with its namespace because the member has the same name. Inside the
    // class the bare name would mean the member once it is declared, and a name that changes its
    // meaning within a class is an error.
    static inline ServiceSlot<orvanta::ZoEventsHelper> ZoEventsHelper;
    static inline ServiceSlot<orvanta::InfoUpgradeSetup> InfoUpgradeSetup;
    static inline ServiceSlot<orvanta::ZoIdUrlProvider> ZoIdUrlProvider;
    static inline ServiceSlot<orvanta::UwpHelper> UwpHelper;
    // The type needs no namespace here, because no member of this class is called
    // PlayerPrefsManager.
    static inline ServiceSlot<PlayerPrefsManager> StoredPrefsManager;
    static inline ServiceSlot<orvanta::RewardedVideoManager> RewardedVideoManager;
    static inline ServiceSlot<orvanta::Social> Social;
    static inline ServiceSlot<orvanta::HalvexGameChat> HalvexGameChat;
    static inline ServiceSlot<orvanta::HalvexGameDonate> HalvexGameDonate;
    static inline ServiceSlot<orvanta::HalvexSafeHub> HalvexSafeHub;
    static inline ServiceSlot<orvanta::HalvexGameInstantReplay> HalvexGameInstantReplay;
    static inline ServiceSlot<orvanta::HalvexSquadRoom> HalvexSquadRoom;
    static inline ServiceSlot<orvanta::SyncQueue> SyncQueue;
    static inline ServiceSlot<orvanta::ProtocolCipher> ProtocolCipher;
    static inline ServiceSlot<orvanta::BatteryLevel> BatteryLevel;
    static inline ServiceSlot<orvanta::ConfigLoader> ConfigLoader;
    static inline ServiceSlot<orvanta::App> App;
    static inline ServiceSlot<orvanta::SupportManager> SupportManager;
    // Holds the asset with the values that the build writes, such as the versions and the server
    // addresses. The slot is named without the Asset of its type, so search for both names when
    // you look for its users.
    static inline ServiceSlot<orvanta::BuildSettingsAsset> BuildSettings;
    static inline ServiceSlot<orvanta::LaunchOptions> LaunchOptions;
    static inline ServiceSlot<orvanta::SharingHelpers> SharingHelpers;
    static inline ServiceSlot<orvanta::TopHelper> TopHelper;
    // The slot and its type differ only in case, which makes them two names for the compiler.
    // SetAll takes T from the type on the left, so the container is asked for TvHelper, whatever
    // the slot is called.
    static inline ServiceSlot<orvanta::TvHelper> TVHelper;
    static inline ServiceSlot<orvanta::SocialConnectionHelper> SocialConnectionHelper;
    static inline ServiceSlot<orvanta::LibModifiers> LibModifiers;
    static inline ServiceSlot<orvanta::LibProcessor> LibProcessor;
    static inline ServiceSlot<orvanta::GameCamera> GameCamera;
    static inline ServiceSlot<orvanta::CameraModeChangeHelper> CameraModeChangeHelper;
    static inline ServiceSlot<orvanta::UIFormManager> UIFormManager;
    static inline ServiceSlot<orvanta::BubbleCanvases> BubbleCanvases;
    static inline ServiceSlot<orvanta::ResourcesManager> ResourcesManager;
    static inline ServiceSlot<orvanta::UICamera> UICamera;
    static inline ServiceSlot<orvanta::TopCamera> TopCamera;
    static inline ServiceSlot<orvanta::StatSender> StatSender;
    static inline ServiceSlot<orvanta::RequestHelper> RequestHelper;
    static inline ServiceSlot<orvanta::ScreenTimeout> ScreenTimeout;
    static inline ServiceSlot<orvanta::SelectedObjectPool> SelectedObjectPool;
    static inline ServiceSlot<orvanta::RenderCamera> RenderCamera;
    static inline ServiceSlot<orvanta::TextureDownloadManager> TextureDownloadManager;
    static inline ServiceSlot<orvanta::TextureDownloadHelper> TextureDownloadHelper;
    static inline ServiceSlot<orvanta::PerformanceMonitor> PerformanceMonitor;
    static inline ServiceSlot<orvanta::FlyBy> FlyBy;
    static inline ServiceSlot<orvanta::LocaleManager> LocaleManager;
    static inline ServiceSlot<orvanta::UserInfo> UserInfo;
    static inline ServiceSlot<orvanta::SquadEventHelper> SquadEventHelper;
    static inline ServiceSlot<orvanta::MessagesManager> MessagesManager;
    static inline ServiceSlot<orvanta::BlurScreenManager> BlurScreenManager;
    static inline ServiceSlot<orvanta::AppGlobalState> AppGlobalState;
    static inline ServiceSlot<orvanta::AppViews> AppViews;
    static inline ServiceSlot<orvanta::BrowserManager> BrowserManager;
    static inline ServiceSlot<orvanta::PopupsManager> PopupsManager;
    static inline ServiceSlot<orvanta::CustomSupportManager> CustomSupportManager;
    static inline ServiceSlot<orvanta::DeepIntegrationManager> DeepIntegrationManager;
    static inline ServiceSlot<orvanta::ConfigQueryHelpers> ConfigQueryHelpers;
    static inline ServiceSlot<orvanta::FpsCounter> FPSCounter;
    // Look for SignalBus when you search for the class behind this slot: the two names share only
    // a part.
    static inline ServiceSlot<orvanta::SignalBus> Signals;
    static inline ServiceSlot<orvanta::TavikHolder> TavikHolder;
    static inline ServiceSlot<orvanta::UserProfileHelper> UserProfileHelper;
    static inline ServiceSlot<orvanta::StreamingManager> StreamingManager;
    static inline ServiceSlot<orvanta::BenchmarkManager> BenchmarkManager;
    static inline ServiceSlot<orvanta::TargetWatcher> TargetWatcher;
    static inline ServiceSlot<orvanta::FriendsManager> FriendsManager;
    static inline ServiceSlot<orvanta::SocialHelpers> SocialHelpers;
    static inline ServiceSlot<orvanta::SyncQueueChecker> SyncQueueChecker;
    static inline ServiceSlot<orvanta::UIDHelper> UidHelper;
    static inline ServiceSlot<orvanta::Steam> Steam;
    static inline ServiceSlot<orvanta::AskForReviewSupport> AskForReviewSupport;
    static inline ServiceSlot<orvanta::LibModel> LibModel;
    // A shared service in spite of its name. The arrow leads to the one BattleActionFactory of the
    // container, with that class's own methods, and not to FactorySlot::Create. The same holds for
    // MapObjectFactory below.
    static inline ServiceSlot<orvanta::BattleActionFactory> BattleActionFactory;
    static inline ServiceSlot<orvanta::TTSManager> TTSManager;
    static inline ServiceSlot<orvanta::DialogsHelper> DialogsHelper;
    static inline ServiceSlot<orvanta::ShopItemIconCollection> ShopItemIconCollection;
    static inline ServiceSlot<orvanta::DeepIntegrationHelper> DeepIntegrationHelper;
    static inline ServiceSlot<orvanta::StoreSubscriptionsHelper> StoreSubscriptionsHelper;
    static inline ServiceSlot<orvanta::QualityManager> QualityManager;
    static inline ServiceSlot<orvanta::FluentSender> FluentSender;
    static inline ServiceSlot<orvanta::BattleMusicController> BattleMusicController;
    static inline ServiceSlot<orvanta::BuilderMusicController> BuilderMusicController;
    static inline ServiceSlot<orvanta::DebugHelper> DebugHelper;
    static inline ServiceSlot<orvanta::LandSkinsHelper> LandSkinsHelper;
    static inline ServiceSlot<orvanta::RuzozHelper> RuzozHelper;
    static inline ServiceSlot<orvanta::RuzozBaseHelper> RuzozBaseHelper;
    static inline ServiceSlot<orvanta::InboxHelper> InboxHelper;
    static inline ServiceSlot<orvanta::RouletteV2Helper> RouletteV2Helper;
    static inline ServiceSlot<orvanta::ZoIdStatus> ZoIdStatus;
    static inline ServiceSlot<orvanta::SimulateBattleHelper> SimulateBattleHelper;
    static inline ServiceSlot<orvanta::BattleResultHelper> BattleResultHelper;
    static inline ServiceSlot<orvanta::PrivacyPolicyHelper> PrivacyPolicyHelper;
    // The container is asked for ZoAudioManager. A class registered only as AudioManager would not
    // fill this slot.
    static inline ServiceSlot<orvanta::ZoAudioManager> AudioManager;
    static inline ServiceSlot<orvanta::TasksHelper> TasksHelper;
    static inline ServiceSlot<orvanta::SquadWarHelper> SquadWarHelper;
    static inline ServiceSlot<orvanta::CardsHelper> CardsHelper;
    static inline ServiceSlot<orvanta::OrvantaPassLuaHelper> OrvantaPassLuaHelper;
    static inline ServiceSlot<orvanta::GuiVfxEffectController> GUIVfxEffectController;
    static inline ServiceSlot<orvanta::UniversalBoxHelper> UniversalBoxHelper;
    static inline ServiceSlot<orvanta::DeploySettingsHelper> DeploySettingsHelper;
    static inline ServiceSlot<orvanta::LuaHelper> LuaHelper;
    static inline ServiceSlot<orvanta::LuaTutorials> LuaTutorials;
    // The type is AppLoadingProfiler, while the PrewarmProfiler that follows is a separate service
    // with a slot of its own.
    static inline ServiceSlot<orvanta::AppLoadingProfiler> LoadingProfiler;
    static inline ServiceSlot<orvanta::PrewarmProfiler> PrewarmProfiler;
    static inline ServiceSlot<orvanta::BackPlateRenderMgr> BackplateRender;
    static inline ServiceSlot<orvanta::BuildingCollisionMgr> BuildingCollisionMgr;
    static inline ServiceSlot<orvanta::GraphicSettingsMgr> GraphicSettingsMgr;
    static inline ServiceSlot<orvanta::PrewarmManager> PrewarmManager;
    static inline ServiceSlot<orvanta::ResourcesQuality> ResourcesQuality;
    static inline ServiceSlot<orvanta::AsyncTargetWatcher> AsyncTargetWatcher;
    // One shared object. The separate tools come from the factory slots below, which make a new
    // one at each call.
    static inline ServiceSlot<orvanta::Tools> ToolsRoot;
    static inline ServiceSlot<orvanta::MapObjectFactory> MapObjectFactory;
    static inline ServiceSlot<orvanta::UnlockersHelper> UnlockersHelper;
    static inline ServiceSlot<orvanta::MicroPassHelper> MicroPassHelper;
    static inline ServiceSlot<orvanta::NickNameHelper> NickNameHelper;
    static inline ServiceSlot<orvanta::ResourcesHelper> ResourcesHelper;
    static inline ServiceSlot<orvanta::AbTestHelper> AbTestHelper;
    static inline ServiceSlot<orvanta::CrashReportHelper> CrashReportHelper;
    static inline ServiceSlot<orvanta::WallRenderMgr> WallRenderMgr;
    static inline ServiceSlot<orvanta::UnitsInBattleConfigsHelper> UnitsInBattleConfigsHelper;
    static inline ServiceSlot<orvanta::ZoIdWebGLLibHelper> ZoIdWebGLLibHelper;
    // Only the case of the first letters tells the slot from its type, so copy both names exactly.
    static inline ServiceSlot<orvanta::DODAdevizuZezoror> DodAdevizuZezoror;
    static inline ServiceSlot<orvanta::WebViewHelper> WebViewHelper;
    static inline ServiceSlot<orvanta::ShopSupplyHelper> ShopSupplyHelper;
    static inline ServiceSlot<orvanta::BoostHelper> BoostHelper;

    // Objects that are new at each call
    static inline FactorySlot<orvanta::SquadWarDamageDoneTool> SquadWarDamageDoneToolFactory;
    // Not to be confused with the InfoUpgradeSetup slot above: that one is a shared service, and
    // this one makes a new InfoUpgradeSetupHelper for each Create.
    static inline FactorySlot<orvanta::InfoUpgradeSetupHelper> InfoUpgradeSetupHelperFactory;
    static inline FactorySlot<orvanta::LoginInputTool> LoginInputToolFactory;
    static inline FactorySlot<orvanta::AccountSelectTool> AccountSelectToolFactory;
    static inline FactorySlot<orvanta::GameShorter> GameShorterFactory;
    // Makes a UIFormProxy and is separate from the shared UIFormManager slot.
    static inline FactorySlot<orvanta::UIFormProxy> FormProxyFactory;
    static inline FactorySlot<orvanta::CameraPlayer> CameraPlayerFactory;
    static inline FactorySlot<orvanta::SelectBaseTool> SelectBaseToolFactory;
    // The name does not restrict the arguments. As in the other factory slots, what is passed to
    // Create decides which factory of FriendsTool is used.
    static inline FactorySlot<orvanta::FriendsTool> FriendsToolFactoryWithObject;
    static inline FactorySlot<orvanta::TopTool> TopToolFactory;
    static inline FactorySlot<orvanta::OrvantaPortTool> OrvantaPortToolFactory;
    static inline FactorySlot<orvanta::FragmentsInfoTool> FragmentsInfoToolFactory;
    static inline FactorySlot<orvanta::LaboratoryResearchTool> LaboratoryResearchToolFactory;
    static inline FactorySlot<orvanta::SquadEventRewardInfoTool> SquadEventRewardInfoToolFactory;
    static inline FactorySlot<orvanta::SquadTasksRankTool> SquadTasksRankToolFactory;
    static inline FactorySlot<orvanta::DeployTool> DeployToolFactory;
    static inline FactorySlot<orvanta::ReplayTool> ReplayToolFactory;
    static inline FactorySlot<orvanta::PassPremiumRewardLineInfoTool> PassPremiumRewardLineInfoToolFactory;
    static inline FactorySlot<orvanta::MainBuilderTool> MainBuilderToolFactory;
    static inline FactorySlot<orvanta::ChangeAsteroidTool> ChangeAsteroidToolFactory;
    static inline FactorySlot<orvanta::BaseEditorTool> BaseEditorToolFactory;
    static inline FactorySlot<orvanta::VideoAdsTool> VideoAdsToolFactory;
    static inline FactorySlot<orvanta::TournamentFAQTool> TournamentFAQToolFactory;
    static inline FactorySlot<orvanta::SquadTool> SquadToolFactory;
    static inline FactorySlot<orvanta::AsteroidsRuzozCampaignTool> AsteroidsRuzozCampaignToolFactory;
    static inline FactorySlot<orvanta::RuzozBaseTool> RuzozBaseToolFactory;
    static inline FactorySlot<orvanta::ZergBaseTutorialTool> ZergBaseTutorialToolFactory;
    // Makes a ZikkuratRuzozTool; the slot name leaves out the middle word.
    static inline FactorySlot<orvanta::ZikkuratRuzozTool> ZikkuratToolFactory;
    static inline FactorySlot<orvanta::RuzozResourcesTool> RuzozResourcesToolFactory;
    static inline FactorySlot<orvanta::SelectModuleMVVMTool> SelectModuleToolFactory;
    static inline FactorySlot<orvanta::RequestDonateFragmentsMVVMTool> RequestDonateFragmentsToolFactory;
    static inline FactorySlot<orvanta::SquadWarMemberEditTool> SquadWarMemberEditToolFactory;
    static inline FactorySlot<orvanta::DialogsTool> DialogsToolFactory;
    static inline FactorySlot<orvanta::UserProfileTool> UserProfileToolFactory;
    // Makes a BuyPremiumPassInfoTool, so a search for the slot's name does not lead to the class.
    static inline FactorySlot<orvanta::BuyPremiumPassInfoTool> BuyGoldPassInfoToolFactory;
    static inline FactorySlot<orvanta::AsteroidsCampaignTool> AsteroidCampaignToolFactory;
    static inline FactorySlot<orvanta::DeepIntegrationTool> DeepIntegrationToolFactory;
    static inline FactorySlot<orvanta::EvolutionTool> EvolutionToolFactory;
    static inline FactorySlot<orvanta::RuzozInfoTool> RuzozInfoToolFactory;
    static inline FactorySlot<orvanta::EngineerTool> EngineerToolFactory;
    // Makes a SimulateBattleManager at each call, so two calls give two managers that the callers
    // must keep apart. The shared object of this group is the SimulateBattleHelper slot.
    static inline FactorySlot<orvanta::SimulateBattleManager> SimulateBattleFactory;
    static inline FactorySlot<orvanta::BattleResultInfoTool> BattleResultInfoToolFactory;
    static inline FactorySlot<orvanta::HallOfFameTool> HallOfFameToolFactory;
    static inline FactorySlot<orvanta::SocialTool> SocialToolFactory;
    static inline FactorySlot<orvanta::SoundSettingsTool> SoundSettingsToolFactory;
    static inline FactorySlot<orvanta::SettingsTool> SettingsToolFactory;
    // Makes an InventoryV2Tool, in spite of the different name.
    static inline FactorySlot<orvanta::InventoryV2Tool> NewInventoryToolFactory;
    // Makes a CommandCenterProgressInfoTool. Nothing in the name of the slot points to that class,
    // so go by the type when you follow a call.
    static inline FactorySlot<orvanta::CommandCenterProgressInfoTool> ColonizationPathToolFactory;
    static inline FactorySlot<orvanta::ComicsTool> ComicsToolFactory;
    static inline FactorySlot<orvanta::SquadWarResultsMVVMTool> SquadWarResultsMVVMToolFactory;
    static inline FactorySlot<orvanta::FullScreenChatTool> FullScreenChatToolFactory;
    static inline FactorySlot<orvanta::UniversalBoxTool> UniversalBoxToolFactory;
    static inline FactorySlot<orvanta::ModuleInfoTool> ModuleInfoToolFactory;
    static inline FactorySlot<orvanta::ShopTool> ShopToolFactory;
    // The case is the reverse of the TVHelper slot: here the type has the capitals and the slot
    // does not.
    static inline FactorySlot<orvanta::TVTool> TvToolFactory;
    static inline FactorySlot<orvanta::MessageBoxNotification> MessageBoxNotificationFactory;
    static inline FactorySlot<orvanta::MessageBoxTool> MessageBoxToolFactory;
    static inline FactorySlot<orvanta::MicroPassTool> MicroPassToolFactory;
    static inline FactorySlot<orvanta::DonateUnitsTool> DonateUnitsToolFactory;

    // Called once, by the installer.
    static void Fill(Container& container);
};

// The short name that the code uses.
using Holder = StaticDependenciesHolder;

} // namespace orvanta
