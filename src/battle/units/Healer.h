#pragma once

#include "battle/units/UnitTargeted.h"

namespace orvanta {

// A healer attacks its own side with negative damage. It prefers the wounded, and heals less where others heal too.
class Healer : public UnitTargeted {
public:
    static constexpr std::string_view REGULAR_HEALING_DAMAGE_KEY = "Damage";
    static constexpr std::string_view HERO_HEALING_DAMAGE_KEY = "HeroHealingDamage";
    static constexpr int32_t ONE_HUNDRED_PERCENT = 100;
    static constexpr float STAY_WING_ROTATE = 100, STAY_ENGINE_ROTATE = 85, ROTATE_SPEED = 1.5f;

    Healer();
    ~Healer() override;
    bool IsHealer() const override { return true; }
    virtual bool IgnoreOnlyHealersCheck() const { return false; } // An army of mere healers has lost.

    // All healers of a battle use the lists of the first one that is asked, as the server does.
    const std::vector<int32_t>& NotHealingList() const;
    const std::vector<int32_t>& MaxHealersPerUnitMultiplier() const;
    static void ForgetSharedLists();

    static bool TargetDamaged(const MapObject& obj) { return obj.HP() < obj.HPMax(); }
    bool IsTargetCanBeAttackedByConfig(const MapObject& target) const;
    bool IsTargetOk() const override;
    using UnitTargeted::SetTarget;
    void SetTarget(MapObject& target, int64_t time) override;
    int32_t SetMinDistanceTargetLIST(int32_t minDistance, const Objects* targets) override;
    void ResetTargetAndCoord() override;
    void Activate(int64_t time) override;
    int32_t Damage() const override;
    int32_t GetDebuffPercent() const;

    Quaternion GetTargetRotation(Transform* fromTransform) const override;
    Vector3 GetRotateTo() override;
    void OnStateChanged() override;
    void AfterInstantiate() override;
    void StopAnimation() override {}
    bool SpecialAnimationCase() override { return true; }
    void Clear() override;

private:
    void TryInit();
    bool CheckEngineTransformExist() const { return m_engineL && m_engineR && m_engineC; }
    void ClearUpdateJob();
    void CreateEngineRotateJob();
    Routine UpdateEngineRotationRoutine();
    void SetRotationValue(float in_value);

    float m_currentEngineRotateValue = 0; // The engines point back at 0 and down at 1.
    bool m_targetEngineRotateState = false, m_isEngineRotateNow = false, m_isInit = false;
    Ref<Job> m_EngineRotateJob;
    Handle<Transform> m_engineL, m_engineR, m_engineC;
};

// Heals defenders, and damaged buildings when no defender needs it.
class HealerDefender : public Healer {
public:
    void SetMinDistanceTargets() override;
    bool CheckBuilding(const MapObject& target) const override { return TargetDamaged(target) && !target.IsWall(); }
    void FillAllTargetsForSplash() override;
};

} // namespace orvanta
