/*
 * Registers the storage views and moves the plate of a solid storage up and down with its fill
 * value.
 */
#include "visuals/buildings/ResourceStorageViewController.h"

#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"

namespace orvanta {

static const Registered<ResourceStorageViewController> registeredResourceStorageViewController;
static const Registered<MineCollectorViewControllerProperties> registeredMineCollectorViewControllerProperties;
static const Registered<SolidResourceStorageViewController> registeredSolidResourceStorageViewController;

ResourceStorageViewController::~ResourceStorageViewController() = default;
MineCollectorViewControllerProperties::~MineCollectorViewControllerProperties() = default;
SolidResourceStorageViewController::~SolidResourceStorageViewController() = default;

void SolidResourceStorageViewController::SetFillValue(float value) {
    // Needs both the plate and its range; without either the call does nothing.
    if (!FillPlateTr || !Props) return;
    // Only the height changes, so x and z are read first and written back.
    Vector3 place = FillPlateTr->LocalPosition();
    // With the default range of 0 to 1, a value of 0.25 puts the plate at a height of 0.25.
    place.y = Maths::Lerp(Props->FillPlateOffsetRange.x, Props->FillPlateOffsetRange.y, value);
    FillPlateTr->SetLocalPosition(place);
}

void SolidResourceStorageViewController::OnReleaseImpl() {
    ResourceStorageViewController::OnReleaseImpl();
    SetFillValue(1); // Forms show it full.
}

} // namespace orvanta
