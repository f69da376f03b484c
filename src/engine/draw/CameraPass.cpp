/*
 * Makes one picture of one camera: it finds the visible renderers, gathers and sorts their draw
 * calls, then paints shadows, opaque calls, sky, transparent calls and glow in that order. Passes
 * can nest, for instance when a handler renders another camera, so a static pointer names the
 * innermost one and each depth has lists of its own. Run sets the target, pixel rectangle and
 * frustum before the steps that read them. DrawNow reuses that state from within a running pass,
 * while DrawOverlays needs neither a pass nor a camera.
 */
#include "engine/draw/CameraPass.h"

#include "engine/base/tasks/Time.h"
#include "engine/draw/CameraGlow.h"
#include "engine/draw/DrawWorld.h"
#include "engine/draw/Material.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Texture.h"
#include "engine/draw/shaders/Shader.h"
#include "engine/draw/sky/Sky.h"
#include "engine/scene/Transform.h"

namespace orvanta {

static CameraPass* current = nullptr;
static int32_t passDepth = 0; // passes that run inside each other

CameraPass* CameraPass::Current() {
    return current;
}

CameraPass::Room& CameraPass::RoomAt(int32_t depth) {
    // A deque, because growing it at the end leaves references to its elements valid: an outer
    // pass holds its room while a nested one adds the next.
    static std::deque<Room> rooms;
    while (static_cast<int32_t>(rooms.size()) <= depth) rooms.emplace_back();
    return rooms[depth];
}

// The depth is read before it is raised, so the outermost pass gets room 0 and one started within
// it room 1.
CameraPass::CameraPass(Camera& camera) : _camera(camera), _outer(current), _room(RoomAt(passDepth++)) {
    current = this;
}

CameraPass::~CameraPass() {
    // Passes have to end in the reverse order of their start, as objects on the stack do, or
    // Current would name one that is gone.
    current = _outer;
    --passDepth;
}

// Says which texture the camera renders into while it does.
class ActiveTargetMark {
public:
    ActiveTargetMark(Handle<RenderTexture>& place, const Handle<RenderTexture>& target)
        : _place(place)
        , _former(std::exchange(place, target)) {}
    // Puts the former value back instead of clearing it, since the same camera may render again
    // within its own pass.
    ~ActiveTargetMark() { _place = _former; }

private:
    Handle<RenderTexture>& _place;
    Handle<RenderTexture> _former;
};

void CameraPass::Run() {
    // One that never had a target draws on the screen.
    if (_camera.HasLostTarget()) return;
    // Holds the camera while handlers run. Declared before the mark, so the mark writes back into
    // the camera before this reference is let go.
    const Ref<Camera> self(&_camera);
    const ActiveTargetMark mark(_camera._activeTarget, _camera._target);
    DrawWorld& world = DrawWorld::Get();
    // Runs before the rectangle and the frustum are taken, so a handler can still move the camera
    // or change its lens for this picture.
    _camera.Rendering(_camera);
    world.Sources.ForEach([this](DrawSource& source) { source.Prepare(_camera); });

    const Ref<RenderTexture> texture = _camera._target.Lock();
    const Ref<TargetPicture> picture(texture ? &texture->Picture() : &world.ReadyScreen());
    _target = picture.get();
    _target->Create();
    _pixels = _camera.PixelRect();
    _frustum = _camera.FrustumPlanes();
    Cull();
    Collect();
    Sort();
    if (_camera.ClearMode() <= CameraClear::Color) _target->Cleared = _camera.BackgroundColor();
    if (CanPaint()) Paint();
    // Emptied even if nothing could be painted, so these meshes do not turn up in the next
    // picture. It comes before Rendered, so meshes queued by its handlers wait for the next
    // render.
    _camera._extraMeshes.clear();
    _camera.Rendered(_camera);
    // The screen is finished after the last camera.
    if (texture) _target->Finish();
}

// Refusing an empty rectangle also keeps FillFrame from dividing by zero.
bool CameraPass::CanPaint() const {
    const bool isWanted = _camera._activeTarget || DrawSystem::IsScreenPainted();
    return isWanted && Device::IsOn() && _target->IsCreated() && _pixels.width > 0 && _pixels.height > 0;
}

// The layer is asked before anything else: a page with several 3D models renders each by itself.
void CameraPass::Cull() {
    _room.Visible.clear();
    const uint32_t mask = static_cast<uint32_t>(_camera.CullingMask());
    DrawWorld& world = DrawWorld::Get();
    for (Renderer* renderer : world.Renderers()) {
        // Layer n passes when bit n of the mask is set: a mask of 8 lets layer 3 through, as 8 >>
        // 3 is 1. The unsigned type makes the shift bring in zeros.
        if (!renderer || !(mask >> renderer->GetSceneObject().Layer() & 1)) continue;
        if (renderer->CastsShadows() == ShadowCasting::ShadowsOnly || !Intersects(_frustum, renderer->WorldBounds()))
            continue;
        _room.Visible.push_back(renderer);
        world.MarkSeen(*renderer);
    }
    // Handlers are called only once the list is complete, since one that switches renderers on or
    // off could disturb the loop over the world's own list.
    for (Renderer* renderer : _room.Visible)
        if (renderer->Drawing.HasHandlers()) renderer->Drawing(_camera);
}

void CameraPass::Collect() {
    DrawList& calls = _room.Calls;
    calls.Clear();
    for (Renderer* renderer : _room.Visible)
        if (renderer->IsActiveAndEnabled()) renderer->Collect(_camera, calls); // a handler may have ended it
    for (const Camera::ExtraMesh& extra : _camera._extraMeshes) {
        if (!extra.Geometry || !extra.Look || !(static_cast<uint32_t>(_camera.CullingMask()) >> extra.Layer & 1))
            continue;
        DrawCall call;
        call.Geometry = extra.Geometry.Get();
        call.Look = extra.Look.Get();
        // Only borrowed: the block belongs to _extraMeshes, which Run clears after painting.
        call.Values[0] = extra.Values.get();
        call.Placement = extra.Placement;
        call.Layer = extra.Layer;
        call.Queue = extra.Look->Queue();
        calls.Add(call);
    }
    DrawWorld::Get().Sources.ForEach([&](DrawSource& source) { source.Collect(&_camera, calls); });
}

void CameraPass::Sort() {
    _room.Opaque.clear();
    _room.Transparent.clear();
    const uint32_t mask = static_cast<uint32_t>(_camera.CullingMask());
    // The two lists point into Calls, so nothing may be added to it until they are painted.
    for (const DrawCall& call : _room.Calls.Calls())
        if (mask >> call.Layer & 1)
            (call.Queue < RenderQueue::Transparent ? _room.Opaque : _room.Transparent).push_back(&call);
    // Calls with the same shader, material and mesh end up side by side, which spares changes of
    // state. Turn settles ties, as this sort is not stable.
    std::ranges::sort(_room.Opaque, [](const DrawCall* a, const DrawCall* b) {
        const Shader *shaderA = a->Look->GetShader().Get(), *shaderB = b->Look->GetShader().Get();
        return std::tie(a->Queue, shaderA, a->Look, a->Geometry, a->Turn) <
               std::tie(b->Queue, shaderB, b->Look, b->Geometry, b->Turn);
    });
    // The distances are swapped between the two sides, which reverses their order: with equal
    // sorting order and queue, a call at distance 20 is painted before one at 5, so the nearer
    // blends over the farther.
    std::ranges::sort(_room.Transparent, [](const DrawCall* a, const DrawCall* b) {
        return std::tie(a->SortingOrder, a->Queue, b->Distance, a->Turn) <
               std::tie(b->SortingOrder, b->Queue, a->Distance, b->Turn);
    });
}

void CameraPass::FillFrame() {
    const Transform& eye = _camera.GetTransform();
    const Vector3 place = eye.Position(), forward = eye.Forward();
    const float time = Time::Now();
    _frame.ViewProjection = _camera.ProjectionMatrix() * _camera.ViewMatrix();
    _frame.CameraPosition = {place.x, place.y, place.z, _camera.IsOrthographic() ? 1.0f : 0.0f};
    _frame.CameraForward = {forward.x, forward.y, forward.z, 0};
    _frame.Time = {time / 20, time, time * 2, time * 3};
    _frame.ScreenParams = {_pixels.width, _pixels.height, 1 / _pixels.width, 1 / _pixels.height};
    Sky::FillAmbient(_frame);
}

void CameraPass::Paint() {
    FillFrame();
    PrepareLights();
    PaintShadows();
    Painter& painter = Painter::Get();
    painter.Begin(*_target, _pixels);
    // Relies on the order of CameraClear, where Skybox and Color come first.
    const bool clearsColor = _camera.ClearMode() <= CameraClear::Color;
    const Color background = _camera.BackgroundColor();
    painter.Clear(clearsColor ? &background : nullptr, _camera.ClearMode() != CameraClear::Nothing);
    painter.SetBones(_room.Calls.Bones());
    painter.SetFrame(_frame, _room.LightsByLayer, Sky::Reflection());
    PaintAll(_room.Opaque);
    // After the opaque calls, whose depth can hide it, and before the transparent ones, which have
    // to blend over it.
    if (_camera.ClearMode() == CameraClear::Skybox) PaintSky();
    PaintAll(_room.Transparent);
    // Last, because the glow is drawn from the picture painted so far.
    if (auto* glow = _camera.GetComponent<CameraGlow>()) glow->Paint(*_target, _pixels);
}

void CameraPass::PaintAll(std::span<const DrawCall* const> calls) {
    for (const DrawCall* call : calls) Painter::Get().Paint(*call);
}

void CameraPass::PaintSky() {
    const Handle<Material>& sky = RenderSettings::Current().Skybox;
    if (!sky) return;
    DrawCall call;
    call.Geometry = &Sky::Cube();
    call.Look = sky.Get();
    call.Queue = sky->Queue();
    Painter::Get().Paint(call);
}

void CameraPass::DrawNow(const Mesh& mesh, const Matrix4& placement, const Material& material) {
    // The target is null until Run has picked one, for instance while the Rendering handlers are
    // called.
    if (!_target || !CanPaint()) return;
    Painter& painter = Painter::Get();
    // Another camera may have drawn since.
    painter.Begin(*_target, _pixels);
    painter.SetFrame(_frame, _room.LightsByLayer, Sky::Reflection());
    DrawCall call;
    call.Geometry = &mesh;
    call.Look = &material;
    call.Placement = placement;
    call.Queue = material.Queue();
    // The call's own field is the counter, so each sub-mesh is painted with otherwise equal
    // values.
    for (call.SubMesh = 0; call.SubMesh < mesh.SubMeshCount(); ++call.SubMesh) painter.Paint(call);
}

void CameraPass::DrawOverlays(TargetPicture& screen) {
    static DrawList calls;
    calls.Clear();
    DrawWorld::Get().Sources.ForEach([](DrawSource& source) { source.Collect(nullptr, calls); });
    if (!Device::IsOn() || !DrawSystem::IsScreenPainted() || calls.Calls().empty()) return;
    const float width = static_cast<float>(screen.Width), height = static_cast<float>(screen.Height);
    FrameBlock frame;
    // Maps pixels to clip space with the origin at the bottom left; the last four numbers are the
    // shift. On a screen 800 wide, x = 600 becomes 600 * 2 / 800 - 1 = 0.5.
    frame.ViewProjection = {{2 / width, 0, 0, 0, 0, 2 / height, 0, 0, 0, 0, 1, 0, -1, -1, 0, 1}};
    frame.ScreenParams = {width, height, 1 / width, 1 / height};
    Painter& painter = Painter::Get();
    painter.Begin(screen, {0, 0, width, height});
    // Without a colour the cameras' picture stays, and the overlays are laid over it.
    painter.Clear(nullptr, true);
    // One default block for each of the 32 layers that a mask can hold.
    static const std::vector<LightBlock> dark(32);
    painter.SetFrame(frame, dark, nullptr);
    for (const DrawCall& call : calls.Calls()) painter.Paint(call);
}

} // namespace orvanta
