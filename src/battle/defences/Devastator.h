/*
 * Holds what aiming, firing and display share in a tower that aims at a ground cell. The inherited
 * splashCoord joins the two halves: the battle code chooses it, and the marker and shot effects
 * are placed by it. Effects are created only while there is a game object, so the battle half must
 * not depend on them.
 */
#pragma once

#include "battle/defences/TowerWithLimitedShots.h"

namespace orvanta {

// The devastator sleeps until enough troops have landed. Then it fires bursts at the cell where the most hit points
// stand together.
class Devastator : public TowerWithLimitedShots {
public:
    // Compared with a unit's index in Targets: up to this index neighbouring cells get half of its
    // hit points, after it a third.
    static constexpr int32_t DIAGONAL_DIRECTION_ID = 4;
    // When nothing is found, targetCoord is not Inited and target is null.
    struct MaxHPSearchResult {
        Int2 targetCoord;
        MapObject* target = nullptr;
    };

    Devastator();
    ~Devastator() override;
    int32_t ActivateHousingSpace() const { return GetBuffedProperty("activate_housing_space"); }
    bool Activated() const { return _activated; }
    void ActivateTower(int64_t time);
    void Activate(int64_t time) override;

    MaxHPSearchResult SearchMaxHPCoordAndTarget() const;
    bool FindAndSetNewSplashCoord();
    // A burst is aimed at the ground, so losing the unit that marked the cell does not fail this
    // check.
    bool CheckTarget() override { return _burstActive || TowerWithLimitedShots::CheckTarget(); }
    bool ShouldStayInAttackStateIfStillHasTarget() const override { return true; }
    void Attack(int64_t time) override;
    void ResetAttacksInOneState() override;
    void DealSplashDamage(int64_t time, MapObjectType favouriteTarget) override;
    int32_t GetDamageForFavouriteTarget(int32_t dmg, const MapObject& target, MapObjectType favouriteTarget,
                                        const Names& favouriteClasses) const override;

    // ---- The marker on the ground, the shots and the charge: Devastator.View.cpp

    int32_t BulletCode() const override { return -1; }
    bool NeedTranslateGameCameraSwitchCameraSignal() const override { return true; }
    void OnEnterAttackState() override;
    void OnLeaveAttackState() override;
    void OnStateChanged() override;
    void AfterInstantiate() override;
    void OnSwitchAttackType() override { UpdateFillLevel(/*smooth=*/false); }
    void UpdateFillLevelBySelectTool() override { UpdateFillLevel(/*smooth=*/true); }
    void UpdateFillLevelImpl(float level, bool smooth) override;
    void HideAllBursts();
    void ReleaseAllElements();
    void Clear() override;

private:
    enum class MARKER_MODE : int32_t { SEARCHING = 0, FIRE = 1 };
    // FIRE_COUNT is the number of burn marks kept at once, not a limit on shots.
    static constexpr int32_t FIRE_COUNT = 3, MARKER_HIDE_STATE = 0, MARKER_SEARCH_STATE = 1, MARKER_FIRE_STATE = 2;
    static constexpr float MARKER_UPDATE_INTERVAL = 1, MARKER_MOVE_BEFORE_SHOT_INTERVAL = 0.3f;

    void ShowAim(bool found, bool wasInBurst);
    void StartMarkerSeaching();
    void StartMoveToPosition(Int2 cell, float length);
    void SetMarkerState(int32_t state);
    Routine MarkerRoutine();
    void StopTargetMarkerMoveJob();
    void MakeShotAt(Vector3 point);

    bool _activated = false;
    // The values last told to the view. They must be reset with each new model, or a needed change
    // would be taken for an old one.
    bool m_activeStateIsEnable = false, m_chargeStateIsEnable = false;
    Handle<SceneObject> _marker, _shot;
    std::array<Handle<SceneObject>, FIRE_COUNT> _bursts;
    // The slot for the next burn mark, from 0 to FIRE_COUNT - 1.
    int32_t _currentBurstIndex = 0;
    Ref<Job> _markerJob;
    MARKER_MODE _markerMode = MARKER_MODE::SEARCHING;
    Vector3 _markerFromPos, _markerToPos;
    // A length of 0 counts as a finished leg, so the routine can start its first search at once.
    float _markerStartMoveTime = 0, _markerMoveTimelenght = 0;
};

} // namespace orvanta
