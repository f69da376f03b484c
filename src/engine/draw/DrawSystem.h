// Draws a frame: every camera, then the pictures that lie over everything.
#pragma once

#include "engine/base/Maths.h"
#include "engine/base/Ref.h"
#include "engine/draw/Fwd.h"

struct SDL_Window;

namespace orvanta {

struct DrawItem { // one mesh of somebody who is no Renderer: the interface
    Handle<Mesh> Geometry;
    Matrix4 Placement;
    Handle<Material> Look;
    const PropertyBlock* Values = nullptr; // clip rectangle, softness, group alpha; good until `Rendered`
    int32_t Layer = 0, SortingOrder = 0;
    float Distance = 0;                        // from the camera, one for a canvas: equal ones keep the order of adding
    uint8_t StencilTest = 0, StencilWrite = 0; // levels of picture masks; 0 = none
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
    int32_t StartSkin(); // number of its first bone
    void AddBone(const Matrix4& placement);
    const std::vector<DrawCall>& Calls() const { return _calls; }
    std::span<const Vector4> Bones() const { return _bones; } // three rows each

private:
    std::vector<DrawCall> _calls;
    std::vector<Vector4> _bones;
};

class DrawSource { // a canvas is one
public:
    virtual ~DrawSource();
    virtual void Prepare(Camera& camera) = 0; // finish layout and meshes of what this camera will show
    // No camera: over everything, in pixels (debug panels).
    virtual void Collect(const Camera* camera, DrawList& into) = 0;
};

struct DeviceFacts { // for the game's device report
    std::string Name, Vendor, Version, Api;
    int32_t Id = 0, VendorId = 0, MemoryMegabytes = 0, ShaderLevel = 0, MaxTextureSize = 0, RenderTargetCount = 0;
};

class DrawSystem { // one for the program; Application and FrameOrder call the first six
public:
    static uint32_t WindowFlags();         // asks SDL for the right kind of window; to be called before it is made
    static void Start(SDL_Window* window); // none: the device is off
    static void Stop();
    static void StepParticles(); // and trails
    static void RenderFrame();   // every camera, then the sources once more without one
    static void Present();

    // For a program without a watcher: the screen is painted when somebody reads it. Textures are always painted.
    static void PaintScreenForReaders();
    static bool IsScreenPainted(); // in this frame
    static void BeforeReadingScreen();

    static void AddSource(DrawSource& source);
    static void RemoveSource(DrawSource& source);
    static void DrawNow(const Mesh& mesh, const Matrix4& placement, const Material& material); // in Camera::Rendered

    static bool IsDeviceOn();
    static const DeviceFacts& Facts();
    static int64_t MemoryInUse();         // bytes of textures, targets and buffers on the device
    static std::string_view ColorSpace(); // "Gamma"
    static void LoseDevice();             // what a phone does in the background; tests and debug menu
};

} // namespace orvanta
