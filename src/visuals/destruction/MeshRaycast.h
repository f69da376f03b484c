// Finds the triangle of a model that a ray hits, and the part of the model that moves it.
#pragma once

#include "engine/draw/Mesh.h"

namespace orvanta {

class MeshRaycast {
public:
    struct CastResult {
        std::array<int32_t, 3> Indices{}; // the vertices of the triangle
        float Distance = 0;               // in lengths of the ray's direction
        Handle<SkinnedMeshRenderer> SkinnedRenderer;
        Handle<MeshRenderer> StaticRenderer; // One of the two is set, when a model was hit.
    };
    struct BoneHit {
        float Distance;
        Transform* Bone;
    };

    static std::optional<BoneHit> Raycast(const SceneObject& model, const Ray& ray); // what it shows now
    static std::optional<CastResult> Raycast(const Mesh& mesh, const Ray& ray);
    static int32_t GetTriangleBoneIndex(const Mesh& mesh, std::span<const int32_t> indices);
    static std::optional<float> CalcRayTriangleIntersect(const Ray& ray, const Vector3& a, const Vector3& b,
                                                         const Vector3& c);
};

} // namespace orvanta
