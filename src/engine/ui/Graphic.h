#pragma once

#include "engine/draw/Material.h"
#include "engine/draw/Texture.h"
#include "engine/ui/MeshBuilder.h"
#include "engine/ui/UiBehaviour.h"

namespace orvanta {

class Camera;
class Sprite;

// Is what is drawn with one texture and one material.
struct GraphicLayer {
    MeshBuilder Mesh;
    Handle<Texture> Picture;
    Handle<Material> Look;
    // Covers all of the mesh, in the rectangle's own space.
    Rect Area;
};

class Graphic : public UiBehaviour {
public:
    ~Graphic() override;
    Color GetColor() const { return _color; }
    void SetColor(const Color& color);
    // Changes the colour's alpha, while red, green and blue stay.
    void SetAlpha(float alpha);
    Handle<Material> GetMaterial() const;
    // None stands for the default material.
    void SetMaterial(const Handle<Material>& material);
    // Gives plain white when nothing is set.
    virtual Handle<Texture> MainTexture() const;
    bool RaycastTarget() const { return _raycastTarget; }
    void SetRaycastTarget(bool value) { _raycastTarget = value; }
    // Stands apart from colour and groups.
    float RendererAlpha() const { return _rendererAlpha; }
    void SetRendererAlpha(float value);
    void CrossFadeColor(const Color& target, float seconds, bool unscaledTime, bool withAlpha);
    // Gives the nearest above, or none.
    Canvas* GetCanvas() const;
    void SetAllDirty();
    void SetVerticesDirty();
    void SetMaterialDirty();
    // It is asked inside the rectangle.
    virtual bool IsRaycastLocationValid(Vector2 screenPoint, const Camera* camera) const;

    // For this folder.
    virtual bool IsMaskable() const { return false; }
    std::span<const GraphicLayer> BuiltLayers();
    uint32_t MeshVersion() const { return _meshVersion; }
    bool NeedsMesh() const { return _isMeshStale; }
    Color DrawnTint() const;
    static void StepFades();
    static void StepAwaited();
    void EngineSwitched(bool on) override;
    void MakeDefaultParts() override;

protected:
    // The base makes one quad over the rectangle.
    virtual void BuildMesh(MeshBuilder& mesh);
    // The base makes one layer, from BuildMesh and the effects.
    virtual void BuildLayers(std::vector<GraphicLayer>& layers);
    virtual Handle<Material> DefaultMaterial() const;
    void ApplyEffects(MeshBuilder& mesh);
    void AwaitAtlas(const Sprite& sprite);

private:
    friend class CanvasTree;
    struct Fade {
        Color From, To;
        float Elapsed = 0, Seconds = 0;
        bool Unscaled = false;
    };
    void FinishLayers();

    Color _color{1, 1, 1, 1}, _fadeColor{1, 1, 1, 1};
    Handle<Material> _material;
    float _rendererAlpha = 1;
    bool _raycastTarget = true, _isMeshStale = true, _isSeen = false;
    // Tells that it uses normals, tangents or further texture coordinates.
    bool _usesMoreThanPictures = false;
    uint32_t _meshVersion = 0;
    std::optional<Fade> _fade;
    // Is the tree that shows it, by its latest reading.
    const CanvasTree* _tree = nullptr;
    std::vector<GraphicLayer> _layers;
};
BOOST_DESCRIBE_STRUCT(Graphic, (UiBehaviour),
                      (GetColor, SetColor, GetMaterial, SetMaterial, RaycastTarget, SetRaycastTarget, RendererAlpha,
                       SetRendererAlpha))

} // namespace orvanta
