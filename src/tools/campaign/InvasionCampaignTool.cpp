/*
 * Runs the window of an invasion: it opens the form, ties the form's events to handlers and keeps
 * the attack button and the squad panel up to date. SetupFormInvasionCampaignEvent fills the form
 * once, and UpdateSquad then runs again on news about the squad or about who is online. Fighting,
 * buying and claiming each start from a form event and check their own conditions. The tour runs
 * as a child tool on top, and Save and GetTool bring the window back from the asteroid's id.
 */
#include "tools/campaign/InvasionCampaignTool.h"

#include "app/managers/StreamingManager.h"
#include "battle/asteroids/Asteroid.h"
#include "config/texts/DialogStrings.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Image.h"
#include "features/squad/OnlineStateManager.h"
#include "features/squad/SquadDataLoaderHelper.h"
#include "model/world/LibModel.h"
#include "sync/commands/AsteroidActions.h"
#include "sync/records/SquadInfo.h"
#include "sync/records/SquadMember.h"
#include "tools/boxes/PackInfoTool.h"
#include "tools/campaign/InvasionCampaignTutorialTool.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Tools.h"
#include "tools/chain/Wiring.h"
#include "tools/squad/SquadTool.h"
#include "ui/campaign/UIFormInvasionCampaignEvent.h"
#include "ui/campaign/UIInvasionMissionSquadHelpWidget.h"
#include "ui/controls/UIExtentions.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/squad/UIFormSearchJoinCreateSquad.h"
#include "views/map/MapView.h"
#include "visuals/camera/UICamera.h"

