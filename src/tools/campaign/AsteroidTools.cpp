/*
 * Holds four tools for asteroids: the zerg campaign's map, the map of a visited player, the bar of
 * a selected asteroid and the renaming dialog. Both maps set themselves up in awaited steps,
 * switching the camera before they lift the preloader, and give up after a wait if they were
 * cancelled or closed. The bar turns clicks on its buttons into calls of the stored actions, and
 * leaves clicks on asteroids to the campaign map that is its parent. The dialog builds its rename
 * twice, first as a dry run that yields the price and then for real.
 */
#include "config/Names.h"
#include "tools/campaign/AsteroidsRuzozCampaignTool.h"

#include "app/managers/BlurScreenManager.h"
#include "app/managers/MessagesManager.h"
#include "app/root/App.h"
#include "app/root/AppViews.h"
#include "battle/asteroids/Asteroid.h"
#include "config/ConfigConstants.h"
#include "config/texts/AsteroidBubbleConstants.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/LoadingTextStrings.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "engine/base/text/Strings.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "features/zerg/RuzozHelper.h"
#include "localisation/L10N.h"
#include "model/world/LibModel.h"
#include "model/world/ResourceType.h"
#include "sync/commands/AsteroidActions.h"
#include "tools/campaign/AsteroidsVisitTool.h"
#include "tools/campaign/CampaignAsteroidSelectTool.h"
#include "tools/campaign/InvasionCampaignTool.h"
#include "tools/campaign/RenameAsteroidTool.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Wiring.h"
#include "tools/selection/SelectObjectTool.h"
#include "ui/campaign/UIFormCampaignAsteroidsButtons.h"
#include "ui/dialogs/UIFormMessageInputYesNo.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/selection/UIFormSelectedObject.h"
#include "views/base/BuilderMapView.h"
#include "visuals/camera/CameraMode.h"
#include "visuals/camera/CameraModeChangeHelper.h"
#include "visuals/camera/FlyBy.h"
#include "visuals/camera/TargetWatcher.h"
#include "visuals/campaign/CustomAsteroidMapObject.h"

