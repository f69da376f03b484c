/*
 * Declares a view that takes a deployment time with a list of strikes and has a cancellable task
 * for a single strike.
 */
#pragma once

#include "visuals/controllers/EffectsControllerBase.h"

namespace orvanta {

class ParticleSystem;
struct AtCoordPair;

// It shows each strike of a barrier at its time and cell.
class BarrierAirStrikePerkViewController : public EffectsControllerBase {
public:
    ~BarrierAirStrikePerkViewController() override;

    void PerkDeployed(int64_t time, const std::vector<AtCoordPair>& strikes);

private:
    Task<> Strike(Vector3 place, float seconds, CancellationToken token);

    // This is in milliseconds while Strike takes seconds, so one has to be converted before the
    // two are combined.
    int64_t _projectileStartOffsetInMS = 500;
    float _cameraJoltEffectTime = 1, _cameraJoltAmplitude = 1;
    Handle<ParticleSystem> _projectilePS, _groundExplosionPS;

    BOOST_DESCRIBE_CLASS(BarrierAirStrikePerkViewController, (EffectsControllerBase), (), (),
                         (_projectileStartOffsetInMS, _cameraJoltEffectTime, _cameraJoltAmplitude, _projectilePS,
                          _groundExplosionPS))
};

} // namespace orvanta
