/*
 * Links the home base with the zerg campaign and the hive, according to the campaign state kept in
 * the world. That state decides which map may be entered, which story is told and whether rewards
 * are collected. A story waits for the home base to finish its own preparation, plays its lines
 * and then saves its step, so that it is not told again. The rest turns mission configuration and
 * user counters into what dialogs and bubbles show, and creates or removes the black hole object.
 */
#include "features/zerg/RuzozHelper.h"

#include "app/root/AppGlobalState.h"
#include "app/root/AppViews.h"
#include "battle/buildings/IncubatorMapObject.h"
#include "config/ConfigConstants.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "config/texts/BubblesStrings.h"
#include "config/texts/DialogStrings.h"
#include "core/collections/DictionaryUtils.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "debug/console/DebugTool.h"
#include "engine/base/Container.h"
#include "engine/base/Enums.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "localisation/L10N.h"
#include "localisation/TextHelper.h"
#include "model/rules/LibProcessor.h"
#include "model/world/DialogData.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "render/pools/ObjectsPool.h"
#include "sync/commands/AsteroidActions.h"
#include "sync/queue/SyncQueue.h"
#include "tools/hud/MainBuilderTool.h"
#include "tools/story/DialogsTool.h"
#include "tools/story/Guide.h"
#include "tools/zerg/ZergBaseTutorialTool.h"
#include "ui/forms/FormUtility.h"
#include "ui/story/DialogAvatars.h"
#include "views/base/BuilderMapView.h"
#include "visuals/campaign/CustomAsteroidMapObject.h"
#include "visuals/campaign/RuzozCampaignObjectsController.h"
#include "visuals/controllers/ViewTools.h"
#include "visuals/zerg/InsectorBubbleActivator.h"

