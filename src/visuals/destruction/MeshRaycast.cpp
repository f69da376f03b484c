/*
 * Finds the nearest place where a ray meets a model, and the transform that moves that place. A
 * model's renderers are first sifted by state, material and bounding box, then their triangles are
 * tested one by one in the part's own space. Skinned parts are baked into their present pose
 * first, and the triangle hit leads to the bone with the most weight on its corners. Distances
 * count in lengths of the ray's direction throughout.
 */
#include "visuals/destruction/MeshRaycast.h"

#include "engine/draw/Material.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/Transform.h"

namespace orvanta {

static bool MeetsBox(const Ray& ray, const Bounds& box) {
    const Vector3 offset = box.center - ray.origin;
    // Starting at 0 rules out boxes that lie wholly behind the ray's origin.
    float enter = 0, leave = std::numeric_limits<float>::max();
    for (float Vector3::*axis : {&Vector3::x, &Vector3::y, &Vector3::z}) {
        const float way = ray.direction.*axis, middle = offset.*axis, half = box.extents.*axis;
        // A ray that runs level with a pair of faces never crosses them, so it must already be
        // between them.
        if (way == 0 && std::abs(middle) > half) return false;
        if (way == 0) continue;
        // The distances to the two faces of this axis. For middle -4, half 0.5 and way -1 they are
        // 4.5 and 3.5, so the ray is inside from 3.5 to 4.5.
        const float one = (middle - half) / way, other = (middle + half) / way;
        enter = std::max(enter, std::min(one, other));
        leave = std::min(leave, std::max(one, other));
    }
    // The box is met only if the stretches inside all three axes overlap.
    return enter <= leave;
}

static bool MayHit(const Renderer& part, const Ray& ray) { // Light, smoke and shadows stop nothing.
    const Handle<Material> material = part.SharedMaterial();
    return part.Enabled() && (!material || material->Queue() < RenderQueue::Transparent) &&
           MeetsBox(ray, part.WorldBounds());
}

std::optional<float> MeshRaycast::CalcRayTriangleIntersect(const Ray& ray, const Vector3& a, const Vector3& b,
                                                           const Vector3& c) {
    const Vector3 normal = Cross(b - a, c - a);
    const float towards = Dot(ray.direction, normal);
    // The ray runs almost level with the triangle, and the division below would blow up.
    if (std::abs(towards) < 1e-6f) return {};
    // An origin at z 2, a direction of -0.5 and a plate at z 0 give 4: the direction need not have
    // length 1.
    const float distance = Dot(a - ray.origin, normal) / towards;
    if (distance < 0) return {};
    const Vector3 hit = ray.origin + ray.direction * distance;
    // The hit lies on the inner side of an edge if the turn agrees with the normal. The normal
    // comes from the same corners, so both faces of a triangle can be hit, and a hit on an edge
    // counts.
    const auto isInside = [&](const Vector3& start, const Vector3& end) {
        return Dot(normal, Cross(end - start, hit - start)) >= 0;
    };
    return isInside(a, b) && isInside(b, c) && isInside(c, a) ? std::optional(distance) : std::nullopt;
}

std::optional<MeshRaycast::CastResult> MeshRaycast::Raycast(const Mesh& mesh, const Ray& ray) {
    std::optional<CastResult> nearest;
    const auto positions = mesh.Positions();
    for (int32_t part = 0; part < mesh.SubMeshCount(); ++part) {
        const auto corners = mesh.Triangles(part);
        for (size_t i = 0; i + 2 < corners.size(); i += 3) {
            const auto distance = CalcRayTriangleIntersect(ray, positions[corners[i]], positions[corners[i + 1]],
                                                           positions[corners[i + 2]]);
            // On equal distances the triangle found first stays.
            if (distance && (!nearest || *distance < nearest->Distance))
                nearest = {{corners[i], corners[i + 1], corners[i + 2]}, *distance};
        }
    }
    return nearest;
}

// Adds up each bone's weight over the given corners and returns the heaviest bone, or 0 if the
// corners have no weights.
int32_t MeshRaycast::GetTriangleBoneIndex(const Mesh& mesh, std::span<const int32_t> indices) {
    std::map<int32_t, float> sums;
    const BoneWeight* weight = mesh.BoneWeights().data();
    for (int32_t vertex = 0; const int32_t count : mesh.BonesPerVertex()) {
        const bool isCorner = std::ranges::count(indices, vertex++) > 0;
        // The weights of all vertices lie in one run, so the pointer must move past those of other
        // vertices too.
        for (const BoneWeight* const end = weight + count; weight != end; ++weight)
            if (isCorner) sums[weight->Bone] += weight->Weight;
    }
    const auto strongest = std::ranges::max_element(sums, {}, &std::pair<const int32_t, float>::second);
    return strongest != sums.end() ? strongest->first : 0;
}

// The direction keeps its length on the way into each part's space, so that all distances compare.
std::optional<MeshRaycast::BoneHit> MeshRaycast::Raycast(const SceneObject& model, const Ray& ray) {
    const auto castOn = [&ray](const Mesh& mesh, const Transform& part) {
        return Raycast(mesh, {part.ToLocalPoint(ray.origin), part.ToLocalVector(ray.direction)});
    };
    std::optional<CastResult> nearest;
    for (MeshRenderer* part : model.GetComponentsBelow<MeshRenderer>(Search::ActiveOnly)) {
        if (!MayHit(*part, ray)) continue;
        const MeshFilter* filter = part->GetComponent<MeshFilter>();
        const auto hit = filter && filter->GetMesh() ? castOn(*filter->GetMesh(), part->GetTransform()) : std::nullopt;
        if (!hit || (nearest && hit->Distance >= nearest->Distance)) continue;
        nearest = hit;
        nearest->StaticRenderer = part;
    }
    for (SkinnedMeshRenderer* part : model.GetComponentsBelow<SkinnedMeshRenderer>(Search::ActiveOnly)) {
        if (!MayHit(*part, ray)) continue;
        const Ref pose = New<Mesh>();
        // The shared mesh does not hold the present pose, so the ray is cast on a baked copy.
        part->BakeMesh(*pose);
        const auto hit = castOn(*pose, part->GetTransform());
        if (!hit || (nearest && hit->Distance >= nearest->Distance)) continue;
        // Replaces the whole result, the static renderer included, so the check for a skinned one
        // below tells which kind was nearest.
        nearest = hit;
        nearest->SkinnedRenderer = part;
    }
    if (!nearest) return {};
    if (!nearest->SkinnedRenderer) return BoneHit{nearest->Distance, &nearest->StaticRenderer->GetTransform()};
    const SkinnedMeshRenderer& skin = *nearest->SkinnedRenderer;
    // The corners found on the baked mesh are looked up in the shared mesh, which holds the bone
    // weights.
    const auto bone = size_t(GetTriangleBoneIndex(*skin.SharedMesh(), nearest->Indices));
    const bool isKnown = bone < skin.Bones().size() && skin.Bones()[bone];
    // An index out of range or an empty bone falls back to the renderer's own transform.
    return BoneHit{nearest->Distance, isKnown ? skin.Bones()[bone].Get() : &skin.GetTransform()};
}

} // namespace orvanta
