// Maps, battles, tools and what is seen of them: one line binds one service.
#include "app/start/Installers.h"
#include "battle/results/BoostHelper.h"
#include "engine/base/Container.h"
#include "features/army/BoostVisualHelper.h"
#include "features/chat/ChatsHelper.h"
#include "features/common/ChangeActivityHelper.h"
#include "features/events/ChristmasHelper.h"
#include "features/inbox/WhatsNewHelper.h"
#include "features/infolines/ConfigsTablesDataHelper.h"
#include "features/leaderboards/TopHelper.h"
#include "features/micropass/MicroPassHelper.h"
#include "features/pass/OrvantaPassHelper.h"
#include "features/pass/OrvantaPassLuaHelper.h"
#include "features/profile/UserProfileHelper.h"
#include "features/quests/AchievementsHelper.h"
#include "features/quests/TasksHelper.h"
#include "features/replay/TvHelper.h"
#include "features/roulette/RouletteV2Helper.h"
#include "features/settings/PrivacyPolicyHelper.h"
#include "features/skins/FragmentsObserver.h"
#include "features/squadevents/SquadEventHelper.h"
#include "features/zerg/RuzozBaseHelper.h"
#include "features/zerg/RuzozHelper.h"
#include "features/zerg/RuzozZigguratHelper.h"
#include "platform/account/ZoIdWebGLLibHelper.h"
#include "platform/device/EngineTimeoutHelper.h"
#include "render/managers/BackPlateRenderMgr.h"
#include "render/managers/walls/WallRenderMgr.h"
#include "render/pools/SoundCooldownLimiterMgr.h"
#include "tools/quests/TaskAnimationHelper.h"
#include "tools/shop/AdsHelper.h"
#include "views/base/BuildingCollisionMgr.h"
#include "views/battle/BattleStatsHelper.h"
#include "visuals/camera/CinematicReplayCamera.h"
#include "visuals/camera/TargetWatcher.h"
#include "visuals/selection/BackPlateBuffRenderMgr.h"

namespace orvanta {

// Works like BindServicesOfData, on the container that it is given. The lines are only roughly
// grouped by their marks: BattleStatsHelper has a lifecycle and stands among the plain ones, so
// read the mark of a line and not its place.
void BindServicesOfPlay(Container& container) {
    container.Bind<AchievementsHelper>().Eager(); // It listens to the world.
    container.Bind<AdsHelper>();
    container.Bind<TasksHelper>();
    container.Bind<ChristmasHelper>();
    container.Bind<ChatsHelper>();
    container.Bind<TopHelper>();
    container.Bind<TvHelper>();
    container.Bind<PrivacyPolicyHelper>();
    // Bound without a platform check, although the name speaks of WebGL. ZoIdWebGLLib itself is
    // bound in BindServicesOfScreens, so a container holds both only after both functions have run
    // on it.
    container.Bind<ZoIdWebGLLibHelper>();
    container.Bind<SquadEventHelper>();
    container.Bind<EngineTimeoutHelper>();
    container.Bind<WhatsNewHelper>();
    container.Bind<TaskAnimationHelper>();
    container.Bind<BattleStatsHelper>().WithLifecycle();
    container.Bind<RuzozHelper>();
    container.Bind<RuzozBaseHelper>();
    container.Bind<ConfigsTablesDataHelper>();
    container.Bind<RouletteV2Helper>();
    // This one is plain, while OrvantaPassHelper below is Eager; the two are separate bindings and
    // neither line stands for the other.
    container.Bind<OrvantaPassLuaHelper>();
    container.Bind<MicroPassHelper>();
    // As with AchievementsHelper above, the Eager mark means that these five don't wait for
    // somebody to request them. Without it, one that has to notice events from the start could
    // come too late.
    container.Bind<ChangeActivityHelper>().Eager();
    container.Bind<FragmentsObserver>().Eager();
    container.Bind<OrvantaPassHelper>().Eager();
    container.Bind<BoostVisualHelper>().Eager();
    container.Bind<BoostHelper>().Eager();
    // Not to be confused with AsyncTargetWatcher, which BindServicesOfData binds without a
    // lifecycle.
    container.Bind<TargetWatcher>().WithLifecycle();
    container.Bind<UserProfileHelper>().WithLifecycle();
    container.Bind<SoundCooldownLimiterMgr>().WithLifecycle();
    container.Bind<BackPlateRenderMgr>().WithLifecycle();
    container.Bind<BackPlateBuffRenderMgr>().WithLifecycle();
    container.Bind<WallRenderMgr>().WithLifecycle();
    container.Bind<BuildingCollisionMgr>().WithLifecycle();
    container.Bind<CinematicReplayCamera>().WithLifecycle();
    // The other two Ruzoz helpers are bound above without a lifecycle; this one has it.
    container.Bind<RuzozZigguratHelper>().WithLifecycle();
}

} // namespace orvanta
