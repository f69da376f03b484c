#include "tools/chain/Placing.h"

#include "battle/objects/MapObject.h"
#include "battle/paths/MapGeometry.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/values/Int2.h"
#include "render/managers/PlateRenderMgr.h"
#include "render/managers/SceneRenderMgr.h"
#include "render/pools/MasterAudioHelper.h"
#include "visuals/buildings/SceneChessViewController.h"
#include "visuals/camera/CameraDragControl.h"
#include "visuals/camera/GameCamera.h"

namespace orvanta {

std::optional<Vector3> Placing::FindHold(const MapObject& object, const Vector3& finger) {
    const Int2 touched = CellOf(finger), own = CellOf(object.DestinationXZ());
    if (!MapObject::CoordIsInsideObject(own, touched, object.Width(), object.Height(), /*strict=*/false)) return {};
    return (own - touched).ToVector3_XZ();
}

Int2 Placing::DragTarget(const Vector3& finger, const Vector3& offset, int32_t width, int32_t height) {
    const auto inside = [](float middle, int32_t size) {
        const auto low = float(MapGeometry::GetLowBorder() + size / 2);
        const auto high = float(MapGeometry::GetHighBorder() - size / 2 - size % 2);
        return middle < low ? low : std::min(middle, high);
    };
    const Vector3 middle{inside(finger.x + offset.x, width), 0, inside(finger.z + offset.z, height)};
    return CellOf(CellOf(middle - offset).ToVector3_XZ() + offset);
}

void Placing::AllowCameraDrag(bool allowed) {
    StaticDependenciesHolder::GameCamera->DragControl()->SetCameraDrag(allowed);
}

void Placing::ShowGrid(bool shown) {
    if (SceneChessViewController* grid = SceneRenderMgr::GetChessViewController())
        shown ? grid->ShowChess(/*smooth=*/true) : grid->HideChess(/*smooth=*/true);
}

void Placing::HidePlates() {
    SelectRepairPlateRenderMgr::instance().Hide();
    IncreaseDamagePlateRenderMgr::instance().Hide();
}

void Placing::PlaySound(std::string_view name) {
    MasterAudioHelper::Play2DSound("buildings", name);
}

} // namespace orvanta
