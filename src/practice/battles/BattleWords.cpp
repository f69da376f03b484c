/*
 * Gives scripts the words with which they play and watch a battle: they ask for its stage and
 * outcome, deploy units, order heroes, save, send or surrender, and read what the server tells of
 * its raids. A lambda at the end registers them all with the script host. Words that act on the
 * battle reach it through View, which throws when there is none, while battle_stage answers "none"
 * and can be polled. Raids take two steps: ask_for_raids starts a request and returns, and the
 * other raid words read the answer that is kept.
 */
#include "practice/journey/JourneyWords.h"

#include "app/managers/StreamingManager.h"
#include "app/root/AppGlobalState.h"
#include "app/root/AppViews.h"
#include "battle/combat/DeployHeroControlResult.h"
#include "battle/results/BattleLogBuilder.h"
#include "battle/units/Unit.h"
#include "config/ClassIds.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Json.h"
#include "engine/outside/ScriptHost.h"
#include "features/deploy/ZergDeployHelper.h"
#include "features/squad/OnlineStateManager.h"
#include "model/modifiers/ModifierValues.h"
#include "model/world/LibModel.h"
#include "practice/journey/JourneyDoor.h"
#include "sync/queue/SyncQueue.h"
#include "views/battle/BattleMapView.h"
#include "views/battle/BattleViewHelperBase.h"
#include "views/battle/DeployUnitType.h"

