/*
 * Runs this program a second time as a checker and has it fight the waiting raids one after
 * another. Supervise starts the process when a raid waits, reaps it, and kills it when it falls
 * silent. Serve answers the requests of that process: it takes the finding on the last raid, then
 * hands out the next. The raid in work stays at the front of the waiting list until its finding
 * comes or Supervise gives it up. A plan takes the finding as its command, while another raid's
 * command is compared with it.
 */
#include "practice/battles/RaidChecker.h"

#include "core/log/zoLog.h"
#include "engine/base/Guid.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/tasks/Time.h"
#include "engine/scene/Application.h"
#include "model/modifiers/ModifierValues.h"
#include "net/messages/SystemRequest.h"
#include "practice/PracticeGame.h"
#include "practice/PracticePlayer.h"
#include "sync/commands/BattleActions.h"

#include <fcntl.h>
#include <signal.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

namespace orvanta {

static constexpr double secondsOfPatience = 120;
static constexpr int32_t triesForOneRaid = 2;

RaidChecker::RaidChecker(const PracticeFeature::Server& server, RaidArchive& archive)
    : _game(server.Game)
    , _archive(archive)
    , _uid("checker-" + Guid::Create().ToText()) {
    // Both ends close on exec, and Spawn gives the child only the reading one, as its standard
    // input. The writing end is thus held by this process alone, and the child sees its input end
    // even when the destructor never runs.
    if (pipe2(_life, O_CLOEXEC) != 0) throw Error("There are no pipes left");
    _game.AddGuest(_uid);
    _game.OnRequest([this](PracticeExchange& exchange) {
        if (exchange.Player.Uid == _uid) Serve(exchange);
    });
    Supervise(server.Life).Forget();
}

RaidChecker::~RaidChecker() {
    Stop();
    for (const int end : _life) close(end);
}

// A raid that makes the checker die or hang must not hold up those behind it. It stays without a verdict.
Task<> RaidChecker::Supervise(CancellationToken life) {
    while (!co_await Frame::Delay(0.1f, TimeKind::Real, life).Quietly()) {
        List& waiting = _archive.Waiting();
        if (_process == 0) {
            if (waiting.Count() > 0 && _game.AreRulesCurrent()) Spawn();
            continue;
        }
        if (waitpid(_process, nullptr, WNOHANG) == _process) _process = 0;
        if (Time::Real() - _heardAt > secondsOfPatience) Stop();
        // The order matters: a failure counts only when the process is gone, was not sent home and
        // left a raid behind. The first makes _failures 1, and the next round starts a new process
        // for the same raid; the second makes it 2, and the raid is dropped.
        if (_process != 0 || !_hasFailed || waiting.Count() == 0 || ++_failures < triesForOneRaid) continue;
        zoLog::Error("RaidChecker", "The checker can't fight raid " + waiting[0].ToText() + ": see checker.log.");
        waiting.RemoveAt(0);
        _failures = 0;
    }
}

void RaidChecker::Spawn() {
    const std::string& folder = _game.DataFolder();
    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    posix_spawn_file_actions_adddup2(&actions, _life[0], STDIN_FILENO);
    // What made an earlier one end may stand there.
    const int mode = O_CREAT | O_WRONLY | (_heardAt == 0 ? O_TRUNC : O_APPEND);
    posix_spawn_file_actions_addopen(&actions, STDOUT_FILENO, (folder + "/checker.log").c_str(), mode, 0600);
    posix_spawn_file_actions_adddup2(&actions, STDOUT_FILENO, STDERR_FILENO);
    std::string words[] = {
        "orvanta", "--checker", _uid, "--data", folder + "/checker", "--content", Application::StreamingFolder()};
    std::vector<char*> arguments;
    // The pointers lead into words, which must therefore live until posix_spawn returns.
    for (std::string& word : words) arguments.push_back(word.data());
    arguments.push_back(nullptr);
    setenv("ORVANTA_SETTINGS", (folder + "/settings.json").c_str(), 1);
    // A quarter of a check went into the first touch of pages.
    setenv("GLIBC_TUNABLES", "glibc.malloc.hugetlb=1", 1);
    const int failure = posix_spawn(&_process, "/proc/self/exe", &actions, nullptr, arguments.data(), environ);
    posix_spawn_file_actions_destroy(&actions);
    _hasFailed = true;
    _heardAt = Time::Real();
    if (failure == 0) return;
    zoLog::Error("RaidChecker", std::string("The checker can't be started: ") + std::strerror(failure));
    _process = 0;
    // With raids still waiting, Supervise would try to start the process again every tenth of a
    // second.
    _archive.Waiting().Clear();
}

void RaidChecker::Stop() {
    // This guard is needed, because kill with a process id of 0 signals the caller's whole process
    // group.
    if (_process == 0) return;
    kill(_process, SIGKILL);
    waitpid(std::exchange(_process, 0), nullptr, 0);
}

double RaidChecker::ProcessorSeconds() const {
    clockid_t clock{};
    timespec used{};
    if (clock_getcpuclockid(_process, &clock) == 0) clock_gettime(clock, &used);
    return static_cast<double>(used.tv_sec) + static_cast<double>(used.tv_nsec) / 1e9;
}

void RaidChecker::Serve(PracticeExchange& exchange) {
    // This takes the finished raid off the front, so it has to happen before the loop picks the
    // next one.
    if (exchange.Request.ReplayCheckData) TakeFinding(*exchange.Request.ReplayCheckData);
    if (!exchange.NeedsWorld) return;
    // Only a raid that can't be loaded reaches RemoveAt. One that is handed out leaves by the
    // return and keeps its place.
    for (List& waiting = _archive.Waiting(); waiting.Count() > 0; waiting.RemoveAt(0)) {
        const Ref<Raid> raid = _archive.Load(waiting[0].ToInt());
        if (!raid) continue;
        _secondsAtHandOut = ProcessorSeconds();
        raid->AnswerReplay(*exchange.Answer, *exchange.System);
        exchange.Answer->Set("battle_id", raid->Id);
        exchange.Answer->Set("battle_uid", raid->Attacker.Uid);
        exchange.Answer->Set("replay_check_need_battle_action", true);
        return;
    }
    // Nothing is left to hand out, so the end of the process that follows is no failure.
    _hasFailed = false;
}

// The checker measures until the last unit has left, an attacker's client until he calls them back.
static void EndWithRetreat(Dictionary& battle) {
    const Value* calls = FindPath(&battle, {"deployed_units", BattleActionBase::RETREAT_AT_KEY});
    if (calls && calls->AsList())
        battle.Set("battle_length", rules::Int(*(*calls->AsList())[0].AsDictionary(), "at", 0));
}

// The checker's own verdict says nothing once it has been asked for the command.
void RaidChecker::TakeFinding(const SystemRequestReplayCheckDataOptions& finding) {
    List& waiting = _archive.Waiting();
    // A finding on a raid that is no longer in front is ignored, for instance when Supervise has
    // given that raid up.
    if (waiting.Count() == 0 || waiting[0].ToInt() != finding.BattleID) return;
    waiting.RemoveAt(0);
    _failures = 0;
    _heardAt = Time::Real();
    const Ref<Raid> raid = _archive.Load(finding.BattleID);
    if (!raid || !finding.Battle) return;
    const double cost = (ProcessorSeconds() - _secondsAtHandOut) * 1000,
                 length = (*finding.Battle)["battle_length"].ToInt();
    // A battle of 180000 ms that took 1500 ms of the processor gives 120 times.
    _lastSpeed =
        Format("{0:F0} ms of battle for {1:F0} ms of the processor: {2:F0} times", length, cost, length / cost);
    finding.Battle->Remove("intermediate_run");
    if (Dictionary* deploys = (*finding.Battle)["deployed_units"].AsDictionary())
        deploys->Remove(BattleActionBase::SAVE_BATTLE_KEY);
    if (!raid->IsPlan) return Judge(*raid, finding.Battle);
    EndWithRetreat(*finding.Battle);
    raid->Command = finding.Battle;
    raid->IsPlan = false;
    // Raiders loads the raid from its file and goes by IsPlan there to tell whether it has been
    // fought.
    _archive.Store(*raid);
}

void RaidChecker::Judge(Raid& raid, const Ref<Dictionary>& fought) {
    const std::string difference = raid.FirstDifference(*fought);
    // The summary may be gone already, pushed out by newer raids.
    if (Dictionary* summary = _archive.SummaryWith("id", raid.Id)) summary->Set("is_checked", difference.empty());
    if (difference.empty()) return;
    zoLog::Warn("RaidChecker", Format("Raid {0} went otherwise in its {1}", raid.Id, difference));
    raid.Fought = fought;
    _archive.Store(raid);
}

} // namespace orvanta
