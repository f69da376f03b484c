#include "visuals/effects/CrystalDropEffectViewController.h"

#include "engine/draw/Material.h"
#include "visuals/controllers/ViewTools.h"
#include "visuals/effects/CrystalDropReclaimEffectViewController.h"

namespace orvanta {

using Drop = CrystalDropEffectViewController;

static constexpr float CRYSTAL_ANIMATION_SCALE_TIME = 3, CAPSULE_ANIMATION_TIME = 2.15f, CAPSULE_LENS_LIFE_TIME = 0.75f,
                       PART_REBOUND_DISTANCE_FACTOR = 2.5f, PART_RADIUS = 0.3f, PART_ANIMATION_INCENERATION_TIME = 2;

class CrystalDropPartAnimationHolder : public Component {
public:
    static constexpr size_t OfOnePiece = 5; // its root, its three pivots, and its renderer

    std::vector<Handle<Component>> PartsArray;

    static std::span<const Handle<Component>> Of(const Handle<SceneObject>& stage, size_t pieces) { // empty: one lacks
        const auto* holder = stage ? stage->GetComponent<CrystalDropPartAnimationHolder>() : nullptr;
        if (!holder || holder->PartsArray.size() < pieces * OfOnePiece) return {};
        if (std::ranges::any_of(holder->PartsArray, [](const auto& part) { return !part; })) return {};
        return holder->PartsArray;
    }

