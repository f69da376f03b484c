/*
 * Plays the crystal sequence for a crystal type and a building's height.
 * SetupAnimationByCrystalType runs the stages in order: MakeStage creates the capsule,
 * RigidBodyAnimationTaskCts flies it to a random point, the ray stage appears there, ThrowHalves
 * sends its two pieces onward, and the crystal grows by its curve. The halves fly and burn in
 * tasks of their own, so the crystal doesn't wait for them. These tasks share one token, which
 * ClearCrystalVfx cancels before it clears the stages. The reclaim controller, which plays just a
 * ray, has its methods at the end.
 */
#include "visuals/effects/CrystalDropEffectViewController.h"

#include "engine/draw/Material.h"
#include "visuals/controllers/ViewTools.h"
#include "visuals/effects/CrystalDropReclaimEffectViewController.h"

namespace orvanta {

using Drop = CrystalDropEffectViewController;

static constexpr float CRYSTAL_ANIMATION_SCALE_TIME = 3, CAPSULE_ANIMATION_TIME = 2.15f, CAPSULE_LENS_LIFE_TIME = 0.75f,
                       CAPSULE_HEIGHT_ANIMATION_MULT = 2; // seconds, for a building 3 high
// Degrees at a rotate curve value of 1: one to two turns about X, a half to a whole turn about Y
// in either direction, and up to an eighth of a turn about Z either way.
static constexpr float ROTATE_RANGE_MIN_X = 360, ROTATE_RANGE_MAX_X = 720, ROTATE_RANGE_MIN_Y = 180,
                       ROTATE_RANGE_MAX_Y = 360, ROTATE_RANGE_MIN_Z = -45, ROTATE_RANGE_MAX_Z = 45;
static constexpr float PART_REBOUND_DISTANCE_FACTOR = 2.5f, PART_REBOUND_FACTOR_MIN = 0.25f,
                       PART_REBOUND_FACTOR_MAX = 0.35f, PART_RADIUS = 0.3f, PART_ANIMATION_TIME_MIN = 2.5f,
                       PART_ANIMATION_TIME_MAX = 3.5f, PART_ANIMATION_INCENERATION_TIME = 2;

// Lists the moving parts of a stage, piece after piece. They are read by index, so their order
// counts: root, X pivot, Y pivot, Z pivot, renderer.
class CrystalDropPartAnimationHolder : public Component {
public:
    static constexpr size_t OfOnePiece = 5; // its root, its three pivots, and its renderer

    std::vector<Handle<Component>> PartsArray;

    // The span points into the holder, so it is good only while the stage's object lives. Two
    // pieces need 10 entries; a dead one anywhere in the array, even past those, gives an empty
    // span.
    static std::span<const Handle<Component>> Of(const Handle<SceneObject>& stage, size_t pieces) { // empty: one lacks
        const auto* holder = stage ? stage->GetComponent<CrystalDropPartAnimationHolder>() : nullptr;
        if (!holder || holder->PartsArray.size() < pieces * OfOnePiece) return {};
        if (std::ranges::any_of(holder->PartsArray, [](const auto& part) { return !part; })) return {};
        return holder->PartsArray;
    }

    BOOST_DESCRIBE_CLASS(CrystalDropPartAnimationHolder, (Component), (PartsArray), (), ())
};

static const AllRegistered<Drop, CrystalDropPartAnimationHolder, CrystalDropReclaimEffectViewController> registered;

// Describes one flight. The curves are references to the controller's own members, so a flight
// must not outlast the controller; the token, tied to DestroyToken, is there for that.
struct CrystalDropEffectViewController::RigidBodyAnimationDesc {
    float animationTime;
    const AnimationCurve &animationHeightCurve, &animationDistanceCurve, &animationRotateCurve, &animationScaleCurve;
    Vector3 targetPos;
    float height;
    Handle<Transform> transformRoot, transformRotateX, transformRotateY, transformRotateZ;
    Handle<Renderer> incinerationRenderer; // burns away where it lands

