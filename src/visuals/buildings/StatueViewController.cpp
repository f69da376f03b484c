/*
 * Turns a statue while it works and shows an effect under EffectRoot while its boost is on.
 * OnFrame eases a speed factor towards 0 or 1 and adds the resulting turn to an angle, so starts
 * and stops are gradual. The boost effect loads asynchronously: _boostLoad holds the request and
 * _boostVfxHolder the result, and release clears both before the base class is released.
 */
#include "visuals/buildings/StatueViewController.h"

#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "visuals/buildings/TechLabViewPropHolder.h"
#include "visuals/effects/VfxInstantiatePropertiesHolder.h"

namespace orvanta {

static const Registered<StatueViewController> registered;

StatueViewController::~StatueViewController() = default;

void StatueViewController::AfterInstantiateImpl(RefCounted* parentLogicObject) {
    EffectsControllerBase::AfterInstantiateImpl(parentLogicObject);
    // ClearBoostVfx leaves this flag alone, so without the reset a reused statue could take its
    // first SetBoostState(true) for no change.
    _isBoost = false;
}

void StatueViewController::OnReleaseImpl() {
    ClearBoostVfx();
    EffectsControllerBase::OnReleaseImpl();
}

void StatueViewController::OnFrame() {
    if (!TechLabViewPropHolder || !RotateRoot) return;
    const float dt = Time::Delta();
    m_currentSpeedMulByWorking = Maths::MoveTowards(m_currentSpeedMulByWorking, m_isWorkingNow ? 1 : 0,
                                                    dt * TechLabViewPropHolder->WorkingRotationChangeSpeed);
    if (m_currentSpeedMulByWorking == 0) return;
    // Wrapping at 360 keeps the angle small, so long running costs it no float precision: 359 plus
    // a step of 3 gives 2.
    m_currentRotateAngle = Maths::Repeat(
        m_currentRotateAngle + dt * TechLabViewPropHolder->RotateSpeedMultiplier * m_currentSpeedMulByWorking, 360);
    RotateRoot->SetLocalRotation(AngleAxis(m_currentRotateAngle, {0, 1, 0}));
}

void StatueViewController::SetBoostState(bool boost) {
    if (std::exchange(_isBoost, boost) != boost) {
        if (boost)
            MakeBoostVfx();
        else
            ClearBoostVfx();
    }
}

void StatueViewController::MakeBoostVfx() {
    if (!EffectRoot || !BoostVfxPropHolder || _boostVfxHolder) return;
    VfxInstantiateProperties desc = BoostVfxPropHolder->Desc;
    desc.ParentTransform = EffectRoot;
    desc.CreateVFXHolderAsync(_boostLoad.Restart({LifetimeToken(), DestroyToken()}),
                              Owned(this, [this](Ref<VfxHolder> holder) { _boostVfxHolder = holder; }))
        .Forget();
}

void StatueViewController::ClearBoostVfx() {
    // The pending load is cancelled before the holder is emptied, so it is not left to fill the
    // holder again.
    _boostLoad.Cancel();
    VfxInstantiateHelper::ClearLinkedVfxWithNullCheck(std::exchange(_boostVfxHolder, nullptr));
}

} // namespace orvanta