namespace orvanta {

using enum BuilderBlackHoleStates;

RuzozHelper::RuzozHelper() = default;
RuzozHelper::~RuzozHelper() = default;

// ---- The state

static BuilderBlackHoleStates StateOfWorld() {
    // The world stores the plain number of the enum. The numbers rise with progress, which is why
    // the code can compare states with > and >=.
    return BuilderBlackHoleStates(Holder::LibModel->GetFromOurWorldNoDry("zerg", "campaign_state", "state"));
}

// In the test mode the state comes from the field, and whatever asks through this method follows
// it. InitialZergBaseActions reads the world directly instead.
BuilderBlackHoleStates RuzozHelper::BuilderBlackHoleState() const {
    return DebugTool::BuilderBlackHoleStateChangeTest ? _builderBlackHoleState : StateOfWorld();
}

void RuzozHelper::SetBuilderBlackHoleStateTest(BuilderBlackHoleStates state) {
    if (!DebugTool::BuilderBlackHoleStateChangeTest)
        return zoLog::Error(this, "It is forbidden to change the state outside the test mode");
    // Kept in memory only; the state in the world does not change.
    _builderBlackHoleState = state;
}

// ---- The ways into the campaign and the hive

void RuzozHelper::GoToAsteroidsMap() {
    BuilderMapView* home = Holder::AppViews->CityMapView();
    if (BuilderBlackHoleState() == CampaignIsOver || !home) return;
    home->EnterRuzozCampaignMode();
    RuzozCampaignObjectsController::PlayZergCompaingEnterSound();
}

void RuzozHelper::GoToRuzozBase() {
    BuilderMapView* home = Holder::AppViews->CityMapView();
    // Entry needs exactly this state, whereas IsZergBaseAvailable() also accepts a higher one. A
    // state added after it would have to be considered here.
    if (BuilderBlackHoleState() != ZergBaseAvailable || !home) return;
    // The change of mode runs on by itself, and the sound starts without waiting for it.
    home->EnterRuzozBaseMode().Forget();
    MasterAudioHelper::Play2DSound("enter_zerg_base");
}

// Each step has its own marker in the "zerg" section and is due while that marker is still 0 or
// less and the campaign is over. The state is taken from the world and not from the test mode, so
// a state set for testing cannot start these actions.
void RuzozHelper::InitialZergBaseActions() {
    const auto isDue = [](std::string_view marker) {
        return StateOfWorld() >= CampaignIsOver && Holder::LibModel->GetFromOurWorldNoDry("zerg", marker, "val") <= 0;
    };
    // Runs after a step and before the next marker is read, so the next check meets a world in
    // which the requests of the step before have been processed.
    const auto process = [] { Holder::LibProcessor->ProcessRequests(/*applyChanges=*/true); };
    // Here the requests are processed only if the action reports success; the two steps below
    // process theirs in any case.
    if (isDue("zerg_objects_added") && New<AddZergBuildingsAction>()->ExecuteAction()) process();
    if (isDue("zerg_base_factories_added")) {
        New<BuildZergBaseFactoriesAction>()->RealRun();
        process();
    }
    if (isDue("initial_larva_added")) {
        New<AddInitialLarvaAction>()->RealRun();
        process();
    }
}

void RuzozHelper::CheckZergBaseTutor(bool force) {
    // The running tutorial is ended first, so the helper holds one at most. This happens even if
    // there is no home view to start a new one.
    StopZergBaseTutor();
    BuilderMapView* home = Holder::AppViews->CityMapView();
    if (!home) return;
    _zergBaseTutorial = FactorySlot<ZergBaseTutorialTool>().Create(static_cast<MapView*>(home));
    _zergBaseTutorial->Tutorial.SetForce(force);
    _zergBaseTutorial->SetupTool(home->CancellationToken).Forget();
}

void RuzozHelper::StopZergBaseTutor() {
    // The field is emptied before Destroy runs, so a call that comes back here during it finds
    // nothing to destroy a second time.
    if (const auto tutorial = std::exchange(_zergBaseTutorial, nullptr)) tutorial->Destroy(/*stopAllJobs=*/false);
}

// ---- The story

static constexpr GuideProgress Story("zerg_story");

// The number of the state is also the number of its step: CampaignAvailable is step 4. Once the
// hive is available the answer stays true whatever steps are finished, because TellStory then
// hands over to the tutorial.
bool RuzozHelper::HasStory() const {
    const BuilderBlackHoleStates state = BuilderBlackHoleState();
    return state != None && (IsZergBaseAvailable() || Story.Step(int32_t(state)) != TutorialStep::StepState::Finished);
}

Task<bool> RuzozHelper::TellStory(Ref<ToolBase> listener, CancellationToken token) {
    if (IsZergBaseAvailable()) {
        CheckZergBaseTutor(/*force=*/false);
        co_return true;
    }
    const BuilderBlackHoleStates state = BuilderBlackHoleState();
    // Picks the event by which the home base is asked to prepare. States 5 and 6 both take the
    // last one.
    auto& beginning = state == DayOne              ? DayOneDoCustomActionsBeforeDialogsEvent
                      : state == CampaignAvailable ? CampaignAvailableDoCustomActionsBeforeDialogsEvent
                                                   : ZergBaseDayOneDoCustomActionsBeforeDialogsEvent; // at the ship
    const CompletionSource<void> arrived;
    // The task stands still until a subscriber calls this back or the token is cancelled. The
    // completion source is captured by value, so the callback can outlast this scope.
    beginning([arrived] { arrived.TrySetResult(); });
    const bool isGone = (co_await arrived.Awaited().With(token).Quietly()).Cancelled;
    // Time has passed while waiting, and the listener may have got another child tool meanwhile.
    // The step remains unsaved then, so HasStory still reports the story.
    if (isGone || listener->ChildTool()) co_return false;
    // Two lines for each state; for state 4 their keys are zerg_story_4_1 and zerg_story_4_2.
    std::vector<Ref<DialogData>> lines;
    for (int32_t line = 1; line <= 2; ++line)
        lines.push_back(GuideLines::Line(AvatarType::Engineer, Format("zerg_story_{0}_{1}", int32_t(state), line)));
    // Attached to the last line only, and before the lines are moved away below. A story broken
    // off earlier is therefore not marked as finished.
    lines.back()->OnDialogCompletedEvent = [this, state](DialogData&) {
        Story.SaveStep(int32_t(state), TutorialStep::StepState::Finished);
        if (state == CampaignAvailable) CampaignAvailableDoCustomActionsBeforeTapEvent();
    };
    GuideLines::Play(*listener, std::move(lines), /*staysAfterwards=*/false);
    // Holds the task until the dialog is gone, so that the caller gets its true only after the
    // speech.
    if (const Ref<ToolBase> speech = listener->ChildDialog()) co_await speech->WaitDestroy(token);
    co_return true;
}

// ---- What the missions bring

static std::vector<MissionReward> RewardsOf(const Dictionary* mission) {
    std::vector<MissionReward> rewards;
    // A mission that is not found, or has no list under RewardId, yields an empty result rather
    // than an error.
    const List* names = mission ? (*mission)["RewardId"].AsList() : nullptr;
    if (!names) return rewards;
    for (const Value& name : *names) {
        // Names that match no value of the enum are left out.
        if (const auto reward = EnumNamed<MissionReward>(name.ToText())) rewards.push_back(*reward);
    }
    return rewards;
}

std::vector<MissionReward> RuzozHelper::GetMissionReward(int32_t missionCode) {
    return RewardsOf(Holder::ConfigQueryHelpers->GetConfigCampaignMissionByCode(IntKey(missionCode)));
}

std::vector<MissionRewardData> RuzozHelper::GetMissionRewardData(int32_t missionCode) {
    std::vector<MissionRewardData> data;
    for (const MissionReward reward : GetMissionReward(missionCode)) {
        // `none` is a value that the configuration may name, and GetMissionReward passes it on;
        // here it is dropped because there is nothing to show for it.
        if (reward != MissionReward::none) data.push_back({reward});
    }
    return data;
}

// Collects the rewards of the missions won, and gives an empty list in any state but
// CampaignAvailable. Two missions with the same reward put it in twice.
std::vector<MissionReward> RuzozHelper::GetReceivedMissionsRewards() const {
    std::vector<MissionReward> received;
    const Dictionary* missions = Holder::ConfigQueryHelpers->GetConfigCampaignMissions();
    if (!IsMissionsAvailable() || !missions) return received;
    for (const auto& [key, value] : *missions) {
        const Dictionary* mission = value.AsDictionary();
        const std::vector<MissionReward> rewards = RewardsOf(mission);
        if (rewards.empty()) continue;
        // 0 stands for a mission without a code; its victory could not be looked up, so it is
        // skipped below.
        const int32_t code = DictionaryUtils::GetIntOrDefault(mission, "code", 0);
        if (code != 0 && Holder::LibModel->GetFromOurWorldNoDry(WorldSections::Pve, IntKey(code), "victory") > 0)
            received.insert(received.end(), rewards.begin(), rewards.end());
    }
    return received;
}

std::string RuzozHelper::GetMissionRewardIconId(MissionReward reward) {
    // IsDefined also catches a number cast to the enum that has no name, from which no icon id
    // could be built.
    if (reward == MissionReward::none || !IsDefined(reward)) return {};
    return reward == MissionReward::evolution_factory ? "96100" : "icon_zerg_" + NameOf(reward);
}

std::string RuzozHelper::GetMissionRewardName(MissionReward reward) {
    return L10N::GetLocalizedOrInputValue("zerg_mission_reward_name_" + NameOf(reward));
}

bool RuzozHelper::SetMissionRewardIcon(Image* image, MissionReward reward) {
    return FormUtility::SetImageFromAtlas(image, GetMissionRewardIconId(reward));
}

void RuzozHelper::OnRuzozMissionRewardItemClickedHandler(MissionReward reward) {
    // The insector opens no dialog, and while the base is being edited no reward does.
    if (reward == MissionReward::insector || Holder::AppGlobalState->AppState == AppState::BaseEditor) return;
    ShowRewardTypeInfoDialog(reward);
}

namespace {

// Takes title and icon from the static methods of the helper, so the dialog names and shows the
// reward just as other callers of those methods do.
class EngineerOnReward : public DefaultDialogAvatar { // His line stands under the name of what was found.
public:
    explicit EngineerOnReward(MissionReward reward) : DefaultDialogAvatar(AvatarType::Engineer), _reward(reward) {}
    std::string GetTitle() const override { return RuzozHelper::GetMissionRewardName(_reward); }
    std::string GetSubjectIcon() const override { return RuzozHelper::GetMissionRewardIconId(_reward); }

private:
    const MissionReward _reward;
};

} // namespace

void RuzozHelper::ShowRewardTypeInfoDialog(MissionReward reward) {
    BuilderMapView* home = Holder::AppViews->CityMapView();
    // The dialog is attached to the main tool of the home base. If another tool is active, the
    // click has no effect.
    const Ref<MainBuilderTool> tool = home ? As<MainBuilderTool>(home->ActiveTool()) : nullptr;
    if (!tool) return;
    const auto line = New<DialogData>();
    line->Avatar = New<EngineerOnReward>(reward);
    line->SetMessage(std::string(GlobalConstants::DialogStrings::LootClickInfo));
    line->SetTapToContinueText(std::string(GlobalConstants::DialogStrings::DialogsTapToContinue));
    tool->AttachDialog(DialogsTool::Create(home, {.Dialogs = std::vector{line}, .Modal = true, .BlockRaycasts = true}))
        .Forget();
}

InsectorShipBubbleData RuzozHelper::GetInsectorShipBubbleData() {
    using Texts = GlobalConstants::BubblesStrings;
    const UserInfo& user = *Holder::UserInfo;
    const BuilderMapView* home = Holder::AppViews->CityMapView();
    const IncubatorMapObject* incubator = home ? home->Incubator.get() : nullptr;
    // 0 means that nothing is being recharged or that there is no incubator. The timer text is
    // then empty and Cooldown is 0.
    const int32_t next = incubator && incubator->Recharges() > 0 ? incubator->WorldValue("at") : 0;
    // The counter and the progress come from the minerals, the container from the larva. With 30
    // of 120 minerals ProgressValue is 0.25; a limit of 0 gives 0 and avoids the division.
    return {.LarvaCounterText = FormatOrAsIs(Texts::LarvaReadyText, TextHelper::ToDigitNumber(user.minerals),
                                             TextHelper::ToDigitNumber(user.mineralsLimit)),
            .LarvaGatheredTimerText = next > 0 ? FormatOrAsIs(Texts::LarvaRemainingText, next) : "",
            .LarvaIconId = "ui_icon_minerals_small",
            .ProgressValue = user.mineralsLimit > 0 ? float(user.minerals) / float(user.mineralsLimit) : 0,
            .ContainerCounterText = FormatOrAsIs(Texts::LarvaContainerPlacesText, user.larva, user.larvaLimit),
            .ContainerIconId = "ui_larva",
            .Cooldown = next};
}

// ---- The black hole of the campaign's map

BlackHoleObject* RuzozHelper::AsteroidsBlackHoleObject() const {
    return _asteroidsBlackHoleObject.Get();
}

// The body is not in the header, so using it with a new T from another file needs an instantiation
// here.
template <class T>
Task<Handle<T>> RuzozHelper::CreateCustomAsteroidObject(std::string code, Vector3 position, ObjectPrefabType kind,
                                                        CancellationToken token) {
    const Handle<SceneObject> made =
        co_await ObjectsPool::instance().request_obj_instance_async(code, "", position, {}, kind, token);
    // There are three outcomes: nothing was made, an object with T has its bubble updated, or an
    // object without T is destroyed so that it does not stay on the map without an owner. The
    // first and the last return an empty handle.
    T* object = made ? made->GetComponent<T>() : nullptr;
    if (object)
        object->UpdateBubble();
    else if (made)
        DestroyObject(made.Get());
    co_return Handle<T>(object);
}

Task<> RuzozHelper::CreateAsteroidsBlackHoleObject(Callback<void()> created, CancellationToken token) {
    // Leaves early before the tutorial is completed or when the hole already exists; `created` is
    // not called then.
    if (!Holder::LibModel->TutorialCompleted() || _asteroidsBlackHoleObject) co_return;
    const Vector3 place = ConfigConstants::ConvertStringToVector(ConfigConstants::asteroid_black_hole);
    _asteroidsBlackHoleObject = co_await CreateCustomAsteroidObject<BlackHoleObject>(
        std::string(AsteroidsBlackHoleObjectCode), place, ObjectPrefabType::Asteroid, token);
    created();
}

void RuzozHelper::DestroyAsteroidsBlackHoleObject() {
    // The handle is cleared first, which lets CreateAsteroidsBlackHoleObject make a new hole
    // later. Code and prefab type must be the ones it was requested with.
    if (BlackHoleObject* hole = std::exchange(_asteroidsBlackHoleObject, {}).Get())
        ObjectsPool::instance().disable_obj(&hole->GetSceneObject(), AsteroidsBlackHoleObjectCode, "",
                                            ObjectPrefabType::Asteroid, /*forceDelete=*/true);
}

} // namespace orvanta