    void SetTransforms(std::span<const Handle<Component>> parts) {
        transformRoot = &parts[0]->GetTransform();
        transformRotateX = &parts[1]->GetTransform();
        transformRotateY = &parts[2]->GetTransform();
        transformRotateZ = &parts[3]->GetTransform();
    }
};

// Three types in a row share a family: 0 to 2 are entity, 3 to 5 shadow, 6 to 8 spirit, 9 to 11
// impulse. From 12 on, and for negative values, which become huge as size_t, the name is empty.
static std::string_view GetCrystalTypeName(CrystalType type) {
    constexpr std::array<std::string_view, 4> families{"entity", "shadow", "spirit", "impulse"};
    const size_t family = size_t(type) / 3;
    return family < families.size() ? families[family] : "";
}

std::vector<std::string> CrystalDropEffectViewController::AssetsOf(CrystalType type) {
    const std::string_view family = GetCrystalTypeName(type);
    if (family.empty()) return {};
    // Apart from the folder, the last three names must match those that
    // SetupAnimationByCrystalType passes to MakeStage, or a battle loads the wrong assets ahead.
    return {"Effects/crystal_drop.1", Format("Effects/CrystalDrop_capsule_{0}", family),
            Format("Effects/CrystalDrop_ray_{0}", family), Format("Effects/CrystalDrop_{0}", type)};
}

// For a side of 4 one coordinate is 2 or -2 and the other lies between them. The offset of a side
// above 0 is thus never zero, and ThrowHalves can take its direction.
static Vector3 GetRandomOffsetPos(float side) { // on the outline of a square
    const float edge = Random::Range(0, 2) == 0 ? side / 2 : -side / 2, along = Random::Range(-side / 2, side / 2);
    return Random::Range(0, 2) == 0 ? Vector3{edge, 0, along} : Vector3{along, 0, edge};
}

static Task<> ShowLater(Handle<Transform> lens, float seconds, CancellationToken token) {
    Switch(lens, false);
    co_await WaitSeconds(seconds, token);
    Switch(lens, true);
}

CrystalDropEffectViewController::CrystalDropEffectViewController() = default;
CrystalDropEffectViewController::~CrystalDropEffectViewController() = default;

bool CrystalDropEffectViewController::HasAllCurves() const {
    return std::ranges::none_of(
        std::array{&CrystalAnimationScaleCurve, &CapsuleAnimationHeightCurve, &CapsuleAnimationDistanceCurve,
                   &CapsuleAnimationRotateCurve, &CapsuleAnimationScaleCurve, &PartsAnimationHeightCurve,
                   &PartsAnimationDistanceCurve, &PartsAnimationRotateCurve, &PartsAnimationScaleCurve},
        &AnimationCurve::IsEmpty);
}

void CrystalDropEffectViewController::ClearCrystalVfx() {
    _setupAnimationByCrystalTypeTaskCts.Cancel();
    for (Ref<VfxHolder>* stage : {&_crystalDropVfxHolder, &_rayVfxHolder, &_capsuleVfxHolder}) ClearVfx(*stage);
}

// Creates one stage and keeps its holder in the given member, which is written after the wait and
// must still exist then. UseAutoDisable is off, so the stage stands until ClearCrystalVfx clears
// it.
Task<Handle<SceneObject>> CrystalDropEffectViewController::MakeStage(Ref<VfxHolder>& stage, std::string name,
                                                                     Handle<Transform> parent, bool turned,
                                                                     CancellationToken token) {
    const VfxInstantiateProperties properties{.Name = std::move(name),
                                              .ParentTransform = parent,
                                              .LinkToParent = true,
                                              .UseParentOrientation = turned,
                                              .UseAutoDisable = false,
                                              .ForceDelete = true};
    const Ref<VfxHolder> made = co_await properties.CreateVFXHolderAsync(token);
    // The effect was given up, and by now the holder may be the next sequence's.
    if (!made) co_return nullptr;
    stage = made;
    co_return stage->ObjWptr;
}

Task<> CrystalDropEffectViewController::SetupAnimationByCrystalType(CrystalType type, int32_t buildingHeight) {
    // Comes before the checks, so even a call that can't start ends the previous sequence.
    ClearCrystalVfx();
    if (!HasAllCurves() || !CapsuleStartTr) co_return;
    const CancellationToken token = _setupAnimationByCrystalTypeTaskCts.Restart({DestroyToken()});
    const float height = float(buildingHeight);
    const Vector3 offset = GetRandomOffsetPos(height);
    const std::string_view family = GetCrystalTypeName(type);

    const auto capsule = CrystalDropPartAnimationHolder::Of(
        co_await MakeStage(_capsuleVfxHolder, Format("CrystalDrop_capsule_{0}", family), CapsuleStartTr,
                           /*turned=*/true, token),
        1);
    if (capsule.empty()) co_return;
    // A building 6 high gives a flight of 6 / 3 * 2.15 = 4.3 seconds and multiplies the height
    // curve by 12.
    RigidBodyAnimationDesc flight{.animationTime = height / 3 * CAPSULE_ANIMATION_TIME,
                                  .animationHeightCurve = CapsuleAnimationHeightCurve,
                                  .animationDistanceCurve = CapsuleAnimationDistanceCurve,
                                  .animationRotateCurve = CapsuleAnimationRotateCurve,
                                  .animationScaleCurve = CapsuleAnimationScaleCurve,
                                  .targetPos = GetTransform().Position() + offset,
                                  .height = height * CAPSULE_HEIGHT_ANIMATION_MULT};
    flight.SetTransforms(capsule);
    const Handle<Transform> root = flight.transformRoot;
    capsule[4]->GetSceneObject().SetActive(true);
    // Puts the lens in the middle of the flight: at height 3, (2.15 - 0.75) / 2 = 0.7 seconds pass
    // before it, 0.75 with it and 0.7 after it.
    ShowLater(root->FindBelow("PS-Lens"), (flight.animationTime - CAPSULE_LENS_LIFE_TIME) / 2, token).Forget();
    co_await RigidBodyAnimationTaskCts(std::move(flight), token);
    // Hides just the capsule's own part. The root stays active, since the ray and the crystal hang
    // on it.
    capsule[4]->GetSceneObject().SetActive(false);
    // The flight comes down to PART_RADIUS above the ground, but the next stages must stand at
    // height 0.
    root->SetPosition(AtHeight(root->Position(), 0));

    const Handle<SceneObject> ray =
        co_await MakeStage(_rayVfxHolder, Format("CrystalDrop_ray_{0}", family), root, /*turned=*/false, token);
    ThrowHalves(ray, offset, height, token);

    const Handle<SceneObject> crystal =
        co_await MakeStage(_crystalDropVfxHolder, Format("CrystalDrop_{0}", type), root, /*turned=*/true, token);
    co_await Ramp(CRYSTAL_ANIMATION_SCALE_TIME, token, [&](float share) {
        if (crystal) crystal->GetTransform().SetLocalScale(Uniform(CrystalAnimationScaleCurve.Evaluate(share)));
    });
}

void CrystalDropEffectViewController::ThrowHalves(const Handle<SceneObject>& ray, const Vector3& offset, float height,
                                                  CancellationToken token) {
    const auto halves = CrystalDropPartAnimationHolder::Of(ray, 2);
    if (halves.empty()) return;
    // With an offset of (2, 0, 0) the halves aim 5 further along x and, by the cross product, 1 to
    // 1.5 to either side along z, both by the same amount.
    const Vector3 beyond = ray->GetTransform().Position() + offset * PART_REBOUND_DISTANCE_FACTOR;
    const Vector3 aside = Cross(Normalized(offset), {0, 1, 0}) * Random::Range(1.0f, 1.5f);
    for (const size_t half : {0, 1}) {
        const auto parts = halves.subspan(half * CrystalDropPartAnimationHolder::OfOnePiece);
        RigidBodyAnimationDesc flight{.animationTime =
                                          Random::Range(PART_ANIMATION_TIME_MIN, PART_ANIMATION_TIME_MAX) * height / 3,
                                      .animationHeightCurve = PartsAnimationHeightCurve,
                                      .animationDistanceCurve = PartsAnimationDistanceCurve,
                                      .animationRotateCurve = PartsAnimationRotateCurve,
                                      .animationScaleCurve = PartsAnimationScaleCurve,
                                      .targetPos = half == 0 ? beyond + aside : beyond - aside,
                                      .height = Random::Range(PART_REBOUND_FACTOR_MIN, PART_REBOUND_FACTOR_MAX) *
                                                height * CAPSULE_HEIGHT_ANIMATION_MULT,
                                      .incinerationRenderer = parts[4]->GetComponent<Renderer>()};
        flight.SetTransforms(parts);
        RigidBodyAnimationTaskCts(std::move(flight), token).Forget();
    }
}

// The description is taken by value because ThrowHalves doesn't wait for the flight, so the
// coroutine must own it.
Task<> CrystalDropEffectViewController::RigidBodyAnimationTaskCts(RigidBodyAnimationDesc desc,
                                                                  CancellationToken token) {
    const Handle<Transform> root = desc.transformRoot;
    if (desc.incinerationRenderer) desc.incinerationRenderer->SetEnabled(true);
    root->SetLocalPosition({});
    const Vector3 start = root->Position();
    const Vector3 tumble{Random::Range(ROTATE_RANGE_MIN_X, ROTATE_RANGE_MAX_X),
                         Random::Range(ROTATE_RANGE_MIN_Y, ROTATE_RANGE_MAX_Y) * (Random::Unit() < 0.5f ? -1 : 1),
                         Random::Range(ROTATE_RANGE_MIN_Z, ROTATE_RANGE_MAX_Z)};
    root->SetLocalRotation(LookRotation(desc.targetPos - start));
    co_await Ramp(desc.animationTime, token, [&](float share) {
        if (!root) return;
        const float arc = desc.animationHeightCurve.Evaluate(share) * desc.height;
        const Vector3 above = Lerp(start, desc.targetPos, desc.animationDistanceCurve.Evaluate(share));
        // The height falls evenly from the start to 0.3, with the arc on top: from 3, halfway is
        // 1.65 plus the arc. The y of the Lerp above is replaced, so the distance curve shapes
        // only the horizontal way.
        root->SetPosition(AtHeight(above, Maths::Lerp(start.y, PART_RADIUS, share) + arc));
        root->SetLocalScale(Uniform(desc.animationScaleCurve.Evaluate(share)));
        const Vector3 turn = tumble * desc.animationRotateCurve.Evaluate(share);
        desc.transformRotateX->SetLocalEuler({turn.x, 0, 0});
        desc.transformRotateY->SetLocalEuler({0, turn.y, 0});
        desc.transformRotateZ->SetLocalEuler({0, 0, turn.z});
    });
    if (desc.incinerationRenderer && PartsIncinerationMaterial)
        co_await IncinerationAnimationTaskCts(desc.incinerationRenderer, token);
}

// A second material is glass, which fades in the first half.
Task<> CrystalDropEffectViewController::IncinerationAnimationTaskCts(Handle<Renderer> renderer,
                                                                     CancellationToken token) {
    const std::vector<Handle<Material>> kept = renderer->SharedMaterials();
    if (kept.empty()) co_return;
    std::vector burning = kept;
    // Slot 0 takes the burning material; the others keep theirs, so the glass in slot 1 can fade
    // on its own.
    burning[0] = PartsIncinerationMaterial;
    renderer->SetSharedMaterials(burning);
    // The glass factor is 0.5 at a share of 0.25 and 0 from 0.5 on. Quietly lets the lines after
    // the ramp run on cancellation too, so the renderer gets its materials back.
    co_await Ramp(PART_ANIMATION_INCENERATION_TIME, token, [&](float share) {
        SetOnRenderer(renderer, ShaderPropertyIDHolder::IncinerationLevel(), share);
        if (kept.size() > 1 && kept[1])
            SetOnRenderer(renderer, ShaderPropertyIDHolder::Color(),
                          Faded(kept[1]->MainColor(), 1 - Maths::Clamp01(2 * share)));
    }).Quietly();
    if (!renderer) co_return;
    // Hidden before the old materials return, so the burnt half doesn't flash up again. The next
    // flight enables it.
    renderer->SetEnabled(false);
    renderer->SetSharedMaterials(kept);
}

CrystalDropReclaimEffectViewController::~CrystalDropReclaimEffectViewController() = default;

// Starts the ray under this transform and returns without waiting for it to play.
Task<> CrystalDropReclaimEffectViewController::SetupAnimationByCrystalType(CrystalType type, bool in_isForReclaim) {
    MakeVfx({.Name = Format("CrystalDrop_ray_{0}_reclaim", GetCrystalTypeName(type)),
             .ParentTransform = &GetTransform(),
             .UseParentOrientation = true},
            _setupAnimationByCrystalTypeTaskCts.Restart({DestroyToken()}));
    return {};
}

} // namespace orvanta
