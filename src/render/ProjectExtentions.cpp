/*
 * Hands a notification to the map view's active tool if that is an initialized MainBuilderTool and
 * the camera mode is normal. Otherwise, also for a null map view, it joins the shared
 * Notifications list.
 */
#include "render/ProjectExtentions.h"

#include "app/StaticDependenciesHolder.h"
#include "tools/builder/MainBuilderTool.h"
#include "views/MapView.h"
#include "visuals/GameCamera.h"

namespace orvanta {

void ProjectExtentions::AddNotification(MapView* mapView, Ref<INotification> notification) {
    const auto tool = As<MainBuilderTool>(mapView ? mapView->ActiveTool() : nullptr);
    if (tool && tool->Initialized() && StaticDependenciesHolder::GameCamera->GameCameraMode() == CameraMode::Normal)
        tool->SetLastNotification(std::move(notification));
    else
        MainBuilderTool::Notifications.push_back(std::move(notification));
}

} // namespace orvanta
