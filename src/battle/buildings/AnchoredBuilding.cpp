/*
 * Puts the upgrade bubble at the model's marker, or where UnmarkedUpgradeBubblePosition says if
 * there is no marker.
 */
#include "battle/buildings/AnchoredBuilding.h"

#include "engine/scene/Transform.h"
#include "ui/controls/UIResourceSprite.h"

namespace orvanta {

AnchoredBuilding::~AnchoredBuilding() = default;

Vector3 AnchoredBuilding::GetUpgradeBubblePosition() const {
    const auto* marker = UpgradeBubblePosition();
    return marker ? marker->GetTransform().Position() : UnmarkedUpgradeBubblePosition();
}

} // namespace orvanta
