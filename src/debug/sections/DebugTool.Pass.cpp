/*
 * Fills the debug menus of the season pass, the micro passes, the embassy and special events with
 * buttons that send test commands. The date buttons change PassDay, PassMonth and PassYear, and
 * StartSeason reads these when its own button is pressed, so a tester has to set the date first.
 * The resets of both passes and of the embassy go through ForceRun and end in a restart. The
 * matter buttons execute an action and then let LibProcessor process the requests. Printing the
 * squad top is the one coroutine: it asks the hub and writes the answer to the log.
 */
#include "debug/console/DebugTool.h"
#include "app/managers/MessagesManager.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/values/DateTimeUtils.h"
#include "debug/console/DebugMenu.h"
#include "engine/base/text/Format.h"
#include "features/micropass/MicroPassHelper.h"
#include "features/pass/OrvantaPassHelper.h"
#include "model/rules/LibProcessor.h"
#include "model/world/LibModel.h"
#include "net/hub/HalvexSafeHub.h"
#include "net/messages/TopMessages.h"
#include "sync/commands/DonationActions.h"
#include "sync/commands/PassActions.h"
#include "sync/commands/RaidActions.h"
#include "sync/queue/SyncQueue.h"
#include "ui/micropass/MicroPassModels.h"

namespace orvanta {

// Wraps a single number as the parameter dictionary that TestCommand takes.
static Ref<Dictionary> Parameter(std::string_view name, int32_t value) {
    auto parameters = New<Dictionary>();
    parameters->Set(name, value);
    return parameters;
}

// ---- The season pass

// The dates below are not checked against each other: a tester may try the 31st of a shorter month.
static Ref<ActionBase> StartSeason() {
    // An override is added just for the parts that were set: 0 means no day or month was chosen,
    // and a year up to 2020 counts as not chosen. With day 15 and the rest at 0, the command
    // carries _override_day alone.
    auto command = New<StartSeasonAction>();
    if (DebugTool::PassDay > 0) command->AddParameter("_override_day", DebugTool::PassDay);
    if (DebugTool::PassMonth > 0) command->AddParameter("_override_month", DebugTool::PassMonth);
    if (DebugTool::PassYear > 2020) command->AddParameter("_override_year", DebugTool::PassYear);
    return command;
}

// A value that was not set begins at today's. Behind its last one comes the first.
static void Turn(int32_t& value, int32_t today, int32_t step, int32_t last) {
    // Zero stands for "not set", and the step is still applied after today's value is filled in:
    // on the 14th, the first "Day +1" gives 15, not 14.
    if (value == 0) value = today;
    value += step;
    if (value > last) value = 1;
    // Stepping back from 1 gives 0, which becomes the last value here. So 0 is never left behind
    // and cannot be mistaken for "not set" by StartSeason.
    if (value < 1) value = last;
}

void DebugTool::AddStarsOrvantaPassSeason(int32_t stars) {
    // The total is read after the command has run, and no message appears when Run reports
    // failure.
    if (Run(TestCommand("add_pass_stars_test", Parameter("_amount", stars))))
        ShowMessage(Format("Stars now: {0}", OrvantaPassHelper::GetSeasonStars()));
}

void DebugTool::AddOrvantaPassMenu() {
    constexpr std::string_view menu = DebugMenu::OrvantaPassMenu;
    AddButton(menu, "Start Season", [this] { Run(StartSeason()); });
    AddButton(menu, "Reset Season", [this] {
        // The restart has to stay last, after the command has been run and the message put up.
        ForceRun(TestCommand("reset_pass_test"));
        ShowMessage("SEASON RESET", MessageDetailsType::Critical);
        Restart();
    });
    // The first entry spells out std::pair to fix the type, and the braced ones after it are
    // converted to that type. The handler copies stars, because the list is gone once the loop
    // ends.
    for (const auto& [label, stars] :
         {std::pair("Add 3 stars", 3), {"Add 5 stars", 5}, {"Add 25 stars", 25}, {"Add 50 stars", 50}})
        AddButton(menu, label, [this, stars = stars] { AddStarsOrvantaPassSeason(stars); });
    AddButton(menu, "Get Reward", [this] { Run(New<GetPassRewardAction>(PassItemType::Free)); });
    AddButton(menu, "Get Reward Golden", [this] { Run(New<GetPassRewardAction>(PassItemType::Golden)); });
    AddButton(menu, "Buy Golden Pass", [this] { Run(New<BuyGoldenPassAction>()); });

    // StartSeason does not look at this switch: it sends the overrides that are set in either
    // position.
    AddSwitch(menu, "Use Pass Debug Values", UsePassDebugValues);
    // Today comes from the server's clock and is worked out at the press, so a menu left open past
    // midnight does not use a stale date.
    const auto today = [] { return DateTimeUtils::DateFromTimestamp::calcDate(Holder::SyncQueue->ServerTimeSec()); };
    for (const int32_t step : {1, -1}) {
        AddButton(menu, step > 0 ? "Day +1" : "Day -1", [this, today, step] {
            Turn(PassDay, int32_t(today().days), step, /*last=*/31);
            ShowMessage(Format("Day: {0}", PassDay));
        });
    }
    for (const int32_t step : {1, -1}) {
        AddButton(menu, step > 0 ? "Month +1" : "Month -1", [this, today, step] {
            // Months wrap without touching the year: from 12, "Month +1" gives 1 and PassYear
            // stays as it was.
            Turn(PassMonth, int32_t(today().month), step, /*last=*/12);
            ShowMessage(Format("Month: {0}", PassMonth));
        });
    }
    for (const int32_t step : {1, -1}) {
        AddButton(menu, step > 0 ? "Year +1" : "Year -1", [this, step] {
            // The year stops at 2020 instead of wrapping. From 0 either button gives 2020, which
            // StartSeason still leaves out, and one more "Year +1" gives 2021, the first year it
            // sends.
            PassYear = std::max(PassYear + step, 2020);
            ShowMessage(Format("Year: {0}", PassYear));
        });
    }
}

// ---- Micro passes

static std::string Row(const Halvex::TopSquadsForMicropassItem& item) {
    // A squad without a badge, or a badge without an image, prints an empty badge field.
    return Format("[Micropass Top] pos={0} lastPos={1} squad={2} squadId={3} total={4} badge={5} isTarget={6}",
                  item.RankPosition.ToString(), item.LastRankPosition.ToString(), item.SquadName.ToString(),
                  item.SquadId.ToString(), item.SquadTotalPoints.ToString(),
                  item.SquadBadge ? item.SquadBadge->Image.value_or("") : "", item.IsTargetSquad);
}

// The lines are errors so that every log shows them.
static Task<> PrintSquadTopForMicropass(Ref<DebugTool> tool) {
    // The coroutine takes the tool as a Ref by value, and this lambda copies it, so both hold
    // their own reference while the request is awaited.
    const auto print = [tool](const std::string& line) { zoLog::Error(tool.get(), line); };
    const Ref<MicroPassesModel> passes = Holder::MicroPassHelper->GetMicroPassesButtons();
    // Only the first button is looked at. The tests run from the outside in, since each one makes
    // the next dereference valid.
    if (!passes || passes->Buttons.empty() || !passes->Buttons.front()->MicroPass)
        co_return print("No current micropass found");
    const std::vector<MicroPassReward>& rows = passes->Buttons.front()->MicroPass->Rewards;
    // The squad top hangs on one of the rewards, so the first reward that has a TopSquadsItem
    // supplies the id for the request.
    const auto ranking = std::ranges::find_if(rows, [](const MicroPassReward& row) { return bool(row.TopSquadsItem); });
    if (ranking == rows.end()) co_return print("The micropass has no squad top");
    const std::string pass = ranking->TopSquadsItem->Id;
    // Zero means the player has no squad. The log line shows that 0, while the request below
    // carries -1 in its place.
    const int32_t squad = Holder::LibModel->IsInSquad() ? Holder::LibModel->squadId : 0;
    print(Format("GetTestTop get current micropass: {0}, squad: {1}", pass, squad));

    const CancellationToken token = tool->ToolCancellationToken();
    const auto result = co_await Holder::HalvexSafeHub->TopSquadsForMicropass(
        Halvex::MicroPassId(pass), Halvex::SquadId(squad == 0 ? -1 : squad), token);
    // Cancellation is tested before the error, so a request that was cancelled ends silently and
    // is not logged as a failed fetch.
    if (token.IsCancelled()) co_return;
    if (result.IsError()) co_return print("MicroPass Top: error fetching top squads " + ErrorText(result.GetError()));
    const Halvex::TopSquadsForMicropassResponse& top = result.GetValue();
    // The list may be absent as well as empty, and both end here, before the loop dereferences it.
    if (!top.TopSquads || top.TopSquads->empty()) co_return print("MicroPass Top: empty response");
    print("[Micropass Top] Updated at: " + top.UpdatedAt.ToText("HH:mm:ss"));
    for (const Halvex::TopSquadsForMicropassItem& item : *top.TopSquads) print(Row(item));
}

void DebugTool::AddMicroPassesResource(int32_t points) {
    Run(TestCommand("add_micro_pass_points_test", Parameter("resourceCount", points)));
}

void DebugTool::AddMicroPassMenu() {
    constexpr std::string_view menu = DebugMenu::MicroPassMenu;
    AddButton(menu, "Reset Micro Passes", [this] {
        ForceRun(TestCommand("reset_micro_pass_test"));
        Restart();
    });
    for (const auto& [label, points] : {std::pair("Add 1 point", 1),
                                        {"Add 10 points", 10},
                                        {"Add 100 points", 100},
                                        {"Add 1000 points", 1000},
                                        {"Add 10000 points", 10000}})
        AddButton(menu, label, [this, points = points] { AddMicroPassesResource(points); });
    // The press does not wait for the answer: Forget lets the coroutine run on by itself.
    AddButton(menu, "Print squad top for micropass to console", [this] { PrintSquadTopForMicropass(this).Forget(); });
}

// ---- The embassy, and events

void DebugTool::AddDarkMatter(int32_t amount) {
    // The action goes first, so that the processing that follows already finds it.
    ExecuteAction(New<AddDarkMatterTestAction>(amount), /*showMessage=*/true);
    Holder::LibProcessor->ProcessRequests(/*applyChanges=*/true);
}

void DebugTool::AddOrnamentMatter(int32_t amount) {
    ExecuteAction(New<AddOrnamentTestAction>(amount), /*showMessage=*/true);
    Holder::LibProcessor->ProcessRequests(/*applyChanges=*/true);
}

void DebugTool::AddEmbassyMenu() {
    constexpr std::string_view menu = DebugMenu::EmbassyMenu;
    // Builds a reset button from its label, command and message. The handler keeps its own copies
    // of the two strings, because the parameters are gone by the time the button is pressed.
    const auto addReset = [this, menu](std::string label, std::string command, std::string message) {
        AddButton(menu, std::move(label), [this, command, message] {
            ForceRun(TestCommand(command));
            ShowMessage(message, MessageDetailsType::Critical);
            Restart();
        });
    };
    addReset("Reset Embassy Items", "reset_embassy_item", "EMBASSY ITEM RESET");
    addReset("Reset Embassy Season", "reset_embassy_season", "EMBASSY SEASON RESET");
    for (const int32_t amount : {1000, 100, 500, 1000}) {
        AddButton(menu, Format("Add {0} <sprite name=dark_matter>", amount), [this, amount] { AddDarkMatter(amount); });
    }
}

void DebugTool::AddSpecialEventsMenu() {
    constexpr std::string_view menu = DebugMenu::SpecialEventsMenu;
    for (const int32_t amount : {10, 50, 100, 500, 1000}) {
        AddButton(menu, Format("Add {0} <sprite name=christmas_ball>", amount),
                  [this, amount] { AddOrnamentMatter(amount); });
    }
    // The requests are processed only if the action reports success; otherwise the press does no
    // more than close the form.
    AddButton(menu, "Reset Donate Request", [this] {
        CloseForm();
        if (New<ResetSpecialEventResourceDonateRequestTest>()->ExecuteAction())
            Holder::LibProcessor->ProcessRequests(/*applyChanges=*/true);
    });
    AddButton(menu, "Сбросить прогресс елки для сквада", [this] { // It takes the squad's holiday tree back.
        // The action is executed directly because its result is needed twice: to decide whether to
        // process the requests, and to choose the message, which is shown in both cases.
        const bool done = TestCommand("remove_special_event_object_level_test")->ExecuteAction();
        if (done) Holder::LibProcessor->ProcessRequests(/*applyChanges=*/true);
        ShowMessage(done ? "OK!" : "Something is wrong");
    });
}

} // namespace orvanta
