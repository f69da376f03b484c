// Draws a frame: every camera, then the pictures that lie over everything.
#pragma once

#include "engine/base/Maths.h"
#include "engine/base/Ref.h"
#include "engine/draw/Fwd.h"

struct SDL_Window;

namespace orvanta {

// Is one mesh of somebody who is no Renderer, such as the interface.
struct DrawItem {
    Handle<Mesh> Geometry;
    Matrix4 Placement;
    Handle<Material> Look;
    // Holds clip rectangle, softness and group alpha, and is good until `Rendered`.
    const PropertyBlock* Values = nullptr;
    int32_t Layer = 0, SortingOrder = 0;
    // Counts from the camera. A canvas has one for all, as equal ones keep the order of adding.
    float Distance = 0;
    // These are levels of picture masks, and 0 is none.
    uint8_t StencilTest = 0, StencilWrite = 0;
};

struct DrawCall;

class DrawList {
public:
    ~DrawList();
    DrawList();
    void Add(const DrawItem& item);

    // For this folder.
    void Add(const DrawCall& call);
    void Clear();
    // Gives the number of its first bone.
    int32_t StartSkin();
    void AddBone(const Matrix4& placement);
    const std::vector<DrawCall>& Calls() const { return _calls; }
    // Each bone takes three rows.
    std::span<const Vector4> Bones() const { return _bones; }

private:
    std::vector<DrawCall> _calls;
    std::vector<Vector4> _bones;
};

class DrawSource {
public:
    virtual ~DrawSource();
    // Finishes layout and meshes of what this camera will show.
    virtual void Prepare(Camera& camera) = 0;
    // Without a camera it draws over everything, in pixels, as debug panels do.
    virtual void Collect(const Camera* camera, DrawList& into) = 0;
};

struct DeviceFacts {
    std::string Name, Vendor, Version, Api;
    int32_t Id = 0, VendorId = 0, MemoryMegabytes = 0, ShaderLevel = 0, MaxTextureSize = 0, RenderTargetCount = 0;
};

// There is one for the program, and Application calls the first six functions.
class DrawSystem {
public:
    // Asks SDL for the right kind of window, so it is called before that is made.
    static uint32_t WindowFlags();
    // Without a window the device is off.
    static void Start(SDL_Window* window);
    static void Stop();
    // Steps trails too.
    static void StepParticles();
    // Renders every camera, then the sources once more without one.
    static void RenderFrame();
    static void Present();

    // For a program without a watcher: the screen is painted when somebody reads it. Textures are always painted.
    static void PaintScreenForReaders();
    static bool IsScreenPainted();
    static void BeforeReadingScreen();

    static void AddSource(DrawSource& source);
    static void RemoveSource(DrawSource& source);
    // May be called inside Camera::Rendered.
    static void DrawNow(const Mesh& mesh, const Matrix4& placement, const Material& material);

    static bool IsDeviceOn();
    static const DeviceFacts& Facts();
    // Counts the bytes of textures, targets and buffers on the device.
    static int64_t MemoryInUse();
    static std::string_view ColorSpace();
    // Does what a phone does in the background, for tests and the debug menu.
    static void LoseDevice();
};

} // namespace orvanta