namespace orvanta {

// Constructed during static initialisation, so the registration needs no call from elsewhere.
static const Registered<AsteroidsRuzozCampaignTool> registered;

// ---- The zerg campaign's map

AsteroidsRuzozCampaignTool::AsteroidsRuzozCampaignTool(MapView* view, CameraModeChangeHelper& cameraModeChangeHelper,
                                                       RuzozHelper& ruzozHelper)
    : AsteroidsCampaignTool(view, cameraModeChangeHelper, BuilderMode::ruzoz_asteroids)
    , _ruzozHelper(ruzozHelper) {}

CameraMode AsteroidsRuzozCampaignTool::GetToolCameraMode() const {
    return CameraMode::RuzozAsteroids;
}

void AsteroidsRuzozCampaignTool::AddAllForms() {
    const auto setUp = [this](UIFormRuzozCampaignAsteroidsButtons& form) {
        // The same handler also serves the black hole's own way home.
        Subscribe(form.HomeClickedCallback, &AsteroidsRuzozCampaignTool::ReturnHomeHandler);
    };
    RegisterProxy<UIFormRuzozCampaignAsteroidsButtons>(setUp)->Show("MainCanvas");
    AddForm("UIFormUnitsLimit");
    AddForm("UIFormShield");
}

// The map takes touches whether or not a black hole has come.
Task<> AsteroidsRuzozCampaignTool::InitializeWithBlackHole() {
    co_await _ruzozHelper.CreateAsteroidsBlackHoleObject({}, ToolCancellationToken());
    // The tool can be closed while the black hole is being created, and must not be initialised
    // after that.
    if (!IsDestroying()) AsteroidsCampaignTool::Initialize();
}

Task<> AsteroidsRuzozCampaignTool::SetupTool(CancellationToken cancellationToken) {
    co_await AsteroidsCampaignTool::SetupTool(cancellationToken);
    if (cancellationToken.IsCancelled() || IsDestroying()) co_return;
    // The camera switches while the preloader still covers the map, so the player does not see the
    // change.
    co_await _cameraModeChangeHelper.SwitchGameCameraMode(GetToolCameraMode(), cancellationToken);
    if (cancellationToken.IsCancelled() || IsDestroying()) co_return;
    Holder::AppViews->DisablePreloaderAndBlur();
    // Comes after the camera switch, so that the flight to the target starts from the map's own
    // mode.
    SetAsteroidTarget();
}

void AsteroidsRuzozCampaignTool::SetAsteroidTarget() { // the campaign's next asteroid, or the way home
    // The view's list holds general map objects; those that are not zerg asteroids give a null
    // cast and are passed over.
    const auto isNext = [](const Ref<MapObject>& object) {
        const auto* asteroid = As<ZergAsteroid>(object.get());
        return asteroid && asteroid->IsActiveCampaignAsteroid();
    };
    const auto& asteroids = View()->Asteroids;
    const auto next = std::ranges::find_if(asteroids, isNext);
    const BlackHoleObject* hole = _ruzozHelper.AsteroidsBlackHoleObject();
    // The first active campaign asteroid wins. With none left the black hole is the target, and
    // with neither the camera is left where it is.
    const SceneObject* target = next != asteroids.end() ? (*next)->GameObject()
                                : hole                  ? &hole->GetSceneObject()
                                                        : nullptr;
    if (target)
        Holder::TargetWatcher->SetTarget(&target->GetTransform(), /*shouldStart=*/true, /*persistent=*/false,
                                         /*speed=*/1.75f);
}

void AsteroidsRuzozCampaignTool::ListenToCustomAsteroidObjects(bool listen) {
    // If there is no black hole at the time of the call, nothing is wired.
    if (BlackHoleObject* hole = _ruzozHelper.AsteroidsBlackHoleObject())
        Wiring(this, listen)(hole->HomeEvent, &AsteroidsRuzozCampaignTool::ReturnHomeHandler);
}

void AsteroidsRuzozCampaignTool::DeselectCustomAsteroidObjects() {
    if (BlackHoleObject* hole = _ruzozHelper.AsteroidsBlackHoleObject()) hole->SetSelected(false);
}

void AsteroidsRuzozCampaignTool::Destroy(bool stopAllJobs) {
    if (IsDestroying()) return;
    AsteroidsCampaignTool::Destroy(stopAllJobs);
    // Asked a second time because the base call decides: the black hole is removed only if the
    // destruction has really begun.
    if (IsDestroying()) _ruzozHelper.DestroyAsteroidsBlackHoleObject();
}

// ---- A visited player's map

CameraMode AsteroidsVisitTool::GetToolCameraMode() const {
    return CameraMode::Asteroids;
}

void AsteroidsVisitTool::AddAllForms() {
    const auto setUp = [this](UIFormAsteroidsMapInVisit& form) {
        Subscribe(form.HomeClickEvent, &AsteroidsVisitTool::HomeClickHandler);
        Subscribe(form.ToAsteroidEvent, &AsteroidsVisitTool::ToAsteroidClickHandler);
    };
    RegisterProxy<UIFormAsteroidsMapInVisit>(setUp)->Show("MainCanvas");
}

Task<> AsteroidsVisitTool::SetupTool(CancellationToken cancellationToken) {
    // Reads the token and the tool's state afresh at each call, so it has to be asked again after
    // every wait.
    const auto isOver = [&] { return cancellationToken.IsCancelled() || IsDestroying(); };
    co_await ToolBase::SetupTool(cancellationToken);
    if (isOver()) co_return;
    co_await _cameraModeChangeHelper.SwitchGameCameraMode(GetToolCameraMode(), cancellationToken);
    if (isOver()) co_return;
    // A host without an asteroid or without its scene object only loses the zoom; the preloader is
    // still lifted below.
    if (const Asteroid* host = View()->OurAsteroid(); host && host->GameObject()) {
        Holder::FlyBy->CameraZoomIn(host->GameObject()->GetTransform().Position(), /*endPercent=*/50).Forget();
        // The zoom is started but not awaited. One skipped frame lets it get going before the
        // preloader goes, and a true from the skip ends the setup.
        if (co_await SkipFrame() || isOver()) co_return;
    }
    Holder::AppViews->DisablePreloaderAndBlur();
}

void AsteroidsVisitTool::HomeClickHandler() {
    // Set before the world is requested, so that a return from a squad war visit also asks for the
    // squad's info.
    Holder::LibModel->RequestSquadInfo = Holder::LibModel->IsSquadWarVisit;
    // The reply is not awaited: the views are disabled and the screen is blurred at once, and the
    // tool closes itself meanwhile.
    Holder::App->SendNeedWorldRequest(/*loadActionsFromDisc=*/false, /*tellAboutSavedCommands=*/false).Forget();
    Holder::AppViews->DisableViews();
    Holder::BlurScreenManager->SetBlurScreen(GlobalConstants::LoadingTextStrings::ReturningHome, /*showButton=*/false,
                                             /*isScan=*/false);
    Destroy(/*stopAllJobs=*/false);
}

void AsteroidsVisitTool::ToAsteroidClickHandler() {
    // In a view of another kind the click does nothing.
    if (auto* base = As<BuilderMapView>(View())) base->BackToMainBuilderMode();
}

// ---- The bar of a selected asteroid

using Bar = CampaignAsteroidSelectTool;

CampaignAsteroidSelectTool::CampaignAsteroidSelectTool(MapView* view, Ref<Asteroid> asteroid,
                                                       std::vector<AsteroidBubble::BubbleAction> actions)
    : ToolBase(view)
    , _asteroid(std::move(asteroid))
    , _actions(std::move(actions)) {}

CampaignAsteroidSelectTool::~CampaignAsteroidSelectTool() = default;

void CampaignAsteroidSelectTool::Listen(bool listen) {
    if (!View()) return;
    const Wiring wire(this, listen);
    // Wires each asteroid on the map, not just the selected one, because a click on another bubble
    // has to work while this bar is open.
    for (const Ref<MapObject>& object : View()->Asteroids) {
        auto* asteroid = As<Asteroid>(object.get());
        if (!asteroid) continue;
        wire(asteroid->OnAsteroidBubbleClickedCallback, &Bar::AsteroidOnClickHandler);
        wire(asteroid->OnAsteroidButton2ClickedCallback, &Bar::AsteroidOnButton2ClickHandler);
    }
}

void CampaignAsteroidSelectTool::AddAllForms() {
    RegisterProxy<UIFormSelectedObject>(std::bind_front(&Bar::RefreshFormSetup, this))->Show("MainCanvas");
}

void CampaignAsteroidSelectTool::RefreshFormSetup(UIFormSelectedObject& form) {
    Subscribe(form.ButtonClickEvent, &Bar::ActionClicked);
    std::vector<std::string> names;
    for (const auto& action : _actions) names.push_back(action.Name);
    _selectedObjectButtonsData = SelectObjectTool::PrepareButtonsData("asteroid", names, nullptr);
    for (const Ref<SelectedObjectData>& button : _selectedObjectButtonsData) {
        // Buttons and actions are matched by name, not by position. If two actions share a name,
        // the first one is used, here as well as for the click.
        const auto action = std::ranges::find(_actions, button->actionName, &AsteroidBubble::BubbleAction::Name);
        // A button without an action of its own keeps what PrepareButtonsData gave it.
        if (action == _actions.end()) continue;
        button->disabled = action->Disabled;
        button->mainText = action->Name;
        button->iconId = action->ActionIconId;
    }
    form.Refresh(_selectedObjectButtonsData);
    // The title's key is built from the code: code 12 is looked up as "asteroid_12".
    form.SetSelectedObjectInfo(L10N::GetLocalizedL10NInfo(Format("asteroid_{0}", _asteroid->Code())));
}

void CampaignAsteroidSelectTool::ActionClicked(const UIEventArgs& args) {
    std::string name;
    if (!UIEventArgsWithObj::GetParamString(args, name)) return;
    const auto action = std::ranges::find(_actions, name, &AsteroidBubble::BubbleAction::Name);
    // A name that fits none of the stored actions is ignored.
    if (action != _actions.end()) action->Action();
}

void CampaignAsteroidSelectTool::AsteroidOnClickHandler(MapObject& obj) {
    // The Ref goes into the coroutine, which outlasts this call. An object that is no asteroid, or
    // one whose centre level is not reached, ends in the refusal below.
    if (auto* asteroid = As<Asteroid>(&obj); asteroid && asteroid->AvailableCCLevel())
        return ClickAsteroid(Ref(asteroid)).Forget();
    ShowMessage(AsteroidsCampaignTool::CenterLevelRefusal(obj), MessageDetailsType::Critical);
}

Task<> CampaignAsteroidSelectTool::ClickAsteroid(Ref<Asteroid> asteroid) {
    // An active boss campaign gets a tool of its own, and neither the dialogs nor the map's click
    // follow.
    if (asteroid->BossCampaignIsActive())
        co_return co_await AddChildTool(FactorySlot<InvasionCampaignTool>().Create(View(), asteroid));
    co_await ShowDialogsBeforeBattle(asteroid, ToolCancellationToken());
    auto* map = As<AsteroidsCampaignTool>(ParentTool());
    // The dialogs can take a while, so the bar may have been closed by now. The click is then
    // dropped, as it is when the parent is not a campaign map.
    if (map && !IsDestroying()) map->RunClickOf(asteroid);
}

void CampaignAsteroidSelectTool::AsteroidOnButton2ClickHandler() {
    // Only asks; the change itself is in ChangeBaseHandler, which is handed over as the answer's
    // callback.
    AsteroidsCampaignTool::AskToChangeBase(*this, {this, &Bar::ChangeBaseHandler});
}

void CampaignAsteroidSelectTool::ChangeBaseHandler() {
    AsteroidsCampaignTool::ChangeBase(*this, *_asteroid);
    // The selection is cleared only after the base has changed, and only under a campaign map.
    if (auto* map = As<AsteroidsCampaignTool>(ParentTool())) map->DeselectLastSelectedObject();
}

// ---- Renaming

static Ref<RenameAsteroidAction> RenameOf(const Asteroid& asteroid, std::string_view name) {
    // The dry run and the real rename are both built here and differ only in the name, so the
    // price shown belongs to the same action that is later executed.
    return New<RenameAsteroidAction>(asteroid.Code(), asteroid.State(), asteroid.ObjectId(), name);
}

RenameAsteroidTool::RenameAsteroidTool(MapView* view, Ref<Asteroid> asteroid)
    : ToolBase(view)
    , _asteroid(std::move(asteroid)) {}

RenameAsteroidTool::~RenameAsteroidTool() = default;

void RenameAsteroidTool::AddAllForms() {
    ShowFormModal<UIFormMessageInputYesNo>(std::bind_front(&RenameAsteroidTool::SetupFormMessageInput, this));
}

void RenameAsteroidTool::SetupFormMessageInput(UIFormMessageInputYesNo& form) {
    using Words = GlobalConstants::AsteroidBubbleConstants;
    // The name only fills the action for the dry run and is not given to the asteroid.
    const auto trial = RenameOf(*_asteroid, "!!!!!");
    trial->DryRun();
    // The dry run tells how the spice would change, and a cost is a negative change: -50 becomes a
    // price of 50.
    const CostValueType price(std::abs(trial->DiffInPath(WorldSections::User, "resources", "spice", /*dry=*/true)),
                              ResourceType::spice);
    form.SetupForm({.TitleText = std::string(Words::RenameText.Text()),
                    .ApplyButtonText = price.Value == 0
                                           ? std::string(Words::RenameBtnText.Text())
                                           : price.GetCostWithTag(/*checkEnoughResources=*/true, /*iconFromRight=*/true,
                                                                  /*showPlus=*/false),
                    .CancelButtonText = std::string(GlobalConstants::DialogStrings::Cancel.Text()),
                    .PromptText = std::string(Words::TypeAsteroidNameText.Text()),
                    .MaxMessageSymbolsCount = ConfigConstants::asteroid_rename_max_chars,
                    .StartInputOnEnabled = true,
                    .MinMessageSymbolsCount = ConfigConstants::asteroid_rename_min_chars,
                    .GenerateApplyClickedEventOnMessageComplete = false});
    Subscribe(form.OnApplyCallback, &RenameAsteroidTool::ApplyButtonHandler);
    Subscribe(form.OnCancelCallback, &RenameAsteroidTool::CancelButtonHandler);
}

void RenameAsteroidTool::ApplyButtonHandler(const UIEventArgs& args) {
    std::string name;
    // Too short a name is ignored without a message, and the dialog stays open for another try.
    // The test for an empty name would still hold if the minimum were set to 0.
    if (!UIEventArgsWithObj::GetParamString(args, name) || name.empty() ||
        Strings::Length(name) < ConfigConstants::asteroid_rename_min_chars)
        return;
    // The order matters: the action has to be executed before it can be sent, and the bubble is
    // refreshed after that so that it can show the new name.
    ExecuteAction(RenameOf(*_asteroid, name), /*showMessage=*/true);
    View()->SendActions(/*notifyNow=*/true);
    _asteroid->UpdateAsteroidBubble();
    Destroy(/*stopAllJobs=*/false);
}

} // namespace orvanta
