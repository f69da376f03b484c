// The help highlight: which building the player should look at, and the records from which arrows are shown.
#include "views/map/MapView.h"

#include "config/Names.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/ui/RectTransform.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "tools/quests/RecommendedAchDialogsTool.h"
#include "tools/story/ArrowData.h"
#include "tools/story/CursorMarkerTool.h"
#include "views/map/MapLists.h"
#include "visuals/camera/GameCamera.h"
#include "visuals/camera/TargetWatcher.h"

namespace orvanta {
namespace {

bool CameraFollows(const Handle<SceneObject>& target) {
    // The addresses of the transforms are compared, so another object at the same spot does not
    // count. An empty target gives false.
    return target && StaticDependenciesHolder::TargetWatcher->Target == &target->GetTransform();
}

Ref<ArrowData> ArrowOnWidget(const std::string& toolName, const Dictionary& where) {
    auto arrow = New<ArrowData>();
    arrow->ToolName = toolName;
    arrow->FormName = DictionaryUtils::GetStringOrEmpty(&where, "form");
    arrow->WidgetName = DictionaryUtils::GetStringOrEmpty(&where, "widget");
    // A missing orientation means South, while a word that names no direction gives NoDirection.
    arrow->Direction =
        EnumNamed<CursorMarkerDirection>(DictionaryUtils::GetStringOrDefault(&where, "orientation", "South"))
            .value_or(CursorMarkerDirection::NoDirection);
    return arrow;
}

} // namespace

void MapView::SetHighlightClassAndAction(int32_t highlightClass, std::string highlightAction) {
    // Above the beginners' level a request for help turns into a reset, so an older highlight
    // disappears as well.
    if (_userInfo->level > MAX_LEVEL_BEGINNERS_HELP) return ResetHighlightClassAndAction();
    ResetHighlightObject();
    // Without this, a repeated request for the same class and action would look like a question
    // already answered, and no building would be searched for.
    _lastActionChecked.clear();
    _highlightTimer = Time::Now();
    HighlightClassId = highlightClass;
    HighlightAction = std::move(highlightAction);
}

void MapView::ResetHighlightClassAndAction() {
    ResetHighlightObject();
    _lastActionChecked = HighlightAction = HighlightMessage = HighlightTitle = "";
    // With -1 and an empty action, the next call of Highlight hides the marker instead of
    // searching.
    HighlightClassId = -1;
    _highlightTimer = 0;
    ResetHighglightFormsAndWidgets();
    ClearArrowData();
    RecommendedAchDialogsTool::ForceAsteroidCode = 0;
    // During the tutorial the camera lets go of whatever it follows, not just of the highlighted
    // building.
    if (!_libModel->TutorialCompleted()) StaticDependenciesHolder::TargetWatcher->ResetTarget();
}

void MapView::ResetHighlightObject() {
    // This has to be asked before the target is cleared below. A camera that follows something
    // else is left alone.
    if (CameraFollows(TargetObj)) {
        StaticDependenciesHolder::TargetWatcher->ResetTarget();
        StopWatcher();
    }
    SetHighlightObj(nullptr, nullptr);
}

void MapView::SetHighlightObj(SceneObject* obj, MapObject* mapObjectToHighlight) {
    TargetObj = obj;
    TargetMapObj = mapObjectToHighlight;
}

void MapView::SetupHighlight(int32_t arrowClassId, std::string arrowAction, bool moveToObj,
                             Ref<Dictionary> arrowFormsWidgetsNames, bool maxLevel, int32_t objCode) {
    // The reset comes first because it also clears the forms, the arrows and the camera's target,
    // which the steps below fill again.
    ResetHighlightClassAndAction();
    SetHighlightClassAndAction(arrowClassId, std::move(arrowAction));
    if (moveToObj) {
        SearchObjectToHighlight(HighlightClassId, HighlightAction, /*force=*/true, maxLevel, objCode,
                                /*anyState=*/false);
    }
    // This comes after the search, since the arrow for the building is made only if a target has
    // been found.
    SetHighlightFormsWidgets(std::move(arrowFormsWidgetsNames));
    if (TargetObj && moveToObj) MoveCameraToBuilding();
    CursorMarkerTool::Instance().Check();
}

void MapView::SetHighlightFormsWidgets(Ref<Dictionary> highlightFormsWidgets) {
    // Null leaves the earlier forms and arrows in place; an empty dictionary replaces them.
    if (!highlightFormsWidgets) return;
    _highlightFormsWidgets = std::move(highlightFormsWidgets);
    RecommendedArrowData.clear();
    // The arrow to the building is a single entry that replaces the list, while the arrows to
    // forms are added one by one.
    if (TargetObj && TargetMapObj) RecommendedArrowData[ArrowDataType::OBJECTS_DATA_KEY] = {GetTargetObjectArrowData()};
    for (const auto& [toolName, entry] : *_highlightFormsWidgets) {
        if (const Dictionary* where = entry.AsDictionary()) {
            RecommendedArrowData[ArrowDataType::FORMS_DATA_KEY].push_back(ArrowOnWidget(toolName, *where));
        }
    }
}

void MapView::ResetHighglightFormsAndWidgets() {
    _highlightFormsWidgets = nullptr;
    RecommendedArrowData.clear();
}

void MapView::ClearArrowData() {
    HelpArrowData = nullptr;
}

void MapView::HighlightData(Ref<ArrowData> arrowData) {
    CursorMarkerTool::Instance().Hold(std::move(arrowData));
}

void MapView::HighlightWidget(RectTransform* targetWidget) {
    HelpArrowData = New<ArrowData>();
    HelpArrowData->UITarget = targetWidget;
    HelpArrowData->Direction = CursorMarkerDirection::South;
}

Ref<ArrowData> MapView::GetTargetObjectArrowData() const {
    auto arrow = New<ArrowData>();
    arrow->Type = ArrowDataType::OBJECTS_DATA_KEY;
    arrow->Target = TargetObj;
    // Without a map object the arrow keeps its default position.
    if (TargetMapObj) arrow->Position = TargetMapObj->GetFixedPosition();
    arrow->Direction = CursorMarkerDirection::South;
    return arrow;
}

void MapView::Highlight(RectTransform* targetWidget, bool doNotSearchObj) {
    if (HighlightClassId < 0 || HighlightAction.empty()) {
        CursorMarkerTool::Instance().Hide();
        return ResetHighlightClassAndAction();
    }
    // When the time is up, HelpTimerIsUp has already reset everything, so nothing more may be set
    // here.
    if (HelpTimerIsUp()) return;
    // A widget goes before a building, and no search is made for it.
    if (targetWidget) return HighlightWidget(targetWidget);
    if (!TargetObj && !doNotSearchObj) {
        SearchObjectToHighlight(HighlightClassId, HighlightAction, /*force=*/false, /*searchMaxLevel=*/false,
                                /*objCode=*/-1, /*anyState=*/false);
    }
    // The arrow is made anew on each call that gets this far, and it disappears when there is no
    // target.
    HelpArrowData = TargetObj && TargetMapObj ? GetTargetObjectArrowData() : nullptr;
}

// Without a highlight the timer stands at 0, so that it is always up once the program has run for a minute.
bool MapView::HelpTimerIsUp() {
    if (Time::Now() - _highlightTimer <= HIGHLIGHT_INTERVAL) return false;
    ResetHighlightClassAndAction();
    CursorMarkerTool::Instance().Hide();
    // This is called last, so that it finds the highlight already cleared.
    HighlightTimerIsUp();
    return true;
}

bool MapView::HighlightClassAndActionIsActive() const {
    // A class of 0 is not active here, although Highlight refuses only negative ones. The camera
    // must also be following the target.
    return HighlightClassId >= 1 && !HighlightAction.empty() && CameraFollows(TargetObj);
}

bool MapView::MayBeHighlighted(MapObject& obj, bool force, bool anyState, bool zerg) const {
    // Force lets any zerg building through, but at home only a command center that has both
    // classes. Such an object skips the tests of state and action below.
    if (force &&
        (zerg || (obj.HasClass(ObjectClasses::CommandCenter) && obj.HasClass(ObjectClasses::CcWithCannonUpgradeable))))
        return true;
    if (!anyState && !obj.RealStateIsNormal()) return false;
    // Only an upgrade asks for a class of building; for other actions the state decides alone.
    return HighlightAction != "upgrade" ||
           obj.HasClass(zerg ? ObjectClasses::ZergBuilding : ObjectClasses::Upgradeable);
}

void MapView::SearchObjectToHighlight(int32_t classId, std::string_view action, bool force, bool searchMaxLevel,
                                      int32_t objCode, bool anyState) {
    const std::string question = Format("{0}{1}", classId, action);
    // The question is stored and compared in one step, so "12upgrade" is searched for once until
    // the memory is cleared. Only class and action count: a new level rule or object code does not
    // start another search.
    if (std::exchange(_lastActionChecked, question) == question) return;

    const CameraMode mode = _gameCamera->GameCameraMode();
    const bool zerg = mode == CameraMode::RuzozBase;
    // Camera modes other than the two named here leave the list empty, and nothing is found.
    MapObjectList candidates = zerg ? ZergObjects : MapObjectList();
    if (mode == CameraMode::Normal) candidates = ObjectsOf(MapObjectsGeneral);
    std::optional<int32_t> best;
    for (const Ref<MapObject>& obj : candidates) {
        if (obj->ClassId() != classId || (objCode != -1 && objCode != obj->Code())) continue;
        if (!MayBeHighlighted(*obj, force, anyState, zerg)) continue;
        // The lowest level wins unless the highest is wanted: of levels 3, 1 and 2 the choice is
        // 1, or 3 with searchMaxLevel. On equal levels the first one stays.
        if (best && (searchMaxLevel ? obj->GetLevel() <= *best : obj->GetLevel() >= *best)) continue;
        best = obj->GetLevel();
        SetHighlightObj(zerg ? obj->GetGameObjectWithOverridesCheck() : obj->GameObject(), obj.get());
    }

    if (!anyState || !TargetMapObj || HighlightAction != "upgrade") return;
    const MapObject::Names actions = TargetMapObj->GetAvailableActions();
    // A building that cannot be upgraded now but can be finished at once gets that action instead.
    // If it offers neither, the action stays "upgrade".
    if (!std::ranges::count(actions, ActionNames::Upgrade) && std::ranges::count(actions, ActionNames::FinishNow))
        HighlightAction = "finish_now";
}

} // namespace orvanta
