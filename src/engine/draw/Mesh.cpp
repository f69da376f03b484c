/*
 * Keeps a mesh's vertex streams and triangle lists in ordinary memory and notes what changed, so
 * that the device's copy is refreshed only when needed. Setters of vertex or triangle data raise
 * _revision or _indexRevision, which MeshBuffers::Send compares with the numbers it sent last.
 * Positions come first, as they fix the vertex count against which the other streams and the
 * indices are checked. Bounds and bone boxes are worked out when first asked for, then kept.
 * Filters count themselves as holders, and the destructor of a generated mesh's last holder
 * destroys it.
 */
#include "engine/draw/Mesh.h"

#include "engine/base/Error.h"
#include "engine/base/text/Format.h"
#include "engine/draw/Matrices.h"
#include "engine/draw/MeshBuffers.h"

namespace orvanta {

// Defined here because the header only declares MeshBuffers, and the unique_ptr to it needs the
// whole type.
Mesh::Mesh() = default;
Mesh::~Mesh() = default;

Handle<Mesh> Mesh::Make(std::string name) {
    Mesh& made = NewObject<Mesh>();
    made.SetName(name);
    made._isGenerated = true;
    return &made;
}

void Mesh::OnUnload() {
    // Bind poses and the choice of index width go too, unlike in a plain Clear.
    Clear(false);
    _buffers.reset();
}

void Mesh::Clear(bool keepLayout) {
    _positions.clear();
    _normals.clear();
    _tangents.clear();
    _colors.clear();
    for (auto& uv : _uv) uv.clear();
    _boneWeights.clear();
    _bonesPerVertex.clear();
    // At most one sub-mesh stays, as an empty list.
    _subMeshes.resize(std::min<size_t>(_subMeshes.size(), 1));
    for (auto& triangles : _subMeshes) triangles.clear();
    if (!keepLayout) {
        _bindPoses.clear();
        _wideIndices = false;
    }
    _isReadable = true;
    SetCount(0);
    _bounds = {};
    // An empty mesh has known bounds, so LocalBounds has nothing to work out.
    _boundsKnown = true;
    ++_indexRevision;
}

void Mesh::MarkDynamic() {
    // Raises no revision, so the hint counts from the next time the data is sent.
    _isDynamic = true;
}

void Mesh::NeedData() const {
    if (!_isReadable) throw InvalidOperationError(Format("The data of mesh {0} was dropped", Name()));
}

void Mesh::CheckCount(size_t count, std::string_view what) const {
    // An empty stream passes for any mesh, which is how a setter removes one.
    if (count && static_cast<int32_t>(count) != _vertexCount)
        throw ArgumentError(std::string(what),
                            Format("Mesh {0} has {1} vertices, not {2}", Name(), _vertexCount, count));
}

// Raises the revision even when the count stays the same, since callers have changed the content.
// Bone boxes depend on the positions and go as well.
void Mesh::SetCount(size_t count) {
    _vertexCount = static_cast<int32_t>(count);
    ++_revision;
    _boneBoxes.clear();
}

// Streams of another length than the positions are dropped, as the next ones belong to the new vertices.
void Mesh::SetPositions(std::span<const Vector3> positions) {
    _isReadable = true;
    _positions.assign(positions.begin(), positions.end());
    if (static_cast<int32_t>(positions.size()) != _vertexCount) {
        _normals.clear();
        _tangents.clear();
        _colors.clear();
        for (auto& uv : _uv) uv.clear();
        _bonesPerVertex.clear();
        _boneWeights.clear();
        // Must run before SetCount, because it compares the new count with the old one still in
        // _vertexCount.
        DropTrianglesFrom(static_cast<int32_t>(positions.size()));
    }
    SetCount(positions.size());
    _boundsKnown = false;
}

// A corner that no longer exists would be read outside of the buffer.
void Mesh::DropTrianglesFrom(int32_t count) {
    if (count >= _vertexCount) return;
    // One bad corner empties its whole sub-mesh. Going from 100 vertices to 50, a list that uses
    // index 60 is cleared, while one that stays below 50 is kept.
    for (auto& triangles : _subMeshes)
        if (std::ranges::any_of(triangles, [count](int32_t index) { return index >= count; })) triangles.clear();
    ++_indexRevision;
}

void Mesh::SetNormals(std::span<const Vector3> normals) {
    CheckCount(normals.size(), "normals");
    _normals.assign(normals.begin(), normals.end());
    ++_revision;
}

void Mesh::SetTangents(std::span<const Vector4> tangents) {
    CheckCount(tangents.size(), "tangents");
    _tangents.assign(tangents.begin(), tangents.end());
    ++_revision;
}

void Mesh::SetColors(std::span<const Color> colors) {
    CheckCount(colors.size(), "colors");
    _colors.assign(colors.begin(), colors.end());
    // Makes the device's copy hold floats, so values outside 0 to 1 survive.
    _hasByteColors = false;
    ++_revision;
}

void Mesh::SetColors(std::span<const Color32> colors) {
    CheckCount(colors.size(), "colors");
    constexpr float Unit = 1 / 255.0f;
    _colors.resize(colors.size());
    for (size_t i = 0; i < colors.size(); ++i)
        _colors[i] = {colors[i].r * Unit, colors[i].g * Unit, colors[i].b * Unit, colors[i].a * Unit};
    // Colors are kept as floats either way, but this lets the device's copy take 4 bytes a vertex
    // instead of 16. Nothing is lost: 128 becomes 128/255, and the way back rounds to 128 again.
    _hasByteColors = true;
    ++_revision;
}

std::span<const Vector4> Mesh::Uv(int32_t set) const {
    // Reading an unknown set gives an empty span, the same as an absent one, while the setters
    // throw.
    if (set < 0 || set > 3) return {};
    return _uv[set];
}

static void CheckSet(int32_t set) {
    if (set < 0 || set > 3) throw ArgumentError("set", Format("A mesh has texture coordinates 0 to 3, not {0}", set));
}

void Mesh::SetUv(int32_t set, std::span<const Vector2> uv) {
    CheckSet(set);
    CheckCount(uv.size(), "uv");
    _uv[set].resize(uv.size());
    for (size_t i = 0; i < uv.size(); ++i) _uv[set][i] = {uv[i].x, uv[i].y, 0, 0};
    // Two zeros fill up each entry here; the flag keeps them out of the vertex buffer.
    _hasFlatUv[set] = true;
    ++_revision;
}

void Mesh::SetUv(int32_t set, std::span<const Vector4> uv) {
    CheckSet(set);
    CheckCount(uv.size(), "uv");
    _uv[set].assign(uv.begin(), uv.end());
    _hasFlatUv[set] = false;
    ++_revision;
}

void Mesh::SetBoneWeights(std::span<const uint8_t> bonesPerVertex, std::span<const BoneWeight> weights) {
    CheckCount(bonesPerVertex.size(), "bonesPerVertex");
    // The weights lie in one row, vertex after vertex, without offsets. Counts of 2, 1 and 3 need
    // exactly 6 weights, or readers that walk both lists would run past the end.
    if (std::accumulate(bonesPerVertex.begin(), bonesPerVertex.end(), size_t(0)) != weights.size())
        throw ArgumentError("weights",
                            Format("Mesh {0} has another number of weights than its vertices ask for", Name()));
    _bonesPerVertex.assign(bonesPerVertex.begin(), bonesPerVertex.end());
    _boneWeights.assign(weights.begin(), weights.end());
    _boneBoxes.clear();
    ++_revision;
}

void Mesh::SetBindPoses(std::vector<Matrix4> poses) {
    _bindPoses = std::move(poses);
    // The boxes lie in the bones' spaces, which the poses define. No revision is raised, as the
    // poses are no part of the vertex buffer.
    _boneBoxes.clear();
}

std::span<const int32_t> Mesh::Triangles(int32_t subMesh) const {
    if (subMesh < 0 || subMesh >= SubMeshCount()) return {};
    return _subMeshes[subMesh];
}

void Mesh::SetTriangles(std::span<const int32_t> indices, int32_t subMesh) {
    if (subMesh < 0 || subMesh > 255) throw ArgumentError("subMesh", Format("{0} is no sub-mesh", subMesh));
    if (indices.size() % 3) throw ArgumentError("indices", "A triangle has three corners");
    // All indices are checked before anything is stored, so a throw leaves the mesh unchanged.
    for (int32_t index : indices)
        if (index < 0 || index >= _vertexCount)
            throw ArgumentError("indices",
                                Format("Mesh {0} has {1} vertices and none {2}", Name(), _vertexCount, index));
    // Skipped numbers become empty sub-meshes: setting 2 on a mesh with one makes three, with 1
    // empty.
    if (subMesh >= SubMeshCount()) _subMeshes.resize(subMesh + 1);
    _subMeshes[subMesh].assign(indices.begin(), indices.end());
    ++_indexRevision;
}

void Mesh::SetWideIndices(bool wide) {
    if (_wideIndices == wide) return;
    _wideIndices = wide;
    ++_indexRevision;
}

// Adds up the normals of the faces around each vertex, then brings the sums to length 1. Only
// corners that share an index are smoothed; vertices at the same place with their own indices keep
// a hard edge.
void Mesh::RecalculateNormals() {
    NeedData();
    _normals.assign(_positions.size(), Vector3{});
    for (const auto& triangles : _subMeshes)
        for (size_t i = 0; i + 2 < triangles.size(); i += 3) {
            const int32_t a = triangles[i], b = triangles[i + 1], c = triangles[i + 2];
            // The cross product is as long as twice the triangle's area, which gives the weighting
            // below.
            const Vector3 normal = Cross(_positions[b] - _positions[a], _positions[c] - _positions[a]);
            // Larger faces weigh more.
            for (int32_t corner : {a, b, c}) _normals[corner] += normal;
        }
    for (Vector3& normal : _normals) {
        // Faces may be far smaller than what Normalized takes for nothing.
        const float length = Length(normal);
        // A vertex without faces, or whose faces cancel out, points up instead of being divided by
        // 0.
        normal = length > 0 ? normal / length : Vector3{0, 1, 0};
    }
    ++_revision;
}

Bounds Mesh::LocalBounds() const {
    if (!_boundsKnown) {
        BoxBuilder box;
        for (const Vector3& position : _positions) box.Add(position);
        _bounds = box.Result();
        _boundsKnown = true;
    }
    return _bounds;
}

void Mesh::SetLocalBounds(const Bounds& bounds) {
    _bounds = bounds;
    _boundsKnown = true;
}

int64_t Mesh::SizeInMemory() const {
    size_t size = _positions.size() * sizeof(Vector3) + _normals.size() * sizeof(Vector3) +
                  _tangents.size() * sizeof(Vector4) + _colors.size() * sizeof(Color) +
                  _boneWeights.size() * sizeof(BoneWeight) + _bonesPerVertex.size();
    for (const auto& uv : _uv) size += uv.size() * sizeof(Vector4);
    for (const auto& triangles : _subMeshes) size += triangles.size() * sizeof(int32_t);
    return Object::SizeInMemory() + static_cast<int64_t>(size);
}

MeshBuffers& Mesh::Buffers() const {
    if (!_buffers) _buffers = std::make_unique<MeshBuffers>();
    // Asked on each call; with nothing changed it ends after comparing the revisions.
    _buffers->Send(*this);
    return *_buffers;
}

void Mesh::Upload(bool dropData) {
    if (Device::IsOn()) Buffers();
    if (!dropData) return;
    // Needs the positions, so it must come before they are dropped. The vertex count, triangles
    // and bone weights stay.
    LocalBounds();
    _positions = {};
    _normals = {};
    _tangents = {};
    _colors = {};
    _uv = {};
    _isReadable = false;
}

std::span<const Bounds> Mesh::BoneBoxes() const {
    if (_boneBoxes.empty() && !_boneWeights.empty()) FindBoneBoxes();
    return _boneBoxes;
}

// Takes each vertex into the space of every bone that pulls at it and grows that bone's box,
// giving one box for each bind pose.
void Mesh::FindBoneBoxes() const {
    std::vector<BoxBuilder> boxes(_bindPoses.size());
    const BoneWeight* weight = _boneWeights.data();
    for (size_t vertex = 0; vertex < _bonesPerVertex.size(); ++vertex)
        for (int i = 0; i < _bonesPerVertex[vertex]; ++i, ++weight)
            if (weight->Weight > 0 && static_cast<size_t>(weight->Bone) < boxes.size())
                boxes[weight->Bone].Add(TransformPoint(_bindPoses[weight->Bone], _positions[vertex]));
    constexpr Vector3 Nothing{-1, -1, -1};
    for (const BoxBuilder& box : boxes) _boneBoxes.push_back(box.IsEmpty() ? Bounds{{}, Nothing} : box.Result());
}

MeshFilter::MeshFilter() = default;

MeshFilter::~MeshFilter() {
    // Only meshes marked as generated are destroyed with their last holder; others outlive their
    // filters.
    if (_mesh && --_mesh->_holders == 0 && _mesh->_isGenerated) DestroyObject(_mesh);
}

void MeshFilter::SetMesh(Handle<Mesh> mesh) {
    // Counting up before down means that setting the same mesh again never takes its count through
    // 0.
    if (mesh) ++mesh->_holders;
    if (_mesh) --_mesh->_holders;
    _mesh = std::move(mesh);
}

} // namespace orvanta
