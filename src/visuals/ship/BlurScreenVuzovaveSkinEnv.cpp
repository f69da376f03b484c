/*
 * Dresses a ship with a pooled engine effect: trails, particles, lens flares and a collider that
 * suits the ship's level. Both GetFromPool functions fetch the effect and pass it to
 * SetupEngineEffect, which attaches it to the ship, sets up its parts, assigns camera and layer,
 * and gathers the particle systems last. SetupParts keeps the description it was given, and
 * OnLateFrame reads it to decide whether to advance the particles by unscaled time. ReturnToPool
 * ends the use and needs the name under which the effect was requested.
 */
#include "visuals/ship/BlurScreenVuzovaveSkinEnv.h"

#include "core/log/zoLog.h"
#include "core/scene/TransformHelper.h"
#include "engine/draw/particles/Particles.h"
#include "engine/motion/Animation.h"
#include "engine/motion/Cutscene.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "render/pools/ObjectPrefabType.h"
#include "render/pools/ObjectsPool.h"
#include "visuals/animation/Billboards.h"
#include "visuals/ship/LensFlareController.h"

namespace orvanta {

static const Registered<BlurScreenVuzovaveSkinEnv> registered;

BlurScreenVuzovaveSkinEnv::~BlurScreenVuzovaveSkinEnv() = default;

BlurScreenVuzovaveSkinEnv* BlurScreenVuzovaveSkinEnv::GetFromPoolAndSetupEngineEffect(Transform* camera,
                                                                                      const std::string& effectName,
                                                                                      int32_t layer, Transform& ship,
                                                                                      const PartsDesc& desc) {
    const SceneObject* effect =
        ObjectsPool::instance().request_obj_instance(effectName, "1", {}, {}, ObjectPrefabType::Effect);
    // A missing effect and an effect without this component are treated alike: a warning, and null
    // for the caller.
    auto* surroundings = effect ? effect->GetComponent<BlurScreenVuzovaveSkinEnv>() : nullptr;
    if (surroundings)
        surroundings->SetupEngineEffect(camera, layer, ship, desc);
    else
        zoLog::Warn(&ship, "BlurScreenVuzovaveEnv not exist");
    return surroundings;
}

// The same as above for a load that takes time. Arguments are taken by value or as handles,
// because the caller's own objects may be gone when the coroutine resumes.
Task<Handle<BlurScreenVuzovaveSkinEnv>>
BlurScreenVuzovaveSkinEnv::GetFromPoolAndSetupEngineEffectAsync(Handle<Transform> camera, std::string effectName,
                                                                int32_t layer, Handle<Transform> ship, PartsDesc desc,
                                                                CancellationToken token) {
    ObjectsPool& pool = ObjectsPool::instance();
    const Handle<SceneObject> effect =
        co_await pool.request_obj_instance_async(effectName, "1", {}, {}, ObjectPrefabType::Effect, token);
    // The ship may have been destroyed or the request cancelled during the wait. The effect then
    // has no user, so it goes back with forceDelete set and the caller gets null.
    if (token.IsCancelled() || !ship) {
        if (effect) pool.disable_obj(effect.Get(), effectName, "1", ObjectPrefabType::Effect, /*forceDelete=*/true);
        co_return nullptr;
    }
    auto* surroundings = effect ? effect->GetComponent<BlurScreenVuzovaveSkinEnv>() : nullptr;
    if (surroundings)
        surroundings->SetupEngineEffect(camera.Get(), layer, *ship, desc);
    else
        zoLog::Warn(ship.Get(), "BlurScreenVuzovaveEnv with name " + effectName + " not exist");
    co_return surroundings;
}

void BlurScreenVuzovaveSkinEnv::SetupEngineEffect(Transform* camera, int32_t layer, Transform& ship,
                                                  const PartsDesc& desc) {
    // The parent is set first; the world position and rotation that follow then put the effect
    // exactly on the ship, wherever it was before.
    GetTransform().SetParent(&ship, /*keepWorld=*/true);
    GetTransform().SetPositionAndRotation(ship.Position(), ship.Rotation());
    SetupParts(desc);
    SetCameraTransformForTrailsAndLayer(camera, layer);
    StartParticle();
}

void BlurScreenVuzovaveSkinEnv::SetupParts(const PartsDesc& desc) {
    m_cashedPartsDesc = desc;
    // A level above the last setup uses the last one: with three setups, index 5 becomes 2.
    // Without setups the result is -1, which skips the loop below and leaves every collider off.
    const int32_t level = std::min(desc.shipLvlIndex, int32_t(LevelsSetup.size()) - 1);
    // The lists may differ in length, so only engines that have a matching transform are moved.
    for (size_t i = 0; level >= 0 && i < std::min(Engines.size(), LevelsSetup[level].m_EngineTransforms.size()); ++i)
        Engines[i]->GetTransform().SetLocalPosition(LevelsSetup[level].m_EngineTransforms[i]->LocalPosition());
    Switch(EnvObjects, desc.envEnable);
    SetActiveToEngineMoveParts(true, desc);
    SetActiveEngineC(desc.enableEngineC);
    // All setups are visited, not just the chosen one, so that the collider of an earlier level is
    // switched off.
    for (int32_t i = 0; i < std::ssize(LevelsSetup); ++i) Switch(LevelsSetup[i].m_Collider, i == level);
    SetActiveLens(desc.enableLens);
}

// The name and the version "1" must match those of the request, as the pool is given both each
// time.
void BlurScreenVuzovaveSkinEnv::ReturnToPool(std::string_view effectName, bool destroy) {
    ObjectsPool::instance().disable_obj(&GetSceneObject(), effectName, "1", ObjectPrefabType::Effect, destroy);
}

void BlurScreenVuzovaveSkinEnv::StartParticle() {
    // The component may be set up more than once, and the old handles must not stay in the list.
    m_particleSystems.clear();
    // The search starts from RootTransform when it is set, otherwise from this object, and takes
    // in inactive systems too, since parts may be switched on later.
    for (ParticleSystem* system : (RootTransform ? *RootTransform : GetTransform())
                                      .GetSceneObject()
                                      .GetComponentsBelow<ParticleSystem>(Search::WithInactive))
        m_particleSystems.emplace_back(system)->Pause();
}

void BlurScreenVuzovaveSkinEnv::OnLateFrame() {
    if (!m_cashedPartsDesc.simulateParticleByUnscaledTime) return;
    // The systems were paused in StartParticle and are moved on by hand here, by real time, so a
    // slowed or stopped game clock does not hold them. Children are excluded because the list
    // already has every system below the root; including them would advance nested ones twice.
    for (const Handle<ParticleSystem>& system : m_particleSystems)
        if (system) system->Simulate(Time::UnscaledDelta(), /*withChildren=*/false, /*restart=*/false);
}

// False turns off all three kinds of trail whatever the description says; true leaves the choice
// to it.
void BlurScreenVuzovaveSkinEnv::SetActiveToEngineMoveParts(bool active, const PartsDesc& desc) {
    SetActiveToEngineLongTrails(active && desc.longTrail);
    SetActiveToEngineShortTrails(active && desc.shortTrail);
    SetActiveToEngineTrailParticles(active && desc.particleTrail);
}

void BlurScreenVuzovaveSkinEnv::SetActiveLens(bool active) {
    for (const Handle<LensFlareController>& flare : LensFlare) {
        if (!flare) continue;
        flare->SetEnabled(active);
        flare->SetActiveRootInstantly(active);
    }
    // The ship collision root follows the lens, even when there are no flares.
    Switch(ShipCollisionRootObj, active);
}

void BlurScreenVuzovaveSkinEnv::StopLensBlinkAnimation() {
    // Only the blinking is disabled; the flare itself stays as it is, and flares without an
    // animation are passed over.
    for (const Handle<LensFlareController>& flare : LensFlare)
        if (Animation* blink = flare ? flare->GetComponent<Animation>() : nullptr) blink->SetEnabled(false);
}

void BlurScreenVuzovaveSkinEnv::SetCameraTransformForTrails(const Transform* camera) {
    // The camera goes to the lens flares alone; nothing else is changed here.
    for (const Handle<LensFlareController>& flare : LensFlare)
        if (flare) flare->OverrideCameraTransform(camera);
}

void BlurScreenVuzovaveSkinEnv::SetCameraTransformForTrailsAndLayer(const Transform* camera, int32_t layer) {
    SetCameraTransformForTrails(camera);
    // The layer is given to the whole effect with its children, so objects attached later need
    // another call.
    ObjectLayer::SetLayerForObject(GetSceneObject(), layer, /*includeChilds=*/true);
    for (const Handle<LensFlareController>& flare : LensFlare)
        if (flare) flare->OverrideCollisionLayerMask(1 << layer);
}

void BlurScreenVuzovaveSkinEnv::SetCameraActorObjForTrailsLookAt(const SceneObject& group) {
    // Without a track group the flares keep the camera they have.
    if (const ActorTrackGroup* track = group.GetComponent<ActorTrackGroup>())
        SetCameraTransformForTrails(track->Actor().Get());
}

void BlurScreenVuzovaveSkinEnv::SetupPartsForIntroStart() {
    // Fields that are not named take the defaults of PartsDesc, the ship level included. The
    // stored description is replaced as a whole, so OnLateFrame follows the new one too.
    SetupParts({.shortTrail = true, .particleTrail = true, .enableEngineC = true, .enableLens = true});
}

void BlurScreenVuzovaveSkinEnv::SetupPartsForIntroEnd() {
    // Compared with the start, the short trail and the particle trail are no longer asked for; the
    // C engine and the lens stay on.
    SetupParts({.enableEngineC = true, .enableLens = true});
    // The flares are handed over to the viewer here, replacing a camera actor set earlier.
    SetCameraTransformForTrails(ViewerOf(/*inForms=*/false));
}

} // namespace orvanta
