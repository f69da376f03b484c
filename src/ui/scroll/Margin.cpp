/*
 * Stores the room on one side and, if the value really changes on an active element, has the
 * nearest layout group above lay itself out again.
 */
#include "ui/scroll/Margin.h"

#include "engine/scene/Fields.h"
#include "ui/scroll/UIScrollLayoutGroup.h"

namespace orvanta {

static const Registered<Margin> registered;

Margin::~Margin() = default;

void Margin::Set(int32_t side, float value) {
    if (_sides[side] == value) return;
    _sides[side] = value;
    if (!IsActiveAndEnabled()) return;
    if (UIScrollLayoutGroup* group = GetSceneObject().GetComponentAbove<UIScrollLayoutGroup>()) group->Recalculate();
}

} // namespace orvanta
