#pragma once

#include "views/base/VisitMapView.h"

namespace orvanta {

// The player's base on a land that he may want to buy. It is shown without the asteroids around it.
class PreviewLandVisitMapView : public VisitMapView {
public:
    bool SkipMapObjectCreate(const Dictionary& objData, int32_t objId) override;

private:
    BOOST_DESCRIBE_CLASS(PreviewLandVisitMapView, (VisitMapView), (), (), ())
};

} // namespace orvanta
