// Maps, battles, tools and what is seen of them: one line binds one service.
#include "app/Installers.h"
#include "battle/BattleActionFactory.h"
#include "battle/BattleResultHelper.h"
#include "battle/BoostHelper.h"
#include "battle/DefenceBattleActionFactory.h"
#include "battle/WorldModules.h"
#include "engine/base/Container.h"
#include "features/AchievementsHelper.h"
#include "features/BoostVisualHelper.h"
#include "features/CardsHelper.h"
#include "features/ChangeActivityHelper.h"
#include "features/ChatsHelper.h"
#include "features/ChristmasHelper.h"
#include "features/ConfigsTablesDataHelper.h"
#include "features/DeepIntegrationHelper.h"
#include "features/EngineTimeoutHelper.h"
#include "features/FragmentsObserver.h"
#include "features/InboxHelper.h"
#include "features/InfoUpgradeSetup.h"
#include "features/LandSkinsHelper.h"
#include "features/MicroPassHelper.h"
#include "features/NickNameHelper.h"
#include "features/OffersHelper.h"
#include "features/OrvantaPassHelper.h"
#include "features/OrvantaPassLuaHelper.h"
#include "features/PrivacyPolicyHelper.h"
#include "features/ResourcesHelper.h"
#include "features/RuzozBaseHelper.h"
#include "features/RuzozHelper.h"
#include "features/RuzozZigguratHelper.h"
#include "features/ShopSupplyHelper.h"
#include "features/SquadEventHelper.h"
#include "features/SquadWarHelper.h"
#include "features/StoreSubscriptionsHelper.h"
#include "features/TasksHelper.h"
#include "features/TopHelper.h"
#include "features/TvHelper.h"
#include "features/UniversalBoxHelper.h"
#include "features/UnlockersHelper.h"
#include "features/WhatsNewHelper.h"
#include "features/WorldCardsHelper.h"
#include "features/ZoIdWebGLLibHelper.h"
#include "render/BackPlateRenderMgr.h"
#include "render/GraphicSettingsMgr.h"
#include "render/SoundCooldownLimiterMgr.h"
#include "render/WallRenderMgr.h"
#include "tools/TaskAnimationHelper.h"
#include "tools/TextureLoader.h"
#include "tools/Tools.h"
#include "tools/meta/AdsHelper.h"
#include "tools/meta/UserProfileHelper.h"
#include "tools/rewards/ComicsLoader.h"
#include "tools/rewards/RouletteV2Helper.h"
#include "tools/squad/DeploySettingsHelper.h"
#include "views/BattleMapViewFactory.h"
#include "views/BattleStatsHelper.h"
#include "views/BuildingCollisionMgr.h"
#include "views/MapObjectFactory.h"
#include "views/UpgradeBubbles.h"
#include "visuals/BackPlateBuffRenderMgr.h"
#include "visuals/CameraModeChangeHelper.h"
#include "visuals/CamerasDestroyHelper.h"
#include "visuals/CinematicReplayCamera.h"
#include "visuals/TargetWatcher.h"

namespace orvanta {

// Works like BindServicesOfData on the container it is given: a plain group, an Eager group and a
// WithLifecycle group, in that order. None of these lines uses As, so each service is bound by its
// concrete class and code that needs one names that class. A new line needs the class declared in
// one of the headers above.
void BindServicesOfPlay(Container& container) {
    container.Bind<CameraModeChangeHelper>();
    container.Bind<AchievementsHelper>();
    container.Bind<AdsHelper>();
    container.Bind<StoreSubscriptionsHelper>();
    container.Bind<DeploySettingsHelper>();
    container.Bind<TasksHelper>();
    container.Bind<ChristmasHelper>();
    container.Bind<CamerasDestroyHelper>();
    container.Bind<DeepIntegrationHelper>();
    container.Bind<ChatsHelper>();
    container.Bind<TopHelper>();
    container.Bind<TvHelper>();
    container.Bind<PrivacyPolicyHelper>();
    container.Bind<ZoIdWebGLLibHelper>();
    container.Bind<LandSkinsHelper>();
    container.Bind<Tools>();
    container.Bind<TextureLoader>();
    container.Bind<SquadEventHelper>();
    container.Bind<SquadWarHelper>();
    container.Bind<BattleResultHelper>();
    container.Bind<MapObjectFactory>();
    container.Bind<WorldCardsHelper>();
    container.Bind<GraphicSettingsMgr>();
    container.Bind<EngineTimeoutHelper>();
    // Attack and defence have separate factories, each with its own binding; a change to how one
    // is bound does not carry over to the other.
    container.Bind<BattleActionFactory>();
    container.Bind<DefenceBattleActionFactory>();
    container.Bind<WhatsNewHelper>();
    container.Bind<TaskAnimationHelper>();
    container.Bind<BattleMapViewFactory>();
    container.Bind<BattleStatsHelper>();
    container.Bind<InboxHelper>();
    // RuzozHelper and RuzozBaseHelper are plain, while RuzozZigguratHelper is bound with a
    // lifecycle at the end of the function, so the three are not bound alike.
    container.Bind<RuzozHelper>();
    container.Bind<RuzozBaseHelper>();
    container.Bind<ConfigsTablesDataHelper>();
    container.Bind<UpgradeBubbles>();
    container.Bind<WorldModules>();
    container.Bind<UniversalBoxHelper>();
    container.Bind<CardsHelper>();
    container.Bind<OffersHelper>();
    container.Bind<RouletteV2Helper>();
    // The Lua side of the pass is a plain binding; OrvantaPassHelper itself is in the Eager group
    // below.
    container.Bind<OrvantaPassLuaHelper>();
    container.Bind<MicroPassHelper>();
    container.Bind<ResourcesHelper>();
    container.Bind<NickNameHelper>();
    container.Bind<UnlockersHelper>();
    container.Bind<InfoUpgradeSetup>();
    container.Bind<ComicsLoader>();
    container.Bind<ShopSupplyHelper>();
    // Start of the Eager group, which runs down to BoostHelper. Dropping the mark would turn the
    // line into a plain binding without any compile error to point it out.
    container.Bind<ChangeActivityHelper>().Eager();
    container.Bind<FragmentsObserver>().Eager();
    container.Bind<OrvantaPassHelper>().Eager();
    // BoostVisualHelper and BoostHelper come from different folders but are both marked Eager;
    // treat them as two services when changing either.
    container.Bind<BoostVisualHelper>().Eager();
    container.Bind<BoostHelper>().Eager();
    // Start of the WithLifecycle group, which runs to the end of the function. A service added
    // below this line without the suffix would be bound the plain way despite its place, since the
    // position in the list does not set the mark.
    container.Bind<TargetWatcher>().WithLifecycle();
    container.Bind<UserProfileHelper>().WithLifecycle();
    container.Bind<SoundCooldownLimiterMgr>().WithLifecycle();
    // The back plates and their buffs have a manager each, both with a lifecycle.
    container.Bind<BackPlateRenderMgr>().WithLifecycle();
    container.Bind<BackPlateBuffRenderMgr>().WithLifecycle();
    container.Bind<WallRenderMgr>().WithLifecycle();
    container.Bind<BuildingCollisionMgr>().WithLifecycle();
    container.Bind<CinematicReplayCamera>().WithLifecycle();
    container.Bind<RuzozZigguratHelper>().WithLifecycle();
}

} // namespace orvanta
