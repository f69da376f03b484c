/*
 * Opens the information popup for minerals or uranium when the player hits its collider, provided
 * that he is in his base with no other tool open.
 */
#include "views/base/MapResourceCollider.h"

#include "app/root/AppGlobalState.h"
#include "app/root/AppViews.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/scene/Fields.h"
#include "tools/hud/MainBuilderTool.h"
#include "ui/hud/UIFormResources.h"
#include "views/base/BuilderMapView.h"

namespace orvanta {

bool MapResourceCollider::OnHit() {
    if (StaticDependenciesHolder::AppGlobalState->AppState != AppState::Builder) return false;
    const BuilderMapView* home = StaticDependenciesHolder::AppViews->CityMapView();
    const Ref<ToolBase> tool = home ? home->ActiveTool() : nullptr;
    // A child tool means that something is selected or open, and the hit is then left to others.
    if (!As<MainBuilderTool>(tool.get()) || tool->ChildTool()) return false;
    if (_resource == Resource::Mineral)
        tool->OnClickedForPopupHandler(UIFormResources::GetMineralsInfoPopupParams().get());
    else if (_resource == Resource::Uranium)
        tool->OnClickedForPopupHandler(UIFormResources::GetUraniumInfoPopupParams().get());
    else
        zoLog::Error(this, "Unknown MapResourceCollider.Resource value");
    // The hit counts as handled even if the resource was unknown and only an error was logged.
    return true;
}

static const Registered<MapResourceCollider> registered;

} // namespace orvanta
