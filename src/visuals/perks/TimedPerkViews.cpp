// The views to which their perks tell their times.
#include "battle/ai/AIAction.h"
#include "battle/ai/GameObjectState.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/draw/Material.h"
#include "engine/draw/Mesh.h"
#include "engine/motion/Cutscene.h"
#include "visuals/audio/LoopSoundHelper.h"
#include "visuals/camera/CameraViewControl.h"
#include "visuals/camera/GameCamera.h"
#include "visuals/controllers/ViewTools.h"
#include "visuals/perks/BarrierAirStrikePerkViewController.h"
#include "visuals/perks/GroundProgressViewControllerBase.h"
#include "visuals/perks/PerkStimpackViewController.h"
#include "visuals/perks/ZergBugPerkViewController.h"

namespace orvanta {

// ---- Progress on the ground

using Ground = GroundProgressViewControllerBase;

GroundProgressViewControllerBase::~GroundProgressViewControllerBase() = default;

// The clock starts here and not in SetupPerkProgressTimeProp, so the times given there count from
// the moment of enabling.
void GroundProgressViewControllerBase::OnEnable() {
    SetProgressValue(0);
    m_activationTime = m_currentAnimationTime = 0;
    m_waitForStartAnimationRelease = true;
}

void GroundProgressViewControllerBase::SetupPerkProgressTimeProp(float activationTime, float workTime,
                                                                 float timeToLiveAfterDestroy) {
    m_activationTime = activationTime;
    m_perkWorkTime = workTime;
    // Starts the release early enough to finish as the object's time ends. An activation of 1,
    // work of 5, 2 more seconds to live and a release of 0.5 give 7.5, and the animation ends at
    // 8.
    m_startAnimationReleaseTime = activationTime + workTime + timeToLiveAfterDestroy - ReleaseAnimationTimelenght;
    OnAnimationStart();
    OnAnimationLoop();
}

void GroundProgressViewControllerBase::OnFrame() {
    const float time = m_currentAnimationTime += Time::Delta();
    // A perk without work time counts as complete as soon as it is active, which also avoids a
    // division by zero.
    if (time > m_activationTime) SetProgressValue(m_perkWorkTime > 0 ? (time - m_activationTime) / m_perkWorkTime : 1);
    // The flag is cleared only once the time has come, as the first half of the condition ends the
    // test before that. From then on it stops a second release.
    if (time <= m_startAnimationReleaseTime || !std::exchange(m_waitForStartAnimationRelease, false)) return;
    if (MainAnimator) MainAnimator->Play("Release");
    OnAnimationRelease();
}

void GroundProgressViewControllerBase::SetProgressValue(float progress) {
    // Slides the mask across the texture through its offset: 0.55 at no progress, 0 at half and
    // -0.55 at the end.
    SetOnRenderer(ProgressRenderer, ShaderPropertyIDHolder::MaskTextureUV(),
                  Vector4{1, 1, Maths::Lerp(0.55f, -0.55f, progress), 0});
}

class ChronoJammerViewController : public Ground {
public:
    void OnDisable() override { _loopSoundHelper.reset(); }

private:
    void OnAnimationStart() override {
        _loopSoundHelper
            .emplace("perk_antenna_perk_barrier_start", "perk_antenna_perk_barrier_loop",
                     "perk_antenna_perk_barrier_end", GetTransform(), /*isForUI=*/false)
            .PlayStartSound();
    }

    // Relies on OnAnimationStart having made the helper, so the setup has to call the two in that
    // order.
    void OnAnimationLoop() override { _loopSoundHelper->PlayLoopSound(); }

    void OnAnimationRelease() override {
        // The helper may already be gone, since disabling the view drops it.
        if (_loopSoundHelper) _loopSoundHelper->StopLoopSound();
        _loopSoundHelper.reset();
    }

    std::optional<LoopSoundHelper> _loopSoundHelper;

