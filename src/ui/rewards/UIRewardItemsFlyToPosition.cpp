#include "ui/rewards/UIRewardItemsFlyToPosition.h"

#include "engine/base/Random.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/tasks/Time.h"
#include "engine/draw/Material.h"
#include "engine/draw/particles/Particles.h"
#include "engine/draw/shaders/Shader.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/Fields.h"
#include "visuals/animation/ParticlesPositions.h"
#include "visuals/controllers/Switch.h"

namespace orvanta {

static const Registered<UIRewardItemsParticlesPositionsParameters> parameters;
static const Registered<UIRewardItemsFlyToPosition> registered;

static float Draw(Vector2 range) {
    return Random::Range(range.x, range.y);
}

UIRewardItemsFlyToPosition::~UIRewardItemsFlyToPosition() = default;

const UIRewardItemsParticlesPositionsSettings& UIRewardItemsFlyToPosition::SettingsFor(int32_t numItems) const {
    const auto found =
        std::find_if(Settings.rbegin(), Settings.rend(), [&](const auto& each) { return each.IsApplicable(numItems); });
    return found != Settings.rend() ? *found : Settings.at(0);
}

Task<> UIRewardItemsFlyToPosition::Fly(int32_t numItems, Vector3 targetPos, Vector3 startPos,
                                       Callback<void()> onArrived) {
    Stop();
    const CancellationToken token = _flight.Restart({DestroyToken()});
    const UIRewardItemsParticlesPositionsSettings settings = SettingsFor(numItems);
    const Ref<Parameters> look(&*settings.Params);
    if (!look->UseExactNumRewardItems) numItems = Random::Range(look->NumItemsMin, look->NumItemsMax);
    const int32_t count = std::min({numItems, MaxItems, int32_t(Places.size())});
    // Each canvas stands at a depth of its own, so only the target's place in the picture counts.
    TrTarget->SetPosition({targetPos.x, targetPos.y, startPos.z});
    co_await Frame::Skip(2, token);

    Switch(settings.VFX, true);
    Switch(Places, false);
    Switch(Items, true);
    for (Material* trail : TrailMaterials()) {
        Tweens::KillAll(*trail);
        trail->SetColor(Shader::PropertyId("_TintColor"), {1, 1, 1, 1});
    }
    for (const Vector3& direction : Directions(*look, count)) {
        Launch(_launched++, startPos, direction, *look);
        co_await Frame::Delay(look->DelayBetweenInstantiateItems, TimeKind::Real, token);
    }
    co_await Frame::Delay(look->FlyAwayDelay, TimeKind::Real, token);

    FlyAway(count, *look);
    FlashLater(look->TargetVFXDelay, token).Forget();
    co_await Frame::Delay(look->FlyAwayDuration, TimeKind::Real, token);
    ReleasePlaces();
    onArrived();
    co_await Frame::Delay(1, TimeKind::Real, token); // The trails live out their particles.
}

std::vector<Vector3> UIRewardItemsFlyToPosition::Directions(const Parameters& parameters, int32_t count) {
    const auto first = float(Random::Range(0, 360));
    std::vector<Vector3> directions;
    for (int32_t i = 0; i < count; ++i) {
        const float degrees =
            first + 360.0f * float(i) / float(count) + Random::Range(-parameters.AngleD, parameters.AngleD);
        const float angle = degrees * Maths::ToRadians;
        directions.insert(directions.begin() + Random::Range(0, i + 1),
                          {std::cos(angle) * parameters.WidthToHeightK, std::sin(angle), 0});
    }
    return directions;
}

void UIRewardItemsFlyToPosition::Launch(int32_t index, Vector3 start, Vector3 direction, const Parameters& parameters) {
    Transform &place = *Places[index], &shaken = place.Child(0);
    Tweens::KillAll(place);
    Tweens::KillAll(shaken);
    shaken.SetLocalPosition({});
    place.SetPosition(start + direction * Draw(parameters.RadiusStartMinMax));
    place.GetSceneObject().SetActive(true);
    for (const Handle<ParticlesPositions>& trail : PSPoss) trail->AddPlace(&shaken, uint32_t(index), /*withEmit=*/true);
    Tweens::Move(place, start + direction * Draw(parameters.RadiusMinMax), parameters.ScatterDuration)
        ->SetEase(parameters.ScatterEase)
        ->SetUnscaled();
    Tweens::Shake(shaken, parameters.ShakeDuration, {parameters.ShakeStrength, parameters.ShakeStrength, 0},
                  parameters.ShakeVibrato, parameters.ShakeRandomness, parameters.ShakeSnapping,
                  parameters.ShakeFadeOut)
        ->SetUnscaled();
}

void UIRewardItemsFlyToPosition::FlyAway(int32_t count, const Parameters& parameters) {
    for (int32_t i = 0; i < count; ++i)
        Tweens::Move(*Places[i], TrTarget->Position(), parameters.FlyAwayDuration)
            ->SetEase(parameters.FlyAwayEase)
            ->SetUnscaled();
    for (Material* trail : TrailMaterials())
        Tweens::Tint(*trail, "_TintColor", {1, 1, 1, 0}, parameters.FlyAwayDuration)
            ->SetEase(parameters.FlyAwayFadeOutEase)
            ->SetUnscaled();
}

Task<> UIRewardItemsFlyToPosition::FlashLater(float seconds, CancellationToken token) {
    const Handle<SceneObject> flash = VFX_Target;
    co_await Frame::Delay(seconds, TimeKind::Real, token);
    Switch(flash, true);
}

void UIRewardItemsFlyToPosition::ReleasePlaces() {
    for (int32_t i = 0; i < _launched; ++i) {
        Switch(Places[i], false);
        for (const Handle<ParticlesPositions>& trail : PSPoss)
            if (trail) trail->RemovePlace(uint32_t(i), /*withCleanup=*/false);
    }
    _launched = 0;
}

void UIRewardItemsFlyToPosition::Stop() {
    _flight.Cancel();
    ReleasePlaces();
    Switch(Items, false);
    Switch(VFX_Target, false);
    for (const UIRewardItemsParticlesPositionsSettings& settings : Settings) Switch(settings.VFX, false);
}

std::vector<Material*> UIRewardItemsFlyToPosition::TrailMaterials() const {
    std::vector<Material*> materials;
    for (const Handle<ParticlesPositions>& trail : PSPoss)
        if (auto* renderer = trail->GetComponent<ParticleRenderer>(); renderer && renderer->SharedMaterial())
            materials.push_back(&*renderer->OwnMaterial());
    return materials;
}

} // namespace orvanta
