/*
 * Holds the handles to the engines, trails, flares and effects around a ship and switches each
 * group on or off. A PartsDesc says which parts a view wants; the static getters take it with the
 * effect's name and the ship, and ReturnToPool gives the component back under the effect's name.
 * VuzovaveViewController drives this: it loads an environment, keeps the handle, switches parts
 * through it and returns it before taking another.
 */
#pragma once

#include "engine/base/Describe.h"
#include "visuals/controllers/Switch.h"

namespace orvanta {

class LensFlareController;
class ParticleSystem;

// What surrounds the player's ship in its skin and at its level: engines, trails, flares and what it flies through.
class BlurScreenVuzovaveSkinEnv : public Component {
public:
    // Each flag starts off, so a caller names just the parts it wants.
    // VuzovaveViewController::SetupShipBuilder sets the level index, enableEngineC and enableLens,
    // and so gets no trails.
    struct PartsDesc {
        int32_t shipLvlIndex = 0;
        bool envEnable = false, longTrail = false, shortTrail = false, particleTrail = false;
        bool enableEngineC = false, enableLens = false, simulateParticleByUnscaledTime = false;
    };
    struct LevelSetup {
        std::vector<Handle<Transform>> m_EngineTransforms;
        Handle<SceneObject> m_Collider;

        BOOST_DESCRIBE_CLASS(LevelSetup, (), (m_EngineTransforms, m_Collider), (), ())
    };

    ~BlurScreenVuzovaveSkinEnv() override;
    void OnStart() override { StartParticle(); }
    void OnLateFrame() override;

    Handle<Transform> RootTransform, BuilderEffectTransform; // the first holds its particles; none: its own
    // The switches below use other words for some of these: short trails are JetsObj, trail
    // particles are BlinksLiteObj and engine C is Engines.
    std::vector<Handle<SceneObject>> EnvObjects, Engines, LongTrailsObj, BlinksLiteObj, JetsObj;
    std::vector<Handle<LensFlareController>> LensFlare;
    Handle<SceneObject> ShipCollisionRootObj;
    std::vector<LevelSetup> LevelsSetup;

    static BlurScreenVuzovaveSkinEnv* GetFromPoolAndSetupEngineEffect(Transform* camera, const std::string& effectName,
                                                                      int32_t layer, Transform& ship,
                                                                      const PartsDesc& desc);
    // Takes handles and values where the call above takes a pointer and references, because the
    // arguments must outlast the caller's own frame while the load is pending. The result can be
    // empty, so check it before use.
    static Task<Handle<BlurScreenVuzovaveSkinEnv>>
    GetFromPoolAndSetupEngineEffectAsync(Handle<Transform> camera, std::string effectName, int32_t layer,
                                         Handle<Transform> ship, PartsDesc desc, CancellationToken token);
    void SetupEngineEffect(Transform* camera, int32_t layer, Transform& ship, const PartsDesc& desc);
    void SetupParts(const PartsDesc& desc);
    void ReturnToPool(std::string_view effectName, bool destroy);
    void StartParticle();

    // Reuses the description in m_cashedPartsDesc, for callers that know only whether the ship
    // moves.
    void SetActiveToEngineMoveParts(bool active) { SetActiveToEngineMoveParts(active, m_cashedPartsDesc); }
    void SetActiveToEngineMoveParts(bool active, const PartsDesc& desc);
    void SetActiveEngineC(bool active) { Switch(Engines, active); }
    void SetActiveToEngineLongTrails(bool active) { Switch(LongTrailsObj, active); }
    void SetActiveToEngineShortTrails(bool active) { Switch(JetsObj, active); }
    void SetActiveToEngineTrailParticles(bool active) { Switch(BlinksLiteObj, active); }
    void SetBuilderEffectActive(bool active) { Switch(BuilderEffectTransform, active); }
    void SetActiveLens(bool active);
    void StopLensBlinkAnimation();
    void SetCameraTransformForTrails(const Transform* camera);
    void SetCameraTransformForTrailsAndLayer(const Transform* camera, int32_t layer);

    // For the intro's cutscene
    void SetCameraActorObjForTrailsLookAt(const SceneObject& group);
    // Needs no argument, and stands in the Boost.Describe list with the intro methods, so it can
    // be found there by name. Renaming it changes that name too.
    void TurnLensOn() { SetActiveLens(true); }
    void TurnLensOff() { SetActiveLens(false); }
    void SetupPartsForIntroStart();
    void SetupPartsForIntroEnd();

private:
    std::vector<Handle<ParticleSystem>> m_particleSystems;
    PartsDesc m_cashedPartsDesc;

    BOOST_DESCRIBE_CLASS(BlurScreenVuzovaveSkinEnv, (Component),
                         (RootTransform, BuilderEffectTransform, EnvObjects, Engines, LongTrailsObj, BlinksLiteObj,
                          JetsObj, LensFlare, ShipCollisionRootObj, LevelsSetup, TurnLensOn, TurnLensOff,
                          SetupPartsForIntroStart, SetupPartsForIntroEnd),
                         (), ())
};

} // namespace orvanta
