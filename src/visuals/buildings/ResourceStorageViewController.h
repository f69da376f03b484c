#pragma once

#include "engine/scene/DataAsset.h"
#include "visuals/controllers/BuildingViewController.h"
#include "visuals/controllers/ViewInterfaces.h"

namespace orvanta {

class ResourceStorageViewController : public BuildingViewController, public IFillableResourceBuildingVC {
public:
    ~ResourceStorageViewController() override;

    BOOST_DESCRIBE_CLASS(ResourceStorageViewController, (BuildingViewController), (), (), ())
};

class MineCollectorViewControllerProperties : public DataAsset {
public:
    ~MineCollectorViewControllerProperties() override;

    // They are the plate's heights when empty, and when full.
    Vector2 FillPlateOffsetRange{0, 1};

    BOOST_DESCRIBE_CLASS(MineCollectorViewControllerProperties, (DataAsset), (FillPlateOffsetRange), (), ())
};

// Shows goods that rise as it fills.
class SolidResourceStorageViewController : public ResourceStorageViewController {
public:
    ~SolidResourceStorageViewController() override;
    void SetFillValue(float value) override;
    void OnReleaseImpl() override;

    Handle<Transform> FillPlateTr;
    Handle<MineCollectorViewControllerProperties> Props;

    BOOST_DESCRIBE_CLASS(SolidResourceStorageViewController, (ResourceStorageViewController), (FillPlateTr, Props), (),
                         ())
};

} // namespace orvanta
