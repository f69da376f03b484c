/*
 * Fills the graphics, camera and physics menus of the debug tool with rows whose work is done on a
 * click, through lambdas that reach the render, benchmark, camera and quality managers. What a row
 * must remember between clicks sits in the two DebugForm objects, in function statics, in a
 * lambda's own captured flag or in the manager it changes. Several camera rows and the physics row
 * capture references taken while the menu is built, so those managers have to outlive the rows. A
 * form loads asynchronously, and the click that starts it does not wait for the end.
 */
#include "debug/console/DebugTool.h"
#include "config/ConfigConstants.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "debug/benchmarks/BenchmarkManager.h"
#include "debug/console/DebugMenu.h"
#include "debug/console/GraphicsDebugHUDHelper.h"
#include "engine/base/Container.h"
#include "engine/base/text/Format.h"
#include "engine/draw/Camera.h"
#include "engine/motion/VirtualCamera.h"
#include "engine/scene/Screen.h"
#include "engine/scene/assets/AssetCatalogue.h"
#include "engine/ui/Canvas.h"
#include "render/managers/SceneRenderMgr.h"
#include "render/quality/FpsCounter.h"
#include "render/quality/QualityManager.h"
#include "views/battle/WaypointHUD.h"
#include "visuals/camera/CameraDragControl.h"
#include "visuals/camera/CameraHeightControl.h"
#include "visuals/camera/CameraRotationControl.h"
#include "visuals/camera/CameraViewControl.h"
#include "visuals/camera/CinematicReplayCamera.h"
#include "visuals/camera/FlyBy.h"
#include "visuals/camera/GameCamera.h"
#include "visuals/camera/UICamera.h"
#include "visuals/story/CameraTargeter.h"

namespace orvanta {

namespace {

// Three states follow from the two members: both empty means hidden, a valid Asset without Shown
// means loading, and both set means visible. Asset is held for as long as the copy made from it is
// shown.
struct DebugForm { // a template of the asset catalogue that a row shows and takes away
    const std::string_view Address;
    AssetReference<SceneObject> Asset;
    Handle<SceneObject> Shown;

