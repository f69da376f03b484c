/*
 * Sizes bubbles by their distance from the camera and keeps them in drawing order. Each update
 * measures and scales all listed bubbles, sorts them from the farthest to the nearest and, if the
 * order changed, writes it to their sibling indices. Without a usable camera the bubbles stay as
 * they are.
 */
#include "visuals/bubbles/BubbleRotator.h"

#include "core/services/StaticDependenciesHolder.h"
#include "engine/scene/Transform.h"
#include "visuals/bubbles/BubblesRotation.h"
#include "visuals/camera/CameraViewControl.h"
#include "visuals/camera/GameCamera.h"

namespace orvanta {

void BubbleRotator::AddBubble(BubblesRotation& bubble) {
    // A bubble listed twice would get two sort indices in turn and so count as reordered on every
    // update.
    if (std::find(_bubbles.begin(), _bubbles.end(), &bubble) == _bubbles.end()) _bubbles.emplace_back(&bubble);
}

void BubbleRotator::RemoveBubble(BubblesRotation& bubble) {
    std::erase(_bubbles, &bubble);
}

static std::optional<Vector3> Eye() {
    const GameCamera* rig = StaticDependenciesHolder::GameCamera.Get();
    if (!rig || rig->IsQuitting() || !rig->ViewControl()) return {};
    return rig->ViewControl()->LastMainCameraPosition();
}

static void ScaleFrom(const Vector3& eye, BubblesRotation& bubble) {
    bubble.SetDistanceToCamera(Length(bubble.GetTransform().LocalPosition() - eye));
    BubbleRotator::UpdateScale(bubble);
}

void BubbleRotator::ScaleNew(BubblesRotation& bubble) {
    if (const std::optional<Vector3> eye = Eye()) ScaleFrom(*eye, bubble);
}

void BubbleRotator::UpdateBubbleTransform() {
    const std::optional<Vector3> eye = Eye();
    if (!eye) return;
    // Bubbles that were destroyed must go first, as the loops and the comparison below use each
    // handle untested.
    std::erase_if(_bubbles, [](const auto& bubble) { return !bubble; });
    for (const Handle<BubblesRotation>& bubble : _bubbles) ScaleFrom(*eye, *bubble);
    const auto farther = [](const auto& a, const auto& b) { return a->CompareTo(b.Get()) < 0; };
    // The stable sort keeps bubbles at equal distance in their order, so they do not swap places
    // from one update to the next.
    if (!std::is_sorted(_bubbles.begin(), _bubbles.end(), farther))
        std::stable_sort(_bubbles.begin(), _bubbles.end(), farther);
    // Each index is stored even after a change was found. A newly enabled bubble holds -1, which
    // differs from any place and so forces the reordering.
    bool isReordered = false;
    for (int32_t i = 0; i < int32_t(_bubbles.size()); ++i)
        isReordered |= std::exchange(_bubbles[i]->LastSortIndex, i) != i;
    // One that moves shifts others, so each is put in its place again, from the farthest on.
    for (int32_t i = 0; isReordered && i < int32_t(_bubbles.size()); ++i)
        _bubbles[i]->GetTransform().SetSiblingIndex(i);
}

void BubbleRotator::UpdateScale(BubblesRotation& bubble) {
    constexpr float nearest = 12, farthest = 40;
    if (!bubble.AutoScaling) return;
    // MinScale belongs to distance 12 and MaxScale to 40. At 26 the share is 14 / 28 = 0.5, which
    // gives 0.024 with the default scales.
    const float size =
        Maths::Lerp(bubble.MinScale, bubble.MaxScale, (bubble.DistanceToCamera() - nearest) / (farthest - nearest));
    const Vector3 scale{size, size, 0.02f};
    if (bubble.GetTransform().LocalScale() != scale) bubble.GetTransform().SetLocalScale(scale);
}

} // namespace orvanta
