/*
 * Copies a mesh into OpenGL ES buffers and draws its sub-meshes from there. Send compares the
 * mesh's revisions with those it sent last and rebuilds the vertex buffer, the index buffer or
 * both. Vertices are packed into one interleaved block holding just the streams that the mesh has;
 * indices follow one another by sub-mesh, with a range noted for each. The names belong to one
 * life of the device, so after a loss they are forgotten and made anew. Draw needs an earlier Send
 * in the same life.
 */
#include "engine/draw/MeshBuffers.h"

#include <GLES3/gl3.h>

namespace orvanta {

MeshBuffers::~MeshBuffers() {
    Free();
}

void MeshBuffers::Free() {
    // Names from an earlier life went with that device, and the same numbers may now belong to
    // other objects, so they are deleted only in the life that made them.
    if (_vertexArray && Device::IsOn() && _life == Device::Life()) {
        glDeleteVertexArrays(1, &_vertexArray);
        glDeleteBuffers(1, &_vertices);
        glDeleteBuffers(1, &_indices);
    }
    _vertexArray = _vertices = _indices = 0;
    // A mesh's revisions start at 1, so 0 makes the next Send fill both buffers.
    _revision = _indexRevision = 0;
    _vertexMemory.Set(0);
    _indexMemory.Set(0);
}

void MeshBuffers::Send(const Mesh& mesh) {
    if (!Device::IsOn()) return;
    if (_life != Device::Life()) Free();
    if (_revision == mesh._revision && _indexRevision == mesh._indexRevision) return;
    // What was dropped stays as it is, and goes with the device.
    if (!mesh._isReadable) return;
    if (!_vertexArray) {
        _life = Device::Life();
        glGenVertexArrays(1, &_vertexArray);
        glGenBuffers(1, &_vertices);
        glGenBuffers(1, &_indices);
    }
    // The vertex array records the attributes and the index buffer's binding, so it must be bound
    // before either buffer is sent.
    glBindVertexArray(_vertexArray);
    if (_revision != mesh._revision) SendVertices(mesh);
    // The width can change without new triangles: when the count passes 65535 vertices, the same
    // indices must be sent again as 32 bits.
    if (_indexRevision != mesh._indexRevision || _wideIndices != mesh.UsesWideIndices()) SendIndices(mesh);
    _revision = mesh._revision;
    _indexRevision = mesh._indexRevision;
}

// One stream of vertices as it lies in the buffer.
struct MeshBuffers::Stream {
    enum Form : uint8_t { Floats, Bytes };
    uint32_t Place;     // the shaders' location
    const void* Source; // floats
    int32_t SourceStep; // floats from one vertex to the next
    int32_t Components;
    Form How = Floats;

    int32_t Size() const { return How == Bytes ? Components : Components * 4; }

