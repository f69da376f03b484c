#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class IUnscaleTimeSourceUser;
class ParticleSystem;

// Lets the effects below it go on while the game stands still. Once disabled it leaves them on the game's time.
class UnscaledTimeParticleController : public Component {
public:
    ~UnscaledTimeParticleController() override;
    void OnStart() override;
    void OnDisable() override { Restore(true); }

    void ResetParticles() { Restore(true); }
    void StopParticles() { Restore(false); }
    void Restore(bool withRestart);

private:
    std::vector<Handle<ParticleSystem>> _particlesToRestore;
    std::vector<Handle<IUnscaleTimeSourceUser>> _unscaleTimeSourceUserToRestore;
    BOOST_DESCRIBE_CLASS(UnscaledTimeParticleController, (Component), (ResetParticles, StopParticles), (), ())
};

} // namespace orvanta
