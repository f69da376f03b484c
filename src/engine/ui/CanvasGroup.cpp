/*
 * Combines the settings of the groups above a transform and tells selectables when their answer
 * may have changed. At walks the parents anew on each call, so alpha and raycast settings need no
 * report.
 */
#include "engine/ui/CanvasGroup.h"

#include "engine/scene/Fields.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Selectable.h"

namespace orvanta {

static const Registered<CanvasGroup> registered;

void CanvasGroup::SetInteractable(bool value) {
    if (_interactable == value) return;
    _interactable = value;
    if (IsSwitchedOn()) Selectable::GroupsChanged(GetTransform());
}

void CanvasGroup::SetIgnoreParentGroups(bool value) {
    if (_ignoreParentGroups == value) return;
    _ignoreParentGroups = value;
    if (IsSwitchedOn()) Selectable::GroupsChanged(GetTransform());
}

void CanvasGroup::EngineSwitched(bool on) {
    UiBehaviour::EngineSwitched(on);
    // A group that is interactable and heeds its parents changes no selectable's answer by coming
    // or going.
    if (!_interactable || _ignoreParentGroups) Selectable::GroupsChanged(GetTransform());
}

CanvasGroup::Sum CanvasGroup::At(const Transform* transform) {
    Sum sum;
    for (; transform; transform = transform->Parent()) {
        const RectTransform* rectangle = RectTransform::Of(transform);
        const CanvasGroup* group = rectangle ? rectangle->GetParts().Group : nullptr;
        if (!group) continue;
        // Clamped group by group: 2 above 0.5 gives 0.5, not 1.
        sum.Alpha *= Maths::Clamp01(group->_alpha);
        sum.Interactable = sum.Interactable && group->_interactable;
        sum.BlocksRaycasts = sum.BlocksRaycasts && group->_blocksRaycasts;
        // The group's own values are already counted here; only those above it are left out.
        if (group->_ignoreParentGroups) break;
    }
    return sum;
}

} // namespace orvanta
