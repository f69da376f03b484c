/*
 * Places a bubble beside a point, starts its opening and closing clips and swaps the contents
 * inside it. A position goes from world to screen to the local coordinates of this rectangle, and
 * then sets pivot, arrow and trigger. Closing takes several steps: Hide sets a trigger, the clip
 * calls PopupClosed, that switches the object off, and OnDisable tells the hidden callback.
 * Contents are kept in a list by class, while a separate handle marks the one in use.
 */
#include "ui/widgets/UIUniversalPopupWidget.h"

#include "assets/resources/ResourcesManager.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/draw/Camera.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Fields.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/layout/Layout.h"
#include "ui/forms/FormUtility.h"
#include "visuals/camera/UICamera.h"

namespace orvanta {

static const Registered<UIUniversalPopupContent> registeredContent;
static const Registered<UIUniversalPopupWidget> registeredWidget;

UIUniversalPopupContent::~UIUniversalPopupContent() = default;
UIUniversalPopupWidget::~UIUniversalPopupWidget() = default;

// ---- Showing and hiding

void UIUniversalPopupWidget::Show(ArrowPosition arrowPosition, const RectTransform& startPosition, float pivot,
                                  Told popupHiddenCallback, Told popupOpenedCallback) {
    const Camera& camera = *StaticDependenciesHolder::UICamera->CameraComponent;
    ShowByScreenPosition(arrowPosition, camera.WorldToScreen(startPosition.Position()), pivot,
                         std::move(popupHiddenCallback), std::move(popupOpenedCallback));
}

void UIUniversalPopupWidget::ShowByScreenPosition(ArrowPosition arrowPosition, const Vector3& screenPosition,
                                                  float pivot, Told popupHiddenCallback, Told popupOpenedCallback) {
    // The callbacks are stored before the place is known; if the point cannot be mapped to this
    // rectangle, the bubble is not shown.
    _popupHiddenCallback = std::move(popupHiddenCallback);
    _popupOpenedCallback = std::move(popupOpenedCallback);
    const Camera* camera = StaticDependenciesHolder::UICamera->CameraComponent.Get();
    Vector2 place;
    if (Rectangle().ScreenToLocal({screenPosition.x, screenPosition.y}, camera, place))
        Show(arrowPosition, place, pivot);
}

void UIUniversalPopupWidget::Show(ArrowPosition arrowPosition, Vector2 winPosition, float pivot) {
    // Arrow refers to the widget's own handle and is no copy. Pivot is a point on the panel's edge
    // from 0 to 1 each way: left with a pivot of 0.25 gives (0, 0.25), on the left edge a quarter
    // of the way up, so the panel lies to the right of its target.
    struct Side {
        ArrowPosition Position;
        const Handle<RectTransform>& Arrow;
        Vector2 Pivot;
    };
    const Side sides[] = {{ArrowPosition::left, leftArrow, {0, pivot}},
                          {ArrowPosition::right, rightArrow, {1, pivot}},
                          {ArrowPosition::top, topArrow, {pivot, 1}},
                          {ArrowPosition::bottom, bottomArrow, {pivot, 0}}};
    GetSceneObject().SetActive(true);
    _isHidden = false;
    // Rebuilding at once lets the panel be placed with the size that its present contents give it.
    Layout::RebuildNow(*root);
    // ArrowPosition::none matches no row of the table, so the bubble then stays centred on its
    // point.
    root->SetPivot({0.5f, 0.5f});
    for (const Side& side : sides) {
        const bool isShown = side.Position == arrowPosition;
        // The arrows that are not wanted are switched too, since an earlier call may have left one
        // of them on.
        if (side.Arrow) side.Arrow->GetSceneObject().SetActive(isShown);
        if (!isShown) continue;
        root->SetPivot(side.Pivot);
        if (!side.Arrow) continue;
        // With both anchors equal, the arrow is pinned to a single point of the panel, the same
        // one that comes to rest on winPosition.
        side.Arrow->SetAnchorMin(side.Pivot);
        side.Arrow->SetAnchorMax(side.Pivot);
    }
    root->SetAnchoredPosition(winPosition);
    if (!animator) return;
    // A Hide that has not been taken up yet could otherwise close the bubble that is just being
    // shown.
    animator->ResetTrigger("Hide");
    animator->SetTrigger("Show");
}

void UIUniversalPopupWidget::Hide(Told popupHiddenCallback) {
    if (popupHiddenCallback) _popupHiddenCallback = std::move(popupHiddenCallback);
    // Closing depends on a clip that calls PopupClosed, so without an active animator the call
    // ends here, with a newly given callback already stored.
    if (_isHidden || !animator || !animator->IsActiveAndEnabled()) return;
    animator->ResetTrigger("Show");
    animator->SetTrigger("Hide");
}

void UIUniversalPopupWidget::PopupOpened() {
    // A listener or the callback may let go of the last reference to the bubble; this one keeps it
    // alive until the method ends.
    const Ref self(this);
    OnPopupOpened();
    if (content) content->PopupOpened();
    // The member is emptied before the call, so the callback is told once, and one that shows the
    // bubble again can store a new callback without losing it.
    std::exchange(_popupOpenedCallback, {})(this);
}

void UIUniversalPopupWidget::PopupClosed() {
    const Ref self(this);
    OnPopupClosed();
    // This calls the hidden callback.
    GetSceneObject().SetActive(false);
}

// The hidden callback is told from here so that it also comes when something other than
// PopupClosed switches the object off.
void UIUniversalPopupWidget::OnDisable() {
    _isHidden = false;
    std::exchange(_popupHiddenCallback, {})(this);
}

// ---- Contents

UIUniversalPopupContent* UIUniversalPopupWidget::Find(const ClassInfo& type) const {
    // Only the exact class matches, so asking for a base class does not find a content derived
    // from it.
    for (const Handle<UIUniversalPopupContent>& item : _contents)
        if (item && &ClassInfo::Of(*item) == &type) return item.Get();
    return nullptr;
}

void UIUniversalPopupWidget::SetContent(UIUniversalPopupContent& item, bool disablePreviosContent, bool setParent) {
    if (disablePreviosContent && content) content->GetSceneObject().SetActive(false);
    const ClassInfo& type = ClassInfo::Of(item);
    // Handles of destroyed contents go, and so does an earlier content of the same class, which
    // keeps one entry for each class. The earlier one is only forgotten here, not destroyed.
    std::erase_if(_contents, [&](const auto& kept) { return !kept || &ClassInfo::Of(*kept) == &type; });
    _contents.emplace_back(&item);
    content = &item;
    if (setParent) item.GetTransform().SetParent(root.Get(), false);
}

// Without destroy the content stays in the list, so GetContent still finds it after it has moved
// to the new parent.
void UIUniversalPopupWidget::Remove(UIUniversalPopupContent& item, bool destroy, Transform* newParent) {
    if (content == &item) content = nullptr;
    item.GetTransform().SetParent(newParent, false);
    item.GetSceneObject().SetActive(false);
    if (!destroy) return;
    std::erase(_contents, Handle<UIUniversalPopupContent>(&item));
    DestroyObject(&item.GetSceneObject());
}

// Finds the kept content of the class or makes it from the template that bears the class name. The
// result is empty if there is no type or template, if the request is cancelled while the template
// is fetched, or if what was made is no popup content.
Task<Handle<UIUniversalPopupContent>>
UIUniversalPopupWidget::GetInvariantContentObjectByType(const ClassInfo* type, CancellationToken cancellation) {
    using Content = Handle<UIUniversalPopupContent>;
    if (!type) co_return Content();
    // The previous content goes off before the wait, so it is not seen while the template is being
    // fetched.
    if (content) content->GetSceneObject().SetActive(false);
    if (!Find(*type)) {
        const Handle<SceneObject> found =
            co_await StaticDependenciesHolder::ResourcesManager->FindTemplateForFormItemAsync(std::string(type->Name()),
                                                                                              cancellation);
        if (!found || cancellation.IsCancelled() || IsDestroyed()) co_return Content();
        // Nobody else has made it meanwhile either.
        if (!Find(*type)) {
            Component* made = FormUtility::InstantiateItem(*found, *type);
            auto* item = dynamic_cast<UIUniversalPopupContent*>(made);
            // An object made with the wrong kind of component would be left without an owner, so
            // it is destroyed.
            if (made && !item) DestroyObject(&made->GetSceneObject());
            if (!item) co_return Content();
            SetContent(*item, true, true);
        }
    }
    // The content may have been in the list already or have been made by another request during
    // the wait. SetContent was not called then, so the handle is set here for each of these ways.
    content = Find(*type);
    content->GetSceneObject().SetActive(true);
    co_return content;
}

} // namespace orvanta
