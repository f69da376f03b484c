/*
 * Summons the chosen perk as the tower's attack and shows the wait for the next one. PerkCode is
 * the root of the perk's other values, which are read from the units section under that code.
 * Attack counts the shot, summons the perk and starts a cooldown timer that fills a bubble frame
 * by frame. The timer, the view and the clean-up share one cancellation source, which is replaced
 * at each start and released when the tower leaves AttackState or is cleared.
 */
#include "battle/defences/Barrier.h"

#include "battle/ai/BattleStates.h"
#include "battle/combat/UnitParams.h"
#include "config/ConfigQueryHelpers.h"
#include "config/GlobalConstants.h"
#include "core/collections/DictionaryUtils.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/ClassInfo.h"
#include "engine/base/tasks/Frame.h"
#include "scripting/lua/MapObjectCachedValueSource.h"
#include "views/battle/BattleMapView.h"
#include "visuals/defences/BarrierViewController.h"

namespace orvanta {

static const Registered<Barrier> registered;

namespace {

// At home the owner may choose another perk at any time, so only a battle keeps what it has read.
template <class T, class Read> T KeptInBattle(const MapObject& barrier, std::optional<T>& cache, Read read) {
    if (!barrier.IsBattleOrReplay()) return read();
    // A stored 0 or false counts as read, because the optional itself tells whether a value is
    // there.
    return cache ? *cache : cache.emplace(read());
}

} // namespace

Barrier::~Barrier() = default;

int32_t Barrier::PerkCode() const {
    return KeptInBattle(*this, _perkCode, [&] { return Setting("perk_code"); });
}

bool Barrier::SetTargetPosition() const {
    return KeptInBattle(*this, _setTargetPosition, [&] { return GetPerkPropertyBool("SetTargetPosition", false); });
}

int32_t Barrier::PerkSplashRadius() const {
    return KeptInBattle(*this, _perkSplashRadius, [&] { return GetPerkPropertyInt("SplashRadius", 0); });
}

// Without a perk there is no code to look under, so the default is returned without a lookup.
bool Barrier::GetPerkPropertyBool(std::string_view key, bool defaultValue) const {
    return PerkCode() != 0
               ? _valueSource->GetBoolValue(key, *RequestFor(PerkCode(), ConfigSections::units), defaultValue)
               : defaultValue;
}

int32_t Barrier::GetPerkPropertyInt(std::string_view key, int32_t defaultValue) const {
    return PerkCode() != 0
               ? _valueSource->GetIntValue(key, *RequestFor(PerkCode(), ConfigSections::units), defaultValue)
               : defaultValue;
}

void Barrier::Attack(int64_t time) {
    if (!AmmunitionForAttacksIsAvailable()) return;
    ++AttacksCounter;
    DelayAttackBegin();
    // The counter and the delay have already moved, so an attack without a perk or a battle view
    // still counts as one.
    if (!BattleView() || PerkCode() == 0) return CheckAttacks();
    if (auto* perk = As<Perk>(SummonDefender(PerkCode(), time, GetDeployPerkPosition()))) {
        perk->DefenderPerk = true;
        perk->Summoner = this;
        StartNextAttackCooldownTimer(AttackTimeLenghtSec_ForRender()).Forget();
    }
    CheckAttacks();
    auto* view = ControllerAs<BarrierViewController>();
    // `last` is worked out after the counter went up, so it tells whether this attack used the
    // last shot. The token is fetched after the timer was started, since the timer replaces the
    // source.
    if (view) view->OnStartPerkDeploy(/*last=*/!AmmunitionForAttacksIsAvailable(), _nextAttackCooldownCts.Token());
}

void Barrier::PerkDeployed(Perk& perk, int64_t time) {
    if (BattleMapView* view = BattleView()) view->InstantiateShipEffect(&perk);
}

// Fills the bubble from 0 to 1 over `cooldown` seconds. When no further attack is available there
// is nothing to wait for, and the bubble is removed instead.
Task<> Barrier::StartNextAttackCooldownTimer(float cooldown) {
    if (PlatformHelper::IsReplayChecker || !ProgressBblMgr::Initialized) co_return;
    if (!GameObject() || !AmmunitionForAttacksIsAvailable()) co_return ReleaseNextAttackCooldownBubble();
    ReleaseNextAttackCooldownCts();
    _nextAttackCooldownCts = CancellationSource::Create({MapObjectToken});
    // The loop keeps its own token: a later call replaces the member, and the old loop must watch
    // the source it was started with.
    const CancellationToken token = _nextAttackCooldownCts.Token();
    if (!_nextAttackCooldownBubble) CreateBubble();
    for (float elapsed = 0; _nextAttackCooldownBubble; elapsed += Time::Delta()) {
        // With a cooldown of 2, half a second gives 0.25. A cooldown of 0 goes straight to 1
        // without a division.
        _nextAttackCooldownBubble->CurrentValue = elapsed < cooldown ? elapsed / cooldown : 1;
        if (elapsed >= cooldown) break;
        co_await Frame::Next();
        // Returns rather than breaks, because the release below the loop would hit the source of a
        // newer timer.
        if (token.IsCancelled()) co_return;
    }
    // Only the source goes; the full bubble stays until the next attack reuses it or the state
    // changes.
    ReleaseNextAttackCooldownCts();
}

void Barrier::CreateBubble() {
    _nextAttackCooldownBubble = CreateLifetimeBar(0);
}

// The source goes first, so that a waiting timer is told to stop before its bar is taken away.
void Barrier::ReleaseNextAttackCooldownBubble() {
    ReleaseNextAttackCooldownCts();
    ReleaseBar(_nextAttackCooldownBubble);
}

MapObject::Names Barrier::GetAvailableActions() {
    Names actions = TowerWithLimitedShots::GetAvailableActions();
    std::erase(actions, "set_barrier_perk");
    return actions;
}

std::vector<UnitParams> Barrier::GetChildrenParams() const {
    std::vector<UnitParams> children = TowerWithLimitedShots::GetChildrenParams();
    AddChild(children, PerkCode());
    return children;
}

// The perk's own selector is preferred, and the tower's is passed as the default.
std::string Barrier::GetRadiusPrefabCode() const {
    const Dictionary* perk = PerkCode() != 0 ? ConfigQueryHelper->GetConfigAllUnitsByCode(PerkCode()) : nullptr;
    return DictionaryUtils::GetStringOrDefault(perk, "SelectorPrefabName",
                                               TowerWithLimitedShots::GetRadiusPrefabCode());
}

// In cells: the radius to both sides plus the middle cell. A radius of two cells gives 5, and no
// radius gives 1.
float Barrier::GetMinDiameter() const {
    return static_cast<float>(PerkSplashRadius()) / GlobalConstants::CellSizeUnit * 2 + 1;
}

void Barrier::OnStateChanged() {
    TowerWithLimitedShots::OnStateChanged();
    if (!ObjStateIs<AttackState>()) ReleaseNextAttackCooldownBubble();
    UpdateFillLevel(/*smooth=*/true);
}

void Barrier::AfterInstantiate() {
    TowerWithLimitedShots::AfterInstantiate();
    // A freshly made view jumps to its level; later changes of state go there smoothly.
    UpdateFillLevel(/*smooth=*/false);
}

// The view knows only charged or empty, so any level above 0 looks the same. Its last argument has
// the opposite sense of `smooth`.
void Barrier::UpdateFillLevelImpl(float level, bool smooth) {
    if (auto* view = ControllerAs<BarrierViewController>()) view->OnChangeStateForCharge(level > 0, !smooth);
}

void Barrier::Clear() {
    ReleaseNextAttackCooldownBubble();
    TowerWithLimitedShots::Clear();
}

} // namespace orvanta
