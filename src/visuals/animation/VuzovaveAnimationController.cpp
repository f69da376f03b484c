/*
 * Acts out perks on two independent tracks, one for the gun and one for the drone slot, each
 * running one action at a time and queueing the rest. AddPerkAnimation picks the track from the
 * perk's class id, then starts the action or queues it. OnFrame advances both tracks and after
 * them the movements they have spawned, which can outlast the action that made them. A movement
 * runs until its Update returns false, and Release has to come before it is dropped, because that
 * is what returns its model to the pool. ResetAllStates cuts both tracks and the flying movements
 * short.
 */
#include "visuals/animation/VuzovaveAnimationController.h"

#include "battle/ai/AIAction.h"
#include "battle/ai/GameObjectState.h"
#include "battle/paths/MovementAlgorithms.h"
#include "battle/perks/Perk.h"
#include "battle/perks/PerkPlans.h"
#include "engine/motion/Animation.h"
#include "engine/motion/AnimationClip.h"
#include "render/pools/ObjectsPool.h"
#include "visuals/controllers/ViewTools.h"
#include "visuals/effects/BasicEffectSetter.h"
#include "visuals/ship/VuzovaveAnimationControllerHelper.h"

namespace orvanta {

using Ship = VuzovaveAnimationController;
using enum Ship::VUZOVAVE_ANNIMATUIN_TYPE_ENUM;

static const Registered<Ship> registered;

void VuzovaveAnimationControllerHelper::ClearAllAnimationsOnBattleEnd() {} // The battle's view resets its ship itself.

// ---- What flies

class VuzovaveAnimationController::PerkMovement { // A shell, rocket or drone. Its end gives its model back.
public:
    explicit PerkMovement(const PerkAnimationDesc& action) : m_code(GetPerkBulletCode(action)) {}
    virtual ~PerkMovement() = default;

    virtual bool Update() = 0; // false: it is over

    // Exchanging the handle for an empty one makes a second call do nothing, so a model is not
    // handed back twice.
    virtual void Release() {
        if (!_object) return;
        // The model will be reused, so its animation is stopped and its clip sampled at time 0;
        // otherwise the next user would get it in the pose where this flight ended.
        if (Animation* animation = _object->GetComponent<Animation>()) {
            animation->Stop();
            if (animation->Clip()) animation->Clip()->Sample(*_object, 0);
        }
        ObjectsPool::instance().disable_bullet(std::exchange(_object, {}).Get(), m_code, /*forceDelete=*/false);
    }

protected:
    void Create(const Vector3& position) {
        _object = ObjectsPool::instance().request_bullet_instance(m_code, "1", position, {});
    }

    // Worked out once, so that the pool gets the same code on return as on request.
    int32_t m_code;
    Handle<SceneObject> _object;
    float m_currentTime = 0; // since it was planned, and then since its end
    // Marks the second phase, in which m_currentTime counts from zero again: a shot has landed, or
    // a drone's perk has been destroyed.
    bool m_destroyReshed = false;
};

// Waits for Prepare seconds, flies until the battle clock passes At, then stays hidden for Linger
// seconds before it ends.
class VuzovaveAnimationController::ShotMovement : public PerkMovement {
public:
    struct Plan {
        float Prepare = 0, Linger = 0; // seconds before it starts, and after it has landed
        // Landing time on the clock of GameObjectState::Now(), unlike the frame-time seconds
        // above.
        int64_t At = 0;
        Vector3 Target;
        Handle<Transform> Muzzle, Start;
        // Only a view, so the text must outlive the movement; string constants do.
        std::string_view Sound;
    };

    ShotMovement(const PerkAnimationDesc& action, const Plan& plan) : PerkMovement(action), _plan(plan) {}

