#include "battle/buildings/scenery/ChristmasTree.h"

#include "battle/objects/ObjectHelpers.h"
#include "engine/base/ClassInfo.h"
#include "features/events/SpecialEventsHelper.h"
#include "visuals/bubbles/HintBubble.h"

namespace orvanta {

using namespace objects;

static const Registered<ChristmasTree> registered;

ChristmasTree::~ChristmasTree() = default;

void ChristmasTree::GameObjectChanged() {
    BuilderMapObject::GameObjectChanged();
    ResetCachedEventState();
}

void ChristmasTree::OnSelectedChanged() {
    BuilderMapObject::OnSelectedChanged();
    ResetCachedEventState();
}

void ChristmasTree::UpdateHintBubble() {
    if (!LibModel->TutorialCompleted() || Selected() || !IsAtHome() || !GameObject()) return ReturnHintBubbleToPool();
    if (!_hintBubble) ResetCachedEventState();
    if (!RequestAndSetupHintBubble()) return;
    const ESpecialEventState state = SpecialEventsHelper::GetCurrentSpecialEventState();
    auto* hint = _hintBubble->GetComponent<HintBubble>();
    if (std::exchange(_eventState, state) != state && hint)
        hint->UpdateHint(SpecialEventsHelper::GetSpecialEventTillCounter(), "", /*force=*/true);
}

Vector3 ChristmasTree::GetTutorialPosition() const {
    return GameObject() ? GameObject()->GetTransform().Position() : BuilderMapObject::GetTutorialPosition();
}

Vector3 ChristmasTree::GetUpgradeBubblePosition() const {
    if (!GameObject()) return {};
    const Vector3 place = GameObject()->GetTransform().Position();
    return {place.x + Width() * 0.5f - 0.5f, UPGRADE_BUBBLE_HEIGHT, place.z + Height() * 0.5f - 0.5f};
}

} // namespace orvanta
