#pragma once

#include "battle/combat/AttackerBattleMapObject.h"

namespace orvanta {

// The attacker does not see this cannon until a unit comes close, or half of the base has fallen.
class SentryCannon : public AttackerBattleMapObject {
public:
    ~SentryCannon() override;
    bool Triggered() const override;
    using AttackerBattleMapObject::SetTriggered;
    void SetTriggered(int64_t time); // the cannon comes out
    bool CheckDistanceToPosition(Vector2 pos) const override;
    void CheckDistanceAndSetTargetForTurret(MapObject& unit, int64_t time) override;
    void SearchForTarget() override;

    void Reveal() override;
    void Hide() override;
    void EnableCurrentStateEffects() override;

private:
    std::optional<bool> _enabled; // the model is drawn; none: not decided yet
};

} // namespace orvanta
