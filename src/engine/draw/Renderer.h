// The components that put a scene object on the screen. Lines, trails and particles stand in their own headers.
#pragma once

#include "engine/base/Event.h"
#include "engine/base/Maths.h"
#include "engine/draw/Fwd.h"
#include "engine/scene/Component.h"

namespace orvanta {

enum class ShadowCasting : uint8_t { Off, On, ShadowsOnly };
BOOST_DESCRIBE_ENUM(ShadowCasting, Off, On, ShadowsOnly)

class Renderer : public Component { // what all of them share
public:
    ~Renderer() override;
    Renderer();

    bool IsVisible() const;             // some camera drew it in the last finished frame
    virtual Bounds WorldBounds() const; // right at once, also on inactive objects

    Handle<Material> SharedMaterial() const;
    void SetSharedMaterial(Handle<Material> material);
    std::vector<Handle<Material>> SharedMaterials() const;
    void SetSharedMaterials(std::span<const Handle<Material>> materials);
    Handle<Material> OwnMaterial(); // first read makes the private copy
    void SetOwnMaterial(Handle<Material> material);

    void SetPropertyBlock(const PropertyBlock* block); // copies; nullptr or empty = the material's own look
    void SetPropertyBlock(const PropertyBlock* block, int32_t materialIndex);
    void GetPropertyBlock(PropertyBlock& into) const; // replaces the content of `into`

    int32_t SortingOrder() const { return _sortingOrder; }
    void SetSortingOrder(int32_t order) { _sortingOrder = order; }
    ShadowCasting CastsShadows() const { return _castsShadows; }
    void SetCastsShadows(ShadowCasting mode) { _castsShadows = mode; }
    bool ReceivesShadows() const { return _receivesShadows; }
    void SetReceivesShadows(bool receives) { _receivesShadows = receives; }
    bool UsesLightProbes() const { return _usesLightProbes; }
    void SetUsesLightProbes(bool uses) { _usesLightProbes = uses; }
    bool UsesReflection() const { return _usesReflection; }
    void SetUsesReflection(bool uses) { _usesReflection = uses; }

    Event<Camera&> Drawing; // a camera is about to draw this one

    void EngineSwitched(bool on) override;
    // For this folder: adds what `camera` shall draw of it.
    virtual void Collect(const Camera& camera, DrawList& into) {}
    virtual void CollectShadow(const Camera& camera, DrawList& into) {} // what throws a shadow

protected:
    // One call for each material; `extra` lies over all other values.
    void CollectMesh(const Camera& camera, const Mesh& mesh, const Matrix4& placement, DrawList& into,
                     const PropertyBlock* extra = nullptr, int32_t firstBone = -1, int32_t boneCount = 0) const;
    // Without any slot: what shows the vertex colours and the picture as they are.
    virtual Material* MissingMaterial() const { return nullptr; }

private:
    friend class DrawWorld;

    std::vector<Ref<Material>> _materials;
    std::vector<Ref<Material>> _privateCopies; // live as long as this renderer, also while out of their slot
    Handle<Material> _givenAsOwn;              // by SetOwnMaterial: not copied again when read
    Ref<PropertyBlock> _block;
    std::vector<Ref<PropertyBlock>> _slotBlocks;
    int32_t _sortingOrder = 0;
    int32_t _place = -1; // in the list of enabled renderers
    int32_t _seenInFrame = -1;
    bool _wasSeen = false;
    ShadowCasting _castsShadows = ShadowCasting::On;
    bool _receivesShadows = true, _usesLightProbes = true, _usesReflection = true;
};

// Here, because the descriptions of all derived classes build on it.
BOOST_DESCRIBE_STRUCT(Renderer, (Component),
                      (SharedMaterials, SetSharedMaterials, SortingOrder, SetSortingOrder, CastsShadows,
                       SetCastsShadows, ReceivesShadows, SetReceivesShadows, UsesLightProbes, SetUsesLightProbes,
                       UsesReflection, SetUsesReflection))

class MeshRenderer final : public Renderer {
public:
    ~MeshRenderer() override;
    MeshRenderer();
    Bounds WorldBounds() const override;
    void Collect(const Camera& camera, DrawList& into) override;
    void CollectShadow(const Camera& camera, DrawList& into) override { Collect(camera, into); }
};

class SkinnedMeshRenderer final : public Renderer {
public:
    ~SkinnedMeshRenderer() override;
    SkinnedMeshRenderer();
    Bounds WorldBounds() const override;
    void Collect(const Camera& camera, DrawList& into) override;
    void CollectShadow(const Camera& camera, DrawList& into) override { Collect(camera, into); }

    Handle<Mesh> SharedMesh() const { return _mesh; }
    void SetSharedMesh(Handle<Mesh> mesh) { _mesh = mesh; }
    std::span<const Handle<Transform>> Bones() const { return _bones; }
    void SetBones(std::span<const Handle<Transform>> bones) { _bones.assign(bones.begin(), bones.end()); }
    void BakeMesh(Mesh& into) const; // the present pose, in the renderer's own space

private:
    Handle<Mesh> _mesh;
    std::vector<Handle<Transform>> _bones;
};

class SpriteRenderer final : public Renderer {
public:
    ~SpriteRenderer() override;
    SpriteRenderer();
    Bounds WorldBounds() const override;
    void Collect(const Camera& camera, DrawList& into) override;

    Handle<Sprite> GetSprite() const { return _sprite; }
    void SetSprite(Handle<Sprite> sprite) { _sprite = sprite; }
    Color Tint() const { return _tint; }
    void SetTint(const Color& color) { _tint = color; }

private:
    Material* MissingMaterial() const override;
    void BuildQuad();

    Handle<Sprite> _sprite;
    Color _tint{1, 1, 1, 1};
    Ref<Mesh> _quad;
    Ref<PropertyBlock> _picture;
};

} // namespace orvanta
