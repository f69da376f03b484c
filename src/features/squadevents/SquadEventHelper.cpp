/*
 * Turns the tournament records the server sends into what screens show: the stage of the event,
 * the squad's standing, scores, notification marks, config tables and the cup. The stage is worked
 * out from server time on request, so a timer job started by StartSquadEventJobs announces when
 * one has passed. Signals feed the stored scores and end a pending registration; GetTournamentData
 * joins these with a record into a fresh snapshot, from which the marks are set. The cup stands
 * apart: FillBestSquadsTournamentData must give a place before CreateHallOfFameArtifactObject can
 * build one.
 */
#include "features/squadevents/SquadEventHelper.h"

#include "app/root/AppGlobalState.h"
#include "app/signals/SquadSignals.h"
#include "config/ConfigConstants.h"
#include "config/ConfigLoader.h"
#include "config/ConfigQueryHelpers.h"
#include "config/texts/FormTournamentFAQConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/values/MathUtil.h"
#include "engine/base/SignalBus.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/base/text/Strings.h"
#include "localisation/L10N.h"
#include "localisation/TextHelper.h"
#include "model/world/LibModel.h"
#include "model/world/PassRewardData.h"
#include "platform/account/UserInfo.h"
#include "render/pools/ObjectsPool.h"
#include "sync/queue/SyncQueue.h"
#include "sync/records/SquadInfo.h"
#include "sync/records/SquadTournament.h"

