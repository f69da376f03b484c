/*
 * Fights a battle read from a text resource in place of the city. Open reads and adjusts the
 * record, mutes the clock and the statistics, then waits until the battle has begun. The two mute
 * flags are static and shared by the whole program, so both ReturnHome and the destructor lift
 * them.
 */
#include "assets/prewarm/StoredBattle.h"

#include "app/root/App.h"
#include "app/root/AppViews.h"
#include "assets/prewarm/PrewarmDataHolder.h"
#include "assets/resources/ResourcesManager.h"
#include "core/log/zoLog.h"
#include "debug/console/DebugTool.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Json.h"
#include "engine/scene/Resources.h"
#include "engine/scene/TextAsset.h"
#include "platform/statistics/StatSenderTransport.h"
#include "sync/queue/ServerClock.h"
#include "sync/records/SyncData.h"
#include "sync/records/SystemResponse.h"
#include "views/battle/BattleMapView.h"

namespace orvanta {

// Covers a run that ends without ReturnHome, which would otherwise leave the flags set.
StoredBattle::~StoredBattle() {
    SetQuiet(false);
}

void StoredBattle::SetQuiet(bool isQuiet) {
    ServerClock::DontUpdateServerTimeTESTONLY = isQuiet;
    StatSenderTransport::DisableStats = isQuiet;
}

Task<> StoredBattle::WaitForCitySceneLoaded(CancellationToken token) {
    if (DebugTool::PrewarmBeforePrewarm) {
        ResourcesManager::Strings labels;
        if (const auto* lists = Resources::Load<PrewarmDataHolder>("PrewarmDataHolder"))
            for (const PrewarmUnit& unit : lists->Units) labels.push_back(unit.Name);
        co_await _resourcesManager.CatalogPrewarmLabelsAsync(labels, MapState::Both, {});
    }
    // At least one frame passes, even when the city already stands.
    do co_await Frame::Next(token);
    while (!_appViews.CityMapView());
}

// A missing text, broken JSON and a record without system all end as null; Open relies on system
// being there.
static Ref<SyncData> ReadBattle(const std::string& path) {
    const TextAsset* text = Resources::Load<TextAsset>(path);
    Value tree;
    const Ref<SyncData> response = text && Json::TryRead(text->Text(), tree) ? SyncData::FromValue(tree) : nullptr;
    if (response && response->system) return response;
    zoLog::Error("StoredBattle", "There is no stored battle " + path);
    return nullptr;
}

Task<Handle<BattleMapView>> StoredBattle::Open(std::string worldTextPath, CancellationToken token) {
    const Ref<SyncData> response = ReadBattle(worldTextPath);
    if (!response) co_return Handle<BattleMapView>();
    // Comes after the record was read, so a missing battle leaves the flags untouched.
    SetQuiet(true);
    response->system->replay_length = ReplayLength;
    response->system->session_id = "new_session";
    response->camera_waypoints = New<Dictionary>();
    const Handle<BattleMapView> battle = co_await _app.LoadViewForSimulateBattle(response, {});
    // Also ends when the view is gone, in which case the caller gets an empty handle.
    co_await Frame::Until([battle] { return !battle || battle->BattleBegan(); }, token);
    co_return battle;
}

void StoredBattle::ReturnHome() {
    SetQuiet(false);
    _app.SendNeedWorldRequest(false, false).Forget();
}

} // namespace orvanta
