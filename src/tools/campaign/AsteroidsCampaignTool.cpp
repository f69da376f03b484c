/*
 * Runs the asteroid map: it moves the camera there, shows what changed since the last visit, turns
 * touches into selections and carries out what the bubbles' buttons ask. SetupTool brings the
 * camera and drops the preloader, while Initialize subscribes to events and starts the creation of
 * the galactic port, whose callback then starts the effects and the arrow. A touch goes from
 * OnRaycastHit to a selection, and a bubble click goes on through ClickAsteroid to an action or a
 * child tool. _selectedObject and _asteroidClicked carry the state between these steps, and
 * Destroy clears the selection before the base class tears the tool down.
 */
#include "tools/campaign/AsteroidsCampaignTool.h"

#include "app/managers/BatteryLevel.h"
#include "app/managers/BrowserManager.h"
#include "app/managers/MessagesManager.h"
#include "app/root/AppGlobalState.h"
#include "app/root/AppViews.h"
#include "assets/remote/WebUtils.h"
#include "battle/asteroids/Asteroid.h"
#include "config/ConfigConstants.h"
#include "config/Feature.h"
#include "config/GlobalConstants.h"
#include "config/Names.h"
#include "config/texts/AsteroidBubbleConstants.h"
#include "config/texts/DialogStrings.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/tasks/Time.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "features/events/DeepIntegrationHelper.h"
#include "features/pass/OrvantaPassHelper.h"
#include "localisation/L10N.h"
#include "localisation/LocaleManager.h"
#include "model/rules/LibProcessor.h"
#include "model/world/DialogData.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "render/managers/SceneRenderMgr.h"
#include "sync/commands/AsteroidActions.h"
#include "sync/commands/BasicAction.h"
#include "tools/campaign/AsteroidsRuzozCampaignTool.h"
#include "tools/campaign/CampaignAsteroidSelectTool.h"
#include "tools/campaign/InvasionCampaignTool.h"
#include "tools/campaign/RenameAsteroidTool.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Wiring.h"
#include "tools/dialogs/MessageBoxTool.h"
#include "tools/events/DeepIntegrationTool.h"
#include "tools/hud/MainBuilderTool.h"
#include "tools/port/OrvantaPortTool.h"
#include "tools/squadwar/SquadWarTool.h"
#include "tools/story/CursorMarkerTool.h"
#include "ui/dialogs/UIFormMessageBox.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/story/UIFormCursorMarker.h"
#include "ui/widgets/ButtonsSetup.h"
#include "views/base/HomeMapView.h"
#include "visuals/camera/CameraDragControl.h"
#include "visuals/camera/CameraModeChangeHelper.h"
#include "visuals/camera/CameraRaycastControl.h"
#include "visuals/camera/FlyBy.h"
#include "visuals/camera/GameCamera.h"
#include "visuals/camera/ISelectableSceneObject.h"
#include "visuals/camera/TargetWatcher.h"
#include "visuals/campaign/AsteroidBubble.h"
#include "visuals/campaign/DeepIntegrationObject.h"
#include "visuals/campaign/GalacticPortObject.h"
#include "visuals/campaign/GlobalMapEnvViewController.h"
#include "visuals/campaign/ScanRadarViewController.h"
#include "visuals/controllers/EffectsControllerBase.h"

