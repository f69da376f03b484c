/*
 * Keeps the tree's hint bubble current: it either tells of a waiting gift or shows the special
 * event's counter. The event state and gift flag last shown are remembered, and the text is
 * refilled only when that pair changes. A new game object or a change of selection forgets the
 * pair and so forces a refill.
 */
#include "battle/buildings/scenery/ChristmasTree.h"

#include "battle/objects/ObjectHelpers.h"
#include "config/Names.h"
#include "engine/base/ClassInfo.h"
#include "features/events/SpecialEventsHelper.h"
#include "localisation/L10N.h"
#include "model/world/LibModel.h"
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
    // A newly requested bubble does not carry the text set earlier. Were the old pair kept, an
    // unchanged state would leave the new bubble unfilled.
    if (!_hintBubble) ResetCachedEventState();
    if (!RequestAndSetupHintBubble()) return;
    const std::pair shown(SpecialEventsHelper::GetCurrentSpecialEventState(), HasGift());
    auto* hint = _hintBubble->GetComponent<HintBubble>();
    if (std::exchange(_shown, shown) == shown || !hint) return;
    hint->UpdateHint(shown.second ? L10N::GetLocalizedL10NInfo("tree_has_gift")
                                  : SpecialEventsHelper::GetSpecialEventTillCounter(),
                     "", /*force=*/true);
}

// The gifts of its levels are claimed one after the other, and the last one is named by its level's code.
bool ChristmasTree::HasGift() const {
    // With a Code() of 503, a stored reward of 502 means that a gift waits, while 503 means that
    // none is left.
    return LibModel->Get(WorldSections::Map, IntKey(ObjectId()), "reward") < Code();
}

Vector3 ChristmasTree::GetTutorialPosition() const {
    return GameObject() ? GameObject()->GetTransform().Position() : BuilderMapObject::GetTutorialPosition();
}

Vector3 ChristmasTree::GetUpgradeBubblePosition() const {
    if (!GameObject()) return {};
    const Vector3 place = GameObject()->GetTransform().Position();
    // The half cell is taken off because positions sit on cells: a width of 3 at x 10 gives 10 +
    // 1.5 - 0.5 = 11, the middle one of cells 10 to 12.
    return {place.x + Width() * 0.5f - 0.5f, UPGRADE_BUBBLE_HEIGHT, place.z + Height() * 0.5f - 0.5f};
}

} // namespace orvanta
