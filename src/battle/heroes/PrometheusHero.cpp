/*
 * Runs the two forms of Prometheus's perk. Casting a poison or EMP perk calls units at set
 * intervals and hides him until AfterCastUnitPerk, while deploying a perk whose unit is a
 * self-directed arc bullet launches a volley. Both ways get their units from Call and put them in
 * a DeployWaitingState that holds their time and cell. The rockets also share one target list, and
 * the view receives their expected impacts.
 */
#include "battle/ai/BattleStates.h"
#include "battle/heroes/Hero.h"
#include "battle/projectiles/ArcBullet.h"
#include "config/ClassIds.h"
#include "config/ConfigQueryHelpers.h"
#include "config/GlobalConstants.h"
#include "core/collections/DictionaryUtils.h"
#include "engine/base/ClassInfo.h"
#include "visuals/heroes/HeroPrometheusWithRocketLauncherViewController.h"

namespace orvanta {

// Prometheus casts clouds or a volley of rockets, by his perk. Nobody can aim at him while he calls units.
class PrometheusHero : public GlowingHero {
public:
    int32_t PerkCastDurationMs() const override { return AttackerHeroCastingStatePeriod(); }
    void CastPerk() override { CastPerkPrometheus(); }
    void AfterCastUnitPerk() override { SetPrometheusHeroIgnoreDamage(false); }

    // Perks whose unit is not such a rocket pass through here without effect.
    void PerkDeployed(int64_t time) override {
        if (PrometheusUnitsAreRockets()) PrometheusFireRockets(time);
    }

private:
    // Damage is kept off him by hiding him, so the two calls must stay paired: one when the cast
    // begins, one in AfterCastUnitPerk.
    void SetPrometheusHeroIgnoreDamage(bool ignoreDamage) { SetIsHidden(ignoreDamage); }
    int32_t RocketCode() const { return GetBuffedProperty("unit_code_on_cast_perk", -1); }

    void CastPerkPrometheus() {
        const Dictionary* perk = ConfigQueryHelper->GetConfigHeroPerkByCode(PerkCode());
        const int32_t classId = DictionaryUtils::GetIntOrDefault(perk, "class_id", 0);
        // Other perk classes call no units at this point.
        if (classId == GlobalConstants::HeroesPerksClassIds::HeroPoisonPerk ||
            classId == GlobalConstants::HeroesPerksClassIds::HeroEmpPerk)
            SpawnPrometheusHeroPerk(perk, LastActionAt);
    }

    void SpawnPrometheusHeroPerk(const Dictionary* perkConfig, int64_t time) {
        const auto read = [&](std::string_view key) { return DictionaryUtils::GetIntOrDefault(perkConfig, key, 0); };
        const int32_t code = read("unit_code_on_cast"), count = read("units_count_on_cast");
        if (code < 1) return;
        // He hides only when at least one unit is due.
        SetPrometheusHeroIgnoreDamage(count > 0);
        // With time 1000, a delay of 300 and an interval of 200, three units are due at 1300, 1500
        // and 1700.
        int64_t at = time + read("units_deploy_delay_on_cast");
        for (int32_t i = 0; i < count; ++i, at += read("units_deploy_interval_on_cast")) {
            // A lone unit starts on his own cell; several take neighbour cells by their index.
            const Int2 cell = count == 1 ? Position() : NeighbourCell(i);
            Unit* unit = Call(code, at, cell);
            if (!unit) return;
            unit->SetState(New<DeployWaitingState>(*unit, at, cell));
        }
    }

    bool PrometheusUnitsAreRockets() const {
        return DictionaryUtils::GetIntOrDefault(ConfigQueryHelper->GetConfigAllUnitsByCode(RocketCode()), "class_id",
                                                0) == GlobalConstants::BulletsClassIds::ArcBulletSelfDirected;
    }

    void PrometheusFireRockets(int64_t time) {
        if (DefenderHero) return;
        // The list outlives a volley, so it is emptied before the new one picks its targets.
        PrometheusHeroBulletTargets->clear();
        std::vector<std::pair<Handle<BattleMapObject>, int64_t>> impacts;
        // Without configured values, a volley at time 1000 has rockets due at 1666, 2166 and 2666.
        int64_t at = time + GetBuffedProperty("units_deploy_delay_on_start_cast_perk", 666);
        for (int32_t i = 0; i < GetBuffedProperty("units_count_on_cast_perk");
             ++i, at += GetBuffedProperty("units_deploy_interval", 500)) {
            // The remainder wraps the index, so a volley larger than the offset table uses its
            // cells again.
            const Int2 cell = Position() + DeployOffsets[i % DeployOffsets.size()];
            auto* rocket = As<ArcBulletSelfDirected>(Call(RocketCode(), at, cell));
            // A rocket that could not be called leaves a gap: the others keep their times and
            // cells.
            if (!rocket) continue;
            // The rocket needs the shared list before it looks for a target, or it could not take
            // the earlier choices into account.
            rocket->RememberTargetsIn(PrometheusHeroBulletTargets);
            rocket->OverrideTarget = rocket->GetTarget();
            // The impact is the deploy time plus AttackSpeed: 1666 and 900 give 2566. A rocket
            // without a target reports none.
            if (rocket->OverrideTarget)
                impacts.emplace_back(As<BattleMapObject>(rocket->OverrideTarget.Get()), at + rocket->AttackSpeed());
            rocket->SetState(New<DeployWaitingState>(*rocket, at, cell));
        }
        if (auto* view = ControllerAs<HeroPrometheusWithRocketLauncherViewController>())
            view->OnStartSpecialAbilityRocketLaunch(impacts);
    }

    Unit* Call(int32_t code, int64_t at, Int2 cell) {
        Unit* unit =
            Summon({.Code = code, .At = at, .Cell = cell, .DefaultCell = Position(), .Defender = IsDefender()});
        if (!unit) return nullptr;
        unit->Summoner = this;
        unit->SetPosition(cell);
        return unit;
    }

    // The rockets of one volley share this list, so that they spread over different targets.
    std::shared_ptr<Candidates> PrometheusHeroBulletTargets = std::make_shared<Candidates>();
};

static const Registered<PrometheusHero> registered;

} // namespace orvanta