    BOOST_DESCRIBE_CLASS(CrystalDropPartAnimationHolder, (Component), (PartsArray), (), ())
};

static const AllRegistered<Drop, CrystalDropPartAnimationHolder, CrystalDropReclaimEffectViewController> registered;

struct Drop::RigidBodyAnimationDesc {
    std::span<const Handle<Component>> Parts;
    float Seconds, Height;
    Vector3 Target;
    const AnimationCurve &Rise, &Distance, &Tumble, &Scale;
    bool Burns;
};

static std::string_view GetCrystalTypeName(CrystalType type) {
    constexpr std::array<std::string_view, 4> families{"entity", "shadow", "spirit", "impulse"};
    const size_t family = size_t(type) / 3;
    return family < families.size() ? families[family] : "";
}

std::vector<std::string> Drop::AssetsOf(CrystalType type) {
    const std::string_view family = GetCrystalTypeName(type);
    if (family.empty()) return {};
    return {"Effects/crystal_drop.1", Format("Effects/CrystalDrop_capsule_{0}", family),
            Format("Effects/CrystalDrop_ray_{0}", family), Format("Effects/CrystalDrop_{0}", type)};
}

static Vector3 GetRandomOffsetPos(float side) { // on the outline of a square
    const float edge = Random::Range(0, 2) == 0 ? side / 2 : -side / 2, along = Random::Range(-side / 2, side / 2);
    return Random::Range(0, 2) == 0 ? Vector3{edge, 0, along} : Vector3{along, 0, edge};
}

static Task<> ShowLater(Handle<Transform> lens, float seconds, CancellationToken token) {
    Switch(lens, false);
    co_await WaitSeconds(seconds, token);
    Switch(lens, true);
}

Drop::CrystalDropEffectViewController() = default;
Drop::~CrystalDropEffectViewController() = default;

void Drop::Release() {
    _sequence.Cancel();
    for (; !_stages.empty(); _stages.pop_back()) ClearVfx(_stages.back());
}

Task<Handle<SceneObject>> Drop::MakeStage(std::string name, Handle<Transform> parent, bool turned,
                                          CancellationToken token) {
    const VfxInstantiateProperties stage{.Name = std::move(name),
                                         .ParentTransform = parent,
                                         .LinkToParent = true,
                                         .UseParentOrientation = turned,
                                         .UseAutoDisable = false,
                                         .ForceDelete = true};
    const Ref<VfxHolder> made = co_await stage.CreateVFXHolderAsync(token);
    co_return made ? _stages.emplace_back(made)->ObjWptr : nullptr;
}

Task<> Drop::SetupAnimationByCrystalType(CrystalType type, int32_t buildingHeight) {
    using Holder = CrystalDropPartAnimationHolder;
    Release();
    if (!CapsuleStartTr) co_return;
    const CancellationToken token = _sequence.Restart({DestroyToken()});
    const float height = float(buildingHeight), pace = height / 3; // The times are those of a building 3 high.
    const Vector3 offset = GetRandomOffsetPos(height);
    const std::string_view family = GetCrystalTypeName(type);

    const auto capsule = Holder::Of(
        co_await MakeStage(Format("CrystalDrop_capsule_{0}", family), CapsuleStartTr, /*turned=*/true, token), 1);
    if (capsule.empty()) co_return;
    const Handle<Transform> root = &capsule[0]->GetTransform();
    const float seconds = pace * CAPSULE_ANIMATION_TIME;
    capsule[4]->GetSceneObject().SetActive(true);
    ShowLater(root->FindBelow("PS-Lens"), (seconds - CAPSULE_LENS_LIFE_TIME) / 2, token).Forget();
    co_await Fly({capsule, seconds, height * 2, GetTransform().Position() + offset, CapsuleAnimationHeightCurve,
                  CapsuleAnimationDistanceCurve, CapsuleAnimationRotateCurve, CapsuleAnimationScaleCurve,
                  /*Burns=*/false},
                 token);
    capsule[4]->GetSceneObject().SetActive(false);
    root->SetPosition(AtHeight(root->Position(), 0));

    const auto halves =
        Holder::Of(co_await MakeStage(Format("CrystalDrop_ray_{0}", family), root, /*turned=*/false, token), 2);
    if (halves.empty()) co_return;
    const Vector3 beyond = root->Position() + offset * PART_REBOUND_DISTANCE_FACTOR;
    const Vector3 aside = Cross(Normalized(offset), {0, 1, 0}) * Random::Range(1.0f, 1.5f);
    for (const size_t half : {0, 1})
        Fly({halves.subspan(half * Holder::OfOnePiece), Random::Range(2.5f, 3.5f) * pace,
             Random::Range(0.25f, 0.35f) * height * 2, half == 0 ? beyond + aside : beyond - aside,
             PartsAnimationHeightCurve, PartsAnimationDistanceCurve, PartsAnimationRotateCurve,
             PartsAnimationScaleCurve,
             /*Burns=*/true},
            token)
            .Forget();

    const Handle<SceneObject> crystal =
        co_await MakeStage(Format("CrystalDrop_{0}", type), root, /*turned=*/true, token);
    co_await Ramp(CRYSTAL_ANIMATION_SCALE_TIME, token, [&](float share) {
        if (crystal) crystal->GetTransform().SetLocalScale(Uniform(CrystalAnimationScaleCurve.Evaluate(share)));
    });
}

Task<> Drop::Fly(RigidBodyAnimationDesc flight, CancellationToken token) {
    const Handle<Transform> root = &flight.Parts[0]->GetTransform();
    const Handle<Renderer> burning = flight.Burns ? flight.Parts[4]->GetComponent<Renderer>() : nullptr;
    if (burning) burning->SetEnabled(true);
    root->SetLocalPosition({});
    const Vector3 start = root->Position();
    const Vector3 tumble{Random::Range(360.0f, 720.0f),
                         Random::Range(180.0f, 360.0f) * (Random::Unit() < 0.5f ? -1 : 1),
                         Random::Range(-45.0f, 45.0f)};
    root->SetLocalRotation(LookRotation(flight.Target - start));
    co_await Ramp(flight.Seconds, token, [&](float share) {
        if (!root) return;
        const float above = Maths::Lerp(start.y, PART_RADIUS, share) + flight.Rise.Evaluate(share) * flight.Height;
        root->SetPosition(AtHeight(Lerp(start, flight.Target, flight.Distance.Evaluate(share)), above));
        root->SetLocalScale(Uniform(flight.Scale.Evaluate(share)));
        const Vector3 turn = tumble * flight.Tumble.Evaluate(share);
        flight.Parts[1]->GetTransform().SetLocalEuler({turn.x, 0, 0});
        flight.Parts[2]->GetTransform().SetLocalEuler({0, turn.y, 0});
        flight.Parts[3]->GetTransform().SetLocalEuler({0, 0, turn.z});
    });
    if (burning && PartsIncinerationMaterial) co_await BurnAway(burning, token);
}

// A second material is glass, which fades in the first half.
Task<> Drop::BurnAway(Handle<Renderer> renderer, CancellationToken token) {
    const std::vector<Handle<Material>> kept = renderer->SharedMaterials();
    if (kept.empty()) co_return;
    std::vector burning = kept;
    burning[0] = PartsIncinerationMaterial;
    renderer->SetSharedMaterials(burning);
    co_await Ramp(PART_ANIMATION_INCENERATION_TIME, token, [&](float share) {
        SetOnRenderer(renderer, ShaderPropertyIDHolder::IncinerationLevel(), share);
        if (kept.size() > 1 && kept[1])
            SetOnRenderer(renderer, ShaderPropertyIDHolder::Color(),
                          Faded(kept[1]->MainColor(), 1 - Maths::Clamp01(2 * share)));
    }).Quietly();
    if (!renderer) co_return;
    renderer->SetEnabled(false);
    renderer->SetSharedMaterials(kept);
}

CrystalDropReclaimEffectViewController::~CrystalDropReclaimEffectViewController() = default;

Task<> CrystalDropReclaimEffectViewController::SetupAnimationByCrystalType(CrystalType type, bool in_isForReclaim) {
    MakeVfx({.Name = Format("CrystalDrop_ray_{0}_reclaim", GetCrystalTypeName(type)),
             .ParentTransform = &GetTransform(),
             .UseParentOrientation = true},
            _ray.Restart({DestroyToken()}));
    return {};
}

} // namespace orvanta