    Task<> Toggle() {
        // Hiding clears Shown before the object is destroyed and then releases the asset, so the
        // next click finds the form hidden and loads it again.
        if (Shown) {
            DestroyObject(std::exchange(Shown, {}));
            Asset.Release();
            co_return;
        }
        if (Asset.Current().IsValid()) co_return; // It is on its way.
        // The reference goes into the member before the wait, so a second click during the load
        // can find it there and leave without starting another.
        Asset = AssetReference<SceneObject>(std::string(Address));
        try {
            const Handle<SceneObject> form = co_await Asset.Load().Wait();
            Shown = SceneObject::Instantiate(*form);
            // The template has to carry a Canvas, and the UI camera must exist by the time the
            // load ends.
            Shown->GetComponent<Canvas>()->SetWorldCamera(Holder::UICamera->CameraComponent);
        } catch (const std::exception&) {
            // The next try can then succeed.
            Asset.Release();
            // The error still goes on to whoever runs the task; only the asset is cleaned up here.
            throw;
        }
    }
};

// Both forms live as long as the program, which Toggle needs: its coroutine goes on using the
// object after the click has returned.
DebugForm switchBackplateMaterialForm{"UIFormSwitchBackplateMaterial_Debug", {}, {}};
DebugForm testPomShaderForWebGLForm{"UIFormTestPomShaderForWebGL_Debug", {}, {}};

} // namespace

static void ToggleHalfResolution() {
    // Read once, on the first call, while the screen still has its full size. Reading it on each
    // call would halve an already halved size.
    static const Resolution full = Screen::CurrentResolution();
    static bool isHalf = false;
    isHalf = !isHalf;
    // From 1920x1080 the first call gives 960x540 and the second 1920x1080 again. The division
    // drops a remainder, so a width of 1365 becomes 682.
    const int32_t part = isHalf ? 2 : 1, width = full.Width / part, height = full.Height / part;
    zoLog::Info("DebugTool", Format("Setting {0} resolution:{1}x{2} at {3}", isHalf ? "half" : "full", width, height,
                                    full.RefreshRate));
    Screen::SetResolution(width, height, /*fullScreen=*/true, full.RefreshRate);
}

void DebugTool::AddGraphicsMenu() {
    constexpr std::string_view menu = DebugMenu::GraphicsMenu;
    AddButton(menu, "Show/Hide FPS", [] { OnFpsInfoClicked(!FpsCounter::FPSEnabled()); });
    AddButton(menu, "Show/Hide BackplateOptions", [] { switchBackplateMaterialForm.Toggle().Forget(); });
    AddButton(menu, "Show/Hide TestPomShaderOnWebGl", [] { testPomShaderForWebGLForm.Toggle().Forget(); });
    // The state is asked of the overlay itself on each click, so the row stays right even if
    // something else has switched the overlay.
    AddButton(menu, "Show/Hide GraphicsDebugHUD", [this] {
        GraphicsDebugHUDHelper& overlay = _services.Get<GraphicsDebugHUDHelper>();
        overlay.SetEnable(!overlay.Enable());
    });
    // The flag belongs to this lambda, hence the mutable. It starts at false, so the first click
    // shows the group, and it does not notice changes made elsewhere.
    AddButton(menu, "Show/Hide Preview Objects Group", [shown = false]() mutable {
        shown = !shown;
        SceneRenderMgr::instance().SetActiveRenderToPreviewGroup(shown);
    });
    AddButton(menu, "Show/Hide Fake battle HUD", [shown = false]() mutable {
        shown = !shown;
        SceneRenderMgr::instance().ToggleFakeBattleHUDHandler(shown);
    });
    AddButton(menu, "Show/RUN FULL BENCHMARK", [this] {
        Holder::BenchmarkManager->StartBenchmark(/*withExitGame=*/false);
        CloseForm();
    });
    AddButton(menu, "Toggle half resolution", [] { ToggleHalfResolution(); });
}

static void EnableCinematicCamera() {
    // The search has to include inactive objects, since the one to be switched on may be inactive.
    // If none is found, nothing happens.
    if (CameraTargeter* camera = SceneObject::FindComponent<CameraTargeter>(Search::WithInactive))
        camera->GetSceneObject().SetActive(true);
}

// Without a brain on the main camera no virtual camera can take over.
static void SwitchCinematicReplays() {
    // A reference, so the lines below change the replay setting itself and not a copy.
    bool& isOn = CinematicReplayCamera::AutoReplayEnabled;
    isOn = !isOn;
    const Handle<Camera>& main = Holder::GameCamera->ViewControl()->mainCamera;
    CameraBrain* brain = main ? main->GetComponent<CameraBrain>() : nullptr;
    // With no brain the setting falls back to false whichever way it was being switched: off to on
    // ends at off, and on to off stays off.
    if (brain)
        brain->SetEnabled(isOn);
    else
        isOn = false;
}

void DebugTool::AddCameraMenu() {
    constexpr std::string_view menu = DebugMenu::CameraMenu;
    GameCamera& camera = *Holder::GameCamera;
    AddButton(menu, "Toggle camera height", [this, &camera] {
        CloseForm();
        camera.HeightControl()->SwitchPerfomanceMode();
    });
    AddButton(menu, "Initiate camera FlyBy", [this] {
        CloseForm();
        Holder::FlyBy->Play();
    });
    AddButton(menu, "Reset camera", [this, &camera] {
        CloseForm();
        camera.SetTutorMode(false);
    });
    // The flag is only ever set to true by this row. Tutor mode is added just when the HUD reports
    // a fly-by, and the form stays open.
    AddButton(menu, "Waypoints HUD", [this, &camera] {
        WaypointHUD::showWaypointHUD = true;
        if (_services.Get<WaypointHUD>().IsFlyBy) camera.SetTutorMode(true);
    });
    AddButton(menu, "Enable cinematic camera", [] { EnableCinematicCamera(); });
    AddCheckBox(menu, "Use cinematic camera in replay", CinematicReplayCamera::AutoReplayEnabled,
                [] { SwitchCinematicReplays(); });
    // These two cannot be taken back.
    AddCheckBox(menu, "Disable drag camera lerp", camera.DragControl()->DragLerpDisabled,
                [&camera] { camera.DragControl()->DragLerpDisabled = true; });
    AddCheckBox(menu, "Disable rotate camera lerp", camera.RotationControl()->DragLerpDisabled,
                [&camera] { camera.RotationControl()->DragLerpDisabled = true; });
}

void DebugTool::AddPhisicsMenu() {
    QualityManager& quality = *Holder::QualityManager;
    // The value is read again at the click and its opposite goes through SetPhysics, so the
    // manager makes the change itself.
    AddCheckBox(DebugMenu::PhysicsMenu, "PHYSICS ENABLED", quality.PhysicsEnabled,
                [&quality] { quality.SetPhysics(!quality.PhysicsEnabled); });
    AddSwitch(DebugMenu::PhysicsMenu, "Walls collider enabled", ConfigConstants::WallsCollision);
}

} // namespace orvanta
