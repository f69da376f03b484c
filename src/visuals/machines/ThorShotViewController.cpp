#include "battle/combat/AttackerBattleMapObject.h"
#include "battle/combat/BattleMapObject.h"
#include "battle/objects/MapObject.h"
#include "core/scene/ShaderPropertyIDHolder.h"
#include "core/scene/TransformHelper.h"
#include "engine/draw/Lines.h"
#include "engine/draw/particles/Particles.h"
#include "visuals/controllers/EffectPropHolders.h"
#include "visuals/controllers/EffectsControllerWithAnimator.h"
#include "visuals/controllers/Switch.h"
#include "visuals/controllers/Tint.h"
#include "visuals/controllers/UnitViewControllerBase.h"
#include "visuals/controllers/ViewSteps.h"
#include "visuals/effects/VfxInstantiateHelper.h"
#include "visuals/units/ISummonUnitDeploy.h"

namespace orvanta {

class OneSideShotEffect { // It moves one gun, its ray, and the burning mark at the ray's end.
public:
    static constexpr std::string_view RAY_TRANSFORM_NAME = "ray", TARGET_BLINK_TRANSFORM_NAME = "target_blink",
                                      TARGET_FIRE_TRANSFORM_NAME = "target_fire";

    OneSideShotEffect(const ThorShotPropHolder& settings, Transform& effect, Transform& gun, Transform& root,
                      bool isLeft)
        : _settings(settings)
        , _effect(&effect)
        , _gun(&gun)
        , _ray(effect.FindBelow(RAY_TRANSFORM_NAME)->GetComponent<LineRenderer>())
        , _mark(effect.FindBelow(TARGET_BLINK_TRANSFORM_NAME))
        , _isLeft(isLeft) {
        TransformHelper::LinkAndResetTransform(&root, _mark.Get());
        Show(/*fires=*/false, /*burns=*/false);
    }
    void ReleaseVfx() const {
        if (_effect) TransformHelper::LinkAndResetTransform(_effect.Get(), _mark.Get());
    }
    void Show(bool fires, bool burns) { // Each phase turns the gun on from where it stands now.
        _startGunRotation = _gun->LocalRotation();
        _ray->GetSceneObject().SetActive(fires);
        Switch(_mark, burns);
        for (Transform* part : {_mark.Get(), _mark->FindChild(TARGET_FIRE_TRANSFORM_NAME)})
            SetEmission(part ? part->GetComponent<ParticleSystem>() : nullptr, fires);
    }
    void Prepare(float share, float distance) const {
        TargetMove(0, distance);
        _gun->SetLocalRotation(Lerp(_startGunRotation, _gun->LocalRotation(), share));
    }
    void Fire(float share, float distance, const Vector2& scroll) const {
        const float length = TargetMove(share, distance), width = _settings.RayScaleWhileFireCurve.Evaluate(share);
        _ray->SetStartWidth(width * 0.3f);
        _ray->SetEndWidth(width * 0.5f);
        SetOnRenderer(
            _ray, ShaderPropertyIDHolder::MainTextureUV(),
            Vector4{length * _settings.OutlineShapeScale, length * _settings.InlineShapeScale, scroll.x, scroll.y});
    }
    void SwingBack(float share) const {
        _gun->SetLocalRotation(Lerp(_startGunRotation, FromEuler({0, 270, 0}), share));
    }

private:
    float TargetMove(float share, float distance) const { // The answer is the length of the ray.
        const float side = _isLeft ? -1 : 1, across = side * (2 * share - 1);
        const float depth = (across < 0 ? -side : side) * _settings.TargetPatternDimension.y *
                            _settings.TargetMoveCurveY.Evaluate(std::abs(across));
        _mark->SetLocalPosition({_settings.TargetPatternDimension.x * across, 0.5f, distance + depth});
        _gun->LookAt(_mark->Position());
        _ray->GetTransform().LookAt(_mark->Position());
        const float length = Length(_mark->Position() - _ray->GetTransform().Position());
        _ray->SetPoint(1, {0, 0, length});
        return length;
    }

    const ThorShotPropHolder& _settings;
    Handle<Transform> _effect, _gun;
    Handle<LineRenderer> _ray;
    Handle<Transform> _mark;
    bool _isLeft;
    Quaternion _startGunRotation;
};

// In each attack the guns take aim, their rays sweep across the target in opposite ways, and they swing back.
class ThorShotViewController : public UnitViewControllerBase {
public:
    static constexpr float StartFireDelay = 0.5f, AfterShotTimeLenght = 0.5f;

    Handle<ThorShotPropHolder> PropHolder;
    VfxSettings ThorShotVfxPropHolder;
    Handle<Transform> ShotTransformLeft, ShotTransformRight, GunTransformL, GunTransformR, RootTransform;

    void OnCreate() override { _gunsAtRest = {GunTransformL->LocalRotation(), GunTransformR->LocalRotation()}; }
    void OnDisable() override { StopAttackRepeatableEffectsImpl(); }
    void StartAttackRepeatableEffectsImpl() override {
        if (!_load.IsRunning()) LoadSides(_load.Restart({LifetimeToken()}));
        Shoot(_shot.Restart({LifetimeToken()})).Forget();
    }
    void StopAttackRepeatableEffectsImpl() override {
        _shot.Cancel();
        Show(/*fires=*/false, /*burns=*/false);
    }
    void OnTargetChangeImpl(AttackerBattleMapObject* attacker) override {
        if (attacker && Target() && Target()->GameObject())
            m_distanceToTarget = Length(Target()->GameObject()->GetTransform().Position() - RootTransform->Position());
    }
    void OnReleaseImpl() override {
        ClearSides();
        UnitViewControllerBase::OnReleaseImpl();
    }
    void OnDestroyImpl() override {
        ClearSides();
        UnitViewControllerBase::OnDestroyImpl();
    }

private:
    virtual float DefaultAtackTime() const { return 2.5f; }
    virtual void OnAttackState() {}

