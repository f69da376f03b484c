/*
 * Runs a healer with a limited life and the unit that follows it. Deploy creates a hidden helper,
 * the twin, whose waiting state times the end; its tick freezes and hides the medic and calls
 * OnDestroyed, which summons the kid. A medic killed earlier reaches the same OnDestroyed. The kid
 * waits out its pause, takes the medic's pose and releases its model, and an attacking kid reports
 * its own death back so that a spent medic can be destroyed too.
 */
#include "battle/units/kinds/Medic.h"

#include "battle/ai/BattleStates.h"
#include "battle/ai/BuildingStates.h"
#include "engine/base/ClassInfo.h"
#include "views/map/MapObjectFactory.h"
#include "visuals/controllers/EffectsControllerBase.h"

namespace orvanta {

static const Registered<Medic> registeredMedic;
static const Registered<MedicDefender> registeredMedicDefender;

Medic::~Medic() = default;

bool Medic::IsInFreezeStateButNotDestroyed() const {
    return !IsDestroyed() && ObjStateIs<FreezeState>();
}

void Medic::Deploy(int64_t time) {
    Healer::Deploy(time);
    CreateLifeTimeObject(time);
}

void Medic::SetStateAfterDeployed() {
    SearchForTarget();
    SetState(New<ActivationState>(*this));
}

bool Medic::CheckUnit(const MapObject& obj) const {
    return TargetDamaged(obj) && IsTargetCanBeAttackedByConfig(obj) && Healer::CheckUnit(obj);
}

std::vector<Int2> Medic::GetPath(std::optional<bool> forceWallsAreWalkable) const {
    // The caller's choice is ignored in favour of the unit's own rule on walls.
    return Healer::GetPath(WallsAreWalkable());
}

void Medic::CreateLifeTimeObject(int64_t time) {
    // Outside a battle or replay nothing limits the medic's life. An existing twin also ends the
    // call, so there is one timer at a time.
    if (!IsBattleOrReplay() || _lifeTimeObject) return;
    const Ref<Unit> twin = _mapObjectFactory->CreateUnit(Code());
    _lifeTimeObject = As<Medic>(twin.get());
    if (!_lifeTimeObject) return;
    _lifeTimeObject->IgnoreLogs = true;
    // The tick runs on the twin and finds its medic through this link. The twin isn't deployed
    // here, so it doesn't create a twin of its own.
    twin->Summoner = this;
    twin->LastActionAt = time;
    // With a TimeToDeath of 10, a medic deployed at 5000 ends at 15000.
    DestroyTime = time + TimeToDeathMs();
    twin->SetState(New<WaitWithTicksState>(*twin, TimeToDeathMs(), AIAction::Method(), /*useRotateTo=*/true));
}

void Medic::OnWaitWithTicksStateTick(int64_t time) {
    const Ref medic(As<Medic>(Summoner.Get()));
    if (IsDestroyed() || !medic || !medic->CanBeTarget()) return;
    // This lets go of the twin on which the method is running, so the lines below use only the
    // local reference and the time.
    medic->EndLifeTime();
    medic->SetIsHidden(true);
    // Frozen and hidden before OnDestroyed is called, so DontAddToLostUnits holds while the kid is
    // being summoned.
    medic->SetState(New<FreezeState>(*medic));
    medic->OnDestroyed(time);
}

void Medic::EndLifeTime() {
    ReleaseBar(_lifetimeBubble);
    // The field is emptied first, so a nested call finds no twin to end. The local reference keeps
    // the twin alive until it is cleared.
    const Ref<Medic> twin = std::exchange(_lifeTimeObject, nullptr);
    if (!twin) return;
    // The waiting state is removed without an event, so dropping it doesn't set off the usual
    // reaction to a state change.
    twin->SetState(nullptr, /*doNotRaiseEvent=*/true);
    twin->Clear();
}

void Medic::OnDestroyed(int64_t time) {
    // Keeps the medic alive until the last call here, even if the base handling drops other
    // references.
    const Ref self(this);
    Healer::OnDestroyed(time);
    EndLifeTime();
    MedicOnDestroyed(time);
}

void Medic::CreateUnitOnDestroyed(int64_t time, bool isDefender) {
    const int32_t code = GetBuffedProperty("OnDestroyedItemCode", -1);
    // No kid comes without a valid code, or when the medic is being destroyed because its kid has
    // fallen.
    if (_dontCreateUnitOnDestroyed || code < 1) return;
    if (Unit* kid = Summon({.Code = code, .At = time, .Cell = Position(), .Defender = isDefender, .SetState = true}))
        kid->Summoner = this;
}

void Medic::OnChildDestroyed(int64_t time) {
    // A medic that was killed outright is already destroyed, so this matters for one that ran out
    // of time. The flag is set before Destroy to prevent a second kid.
    if (IsDestroyed()) return;
    _dontCreateUnitOnDestroyed = true;
    Destroy(time);
}

void Medic::Clear() {
    EndLifeTime();
    Healer::Clear();
}

void Medic::AfterInstantiate() {
    Healer::AfterInstantiate();
    UpdateHitpointsBubble();
}

void Medic::ReleaseGameObject(bool immediate, bool forceDelete) {
    ReleaseBar(_lifetimeBubble);
    RefreshTransformParams(); // The kid takes over this pose.
    Healer::ReleaseGameObject(immediate, forceDelete);
}

void Medic::MoveModel() {
    if (IsHidden()) return;
    UpdateLifetimeBubble();
    const Ref<AIAction> tick = _lifeTimeObject ? _lifeTimeObject->NextAction : nullptr;
    // While the medic searches for a patient, its model follows the twin's waiting action, which
    // says where to turn. In other states the healer moves it.
    if (!tick || !ObjStateIs<SearchingForTargetState>()) return Healer::MoveModel();
    if (!IsDestroyed() && Function && ObjectTransform())
        MoveModelInternal(tick->At, tick->UseRotateTo, IdleRotateTo(*tick));
}

float Medic::GetLifetimeRemaining01() const {
    // With an end at 15000, a life of 10000 ms and the clock at 12500, the result is 0.25.
    // TimeToDeathMs is at least 1, so the division is defined.
    return std::clamp(static_cast<float>(DestroyTime - GameObjectState::Now()) / static_cast<float>(TimeToDeathMs()),
                      0.f, 1.f);
}

void Medic::UpdateLifetimeBubble() {
    if (!_lifeTimeObject || !GameObject() || !ProgressBblMgr::Initialized) return;
    if (!_lifetimeBubble) _lifetimeBubble = CreateLifetimeBar(1);
    if (_lifetimeBubble) _lifetimeBubble->CurrentValue = GetLifetimeRemaining01();
}

void MedicDefender::SetMinDistanceTargets() {
    if (IsTargetOk()) return;
    // Each result becomes the distance to beat for the next list, so the nearest target across the
    // three wins.
    SetMinDistanceTargetLIST(
        SetMinDistanceTarget(SetMinDistanceTarget(FarAway, DefendersUnitsTargets), SquadUnitsTargets), DefenderHeroes);
}

void MedicDefender::FillAllTargetsForSplash() {
    FillTargetsListForSplash(DefendersUnitsTargets);
    FillTargetsListForSplash(SquadUnitsTargets);
    FillTargetsListForSplashLIST(DefenderHeroes);
}

bool MedicDefender::CanAttackTarget() const {
    const Unit* patient = AsUnit(Target());
    // A patient on the medic's own cell is refused. The range is squared, to match the measure of
    // GetDistanceToPos.
    return patient && patient->Position() != Position() &&
           GetDistanceToPos(patient->Position()) <= GetAttackRangePow2();
}

Vector3 MedicDefender::GetRotateTo() {
    if (AsUnit(Target())) {
        // Forgetting the enemy point makes the next idle moment look for an attacker afresh.
        _lastEnemyRotateTo.reset();
        return _lastRotateTo.emplace(Medic::GetRotateTo());
    }
    // Once found, the point is kept until there is a patient again, so the medic doesn't follow
    // the attacker's movement. If none is found, the last direction stays.
    if (const Unit* enemy = _lastEnemyRotateTo ? nullptr : NearestAttacker()) {
        Vector3 point = enemy->DamagePosition();
        // Uses the medic's own height, so that the model turns without tilting.
        point.y = ObjectTransform() ? ObjectTransform()->Position().y : 0;
        _lastEnemyRotateTo = _lastRotateTo = point;
    }
    return _lastRotateTo.value_or(Vector3());
}

const Unit* MedicDefender::NearestAttacker() const {
    // Equal distances are settled by the sort id, which keeps the choice independent of list order
    // when the ids differ.
    const auto rank = [this](const Unit* unit) {
        return std::pair(GetDistanceToPos(unit->Position()), unit->GetAISortId());
    };
    std::vector<const Objects*> lists = Lists(UnitsTargets);
    if (AttackerHeroes) lists.push_back(AttackerHeroes);
    const Unit* nearest = nullptr;
    for (const Objects* list : lists) {
        for (const Ref<MapObject>& object : *list) {
            const Unit* unit = AsUnit(object.get());
            if (unit && CanBeFought(*unit) && (!nearest || rank(unit) < rank(nearest))) nearest = unit;
        }
    }
    return nearest;
}

// A kid stands unseen inside its medic for the pause after its deploy, and then takes over the medic's pose.
template <class Base> class MedicKidKind : public Base {
public:
    MedicKidKind() { this->SetIsHidden(true); }

    void SetStateAfterCasting(int64_t time) override {
        MoveIsDisabled = false;
        this->SetIsHidden(false);
        // The pose is taken while the medic still has its model. Then that model goes and the
        // kid's body appears in its place.
        this->SetSummonerTransformParams();
        if (this->Summoner) this->Summoner->ReleaseGameObject(/*immediate=*/true);
        ShowBody(true);
        this->SetState(New<ActivationState>(*this));
    }

    void AfterInstantiate() override {
        Base::AfterInstantiate();
        // The model may arrive after the pause is over, and then it must stay visible.
        if (MoveIsDisabled) ShowBody(false);
    }

    void MoveModel() override {
        if (!MoveIsDisabled) Base::MoveModel();
    }

    void InitUnitMovementAlgorithm() override {
        Base::InitUnitMovementAlgorithm();
        this->TurnSmoothly(/*fromCurrentRotation=*/true);
    }

    Vector3 GetRotateTo() override {
        // Faces a target if there is one, after a fresh search if needed, and otherwise the next
        // point of the path. A kid that can't move gets a zero vector, and a ground unit gets
        // height 0.
        if (!this->TargetAsBattleMapObject()) this->SearchForTarget();
        if (this->TargetAsBattleMapObject()) return Base::GetRotateTo();
        if (!this->CanMove()) return {};
        const Vector3 next = this->GetNextPositionWithOffset();
        return {next.x, this->IsFlying() ? next.y : 0, next.z};
    }

private:
    void ShowBody(bool shown) {
        if (EffectsControllerBase* view = this->EffectsController.Get()) view->EnableRenderers(this, shown);
    }

    bool MoveIsDisabled = true;
};

class MedicKid : public MedicKidKind<Unit> {
public:
    void OnDestroyed(int64_t time) override {
        // Taken before the base handling, which may drop the link to the summoner.
        const Ref medic(As<Medic>(Summoner.Get()));
        MedicKidKind::OnDestroyed(time);
        if (medic) medic->OnChildDestroyed(time);
    }
};

class MedicKidDefender : public MedicKidKind<UnitTargeted> {};

static const Registered<MedicKid> registeredMedicKid;
static const Registered<MedicKidDefender> registeredMedicKidDefender;

} // namespace orvanta
