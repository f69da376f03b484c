/*
 * Draws scene objects into a held render texture through a camera that lives for one picture. The
 * two ways of drawing differ in how they find the bounds and swap shaders, but both move the
 * objects to the RTT layer, see that a texture is held and then meet in Render, which sets the
 * camera up with PrepareCamera. Replaced shaders go back in the destructors of local holders, so
 * these must outlive the call of Render. The texture stays here between pictures until ReleaseRTT
 * hands it back.
 */
#include "core/scene/RenderedToTextureObject.h"

#include "engine/draw/Camera.h"
#include "engine/draw/Material.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/shaders/Shader.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Transform.h"

namespace orvanta {

// Each pair holds the shader to look for and the one to draw with. The list is handed out by
// reference, so callers fill it in place; where a shader is listed twice, the first pair wins.
std::vector<std::pair<Handle<Shader>, Handle<Shader>>>& RenderedToTextureObject::ReplacementShaders() {
    static std::vector<std::pair<Handle<Shader>, Handle<Shader>>> shaders;
    return shaders;
}

// Doubling starts at 2, so 5 gives 8, 8 stays 8, and zero or a negative value gives 2.
float RenderedToTextureObject::GetMaxPOT_fromValue(float value) {
    float power = 2;
    while (power < value) {
        power *= 2;
    }
    return power;
}

void RenderedToTextureObject::ReleaseRTT() {
    if (_renderTexture) {
        // The member is emptied in the same step, so a later release, such as the destructor's,
        // finds nothing to return.
        RenderTexture::ReturnTemporary(std::exchange(_renderTexture, {}));
    }
}

void RenderedToTextureObject::TakeTexture(int32_t width, int32_t height) {
    // A held texture is kept as it is, whatever sides are asked for. A new one has at least one
    // pixel each way.
    if (!_renderTexture) {
        _renderTexture = RenderTexture::TakeTemporary({.Width = std::max(width, 1), .Height = std::max(height, 1)});
    }
}

void RenderedToTextureObject::RestoreRTTAndDestroyRenderedObject() {
    if (SceneObject* object = _restoreSceneObjectCallback()) {
        RenderSceneObjectToTexture(*object);
        DestroyObject(object);
    }
}

namespace {

class ObjectMaterialAndLayerHolder { // what one object looked like; it looks so again when this ends
public:
    ObjectMaterialAndLayerHolder(SceneObject& object, Renderer& renderer)
        : m_sceneObject(&object)
        , m_renderer(&renderer)
        , m_sourceLayer(object.Layer()) {
        object.SetLayer(Layers::Index(RenderedToTextureObject::RTT_LAYER_NAME));
        // Read before OwnMaterial is called, for this is the material that the destructor gives
        // back.
        const Handle<Material> material = renderer.SharedMaterial();
        for (const auto& [shader, replacement] : RenderedToTextureObject::ReplacementShaders()) {
            if (material && material->GetShader() == shader) {
                m_sourceMaterial = material;
                renderer.OwnMaterial()->SetShader(replacement);
                break;
            }
        }
    }
    ~ObjectMaterialAndLayerHolder() {
        if (m_sceneObject) {
            m_sceneObject->SetLayer(m_sourceLayer);
        }
        if (m_sourceMaterial && m_renderer) {
            m_renderer->SetSharedMaterial(m_sourceMaterial);
        }
    }
    ObjectMaterialAndLayerHolder(const ObjectMaterialAndLayerHolder&) = delete;
    ObjectMaterialAndLayerHolder& operator=(const ObjectMaterialAndLayerHolder&) = delete;

private:
    Handle<SceneObject> m_sceneObject;
    Handle<Renderer> m_renderer;
    // Set only when a shader was replaced; while it is empty the destructor leaves the renderer's
    // material alone.
    Handle<Material> m_sourceMaterial;
    int32_t m_sourceLayer;
};

// Works on corners, as centres and extents can't be merged directly. On one axis, 0 ± 1 and 4 ± 2
// span -1 to 6, which gives centre 2.5 and extent 3.5.
Bounds Union(const Bounds& a, const Bounds& b) {
    const auto corner = [](const Bounds& box, float side) { return box.center + box.extents * side; };
    const Vector3 lowA = corner(a, -1), lowB = corner(b, -1), highA = corner(a, 1), highB = corner(b, 1);
    const Vector3 low{std::min(lowA.x, lowB.x), std::min(lowA.y, lowB.y), std::min(lowA.z, lowB.z)};
    const Vector3 high{std::max(highA.x, highB.x), std::max(highA.y, highB.y), std::max(highA.z, highB.z)};
    return {(low + high) * 0.5f, (high - low) * 0.5f};
}

} // namespace

void RenderedToTextureObject::RenderSceneObjectToTexture(SceneObject& object) {
    // A deque builds the holders in place and does not move them as it grows, which their deleted
    // copying demands.
    std::deque<ObjectMaterialAndLayerHolder> holders;
    std::optional<Bounds> total;
    // An object counts by its first renderer.
    const SceneObject* former = nullptr;
    for (Renderer* renderer : object.GetComponentsBelow<Renderer>(Search::ActiveOnly)) {
        // A second holder for the same object would note the RTT layer as the former one and could
        // put that back. Only neighbours in the list are compared.
        if (std::exchange(former, &renderer->GetSceneObject()) == &renderer->GetSceneObject()) {
            continue;
        }
        holders.emplace_back(renderer->GetSceneObject(), *renderer);
        const Bounds bounds = renderer->WorldBounds();
        total = total ? Union(*total, bounds) : bounds;
    }
    const Bounds bounds = total.value_or(Bounds());
    const auto side = [this](float extent) {
        const float size = 2 * extent;
        // A box 5 units high has extent 2.5 and size 5, which becomes 8 rows. With POT_NONE it
        // stays 5, and a fraction would be cut off.
        return static_cast<int32_t>(_pOT_RenderType == RTT_POT_RENDER_TYPE::POT_NONE ? size
                                                                                     : GetMaxPOT_fromValue(size));
    };
    TakeTexture(side(bounds.extents.x), side(bounds.extents.y));
    Render(bounds);
}

// Needs a held texture, so TakeTexture comes first, and objects that are already on the RTT layer.
void RenderedToTextureObject::Render(const Bounds& bounds) {
    _renderTexture->SetFilter(TextureFilter::Bilinear);
    _renderTexture->SetWrap(TextureWrap::Clamp);
    SceneObject& holder = SceneObject::Create("RTT_GeneratedCamera");
    Camera& camera = holder.AddComponent<Camera>();
    // The camera draws only when it is told to.
    camera.SetEnabled(false);
    PrepareCamera(camera, bounds);
    camera.SetTarget(_renderTexture);
    camera.Render();
    camera.SetTarget({});
    DestroyObject(&holder);
}

void RenderedToTextureObject::PrepareCamera(Camera& camera, const Bounds& bounds) const {
    const Vector3 &center = bounds.center, &half = bounds.extents;
    const bool perfect = _pOT_RenderType == RTT_POT_RENDER_TYPE::POT_TEXTURE_OBJECT_PERFECT_PIXEL;
    camera.SetOrthographic(true);
    // This is half the height seen. For a box 5 units high the perfect mode gives 8 / 2 = 4, so 8
    // units meet 8 rows; the other modes give 2.5, and the box fills the whole height.
    camera.SetOrthographicSize(perfect ? GetMaxPOT_fromValue(2 * half.y) / 2 : half.y);
    camera.SetNearClip(1);
    // Goes with the position set below. With half.z = 3 the camera stands 5 before the centre, so
    // the box reaches from distance 2, beyond the near plane at 1, to 8, which is the far plane.
    camera.SetFarClip(2 * half.z + CAMERA_CLIP_OFFSETS);
    camera.SetViewport({0, 0, 1, 1});
    camera.SetCullingMask(Layers::Mask({RTT_LAYER_NAME}));
    camera.SetClearMode(CameraClear::Color);
    camera.SetBackgroundColor({0, 0, 0, 0});
    camera.GetTransform().SetPositionAndRotation({center.x, center.y, center.z - (half.z + CAMERA_CLIP_OFFSETS)}, {});
}

namespace {

class ReplacedShaders { // put back when this ends
public:
    // Changes each renderer's own material, and notes its shader and alpha before either is set.
    // Entries without a renderer or material are passed over.
    explicit ReplacedShaders(const std::vector<RenderedToTextureObject::ShaderReplacement>& replacements) {
        for (const auto& [renderer, shader, alpha] : replacements) {
            const Handle<Material> material = renderer ? renderer->OwnMaterial() : Handle<Material>();
            if (material) {
                _former.push_back({material, material->GetShader(), material->GetFloat(Alpha())});
                material->SetShader(shader);
                material->SetFloat(Alpha(), alpha);
            }
        }
    }
    ~ReplacedShaders() {
        for (const auto& [material, shader, alpha] : _former) {
            if (material && shader) {
                material->SetShader(shader);
                material->SetFloat(Alpha(), alpha);
            }
        }
    }
    ReplacedShaders(const ReplacedShaders&) = delete;
    ReplacedShaders& operator=(const ReplacedShaders&) = delete;

private:
    static int32_t Alpha() { return Shader::PropertyId("_Alpha"); }
    struct Former {
        Handle<Material> material;
        Handle<Shader> shader;
        float alpha;
    };
    std::vector<Former> _former;
};

} // namespace

Handle<RenderTexture>
RenderedToTextureObject::SceneObjectToTexturePotNone(SceneObject& object, const Bounds& bounds, float scaleTextureCoef,
                                                     const std::vector<ShaderReplacement>& shadersReplacements) {
    // The mode outlasts this call and also governs later pictures of RenderSceneObjectToTexture.
    // Here it makes the camera take the exact half height.
    _pOT_RenderType = RTT_POT_RENDER_TYPE::POT_NONE;
    const ReplacedShaders replaced(shadersReplacements);
    // The coefficient is pixels per unit, and 0.5 rounds to the nearest: extent 3.3 at coefficient
    // 1 gives 7.1, so 7 pixels.
    const auto width = static_cast<int32_t>(2 * bounds.extents.x * scaleTextureCoef + 0.5f);
    const auto height = static_cast<int32_t>(2 * bounds.extents.y * scaleTextureCoef + 0.5f);
    if (_renderTexture) {
        _renderTexture->Resize(width, height);
    }
    TakeTexture(width, height);
    const int32_t layer = object.Layer();
    object.SetLayerOfAll(Layers::Index(RTT_LAYER_NAME));
    Render(bounds);
    object.SetLayerOfAll(layer);
    return _renderTexture;
}

} // namespace orvanta