    float GetAtackSpeed() const {
        const auto* unit = As<AttackerBattleMapObject>(ParentObject());
        const float cycle = unit ? float(unit->AttackSpeed() + unit->AttackDelay()) / 1000 : 0;
        return cycle >= 1 ? cycle : DefaultAtackTime();
    }
    void LoadSides(CancellationToken token) {
        for (const bool isLeft : {true, false})
            HoldVfx(VfxOn(ThorShotVfxPropHolder->Desc, isLeft ? ShotTransformLeft : ShotTransformRight, *this), token,
                    _effects[isLeft], [this, isLeft](Handle<SceneObject> made) {
                        _sides.emplace_back(*PropHolder, made->GetTransform(), isLeft ? *GunTransformL : *GunTransformR,
                                            *RootTransform, isLeft);
                    });
    }
    void Show(bool fires, bool burns) {
        for (OneSideShotEffect& side : _sides) side.Show(fires, burns);
    }
    Task<> Shoot(CancellationToken token) {
        const Ref self(this);
        Show(/*fires=*/false, /*burns=*/false);
        co_await Ramp(StartFireDelay, token, [this](float share) {
            for (const OneSideShotEffect& side : _sides) side.Prepare(share, m_distanceToTarget);
        });
        OnAttackState();
        Show(/*fires=*/true, /*burns=*/true);
        co_await Ramp(GetAtackSpeed() - StartFireDelay - AfterShotTimeLenght, token, [this](float share) {
            m_rayUVOffset = {WrapAboveOne(m_rayUVOffset.x + Time::Delta() * PropHolder->OutlineShapeMoveSpeed),
                             WrapAboveOne(m_rayUVOffset.y + Time::Delta() * PropHolder->InlineShapeMoveSpeed)};
            for (const OneSideShotEffect& side : _sides) side.Fire(share, m_distanceToTarget, m_rayUVOffset);
        });
        Show(/*fires=*/false, /*burns=*/true);
        co_await Ramp(AfterShotTimeLenght, token, [this](float share) {
            for (const OneSideShotEffect& side : _sides) side.SwingBack(share);
        });
        Show(/*fires=*/false, /*burns=*/false);
    }
    void ClearSides() {
        _load.Cancel();
        _shot.Cancel();
        for (const OneSideShotEffect& side : std::exchange(_sides, {})) side.ReleaseVfx();
        for (Ref<VfxHolder>& effect : _effects) ClearVfx(effect);
        GunTransformL->SetLocalRotation(_gunsAtRest[0]);
        GunTransformR->SetLocalRotation(_gunsAtRest[1]);
    }

    std::list<OneSideShotEffect> _sides;
    std::array<Ref<VfxHolder>, 2> _effects;
    std::array<Quaternion, 2> _gunsAtRest;
    Vector2 m_rayUVOffset;
    float m_distanceToTarget = 3;
    RunSlot _load, _shot;

    BOOST_DESCRIBE_CLASS(ThorShotViewController, (UnitViewControllerBase),
                         (PropHolder, ThorShotVfxPropHolder, ShotTransformLeft, ShotTransformRight, GunTransformL,
                          GunTransformR, RootTransform),
                         (), ())
};

class SS9ViewController : public ThorShotViewController, public ISummonUnitDeploy { // Its antenna calls raptors.
public:
    static constexpr std::string_view SOUND_ATTACK = "unit_SS9_attack", SOUND_DEATH_1 = "unit_SS9_death_1",
                                      SOUND_DEATH_2 = "unit_SS9_death_2", SOUND_INFO = "unit_SS9_info",
                                      SOUND_CALL_RAPTOR = "unit_SS9_call_RaptorV2";
    static constexpr int32_t DEATH_ANIMATION_INDEX_1 = 6, DEATH_ANIMATION_INDEX_2 = 7;

    Handle<Transform> AntennaSignalTr;
    VfxSettings AntennaSignalVfxPropHolder;

    void OnGUISetupImpl(MapObject* logicMapObject) override {
        ThorShotViewController::OnGUISetupImpl(logicMapObject);
        PlaySoundMasterAudio(SOUND_INFO);
    }
    int32_t GetAnimationIndexByState(STANDART_ANIMATION_STATE_ENUM state) override {
        const int32_t index = ThorShotViewController::GetAnimationIndexByState(state);
        if (index == DEATH_ANIMATION_INDEX_1 || index == DEATH_ANIMATION_INDEX_2)
            PlaySoundMasterAudio(index == DEATH_ANIMATION_INDEX_1 ? SOUND_DEATH_1 : SOUND_DEATH_2);
        return index;
    }
    void PlayVfxEffectOnSummonUnitDeploy() override {
        MakeVfx(AntennaSignalVfxPropHolder, AntennaSignalTr, &GetSceneObject(), LifetimeToken());
        PlaySoundMasterAudio(SOUND_CALL_RAPTOR);
    }

private:
    float DefaultAtackTime() const override { return 2; }
    void OnAttackState() override { PlaySoundMasterAudio(SOUND_ATTACK); }

    BOOST_DESCRIBE_CLASS(SS9ViewController, (ThorShotViewController), (AntennaSignalTr, AntennaSignalVfxPropHolder), (),
                         ())
};

static const AllRegistered<ThorShotViewController, SS9ViewController> registered;

} // namespace orvanta
