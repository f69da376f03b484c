/*
 * Shows a bomb's objects and starts its attack or unhide animation. The entry methods only note
 * which animation is wanted, and OnFrame sets the trigger once the animator is initialised. One
 * field holds the wish, so a later request replaces one still waiting.
 */
#include "visuals/controllers/BombEffectsControllerBase.h"

#include "engine/motion/Animator.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "visuals/controllers/Switch.h"

namespace orvanta {

static const Registered<BombEffectsCommonControllerBase> registeredBombEffectsCommonControllerBase;
static const Registered<BombEffectsControllerBase> registeredBombEffectsControllerBase;

BombEffectsCommonControllerBase::~BombEffectsCommonControllerBase() = default;
BombEffectsControllerBase::~BombEffectsControllerBase() = default;

void BombEffectsControllerBase::OnEnterActivationStateImpl() {
    Switch(ActivationObjArray, true);
    if (BombAnimator) m_needPlayAnimationState = PLAY_ANIMATOR_ENUM::PLAY_ATTACK;
}

void BombEffectsControllerBase::StartUnhideImp() {
    if (BombAnimator) m_needPlayAnimationState = PLAY_ANIMATOR_ENUM::PLAY_UNHIDE;
}

void BombEffectsControllerBase::OnFrame() {
    if (m_needPlayAnimationState != PLAY_ANIMATOR_ENUM::NONE && BombAnimator && BombAnimator->IsInitialized()) {
        // The exchange puts back NONE, the enum's zero value, so each request fires once.
        const bool attack = std::exchange(m_needPlayAnimationState, {}) == PLAY_ANIMATOR_ENUM::PLAY_ATTACK;
        // Taking back the opposite trigger keeps an unused earlier request from starting its
        // animation after this one.
        BombAnimator->ResetTrigger(attack ? "DoUnhide" : "DoAttack");
        BombAnimator->SetTrigger(attack ? "DoAttack" : "DoUnhide");
    }
    UpdateImpl();
}

// Dropping the waiting request keeps it from playing when the view is enabled again. The subclass
// hook runs last, after the objects are switched off.
void BombEffectsControllerBase::OnDisable() {
    Switch(ActivationObjArray, false);
    m_needPlayAnimationState = PLAY_ANIMATOR_ENUM::NONE;
    OnDisableImpl();
}

} // namespace orvanta
