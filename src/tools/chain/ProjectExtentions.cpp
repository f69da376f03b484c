/*
 * Hands a notification straight to the active builder tool if that is initialised and the camera
 * is in its normal mode, and otherwise appends it to the shared queue, also when the map view is
 * null.
 */
#include "tools/chain/ProjectExtentions.h"

#include "core/services/StaticDependenciesHolder.h"
#include "tools/hud/MainBuilderTool.h"
#include "views/map/MapView.h"
#include "visuals/camera/GameCamera.h"

namespace orvanta {

void ProjectExtentions::AddNotification(MapView* mapView, Ref<INotification> notification) {
    const auto tool = As<MainBuilderTool>(mapView ? mapView->ActiveTool() : nullptr);
    if (tool && tool->Initialized() && StaticDependenciesHolder::GameCamera->GameCameraMode() == CameraMode::Normal)
        tool->SetLastNotification(std::move(notification));
    else
        MainBuilderTool::Notifications.push_back(std::move(notification));
}

} // namespace orvanta
