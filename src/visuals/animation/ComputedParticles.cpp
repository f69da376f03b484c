/*
 * Places particles by code in three effects, and staggers clip starts in a fourth component. The
 * three share one pattern: enabling emits particles and sets up what the effect remembers of them,
 * and later steps rewrite the particles and hand them back with SetParticles. The turbine and the
 * ring pair particles with their own data by index, while the border effect knows its sparks by
 * seed. The ring and the clip starts don't use OnFrame but run under a RunSlot that OnDisable
 * cancels.
 */
#include "engine/draw/particles/Particles.h"
#include "engine/motion/AnimationCurve.h"
#include "visuals/animation/ParticleBuffer.h"
#include "visuals/controllers/EffectPropHolders.h"
#include "visuals/controllers/ViewSteps.h"

namespace orvanta {

// These components steer each particle of a system by themselves.

class ParticlesTurbineMovement : public Component { // Its particles circle an axis, like air in a turbine.
public:
    Handle<ParticleSystem> ps;
    int32_t numParticles = 50;
    float minRadius = 0, maxRadius = 1, speedK = 1, amplitudeY = 0, speedYK = 1, offsetXZ = 0;
    AnimationCurve curveSpeed, curveY, curveSpeedY;

    void OnEnable() override {
        m_turbineParticles.clear();
        for (int32_t i = 0; i < numParticles; ++i) {
            // The point is mirrored into the upper half, and its length from 0 to 1 picks the
            // distance: with radii 1 and 3, a length of 0.5 gives 2.
            const Vector3 drawn = Random::InsideUnitSphere();
            Vector3 place =
                Normalized(AtHeight(drawn, std::abs(drawn.y))) * Maths::Lerp(minRadius, maxRadius, Length(drawn));
            // Pushes the place straight out from the axis and leaves its height. The radius is
            // measured after this, so radius / maxRadius can pass 1.
            place += Normalized(AtHeight(place, 0)) * offsetXZ;
            EmitAt(ps, place);
            const float radius = Length(AtHeight(place, 0));
            // Added in the order of emission, since OnFrame matches this list to the particles by
            // index. The random phase keeps the particles from bobbing in step.
            m_turbineParticles.push_back({place.y, curveSpeed.Evaluate(radius / maxRadius) * speedK, radius,
                                          Random::Unit(), curveSpeedY.Evaluate(radius / maxRadius)});
        }
    }
    void OnFrame() override {
        const std::span<Particle> particles = _buffer.Read(*ps);
        for (size_t i = 0; i < std::min(particles.size(), m_turbineParticles.size()); ++i) {
            TurbineParticle& own = m_turbineParticles[i];
            const Vector3 before = particles[i].Position;
            // The angle is read back from the position and not stored. rotationSpeed is in
            // degrees, so 90 over half a second turns the particle by 45 degrees.
            const float angle = std::atan2(before.z, before.x) + own.rotationSpeed * Time::Delta() * Maths::ToRadians;
            own.tY = WrapAboveOne(own.tY + own.speedY * speedYK * Time::Delta());
            // Radius and base height come from the stored values, so rounding can't make the orbit
            // drift in or out.
            particles[i].Position = {own.distFromCenterXZ * std::cos(angle),
                                     own.initialY + curveY.Evaluate(own.tY) * amplitudeY,
                                     own.distFromCenterXZ * std::sin(angle)};
            // Gives the direction of travel at length 1, not the real speed.
            particles[i].Velocity = Normalized(particles[i].Position - before);
        }
        ps->SetParticles(particles);
    }

private:
    struct TurbineParticle {
        float initialY, rotationSpeed, distFromCenterXZ, tY, speedY;
    };

    std::vector<TurbineParticle> m_turbineParticles;
    ParticleBuffer _buffer;

    BOOST_DESCRIBE_CLASS(ParticlesTurbineMovement, (Component),
                         (ps, numParticles, minRadius, maxRadius, speedK, amplitudeY, speedYK, offsetXZ, curveSpeed,
                          curveY, curveSpeedY),
                         (), ())
};

class CCCanonExplosionVC : public Component { // Its sparks fly flat, and flash where they meet a square border.
public:
    Handle<ParticleSystem> MainPS, BorderFlashPS, BorderHitVerticalPS, BorderHitHorizontalPS;
    int32_t StartParticlesCount = 20;
    Vector2 SquareSize;
    float SpeedModifireAfterBorder = 0.5f, SetLifetimeAfterBorder = 0.5f;

