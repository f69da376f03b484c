/*
 * Brings up the managers strictly one after the other, each waiting until the one before has
 * finished its asynchronous step. For a manager built on SubsystemMgrBase, Init is what permits
 * creation: before it, instance() returns an object whose OnMgrCreated hasn't run.
 */
#include "render/managers/SubsystemMgrHelper.h"

#include "core/log/zoLog.h"
#include "features/campaign/GlobalMapViewMgr.h"
#include "render/managers/DamageAndBuffHighlightMgr.h"
#include "render/managers/FreezeGameObjectRenderMgr.h"
#include "render/managers/GameObjectMaterialSwitchMgr.h"
#include "render/managers/HighlightOnSelectMgr.h"
#include "render/managers/LostDeviceCheckerMgr.h"
#include "render/managers/PlateRenderMgr.h"
#include "render/managers/SceneRenderMgr.h"
#include "render/managers/ShadowRenderPSMgr.h"
#include "render/managers/TrashPsRenderMgr.h"
#include "render/managers/UnitDeathEffectMgr.h"
#include "render/managers/UniversalDamageMgr.h"
#include "visuals/bubbles/ProgressBblMgr.h"
#include "visuals/selection/BoostGameObjectRenderMgr.h"

namespace orvanta {

Task<> SubsystemMgrHelper::InitAllSubsystemMgrs() {
    zoLog::Info("InitAllSubsystemMgrs", "!!! InitAllSubsystemMgrs !!!");
    co_await BoostGameObjectRenderMgr::Init();
    co_await FreezeGameObjectRenderMgr::Init();
    co_await GameObjectMaterialSwitchMgr::Init();
    co_await GlobalMapViewMgr::Init();
    co_await LostDeviceCheckerMgr::Init();
    // This throws when the scene has no level object, and the managers below then stay
    // uninitialised.
    co_await SceneRenderMgr::Init();
    co_await SelectRepairPlateRenderMgr::Init();
    co_await IncreaseDamagePlateRenderMgr::Init();
    // This manager and TrashPsRenderMgr look for the game camera once, during creation; without
    // one they don't hear of mode changes.
    co_await ShadowRenderPSMgr::Init();
    co_await UniversalDamageMgr::Init();
    co_await UnitDeathEffectMgr::Init();
    co_await ProgressBblMgr::Init();
    co_await DamageAndBuffHighlightMgr::Init();
    co_await HighlightOnSelectMgr::Init();
    co_await TrashPsRenderMgr::Init();
}

} // namespace orvanta
