/*
 * Turns a camera's lens settings and transform into pixel rectangles, matrices, rays and frustum
 * planes, and keeps the camera listed in DrawWorld while the engine has it switched on. PixelRect
 * and HalfView are the base: the projection matrix and the viewport conversions both take their
 * extent from HalfView, so picking and drawing agree. The screen conversions lay the pixel
 * rectangle over the viewport ones. Nothing is cached, so a call uses the transform, target and
 * lens of the moment. Drawing itself is handed to a CameraPass, which also reads the meshes queued
 * by DrawMesh.
 */
#include "engine/draw/Camera.h"

#include "engine/draw/CameraPass.h"
#include "engine/draw/DrawWorld.h"
#include "engine/draw/Material.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Screen.h"
#include "engine/scene/Transform.h"

namespace orvanta {

Camera::Camera() = default;

Camera::~Camera() {
    // Runs whether or not the camera was switched off first, so that Main and AllEnabled cannot
    // meet a camera that is gone.
    DrawWorld::Get().Cameras.Remove(*this);
}

void Camera::EngineSwitched(bool on) {
    if (on)
        DrawWorld::Get().Cameras.Add(*this);
    else
        DrawWorld::Get().Cameras.Remove(*this);
}

std::vector<Camera*> Camera::AllEnabled() {
    std::vector<Camera*> cameras;
    DrawWorld::Get().Cameras.ForEach([&](Camera& camera) { cameras.push_back(&camera); });
    // Stable, so cameras of equal depth keep the order in which the list yields them.
    std::ranges::stable_sort(cameras, {}, &Camera::Depth);
    return cameras;
}

Camera* Camera::Main() {
    Camera* main = nullptr;
    DrawWorld::Get().Cameras.ForEach([&](Camera& camera) {
        // The strict comparison keeps the first of equal depth, and the tag is compared only for a
        // camera that would win.
        if ((!main || camera.Depth() < main->Depth()) && camera.GetSceneObject().Tag() == "MainCamera") main = &camera;
    });
    return main;
}

void Camera::Render() {
    CameraPass(*this).Run();
}

void Camera::DrawMesh(Handle<Mesh> mesh, const Matrix4& placement, Handle<Material> material, int32_t layer,
                      const PropertyBlock* values) {
    // The values are copied into a new block, so the caller may change its own right after the
    // call.
    _extraMeshes.push_back({std::move(mesh), placement, std::move(material), layer,
                            values ? New<PropertyBlock>(*values) : Ref<PropertyBlock>()});
}

void Camera::CopySettingsFrom(const Camera& other) {
    // Only the lens is copied, so a setting added to that struct is copied too without a change
    // here.
    _lens = other._lens;
}

Rect Camera::PixelRect() const {
    const float width = static_cast<float>(_target ? _target->Width() : std::max(Screen::Width(), 1));
    const float height = static_cast<float>(_target ? _target->Height() : std::max(Screen::Height(), 1));
    const Rect& share = _lens.Viewport;
    const float left = std::round(std::clamp(share.x, 0.0f, 1.0f) * width);
    const float bottom = std::round(std::clamp(share.y, 0.0f, 1.0f) * height);
    return {left, bottom, std::max(std::round(std::clamp(share.x + share.width, 0.0f, 1.0f) * width) - left, 0.0f),
            std::max(std::round(std::clamp(share.y + share.height, 0.0f, 1.0f) * height) - bottom, 0.0f)};
}

int32_t Camera::PixelWidth() const {
    return static_cast<int32_t>(PixelRect().width);
}

int32_t Camera::PixelHeight() const {
    return static_cast<int32_t>(PixelRect().height);
}

Matrix4 Camera::ViewMatrix() const {
    // Built with a scale of one, so the transform's own scale does not stretch the view.
    return Inverse(Placement(GetTransform().Position(), GetTransform().Rotation(), {1, 1, 1}));
}

// Half the size of what is seen at distance 1, or anywhere when orthographic.
static Vector2 HalfView(const Camera& camera) {
    const Rect pixels = camera.PixelRect();
    const float aspect = pixels.height > 0 && pixels.width > 0 ? pixels.width / pixels.height : 1;
    // The angle is vertical and the width follows from the aspect: 60 degrees give a half height
    // of about 0.577, and 1920 x 1080 pixels then a half width of about 1.026. The clamp keeps the
    // tangent positive and finite.
    const float half = camera.IsOrthographic()
                           ? camera.OrthographicSize()
                           : std::tan(std::clamp(camera.FieldOfView(), 0.01f, 179.0f) / 2 * Maths::ToRadians);
    return {half * aspect, half};
}

Matrix4 Camera::ProjectionMatrix() const {
    const Vector2 half = HalfView(*this);
    // A far plane at or before the near one would otherwise divide by zero or turn the depth
    // round.
    const float nearest = _lens.NearClip, depth = std::max(_lens.FarClip - nearest, 1e-4f);
    Matrix4 matrix;
    matrix.m[0] = half.x != 0 ? 1 / half.x : 0;
    matrix.m[5] = half.y != 0 ? 1 / half.y : 0;
    if (_lens.IsOrthographic) {
        matrix.m[10] = 2 / depth;
        matrix.m[14] = -(_lens.FarClip + nearest) / depth;
    } else {
        // Here w becomes z, and the near and far planes land on -1 and 1. With near 1 and far 3,
        // m[10] is 2 and m[14] is -3: z = 1 gives -1 / 1 and z = 3 gives 3 / 3.
        matrix.m[10] = (_lens.FarClip + nearest) / depth;
        matrix.m[11] = 1;
        matrix.m[14] = -2 * _lens.FarClip * nearest / depth;
        matrix.m[15] = 0;
    }
    return matrix;
}

Vector3 Camera::WorldToViewport(const Vector3& point) const {
    const Transform& eye = GetTransform();
    const Vector3 seen = Inverse(eye.Rotation()) * (point - eye.Position());
    const Vector2 half = HalfView(*this);
    float distance = _lens.IsOrthographic ? 1 : seen.z;
    // A point beside the eye is far away, not infinitely far.
    if (std::abs(distance) < 1e-6f) distance = distance < 0 ? -1e-6f : 1e-6f;
    // Behind the eye the distance is negative and the point comes out mirrored; its negative z
    // tells it apart.
    return {(seen.x / (half.x * distance) + 1) / 2, (seen.y / (half.y * distance) + 1) / 2, seen.z};
}

Vector3 Camera::ViewportToWorld(const Vector3& point) const {
    const Vector2 half = HalfView(*this);
    const float distance = _lens.IsOrthographic ? 1 : point.z;
    const Vector3 seen{(point.x * 2 - 1) * half.x * distance, (point.y * 2 - 1) * half.y * distance, point.z};
    return GetTransform().Position() + GetTransform().Rotation() * seen;
}

Vector3 Camera::WorldToScreen(const Vector3& point) const {
    const Vector3 share = WorldToViewport(point);
    const Rect pixels = PixelRect();
    return {pixels.x + share.x * pixels.width, pixels.y + share.y * pixels.height, share.z};
}

Vector3 Camera::ScreenToWorld(const Vector3& point) const {
    const Rect pixels = PixelRect();
    return ViewportToWorld({(point.x - pixels.x) / std::max(pixels.width, 1.0f),
                            (point.y - pixels.y) / std::max(pixels.height, 1.0f), point.z});
}

Ray Camera::ScreenToRay(const Vector2& pixel) const {
    const Vector3 start = ScreenToWorld({pixel.x, pixel.y, _lens.NearClip});
    if (_lens.IsOrthographic) return {start, GetTransform().Forward()};
    // Taken at distance 1 and not from the start, since a near clip of 0 would put the start into
    // the eye and leave no direction.
    const Vector3 way = ScreenToWorld({pixel.x, pixel.y, 1}) - GetTransform().Position();
    return {start, way / Length(way)};
}

std::array<Plane, 6> Camera::FrustumPlanes() const {
    const Matrix4 clip = ProjectionMatrix() * ViewMatrix();
    // A point is inside when w + sign * coordinate >= 0.
    auto side = [&clip](int row, float sign) {
        // The w row plus or minus another row of the clip matrix is a plane in world space.
        // Dividing by the normal's length makes its distance a true one.
        float plane[4];
        for (int column = 0; column < 4; ++column)
            plane[column] = clip.m[column * 4 + 3] + sign * clip.m[column * 4 + row];
        const Vector3 normal{plane[0], plane[1], plane[2]};
        const float length = std::max(Length(normal), 1e-20f);
        return Plane{normal / length, plane[3] / length};
    };
    return {side(0, 1), side(0, -1), side(1, 1), side(1, -1), side(2, 1), side(2, -1)};
}

// Compares the box's corner that lies furthest along each normal. With normal (1, 0, 0), an x
// extent of 2 and a centre 1.5 outside, -1.5 >= -2 holds and the box counts as seen. Near the
// frustum's edges a box that is just outside may pass as well.
bool Intersects(std::span<const Plane> frustum, const Bounds& box) {
    return std::ranges::all_of(frustum, [&box](const Plane& plane) {
        const Vector3& n = plane.normal;
        const float reach =
            std::abs(n.x) * box.extents.x + std::abs(n.y) * box.extents.y + std::abs(n.z) * box.extents.z;
        return Dot(n, box.center) + plane.distance >= -reach;
    });
}

BOOST_DESCRIBE_STRUCT(Camera, (Component),
                      (Depth, SetDepth, CullingMask, SetCullingMask, ClearMode, SetClearMode, BackgroundColor,
                       SetBackgroundColor, FieldOfView, SetFieldOfView, IsOrthographic, SetOrthographic,
                       OrthographicSize, SetOrthographicSize, NearClip, SetNearClip, FarClip, SetFarClip, Viewport,
                       SetViewport, Target, SetTarget))
static const Registered<Camera> registered;

} // namespace orvanta
