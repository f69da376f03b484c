// A mesh on the device: one buffer of interleaved vertices, one of indices.
#pragma once

#include "engine/draw/Device.h"
#include "engine/draw/Mesh.h"

namespace orvanta {

class MeshBuffers {
public:
    ~MeshBuffers();
    void Send(const Mesh& mesh); // when it changed or the device was lost
    void Draw(int32_t subMesh) const;
    int32_t BonesPerVertex() const { return _bonesPerVertex; } // at most
    bool IsReady() const { return _vertexArray && _life == Device::Life(); }

private:
    struct Stream;
    void Free();
    void SendVertices(const Mesh& mesh);
    void SendIndices(const Mesh& mesh);

    struct Range {
        int32_t First = 0, Count = 0;
    };
    uint32_t _vertexArray = 0, _vertices = 0, _indices = 0;
    uint32_t _revision = 0, _indexRevision = 0, _life = 0;
    int32_t _bonesPerVertex = 0;
    bool _wideIndices = false;
    std::vector<Range> _ranges; // by sub-mesh, in indices
    DeviceMemory _vertexMemory, _indexMemory;
};

} // namespace orvanta
