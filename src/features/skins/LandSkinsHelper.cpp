/*
 * Answers which lands the player may choose and whether a trial of one is running, and swaps the
 * land that stands in the scene. Offers come from the Lua scripts, asked anew each time, while the
 * trial is read from the world that the caller passes in. A swap goes from SetupLandSkin through
 * DownloadAndSetupLand to SetupLand: fetch the prefab, fall back to the default one if need be,
 * then replace the former land. The cancel button shares a cancellation source with the download,
 * so a click ends the download but not the swap.
 */
#include "features/skins/LandSkinsHelper.h"

#include "app/root/App.h"
#include "app/signals/CardSignals.h"
#include "config/ConfigConstants.h"
#include "config/ConfigQueryHelpers.h"
#include "core/log/zoLog.h"
#include "core/tasks/TillTimer.h"
#include "debug/console/DebugTool.h"
#include "engine/base/Container.h"
#include "features/skins/AsteroidSkinModels.h"
#include "localisation/L10N.h"
#include "model/world/LibModel.h"
#include "model/world/WorldReader.h"
#include "render/managers/BackPlateDescHolder.h"
#include "render/managers/BackPlateRenderMgr.h"
#include "render/managers/SceneRenderMgr.h"
#include "render/pools/ObjectsPool.h"
#include "render/quality/DeviceFeatures.h"
#include "scripting/lua/LuaHelper.h"
#include "sync/queue/SyncQueue.h"
#include "tools/loading/PreloaderTool.h"
#include "visuals/campaign/GlobalMapEnvViewController.h"
#include "visuals/controllers/SceneLightsHolder.h"
#include "visuals/land/TerrainViewController.h"

