#pragma once

#include "engine/base/Event.h"
#include "engine/base/Maths.h"

namespace orvanta {

class SquadWarMember;

class SquadWarAsteroid : public RefCounted { // the war base of one member of either squad
public:
    Event<bool> OnSelectedChangedAction;

    void SetPosition(const Vector3& position);
    bool IsEnemy() const;
    Ref<SquadWarMember> AsteroidMemberData() const; // It may give none.
    const std::vector<std::string>& AvailableActions() const;
    void RefreshAvailableActionsAndBubble();
};

} // namespace orvanta
