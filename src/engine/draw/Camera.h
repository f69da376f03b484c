// What looks at the scene and draws it, on the screen or into a texture.
#pragma once

#include "engine/base/Event.h"
#include "engine/base/Maths.h"
#include "engine/draw/Fwd.h"
#include "engine/scene/Component.h"

namespace orvanta {

enum class CameraClear : uint8_t { Skybox, Color, DepthOnly, Nothing };
BOOST_DESCRIBE_ENUM(CameraClear, Skybox, Color, DepthOnly, Nothing)

class Camera final : public Component {
public:
    ~Camera() override;
    Camera();

    static Camera* Main();                    // lowest enabled one tagged "MainCamera", or none
    static std::vector<Camera*> AllEnabled(); // by depth, lowest first

    void Render(); // now, whether enabled or not
    void DrawMesh(Handle<Mesh> mesh, const Matrix4& placement, Handle<Material> material, int32_t layer,
                  const PropertyBlock* values = nullptr); // for this camera's next render only
    void CopySettingsFrom(const Camera& other);           // not its transform, target or enabled flag

    Vector3 WorldToViewport(const Vector3& point) const; // 0..1 from the bottom left; z = distance in front
    Vector3 WorldToScreen(const Vector3& point) const;   // pixels
    Vector3 ViewportToWorld(const Vector3& point) const;
    Vector3 ScreenToWorld(const Vector3& point) const; // z = distance in front
    Ray ScreenToRay(const Vector2& pixel) const;
    std::array<Plane, 6> FrustumPlanes() const; // normals point inwards
    int32_t PixelWidth() const;
    int32_t PixelHeight() const;

    float Depth() const { return _lens.Depth; }
    void SetDepth(float depth) { _lens.Depth = depth; }
    int32_t CullingMask() const { return _lens.CullingMask; }
    void SetCullingMask(int32_t layers) { _lens.CullingMask = layers; }
    CameraClear ClearMode() const { return _lens.ClearMode; }
    void SetClearMode(CameraClear mode) { _lens.ClearMode = mode; }
    Color BackgroundColor() const { return _lens.BackgroundColor; }
    void SetBackgroundColor(const Color& color) { _lens.BackgroundColor = color; }
    float FieldOfView() const { return _lens.FieldOfView; }
    void SetFieldOfView(float verticalDegrees) { _lens.FieldOfView = verticalDegrees; }
    bool IsOrthographic() const { return _lens.IsOrthographic; }
    void SetOrthographic(bool orthographic) { _lens.IsOrthographic = orthographic; }
    float OrthographicSize() const { return _lens.OrthographicSize; }
    void SetOrthographicSize(float halfHeight) { _lens.OrthographicSize = halfHeight; }
    float NearClip() const { return _lens.NearClip; }
    void SetNearClip(float distance) { _lens.NearClip = distance; }
    float FarClip() const { return _lens.FarClip; }
    void SetFarClip(float distance) { _lens.FarClip = distance; }
    Rect Viewport() const { return _lens.Viewport; }
    void SetViewport(const Rect& shareOfTarget) { _lens.Viewport = shareOfTarget; }
    Handle<RenderTexture> Target() const { return _target; }
    void SetTarget(Handle<RenderTexture> texture) { _target = texture; } // none = the screen
    Handle<RenderTexture> ActiveTarget() const { return _activeTarget; } // while it renders into one

    Event<Camera&> Rendering, Rendered; // right before and after each of its renders

    // For this folder and ui.
    bool HasLostTarget() const { return _target.IsLost(); } // then it draws nothing
    Matrix4 ViewMatrix() const;                             // world to camera, z forward
    Matrix4 ProjectionMatrix() const;                       // camera to clip space
    Rect PixelRect() const;                                 // its viewport in pixels of the target
    void EngineSwitched(bool on) override;

private:
    friend class CameraPass;
    struct Lens {
        float Depth = 0;
        int32_t CullingMask = -1;
        CameraClear ClearMode = CameraClear::Skybox;
        Color BackgroundColor{0.19f, 0.3f, 0.47f, 0};
        float FieldOfView = 60;
        bool IsOrthographic = false;
        float OrthographicSize = 5, NearClip = 0.3f, FarClip = 1000;
        Rect Viewport{0, 0, 1, 1};
    };
    struct ExtraMesh {
        Handle<Mesh> Geometry;
        Matrix4 Placement;
        Handle<Material> Look;
        int32_t Layer;
        Ref<PropertyBlock> Values;
    };

    Lens _lens;
    Handle<RenderTexture> _target;
    std::vector<ExtraMesh> _extraMeshes;
    Handle<RenderTexture> _activeTarget;
};

bool Intersects(std::span<const Plane> frustum, const Bounds& box);

} // namespace orvanta
