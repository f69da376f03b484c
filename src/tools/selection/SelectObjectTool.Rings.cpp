/*
 * Grows the range rings of a selected object and shrinks them again before they return to the
 * pool. RequestRadius takes a ring, SetupRadiusSelect starts its growing job, and
 * SetupRadiusScaleDeselect shrinks or drops it and gives it back. Jobs of different selections
 * meet only in two shared values: _radiusJobsCounter makes a new ring wait for older ones, and
 * StopOtherJobs cuts the older ones short.
 */
#include "tools/selection/SelectObjectTool.h"

#include "battle/objects/MapObject.h"
#include "core/tasks/Job.h"
#include "engine/base/tasks/Routine.h"
#include "engine/base/tasks/Time.h"
#include "engine/motion/AnimationCurve.h"
#include "render/pools/ObjectPrefabType.h"
#include "render/pools/ObjectsPool.h"
#include "tools/chain/Placing.h"
#include "visuals/selection/ObjectSelectionViewController.h"

namespace orvanta {

namespace {

using Rings = ObjectSelectionViewController;

int32_t _radiusJobsCounter = 0; // So many rings are shown and not yet released.

struct Ring {
    Rings::RING_TYPE_ENUM Type;
    AnimationCurve Curve;
    float Diameter;
    float Elapsed = 0;

    // Zero and negative diameters count as off; such a ring has length 0 and takes no steps.
    bool IsOn() const { return Diameter > std::numeric_limits<float>::denorm_min(); }
    float Length() const { return IsOn() && !Curve.Keys().empty() ? Curve.Keys().back().Time : 0; }

    // It gives true while it has further to go.
    bool AnimateRingStep(Rings& rings, bool forward) {
        // A length of 0 leaves here, so the division below never meets it.
        if (Elapsed >= Length()) return false;
        Elapsed = std::min(Elapsed + Time::SmoothDelta(), Length());
        // With a length of 0.4 and 0.1 elapsed, growing gives opacity 0.25, while shrinking stands
        // at moment 0.3 and gives 0.75.
        const float moment = forward ? Elapsed : Length() - Elapsed;
        rings.ApplyScale(Curve.Evaluate(moment) * Diameter, Type);
        rings.ApplyOpacity(moment / Length(), Type);
        return Elapsed < Length();
    }
};

std::array<Ring, 2> BothOf(const Rings& rings) {
    return {{{Rings::RING_TYPE_ENUM::INNER, rings.MinRadiusCurve, rings.MinDiameter},
             {Rings::RING_TYPE_ENUM::OUTER, rings.MaxRadiusCurve, rings.MaxDiameter}}};
}

bool AdvanceBoth(std::array<Ring, 2>& both, const Handle<Rings>& rings, bool forward) {
    if (SelectObjectTool::StopOtherJobs || !rings) return false;
    // Kept in a variable so that || cannot skip the inner ring's step; the pair goes on until the
    // longer curve ends.
    const bool innerGoesOn = both[0].AnimateRingStep(*rings, forward);
    return both[1].AnimateRingStep(*rings, forward) || innerGoesOn;
}

void ClearSelectObj(SceneObject& ring, const std::string& code) {
    if (auto* rings = ring.GetComponent<Rings>()) rings->OnRelease();
    ObjectsPool::instance().disable_obj(&ring, code, "1", ObjectPrefabType::Bubble);
}

// The rings of the former selection get their time to shrink, and are then cut short.
Routine AnimateRadiusSelect(Handle<Rings> rings) {
    std::array<Ring, 2> both = BothOf(*rings);
    // The first ring starts at once. With another still counted and curves of 0.3 and 0.5 seconds,
    // the new one waits 0.5.
    if (_radiusJobsCounter++ >= 1) co_yield Step::Seconds(std::max(both[0].Length(), both[1].Length()), TimeKind::Real);
    SelectObjectTool::StopOtherJobs = true;
    // The flag stays up across one step so that other loops meet it in AdvanceBoth; left up
    // longer, it would stop this ring too.
    co_yield Step();
    SelectObjectTool::StopOtherJobs = false;
    for (const Ring& ring : both)
        if (rings) rings->SetActive(ring.IsOn(), ring.Type);
    while (AdvanceBoth(both, rings, /*forward=*/true)) co_yield Step();
}

Routine AnimateRadiusDeselect(Handle<Rings> rings, std::string code) {
    if (rings) {
        std::array<Ring, 2> both = BothOf(*rings);
        while (AdvanceBoth(both, rings, /*forward=*/false)) co_yield Step();
    }
    // Asked again because the ring may vanish between steps. The count drops either way, or later
    // rings would wait for one that is gone.
    if (rings) {
        rings->SetActiveForAllElements(false);
        ClearSelectObj(rings->GetSceneObject(), code);
    }
    --_radiusJobsCounter;
}

} // namespace

SceneObject* SelectObjectTool::RequestRadius(const MapObject& obj) {
    return ObjectsPool::instance().request_obj_instance(obj.GetRadiusPrefabCode(), "1",
                                                        obj.DestinationXZ() + Placing::PlateLift + Placing::RingLift,
                                                        {}, ObjectPrefabType::Bubble);
}

Ref<Job> SelectObjectTool::SetupRadiusSelect(const MapObject& obj, SceneObject* ring) {
    Rings* rings = ring ? ring->GetComponent<Rings>() : nullptr;
    if (!rings) return nullptr;
    rings->OnSetupRadiusSelect(&obj);
    return Job::make(AnimateRadiusSelect(rings));
}

void SelectObjectTool::SetupRadiusScaleDeselect(const Ref<Job>& job, const std::string& code, SceneObject* ring,
                                                bool doNotAnimate) {
    Rings* rings = ring ? ring->GetComponent<Rings>() : nullptr;
    if (!rings || doNotAnimate) {
        JobHelper::kill_job(job);
        if (ring) ClearSelectObj(*ring, code);
        // SetupRadiusSelect starts no job for a ring without the component, so such a ring was
        // never counted.
        if (rings) --_radiusJobsCounter;
    } else if (JobHelper::is_running(job)) {
        job->createAndAddChildJob(AnimateRadiusDeselect(rings, code));
    } else {
        Job::make(AnimateRadiusDeselect(rings, code));
    }
}

} // namespace orvanta
