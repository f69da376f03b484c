/*
 * Fits the grid plate to a selection and tints it, through a property block and not the shared
 * material. Size and tint go into the same block, so setting one keeps the other.
 */
#include "visuals/selection/SelectionPlateViewController.h"

#include "config/GlobalConstants.h"
#include "core/scene/ShaderPropertyIDHolder.h"
#include "engine/draw/Material.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/Fields.h"
#include "visuals/selection/MapObjectSelectionHelper.h"

namespace orvanta {

static const Registered<SelectionPlateViewController> registered;

void SelectionPlateViewController::SetupGridSelectionScale(const SelectionData& in_selectionData) {
    const Vector2 size = in_selectionData.Dimension;
    GridTransform->SetLocalScale({size.x, 0.01f, size.y});
    // A footprint of 3 by 2 repeats the texture 3 by 2 times, which keeps each tile one cell
    // large.
    _newMatPropBlock.SetVector(ShaderPropertyIDHolder::MainTextureUV(), {size.x, size.y, 0, 0});
    Renderer->SetPropertyBlock(&_newMatPropBlock);
}

void SelectionPlateViewController::SetupColorForSelectionGridPrefab(bool in_red, float in_opacity) {
    // The material's alpha is read once and scaled afterwards: 0.8 at opacity 0.5 gives 0.4.
    if (!m_startAlpha) m_startAlpha = Renderer->SharedMaterial()->GetColor(ShaderPropertyIDHolder::TintColor()).a;
    Color tint = in_red ? Color{1, 0, 0, 1} : GlobalConstants::COLOR_FOR_SELECTION_GRID;
    tint.a = *m_startAlpha * in_opacity;
    _newMatPropBlock.SetColor(ShaderPropertyIDHolder::TintColor(), tint);
    Renderer->SetPropertyBlock(&_newMatPropBlock);
}

} // namespace orvanta
