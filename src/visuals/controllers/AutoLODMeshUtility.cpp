/*
 * Rebuilds a mesh so that no two triangles share a vertex, which makes recalculated normals flat
 * across each face. It first lists which old vertex each triangle corner came from, then copies
 * every kept attribute through that list, and finally clears the mesh and fills it anew.
 */
#include "visuals/controllers/AutoLODMeshUtility.h"

#include "engine/draw/Mesh.h"

namespace orvanta {

void AutoLODMeshUtility::Smooth2FlatShading(Mesh& mesh) {
    std::vector<std::vector<int32_t>> parts(size_t(mesh.SubMeshCount()));
    // It holds the old vertex of each new one.
    std::vector<int32_t> sources;
    // For a quad with triangles 0 1 2 and 0 2 3, sources becomes 0 1 2 0 2 3 and the new indexes
    // run 0 to 5. Numbering goes on across submeshes, as they share one vertex list.
    for (int32_t part = 0; part < mesh.SubMeshCount(); ++part) {
        for (const int32_t old : mesh.Triangles(part)) {
            parts[part].push_back(int32_t(sources.size()));
            sources.push_back(old);
        }
    }
    const auto spread = [&sources]<class T>(std::span<const T> values) {
        std::vector<T> spread;
        // An attribute the mesh lacks stays empty, and the setters below skip it.
        for (size_t i = 0; !values.empty() && i < sources.size(); ++i) spread.push_back(values[sources[i]]);
        return spread;
    };
    const auto positions = spread(mesh.Positions());
    const auto colors = spread(mesh.Colors());
    std::array<std::vector<Vector4>, 4> uvs;
    for (int32_t set = 0; set < 4; ++set) uvs[set] = spread(mesh.Uv(set));

    const auto bonesPerVertex = spread(mesh.BonesPerVertex());
    // Running sums locate each vertex's weights in the packed array: counts 2, 1, 3 give 0, 2, 3,
    // 6, so vertex 2 owns three weights from position 3.
    std::vector<size_t> firstWeights{0};
    for (const uint8_t count : mesh.BonesPerVertex()) firstWeights.push_back(firstWeights.back() + count);
    std::vector<BoneWeight> weights;
    for (size_t i = 0; i < bonesPerVertex.size(); ++i) {
        const auto own = mesh.BoneWeights().subspan(firstWeights[sources[i]], bonesPerVertex[i]);
        weights.insert(weights.end(), own.begin(), own.end());
    }

    // Everything needed has to be copied out before this point.
    mesh.Clear();
    // 21845 triangles make 65535 vertices and keep narrow indexes; one more makes 65538 and needs
    // wide ones, chosen before any triangles are set.
    if (sources.size() > 65535) mesh.SetWideIndices(true);
    mesh.SetPositions(positions);
    if (!colors.empty()) mesh.SetColors(colors);
    for (int32_t set = 0; set < 4; ++set)
        if (!uvs[set].empty()) mesh.SetUv(set, uvs[set]);
    if (!weights.empty()) mesh.SetBoneWeights(bonesPerVertex, weights);
    for (size_t part = 0; part < parts.size(); ++part) mesh.SetTriangles(parts[part], int32_t(part));
    mesh.RecalculateNormals();
}

} // namespace orvanta
