/*
 * Turns rays from outside a model into damage points stored relative to the part they hit, and
 * keeps a preview effect at each point. ShowEffect takes in the points and fills the effects and
 * the ray origins in the same order, so one index serves all three lists. Raycast writes path,
 * place and direction back into the points, and OnFrame reads them to move the effects.
 */
#include "visuals/destruction/BuildingDestructionToolHelper.h"

#include "views/battle/DamageEffectHelper.h"
#include "visuals/destruction/MeshRaycast.h"

namespace orvanta {

using Tool = BuildingDestructionToolHelper;

// Climbs from the part and puts each name in front, so a wall below a floor gives "floor/wall".
// The root itself gives an empty path.
static std::string PathFrom(const Transform& root, const Transform* part) { // the names of the children in between
    std::string path;
    for (; part && part != &root; part = part->Parent())
        path = part->GetSceneObject().Name() + (path.empty() ? "" : "/" + path);
    return path;
}

void BuildingDestructionToolHelper::ShowEffect(std::vector<DestructionPoint> points) {
    Clear();
    SelectedPointIndex = -1;
    _points = std::move(points);
    RayOrigins.clear();
    for (const DestructionPoint& point : _points) {
        // A point without a prefab still takes an entry, because OnFrame pairs effects and points
        // by index.
        _effect.push_back(point.EffectPrefab ? SceneObject::Instantiate(*point.EffectPrefab, GetTransform()) : nullptr);
        RayOrigins.push_back(point.RayOrigin);
    }
}

void BuildingDestructionToolHelper::CollectData() {
    // RayOrigins can be changed from outside, so only the length that both lists share is copied.
    for (size_t i = 0; i < std::min(RayOrigins.size(), _points.size()); ++i) _points[i].RayOrigin = RayOrigins[i];
}

void BuildingDestructionToolHelper::Raycast() {
    CollectData();
    const Transform& root = GetTransform();
    for (DestructionPoint& point : _points) {
        const Vector3 outwards = Normalized(point.RayOrigin);
        const auto hit = MeshRaycast::Raycast(GetSceneObject(),
                                              {root.ToWorldPoint(point.RayOrigin), root.ToWorldVector(outwards * -1)});
        // A miss leaves the point's earlier path, place and direction as they were.
        if (!hit) continue;
        point.TransformPath = PathFrom(root, hit->Bone);
        // The distance counts lengths of a direction that is one unit long in the model's space,
        // so it is taken off there: 5 less 4 leaves 1.
        point.Position = hit->Bone->ToLocalPoint(root.ToWorldPoint(point.RayOrigin - outwards * hit->Distance));
        point.Direction = hit->Bone->ToLocalDirection(root.ToWorldDirection(outwards));
    }
}

std::optional<DestructionPoint> BuildingDestructionToolHelper::GetEditorPoint(const DestructionConfig::Point& point) {
    const Transform* part = DamageEffectHelper::GetEffectParent(GetTransform(), point.TransformPath);
    if (!part) return {};
    // The ray's origin is rebuilt 2 units beyond the point on the line from the model's middle, so
    // a length of 1 becomes 3.
    const Vector3 place = GetTransform().ToLocalPoint(part->ToWorldPoint(point.Position));
    return DestructionPoint{.Position = point.Position,
                            .RayOrigin = Normalized(place) * (Length(place) + 2),
                            .Direction = point.Direction,
                            .EffectType = point.EffectType,
                            .Level = point.Level,
                            .TransformPath = point.TransformPath};
}

void BuildingDestructionToolHelper::SelectPoint(const DestructionPoint& point) {
    // Compares addresses, not contents: a copy of a point selects nothing and gives -1.
    const auto found = std::ranges::find(_points, &point, [](const DestructionPoint& own) { return &own; });
    SelectedPointIndex = found != _points.end() ? int32_t(found - _points.begin()) : -1;
}

void BuildingDestructionToolHelper::OnFrame() {
    for (size_t i = 0; i < _effect.size(); ++i) {
        Transform* part = DamageEffectHelper::GetEffectParent(GetTransform(), _points[i].TransformPath);
        if (part && _effect[i])
            DamageEffectHelper::UpdateEffectPosition(DestructionConfig::Point::FromEditorPoint(_points[i]), *part,
                                                     _effect[i]->GetTransform());
    }
}

void BuildingDestructionToolHelper::Clear() {
    for (const Handle<SceneObject>& effect : std::exchange(_effect, {})) DestroyObject(effect);
}

static const Registered<Tool> registered;

} // namespace orvanta
