// The world model, rules, server and assets: one line binds one service.
#include "app/start/Installers.h"
#include "core/io/ProtocolCryptAsyncHelper.h"
#include "engine/base/Container.h"
#include "model/rules/LibProcessor.h"
#include "model/rules/SyncQueueChecker.h"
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
#include "platform/account/MailRuHelper.h"
#include "scripting/tutorial/AsyncTargetWatcher.h"
#include "scripting/tutorial/StartTutorialStatTracker.h"
#include "scripting/tutorial/TutorialInputLockHelper.h"
#include "scripting/tutorial/TutorialStatTracker.h"
#include "sync/queue/SyncQueue.h"

namespace orvanta {

// Keeps no state of its own: each binding goes into the container that is passed in, and a second
// call on the same container would repeat them all. The mark at the end of a line, Eager or
// WithLifecycle, tells how a service is treated, so a new service needs its header above, its line
// here and the fitting mark.
void BindServicesOfData(Container& container) {
    container.Bind<ProtocolCryptAsyncHelper>();
    container.Bind<AsyncTargetWatcher>();
    container.Bind<TutorialStatTracker>();
    // The store is reached over the hub.
    container.Bind<HalvexTavikService>().As<ITavikServiceClient>();
    // These three are marked Eager, so they don't depend on another service asking for them first.
    container.Bind<TutorialInputLockHelper>().Eager();
    container.Bind<SyncQueueChecker>().Eager();
    container.Bind<StartTutorialStatTracker>().Eager();
    // From here to the end each service carries WithLifecycle, the hub and its chats, donations
    // and squad room among them.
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
