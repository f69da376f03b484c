/*
 * Takes one laboratory through a visit: first the form for making, finishing and reclaiming
 * statues, then the placing of a finished one on the map. Both phases share _techLab; the second
 * is on only while _preview is set, and the touch handlers find the statue through Preview().
 */
#pragma once

#include "core/values/Int2.h"
#include "engine/base/Maths.h"
#include "sync/commands/DefenceActions.h"
#include "sync/queue/ActionBase.h"
#include "tools/chain/PreviewDrag.h"
#include "tools/chain/ToolBase.h"
#include "visuals/selection/MapObjectSelectionHelper.h"

namespace orvanta {

class MapObject;
class MapView;
class StatueItemData;
class TechLabBuilderMapObject;
class UIEventArgs;
class UIFormTechLab;

class TechLabTool : public ToolBase { // sculpts a statue, and lets the player place it on the base
public:
    static Ref<TechLabTool> Create(MapView* view, TechLabBuilderMapObject& techLab);
    TechLabTool(MapView* view, Ref<TechLabBuilderMapObject> techLab);
    ~TechLabTool() override;

    void Destroy(bool stopAllJobs) override;

protected:
    void AddAllForms() override;

private:
    void Listen(bool listen) override;
    void Close() { Destroy(/*stopAllJobs=*/false); }
    void SetupFormTechLab(UIFormTechLab& form);
    void InitForm();
    void ShowFinishedStatue(UIFormTechLab& form);
    void ShowChoice(UIFormTechLab& form);
    void TimerHandler();
    void StateChangedHandler();
    void StatueItemClickedHandler(StatueItemData* statue);
    void ContentChangedHandler();
    void CreateStatueHandler(StatueItemData* statue);
    void FinishStatueHandler();
    void ReclaimHandler();
    void Send(const Ref<ActionBase>& action);
    bool CapReached() const;
    Ref<DeployAction> DeployAt(Int2 cell) const;
    // Returns the error text, which is empty when the deploy could run.
    std::string DryDeploy() const;
    void DeployStatueHandler();

    Task<> BeginPreviewStatue();
    MapObject* Preview() const; // none unless a statue is being placed and has its model
    bool IsFree(Int2 cell) const;
    void UpdateObjectPlaneSelection(const Vector3& position, Int2 cell);
    bool MovePreview(Int2 cell); // false: outside the map
    void OnTouchDownHandler(const Vector3& hit);
    void OnDragHandler(const Vector3& hit);
    void OnRaycastHit(const Vector3& hit);
    void OnSelectedObjectButtonClicked(const UIEventArgs& args);
    void Accept();
    void EndPreviewObject();

    Ref<TechLabBuilderMapObject> _techLab;
    // The plane under the preview; null outside placing, and given back in EndPreviewObject.
    Ref<SelectionData> _objectSelectionPlane;
    // Told of each touch on the preview; taps later ask it whether a drag has moved, and by what
    // offset.
    PreviewDrag _drag;
    // Set at the end of BeginPreviewStatue together with CameraCallbacksHere, and cleared with it
    // in EndPreviewObject.
    bool _preview = false;
};

} // namespace orvanta
