/*
 * Shows the occupant of an asteroid on the campaign map and plays the change from one occupant to
 * the next. A request becomes a description in SetAnimationState, which drops what was shown and
 * starts one cancellable task: an idle description just shows the new occupant, while a capture
 * tears down the old one and then brings in the new. While the component is disabled the
 * description is only stored, and OnEnable plays it. The models come from pooled parts, and one
 * shared method hangs them on the asteroid. The drop pod has its own component, which drives two
 * animators.
 */
#include "visuals/campaign/AsteroidViewController.h"

#include "config/ConfigQueryHelpers.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/scene/Fields.h"
#include "render/quality/LODScript.h"
#include "ui/forms/FormUtility.h"
#include "visuals/controllers/ModelParts.h"
#include "visuals/controllers/ObjectPropertiesCommon.h"
#include "visuals/controllers/ViewTools.h"

namespace orvanta {

using enum AsteroidObjectType_ENUM;

static const AllRegistered<AsteroidViewController, GlobalMapDropPodAnimationSwitch> registered;

// ---- The pod

GlobalMapDropPodAnimationSwitch::~GlobalMapDropPodAnimationSwitch() = default;

// A pod that is enabled again has no request waiting, so only its skeleton pose is set and the
// root animator is left alone.
void GlobalMapDropPodAnimationSwitch::OnEnable() {
    Switch(Jolt, false);
    PlayAnimation();
}

void GlobalMapDropPodAnimationSwitch::SetAnimation(AnimationState_ENUM in_state) {
    m_currentState = in_state;
    // The flag has to be up before PlayAnimation, which reads the state only when it finds the
    // flag set.
    m_needStartNewAnimation = true;
    PlayAnimation();
}

// The state picks a pair of clips: IDLE plays root 0 with skeleton 1, LANDING root 1 with skeleton
// 2, DESTROYING root 2 with skeleton 0. The enum values go to PlayState as they are, so
// renumbering them changes what plays.
void GlobalMapDropPodAnimationSwitch::PlayAnimation() {
    auto skeleton = SkeletAnimationState_ENUM::IDLE_DOOR_OPEND;
    // The exchange uses up the request, so enabling the pod later does not repeat a landing or an
    // explosion.
    if (std::exchange(m_needStartNewAnimation, false)) {
        PlayState(RootAnimatorVC, static_cast<int32_t>(m_currentState));
        if (m_currentState == AnimationState_ENUM::DESTROYING) skeleton = SkeletAnimationState_ENUM::IDLE;
        if (m_currentState == AnimationState_ENUM::LANDING) {
            skeleton = SkeletAnimationState_ENUM::LANDING;
            static const int32_t destroysItself = Animator::Id(DESTROING_SWITCH_BOOL_NAME);
            if (RootAnimatorVC && RootAnimatorVC->ChangeStateAnimator)
                RootAnimatorVC->ChangeStateAnimator->SetBool(destroysItself, true);
        }
    }
    PlayState(SkeletAnimatorVC, static_cast<int32_t>(skeleton));
}

// ---- The asteroid

AsteroidViewController::~AsteroidViewController() = default;

void AsteroidViewController::OnEnable() {
    // This has to be cleared first, or SetAnimationState would just store the description again.
    // The exchange below takes the stored copy out before ReleaseAnimation, called on the way,
    // resets it.
    _disabled = false;
    if (auto pending = std::exchange(_animationStateParamsToSetOnEnabled, {})) SetAnimationState(std::move(*pending));
}

void AsteroidViewController::OnDisable() {
    _disabled = true;
    // The whole description is kept, not the point it has reached, so the next OnEnable starts it
    // from the beginning. No object is released here; SetAnimationState does that before it plays
    // anything.
    _animationStateParamsToSetOnEnabled = _animationDesc;
    _animationStateCts.Cancel();
}

void AsteroidViewController::OnRemoved() {
    // The delayed battle effect has a slot of its own, which ReleaseAnimation does not touch.
    _playBattleEffectCts.Cancel();
    ReleaseAnimation();
}

void AsteroidViewController::CheckBuildingItem(bool forceDelete, AsteroidObjectType_ENUM type,
                                               std::string_view buildingCode) {
    // The type and the code are ignored here. Even a description stored while disabled is
    // forgotten.
    if (forceDelete) return ReleaseAnimation();
    SetAnimationState(0, AsteroidAnimationState_ENUM::IDLE, EMPTY, type, "", buildingCode);
}

void AsteroidViewController::SetAnimationState(float startDelay, AsteroidAnimationState_ENUM state,
                                               AsteroidObjectType_ENUM fromType, AsteroidObjectType_ENUM toType,
                                               std::string_view fromCode, std::string_view toCode) {
    // The codes are copied into strings because the description outlives this call, while the
    // views may not.
    SetAnimationState({startDelay, state, fromType, toType, std::string(fromCode), std::string(toCode)});
}

void AsteroidViewController::SetAnimationState(AsteroidAnimationDesc desc) {
    // A later request replaces an earlier one, so only the last is played on enabling.
    if (_disabled) {
        _animationStateParamsToSetOnEnabled = std::move(desc);
        return;
    }
    // This blanks _animationDesc, so it has to come before the new description is stored.
    ReleaseAnimation();
    _animationDesc = std::move(desc);
    // Set before the task starts, because the task itself clears the flag at its end.
    _animationIsPlaying = true;
    StartAnimationStateTask(_animationStateCts.Restart({IsLive() ? LifetimeToken() : DestroyToken()})).Forget();
}

void AsteroidViewController::ReleaseAnimation() {
    _animationDesc = {}; // Else what has gone would come back when the map is opened again.
    _animationStateParamsToSetOnEnabled.reset();
    _animationIsPlaying = false;
    _animationStateCts.Cancel();
    ReleaseAllObjects();
}

void AsteroidViewController::ReleaseAllObjects() {
    _dropPod.Release();
    _destroyEffect.Release();
    _damageEffect.Release();
    // Pairs with AfterInstantiate in GetBuilding, and has to run while the part still holds the
    // building.
    if (const SceneObject* building = _playerBuilding.Get())
        EffectsControllerBaseHelper::OnRelease(building->GetComponent<EffectsControllerBase>());
    // During a deployment the building hangs on the lift's platform, so it is given back before
    // the lift.
    _playerBuilding.Release();
    _asteroidBuildingLift.Release();
}

// A capture from PLAYER_BUILDING to DROP_POD with a delay of 2 shows the building for 2 seconds,
// its explosion for 3 and the landing for 5, about 10 in all plus loading.
Task<> AsteroidViewController::StartAnimationStateTask(CancellationToken token) {
    if (_animationDesc.animationState != AsteroidAnimationState_ENUM::CAPTURE) {
        // Not awaited, so the playing flag can fall while the object is still loading.
        SetIdleToObject(/*isFromObject=*/false).Forget();
    } else {
        if (_animationDesc.startAnimationDelay > 0) {
            SetIdleToObject(/*isFromObject=*/true).Forget();
            co_await WaitSeconds(_animationDesc.startAnimationDelay, token);
            // Takes the old occupant away, since TearDown loads what it needs by itself.
            ReleaseAllObjects();
        }
        co_await TearDown(token);
        co_await BringIn(token);
    }
    _animationIsPlaying = false;
}

// EMPTY and LOCKED match no branch and take no time. A UNIT has nothing to show here, just its
// waiting time.
Task<> AsteroidViewController::TearDown(CancellationToken token) {
    if (_animationDesc.fromObjectState == PLAYER_BUILDING) {
        co_await GetEffectOfBuilding(_destroyEffect, _animationDesc.fromObjectCode);
        // The load takes no token, so a run cancelled in the meantime has to be stopped here,
        // before it plays a sound.
        token.ThrowIfCancelled();
        // Without an effect there is neither the sound nor the wait of 3 seconds, and BringIn
        // follows directly.
        if (!_destroyEffect.Get()) co_return;
        MasterAudioHelper::Play3DSound("gm_explosion", GetTransform());
        co_await WaitSeconds(BUILDING_DESTROY_TIME, token);
        _destroyEffect.Release();
    } else if (_animationDesc.fromObjectState == DROP_POD) {
        // The load is not awaited, so the 4.5 seconds count from the request, loading included.
        SetAnimationToDropPod(PodState::DESTROYING).Forget();
        co_await WaitSeconds(DROP_POD_DESTROY_TIME, token);
        _dropPod.Release();
    } else if (_animationDesc.fromObjectState == UNIT) {
        co_await WaitSeconds(UNIT_DESTROY_TIME, token);
    }
}

// The first node of that exact name is taken, even an inactive one. On null, BringIn leaves the
// building where GetBuilding has put it.
static Transform* PlatformOf(const SceneObject* lift) {
    if (!lift) return nullptr;
    for (Transform* node : lift->GetComponentsBelow<Transform>(Search::WithInactive))
        if (node->Name() == "lift_transform") return node;
    return nullptr;
}

Task<> AsteroidViewController::BringIn(CancellationToken token) {
    if (_animationDesc.toObjectState == PLAYER_BUILDING) {
        // The lift comes first because it supplies the platform on which the building is to stand.
        co_await _asteroidBuildingLift.Load(ASTEROID_BUILDING_LIFT_TEMPLATE_NAME);
        token.ThrowIfCancelled();
        LinkTransformOnPositionWithScale(_asteroidBuildingLift.Get());
        co_await GetBuilding(_animationDesc.toObjectCode);
        token.ThrowIfCancelled();
        if (Transform* platform = PlatformOf(_asteroidBuildingLift.Get()); platform && _playerBuilding.Get()) {
            // The lift already stands at BuildingPlace. Under its platform the building's own
            // offset would count a second time, so the local transform is reset.
            _playerBuilding.Get()->GetTransform().SetParent(platform, /*keepWorld=*/false);
            _playerBuilding.Get()->GetTransform().ResetLocal();
        }
        co_await WaitSeconds(BUILDING_DEPLOY_TIME, token);
        // The building goes back onto the asteroid before the lift is released, or it would leave
        // with its parent.
        LinkTransformOnPositionWithScale(_playerBuilding.Get());
        _asteroidBuildingLift.Release();
    } else if (_animationDesc.toObjectState == DROP_POD) {
        SetAnimationToDropPod(PodState::LANDING).Forget();
        co_await WaitSeconds(DROP_POD_DEPLOY_TIME, token);
    } else if (_animationDesc.toObjectState == UNIT) {
        co_await WaitSeconds(UNIT_DEPLOY_TIME, token);
    }
}

// This is no coroutine: it picks a task and hands it on. The code is copied into GetBuilding's
// argument, so a later change of _animationDesc does not reach a running load. EMPTY, UNIT and
// LOCKED give a finished task.
Task<> AsteroidViewController::SetIdleToObject(bool isFromObject) {
    const AsteroidAnimationDesc& desc = _animationDesc;
    const AsteroidObjectType_ENUM type = isFromObject ? desc.fromObjectState : desc.toObjectState;
    if (type == PLAYER_BUILDING) return GetBuilding(isFromObject ? desc.fromObjectCode : desc.toObjectCode);
    return type == DROP_POD ? SetAnimationToDropPod(PodState::IDLE) : Task<>::Done();
}

Task<> AsteroidViewController::SetAnimationToDropPod(PodState state) {
    // A pod already held is reused, so a new state plays on it without another load. A load can
    // succeed and still leave nothing held, so the pod is tested again below.
    if (!_dropPod.Get() && !co_await _dropPod.Load(DropPodTemplate)) co_return;
    SceneObject* pod = _dropPod.Get();
    LinkTransformOnPositionWithScale(pod);
    if (auto* motion = pod ? pod->GetComponent<GlobalMapDropPodAnimationSwitch>() : nullptr)
        motion->SetAnimation(state);
}

Task<> AsteroidViewController::GetBuilding(std::string code) {
    if (!co_await _playerBuilding.Load(code) || !_playerBuilding.Get()) co_return;
    SceneObject& building = *_playerBuilding.Get();
    if (const auto* parts = building.GetComponent<ObjectPropertiesCommon>(); parts && parts->ObjectTransform) {
        Switch(parts->ObjectTransform, true);
        parts->ObjectTransform->SetLocalPosition({}); // A building site at home may have sunk it into the ground.
    }
    if (auto* site = building.GetComponent<BuildsiteHideTransform>()) site->UnHide();
    if (auto* detail = building.GetComponent<LODScript>()) detail->SwitchToBestLookLOD();
    FormUtility::PlayDefaultAnimation(building, /*usePureAnimation=*/false);
    LinkTransformOnPositionWithScale(&building);
    // Comes last, when the building already has its parent, layer and scale.
    EffectsControllerBaseHelper::AfterInstantiate(building.GetComponent<EffectsControllerBase>(), nullptr,
                                                  /*isForUI=*/false);
}

// A building without an effect of its own takes that of its class.
Task<> AsteroidViewController::GetEffectOfBuilding(PooledPart& effect, std::string code) {
    // The old effect goes first, so an empty code leaves none showing.
    effect.Release();
    if (code.empty() || !co_await effect.Load(code)) co_return;
    if (!effect.Get()) {
        const Dictionary* item = StaticDependenciesHolder::ConfigQueryHelpers->GetConfigItemByCode(code);
        // The class number as text is the code of the shared effect: class_id 7 asks for "7", and
        // an item without one asks for "0".
        if (!co_await effect.Load(std::to_string(DictionaryUtils::GetIntOrDefault(item, "class_id", 0)))) co_return;
    }
    LinkTransformOnPositionWithScale(effect.Get());
}

Task<> AsteroidViewController::SetDamageEffect(std::string in_buildingCode, float in_damageLevel) {
    // ReleaseAllObjects drops this effect too, so it has to be requested after a change of
    // occupant, not before. An effect without DamageProperties is shown as it is, whatever the
    // level.
    co_await GetEffectOfBuilding(_damageEffect, std::move(in_buildingCode));
    if (auto* damage = _damageEffect.Get() ? _damageEffect.Get()->GetComponent<DamageProperties>() : nullptr)
        damage->TurnOnEffectsByValue(in_damageLevel);
}

void AsteroidViewController::PlayBattleEffect(float delay) {
    ShowBattleEffect(delay, _playBattleEffectCts.Restart({LifetimeToken()})).Forget();
}

Task<> AsteroidViewController::ShowBattleEffect(float delay, CancellationToken token) {
    co_await WaitSeconds(delay, token);
    // The layer is read after the delay and copied into the callback, which then needs nothing
    // from this object.
    const auto onOurLayer = [layer = GetSceneObject().Layer()](Handle<SceneObject> effect) {
        if (effect) effect->SetLayerOfAll(layer);
    };
    // The offset is added along the world axes, so the asteroid's own rotation and scale do not
    // affect it.
    PooledEffect{.Code = "gm_dropPodMiniExplosion",
                 .Position = GetTransform().Position() + BuildingPlace,
                 .Seconds = 5,
                 .OnShown = onOurLayer}
        .Show();
}

void AsteroidViewController::LinkTransformOnPositionWithScale(SceneObject* object) {
    // Callers pass on whatever a load has left, so null is simply ignored.
    if (!object) return;
    object->SetLayerOfAll(GetSceneObject().Layer());
    Transform& node = object->GetTransform();
    node.SetParent(&GetTransform(), /*keepWorld=*/false);
    // All three local values are written after the parent is set, replacing whatever a pooled
    // object brought along.
    node.SetLocalPosition(BuildingPlace);
    node.SetLocalEuler(BuildingRotation);
    node.SetLocalScale(Uniform(BuildingScale));
}

void AsteroidViewController::OnAsteroidSelectedChanged(bool selected) {
    PlayState(OnSelectAnimationVC, selected ? SELECTED_ANIMARION_INDEX : DESELECTED_ANIMARION_INDEX);
    const std::string& sound = selected ? OnSelectSound : OnDeselectSound;
    // An empty name means silence.
    if (!sound.empty()) MasterAudioHelper::Play2DSound(sound);
}

void AsteroidViewController::SwitchWireframeObject(bool active, Material* material) {
    if (!WireframeObject) return;
    WireframeObject->SetActive(active);
    // When switching off, the material is not used, so null will do.
    if (auto* renderer = active ? WireframeObject->GetComponent<Renderer>() : nullptr)
        renderer->SetSharedMaterial(material);
}

} // namespace orvanta
