#pragma once

#include "battle/perks/HeroPerk.h"

namespace orvanta {

// The player sends a hero against one object. Each hero has its own cooldown for that.
class ControlPerk : public HeroPerk {
public:
    static int32_t GetHeroControlPerkCooldownId(int32_t perkCode, int32_t heroCode) { return perkCode + heroCode; }

    ~ControlPerk() override;
    void SetHeroAndTarget(MapObject* targetForHero, Hero* hero);
    void Deploy(int64_t time) override;
    void AddDeployEntryToLog(int64_t time) override;
    void ActivatePerkEffect() override {}
    void SetLocalCooldown(int64_t time) override;
    void SetGlobalCooldownFor(int64_t time, int32_t perkCode) override;
    void PerformAttack(int64_t time) override;
    void CheckAttackSelfDestruction(int64_t time) override;

    Handle<MapObject> TargetForHero;

private:
    int32_t CooldownId() const { return GetHeroControlPerkCooldownId(Code(), PerkHero->Code()); }
};

} // namespace orvanta