    BOOST_DESCRIBE_CLASS(ChronoJammerViewController, (Ground), (), (), ())
};

// ---- The bug's pool

ZergBugPerkViewController::~ZergBugPerkViewController() = default;

void ZergBugPerkViewController::SetupPerkTime(int32_t lifeTime) {
    // The time comes in milliseconds. Calling this again replaces the wait that is running.
    ReleaseAfter(float(lifeTime) * 0.001f, _releaseAnimation.Restart({DestroyToken()})).Forget();
}

Task<> ZergBugPerkViewController::ReleaseAfter(float seconds, CancellationToken token) {
    // Copied before the wait because the wait also ends when this component is destroyed, and its
    // fields must not be touched after that. The copy is checked again before use.
    const Handle<Animator> animator = PerkAnimator;
    co_await WaitSeconds(seconds, token).Quietly(); // A new time ends the wait before it in the same way.
    if (animator) animator->Play("Release");
}

// ---- The barrier's strikes

BarrierAirStrikePerkViewController::~BarrierAirStrikePerkViewController() = default;

void BarrierAirStrikePerkViewController::PerkDeployed(int64_t time, const std::vector<AtCoordPair>& strikes) {
    for (const AtCoordPair& strike : strikes)
        Strike(strike.Coord.ToVector3_XZ(), float(strike.At - GameObjectState::Now()) * 0.001f, LifetimeToken())
            .Forget();
}

Task<> BarrierAirStrikePerkViewController::Strike(Vector3 place, float seconds, CancellationToken token) {
    // The landing is fixed before the first wait, so a late frame there shortens the second one
    // and does not delay the impact. For a strike in 3 seconds with an offset of 800 ms, the
    // projectile goes out after 2.2 and the explosion follows 0.8 later.
    const float landsAt = Time::Now() + seconds;
    co_await WaitSeconds(seconds - float(_projectileStartOffsetInMS) * 0.001f, token);
    EmitAt(_projectilePS, place);
    co_await WaitSeconds(landsAt - Time::Now(), token);
    EmitAt(_groundExplosionPS, place);
    PlaySoundMasterAudio("perk_antenna_perk_cassete_single_shot");
    StaticDependenciesHolder::GameCamera->ViewControl()->AddNewJolt(_cameraJoltEffectTime, _cameraJoltAmplitude, place);
}

// ---- The stimpack

using Stimpack = PerkStimpackViewController;

PerkStimpackViewController::~PerkStimpackViewController() = default;

void PerkStimpackViewController::OnRemoved() {
    // The mesh is made in ResetMesh and belongs to this view alone, so it has to be destroyed
    // here.
    DestroyObject(m_mergedMesh);
}

void PerkStimpackViewController::StartPerk(float seconds, float relativeSize) {
    if (ObjectPrefab) ObjectPrefab->SetLocalScale(Uniform(relativeSize));
    m_perkEffectTimeLenght = seconds;
    m_currentPerkEffectTime = 0;
    m_currentState = PerkStimpackState::FadeIn;
    SetScale(1, 1);
    // Everything starts invisible, and the first frame's curves bring it in.
    SetMaterialParams(0, 0);
    SetSegmentCountByValue(1, /*withSound=*/false);
}

void PerkStimpackViewController::OnFrame() {
    using enum PerkStimpackState;
    const float time = m_currentPerkEffectTime += FrameTime(UnscaledDeltaTime);
    const float fadeIn = FadeInAnimationTimeLenght, fadeOut = FadeOutAnimationTimeLenght,
                left = m_perkEffectTimeLenght - time;
    if (m_currentState == FadeIn) {
        // A frame may jump past the end of the fade. The curves are then read at its last moment,
        // so the idle part starts from the final values.
        const float shown = std::min(time, fadeIn);
        if (time > fadeIn)
            SetScale(1, 1);
        else
            SetScale(StartSkrewScaleCurve.Evaluate(time), StartCircleScaleCurve.Evaluate(time));
        SetMaterialParams(StartSkrewAndCircleFadeInCurve.Evaluate(shown), StartBodyFadeInCurve.Evaluate(shown));
        if (time > fadeIn) m_currentState = Idle;
    } else if (m_currentState == Idle) {
        const float idle = m_perkEffectTimeLenght - fadeIn - fadeOut;
        // The share left between the fades sets the segments. With 12 seconds and fades of 1 each,
        // idle is 10, and with 6 seconds left the value is 0.5. If the fades take all the time,
        // the value is 0 and the screw goes at once.
        SetSegmentCountByValue(idle > 0 ? (left - fadeOut) / idle : 0, /*withSound=*/true);
        if (left <= fadeOut) m_currentState = FadeOut;
    } else if (m_currentState == FadeOut) {
        // This state is entered only when left is no more than fadeOut, so a positive left means a
        // positive divisor and a result of at most 1.
        const float opacity = left > 0 ? left / fadeOut : 0;
        // The glow fades from the value it had at the end of the fade in, so there is no jump.
        SetMaterialParams(opacity, StartBodyFadeInCurve.Evaluate(fadeIn) * opacity);
        if (left <= 0) m_currentState = None;
    }
}

void PerkStimpackViewController::SetMaterialParams(float rings, float body) {
    using Ids = ShaderPropertyIDHolder;
    // Gives null also for a renderer without a material, as the code below takes its base values
    // from there.
    const auto rendererOf = [](const Handle<SceneObject>& part) {
        Renderer* renderer = part ? part->GetComponent<Renderer>() : nullptr;
        return renderer && renderer->SharedMaterial() ? renderer : nullptr;
    };
    if (Renderer* screw = rendererOf(SkrewObj))
        for (const int32_t slot : {Ids::Color(), Ids::Color2()})
            SetOnRenderer(screw, slot, Faded(screw->SharedMaterial()->MainColor(), rings));
    if (Renderer* circle = rendererOf(CircleObj))
        SetOnRenderer(circle, Ids::Color(), Faded(circle->SharedMaterial()->MainColor(), rings));
    if (Renderer* glow = rendererOf(BodyObj))
        SetOnRenderer(glow, Ids::Opacity(), glow->SharedMaterial()->GetFloat(Ids::Opacity()) * body);
}

void PerkStimpackViewController::SetScale(float screw, float circle) {
    if (SkrewObj) SkrewObj->GetTransform().SetLocalScale({screw, 1, screw});
    if (CircleObj) CircleObj->GetTransform().SetLocalScale({circle, 1, circle});
}

void PerkStimpackViewController::SetSegmentCountByValue(float value, bool withSound) {
    const int32_t count = Maths::ToInt(float(SegmentCount) * Maths::Clamp01(value));
    // Called on each idle frame, so an unchanged count must end here, or the sound would play
    // every time.
    if (count == m_currentSegmentCount || !SegmentMesh || !SkrewObj) return;
    // Triangles can only be cut off below, so a larger count needs a new mesh. ResetMesh brings
    // m_currentSegmentCount up to count, which makes dropped 0. A smaller count means an earlier
    // call has already made the mesh.
    if (count > m_currentSegmentCount) ResetMesh(count);
    if (withSound && !UnscaledDeltaTime) PlaySoundAt(SegmentCounterSoundName, GetTransform().Position());
    const std::span<const int32_t> all = m_mergedMesh->Triangles();
    // Going from 8 segments to 6 takes 12 indices off the end. The vertices stay, they are just no
    // longer drawn.
    const auto dropped = size_t((m_currentSegmentCount - count) * c_indexCountPerSegment);
    if (dropped > all.size()) return;
    m_mergedMesh->SetTriangles(std::vector(all.begin(), all.end() - ptrdiff_t(dropped)));
    m_currentSegmentCount = count;
}

void PerkStimpackViewController::ResetMesh(int32_t count) {
    if (!m_mergedMesh) {
        m_mergedMesh = Mesh::Make("stimpack_skrew_mesh(generated)");
        m_mergedMesh->MarkDynamic();
        SkrewObj->GetOrAddComponent<MeshFilter>().SetMesh(m_mergedMesh);
    }
    // The order matters, since segments are lost from the end of the list. With a SegmentCount of
    // 8 the first is at 180 degrees, the next at 135 and then 90, so the last one placed is the
    // first to go.
    std::vector<MeshPart> segments;
    for (int32_t i = 0; i < count; ++i)
        segments.push_back(
            {SegmentMesh,
             Placement({}, AngleAxis(180 - 360.0f / float(SegmentCount) * float(i), {0, 1, 0}), Uniform(1))});
    m_mergedMesh->Combine(segments);
    m_currentSegmentCount = count;
}

class StartStimpackEvent : public ActorEvent { // of a cutscene
public:
    float time = 0;

    void Trigger(Transform& actor) override {
        // An actor without a stimpack is passed over. The size is fixed at 1, and the cutscene
        // sets only the length.
        if (auto* stimpack = actor.GetComponent<Stimpack>()) stimpack->StartPerk(time, 1);
    }

    BOOST_DESCRIBE_CLASS(StartStimpackEvent, (ActorEvent), (time), (), ())
};

static const AllRegistered<Ground, ChronoJammerViewController, ZergBugPerkViewController,
                           BarrierAirStrikePerkViewController, Stimpack, StartStimpackEvent>
    registered;

} // namespace orvanta
