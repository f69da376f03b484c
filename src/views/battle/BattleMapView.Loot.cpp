/*
 * Shows the crystal and the rubin won in a battle, and tells whether the stores are full. Each
 * drop has a job: its Begin method gives the former object back to the pool, kills the former job
 * and starts a routine, which yields once before it requests anything. The routine leaves the
 * pooled object in a member, and the Return method empties that member, so a repeated call finds
 * nothing to give back. An object has to go back with the same codes and prefab type as it was
 * requested with.
 */
#include "views/battle/BattleMapView.h"

#include "config/ConfigQueryHelpers.h"
#include "config/GlobalConstants.h"
#include "config/Names.h"
#include "config/texts/BattleString.h"
#include "core/collections/DictionaryUtils.h"
#include "core/tasks/Job.h"
#include "debug/console/DebugTool.h"
#include "localisation/L10N.h"
#include "model/world/CrystalType.h"
#include "model/world/LibModel.h"
#include "render/pools/MasterAudioHelper.h"
#include "render/pools/ObjectsPool.h"
#include "views/battle/BattleViewHelperBase.h"
#include "visuals/effects/CrystalDropEffectViewController.h"

namespace orvanta {

namespace {

constexpr const char* CrystalDropCode = GlobalConstants::CrystalDropEffectPrefabCode;
constexpr const char* CrystalBubbleCode = GlobalConstants::ResourceCounterBubbleCode;

} // namespace

// Compares the amount that TakeLoot has worked out with the limit in the user's section. Equality
// counts as full: with a limit of 5000, an amount of 5000 gives true and 4999 gives false.
bool BattleMapView::MineralsFull() const {
    return MineralsAfter >= _libModel->GetFromOurWorldNoDry(WorldSections::User, "limits", "minerals");
}

bool BattleMapView::UraniumFull() const {
    return UraniumAfter >= _libModel->GetFromOurWorldNoDry(WorldSections::User, "limits", "uranium");
}

bool BattleMapView::GoldOreFull() const {
    return GoldOreAfter >= _libModel->GetFromOurWorldNoDry(WorldSections::User, "limits", "gold_ore");
}

int32_t BattleMapView::At() const {
    return ViewHelper->At;
}

Ref<BattleActionBase> BattleMapView::GetBattleAction(const std::optional<RevengeT>& revenge_t, bool forDryMode) {
    return ViewHelper->GetBattleAction(*this, revenge_t, forDryMode);
}

void BattleMapView::UpdateAndNotifyShield(int32_t shield_seconds) {
    using Texts = GlobalConstants::BattleString;
    // The new value is stored even when no message follows, so a repeated update with the same
    // seconds stays silent.
    if (std::exchange(ShieldSeconds, shield_seconds) == shield_seconds) return;
    if (!DebugTool::ShowShieldActivationAfterAttackMessage || !ActiveTool()) return;
    const std::string& text =
        _libModel->StreamingReplay ? Texts::ShiledActivatedForHours : Texts::OpponentShiledActivatedForHoursNew;
    // The division drops the rest of an hour: 7200 and 10799 seconds both read as 2.
    ActiveTool()->ShowMessage(L10N::Format(text, {std::to_string(shield_seconds / 3600)}));
}

// The drops fall where the last building fell. They only show what the battle command has decided.

void BattleMapView::BeginCrystalJob() {
    // This has to come before the new routine, which overwrites the handle; the old effect could
    // then no longer be given back.
    ReturnCrystalToPool();
    JobHelper::kill_job(_crystalJob);
    _crystalJob = Job::make(CrystalRoutine());
}

Routine BattleMapView::CrystalRoutine() {
    // Keeps the view alive while the routine is suspended. The callback holds a copy of its own.
    const Ref self(this);
    co_yield {};
    const Task<> request = ObjectsPool::instance().request_obj_instance_async(
        CrystalDropCode, "1", _lastBuildingDestroyedPos, {}, ObjectPrefabType::Effect, CancellationToken,
        [self](Handle<SceneObject> effect) { self->_crystalDropEffect = effect; });
    co_yield Step::After(request);
    MasterAudioHelper::Play2DSound("buildings", "drop_crystal");
    if (_crystalDropEffect) {
        // In a test battle a chosen TestCrystal goes before the battle's own crystal; elsewhere it
        // is ignored.
        const CrystalType type = _libModel->TestBattle ? TestCrystal.value_or(Crystal) : Crystal;
        if (auto* drop = _crystalDropEffect->GetComponent<CrystalDropEffectViewController>())
            co_yield Step::After(drop->SetupAnimationByCrystalType(type, _lastBuildingDestroyedHeight));
        TestCrystal.reset();
    }
    ReturnCrystalBubbleToPool();
}

void BattleMapView::ReturnCrystalToPool() {
    // The member is emptied before the effect is released, so nothing can reach the effect through
    // it afterwards.
    if (SceneObject* effect = std::exchange(_crystalDropEffect, {}).Get()) {
        if (auto* drop = effect->GetComponent<CrystalDropEffectViewController>()) drop->Release();
        ObjectsPool::instance().disable_obj(effect, CrystalDropCode, "1", ObjectPrefabType::Effect);
    }
    ReturnCrystalBubbleToPool();
}

void BattleMapView::ReturnCrystalBubbleToPool() {
    if (SceneObject* bubble = std::exchange(_crystalBubble, {}).Get())
        ObjectsPool::instance().disable_obj(bubble, CrystalBubbleCode, "1", ObjectPrefabType::Effect);
}

void BattleMapView::BeginRubinJob() {
    ReturnRubinToPool();
    JobHelper::kill_job(_rubinJob);
    _rubinJob = Job::make(RubinRoutine());
}

Routine BattleMapView::RubinRoutine() {
    const Ref self(this);
    co_yield {};
    const Dictionary* rubin = _configQueryHelpers->GetConfigRubinByCode(Rubin);
    if (!rubin) co_return;
    // Kept in a member because ReturnRubinToPool needs the same path later, when Rubin may already
    // name another one.
    _rubinObjCode = DictionaryUtils::GetStringOrEmpty(rubin, "PrefabPath");
    _rubinObj = ObjectsPool::instance().request_obj_instance(_rubinObjCode, "", _lastBuildingDestroyedPos, {},
                                                             ObjectPrefabType::Unknown);
    MasterAudioHelper::Play2DSound("gui", "buy_rubin");
}

void BattleMapView::ReturnRubinToPool() {
    if (SceneObject* rubin = std::exchange(_rubinObj, {}).Get())
        ObjectsPool::instance().disable_obj(rubin, _rubinObjCode, "", ObjectPrefabType::Unknown);
}

} // namespace orvanta
