/*
 * Declares sector arithmetic as plain static functions and a mixin that adds a sector to whichever
 * tower class it is given as base. The cached bounds feed both the reach test and the clamping of
 * rotations, so a turret neither accepts nor faces what lies outside them. AfterInstantiate
 * prepares them once the base is ready.
 */
#pragma once

#include "battle/defences/TowerWithLimitedShots.h"
#include "config/Names.h"

namespace orvanta {

// Angles are whole degrees from +z towards +x. A sector runs clockwise from its minimum and may wrap through 0.
struct Sector {
    static constexpr int32_t ANGLE360 = 360, ANGLE180 = 180;

    static int32_t Get360Angle(int32_t angle);
    static bool CheckAnglesInternal(int32_t angle, int32_t minAngle, int32_t maxAngle);
    static bool CheckAngles(Vector3 pos, Vector3 origin, int32_t minAngle, int32_t maxAngle);
    // Returns an angle inside the sector unchanged apart from normalising, and otherwise the
    // nearer bound. The bounds must already be normalised.
    static int32_t GetClosestAngleInSector(int32_t angle, int32_t minAngle, int32_t maxAngle);
};

// This turret watches only a sector around the direction that its owner gave it, and takes the nearest unit there.
template <class Base> class SectorTurret : public Base, public Sector {
public:
    static constexpr std::string_view SelectorPrefabCode = "AirDisruptorSelector";

    int32_t GetDirectionDegrees() const {
        return Base::ShownWorldValue(WorldSections::Map, this->ObjectId(), "direction");
    }
    float GetForwardAngle() const override { return static_cast<float>(GetDirectionDegrees()); }
    // This is half the width of the sector: a direction of 10 with a value of 45 gives bounds of
    // 325 and 55.
    int32_t DetectAngle() const { return this->GetBuffedProperty("detect_angle"); }
    void InitAngles();
    bool CheckDetectAngle(Vector3 pos) const;

    bool IsNotTargetReacheable(const MapObject* target) const override;
    void SearchForTarget() override;
    bool ShouldStayInAttackStateIfStillHasTarget() const override { return true; }

    std::string GetRadiusPrefabCode() const override { return std::string(SelectorPrefabCode); }
    void AfterInstantiate() override;
    void UpdateRotation() override;
    Quaternion ClampQuaternionYAxisByDetectAngles(Quaternion rotation) const;
    Quaternion GetTargetRotation(Transform* fromTransform) const override;
    void RotateTurretTo(Vector3 position) override;
    Routine RotateTurretFixedSpeedRoutine(Vector3 position) override;

protected:
    int32_t IntoSector(int32_t angle) const { return GetClosestAngleInSector(angle, _minDetectAngle, _maxDetectAngle); }

private:
    int32_t _minDetectAngle = 0, _maxDetectAngle = 0;
    // The first flag keeps the bounds from being computed again; the second asks for one turn
    // straight to the owner's direction.
    bool _anglesInited = false, _forceRotateDirection = false;
};

// These keep other sources from instantiating the members, whose bodies they cannot see.
extern template class SectorTurret<AttackerBattleMapObject>;
extern template class SectorTurret<TowerWithLimitedShots>;

} // namespace orvanta
