/*
 * Gives an asteroid its look on the map: the objects standing on it, the ring of a selection and
 * the bubble with its buttons. The methods read the current state, turn it into an object type and
 * a building code, and pass both to the view controller, which can be null and is tested before
 * use. The bubble is requested once and then refilled by running GUI commands dry; the parameters
 * they write set its look and name the command behind a click. The bubble and its subscription
 * flag belong together: handlers come off before the bubble returns to the pool.
 */
#include "battle/asteroids/Asteroid.h"

#include "battle/buildings/SpaceportStorageBuilderMapObject.h"
#include "battle/objects/ObjectHelpers.h"
#include "config/ConfigConstants.h"
#include "config/GlobalConstants.h"
#include "config/Names.h"
#include "config/texts/DialogStrings.h"
#include "engine/base/text/Strings.h"
#include "engine/draw/Camera.h"
#include "localisation/L10N.h"
#include "render/pools/ObjectsPool.h"
#include "sync/commands/AsteroidActions.h"
#include "sync/commands/BasicAction.h"
#include "ui/forms/BubbleCanvases.h"
#include "views/base/BuilderMapView.h"
#include "visuals/camera/GameCamera.h"
#include "visuals/campaign/AsteroidBubble.h"
#include "visuals/campaign/AsteroidViewController.h"
#include "visuals/campaign/SelectAsteroidHelper.h"

