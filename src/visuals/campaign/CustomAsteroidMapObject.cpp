/*
 * Runs the special objects of the campaign map, each with a bubble, a selection effect and an
 * optional effects controller. OnCreate subscribes to the camera, takes the bubble from the pool
 * and prepares the controller; Clear undoes all of this once. Selection is passed on to the view,
 * the select effect and the bubble, so that they change together. The subclasses at the end
 * connect the buttons of their own bubble type and refresh its contents.
 */
#include "visuals/campaign/CustomAsteroidMapObject.h"

#include "battle/objects/MapObject.h"
#include "config/texts/DialogStrings.h"
#include "core/services/StaticDependenciesHolder.h"
#include "features/events/DeepIntegrationHelper.h"
#include "render/pools/ObjectsPool.h"
#include "ui/forms/BubbleCanvases.h"
#include "visuals/bubbles/BubblesRotation.h"
#include "visuals/camera/GameCamera.h"
#include "visuals/campaign/AsteroidBubble.h"
#include "visuals/campaign/AsteroidViewController.h"
#include "visuals/campaign/DeepIntegrationObject.h"
#include "visuals/campaign/GalacticPortObject.h"
#include "visuals/controllers/ViewTools.h"

namespace orvanta {

static const AllRegistered<BlackHoleObject, GalacticPortObject, DeepIntegrationObject> registered;

AsteroidBubbleBase* CustomAsteroidMapObject::Bubble() const {
    return _bubble.Get();
}

void CustomAsteroidMapObject::OnCreate() {
    if (!Holder::GameCamera) return; // The model is only being looked at.
    Holder::GameCamera->CameraModeChanged.Add(this, &CustomAsteroidMapObject::GameCameraSwitchCameraSignalHandler);
    InstantiateBubble();
    InitEffectsController();
}

void CustomAsteroidMapObject::OnEnable() {
    // Applies the current mode at once instead of waiting for the next change of camera.
    if (Holder::GameCamera) GameCameraSwitchCameraSignalHandler(Holder::GameCamera->GameCameraMode());
}

void CustomAsteroidMapObject::GameCameraSwitchCameraSignalHandler(CameraMode mode) {
    MapObject::ControlActivityByGameCameraMode(&GetSceneObject(), mode);
}

void CustomAsteroidMapObject::InitEffectsController() {
    // Both OnCreate and SwitchWireframeObject come through here, and a controller already found
    // must not be set up a second time. If none was found, the next call looks again.
    if (EffectsController) return;
    EffectsController = GetComponent<EffectsControllerBase>();
    EffectsControllerBaseHelper::AfterInstantiate(EffectsController.Get(), this, /*isForUI=*/false);
}

void CustomAsteroidMapObject::InstantiateBubble() {
    SceneObject* made = ObjectsPool::instance().request_obj_instance(BubbleName(), "1", GetTransform().Position(), {},
                                                                     ObjectPrefabType::Bubble);
    if (!made) return;
    _bubble = made->GetComponent<AsteroidBubbleBase>();
    // Clear gives back only what _bubble points to, so an object without the component has to be
    // destroyed here or it would be left behind.
    if (!_bubble) return DestroyObject(made);
    Holder::BubbleCanvases->AttachBubble(*made, AsteroidsBubblesLayer());
    if (auto* follower = made->GetComponent<BubblesRotation>()) {
        follower->bubble_offset = {};
        follower->AutoScaling = true;
        follower->SetObjTransform(&GetTransform());
    }
    // The object may have been selected before it had a bubble, so the state is handed over now.
    _bubble->SetSelected(_selected);
    // The subclass's hook runs last, when the bubble is attached and follows this object.
    CustomSetupOnInstantiateBubble(*_bubble);
}

void CustomAsteroidMapObject::SetSelected(bool selected) {
    // Repeating the same state does nothing, so neither sounds nor effects start twice.
    if (std::exchange(_selected, selected) == selected) return;
    auto* view = As<AsteroidViewController>(EffectsController.Get());
    if (view) view->OnAsteroidSelectedChanged(selected);
    if (!selected) {
        // Turned off without asking UseSelectAsteroid, which only decides whether the effect is
        // turned on.
        _selectAsteroid->TurnOffSelectEffect();
    } else if (!view || view->UseSelectAsteroid) {
        _selectAsteroid
            ->TurnOnSelectEffect(VisualSelectType(), /*isEnemy=*/false, GetTransform().Position(), AsteroidsMapLayer())
            .Forget();
        MasterAudioHelper::Play2DSound("select_general_universal");
    }
    if (_bubble) _bubble->SetSelected(selected);
}

void CustomAsteroidMapObject::SwitchWireframeObject(bool in_active, Material* in_material) {
    // OnCreate returns early when there is no game camera, so the controller may not have been
    // looked up yet.
    InitEffectsController();
    if (auto* view = As<AsteroidViewController>(EffectsController.Get()))
        view->SwitchWireframeObject(in_active, in_material);
}

void CustomAsteroidMapObject::Clear() {
    // The exchange makes a second call harmless; without it the cleanup below would run again.
    if (std::exchange(_released, true)) return;
    if (Holder::GameCamera)
        Holder::GameCamera->CameraModeChanged.Remove(this,
                                                     &CustomAsteroidMapObject::GameCameraSwitchCameraSignalHandler);
    // The name, the "1" and the type repeat those of the request in InstantiateBubble and have to
    // change together with them. The exchange empties _bubble, so later calls to SetSelected or
    // Bubble find none.
    if (const auto bubble = std::exchange(_bubble, {}))
        ObjectsPool::instance().disable_obj(&bubble->GetSceneObject(), BubbleName(), "1", ObjectPrefabType::Bubble,
                                            /*forceDelete=*/true);
    _selectAsteroid->CleanupSelectEffect();
    // The field is emptied before the controller is told, so it no longer points to a released
    // one.
    EffectsControllerBaseHelper::OnRelease(std::exchange(EffectsController, {}).Get());
}

void BlackHoleObject::CustomSetupOnInstantiateBubble(AsteroidBubbleBase& bubble) {
    // A bubble of another type gets no listener and still shows, but its clicks do not arrive
    // here.
    if (auto* own = As<BlackHoleBubble>(&bubble)) own->OpenClicked.Add(this, &BlackHoleObject::OnOpenedClicked);
}

void BlackHoleObject::UpdateBubble() {
    // Does nothing while there is no bubble, as before OnCreate or after Clear.
    if (auto* bubble = As<BlackHoleBubble>(Bubble())) bubble->RefreshBubble();
}

void GalacticPortObject::CustomSetupOnInstantiateBubble(AsteroidBubbleBase& bubble) {
    if (auto* own = As<GalacticPortBubble>(&bubble)) own->OpenClicked.Add(this, &GalacticPortObject::OnOpenedClicked);
}

void GalacticPortObject::UpdateBubble() {
    if (auto* bubble = As<GalacticPortBubble>(Bubble())) bubble->RefreshBubble();
}

void DeepIntegrationObject::CustomSetupOnInstantiateBubble(AsteroidBubbleBase& bubble) {
    auto* own = As<DeepIntegrationBubble>(&bubble);
    // Both buttons belong to this bubble type, so with another type neither is connected.
    if (!own) return;
    own->Button1Clicked.Add(this, &DeepIntegrationObject::OnButton1ClickedClicked);
    own->Button2Clicked.Add(this, &DeepIntegrationObject::OnButton2ClickedClicked);
}

void DeepIntegrationObject::UpdateBubble(bool tasksButtonGray, bool goToButtonGray) {
    using Texts = GlobalConstants::DialogStrings;
    // The hint and both labels are fetched anew on each refresh, so a changed status shows only
    // after the next call.
    if (auto* bubble = As<DeepIntegrationBubble>(Bubble()))
        bubble->RefreshBubble(GetBubbleHintValue(), Texts::DeepLinkTasksButtonLabel.Text(),
                              Texts::DeepLinkGoToButtonLabel.Text(), tasksButtonGray, goToButtonGray);
}

std::string DeepIntegrationObject::GetBubbleHintValue() const {
    const auto status = Holder::DeepIntegrationHelper->GetIntegrationStatusData(game_recipient);
    // With a status the hint has two lines, the name above the status text; without one the
    // general hint is shown.
    return status ? Format("{0}\n{1}", status->Name, status->Status)
                  : std::string(GlobalConstants::DialogStrings::DeepLinkHint.Text());
}

} // namespace orvanta
