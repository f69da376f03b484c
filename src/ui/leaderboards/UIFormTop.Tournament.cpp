/*
 * Fills the parts of the leaderboard form that concern squad competitions: prizes, season name,
 * countdowns, registration and the notes on when the lists were made.
 * RefreshTournamentSheetWithoutTop stores the tournament data and then runs the steps that read
 * it, from the registration layout to the prizes. The layout comes before the prizes because they
 * give way to the registration hindrance. Prize totals are worked out once from the config rows
 * and kept in the form. Changes that others must react to leave as UI actions.
 */
#include "ui/leaderboards/UIFormTop.h"
#include "config/ConfigLoader.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormTopConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/values/DateTimeUtils.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/ui/Image.h"
#include "features/leaderboards/TopHelper.h"
#include "features/profile/UserProfileHelper.h"
#include "features/squadevents/SquadEventHelper.h"
#include "localisation/TextHelper.h"
#include "model/world/LibModel.h"
#include "model/world/PassRewardData.h"
#include "sync/queue/SyncQueue.h"
#include "ui/controls/UIExtentions.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/Shown.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Texts = GlobalConstants::FormTopConstants;
using EventStates = SquadTournamentData::EventStates;
using SquadStates = SquadTournamentData::SquadStates;

// The older competition: every other week the squads with the most fame win deduvas.
void UIFormTop::ShowSquadCompetition(const std::optional<Halvex::SquadChallengeStatusResponse>& status) {
    const Value prizes = Holder::ConfigLoader->Value({"top_challenges", "squads_biweekly", "prizes"});
    const List* amounts = prizes.AsList();
    // A missing or empty prize list hides the whole block, and the loop below leaves the texts
    // alone if there is no list.
    SetShown(SquadCompetition, amounts && amounts->Count() > 0);
    // The loop runs over the text slots, not the prizes, so that spare slots are emptied. With
    // five slots and three prizes, indices 0 to 2 show places 1 to 3, while 3 and 4 are blanked.
    for (int32_t i = 0; amounts && i < std::ssize(PlacesPrizeTextsTop5Squads); ++i)
        ShowText(PlacesPrizeTextsTop5Squads[i],
                 i < amounts->Count()
                     ? Format("<sprite name=place_{0}>  {1}", i + 1, TextHelper::ToDigitNumber((*amounts)[i].ToInt()))
                     : "");
    SetSquadTournamentName(status);
    TimeTextSprite->SetEmptyTimeFormatStrings();
    // Without a status the end is 0, which is never later than the present server time, so the
    // text falls to Processing. An end of 1600 still counts down at 1599 and turns to Processing
    // at 1600.
    const int32_t till = status ? DateTimeUtils::ConvertToTimestamp(status->StartedAt + status->TotalTime) : 0;
    TimeTextSprite->SetText(till > Holder::SyncQueue->ServerTimeSec()
                                ? Format("{0} #@{1}##", Texts::EndsIn.Text(), till)
                                : std::string(Texts::Processing));
}

void UIFormTop::SetSquadTournamentName(const std::optional<Halvex::SquadChallengeStatusResponse>& status) {
    // A missing status, a missing id and an id without a name all end in an empty name, and the
    // general title is shown for each.
    const std::string name =
        status && status->TournamentId ? UserProfileHelper::GetTournamentName(*status->TournamentId) : "";
    ShowText(SquadCompetitionTitleText, name.empty()
                                            ? std::string(Texts::SquadCompetitionTitle)
                                            : Format("#B{0}##", FormatOrAsIs(Texts::TournamementName.Text(), name)));
}

// Stores the data first, as the steps after it take it from _tournamentData and not from an
// argument. The data may be null; each step has its own answer to that.
void UIFormTop::RefreshTournamentSheetWithoutTop(const Ref<SquadTournamentData>& data, bool isSquadCommander) {
    _tournamentData = data;
    SetupSquadEventRegisterLayout(isSquadCommander);
    RefreshTournamentSheetInfo();
    RefreshTournamentSheetProgressForSquadTourney();
    UpdateTournamentTop5SquadsPrizesValues();
}

