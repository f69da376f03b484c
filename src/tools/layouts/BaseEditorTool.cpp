/*
 * Lets the player rearrange a home or squad war base and save it as a layout. SetupTool starts
 * Prepare, which turns the map in the view into the layout and then sets _initialized; until then
 * input is ignored. From there an editable object either stands on the map or is marked deleted
 * and waits in _objects, and PositionObject and MarkDeleted move it between the two. SaveAndReturn
 * stores the layout and, for an active one, first sends the moves. Leaving goes through
 * ReturnHome, which loads the world anew because the local model has been altered.
 */
#include "tools/layouts/BaseEditorTool.h"

#include "app/managers/BlurScreenManager.h"
#include "app/managers/MessagesManager.h"
#include "app/root/App.h"
#include "app/root/AppViews.h"
#include "app/signals/SyncSignals.h"
#include "battle/ai/BuildingStates.h"
#include "battle/buildings/HeroplaceBuilderMapObject.h"
#include "battle/defences/WallMapObject.h"
#include "battle/objects/MapObject.h"
#include "battle/objects/MapObjectType.h"
#include "battle/objects/ObjectStates.h"
#include "battle/results/WorldModules.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Feature.h"
#include "config/Names.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormManageBaseConstants.h"
#include "config/texts/LoadingTextStrings.h"
#include "core/collections/DictionaryUtils.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/values/Int2.h"
#include "engine/base/Ref.h"
#include "engine/base/tasks/Time.h"
#include "engine/draw/Texture.h"
#include "features/layouts/BaseEditorHelper.h"
#include "features/layouts/SaveData.h"
#include "localisation/L10N.h"
#include "model/world/ChangeValue.h"
#include "model/world/LibModel.h"
#include "render/managers/walls/WallRenderMgr.h"
#include "sync/queue/ActionBase.h"
#include "sync/records/SyncData.h"
#include "tools/chain/Placing.h"
#include "tools/chain/ToolBase.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Wiring.h"
#include "tools/dialogs/MessageBoxTool.h"
#include "tools/selection/SelectObjectTool.h"
#include "tools/selection/SelectRowOfWallsTool.h"
#include "ui/dialogs/UIFormMessageBox.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/forms/UIFormManager.h"
#include "ui/forms/UIFormProxy.h"
#include "ui/layouts/LayoutState.h"
#include "ui/layouts/UIFormBaseEditor.h"
#include "ui/selection/UIFormSelectedObject.h"
#include "views/base/BuilderMapView.h"
#include "views/map/MapView.h"
#include "visuals/camera/CameraDragControl.h"
#include "visuals/camera/CameraMode.h"
#include "visuals/camera/CameraModeChangeHelper.h"
#include "visuals/camera/CameraRaycastControl.h"
#include "visuals/camera/GameCamera.h"

