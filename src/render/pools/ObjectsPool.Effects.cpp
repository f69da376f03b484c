// Effects: counted for each target, and given back by a job when their time is up.

#include "render/pools/ObjectsPool.h"
#include "core/tasks/Job.h"
#include "engine/scene/Transform.h"
#include "render/pools/EffectInstantiateQueue.h"
#include "render/pools/MasterAudioHelper.h"

namespace orvanta {

void ObjectsPool::request_effect_instantiation(EffectInstantiateTask effect) {
    EffectInstantiateQueue::instance().RequestEffect(std::move(effect));
}

// Returns null when the cap is reached or no object could be had. Otherwise the effect counts for
// its target and has a job that gives it back in time; disable_effect_immediate does so earlier.
SceneObject* ObjectsPool::request_effect_instantiation_internal(const EffectInstantiateTask& wanted) {
    const int32_t cap =
        wanted.max_effects_same_id_external >= 1 ? wanted.max_effects_same_id_external : MAX_EFFECTS_SAME_ID;
    const auto& copies = copies_by_id[wanted.target_id];
    // With a cap of 2 and one living copy another is made; with two the answer is null. Prolonging
    // is tried first and is not bound by the cap, since it adds no copy.
    if (const auto living = copies.find(wanted.code); living != copies.end()) {
        SceneObject* prolonged = wanted.prolong_existing_effect ? Prolong(wanted) : nullptr;
        if (prolonged) return prolonged;
        if (living->second >= cap) return nullptr;
    }
    Transform* owner = wanted.ownerTransform.Get();
    float timeToLive = 0;
    bool setParent = false;
    const Instance effect =
        request_object(wanted.code, wanted.asset_version, owner ? owner->Position() : wanted.position, wanted.rotation,
                       ObjectPrefabType::Effect, timeToLive, setParent, true, false);
    if (!effect) return nullptr;
    // The effect starts without a parent and joins the owner only if that is active; otherwise it
    // stays alone at the owner's position.
    effect->GetTransform().SetParent(nullptr, true);
    // Counted only once the object exists, so a failed request leaves no count behind that
    // return_effect would never take off.
    ++copies_by_id[wanted.target_id][wanted.code];
    if (setParent && owner && owner->GetSceneObject().ActiveInHierarchy())
        effect->GetTransform().SetParent(owner, true);
    if (!wanted.soundName.empty() && MasterAudioHelper::SoundEnabledAndExists(wanted.soundName)) {
        MasterAudioHelper::Play3DSound(wanted.soundName, effect->GetTransform().Position());
        PlaySoundEvent(wanted.soundName);
    }
    if (wanted.time_to_live_external != 0) timeToLive = wanted.time_to_live_external;
    make_disable_effect_job(wanted.code, wanted.target_id, timeToLive, effect.Get(), wanted.force_delete);
    return effect.Get();
}

// A running copy gets a new job in place of its own; it stays where it is and counts once.
SceneObject* ObjectsPool::Prolong(const EffectInstantiateTask& wanted) {
    for (const auto& [id, data] : disable_effects_data) {
        if (data.target_id != wanted.target_id || data.code != wanted.code || !data.effect) continue;
        // Both may be null, so a free-standing copy matches a request without an owner.
        if (data.effect->GetTransform().Parent() != wanted.ownerTransform.Get()) continue;
        const Ref<Job> job = disable_effect_jobs.Get(id, nullptr);
        if (!JobHelper::is_running(job)) return nullptr;
        // A copy, because data refers to the map entry that is removed just below.
        const DisableEffectData found = data;
        JobHelper::kill_job(job);
        disable_effect_jobs.Remove(int32_t(id));
        disable_effects_data.Remove(int32_t(id));
        // The time starts afresh: 2 seconds asked for now end 2 seconds from here, whatever was
        // left of the old job. A request with 0 takes the length stored with the copy.
        const float seconds = wanted.time_to_live_external != 0 ? wanted.time_to_live_external : found.time_to_live;
        make_disable_effect_job(wanted.code, wanted.target_id, seconds, found.effect.Get(), wanted.force_delete);
        return found.effect.Get();
    }
    return nullptr;
}

void ObjectsPool::make_disable_effect_job(const std::string& code, int32_t target_id, float time_to_live,
                                          SceneObject* effect, bool force_delete) {
    const int32_t id = ++job_id;
    // The numbers have wrapped around.
    if (disable_effects_data.Contains(id)) kill_effect_job_and_return_to_pool(id);
    // Both entries are in place before the job starts, because the routine removes them by its id
    // when it ends.
    disable_effects_data.Set(id, {effect, code, target_id, force_delete, time_to_live});
    const Ref<Job> job =
        Job::make(disable_effect_routine(effect, code, target_id, time_to_live, id, force_delete), false);
    disable_effect_jobs.Set(id, job);
    job->start();
}

// The parameters are taken by value, as the routine runs on after its caller's strings may be
// gone.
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
    // Copied before the entry is removed. The effect is returned only if there was an entry, so
    // one copy is not taken off the count twice.
    const DisableEffectData data = disable_effects_data.Get(job_id, {});
    if (disable_effects_data.Remove(job_id))
        return_effect(data.effect.Get(), data.code, data.target_id, data.force_delete);
}

void ObjectsPool::disable_effect_immediate(SceneObject* effect) {
    if (!effect) return;
    // Returning at once matters, because the call removes the entry that this loop stands on.
    for (const auto& [id, data] : disable_effects_data)
        if (data.effect == effect) return kill_effect_job_and_return_to_pool(int32_t(id));
}

// The count goes down even if the effect itself was destroyed meanwhile, or the lost copy would go
// on using up the target's cap. Lookups with find add no entry for an unknown target.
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
    // The jobs are killed before any effect is returned, so none of them can return the same
    // effect again.
    for (const auto& [id, job] : std::exchange(disable_effect_jobs, {})) JobHelper::kill_job(job);
    for (const auto& [id, data] : std::exchange(disable_effects_data, {}))
        return_effect(data.effect.Get(), data.code, data.target_id, false);
}

} // namespace orvanta