// A squad registers by its button; where there is none, a label tells how it stands.
void UIFormTop::SetupSquadEventRegisterLayout(bool isSquadCommander) {
    const SquadTournamentData* data = _tournamentData.get();
    // Registration concerns the current tournament on its own sheet, while it is open for squads
    // or running. The name counter takes the layout's place at other times, so exactly one of the
    // two is shown.
    const bool isShown =
        _currentSheet == SheetType::Tournament && data && !data->PreviousTournament &&
        (data->EventState == EventStates::RegistrationAvailable || data->EventState == EventStates::Started);
    SetShown(SquadEventRegisterLayout, isShown);
    SetShown(TopNameCounter, !isShown);
    // An empty handle tells the listeners that there is no button now. The parts inside the hidden
    // layout keep their last state, which is why the prizes check the layout as well as the
    // hindrance.
    if (!isShown) return InvokeUIAction(TournamentRegistrationButtonSetActiveEvent, Handle<ZO_Btn>());
    // The button needs open registration and a squad that is neither in nor on its way in. During
    // registration a squad with DontParticipates gets the button; once the event has started, the
    // same squad gets the status label.
    const bool mayRegister = data->EventState == EventStates::RegistrationAvailable &&
                             data->SquadState != SquadStates::Participates &&
                             data->SquadState != SquadStates::RegistrationProcess;
    SetShown(SquadEventRegisterButton, mayRegister);
    // A player who is not the commander still sees the button, but in grey, and the hindrance text
    // says why: no squad at all, or not its commander.
    UIExtentions::SetGrayScale(SquadEventRegisterButton.Get(), !isSquadCommander);
    ShowText(SquadEventRegisterHindrance,
             Holder::LibModel->IsInSquad() ? std::string(Texts::SquadEventRegisterNotCommanderMessage)
                                           : std::string(GlobalConstants::DialogStrings::NotInSquadText),
             mayRegister && !isSquadCommander);
    SetShown(SquadEventRegisterButtonEffect, mayRegister && isSquadCommander);
    // Evaluated on each call, even if the label is going to be hidden. States without a case give
    // an empty text.
    const auto status = [&]() -> std::string {
        switch (data->SquadState) {
        case SquadStates::RegistrationProcess:
            return Texts::SeRegistration;
        case SquadStates::Participates:
            return Texts::SeParticipates;
        case SquadStates::DontParticipates:
            return Holder::LibModel->IsInSquad() ? std::string(Texts::SeDontParticipates)
                                                 : std::string(Texts::SeYouDontParticipates);
        default:
            return {};
        }
    };
    ShowText(SquadEventRegistrationStatusLabel, status(), !mayRegister);
    // The handle goes out whenever the layout is shown, also when mayRegister is false, so a
    // listener can't take it to mean that registering is possible.
    InvokeUIAction(TournamentRegistrationButtonSetActiveEvent, SquadEventRegisterButton);
}

void UIFormTop::RefreshTournamentSheetInfo() {
    const SquadTournamentData* data = _tournamentData.get();
    // Missing data is treated as the None state. Past the early return below, data can't be null,
    // because any other state was read from it.
    const EventStates state = data ? data->EventState : EventStates::None;
    const auto stage = [](const auto& name) { return Format("{0}: {1}", name.Text(), Texts::EndsIn.Text()); };
    switch (state) {
    case EventStates::RegistrationAvailable:
        ShowText(TournamentSquadCompetitionEndsInText, stage(Texts::SeTournamentStateRegister));
        break;
    case EventStates::Started:
        ShowText(TournamentSquadCompetitionEndsInText, stage(Texts::SeTournamentStateStarted));
        break;
    case EventStates::Finished:
        ShowText(TournamentSquadCompetitionEndsInText, Texts::SeTournamentStateFinished);
        break;
    default:
        ShowText(TournamentSquadCompetitionEndsInText, Texts::EndsIn);
    }
    if (state == EventStates::None) {
        ShowText(TournamentSheetSquadSeasonName, "");
        return ShowText(TournamentSheetTimeTextSprite, "");
    }
    ShowText(TournamentSheetSquadSeasonName, FormatOrAsIs(Texts::TournamementName.Text(), data->SeasonName()));
    TournamentSheetTimeTextSprite->SetEmptyTimeFormatStrings();
    // A finished tournament has no time left to count, so it gets a plain sentence. The other
    // states put their end time into a tag, for instance "#@1600##".
    TournamentSheetTimeTextSprite->SetText(state == EventStates::Finished
                                               ? GetTimerTextOnNoneOrFinishedState(*data)
                                               : Format("#@{0}##", data->GetCurrentTournamentStateEndTime()));
}