namespace orvanta {

using Texts = GlobalConstants::DialogStrings;
using Tool = AsteroidsCampaignTool;

static const Registered<AsteroidsCampaignTool> registered;

// A null target leaves the camera as it is, so callers can pass the result of a lookup unchecked.
static void Watch(const SceneObject* target, float speed, std::optional<float> height = {}) {
    if (target)
        Holder::TargetWatcher->SetTarget(&target->GetTransform(), /*shouldStart=*/true, /*persistent=*/false, speed,
                                         height);
}

// What a selected object tells and offers stands above and below it, and would lie beyond the edge, or behind the
// buttons there. All are shares of the screen.
static void ShowBubbleOf(const SceneObject* target, float side) {
    const Camera* camera = Holder::GameCamera->MainCamera();
    if (!camera || !target) return;
    const Vector3 seen = camera->WorldToViewport(target->GetTransform().Position());
    constexpr float below = 0.4f, above = 0.85f;
    // With side 0.15, an object at x 0.1 or at y 0.9 makes the camera move, while one at x 0.5 and
    // y 0.6 stays where it is. A larger side leaves more room for a wide bubble.
    if (seen.x < side || seen.x > 1 - side || seen.y < below || seen.y > above) Watch(target, /*speed=*/5);
}

// Gives null without a view or while the port has not been created yet, so callers must check the
// result.
static GalacticPortObject* PortOf(const MapView* view) {
    return view && view->GalacticPortObject ? view->GalacticPortObject->GetComponent<GalacticPortObject>() : nullptr;
}

// Delegates with the asteroids mode; the other constructor lets a caller choose a different mode
// and leaves out the cursor marker check.
AsteroidsCampaignTool::AsteroidsCampaignTool(MapView* view, CameraModeChangeHelper& cameraModeChangeHelper)
    : AsteroidsCampaignTool(view, cameraModeChangeHelper, BuilderMode::asteroids) {
    if (Base()) CursorMarkerTool::Instance().Check();
}

AsteroidsCampaignTool::AsteroidsCampaignTool(MapView* view, CameraModeChangeHelper& cameraModeChangeHelper,
                                             BuilderMode mode)
    : ToolBase(view)
    , _cameraModeChangeHelper(cameraModeChangeHelper) {
    _supportOwnBackHandler = true;
    // On a view that is not a BuilderMapView the tool is still built, but the view keeps its mode.
    if (!Base()) return;
    SquadWarTool::ResetLastWaypoint();
    view->Mode = mode;
    OrvantaPassHelper::LoadSeasonLogos();
}

AsteroidsCampaignTool::~AsteroidsCampaignTool() = default;

// The tool can stand on other kinds of map view, or on none, and then this gives null. Code that
// needs the builder map has to test for that first.
BuilderMapView* AsteroidsCampaignTool::Base() const {
    return dynamic_cast<BuilderMapView*>(View());
}

CameraMode AsteroidsCampaignTool::GetToolCameraMode() const {
    return CameraMode::Asteroids;
}

Task<> AsteroidsCampaignTool::SetupTool(CancellationToken cancellationToken) {
    // Asked again after the long waits below, since the tool may be cancelled or destroyed while
    // the coroutine is suspended.
    const auto isOver = [&] { return cancellationToken.IsCancelled() || IsDestroying(); };
    co_await ToolBase::SetupTool(cancellationToken);
    if (isOver() || !Base()) co_return;
    UpdateUnitsReinforceIndicatorAndButton();
    UpdateShipReinforceIndicatorAndButton();
    Holder::DeepIntegrationHelper->Reset();
    // The partners are held by handles that can be empty once the object is gone.
    for (const Handle<DeepIntegrationObject>& partner : Base()->DeepIntegrationObjects)
        if (partner)
            Holder::DeepIntegrationHelper->Connect(Holder::LocaleManager->GetCurrentLocaleNotSafe(),
                                                   Holder::UserInfo->uniqueIdentifier(), partner->game_recipient,
                                                   /*maintenance=*/false);
    // The camera must have reached its mode before the focus or zoom below moves it.
    co_await _cameraModeChangeHelper.SwitchGameCameraMode(GetToolCameraMode(), cancellationToken);
    if (isOver()) co_return;
    // During the tutorial the camera goes to the next campaign asteroid; afterwards it zooms in on
    // the player's own, provided that it has a scene object.
    if (!Holder::LibModel->TutorialCompleted()) {
        FocusNextCampaignAsteroid();
    } else if (const Asteroid* home = View()->OurAsteroid(); home && home->GameObject()) {
        Holder::FlyBy->CameraZoomIn(home->GameObject()->GetTransform().Position(), /*endPercent=*/50).Forget();
        if (co_await SkipFrame() || isOver()) co_return;
    }
    // The preloader is lifted after the camera has been sent on its way, so the player does not
    // see the map before that.
    Holder::AppViews->DisablePreloaderAndBlur();
    TryShowNextNotification();
}

void AsteroidsCampaignTool::Initialize() {
    Listen(true);
    BatteryLevel::CheckBattery();
    // The lambda holds a Ref to the tool, because creating the port takes time and the tool must
    // still exist when the callback runs.
    if (As<HomeMapView>(View()))
        View()->CreateGalacticPortObject([self = Ref(this)] { self->OnGalacticPortCreated(); }).Forget();
}

void AsteroidsCampaignTool::OnGalacticPortCreated() {
    // The Ref keeps the memory alive but does not stop the tool from being closed in the meantime.
    if (IsDestroying()) return;
    // Listen(true) ran before the port existed and could not subscribe to it, so this is done
    // again here.
    ListenToGalacticPortObject(true);
    SaveAsteroidDataAndShowEffects();
    const auto* map = SceneRenderMgr::instance().GetGlobalMapEnvViewController();
    if (auto* radar = map && map->ScanRadarObj ? map->ScanRadarObj->GetComponent<ScanRadarViewController>() : nullptr)
        radar->RegisterGalacticPortObject();
}

void AsteroidsCampaignTool::Listen(bool listen) {
    // One list serves both directions, since the flag is handed to the wiring. An event added here
    // is therefore covered on connecting and on disconnecting.
    const Wiring wire(this, listen);
    wire(Holder::GameCamera->RaycastControl()->OnRaycastHit, &Tool::OnRaycastHit);
    wire(Holder::GameCamera->DragControl()->OnAnyTouchCallback, &Tool::AnyTouchHandler);
    wire(BatteryLevel::OnChangeBatteryLevel, &Tool::ChangeBatteryLevelHandler);
    ListenToCustomAsteroidObjects(listen);
    if (!View()) return;
    wire(View()->ResourcesChanged, &Tool::ResourcesChangedHandler);
    wire(Holder::LibModel->ModelChangedCallback, &Tool::OnModelChanged);
    if (auto* home = As<HomeMapView>(View())) {
        wire(home->BuilderTimer, &Tool::BuilderTimerHandler);
        wire(home->StarBonusQuestStartedEvent, &Tool::UpdateStarBonus);
        wire(home->RestPointsChanged, &Tool::RefreshRestPoints);
    }
    // With select actions on, a child tool gets the bubble's actions from SelectObj, so the bubble
    // callbacks are not wired. When unsubscribing, the loop runs whatever the feature says, which
    // also covers callbacks wired while it was off.
    if (listen && Feature::AsteroidsSelectActions()) return;
    for (const Ref<MapObject>& object : View()->Asteroids) {
        auto* asteroid = As<Asteroid>(object.get());
        if (!asteroid) continue;
        wire(asteroid->OnAsteroidBubbleClickedCallback, &Tool::AsteroidOnClickHandler);
        wire(asteroid->OnAsteroidButton2ClickedCallback, &Tool::AsteroidOnButton2ClickHandler);
    }
}

void AsteroidsCampaignTool::ListenToCustomAsteroidObjects(bool listen) {
    const Wiring wire(this, listen);
    wire(Holder::DeepIntegrationHelper->ConnectEvent, &Tool::OnDeepIntegrationConnet);
    ListenToGalacticPortObject(listen);
    if (!Base()) return;
    for (const Handle<DeepIntegrationObject>& partner : Base()->DeepIntegrationObjects) {
        if (!partner) continue;
        wire(partner->OnGoToEvent, &Tool::OnGoToEventHandler);
        wire(partner->OnTasksEvent, &Tool::OnTasksEventHandler);
    }
}

void AsteroidsCampaignTool::ListenToGalacticPortObject(bool listen) {
    GalacticPortObject* port = PortOf(View());
    // The flag changes only when a port exists, because the port is tested first. A Listen(true)
    // without a port leaves it false, the call after creation wires and sets it, and a further
    // call with true does nothing.
    if (port && std::exchange(_subscribedToGalacticPortObject, listen) != listen)
        Wiring(this, listen)(port->OpenEvent, &Tool::OnGalacticPortOpenEventHandler);
}

void AsteroidsCampaignTool::Destroy(bool stopAllJobs) {
    // A second call, or one while the application quits, skips the cleanup below and goes straight
    // to the base class.
    if (IsDestroying() || Holder::AppGlobalState->Quitting) return ToolBase::Destroy(stopAllJobs);
    ShowReinforcementHelp = false;
    Holder::TargetWatcher->Stop();
    CursorMarkerTool::Clear();
    CursorMarkerTool::Instance().Hide();
    ClearAllMessages();
    // Deselecting removes the child tool and touches objects of the view, so it comes before the
    // base class destroys the tool.
    DeselectLastSelectedObject();
    DeselectCustomAsteroidObjects();
    ToolBase::Destroy(stopAllJobs);
}

// ---- What is new

void AsteroidsCampaignTool::SaveAsteroidDataAndShowEffects() {
    BuilderMapView* view = Base();
    if (!view) return zoLog::Error(this, "SaveAsteroidDataAndShowEffects -> builderMapView == null");
    _anyTouchHappened = false;
    // The changed ids are taken before SaveAsteroidsData stores the present state.
    const std::vector<int32_t> changed = view->GetNewAsteroidsEventsIds();
    MapObject* focus = view->AsteroidToFocus();
    // The arrow is for finding the way: it is wanted when no object claims the camera already and
    // the configured time is above zero.
    bool needsArrow = !focus && ConfigConstants::asteroids_arrow_max_time > 0;
    std::vector<Ref<Asteroid>> news;
    for (const Ref<MapObject>& object : view->Asteroids) {
        const Ref<Asteroid> asteroid = As<Asteroid>(object);
        // The player's own asteroid is left out, and until the tutorial is completed the loop
        // collects nothing and shows no arrow.
        if (!asteroid || asteroid->IsPlayerAsteroid() || !Holder::LibModel->TutorialCompleted()) continue;
        // The first active campaign asteroid out of sight gets the arrow, and the flag then keeps
        // later ones from asking for another.
        if (needsArrow && asteroid->IsActiveCampaignAsteroid() && !asteroid->IsVisible()) {
            CreateAndShowArrow(*asteroid);
            needsArrow = false;
        }
        // An asteroid is news when its id is among the changed ones or when a mission on it was
        // won.
        if (std::ranges::count(changed, asteroid->ObjectId()) == 0 && !asteroid->WonMissionOnThisAsteroid()) continue;
        // The previous state has to be fetched here, ahead of the save after the loop, so that the
        // effect can start from it.
        asteroid->SetPreviousEffect(view->GetAsteroidPreviousState(std::to_string(asteroid->ObjectId())));
        news.push_back(asteroid);
    }
    view->SaveAsteroidsData();
    // One effects routine runs at a time; it takes over the list, which is not used here
    // afterwards.
    if (!news.empty() && !_asteroidsEffectsJob.IsPending())
        _asteroidsEffectsJob = AsteroidsEffectRoutine(std::move(news));
    // A focus object comes first. Otherwise the port is shown if it exists, and ShowGalacticPort
    // is cleared in the same test, so the camera goes there once per request.
    if (focus) {
        CreateAndShowArrow(*focus);
        view->MoveCameraToObj(focus, /*persistent=*/false);
    } else if (view->GalacticPortObject && std::exchange(view->ShowGalacticPort, false)) {
        Watch(view->GalacticPortObject.Get(), /*speed=*/3);
        if (GalacticPortObject* port = PortOf(view)) port->SetSelected(true); // Only then it tells what it is.
    }
    Holder::LibModel->LastAsteroidId = 0;
    Holder::LibModel->LastBattleWon = false;
}

// The list is taken by value so that the coroutine owns its references while suspended. Effects
// play one after another, each waiting until the previous animation has ended.
Task<> AsteroidsCampaignTool::AsteroidsEffectRoutine(std::vector<Ref<Asteroid>> asteroids) {
    for (const Ref<Asteroid>& asteroid : asteroids) {
        if (As<ZergAsteroid>(asteroid)) continue; // Those lie on another map.
        // Once the player has touched the screen the camera is left to them, though the remaining
        // effects still play. A focus object also keeps the camera.
        if (!_anyTouchHappened && !Base()->AsteroidToFocus())
            View()->MoveCameraToObj(asteroid.get(), /*persistent=*/false);
        asteroid->InstantiateNewEventEffect();
        const auto hasEnded = [&asteroid] { return !asteroid->AsteroidAnimationIsPlaying(); };
        // A cancelled wait ends the whole routine and not just the current asteroid.
        if (co_await Frame::Until(hasEnded, ToolCancellationToken()).Quietly() || IsDestroying()) co_return;
    }
}

// Takes the first active campaign asteroid in the view's order, and logs an error without moving
// the camera if there is none.
void AsteroidsCampaignTool::FocusNextCampaignAsteroid() {
    for (const Ref<MapObject>& object : View()->Asteroids) {
        const auto* asteroid = As<Asteroid>(object.get());
        if (asteroid && asteroid->IsActiveCampaignAsteroid())
            return Watch(asteroid->GameObject(), /*speed=*/1.75f, /*height=*/0.5f);
    }
    zoLog::Error(this, "Not found active campaign asteroid");
}

void AsteroidsCampaignTool::CreateAndShowArrow(const MapObject& obj) {
    // A maximum time of zero turns the arrow off, and a pending job means that one is already on
    // its way.
    if (ConfigConstants::asteroids_arrow_max_time == 0 || _arrowJob.IsPending()) return;
    // The form is set up later than this call, so the target is kept as a handle and not as a bare
    // pointer that could dangle.
    RegisterProxy<UIFormCursorMarker>([this, target = Handle(obj.GameObject())](UIFormCursorMarker& form) {
        form.SaveObj(target.Get());
        Subscribe(form.ArrowClickedEvent, &Tool::ArrowClicked);
    });
    _arrowJob = PointToAsteroid();
}

Task<> AsteroidsCampaignTool::PointToAsteroid() {
    constexpr float arrowDelay = 2, arrowRadiusX = 0.45f, arrowRadiusY = 0.3f;
    // The arrow waits two seconds before it appears. With a maximum time of 10 it would stand from
    // second 2 to second 12, unless something below ends it sooner.
    for (const float start = Time::Now(); Time::Now() - start < arrowDelay;)
        if (co_await SkipFrame()) co_return;
    ShowUIForm<UIFormCursorMarker>("MainCanvas");
    for (const float start = Time::Now(); Time::Now() - start < float(ConfigConstants::asteroids_arrow_max_time);) {
        // The form is looked up anew in each frame, and while it is absent the loop just waits.
        auto* form = GetForm<UIFormCursorMarker>();
        // An opened child tool ends the arrow early, and so does a false result from pointing at
        // the saved object.
        if (form && (ChildTool() || !form->PointToSavedObjectWithMaxOffset(arrowRadiusX, arrowRadiusY))) {
            form->SetArrowActive(false);
            break;
        }
        if (co_await SkipFrame()) co_return;
    }
    // Reached both when the time runs out and after the early break, but not on cancellation,
    // which returns from the loops directly.
    if (UIFormProxy* proxy = GetFormProxy<UIFormCursorMarker>()) proxy->Close().Forget();
}

void AsteroidsCampaignTool::ArrowClicked() {
    if (const auto* form = GetForm<UIFormCursorMarker>()) Watch(form->SavedObj(), /*speed=*/1.5f);
}

// ---- Selection

// The bubbles of the base keep their colliders while their canvas is hidden.
static bool IsBubbleOfBase(const ISelectableSceneObject& selectable) {
    const auto* part = dynamic_cast<const Component*>(&selectable);
    return part && part->GetSceneObject().Layer() == Layers::Index(GlobalConstants::MainBubblesLayer);
}

void AsteroidsCampaignTool::OnRaycastHit(const Ray& ray, float /*distance*/) {
    for (ISelectableSceneObject* selectable : CameraRaycastControl::CastSelectable(ray)) {
        // Bubbles of the base are passed over, as is whatever declines the hit, so that an object
        // behind them can still take it.
        if (IsBubbleOfBase(*selectable) || !selectable->OnHit()) continue;
        const auto* view = dynamic_cast<EffectsControllerBase*>(selectable);
        RefCounted* owner = view ? view->ParentObject() : nullptr;
        // The first object that accepts the hit ends the search. If its owner is of neither kind,
        // both casts give null and the selection stays as it was.
        if (auto* obj = dynamic_cast<MapObject*>(owner)) ObjTouchedHandler(*obj);
        if (auto* special = dynamic_cast<CustomAsteroidMapObject*>(owner)) OnAsteroidTouchEventHandler(*special);
        return;
    }
    // Reached when nothing took the hit: touching empty space clears both kinds of selection.
    DeselectLastSelectedObject();
    DeselectCustomAsteroidObjects();
}

void AsteroidsCampaignTool::ObjTouchedHandler(MapObject& obj) {
    // A first touch selects. A second touch on the same object deselects it, except during the
    // tutorial, where it counts as a click on the bubble's button.
    if (&obj != _selectedObject.get()) return SelectObj(obj);
    if (!Holder::LibModel->TutorialCompleted()) return AsteroidOnClickHandler(obj);
    DeselectLastSelectedObject();
}

void AsteroidsCampaignTool::SelectObj(MapObject& obj) {
    // Both kinds are cleared first, so that one object at most is selected and the child tool of
    // the previous one is gone before a new one is added.
    DeselectLastSelectedObject();
    DeselectCustomAsteroidObjects();
    obj.SetSelected(true);
    _selectedObject = Ref(&obj);
    ShowBubbleOf(obj.GameObject(), /*side=*/0.15f);
    const Ref<Asteroid> asteroid = As<Asteroid>(_selectedObject);
    // The bubble stays null for objects that are not asteroids and while the feature is off;
    // without actions no select tool is opened either.
    const AsteroidBubble* bubble = asteroid && Feature::AsteroidsSelectActions() ? asteroid->Bubble() : nullptr;
    if (bubble && !bubble->Actions().empty())
        AddChildTool(FactorySlot<CampaignAsteroidSelectTool>().Create(View(), asteroid, bubble->Actions())).Forget();
}

void AsteroidsCampaignTool::DeselectLastSelectedObject() {
    // The field is emptied before the calls below, so a nested call that comes back here finds
    // nothing selected and returns.
    const Ref<MapObject> selected = std::exchange(_selectedObject, nullptr);
    if (!selected) return;
    RemoveChildTool(/*stopAllJobs=*/false);
    selected->SetSelected(false);
}

void AsteroidsCampaignTool::OnAsteroidTouchEventHandler(CustomAsteroidMapObject& object) {
    DeselectLastSelectedObject();
    // Must be read before the next line, which deselects this object along with the others. A
    // touched partner that was selected ends up deselected, and one that was not ends up as the
    // only one selected.
    const bool wasSelected = object.Selected();
    DeselectCustomAsteroidObjects();
    object.SetSelected(!wasSelected);
    if (!wasSelected) ShowBubbleOf(&object.GetSceneObject(), /*side=*/0.25f); // A partner's words are wide.
}

void AsteroidsCampaignTool::DeselectCustomAsteroidObjects() {
    if (!Base()) return;
    for (const Handle<DeepIntegrationObject>& partner : Base()->DeepIntegrationObjects)
        if (partner) partner->SetSelected(false);
    if (GalacticPortObject* port = PortOf(View())) port->SetSelected(false);
}

// ---- The buttons of bubbles

std::string AsteroidsCampaignTool::CenterLevelRefusal(const MapObject& obj) {
    // Builds the same kind of error record that a refused action gives, so the localised text
    // comes from the common formatter. A center at level 3 facing an asteroid that asks for 5
    // gives actual 3 and expected 5.
    Dictionary error;
    error.Set("code", GlobalConstants::ActionsErrorsCodes::CommandCenterUpgradeLevelMismatch);
    error.Set("actual", Holder::LibProcessor->cc_level(/*ourWorld=*/true));
    error.Set("expected", obj.ItemInt("CommandCenterLevel"));
    return L10N::FormatActionErrorMessage(error);
}

void AsteroidsCampaignTool::AsteroidOnClickHandler(MapObject& obj) {
    // An object that is not an asteroid, or one whose center level is not available, falls through
    // to the refusal.
    if (auto* asteroid = As<Asteroid>(&obj); asteroid && asteroid->AvailableCCLevel())
        return ClickAsteroid(Ref(asteroid)).Forget();
    const std::string refusal = CenterLevelRefusal(obj);
    // The refusal is a passing message normally, and a modal box with one button when the feature
    // is on.
    if (!Feature::GoogleFeaturing()) return ShowMessage(refusal, MessageDetailsType::Critical);
    const auto setUp = [refusal](UIFormMessageBox& form) {
        form.SetMessage(ButtonsSetup::Yes, Texts::Error, refusal, {}, {}, UIFormMessageBox::WindowMode::Error);
    };
    AddMessageBoxTool({.Modal = true, .SetUp = setUp}).Forget();
}

Task<> AsteroidsCampaignTool::ClickAsteroid(Ref<Asteroid> asteroid) {
    // Boss asteroids, active or captured, open the invasion tool instead, and the ordinary click
    // action is not run for them.
    if (asteroid->BossCampaignIsActive() || asteroid->BossAsteroidIsCaptured(asteroid->State()))
        co_return co_await AddChildTool(FactorySlot<InvasionCampaignTool>().Create(View(), asteroid));
    // Dialogs are shown and awaited before the action. During the tutorial they are fetched and
    // dropped, so they do not turn up later.
    if (Holder::LibModel->TutorialCompleted())
        co_await ShowDialogsBeforeBattle(asteroid, ToolCancellationToken());
    else
        Holder::LibProcessor->GetAllDialogsAndClear();
    // The tool may have been closed while the dialogs were open.
    if (!IsDestroying()) RunClickOf(asteroid);
}

void AsteroidsCampaignTool::RunClickOf(const Ref<Asteroid>& asteroid) {
    // Remembered before the action starts, because BuildHarvester later reads the resource of the
    // asteroid clicked last.
    _asteroidClicked = asteroid;
    const Ref<ActionBase> action = asteroid->GetAsteroidOnClickAction();
    if (!action) return;
    // Renaming needs a name from the player first, so it opens its own tool and the action is not
    // executed here.
    if (action->ActionName() != "change_name") return ExecuteAsteroidOnClickAction(action);
    AddChildTool(FactorySlot<RenameAsteroidTool>().Create(View(), asteroid)).Forget();
}

// Takes the tool as a parameter so that a child tool can ask the same question on its own behalf.
void AsteroidsCampaignTool::AskToChangeBase(ToolBase& tool, Callback<void()> yes) {
    const auto setUp = [](UIFormMessageBox& form) {
        using Words = GlobalConstants::AsteroidBubbleConstants;
        form.SetMessage(ButtonsSetup::YesNoClose, Words::ChangeTitle, Words::ChangeMsg);
        form.SetupButtonsTexts(Words::Change, Texts::Cancel);
    };
    // The callback is copied into the handler because this method returns before the player
    // answers. It runs after the box is gone, so it may change the child tools.
    tool.AddMessageBoxTool({.Modal = true,
                            .SetUp = setUp,
                            .Yes = [yes](const UIEventArgs&) { yes(); },
                            .YesCallbackAfterToolDestroyed = true})
        .Forget();
}

void AsteroidsCampaignTool::ChangeBase(ToolBase& tool, MapObject& obj) {
    // A refused action shows its message and leaves the bubble and the capsule alone.
    if (!tool.ExecuteAction(New<ChangeAsteroidBaseAction>(obj.Code(), obj.State(), obj.ObjectId()),
                            /*showMessage=*/true))
        return;
    // The move is sent at once and not left for a later batch, and the bubble is then redrawn for
    // the new state.
    tool.View()->SendActions(/*notifyNow=*/true);
    obj.UpdateAsteroidBubble();
    if (auto* asteroid = As<Asteroid>(&obj)) asteroid->RestartCapsuleLanding();
}

void AsteroidsCampaignTool::AsteroidOnButton2ClickHandler() {
    AskToChangeBase(*this, {this, &Tool::ChangeBaseHandler});
}

void AsteroidsCampaignTool::ChangeBaseHandler() {
    // The selection may be gone by the time the player says yes, and then nothing is changed.
    // Deselecting has to come second, since it empties the field.
    if (_selectedObject) ChangeBase(*this, *_selectedObject);
    DeselectLastSelectedObject();
}

void AsteroidsCampaignTool::OnGoToEventHandler(DeepIntegrationObject& partner) {
    DeepIntegrationTool::OpenGame({partner.game_recipient, partner.go_url});
}

void AsteroidsCampaignTool::OnTasksEventHandler(DeepIntegrationObject& partner) {
    // Without downloaded data for the partner's game there are no tasks to show, so the player is
    // asked to try later.
    if (!Holder::DeepIntegrationHelper->DataDownloadedForGame(partner.game_recipient))
        return ShowMessage(Texts::TryAgainLater);
    AddChildTool(Holder::DeepIntegrationToolFactory.Create(View(), partner.game_recipient, partner.go_url)).Forget();
}

void AsteroidsCampaignTool::OnDeepIntegrationConnet(const std::string& game) {
    if (!Base()) return;
    // A connected partner gets both its buttons back from gray; those of other games are
    // untouched.
    for (const Handle<DeepIntegrationObject>& partner : Base()->DeepIntegrationObjects)
        if (partner && partner->game_recipient == game)
            partner->UpdateBubble(/*tasksButtonGray=*/false, /*goToButtonGray=*/false);
}

void AsteroidsCampaignTool::OnGalacticPortOpenEventHandler() {
    if (Base())
        AddChildTool(OrvantaPortTool::Create(
                         View(), {OrvantaPortTool::Sheet::Embassy, OrvantaPortTool::Buttons::CaravanAndPassAndEmbassy}))
            .Forget();
}

// ---- Going home

void AsteroidsCampaignTool::ReturnHomeHandler() {
    if (BuilderMapView* city = Holder::AppViews->CityMapView()) city->BackToMainBuilderMode();
}

void AsteroidsCampaignTool::GoHomeAnd(ToolBase& map, std::string_view step, Ref<Dictionary> params, float delay) {
    // The delay is written into the caller's dictionary, which must not be null and is then handed
    // over as a whole.
    params->Set(MainBuilderTool::DELAY_PARAM_NAME, delay);
    // The step has to be stored before BackHandler runs, so that it is already in place when the
    // map is left.
    MainBuilderTool::Data = ExecuteData{std::string(step), std::move(params)};
    map.BackHandler();
}

void AsteroidsCampaignTool::MoveToObj(ToolBase& map, MapObject* obj, bool select) {
    const auto params = New<Dictionary>();
    // The object travels as a Ref, which keeps it alive between leaving the map and the step that
    // uses it.
    params->Set(MainBuilderTool::OBJ_NAME, Ref(obj));
    params->Set(MainBuilderTool::SELECT_OBJ, select);
    GoHomeAnd(map, MainBuilderTool::MOVE_TO_OBJ, params, MainBuilderTool::DEFAULT_DELAY);
}

void AsteroidsCampaignTool::ActivateShip(ToolBase& map) {
    GoHomeAnd(map, MainBuilderTool::ACTIVATE_SHIP, New<Dictionary>(), MainBuilderTool::ACTIVATE_SHIP_DELAY);
}

void AsteroidsCampaignTool::OkMessageBoxHandler(const UIEventArgs& args) {
    std::string answer;
    // Other answers, or arguments without a string, simply let the box close and the player stay
    // on the map.
    if (UIEventArgsWithObj::GetParamString(args, answer) && answer == "OpenShopArmy")
        GoHomeAnd(*this, MainBuilderTool::OPEN_ARMY_SHOP_METHOD, New<Dictionary>(), MainBuilderTool::DEFAULT_DELAY);
}

void AsteroidsCampaignTool::BuildHarvester() {
    // Without an earlier click there is no resource to build for.
    if (!_asteroidClicked) return;
    for (const auto& storage : View()->SpaceportStorages) {
        // A storage with the same resource means that its harvester is already under way, so the
        // player is told to wait and stays on the map.
        if (storage->ItemText("Resource") != _asteroidClicked->ItemText("Resource")) continue;
        const std::string name =
            L10N::GetLocalizedL10NInfoClassIdOrCode(std::to_string(storage->ClassId()), std::to_string(storage->Code()),
                                                    GlobalConstants::ItemsNamesLocalizationPrefix);
        return ShowMessage(FormatOrAsIs(Texts::PleaseWaitForHarvesterToBuild, name));
    }
    // A missing or non-numeric achievement id skips the tutorial step, and the player still goes
    // home.
    if (const std::optional<int32_t> quest = Strings::ParseInt(_asteroidClicked->ItemText("RecommendedAchId"))) {
        New<SaveValToModelAction>("can_start_harvester_tutorial", "recommended_ach_id", *quest)->RealRun();
        // The saved value is processed before the map is left, so that it is in the model once the
        // base appears.
        Holder::LibProcessor->ProcessRequests(/*applyChanges=*/true);
    }
    ReturnHomeHandler();
}

} // namespace orvanta
