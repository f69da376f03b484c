/*
 * Runs a campaign mission on the battle map, with the mission's record deciding what differs from
 * an ordinary battle. SetMissionCode fetches the record, and Setting, Text and Texts read it for
 * the other methods. In an attack the record supplies units, badges and hiding places for
 * defenders. In a defence CheckDefenceCampaign writes the waves as timed deployments into the
 * shared LibModel and switches the program to a replay, which then plays them. PrepareFirstTool
 * puts the mission's dialogs before the battle's first tool.
 */
#include "views/battle/PveBattleView.h"

#include "app/root/AppGlobalState.h"
#include "battle/units/Unit.h"
#include "config/ConfigConstants.h"
#include "config/ConfigQueryHelpers.h"
#include "config/texts/FormCampaignDefenceConstants.h"
#include "core/collections/DictionaryUtils.h"
#include "core/values/MersenneTwister.h"
#include "engine/base/text/Strings.h"
#include "engine/scene/Fields.h"
#include "features/campaign/InvasionCampaignHelper.h"
#include "features/deploy/CapsuleDeployHelper.h"
#include "features/zerg/MissionRewardData.h"
#include "localisation/L10N.h"
#include "model/rules/LibProcessor.h"
#include "model/world/DialogData.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "sync/commands/RaidActions.h"
#include "sync/queue/SyncQueue.h"
#include "sync/records/Badge.h"
#include "sync/records/SquadInfo.h"
#include "tools/chain/Tools.h"
#include "tools/quests/EmptyTool.h"
#include "tools/replay/StreamingTool.h"
#include "tools/story/DialogsTool.h"
#include "views/base/LandSkin.h"
#include "views/battle/BattleMapViewFactory.h"
#include "views/battle/BattleViewHelperBase.h"
#include "views/map/MapLists.h"

