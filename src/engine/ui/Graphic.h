#pragma once

#include "engine/draw/Material.h"
#include "engine/draw/Texture.h"
#include "engine/ui/MeshBuilder.h"
#include "engine/ui/UiBehaviour.h"

namespace orvanta {

class Camera;
class Sprite;

struct GraphicLayer { // what is drawn with one texture and one material
    MeshBuilder Mesh;
    Handle<Texture> Picture;
    Handle<Material> Look;
    Rect Area; // all of the mesh, in the rectangle's own space
};

class Graphic : public UiBehaviour {
public:
    ~Graphic() override;
    Color GetColor() const { return _color; }
    void SetColor(const Color& color);
    void SetAlpha(float alpha); // of the colour; red, green and blue stay
    Handle<Material> GetMaterial() const;
    void SetMaterial(const Handle<Material>& material); // none = default
    virtual Handle<Texture> MainTexture() const;        // plain white when nothing is set
    bool RaycastTarget() const { return _raycastTarget; }
    void SetRaycastTarget(bool value) { _raycastTarget = value; }
    float RendererAlpha() const { return _rendererAlpha; } // apart from colour and groups
    void SetRendererAlpha(float value);
    void CrossFadeColor(const Color& target, float seconds, bool unscaledTime, bool withAlpha);
    Canvas* GetCanvas() const; // nearest above, or none
    void SetAllDirty();
    void SetVerticesDirty();
    void SetMaterialDirty();
    virtual bool IsRaycastLocationValid(Vector2 screenPoint, const Camera* camera) const; // asked inside the rectangle

    // For this folder.
    virtual bool IsMaskable() const { return false; }
    std::span<const GraphicLayer> BuiltLayers(); // built anew if anything was marked
    uint32_t MeshVersion() const { return _meshVersion; }
    bool NeedsMesh() const { return _isMeshStale; }
    Color DrawnTint() const; // the running fade and the renderer's alpha
    static void StepFades();
    static void StepAwaited(); // those whose atlas arrived are drawn anew
    void EngineSwitched(bool on) override;
    void MakeDefaultParts() override;

protected:
    virtual void BuildMesh(MeshBuilder& mesh);                   // base: one quad over the rectangle
    virtual void BuildLayers(std::vector<GraphicLayer>& layers); // base: one, from BuildMesh and the effects
    virtual Handle<Material> DefaultMaterial() const;
    void ApplyEffects(MeshBuilder& mesh);
    void AwaitAtlas(const Sprite& sprite); // of a sprite that has no picture yet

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
    bool _usesMoreThanPictures = false; // normals, tangents or further texture coordinates
    uint32_t _meshVersion = 0;
    std::optional<Fade> _fade;
    const CanvasTree* _tree = nullptr; // that shows it, by its latest reading
    std::vector<GraphicLayer> _layers;
};
BOOST_DESCRIBE_STRUCT(Graphic, (UiBehaviour),
                      (GetColor, SetColor, GetMaterial, SetMaterial, RaycastTarget, SetRaycastTarget, RendererAlpha,
                       SetRendererAlpha))

} // namespace orvanta
