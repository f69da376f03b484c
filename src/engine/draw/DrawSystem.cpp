/*
 * Runs a frame from the sprite requests through the cameras to the overlays. RenderFrame draws
 * into the screen picture kept by DrawWorld, and Present later shows that picture on the window.
 * Two flags in this file let painting wait until somebody reads the screen. Much of the rest
 * passes straight on to Device, DrawWorld or the current camera's pass.
 */
#include "engine/draw/DrawSystem.h"

#include "engine/base/Log.h"
#include "engine/draw/CameraPass.h"
#include "engine/draw/DrawWorld.h"
#include "engine/draw/Lines.h"
#include "engine/draw/Material.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/Painter.h"
#include "engine/draw/SpriteRequests.h"
#include "engine/draw/particles/Particles.h"

#include <SDL2/SDL.h>

namespace orvanta {

// SDL takes these only while its video runs.
uint32_t DrawSystem::WindowFlags() {
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    // Everything is drawn into a picture of our own first.
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
    return SDL_WINDOW_OPENGL;
}

void DrawSystem::Start(SDL_Window* window) {
    Device::Start(window);
}

void DrawSystem::Stop() {
    Device::Stop();
}

void DrawSystem::StepParticles() {
    DrawWorld& world = DrawWorld::Get();
    world.Particles.ForEach([](ParticleSystem& system) { system.Step(); });
    world.Trails.ForEach([](TrailRenderer& trail) { trail.Step(); });
}

// A handler that fails costs the picture of this camera, not of the others.
static void RenderGuarded(Camera& camera) {
    try {
        camera.Render();
    } catch (...) {
        Log::Write(std::current_exception(), &camera);
    }
}

void DrawSystem::RenderFrame() {
    DrawWorld& world = DrawWorld::Get();
    SpriteRequests::Raise();
    TargetPicture& screen = world.ReadyScreen();
    screen.Cleared = {0, 0, 0, 1};
    // Without a device only this clearing is left out here: the cameras still run, and so do the
    // overlays.
    if (Device::IsOn()) {
        Painter::Get().Begin(screen, {0, 0, static_cast<float>(screen.Width), static_cast<float>(screen.Height)});
        Painter::Get().Clear(&screen.Cleared, true);
    }
    // Handlers may end some of them.
    static std::vector<Ref<Camera>> cameras;
    // The lowest depth comes first, and equal ones follow as they were enabled.
    world.Cameras.ForEach([](Camera& camera) {
        const auto depthOf = [](const Ref<Camera>& other) { return other->Depth(); };
        // The upper bound lies behind cameras of equal depth: with 0 and 5 in the list, another 0
        // goes between them.
        cameras.insert(std::ranges::upper_bound(cameras, camera.Depth(), {}, depthOf), &camera);
    });
    // Whether a camera is enabled is asked just before its turn, since handlers of an earlier one
    // may have switched it off.
    for (const Ref<Camera>& camera : cameras)
        if (camera->IsActiveAndEnabled()) RenderGuarded(*camera);
    // Lets go of the cameras but keeps the storage for the next frame.
    cameras.clear();
    CameraPass::DrawOverlays(screen);
    screen.Finish();
    world.FinishFrame();
}

// With these starting values the screen counts as painted, so Present shows it and reading it
// starts no extra frame.
static bool paintsForReaders = false, isScreenPainted = true;

void DrawSystem::PaintScreenForReaders() {
    paintsForReaders = true;
    isScreenPainted = false;
}

bool DrawSystem::IsScreenPainted() {
    return isScreenPainted;
}

void DrawSystem::BeforeReadingScreen() {
    // A read from within a camera's pass must not start a frame inside that frame.
    if (!paintsForReaders || CameraPass::Current()) return;
    // True just while this frame runs, for whoever asks during it. Afterwards it is false again,
    // so Present stays idle and the next read paints anew.
    isScreenPainted = true;
    RenderFrame();
    isScreenPainted = false;
}

void DrawSystem::Present() {
    if (!isScreenPainted) return;
    const TargetPicture& screen = DrawWorld::Get().ScreenPicture();
    if (screen.IsCreated()) Device::ShowOnWindow(screen.ReadFramebuffer(), screen.Width, screen.Height);
}

void DrawSystem::AddSource(DrawSource& source) {
    DrawWorld::Get().Sources.Add(source);
}

void DrawSystem::RemoveSource(DrawSource& source) {
    DrawWorld::Get().Sources.Remove(source);
}

void DrawSystem::DrawNow(const Mesh& mesh, const Matrix4& placement, const Material& material) {
    // Outside a camera's pass there is nothing to draw into, and the call does nothing.
    if (CameraPass* pass = CameraPass::Current()) pass->DrawNow(mesh, placement, material);
}

bool DrawSystem::IsDeviceOn() {
    return Device::IsOn();
}

const DeviceFacts& DrawSystem::Facts() {
    return Device::Facts();
}

int64_t DrawSystem::MemoryInUse() {
    return DeviceMemory::Total;
}

std::string_view DrawSystem::ColorSpace() {
    return "Gamma";
}

void DrawSystem::LoseDevice() {
    Device::Lose();
}

} // namespace orvanta
