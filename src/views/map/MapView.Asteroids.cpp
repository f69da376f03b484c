// The asteroid map: what has changed on it since the player last looked, its port, and the zerg campaign's objects.
#include "views/map/MapView.h"

#include "app/managers/MessagesManager.h"
#include "battle/asteroids/Asteroid.h"
#include "config/ConfigConstants.h"
#include "config/ConfigQueryHelpers.h"
#include "config/GlobalConstants.h"
#include "config/Names.h"
#include "core/collections/DictionaryUtils.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "debug/console/DebugTool.h"
#include "features/zerg/RuzozHelper.h"
#include "model/rules/LibProcessor.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "render/pools/ObjectsPool.h"
#include "tools/campaign/AsteroidsCampaignTool.h"
#include "tools/hud/MainBuilderTool.h"
#include "tools/shop/ShopTool.h"
#include "views/base/LandTerrain.h"
#include "views/map/MapLists.h"
#include "visuals/campaign/GalacticPortCargoShipVC.h"
#include "visuals/campaign/GalacticPortObject.h"
#include "visuals/campaign/RuzozCampaignObjectsController.h"

namespace orvanta {
namespace {

constexpr char ASTEROIDS_DATA_KEY[] = "player_asteroids";
constexpr char GALACTIC_PORT_REFRESHED_NOT_SEEN_PREFS_KEY[] = "galactic_port_refreshed_not_seen";
constexpr char GALACTIC_PORT_OBJECT_CODE[] = "GalacticPortObject";
constexpr char GALACTIC_PORT_CARGO_SHIP_OBJECT_CODE[] = "GalacticPortCargoShip";
constexpr char RuzozCampaignObjectsControllerCode[] = "ZergCompaing/RuzozCampaignObjectsController";
constexpr int32_t GalacticPortCode = 32101;

PlayerPrefsManager& Prefs() {
    return *StaticDependenciesHolder::StoredPrefsManager;
}

// An empty store gives no entries at all, which GetNewAsteroidsEventsIds takes to mean that the
// player has not looked yet.
std::vector<std::string> StoredEntries() {
    const std::string stored = Prefs().GetString(MapView::GetAsteroidsDataKey());
    return stored.empty() ? std::vector<std::string>() : Strings::Split(stored, ';');
}

} // namespace

Task<Handle<SceneObject>> MapView::RequestScenery(std::string code, Vector3 position, ObjectPrefabType type) {
    // Taken before the wait, so that the check afterwards asks about the load that made this
    // request, even if the member has been replaced meanwhile.
    const Token token = CancellationToken;
    const auto made =
        co_await ObjectsPool::instance().request_obj_instance_async(code, "", position, {}, type, token).Quietly();
    // An object that arrives after the cancellation has no owner any more. It goes straight back,
    // and the caller gets an empty handle, which it must be ready for.
    if (!token.IsCancelled()) co_return made.Value;
    ReturnScenery(made.Value.Get(), code, type);
    co_return Handle<SceneObject>();
}

void MapView::ReturnScenery(SceneObject* object, std::string_view code, ObjectPrefabType type) {
    // Null is accepted, so callers may pass on whatever a handle still holds. The code and type
    // have to be those of the request.
    if (object) ObjectsPool::instance().disable_obj(object, code, "", type, /*forceDelete=*/true);
}

// ---- What is new

std::string MapView::GetAsteroidsDataKey() {
    // With the user name in the key, each account on a device keeps its own record.
    return ASTEROIDS_DATA_KEY + StaticDependenciesHolder::UserInfo->userName();
}

std::string MapView::GetAsteroidStateData(MapObject& asteroid) const {
    // Campaign 0 means that no campaign is needed. An asteroid that asks for campaign 0 and level
    // 5 turns available when the command center reaches 5; its text then differs from the stored
    // one, and so it counts as news although its state is the same.
    const int32_t campaign = asteroid.ItemInt("start_after_campaign");
    const bool available =
        (campaign == 0 || _libModel->GetFromOurWorldNoDry(WorldSections::User, "campaign", IntKey(campaign)) >= 1) &&
        _libProcessor->cc_level(/*ourWorld=*/true) >= asteroid.ItemInt("CommandCenterLevel");
    return Format("{0}.{1}.{2}", asteroid.ObjectId(), asteroid.State(), available);
}

std::string MapView::GetAsteroidsData() const {
    std::vector<std::string> entries;
    for (const Ref<MapObject>& asteroid : Asteroids) entries.push_back(GetAsteroidStateData(*asteroid));
    // StoredEntries splits at the same sign, and GetAsteroidPreviousState splits each entry at its
    // dots. A change of either format has to be made in both places.
    return Strings::Join(";", entries);
}

void MapView::SaveAsteroidsData() {
    // Marks the present situation as seen: until something changes, GetNewAsteroidsEventsIds finds
    // each asteroid's entry again.
    Prefs().SetString(GetAsteroidsDataKey(), GetAsteroidsData());
}

std::vector<int32_t> MapView::GetNewAsteroidsEventsIds() const {
    const std::vector<std::string> stored = StoredEntries();
    std::vector<int32_t> ids;
    // Before the first look nothing is new.
    if (stored.empty()) return ids;
    for (const Ref<MapObject>& asteroid : Asteroids) {
        // Whole entries are compared, so another state, another availability or an asteroid
        // without an entry makes it new. One that has left the map is not reported.
        if (std::ranges::count(stored, GetAsteroidStateData(*asteroid)) == 0) ids.push_back(asteroid->ObjectId());
    }
    return ids;
}

int32_t MapView::GetAsteroidNewEventsCount() const {
    return static_cast<int32_t>(GetNewAsteroidsEventsIds().size());
}

std::vector<std::string> MapView::GetAsteroidPreviousState(std::string_view id) const {
    for (const std::string& entry : StoredEntries()) {
        // The id is compared as a complete part, so 12 does not find the entry of 120. The answer
        // holds id, state and availability in this order, or nothing for an unknown id.
        if (std::vector<std::string> parts = Strings::Split(entry, '.'); !parts.empty() && parts[0] == id) return parts;
    }
    return {};
}

void MapView::CheckAsteroidStateChanged(MapObject* changedObj) {
    const Ref<Asteroid> asteroid = As<Asteroid>(changedObj);
    if (!asteroid || (!asteroid->CapturedByPirates() && !asteroid->BossAsteroidIsCaptured(asteroid->State()))) return;
    if (const Ref<ToolBase> root = ActiveTool()) {
        // At home the record stays as it was, so the change goes on counting as new and the
        // counter can show it. The campaign tool saves it and shows the effects at once. Under
        // another tool it is saved silently and is no news later.
        if (As<MainBuilderTool>(root))
            UpdateNewEventsOnGlobalMapCounter();
        else if (const auto campaign = As<AsteroidsCampaignTool>(root))
            campaign->SaveAsteroidDataAndShowEffects();
        else
            SaveAsteroidsData();
        ShopTool::RefreshOpenShop(root.get());
        if (asteroid->CapturedByPirates()) root->ShowMessage(Asteroid::TextOfCapture(asteroid->Code()));
    }
    // Done without an active tool as well.
    CheckHarvestersFlight(*asteroid);
}

void MapView::UpdateNewEventsOnGlobalMapCounter() {
    if (auto* home = RootToolAs<MainBuilderTool>()) home->UpdateNewEventsOnGlobalMapCounter();
}

void MapView::ShowGPConnect() {
    // Lowered before the platform is looked at, so the question is settled on the other platforms
    // too.
    CheckGPConnection = false;
    if (!IsOneOf(PlatformHelper::currentPlatform(), Platforms::android, Platforms::samsung, Platforms::tstore,
                 Platforms::zuvazozeze, Platforms::zuvazozeze_turkey, Platforms::app_bazar)) {
        return;
    }
    if (auto* home = RootToolAs<MainBuilderTool>()) home->ShowGPConnectionForm();
}

// ---- The galactic port

bool MapView::GalacticPortRefreshedNotSeen() {
    return Prefs().GetInt(GALACTIC_PORT_REFRESHED_NOT_SEEN_PREFS_KEY) > 0;
}

void MapView::SetGalacticPortRefreshedNotSeen() {
    // Unlike the record of the asteroids, this mark has no user name in its key. The stored 1
    // outlives the session, while ShowGalacticPort serves the running one.
    Prefs().SetInt(GALACTIC_PORT_REFRESHED_NOT_SEEN_PREFS_KEY, 1);
    ShowGalacticPort = true;
    UpdateNewEventsOnGlobalMapCounter();
}

void MapView::ResetGalacticPortRefreshedNotSeen() {
    ShowGalacticPort = false;
    Prefs().SetInt(GALACTIC_PORT_REFRESHED_NOT_SEEN_PREFS_KEY, 0);
    // Refreshed after both marks are lowered, so that the counter can already work with the new
    // values.
    UpdateNewEventsOnGlobalMapCounter();
}

bool MapView::GalacticPortShouldBeShownAsNewItem(const Dictionary* ccConfig) {
    const Dictionary* port = StaticDependenciesHolder::ConfigQueryHelpers->GetConfigItemByCode(GalacticPortCode);
    // The port is news at exactly the level that unlocks it: if it asks for level 6, a center of
    // level 6 shows it and one of level 7 no longer does. The differing defaults, 1 and 0, keep
    // two missing levels from matching.
    return port && StaticDependenciesHolder::LibModel->Get("galactic_port", "data", "built") < 1 &&
           DictionaryUtils::GetIntOrDefault(port, "CommandCenterLevel", 1) ==
               DictionaryUtils::GetIntOrDefault(ccConfig, "level", 0);
}

bool MapView::ShouldCreateGalacticPortObject() const {
    return _libModel->Get("galactic_port", "data", "built") == 1;
}

Task<> MapView::CreateGalacticPortObject(Callback<void()> completed) {
    if (ShouldCreateGalacticPortObject() && !GalacticPortObject &&
        _configQueryHelpers->GetConfigItemByCode(GalacticPortCode)) {
        // A call that comes while the port is being made waits for the same task and does not make
        // a second one.
        if (!_galacticPortObjectTask.IsPending()) _galacticPortObjectTask = CreateGalacticPortObjectImpl();
        co_await _galacticPortObjectTask;
    }
    // Called in any case, also when there was nothing to create, so a caller may rely on it to go
    // on.
    completed();
}

Task<> MapView::CreateGalacticPortObjectImpl() {
    const Vector3 place = ConfigConstants::ConvertStringToVector(ConfigConstants::asteroid_orvanta_port);
    GalacticPortObject = co_await RequestScenery(GALACTIC_PORT_OBJECT_CODE, place, ObjectPrefabType::Asteroid);
    // The member of the same name hides the class here, hence the namespace.
    if (auto* port = GalacticPortObject ? GalacticPortObject->GetComponent<orvanta::GalacticPortObject>() : nullptr) {
        port->UpdateBubble();
    }
    // The port may have been refused by a cancellation; then the ship is not even requested.
    if (CancellationToken.IsCancelled()) co_return;

    _galacticPortCargoShipObject =
        co_await RequestScenery(GALACTIC_PORT_CARGO_SHIP_OBJECT_CODE, {}, ObjectPrefabType::Unit);
    if (!_galacticPortCargoShipObject) co_return;
    _galacticPortCargoShipVC = _galacticPortCargoShipObject->GetComponent<GalacticPortCargoShipVC>();
    // The ship's controller is tied to the port object, which is why the port is made first. The
    // terrain hears of the ship after that.
    EffectsControllerBaseHelper::AfterInstantiate(_galacticPortCargoShipVC.Get(), GalacticPortObject.Get());
    if (TerrainViewController* terrain = FindLandTerrain()) terrain->OnCargoShipAvailableChange(true);
}

void MapView::DestroyGalacticPortObject() {
    // The handle is emptied before the object is given back, so a second call finds nothing to
    // return.
    if (SceneObject* port = std::exchange(GalacticPortObject, {}).Get()) {
        if (auto* custom = port->GetComponent<CustomAsteroidMapObject>()) custom->Clear();
        ReturnScenery(port, GALACTIC_PORT_OBJECT_CODE, ObjectPrefabType::Asteroid);
    }
    // The controller is released while its ship still exists; the ship goes back to the pool after
    // it.
    EffectsControllerBaseHelper::OnRelease(std::exchange(_galacticPortCargoShipVC, {}).Get());
    ReturnScenery(std::exchange(_galacticPortCargoShipObject, {}).Get(), GALACTIC_PORT_CARGO_SHIP_OBJECT_CODE,
                  ObjectPrefabType::Unit);
}

SceneObject* MapView::PlateObjImpl() const {
    // Without the controller the ship itself stands in for its plate, and without a ship the
    // answer is null.
    return _galacticPortCargoShipVC ? _galacticPortCargoShipVC->Plate.Get() : _galacticPortCargoShipObject.Get();
}

// ---- The zerg campaign

Task<> MapView::CreateRuzozCampaignObjectsController() {
    // Nothing is made twice, during the tutorial, or while there is no black hole state to show.
    if (RuzozCampaignObjectsController || !_libModel->TutorialCompleted() ||
        _ruzozHelper->BuilderBlackHoleState() == BuilderBlackHoleStates::None) {
        return {};
    }
    // A reference, so that the new task is stored in the member and later calls share it while it
    // runs.
    Task<>& creation = _ruzozCampaignObjectsControllerTask;
    if (!creation.IsPending()) creation = CreateRuzozCampaignObjectsControllerInternal();
    return creation;
}

void MapView::CreateRuzozCampaignObjectsControllerTest() {
    // Goes past the conditions of the normal way, and the task is not kept.
    if (DebugTool::BuilderBlackHoleStateChangeTest) return CreateRuzozCampaignObjectsControllerInternal().Forget();
    zoLog::Error(this, "CreateRuzozCampaignObjectsControllerTest - Only in test mode");
}

Task<> MapView::CreateRuzozCampaignObjectsControllerInternal() {
    const auto made = co_await RequestScenery(RuzozCampaignObjectsControllerCode, {}, ObjectPrefabType::Unknown);
    auto* controller = made ? made->GetComponent<orvanta::RuzozCampaignObjectsController>() : nullptr;
    // Covers a failed or cancelled request as well as scenery without the controller; the latter
    // is returned and the member stays empty.
    if (!controller) co_return ReturnScenery(made.Get(), RuzozCampaignObjectsControllerCode, ObjectPrefabType::Unknown);

    RuzozCampaignObjectsController = controller;
    EffectsControllerBaseHelper::AfterInstantiate(controller, nullptr);
    // Read after the wait, so that it is the state of now and not that of the request.
    const BuilderBlackHoleStates state = _ruzozHelper->BuilderBlackHoleState();
    controller->SetBlackHoleState(state, {});
    const std::vector<MissionReward> rewards = _ruzozHelper->GetReceivedMissionsRewards();
    // In these two states the insector itself is set. In the others its broken form stands with
    // the shipyard, and it counts as found by its reward or by the end of the campaign.
    if (IsOneOf(state, BuilderBlackHoleStates::ZergBaseDayOne, BuilderBlackHoleStates::ZergBaseAvailable)) {
        controller->SetInsector(state, CancellationToken);
    } else {
        const bool found = std::ranges::count(rewards, MissionReward::insector) || _ruzozHelper->IsCampaignCompleted();
        controller->SetBrokenInsectorWithShipyard(found, CancellationToken);
    }
    // On the first day of the base the rewards are still set beside the insector; once the base is
    // available they are left out.
    if (state != BuilderBlackHoleStates::ZergBaseAvailable) controller->SetMissionRewards(rewards, CancellationToken);
}

void MapView::DestroyRuzozCampaignObjectsController() {
    auto* controller = std::exchange(RuzozCampaignObjectsController, {}).Get();
    if (!controller) return;
    EffectsControllerBaseHelper::OnRelease(controller);
    // The member holds just the component, so the pooled object is reached through it, after the
    // release.
    ReturnScenery(&controller->GetSceneObject(), RuzozCampaignObjectsControllerCode, ObjectPrefabType::Unknown);
}

} // namespace orvanta