std::string UIFormTop::GetTimerTextOnNoneOrFinishedState(const SquadTournamentData& data) {
    // For a finished event this rests on RewardsGiven alone: until the rewards are given the
    // results are still being worked out, afterwards the tournament is over. The None state counts
    // as over whatever the flag says.
    const bool awaitsRewards = data.EventState != EventStates::None && !data.RewardsGiven;
    return awaitsRewards ? Texts::TournamentCalcResults : Texts::TournamentIsOver;
}

void UIFormTop::RefreshTournamentSheetProgressForSquadTourney() {
    if (_currentSheet != SheetType::Tournament || !TournamentSheetProgressForSquadTourney) return;
    // Without data the bar is set to 0 rather than left at the former tournament's progress.
    TournamentSheetProgressForSquadTourney->SetFillAmount(
        _tournamentData ? _tournamentData->GetCurrentTournamentStateTimeProgressValue() : 0);
}

void UIFormTop::OnTimeBecameInThePast(ZoText& text) {
    // The event is static and reports texts from anywhere, so texts other than this sheet's timer
    // are ignored. The timer is emptied before the action, and a handler that refreshes the sheet
    // can write a new time into it.
    if (&text != TournamentSheetTimeTextSprite.Get()) return;
    text.SetText("");
    InvokeUIAction(TournamentStateTimeBecameInThePastEvent);
}

// ---- Marks and notes

void UIFormTop::SetTournamentTabButtonActive(bool value) {
    SetShown(TournamentButton, value);
}

void UIFormTop::SetTournamentTopPlayersTabButtonActive(bool value) {
    SetShown(TournamentTopPlayersButton, value);
}

void UIFormTop::SetNotificationForTournamentTab(bool show) {
    SetShown(NotificationOnTournamentButtonLayout, show);
}

void UIFormTop::SetNotificationForRegistrationButton(bool show) {
    SetShown(NotificationOnSquadEventRegisterButton, show);
}

// Tells whether the list belongs to the last season. That is so during registration and after the
// finish, and never while an event is running. In the remaining states it depends on whether the
// previous tournament is finished.
bool UIFormTop::ShowTournamentLastSeasonMembersLabel() {
    const EventStates current = SquadEventHelper::GetCurrentEventState();
    return current == EventStates::RegistrationAvailable || current == EventStates::Finished ||
           (current != EventStates::Started &&
            Holder::SquadEventHelper->GetPreviousSquadTournamentData()->EventState == EventStates::Finished);
}

void UIFormTop::UpdateTournamentTopGeneratedAt(const tops::TournamentTopsData& data) {
    const bool isOfLastSeason = ShowTournamentLastSeasonMembersLabel();
    const std::string made =
        FormatOrAsIs(Texts::TournamentTopSquadsGenerationTime.Text(),
                     DateTimeUtils::UtcToLocalShortString(DateTime::FromUnixSeconds(data.updated_at)));
    ShowText(TournamentLastSeasonMembersText, Texts::TournamentLastSeasonMembers, isOfLastSeason);
    // The squads' time gives way to the last season's note, so the two are not shown together. The
    // players' list has no such note, so its time needs just a valid stamp and some users. A stamp
    // of 0 counts as no time.
    ShowText(TournamentGeneratedAtText, made, data.updated_at > 0 && !isOfLastSeason && !data.squads.empty());
    ShowText(TournamentTopPlayersGeneratedAtText, made, data.updated_at > 0 && !data.users.empty());
}

