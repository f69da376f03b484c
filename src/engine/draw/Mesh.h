// Triangles: made by code, merged from others, or read from assets.
#pragma once

#include "engine/base/Maths.h"
#include "engine/draw/Fwd.h"
#include "engine/scene/Component.h"

namespace orvanta {

struct MeshPart;
class MeshBuffers; // the mesh on the device

struct BoneWeight {
    int32_t Bone;
    float Weight;
};

class Mesh final : public Object {
public:
    ~Mesh() override;
    Mesh();

    static Handle<Mesh> Make(std::string name = {});
    void Clear(bool keepLayout = true);
    void MarkDynamic();                            // rebuilt often
    void Combine(std::span<const MeshPart> parts); // replaces the content by one sub-mesh
    void Upload(bool dropData = false);

    int32_t VertexCount() const { return _vertexCount; } // known without reading the data
    bool IsReadable() const { return _isReadable; }
    std::span<const Vector3> Positions() const { return _positions; }
    void SetPositions(std::span<const Vector3> positions);
    std::span<const Vector3> Normals() const { return _normals; }
    void SetNormals(std::span<const Vector3> normals);
    std::span<const Vector4> Tangents() const { return _tangents; }
    void SetTangents(std::span<const Vector4> tangents);
    std::span<const Color> Colors() const { return _colors; }
    void SetColors(std::span<const Color> colors);
    void SetColors(std::span<const Color32> colors);
    std::span<const Vector4> Uv(int32_t set) const; // sets 0 to 3; empty = absent
    void SetUv(int32_t set, std::span<const Vector2> uv);
    void SetUv(int32_t set, std::span<const Vector4> uv);
    std::span<const BoneWeight> BoneWeights() const { return _boneWeights; }
    std::span<const uint8_t> BonesPerVertex() const { return _bonesPerVertex; }
    void SetBoneWeights(std::span<const uint8_t> bonesPerVertex, std::span<const BoneWeight> weights);

    int32_t SubMeshCount() const { return static_cast<int32_t>(_subMeshes.size()); }
    std::span<const int32_t> Triangles(int32_t subMesh = 0) const;
    void SetTriangles(std::span<const int32_t> indices, int32_t subMesh = 0);
    bool UsesWideIndices() const { return _wideIndices || _vertexCount > 65535; }
    void SetWideIndices(bool wide); // 32 instead of 16 bits
    void RecalculateNormals();
    Bounds LocalBounds() const;
    void SetLocalBounds(const Bounds& bounds); // holds until positions are set again
    int64_t SizeInMemory() const override;

    // Of the skin: what takes a vertex from the mesh's space into each bone's own.
    std::span<const Matrix4> BindPoses() const { return _bindPoses; }
    void SetBindPoses(std::vector<Matrix4> poses);

    // For this folder.
    MeshBuffers& Buffers() const;              // on the device, with all changes
    std::span<const Bounds> BoneBoxes() const; // in each bone's space, around the vertices that follow it;
                                               // of negative size when none does

protected:
    void OnUnload() override;

private:
    friend class MeshBuffers;
    friend class MeshFilter;
    void CheckCount(size_t count, std::string_view what) const;
    void NeedData() const;
    void SetCount(size_t count);
    void DropTrianglesFrom(int32_t count);
    void FindBoneBoxes() const;

    std::vector<Vector3> _positions, _normals;
    std::vector<Vector4> _tangents;
    std::vector<Color> _colors;
    std::array<std::vector<Vector4>, 4> _uv;
    std::vector<BoneWeight> _boneWeights;
    std::vector<uint8_t> _bonesPerVertex;
    std::vector<Matrix4> _bindPoses;
    mutable std::vector<Bounds> _boneBoxes;
    std::vector<std::vector<int32_t>> _subMeshes;
    mutable Bounds _bounds;
    mutable bool _boundsKnown = true;
    bool _hasByteColors = false;
    std::array<bool, 4> _hasFlatUv{}; // only x and y were given
    bool _wideIndices = false, _isReadable = true, _isDynamic = false, _isGenerated = false;
    int32_t _vertexCount = 0;
    int32_t _holders = 0; // filters that draw it
    uint32_t _revision = 1, _indexRevision = 1;
    mutable std::unique_ptr<MeshBuffers> _buffers;
};

struct MeshPart {
    Handle<Mesh> Source;
    Matrix4 Placement;
    int32_t SubMesh = 0;
};

class MeshFilter final : public Component { // the mesh that the renderer of the same object draws
public:
    ~MeshFilter() override;
    MeshFilter();
    Handle<Mesh> GetMesh() const { return _mesh; }
    void SetMesh(Handle<Mesh> mesh);

private:
    Handle<Mesh> _mesh;
};

} // namespace orvanta
