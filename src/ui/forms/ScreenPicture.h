#pragma once

#include "engine/draw/Texture.h"

namespace orvanta {

class Camera;
class Material;
class Mesh;
class UICamera;

// Makes the pictures of the screen that stand behind windows: opaque, and blurred where that is asked for.
class ScreenPicture {
public:
    using Cameras = std::vector<Camera*>;

    ScreenPicture();
    ~ScreenPicture();

    std::string AlphaFillShader = "Plain/AlphaFill", BlurShader = "Plain/Blur";

    // The caller destroys what it gets.
    Handle<RenderTexture> Take(UICamera& uiCamera, Cameras cameras, bool isBlurred);
    void Clear();

private:
    void FillAndBlur(UICamera& uiCamera, const Handle<RenderTexture>& picture, float scale);
    void DrawPass(Camera& camera, const Handle<Material>& look, const Handle<RenderTexture>& into);

    Handle<Mesh> _fullScreenQuadMesh;
    Handle<Material> _blurMaterial, m_alphaFillMaterial;
};

} // namespace orvanta
