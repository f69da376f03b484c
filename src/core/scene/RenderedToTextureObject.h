#pragma once

#include "engine/base/Callback.h"
#include "engine/draw/Texture.h"
#include "engine/scene/SceneObject.h"

namespace orvanta {

class Renderer;
class Shader;

enum class RTT_POT_RENDER_TYPE : int32_t {
    POT_NONE = 0,
    POT_TEXTURE_OBJECT_SCALE = 1,        // the texture's sides are rounded up to powers of two
    POT_TEXTURE_OBJECT_PERFECT_PIXEL = 2 // and so is the height that the camera sees
};

// Draws a tree of scene objects once into a texture that the interface can show. Afterwards the objects are as they
// were.
class RenderedToTextureObject {
public:
    static constexpr float CAMERA_CLIP_OFFSETS = 2;
    static constexpr std::string_view RTT_LAYER_NAME = "RTT";
    using RestoreSceneObjectCallback = Callback<SceneObject*()>;
    struct ShaderReplacement {
        Handle<Renderer> renderer;
        Handle<Shader> shader;
        float alpha = 1;
    };

    ~RenderedToTextureObject() { ReleaseRTT(); }

    void SetRestoreCallback(RestoreSceneObjectCallback callback) { _restoreSceneObjectCallback = std::move(callback); }
    void SetRTT_POT_Type(RTT_POT_RENDER_TYPE mode) { _pOT_RenderType = mode; }
    Handle<RenderTexture> GetRTT() const { return _renderTexture; }
    void ReleaseRTT();

    void RestoreRTTAndDestroyRenderedObject(); // makes the object anew, draws and destroys it
    void RenderSceneObjectToTexture(SceneObject& object);
    Handle<RenderTexture> SceneObjectToTexturePotNone(SceneObject& object, const Bounds& bounds, float scaleTextureCoef,
                                                      const std::vector<ShaderReplacement>& shadersReplacements);
    static float GetMaxPOT_fromValue(float value); // 2, 4, 8 ...: the first that is not smaller

    // Which shader draws in place of a material's own.
    static std::vector<std::pair<Handle<Shader>, Handle<Shader>>>& ReplacementShaders();

private:
    void TakeTexture(int32_t width, int32_t height);
    void Render(const Bounds& bounds);
    void PrepareCamera(class Camera& camera, const Bounds& bounds) const;

    RestoreSceneObjectCallback _restoreSceneObjectCallback;
    Handle<RenderTexture> _renderTexture;
    RTT_POT_RENDER_TYPE _pOT_RenderType = RTT_POT_RENDER_TYPE::POT_TEXTURE_OBJECT_SCALE;
};

} // namespace orvanta