// Adds an item to the sum of its type. The first of a type becomes a new object, so that adding to
// the count later does not change the config's own item. Two items of one type with counts 100 and
// 50 end as one entry of 150, which keeps the id of the first.
static void AddReward(std::vector<Ref<PassRewardDataItem>>& rewards, const PassRewardDataItem& item) {
    if (item.type == PassRewardType::none) return;
    const auto known = std::ranges::find(rewards, item.type, &PassRewardDataItem::type);
    if (known != rewards.end()) return void((*known)->count += item.count);
    const auto sum = New<PassRewardDataItem>();
    sum->type = item.type;
    sum->id = item.id;
    sum->count = item.count;
    rewards.push_back(sum);
}

// What all members of a squad win together, by the squad's place: one reward for each kind.
const UIFormTop::SquadPlacesRewards& UIFormTop::GetTopSquadsRewardItems() {
    // The result is kept even when there were no rows, because emplace comes before that check.
    // Later calls then return the same map without reading the config again.
    if (_squadPlacesRewards) return *_squadPlacesRewards;
    SquadPlacesRewards& places = _squadPlacesRewards.emplace();
    const ConfigsTablesDataHelper::Rows rows = SquadEventHelper::GetSquadTournamentRewardsConfigRowsData();
    if (rows.empty()) return places;
    // The first row holds the places: each of its cells with a positive number opens a column of
    // rewards. Cells without a number count as 0 and are skipped, like label columns.
    for (const auto& header : rows[0]->Items) {
        const int32_t place = header->ObjData.AsInt().value_or(0);
        if (place <= 0) continue;
        auto& rewards = places[place];
        for (const auto& row : rows) {
            // Cells are matched by ColumnIndex and not by their position in Items, so a row may
            // lack a cell without shifting the others. Cells that hold no reward object add
            // nothing.
            const auto cell = std::ranges::find_if(row->Items, [&](const auto& other) {
                return !other->Header && other->ColumnIndex == header->ColumnIndex;
            });
            const auto* item = cell == row->Items.end() ? nullptr : (*cell)->ObjData.AsObject<PassRewardDataItem>();
            if (item) AddReward(rewards, *item);
        }
    }
    return places;
}

void UIFormTop::UpdateTournamentTop5SquadsPrizesValues() {
    const SquadPlacesRewards& places = GetTopSquadsRewardItems();
    // Reads the active state that SetupSquadEventRegisterLayout has just set; run before it, this
    // would judge by the former state. The hindrance alone is not enough, since it can stay active
    // inside a hidden layout.
    const bool isHindered = SquadEventRegisterLayout && SquadEventRegisterLayout->ActiveSelf() &&
                            SquadEventRegisterHindrance && SquadEventRegisterHindrance->GetSceneObject().ActiveSelf();
    SetShown(TournamentPrizes, !places.empty() && !isHindered); // Both stand in one place.
    for (const auto& [place, rewards] : places) {
        // Places count from 1 and slots from 0, so place 2 goes to slot 1. Leaving at the first
        // place beyond the slots counts on the places coming in ascending order.
        if (place > std::ssize(tournamentSheetPlacesPrizeTextsTop5Squads)) break;
        // Other kinds of reward are not shown here. A place that has none of this kind reads 0 and
        // keeps its line.
        const auto deduvas = std::ranges::find(rewards, PassRewardType::spice, &PassRewardDataItem::type);
        ShowText(tournamentSheetPlacesPrizeTextsTop5Squads[place - 1],
                 Format("<sprite name=place_{0}> <sprite name=deduva> {1}", place,
                        TextHelper::ToDigitNumber(deduvas == rewards.end() ? 0 : (*deduvas)->count)));
    }
}

} // namespace orvanta
