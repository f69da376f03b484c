#pragma once

#include "battle/objects/MapObject.h"
#include "views/base/BuilderMapView.h"

namespace orvanta {

// Another player's base. It shows the model's current world as it is, and follows none of its changes. Whoever makes
// the view gives it its tool.
class VisitMapView : public BuilderMapView {
public:
    ~VisitMapView() override;

    Task<> Init() override;
    Task<PrepareFirstToolResult> PrepareFirstTool(Token cancellation) override;
    Task<> CreateObjectsCleanHelper(Token cancellation) override;
    Ref<ToolBase> CreateAsteroidsTool() override;
    Ref<ToolBase> CreateRuzozAsteroidsTool() override;
    MapObject* OwnSquad() const { return _ownSquad.get(); } // the visitor's squad building, which is not on this map

private:
    void FindOwnSquad();

    Ref<MapObject> _ownSquad;

    BOOST_DESCRIBE_CLASS(VisitMapView, (BuilderMapView), (), (), ())
};

} // namespace orvanta