namespace orvanta {

using Tool = BaseEditorTool;
using Helper = BaseEditorHelper;
using Read = DictionaryUtils;
using Dialogs = GlobalConstants::DialogStrings;

// The layout must not be null, since its state is read here; GetTool checks this. A wish for the
// squad map counts only while the war is active or being prepared and the player can edit the war
// base. Otherwise the tool quietly works on the home base.
BaseEditorTool::BaseEditorTool(MapView* view, bool squadMap, Ref<SaveData> layoutData)
    : ToolBase(view)
    , _layoutState(std::move(layoutData))
    , _squadMap(squadMap && SyncData::WarStateIsActiveOrPreparing(Holder::LibModel->GetWarState()) &&
                Holder::LibModel->CanEditWarBase())
    , _layoutStateIsActive(_layoutState->State == LayoutState::Active) {
    _supportOwnBackHandler = true;
    if (auto* base = dynamic_cast<BuilderMapView*>(view)) base->Mode = BuilderMode::base_edit;
}

BaseEditorTool::~BaseEditorTool() = default;

// Writes the two keys that GetTool reads. The constructor tests squad_map again, so a stored true
// can come back as false once the war state has moved on.
Value BaseEditorTool::Save() {
    return Dictionary{{"squad_map", _squadMap}, {"layout_data", Value(_layoutState)}}.Copy();
}

Ref<Tool> BaseEditorTool::GetTool(MapView* view, const Value& data) {
    const Ref<SaveData> layout(Read::GetValueOrDefault(data.AsDictionary(), "layout_data").AsObject<SaveData>());
    return layout ? FactorySlot<Tool>().Create(view, Read::GetBoolOrDefault(data.AsDictionary(), "squad_map", false),
                                               layout)
                  : nullptr;
}

CameraMode BaseEditorTool::GetToolCameraMode() const {
    return CameraMode::Normal;
}

void BaseEditorTool::Listen(bool listen) {
    const Wiring wire(this, listen);
    wire(Holder::GameCamera->RaycastControl()->OnRaycastHitCallback, &Tool::OnRaycastHit);
    // Disconnecting does not ask for the feature, so a callback is released even if the feature
    // was switched off while the tool was open.
    if (!listen || Feature::MapObjectHighlightUnderMouse())
        wire(Holder::GameCamera->DragControl()->OnMouseMoveRayCallback, &Tool::ControlHighlightOnMouseMove);
}

Task<> BaseEditorTool::SetupTool(CancellationToken cancellationToken) {
    co_await ToolBase::SetupTool(cancellationToken);
    co_await SwitchCameraToBaseMode(cancellationToken);
    if (IsDestroying()) co_return;
    Holder::AppViews->DisablePreloaderAndBlur();
    // Not awaited: the set-up of the tool ends here while the preparation goes on over many
    // frames. _initialized tells when it is done.
    Prepare().Forget();
}

void BaseEditorTool::RemoveChildTool(bool stopAllJobs) {
    const auto selection = As<SelectObjectTool>(ChildTool());
    // Read before the removal and held by a Ref, because afterwards the selection tool can no
    // longer be asked for its object.
    const Ref<MapObject> held(selection ? selection->SelectedObject() : nullptr);
    ToolBase::RemoveChildTool(stopAllJobs);
    if (held && !IsDestroying()) RefreshDeletedAndScroll(held.get());
}

void BaseEditorTool::OnChildRemoved() {
    ToolBase::OnChildRemoved();
    ResetObjectsStates();
    RefreshSelectObjectHint(true);
}

// Counts moves that are not accepted yet as well: a single object that followed the finger, or a
// row of walls that has moved.
bool BaseEditorTool::IsChanged() const {
    const auto held = As<SelectObjectTool>(ChildTool());
    const auto row = As<SelectRowOfWallsTool>(ChildTool());
    return _isChanged || (held && held->FollowedFinger()) || (row && row->HasMoved());
}

// The back key leaves a held object where it was, so nobody expects it to save.
void BaseEditorTool::BackHandler() {
    if (!_initialized || ChildTool()) return;
    if (_isChanged)
        ShowDialogExitWithoutSaving();
    else
        ReturnHome();
}

// ---- The panel

void BaseEditorTool::SetupFormBaseEditor(UIFormBaseEditor& form) {
    Subscribe(form.SaveAndReturnEvent, &Tool::SaveAndReturn);
    Subscribe(form.ReturnWithoutSavingEvent, &Tool::ShowDialogExitWithoutSaving);
    Subscribe(form.RemoveAllObjectsEvent, &Tool::ShowDialogRemoveAll);
    Subscribe(form.EnterEraseModeEvent, &Tool::EnterEraseMode);
    Subscribe(form.ItemClickedEvent, &Tool::ItemClickedHandler);
}

// All changes of one frame are shown together.
void BaseEditorTool::RefreshForm() {
    // The first call of a frame sets the flag and starts the task; later calls find it set and
    // return. Before the preparation is done, calls are dropped.
    if (_initialized && !std::exchange(_refreshIsDue, true)) RefreshFormSoon().Forget();
}

Task<> BaseEditorTool::RefreshFormSoon() {
    co_await SkipFrame();
    // The state is read when the form is set up, not when the refresh was asked for, so later
    // changes of the same frame are included.
    const auto show = [this](UIFormBaseEditor& form) {
        _refreshIsDue = false;
        // Erase mode ends by itself once nothing is left to erase.
        _eraseModeSwitchOn &= AnyPlaced();
        form.Refresh({.SquadMap = _squadMap,
                      .IsActiveLayout = _layoutStateIsActive,
                      .AnyPlaced = AnyPlaced(),
                      .EraseMode = _eraseModeSwitchOn,
                      .SelectObjectHint = _showsHint && !ChildTool()},
                     _objects);
    };
    SetupUIForm<UIFormBaseEditor>(show);
}

void BaseEditorTool::RefreshSelectObjectHint(bool show) {
    _showsHint = show;
    RefreshForm();
}

void BaseEditorTool::ResetObjectsStates() {
    for (const Ref<EditObjectData>& kind : _objects) kind->State = EditWidgetState::Normal;
}

void BaseEditorTool::RefreshDeletedAndScroll(MapObject* obj) {
    // These calls write back what the object already holds, so they matter only for what the
    // setters do besides. A deleted object keeps its position untouched, and null refreshes just
    // the form.
    if (obj && !obj->Deleted()) obj->SetPosition(obj->Position());
    if (obj) obj->SetDeleted(obj->Deleted());
    RefreshForm();
}

// Returns a list of its own with Refs, so callers can wait for frames or change objects while they
// walk it. What has a wall as its parent is left out.
std::vector<Ref<MapObject>> BaseEditorTool::EditableObjects() const {
    std::vector<Ref<MapObject>> objects;
    for (const auto& [id, obj] : View()->MapObjectsGeneral)
        if (obj->PositionCanBeEdited() && !dynamic_cast<WallMapObject*>(obj->Parent.Get())) objects.push_back(obj);
    return objects;
}

bool BaseEditorTool::AnyPlaced() const {
    // Without editable objects all_of is true, so the answer is false.
    return !std::ranges::all_of(EditableObjects(), [](auto& obj) { return obj->Deleted(); });
}

// ---- Turning the map into the layout

static void SetPropValueInModel(std::string_view id, std::string_view name, int32_t value) {
    Holder::LibModel->Set(WorldSections::Map, id, name, value);
    Holder::LibModel->Commit(/*clear=*/true, /*saveChangesToApply=*/false);
}

static void UpdateObjectAttackTypeAndRotation(MapObject& obj) {
    obj.OnSwitchAttackType();
    if (obj.State() == ObjectStates::Normal) obj.UpdateRotation();
}

// Breaks long work into slices. If a slice began at 10.00, a call at 10.12 goes on at once, while
// one at 10.16 is over 0.15 and waits for a frame. The new slice counts from after the wait. The
// tool may be destroyed meanwhile, so callers test IsDestroying next.
Task<> BaseEditorTool::KeepFrameShort() {
    constexpr double longest = 0.15; // seconds
    if (Time::RealExact() - _sliceBegan <= longest) co_return;
    co_await SkipFrame();
    _sliceBegan = Time::RealExact();
}

// A blurred picture hides the work, and goes however it ends.
Task<> BaseEditorTool::Prepare() {
    UIFormManager& forms = *Holder::UIFormManager;
    co_await forms.MakeTopCanvasScreenshotAsync(/*blur=*/true, ToolCancellationToken());
    try {
        if (!IsDestroying()) co_await LoadingStateRoutine();
    } catch (const std::exception& failure) {
        // When the tool is going already, a failure is dropped, because ReturnHome would ask for
        // the world once more.
        if (!IsDestroying()) {
            zoLog::Error(this, failure.what());
            ReturnHome();
        }
    }
    forms.ReleaseTopCanvasScreenshoter();
}

Task<> BaseEditorTool::LoadingStateRoutine() {
    _sliceBegan = Time::RealExact();
    Helper::FixState(*_layoutState, _squadMap);
    if (_squadMap) {
        const Ref<Dictionary> warMap(
            Helper::GetMapDataFromModel(Helper::GetWorldMapKey(/*squadWar=*/true), /*squadWar=*/true));
        if (!warMap) co_return ReturnHome();
        // From here the model holds the war base in place of the home base, so that later reads by
        // object id find the war values. ReturnHome makes up for it by loading the world again.
        Holder::LibModel->our_world->Set("map", warMap);
        if (!co_await SquadMapProcessRoutine(warMap)) co_return;
    }
    // For an inactive layout everything is lifted first, so that no object still in its old place
    // blocks a cell of the layout. What has no entry stays in the list. The objects of an active
    // layout already stand where they belong.
    if (!_layoutStateIsActive) RemoveAllObjects();
    if (const Ref<Dictionary> places = _layoutState->Map) {
        for (const Ref<MapObject>& obj : EditableObjects()) {
            if (const Dictionary* entry = Read::GetSection(places.get(), {IntKey(obj->ObjectId())}))
                ApplyEntry(*obj, *entry);
            co_await KeepFrameShort();
            if (IsDestroying()) co_return;
        }
    }
    // PositionObject leaves out the refreshes of the whole map while _initialized is false; this
    // makes up for them once.
    RefreshAfterWorkingWithGroupOfObjects();
    if (_layoutState->Map) { // It may have been mended.
        DestroyObject(Helper::MakeBaseScreenshot(_layoutState.get(), *View()));
        co_await Helper::SaveStateBySaveData(*_layoutState, ToolCancellationToken());
        if (IsDestroying()) co_return;
    }
    RegisterProxy<UIFormBaseEditor>([this](UIFormBaseEditor& form) { SetupFormBaseEditor(form); })->Show("MainCanvas");
    if (auto* base = dynamic_cast<BuilderMapView*>(View())) base->SetEditModeZoom();
    // Must precede the refresh below, which RefreshForm would otherwise drop.
    _initialized = true;
    // Placing and removing during the preparation have set the flag; left so, going back would ask
    // about changes that the player never made.
    _isChanged = false;
    RefreshSelectObjectHint(true);
}

void BaseEditorTool::ApplyEntry(MapObject& obj, const Dictionary& entry) {
    if (Helper::ChecksAllowedProps(_squadMap)) {
        // Properties missing from the entry keep their value in the model.
        for (const std::string& name : Helper::GetAllowedProps())
            if (const auto value = Read::GetIntOrNull(&entry, name))
                SetPropValueInModel(IntKey(obj.ObjectId()), name, *value);
        UpdateObjectAttackTypeAndRotation(obj);
    }
    // A missing coordinate falls back to the object's own: an entry with only x = 12 for an object
    // at (5, 7) gives (12, 7).
    const Int2 cell(Read::GetIntOrDefault(&entry, "x", obj.Position().x),
                    Read::GetIntOrDefault(&entry, "y", obj.Position().y));
    // A missing "deleted" counts as true. Such an object, like one whose cell is taken, is not
    // placed; for an inactive layout it stays in the list.
    if (!Read::GetBoolOrDefault(&entry, "deleted", true) && !ObjectCanNotBePlacedOnPosition(obj, cell))
        PositionObject(obj, cell, /*pickNext=*/false, /*moveModelXZImmediate=*/true);
}

void BaseEditorTool::DestroyMapObject(MapObject& obj) {
    // Keeps the object alive through ProcessDestroyObject, since the steps after it still use it.
    const Ref held(&obj);
    View()->ProcessDestroyObject(&obj);
    RemoveObjectFromList(obj);
    if (auto* wall = dynamic_cast<WallMapObject*>(&obj)) Holder::WallRenderMgr->UnregisterWallSegment(*wall);
}

// The war base may have other objects, levels and modules than the home base, which the view has opened with.
Task<bool> BaseEditorTool::SquadMapProcessRoutine(Ref<Dictionary> warMap) {
    // Collected first and destroyed afterwards, so that the map of objects does not change while
    // it is being walked.
    std::vector<Ref<MapObject>> strangers;
    for (const auto& [id, obj] : View()->MapObjectsGeneral)
        if (!warMap->Find(IntKey(id))) strangers.push_back(obj);
    for (const Ref<MapObject>& obj : strangers) DestroyMapObject(*obj);
    RemoveAllObjects();

    // Gives false, so that a caller can pass the result straight on as its own. An entry that
    // cannot be read or built ends the whole preparation.
    const auto restart = [this](std::string_view reason, const Value& value) {
        zoLog::Error(this, Format(reason, Json::Write(value)));
        Holder::Signals->Fire(RestartAppSignal{.DropSavedActions = true});
        return false;
    };
    // The war map is the model's live map by now, and the loop waits for frames, so it walks a
    // copy.
    const Ref<Dictionary> entries = warMap->Copy();
    for (const auto& [key, value] : *entries) {
        const std::optional<int32_t> id = Strings::ParseInt(std::string(key));
        if (!id) co_return restart("Can't parse id for item {0}", value);
        const Ref<Dictionary> entry(value.AsDictionary());
        if (!entry) co_return restart("Can't create object of item {0}", value);
        const auto number = [&](std::string_view name) { return Read::GetIntOrDefault(entry.get(), name, 0); };
        const Ref<Dictionary> item(Holder::ConfigQueryHelpers->GetConfigItemByCode(number("code")));
        const auto isScenery = [](const std::string& word) { return word == "asteroid" || word == "zerg_building"; };
        if (!item || std::ranges::any_of(Read::GetListOrEmpty(item.get(), "classes"), isScenery)) continue;

        Ref<MapObject> obj(View()->FindObjectById(*id));
        // Something of the same class that cannot be edited stays as the view has it.
        if (obj && obj->ClassId() == Read::GetIntOrDefault(item.get(), "class_id", 0) && !obj->PositionCanBeEdited())
            continue;
        const std::optional<int32_t> module = WorldModules::GetModuleCode(Holder::LibModel->our_world, *id, /*slot=*/1);
        const auto modules = module ? std::vector{*module} : std::vector<int32_t>();
        // A different code or module means a different object, so it is destroyed and built again.
        // With module 7 in the war base and none at home, {} differs from {7} even if the codes
        // agree. The exchange empties obj, which is what leads to the creation below.
        if (obj && (obj->Code() != number("code") || obj->Modules() != modules))
            DestroyMapObject(*std::exchange(obj, nullptr));
        if (!obj) obj = co_await View()->AddMapObject(entry, *id, /*shouldInstantiate=*/true, ToolCancellationToken());
        if (IsDestroying()) co_return false;
        if (!obj) co_return restart("Can't create object of item {0}", value);
        obj->SetState(number("state"));
        PositionObject(*obj, {number("x"), number("y")}, /*pickNext=*/false, /*moveModelXZImmediate=*/true);
        UpdateObjectAttackTypeAndRotation(*obj);
        co_await KeepFrameShort();
        if (IsDestroying()) co_return false;
    }
    co_return true;
}

// ---- The list of what waits for a place

// A pad is as good as its hero. What is being upgraded has the code of its next level already.
static int32_t LevelOf(const MapObject& obj) {
    const ConfigQueryHelpers& queries = *Holder::ConfigQueryHelpers;
    const Dictionary* item = obj.Properties();
    if (const auto* pad = dynamic_cast<const HeroplaceBuilderMapObject*>(&obj))
        item = queries.GetConfigHeroByCode(pad->GetHeroCode());
    else if (obj.ObjStateIs<BuildingProcessState>() && obj.UpgradeOrUpgShipClass())
        item = queries.GetConfigItemByCode(obj.ItemInt("UpgradeFrom"));
    return obj.IsDecor() || obj.IsStatue() ? 0 : Read::GetIntOrDefault(item, "level", 0);
}

// Objects with the same tag share one row. The new row is made first because GetEditTag fills its
// HasModule, and it is dropped if the tag is listed already. The row's level is the highest ever
// added: after levels 3 and 5 it is 5, and it stays 5 when the better one is placed, until the row
// empties.
void BaseEditorTool::AddObjectToList(MapObject& obj) {
    const auto fresh = New<EditObjectData>();
    fresh->Tag = obj.GetEditTag(fresh->HasModule);
    auto kind = std::ranges::find_if(_objects, [&](auto& listed) { return listed->Tag == fresh->Tag; });
    if (kind == _objects.end()) {
        fresh->ClassId = obj.ClassId();
        fresh->SortAttribute = obj.GetSortAttribute();
        kind = _objects.insert(kind, fresh);
    }
    (*kind)->Level = std::max((*kind)->Level, LevelOf(obj));
    // MarkDeleted may come again for an object that is listed already; it must not count twice.
    if (std::ranges::count((*kind)->Objects, Ref(&obj)) == 0) (*kind)->Objects.emplace_back(&obj);
}

// Returns where the row was, even if it has just been erased, or -1 if there was none. PickNextObj
// uses this: a row with objects left is picked again, and in place of an erased one the row that
// moved up.
int32_t BaseEditorTool::RemoveObjectFromList(MapObject& obj) {
    bool hasModule = false;
    const std::string tag = obj.GetEditTag(hasModule);
    const auto kind = std::ranges::find_if(_objects, [&](auto& listed) { return listed->Tag == tag; });
    if (kind == _objects.end()) return -1;
    const int32_t index = int32_t(kind - _objects.begin());
    std::erase((*kind)->Objects, Ref(&obj));
    if ((*kind)->Objects.empty()) _objects.erase(kind);
    return index;
}

void BaseEditorTool::PickNextObj(int32_t startIndex) {
    // An index past the end starts again at the top: when the last of three rows, index 2, is used
    // up, two remain and row 0 is picked.
    if (_picksNext && !_objects.empty())
        Pick(_objects[startIndex < 0 || startIndex >= std::ssize(_objects) ? 0 : startIndex]);
}

void BaseEditorTool::ItemClickedHandler(const UIEventArgs& args) {
    if (EditObjectData* kind = nullptr; _initialized && UIEventArgsWithObj::GetParamT(args, kind)) {
        // PutDownHeld may place the last object of this row and erase it from _objects; the Ref
        // keeps it alive for Pick.
        const Ref chosen(kind);
        PutDownHeld();
        Pick(chosen);
    }
}

// The player goes on without "accept". What he has moved over a free place stays there, and all else goes back. A row
// of walls never hovers by itself.
void BaseEditorTool::PutDownHeld() {
    const auto selection = As<SelectObjectTool>(ChildTool());
    // Accepting a place would otherwise pick the next object from the list, though the player has
    // just turned to something else.
    _picksNext = false;
    // A selected object that never followed the finger is not put down: removing its tool below is
    // enough.
    if (!selection || selection->FollowedFinger()) Placing::PutDownHeld(*this);
    _picksNext = true;
    RemoveChildTool(false);
}

// The object stays in the list until the player accepts its place.
void BaseEditorTool::Pick(Ref<EditObjectData> kind) {
    if (kind->Objects.empty()) return; // Its row has not been renewed yet.
    _eraseModeSwitchOn = false;
    RemoveChildTool(false);
    MapObject& obj = *kind->Objects.front();
    Int2 cell, start = _currentPos;
    // After a wall, the next one goes on from the last two cells instead of starting at the middle
    // of the screen.
    if (obj.GetObjectType() == MapObjectType::Wall && _currentPos.Inited) {
        cell = View()->GetNextWallPosition(_currentPos, _lastPosition);
    } else {
        start = GetCenterPosition();
        MapView::SetPositionWithinBuildableBorders(start);
        // Anything but a wall going on ends the line, so a later wall begins a new one.
        _currentPos = _lastPosition = {};
    }
    // Also reached when the line of walls finds no next cell. The start is then still the last
    // wall's cell, so the search begins there.
    if (!cell.Inited)
        cell = View()->GetBuildingPosition(start, obj.Width(), obj.Height(), /*returnFirstInsideMap=*/false);
    // If no place was found, the object keeps the position it had.
    if (cell.Inited) obj.SetPosition(cell);
    obj.SyncModelPositionWithPosition();
    View()->MoveCameraToObj(&obj, /*persistent=*/false);
    AddSelectedTool(obj);
    // Set last, because ResetObjectsStates runs when a child tool is removed and would clear it.
    // The refresh asked for by AddSelectedTool comes a frame later and still shows it.
    kind->State = EditWidgetState::Selected;
}

// ---- The map

void BaseEditorTool::OnRaycastHit(const Vector3& hit) {
    if (!_initialized || !CameraCallbacksCheck()) return;
    MapObject* obj = Placing::ObjectUnder(hit, *this);
    if (obj && obj->PositionCanBeEdited()) {
        if (_eraseModeSwitchOn)
            MarkDeleted(*obj, /*alone=*/true);
        else
            AddSelectedTool(*obj);
    }
}

void BaseEditorTool::AddSelectedTool(MapObject& obj) {
    const auto held = As<SelectObjectTool>(ChildTool());
    // Found out before the child is removed. A tap on the held object thus only lets go of it, and
    // a tap on another one changes over.
    const bool isHeld = held && held->SelectedObject() == &obj;
    RemoveChildTool(false);
    if (isHeld) return;
    const auto selection = SelectObjectTool::Create(View(), obj, /*isMoving=*/true, {}, SelectMode::EditBase);
    AddChildTool(selection).Forget();
    // The form for the selected object takes its special height only while the list has rows.
    if (!_objects.empty())
        selection->SetupUIForm<UIFormSelectedObject>([](UIFormSelectedObject& form) {
            form.SetupFormYPosition(UIFormBaseEditor::FormSelectedObjectYInEditorMode);
        });
    RefreshForm();
}

// With alone false the refreshes of the whole map and the sound are left to the caller, which does
// them once for the group.
void BaseEditorTool::MarkDeleted(MapObject& obj, bool alone) {
    MapView& view = *View();
    const bool stood = !obj.Deleted();
    _isChanged |= stood;
    obj.SetDeleted(true);
    obj.ReturnUpgradeBubbleToPool(); // Its arrow would stay where it was.
    AddObjectToList(obj);
    RefreshForm();
    // An object that was deleted before holds no cells; emptying them again could clear cells that
    // now belong to another. It has still been listed above.
    if (!stood) return;
    view.EmptyMapCell(obj, /*destroyed=*/false);
    if (&obj == view.VodedHeroplace.get()) view.RefreshVodedAura(nullptr);
    if (!alone) return;
    view.FillUnavailableMesh();
    view.RefreshDroneBaysBuffs();
    PlayRemoveSound();
}

void BaseEditorTool::PlayRemoveSound() {
    Placing::PlaySound("placed");
}

void BaseEditorTool::PositionObject(MapObject& obj, Int2 position, bool pickNext, bool moveModelXZImmediate) {
    MapView& view = *View();
    auto* wall = dynamic_cast<WallMapObject*>(&obj);
    _eraseModeSwitchOn = false;
    _isChanged = true;
    // The old cells must be freed while the object still has its old position.
    if (!obj.Deleted()) view.EmptyMapCell(obj, /*destroyed=*/false);
    obj.SetPosition(position);
    if (moveModelXZImmediate) obj.MoveGameObjectToXZImmediate();
    obj.SetDeleted(false);
    const int32_t index = RemoveObjectFromList(obj);
    view.RebuildMapObjectAdded(obj);
    if (wall) view.AdjustWall(wall, /*in_wallPrefubIsChange=*/false);
    if (!_initialized) return; // The preparation does the rest once for all.

    view.FillUnavailableMesh();
    view.RefreshDroneBaysBuffs();
    view.RefreshVodedAura(nullptr);
    ResetObjectsStates();
    RefreshForm();
    // The next wall goes on in the line from the one before this.
    _currentPos = wall ? position : Int2();
    if (pickNext) PickNextObj(index);
    // Set only after the next pick, which needs both cells. With walls placed at (3, 5) and then
    // (4, 5), Pick sees (4, 5) as current and (3, 5) as last, and from these the line goes on.
    _lastPosition = wall ? position : Int2();
}

// The command is never sent: its values reach the server with the layout.
void BaseEditorTool::ApplyAllowedAction(const Ref<ActionBase>& action, std::string_view objectId) {
    // Nothing is taken over when the dry run reports something.
    if (!action->DryRun().empty()) return;
    if (!Helper::ChecksAllowedProps(_squadMap)) return;
    for (const std::string& name : Helper::GetAllowedProps()) {
        const Ref<ChangeValue> change = action->DryChanges.FindChange(WorldSections::Map, objectId, name);
        if (!change) continue;
        // Read before the new value is written, and emplace keeps the first entry. A property that
        // goes from 0 to 1 and back to 0 therefore still has 0 as its earlier value, and
        // SendChanges finds nothing to send.
        _allowedPropertiesPreviousValues[std::string(objectId)].emplace(
            name, Holder::LibModel->Get(WorldSections::Map, objectId, name));
        SetPropValueInModel(objectId, name, change->Value);
        _isChanged = true;
    }
}

bool BaseEditorTool::BeginRemoving() {
    if (!_initialized) return false;
    // Comes before AnyPlaced is asked, since it can put an object on the map that counts there.
    PutDownHeld();
    if (!AnyPlaced()) ShowMessage(Dialogs::NothingToRemove.Text(), MessageDetailsType::Critical);
    return AnyPlaced();
}

void BaseEditorTool::EnterEraseMode() {
    if (BeginRemoving()) _eraseModeSwitchOn = !_eraseModeSwitchOn;
    RefreshForm();
}

void BaseEditorTool::ShowDialogRemoveAll() {
    if (BeginRemoving())
        Ask(Dialogs::RemoveObjectsTitle.Text(), Dialogs::RemoveObjectsMessage.Text(), &Tool::RemoveAllObjects);
}

void BaseEditorTool::RemoveAllObjects() {
    for (const Ref<MapObject>& obj : EditableObjects()) MarkDeleted(*obj, /*alone=*/false);
    RefreshAfterWorkingWithGroupOfObjects();
}

void BaseEditorTool::RefreshAfterWorkingWithGroupOfObjects() {
    PlayRemoveSound();
    // Rows with equal attributes keep their order. A row added later by a single removal stands at
    // the end until the next group is handled.
    std::ranges::stable_sort(_objects, {}, [](auto& kind) { return kind->SortAttribute; });
    View()->FillUnavailableMesh();
    View()->RefreshDroneBaysBuffs();
    View()->RefreshVodedAura(nullptr);
    ResetObjectsStates();
    RefreshSelectObjectHint(true);
}

// ---- Leaving

void BaseEditorTool::Ask(std::string_view title, std::string_view message, void (Tool::*yes)()) {
    // Only views of the two texts are kept, so the texts must live until the box is set up.
    const auto setUp = [title, message](UIFormMessageBox& form) {
        form.SetMessage(ButtonsSetup::YesNo, title, message);
        form.MarkYesAsDestructive();
    };
    AddMessageBoxTool({.Modal = true,
                       .SetUp = setUp,
                       .Yes = MessageBoxOptions::Handler::WithoutArguments(this, yes),
                       .YesCallbackAfterToolDestroyed = true})
        .Forget();
}

void BaseEditorTool::ShowDialogExitWithoutSaving() {
    if (!_initialized) return;
    // Done before the question, so that after a "no" the moved object stays where the player put
    // it.
    PutDownHeld();
    Ask(Dialogs::ExitWithoutSavingTitle.Text(), Dialogs::ExitWithoutSavingMessage.Text(), &Tool::ReturnHome);
}

void BaseEditorTool::SaveAndReturn() {
    if (!_initialized) return;
    // This can place the last listed object, so it has to come before the test for an empty list.
    PutDownHeld();
    // The active layout is the base itself, so it must be complete. An inactive one may be saved
    // with objects left over.
    if (_layoutStateIsActive && !_objects.empty())
        return ShowMessage(Dialogs::FinishEditBaseToSaveText.Text(), MessageDetailsType::Critical);
    if (_layoutStateIsActive && _squadMap && Helper::IsWarBaseLocked()) // The fights have begun meanwhile.
        return ShowMessage(GlobalConstants::FormManageBaseConstants::ErrorCopyToStateIsActiveForWarAndCantEdit.Text(),
                           MessageDetailsType::Critical);
    SaveAndReturnHandler().Forget();
}

bool BaseEditorTool::SendChanges() {
    Helper::Moves changes;
    LibModel& model = *Holder::LibModel;
    for (const Ref<MapObject>& obj : EditableObjects()) {
        const std::string id = std::to_string(obj->ObjectId());
        // The model still holds the cells from before the editing. Both coordinates go together:
        // an object moved from (10, 7) to (10, 4) sends x = 10 as well.
        if (obj->Position() != Int2(model.Get(WorldSections::Map, id, "x"), model.Get(WorldSections::Map, id, "y"))) {
            changes[obj->ObjectId()]["x"] = obj->Position().x;
            changes[obj->ObjectId()]["y"] = obj->Position().y;
        }
        for (const auto& [name, before] : _allowedPropertiesPreviousValues[id])
            if (const int32_t now = model.Get(WorldSections::Map, id, name); now != before)
                changes[obj->ObjectId()][name] = now;
    }
    if (!Helper::Apply(changes, _squadMap)) return false;
    View()->SendActions(/*notifyNow=*/true);
    return true;
}

// When it fails, the player stays with his work and can try again.
Task<> BaseEditorTool::SaveAndReturnHandler() {
    // Blocks the input handlers while the saving waits; a failure sets it back below.
    _initialized = false;
    // Starts from the state in the model and writes the present places into its entries. Its key
    // and active flag are then replaced by those of the edited layout, or it would be stored under
    // the wrong one.
    const Ref<SaveData> layout = Helper::GetActiveStateFromModel(Helper::GetWorldMapKey(_squadMap), _squadMap);
    for (const Ref<MapObject>& obj : EditableObjects()) {
        Dictionary* entry = Read::GetSection(layout->Map.get(), {IntKey(obj->ObjectId())});
        if (!entry) continue;
        entry->Set("x", obj->Position().x);
        entry->Set("y", obj->Position().y);
        entry->Set("deleted", obj->Deleted());
    }
    // For the active layout the places travel as commands in SendChanges, so no map is stored with
    // it.
    layout->SetMap(_layoutStateIsActive ? nullptr : layout->Map);
    layout->Key = _layoutState->Key;
    layout->IsActive = _layoutStateIsActive;
    layout->HasRemovedItems = !_objects.empty();

    // The commands go first: if they are refused, the layout is not stored either.
    bool isSaved = !_layoutStateIsActive || SendChanges();
    if (isSaved) {
        if (AnyPlaced()) DestroyObject(Helper::MakeBaseScreenshot(layout.get(), *View()));
        // With nothing placed there is no layout to store, so the saved one is reset instead.
        isSaved = co_await (AnyPlaced() ? Helper::SaveStateBySaveData(*layout, ToolCancellationToken())
                                        : Helper::ResetSavedState(layout->Key, ToolCancellationToken()));
    }
    if (IsDestroying()) co_return;
    if (isSaved) co_return ReturnHome();
    _initialized = true;
    ShowMessage(L10N::GetLocalizedL10NInfo("layout_not_saved"), MessageDetailsType::Critical);
}

void BaseEditorTool::LoadBaseAnew(std::string_view waitingText) {
    Holder::App->SendNeedWorldRequest(/*loadActionsFromDisc=*/false, /*tellAboutSavedCommands=*/false).Forget();
    Holder::AppViews->DisableViews();
    Holder::BlurScreenManager->SetBlurScreen(std::string(waitingText), /*showButton=*/false, /*isScan=*/false);
}

void BaseEditorTool::ReturnHome() {
    // Set before LoadBaseAnew, which sends the request for the world.
    Holder::LibModel->RequestSquadInfo = _squadMap;
    LoadBaseAnew(GlobalConstants::LoadingTextStrings::ReturningHome.Text());
    // Comes last, since the steps before still belong to the living tool.
    Destroy(false);
}

} // namespace orvanta
