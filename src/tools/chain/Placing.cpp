/*
 * Turns finger positions on the ground into map objects, holds and target cells, and switches the
 * camera drag, grid, plates and sounds that go with placing. FindHold measures the offset from the
 * touched cell to the object's when the finger comes down, and DragTarget takes that offset on
 * later moves to find the object's new cell. Nothing is stored here between calls, so the caller
 * keeps the offset.
 */
#include "tools/chain/Placing.h"

#include "battle/objects/MapObject.h"
#include "battle/paths/MapGeometry.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/values/Int2.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Transform.h"
#include "engine/ui/input/Input.h"
#include "render/managers/PlateRenderMgr.h"
#include "render/managers/SceneRenderMgr.h"
#include "render/pools/MasterAudioHelper.h"
#include "tools/chain/ToolForms.h"
#include "tools/selection/SelectRowOfWallsTool.h"
#include "ui/selection/UIFormSelectedObject.h"
#include "views/map/SeenObject.h"
#include "visuals/buildings/SceneChessViewController.h"
#include "visuals/camera/CameraDragControl.h"
#include "visuals/camera/GameCamera.h"

namespace orvanta {

static bool IsOverFootprint(const MapObject& object, const Vector3& point) {
    return MapObject::CoordIsInsideObject(Placing::CellOf(object.DestinationXZ()), Placing::CellOf(point),
                                          object.Width(), object.Height(), /*strict=*/false);
}

MapObject* Placing::ObjectUnder(const Vector3& finger, const ToolBase& tool) {
    MapObject* seen = SeenObject::On(SeenObject::RayTo(finger), *tool.View()).Object;
    const bool isExact = Input::PressedByMouse(); // A finger may land beside what it means.
    return seen || isExact ? seen : tool.FindObjectForPosition(CellOf(finger));
}

bool Placing::IsOnModel(const MapObject& object, const Vector3& finger) {
    const Transform* model = object.ObjectTransform();
    const Camera* camera = StaticDependenciesHolder::GameCamera->MainCamera();
    if (!model || !camera || IsOverFootprint(object, finger)) return false;
    const Vector3 eye = camera->GetTransform().Position();
    const float foot = model->Position().y, top = foot + float(std::max(object.Width(), object.Height()));
    constexpr float step = 0.5f;
    // Walks from the touched ground point towards the camera and tests what lies below each
    // sample. The fraction of the way is height / eye.y: with the eye at 20, a height of 5 is a
    // quarter of it. A 3x3 object whose foot is at 1 is sampled from 1 to 4, and the second
    // condition keeps the samples below the eye.
    for (float height = foot; height <= top && height < eye.y; height += step)
        if (IsOverFootprint(object, Lerp(finger, eye, height / eye.y))) return true;
    return false;
}

std::optional<Vector3> Placing::FindHold(const MapObject& object, const Vector3& finger) {
    if (!IsOverFootprint(object, finger) && !IsOnModel(object, finger)) return {};
    // Counted in whole cells: an object at (12, 8) touched at cell (10, 9) gives the offset (2, 0,
    // -1).
    return (CellOf(object.DestinationXZ()) - CellOf(finger)).ToVector3_XZ();
}

Int2 Placing::DragTarget(const Vector3& finger, const Vector3& offset, int32_t width, int32_t height) {
    const auto inside = [](float middle, int32_t size) {
        const auto low = float(MapGeometry::GetLowBorder() + size / 2);
        // An odd size needs one more cell on the high side. With borders 0 and 40, a size of 3
        // keeps the middle within 1 to 38, and a size of 4 within 2 to 38.
        const auto high = float(MapGeometry::GetHighBorder() - size / 2 - size % 2);
        return middle < low ? low : std::min(middle, high);
    };
    const Vector3 middle{inside(finger.x + offset.x, width), 0, inside(finger.z + offset.z, height)};
    // The offset comes off before the rounding and goes back on afterwards, so it is the finger's
    // cell that snaps, after the clamping, and the hold stays the same.
    return CellOf(CellOf(middle - offset).ToVector3_XZ() + offset);
}

void Placing::PutDownHeld(const ToolBase& root) {
    const Ref<ToolBase> holder = root.ChildTool();
    if (!As<SelectObjectTool>(holder) && !As<SelectRowOfWallsTool>(holder)) return; // A new building has its price.
    const Ref<SelectedObjectData> accept = holder->GetSelectedObjectButtonData("accept");
    auto* bar = holder->GetForm<UIFormSelectedObject>();
    // Goes through the bar's own click handler, as a press of the button does. Without an enabled
    // button the object stays held.
    if (bar && accept && !accept->disabled) bar->ClickHandler("accept");
}

void Placing::AllowCameraDrag(bool allowed) {
    StaticDependenciesHolder::GameCamera->DragControl()->SetCameraDrag(allowed);
}

void Placing::ShowGrid(bool shown) {
    if (SceneChessViewController* grid = SceneRenderMgr::GetChessViewController()) {
        if (shown)
            grid->ShowChess(/*smooth=*/true);
        else
            grid->HideChess(/*smooth=*/true);
    }
}

void Placing::HidePlates() {
    SelectRepairPlateRenderMgr::instance().Hide();
    IncreaseDamagePlateRenderMgr::instance().Hide();
}

void Placing::PlaySound(std::string_view name) {
    MasterAudioHelper::Play2DSound("buildings", name);
}

} // namespace orvanta
