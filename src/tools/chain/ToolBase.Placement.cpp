/*
 * Finds cells for buildings and runs the preview of a new one. PreviewObject has the view create
 * the preview, looks for a visible free place near the middle of the map, lifts the model there
 * and fills the action bar. The other methods turn a tap into a cell and test it against the map's
 * bounds, the buildable area and the objects standing there. The preview lives in the view, the
 * button data in _selectedObjectButtonsData, which must be filled before the accept button can be
 * priced or switched.
 */
#include "tools/chain/ToolBase.h"

#include "battle/objects/MapObject.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Feature.h"
#include "config/GlobalConstants.h"
#include "config/Names.h"
#include "config/texts/ObjectsManipulationStrings.h"
#include "config/texts/ShopStrings.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/values/Int2.h"
#include "engine/base/Enums.h"
#include "engine/base/Ref.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Transform.h"
#include "localisation/L10N.h"
#include "localisation/TextHelper.h"
#include "model/world/LibModel.h"
#include "render/managers/PlateRenderMgr.h"
#include "sync/commands/BuildingActions.h"
#include "tools/chain/Placing.h"
#include "tools/chain/ToolForms.h"
#include "tools/selection/SelectObjectTool.h"
#include "ui/selection/SelectedObjectData.h"
#include "ui/selection/UIFormSelectedObject.h"
#include "views/map/MapView.h"
#include "views/map/SeenObject.h"
#include "visuals/camera/CameraRaycastControl.h"
#include "visuals/camera/GameCamera.h"

