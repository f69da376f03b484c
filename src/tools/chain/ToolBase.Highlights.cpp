// A refused command names the building that would let it pass, and what to do there. The view's highlight points to it.
#include "tools/chain/ToolBase.h"

#include "app/managers/BlurScreenManager.h"
#include "battle/objects/MapObject.h"
#include "config/ClassIds.h"
#include "config/GlobalConstants.h"
#include "config/Names.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/LoadingTextStrings.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "engine/ui/input/Input.h"
#include "engine/ui/input/PointerHits.h"
#include "localisation/L10N.h"
#include "model/world/LibModel.h"
#include "model/world/ResourceType.h"
#include "platform/account/UserInfo.h"
#include "sync/commands/QuestActions.h"
#include "tools/chain/Placing.h"
#include "tools/chain/ToolForms.h"
#include "tools/dialogs/MessageBoxTool.h"
#include "tools/hud/MainBuilderTool.h"
#include "tools/story/CursorMarkerTool.h"
#include "tools/story/MessageForBeginnersTool.h"
#include "views/map/MapView.h"
#include "views/map/SeenObject.h"
#include "visuals/camera/GameCamera.h"

namespace orvanta {

using Ids = GlobalConstants::ObjectsClassIds;

using Texts = GlobalConstants::DialogStrings;

using Values = DictionaryUtils;

// A highlight needs both parts: a class id, where a negative one means none, and the action to
// take there.
static bool HasHighlight(const MapView* view) {
    return view && view->HighlightClassId >= 0 && !view->HighlightAction.empty();
}

// ---- What to point at

void ToolBase::HighlightObject(int32_t classId, std::string_view action, SceneObject* object,
                               MapObject* mapObjectToHighlight) {
    if (!object || !_view) return;
    // The caller passes a bare pointer, and removing the child tool or resetting the highlight may
    // release other references. This one keeps the object alive to the end of the method.
    const Ref<MapObject> kept(mapObjectToHighlight);
    const Ref<ToolBase> root = _view->ActiveTool();
    if (root) root->RemoveChildTool(false);
    // The old highlight is cleared before the new class, action and object are set, and the camera
    // moves only when they are in place.
    _view->ResetHighlightObject();
    _view->SetHighlightClassAndAction(classId, std::string(action));
    _view->SetHighlightObj(object, mapObjectToHighlight);
    _view->MoveCameraToBuilding();
    if (root) root->CheckBeginnersHelpHighlight();
}

void ToolBase::CheckBeginnersHelpHighlight() {
    if (!_view) return;
    if (_view->HighlightClassId >= 0) {
        ViewHighlightUpdate();
        CursorMarkerTool::Instance().Check();
    } else if (!_view->HighlightAction.empty()) {
        // An action without a class points at nothing. SetHighlightForBeginners leaves such a pair
        // when the error names an action but neither a class nor a resource known to StorageOf.
        _view->ResetHighlightClassAndAction();
    }
}

// Maps the resource that is short to the building class that holds it. Unknown names and other
// resources give -1, which the view's highlight takes as no class.
static int32_t StorageOf(std::string_view resource) {
    switch (EnumNamed<ResourceType>(resource).value_or(ResourceType::none)) {
    case ResourceType::minerals:
        return Ids::MineralStorage;
    case ResourceType::uranium:
        return Ids::UraniumCollector;
    case ResourceType::gold_ore:
        return Ids::GoldOreStorage;
    default:
        return -1;
    }
}

// Stores in the view what the error says would fix it. Only players up to the beginners' level who
// have completed the tutorial get this. On an early return the class and action already in the
// view stay as they were.
void ToolBase::SetHighlightForBeginners(const Dictionary* error) {
    if (!error || !_view || Holder::UserInfo->level > MapView::MAX_LEVEL_BEGINNERS_HELP ||
        !Holder::LibModel->TutorialCompleted())
        return;
    const std::string action = Values::GetStringOrEmpty(error, "action_to_fix");
    if (action.empty()) return;
    // A class named by the error wins over its resource. With class_id_to_fix 12 the result is 12;
    // without it, "uranium" in "res" gives the uranium collector.
    const int32_t named = Values::GetIntOrDefault(error, "class_id_to_fix", -1);
    _view->SetHighlightClassAndAction(named >= 0 ? named : StorageOf(Values::GetStringOrEmpty(error, "res")), action);
}

void ToolBase::UpdateHighlightData(ActionBase& action, std::string_view title) {
    // Errors other than missing resources are preferred, and the first error serves when there are
    // no others.
    const Ref<Dictionary> error = action.GetFirstNonInsufficientResourceErrorOrFirst();
    if (!error || !_view) return;
    _view->HighlightMessage = L10N::FormatActionErrorMessage(*error);
    _view->HighlightTitle = title.empty() ? Texts::Help.Text() : title;
    SetHighlightForBeginners(error.get());
    _view->SearchObjectToHighlight(_view->HighlightClassId, _view->HighlightAction, /*force=*/false,
                                   /*searchMaxLevel=*/false, /*objCode=*/-1,
                                   Values::GetBoolOrDefault(error.get(), "any_state", false));
}

// ---- Telling it

void ToolBase::HighlightWithDialog(ActionBase& action, std::string_view title, bool showArrow, bool setupHelpDialog) {
    if (!action.errors) return;
    UpdateHighlightData(action, title);
    // Without a class and an action there is nothing to point at, so messages already on screen
    // are kept and no dialog opens.
    if (!HasHighlight(View())) return;
    ClearAllMessages();
    // Clearing the object takes away what the arrow would point to, while the class, action and
    // text stay for the dialog.
    if (!showArrow) _view->SetHighlightObj(nullptr, nullptr);
    if (setupHelpDialog) SetupHelpMessageBox().Forget();
}

Task<> ToolBase::SetupHelpMessageBox() {
    if (HelpDialogIsActive() || !HasHighlight(View())) co_return;
    RemoveChildTool(false);
    const auto help = FactorySlot<MessageForBeginnersTool>().Create(View());
    co_await AddChildTool(help);
    // The tool may be destroyed while the coroutine waits for it to be added, so it is checked
    // before the message is shown.
    if (!help->IsDestroying()) help->ShowBeginnersHelpMessage();
}

bool ToolBase::HelpDialogIsActive() const {
    return const_cast<ToolBase*>(this)->FindToolInHierarchy<MessageBoxTool>() != nullptr;
}

// Explains a refused action, unless a child tool is open. An action without errors only clears the
// old highlight.
void ToolBase::CheckActionWithHighlight(ActionBase& action) {
    if (_childTool || !_view) return;
    // Must come before the new error is read, because SetHighlightForBeginners may return without
    // touching the pair, and an earlier refusal would then be highlighted again.
    _view->ResetHighlightClassAndAction();
    if (!action.errors) return;
    ClearAllMessages();
    const Ref<Dictionary> error = action.GetFirstError();
    // A user level that is too low is raised by experience, not at a building, so it gets a
    // message from the main builder tool in place of a highlight.
    if (ActionBase::ErrorCode(error.get()) != GlobalConstants::ActionsErrorsCodes::UserLevelMismatch)
        return HighlightWithDialog(action, "", /*showArrow=*/true, /*setupHelpDialog=*/true);
    const Ref<ToolBase> root = _view->ActiveTool();
    if (root) root->RemoveChildTool(false);
    const std::string message = L10N::FormatUserLevelMismatchDialogMessage(*error, Texts::UserLevelMismatchMessage);
    if (const auto home = As<MainBuilderTool>(root))
        home->ShowExperienceHelpMessage(std::string(Texts::Help.Text()), message);
}

// On refusal the tool stays open and shows the highlight. On success it covers the screen and
// destroys itself before returning true, so a caller should not go on using it as an active tool.
bool ToolBase::ExecuteQuestWithBlurScreenAndHighlight(int32_t questId) {
    const auto action = New<ExecuteQuestAction>(questId);
    if (!ExecuteAction(action, /*showMessage=*/true)) {
        HighlightWithDialog(*action, "", /*showArrow=*/true, /*setupHelpDialog=*/true);
        return false;
    }
    Holder::BlurScreenManager->SetBlurScreen(GlobalConstants::LoadingTextStrings::Loading, /*showButton=*/false,
                                             /*isScan=*/false);
    Destroy(false);
    return true;
}

// ---- The arrow

bool ToolBase::HighlightWidgets() {
    return _view && !_view->RecommendedArrowData.empty() && Holder::LibModel->TutorialCompleted();
}

// Tells whether an "upgrade" hint can also be met by building one more of the class. With 3
// allowed by the current command center and 2 standing the answer is true; with 3 standing it is
// false, and the hint stays on an existing building. A class missing from the config allows 0.
bool ToolBase::CanBuildMoreHighlightObjects() {
    if (!_view || _view->HighlightClassId <= 0 || _view->HighlightAction != "upgrade") return false;
    const int32_t classId = _view->HighlightClassId;
    if (!_view->RecommendedArrowData.empty() || classId == Ids::UnitsLab || classId == Ids::MilitaryBase ||
        classId == Ids::Aurora)
        return false;
    const int32_t allowed = Values::GetIntOrDefault(GetCurrentCommandCenterConfig(), IntKey(classId), 0);
    return Holder::LibModel->Get(WorldSections::User, "buildings", IntKey(classId)) < allowed;
}

void ToolBase::ViewHighlightUpdate() {
    // The hint gives way when the help timer is up, a dialog is open or the arrow is meant for a
    // widget.
    if (!_view || _view->HelpTimerIsUp() || HelpDialogIsActive() || HighlightWidgets()) return;
    const bool canBuildMore = CanBuildMoreHighlightObjects();
    if (canBuildMore) _view->ResetHighlightObject(); // The way leads to the shop, and not to one that stands already.
    _view->Highlight(/*targetWidget=*/nullptr, /*doNotSearchObj=*/canBuildMore);
}

// ---- The building under the mouse pointer

void ToolBase::ControlHighlightOnMouseMove(const Ray& ray) {
    // Looks for a target in order of what the pointer meets first: a widget, a selectable object
    // hit by the ray, then the object whose cells lie under the ground point. Each outcome goes
    // through CheckHighlight, so an empty spot also switches the last highlight off.
    if (!_view) return;
    CanvasHit button; // It hides what lies below it.
    if (PointerHits::Find(Input::MousePosition(), button)) return CheckHighlight(nullptr);
    // What a tap would take.
    if (MapObject* building = FindIntersectedBuilding(ray)) return CheckHighlight(building);
    // Meet gives the distance along the ray to the ground plane, which turns the ray into a point
    // on the map.
    const Vector3 point = ray.origin + ray.direction * Meet(ray, GameCamera::GroundPlane());
    MapObject* building = Placing::ObjectUnder(point, *this);
    // A building that can be selected by its own shape was already tested by the ray above. If
    // only its cells lie under the pointer, a tap would miss it, so it is not highlighted.
    const bool isPickedByItsCells = building && !building->MapObjectIsSelectableGameObject();
    CheckHighlight(isPickedByItsCells ? building : nullptr);
}

MapObject* ToolBase::FindIntersectedBuilding(const Ray& ray) const {
    const std::vector<ISelectableSceneObject*> hits = FindSelectable(ray, SeenObject::On(ray, *View()));
    // The first hit is the one taken. The view is dereferenced here, so callers must make sure
    // there is one.
    return hits.empty() ? nullptr : MapObjectOf(*hits.front());
}

void ToolBase::CheckHighlight(MapObject* selectedObject) {
    // Mouse moves arrive often, so nothing happens while the target stays the same. On a change
    // the old object is switched off before the new one is switched on, which keeps at most one
    // lit.
    if (_higlightObject == selectedObject) return;
    if (_higlightObject) _higlightObject->SetupHighlightUnderCursor(false);
    _higlightObject = selectedObject;
    if (selectedObject) selectedObject->SetupHighlightUnderCursor(true);
}

void ToolBase::RemoveHighlight(MapObject* obj) {
    if (obj) obj->RemoveHighlight();
}

} // namespace orvanta
