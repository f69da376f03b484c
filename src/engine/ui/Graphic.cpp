/*
 * Holds the look of a drawn element and builds its mesh layers when they are asked for. Changes
 * that reach the vertices mark the mesh stale and tell CanvasTree; BuiltLayers later builds,
 * applies effects and measures. Tint and renderer alpha are kept outside the mesh, so changing
 * them reports the look without a rebuild. Fades and graphics waiting for a sprite's texture stand
 * in two shared lists, which StepFades and StepAwaited work through and clear of finished entries.
 */
#include "engine/ui/Graphic.h"

#include "engine/base/Log.h"
#include "engine/base/tasks/Time.h"
#include "engine/draw/Material.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Fields.h"
#include "engine/ui/CanvasTree.h"
#include "engine/ui/InterfaceLooks.h"
#include "engine/ui/MeshEffect.h"
#include "engine/ui/RectTransform.h"

namespace orvanta {

static const Registered<Graphic> registered;

namespace {

// Handles, so a graphic may go while it is listed; StepFades then drops its entry.
std::vector<Handle<Graphic>>& Fading() {
    static std::vector<Handle<Graphic>> graphics;
    return graphics;
}

struct Awaited {
    Handle<Graphic> By;
    Handle<Sprite> Picture;
    bool operator==(const Awaited&) const = default;
};
std::vector<Awaited>& Awaiting() {
    static std::vector<Awaited> awaited;
    return awaited;
}

bool Same(const Color& a, const Color& b) {
    return a.r == b.r && a.g == b.g && a.b == b.b && a.a == b.a;
}

// True when the vertex has nothing beyond position, colour and the first two texture coordinates,
// with normal and tangent at their usual values.
bool IsPlain(const UiVertex& vertex) {
    const auto isZero = [](const Vector4& v) { return v.x == 0 && v.y == 0 && v.z == 0 && v.w == 0; };
    return vertex.Uv0.z == 0 && vertex.Uv0.w == 0 && isZero(vertex.Uv1) && isZero(vertex.Uv2) && isZero(vertex.Uv3) &&
           vertex.Normal.z == -1 && vertex.Tangent.x == 1;
}

} // namespace

Graphic::~Graphic() = default;

void Graphic::SetColor(const Color& color) {
    if (Same(color, _color)) return;
    _color = color;
    SetVerticesDirty();
}

void Graphic::SetAlpha(float alpha) {
    SetColor({_color.r, _color.g, _color.b, alpha});
}

Handle<Material> Graphic::GetMaterial() const {
    return _material ? _material : DefaultMaterial();
}

void Graphic::SetMaterial(const Handle<Material>& material) {
    if (material == _material) return;
    _material = material;
    SetMaterialDirty();
}

Handle<Material> Graphic::DefaultMaterial() const {
    return InterfaceLooks::Default();
}

Handle<Texture> Graphic::MainTexture() const {
    return Texture2D::White();
}

void Graphic::SetRendererAlpha(float value) {
    if (value == _rendererAlpha) return;
    _rendererAlpha = value;
    if (IsSwitchedOn()) CanvasTree::LookChanged(*this);
}

Color Graphic::DrawnTint() const {
    // Clamped here and not in the setter, so an alpha of 1.5 is stored as given but draws as 1.
    return {_fadeColor.r, _fadeColor.g, _fadeColor.b, _fadeColor.a * Maths::Clamp01(_rendererAlpha)};
}

void Graphic::CrossFadeColor(const Color& target, float seconds, bool unscaledTime, bool withAlpha) {
    const Color to{target.r, target.g, target.b, withAlpha ? target.a : _fadeColor.a};
    // A running fade ends at the colour it has reached, and the new one starts from there.
    _fade.reset();
    if (Same(to, _fadeColor)) return;
    if (seconds > 0 && IsSwitchedOn()) {
        _fade = Fade{_fadeColor, to, 0, seconds, unscaledTime};
        // The entry of a fade replaced just now is still listed, and a second one would advance
        // the fade twice per step.
        if (std::find(Fading().begin(), Fading().end(), Handle<Graphic>(this)) == Fading().end())
            Fading().push_back(this);
        return;
    }
    _fadeColor = to;
    if (IsSwitchedOn()) CanvasTree::LookChanged(*this);
}

void Graphic::StepFades() {
    std::erase_if(Fading(), [](const Handle<Graphic>& handle) {
        Graphic* graphic = handle.Get();
        // The fade may have been dropped by CrossFadeColor or by switching off; returning true
        // removes the entry.
        if (!graphic || !graphic->_fade) return true;
        Fade& fade = *graphic->_fade;
        fade.Elapsed += fade.Unscaled ? Time::UnscaledDelta() : Time::Delta();
        // A graphic that is switched off goes straight to the end. Otherwise 0.05 of 0.2 seconds
        // gives a share of 0.25, and an alpha going from 1 to 0 stands at 0.75.
        const float share = graphic->IsSwitchedOn() ? Maths::Clamp01(fade.Elapsed / fade.Seconds) : 1;
        graphic->_fadeColor = share >= 1 ? fade.To : fade.From + (fade.To - fade.From) * share;
        if (share >= 1) graphic->_fade.reset();
        if (graphic->IsSwitchedOn()) CanvasTree::LookChanged(*graphic);
        return share >= 1;
    });
}

void Graphic::AwaitAtlas(const Sprite& sprite) {
    sprite.Show(); // asks for it
    const Awaited awaited{this, const_cast<Sprite*>(&sprite)};
    if (std::find(Awaiting().begin(), Awaiting().end(), awaited) == Awaiting().end()) Awaiting().push_back(awaited);
}

void Graphic::StepAwaited() {
    std::erase_if(Awaiting(), [](const Awaited& awaited) {
        // One that is switched off need not wait: EngineSwitched marks its mesh stale when it
        // returns.
        if (!awaited.By || !awaited.Picture || !awaited.By->IsSwitchedOn()) return true;
        if (!awaited.Picture->GetTexture()) return false;
        awaited.By->SetAllDirty();
        return true;
    });
}

Canvas* Graphic::GetCanvas() const {
    return RectTransform::CanvasAbove(&GetTransform());
}

void Graphic::SetAllDirty() {
    SetVerticesDirty();
}

void Graphic::SetVerticesDirty() {
    // Further marks before the next build add nothing.
    if (_isMeshStale) return;
    _isMeshStale = true;
    if (IsSwitchedOn()) CanvasTree::LookChanged(*this);
}

void Graphic::SetMaterialDirty() {
    // The material is read while the layers are built, so a new one needs the same rebuild.
    SetVerticesDirty();
}

bool Graphic::IsRaycastLocationValid(Vector2, const Camera*) const {
    return true;
}

void Graphic::EngineSwitched(bool on) {
    UiBehaviour::EngineSwitched(on);
    _isMeshStale = true;
    // Nobody sees the rest of the fade, so its target is taken at once.
    if (!on && _fade) {
        _fadeColor = _fade->To;
        _fade.reset();
    }
}

std::span<const GraphicLayer> Graphic::BuiltLayers() {
    // Counted across all graphics, so a rebuilt mesh gets another number than those built before
    // it.
    static uint32_t versions = 0;
    if (!_isMeshStale) return _layers;
    // Cleared before building, so a change made during the build marks the mesh again, and a build
    // that fails is not repeated on each call.
    _isMeshStale = false;
    _meshVersion = ++versions;
    try {
        BuildLayers(_layers);
    } catch (...) {
        Log::Write(std::current_exception(), this);
        // After a failure nothing is drawn until the next mark, rather than half a mesh.
        _layers.clear();
    }
    FinishLayers();
    return _layers;
}

void Graphic::FinishLayers() {
    _usesMoreThanPictures = false;
    for (GraphicLayer& layer : _layers) {
        const std::span<const UiVertex> vertices = layer.Mesh.Vertices();
        Vector2 low{0, 0}, high{0, 0};
        // Starts at the first vertex, as starting at zero would stretch the area to the origin.
        // From 10 to 30 gives a width of 20; an empty mesh gives an area of zero.
        if (!vertices.empty()) low = high = {vertices[0].Position.x, vertices[0].Position.y};
        for (const UiVertex& vertex : vertices) {
            low = {std::min(low.x, vertex.Position.x), std::min(low.y, vertex.Position.y)};
            high = {std::max(high.x, vertex.Position.x), std::max(high.y, vertex.Position.y)};
            _usesMoreThanPictures = _usesMoreThanPictures || !IsPlain(vertex);
        }
        layer.Area = {low.x, low.y, high.x - low.x, high.y - low.y};
    }
}

void Graphic::BuildLayers(std::vector<GraphicLayer>& layers) {
    layers.resize(1);
    GraphicLayer& layer = layers.front();
    layer.Picture = MainTexture();
    layer.Look = GetMaterial();
    layer.Mesh.Clear();
    BuildMesh(layer.Mesh);
    ApplyEffects(layer.Mesh);
}

void Graphic::BuildMesh(MeshBuilder& mesh) {
    mesh.AddQuad(Rectangle().LocalRect(), {0, 0, 1, 1}, ToColor32(_color));
}

void Graphic::ApplyEffects(MeshBuilder& mesh) {
    // A copy, so an effect that adds or removes parts does not disturb the loop.
    const std::vector<UiBehaviour*> parts = Rectangle().GetParts().All;
    for (UiBehaviour* part : parts)
        if (auto* effect = dynamic_cast<MeshEffect*>(part)) effect->ModifyMesh(mesh);
}

void MeshEffect::EngineSwitched(bool on) {
    UiBehaviour::EngineSwitched(on);
    // The effect is worked into the vertices, so switching it either way needs a new mesh; there
    // may be no graphic beside it.
    if (Graphic* graphic = Rectangle().GetParts().Drawn) graphic->SetVerticesDirty();
}

} // namespace orvanta
