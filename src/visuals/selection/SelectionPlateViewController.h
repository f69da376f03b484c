#pragma once

#include "engine/draw/Material.h"
#include "engine/scene/Component.h"

namespace orvanta {

class Renderer;
class SelectionData;

// It stretches the grid plate over a footprint, a tile for each cell, and tints it without touching its material.
class SelectionPlateViewController : public Component {
public:
    void SetupGridSelectionScale(const SelectionData& in_selectionData);
    void SetupColorForSelectionGridPrefab(bool in_red, float in_opacity);

    Handle<Transform> GridTransform;
    Handle<orvanta::Renderer> Renderer;

private:
    std::optional<float> m_startAlpha;
    PropertyBlock _newMatPropBlock;
    BOOST_DESCRIBE_CLASS(SelectionPlateViewController, (Component), (GridTransform, Renderer), (), ())
};

} // namespace orvanta