namespace orvanta {
namespace {

// It throws instead of returning null, so callers can use the result at once. It does not ask
// whether the view is ready or disposed; Stage does.
BattleMapView& View() {
    BattleMapView* view = Holder::AppViews->BattleMapView();
    if (!view) throw Error("No battle is on the screen.");
    return *view;
}

// The end is tested before the beginning, so a battle that has both begun and ended is "over" and
// not "running". A view that is disposed or not ready yet counts as none.
std::string Stage() {
    const BattleMapView* view = Holder::AppViews->BattleMapView();
    if (!view || view->Disposed || !view->IsReady()) return "none";
    return view->BattleEnded() ? "over" : view->BattleBegan() ? "running" : "ready";
}

// The end is decided a frame before it stands in the log, and a battle that is sent in between counts as forged.
bool IsEndLogged() {
    // Only the last entry under the battle's key counts, and it must be a LogEntryBattle with the
    // action E. A log without entries gives false.
    const auto* entries = BattleLogBuilder::Instance().BattleLog.Find(std::string(BattleLogBuilder::BATTLE_KEY));
    const auto last = entries && !entries->empty() ? As<LogEntryBattle>(entries->back()) : nullptr;
    return last && last->Action == BattleLogAction::E;
}

std::string Outcome() {
    const BattleMapView& view = View();
    return Format("{0} stars, {1}%, {2} minerals, {3} uranium", view.Stars, view.TotalDamage, view.MineralsEarned,
                  view.UraniumEarned);
}

// It lists the class of every unit and hero that the attacker has brought, separated by blanks. The units at the start
// count what his squad has given him, too.
std::string Army() {
    std::string classes;
    for (const auto& [code, units] : View().UnitsGeneral) {
        // The smaller number wins: with 5 at the start and 3 objects in the list, the class is
        // written 3 times. This also keeps front() off an empty list, because the loop then never
        // runs.
        for (int64_t left = std::min<int64_t>(View().UnitsAtStart.Get(code, 0), std::ssize(units)); left > 0; --left)
            classes += std::to_string(units.front()->ClassId()) + ' ';
    }
    for (const Ref<MapObject>& hero : View().AttackerHeroes) classes += std::to_string(hero->ClassId()) + ' ';
    return classes;
}

int32_t UnitsOwned() {
    const Dictionary* army = (*Holder::LibModel->our_world)["army"].AsDictionary();
    int32_t units = 0;
    // Without an army the loop walks an empty Dictionary, and the sum stays 0.
    for (const auto& [code, kind] : army ? *army : Dictionary()) units += (*kind.AsDictionary())["count"].ToInt();
    return units;
}

// These are the units in our own online record outside the squad war; without a record there are
// 0.
int32_t Gifts() {
    const Ref<OnlineAndVersion> record = OnlineStateManager::Instance().OurRecord();
    int32_t units = 0;
    for (const auto& [code, count] : record ? record->GetUnits(/*squadWar=*/false) : OnlineAndVersion::Units())
        units += count;
    return units;
}

void WatchLive(const std::string& attacker) {
    const OnlineStateManager& online = OnlineStateManager::Instance();
    const auto battle =
        online.GetInstantReplaySubscribeData(attacker, "", online.GetLiveBattleSectionForUid(attacker, ""));
    if (!battle) throw Error(attacker + " fights no battle.");
    // Forget does not wait for the task, so the stream may still be opening when this returns.
    Holder::StreamingManager->CreateStreamingToolAndBlur(attacker, battle->Ident, {}).Forget();
}

// It keeps what the server last said of its raids.
class RaidNews {
public:
    // The old answer is cleared before the request goes out. Until the new one is in, Waiting
    // gives -1 and the other readers throw, so a script can't take old news for new. If the
    // request fails, it stays that way.
    static Task<> Fetch() {
        Last() = {};
        WebRequest request = JourneyDoor::Request("GET", "/practice/raids");
        co_await request.SendOrThrow();
        Last() = Json::Read(request.Text());
    }
    // -1 means that no answer has been kept yet, which sets it apart from an answer that says none
    // are waiting.
    static int32_t Waiting() { return Last().AsDictionary() ? rules::Int(*Last().AsDictionary(), "waiting") : -1; }
    static std::string Speed() { return Told()["checker_speed"].ToText(); }
    static const List& Raids() { return *Told()["summaries"].AsList(); }
    // It takes the first entry for the latest raid, so it relies on the server listing the newest
    // first.
    static const Dictionary& Latest() {
        if (Raids().Count() == 0) throw Error("There has been no raid yet.");
        return *Raids()[0].AsDictionary();
    }

private:
    static const Dictionary& Told() {
        const Dictionary* told = Last().AsDictionary();
        if (!told) throw Error("The server has told nothing of its raids yet.");
        return *told;
    }
    // One static value serves all the methods of the class; it is made at the first call.
    static Value& Last() {
        static Value last;
        return last;
    }
};

// The lambda captures nothing, and each word looks up the view or service when it is called. So a
// word acts on the battle that is on the screen then, not on one from the time of registration.
const JourneyWords words([](ScriptHost& script) {
    script.SetFunction("battle_stage", [] { return Stage(); });
    script.SetFunction("is_end_logged", [] { return IsEndLogged(); });
    script.SetFunction("battle_outcome", [] { return Outcome(); });
    script.SetFunction("battle_log", [] { return BattleLogBuilder::Instance().ToString(); });
    script.SetFunction("army_in_battle", [] { return Army(); });
    script.SetFunction("units_owned", [] { return UnitsOwned(); });
    script.SetFunction("gifts", [] { return Gifts(); });
    script.SetFunction("try_deploy", [](int32_t unitClass, int32_t x, int32_t y) {
        return View().DeployUnit(unitClass, {x, y}, /*ignoreOnlineLimit=*/false);
    });
    // The cell is needed twice: it decides the class, and DeployUnit gets it as well.
    script.SetFunction("try_deploy_zerg", [](int32_t cell, int32_t x, int32_t y) {
        return View().DeployUnit(View().ZergDeployHelper->ZergClass(cell), {x, y}, /*ignoreOnlineLimit=*/false, cell);
    });
    // Orders take a position in space, so the cell is first turned into a vector on the XZ plane.
    // Any result but Success becomes false, and the script does not learn the reason.
    script.SetFunction("try_order", [](int32_t heroClass, int32_t x, int32_t y) {
        return View().DeployHeroControlByClass(Int2(x, y).ToVector3_XZ(), heroClass) ==
               DeployHeroControlResult::Success;
    });
    script.SetFunction("try_focus", [](int32_t x, int32_t y) {
        return View().DeployFocusPerkByClass(Int2(x, y).ToVector3_XZ(), GlobalConstants::PerksClassIds::FocusPerk) ==
               DeployFocusPerkResult::Success;
    });
    script.SetFunction("save_battle", [] {
        View().ViewHelper->SaveBattleImmediately(View());
        View().SendActions(/*notifyNow=*/true);
    });
    script.SetFunction("send_battle", [] { View().SendBattleAction(/*dry=*/false); });
    script.SetFunction("surrender", [] { View().EndBattleImmediately(); });
    script.SetFunction("send_help", [](int32_t code, int32_t x, int32_t y) {
        Holder::StreamingManager->SendInBattleMessage({x, y}, code);
    });
    script.SetFunction("watch_live", [](std::string attacker) { WatchLive(attacker); });
    script.SetFunction("set_battle_speed", [](int32_t speed) { Holder::AppGlobalState->SetSpeed(speed); });
    // This replaces what is recorded for the object and does not add to it: 50 forged over 200
    // leaves 50.
    script.SetFunction("forge_damage",
                       [](std::string object, int32_t damage) { View().DamageReceived.Set(object, damage); });
    // Only the log is told of this unit. Nothing goes through DeployUnit, so the log then speaks
    // of a landing that the battle has not had.
    script.SetFunction("forge_deploy", [](int32_t code, int32_t x, int32_t y) {
        BattleLogBuilder& log = BattleLogBuilder::Instance();
        log.AddEntryUnit(code, log.UnitsDeployed, Holder::SyncQueue->ServerTime(),
                         {.Action = UnitLogAction::D, .Cell = {x, y}});
    });
    // The script has to wait until raids_waiting is no longer -1 before it uses the raid words
    // below.
    script.SetFunction("ask_for_raids", [] { RaidNews::Fetch().Forget(); });
    script.SetFunction("raids_waiting", [] { return RaidNews::Waiting(); });
    script.SetFunction("checker_speed", [] { return RaidNews::Speed(); });
    script.SetFunction("raids_counted", [] { return RaidNews::Raids().Count(); });
    script.SetFunction("last_raid", [](std::string key) { return RaidNews::Latest()[key].ToText(); });
});

} // namespace
} // namespace orvanta