namespace orvanta {

using namespace objects;
using enum AsteroidObjectType_ENUM;

static constexpr std::string_view BubbleCode = GlobalConstants::AsteroidBubbleCode;

// The model

std::string Asteroid::FindPrefabCode(bool /*buildingProcessPrefab*/) const {
    // Without a prefab_code in the settings the asteroid's own code is used, so code 12 asks for
    // prefab "12".
    return ItemText("prefab_code", std::to_string(Code()));
}

ObjectPrefabType Asteroid::GetPrefabType() const {
    return ObjectPrefabType::Asteroid;
}

Vector3 Asteroid::GetInstantiatePosition() const {
    // The position comes from the settings and not from the scene, so it is known before a game
    // object exists. TurnOnSelectEffect places the ring by it.
    return ConfigConstants::ConvertStringToVector(ItemText("coords"));
}

Vector3 Asteroid::GetTutorialPosition() const {
    // Before instantiation there is no transform to read, so the base class answers.
    if (!GameObject()) return BuilderMapObject::GetTutorialPosition();
    return (ObjectTransform() ? *ObjectTransform() : GameObject()->GetTransform()).Position();
}

void Asteroid::AfterInstantiate() {
    BuilderMapObject::AfterInstantiate();
    if (Holder::GameCamera) ControlActivityByGameCameraMode(GameObject(), Holder::GameCamera->GameCameraMode());
    // While an animation plays, the objects are left to it; setting the resting look here would
    // interfere with the change it is showing.
    if (!AsteroidAnimationIsPlaying()) UpdateAsteroidObjects(/*forceDelete=*/false);
}

void Asteroid::Clear() {
    // The member is emptied before the cleanup, so a second Clear finds nothing to do and a later
    // selection makes a new helper.
    if (const auto ring = std::exchange(_selectAsteroid, nullptr)) ring->CleanupSelectEffect();
    BuilderMapObject::Clear();
}

AsteroidViewController* Asteroid::ViewController() const {
    return As<AsteroidViewController>(EffectsController.Get());
}

bool Asteroid::IsVisible() const {
    const Camera* camera = GameObject() ? Holder::GameCamera->MainCamera() : nullptr;
    if (!camera) return false;
    // Viewport coordinates run from 0 to 1 across the screen: (0.5, 0.5) counts as visible, (1.2,
    // 0.5) does not. A point exactly on 0 is outside, one exactly on 1 is inside.
    const Vector3 point = camera->WorldToViewport(GetFixedPosition());
    return point.x > 0 && point.x <= 1 && point.y > 0 && point.y <= 1;
}

void Asteroid::SwitchWireframeObject(bool in_active, Material* in_material) {
    if (AsteroidViewController* view = ViewController()) view->SwitchWireframeObject(in_active, in_material);
}

// What stands on it

bool Asteroid::AsteroidAnimationIsPlaying() const {
    return ViewController() && ViewController()->AnimationIsPlaying();
}

std::string Asteroid::GetCodeForEffect() const {
    // The remembered code wins because the current state may no longer have a building: after a
    // capture by pirates GetAsteroidBuildingCode gives "", yet the animation has to start from the
    // old extractor.
    return _previousBuildingCode.empty() ? GetAsteroidBuildingCode() : _previousBuildingCode;
}

AsteroidObjectType_ENUM Asteroid::GetAsteroidDefaultAnimationState() const {
    // A building takes precedence over a pod. An asteroid that passes neither test, such as one in
    // state 6 outside a boss campaign, is EMPTY.
    if (IsPlayerAsteroid() || ShowsExtractor()) return PLAYER_BUILDING;
    return CampaignAsteroidAvailable() || CapturedByPirates() ? DROP_POD : EMPTY;
}

void Asteroid::UpdateAsteroidObjects(bool forceDelete) {
    // The building code is non-empty only in the cases that give PLAYER_BUILDING, so type and code
    // agree as long as both are read in the same call.
    if (AsteroidViewController* view = ViewController())
        view->CheckBuildingItem(forceDelete, GetAsteroidDefaultAnimationState(), GetAsteroidBuildingCode());
}

void Asteroid::InstantiateNewEventEffect() {
    AsteroidViewController* view = ViewController();
    if (!view || IsPlayerAsteroid()) return;
    constexpr float delay = 2;
    constexpr auto capture = AsteroidAnimationState_ENUM::CAPTURE;
    // The first match wins, and the order matters. CampaignCompleted is also true for pirates, so
    // they have to be tested before the branch where the pod leaves. A battle won without
    // completing the campaign plays only the battle effect. The two types passed on are what stood
    // here before and what stands here afterwards, followed by their codes in the same order.
    if (ShowsExtractor())
        view->SetAnimationState(delay, capture, DROP_POD, PLAYER_BUILDING, "", GetAsteroidBuildingCode());
    else if (CapturedByPirates())
        view->SetAnimationState(delay, capture, PLAYER_BUILDING, DROP_POD, GetCodeForEffect(), "");
    else if (WonMissionOnThisAsteroid() && CampaignCompleted()) // The enemy has left.
        view->SetAnimationState(delay, capture, DROP_POD, EMPTY, "", "");
    else if (WonMissionOnThisAsteroid())
        view->PlayBattleEffect(delay);
    else if (CampaignAsteroidAvailable())
        view->SetAnimationState(delay, capture, EMPTY, DROP_POD, "", "");
    else
        view->CheckBuildingItem(/*forceDelete=*/true, EMPTY, "");
}

void Asteroid::SetPreviousEffect(std::span<const std::string> data) {
    AsteroidViewController* view = ViewController();
    if (!view) return;
    constexpr int32_t capturedState = 8, piratesState = 9;
    // A record with fewer than three parts counts as state 0, as does a state that is no number.
    // It matches no known state and ends in the EMPTY branch.
    const bool isWhole = data.size() >= 3;
    const int32_t state = isWhole ? Strings::ParseInt(data[1]).value_or(0) : 0;
    // The state is tested before the availability flag, so {"15", "8", "false"} still shows the
    // extractor, while {"15", "7", "false"} shows nothing and {"15", "7", "true"} a pod. Another
    // state with "true", such as 5, leaves the view as it is.
    if (state == capturedState || BossAsteroidIsCaptured(state)) {
        // GetCodeForEffect reads this later, so the previous look has to be set before
        // InstantiateNewEventEffect plays the change from it.
        _previousBuildingCode = GetAsteroidExtractorCode();
        view->CheckBuildingItem(/*forceDelete=*/false, PLAYER_BUILDING, _previousBuildingCode);
    } else if (!isWhole || Strings::Lower(data[2]) != "true") {
        view->CheckBuildingItem(/*forceDelete=*/true, EMPTY, "");
    } else if (IsOneOf(state, ACTIVE_CAMPAIGN_ASTEROID_STATE, piratesState, ACTIVE_BOSS_CAMPAIGN_ASTEROID_STATE)) {
        _previousBuildingCode = "gm_dropPod";
        view->CheckBuildingItem(/*forceDelete=*/false, DROP_POD, "");
    }
}

void Asteroid::RestartCapsuleLanding() {
    // The pod is both the old and the new object, so the landing plays again at once and the
    // result stays the same.
    if (AsteroidViewController* view = ViewController())
        view->SetAnimationState(0, AsteroidAnimationState_ENUM::CAPTURE, DROP_POD, DROP_POD, "", "");
}

// Selection

bool Asteroid::IsRedCircleSelection() const {
    return IsEnemyAsteroid() || BossCampaignIsActive();
}

void Asteroid::TurnOnSelectEffect(bool isEnemy) {
    // The helper is made on the first selection and kept for the next ones; turning the effect off
    // does not drop it, Clear does.
    if (!_selectAsteroid) _selectAsteroid = New<SelectAsteroidHelper>();
    const std::string layer(AsteroidsMapLayer());
    _selectAsteroid
        ->TurnOnSelectEffect(SelectAsteroidHelper::SelectSourceType::Asteroid, isEnemy, GetInstantiatePosition(), layer)
        .Forget();
}

void Asteroid::TurnOffSelectEffect() {
    if (_selectAsteroid) _selectAsteroid->TurnOffSelectEffect();
}

void Asteroid::OnSelectedChanged() {
    if (Selected())
        TurnOnSelectEffect(IsRedCircleSelection());
    else
        TurnOffSelectEffect();
    if (AsteroidViewController* view = ViewController()) view->OnAsteroidSelectedChanged(Selected());

    const int32_t baseChange = OurValue("last_base_change");
    // The bubble is refreshed once for a new time of change, and only when that time has passed.
    // With 100 remembered and 160 read, a selection at 150 does nothing and does not store 160, so
    // a selection at 170 still refreshes.
    if (baseChange != _lastBaseChangeCheck && baseChange < ServerTimeSec()) {
        _lastBaseChangeCheck = baseChange;
        UpdateAsteroidBubble();
    }
    // The selected event is raised only for an asteroid that has a bubble.
    if (!Bubble()) return;
    Bubble()->SetSelected(Selected());
    InvokeOnSelectedEvent();
}

// The bubble

AsteroidBubble* Asteroid::Bubble() const {
    return ComponentOf<AsteroidBubble>(_asteroidBubble.Get());
}

void Asteroid::UpdateAsteroidBubble() {
    // Creation waits for the game object. Later calls skip this block and only refill the bubble,
    // which makes this method the way to refresh it too.
    if (!_asteroidBubble && GameObject()) {
        Transform& root = GameObject()->GetTransform();
        _asteroidBubble = RequestBubble(BubbleCode, root.Position());
        // No bubble was given; the member stays empty, so the next call asks again.
        if (!_asteroidBubble) return;
        Holder::BubbleCanvases->AttachBubble(*_asteroidBubble, BubblesLayer());
        SetBubbleRotationScript(_asteroidBubble.Get(), BubbleOffset(), /*autoScaling=*/true, &root);
    }
    SetupAsteroidBubble();
}

void Asteroid::SetupAsteroidBubble() {
    AsteroidBubble* bubble = Bubble();
    if (!bubble) return;
    Ref<GetAsteroidGUIParamsAction> shown = GetGuiParamsAction();
    const Ref<ActionBase> click = OnClickActionOf(*shown);
    // The click is tried out before the player makes it. An asteroid without a click action has no
    // refusal and keeps its parameters as they are.
    const std::string refusal = click && !click->DryRun().empty() ? FirstErrorCode(*click) : "";
    if (refusal == GlobalConstants::ActionsErrorsCodes::CommandCenterUpgradeLevelMismatch) {
        // The button stays in place but turns grey, because the command center's level is what
        // stands in the way.
        shown->AddParameter(GetAsteroidGUIParamsAction::ParamButtonGrayscale, true);
    } else if (refusal == GlobalConstants::ActionsErrorsCodes::CompletePreviousCampaign) {
        const auto locked = New<GetCompleteCampaignGUIParamsAction>(Code(), State(), ObjectId());
        // The replacement is shown only if its own dry run has no errors; otherwise the first
        // parameters remain.
        if (locked->DryRun().empty()) shown = locked;
    }
    bubble->ApplyParams(*shown->Parameters);
    SubscribeToOnAsteroidBubbleClick();
}

static SpaceportStorageBuilderMapObject* StorageOf(const Asteroid& asteroid) {
    // The first storage with the right class and the same resource is taken. The caller has to
    // make sure that there is a base view.
    for (const auto& object : BaseView()->SpaceportStorages) {
        if (object->ClassId() == asteroid.ItemInt("SpaceportClass") &&
            object->ItemText("Resource") == asteroid.ItemText("Resource"))
            return As<SpaceportStorageBuilderMapObject>(object.get());
    }
    return nullptr;
}

template <class Action> static Ref<GetAsteroidGUIParamsAction> Ask(const Asteroid& asteroid) {
    const auto question = New<Action>(asteroid.Code(), asteroid.State(), asteroid.ObjectId());
    // Only the parameters written by the dry run matter here; its errors are dropped, so the
    // caller gets an action in either case.
    question->DryRun();
    return question;
}

Ref<GetAsteroidGUIParamsAction> Asteroid::GetGuiParamsAction() const {
    if (AppGlobalState->AppState == AppState::Visit) return Ask<VisitGUIAction>(*this);
    // The storage matters only for a captured resource asteroid with the base at hand; the others
    // are settled by the general question.
    if (!IsResourceAsteroid() || !IsAsteroidCaptured() || !BaseView()) return Ask<GetAsteroidGUIParamsAction>(*this);

    SpaceportStorageBuilderMapObject* storage = StorageOf(*this);
    if (!storage) return Ask<GetAsteroidNoSpaceportGUIParamsAction>(*this);
    // Below level 2 and not in the normal state means the first construction: level 1 under way
    // gets the waiting hint, while level 3 under way counts as built and may be reported as full.
    const bool isBeingBuilt = !storage->RealStateIsNormal() && storage->GetLevel() < 2;
    if (!isBeingBuilt && storage->HarvesterIsFull()) return Ask<GetFullHarvesterGUIParamsAction>(*this);
    const auto params = Ask<GetAsteroidGUIParamsAction>(*this);
    if (isBeingBuilt) {
        const std::string name =
            L10N::GetLocalizedL10NInfoClassIdOrCode(std::to_string(storage->ClassId()), std::to_string(storage->Code()),
                                                    GlobalConstants::ItemsNamesLocalizationPrefix);
        params->AddParameter(GetAsteroidGUIParamsAction::ParamHint,
                             FormatOrAsIs(GlobalConstants::DialogStrings::PleaseWaitForHarvesterToBuild, name));
    }
    return params;
}

Ref<ActionBase> Asteroid::GetAsteroidOnClickAction() const {
    return OnClickActionOf(*GetGuiParamsAction());
}

Ref<ActionBase> Asteroid::OnClickActionOf(const GetAsteroidGUIParamsAction& params) const {
    const std::string name = TextIn(params.Parameters.get(), "on_click");
    if (name.empty()) return nullptr;
    // The new command shares the parameters of the question, so it runs with what the bubble
    // shows.
    return New<BasicAction>(Code(), ObjectId(), State(), params.Parameters, name);
}

void Asteroid::SubscribeToOnAsteroidBubbleClick() {
    // The flag is set only when there is a bubble, since the exchange is not reached without one.
    // Repeated setups therefore do not add the handlers twice.
    if (!Bubble() || std::exchange(_asteroidBubbleClickSubscribed, true)) return;
    Bubble()->AvatarButtonClicked.Add(this, &Asteroid::OnAsteroidBubbleClicked);
    Bubble()->Button2Clicked.Add(this, &Asteroid::OnAsteroidButton2Clicked);
}

void Asteroid::UnsubscribeToOnAsteroidBubbleClick() {
    // Here the flag is cleared first, even if the bubble is already gone, so that the next bubble
    // can be subscribed to.
    if (!std::exchange(_asteroidBubbleClickSubscribed, false) || !Bubble()) return;
    Bubble()->AvatarButtonClicked.Remove(this, &Asteroid::OnAsteroidBubbleClicked);
    Bubble()->Button2Clicked.Remove(this, &Asteroid::OnAsteroidButton2Clicked);
}

void Asteroid::ReturnAsteroidBubbleToPool() {
    UpdateAsteroidObjects(/*forceDelete=*/true);
    // This needs the bubble to remove the handlers from, so it has to come before ReturnBubble; a
    // pooled bubble would otherwise still call this asteroid.
    UnsubscribeToOnAsteroidBubbleClick();
    ResetBubblesRotation(_asteroidBubble.Get());
    ReturnBubble(_asteroidBubble, BubbleCode);
}

} // namespace orvanta
