/*
 * Declares the view of an asteroid's occupant and the component that animates its drop pod.
 * Callers describe a change of occupant by types, codes and a delay, and the view keeps that
 * description so that it can play it again after being disabled. Models and effects sit in pooled
 * parts, which the private tasks load, place and release in turn. The pod component turns one
 * state into clips for two animators.
 */
#pragma once

#include "visuals/camera/ISelectableSceneObject.h"
#include "visuals/campaign/AsteroidPathSlots.h"
#include "visuals/campaign/PooledPart.h"
#include "visuals/controllers/EffectsControllerBase.h"

namespace orvanta {

class AnimatorViewController_OV_Wex;
class Material;

// EMPTY and LOCKED show nothing in the view, and UNIT only takes up time during a capture.
enum class AsteroidObjectType_ENUM : int32_t { EMPTY = 0, PLAYER_BUILDING = 1, DROP_POD = 2, UNIT = 3, LOCKED = 4 };
enum class AsteroidAnimationState_ENUM : int32_t { IDLE = 0, CAPTURE = 1 };

struct AsteroidAnimationDesc {
    float startAnimationDelay = 0; // seconds for which the old occupant still shows
    // The zero defaults mean IDLE and EMPTY, so a default description shows nothing.
    AsteroidAnimationState_ENUM animationState{};
    AsteroidObjectType_ENUM fromObjectState{}, toObjectState{};
    // Read only for PLAYER_BUILDING; the pod takes its code from DropPodTemplate.
    std::string fromObjectCode, toObjectCode;
};

class GlobalMapDropPodAnimationSwitch : public Component { // It lands, rests or blows up the pirates' pod.
public:
    enum class AnimationState_ENUM : int32_t { IDLE = 0, LANDING = 1, DESTROYING = 2 };
    // Numbers for the skeleton's animator, not interchangeable with those above: LANDING is 2 here
    // and 1 there.
    enum class SkeletAnimationState_ENUM : int32_t { IDLE = 0, IDLE_DOOR_OPEND = 1, LANDING = 2 };
    static constexpr std::string_view DESTROING_SWITCH_BOOL_NAME = "SelfDestroyAfterLanding";
    ~GlobalMapDropPodAnimationSwitch() override;
    void OnEnable() override;

    Handle<AnimatorViewController_OV_Wex> RootAnimatorVC, SkeletAnimatorVC;
    Handle<SceneObject> Jolt;
    void SetAnimation(AnimationState_ENUM in_state);
    void PlayAnimation();
    void MakeDropVfx_fromAnimation() {} // Landing clips may name it.

private:
    bool m_needStartNewAnimation = false;
    // Read only once SetAnimation has set it, so the initial value is not played.
    AnimationState_ENUM m_currentState = AnimationState_ENUM::LANDING;
    BOOST_DESCRIBE_CLASS(GlobalMapDropPodAnimationSwitch, (Component),
                         (RootAnimatorVC, SkeletAnimatorVC, Jolt, MakeDropVfx_fromAnimation), (), ())
};

// It shows what occupies an asteroid, and how one occupant gives way to the next.
class AsteroidViewController : public EffectsControllerBase, public ISelectableSceneObject {
public:
    // Seconds waited in TearDown and BringIn. They do not follow the clips, so a clip of another
    // length needs its number changed as well.
    static constexpr float DROP_POD_DESTROY_TIME = 4.5f, UNIT_DESTROY_TIME = 3, BUILDING_DESTROY_TIME = 3,
                           DROP_POD_DEPLOY_TIME = 5, UNIT_DEPLOY_TIME = 5, BUILDING_DEPLOY_TIME = 5;
    // A char array can initialise the std::string DropPodTemplate with an equals sign; a
    // string_view could not.
    static constexpr char DROP_POD_TEMPLATE_NAME[] = "gm_dropPod",
                          ASTEROID_BUILDING_LIFT_TEMPLATE_NAME[] = "gm_asteroidBuildingLift";
    static constexpr int32_t DESELECTED_ANIMARION_INDEX = 0, SELECTED_ANIMARION_INDEX = 1;
    ~AsteroidViewController() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnRemoved() override;
    bool OnHit() override { return true; }