namespace orvanta {

namespace {

constexpr int32_t DrawsForLandingCell = 50;

// Codes and counts have no sensible default, so a text that is no number throws.
int32_t NumberIn(const std::string& text) {
    const std::optional<int32_t> number = Strings::ParseInt(text);
    if (!number) throw FormatError("Invalid config! \"" + text + "\" is no number");
    return *number;
}

// The image goes into a new badge, so the one passed in, which may be a shared default, keeps its
// own. An empty image leaves the copy like its source.
Ref<Badge> WithImage(const Badge& badge, const std::string& image) {
    auto changed = New<Badge>(badge.SquadBadge);
    if (!image.empty()) changed->SquadBadge.Image = image;
    return changed;
}

} // namespace

PveBattleView::~PveBattleView() = default;

// The mission's record

void PveBattleView::SetMissionCode(int32_t missionCode) {
    _missionCode = missionCode;
    _missionConfig = _configQueryHelpers->GetConfigCampaignMissionByCode(IntKey(missionCode));
}

const Value& PveBattleView::Setting(std::string_view key) const {
    // The result is a reference, so a missing record needs an empty value that outlives the call.
    static const Value none;
    return _missionConfig ? (*_missionConfig)[key] : none;
}

std::string PveBattleView::Text(std::string_view key, std::string_view missing) const {
    return DictionaryUtils::GetStringOrDefault(_missionConfig.get(), key, missing);
}

std::vector<std::string> PveBattleView::Texts(std::string_view key) const {
    return DictionaryUtils::GetListOrEmpty(_missionConfig.get(), key);
}

bool PveBattleView::DisablePerks() const {
    return Setting("DisablePerks").AsBool().value_or(false);
}

bool PveBattleView::IsOneStar() const {
    return Setting("OneStar").AsBool().value_or(false);
}

int32_t PveBattleView::MissionMaxSquads() const {
    return Setting("max_squads").AsInt().value_or(0);
}

Ref<ILandSkinHelper> PveBattleView::GetLandSkinHelper() {
    // Made once with the record of that moment; a mission code set later would not reach it.
    if (!_landSkinHelper) _landSkinHelper = New<PveLandSkinHelper>(*_libModel, _missionConfig);
    return _landSkinHelper;
}

void PveBattleView::RunCapsuleDeploy() {
    CapsuleDeployHelper::RunDeployCapsuleJob(Text("DropPodPrefabName", DefaultCapsuleCode));
}

bool PveBattleView::NeedShowCursorHelp() {
    const auto& missions = ConfigConstants::focus_help_missions;
    return std::ranges::count(missions, std::to_string(_missionCode)) > 0 && !IsRecapturing();
}

// The story is told before the player gets his army.

Task<PrepareFirstToolResult> PveBattleView::PrepareFirstTool(Token cancellation) {
    if (IsRecapturing()) {
        co_await BattleMapView::PrepareFirstTool(cancellation);
        co_return PrepareFirstToolResult::Success;
    }
    // The quest runs before the dialogs are taken, so that those it raises are among them.
    New<ExecuteQuestInBattleAction>(_missionCode)->ExecuteAction();
    SendActions(/*notifyNow=*/false);
    const ListOf<DialogData> dialogs = _libProcessor->GetAllDialogsAndClear();
    // The dialogs are already taken out of the processor here, so in check mode they are dropped
    // and do not wait for a later reader.
    if (dialogs.empty() || _appGlobalState->CheckMode) co_return co_await BattleMapView::PrepareFirstTool(cancellation);

    co_await PlayDialogs(dialogs, cancellation);
    // The story replaced the base class's preparation, so the battle's tool and the ready mark
    // have to come from here. A cancelled load gets no ready mark.
    if (!cancellation.IsCancelled()) co_await ToolsRoot->ChangeRootTool(ViewHelper->GetTool(*this), cancellation);
    if (cancellation.IsCancelled()) co_return PrepareFirstToolResult::Cancelled;
    MarkReady();
    co_return PrepareFirstToolResult::Success;
}

// The list is taken by value because the task outlasts the statement that starts it. Cancellation
// is asked after each wait, since the map may be closing while the story loads or plays.
Task<> PveBattleView::PlayDialogs(ListOf<DialogData> dialogs, Token cancellation) {
    // The empty tool gives the dialogs something to attach to, without giving the player any
    // control of the battle yet.
    const Ref<ToolBase> stage = _container->Get<Factory<EmptyTool, MapView*>>().Create(this);
    co_await ToolsRoot->ChangeRootTool(stage, cancellation);
    if (!cancellation.IsCancelled()) co_await ShowMap(cancellation);
    if (cancellation.IsCancelled()) co_return;
    const Ref<DialogsTool> story =
        DialogsTool::Create(this, {.Dialogs = std::move(dialogs), .Modal = true, .BlockRaycasts = true});
    // Without a story the caller simply goes on to the battle's tool.
    if (!story) co_return;
    co_await stage->AttachDialog(story);
    // The task ends when the story is destroyed, which holds back the battle's tool until then.
    if (!cancellation.IsCancelled()) co_await story->WaitDestroy(cancellation);
}

// Attacks

// The units of a mission come as if the squad had given them.
void PveBattleView::AddMissionUnits() {
    if (IsRecapturing() || CheckMissionType(MissionType::defence)) return;
    Dictionary& world = *_libModel->our_world;
    // This hides the player's own forces from the battle, leaving the units of the mission written
    // below.
    if (Setting("dont_show_army").AsBool().value_or(false)) {
        for (const char* section : {"army", "heroes", "ruzoz_cells"}) world.Set(section, {});
    }
    const std::vector<std::string> items = Texts("mission_units");
    const auto units = New<Dictionary>();
    // Codes and counts alternate: "101", "3", "102" gives three of 101, and the last code is
    // ignored for want of a count.
    for (size_t i = 0; i + 1 < items.size(); i += 2) units->Set(items[i], NumberIn(items[i + 1]));
    // The section is replaced even when the mission has no units, so nothing that stood there
    // before comes along.
    world.Set("online", New<Dictionary>(Dictionary{{"dntu", units}}));
    HasMissionArmy = !items.empty();
    if (!HasMissionArmy) return;
    // Units given by a squad need a squad to show, so one is made up with the default badge and
    // the record's image.
    _libModel->m_ourSquadBasicInfo = New<SquadBasicInfo>();
    _libModel->m_ourSquadBasicInfo->badge = WithImage(*Badge::GetDefaultBage(), Text("squad_badge"));
    _libModel->CAMPAIGN_SQUAD_DEPLOY_ICON = Text("deploy_icon");
}

void PveBattleView::SetupCampaignBadges() {
    // Only a campaign battle, or a test of a campaign defence, replaces the badge of the visited
    // squad.
    if (!_appStateHelpers->IsPve() && !BattleMapViewFactory::TestCampaignDefence) return;
    if (CheckMissionType(MissionType::defence)) return;
    _userInfo->visitSquadBadge = WithImage(*Badge::GetPirateBadge(), Text("defenders_squad_badge"));
}

// In a clearance the defenders hide in some of the squad buildings. A replay has the same seed, and so the same ones.
void PveBattleView::ProcessCampaignType() {
    const auto buildings = static_cast<int32_t>(_squads.size());
    const int32_t chosen = std::min(MissionMaxSquads(), buildings);
    // Without squad buildings, or with a limit of 0, this leaves before the remainders below would
    // divide by zero.
    if (!CheckMissionType(MissionType::clearance) || !ViewHelper || chosen < 1) return;
    const int32_t first = MersenneTwister(ViewHelper->TimeForCollect).Next(0, buildings);
    int32_t placed = 0;
    for (const Ref<MapObject>& defender : ObjectsOf(DefendersSquadUnitsGeneral)) {
        // The buildings follow one another from the first and wrap around. With 7 buildings, 3
        // chosen and the first at 5, the defenders go to 5, 6, 0 and then 5 again. The count rises
        // for units only, so other objects leave no gap.
        if (Unit* unit = AsUnit(defender.get()))
            unit->SquadId = _squads[(first + placed++ % chosen) % buildings]->ObjectId();
    }
}

// Defences

void PveBattleView::RefreshOnline() {
    // A live defence battle refreshes the opponent's world under the player's own name and
    // identifier; other battles follow the base class.
    if (!_libModel->DefenceBattleType || !IsLiveBattle()) return BattleMapView::RefreshOnline();
    _libModel->RefreshOnlineInWorldFromManager(_userInfo->userName(), _userInfo->uniqueIdentifier(),
                                               _libModel->opponent.get());
}

void PveBattleView::CheckDefenceCampaign() {
    if (!CheckMissionType(MissionType::defence) || IsRecapturing() || Text("waves").empty()) return;
    // Bad numbers in the waves or perks throw, so both are read before the program's state and the
    // model are changed to a replay.
    const Ref<Dictionary> deploys = WriteWaves(Strings::Split(Text("waves"), ';'));
    DefenceCampaignPerks = GetDefencePerks();
    _appGlobalState->AppState = AppState::Replay;
    LibModel& model = *_libModel;
    model.CampaignDefence = true;
    model.ReplayAttackerName = L10N::GetLocalizedL10NInfo(Format("name_mission_{0}", _missionCode));
    model.ReplayDefenderName = _userInfo->userName();
    model.ReplayAttackerSquadName = GetReplayAttackerSquadName();
    model.ReplayAttackerSquadBadge = Badge::GetPirateBadge();
    model.DeployedUnits = deploys;
}

// Each wave reads "code/count/code/count". One that is empty or odd is left out, but keeps its turn.
Ref<Dictionary> PveBattleView::WriteWaves(const std::vector<std::string>& waves) {
    auto deploys = New<Dictionary>();
    std::vector<Int2> usedCoords;
    for (int32_t number = 0; number < std::ssize(waves); ++number) {
        const std::vector<std::string> items = Strings::Split(waves[number], '/');
        if (items.empty() || items.size() % 2 != 0) continue;
        // The number counts from 0 and includes waves left out. With a delay of 3000 and an
        // interval of 20000, the waves start at 3000, 23000 and 43000.
        const int32_t time = ConfigConstants::campaign_defence_capsule_deploy_delay +
                             number * Setting("waves_interval").AsInt().value_or(0);
        // Only the last wave of the record can be forced, and only while _closestPointToCCSelected
        // is unset. The flag is read anew for each wave.
        const bool force = number + 1 == std::ssize(waves) && !_closestPointToCCSelected;
        WriteWave(items, time, ChooseLandingCell(force, usedCoords), *deploys);
    }
    return deploys;
}

// A forced draw always gives the same cell, and a small map may have no free one, so the drawing must have an end.
Int2 PveBattleView::ChooseLandingCell(bool force, std::vector<Int2>& usedCoords) {
    Int2 cell = GetRandomDeployCoord(force);
    // The first draw counts too, so there are at most 50. If none passes CheckCoord, the last cell
    // drawn is used all the same.
    for (int32_t draws = 1; !force && draws < DrawsForLandingCell && !CheckCoord(cell, usedCoords); ++draws)
        cell = GetRandomDeployCoord(/*force=*/false);
    usedCoords.push_back(cell);
    // Only the latest five cells are kept; the sixth pushes out the oldest, which may then be
    // drawn again.
    if (usedCoords.size() > MAX_COORDS_TO_CHECK) usedCoords.erase(usedCoords.begin());
    return cell;
}

void PveBattleView::WriteWave(const std::vector<std::string>& items, int32_t time, const Int2& cell,
                              Dictionary& deploys) {
    const int32_t interval = ConfigConstants::campaign_defence_deploy_interval;
    int32_t largestCount = 0;
    for (size_t i = 0; i < items.size(); i += 2) {
        const int32_t count = NumberIn(items[i + 1]);
        largestCount = std::max(largestCount, count);
        deploys.Add(items[i], New<List>());
        for (int32_t unit = 0; unit < count; ++unit) {
            // Every kind starts at the wave's own time, so the kinds land side by side. From 3000,
            // with an interval of 500, a count of 4 gives 3000, 3500, 4000 and 4500.
            _lastCampaignDefenceDeployAtOffset = time + unit * interval;
            deploys[items[i]].AsList()->Add(GetUnitDeployObj(_lastCampaignDefenceDeployAtOffset, cell.x, cell.y));
        }
    }
    // Since the kinds land together, the largest count sets the span: counts of 3 and 5 at an
    // interval of 500 give 2500, not 4000.
    CapsuleDeployHelper::AddDeployData({time, cell, largestCount * interval});
}

Ref<Dictionary> PveBattleView::GetUnitDeployObj(int32_t at, int32_t x, int32_t y) {
    return New<Dictionary>(Dictionary{{"at", at}, {"x", x}, {"y", y}});
}

std::map<int32_t, int32_t> PveBattleView::GetDefencePerks() const {
    const std::vector<std::string> items = Texts("user_perks");
    // Unlike the mission's units, a perk without its partner is an error here and not ignored.
    if (items.size() % 2 != 0) throw FormatError("Invalid config! user_perks length must be even");
    std::map<int32_t, int32_t> perks;
    for (size_t i = 0; i < items.size(); i += 2) {
        // The map refuses a key it already has, so a perk listed twice throws and does not
        // silently keep the first value.
        if (!perks.emplace(NumberIn(items[i]), NumberIn(items[i + 1])).second)
            throw FormatError("Invalid config! user_perks has " + items[i] + " twice");
    }
    return perks;
}

std::string PveBattleView::GetReplayAttackerSquadName() {
    using Names = GlobalConstants::FormCampaignDefenceConstants;
    // The record's name is read in a Ruzoz campaign only, and there a constant stands in when it
    // is missing.
    if (!IsRuzozCampaign()) return Names::PiratesSquadName;
    return L10N::GetLocalizedOrInputValue(Text("defenders_squad_name", Names::RuzozCampaignSquadName));
}

// The end

bool PveBattleView::TimeLimitedBattle() const {
    // A written defence is played as a replay, so it has to be ruled out before IsReplay is asked,
    // or it would get a time limit.
    if (!_libModel->TutorialCompleted() || _libModel->CampaignDefence || BattleMapViewFactory::TestCampaignDefence)
        return false;
    return Invasion() || IsReplay();
}

bool PveBattleView::CampaignDefenceCheck() const {
    // Compares the time since the battle began with the offset WriteWave stored last. The offset
    // itself is not enough: 43000 answers true from 43001 on.
    return _libModel->CampaignDefence &&
           _lastCampaignDefenceDeployAtOffset < _syncQueue->ServerTime() - BattleStartedTime();
}

std::vector<MissionRewardData> PveBattleView::GetRuzozCampaignReward() const {
    std::vector<MissionRewardData> rewards;
    if (!Victory()) return rewards;
    for (const std::string& name : Texts("RewardId")) {
        // A name the enum does not know is left out, and the other rewards still count.
        if (const auto reward = EnumNamed<MissionReward>(name)) rewards.push_back({*reward});
    }
    return rewards;
}

std::string PveBattleView::GetVictoryCutsceneName() const {
    if (!TestScene.empty()) return TestScene;
    // While an invasion is streamed, the cutscene comes from the first mission of the active
    // campaign. If that is not found, this mission's own record is used.
    const Dictionary* watched = StreamingTool::InvasionStreaming() ? FirstMissionOfInvasion() : nullptr;
    return DictionaryUtils::GetStringOrEmpty(watched ? watched : _missionConfig.get(), "victory_cutscene");
}

const Dictionary* PveBattleView::FirstMissionOfInvasion() const {
    const int32_t campaignId = InvasionCampaignHelper::GetActiveCampaignIds();
    // The first asteroid with the active campaign's id decides. Codes without a record are passed
    // over, and null means that none matched.
    for (const auto& code : InvasionCampaignHelper::INVASION_ASTEROIDS) {
        const Dictionary* asteroid = _configQueryHelpers->GetConfigItemByCode(code);
        if (asteroid && (*asteroid)["campaign_id"].AsInt() == campaignId)
            return _configQueryHelpers->GetConfigCampaignMissionByCode((*asteroid)["first_mission"].ToText());
    }
    return nullptr;
}

static const Registered<PveBattleView> registered;

} // namespace orvanta
