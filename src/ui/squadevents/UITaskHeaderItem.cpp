/*
 * Shows one task with its icon, name and three difficulty marks, and keeps a single header
 * selected. Selecting an item raises OnSelected, and the listening items other than the sender
 * then deselect themselves. Refresh must supply data before the icon or marks can be drawn.
 */
#include "ui/squadevents/UITaskHeaderItem.h"

#include "engine/scene/Fields.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "ui/controls/UIExtentions.h"
#include "ui/forms/FormUtility.h"
#include "ui/squadevents/SquadTaskItemData.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UITaskHeaderItem> registered;

UITaskHeaderItem::UITaskHeaderItem() = default;
UITaskHeaderItem::~UITaskHeaderItem() = default;

void UITaskHeaderItem::OnCreate() {
    OnSelected.Add(this, &UITaskHeaderItem::OnSelectedHandler);
}

void UITaskHeaderItem::OnRemoved() {
    // Undoes the Add in OnCreate, so the event does not call an item that has been removed.
    OnSelected.Remove(this, &UITaskHeaderItem::OnSelectedHandler);
}

void UITaskHeaderItem::SetSelected(bool selected) {
    _selected = selected;
    if (Selection) Selection->SetAlpha(selected ? 1 : 0);
    // Raised only on selection. The others answer with SetSelected(false), which raises nothing,
    // so the calls cannot go round in a loop.
    if (selected) OnSelected(*this);
}

void UITaskHeaderItem::OnSelectedHandler(UITaskHeaderItem& sender) {
    if (&sender != this) SetSelected(false);
}

void UITaskHeaderItem::OnItemClicked() {
    OnClicked(*this);
}

void UITaskHeaderItem::Refresh(const Ref<SquadTaskItemData>& data) {
    // The data must not be null. It and Code are stored first because ShowIcon and ShowPoints read
    // them.
    _data = data;
    Code = data->Code;
    ShowIcon();
    if (TaskName) TaskName->SetText(data->GetFullName());
    ShowPoints();
}

void UITaskHeaderItem::ShowIcon() {
    if (!TaskIcon) return;
    // The fallback is tried only if the task's own icon is not found; if both fail, the icon is
    // hidden.
    const bool isFound = FormUtility::SetImageFromAtlas(TaskIcon.Get(), _data->IconId) ||
                         FormUtility::SetImageFromAtlas(TaskIcon.Get(), FallbackIconId);
    TaskIcon->GetSceneObject().SetActive(isFound);
}

void UITaskHeaderItem::ShowPoints() {
    const auto& groups = _data->TasksGlobal;
    // The group is found by its easy task alone. If none matches, the marks keep their earlier
    // look.
    const auto group =
        std::ranges::find_if(groups, [&](const auto& one) { return one.Easy && one.Easy->Code == Code; });
    if (group == groups.end()) return;
    const auto show = [](const Handle<Image>& icon, const Ref<SquadTaskItemData>& task) {
        // With easy completed, normal unfinished and hard missing, the alphas are 1, 0.5 and 0.5.
        if (icon) icon->SetAlpha(task && task->IsCompleted() ? 1 : 0.5f);
    };
    show(EasyPointsIcon, group->Easy);
    show(NormalPointsIcon, group->Normal);
    show(HardPointsIcon, group->Hard);
}

void UITaskHeaderItem::SetGrayscaleInteractable(bool grayscale, bool interactable) {
    if (RootCanvasGroup) {
        RootCanvasGroup->SetInteractable(interactable);
        RootCanvasGroup->SetBlocksRaycasts(interactable);
    }
    SetGrayscale(grayscale);
}

void UITaskHeaderItem::SetGrayscale(bool grayscale) {
    // Inactive elements are included, so they already have the right look when shown later.
    for (UiBehaviour* element : GetSceneObject().GetComponentsBelow<UiBehaviour>(Search::WithInactive))
        UIExtentions::SetGrayScale(element, grayscale);
}

} // namespace orvanta
