/*
 * Casts rays at the colliders and turns what they meet into hits sorted by distance. PhysicsWorld
 * brings its colliders up to date and casts the ray, and the library reports what it meets to
 * NearestHits, which keeps the best candidates as shares of the ray's length. HitOf makes points
 * and distances of them; it needs the length that Cast returns, which may be shorter than the
 * distance asked for.
 */
#include "engine/world/Physics.h"

#include "engine/scene/SceneObject.h"
#include "engine/world/PhysicsWorld.h"

namespace orvanta {

namespace {

struct Found {
    ColliderProxy* Proxy = nullptr;
    float Share = 0; // of the ray's length
};

// Order breaks ties, so colliders hit at the same distance come in the order in which they were
// added.
bool Nearer(const Found& a, const Found& b) {
    return a.Share != b.Share ? a.Share < b.Share : a.Proxy->Order < b.Proxy->Order;
}

// Keeps the nearest hits that fit, one for each collider, nearest first.
struct NearestHits : btCollisionWorld::RayResultCallback {
    std::span<Found> hits;
    int32_t layerMask;
    size_t count = 0;

    NearestHits(std::span<Found> into, int32_t mask) : hits(into), layerMask(mask) {}

    // Replaces the library's test of groups, so rays meet colliders whatever group FindBodies gave
    // them. Falling bodies carry no user pointer and are passed over; their colliders are met as
    // objects of their own.
    bool needsCollision(btBroadphaseProxy* entry) const override {
        auto* object = static_cast<btCollisionObject*>(entry->m_clientObject);
        auto* proxy = static_cast<ColliderProxy*>(object->getUserPointer());
        return proxy && (layerMask & (1u << (proxy->Owner.GetSceneObject().Layer() & 31)));
    }

    btScalar addSingleResult(btCollisionWorld::LocalRayResult& result, bool) override {
        Found found{static_cast<ColliderProxy*>(result.m_collisionObject->getUserPointer()), result.m_hitFraction};
        auto end = hits.begin() + count;
        auto known = std::find_if(hits.begin(), end, [&](const Found& hit) { return hit.Proxy == found.Proxy; });
        if (known != end) { // another triangle of the same mesh
            if (known->Share <= found.Share) return m_closestHitFraction;
            std::move(known + 1, end, known);
            --end, --count;
        }
        auto place = std::upper_bound(hits.begin(), end, found, Nearer);
        if (place == hits.end()) return m_closestHitFraction;
        // With every place taken the count stays and the furthest hit drops out: 3, 5, 9 and a new
        // 4 become 3, 4, 5.
        if (count < hits.size()) ++count;
        std::move_backward(place, hits.begin() + count - 1, hits.begin() + count);
        *place = found;
        // Until the list is full the ray keeps its length, as further hits still have room.
        if (count == hits.size()) m_closestHitFraction = hits[count - 1].Share;
        return m_closestHitFraction;
    }
};

RaycastHit HitOf(const Found& found, const Ray& ray, float length) {
    float distance = found.Share * length;
    return {&found.Proxy->Owner, ray.origin + Normalized(ray.direction) * distance, distance};
}

} // namespace

bool Physics::Raycast(const Ray& ray, float distance, int32_t layerMask) {
    return RaycastNearest(ray, distance, layerMask).has_value();
}

std::optional<RaycastHit> Physics::RaycastNearest(const Ray& ray, float distance, int32_t layerMask) {
    RaycastHit hit;
    if (RaycastInto({&hit, 1}, ray, distance, layerMask) == 0) return {};
    return hit;
}

std::vector<RaycastHit> Physics::RaycastAll(const Ray& ray, float distance, int32_t layerMask) {
    // A full list may have cut the ray short, so the cast is repeated with 128 places, then 512,
    // until one stays free.
    std::vector<Found> room(32);
    for (;;) {
        NearestHits hits(room, layerMask);
        float length = PhysicsWorld::Get().Cast(ray, distance, hits);
        if (hits.count == room.size()) { // there may be more
            room.resize(room.size() * 4);
            continue;
        }
        std::vector<RaycastHit> result;
        for (size_t i = 0; i < hits.count; ++i) result.push_back(HitOf(room[i], ray, length));
        return result;
    }
}

int32_t Physics::RaycastInto(std::span<RaycastHit> into, const Ray& ray, float distance, int32_t layerMask) {
    // At most 64 hits come back, however long the span is.
    std::array<Found, 64> room;
    NearestHits hits(std::span(room).first(std::min(into.size(), room.size())), layerMask);
    if (hits.hits.empty()) return 0;
    float length = PhysicsWorld::Get().Cast(ray, distance, hits);
    for (size_t i = 0; i < hits.count; ++i) into[i] = HitOf(room[i], ray, length);
    return int32_t(hits.count);
}

void Physics::Step() {
    PhysicsWorld::Get().Step();
}

} // namespace orvanta
