/*
 * Holds a renderer's materials and property values and turns them, together with a mesh and its
 * placement, into draw calls. Switching the component on or off enters it into DrawWorld's list or
 * takes it out. A derived class finds its mesh and matrix in Collect and hands both to
 * CollectMesh, which adds one call for each usable material slot. MeshRenderer looks up its mesh
 * through the MeshFilter at each call and so keeps none itself.
 */
#include "engine/draw/Renderer.h"

#include "engine/draw/Camera.h"
#include "engine/draw/DrawCall.h"
#include "engine/draw/DrawWorld.h"
#include "engine/draw/Material.h"
#include "engine/draw/Matrices.h"
#include "engine/draw/Mesh.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"

namespace orvanta {

Renderer::Renderer() = default;

Renderer::~Renderer() {
    // DrawWorld would otherwise keep a pointer to a dead object.
    if (_place >= 0) DrawWorld::Get().Remove(*this);
}

void Renderer::EngineSwitched(bool on) {
    if (on)
        DrawWorld::Get().Add(*this);
    else
        DrawWorld::Get().Remove(*this);
}

bool Renderer::IsVisible() const {
    // A renderer outside the list of enabled ones counts as unseen, whatever _wasSeen still says.
    return _wasSeen && _place >= 0;
}

Bounds Renderer::WorldBounds() const {
    return {GetTransform().Position(), {}};
}

static Handle<Material> ToHandle(const Ref<Material>& material) {
    return Handle<Material>(material);
}

Handle<Material> Renderer::SharedMaterial() const {
    return _materials.empty() ? Handle<Material>() : ToHandle(_materials[0]);
}

void Renderer::SetSharedMaterial(Handle<Material> material) {
    if (_materials.empty()) _materials.resize(1);
    _materials[0] = material.Lock();
}

std::vector<Handle<Material>> Renderer::SharedMaterials() const {
    std::vector<Handle<Material>> materials(_materials.size());
    std::ranges::transform(_materials, materials.begin(), &ToHandle);
    return materials;
}

void Renderer::SetSharedMaterials(std::span<const Handle<Material>> materials) {
    _materials.resize(materials.size());
    std::ranges::transform(materials, _materials.begin(), [](const auto& material) { return material.Lock(); });
}

Handle<Material> Renderer::OwnMaterial() {
    if (_materials.empty() || !ToHandle(_materials[0])) return {};
    // Both a material given by SetOwnMaterial and an earlier copy that was put back into the slot
    // count as own, so a second read makes no further copy.
    const bool isOwn =
        _givenAsOwn == _materials[0].get() || std::ranges::find(_privateCopies, _materials[0]) != _privateCopies.end();
    if (!isOwn) {
        _materials[0] = Material::MakePrivate(*_materials[0]);
        _privateCopies.push_back(_materials[0]);
    }
    return ToHandle(_materials[0]);
}

void Renderer::SetOwnMaterial(Handle<Material> material) {
    SetSharedMaterial(material);
    _givenAsOwn = material;
}

// An emptied block stays allocated for the next values, so a block that is there may hold nothing;
// CollectMesh tests _block for that.
static void Store(const PropertyBlock* block, Ref<PropertyBlock>& into) {
    if (block && !block->IsEmpty()) {
        if (!into) into = New<PropertyBlock>();
        *into = *block;
    } else if (into) {
        into->Clear();
    }
}

void Renderer::SetPropertyBlock(const PropertyBlock* block) {
    Store(block, _block);
}

void Renderer::SetPropertyBlock(const PropertyBlock* block, int32_t materialIndex) {
    if (materialIndex < 0) return;
    // Index 2 on an empty list makes three entries, the first two null; the number of materials
    // does not matter here.
    if (materialIndex >= static_cast<int32_t>(_slotBlocks.size())) _slotBlocks.resize(materialIndex + 1);
    Store(block, _slotBlocks[materialIndex]);
}

void Renderer::GetPropertyBlock(PropertyBlock& into) const {
    if (_block)
        into = *_block;
    else
        into.Clear();
}

void Renderer::CollectMesh(const Camera& camera, const Mesh& mesh, const Matrix4& placement, DrawList& into,
                           const PropertyBlock* extra, int32_t firstBone, int32_t boneCount) const {
    const int32_t subMeshes = mesh.SubMeshCount();
    if (subMeshes == 0) return;
    const Transform& eye = camera.GetTransform();
    DrawCall call;
    call.Geometry = &mesh;
    call.Placement = placement;
    call.FirstBone = firstBone;
    call.BoneCount = boneCount;
    const Bounds bounds = WorldBounds();
    // This is the depth along the view, not the straight way: from an eye at the origin looking
    // along z, a centre at (3, 0, 10) has distance 10.
    call.Distance = Dot(bounds.center - eye.Position(), eye.Forward());
    call.Middle = bounds.center;
    call.Radius = Length(bounds.extents);
    call.Layer = GetSceneObject().Layer();
    call.SortingOrder = _sortingOrder;
    call.ReceivesShadows = _receivesShadows;
    call.Reflects = _usesReflection;
    if (_usesLightProbes) {
        const Color probe = DrawWorld::Get().ProbeColorAt(bounds.center);
        call.ProbeColor = {probe.r, probe.g, probe.b, probe.a};
    }
    // The order counts: `extra` stands first as it lies over the rest, and the middle place is
    // filled for each slot below.
    call.Values = {extra, nullptr, _block && !_block->IsEmpty() ? _block.get() : nullptr};

    const size_t slots = std::max<size_t>(_materials.size(), 1);
    for (size_t slot = 0; slot < slots; ++slot) {
        // Without slots the loop still runs once, and a null from MissingMaterial then adds
        // nothing.
        const Material* look = _materials.empty() ? MissingMaterial() : _materials[slot].get();
        if (!look || look->IsDestroyed() || look->IsEnding()) continue;
        call.Look = look;
        call.Queue = look->Queue();
        // Three materials on two submeshes draw 0, 1 and 1 again; one material on three submeshes
        // draws just the first.
        call.SubMesh = std::min(static_cast<int32_t>(slot), subMeshes - 1);
        call.Values[1] = slot < _slotBlocks.size() && _slotBlocks[slot] ? _slotBlocks[slot].get() : nullptr;
        into.Add(call);
    }
}

MeshRenderer::MeshRenderer() = default;
MeshRenderer::~MeshRenderer() = default;

static Mesh* MeshOf(const Component& renderer) {
    const MeshFilter* filter = renderer.GetComponent<MeshFilter>();
    return filter ? filter->GetMesh().Get() : nullptr;
}

Bounds MeshRenderer::WorldBounds() const {
    const Mesh* mesh = MeshOf(*this);
    return mesh ? Matrices::Box(GetTransform().WorldMatrix(), mesh->LocalBounds()) : Renderer::WorldBounds();
}

void MeshRenderer::Collect(const Camera& camera, DrawList& into) {
    if (const Mesh* mesh = MeshOf(*this)) CollectMesh(camera, *mesh, GetTransform().WorldMatrix(), into);
}

BOOST_DESCRIBE_STRUCT(MeshRenderer, (Renderer), ())
BOOST_DESCRIBE_STRUCT(MeshFilter, (Component), (GetMesh, SetMesh))
static const Registered<Renderer> renderer;
static const Registered<MeshRenderer> meshRenderer;
static const Registered<MeshFilter> meshFilter;

} // namespace orvanta
