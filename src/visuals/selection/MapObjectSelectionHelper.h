#pragma once

#include "engine/base/Maths.h"
#include "engine/base/Ref.h"

namespace orvanta {

class SceneObject;
class SelectionPlateViewController;
class SelectionWidthHeight;

class SelectionData : public RefCounted { // the grid plate under the selected object
public:
    explicit SelectionData(SceneObject& selectionObj);
    bool Visible() const;
    void SetVisible(bool visible);
    void MoveImmediate(const Vector3& destination);
    void UpdateSelection(float width, float height, int32_t objectCode, int32_t classID, bool useScaleMultiplyer);
    void SetupColorForSelectionGridPrefab(bool isRed);
    bool ViewControllerExist() const { return bool(_viewController); }
    void Clear(); // The plate goes back to the pool.

    Vector2 Dimension; // in cells
    int32_t SelectedObjCode = 0, SelectedObjClassID = 0;
    bool UseScaleMul = false; // The size is the footprint's, not one that the model has asked for.

private:
    Handle<SceneObject> _selectionObj;
    Handle<SelectionPlateViewController> _viewController;
};

class MapObjectSelectionHelper { // It owns the game's one plate, and moves it from object to object.
public:
    static MapObjectSelectionHelper& Instance();
    // None when the pool has no plate.
    Ref<SelectionData> CreateSelection(Vector3 position, const SelectionWidthHeight* selectionWidthHeight,
                                       int32_t width, int32_t height, int32_t objectCode, int32_t classID);
    static void SetupColorForSelectionGridPrefab(const Ref<SelectionData>& selection, bool red);
    void FreeSelection(const Ref<SelectionData>& selection);
    void Clear();
    const Ref<SelectionData>& Selection() const { return _selectionData; }

private:
    Ref<SelectionData> _selectionData;
};

} // namespace orvanta
