/*
 * Runs the visit to another player's base: it prepares the camera and forms, shows cards for
 * tapped objects and leads home or to another member of a squad war. Taps come in through
 * OnRaycastHit and end in AddSelectedTool, which keeps at most one card as the child tool. For a
 * war visit SetupTool makes sure that squad data is there or requested, because the steps to the
 * next and previous member read it. The SquadWarVisit flag in LibModel is shared state that
 * Destroy clears, so it must be read before that.
 */
#include "tools/battle/VisitTool.h"

#include "app/managers/BlurScreenManager.h"
#include "app/root/App.h"
#include "app/root/AppViews.h"
#include "battle/buildings/HeroplaceBuilderMapObject.h"
#include "battle/heroes/Hero.h"
#include "battle/objects/MapObject.h"
#include "config/ConfigConstants.h"
#include "config/Feature.h"
#include "config/texts/LoadingTextStrings.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/values/Int2.h"
#include "engine/base/Maths.h"
#include "engine/base/Ref.h"
#include "features/squad/SquadDataLoaderHelper.h"
#include "features/squadwar/SquadWarHelper.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "platform/social/SocialConnectionHelper.h"
#include "sync/records/SquadInfo.h"
#include "sync/records/SquadWarMember.h"
#include "tools/battle/OtherPlayerPanel.h"
#include "tools/chain/Placing.h"
#include "tools/chain/ToolBase.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Wiring.h"
#include "tools/profile/UserProfileTool.h"
#include "tools/selection/SelectObjectTool.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/hud/UIFormPlayer.h"
#include "ui/hud/UIFormVisit.h"
#include "views/base/BuilderMapView.h"
#include "views/map/MapView.h"
#include "views/map/SeenObject.h"
#include "visuals/camera/CameraDragControl.h"
#include "visuals/camera/CameraRaycastControl.h"
#include "visuals/camera/GameCamera.h"
#include "visuals/camera/ISelectableSceneObject.h"

