/*
 * Flies copies of a reward icon and reports when the flight is over. CreateAndPlay clones Root
 * once or twice, and each clone's own controller runs its animator through Play. The clip's end
 * calls back into the clone, which destroys itself; the one that flies up then invokes the
 * completion callback. The controller on the original serves as the template and its animator
 * stays off.
 */
#include "ui/pass/UIPassRewardAnimationItemController.h"

#include "engine/motion/Animator.h"
#include "engine/scene/Fields.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "render/pools/MasterAudioHelper.h"
#include "ui/forms/FormUtility.h"

namespace orvanta {

using Controller = UIPassRewardAnimationItemController;

static const Registered<Controller> registered;

UIPassRewardAnimationItemController::~UIPassRewardAnimationItemController() = default;

void UIPassRewardAnimationItemController::OnCreate() {
    UIBase::OnCreate();
    // The animator is off until a flight starts, which lets OnDisable take an enabled one as a
    // flight in progress.
    if (AnimationController) AnimationController->SetEnabled(false);
    if (!Root) Root = &rectTransform();
}

void UIPassRewardAnimationItemController::OnEnable() {
    UIBase::OnEnable();
    // Plays what Play had to put off while the object was inactive; the exchange empties the name,
    // so a later enable doesn't repeat it.
    if (!_animationToSetOnEnable.empty()) SetAnimationId(std::exchange(_animationToSetOnEnable, {}));
}

// A screen may close in the middle of a flight, and its owner waits for the end.
void UIPassRewardAnimationItemController::OnDisable() {
    UIBase::OnDisable();
    if (AnimationController && AnimationController->Enabled()) DestroyAndInvokeCompletedCallback();
}

Controller* UIPassRewardAnimationItemController::CreateAnimationItem() {
    const RectTransform& source = Root ? *Root : rectTransform();
    Transform* parent = ParentToChange ? static_cast<Transform*>(ParentToChange.Get()) : rectTransform().Parent();
    if (!parent) return nullptr;
    RectTransform* copy = SceneObject::Instantiate(source, *parent, /*keepWorld=*/true);
    // Inactive objects are searched as well, since the copied icon may be hidden.
    Controller* controller =
        copy ? copy->GetSceneObject().GetComponentBelow<Controller>(Search::WithInactive) : nullptr;
    if (!controller) {
        // A copy without a controller could never end itself, so it is destroyed at once.
        if (copy) DestroyObject(&copy->GetSceneObject());
        return nullptr;
    }
    // End destroys Root, so it has to be the copy and not the object it was made from.
    controller->Root = copy;
    const Vector2 place = copy->AnchoredPosition();
    // Keeps the place on the canvas but sets depth to 0; the scale that follows is the
    // controller's, not the source's.
    copy->SetAnchoredPosition3D({place.x, place.y, 0});
    copy->SetLocalScale(rectTransform().LocalScale());
    // The last sibling is drawn on top. With five children including the copy, its index is 4.
    copy->SetSiblingIndex(parent->ChildCount() - 1);
    return controller;
}

Callback<void(bool)> UIPassRewardAnimationItemController::CreateAndPlay(Callback<void()> completed,
                                                                        std::string_view overrideSpriteId,
                                                                        bool returnOnlyStartToPlayAnimationCallback,
                                                                        bool withScaleItem) {
    const Handle<Controller> flying = CreateAnimationItem();
    const Handle<Controller> scaling = flying && withScaleItem ? CreateAnimationItem() : nullptr;
    // If a wanted copy is missing, the other one is removed and completed is called right away, so
    // the caller isn't left waiting. The returned callback is then empty.
    if (!flying || (withScaleItem && !scaling)) {
        if (flying) flying->End();
        completed();
        return {};
    }
    for (const Handle<Controller>& copy : {flying, scaling})
        if (copy && !overrideSpriteId.empty()) copy->SetSpriteToIcon(overrideSpriteId);
    // The copies and trigger names are captured by value and this controller isn't, so the
    // callback can run later without it.
    const auto start = [flying, scaling, completed, up = UpAnimationId, scale = ScaleAnimationId](bool play) {
        const auto run = [play](const Handle<Controller>& copy, const std::string& animation,
                                const Callback<void()>& after) {
            if (!copy) return;
            // With false the copies are destroyed and completed is not called.
            if (!play) return copy->End();
            // Activated first, so that Play finds the object active and sets its trigger
            // immediately.
            copy->Root->GetSceneObject().SetActive(true);
            copy->Play(animation, after);
        };
        run(flying, up, completed);
        // Only the upward copy carries the completion, so two copies still report once.
        run(scaling, scale, {});
        if (play) MasterAudioHelper::Play2DSound("gui", "buy_rubin");
    };
    if (!returnOnlyStartToPlayAnimationCallback) {
        start(/*play=*/true);
        return {};
    }
    for (const Handle<Controller>& copy : {flying, scaling})
        if (copy) copy->Root->GetSceneObject().SetActive(false);
    return start;
}

void UIPassRewardAnimationItemController::Play(std::string_view animationId, Callback<void()> completedCallback) {
    // Stored before the animation is set, because without an animator SetAnimationId completes on
    // the spot.
    _completed = std::move(completedCallback);
    if (AlphaGroup) AlphaGroup->SetAlpha(1);
    SetEnabled(true);
    if (GetSceneObject().ActiveInHierarchy())
        SetAnimationId(animationId);
    else
        _animationToSetOnEnable = animationId;
}

void UIPassRewardAnimationItemController::SetAnimationId(std::string_view animationId) {
    // No animator means no clip end to wait for, so the flight counts as finished now.
    if (!AnimationController) return DestroyAndInvokeCompletedCallback();
    AnimationController->SetEnabled(true);
    AnimationController->SetTrigger(animationId);
}

bool UIPassRewardAnimationItemController::SetSpriteToIcon(std::string_view spriteId) {
    return Icon && FormUtility::SetImageFromAtlas(Icon.Get(), spriteId);
}

void UIPassRewardAnimationItemController::End() {
    if (AnimationController) AnimationController->SetEnabled(false); // Else its end would count as a second one.
    DestroyObject(Root ? &Root->GetSceneObject() : &GetSceneObject());
}

void UIPassRewardAnimationItemController::DestroyAndInvokeCompletedCallback() {
    // Keeps the controller alive while End destroys its object, as the callback is still read from
    // it afterwards.
    const Ref self(this);
    End();
    InvokeCompletedCallback();
}

void UIPassRewardAnimationItemController::OnScaleAnimationCompleted() {
    // No completion here: the scale copy is only an effect beside the one that flies up.
    const Ref self(this);
    End();
}

} // namespace orvanta