namespace orvanta {

using Texts = GlobalConstants::FormTournamentFAQConstants;
using Data = SquadTournamentData;
using Column = ConfigsTablesDataHelper::Column;
using RowItem = ConfigsTablesDataHelper::RowItem;
using enum SquadTournamentData::EventStates;

// ---- One tournament

std::string SquadTournamentData::SeasonName() const {
    return L10N::GetLocalizedOrInputValue(Format("tournament_name_{0}", SeasonId));
}

int32_t SquadTournamentData::GetCurrentTournamentStateEndTime() const {
    if (EventState == EventStates::None) return 0;
    return EventState == RegistrationAvailable ? TournamentStartDate : TournamentEndDate;
}

// The share of the current stage that has passed. With registration from 1000, the start at 2000
// and server time 1250, it is 250 / 1000 = 0.25.
float SquadTournamentData::GetCurrentTournamentStateTimeProgressValue() const {
    if (EventState == Finished) return 1;
    if (EventState == EventStates::None) return 0;
    const int32_t from = EventState == RegistrationAvailable ? RegistrationStartDate : TournamentStartDate;
    const int32_t length = GetCurrentTournamentStateEndTime() - from;
    const int32_t passed = Holder::SyncQueue->ServerTimeSec() - from;
    // A stage without length would divide by zero. The clamp is needed because EventState was
    // fixed when the snapshot was made, while the clock has gone on since.
    return length <= 0 ? 0 : std::clamp(static_cast<float>(passed) / static_cast<float>(length), 0.f, 1.f);
}

// The pointer is borrowed from the model's data, so use it at once and don't keep it across a wait
// or an update.
static const SquadTournamentInfo* Current() {
    const auto& data = Holder::LibModel->SquadsTournamentsData();
    return data ? data->current.get() : nullptr;
}

static const SquadTournamentInfo* Last() {
    const auto& data = Holder::LibModel->SquadsTournamentsData();
    return data ? data->last.get() : nullptr;
}

// A date belongs to the stage it opens. With dates 100, 200 and 300, time 99 gives None, 100 to
// 199 RegistrationAvailable, 200 to 299 Started, and 300 onwards Finished.
SquadTournamentData::EventStates SquadEventHelper::GetEventState(const SquadTournamentInfo* tournament) {
    const int32_t now = Holder::SyncQueue->ServerTimeSec();
    if (!tournament || now < tournament->register_at) return Data::EventStates::None;
    if (now < tournament->start_at) return RegistrationAvailable;
    return now < tournament->end_at ? Started : Finished;
}

SquadTournamentData::EventStates SquadEventHelper::GetCurrentEventState() {
    return GetEventState(Current());
}

bool SquadEventHelper::CurrentTournamentEventStateStartedOrFinished() {
    const Data::EventStates state = GetCurrentEventState();
    return state == Started || state == Finished;
}

// Relies on the three dates rising, as the first one still ahead is returned. A date equal to the
// current second counts as reached, in step with GetEventState.
int32_t SquadEventHelper::GetSquadTournamentEventNextAt(const SquadTournamentInfo* tournament) {
    if (!tournament) return 0;
    for (const int32_t at : {tournament->register_at, tournament->start_at, tournament->end_at})
        if (at > Holder::SyncQueue->ServerTimeSec()) return at;
    return 0;
}

int32_t SquadEventHelper::TournamentSquadScore() const {
    return Holder::LibModel->IsInSquad() && CurrentTournamentEventStateStartedOrFinished() ? _squadScore : 0;
}

// A pending registration comes before the record's own flag, so the squad shows as neither in nor
// out until the answer arrives.
SquadTournamentData::SquadStates SquadEventHelper::GetSquadState(const SquadTournamentInfo* tournament) const {
    if (!tournament) return Data::SquadStates::None;
    if (_registrationProcess) return Data::SquadStates::RegistrationProcess;
    return tournament->registered ? Data::SquadStates::Participates : Data::SquadStates::DontParticipates;
}

// Without a record the snapshot keeps its defaults, with both states None, so callers get an
// object and needn't check for null.
Ref<Data> SquadEventHelper::GetTournamentData(const SquadTournamentInfo* item, bool previous) const {
    const auto data = New<Data>();
    data->PreviousTournament = previous;
    if (!item) return data;
    data->Id = item->id;
    data->SeasonId = item->season;
    data->RegistrationStartDate = item->register_at;
    data->TournamentStartDate = item->start_at;
    data->TournamentEndDate = item->end_at;
    data->RewardsGiven = item->rewards_given;
    data->EventState = GetEventState(item);
    data->SquadState = GetSquadState(item);
    // The current tournament takes the scores stored in this class, which squad updates refresh
    // between tournament messages; the previous one has its record alone.
    data->Score = previous ? item->score.value_or(0) : TournamentScore();
    data->SquadScore = previous ? item->squad_score.value_or(0) : TournamentSquadScore();
    // A factor that isn't set counts as 1, so 2 and 1.5 with the third unset give 3.
    data->ScoreBattleRewardMultiplier =
        item->weight_multi.value_or(1) * item->newbee_multi.value_or(1) * item->place_multi.value_or(1);
    return data;
}

Ref<Data> SquadEventHelper::GetCurrentSquadTournamentData() const {
    return GetTournamentData(Current(), /*previous=*/false);
}

Ref<Data> SquadEventHelper::GetPreviousSquadTournamentData() const {
    return GetTournamentData(Last(), /*previous=*/true);
}

// The current tournament is returned only when its stage is among those asked for. If Started is
// asked for while registration is open, the previous one comes back. None never matches, even when
// listed.
Ref<Data> SquadEventHelper::GetCurrentOrPreviousSquadTournamentData(States currentEventStates) const {
    const Ref<Data> current = GetCurrentSquadTournamentData();
    const bool isWanted = current->EventState != Data::EventStates::None &&
                          std::ranges::count(currentEventStates, current->EventState) > 0;
    return isWanted ? current : GetPreviousSquadTournamentData();
}

bool SquadEventHelper::ShouldShowTournamentScoreGuiInfo(const Ref<Data>& squadData,
                                                        bool evenIfNotParticipatesInTournament,
                                                        bool onlyForCurrentTournament) const {
    if (!Holder::LibModel->TutorialCompleted()) return false;
    Ref<Data> data = squadData;
    if (!data)
        data = onlyForCurrentTournament ? GetCurrentSquadTournamentData() : GetCurrentOrPreviousSquadTournamentData({});
    return (evenIfNotParticipatesInTournament || data->SquadState == Data::SquadStates::Participates) &&
           (data->EventState == Started || data->EventState == Finished);
}

// A previous tournament counts only when Finished, while a current one counts from the opening of
// registration.
bool SquadEventHelper::TopTournamentSheetIsActive() const {
    const Ref<Data> data = GetCurrentOrPreviousSquadTournamentData({RegistrationAvailable, Started, Finished});
    return data->EventState == Finished || (!data->PreviousTournament && data->EventState != Data::EventStates::None);
}

// ---- What the server tells

SquadEventHelper::SquadEventHelper(SignalBus& signalBus) : _signalBus(signalBus) {
    _signalBus.Subscribe<SquadsTournamentsDataSignal>(this, &SquadEventHelper::OnTournamentsData);
    _signalBus.Subscribe<SquadInfoChangedSignal>(this, &SquadEventHelper::OnSquadInfoChanged);
    _signalBus.Subscribe<SquadsTournamentsChangedSignal>(this, &SquadEventHelper::OnTournamentsChanged);
}

void SquadEventHelper::OnTournamentsData(const SquadsTournamentsDataSignal& signal) {
    if (signal.Data && signal.Data->current) {
        _squadScore = signal.Data->current->squad_score.value_or(0);
        _score = signal.Data->current->score.value_or(0);
    }
    // The flag is cleared before the signal goes out, so that subscribers and RefreshNotifications
    // see whether the squad is registered. RegistrationProcess would leave the marks off.
    if (std::exchange(_registrationProcess, false)) _signalBus.Fire(GotTournamentRegistrationResultSignal{signal.Data});
    RefreshNotifications();
}

void SquadEventHelper::OnSquadInfoChanged(const SquadInfoChangedSignal&) {
    const Ref<SquadInfo> squad = Holder::LibModel->OurSquadInfo();
    // SquadEventCheckTask marks the squad Dirty when a stage passes, and scores from such a record
    // must not replace the stored ones.
    if (!squad || squad->Dirty || !CurrentTournamentEventStateStartedOrFinished()) return;
    const UserInfo& user = *Holder::UserInfo;
    const auto us = std::ranges::find_if(squad->members, [&](const Ref<SquadMember>& member) {
        return user.CheckOurNameOrUid(member->name) || // The name is not known yet at the start.
               user.CheckOurNameOrUid(member->uid);
    });
    _squadScore = squad->tournament_score.value_or(0);
    _score = us != squad->members.end() ? (*us)->tournament_score.value_or(0) : 0;
    // StateChanged is false because only scores moved, which keeps OnTournamentsChanged from
    // setting the marks anew.
    _signalBus.Fire(SquadsTournamentsChangedSignal{.StateChanged = false});
}

void SquadEventHelper::OnTournamentsChanged(const SquadsTournamentsChangedSignal& signal) {
    if (signal.StateChanged && Holder::LibModel->IsInSquad()) RefreshNotifications();
}

// Marks are computed afresh, so one goes out when its reason is gone. A finished tournament with
// our squad in it lights the ranks button and the tab; open registration without our squad lights
// all three; a running tournament lights none.
void SquadEventHelper::RefreshNotifications() {
    const Ref<Data> data = GetCurrentSquadTournamentData();
    const bool isOver = data->EventState == Finished && data->SquadState == Data::SquadStates::Participates;
    const bool mayRegister =
        data->EventState == RegistrationAvailable && data->SquadState == Data::SquadStates::DontParticipates;
    _marksRanksButton = _marksTab = isOver || mayRegister; // A mate may have registered the squad meanwhile.
    _marksRegisterButton = mayRegister;
    _signalBus.Fire<SquadsTournamentNotificationsChangedSignal>();
}

void SquadEventHelper::Unmark(bool& mark) {
    mark = false;
    _signalBus.Fire<SquadsTournamentNotificationsChangedSignal>();
}

// ---- Stages

void SquadEventHelper::StartSquadEventJobs() {
    StopSquadEventJobs();
    // With no date ahead the result is 0 and no job starts, so a later tournament needs a new
    // call.
    if (const int32_t at = GetSquadTournamentEventNextAt(Current())) SquadEventCheckTask(at, _check.Restart()).Forget();
}

void SquadEventHelper::StopSquadEventJobs() {
    _check.Cancel();
}

Task<> SquadEventHelper::SquadEventCheckTask(int32_t at, CancellationToken token) {
    // A cancelled wait ends the run here, before it touches the squad or signals anything.
    if (co_await Frame::Until([at] { return at < Holder::SyncQueue->ServerTimeSec(); }, token).Quietly()) co_return;
    if (const Ref<SquadInfo> squad = Holder::LibModel->OurSquadInfo()) squad->Dirty = true;
    Holder::Signals->Fire(SquadsTournamentsChangedSignal{.StateChanged = true});
    // This comes last because it cancels this run's own token before it starts a run for the next
    // date.
    StartSquadEventJobs();
}

// ---- Tables

static int32_t Number(const Dictionary* entry, std::string_view key) {
    return ConfigLoader::GetValueFromConfig<int32_t>(entry, key);
}

// None for a record without a kind or a number.
static Ref<PassRewardDataItem> RewardOf(const Dictionary& entry, std::string_view countKey, std::string_view idKey) {
    const auto reward = New<PassRewardDataItem>();
    reward->type = static_cast<PassRewardType>(Number(&entry, "RewardType"));
    reward->count = Number(&entry, countKey);
    if (reward->type == PassRewardType::none || reward->count == 0) return nullptr;
    const Value* id = entry.Find(idKey);
    // An id that is absent or isn't a number becomes 0, and the reward is still kept.
    reward->id = id ? Strings::ParseInt(id->ToText()).value_or(0) : 0;
    return reward;
}

std::vector<Ref<PassRewardDataItem>> SquadEventHelper::GetSquadEventFirstPlaceRewardItems() {
    std::vector<Ref<PassRewardDataItem>> rewards;
    const Dictionary* entries = Holder::ConfigQueryHelpers->GetSquadEventFirstPlaceRewardsConfig();
    for (const auto& [number, entry] : entries ? *entries : Dictionary()) {
        const Dictionary* record = entry.AsDictionary();
        if (Ref<PassRewardDataItem> reward = record ? RewardOf(*record, "count", "reward_id") : nullptr)
            rewards.push_back(std::move(reward));
    }
    return rewards;
}

// Serves the column heads as well as the cells, so ObjData holds a place number in a head and a
// reward in a cell. A cell without a valid reward is left as it came.
static void FillReward(const Column&, const Dictionary* entry, RowItem& cell) {
    if (cell.Header) {
        const int32_t place = Number(entry, "SquadPlace");
        cell.TextValue = Format("#B{0}##", FormatOrAsIs(Texts::PositionWithMedal.Text(), place));
        cell.ObjData = place;
        return;
    }
    const Ref<PassRewardDataItem> reward = RewardOf(*entry, "Count", "RewardId");
    if (!reward) return;
    cell.IconId = reward->GetIconId().IconId;
    cell.Value = reward->count;
    cell.TextValue = TextHelper::ToDigitNumber(reward->count);
    // FillPlace draws the same line between index 10 and 11 for the place column, so change both
    // limits together.
    if (cell.RowIndex > 10) cell.TextValue = Format(SquadEventHelper::RewardRowsBelow10Place, cell.TextValue);
    cell.ObjData = reward;
}

static void FillPlace(const Column&, const Dictionary*, RowItem& cell) {
    if (cell.RowIndex <= 10) cell.TextValue = Format("#Y{0}##", cell.TextValue);
    cell.ObjData = cell.Value;
}

// A grid with player places down and squad places across: one column setup serves the squad
// places, and the other describes the column of row titles.
ConfigsTablesDataHelper::Rows SquadEventHelper::GetSquadTournamentRewardsConfigRowsData() {
    const Column rewards{.ColumnWidth = 140, .SetValueCallback = FillReward};
    const Column places{.ColumnHeader = Format("#B{0}##", Texts::PlayerInSquadPositionTitle.Text()),
                        .ColumnHeaderEnableWordWrap = true,
                        .ColumnWidth = 180,
                        .SetValueCallback = FillPlace};
    return ConfigsTablesDataHelper::GetTransformedConfigTableRows(
        Holder::ConfigQueryHelpers->GetSquadTournamentRewardsConfig(), "PlayerPlace", "SquadPlace", rewards, &places);
}

// A MaxFame of 0 means no upper bound: the text shows just the lower number, and the limit becomes
// 2147483648, one above the largest int32_t. So 5000 and 0 give a range from 5000 to 2147483648.
static void FillFameRange(const Column&, const Dictionary* entry, RowItem& cell) {
    const int32_t min = Number(entry, "MinFame"), max = Number(entry, "MaxFame");
    const std::string from = TextHelper::ToDigitNumber(min);
    cell.TextValue = max == 0 ? from : Format("{0} - {1}", from, TextHelper::ToDigitNumber(max));
    cell.Value = max;
    const float limit = max == 0 ? 2147483648.0f : static_cast<float>(max);
    cell.ObjData = Value::Box(MinMax{static_cast<float>(min), limit});
}

ConfigsTablesDataHelper::Rows SquadEventHelper::GetSquadTournamentScoreByFameConfigRowsData(float scoreMultiplier) {
    const auto score = [scoreMultiplier](int32_t stars, const char* format, const char* sign) {
        // Captures by value, because the callback is called after the call of score that made it
        // has returned.
        return [=](const Column& column, const Dictionary* entry, RowItem& cell) {
            const auto value = ConfigLoader::GetValueFromConfig<float>(entry, column.ConfigItemName);
            // Rounds up after multiplying. A config value of 3 at multiplier 1.5 gives 22.5 and so
            // 23 for a victory with five stars, and 4.5 and so 5 for a defeat, which counts one
            // star.
            cell.Value = static_cast<int32_t>(std::ceil(value * static_cast<float>(stars) * scoreMultiplier));
            cell.TextValue = Format(format, (cell.Value == 0 ? "" : sign) + TextHelper::ToDigitNumber(cell.Value));
        };
    };
    const auto medals = [](const auto& text, const char* item, auto callback) {
        return Column{.ColumnHeader = Format("#B{0}##", text.Text()),
                      .ColumnHeaderItemPaddings = {.Left = 5, .Right = 10},
                      .ColumnHeaderEnableWordWrap = true,
                      .ConfigItemName = item,
                      .ColumnWidth = 295,
                      .SetValueCallback = callback};
    };
    return ConfigsTablesDataHelper::GetTransformedConfigTableRows(
        Holder::ConfigQueryHelpers->GetSquadTournamentScoreByFameConfig(),
        {{{.ColumnHeader = Format("#B{0}##", Texts::FameDiapason.Text()),
           .ColumnWidth = 288,
           .SetValueCallback = FillFameRange},
          medals(Texts::MedalsForVictoryMax, "Win", score(SquadTournamentScoreByFameMaxStarsCount, "#G{0}##", "+")),
          medals(Texts::MedalsForLose, "Loose", score(1, "#R{0}##", ""))}});
}

// ---- The cup

void SquadEventHelper::FillBestSquadsTournamentData(const Ref<SquadsTournamentsData>& data) {
    // Null data clears the place, and the next CreateHallOfFameArtifactObject then removes the
    // cup.
    _bestPlace = data ? data->best_squad_user_place : std::nullopt;
}

// Repeated calls don't build a second cup: a standing one is kept, and a call during creation
// waits for the same task, which runs with the token of the caller that began it.
Task<> SquadEventHelper::CreateHallOfFameArtifactObject(CancellationToken token) {
    if (!ShouldCreateHallOfFameArtifactObject()) {
        DestroyHallOfFameArtifactObject();
        co_return;
    }
    if (_cup) co_return;
    if (!_cupCreation.IsPending()) _cupCreation = CreateCup(token);
    // The local copy is what this call waits for, even if _cupCreation is given a new task
    // meanwhile.
    const Task<> creation = _cupCreation;
    co_await creation.Quietly();
}

Task<> SquadEventHelper::CreateCup(CancellationToken token) {
    const AppState state = Holder::AppGlobalState->AppState;
    const bool isAway = state == AppState::Battle || state == AppState::Replay || state == AppState::Visit;
    const Vector3 place =
        ConfigConstants::ConvertStringToVector(isAway ? ConfigConstants::hall_of_fame_artifact_battle_position
                                                      : ConfigConstants::hall_of_fame_artifact_position);
    // Places 1 to 5 have codes of their own, such as TournamentCup_3, while 6 and beyond share
    // TournamentCup. _bestPlace must hold a value here, which CreateHallOfFameArtifactObject
    // checks first.
    const std::string code = *_bestPlace > 5 ? "TournamentCup" : Format("TournamentCup_{0}", *_bestPlace);
    _cup = co_await ObjectsPool::instance().request_obj_instance_async(code, "", place, {}, ObjectPrefabType::MapObject,
                                                                       token);
    // Stored because the pool is given the same code when the cup goes back, and _bestPlace may
    // have changed by then.
    _cupCode = _cup ? code : "";
}

// A repeated call has nothing to hand back, as the handle is empty after the first.
void SquadEventHelper::DestroyHallOfFameArtifactObject() {
    if (_cup)
        ObjectsPool::instance().disable_obj(_cup.Get(), _cupCode, "", ObjectPrefabType::MapObject,
                                            /*forceDelete=*/true);
    _cup = nullptr;
    _cupCode.clear();
}

} // namespace orvanta
