/*
 * Turns the number of attacks made without a break into a heat level, and that level into damage,
 * glow and sound pitch. Damage queries and counter resets both pass through ShowLevel, which keeps
 * view and sound on the same level. The sound starts on entering the attack or defend state and
 * stops on leaving it or when the model is released. While it plays, a cancellable task glides its
 * pitch towards the current level.
 */
#include "battle/units/kinds/Boiler.h"

#include "core/values/MathUtil.h"
#include "engine/base/ClassInfo.h"
#include "engine/base/tasks/Frame.h"
#include "engine/world/AudioSource.h"
#include "render/pools/MasterAudioHelper.h"
#include "visuals/audio/ZoAudioSource.h"
#include "visuals/machines/PrismaticShipViewController.h"

namespace orvanta {

static const Registered<Boiler> registeredBoiler;
static const Registered<BoilerDefender> registeredBoilerDefender;

// The higher threshold is tested first. With counts of 3 and 6, two attacks give no heat, three to
// five give overheat1, and six or more give overheat2.
template <class Base> OverheatLevel BoilerKind<Base>::GetBoilerOverheatLevel() const {
    if (this->AttacksInOneState() >= this->Overheat2Count()) return OverheatLevel::overheat2;
    return this->AttacksInOneState() >= this->Overheat1Count() ? OverheatLevel::overheat1 : OverheatLevel::no_over_heat;
}

template <class Base> int32_t BoilerKind<Base>::GetBoilerHeatDamage() const {
    const OverheatLevel level = GetBoilerOverheatLevel();
    if (level == OverheatLevel::no_over_heat) return this->Damage();
    return level == OverheatLevel::overheat1 ? this->Overheat1Damage() : this->Overheat2Damage();
}

template <class Base> int32_t BoilerKind<Base>::GetBoilerDamage(MapObjectType favouriteTarget) const {
    return this->AgainstTarget(GetBoilerHeatDamage(), favouriteTarget);
}

// Asking for the damage also refreshes glow and pitch. GetBoilerDamage gives the same number
// without that side effect.
template <class Base> int32_t BoilerKind<Base>::GetDamage(MapObjectType favouriteTarget) {
    SetVisualPowerEffectTargetValueInternal();
    return GetBoilerDamage(favouriteTarget);
}

template <class Base> void BoilerKind<Base>::Attack(int64_t time) {
    Base::Attack(time);
    // Tested after the base attack, because that attack may have killed the target.
    if (!this->HasLiveTarget()) this->LeaveAttackState();
}

template <class Base> void BoilerKind<Base>::SearchForTarget() {
    ResetAttacksInOneState();
    Base::SearchForTarget();
}

template <class Base> void BoilerKind<Base>::ResetAttacksInOneState() {
    Base::ResetAttacksInOneState();
    // The level is worked out from the counter, so it is shown after the base has reset that
    // counter.
    SetVisualPowerEffectTargetValueInternal();
}

template <class Base> void BoilerKind<Base>::InitUnitMovementAlgorithm() {
    Base::InitUnitMovementAlgorithm();
    this->TurnSmoothly(/*fromCurrentRotation=*/false);
}

template <class Base> void BoilerKind<Base>::AfterInstantiate() {
    Base::AfterInstantiate();
    ResetBoilerAttackState();
}

template <class Base> void BoilerKind<Base>::ReleaseGameObject(bool immediate, bool forceDelete) {
    // The sound was started on this object's transform, so it ends before the object goes.
    StopBoilerAttackSound();
    Base::ReleaseGameObject(immediate, forceDelete);
}

template <class Base> void BoilerKind<Base>::ShowLevel(OverheatLevel level) {
    if (auto* view = this->template ViewPart<PrismaticShipViewController>())
        view->SetVisualPowerEffectTargetValue(level);
    ChangeBoilerAttackSoundPitch(level);
}

template <class Base> void BoilerKind<Base>::PlayBoilerAttackSound() {
    // Without this stop, the handle below would be overwritten and the earlier sound could no
    // longer be reached.
    StopBoilerAttackSound();
    if (this->GameObject())
        _boilerAttackZoAudioSource =
            MasterAudioHelper::Play3DSoundAndGetSoundPtr(BoilerAttackSoundName(), this->GameObject()->GetTransform());
}

template <class Base> void BoilerKind<Base>::StopBoilerAttackSound() {
    // The glide is cancelled first, so that it can't move the pitch again after the reset to 1.
    // The remembered level is dropped too, which lets the next sound accept its first level
    // whatever it is.
    _changeBoilerSoundAttackPitchCt.Cancel();
    _changeBoilerAttackSoundPitch.reset();
    const Handle<ZoAudioSource> sound = std::exchange(_boilerAttackZoAudioSource, {});
    if (!sound) return;
    sound->audioSource->SetPitch(1);
    sound->Stop(/*forceRelease=*/true);
}

template <class Base> void BoilerKind<Base>::ChangeBoilerAttackSoundPitch(OverheatLevel overheatLevel) {
    // With no sound the test ends before the exchange, so the level isn't remembered and can still
    // be applied later. A repeated level returns here, so frequent damage queries don't restart
    // the glide.
    if (!_boilerAttackZoAudioSource || std::exchange(_changeBoilerAttackSoundPitch, overheatLevel) == overheatLevel)
        return;
    const float pitch = overheatLevel == OverheatLevel::overheat1   ? BoilerOverheat1SoundPitch()
                        : overheatLevel == OverheatLevel::overheat2 ? BoilerOverheat2SoundPitch()
                                                                    : 1;
    ChangeBoilerSoundAttackPitch(pitch, _changeBoilerSoundAttackPitchCt.Restart()).Forget();
}

template <class Base> Task<> BoilerKind<Base>::ChangeBoilerSoundAttackPitch(float pitch, CancellationToken ct) {
    // The local handle ties this glide to the sound it began with, even if the field is replaced
    // meanwhile.
    const Handle<ZoAudioSource> sound = _boilerAttackZoAudioSource;
    const float speed = SoundPitchChangeSpeed();
    while (sound && !ct.IsCancelled() && !MathUtil::Approximately(sound->audioSource->Pitch(), pitch)) {
        // Each frame closes a share of the remaining gap. At speed 1 and a frame of 0.02 s, a
        // glide from 1.0 to 1.1 first moves to 1.002. The clamp keeps a long frame from
        // overshooting.
        sound->audioSource->SetPitch(
            std::lerp(sound->audioSource->Pitch(), pitch, std::clamp(speed * Time::Delta(), 0.f, 1.f)));
        co_await Frame::Next();
    }
}

template class BoilerKind<Unit>;
template class BoilerKind<UnitTargeted>;

Boiler::~Boiler() = default;

void Boiler::OnEnterAttackState() {
    PlayBoilerAttackSound();
    BoilerKind::OnEnterAttackState();
}

void Boiler::OnLeaveAttackState() {
    ResetBoilerAttackState();
    StopBoilerAttackSound();
}

BoilerDefender::~BoilerDefender() = default;

void BoilerDefender::OnEnterDefendState() {
    PlayBoilerAttackSound();
    BoilerKind::OnEnterDefendState();
}

void BoilerDefender::OnLeaveDefendState() {
    // The reset may start a glide back to normal pitch, and the stop that follows cancels it.
    ResetBoilerAttackState();
    StopBoilerAttackSound();
    BoilerKind::OnLeaveDefendState();
}

} // namespace orvanta
