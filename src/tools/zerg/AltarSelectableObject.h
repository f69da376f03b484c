/*
 * Lets the altar, which is selected through a wrapper, offer a name and buttons like other
 * selectable objects.
 */
#pragma once

#include "features/zerg/MapObjectWrapper.h"
#include "tools/selection/ObjectSelectionTool.h"

namespace orvanta {

class AltarSelectableObject : public ISelectableObject { // the altar of the zerg base
public:
    explicit AltarSelectableObject(Ref<MapObjectWrapper> mapObjectWrapper)
        : _mapObjectWrapper(std::move(mapObjectWrapper)) {}
    ~AltarSelectableObject() override;

    std::string GetName() const override;
    std::string GetClassId() const override { return "zikkurat"; }
    // Each name listed here needs a matching branch in Action, or its button would do nothing.
    std::vector<std::string> GetAvailableActions() const override { return {"info", "zikkurat"}; }
    void Action(std::string_view actionName, ToolBase& tool) override;

private:
    const Ref<MapObjectWrapper> _mapObjectWrapper;
};

} // namespace orvanta