    bool Update() override {
        m_currentTime += Time::Delta();
        if (m_destroyReshed) return m_currentTime <= _plan.Linger;
        if (m_currentTime < _plan.Prepare) return true;
        // Checked on each frame of the flight, so losing either transform ends the shot without a
        // landing phase.
        if (!_plan.Muzzle || !_plan.Start) return false;
        // The algorithm object doubles as the mark that the launch has happened, so the model is
        // created and the sound played once, on the first frame after the wait.
        if (!_parabolicAlgoritm) Launch();
        if (_object) {
            // The next pose is computed from the current one together with the landing time and
            // target, so the shot is steered by the clock and not by summed frame steps.
            Transform& shot = _object->GetTransform();
            const auto [position, rotation] = _parabolicAlgoritm->Calculate(_plan.At, _plan.Target, shot.Position(),
                                                                            shot.Rotation(), /*useRotateTo=*/false, {});
            shot.SetPositionAndRotation(position, rotation);
        }
        // The landing is tested even when the pool gave no model, so such a shot still runs its
        // course and ends.
        m_destroyReshed = _plan.At < GameObjectState::Now();
        if (m_destroyReshed) {
            m_currentTime = 0;
            if (_object) _object->SetActive(false); // The perk shows what it does there.
        }
        return true;
    }

private:
    // The model and the sound appear at Muzzle, while the curve takes its origin from Start. A
    // cannon shot passes the same transform for both, a rocket passes two different ones.
    void Launch() {
        Create(_plan.Muzzle->Position());
        PlaySoundAt(_plan.Sound, _plan.Muzzle->Position());
        _parabolicAlgoritm = New<ParabolicMovementAlgorithmNew>();
        _parabolicAlgoritm->Reset();
        _parabolicAlgoritm->m_startPos = _plan.Start->Position();
    }

