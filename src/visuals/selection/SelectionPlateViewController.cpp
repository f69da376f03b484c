//INC MapObjectSelectionHelper GlobalConstants Fields Renderer Material

namespace orvanta {

static const Registered<SelectionPlateViewController> registered;

void SelectionPlateViewController::SetupGridSelectionScale(const SelectionData& in_selectionData) {
    const Vector2 size = in_selectionData.Dimension;
    GridTransform->SetLocalScale({size.x, 0.01f, size.y});
    Renderer->Values().SetVector("_MainTex_ST", {size.x, size.y, 0, 0});
}

void SelectionPlateViewController::SetupColorForSelectionGridPrefab(bool in_red, float in_opacity) {
    if (!m_startAlpha) m_startAlpha = Renderer->SharedMaterial()->GetColor("_TintColor").a;
    Color tint = in_red ? Color{1, 0, 0, 1} : GlobalConstants::COLOR_FOR_SELECTION_GRID;
    tint.a = *m_startAlpha * in_opacity;
    Renderer->Values().SetColor("_TintColor", tint);
}

} // namespace orvanta
