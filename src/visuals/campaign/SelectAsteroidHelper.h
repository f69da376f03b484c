#pragma once

#include "engine/base/Maths.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

class SelectAsteroidHelper : public RefCounted { // the ring around what is selected on the asteroid map
public:
    enum class SelectSourceType : int32_t { Asteroid = 0, AsteroidWithBase = 1, ZergBlackHole = 2 };

    Task<> TurnOnSelectEffect(SelectSourceType in_sourceType, bool isEnemy, Vector3 position, std::string layer);
    void TurnOffSelectEffect(); // It fades out.
    void CleanupSelectEffect();
};

} // namespace orvanta