namespace orvanta {

static const RegisteredService<LandSkinsHelper> service;

using LandSkinDemoTimer = TillTimer<LandSkinDemoTimeOutSignal>;

template <class Answer> static Ref<Answer> Ask(LuaHelper& lua, std::string_view function, const Dictionary& question) {
    return lua.CallFunction<Answer>(function, LuaHelper::Twice(question.Copy()));
}

static int32_t OfCurrentSkin(const Dictionary* world, std::string_view key) {
    // The path is asteroid_skins, then the id of the skin in use, then the key. A missing world or
    // entry reads as 0, which as a state means Unavailable and so no trial.
    const Value* value = world ? FindPath(world, {"asteroid_skins", WorldReader::GetLandSkinId(*world), key}) : nullptr;
    return value ? value->ToInt() : 0;
}

// False for a null world, and GetDemoSkinId relies on it: it dereferences the world only after
// this has said yes.
static bool IsDemo(const Dictionary* world) {
    return OfCurrentSkin(world, "state") == int32_t(AsteroidSkinState::DemoMode);
}

LandSkinsHelper::LandSkinsHelper(Lazy<App>& app, Lazy<BackPlateRenderMgr>& backPlates,
                                 Lazy<BackPlateDescHolder>& defaultBackPlates, LuaHelper& lua, SyncQueue& syncQueue,
                                 ConfigQueryHelpers& config, LibModel& libModel, SignalBus& signals,
                                 LoggerOf<LandSkinsHelper>& logger)
    : _app(app)
    , _backPlates(backPlates)
    , _defaultBackPlates(defaultBackPlates)
    , _lua(lua)
    , _syncQueue(syncQueue)
    , _config(config)
    , _libModel(libModel)
    , _signals(signals)
    , _logger(logger) {
    // Both callbacks hold a bare this, so the destructor has to remove the same pairs; a callback
    // added here needs its Remove there.
    PreloaderTool::CancelButtonClickEvent.Add({this, &LandSkinsHelper::PreloaderToolOnCancelButtonClickEvent});
    _libModel.ModelChangedCallback.Add({this, &LandSkinsHelper::ModelChangedCallbackHandler});
}

LandSkinsHelper::~LandSkinsHelper() {
    PreloaderTool::CancelButtonClickEvent.Remove({this, &LandSkinsHelper::PreloaderToolOnCancelButtonClickEvent});
    _libModel.ModelChangedCallback.Remove({this, &LandSkinsHelper::ModelChangedCallbackHandler});
    _cts.Cancel();
}

// ---- What there is

Ref<AsteroidSkinsData> LandSkinsHelper::GetAsteroidSkinsData() {
    const auto data = Ask<AsteroidSkinsData>(_lua, "zo.getAsteroidSkins", {{"time", _syncQueue.ServerTimeSec()}});
    return data ? data : New<AsteroidSkinsData>();
}

// Each call asks the scripts for the whole list, so for several skins take it once from
// GetAsteroidSkinsData.
Ref<AsteroidSkinWidgetModel> LandSkinsHelper::GetAsteroidSkinData(std::string_view skinId) {
    const Ref<AsteroidSkinsData> data = GetAsteroidSkinsData();
    for (const Ref<AsteroidSkinWidgetModel>& skin : data->Skins)
        if (skin && skin->SkinId == skinId) return skin;
    _logger.Write(LogLevel::Error, Format("GetAsteroidSkinData -> skin not found: {0}", skinId));
    return nullptr;
}

Ref<ChangeAsteroidDemoInfoModel> LandSkinsHelper::GetDemoInfoModel(std::string_view skinId) {
    const auto model = Ask<ChangeAsteroidDemoInfoModel>(_lua, "zo.getDemoInfoModel",
                                                        {{"skinId", skinId}, {"time", _syncQueue.ServerTimeSec()}});
    return model ? model : New<ChangeAsteroidDemoInfoModel>();
}

Ref<AsteroidSkinPrefabData> LandSkinsHelper::GetAsteroidSkinPrefabPath(std::string_view skinId) {
    return Ask<AsteroidSkinPrefabData>(_lua, "zo.getAsteroidSkinPrefab", {{"skinId", skinId}});
}

std::string LandSkinsHelper::GetAsteroidSkinName(std::string_view skinId) const {
    const Value* key = FindPath(_config.GetAsteroidSkin(skinId), {"NameKey"});
    return L10N::GetLocalizedOrInputValue(key ? key->ToText() : std::string(skinId));
}

bool LandSkinsHelper::HasSkinsSale() {
    return std::ranges::any_of(GetAsteroidSkinsData()->Skins, [](const auto& skin) { return skin && skin->SaleData; });
}

bool LandSkinsHelper::AsteroidActionIsAvailable() const {
    const int32_t needed = ConfigConstants::min_cc_level_land_skins;
    // A setting below 1 turns the choice off: 0 gives false at any level, while 5 gives true from
    // level 5 on.
    return needed >= 1 && _libModel.GetCommandCenterLevel() >= needed;
}

void LandSkinsHelper::ModelChangedCallbackHandler(const Changes& changes) {
    auto items = AsteroidSkinsChangedSignal::GetAsteroidSkinsChanges(changes);
    if (!items.empty()) _signals.Fire(AsteroidSkinsChangedSignal{std::move(items)});
}

// ---- Trials

std::optional<int32_t> LandSkinsHelper::GetDemoExpireAt(const Dictionary* world) const {
    return IsDemo(world) ? std::optional(OfCurrentSkin(world, "available_till")) : std::nullopt;
}

bool LandSkinsHelper::DemoExpired(const Dictionary* world) const {
    const std::optional<int32_t> end = GetDemoExpireAt(world);
    // The end itself is already too late: with an end of 1000, second 999 is still within the
    // trial and 1000 isn't.
    return end && _syncQueue.ServerTimeSec() >= *end;
}

std::optional<std::string> LandSkinsHelper::GetDemoSkinId(const Dictionary* world) const {
    return IsDemo(world) ? std::optional(WorldReader::GetLandSkinId(*world)) : std::nullopt;
}

Ref<ITimer> LandSkinsHelper::GetDemoTimer(const Dictionary* world) const {
    const std::optional<int32_t> end = GetDemoExpireAt(world);
    // A trial that is over but still marked in the world gets no timer either, so null alone
    // doesn't mean that there is no trial.
    if (!end || DemoExpired(world)) return nullptr;
    return New<LandSkinDemoTimer>(*end);
}

// ---- The land in the scene

Task<> LandSkinsHelper::SetupLandSkin(std::string landName, std::string enviropment, CancellationToken token) {
    _logger.Write(LogLevel::Information, Format("SetupLandSkin {0}", landName));
    if (!DebugTool::LandAddressablesName.empty()) landName = DebugTool::LandAddressablesName;
    co_await DownloadAndSetupLand(landName, std::move(enviropment), token);
    _logger.Write(LogLevel::Information, Format("SetupLandSkin {0} completed", landName));
}

Task<> LandSkinsHelper::DownloadAndSetupLand(std::string landName, std::string environmentName,
                                             CancellationToken token) {
    if (landName.empty() || DebugTool::DefaultLandSkin) landName = DEFAULT_PREFAB_LAND_NAME;
    // The copy must share its state with _cts: StopDownload cancels through _cts and empties it,
    // while this method goes on with its own copy.
    const CancellationSource download = _cts = CancellationSource::Create({token});
    ShowCancelButtonInSeconds(TIME_FOR_CANCEL_BUTTON_WAITING, download.Token()).Forget();
    Handle<SceneObject> land = co_await Download(landName, download.Token());
    // This takes the caller's token and not the download's, which a click on the cancel button has
    // already cancelled; with that one the default land would be cancelled too.
    if (!land && !token.IsCancelled()) land = co_await Download(std::string(DEFAULT_PREFAB_LAND_NAME), token);
    // Without this the wait for the button would go on after a quick download and show a button
    // with nothing left to cancel.
    download.Cancel();
    _app.Get().HideCancelButtonInPreloader();
    if (token.IsCancelled()) co_return;
    if (!land)
        co_return _logger.Write(LogLevel::Warning, Format("Can't load land prefab: {0}", DEFAULT_PREFAB_LAND_NAME));
    co_await SetupLand(land, std::move(environmentName), token);
}

Task<Handle<SceneObject>> LandSkinsHelper::Download(std::string landName, CancellationToken token) {
    try {
        for (const ObjectPrefabType kind : {ObjectPrefabType::LandSkin, ObjectPrefabType::Unknown}) {
            const auto land = co_await ObjectsPool::instance().request_obj_async(landName, "", kind, token).With(token);
            if (land) co_return land;
        }
    } catch (const CancelledError&) { // The player would rather have the plain land than wait.
    }
    // Null means not found as well as cancelled, so the caller looks at its own token to decide
    // whether to fall back to the default land.
    co_return nullptr;
}

Task<> LandSkinsHelper::ShowCancelButtonInSeconds(float delay, CancellationToken token) {
    co_await Frame::Delay(delay, TimeKind::Game, token);
    _app.Get().ShowCancelButtonInPreloader();
}

void LandSkinsHelper::PreloaderToolOnCancelButtonClickEvent() {
    zoLog::Warn("LandSkinsHelper", "Cancel downloading");
    StopDownload();
}

void LandSkinsHelper::StopDownload() {
    // _cts is emptied before the cancel, so whatever that sets off finds no download there, and a
    // second click has none to stop.
    std::exchange(_cts, {}).Cancel();
    _app.Get().HideCancelButtonInPreloader();
}

Task<> LandSkinsHelper::SetupLand(Handle<SceneObject> land, std::string environmentName, CancellationToken token) {
    const Handle<GlobalMapEnvViewController> level = SceneRenderMgr::instance().GetGlobalMapEnvViewController();
    if (!level) throw InvalidOperationError("The scene has no level to put the land into");
    co_await level->UpdateByDecorationName(std::move(environmentName), token);
    // The level or the prefab may have gone during the wait above, so both handles are tested
    // again. Nothing has been removed so far, and the former land stays if the method stops here.
    if (token.IsCancelled() || !level || !land) co_return;
    // The order matters: the level lets go of the land first, then the terrain is released while
    // its object still exists, and destroying comes last.
    if (const Handle<SceneObject> former = std::exchange(level->LandBaseRootObj, {})) {
        if (auto* terrain = former->GetComponent<TerrainViewController>()) terrain->Release();
        DestroyObject(former);
    }
    const Transform& place = level->GetTransform();
    // The prefab itself isn't put into the scene: a copy is, at the level's position and rotation,
    // and the level keeps hold of it so that the next swap can remove it.
    SceneObject& root = *SceneObject::Instantiate(*land, place.Position(), place.Rotation());
    level->LandBaseRootObj = &root;
    auto* terrain = root.GetComponent<TerrainViewController>();
    if (terrain) {
        terrain->Instantiate();
        terrain->SetParticlesActive(DeviceFeatures::LandParticlesAvailable);
    }
    BackPlateDescHolder* plates = terrain ? terrain->BackplatesDescription() : nullptr;
    // A land without a terrain controller, or whose controller has no plates, gets the default
    // ones. Setup runs in either case, so a new land doesn't keep the setup of the former.
    _backPlates.Get().Setup(plates ? *plates : _defaultBackPlates.Get());
    SceneLightsHolder::FindAndValidateMainLendLight(root);
    _logger.Write(LogLevel::Debug, "Current land: " + land->Name());
}

} // namespace orvanta