namespace orvanta {

static bool IsSquadWarVisit() {
    return ConfigConstants::squad_war_version == 2 && Holder::LibModel->IsSquadWarVisit;
}

// Gives null for a squad without enemies too, so callers need to test only the pointer.
static Ref<SquadInfo> OurSquadAtWar() {
    const Ref<SquadInfo> squad = Holder::LibModel->OurSquadInfo();
    return squad && !squad->squad_war_enemy.empty() ? squad : nullptr;
}

Task<> VisitTool::SetupTool(CancellationToken token) {
    co_await ToolBase::SetupTool(token);
    co_await SwitchCameraToBaseMode(token);
    // The tool can be cancelled or destroyed during the two waits above, so this is checked before
    // the view is touched.
    if (token.IsCancelled() || IsDestroying()) co_return;
    View()->FocusCommandCenter(/*smooth=*/true).Forget();
    Holder::AppViews->DisablePreloaderAndBlur();
    // An ordinary visit needs no squad data, and a war visit needs none if the squad with its
    // enemies is already in the model. Otherwise it is requested by the war's id; with no id the
    // visit ends.
    if (!IsSquadWarVisit() || OurSquadAtWar()) co_return;
    if (const auto war = Holder::LibModel->SquadWarId)
        co_return SquadDataLoaderHelper::Instance().GetSquadInfo(/*force=*/false, war);
    zoLog::Error(this, "RequestSquadInfo -> SquadWarId is null");
    ReturnHomeHandler();
}

void VisitTool::Destroy(bool stopAllJobs) {
    // Keeps a second call from resetting the shared visit state again.
    if (IsDestroying()) return;
    Holder::LibModel->SquadWarVisit = false;
    Holder::SocialConnectionHelper->Reset();
    ClearAllMessages();
    ToolBase::Destroy(stopAllJobs);
}

void VisitTool::AddAllForms() {
    RegisterProxy<UIFormVisit>([this](UIFormVisit& form) { SetupFormVisit(form); })->Show("");
    RegisterProxy<UIFormPlayer>([this](UIFormPlayer& form) { SetupFormPlayer(form); })->Show("");
    if (IsSquadWarVisit()) SquadWarHelper::ShowLootOfVisitedBase(*this);
}

void VisitTool::Listen(bool listen) {
    const Wiring wire(this, listen);
    wire(Holder::GameCamera->RaycastControl()->OnRaycastHit, &VisitTool::OnRaycastHit);
    // Unwiring ignores the feature switch, so the handler is also removed if the feature was
    // turned off after it had been wired.
    if (!listen || Feature::MapObjectHighlightUnderMouse())
        wire(Holder::GameCamera->DragControl()->OnMouseMoveRayCallback, &ToolBase::ControlHighlightOnMouseMove);
}

void VisitTool::SetupFormVisit(UIFormVisit& form) {
    Subscribe(form.ReturnHomeEvent, &VisitTool::ReturnHomeHandler);
    Subscribe(form.PreviousClickedEvent, &VisitTool::VisitPrevious);
    Subscribe(form.NextClickedEvent, &VisitTool::VisitNext);
    Subscribe(form.ToAsteroidMapEvent, [this](const UIEventArgs&) {
        // The asteroid map opens only from a BuilderMapView; with another view the button does
        // nothing.
        if (auto* base = dynamic_cast<BuilderMapView*>(View())) base->EnterCampaignMode().Forget();
    });
}

void VisitTool::SetupFormPlayer(UIFormPlayer& form) {
    Subscribe(form.ViewProfileEvent, [this](const UIEventArgs&) {
        AddProfileTool(Holder::UserInfo->visitUserName, "", /*showViewSquadButton=*/true);
    });
    UIFormPlayer::Values values = OtherPlayerValues(Holder::LibModel->visit_world);
    values.userName = Holder::UserInfo->GetDisplayVisitUserName(/*checkUserParams=*/true);
    values.noClipForPlayerName = true;
    values.isSquadWarVisit = Holder::LibModel->IsSquadWarVisit;
    form.ResetForm();
    form.SetupFormValues(values);
    form.UpdateWidgets();
    form.RefreshTournamentData();
}

void VisitTool::OnRaycastHit(const Ray& ray, float distance) {
    // Objects hit by the ray come first. Those that refuse the hit or have no map object are
    // passed over, and the first one left gets the card.
    for (ISelectableSceneObject* selectable : FindSelectable(ray, SeenObject::On(ray, *View()))) {
        MapObject* obj = selectable->OnHit() ? MapObjectOf(*selectable) : nullptr;
        if (!obj) continue;
        _doNotProcessNext = true;
        return AddSelectedTool(obj);
    }
    // The flag is cleared even when the call ends here, so it holds back just one tap that meets
    // no selectable object.
    if (std::exchange(_doNotProcessNext, false) || !CameraCallbacksCheck()) return;
    // Turns the hit into a point: from origin (0, 10, 0) along (0, -1, 0) a distance of 10 gives
    // (0, 0, 0).
    MapObject* obj = Placing::ObjectUnder(ray.origin + ray.direction * distance, *this);
    // An empty place passes null on, which closes an open card. An object that is selectable by
    // its own collider is left to the loop above.
    if (!obj || !obj->MapObjectIsSelectableGameObject()) AddSelectedTool(obj);
}

void VisitTool::AddSelectedTool(MapObject* obj) {
    if (const auto* hero = dynamic_cast<Hero*>(obj)) obj = hero->Heroplace.Get(); // The card is that of his place.
    const Ref<SelectObjectTool> selection = As<SelectObjectTool>(ChildTool());
    // A tap on empty ground or on the object already shown closes the card; a different object
    // goes on to get its own.
    if (selection && (!obj || obj == selection->SelectedObject())) return RemoveChildTool(false);
    if (obj)
        AddChildTool(SelectObjectTool::Create(View(), *obj, /*isMoving=*/false, {}, SelectMode::InfoOnly)).Forget();
}

// It steps through the side of the war to which the visited player belongs.
void VisitTool::VisitNextInternal(int32_t step) {
    const Ref<SquadInfo> squad = OurSquadAtWar();
    if (!squad) return zoLog::Error(this, "VisitNextInternal => !OurSquadInfoIsValid");
    // The enemy side is searched first, then ours. A name found on neither side leads to no visit.
    for (const auto* side : {&squad->squad_war_enemy, &squad->squad_war}) {
        const auto visited =
            std::ranges::find(*side, Holder::UserInfo->visitUserName, [](const auto& member) { return member->name; });
        if (visited == side->end()) continue;
        // Adding the size keeps a step back from going below zero. With 5 members, index 0 and
        // step -1 give (0 - 1 + 5) % 5 = 4, and index 4 with step 1 gives 10 % 5 = 0.
        const SquadWarMember& next = *(*side)[(visited - side->begin() + step + side->size()) % side->size()];
        Visit(next.name, next.name, /*isBot=*/false, /*squadwarBase=*/true, next.squad_id);
        // Set after Visit, so that a Destroy run during that call cannot clear it.
        Holder::LibModel->SquadWarVisit = true;
        return;
    }
}

void VisitTool::ReturnHomeHandler() {
    if (IsDestroying()) return;
    // Has to come before Destroy, which resets SquadWarVisit; afterwards the squad would not be
    // requested for a return from the war.
    Holder::LibModel->RequestSquadInfo = Holder::LibModel->SquadWarVisit;
    Holder::App->SendNeedWorldRequest(/*loadActionsFromDisc=*/false, /*tellAboutSavedCommands=*/false).Forget();
    Holder::AppViews->DisableViews();
    Holder::BlurScreenManager->SetBlurScreen(GlobalConstants::LoadingTextStrings::ReturningHome, /*showButton=*/false,
                                             /*isScan=*/false);
    Destroy(false);
}

} // namespace orvanta
