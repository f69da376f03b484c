// Sends lists of draw calls to the device: programs, values and state, each only when it differs from the last.
#pragma once

#include "engine/draw/DrawCall.h"
#include "engine/draw/shaders/ShaderCode.h"
#include "engine/draw/shaders/ShaderPrelude.h"

namespace orvanta {

class ShaderProgram;
class TargetPicture;

class Painter {
public:
    static Painter& Get();

    void Begin(const TargetPicture& target, const Rect& pixels); // binds it, and forgets what was last sent
    void Clear(const Color* color, bool depth);                  // inside the pixels of Begin
    void SetFrame(const FrameBlock& frame, std::span<const LightBlock> byLayer, const Texture* reflection);
    void SetBones(std::span<const Vector4> rows);
    void Paint(const DrawCall& call);

    // The shadows' own picture: `maps` squares of `size` pixels.
    void BeginShadows(int32_t size, int32_t maps);
    void BeginShadowMap(int32_t map, const Matrix4& viewProjection);
    void PaintShadow(const DrawCall& call);
    void EndShadows();

private:
    void UseLife();
    void SetLayer(int32_t layer);
    void SetObject(const ShaderProgram& program, const DrawCall& call);
    void SetValues(ShaderProgram& program, const DrawCall& call);
    void SetSurface(const Material& look, const SurfaceState& own, int32_t queue, bool mirrors);
    void SetStencil(const DrawCall& call);
    void BindTexture(int32_t unit, const Texture* texture, const Vector4& plain, bool isCube);
    uint32_t PlainTexture(const Vector4& color, bool isCube);
    void BindBones(const DrawCall& call);

    uint32_t _life = 0;
    bool _hasShadows = false;
    uint32_t _frameBuffer = 0, _lightBuffer = 0, _boneBuffer = 0;
    int32_t _lightStride = 0;
    std::vector<uint8_t> _lights;
    std::vector<std::pair<Vector4, uint32_t>> _plainPictures, _plainCubes;

    uint32_t _shadowPicture = 0, _shadowTarget = 0;
    int32_t _shadowSize = 0, _shadowMaps = 0;
    std::unique_ptr<ShaderProgram> _shadowProgram;
    int32_t _shadowMatrix = -1;

    const ShaderProgram* _program = nullptr;
    std::optional<SurfaceState> _surface;
    bool _mirrors = false;
    int32_t _layer = -1, _stencil = -1, _firstBone = -1;
};

} // namespace orvanta
