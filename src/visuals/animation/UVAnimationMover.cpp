/*
 * Scrolls textures by writing tiling and offset into a property block, which leaves the shared
 * materials unchanged. OnCreate resolves each channel to a shader property, OnEnable sets the
 * starting offsets, and OnLateFrame advances them through CustomUpdate. A channel whose property
 * was not found is skipped from then on.
 */
#include "visuals/animation/UVAnimationMover.h"

#include "core/log/zoLog.h"
#include "engine/base/Random.h"
#include "engine/draw/Lines.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/shaders/Shader.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "visuals/controllers/Tint.h"

namespace orvanta {

static const Registered<UVAnimationMover> registered;

UVAnimationMover::~UVAnimationMover() = default;

void UVAnimationMover::OnCreate() {
    if (!_renderer) _renderer = GetComponent<Renderer>();
    for (AnimationChanelDesc& channel : AnimationChanelDescArray) FindChannel(channel);
    // A block handed over earlier through SetSourceMatPropBlock is kept.
    if (!_MPB) _MPB = New<PropertyBlock>();
    if (!WorldSpaceTrail) return;
    const TrailRenderer* trail = As<TrailRenderer>(_renderer.Get());
    if (!trail)
        zoLog::Warn(this, "Режим WorldSpaceTrail предназначен для работы с TrailRenderer");
    else if (trail->GetTextureMode() != TrailRenderer::TextureMode::Tile)
        zoLog::Warn(this, "Для корректной работы TrailUV необходимо установить TrailRenderer.textureMode=Tile");
}

void UVAnimationMover::FindChannel(AnimationChanelDesc& channel) const {
    const std::string name = channel.TextureSlotName + "_ST";
    const int32_t id = Shader::PropertyId(name), index = channel.MatIndexForInitialValues;
    const std::vector<Handle<Material>> looks = _renderer->SharedMaterials();
    // On failure propID stays -1, the mark by which CustomUpdate passes over the channel.
    if (std::none_of(looks.begin(), looks.end(), [id](const auto& look) { return look && look->HasProperty(id); }))
        return zoLog::Error(
            Format("Material property '{0}' not found in any of the materials assigned to Renderer '{1}'", name,
                   _renderer->Name()));
    channel.propID = id;
    // The index is checked because it is set by hand; if it fits no material, the channel's own st
    // stands.
    if (readInitialSTvaluesFromMaterial && index >= 0 && index < std::ssize(looks) && looks[index])
        channel.st = looks[index]->GetVector(id);
}

void UVAnimationMover::OnEnable() {
    for (AnimationChanelDesc& channel : AnimationChanelDescArray) {
        // The reset comes first, so a random offset is not wiped out.
        if (ResetToZeroOnEnable) channel.st.z = channel.st.w = 0;
        if (channel.RandomizeOnEnableX) channel.st.z = Random::Unit();
        if (channel.RandomizeOnEnableY) channel.st.w = Random::Unit();
    }
}

void UVAnimationMover::OnLateFrame() {
    CustomUpdate(FrameTime(UseUnscaleTimeSource()));
}

float UVAnimationMover::Scrolled(float offset, float speed, float step) const {
    if (speed == 0) return offset;
    offset += speed * step;
    // Whole textures can be dropped unseen on a repeating texture: 1.25 becomes 0.25. With
    // DisableBound this waits until the offset passes 100.
    return std::abs(offset) > (DisableBound ? OFFSET_MAX_VALUE : 1) ? std::fmod(offset, 1.0f) : offset;
}

void UVAnimationMover::CustomUpdate(float dt) {
    if (WorldSpaceTrail) UpdateTrail();
    // Reads the current block first, so values that others have set on the renderer survive the
    // write below.
    _renderer->GetPropertyBlock(*_MPB);
    for (AnimationChanelDesc& channel : AnimationChanelDescArray) {
        if (channel.propID < 0) continue;
        Vector4& st = channel.st;
        st.z = Scrolled(st.z, channel.xSpeed, dt * SpeedMulX);
        st.w = Scrolled(st.w, channel.ySpeed, dt * SpeedMulY);
        // The trail's shift is added for output only and never stored in st. With a tiling of 2
        // and a distance of 3.25, it is the fraction of -6.5, that is -0.5.
        _MPB->SetVector(channel.propID,
                        {st.x, st.y, st.z + (WorldSpaceTrail ? std::fmod(st.x * -_totalDistance, 1.0f) : 0), st.w});
    }
    _renderer->SetPropertyBlock(_MPB.get());
}

void UVAnimationMover::UpdateTrail() {
    const Vector3 position = GetTransform().Position();
    // std::exchange returns the old position while storing the new one.
    if (position != _prevPos) _totalDistance += Length(position - std::exchange(_prevPos, position));
}

void UVAnimationMover::CleanRenderer() {
    ClearOnRenderer(_renderer);
}

} // namespace orvanta
