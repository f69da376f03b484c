/*
 * Declares the views of storage buildings. The base joins a building view with the fill interface,
 * and the solid storage turns the fill value into the height of a plate, within a range that comes
 * from a data asset.
 */
#pragma once

#include "engine/scene/DataAsset.h"
#include "visuals/controllers/BuildingViewController.h"
#include "visuals/controllers/ViewInterfaces.h"

namespace orvanta {

// Adds no fill display of its own; subclasses override SetFillValue.
class ResourceStorageViewController : public BuildingViewController, public IFillableResourceBuildingVC {
public:
    ~ResourceStorageViewController() override;

    BOOST_DESCRIBE_CLASS(ResourceStorageViewController, (BuildingViewController), (), (), ())
};

class MineCollectorViewControllerProperties : public DataAsset {
public:
    ~MineCollectorViewControllerProperties() override;

    Vector2 FillPlateOffsetRange{0, 1}; // the plate's height when empty, and when full

    BOOST_DESCRIBE_CLASS(MineCollectorViewControllerProperties, (DataAsset), (FillPlateOffsetRange), (), ())
};

class SolidResourceStorageViewController : public ResourceStorageViewController { // its goods rise as it fills
public:
    ~SolidResourceStorageViewController() override;
    void SetFillValue(float value) override;
    void OnReleaseImpl() override;

    // Its local position is moved, so the range in Props is measured from the plate's parent.
    Handle<Transform> FillPlateTr;
    Handle<MineCollectorViewControllerProperties> Props;

    BOOST_DESCRIBE_CLASS(SolidResourceStorageViewController, (ResourceStorageViewController), (FillPlateTr, Props), (),
                         ())
};

} // namespace orvanta
