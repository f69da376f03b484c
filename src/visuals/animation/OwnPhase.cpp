#include "engine/motion/Animator.h"

namespace orvanta {

// Beside an animator: it starts anywhere in this state, so that a row of equal buildings does not move in step.
class OwnPhase final : public Component {
public:
    std::string State = "Idle";

    void OnEnable() override {
        Animator* animator = GetComponent<Animator>();
        if (animator && animator->HasState(State)) animator->Play(State, Random::Range(0.0f, 1.0f));
    }
};

BOOST_DESCRIBE_STRUCT(OwnPhase, (Component), (State))
static const Registered<OwnPhase> registered;

} // namespace orvanta