    // SquareSize holds half extents around the origin, and the border itself counts as outside:
    // with 3 and 3 the square is 6 wide, and x = 3 has left it.
    bool IsPointInsideSquare(const Vector3& point) const {
        return std::abs(point.x) < SquareSize.x && std::abs(point.z) < SquareSize.y;
    }
    void OnEnable() override {
        // Clears leftover sparks and remembered seeds first, so the loop below flattens only the
        // new ones.
        OnDisable();
        MainPS->Emit(StartParticlesCount);
        const std::span<Particle> sparks = _buffer.Read(*MainPS);
        // Lays the upright x-y spread down flat: y becomes z, and the height becomes 0.
        for (Particle& spark : sparks)
            for (Vector3* flat : {&spark.Position, &spark.Velocity}) *flat = {flat->x, 0, flat->y};
        MainPS->SetParticles(sparks);
    }
    void OnDisable() override {
        for (const auto& system : {MainPS, BorderFlashPS, BorderHitVerticalPS, BorderHitHorizontalPS}) system->Clear();
        _atBorder.clear();
    }
    void OnFrame() override {
        const std::span<Particle> sparks = _buffer.Read(*MainPS);
        // insert reports true only for a new seed, so a spark that stays outside is slowed and
        // flashes once.
        for (Particle& spark : sparks)
            if (!IsPointInsideSquare(spark.Position) && _atBorder.insert(spark.RandomSeed).second) HitBorder(spark);
        MainPS->SetParticles(sparks);
    }

private:
    void HitBorder(Particle& spark) const {
        spark.Velocity *= SpeedModifireAfterBorder;
        spark.RemainingLifetime = SetLifetimeAfterBorder;
        const Vector3 at = spark.Position;
        // Picks the side by the larger coordinate: (3, 0, 1) gives 90, (-3, 0, 1) gives -90, and
        // (1, 0, -3) gives 180. On a tie z decides.
        const float angle = std::abs(at.x) > std::abs(at.z) ? (at.x > 0 ? 90 : -90) : at.z > 0 ? 0 : 180;
        EmitAt(BorderFlashPS, at);
        BorderHitVerticalPS->Emit({.Position = at, .Rotation3D = Vector3{0, angle, 0}}, 1);
        BorderHitHorizontalPS->Emit({.Position = at, .Rotation3D = Vector3{0, angle, 90}}, 1);
    }

    std::set<uint32_t> _atBorder; // Sparks are known by their seeds: their places in the list change as others die.
    ParticleBuffer _buffer;

    BOOST_DESCRIBE_CLASS(CCCanonExplosionVC, (Component),
                         (MainPS, BorderFlashPS, BorderHitVerticalPS, BorderHitHorizontalPS, StartParticlesCount,
                          SquareSize, SpeedModifireAfterBorder, SetLifetimeAfterBorder),
                         (), ())
};

class TorusSpawnParticleViewController : public Component { // Its particles wind around a ring that grows and drifts.
public:
    Handle<TorusSpawnParticlePropHolder> TorusSpawnParticlePropertiesHolder;
    Handle<ParticleSystem> BaseReferencePS;

    void OnEnable() override { MakeEffect(); }
    void OnDisable() override {
        _run.Cancel();
        if (BaseReferencePS) BaseReferencePS->Clear();
    }
    void MakeEffect() {
        if (!TorusSpawnParticlePropertiesHolder || !BaseReferencePS) return;
        const TorusSpawnParticlePropHolder& look = *TorusSpawnParticlePropertiesHolder;
        Particle pattern;
        BaseReferencePS->Emit(1);
        // One emitted particle serves as the pattern, so the copies start with the values the
        // system itself gives. SetParticles later puts the whole list in its place.
        BaseReferencePS->GetParticles({&pattern, 1});
        _spawnParticleList.assign(look.NumberOfParticles, pattern);
        _spawnHolderList.clear();
        for (Particle& particle : _spawnParticleList) _spawnHolderList.push_back(Spawn(look, particle));
        // The ramp lasts for the y of LifetimeRange, and the system is cleared at a share of 1.
        // look is captured by reference, so the holder must outlive the run.
        Ramp(look.LifetimeRange.y, _run.Restart({DestroyToken()}),
             Owned(this,
                   [this, &look](float share) {
                       for (size_t i = 0; i < _spawnHolderList.size(); ++i)
                           Move(look, _spawnHolderList[i], _spawnParticleList[i], share);
                       if (share < 1)
                           BaseReferencePS->SetParticles(_spawnParticleList);
                       else
                           BaseReferencePS->Clear();
                   }))
            .Forget();
    }

private:
    struct SpawnParticleHolder {
        Vector3 BasePoint, CrossPointLeft, CrossPointUp, CurrentOffsetPoint;
        float RotateSpeed = 0, CurrentAngleRotate = 0, Gravity = 0;
    };