    // The places are offsets from its middle.
    Vector3 HarvesterPlace, BuildingPlace, BuildingRotation;
    float HarvesterGMPathUpOffset = 0; // height of the paths that lead to it
    float BuildingScale = 1;
    Handle<SceneObject> WireframeObject;
    // When false, CustomAsteroidMapObject leaves out its own select effect and general sound, so
    // only the animation and sounds set here are used.
    bool UseSelectAsteroid = true;
    // The pod that stands here while an enemy holds the asteroid
    std::string DropPodTemplate = DROP_POD_TEMPLATE_NAME;
    bool BelongsToEnemy = false; // in a squad war
    std::string OnSelectSound, OnDeselectSound;
    Handle<AnimatorViewController_OV_Wex> OnSelectAnimationVC;
    // Field and type share a name, so inside this class the type needs its namespace in front.
    Ref<orvanta::AsteroidPathSlots> AsteroidPathSlots;
    Ref<orvanta::SortedAsteroidPathSlots> SortedAsteroidPathSlots;

    void CheckBuildingItem(bool forceDelete, AsteroidObjectType_ENUM type, std::string_view buildingCode);
    void SetAnimationState(AsteroidAnimationDesc desc);
    void SetAnimationState(float startDelay, AsteroidAnimationState_ENUM state, AsteroidObjectType_ENUM fromType,
                           AsteroidObjectType_ENUM toType, std::string_view fromCode, std::string_view toCode);
    // Rises when a description starts to play and falls when its task reaches the end. One that is
    // stored while disabled does not raise it.
    bool AnimationIsPlaying() const { return _animationIsPlaying; }
    void ReleaseAnimation();
    // Keeps the description, so the next enabling can show the occupant again; ReleaseAnimation
    // forgets it.
    void ReleaseAllObjects();
    Task<> SetDamageEffect(std::string in_buildingCode, float in_damageLevel);
    void ReleaseDamageEffect() { _damageEffect.Release(); }
    void PlayBattleEffect(float delay);
    void OnAsteroidSelectedChanged(bool selected);
    void SwitchWireframeObject(bool active, Material* material);

private:
    using PodState = GlobalMapDropPodAnimationSwitch::AnimationState_ENUM;
    Task<> StartAnimationStateTask(CancellationToken token);
    Task<> TearDown(CancellationToken token);
    Task<> BringIn(CancellationToken token);
    Task<> SetIdleToObject(bool isFromObject);
    Task<> SetAnimationToDropPod(PodState state);
    Task<> GetBuilding(std::string code);
    Task<> GetEffectOfBuilding(PooledPart& effect, std::string code);
    Task<> ShowBattleEffect(float delay, CancellationToken token);
    void LinkTransformOnPositionWithScale(SceneObject* object);

    AsteroidAnimationDesc _animationDesc;
    // Filled by OnDisable and by requests made while disabled; OnEnable takes it out.
    std::optional<AsteroidAnimationDesc> _animationStateParamsToSetOnEnabled;
    // The prefab type belongs to the lookup: the test registers the pod's template under Effect to
    // match.
    PooledPart _dropPod{ObjectPrefabType::Effect}, _asteroidBuildingLift{ObjectPrefabType::Effect};
    PooledPart _playerBuilding{ObjectPrefabType::MapObject};
    PooledPart _destroyEffect{ObjectPrefabType::DestroyEffect}, _damageEffect{ObjectPrefabType::DamageEffect};
    bool _disabled = false, _animationIsPlaying = false;
    // Two slots, so a new occupant does not cancel a battle effect that is still waiting.
    RunSlot _animationStateCts, _playBattleEffectCts;
    // Only the members listed here are visible to reflection. BelongsToEnemy and the path slots
    // are not among them and have to be set in code.
    BOOST_DESCRIBE_CLASS(AsteroidViewController, (EffectsControllerBase),
                         (HarvesterPlace, HarvesterGMPathUpOffset, BuildingScale, BuildingPlace, BuildingRotation,
                          WireframeObject, UseSelectAsteroid, DropPodTemplate, OnSelectSound, OnDeselectSound,
                          OnSelectAnimationVC),
                         (), ())
};

} // namespace orvanta
