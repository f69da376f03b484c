/*
 * Chooses whom a healer treats, how much it heals, and how its engines swing on the model. Targets
 * come from the inherited search, which is bent here towards the wounded; the target then decides
 * the strength, by hero or regular value and by the number of healers on it. State changes start a
 * job that turns the engines over several frames, and that job is ended with the model, on
 * clearing or with the healer.
 */
#include "battle/units/Healer.h"

#include "battle/ai/BaseSceneStates.h"
#include "battle/ai/BattleStates.h"
#include "core/tasks/Job.h"
#include "engine/base/ClassInfo.h"
#include "engine/scene/Transform.h"

namespace orvanta {

static const Registered<Healer> registeredHealer;
static const Registered<HealerDefender> registeredHealerDefender;

namespace {

// Filled on first use from the healer that asks. ForgetSharedLists ends the references handed out
// earlier.
std::optional<std::vector<int32_t>> notHealingList, maxHealersPerUnitMultiplier;

} // namespace

Healer::Healer() = default;

Healer::~Healer() {
    // The routine works on this object's members and must not outlive it.
    JobHelper::kill_job(m_EngineRotateJob);
}

const std::vector<int32_t>& Healer::NotHealingList() const {
    if (!notHealingList) notHealingList = GetIntListProperty("NotHealing");
    return *notHealingList;
}

const std::vector<int32_t>& Healer::MaxHealersPerUnitMultiplier() const {
    if (!maxHealersPerUnitMultiplier) maxHealersPerUnitMultiplier = GetIntListProperty("MaxHealersPerUnitMultiplier");
    return *maxHealersPerUnitMultiplier;
}

void Healer::ForgetSharedLists() {
    notHealingList = maxHealersPerUnitMultiplier = std::nullopt;
}

bool Healer::IsTargetCanBeAttackedByConfig(const MapObject& target) const {
    return std::ranges::count(NotHealingList(), target.ClassId()) == 0;
}

bool Healer::IsTargetOk() const {
    return HasTarget() && TargetDamaged(*Target()) && IsTargetCanBeAttackedByConfig(*Target());
}

void Healer::SetTarget(MapObject& target, int64_t time) {
    // An existing target is kept; to change it, it has to be reset first.
    if (!HasTarget()) UnitTargeted::SetTarget(target, time);
}

// It takes the nearest wounded ally, and the nearest of all while nobody is wounded.
int32_t Healer::SetMinDistanceTargetLIST(int32_t minDistance, const Objects* targets) {
    if (!targets) return minDistance;
    bool hasWounded = IsTargetOk();
    for (const Ref<MapObject>& ally : *targets) {
        if (FilterTarget(*ally)) continue;
        if (TargetDamaged(*ally)) {
            // The first wounded ally starts from FarAway, so a nearer healthy one cannot outdo
            // him. With a healthy ally at 3 and wounded ones at 8 and 5, the distance goes 3, 8,
            // 5.
            minDistance = CheckAndSaveMinDistanceTarget(hasWounded ? minDistance : FarAway, *ally);
            hasWounded = true;
        } else if (!hasWounded) {
            minDistance = CheckAndSaveMinDistanceTarget(minDistance, *ally);
        }
    }
    return minDistance;
}

void Healer::ResetTargetAndCoord() {
    if (auto* healing = As<HealingState>(ObjState())) healing->OnTargetForceReset();
    UnitTargeted::ResetTargetAndCoord();
}

void Healer::Activate(int64_t time) {
    if (!TargetIsOkAndReachable()) return SetState(New<ActivationState>(*this));
    SetState(New<HealingState>(*this));
}

int32_t Healer::Damage() const {
    const Unit* patient = HasTarget() ? AsUnit(Target()) : nullptr;
    const int32_t heal =
        Cached(_damage, patient && patient->IsHero() ? HERO_HEALING_DAMAGE_KEY : REGULAR_HEALING_DAMAGE_KEY);
    // Heal -50 with 30 percent off: -50 * 30 / 100 is -15, which leaves -35. The division cuts
    // towards zero, so -5 becomes -4.
    return heal - heal * GetDebuffPercent() / ONE_HUNDRED_PERCENT;
}

// The table holds pairs: from so many healers on one unit, each heals so many percent less.
int32_t Healer::GetDebuffPercent() const {
    const Unit* patient = HasTarget() ? AsUnit(Target()) : nullptr;
    if (!patient) return 0;
    const std::vector<int32_t>& table = MaxHealersPerUnitMultiplier();
    int32_t percent = 0;
    // With {4, 20, 8, 50}, 3 healers give 0, 5 give 20 and 8 give 50. The thresholds must ascend,
    // since the loop stops at the first one not reached; a last value without a partner is
    // ignored.
    for (size_t i = 0; i + 1 < table.size() && table[i] <= patient->HealersCount; i += 2) percent = table[i + 1];
    return percent;
}

Quaternion Healer::GetTargetRotation(Transform* fromTransform) const {
    if (!Target()) return UnitTargeted::GetTargetRotation(fromTransform);
    const Transform* start = fromTransform          ? fromTransform
                             : ShotPoints().empty() ? nullptr
                                                    : ShotPoints().front().Get();
    const Unit* patient = AsUnit(Target());
    const Vector3 end = TargetDamagePoint() ? TargetDamagePoint()->Position()
                        : patient           ? patient->GetPositionWithOffset()
                                            : Target()->Position().ToVector3_XZ();
    return LookRotation(end - (start ? start->Position() : GetPositionWithOffset()));
}

Vector3 Healer::GetRotateTo() {
    Vector3 point = UnitTargeted::GetRotateTo();
    if (AsUnit(Target()) && ObjectTransform()) point.y = ObjectTransform()->Position().y; // It does not tilt.
    return point;
}

void Healer::OnStateChanged() {
    UnitTargeted::OnStateChanged();
    TryInit();
    // A running routine reads this goal in each frame, so it turns round by itself and a new job
    // is needed only when none runs.
    m_targetEngineRotateState = !ObjStateIs<MovingState, RoamingState>();
    if (!m_isEngineRotateNow && CheckEngineTransformExist()) CreateEngineRotateJob();
}

void Healer::AfterInstantiate() {
    UnitTargeted::AfterInstantiate();
    // The engines found earlier belong to the previous model; the next state change looks them up
    // again.
    ClearUpdateJob();
    m_isInit = false;
}

void Healer::Clear() {
    ClearUpdateJob();
    m_isInit = false;
    UnitTargeted::Clear();
}

void Healer::TryInit() {
    if (m_isInit || !GameObject()) return;
    const Transform& root = GameObject()->GetTransform();
    m_engineL = root.FindBelow("engine_L_code");
    m_engineR = root.FindBelow("engine_R_code");
    m_engineC = root.FindBelow("engine_center_code");
    // Set even if an engine is missing: CheckEngineTransformExist then keeps the job from
    // starting.
    m_isInit = true;
}

void Healer::ClearUpdateJob() {
    JobHelper::kill_job(std::exchange(m_EngineRotateJob, nullptr));
    // A killed routine does not reach its last line, so the flag is lowered here.
    m_isEngineRotateNow = false;
}

void Healer::CreateEngineRotateJob() {
    ClearUpdateJob();
    m_EngineRotateJob = Job::make(UpdateEngineRotationRoutine());
}

Routine Healer::UpdateEngineRotationRoutine() {
    m_isEngineRotateNow = true;
    while (CheckEngineTransformExist()) {
        const float goal = m_targetEngineRotateState ? 1 : 0;
        m_currentEngineRotateValue = Maths::MoveTowards(m_currentEngineRotateValue, goal, ROTATE_SPEED * Time::Delta());
        SetRotationValue(m_currentEngineRotateValue);
        // Stops up to 0.1 short of the goal; the next swing continues from that value.
        if (std::abs(goal - m_currentEngineRotateValue) < 0.1f) break;
        co_yield {};
    }
    m_isEngineRotateNow = false;
}

void Healer::SetRotationValue(float in_value) {
    constexpr Vector3 axis{-1, 0, 0};
    m_engineL->SetLocalRotation(AngleAxis(in_value * STAY_WING_ROTATE, axis));
    m_engineR->SetLocalRotation(m_engineL->LocalRotation());
    m_engineC->SetLocalRotation(AngleAxis(in_value * STAY_ENGINE_ROTATE, axis));
}

void HealerDefender::SetMinDistanceTargets() {
    if (IsTargetOk()) return;
    SetMinDistanceTargetLIST(SetMinDistanceTarget(FarAway, DefendersUnitsTargets), DefenderHeroes);
    // Starts from FarAway again, so that a healthy defender nearby does not shut out a damaged
    // building.
    if (!IsTargetOk()) SetMinDistanceTargetForBuildings(FarAway, BuildingsTargets);
}

void HealerDefender::FillAllTargetsForSplash() {
    FillTargetsListForSplash(DefendersUnitsTargets);
    FillTargetsListForSplashLIST(DefenderHeroes);
    FillTargetsListForSplashForBuildings(BuildingsTargets);
}

} // namespace orvanta