    // Writes this stream's part of each vertex, stepping by stride over the room of the others.
    // SourceStep may exceed Components, as with flat texture coordinates, where 2 of every 4
    // floats are taken.
    void Write(uint8_t* to, int32_t stride, int32_t count) const {
        const float* from = static_cast<const float*>(Source);
        for (int32_t i = 0; i < count; ++i, from += SourceStep, to += stride) {
            if (How == Floats) {
                std::memcpy(to, from, Components * 4);
            } else {
                // Adding 0.5 before the cut rounds to the nearest byte; values are expected within
                // 0 to 1.
                for (int32_t c = 0; c < Components; ++c) to[c] = static_cast<uint8_t>(from[c] * 255 + 0.5f);
            }
        }
    }
};

constexpr int32_t mostBones = 4;

// The strongest bones of each vertex, as eight floats.
static std::vector<float> StrongestBones(std::span<const uint8_t> bonesPerVertex, std::span<const BoneWeight> weights) {
    // Four bone numbers, then their four weights. Unused places stay 0, and with weight 0 they
    // pull at nothing.
    std::vector<float> packed(bonesPerVertex.size() * 8);
    std::vector<BoneWeight> own;
    const BoneWeight* next = weights.data();
    float* to = packed.data();
    for (uint8_t count : bonesPerVertex) {
        own.assign(next, next + count);
        next += count;
        // Stable, so bones of equal weight keep their order and the choice among them does not
        // vary.
        std::ranges::stable_sort(own, std::greater(), &BoneWeight::Weight);
        own.resize(std::min<size_t>(own.size(), mostBones));
        const float sum = std::accumulate(own.begin(), own.end(), 0.0f, [](float s, auto& w) { return s + w.Weight; });
        for (size_t i = 0; i < own.size(); ++i) {
            to[i] = static_cast<float>(own[i].Bone);
            // The kept weights are scaled to add up to 1 again. Of 0.4, 0.3, 0.1, 0.1 and 0.1 the
            // last is cut, the sum is 0.9, and the first becomes about 0.44.
            to[4 + i] = sum > 0 ? own[i].Weight / sum : 0;
        }
        to += 8;
    }
    return packed;
}

void MeshBuffers::SendVertices(const Mesh& mesh) {
    // The streams below point into this, so it must live until they are written.
    const std::vector<float> bones = StrongestBones(mesh._bonesPerVertex, mesh._boneWeights);
    const auto most = std::ranges::max_element(mesh._bonesPerVertex);
    _bonesPerVertex = most == mesh._bonesPerVertex.end() ? 0 : std::min<int32_t>(*most, mostBones);
    std::array<Stream, 10> streams;
    size_t used = 0;
    auto add = [&](uint32_t place, const auto& values, int32_t components, Stream::Form form = Stream::Floats) {
        // The step comes from the element's size, so Vector3 gives 3 floats and Vector4 gives 4.
        // Absent streams take no room.
        if (!values.empty())
            streams[used++] = {place, values.data(), static_cast<int32_t>(sizeof(values[0]) / 4), components, form};
    };
    add(0, mesh._positions, 3);
    add(1, mesh._normals, 3);
    add(2, mesh._tangents, 4);
    add(3, mesh._colors, 4, mesh._hasByteColors ? Stream::Bytes : Stream::Floats);
    for (uint32_t set = 0; set < 4; ++set) add(4 + set, mesh._uv[set], mesh._hasFlatUv[set] ? 2 : 4);
    if (!bones.empty()) {
        streams[used++] = {8, bones.data(), 8, 4};
        streams[used++] = {9, bones.data() + 4, 8, 4};
    }

    int32_t stride = 0;
    // Positions, normals and one flat set of coordinates make 12 + 12 + 8 = 32 bytes a vertex, at
    // offsets 0, 12 and 24.
    for (size_t i = 0; i < used; ++i) stride += streams[i].Size();
    // This keeps its room from one mesh to the next.
    static std::vector<uint8_t> packed;
    packed.resize(static_cast<size_t>(stride) * mesh._vertexCount);
    glBindBuffer(GL_ARRAY_BUFFER, _vertices);
    // The vertex array remembers attributes from the last sending, and a stream that has since
    // gone must not stay enabled.
    for (uint32_t place = 0; place < 10; ++place) glDisableVertexAttribArray(place);
    intptr_t offset = 0;
    for (const Stream& stream : std::span(streams).first(used)) {
        stream.Write(packed.data() + offset, stride, mesh._vertexCount);
        glEnableVertexAttribArray(stream.Place);
        // Takes note of the buffer bound to GL_ARRAY_BUFFER at this moment, so the binding above
        // must come first. Bytes are normalized, so 255 reaches the shader as 1.
        glVertexAttribPointer(stream.Place, stream.Components,
                              stream.How == Stream::Bytes ? GL_UNSIGNED_BYTE : GL_FLOAT, stream.How == Stream::Bytes,
                              stride, reinterpret_cast<const void*>(offset));
        offset += stream.Size();
    }
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(packed.size()), packed.data(),
                 mesh._isDynamic ? GL_STREAM_DRAW : GL_STATIC_DRAW);
    _vertexMemory.Set(static_cast<int64_t>(packed.size()));
}

void MeshBuffers::SendIndices(const Mesh& mesh) {
    _wideIndices = mesh.UsesWideIndices();
    _ranges.clear();
    static std::vector<uint8_t> packed;
    packed.clear();
    const size_t size = _wideIndices ? 4 : 2;
    int32_t first = 0;
    for (const auto& triangles : mesh._subMeshes) {
        const int32_t count = static_cast<int32_t>(triangles.size());
        _ranges.push_back({first, count});
        packed.resize((first + count) * size);
        // Taken anew in each round, because the resize may have moved the memory.
        uint8_t* to = packed.data() + first * size;
        if (_wideIndices && count) std::memcpy(to, triangles.data(), count * size);
        // Cutting to 16 bits loses nothing, as this way is taken only with at most 65535 vertices.
        if (!_wideIndices)
            std::ranges::transform(triangles, reinterpret_cast<uint16_t*>(to), [](int32_t i) { return uint16_t(i); });
        first += count;
    }
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, _indices);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(packed.size()), packed.data(),
                 mesh._isDynamic ? GL_STREAM_DRAW : GL_STATIC_DRAW);
    _indexMemory.Set(static_cast<int64_t>(packed.size()));
}

void MeshBuffers::Draw(int32_t subMesh) const {
    if (!IsReady() || subMesh < 0 || subMesh >= static_cast<int32_t>(_ranges.size()) || !_ranges[subMesh].Count) return;
    glBindVertexArray(_vertexArray);
    // Ranges count indices but OpenGL wants bytes: a range starting at index 36 lies at byte 72
    // with 16 bits and at 144 with 32.
    const intptr_t offset = static_cast<intptr_t>(_ranges[subMesh].First) * (_wideIndices ? 4 : 2);
    glDrawElements(GL_TRIANGLES, _ranges[subMesh].Count, _wideIndices ? GL_UNSIGNED_INT : GL_UNSIGNED_SHORT,
                   reinterpret_cast<const void*>(offset));
}

} // namespace orvanta
