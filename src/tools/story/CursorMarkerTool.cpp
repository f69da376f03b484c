/*
 * Shows an arrow that points at a widget, an object or a place on the map, and passes taps on it
 * to the target. Others can point it directly through PointTo, or call Check to let it follow what
 * the current view recommends. That loop refills _highlightData, picks one entry with ActiveArrow
 * and points at it again every frame. A tap uses the same data and the same choice, so it reaches
 * what the arrow stands for at that moment.
 */
#include "tools/story/CursorMarkerTool.h"

#include "app/root/AppViews.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "engine/base/tasks/Frame.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/RectTransform.h"
#include "model/world/LibModel.h"
#include "tools/chain/ToolForms.h"
#include "tools/hud/MainBuilderTool.h"
#include "ui/forms/UIFormManager.h"
#include "ui/forms/UIScreenshoter.h"
#include "ui/story/UIFormCursorMarker.h"
#include "views/base/BuilderMapView.h"
#include "visuals/camera/CameraDragControl.h"
#include "visuals/camera/CameraRaycastControl.h"
#include "visuals/camera/GameCamera.h"
#include "visuals/controllers/ObjectPropertiesCommon.h"

namespace orvanta {

constexpr float SettleTime = 0.2f; // The arrow waits that long before it shows, and before it changes its kind.

namespace {

class CursorMarkerHolder {
public:
    // Setup is started with the creation of the single tool and isn't awaited, so Instance can
    // hand the tool out before it has finished.
    explicit CursorMarkerHolder(Factory<CursorMarkerTool>& tools) : Tool(tools.Create()) {
        Tool->SetupTool({}).Forget();
    }
    const Ref<CursorMarkerTool> Tool;
};
const RegisteredService<CursorMarkerHolder> service;

} // namespace

CursorMarkerTool& CursorMarkerTool::Instance() {
    return *factorySlotContainer->Get<CursorMarkerHolder>().Tool;
}

CursorMarkerTool::CursorMarkerTool() = default;
CursorMarkerTool::~CursorMarkerTool() = default;

void CursorMarkerTool::AddAllForms() {
    RegisterProxy<UIFormCursorMarker>([this](UIFormCursorMarker& form) {
        Subscribe(form.ArrowClickedEvent, &CursorMarkerTool::OnArrowClicked);
        form.Clicked.Add(Owned(this, [this] { Clicked(); }));
    });
}

// ---- Pointing

void CursorMarkerTool::PointTo(const Vector3& position, CursorMarkerDirection direction, bool directUI,
                               bool isArrowRaycastTarget) {
    const bool isLevel = direction == CursorMarkerDirection::East || direction == CursorMarkerDirection::West;
    const Vector2 behindArrow{0, isLevel ? 220.f : 100.f};
    // Captured by copy, so the setup doesn't depend on the caller's position staying alive.
    SetupUIForm<UIFormCursorMarker>([=](UIFormCursorMarker& form) {
        form.GetTransform().SetSiblingIndex(0);
        form.SetTargetWorldPosition(position, direction, directUI, behindArrow, isArrowRaycastTarget);
    });
    ShowUIForm<UIFormCursorMarker>(UIFormManager::TOP_CANVAS);
}

void CursorMarkerTool::Hide() {
    // The block must be lifted with the arrow, or touches would stay blocked with nothing to be
    // seen. The call also clears the flag.
    if (_blocksRaycasts) SetBlockRaycastActive(false);
    HideUIForm<UIFormCursorMarker>();
    GetUIForm<UIFormCursorMarker>([](UIFormCursorMarker& form) { form.HideArrow(); });
}

void CursorMarkerTool::SetBlockRaycastActive(bool active) {
    _blocksRaycasts = active;
    SetupUIForm<UIFormCursorMarker>([active](UIFormCursorMarker& form) { form.SetBlockRaycastActive(active); });
}

void CursorMarkerTool::SetBlockUIActive(bool isActive) {
    SetupUIForm<UIFormCursorMarker>([isActive](UIFormCursorMarker& form) { form.SetBlockUIRectsActive(isActive); });
}

void CursorMarkerTool::UpdateBlockUI(std::span<const Vector3, 4> corners) {
    GetUIForm<UIFormCursorMarker>([&](UIFormCursorMarker& form) {
        form.UpdateBlockUIRects(corners);
        form.SetBlockUIAlpha(_backLayerAlpha);
    });
}

void CursorMarkerTool::PointToWidget(const RectTransform& widget, CursorMarkerDirection direction) {
    std::array<Vector3, 4> corners;
    widget.GetWorldCorners(corners);
    // Corners 0 and 2 lie opposite each other. With (100, 200) and (300, 260) the centre is (200,
    // 230) and the half size (100, 30).
    const Vector3 centre = (corners[0] + corners[2]) / 2, half = (corners[2] - corners[0]) / 2;
    Vector3 offset;
    // The arrow stands on the edge from which it points into the widget. In the example above
    // North gives (200, 200) and East gives (100, 230), while NoDirection stays in the centre.
    if (direction == CursorMarkerDirection::North) offset.y = -half.y;
    if (direction == CursorMarkerDirection::South) offset.y = half.y;
    if (direction == CursorMarkerDirection::East) offset.x = -half.x;
    if (direction == CursorMarkerDirection::West) offset.x = half.x;
    PointTo(centre + offset, direction, /*directUI=*/true, /*isArrowRaycastTarget=*/true);
}

void CursorMarkerTool::PointTo(const ArrowData& arrow) {
    // A widget entry must have its UITarget here. Entries from ActiveArrow do, as they have passed
    // VisibleWidget.
    if (arrow.Type == ArrowDataType::FORMS_DATA_KEY) return PointToWidget(*arrow.UITarget, arrow.Direction);
    Vector3 place = arrow.Position;
    // If the object is gone, the stored Position is used instead.
    if (arrow.Type == ArrowDataType::OBJECTS_DATA_KEY && arrow.Target) {
        const auto* properties = arrow.Target->GetComponent<ObjectPropertiesCommon>();
        const Vector3 offset = properties ? properties->BubbleOffset() : Vector3{0, 3, 0};
        // The offset lifts the arrow above the object, and for North it is turned round so that
        // the arrow points up from below. An object at (10, 0, 5) without properties gives (10, 3,
        // 5) for South and (10, -3, 5) for North.
        place = arrow.Target->GetTransform().Position() +
                (arrow.Direction == CursorMarkerDirection::North ? -offset : offset);
    }
    // The player taps a place on the ground through the arrow.
    PointTo(place, arrow.Direction, /*directUI=*/false,
            /*isArrowRaycastTarget=*/arrow.Type == ArrowDataType::OBJECTS_DATA_KEY);
}

// ---- Following what the view recommends

void CursorMarkerTool::Check() {
    // Repeated calls are harmless while a loop runs, as they don't start a second one.
    if (!_check.IsRunning()) FollowArrows(_check.Restart()).Forget();
}

void CursorMarkerTool::Clear() {
    CursorMarkerTool& tool = Instance();
    tool.OkClicked.Clear();
    // The loop is cancelled before the arrow is hidden, so it can't go on to show it again.
    tool._check.Cancel();
    tool._highlightData.clear();
    tool._held = nullptr;
    tool.Hide();
}

Task<> CursorMarkerTool::FollowArrows(CancellationToken token) {
    // Before the tutorial is completed nothing is followed, and the arrow goes only where it is
    // told to.
    if (Holder::LibModel->TutorialCompleted()) {
        co_await Frame::Delay(SettleTime, TimeKind::Real, token);
        // The loop ends as soon as there is nothing to recommend, and Check has to be called again
        // for later entries.
        while (RefillHighlightData()) {
            const Ref<ArrowData> arrow = ActiveArrow();
            const ArrowDataType type = arrow ? arrow->Type : ArrowDataType::NONE;
            // An arrow is shown only if the pass before found the same kind. When a widget gives
            // way to an object, this pass stores the new kind, hides the arrow and waits 0.2
            // seconds; the next one finds the kinds equal and points. A change between two widgets
            // skips the pause.
            if (std::exchange(_lastShownType, type) == type && arrow) {
                // Repeated each frame so that the arrow keeps up with moving targets.
                PointTo(*arrow);
                co_await Frame::Next(token);
            } else {
                Hide();
                co_await Frame::Delay(SettleTime, TimeKind::Real, token);
            }
        }
        Hide();
    }
    _check.End(token);
}

bool CursorMarkerTool::RefillHighlightData() {
    _highlightData.clear();
    const MapView* view = Holder::AppViews->GetCurrentMapView();
    if (!view) return false;
    // A held widget is given up once it no longer exists. Held objects and positions stay until
    // they are cleared.
    if (_held && !_held->PositionOrObject() && !_held->UITarget) _held = nullptr;
    // While an entry is held it is the only one, whatever the view recommends.
    if (_held) {
        _highlightData[_held->Type] = {_held};
        return true;
    }
    // The container is copied but its entries are shared, so the targets found below are written
    // into the view's own entries. They are looked up on each pass because forms open and close
    // meanwhile.
    _highlightData = view->RecommendedArrowData;
    for (const auto& [type, arrows] : _highlightData)
        for (const Ref<ArrowData>& arrow : arrows)
            arrow->UITarget =
                Holder::UIFormManager->GetTransformByNameInActiveCanvas(arrow->FormName, arrow->WidgetName);
    // Help is only a substitute for when the view recommends nothing.
    if (_highlightData.empty() && view->HelpArrowData)
        _highlightData[view->HelpArrowData->Type] = {view->HelpArrowData};
    return !_highlightData.empty();
}

// Once an entry names the tool that the player works with, those of other tools don't count.
static Ref<ArrowData> VisibleWidget(const std::vector<Ref<ArrowData>>& arrows) {
    const MapView* view = Holder::AppViews->GetCurrentMapView();
    const Ref<ToolBase> tool = view ? view->ActiveTool() : nullptr;
    if (!tool) return nullptr;
    const std::string_view name = ClassInfo::Of(*tool->GetLatestChildOrOurself()).Name();
    const auto isOfTool = [name](const Ref<ArrowData>& arrow) { return arrow->ToolName == name; };
    // Decided over all entries, visible or not. If the widget of the present tool is hidden, the
    // result is therefore null and not the widget of another tool.
    const bool namesTool = std::ranges::any_of(arrows, isOfTool);
    const auto found = std::ranges::find_if(arrows, [&](const Ref<ArrowData>& arrow) {
        return (!namesTool || isOfTool(arrow)) && arrow->UITarget &&
               arrow->UITarget->GetSceneObject().ActiveInHierarchy();
    });
    return found == arrows.end() ? nullptr : *found;
}

Ref<ArrowData> CursorMarkerTool::ActiveArrow() const {
    for (const auto& [type, arrows] : _highlightData) {
        if (type == ArrowDataType::FORMS_DATA_KEY) {
            // If no widget is visible the search goes on, so an object or a position can still
            // have its turn.
            if (Ref<ArrowData> widget = VisibleWidget(arrows)) return widget;
        } else if (type != ArrowDataType::NONE && !arrows.empty() && UIScreenshoter::ScreenshotCounter == 0) {
            return arrows.front(); // Otherwise a picture covers the map.
        }
    }
    return nullptr;
}

// ---- A tap on the arrow is one on what it points at.

void CursorMarkerTool::OnArrowClicked(const UIEventArgs& args) {
    // Keeps the tool alive to the end of this method, whatever the handlers of OkClicked do.
    const Ref self(this);
    OkClicked(args);
    // Asked only after the handlers have run, since one of them may call Clear. The data is then
    // empty and the tap ends here.
    const Ref<ArrowData> arrow = ActiveArrow();
    if (!arrow) return;
    if (!arrow->PositionOrObject()) return ClickWidget(&arrow->UITarget->GetSceneObject());
    const BuilderMapView* city = Holder::AppViews->CityMapView();
    const auto home = city ? As<MainBuilderTool>(city->ActiveTool()) : nullptr;
    // With a target object in the city the tap selects it directly, without needing a ray to hit
    // it. In all other cases a touch at the arrow's position is passed to the camera controls.
    if (home && city->TargetMapObj && Holder::LibModel->TutorialCompleted())
        return home->AddSelectedTool(city->TargetMapObj.get(), /*isMoving=*/false);
    Holder::GameCamera->DragControl()->TouchWithRay(arrow->Position);
    Holder::GameCamera->RaycastControl()->OnTouch(arrow->Position);
}

} // namespace orvanta
