/*
 * Shifts a texture's scale and offset on the renderer so that one frame shows at a time. OnEnable
 * or OnInit sets the values first; OnFrame then adds time and, when a step is full, moves on and
 * sets them again. The fraction left over carries into the next step.
 */
#include "visuals/animation/Flipbooks.h"

#include "engine/draw/Renderer.h"
#include "engine/draw/shaders/Shader.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "visuals/controllers/Tint.h"

namespace orvanta {

static const Registered<UVSequenceSingleTexCoord> registeredUVSequenceSingleTexCoord;
static const Registered<Sequence> registeredSequence;

UVSequenceSingleTexCoord::~UVSequenceSingleTexCoord() = default;
Sequence::~Sequence() = default;

void UVSequenceSingleTexCoord::OnEnable() {
    _progress = 0;
    ApplayFrameToRenderer(_frame = 0);
}

void UVSequenceSingleTexCoord::OnFrame() {
    if (FrameCount < 1 || Timelenght <= 0) return;
    _progress += FrameTime(UseUnscaleTimeSource()) * float(FrameCount) / Timelenght;
    if (_progress < 1) return;
    _progress = std::fmod(_progress, 1.0f);
    ApplayFrameToRenderer(_frame = (_frame + 1) % FrameCount);
}

void UVSequenceSingleTexCoord::OnDisable() {
    ClearOnRenderer(GetComponent<Renderer>());
}

void UVSequenceSingleTexCoord::ApplayFrameToRenderer(int32_t frameIndex) {
    Renderer* renderer = GetComponent<Renderer>();
    const int32_t property = Shader::PropertyId(TextureSlotName + "_ST");
    // The axis that isn't animated keeps the scale and offset of the shared material.
    const Vector4 st = renderer->SharedMaterial()->GetVector(property);
    // Of 4 frames, frame 1 gets a step and an offset of 0.25; along Y the offset is written as
    // 0.75.
    const float step = 1 / float(FrameCount), offset = step * float(frameIndex);
    SetOnRenderer(renderer, property,
                  SingleTexCoord == TexCoordEnum::X ? Vector4{step, st.y, offset, st.w}
                                                    : Vector4{st.x, step, st.z, 1 - offset});
}

void Sequence::OnInit() {
    _objRenderer = GetComponent<Renderer>();
    _propID = Shader::PropertyId(TextureSlotName + "_ST");
    OnUpdateRenderer();
}

void Sequence::OnFrame() {
    // An empty grid would divide by zero in the next line.
    if (FramesX < 1 || FramesY < 1 || Timelenght <= 0) return;
    const float stepLength = Timelenght / float(FramesX * FramesY);
    _currentStepTime += FrameTime(UseUnscaleTimeSource());
    if (_currentStepTime <= stepLength) return;
    _currentStepTime = std::fmod(_currentStepTime, stepLength);
    _currentX = (_currentX + 1) % FramesX;
    if (_currentX == 0) _currentY = (_currentY + 1) % FramesY;
    OnUpdateRenderer();
}

void Sequence::OnUpdateRenderer() {
    // Rows count from the top while the offset grows upward: in a 4 by 2 grid, row 0 gets 0.5 and
    // row 1 gets 0.
    const float width = 1 / float(FramesX), height = 1 / float(FramesY);
    SetOnRenderer(_objRenderer, _propID,
                  Vector4{width, height, width * float(_currentX), 1 - height * float(_currentY + 1)});
}

} // namespace orvanta
