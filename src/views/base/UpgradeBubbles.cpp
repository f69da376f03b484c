/*
 * Keeps one entry per building and draws the entries each frame through a solid and a blended
 * effect. The registration and fade calls change just the dictionary, and DrawArrows turns it into
 * particles from the loop that StartUpdateParticleTask runs. Disable cancels that loop and
 * disposes both effects, so the loop has to be started again before arrows are drawn.
 */
#include "views/base/UpgradeBubbles.h"

#include "core/log/zoLog.h"
#include "engine/base/Container.h"
#include "engine/base/tasks/Frame.h"
#include "views/base/ArrowParamHolder.h"

namespace orvanta {

namespace {

constexpr float SecondsForEffects = 10;
constexpr int32_t BuildingArrowMesh = 0, ModuleArrowMesh = 1;

} // namespace

UpgradeBubbles::UpgradeBubbles() = default;

UpgradeBubbles::~UpgradeBubbles() {
    _updateParticleTaskCts.Cancel();
}

void UpgradeBubbles::RegisterUpgradeArrow(int32_t upgradeArrowCode, const Vector3& upgradeBubblePosition,
                                          bool primary) {
    // Asked first, because the next line creates the entry. An arrow that is known already keeps
    // its state and does not get a new FadeIn.
    const bool isNew = !_upgradeArrowDict.Contains(upgradeArrowCode);
    UpgradeArrow& arrow = _upgradeArrowDict[upgradeArrowCode];
    arrow.RegisterUpgradeArrow(upgradeBubblePosition);
    if (isNew) arrow.FadeIn();
    (primary ? arrow.ShowPrimaryArrow : arrow.ShowSecondaryArrow) = true;
}

void UpgradeBubbles::UnregisterUpgradeArrow(int32_t arrowCode, bool primary) {
    UpgradeArrow* arrow = _upgradeArrowDict.Find(arrowCode);
    if (!arrow) return;
    (primary ? arrow->ShowPrimaryArrow : arrow->ShowSecondaryArrow) = false;
    // The entry goes once neither arrow is wanted, so a building that loses its module arrow keeps
    // its own.
    if (!arrow->ShowPrimaryArrow && !arrow->ShowSecondaryArrow) _upgradeArrowDict.Remove(arrowCode);
}

void UpgradeBubbles::UpdateBubblePosition(int32_t upgradeArrowCode, const Vector3& position) {
    if (UpgradeArrow* arrow = _upgradeArrowDict.Find(upgradeArrowCode)) arrow->Position = position;
}

void UpgradeBubbles::FadeIn(int32_t upgradeArrowCode) {
    if (UpgradeArrow* arrow = _upgradeArrowDict.Find(upgradeArrowCode)) arrow->FadeIn();
}

void UpgradeBubbles::FadeOut(int32_t upgradeArrowCode) {
    if (UpgradeArrow* arrow = _upgradeArrowDict.Find(upgradeArrowCode)) arrow->FadeOut();
}

Task<> UpgradeBubbles::StartUpdateParticleTask(CancellationToken in_updateParticleTaskCts) {
    if (_updateParticleTaskCts) co_return;
    // Set before the first wait, so that a second call finds it and returns.
    _updateParticleTaskCts = CancellationSource::Create({in_updateParticleTaskCts});
    const CancellationToken token = _updateParticleTaskCts.Token();
    // The caller's end disables the loop inside its own call. A loop that wakes up cancelled therefore touches nothing:
    // the effects may belong to the next loop by then.
    token.Add({this, &UpgradeBubbles::Disable});
    if (token.IsCancelled() || !co_await CreateEffects(token)) co_return;
    while (!token.IsCancelled()) {
        DrawArrows();
        co_await Frame::Next(token).Quietly();
    }
}

Task<bool> UpgradeBubbles::CreateEffects(CancellationToken token) {
    _solidHolder = New<ArrowParamHolder>();
    _blendHolder = New<ArrowParamHolder>();
    const Task<> both = WhenAll({_solidHolder->CreateArrowVfx(token, std::string(SOLID_VFX_NAME)),
                                 _blendHolder->CreateArrowVfx(token, std::string(BLEND_VFX_NAME))});
    try {
        // Both effects load at once, and a timeout is not a failure: drawing starts after ten
        // seconds with the holders as they are.
        co_await both.Within(SecondsForEffects, TimeKind::Game);
    } catch (const TimeoutError&) { // an effect that arrives later is used from then on
    } catch (const CancelledError&) {
    } catch (const std::exception&) {
        zoLog::Error(std::current_exception());
        // After a cancel Disable has already run, and the members could belong to a newer loop.
        if (!token.IsCancelled()) Disable();
        co_return false;
    }
    if (token.IsCancelled()) zoLog::Error("UpgradeBubbles", "Cancel while load particle prefabs");
    co_return !token.IsCancelled();
}

void UpgradeBubbles::DrawArrows() {
    using State = UpgradeArrow::FADE_STATE_ENUM;
    int32_t solidCount = 0, blendCount = 0;
    for (auto& entry : _upgradeArrowDict) {
        UpgradeArrow& arrow = entry.second;
        const Vector3 rotation{0, arrow.Rotation * ArrowRotationSpeed * Maths::Pi, 0};
        arrow.Advance(Time::Delta());
        // Runs from 0 to 1.5: with 1.0 seconds left, a fade-in gives 0.5 and a fade-out 1.0.
        const float visibility =
            arrow.State == State::FADE_OUT ? arrow.LifeTime : UpgradeArrow::PARTICLE_LIFE_TIME - arrow.LifeTime;
        // A copy, so that the offset of 0.25 lifts the second arrow within this frame and does not
        // add up over frames.
        Vector3 position = arrow.Position;
        const auto add = [&](int32_t mesh) {
            if (arrow.State == State::SHOW)
                _solidHolder->AddParticle(++solidCount, position, rotation, mesh);
            else
                _blendHolder->AddParticle(++blendCount, position, rotation, visibility, mesh);
            position.y += ParticleYOffset;
        };
        if (arrow.ShowPrimaryArrow) add(BuildingArrowMesh);
        if (arrow.ShowSecondaryArrow) add(ModuleArrowMesh);
    }
    // Particle numbers start at 1, so the last one used is also the count.
    _solidHolder->ApplayBufferToParticleSystem(solidCount);
    _blendHolder->ApplayBufferToParticleSystem(blendCount);
}

void UpgradeBubbles::Disable() {
    // Taken out before the cancel, because the token's callback calls Disable again. That inner
    // call finds no source and disposes the holders, and the outer one then gets null for both.
    CancellationSource loop = std::exchange(_updateParticleTaskCts, {});
    loop.Cancel();
    loop.Dispose();
    for (const auto& holder : {std::exchange(_solidHolder, nullptr), std::exchange(_blendHolder, nullptr)}) {
        if (holder) holder->Dispose();
    }
}

static const RegisteredService<UpgradeBubbles> service;

} // namespace orvanta
