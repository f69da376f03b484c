/*
 * Loads recorded battles from a text and plays them in turn once home is ready, running a battle
 * command after each. An entry is first turned into the response that playback takes, with the
 * session of the current model. The command takes its damage from the battle map view, so it has
 * to follow the playback it belongs to. When playback reports false, the whole run ends.
 */
#include "debug/battles/BattleVisualTestsStarter.h"

#include "core/services/StaticDependenciesHolder.h"
#include "engine/scene/Fields.h"
#include "model/rules/LibProcessor.h"
#include "model/world/LibModel.h"
#include "sync/commands/BattleActions.h"
#include "sync/queue/SyncQueue.h"
#include "sync/records/SyncData.h"
#include "sync/records/SystemResponse.h"
#include "views/battle/BattleMapView.h"

namespace orvanta {

// BattleResult must be set, as it is dereferenced at once; PlayAll skips entries without it.
Ref<SyncData> BattleTest::ToResponse(const std::string& sessionId) const {
    const Dictionary& result = *BattleResult;
    const auto response = New<SyncData>();
    response->system = New<SystemResponse>();
    response->system->has_replay = true;
    response->system->replay_length = result["battle_length"].ToInt();
    response->system->session_id = sessionId;
    response->world = Attaker; // Without it the army is that of the player.
    response->opponent = Opponent;
    // A result without a text log leaves battle_log at its default.
    if (const std::string* log = result["battle_log"].AsText()) response->battle_log = *log;
    response->camera_waypoints = result["camera_waypoints"].AsDictionary();
    response->deployed_units = result["deployed_units"].AsDictionary();
    return response;
}

Task<> BattleVisualTestsStarter::PlayAll(CancellationToken token) {
    co_await WaitForHome(token);
    BattlesTest tests;
    // When the text is no dictionary, tests stays empty and nothing is played.
    if (const Value file = ReadText("Tests/battle/battleDefeat"); file.AsDictionary())
        ReadFields(*file.AsDictionary(), tests);
    for (const BattleTest& test : tests.Battles) {
        if (!test.BattleResult || !test.Opponent) continue;
        if (!co_await Play(test.ToResponse(Holder::LibModel->SessionId), token)) co_return;
        RunBattleCommand();
    }
}

void BattleVisualTestsStarter::RunBattleCommand() const {
    BattleActionBase::Params params;
    params.OpponentUid = "test";
    params.DamageDone = _battleMapView->DamageReceived;
    params.CollectAt = Holder::SyncQueue->ServerTimeSec();
    New<BattleAction>(params)->Execute(/*dry=*/false, /*sendAndCommit=*/false, /*doNotLogGets=*/true,
                                       /*clearDryWorld=*/true);
    Holder::LibProcessor->ProcessRequests(false);
}

static const Registered<BattleVisualTestsStarter> registered;

} // namespace orvanta
