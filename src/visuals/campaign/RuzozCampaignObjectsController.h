/*
 * Declares the controller that fills the place beside the base with what the zerg campaign calls
 * for. Callers say what should be there through the setters, each with a token for its loading,
 * and hear of touches on the hole or the ship through two static events. Behind the setters stand
 * four groups, one for each kind of object, so that one can be replaced without disturbing the
 * others.
 */
#pragma once

#include "engine/base/Event.h"
#include "engine/base/tasks/Cancellation.h"
#include "features/zerg/MissionRewardData.h"
#include "visuals/controllers/EffectsControllerBase.h"

namespace orvanta {

class ObjectCollider;
// The fixed underlying type lets this header use the enum by value without its list of states.
enum class BuilderBlackHoleStates : int32_t;
enum class CameraMode : int32_t;

// It shows what the zerg campaign has left beside the base: a black hole, the insector ship, and the missions' finds.
class RuzozCampaignObjectsController : public EffectsControllerBase {
public:
    ~RuzozCampaignObjectsController() override;
    void AfterInstantiateImpl(RefCounted* parentLogicObject) override;
    void OnReleaseImpl() override;

    void SetBlackHoleState(BuilderBlackHoleStates blackHoleState, CancellationToken token);
    void SetInsector(BuilderBlackHoleStates state, CancellationToken token);
    void SetBrokenInsectorWithShipyard(bool in_enabled, CancellationToken token);
    void SetMissionRewards(const std::vector<MissionReward>& rewards, CancellationToken token);
    // Works on a ship that has finished loading; before that there is nothing to put a bubble on.
    void ShowInsectorBubble();

    SceneObject* BlackHole() const;
    SceneObject* Insector() const;
    void MoveCameraToBlackHoleObject(bool persistent);
    void MoveCameraToInsectorObject(bool persistent);

    static void PlayZergCompaingEnterSound();
    static void PlayBrokenInsectorSelectSound();
    // Shared by all controllers, which is why the sender is passed along. A listener outlives no
    // single controller's release by itself, so it has to be removed separately.
    inline static Event<RuzozCampaignObjectsController&> OnBlackHoleTouchedEvent, OnInsectorTouchedEvent;

    Handle<ObjectCollider> BlackHoleTouch, BrokenInsectorTouch;
    VfxInstantiateProperties BlackHoleVfx; // The state names the effect.
    // Parent of both the broken and the whole ship.
    Handle<Transform> BrokenInsectorRootTr;
    Handle<Transform> MissionRewardPlaceRootTr; // Its children are named like the rewards that lie there.

private:
    struct Group { // objects that come and go together
        // Gives each load its token; Release cancels it.
        RunSlot Loading;
        // Filled as loads finish, so it can be empty although something has been asked for.
        std::vector<Ref<VfxHolder>> Objects;
    };

    void Listen(bool listen);
    // The callback is for finishing touches on the new object and may be empty. It runs after the
    // object has joined the group.
    void Show(Group& group, VfxInstantiateProperties desc, const CancellationToken& token,
              Callback<void(SceneObject&)> ready);
    void ShowModel(Group& group, std::string name, Handle<Transform> parent, const CancellationToken& token,
                   Callback<void(SceneObject&)> ready = {});
    void Release(Group& group);
    void OnBlackHoleTouch() { OnBlackHoleTouchedEvent(*this); }
    void OnInsectorTouch();
    void OnRewardTouch(MissionReward reward);
    void OnCameraModeChanged(CameraMode mode);

    Group _blackHole, _brokenInsector, _insector, _rewards;
    BuilderBlackHoleStates _currentBlackHoleState{};
    // These record what was last asked for, not what has finished loading.
    bool _brokenInsectorIsShown = false, _insectorIsShown = false;

    BOOST_DESCRIBE_CLASS(RuzozCampaignObjectsController, (EffectsControllerBase),
                         (BlackHoleTouch, BrokenInsectorTouch, BlackHoleVfx, BrokenInsectorRootTr,
                          MissionRewardPlaceRootTr),
                         (), ())
};

} // namespace orvanta
