/*
 * Shows the action buttons of a selected object in a lower row, and in an upper row what doesn't
 * fit there. Refresh compares the new data with the last set, and only on a difference returns all
 * widgets to the shared pool, takes new ones and announces the change by signal. A change of the
 * form's size runs the same path with the remembered data, since the number of buttons that fit
 * may have changed.
 */
#include "ui/selection/UIFormSelectedObject.h"

#include "app/signals/ScreenSignals.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/SignalBus.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"
#include "tools/campaign/SelectedObjectPool.h"
#include "ui/forms/Shown.h"
#include "ui/forms/UIForm.h"
#include "ui/motion/ItemsAnimator.h"
#include "ui/selection/SelectedObjectData.h"
#include "ui/selection/UISelectedObjectWidget.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UIFormSelectedObject> registered;

void UIFormSelectedObject::OnCreate() {
    UIForm::OnCreate();
    // Skipped when Refresh has already run before creation.
    if (!_prevData) SetSelectedObjectInfo("");
}

void UIFormSelectedObject::OnRemoved() {
    UIForm::OnRemoved();
    ReturnButtons();
    // Fired without button data, as the form is going. Pool and signals are checked because they
    // may be gone by then.
    if (Holder::Signals) Holder::Signals->Fire<FormSelectedObjectRefreshedSignal>();
}

void UIFormSelectedObject::OnRectChanged() {
    // A copy is passed because Refresh assigns to _prevData while it still reads its argument.
    if (const std::optional<Buttons> shown = _prevData) Refresh(*shown);
}

std::optional<int32_t> UIFormSelectedObject::CalculateMaxButtons() const {
    const Canvas* canvas = GetSceneObject().GetComponentAbove<Canvas>();
    if (!canvas) return std::nullopt;
    const float room =
        canvas->GetSceneObject().GetComponent<RectTransform>()->LocalRect().width - canvasBoundsButtonsOffset;
    // With room for 500 units and 120 for a button with its spacing, 4 fit.
    return int32_t(std::floor(room / (buttonWidth + buttonSpacing)));
}

void UIFormSelectedObject::ReturnButtons() {
    // The map is emptied before the widgets go back, so GetButton can't find one that is already
    // in the pool.
    for (const auto& [action, button] : std::exchange(_currentButtons, {}))
        if (Holder::SelectedObjectPool) Holder::SelectedObjectPool->Enqueue(button.Get());
}

void UIFormSelectedObject::Refresh(const Buttons& buttonsData) {
    const int32_t most = CalculateMaxButtons().value_or(int32_t(buttonsData.size()));
    // The remembered set shares its objects with the caller. Changed data must come as new
    // objects, because an object altered in place would be compared with itself and nothing would
    // be redrawn.
    if (_prevData && most == _most &&
        std::ranges::equal(*_prevData, buttonsData, [](auto& a, auto& b) { return a->Equals(*b); }))
        return;
    _prevData = buttonsData;
    _most = most;
    ReturnButtons();
    int32_t count = 0;
    for (const Ref<SelectedObjectData>& data : buttonsData) {
        if (data->IsHidden) continue;
        // Hidden entries take no place. With 6 visible ones and room for 4, the first 4 go down
        // and the other 2 up.
        SceneObject& row = count++ < most ? *_itemsContainerDown : *_itemsContainerUp;
        UISelectedObjectWidget* button = Holder::SelectedObjectPool->Dequeue();
        if (!button) continue;
        button->GetTransform().SetParent(&row.GetTransform(), /*keepWorld=*/false);
        button->Refresh(data);
        button->GetSceneObject().SetActive(true);
        _currentButtons.Set(data->actionName, button);
    }
    _itemsContainerUp->SetActive(count > most);
    _downContainerAnimator->ShowOrHide(true);
    if (count > most) _upContainerAnimator->ShowOrHide(true);
    // The pointer leads to the caller's list, which may end with this call, so listeners must not
    // keep it.
    Holder::Signals->Fire(FormSelectedObjectRefreshedSignal{.ButtonsData = &buttonsData});
}

UISelectedObjectWidget* UIFormSelectedObject::GetButton(std::string_view actionName) const {
    const auto* button = _currentButtons.Find(actionName);
    return button ? button->Get() : nullptr;
}

static std::pair<float, float> LeftAndRight(const RectTransform& area) {
    std::array<Vector3, 4> corners;
    area.GetWorldCorners(corners);
    return {corners[0].x, corners[2].x};
}

// Compares only the horizontal extents, using the area that holds the lower row. Forms that merely
// touch, such as 0 to 100 and 100 to 200, don't need each other's room.
bool UIFormSelectedObject::NeedsRoomOf(const UIForm& other) const {
    const auto [left, right] = LeftAndRight(*RectTransform::Of(_itemsContainerDown->GetTransform().Parent()));
    const auto [itsLeft, itsRight] = LeftAndRight(other.Rectangle());
    return left < itsRight && itsLeft < right;
}

// Changes one button in place without a new layout: hiding it moves no button from the upper row
// down. An unknown name is ignored.
void UIFormSelectedObject::RefreshButton(std::string_view actionName, const Ref<SelectedObjectData>& data) {
    UISelectedObjectWidget* button = GetButton(actionName);
    if (!button) return;
    button->Refresh(data);
    button->GetSceneObject().SetActive(!data->IsHidden);
}

void UIFormSelectedObject::SetSelectedObjectInfo(std::string_view text) {
    selectedObjectInfo->SetText(text);
    SetShown(Plate, !text.empty());
}

void UIFormSelectedObject::SetupFormYPosition(float y) {
    rectTransform().SetAnchoredPosition({rectTransform().AnchoredPosition().x, y});
}

void UIFormSelectedObject::ClickHandler(std::string actionName) {
    InvokeUIAction(ButtonClickEvent, New<UIEventArgsWithObj>(this, std::move(actionName)));
}

} // namespace orvanta
