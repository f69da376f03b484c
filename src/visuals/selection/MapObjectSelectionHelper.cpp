/*
 * Keeps one pooled grid plate and shows it under whichever object is selected. CreateSelection
 * takes the plate from the pool the first time and afterwards moves and resizes the same one, so
 * earlier holders of the reference see the new selection. SelectionData wraps the plate and passes
 * size and colour on to its view controller. Clear gives the plate back, and the next selection
 * asks the pool again.
 */
#include "visuals/selection/MapObjectSelectionHelper.h"

#include "config/GlobalConstants.h"
#include "render/pools/ObjectPrefabType.h"
#include "render/pools/ObjectsPool.h"
#include "visuals/controllers/ModelParts.h"
#include "visuals/selection/SelectionPlateViewController.h"

namespace orvanta {

static constexpr const char *PlateCode = GlobalConstants::SelectedObjectPlanePrefabCode, *PlateVersion = "1";

// The view controller is looked up once and may be absent; sizing and tinting then leave the
// plate's look alone.
SelectionData::SelectionData(SceneObject& selectionObj)
    : _selectionObj(&selectionObj)
    , _viewController(selectionObj.GetComponent<SelectionPlateViewController>()) {}

bool SelectionData::Visible() const {
    return _selectionObj && _selectionObj->ActiveSelf();
}

void SelectionData::SetVisible(bool visible) {
    if (_selectionObj) _selectionObj->SetActive(visible);
}

void SelectionData::MoveImmediate(const Vector3& destination) {
    if (_selectionObj) _selectionObj->GetTransform().SetPosition(destination);
}

void SelectionData::UpdateSelection(float width, float height, int32_t objectCode, int32_t classID,
                                    bool useScaleMultiplyer) {
    // The fields must be set before the call below, because the view controller reads the size
    // from this object.
    Dimension = {width, height};
    SelectedObjCode = objectCode;
    SelectedObjClassID = classID;
    UseScaleMul = useScaleMultiplyer;
    if (_viewController) _viewController->SetupGridSelectionScale(*this);
}

void SelectionData::SetupColorForSelectionGridPrefab(bool isRed) {
    if (_viewController) _viewController->SetupColorForSelectionGridPrefab(isRed, /*in_opacity=*/1);
}

void SelectionData::Clear() {
    _viewController = nullptr;
    // The handle is emptied before the plate is handed over, so a second Clear returns nothing
    // twice.
    if (SceneObject* plate = std::exchange(_selectionObj, nullptr).Get())
        ObjectsPool::instance().disable_obj(plate, PlateCode, PlateVersion, ObjectPrefabType::Bubble);
}

MapObjectSelectionHelper& MapObjectSelectionHelper::Instance() {
    static MapObjectSelectionHelper instance;
    return instance;
}

Ref<SelectionData> MapObjectSelectionHelper::CreateSelection(Vector3 position, const SelectionWidthHeight* own,
                                                             int32_t width, int32_t height, int32_t objectCode,
                                                             int32_t classID) {
    // A model's own selection brings an offset and a size. Without one, the position stays as
    // given and the width and height in cells are used, with UseScaleMul set.
    if (own) position = position + own->Offset;
    if (!_selectionData) {
        SceneObject* plate = ObjectsPool::instance().request_obj_instance(PlateCode, PlateVersion, position, {},
                                                                          ObjectPrefabType::Bubble);
        // Nothing has been stored yet, so the next call tries the pool again.
        if (!plate) return nullptr;
        _selectionData = New<SelectionData>(*plate);
    }
    _selectionData->SetVisible(true);
    _selectionData->MoveImmediate(position);
    _selectionData->UpdateSelection(own ? own->Width : float(width), own ? own->Height : float(height), objectCode,
                                    classID, /*useScaleMultiplyer=*/!own);
    return _selectionData;
}

void MapObjectSelectionHelper::SetupColorForSelectionGridPrefab(const Ref<SelectionData>& selection, bool red) {
    if (selection) selection->SetupColorForSelectionGridPrefab(red);
}

void MapObjectSelectionHelper::FreeSelection(const Ref<SelectionData>& selection) {
    // The argument only tells whether there is something to free; what is released is the helper's
    // own plate.
    if (selection) Clear();
}

void MapObjectSelectionHelper::Clear() {
    // Others may still hold the SelectionData. Its handles are null after this, so its setters do
    // nothing and Visible is false.
    if (const Ref<SelectionData> plate = std::exchange(_selectionData, nullptr)) plate->Clear();
}

} // namespace orvanta
