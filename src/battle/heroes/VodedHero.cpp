/*
 * Gives Voded's aura its two sides, less damage and a glow. The reduction is worked out afresh for
 * every hit from the distance to him and does not depend on the glow. The glow follows the perk
 * effect: enabling it compares the attackers in range with those recorded in
 * _unitColorSchemeDictionary and passes on only the differences, and disabling or clearing
 * releases them all. That dictionary must therefore match the units that were told to glow.
 */
#include "battle/combat/UnitParams.h"
#include "battle/heroes/Hero.h"
#include "battle/perks/HeroPerk.h"
#include "config/ConfigQueryHelpers.h"
#include "core/collections/DictionaryUtils.h"
#include "engine/base/ClassInfo.h"
#include "visuals/perks/IVodedLikeBuffRenderUser.h"
#include "visuals/selection/BuffHighlightColorSchemeHolder.h"

namespace orvanta {

// The attackers around Voded take less damage as long as he lives. His perk only lets them glow.
class VodedHero : public GlowingHero {
public:
    static constexpr auto DefaultBuffColorScheme = BUFF_HIGHLIGHT_TYPE_ENUM::VODED_AURA;

    int32_t GetPerkAuraValue(std::string_view propertyName) const {
        return DictionaryUtils::GetIntOrDefault(ConfigQueryHelper->GetConfigHeroPerkByCode(PerkCode()), propertyName,
                                                0);
    }
    // A buffed property comes first; the perk's own value is only the default.
    int32_t AuraRadius() const { return GetBuffedProperty("AuraRadius", GetPerkAuraValue("AuraRadius")); }
    int32_t AuraDmgReduction() const { return GetPerkAuraValue("AuraDmgReduction"); }
    // The square is worked out on the first call and kept, so a radius of 6 is stored as 36. The
    // -1 means that it is not known yet.
    int32_t AuraRadiusSqr() const {
        return _auraRadiusSqr >= 0 ? _auraRadiusSqr : _auraRadiusSqr = AuraRadius() * AuraRadius();
    }
    // A perk with an AttackSpeed of 0 counts as used from the start.
    bool UsedPerk() const override { return GetPerkAuraValue("AttackSpeed") == 0 || Hero::UsedPerk(); }
    bool HasAura() const override { return true; }

    int32_t GetDamageAfterResist(MapObject* obj, int32_t damage) override {
        // The division drops the fraction of the reduction: at 15 percent, 99 damage loses 14, not
        // 14.85, and 85 remain.
        return IsUnderAura(obj, AuraRadiusSqr()) ? damage - damage * AuraDmgReduction() / 100 : damage;
    }

    void DealDamage(int64_t time, MapObjectType favouriteTarget) override {
        TryApplyKronosAttackPerk(time);
        Hero::DealDamage(time, favouriteTarget);
    }

    void DealSplashDamage(int64_t time, MapObjectType favouriteTarget) override {
        TryApplyKronosAttackPerk(time);
        Hero::DealSplashDamage(time, favouriteTarget);
    }

    std::vector<UnitParams> GetChildrenParams() const override {
        std::vector<UnitParams> children = Hero::GetChildrenParams();
        // The Kronos perk joins the children only when the property enables it.
        if (GetProperty("EnableKronosAttackPerk")) AddChild(children, GetBuffedProperty("KronosPerkCode"));
        return children;
    }

    void EnablePerkEffect(HeroPerk& perk) override {
        GlowingHero::EnablePerkEffect(perk);
        CheckForAuraBuffOnNearUnits();
    }

    void DisablePerkEffect(HeroPerk& perk) override {
        GlowingHero::DisablePerkEffect(perk);
        RemoveAllAuraBuffUnits();
    }

    void Clear() override {
        Hero::Clear();
        ReleaseBuffHiglightEffectFromAllUnits();
    }

private:
    void CheckForAuraBuffOnNearUnits() {
        for (const Objects* list : Army(Side::Attackers)) CheckForAuraBuffOnNearUnitsForList(*list);
    }

    // Brings the glow of one list up to date. Repeated calls are harmless, because a unit whose
    // place and record agree is left alone.
    void CheckForAuraBuffOnNearUnitsForList(const Objects& list) {
        auto* view = ControllerAs<IVodedLikeBuffRenderUser>();
        // Changes are gathered first, so that the view gets each group in one call.
        std::vector<Ref<Unit>> entering, leaving;
        for (const Ref<MapObject>& object : list) {
            Unit* unit = AsUnit(object.get());
            if (!unit || unit->GetObjectType() != MapObjectType::Unit || unit->IsDefender()) continue;
            // A destroyed unit counts as outside wherever it lies, so a glowing one is released.
            const bool inside = !unit->IsDestroyed() && GetDistanceToPos(unit->Position()) <= AuraRadiusSqr();
            if (inside != _unitColorSchemeDictionary.Contains(unit)) (inside ? entering : leaving).emplace_back(unit);
        }
        if (view && !entering.empty()) view->AddUnitsToBuffSystem(entering);
        if (view && !leaving.empty()) view->RemoveUnitsFromBuffSystem(leaving);
        const BUFF_HIGHLIGHT_TYPE_ENUM type = view ? view->BuffHiglightType() : DefaultBuffColorScheme;
        for (const Ref<Unit>& unit : entering) {
            // The scheme is stored with the unit, because the release must name the one that was
            // applied even if the view would now give another.
            _unitColorSchemeDictionary.Set(unit.get(), {unit.get(), type});
            unit->ApplyBuffHiglightEffect(type, /*withListAdd=*/true);
        }
        for (const Ref<Unit>& unit : leaving) {
            // The release reads the scheme from the record, so the record goes last.
            unit->ReleaseBuffHiglightEffect(_unitColorSchemeDictionary[unit.get()].Type);
            _unitColorSchemeDictionary.Remove(unit.get());
        }
    }

    void RemoveAllAuraBuffUnits() {
        ReleaseBuffHiglightEffectFromAllUnits();
        if (auto* view = ControllerAs<IVodedLikeBuffRenderUser>()) view->RemoveAllUnitsFromBuffSystem();
    }

    // Emptying the dictionary at the end means that a second call releases nothing twice.
    void ReleaseBuffHiglightEffectFromAllUnits() {
        for (const auto& [key, glow] : _unitColorSchemeDictionary) {
            if (glow.Bearer) glow.Bearer->ReleaseBuffHiglightEffect(glow.Type);
        }
        _unitColorSchemeDictionary.Clear();
    }

    // The map's key serves for lookup; Bearer is what the final release goes through, after a test
    // that it is still set.
    struct Glow {
        Handle<Unit> Bearer;
        BUFF_HIGHLIGHT_TYPE_ENUM Type{};
    };

    mutable int32_t _auraRadiusSqr = -1;
    OrderedMap<const Unit*, Glow> _unitColorSchemeDictionary;
};

static const Registered<VodedHero> registered;

} // namespace orvanta
