/*
 * Starts and finishes achievements when the player's world changes or a timer runs out. The
 * scripts decide what can be started or finished; this code asks them, issues the actions and has
 * the resulting requests processed. To avoid asking on each change, it keeps the connection info,
 * a map from changed values to the achievements that depend on them. That info and the timers are
 * renewed when the home map is shown or the achievement groups change.
 */
#include "features/quests/AchievementsHelper.h"

#include "app/root/App.h"
#include "app/root/AppViews.h"
#include "app/signals/BaseSignals.h"
#include "core/settings/BuildSettingsAsset.h"
#include "core/settings/PlatformHelper.h"
#include "core/tasks/TillTimer.h"
#include "engine/base/Container.h"
#include "engine/base/SignalBus.h"
#include "model/rules/LibProcessor.h"
#include "model/world/ChangeValue.h"
#include "model/world/LibModel.h"
#include "platform/links/LaunchOptions.h"
#include "scripting/lua/AskScripts.h"
#include "sync/commands/PlayerActions.h"
#include "views/base/HomeMapView.h"

namespace orvanta {

using Helper = AchievementsHelper;

static Value ToValue(const AchievementSet& achievements) {
    const auto groups = New<Dictionary>();
    for (const auto& [group, codes] : achievements) {
        const auto list = New<List>();
        for (const int32_t code : codes) list->Add(code);
        groups->Set(group, list);
    }
    return groups;
}

// The part common to the questions. An empty set leaves "achievements" out altogether, which is
// how callers ask without naming particular groups. Without build settings the build number is 0.
static Dictionary Question(const AchievementSet& achievements) {
    const BuildSettingsAsset* build = Holder::LaunchOptions->BuildSettings.Get();
    Dictionary question{{"analyticsPlatform", int32_t(Holder::App->AnalyticsPlatform())},
                        {"platform", int32_t(PlatformHelper::currentPlatform())},
                        {"buildNumber", build ? build->versionNumber : 0}};
    if (achievements.Count() > 0) question.Set("achievements", ToValue(achievements));
    return question;
}

AchievementsHelper::AchievementsHelper(LibModel& libModel, LibProcessor& libProcessor, SignalBus& signalBus)
    : _libModel(libModel)
    , _libProcessor(libProcessor)
    , _signalBus(signalBus) {
    _libModel.ModelChangedCallback.Add(this, &Helper::OnModelChangedHandler);
    _signalBus.Subscribe<MainBuilderToolInitializedSignal>(this, &Helper::OnHomeShown);
    _signalBus.Subscribe<AchievementTillSignal>(this, &Helper::OnAchievementTillSignalSignalHandler);
    _signalBus.Subscribe<AchievementNextSignal>(this, &Helper::OnAchievementNextSignalSignalHandler);
}

// The subscriptions made in the constructor hold this object's address, so a new one there needs
// its counterpart here.
AchievementsHelper::~AchievementsHelper() {
    _libModel.ModelChangedCallback.Remove(this, &Helper::OnModelChangedHandler);
    _signalBus.TryUnsubscribe<MainBuilderToolInitializedSignal>(this, &Helper::OnHomeShown);
    _signalBus.TryUnsubscribe<AchievementTillSignal>(this, &Helper::OnAchievementTillSignalSignalHandler);
    _signalBus.TryUnsubscribe<AchievementNextSignal>(this, &Helper::OnAchievementNextSignalSignalHandler);
}

// ---- What the scripts say

AchGroupIdToAchCodesResult AchievementsHelper::GetCanBeStartedAchievements(const AchievementSet& among) const {
    // A failed call becomes an empty result, so the Try methods see nothing to start and issue no
    // action.
    return AskScripts<AchGroupIdToAchCodesResult>("zo.getCanStartedAchievementsInfo", Question(among))
        .value_or(AchGroupIdToAchCodesResult{});
}

AchGroupIdToAchCodesResult AchievementsHelper::GetCanBeFinishedAchievements(const AchievementSet& among) const {
    return AskScripts<AchGroupIdToAchCodesResult>("zo.getCanBeFinishedAchievementsInfo", Question(among))
        .value_or(AchGroupIdToAchCodesResult{});
}

CanClaimAchievementRewardResult AchievementsHelper::CanClaimAchievementReward(const std::string& groupId,
                                                                              int32_t code) const {
    // It names a single group and code through fields of their own, so the common set stays empty.
    Dictionary question = Question({});
    question.Set("achievementsGroupId", groupId);
    question.Set("achievementCode", code);
    return AskScripts<CanClaimAchievementRewardResult>("zo.canClaimAchievementReward", question)
        .value_or(CanClaimAchievementRewardResult{});
}

AchievementsTimersParamsResult AchievementsHelper::GetAchievementsTimersParams(const AchievementSet& among) const {
    return AskScripts<AchievementsTimersParamsResult>("zo.getAchievementsTimersParams", Question(among))
        .value_or(AchievementsTimersParamsResult{});
}

// Returns a reference to the kept member, whose content changes with the next reset; copy it to
// hold on to it.
const std::optional<AchievementsConnectionInfo>& AchievementsHelper::GetConnectionInfo(bool reset) {
    // A failed call leaves nothing kept, so the next call asks again even without reset.
    if (reset || !_connectionInfo) {
        const auto answer = Holder::LuaHelper->CallFunction<AchievementsConnectionInfo>(
            "zo.getAchievementsConnectionInfo", LuaHelper::Twice(Value()));
        _connectionInfo = answer ? std::optional(*answer) : std::nullopt;
    }
    return _connectionInfo;
}

// ---- Commands

bool AchievementsHelper::Sent(bool succeeded, bool processRequests) {
    if (succeeded && processRequests) _libProcessor.ProcessRequests(/*applyChanges=*/true);
    return succeeded;
}

bool AchievementsHelper::StartAchievements(bool processRequests, const AchievementSet& achievements) {
    return Sent(New<AchievementsActions::StartAchievementsAction>(/*at=*/0, achievements)->ExecuteAction(),
                processRequests);
}

bool AchievementsHelper::FinishAchievements(bool processRequests, const AchievementSet& achievements) {
    return Sent(New<AchievementsActions::FinishAchievementsAction>(/*at=*/0, achievements)->ExecuteAction(),
                processRequests);
}

// Asks which of the given achievements can be started and starts just those. False means that none
// could be or that the action failed.
bool AchievementsHelper::TryStartAchievements(bool processRequests, const AchievementSet& among) {
    const AchievementSet found = GetCanBeStartedAchievements(among).Items;
    return found.Count() > 0 && StartAchievements(processRequests, found);
}

bool AchievementsHelper::TryFinishAchievements(bool processRequests, const AchievementSet& among) {
    const AchievementSet found = GetCanBeFinishedAchievements(among).Items;
    return found.Count() > 0 && FinishAchievements(processRequests, found);
}

// ---- When to ask

void AchievementsHelper::OnModelChangedHandler(const Changes& changes) {
    // This comes first because it may renew the connection info, which the next line then reads
    // fresh.
    bool hasSucceeded = CheckAchGroupsRegistrations(changes);
    // A copy, so that start and complete point into stable maps even if the kept info is reset
    // while the commands run.
    const std::optional<AchievementsConnectionInfo> info = GetConnectionInfo(/*reset=*/false);
    std::set<std::string> keys;
    if (info)
        for (const auto& change : changes)
            keys.insert(Format("{0}.{1}.{2}", change->Class, change->Object, change->Name));
    for (const std::string& key : keys) {
        // The |= evaluates its right side regardless of earlier success, so no key is skipped; a
        // || would stop at the first success.
        if (const auto* start = info->start.Find(key)) hasSucceeded |= TryStartAchievements(false, *start);
        if (const auto* complete = info->complete.Find(key)) hasSucceeded |= TryFinishAchievements(false, *complete);
    }
    Sent(hasSucceeded, /*processRequests=*/true);
}

void AchievementsHelper::OnHomeShown(const MainBuilderToolInitializedSignal&) { // perhaps with another world
    GetConnectionInfo(/*reset=*/true);
    RegisterTimers();
}

// Reacts to changes of the achievement groups' codes. Any such change renews the info and the
// timers, but only a newly registered group leads to a start.
bool AchievementsHelper::CheckAchGroupsRegistrations(const Changes& changes) {
    const Changes::Found groups = changes.FindChanges("ach_groups", std::nullopt, "code");
    if (!groups) return false;
    GetConnectionInfo(/*reset=*/true);
    RegisterTimers();
    // A code going from 0 to 1 is a new group; one going from 1 to 2 is not.
    const auto isNew = [](const auto& change) { return change->OldValue == 0 && change->Value >= 1; };
    // The empty set asks without restriction, and false leaves the processing to
    // OnModelChangedHandler.
    return std::ranges::any_of(*groups, isNew) && TryStartAchievements(/*processRequests=*/false, {});
}

void AchievementsHelper::RegisterTimers() {
    auto* home = dynamic_cast<HomeMapView*>(Holder::AppViews->GetCurrentMapView());
    // The timers are handed to the home map, so without it there is nothing to register with;
    // OnHomeShown calls this again when it appears.
    if (!home) return;
    const AchievementsTimersParamsResult times = GetAchievementsTimersParams({});
    // The Signal pointer only tells the compiler which signal the timers raise. It is null and
    // must not be dereferenced.
    const auto registerAll = [&]<class Signal>(const OrderedMap<std::string, AchievementTimerData>& due, Signal*) {
        using Timer = TillTimerWithParam<Signal, AchievementSignalInfo>;
        std::vector<Ref<Timer>> timers;
        for (const auto& [group, timer] : due)
            timers.push_back(New<Timer>(timer.TimerAt, AchievementSignalInfo{group, timer.Code}));
        home->RegisterTimers(timers);
    };
    registerAll(times.TillTimers, static_cast<AchievementTillSignal*>(nullptr));
    registerAll(times.NextTimers, static_cast<AchievementNextSignal*>(nullptr));
}

// A till timer leads to finishing. The scripts are asked again about this one achievement, since
// the world may have changed since the timer was set.
void AchievementsHelper::OnAchievementTillSignalSignalHandler(const AchievementTillSignal& signal) {
    const AchievementSignalInfo& due = signal.AchievementInfo();
    TryFinishAchievements(/*processRequests=*/true, {{due.AchGroupId, {due.AchCode}}});
}

void AchievementsHelper::OnAchievementNextSignalSignalHandler(const AchievementNextSignal& signal) {
    const AchievementSignalInfo& due = signal.AchievementInfo();
    // A next timer leads to starting. Here the requests are processed at once, as no batch
    // follows.
    TryStartAchievements(/*processRequests=*/true, {{due.AchGroupId, {due.AchCode}}});
}

} // namespace orvanta
