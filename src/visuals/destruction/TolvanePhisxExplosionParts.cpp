/*
 * Turns the pieces of a model into free physics bodies and puts them back afterwards.
 * OnInstantiate mends what is still broken, holds the bodies still and may start sampling the
 * pieces' motion; OnStartSimulation releases them and turns the last sample into velocity;
 * OnStopSimulation undoes the release. Each BreakPart keeps its own state and its saved pose,
 * while the component's state decides whether pushes are applied. The three inertia arrays run in
 * parallel, and the index array leads from them back to BreakPartArray.
 */
#include "visuals/destruction/TolvanePhisxExplosionParts.h"

#include "engine/world/Rigidbody.h"
#include "visuals/controllers/ViewTools.h"

namespace orvanta {

using Debris = TolvanePhisxExplosionParts;

static const AllRegistered<TolvanePhisxHandTuneForceDesc, Debris> registered;

TolvanePhisxHandTuneForceDesc::~TolvanePhisxHandTuneForceDesc() = default;
TolvanePhisxExplosionParts::~TolvanePhisxExplosionParts() = default;

// ---- One piece

void TolvanePhisxExplosionParts::BreakPart::TryInit() {
    // A part without a transform returns before the flag is set, so it is tried again on the next
    // call. With one, the lookup happens once.
    if (!transform || std::exchange(m_isInit, true)) return;
    _rBody = transform->GetComponent<Rigidbody>();
    // Decided once, while the piece is still in the model: only one with a body, a parent and no
    // fixed joint gets detached.
    m_needBreakLink = _rBody && transform->Parent() && !transform->GetComponent<FixedJoint>();
}

bool TolvanePhisxExplosionParts::BreakPart::RBodyExist() {
    TryInit();
    return bool(_rBody);
}

Rigidbody* TolvanePhisxExplosionParts::BreakPart::RBody() {
    TryInit();
    return _rBody.Get();
}

bool TolvanePhisxExplosionParts::BreakPart::HasLeft() const {
    // A detached piece has no parent while it simulates. One that was given a new parent meanwhile
    // no longer counts as having left.
    return m_simulationState == SIMULATION_STATE_ENUM::ENABLE && m_needBreakLink && transform && !transform->Parent();
}

void TolvanePhisxExplosionParts::BreakPart::OnSimulationChange(SIMULATION_STATE_ENUM state) {
    TryInit();
    // Asking for the state it is already in does nothing, so the saved pose can't be overwritten
    // with that of a flying piece.
    if (!transform || std::exchange(m_simulationState, state) == state) return;
    if (state == SIMULATION_STATE_ENUM::ENABLE) {
        // The local pose has to be saved before the detaching, which rewrites the local values to
        // keep the world pose.
        m_positionBeforePhisXStart = transform->LocalPosition();
        m_rotationBeforePhisXStart = transform->LocalRotation();
        m_scaleBeforePhisXStart = transform->LocalScale();
        if (!m_needBreakLink) return;
        m_parentTransform = transform->Parent();
        transform->SetParent(nullptr, /*keepWorld=*/true);
    } else {
        // The parent comes first, as the saved pose is relative to it. The exchange also empties
        // the stored handle.
        if (m_needBreakLink) transform->SetParent(std::exchange(m_parentTransform, {}).Get(), /*keepWorld=*/true);
        transform->SetLocalPosition(m_positionBeforePhisXStart);
        transform->SetLocalRotation(m_rotationBeforePhisXStart);
        transform->SetLocalScale(m_scaleBeforePhisXStart);
    }
}

std::vector<Transform*> TolvanePhisxExplosionParts::PartTransforms() const {
    std::vector<Transform*> transforms;
    // Parts without a transform still get an entry, so that an index here fits BreakPartArray.
    for (const BreakPart& part : BreakPartArray) transforms.push_back(part.transform.Get());
    return transforms;
}

void TolvanePhisxExplosionParts::SetRBodySimulationEnable(BreakPart& part, bool enable) {
    Rigidbody* body = part.RBody();
    if (!body) return;
    body->SetKinematic(!enable);
    body->SetCollides(enable);
}

Vector3 TolvanePhisxExplosionParts::GetRandomForceVector(const Vector3& base, const Vector3& range) {
    // A base of 5 with a range of 2 on one axis gives between 3 and 7 there; each axis is drawn
    // separately.
    if (IsZero(range)) return base;
    return base + Vector3{Random::Range(-range.x, range.x), Random::Range(-range.y, range.y),
                          Random::Range(-range.z, range.z)};
}

// ---- Breaking and mending

void TolvanePhisxExplosionParts::OnInstantiate() {
    OnStopSimulation(); // Its last user may have let the pool take it in pieces.
    for (BreakPart& part : BreakPartArray) SetRBodySimulationEnable(part, false);
    if (UseInertia) StartInertiaCalc();
}

void TolvanePhisxExplosionParts::OnRemoved() {
    // Detached pieces no longer hang below the model, so they would outlive it if they were not
    // destroyed here.
    for (const BreakPart& part : BreakPartArray)
        if (part.HasLeft()) DestroyObject(&part.transform->GetSceneObject());
}

void TolvanePhisxExplosionParts::StartSimulate(ApplayHandTuneForcesEnum applayHandForces) {
    OnStartSimulation();
    if (applayHandForces == ApplayHandTuneForcesEnum::YES) ApplayHandTuneForces();
}

Task<> TolvanePhisxExplosionParts::BreakApart(Handle<TolvanePhisxHandTuneForceDesc> forces, Handle<Transform> root,
                                              CancellationToken token) {
    // The component may be destroyed during the wait, so a handle is kept to check before members
    // are touched again.
    const Handle<Debris> self = this;
    OnInstantiate();
    co_await Frame::Next(token);
    if (!self) co_return;
    StartSimulate(ApplayHandTuneForcesEnum::YES);
    AddCustomHandTuneForces(forces.Get(), root.Get());
}

void TolvanePhisxExplosionParts::OnStartSimulation() {
    using enum SIMULATION_STATE_ENUM;
    // A second start while simulating returns here, so the animator's remembered state stays the
    // one from before the break.
    if (std::exchange(m_simulationState, ENABLE) == ENABLE) return;
    if (TurnOffAnimator) {
        m_turnOffAnimatorStateBeforeSimulation = TurnOffAnimator->Enabled();
        TurnOffAnimator->SetEnabled(false);
    }
    for (BreakPart& part : BreakPartArray) {
        part.OnSimulationChange(ENABLE);
        SetRBodySimulationEnable(part, true);
    }
    // Runs after the bodies are released above. A piece that moved 0.2 in a frame of 0.02 seconds
    // gets a speed of 10, times InertiaMul. A delta time of 0 means there is no sample, and also
    // keeps the division valid.
    for (size_t i = 0; m_inertiaDeltaTime > 0 && i < m_inertiaInfoArray.size(); ++i)
        if (Rigidbody* body = BreakPartArray[m_inertiaBreakPartIndexArray[i]].RBody())
            body->SetVelocity(m_inertiaInfoArray[i].posDelta / m_inertiaDeltaTime * InertiaMul);
    // Ends the sampling only after the loop above has used it, since this clears the arrays.
    StopInertiaCalc();
}

void TolvanePhisxExplosionParts::OnStopSimulation() {
    using enum SIMULATION_STATE_ENUM;
    if (std::exchange(m_simulationState, DISABLE) == DISABLE) return;
    // The body is made kinematic before its piece is put back, so that physics does not move the
    // restored pose. This reverses the order of the start.
    for (BreakPart& part : BreakPartArray) {
        SetRBodySimulationEnable(part, false);
        part.OnSimulationChange(DISABLE);
    }
    if (TurnOffAnimator) TurnOffAnimator->SetEnabled(m_turnOffAnimatorStateBeforeSimulation);
}

void TolvanePhisxExplosionParts::SyncPartsPositions(std::span<const Handle<Transform>> sources) {
    // Sources are matched to parts by index, so with a different count nothing is moved at all.
    if (sources.size() != BreakPartArray.size())
        return zoLog::Warn(this, "TolvanePhisxExplosionParts: transforms count difference");
    for (size_t i = 0; i < sources.size(); ++i)
        if (sources[i] && BreakPartArray[i].transform)
            BreakPartArray[i].transform->SetPositionAndRotation(sources[i]->Position(), sources[i]->Rotation());
}

void TolvanePhisxExplosionParts::StartInertiaCalc() {
    // Clears the earlier run first; otherwise a second start would append the same pieces again.
    StopInertiaCalc();
    for (size_t i = 0; i < BreakPartArray.size(); ++i) {
        const BreakPart& part = BreakPartArray[i];
        if (part.IgnoreInertia || !part.transform) continue;
        // Skipped parts leave gaps, so the index is stored: if part 1 of three ignores inertia,
        // this holds 0 and 2.
        m_inertiaBreakPartIndexArray.push_back(i);
        m_inertiaTransformArray.push_back(part.transform);
        m_inertiaInfoArray.push_back({part.transform->Position()});
    }
    TrackInertia(_inertia.Restart({DestroyToken()})).Forget();
}

void TolvanePhisxExplosionParts::StopInertiaCalc() {
    _inertia.Cancel();
    m_inertiaBreakPartIndexArray.clear();
    m_inertiaTransformArray.clear();
    m_inertiaInfoArray.clear();
    m_inertiaDeltaTime = 0;
}

Task<> TolvanePhisxExplosionParts::TrackInertia(CancellationToken token) {
    // Samples once before the first wait and then once a frame, until the wait reports that it was
    // cancelled.
    do {
        m_inertiaDeltaTime = Time::Delta();
        for (size_t i = 0; i < m_inertiaInfoArray.size(); ++i) {
            if (!m_inertiaTransformArray[i]) continue;
            const Vector3 position = m_inertiaTransformArray[i]->Position();
            // The old position is read before the entry is replaced: going from 1 to 1.5 stores
            // 1.5 with a delta of 0.5.
            m_inertiaInfoArray[i] = {position, position - m_inertiaInfoArray[i].posOnLastUpdatedFrame};
        }
    } while (!co_await Frame::Next(token).Quietly());
}

// ---- Forces

void TolvanePhisxExplosionParts::ApplayHandTuneForces() {
    for (BreakPart& part : BreakPartArray) {
        Rigidbody* body = IsCanApplayForceState() ? part.RBody() : nullptr;
        if (!body) continue;
        body->AddVelocity(GetRandomForceVector(part.explosionForce, part.explosionForceOptional), Space::Own);
        body->AddSpin(GetRandomForceVector(part.explosionAngleForce, part.explosionAngleForceOptional), Space::Own);
    }
}

void TolvanePhisxExplosionParts::AddCustomHandTuneForces(TolvanePhisxHandTuneForceDesc* desc,
                                                         Transform* rootTransform) {
    using enum TolvanePhisxHandTuneForceDesc::ForceRelativeType;
    if (!IsCanApplayForceState() || !desc) return;
    for (const auto& force : desc->ForcesList) {
        // Only the first piece with that name gets the push; others that share the name are passed
        // over.
        const auto part = std::ranges::find_if(BreakPartArray, [&](const BreakPart& one) {
            return one.transform && one.transform->Name() == force.transformName;
        });
        if (part == BreakPartArray.end()) {
            zoLog::Warn(this, "Сила не может быть применена для дескриптора: " + desc->Name() + " трансформ: " +
                                  force.transformName + ". Трансформ по имени не обнаружен. Проверьте сетап!");
            // A missing name costs only its own entry; the rest of the list is still applied.
            continue;
        }
        Rigidbody* body = part->RBody();
        if (!body) continue;
        // RELATIVE_TO_PARENT turns the push by the piece's own transform. RELATIVE_TO_ROOT without
        // a root falls back to world axes, like WORLD.
        const auto inWorld = [&](auto type, const Vector3& push) {
            if (type == RELATIVE_TO_PARENT) return part->transform->ToWorldDirection(push);
            return type == RELATIVE_TO_ROOT && rootTransform ? rootTransform->ToWorldVector(push) : push;
        };
        // The random addition is drawn before the turning, so its range lies in the same axes as
        // the push itself.
        body->AddVelocity(
            inWorld(force.linearForceType, GetRandomForceVector(force.linearForce, force.linearForceOptional)));
        body->AddSpin(inWorld(force.angleForceType, GetRandomForceVector(force.angleForce, force.angleForceOptional)));
    }
}

void TolvanePhisxExplosionParts::AddWorldVelocity(const Vector3& velocity) {
    for (BreakPart& part : BreakPartArray)
        if (IsCanApplayForceState() && part.RBody()) part.RBody()->AddVelocity(velocity);
}

void TolvanePhisxExplosionParts::AddExplosion(float strength, const Vector3& position, float radius) {
    for (BreakPart& part : BreakPartArray)
        if (IsCanApplayForceState() && part.RBody()) part.RBody()->AddBlast(strength, position, radius);
}

void TolvanePhisxExplosionParts::AddTangentInertiaForce(Debris* debris, std::span<const int32_t> partIndices,
                                                        float radius, float degreesPerSecond,
                                                        const Vector3& direction) {
    if (!debris || !debris->IsCanApplayForceState()) return;
    // A negative index becomes a huge size_t and fails the bounds check like one past the end. The
    // speed is that of a point on a circle: a radius of 2 at 90 degrees per second gives about
    // 3.14, along the direction in the piece's own axes.
    for (const int32_t index : partIndices)
        if (Rigidbody* body =
                size_t(index) < debris->BreakPartArray.size() ? debris->BreakPartArray[size_t(index)].RBody() : nullptr)
            body->AddVelocity(direction * (radius * degreesPerSecond * Maths::ToRadians), Space::Own);
}

} // namespace orvanta
