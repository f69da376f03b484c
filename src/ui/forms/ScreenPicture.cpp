#include "ui/forms/ScreenPicture.h"

#include "core/settings/PlatformHelper.h"
#include "engine/base/Maths.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Material.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/shaders/Shader.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Screen.h"
#include "ui/forms/UIScreenshoter.h"
#include "ui/forms/UIShade.h"
#include "visuals/camera/UICamera.h"

namespace orvanta {

ScreenPicture::ScreenPicture() = default;

ScreenPicture::~ScreenPicture() {
    Clear();
}

void ScreenPicture::Clear() {
    DestroyObject(_fullScreenQuadMesh);
    DestroyObject(_blurMaterial);
    DestroyObject(m_alphaFillMaterial);
}

Handle<RenderTexture> ScreenPicture::Take(UICamera& uiCamera, Cameras cameras, bool isBlurred) {
    const Handle<RenderTexture> active = RenderTexture::Active();
    std::ranges::stable_sort(cameras, {}, [](const Camera* camera) { return camera ? camera->Depth() : 0; });
    const float height = float(Screen::Height());
    const float scale = !isBlurred ? 1 : height <= 640 ? 0.5f : 640 / height * 0.5f;
    const float size = PlatformHelper::IsStandaloneDefineOrWsaStandaloneOrWebGL() ? 1 : scale;
    const Handle<RenderTexture> picture =
        UIScreenshoter::CreateRenderTexture(Maths::ToInt(float(Screen::Width()) * size), Maths::ToInt(height * size));
    UIShade::LiftAll(true);
    UIScreenshoter::RenderToTargetTexture(picture, cameras);
    UIShade::LiftAll(false);
    FillAndBlur(uiCamera, picture, isBlurred ? scale : 0);
    RenderTexture::SetActive(active);
    return picture;
}

static Handle<Mesh> MakeScreenQuad() {
    const Handle<Mesh> mesh = Mesh::Make("ScreenQuad");
    mesh->SetPositions(std::array<Vector3, 4>{{{-1, -1, 0}, {-1, 1, 0}, {1, 1, 0}, {1, -1, 0}}});
    mesh->SetUv(0, std::array<Vector2, 4>{{{0, 0}, {0, 1}, {1, 1}, {1, 0}}});
    mesh->SetTriangles(std::array{0, 1, 2, 2, 3, 0});
    return mesh;
}

void ScreenPicture::FillAndBlur(UICamera& uiCamera, const Handle<RenderTexture>& picture, float scale) {
    if (!_fullScreenQuadMesh) _fullScreenQuadMesh = MakeScreenQuad();
    if (!m_alphaFillMaterial) m_alphaFillMaterial = Material::Make(Shader::Find(AlphaFillShader));
    if (!_blurMaterial) _blurMaterial = Material::Make(Shader::Find(BlurShader));
    SceneObject& object = SceneObject::Create("IsolateRenderCameraObj_(generated)");
    Camera& camera = object.AddComponent<Camera>();
    if (uiCamera.CameraComponent) camera.CopySettingsFrom(*uiCamera.CameraComponent);
    camera.SetCullingMask(Layers::Mask({"RTT"}));
    camera.SetClearMode(CameraClear::Nothing);
    camera.SetEnabled(false);
    DrawPass(camera, m_alphaFillMaterial, picture);
    if (scale > 0) {
        const int32_t width = Maths::ToInt(float(Screen::Width()) * scale);
        const int32_t height = Maths::ToInt(float(Screen::Height()) * scale);
        const Handle<RenderTexture> help = UIScreenshoter::CreateRenderTexture(width, height);
        const auto blur = [&](const Handle<RenderTexture>& from, const Handle<RenderTexture>& into, Vector4 radius) {
            _blurMaterial->SetTexture(Shader::PropertyId(UIScreenshoter::BASE_TEXTURE_BLURSHADER_PARAM_NAME), from);
            _blurMaterial->SetVector(Shader::PropertyId(UIScreenshoter::RADIUS_BLURSHADER_PARAM_NAME), radius);
            DrawPass(camera, _blurMaterial, into);
        };
        for (int32_t step = 0; step < 2; ++step) {
            blur(picture, help, {0.5f / float(width), 0, 0, 0});
            blur(help, picture, {0, 0.5f / float(height), 0, 0});
        }
        _blurMaterial->SetTexture(Shader::PropertyId(UIScreenshoter::BASE_TEXTURE_BLURSHADER_PARAM_NAME), nullptr);
        DestroyObject(help);
    }
    DestroyObject(&object);
}

void ScreenPicture::DrawPass(Camera& camera, const Handle<Material>& look, const Handle<RenderTexture>& into) {
    if (!look) return;
    camera.DrawMesh(_fullScreenQuadMesh, Placement({0, 0, 1.1f}, {}, {1, 1, 1}), look, Layers::Index("RTT"));
    camera.SetTarget(into);
    camera.Render();
    camera.SetTarget(nullptr);
}

} // namespace orvanta
