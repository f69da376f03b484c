#pragma once

#include "engine/base/Event.h"
#include "engine/base/Maths.h"

namespace orvanta {

class SquadWarAsteroid : public RefCounted { // the war base of one member of either squad
public:
    Event<bool> OnSelectedChangedAction;

    void SetPosition(const Vector3& position);
};

} // namespace orvanta
