/*
 * Declares a heat layer that can sit on either Unit or UnitTargeted, and the two units built on
 * it. They share damage, glow and pitch, and differ in whether the attack state or the defend
 * state drives the sound.
 */
#pragma once

#include "battle/units/OverheatLevel.h"
#include "battle/units/UnitTargeted.h"

namespace orvanta {

class ZoAudioSource;

// The boiler hits harder, in three levels, the longer it fires without a break. Its glow and its sound rise with it.
template <class Base> class BoilerKind : public Base {
public:
    OverheatLevel GetBoilerOverheatLevel() const;
    int32_t GetBoilerHeatDamage() const;
    int32_t GetBoilerDamage(MapObjectType favouriteTarget) const;
    int32_t GetDamage(MapObjectType favouriteTarget) override;
    // Splash uses the same heated damage as a direct hit, and so refreshes glow and pitch as well.
    int32_t GetDamageForSplash() override { return GetDamage(this->GetFavouriteTarget()); }
    void Attack(int64_t time) override;
    void SearchForTarget() override;
    void ResetAttacksInOneState() override;

    void InitUnitMovementAlgorithm() override;
    void AfterInstantiate() override;
    void ReleaseGameObject(bool immediate, bool forceDelete = false) override;

protected:
    // Shows the lowest level but leaves the attack counter alone, so the next damage query may
    // raise the level again.
    void ResetBoilerAttackState() { ShowLevel(OverheatLevel::no_over_heat); }
    void PlayBoilerAttackSound();
    void StopBoilerAttackSound();

private:
    void SetVisualPowerEffectTargetValueInternal() { ShowLevel(GetBoilerOverheatLevel()); }
    void ShowLevel(OverheatLevel level);
    std::string BoilerAttackSoundName() const { return this->GetStringProperty("attack_sound_name"); }
    // Pitches are configured in thousandths: the default 1100 becomes 1.1.
    float BoilerOverheat1SoundPitch() const { return this->GetBuffedProperty("overheat_1_sound_pitch", 1100) / 1000.f; }
    float BoilerOverheat2SoundPitch() const { return this->GetBuffedProperty("overheat_2_sound_pitch", 1200) / 1000.f; }
    // Configured in tenths, so the default 10 gives a speed of 1 per second.
    float SoundPitchChangeSpeed() const { return this->GetBuffedProperty("sound_pitch_change_speed", 10) / 10.f; }
    void ChangeBoilerAttackSoundPitch(OverheatLevel overheatLevel);
    Task<> ChangeBoilerSoundAttackPitch(float pitch, CancellationToken ct);

    Handle<ZoAudioSource> _boilerAttackZoAudioSource;
    // The level last requested for the current sound. It is empty after a stop, so even
    // no_over_heat then counts as a change.
    std::optional<OverheatLevel> _changeBoilerAttackSoundPitch;
    RunSlot _changeBoilerSoundAttackPitchCt;
};

// The bodies of the template are in the source file, which instantiates exactly these two bases.
// Another base needs a line in both places.
extern template class BoilerKind<Unit>;
extern template class BoilerKind<UnitTargeted>;

class Boiler : public BoilerKind<Unit> {
public:
    ~Boiler() override;
    void OnEnterAttackState() override;
    void OnLeaveAttackState() override;
};

class BoilerDefender : public BoilerKind<UnitTargeted> {
public:
    ~BoilerDefender() override;
    void OnEnterDefendState() override;
    void OnLeaveDefendState() override;
};

} // namespace orvanta