namespace orvanta {

using Form = UIFormInvasionCampaignEvent;
using Tool = InvasionCampaignTool;

static const Registered<InvasionCampaignTool> registered;

InvasionCampaignTool::InvasionCampaignTool(MapView* view, Ref<Asteroid> asteroid)
    : ToolBase(view)
    , _asteroid(std::move(asteroid))
    , _campaign_id(_asteroid->ItemText("campaign_id", "0")) {
    _supportOwnBackHandler = true;
}

InvasionCampaignTool::~InvasionCampaignTool() = default;

// Rebuilds the tool from the id that Save gave. An id of 0, an id that leads to no asteroid, or an
// invasion that isn't active now gives null, so the caller must check the result.
Ref<Tool> InvasionCampaignTool::GetTool(MapView* view, const Value& data) {
    const Ref<Asteroid> asteroid(data.AsInt() ? As<Asteroid>(view->GetObjOrAsteroidById(data.ToInt())) : nullptr);
    return asteroid && asteroid->BossCampaignIsActiveNow() ? FactorySlot<Tool>().Create(view, asteroid) : nullptr;
}

Value InvasionCampaignTool::Save() {
    return _asteroid->ObjectId();
}

Task<> InvasionCampaignTool::SetupTool(CancellationToken cancellationToken) {
    co_await ToolBase::SetupTool(cancellationToken);
    // Setup doesn't wait for the squad's details: when they change, SquadInfoChanged calls
    // UpdateSquad.
    if (Holder::LibModel->OurSquadBasicInfo()) SquadDataLoaderHelper::Instance().GetSquadInfo(/*force=*/false, {});
}

void InvasionCampaignTool::Listen(bool listen) {
    const Wiring wire(this, listen);
    wire(OnlineStateManager::Instance().NotifyOnlineChecked, &Tool::UpdateSquad);
    wire(Holder::LibModel->SquadInfoChanged, &Tool::UpdateSquad);
}

void InvasionCampaignTool::AddAllForms() {
    ShowFormModal<Form>(std::bind_front(&Tool::SetupFormInvasionCampaignEvent, this));
}

void InvasionCampaignTool::SetupFormInvasionCampaignEvent(Form& form) {
    Subscribe(form.CloseEvent, &Tool::CloseHandler);
    Subscribe(form.BattleEvent, &Tool::BattleHandler);
    Subscribe(form.BuyEvent, &Tool::BuyHandler);
    Subscribe(form.ClaimEvent, &Tool::ClaimHandler);
    Subscribe(form.RewardAnimated, &Tool::AfterRewardAnimatedHandler);
    Subscribe(UIInvasionMissionSquadHelpWidget::ClickEvent, &Tool::OnWatchLiveReplay);
    // Battle makes its own checks of squad and action, so it doesn't rely on this grey state.
    form.Refresh(_asteroid->ObjectId(), _campaign_id, /*attack_grayscaled=*/!MayAttack());
    UpdateSquad();
    Subscribe(form.TutorialEvent, &Tool::TutorialHandler);
    if (Holder::LibModel->IsInSquad()) TryStartTutorial(/*force=*/false); // Who can't take part is told only that.
}

bool InvasionCampaignTool::MayAttack() const {
    // The action can be null, so it is tested before its dry run. An empty result of the dry run
    // counts as no objection.
    const Ref<ActionBase> attack = _asteroid->GetAsteroidOnClickAction();
    return Holder::LibModel->IsInSquad() && attack && attack->DryRun().empty();
}

void InvasionCampaignTool::TryStartTutorial(bool force) {
    // By itself the tour is offered only until it is finished. The form's tutorial event passes
    // force and plays it again.
    if (force || !InvasionCampaignTutorial::IsTutorialCompleted())
        AddChildTool(FactorySlot<InvasionCampaignTutorialTool>().Create(View(), force)).Forget();
}

SceneObject* InvasionCampaignTool::GetLoseTarget() const {
    // Null while the form isn't there, so whoever points at the target has to allow for that.
    const auto* form = GetForm<Form>();
    return form ? form->LossesLayout.Get() : nullptr;
}

void InvasionCampaignTool::BackHandler() {
    auto* form = GetForm<Form>();
    // When HidePopup returns true, this press of Back is used up and the window stays open.
    if (!form || !form->HidePopup()) CloseHandler();
}

void InvasionCampaignTool::UpdateSquad() {
    auto* form = GetForm<Form>();
    const Ref<SquadInfo> squad = Holder::LibModel->OurSquadInfo();
    const auto* tour = dynamic_cast<const InvasionCampaignTutorialTool*>(ChildTool().get());
    if (form) UIExtentions::SetGrayScale(form->AttackButton.Get(), !MayAttack()); // He may just have joined.
    // The attack button is already up to date here. Without a squad, or while the tour is active,
    // only the panel is left as it was.
    if (!form || !squad || (tour && tour->Tutorial.IsActive())) return;
    std::vector<Ref<IScrollItemData>> fighting;
    for (const Ref<SquadMember>& member : squad->members) {
        const Ref<OnlineAndVersion> online =
            OnlineStateManager::Instance().GetOnlineByNameOrUid(member->name, member->uid);
        // Of three members with one live replay in this section, the list gets one entry. If there
        // are none, the empty list still goes to the panel and replaces the old one.
        if (online && online->IsLiveReplayAvailableForSection("cl")) fighting.push_back(member);
    }
    form->UpdateSquadPanel(std::move(fighting));
}

Task<> InvasionCampaignTool::Battle() {
    if (!Holder::LibModel->IsInSquad()) co_return LeadToSquads();
    if (!_asteroid->GetAsteroidOnClickAction()) co_return ShowMessage(GlobalConstants::DialogStrings::EventIsOver);
    co_await ShowDialogsBeforeBattle(_asteroid, ToolCancellationToken());
    // The dialogs take time and the window can close meanwhile, so the attack starts only if the
    // tool isn't being destroyed.
    if (!IsDestroying()) ExecuteAsteroidOnClick(_asteroid.get());
}

void InvasionCampaignTool::LeadToSquads() {
    ShowMessage(GlobalConstants::DialogStrings::NotInSquadText);
    MapObject* hall = View()->FindSquad();
    // The hall is tested first, so nobody goes through the login check when the map has no squad
    // building to open.
    if (!hall || !OpenLoginCheck()) return;
    const SquadTool::OptionalParams join{.Sheet = UIFormSearchJoinCreateSquad::SheetType::JoinSquad};
    AddChildTool(SquadTool::Create(View(), hall, join)).Forget();
}

void InvasionCampaignTool::BuyHandler() {
    using Texts = GlobalConstants::DialogStrings;
    const auto bought = [this](const Value&) {
        // The form is reset before CloseHandler, because that destroys the tool.
        GetUIForm<Form>(&Form::ReserAfterBuy);
        CloseHandler();
    };
    ExecuteBuyAttemptWithPrompt(New<BuyAttemptsAction>(_asteroid->Code(), _asteroid->State(), _asteroid->ObjectId()),
                                std::string(Texts::NewAttemptMessage.Text()),
                                std::string(Texts::NewAttemptTitle.Text()), {.Done = Owned(this, bought)});
}

void InvasionCampaignTool::ClaimHandler(const UIEventArgs& args) {
    int32_t mission = 0;
    if (!UIEventArgsWithObj::GetParamInt(args, mission)) return;
    // Makes a new action on each call: one for the prompt, another to execute once the prompt is
    // done. It holds copies of the campaign id and the mission, and mission 3 is passed as the
    // text "3".
    const auto claim = [id = _campaign_id, mission] {
        return New<ClaimInvasionCheckpointReward>(id, std::to_string(mission));
    };
    ExecuteClaimResourcesWithPrompt(*claim(), Owned(this, [this, claim] {
        // A claim that fails ends here, so nothing is sent and no reward is animated.
        if (!ExecuteAction(claim(), /*showMessage=*/true)) return;
        View()->SendActions(/*notifyNow=*/true);
        GetUIForm<Form>(&Form::AnimateReward);
    }));
}

void InvasionCampaignTool::AfterRewardAnimatedHandler(const UIEventArgs& args) {
    int32_t pack = 0;
    const auto* form = GetForm<Form>();
    // A pack code of 0 or less means there is no pack to open after the animation.
    if (!form || !UIEventArgsWithObj::GetParamInt(args, pack) || pack <= 0) return;
    const Vector3 from =
        Holder::UICamera->CameraComponent->WorldToScreen(form->RewardWidget->Container->GetTransform().Position());
    AddChildTool(PackInfoTool::Create(View(), {.OpenMode = PackOpenModeType::OpenWithRestpoints,
                                               .PackCode = pack,
                                               .FromScreenPoint = Vector2{from.x, from.y}}))
        .Forget();
}

void InvasionCampaignTool::OnWatchLiveReplay(const UIEventArgs& args) {
    const auto* member = dynamic_cast<const UIEventArgsWithObjects*>(&args);
    // The name comes first and the uid second, so arguments with fewer than two entries are
    // ignored.
    if (!member || member->parameters.size() < 2) return;
    const std::string name = member->parameters[0].ToText(), uid = member->parameters[1].ToText();
    const OnlineStateManager& states = OnlineStateManager::Instance();
    const auto battle = states.GetInstantReplaySubscribeData(name, uid, states.GetLiveBattleSectionForUid(name, uid));
    if (!battle) return;
    // Saved before the replay tool is created, so that the saved hierarchy is the one from before
    // the replay.
    Holder::ToolsRoot->SaveHierarchy();
    Holder::StreamingManager->CreateStreamingToolAndBlur(battle->Attacker, battle->Ident, {}).Forget();
}

} // namespace orvanta
