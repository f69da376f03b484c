// The world model, rules, server and assets: one line binds one service.
#include "app/Installers.h"
#include "assets/CdnDnsFallback.h"
#include "assets/LoadingProgressState.h"
#include "assets/prewarm/PrewarmAssetCollector.h"
#include "assets/PrewarmManager.h"
#include "assets/ResourcesManager.h"
#include "assets/ResourcesQuality.h"
#include "assets/prewarm/SimulateBattleHelper.h"
#include "config/AbTestHelper.h"
#include "config/ConfigLoader.h"
#include "config/ConfigQueryHelpers.h"
#include "config/FirebaseWrapper.h"
#include "config/RuntimeConfigRefresher.h"
#include "core/EncryptedFile.h"
#include "core/MailRuHelper.h"
#include "core/MemoryManagement.h"
#include "core/SquadHelper.h"
#include "core/TextureDownloadHelper.h"
#include "core/UIDHelper.h"
#include "engine/base/Container.h"
#include "localisation/LocaleManager.h"
#include "model/LibModel.h"
#include "model/LibModifiers.h"
#include "model/LibProcessor.h"
#include "model/RequestHelper.h"
#include "model/SyncQueueChecker.h"
#include "model/ZoStorage.h"
#include "net/ConnectionHelper.h"
#include "net/HalvexGame.h"
#include "net/HalvexGameChat.h"
#include "net/HalvexGameChatClient.h"
#include "net/HalvexGameDonate.h"
#include "net/HalvexGameDonateClient.h"
#include "net/HalvexGameInstantReplay.h"
#include "net/HalvexSafeHub.h"
#include "net/HalvexSquadRoom.h"
#include "net/HalvexSyncQueueActiveTransport.h"
#include "net/HalvexTavikService.h"
#include "net/TavikHolder.h"
#include "net/TavikPrefsProvider.h"
#include "scripting/AsyncTargetWatcher.h"
#include "scripting/LuaConfigLoader.h"
#include "scripting/LuaFunctions.h"
#include "scripting/LuaHelper.h"
#include "scripting/LuaTutorials.h"
#include "scripting/MapObjectValueSource.h"
#include "scripting/ReloadLuaHelper.h"
#include "scripting/StartTutorialStatTracker.h"
#include "scripting/TutorialInputLockHelper.h"
#include "scripting/TutorialStatTracker.h"
#include "sync/ProtocolCipher.h"
#include "sync/ProtocolCryptAsyncHelper.h"
#include "sync/SyncQueue.h"

namespace orvanta {

// Adds one binding per line to the caller's container and keeps nothing itself. The lines stand in
// three groups: plain bindings, then those marked Eager, then those marked WithLifecycle. A suffix
// is chained on the result of Bind, so it applies to that line's service alone, and a new service
// belongs in the group of its suffix. Services bound elsewhere may lean on these:
// AskForReviewSupport looks up LibProcessor and LocaleManager through its own container, so both
// must be reachable from there.
void BindServicesOfData(Container& container) {
    container.Bind<ConnectionHelper>();
    container.Bind<ProtocolCipher>();
    container.Bind<EncryptedFile>();
    container.Bind<ProtocolCryptAsyncHelper>();
    container.Bind<ConfigLoader>();
    container.Bind<ZoStorage>();
    container.Bind<FirebaseWrapper>();
    container.Bind<AbTestHelper>();
    container.Bind<RuntimeConfigRefresher>();
    container.Bind<ConfigQueryHelpers>();
    container.Bind<MemoryManagement>();
    container.Bind<LibModifiers>();
    container.Bind<SquadHelper>();
    container.Bind<RequestHelper>();
    container.Bind<LibModel>();
    // AskForReviewSupport takes the current locale from here when it builds the feedback address.
    container.Bind<LocaleManager>();
    container.Bind<ResourcesManager>();
    container.Bind<ResourcesQuality>();
    container.Bind<PrewarmManager>();
    container.Bind<UIDHelper>();
    container.Bind<LuaConfigLoader>();
    container.Bind<LuaHelper>();
    container.Bind<LuaFunctions>();
    container.Bind<ReloadLuaHelper>();
    // A different type from MapObjectCachedValueSource in BindServicesOfScreens, so neither line
    // replaces the other.
    container.Bind<MapObjectValueSource>();
    container.Bind<LuaTutorials>();
    container.Bind<AsyncTargetWatcher>();
    container.Bind<SimulateBattleHelper>();
    container.Bind<PrewarmAssetCollector>();
    // StartTutorialStatTracker is a service of its own with an Eager mark further down; this one
    // has no mark.
    container.Bind<TutorialStatTracker>();
    container.Bind<TextureDownloadHelper>();
    container.Bind<LoadingProgressState>();
    container.Bind<CdnDnsFallback>();
    // The one binding here with As: it ties the class to ITavikServiceClient, so users can depend
    // on the interface and need not name the class. A replacement has to implement the same
    // interface.
    container.Bind<HalvexTavikService>().As<ITavikServiceClient>(); // the store is reached over the hub
    container.Bind<TavikPrefsProvider>();
    container.Bind<TavikHolder>();
    // The Eager group starts here. Keep the mark when a line moves, because without it the service
    // falls back to the plain kind of binding.
    container.Bind<TutorialInputLockHelper>().Eager();
    container.Bind<SyncQueueChecker>().Eager();
    container.Bind<StartTutorialStatTracker>().Eager();
    // From here to the end each service carries WithLifecycle. As with Eager, the mark is part of
    // the binding and has to move with the line.
    container.Bind<SyncQueue>().WithLifecycle();
    // AskForReviewSupport reads its thresholds (GetReviewOpts) and the player's fame from this
    // service.
    container.Bind<LibProcessor>().WithLifecycle();
    container.Bind<MailRuHelper>().WithLifecycle();
    container.Bind<HalvexGame>().WithLifecycle();
    container.Bind<HalvexSquadRoom>().WithLifecycle();
    // The chat and the chat client are two bindings, as are the donate pair below; removing one
    // leaves the other bound.
    container.Bind<HalvexGameChat>().WithLifecycle();
    container.Bind<HalvexGameChatClient>().WithLifecycle();
    container.Bind<HalvexGameDonateClient>().WithLifecycle();
    container.Bind<HalvexGameDonate>().WithLifecycle();
    container.Bind<HalvexSafeHub>().WithLifecycle();
    container.Bind<HalvexSyncQueueActiveTransport>().WithLifecycle();
    container.Bind<HalvexGameInstantReplay>().WithLifecycle();
}

} // namespace orvanta
