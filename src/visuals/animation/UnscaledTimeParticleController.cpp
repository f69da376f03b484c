/*
 * Puts particle systems and other time users below the object on unscaled time, and remembers just
 * those it switched. OnStart fills the two lists and Restore works through them, without emptying
 * them, so it can run repeatedly.
 */
#include "visuals/animation/UnscaledTimeParticleController.h"

#include "engine/draw/particles/Particles.h"
#include "engine/scene/Fields.h"
#include "visuals/animation/IUnscaleTimeSourceUser.h"

namespace orvanta {

static const Registered<UnscaledTimeParticleController> registered;

UnscaledTimeParticleController::~UnscaledTimeParticleController() = default;

void UnscaledTimeParticleController::OnStart() {
    for (ParticleSystem* particles : GetSceneObject().GetComponentsBelow<ParticleSystem>(Search::WithInactive)) {
        // Systems that used unscaled time already are not listed, so Restore leaves their setting
        // alone.
        if (std::exchange(particles->Main().UsesUnscaledTime, true)) continue;
        _particlesToRestore.emplace_back(particles);
    }
    for (auto* user : GetSceneObject().GetComponentsBelow<IUnscaleTimeSourceUser>(Search::WithInactive)) {
        if (user->UseUnscaleTimeSource()) continue;
        user->SetUseUnscaleTimeSource(true);
        _unscaleTimeSourceUserToRestore.emplace_back(user);
    }
}

void UnscaledTimeParticleController::Restore(bool withRestart) {
    for (const Handle<ParticleSystem>& particles : _particlesToRestore) {
        if (!particles) continue;
        particles->Main().UsesUnscaledTime = false;
        // Stops and clears in both cases; only a restart plays the system again from time 0.
        particles->Stop(true, true);
        if (!withRestart) continue;
        particles->SetTime(0);
        particles->Play();
    }
    for (const Handle<IUnscaleTimeSourceUser>& user : _unscaleTimeSourceUserToRestore)
        if (user) user->SetUseUnscaleTimeSource(false);
}

} // namespace orvanta
