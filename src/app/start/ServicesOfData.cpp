// The world model, rules, server and assets: one line binds one service.
#include "app/start/Installers.h"
#include "assets/prewarm/PrewarmAssetCollector.h"
#include "assets/prewarm/PrewarmManager.h"
#include "assets/prewarm/SimulateBattleHelper.h"
#include "assets/remote/TextureDownloadHelper.h"
#include "assets/resources/CdnDnsFallback.h"
#include "assets/resources/LoadingProgressState.h"
#include "assets/resources/ResourcesManager.h"
#include "assets/resources/ResourcesQuality.h"
#include "config/AbTestHelper.h"
#include "config/ConfigLoader.h"
#include "config/ConfigQueryHelpers.h"
#include "config/FirebaseWrapper.h"
#include "config/RuntimeConfigRefresher.h"
#include "core/io/EncryptedFile.h"
#include "core/io/ProtocolCipher.h"
#include "core/io/ProtocolCryptAsyncHelper.h"
#include "engine/base/Container.h"
#include "features/squad/SquadHelper.h"
#include "localisation/LocaleManager.h"
#include "model/modifiers/LibModifiers.h"
#include "model/rules/LibProcessor.h"
#include "model/rules/RequestHelper.h"
#include "model/rules/SyncQueueChecker.h"
#include "model/world/LibModel.h"
#include "model/world/ZoStorage.h"
#include "net/hub/ConnectionHelper.h"
#include "net/hub/HalvexGame.h"
#include "net/hub/HalvexGameChat.h"
#include "net/hub/HalvexGameChatClient.h"
#include "net/hub/HalvexGameDonate.h"
#include "net/hub/HalvexGameDonateClient.h"
#include "net/hub/HalvexGameInstantReplay.h"
#include "net/hub/HalvexSafeHub.h"
#include "net/hub/HalvexSquadRoom.h"
#include "net/hub/HalvexSyncQueueActiveTransport.h"
#include "net/hub/HalvexTavikService.h"
#include "net/storage/TavikHolder.h"
#include "net/storage/TavikPrefsProvider.h"
#include "platform/account/MailRuHelper.h"
#include "platform/account/UIDHelper.h"
#include "render/quality/MemoryManagement.h"
#include "scripting/lua/LuaConfigLoader.h"
#include "scripting/lua/LuaFunctions.h"
#include "scripting/lua/LuaHelper.h"
#include "scripting/lua/MapObjectValueSource.h"
#include "scripting/lua/ReloadLuaHelper.h"
#include "scripting/tutorial/AsyncTargetWatcher.h"
#include "scripting/tutorial/LuaTutorials.h"
#include "scripting/tutorial/StartTutorialStatTracker.h"
#include "scripting/tutorial/TutorialInputLockHelper.h"
#include "scripting/tutorial/TutorialStatTracker.h"
#include "sync/queue/SyncQueue.h"

namespace orvanta {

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
    container.Bind<LocaleManager>();
    container.Bind<ResourcesManager>();
    container.Bind<ResourcesQuality>();
    container.Bind<PrewarmManager>();
    container.Bind<UIDHelper>();
    container.Bind<LuaConfigLoader>();
    container.Bind<LuaHelper>();
    container.Bind<LuaFunctions>();
    container.Bind<ReloadLuaHelper>();
    container.Bind<MapObjectValueSource>();
    container.Bind<LuaTutorials>();
    container.Bind<AsyncTargetWatcher>();
    container.Bind<SimulateBattleHelper>();
    container.Bind<PrewarmAssetCollector>();
    container.Bind<TutorialStatTracker>();
    container.Bind<TextureDownloadHelper>();
    container.Bind<LoadingProgressState>();
    container.Bind<CdnDnsFallback>();
    container.Bind<HalvexTavikService>().As<ITavikServiceClient>(); // the store is reached over the hub
    container.Bind<TavikPrefsProvider>();
    container.Bind<TavikHolder>();
    container.Bind<TutorialInputLockHelper>().Eager();
    container.Bind<SyncQueueChecker>().Eager();
    container.Bind<StartTutorialStatTracker>().Eager();
    container.Bind<SyncQueue>().WithLifecycle();
    container.Bind<LibProcessor>().WithLifecycle();
    container.Bind<MailRuHelper>().WithLifecycle();
    container.Bind<HalvexGame>().WithLifecycle();
    container.Bind<HalvexSquadRoom>().WithLifecycle();
    container.Bind<HalvexGameChat>().WithLifecycle();
    container.Bind<HalvexGameChatClient>().WithLifecycle();
    container.Bind<HalvexGameDonateClient>().WithLifecycle();
    container.Bind<HalvexGameDonate>().WithLifecycle();
    container.Bind<HalvexSafeHub>().WithLifecycle();
    container.Bind<HalvexSyncQueueActiveTransport>().WithLifecycle();
    container.Bind<HalvexGameInstantReplay>().WithLifecycle();
}

} // namespace orvanta
