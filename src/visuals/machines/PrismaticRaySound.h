/*
 * Declares a sound that belongs to one ray: it is not copied, and it stops when its owner lets it
 * go.
 */
#pragma once

#include "battle/units/OverheatLevel.h"
#include "engine/base/tasks/Cancellation.h"
#include "engine/scene/Transform.h"

namespace orvanta {

class ZoAudioSource;

class PrismaticRaySound { // The hum of a ray rises with its heat.
public:
    // Indexed by the overheat level, so the order must match the enum; a level past the third
    // makes at() throw.
    static constexpr std::array<float, 3> OVERHEAT_PITCH_MAP{1, 1.2f, 1.4f};
    static constexpr float CHANGE_PITCH_TIMELENGHT = 0.2f;

    PrismaticRaySound(std::string soundName, Transform& soundRootTr, CancellationToken parentLifetimeToken);
    PrismaticRaySound(const PrismaticRaySound&) = delete;
    ~PrismaticRaySound() { Stop(); }

    void Play(OverheatLevel level);
    void Stop();

private:
    std::string _soundName;
    Handle<Transform> _soundRootTr;
    CancellationToken _parentLifetimeToken;
    Handle<ZoAudioSource> _source;
    RunSlot _glide;
};

} // namespace orvanta