    static SpawnParticleHolder Spawn(const TorusSpawnParticlePropHolder& look, Particle& particle) {
        particle.StartLifetime = RandomIn(look.LifetimeRange);
        particle.SetStartSize(RandomIn(look.SizeParticleRandomRange));
        particle.SetRotation(RandomIn(look.ParticleRotate2dRandomRange));
        const Vector2 onRing = Normalized(Random::InsideUnitCircle()) * RandomIn(look.RadiusRandomRange);
        // along is the ring's tangent at this point and across is perpendicular to it, so turning
        // across about along draws the circle of the tube.
        const Vector3 base{onRing.x, 0, onRing.y}, along = Normalized(Cross(base, {0, 1, 0}));
        const Vector3 across =
            Normalized(Cross(along, Random::InsideUnitSphere())) * RandomIn(look.ThicknessRandomRange);
        return {base, along, across, {}, RandomIn(look.RotateSpeedRandomRange), 0, RandomIn(look.GravityRandomRange)};
    }
    static void Move(const TorusSpawnParticlePropHolder& look, SpawnParticleHolder& own, Particle& particle,
                     float share) {
        own.CurrentAngleRotate += Time::Delta() * own.RotateSpeed * look.RotateSpeedAnimationCurve.Evaluate(share);
        const Vector3 offset = AngleAxis(own.CurrentAngleRotate, own.CrossPointLeft) * own.CrossPointUp *
                               look.ThicknessAnimationCurve.Evaluate(share);
        if (look.RotationParticleFromMovement) {
            // Points from the new offset back to the previous one; on the first step the previous
            // offset is still zero.
            const Vector3 heading = ToEuler(LookRotation(own.CurrentOffsetPoint - offset));
            particle.Rotation3D = {heading.x, heading.y, particle.Rotation()};
        }
        own.CurrentOffsetPoint = offset;
        particle.Position = own.BasePoint * look.RadiusAnimationCurve.Evaluate(share) + offset +
                            Vector3{0, own.Gravity * look.GravityAnimationCurve.Evaluate(share), 0};
        // Derived from the share, not counted down: with a range top of 2 and a start of 1.5, half
        // way leaves 0.5.
        particle.RemainingLifetime = particle.StartLifetime - share * look.LifetimeRange.y;
    }

    std::vector<Particle> _spawnParticleList;
    std::vector<SpawnParticleHolder> _spawnHolderList;
    RunSlot _run;

    BOOST_DESCRIBE_CLASS(TorusSpawnParticleViewController, (Component),
                         (TorusSpawnParticlePropertiesHolder, BaseReferencePS), (), ())
};

class AnimationDesynchronizationHelper : public Component { // It starts one clip on many models, one after another.
public:
    int32_t IndexAnimation = 0;
    float TimeDuringWhich = 0;
    std::vector<Switcher> AnimatorViewControllers;

    void OnEnable() override {
        const CancellationToken token = _spread.Restart({DestroyToken()});
        // Starts are spread up to the end of the span: 4 models over 2 seconds start at 0.5, 1,
        // 1.5 and 2. An empty list never reaches the division.
        for (size_t i = 0; i < AnimatorViewControllers.size(); ++i)
            After(TimeDuringWhich * float(i + 1) / float(AnimatorViewControllers.size()), token,
                  Owned(this, [this, i] { PlayState(AnimatorViewControllers[i], IndexAnimation); }));
    }
    void OnDisable() override { _spread.Cancel(); }

private:
    RunSlot _spread;

    BOOST_DESCRIBE_CLASS(AnimationDesynchronizationHelper, (Component),
                         (IndexAnimation, TimeDuringWhich, AnimatorViewControllers), (), ())
};

static const AllRegistered<ParticlesTurbineMovement, CCCanonExplosionVC, TorusSpawnParticleViewController,
                           AnimationDesynchronizationHelper>
    registered;

} // namespace orvanta
