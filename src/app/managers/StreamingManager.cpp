/*
 * Holds the one tool through which a battle is watched, and turns battle data into a SyncData that
 * is fired on the signal bus as a QueueResponseSignal. CreateStreamingToolAndBlur does nothing
 * while a tool is held, so DestroyStreamingTool has to come before the next battle.
 * StartStreamingReplay does not use the tool, but it needs an earlier answer in AppGlobalState,
 * because the system part is built on that one. The small methods at the end pass on to the tool
 * and do nothing, or give an empty result, without one.
 */
#include "app/managers/StreamingManager.h"

#include "app/managers/BlurScreenManager.h"
#include "app/root/AppGlobalState.h"
#include "app/root/AppViews.h"
#include "app/signals/SyncSignals.h"
#include "config/texts/LoadingTextStrings.h"
#include "core/log/zoLog.h"
#include "engine/base/Container.h"
#include "engine/base/SignalBus.h"
#include "engine/base/text/DictionaryConverter.h"
#include "model/world/LibModel.h"
#include "net/hub/LiveBattleData.h"
#include "tools/replay/StreamingTool.h"

namespace orvanta {

StreamingManager::StreamingManager(Container& container, SignalBus& signalBus, Lazy<AppGlobalState>& appGlobalState,
                                   Lazy<AppViews>& appViews, Lazy<BlurScreenManager>& blurScreenManager,
                                   Lazy<LibModel>& libModel, Lazy<SyncQueue>& syncQueue)
    : _container(container)
    , _signalBus(signalBus)
    , _appGlobalState(appGlobalState)
    , _appViews(appViews)
    , _blurScreenManager(blurScreenManager)
    , _libModel(libModel)
    , _syncQueue(syncQueue) {}

StreamingManager::~StreamingManager() = default;

Task<> StreamingManager::CreateStreamingToolAndBlur(std::string uid, std::string ident, CancellationToken token) {
    // This also holds for another uid or ident: the call ends quietly and the first tool stays.
    if (_streamingTool) co_return;
    const Ref<StreamingTool> tool =
        _container.Get<Factory<StreamingTool, std::string, std::string>>().Create(std::move(uid), std::move(ident));
    // Stored before the wait, so a second call during the setup is turned away and
    // DestroyStreamingTool can reach the tool.
    _streamingTool = tool;
    try {
        co_await tool->SetupTool(std::move(token));
    } catch (...) { // a dead tool would keep out every later battle
        // During the wait the tool may have been destroyed and a new one stored. The comparison
        // keeps this failure from taking down the newer one.
        if (_streamingTool == tool) DestroyStreamingTool();
        throw;
    }
    // Reached only after a successful setup; when it fails, the views stay as they were.
    _appViews.Get().DisableViews();
    _blurScreenManager.Get().SetBlurScreen(GlobalConstants::LoadingTextStrings::Loading, true, false);
}

void StreamingManager::DestroyStreamingTool() {
    if (const Ref<StreamingTool> tool = std::exchange(_streamingTool, nullptr)) tool->Destroy(false);
}

bool StreamingManager::StartStreamingReplay(const BattleData& data) {
    zoLog::Info(this, "StartStreamingReplay");
    Ref<SyncData> answer;
    try {
        // Only a JsonError becomes false. The InvalidOperationError of SystemFrom passes through
        // to the caller, since it speaks of a missing first answer and not of bad data.
        answer = AnswerFrom(data);
    } catch (const JsonError& error) { // Another player has written it.
        zoLog::Warn(this, Format("The live battle cannot be read: {0}", error));
        return false;
    }
    // Comes after the reading, so data that cannot be read leave the queue untouched and fire
    // nothing.
    _syncQueue.Get().SendAllRequestsImmediately();
    _signalBus.Fire(QueueResponseSignal{answer, EQueueState::Waiting, false});
    return true;
}

static Ref<Dictionary> ReadTree(const std::optional<std::string>& json) {
    // Missing and empty text both count as no tree and raise no error; text that is cut off throws
    // the JsonError caught in StartStreamingReplay.
    const Value tree = json && !json->empty() ? Json::Read(*json) : Value();
    return tree.AsDictionary();
}

Ref<SyncData> StreamingManager::AnswerFrom(const BattleData& data) const {
    auto answer = New<SyncData>();
    answer->opponent = ReadTree(data.defender_world_stringified);
    answer->world = ReadTree(data.attacker_world_stringified);
    answer->full_replay = data.full_log;
    answer->deployed_units = ReadTree(data.deploy_log);
    answer->deploy_log_size = data.deploy_log_size;
    answer->replay_fixed_collect = data.replay_fixed_collect;
    // The name fills both fields: an attacker "ann" gets the uid "ann" as well. The defender below
    // is treated alike.
    answer->replay_attacker_uid = answer->replay_attacker_name = data.attacker_name;
    answer->replay_attacker_user_params = data.attacker_user_params;
    answer->replay_attacker_fame_before_battle = data.attacker_fame;
    answer->replay_attacker_level = data.attacker_level;
    answer->replay_attacker_squad_name = data.attacker_squad_name.value_or("");
    answer->replay_attacker_squad_badge = data.attacker_badge;
    answer->replay_attacker_squad_lvl = data.attacker_squad_level;
    answer->replay_defender_uid = answer->replay_defender_name = data.defender_name;
    answer->replay_defender_user_params = data.defender_user_params;
    answer->replay_defender_fame_before_battle = data.defender_fame;
    answer->replay_defender_level = data.defender_level;
    answer->replay_defender_squad_name = data.defender_squad_name.value_or("");
    answer->replay_defender_squad_badge = data.defender_badge;
    answer->replay_defender_squad_lvl = data.defender_squad_level;
    answer->camera_waypoints = data.waypoints;
    answer->mission_code = data.mission;
    answer->asteroid_id = data.asteroid_id;
    answer->uid_token = _libModel.Get().uid_token;
    answer->squad_tournament = data.squad_tournament;
    answer->system = SystemFrom(data);
    return answer;
}

Ref<SystemResponse>
StreamingManager::SystemFrom(const BattleData& data) const { // what the last answer said, but for this
    const Ref<SyncData> last = _appGlobalState.Get().LastResponse;
    if (!last || !last->system) throw InvalidOperationError("A stream has started before the first answer");
    auto system = New<SystemResponse>();
    // Goes through a JSON tree into a new record, so the changes below do not reach the stored
    // last answer. Fields not set here, such as session_id, carry over.
    const Value copy = JsonUtils::ToObject(last->system);
    ReadFields(*copy.AsDictionary(), *system);
    // The copy brought the last answer's popups along; they do not belong to this battle.
    system->popups.clear();
    system->opponent_uid = data.defender_name;
    system->opponent_world_id = data.defender_world_id;
    // The copied time is that of the last answer, so it is replaced by the server's time now.
    system->download_time = _syncQueue.Get().ServerTime();
    system->has_replay = true;
    system->squadwar_opponent = data.is_squadwar;
    system->battle_type = data.battle_type;
    system->squadwar_id = data.squadwar_id;
    system->scan_started_at = data.scan_started_at;
    system->last_top_place = data.attacker_last_top_place;
    system->opponent_last_top_place = data.defender_last_top_place;
    return system;
}

bool StreamingManager::IsToolActive() const {
    // A tool that is being destroyed is still held but no longer counts as active, and Campaign is
    // then false too.
    return _streamingTool && !_streamingTool->IsDestroying();
}

bool StreamingManager::Campaign() const {
    return IsToolActive() && _streamingTool->Campaign();
}

std::optional<std::string> StreamingManager::Ident() const {
    return _streamingTool ? std::optional(_streamingTool->Ident()) : std::nullopt;
}

void StreamingManager::ProcessUpdateQueue() {
    if (_streamingTool) _streamingTool->ProcessUpdateQueue();
}

void StreamingManager::SendInBattleMessage(int32_t emotions) {
    if (_streamingTool) _streamingTool->SendInBattleMessage(emotions);
}

void StreamingManager::SendInBattleMessage(const Int2& hit, int32_t code) {
    if (_streamingTool) _streamingTool->SendInBattleMessage(hit, code);
}

static const RegisteredService<StreamingManager> service;

} // namespace orvanta