namespace orvanta {

using Texts = GlobalConstants::ObjectsManipulationStrings;

// A finger covers more than a cell, so on touch screens the nearest neighbour counts too.
MapObject* ToolBase::FindObjectForPosition(Int2 hitPos) const {
    // An exact hit wins, and a desktop interface looks no further.
    MapObject* nearest = View()->FindObjectForPosition(hitPos);
    if (nearest || Feature::DesktopUI()) return nearest;
    int32_t least = std::numeric_limits<int32_t>::max();
    for (int32_t dx = -1; dx <= 1; ++dx) {
        for (int32_t dy = -1; dy <= 1; ++dy) {
            MapObject* found = View()->FindObjectForPosition(hitPos + Int2(dx, dy));
            // Squared distance is enough for comparing: a side neighbour counts 1, a diagonal one
            // 2. With objects at (-1, -1) and (1, 0) the first is found with 2 and then replaced
            // by the second with 1. On a tie the one found first stays.
            if (!found || dx * dx + dy * dy >= least) continue;
            nearest = found;
            least = dx * dx + dy * dy;
        }
    }
    return nearest;
}

Int2 ToolBase::GetCenterPosition() const {
    // The cell under the middle of the screen, which need not be the middle of the map.
    return Placing::CellOf(Holder::GameCamera->RaycastControl()->GetRaycastFromCenter());
}

// Whether it shows from corner to corner once the camera looks at it.
static bool IsInSight(const MapView& view, const Footprint& cells, const Vector3& sight) {
    // For cells 2 to 4 the corners lie at 1.6 and 4.4. Each ray starts 100 units back against the
    // line of sight, so that it meets what stands between the camera and the ground.
    constexpr float toCorner = 0.4f, away = 100;
    for (const float x : {float(cells.low.x) - toCorner, float(cells.high.x) + toCorner})
        for (const float y : {float(cells.low.y) - toCorner, float(cells.high.y) + toCorner})
            if (SeenObject::On({Vector3{x, 0, y} - sight * away, sight}, view).Object) return false;
    return true;
}

// The nearest place that the player sees: free, before what stands in the middle, and with open ground around it.
static std::optional<Int2> FindPlaceInSight(const MapView& view, int32_t height, int32_t width) {
    const Vector3 sight = StaticDependenciesHolder::GameCamera->MainCamera()->GetTransform().Forward();
    // Walks outward from cell (0, 0) in diamonds where |x| + |y| equals the distance, so the first
    // hit is the nearest by that measure. At distance 2, x = -1 gives y = -1 and y = 1; at the
    // tips both values of y are 0 and the same cell is tried twice.
    for (int32_t distance = 0; distance < MapView::MapSize; ++distance) {
        for (int32_t x = -distance; x <= distance; ++x) {
            for (const int32_t y : {std::abs(x) - distance, distance - std::abs(x)}) {
                const Footprint room({x, y}, width, height);
                // A positive dot product with the sight direction means that the cell lies beyond
                // the middle as the camera looks. The tests run in order and stop at the first
                // failure, so the rays are cast just for places that are free and buildable.
                const bool isBehind = float(x) * sight.x + float(y) * sight.z > 0;
                if (!isBehind && MapView::IsInBuildableArea(room.low) && MapView::IsInBuildableArea(room.high) &&
                    view.FindObjectsForRect(room.low, room.high).empty() && IsInSight(view, room, sight))
                    return Int2(x, y);
            }
        }
    }
    return std::nullopt;
}

// What is small gets more room than it needs, as long as the base has some.
Int2 ToolBase::GetBuildingPositionForWidthHeightFromCenter(int32_t height, int32_t width) const {
    const MapView& view = *View();
    // A 1x1 building tries 3x3, then 2x2, then 1x1. A 4x3 one tries 4x4 alone, because the room is
    // square and does not go below the longer side. After that the view is asked for a position,
    // without the test of sight.
    for (int32_t room = std::max({width, height, 3}); room >= std::max(width, height); --room)
        if (const auto place = FindPlaceInSight(view, std::max(height, room), std::max(width, room))) return *place;
    return view.GetBuildingPosition({0, 0}, width, height, /*returnFirstInsideMap=*/false);
}

// True means blocked: a corner lies outside the buildable area or another object stands in the
// rectangle.
bool ToolBase::ObjectCanNotBePlacedOnPosition(MapObject& obj, Int2 pos) const {
    Int2 left, right;
    obj.GetRect(pos, left, right, /*strict=*/true);
    if (!MapView::IsInBuildableArea(left) || !MapView::IsInBuildableArea(right)) return true;
    // The object itself does not count, so a building can be moved to a place that overlaps its
    // present one.
    return std::ranges::any_of(View()->FindObjectsForRect(left, right), [&](auto& one) { return one.get() != &obj; });
}

bool ToolBase::CheckBounds(Int2 pos, MapObject& obj) const {
    Int2 left, right;
    // The corners are of no interest here and are thrown away.
    return CheckBounds(pos, obj.Width(), obj.Height(), left, right);
}

bool ToolBase::CheckBounds(Int2 pos, int32_t width, int32_t height, Int2& topLeftCorner,
                           Int2& bottomRightCorner) const {
    // Both corners are written before the test, so the caller has them even when the answer is
    // false. This asks for the map's bounds alone; the buildable area and other objects are left
    // to ObjectCanNotBePlacedOnPosition.
    MapObject::GetRect(pos, topLeftCorner, bottomRightCorner, width, height, /*strict=*/true);
    return View()->PositionIsInsideMap(topLeftCorner) && View()->PositionIsInsideMap(bottomRightCorner);
}

Int2 ToolBase::CheckAroundPositions(Int2 hitPosition, MapObject& obj) const {
    // The order is the preference: the tapped cell, its four sides, then the diagonals. If (5, 5)
    // and (5, 4) are blocked and (6, 5) is free, the answer is (6, 5).
    static constexpr Int2 steps[] = {{0, 0}, {0, -1}, {1, 0}, {0, 1}, {-1, 0}, {1, -1}, {1, 1}, {-1, 1}, {-1, -1}};
    for (const Int2& step : steps)
        if (CheckBounds(hitPosition + step, obj) && !ObjectCanNotBePlacedOnPosition(obj, hitPosition + step))
            return hitPosition + step;
    // With no free cell around, the tapped one comes back although it is blocked, so a result from
    // here is no proof that the object fits.
    return hitPosition;
}

// An empty result means that the tap leads nowhere within the map. Without a drag offset the cells
// around are tried; with one, just the bounds are checked and the target may be occupied.
std::optional<Int2> ToolBase::CellAfterTap(MapObject& obj, Int2 tapped, const Vector3* dragOffset) const {
    if (!CheckBounds(tapped, obj)) return std::nullopt;
    if (!dragOffset) return CheckAroundPositions(tapped, obj);
    // A tap on the cell where the object already is bound must not shift it by the offset.
    if (tapped == Placing::CellOf(obj.DestinationXZ())) return tapped;
    // The offset is added in world space and turned into a cell afterwards: a tap on (5, 5) with
    // an offset of 1 in x and -2 in z gives (6, 3).
    const Int2 target = Placing::CellOf(tapped.ToVector3_XZ() + *dragOffset);
    return CheckBounds(target, obj) ? std::optional(target) : std::nullopt;
}

// ---- The preview of a new building

static std::string PreviewTitle(const MapObject& preview) {
    // A localised name for this class and code comes first and stands without a level. Otherwise
    // the item's own name is used, with the level added from 1 upward.
    const std::string name = L10N::GetLocalizedL10NInfoClassIdOrCode(IntKey(preview.ClassId()), IntKey(preview.Code()),
                                                                     GlobalConstants::ItemsNamesLocalizationPrefix);
    if (!name.empty()) return name;
    const int32_t level = preview.GetLevel();
    return preview.ItemText("Name") + " " +
           (level < 1 ? "" : FormatOrAsIs(GlobalConstants::ShopStrings::LevelFormat.Text(), level));
}

// The rules tell how much: of some buildings each one costs more than the last.
static void ShowPrice(SelectedObjectData& accept, const MapObject& preview, int32_t newId) {
    const std::string name = preview.ItemText("BuildResource");
    const auto resource = EnumNamed<ResourceType>(name);
    const Int2 cell = preview.Position();
    // The price comes from a trial of the very command that builds, run dry, so nothing is spent.
    const auto build = New<BuildAction>(preview.Code(), newId, cell.x, cell.y, newId);
    build->DryRun();
    // The difference is negative when the player pays: -500 becomes a cost of 500. Nothing to pay,
    // or a resource name that the enum does not know, leaves the button without a price.
    const int32_t cost = -build->DiffInPath(WorldSections::User, "resources", name, /*dry=*/true);
    if (cost <= 0 || !resource) return;
    accept.additionalText2 = TextHelper::ToDigitNumber(cost);
    accept.resource1 = *resource;
    accept.additionalTextStyle2 = SelectedObjectData::GetTextStyleForUserResources(*resource, cost);
}

// False means that the task was cancelled or no preview came about; true also covers a preview
// without a scene object, for which nothing more is set up. Without setupPreviewObject the placing
// and the action bar are left to the caller.
Task<bool> ToolBase::PreviewObject(int32_t objCode, bool setupPreviewObject) {
    const Ref<MapView> view = View();
    co_await view->BeginPreview(Holder::ConfigQueryHelpers->GetConfigItemByCode(objCode), _token).Quietly();
    // The tool may have been cancelled during the wait, so this is asked before the preview is
    // touched.
    if (_token.IsCancelled()) co_return false;
    const Ref<MapObject> preview = view->PreviewObject;
    if (!preview) {
        zoLog::Debug(this, Format("Preview Object is Null. Code {0}", objCode));
        // With no preview there is nothing to place, so the child tool of the active tool is taken
        // away.
        if (const Ref<ToolBase> root = view->ActiveTool()) root->RemoveChildTool(false);
        co_return false;
    }
    if (!preview->GameObject()) co_return true;

    Placing::ShowGrid(true);
    if (preview->IsDroneBay()) SelectRepairPlateRenderMgr::instance().Show();
    if (preview->IsVoded()) IncreaseDamagePlateRenderMgr::instance().Show();
    preview->SetLayer(GameCamera::NoZOrderLayerIndex());
    if (!setupPreviewObject) co_return true;

    HoverPreviewAt(*preview,
                   GetBuildingPositionForWidthHeightFromCenter(preview->ItemInt("Height"), preview->ItemInt("Width")));
    SetupUIForm<UIFormSelectedObject>([this](UIFormSelectedObject& form) {
        // The preview is read from the view again, and the form is left alone if it has gone in
        // the meantime.
        const Ref<MapObject> shown = View()->PreviewObject;
        if (!shown) return;
        form.SetSelectedObjectInfo(PreviewTitle(*shown));
        std::vector<std::string> actions{"accept"};
        // Before the tutorial is completed the player gets no button to refuse the building.
        if (Holder::LibModel->TutorialCompleted()) actions.emplace_back(ActionNames::Refuse);
        // The list has to be stored first: the search for the accept button reads it, and the
        // price is written into the entry that Refresh then shows.
        _selectedObjectButtonsData = SelectObjectTool::PrepareButtonsData(IntKey(shown->ClassId()), actions, nullptr);
        if (const Ref<SelectedObjectData> accept = GetSelectedObjectButtonData("accept"))
            ShowPrice(*accept, *shown, View()->LastObjectId() + 1);
        form.Refresh(_selectedObjectButtonsData);
    });
    co_return true;
}

// The preview must have a scene object; PreviewObject returns early without one. The object itself
// is set on the ground at the cell, and the lift of 4 is added to wherever its model stands then.
void ToolBase::HoverPreviewAt(MapObject& preview, Int2 cell) {
    constexpr Vector3 lift{0, 4, 0};
    preview.GameObject()->GetTransform().SetPosition(
        MapObject::GetFixedPosition(cell, preview.Width(), preview.Height()));
    if (Transform* model = preview.ObjectTransform()) model->SetPosition(model->Position() + lift);
    preview.SetPosition(cell);
    preview.SetDestinationY(lift);
}

// ---- The action bar

Ref<SelectedObjectData> ToolBase::GetSelectedObjectButtonData(std::string_view action) const {
    // Returns the shared entry itself, not a copy, or null if the action has no button. Changes
    // made through it show up at the next refresh.
    for (const Ref<SelectedObjectData>& data : _selectedObjectButtonsData)
        if (data->actionName == action) return data;
    return nullptr;
}

void ToolBase::RefreshSelectObjectButton(std::string_view action, Ref<SelectedObjectData> data) {
    SetupUIForm<UIFormSelectedObject>(
        [name = std::string(action), data](UIFormSelectedObject& form) { form.RefreshButton(name, data); });
}

void ToolBase::UpdateAcceptButton(bool enable) {
    const Ref<SelectedObjectData> accept = GetSelectedObjectButtonData("accept");
    // There may be no accept button at all, and then there is nothing to switch.
    if (!accept) return;
    accept->disabled = !enable;
    // The first lesson goes on at any press of this button.
    const bool answers = !enable && Holder::LibModel->TutorialCompleted();
    // A preview in the view means that a new building is being placed; without one an existing
    // object is being moved.
    const LocalizedText& why = View()->PreviewObject ? Texts::CanNotBuildHere : Texts::CanNotMoveHere;
    // The reason is cleared when the button is enabled again, so that an old one does not linger.
    accept->WhyDisabled = answers ? why.Text() : "";
    RefreshSelectObjectButton("accept", accept);
}

} // namespace orvanta
