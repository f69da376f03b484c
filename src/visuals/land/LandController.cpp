/*
 * Subscribes to the camera's raycast hits and answers them by casting the ray again into the
 * physics world. The tag of the nearest collider decides between the minerals popup and the
 * uranium popup, which the main builder tool opens. Subscribing is tried from the frame update
 * until a raycast control is found, and it is undone when the component is removed.
 */
#include "app/root/AppGlobalState.h"
#include "app/root/AppViews.h"
#include "config/GlobalConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/scene/Fields.h"
#include "engine/world/Collider.h"
#include "engine/world/Physics.h"
#include "tools/hud/MainBuilderTool.h"
#include "ui/hud/UIFormResources.h"
#include "views/base/BuilderMapView.h"
#include "visuals/camera/CameraRaycastControl.h"
#include "visuals/camera/GameCamera.h"

namespace orvanta {

// A tap on a deposit of the land tells about its resource, while no screen is open on the home base.
class LandController : public Component {
public:
    // Scales the reported hit distance before the second cast; above 1 the ray reaches a little
    // beyond the reported point.
    float DistanceHitIncreaseCoef = 1;

    // The camera may not exist yet when this component starts, so the attempt is repeated each
    // frame. Once the control is held, the call returns at once and the callback is not added
    // twice.
    void OnFrame() override { SubscribeToRaycastHit(); }
    void OnRemoved() override {
        // The pair must match the one given to Add, or the callback would keep pointing at a
        // removed component.
        if (_control) _control->OnRaycastHitWithRayParamCallback.Remove({this, &LandController::Touched});
    }

private:
    void SubscribeToRaycastHit() {
        const GameCamera* camera = StaticDependenciesHolder::GameCamera.Get();
        if (_control || !camera) return;
        _control = camera->RaycastControl();
        if (_control) _control->OnRaycastHitWithRayParamCallback.Add({this, &LandController::Touched});
    }

    void Touched(const Ray& ray, float distance) {
        if (StaticDependenciesHolder::AppGlobalState->AppState != AppState::Builder) return;
        const BuilderMapView* view = StaticDependenciesHolder::AppViews->CityMapView();
        const Ref<MainBuilderTool> tool = view ? As<MainBuilderTool>(view->ActiveTool()) : nullptr;
        // While a child tool is open, the tap is left alone and no popup is shown.
        if (!tool || tool->ChildTool()) return;
        // The length is held between 1 and 2^31. With a coefficient of 1.5, a distance of 20 gives
        // 30, while 0.4 gives 0.6 and is raised to 1.
        const auto hit = Physics::RaycastNearest(ray, std::clamp(DistanceHitIncreaseCoef * distance, 1.0f, 0x1p31f));
        const std::string_view tag = hit ? std::string_view(hit->HitCollider->GetSceneObject().Tag()) : "";
        if (tag == GlobalConstants::LandMineralTag)
            tool->OnClickedForPopupHandler(UIFormResources::GetMineralsInfoPopupParams().get());
        if (tag == GlobalConstants::LandUraniumTag)
            tool->OnClickedForPopupHandler(UIFormResources::GetUraniumInfoPopupParams().get());
    }

    Handle<CameraRaycastControl> _control; // set once we listen to it
    BOOST_DESCRIBE_CLASS(LandController, (Component), (DistanceHitIncreaseCoef), (), ())
};

static const Registered<LandController> registered;

} // namespace orvanta
