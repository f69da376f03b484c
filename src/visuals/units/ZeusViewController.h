/*
 * Joins two sources of events for one unit view: callbacks about attacks and walls, and a perk
 * that reports how many units it reached. The callbacks only set flags, and nothing is shown until
 * the next request for an animation index reads them.
 */
#pragma once

#include "visuals/controllers/UnitViewControllerBase.h"
#include "visuals/heroes/IZeusAttackPerkSupportable.h"

namespace orvanta {

class UVAnimationMover;

// An electric trooper. It jumps over walls, and shows the circle in which it strengthens others.
class ZeusViewController : public UnitViewControllerBase, public IZeusAttackPerkSupportable {
public:
    ~ZeusViewController() override;
    void AfterInstantiateImpl(RefCounted* parentLogicObject) override;
    // Marks that the next attack request should open with the lead-in clip; that request clears
    // the mark.
    void StartAttackContinuousffectsImpl() override { _isStartAttackRepeatable = true; }
    void OnStartAboveWallImpl(MapObject* obj) override { _isJump = true; }
    void OnStopAboveWallImpl(MapObject* obj) override { _isJump = false; }
    int32_t GetAnimationIndexByState(STANDART_ANIMATION_STATE_ENUM state) override;
    void ApplyZeusAttackPerk(const std::vector<Ref<MapObject>>& targets, int64_t buffTime) override;

    Handle<Transform> ShotPoint, ShotFlyPoint; // where its bullets start, against what stands and what flies
    Handle<UVAnimationMover> ElectrodeLightning_UVAnimMover;
    Handle<AnimatorViewController_OV_Wex> CircleRadiusAnimatorVC;
    Handle<SceneObject> ElectroShock;
    VfxInstantiateProperties ElectricBackpackFlashVfx;

    // Overwrites the same count as ApplyZeusAttackPerk but shows no effects on the targets. A
    // count above 0 makes the next attack light the circle.
    void MakeShotPerkToTarget(int32_t count) { m_currentAmountUnitsInRadius = count; }
    BattleMapObject* GetTargetLogicObj() const { return Target(); }

private:
    void ShowCircle(bool shown);
    void ShowAlive(bool alive);

    // _alreadyStartJumpInAnimation holds what _isJump was at the last MOVE request, so only the
    // two together tell a take-off from a landing.
    bool _isJump = false, _alreadyStartJumpInAnimation = false, _isPerkAnimationActivate = false, _isFirstAttack = true,
         _isStartAttackRepeatable = false;
    int32_t m_currentAmountUnitsInRadius = 0;

    BOOST_DESCRIBE_CLASS(ZeusViewController, (UnitViewControllerBase),
                         (ShotPoint, ShotFlyPoint, ElectrodeLightning_UVAnimMover, CircleRadiusAnimatorVC, ElectroShock,
                          ElectricBackpackFlashVfx),
                         (), ())
};

} // namespace orvanta
