// Effects: counted for each target, and given back by a job when their time is up.

#include "render/pools/ObjectsPool.h"
#include "core/tasks/Job.h"
#include "engine/scene/Transform.h"
#include "render/pools/EffectInstantiateQueue.h"
#include "render/pools/MasterAudioHelper.h"

namespace orvanta {

SceneObject* ObjectsPool::request_effect_instantiation(
    std::string code, std::string asset_version, const Vector3& position, const Quaternion& rotation, int32_t target_id,
    Transform* ownerTransform, std::string soundName, float time_to_live_external, bool force_delete,
    bool prolong_existing_effect, int32_t max_effects_same_id_external, int32_t priority, ObjectCallback cb) {
    return EffectInstantiateQueue::instance().RequestEffect(
        std::move(code), std::move(asset_version), target_id, ownerTransform, std::move(soundName), force_delete,
        prolong_existing_effect, position, rotation, time_to_live_external, max_effects_same_id_external, priority,
        std::move(cb));
}

SceneObject* ObjectsPool::request_effect_instantiation_internal(
    const std::string& code, const std::string& asset_version, Vector3 position, const Quaternion& rotation,
    int32_t target_id, Transform* ownerTransform, const std::string& soundName, float time_to_live_external,
    bool force_delete, bool prolong_existing_effect, int32_t max_effects_same_id_external) {
    const int32_t cap = max_effects_same_id_external >= 1 ? max_effects_same_id_external : MAX_EFFECTS_SAME_ID;
    const auto& copies = copies_by_id[target_id];
    if (const auto living = copies.find(code); living != copies.end()) {
        SceneObject* prolonged = prolong_existing_effect
                                     ? Prolong(code, target_id, ownerTransform, time_to_live_external, force_delete)
                                     : nullptr;
        if (prolonged) return prolonged;
        if (living->second >= cap) return nullptr;
    }
    if (ownerTransform) position = ownerTransform->Position();
    float timeToLive = 0;
    bool setParent = false;
    const Instance effect = request_object(code, asset_version, position, rotation, ObjectPrefabType::Effect,
                                           timeToLive, setParent, true, false);
    if (!effect) return nullptr;
    effect->GetTransform().SetParent(nullptr, true);
    ++copies_by_id[target_id][code];
    if (setParent && ownerTransform && ownerTransform->GetSceneObject().ActiveInHierarchy())
        effect->GetTransform().SetParent(ownerTransform, true);
    if (!soundName.empty() && MasterAudioHelper::SoundEnabledAndExists(soundName)) {
        MasterAudioHelper::Play3DSound(soundName, effect->GetTransform().Position());
        PlaySoundEvent(soundName);
    }
    make_disable_effect_job(code, target_id, time_to_live_external != 0 ? time_to_live_external : timeToLive,
                            effect.Get(), force_delete);
    return effect.Get();
}

// A running copy gets a new job in place of its own; it stays where it is and counts once.
SceneObject* ObjectsPool::Prolong(const std::string& code, int32_t target_id, Transform* ownerTransform,
                                  float time_to_live, bool force_delete) {
    for (const auto& [id, data] : disable_effects_data) {
        if (data.target_id != target_id || data.code != code || !data.effect) continue;
        if (data.effect->GetTransform().Parent() != ownerTransform) continue;
        const Ref<Job> job = disable_effect_jobs.Get(id, nullptr);
        if (!JobHelper::is_running(job)) return nullptr;
        const DisableEffectData found = data;
        JobHelper::kill_job(job);
        disable_effect_jobs.Remove(int32_t(id));
        disable_effects_data.Remove(int32_t(id));
        make_disable_effect_job(code, target_id, time_to_live != 0 ? time_to_live : found.time_to_live,
                                found.effect.Get(), force_delete);
        return found.effect.Get();
    }
    return nullptr;
}

void ObjectsPool::make_disable_effect_job(const std::string& code, int32_t target_id, float time_to_live,
                                          SceneObject* effect, bool force_delete) {
    const int32_t id = ++job_id;
    // The numbers have wrapped around.
    if (disable_effects_data.Contains(id)) kill_effect_job_and_return_to_pool(id);
    disable_effects_data.Set(id, {effect, code, target_id, force_delete, time_to_live});
    const Ref<Job> job =
        Job::make(disable_effect_routine(effect, code, target_id, time_to_live, id, force_delete), false);
    disable_effect_jobs.Set(id, job);
    job->start();
}

Routine ObjectsPool::disable_effect_routine(Instance effect, std::string code, int32_t target_id, float time_to_live,
                                            int32_t job_id, bool force_delete) {
    const Deadline end(time_to_live, TimeKind::Game);
    co_yield Step(); // The caller has yet to receive the effect, however short its life.
    while (!end.IsReached()) co_yield Step();
    return_effect(effect.Get(), code, target_id, force_delete);
    disable_effect_jobs.Remove(job_id);
    disable_effects_data.Remove(job_id);
}

void ObjectsPool::kill_effect_job_and_return_to_pool(int32_t job_id) {
    const Ref<Job> job = disable_effect_jobs.Get(job_id, nullptr);
    if (!job) return;
    JobHelper::kill_job(job);
    disable_effect_jobs.Remove(job_id);
    const DisableEffectData data = disable_effects_data.Get(job_id, {});
    if (disable_effects_data.Remove(job_id))
        return_effect(data.effect.Get(), data.code, data.target_id, data.force_delete);
}

void ObjectsPool::disable_effect_immediate(SceneObject* effect) {
    if (!effect) return;
    for (const auto& [id, data] : disable_effects_data)
        if (data.effect == effect) return kill_effect_job_and_return_to_pool(int32_t(id));
}

void ObjectsPool::return_effect(SceneObject* effect, const std::string& code, int32_t target_id, bool force_delete) {
    if (effect) {
        effect->GetTransform().SetParent(nullptr, true);
        return_object_to_pool(effect, code, force_delete, false);
    }
    const auto copies = copies_by_id.find(target_id);
    if (copies == copies_by_id.end()) return;
    if (const auto count = copies->second.find(code); count != copies->second.end()) --count->second;
}

void ObjectsPool::stop_all_jobs() {
    for (const auto& [id, job] : std::exchange(disable_effect_jobs, {})) JobHelper::kill_job(job);
    for (const auto& [id, data] : std::exchange(disable_effects_data, {}))
        return_effect(data.effect.Get(), data.code, data.target_id, false);
}

} // namespace orvanta
