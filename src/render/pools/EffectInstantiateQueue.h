#pragma once

#include "core/collections/PriorityQueue.h"
#include "core/services/ClassSingleton.h"
#include "engine/base/Callback.h"
#include "engine/scene/Transform.h"

namespace orvanta {

class Camera;

enum class EffectType : int32_t { Effect = 0, Bullet = 1, BasicEffect = 2 };

// Something to be created soon. Views fill in what they care about, and the queue the number, the type and the frames.
struct EffectInstantiateTask {
    inline static int32_t max_id = 0;
    int32_t id = 0;
    EffectType type = EffectType::Effect;
    std::string code, asset_version;
    Vector3 position;
    Quaternion rotation;

    // Only effects have these. At most so many copies of an effect belong to one target at a time.
    int32_t target_id = -1;
    Handle<Transform> ownerTransform; // the effect moves with it
    std::string soundName;
    float time_to_live_external = 0; // seconds; 0 leaves them to the effect's template
    bool force_delete = false;       // is destroyed at its end, and not kept for the next
    bool prolong_existing_effect = false;
    int32_t max_effects_same_id_external = -1; // below 1: the pool's own limit

    int32_t prioity = 0;                    // the highest first
    int32_t ttl = 1;                        // frames that it may still wait
    Callback<void(Handle<SceneObject>)> cb; // receives the object; none when there are too many of it already

    std::string ToString() const;
};

struct EffectInstantiateTaskComparer { // the more important, then the one with less time left
    int32_t operator()(const EffectInstantiateTask& a, const EffectInstantiateTask& b) const {
        if (a.prioity != b.prioity) return a.prioity > b.prioity ? -1 : 1;
        return a.ttl < b.ttl ? -1 : a.ttl > b.ttl ? 1 : 0;
    }
};

// Effects, bullets and marks that views ask for. In each frame a few are made, the most important first, as long as the
// frame has time. Who waits too long, or out of sight, gets nothing and hears nothing.
class EffectInstantiateQueue : public ClassSingleton<EffectInstantiateQueue> {
public:
    static constexpr int32_t MAX_TRANSFER = 25; // go on to the next frame

    void RequestEffect(EffectInstantiateTask task) { Push(EffectType::Effect, std::move(task)); }
    void RequestBullet(EffectInstantiateTask task) { Push(EffectType::Bullet, std::move(task)); }
    void RequestBasicEffect(EffectInstantiateTask task) { Push(EffectType::BasicEffect, std::move(task)); }

    bool Execute(const Camera* camera); // once a frame; true: more could have been made
    void Reset();
    static bool isPositionVisible(const Camera* camera, const EffectInstantiateTask& task);
    static bool isTransofrmVisible(const Transform* owner);
    void Log(std::string_view text) const;

private:
    using Queue = PriorityQueueB<EffectInstantiateTask, EffectInstantiateTaskComparer>;
    void Push(EffectType type, EffectInstantiateTask task);
    void Serve(EffectInstantiateTask task);
    static SceneObject* Make(const EffectInstantiateTask& task);
    void CarryOver(const Camera* camera);

    Queue queue{{}, 32}, queueNext{{}, 32};
    int32_t budget = 0, skipped = 0;
};

} // namespace orvanta
