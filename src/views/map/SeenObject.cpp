/*
 * Finds what stands nearest to the eye along a ray, since a high model can cover the ground cell
 * behind it. On walks down the ray from the highest roof, gathers the objects around each sampled
 * cell and lets their models decide by distance. FindSelectable then filters the colliders on that
 * ray by this result, so both must be given the same ray.
 */
#include "views/map/SeenObject.h"

#include "battle/buildings/HeroplaceBuilderMapObject.h"
#include "battle/heroes/Hero.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/values/Int2.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Transform.h"
#include "views/map/MapView.h"
#include "visuals/camera/CameraRaycastControl.h"
#include "visuals/camera/GameCamera.h"
#include "visuals/controllers/EffectsControllerBase.h"
#include "visuals/destruction/MeshRaycast.h"

namespace orvanta {
namespace {

constexpr float HighestRoof = 8, WallHeight = 0.9f; // cells

Int2 CellUnder(const Vector3& point) {
    return Int2::CreateFromFloat(point.x, point.z, /*specialRound=*/true);
}

std::optional<float> MeetModel(const MapObject* object, const Ray& ray) {
    const SceneObject* model = object ? object->GameObject() : nullptr;
    const std::optional<MeshRaycast::BoneHit> hit = model ? MeshRaycast::Raycast(*model, ray) : std::nullopt;
    return hit ? std::optional(hit->Distance) : std::nullopt;
}

bool StandsAtHisPlace(const Hero& hero) {
    const SceneObject* model = hero.GameObject();
    return hero.Heroplace && model &&
           hero.Heroplace->CoordIsInsideObject(CellUnder(model->GetTransform().Position()), /*strict=*/false);
}

// A hero on his place counts as part of the building: the nearer of the two hits is returned, and
// On records the building either way.
std::optional<float> MeetBuilding(const MapObject& object, const Ray& ray) {
    const std::optional<float> building = MeetModel(&object, ray);
    const auto* place = dynamic_cast<const HeroplaceBuilderMapObject*>(&object);
    const Hero* hero = place ? place->LinkedHero.Get() : nullptr;
    const std::optional<float> person = hero && StandsAtHisPlace(*hero) ? MeetModel(hero, ray) : std::nullopt;
    return building && person ? std::min(*building, *person) : building ? building : person;
}

} // namespace

SeenObject SeenObject::On(const Ray& ray, const MapView& view) {
    SeenObject seen;
    // A level or rising ray does not come down to the ground. It yields no object and the greatest
    // distance, and the division below is kept from zero.
    if (ray.direction.y >= 0) return seen;
    // From an origin at height 10 with direction.y at -0.5, height 8 lies at distance 4 and the
    // ground at 20. The direction must have length one, as from RayTo, for these figures to be
    // true distances.
    const auto distanceAt = [&](float height) { return (height - ray.origin.y) / ray.direction.y; };
    const auto take = [&seen](MapObject* object, float distance) {
        if (distance < seen.Distance) seen = {object, distance};
    };
    std::vector<const MapObject*> known;
    constexpr float step = 0.4f;
    for (float height = HighestRoof; height >= 0; height -= step) {
        const float distance = distanceAt(height);
        const Int2 cell = CellUnder(ray.origin + ray.direction * distance);
        for (int32_t dx = -1; dx <= 1; ++dx) { // Some parts hang over their cells.
            for (int32_t dy = -1; dy <= 1; ++dy) {
                MapObject* object = view.FindObjectForPosition(cell + Int2(dx, dy));
                if (!object) continue;
                // Walls are drawn together, and have no models of their own.
                if (object->GetObjectType() == MapObjectType::Wall) {
                    // Of the samples, about 0.8 is the first one below the top of a wall. Later
                    // ones lie farther along the ray, so take keeps the first.
                    if (dx == 0 && dy == 0 && height <= WallHeight) take(object, distance);
                    continue;
                }
                // Neighbouring samples share cells, so this spares a model a second raycast.
                if (std::ranges::count(known, object) > 0) continue;
                known.push_back(object);
                if (const std::optional<float> met = MeetBuilding(*object, ray)) take(object, *met);
            }
        }
    }
    const float ground = distanceAt(0);
    // When no model or wall was met, the ground cell decides. Its object may be null, but the
    // distance is set.
    if (!seen.Object) seen = {view.FindObjectForPosition(CellUnder(ray.origin + ray.direction * ground)), ground};
    return seen;
}

Ray SeenObject::RayTo(const Vector3& ground) {
    const Vector3 eye = StaticDependenciesHolder::GameCamera->MainCamera()->GetTransform().Position();
    return {eye, Normalized(ground - eye)};
}

MapObject* MapObjectOf(ISelectableSceneObject& selectable) {
    const auto* view = dynamic_cast<EffectsControllerBase*>(&selectable);
    return view ? dynamic_cast<MapObject*>(view->ParentObject()) : nullptr;
}

std::vector<ISelectableSceneObject*> FindSelectable(const Ray& ray, const SeenObject& seen) {
    std::vector<ISelectableSceneObject*> found = CameraRaycastControl::CastSelectable(ray);
    std::erase_if(found, [&](ISelectableSceneObject* selectable) {
        const MapObject* object = MapObjectOf(*selectable);
        if (!object || !seen.Object || object == seen.Object) return false;
        // A hero stays only if the seen object is his own place, however near his model is.
        if (const auto* hero = dynamic_cast<const Hero*>(object)) return hero->Heroplace.Get() != seen.Object;
        // Anything else must be hit in its model, not just in its collider, and no farther away
        // than the seen object.
        const std::optional<float> met = MeetModel(object, ray);
        return !met || *met > seen.Distance;
    });
    return found;
}

} // namespace orvanta