    Plan _plan;
    Ref<ParabolicMovementAlgorithmNew> _parabolicAlgoritm;
};

class VuzovaveAnimationController::DroneMovement
    : public PerkMovement { // It hovers over its perk, and blows up when that has ended.
public:
    static constexpr float DRONE_DEPLOY_TIMELENGHT = 0.5f, DRONE_TARGET_MOVE_TIMELENGHT = 0.5f,
                           DRONE_EXPLOSION_TIMELENGHT = 0.5f, DRONE_HEIGHT_POS = 8;
    static constexpr const char *DRONE_SELF_DESTROY_EFFECT_NAME = "11101",
                                *DRONE_SELF_DESTROY_EFFECT_SOUND_NAME = "2002000.explosion";

    // Unlike a shot, the drone gets its model at once. The points are copied as positions, so the
    // path does not follow the ship if it moves later. The perk must not be null, since its buffed
    // property is read here, in milliseconds: 1500 becomes 1.5 seconds.
    DroneMovement(const PerkAnimationDesc& action, const Transform& slot, const Transform& firstPoint)
        : PerkMovement(action)
        , _perkObject(action.PerkMapObject)
        , _firstPoint(firstPoint.Position())
        , m_targetPosition(AtHeight(action.DeployPosition, DRONE_HEIGHT_POS))
        , _afterDestroyTime(float(_perkObject->GetBuffedProperty("TimeToLiveAfterDestroy")) * 0.001f) {
        Create(slot.Position());
    }

    bool Update() override {
        if (!_object) return false;
        m_currentTime += Time::Delta();
        if (!m_targetReshed) Fly();
        // The perk's end is looked at only after arrival, so a drone whose perk ends during the
        // flight still completes it before the countdown starts.
        if (m_targetReshed && !m_destroyReshed && _perkObject->IsDestroyed()) {
            m_destroyReshed = true;
            m_currentTime = 0;
        }
        // With a delay of 1.5 seconds the drone hovers on until 1.5, shows the explosion from then
        // on, and is over at 2.0.
        if (!m_destroyReshed || m_currentTime < _afterDestroyTime) return true;
        if (m_currentTime >= _afterDestroyTime + DRONE_EXPLOSION_TIMELENGHT) return false;
        // Explode deactivates the model, so this test lets it run once although the branch is
        // reached on each frame of the explosion.
        if (_object->ActiveSelf()) Explode();
        return true;
    }

    // The explosion comes from another pool than the drone and needs its own return, with the same
    // name and type it was requested with.
    void Release() override {
        PerkMovement::Release();
        if (_explosion)
            ObjectsPool::instance().disable_obj(std::exchange(_explosion, {}).Get(), DRONE_SELF_DESTROY_EFFECT_NAME,
                                                "1", ObjectPrefabType::SelfDestroyEffect);
    }

private:
    void Fly() {
        Transform& drone = _object->GetTransform();
        // Negative during the first leg, 0 to 1 during the second. At 0.25 seconds it is -0.5 and
        // the first leg is half through its time; at 0.75 it is 0.5, midway between the first
        // point and the target.
        const float onward = (m_currentTime - DRONE_DEPLOY_TIMELENGHT) / DRONE_TARGET_MOVE_TIMELENGHT;
        // The first leg starts from the drone's current position on each frame, so it eases
        // towards the first point; the second leg runs between two fixed points.
        drone.SetPosition(onward < 0 ? Lerp(drone.Position(), _firstPoint, m_currentTime / DRONE_DEPLOY_TIMELENGHT)
                                     : Lerp(_firstPoint, m_targetPosition, onward));
        m_targetReshed = onward >= 1;
        // Update stops calling Fly after arrival, so the animation is started just once.
        if (Animation* animation = m_targetReshed ? _object->GetComponent<Animation>() : nullptr) animation->Play();
    }

    void Explode() {
        // Read before the model is hidden, so that the effect and the sound share the place where
        // the drone hovered.
        const Vector3 position = _object->GetTransform().Position();
        _object->SetActive(false);
        _explosion = ObjectsPool::instance().request_obj_instance(DRONE_SELF_DESTROY_EFFECT_NAME, "1", position, {},
                                                                  ObjectPrefabType::SelfDestroyEffect);
        PlaySoundAt(DRONE_SELF_DESTROY_EFFECT_SOUND_NAME, position);
    }

    // Must stay declared before _afterDestroyTime: members are initialised in this order, and that
    // one is computed through this perk.
    Ref<Perk> _perkObject;
    Vector3 _firstPoint, m_targetPosition;
    float _afterDestroyTime;
    bool m_targetReshed = false;
    Handle<SceneObject> _explosion;
};

// ---- The ship

static void DisableBasicEffectsForTransformHelper(const Handle<Transform>& root) {
    if (!root) return;
    // Inactive effects are included, so those already switched off get reset too. The reset comes
    // before the root is hidden.
    for (BasicEffectSetter* effect : root->GetSceneObject().GetComponentsBelow<BasicEffectSetter>(Search::WithInactive))
        effect->OnReturnToPool();
    Switch(root, false);
}

// Both are defined here, where PerkMovement is complete; the vector of unique_ptr could not delete
// its elements from the header.
VuzovaveAnimationController::VuzovaveAnimationController() = default;
VuzovaveAnimationController::~VuzovaveAnimationController() = default;

bool VuzovaveAnimationController::OnHit() {
    MapObject::PlaySelectSound("select_spaceship_voise");
    return true;
}

// Gives the animator's parent, or the ship's own transform when there is no animator, when it has
// no parent, or when it sits on the ship object itself. The last case keeps callers from getting a
// transform above the ship.
Transform& VuzovaveAnimationController::GetRootAnimationTransform() const {
    Transform* root = Animator ? Animator->GetTransform().Parent() : nullptr;
    return root && &Animator->GetTransform() != &GetTransform() ? *root : GetTransform();
}

const Handle<Transform>& VuzovaveAnimationController::EffectOf(VUZOVAVE_ANNIMATUIN_TYPE_ENUM type) const {
    return type == CANNON_FIRE ? CannonFireEffect : type == ROCKET_LAUNCH ? RocketFireEffect : DroneSlotEffect;
}

void VuzovaveAnimationController::StartEffect(VUZOVAVE_ANNIMATUIN_TYPE_ENUM animationType) {
    Switch(EffectOf(animationType), true);
}

void VuzovaveAnimationController::StopEffect(VUZOVAVE_ANNIMATUIN_TYPE_ENUM animationType) {
    DisableBasicEffectsForTransformHelper(EffectOf(animationType));
}

// The models have their own range of codes above the perk ids: perk 2000 uses bullet 1002000.
int32_t VuzovaveAnimationController::GetPerkBulletCode(const PerkAnimationDesc& desc) {
    return desc.PerkMapObject->ClassId() + 1000000;
}

// Keeps the previous length, at first 1 second, while the animator or its description is absent or
// has no entry for the slot. It is called again before the length is used, so a description that
// arrives later is picked up.
void VuzovaveAnimationController::TryInitAnimationData() {
    if (Animator && Animator->Desc && std::ssize(Animator->Desc->SpecialStateBind) > OPEN_SLOT_ANIMATION_INDEX)
        m_droneAnimationLenght = Animator->Desc->SpecialStateBind[OPEN_SLOT_ANIMATION_INDEX].StartClipLenght();
}

// Rockets and shells share the gun and its queue; a class id not listed here goes to the drone
// slot. The activation time includes the turning, so 1000 ms leaves 0.75 seconds after the 0.25 of
// targeting.
void VuzovaveAnimationController::AddPerkAnimation(Perk& perk) {
    TryInitAnimationData();
    const int32_t id = perk.ClassId();
    const PerkAnimationDesc action{&perk, perk.Position().ToVector3_XZ(),
                                   id == 2000                 ? ROCKET_LAUNCH
                                   : id == 2200 || id == 2600 ? CANNON_FIRE
                                                              : DRONE_LAUNCH,
                                   float(perk.GetBuffedProperty("activate_time")) * 0.001f - GUN_TARGETING_TIME};
    if (action.Type == DRONE_LAUNCH) {
        if (m_droneAnimationState != DRONE_SLOT_ANIMATION_STATE_ENUM::CLOSE)
            return m_dronePerkAnimationQueue.push_back(action);
        // Zeroed only when starting from rest, because the timer still holds what the last action
        // or a reset left in it.
        m_currentSlotAnimationTime = 0;
        OpenDroneSlot(action);
    } else {
        if (m_gunAnimationState != GUN_ANNIMATUIN_STATE_ENUM::IDLE) return m_gunPerkAnimationQueue.push_back(action);
        m_currentGunStateTime = 0;
        StartTargeting(action);
    }
}

// The timers keep their values, as AddPerkAnimation zeroes them on the next start. m_droneDeployed
// must be cleared here, or after a reset halfway through an opening the next drone would not
// launch.
void VuzovaveAnimationController::ResetAllStates() {
    for (const auto type : {CANNON_FIRE, ROCKET_LAUNCH, DRONE_LAUNCH}) StopEffect(type);
    TurnToRest(HorizontalGunTransform);
    TurnToRest(VerticalGunTransform);
    TryInitAnimationData();
    PlayState(Animator, STOP_GUN_ANIMATION_INDEX);
    m_gunPerkAnimationQueue.clear();
    m_dronePerkAnimationQueue.clear();
    m_gunAnimationState = GUN_ANNIMATUIN_STATE_ENUM::IDLE;
    m_droneAnimationState = DRONE_SLOT_ANIMATION_STATE_ENUM::CLOSE;
    m_currentActiveGunAnimation = m_currentActiveDroneAnimation = {};
    m_droneDeployed = false;
    // The set is emptied first and the movements released from the local copy, so each model goes
    // back to the pool before its movement is destroyed.
    for (const auto& movement : std::exchange(m_perkMovementSet, {})) movement->Release();
}

void VuzovaveAnimationController::SetVuzovaveToWaitState() {
    // The reset plays the stop state, so it has to come before the play state below.
    ResetAllStates();
    PlayState(Animator, PLAY_GUN_ANIMATION_INDEX);
}

// The tracks run before the movements, so a shot or drone created in this frame gets its first
// Update in the same frame.
void VuzovaveAnimationController::OnFrame() {
    if (m_gunAnimationState != GUN_ANNIMATUIN_STATE_ENUM::IDLE) UpdateGun();
    if (m_droneAnimationState != DRONE_SLOT_ANIMATION_STATE_ENUM::CLOSE) UpdateDroneSlot();
    std::erase_if(m_perkMovementSet, [](const auto& movement) {
        const bool isOver = !movement->Update();
        if (isOver) movement->Release();
        return isOver;
    });
}

// ---- The gun

void VuzovaveAnimationController::StartTargeting(PerkAnimationDesc action) {
    m_gunAnimationState = GUN_ANNIMATUIN_STATE_ENUM::TARGETING;
    m_currentActiveGunAnimation = std::move(action);
    // The state is already set at this point, so a ship without gun transforms still goes through
    // the timing and fires, only without turning.
    if (!HorizontalGunTransform || !VerticalGunTransform) return;
    const Vector3 way = m_currentActiveGunAnimation.DeployPosition - HorizontalGunTransform->Position();
    m_startGunHorizontalRotation = HorizontalGunTransform->Rotation();
    // A target straight above or below leaves no horizontal direction to look along, so the
    // default rotation is used.
    m_targetGunHorizontalRotation = IsZero(AtHeight(way, 0)) ? Quaternion() : LookRotation(AtHeight(way, 0));
    // The elevation falls from 45 at a distance of 20 to 10 at a distance of 70; at 45 the share
    // is 0.5 and the angle 27.5.
    m_startGunVerticalRotation = VerticalGunTransform->LocalRotation();
    // The farther the target, the flatter the shot.
    m_targetGunVerticalRotation = AngleAxis(Maths::Lerp(45, 10, (Length(way) - 20) / 50), {-1, 0, 0});
}

void VuzovaveAnimationController::Turn(float share) {
    if (!HorizontalGunTransform || !VerticalGunTransform) return;
    HorizontalGunTransform->SetRotation(Lerp(m_startGunHorizontalRotation, m_targetGunHorizontalRotation, share));
    VerticalGunTransform->SetLocalRotation(Lerp(m_startGunVerticalRotation, m_targetGunVerticalRotation, share));
}

void VuzovaveAnimationController::UpdateGun() {
    using enum GUN_ANNIMATUIN_STATE_ENUM;
    // The reference makes each subtraction below act on the member, so time left over from one
    // stage counts towards the next, and a long frame can pass through several. Each queued action
    // takes at least the targeting time, so the loop ends.
    for (float& time = m_currentGunStateTime += Time::Delta(); m_gunAnimationState != IDLE;) {
        if (m_gunAnimationState == TARGETING) {
            Turn(time / GUN_TARGETING_TIME);
            if (time <= GUN_TARGETING_TIME) return;
            // If a frame brings the timer to 0.3, then 0.05 seconds of the firing stage have
            // already gone by.
            time -= GUN_TARGETING_TIME;
            m_gunAnimationState = FIRE;
            StartEffect(m_currentActiveGunAnimation.Type);
            Fire(m_currentActiveGunAnimation);
        }
        if (time <= m_currentActiveGunAnimation.ActivateTimeWithoutTargeting) return;
        // A perk activated in under 250 ms has a negative rest here. It ends at once, and the
        // clamp keeps it from adding time to the timer.
        time -= std::max(m_currentActiveGunAnimation.ActivateTimeWithoutTargeting, 0.0f);
        StopEffect(m_currentActiveGunAnimation.Type);
        if (m_gunPerkAnimationQueue.empty()) {
            m_gunAnimationState = IDLE;
            m_currentActiveGunAnimation = {};
        } else {
            StartTargeting(m_gunPerkAnimationQueue.front());
            m_gunPerkAnimationQueue.pop_front();
        }
    }
}

// Called once per action, as targeting turns into firing. A perk without a next action spawns
// nothing, but the gun still plays out its stage.
void VuzovaveAnimationController::Fire(const PerkAnimationDesc& action) {
    const Perk& perk = *action.PerkMapObject;
    if (!perk.NextAction) return;
    const auto add = [&](const ShotMovement::Plan& plan) {
        m_perkMovementSet.push_back(std::make_unique<ShotMovement>(action, plan));
    };
    if (action.Type == CANNON_FIRE)
        return add({CANNON_FIRE_ANIMATION_TIMELENGHT, 0.5f, perk.NextAction->At + perk.AttackSpeed(),
                    action.DeployPosition, CannonFireEffect, CannonFireEffect, CANNON_FIRE_SOUND_NAME});
    // A perk that plans no strikes fails the cast, which leaves the loop without a pass.
    const auto* plan = dynamic_cast<const IPerkWithPlannedStrikes*>(&perk);
    for (size_t i = 0; plan && i < plan->PlannedStrikes().size(); ++i) {
        const AtCoordPair& strike = plan->PlannedStrikes()[i];
        // Rockets leave 0.15 seconds apart from alternating sides: the fourth, with i = 3, waits
        // 0.45 seconds and starts on the left. Each has its own landing time and cell.
        const bool isRight = i % 2 == 0;
        add({0.15f * float(i), 1, strike.At, strike.Coord.ToVector3_XZ(), CannonFireEffect,
             isRight ? RocketFireRight : RocketFireLeft, isRight ? ROCKET_LAUNCH_SOUND_NAME : ""});
    }
}

// ---- The drone slot

void VuzovaveAnimationController::OpenDroneSlot(PerkAnimationDesc action) {
    m_droneAnimationState = DRONE_SLOT_ANIMATION_STATE_ENUM::OPENING;
    m_currentActiveDroneAnimation = std::move(action);
    PlayState(Animator, OPEN_SLOT_ANIMATION_INDEX);
}

void VuzovaveAnimationController::UpdateDroneSlot() {
    TryInitAnimationData();
    m_currentSlotAnimationTime += Time::Delta();
    // The drone leaves once half the clip has passed. The exchange sets the flag while testing it,
    // which limits this to one launch per opening.
    if (m_currentSlotAnimationTime > m_droneAnimationLenght / 2 && !std::exchange(m_droneDeployed, true)) LaunchDrone();
    if (m_currentSlotAnimationTime <= m_droneAnimationLenght) return;
    PlayState(Animator, STOP_GUN_ANIMATION_INDEX);
    // Unlike the gun, the slot drops any time left over, so a queued drone begins its clip from
    // zero.
    m_currentSlotAnimationTime = 0;
    m_droneDeployed = false;
    StopEffect(DRONE_LAUNCH);
    // LaunchDrone reads the active action, so it must have run before the action is cleared or
    // replaced here.
    if (m_dronePerkAnimationQueue.empty()) {
        m_droneAnimationState = DRONE_SLOT_ANIMATION_STATE_ENUM::CLOSE;
        m_currentActiveDroneAnimation = {};
    } else {
        OpenDroneSlot(m_dronePerkAnimationQueue.front());
        m_dronePerkAnimationQueue.pop_front();
    }
}

// Without both points no drone flies, but the slot effect is still shown until the clip ends.
void VuzovaveAnimationController::LaunchDrone() {
    if (DroneStartPointMoveTransform && DroneFirstPointMoveTransform)
        m_perkMovementSet.push_back(std::make_unique<DroneMovement>(
            m_currentActiveDroneAnimation, *DroneStartPointMoveTransform, *DroneFirstPointMoveTransform));
    StartEffect(DRONE_LAUNCH);
}

} // namespace orvanta
