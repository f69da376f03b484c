#pragma once

#include "core/values/Int2.h"
#include "features/layouts/SaveData.h"
#include "tools/chain/ToolBase.h"
#include "ui/layouts/UIFormBaseEditor.h"

namespace orvanta {

// The root tool of the layout editor, which works on the base's real objects. Those that are taken off wait in a
// list. It is left by loading the base anew.
class BaseEditorTool : public ToolBase {
public:
    BaseEditorTool(MapView* view, bool squadMap, Ref<SaveData> layoutData);
    ~BaseEditorTool() override;
    static Ref<BaseEditorTool> GetTool(MapView* view, const Value& data); // from what Save gave; may be none
    static void LoadBaseAnew(std::string_view waitingText);

    Value Save() override;
    Task<> SetupTool(CancellationToken cancellationToken) override;
    void RemoveChildTool(bool stopAllJobs) override;
    void OnChildRemoved() override;
    void BackHandler() override;
    CameraMode GetToolCameraMode() const override;

    // The selection tools call these.
    bool IsSquadMap() const { return _squadMap; }
    bool IsChanged() const; // also by what still hovers where the player has moved it
    void PositionObject(MapObject& obj, Int2 position, bool pickNext, bool moveModelXZImmediate);
    void PickNextObj(int32_t startIndex);
    void MarkDeleted(MapObject& obj, bool alone); // not alone: the caller brings the map up to date
    void PlayRemoveSound();
    void ResetObjectsStates();
    void RefreshDeletedAndScroll(MapObject* obj);
    void RefreshSelectObjectHint(bool show);
    void ApplyAllowedAction(const Ref<ActionBase>& action, std::string_view objectId);

private:
    void Listen(bool listen) override;
    void SetupFormBaseEditor(UIFormBaseEditor& form);
    void RefreshForm();
    Task<> RefreshFormSoon();
    std::vector<Ref<MapObject>> EditableObjects() const;
    bool AnyPlaced() const;

    Task<> Prepare();
    Task<> LoadingStateRoutine();
    Task<> KeepFrameShort();
    Task<bool> SquadMapProcessRoutine(Ref<Dictionary> warMap);
    void DestroyMapObject(MapObject& obj);
    void ApplyEntry(MapObject& obj, const Dictionary& entry);

    void AddObjectToList(MapObject& obj);
    int32_t RemoveObjectFromList(MapObject& obj); // the index that its kind had, or -1
    void ItemClickedHandler(const UIEventArgs& args);
    void Pick(Ref<EditObjectData> kind);
    void PutDownHeld();
    void OnRaycastHit(const Vector3& hit);
    void AddSelectedTool(MapObject& obj);
    bool BeginRemoving();
    void EnterEraseMode();
    void ShowDialogRemoveAll();
    void RemoveAllObjects();
    void RefreshAfterWorkingWithGroupOfObjects();

    void Ask(std::string_view title, std::string_view message, void (BaseEditorTool::*yes)());
    void ShowDialogExitWithoutSaving();
    void SaveAndReturn();
    Task<> SaveAndReturnHandler();
    bool SendChanges();
    void ReturnHome();

    const Ref<SaveData> _layoutState;
    const bool _squadMap, _layoutStateIsActive;
    bool _initialized = false, _eraseModeSwitchOn = false, _showsHint = false, _refreshIsDue = false;
    bool _isChanged = false; // since the preparation
    bool _picksNext = true;  // as soon as something has got its place
    std::vector<Ref<EditObjectData>> _objects;
    Int2 _currentPos, _lastPosition; // where the last two walls were put
    std::map<std::string, std::map<std::string, int32_t>> _allowedPropertiesPreviousValues;
    double _sliceBegan = 0;
};

} // namespace orvanta
