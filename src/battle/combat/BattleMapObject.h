#pragma once

#include "battle/combat/Hit.h"
#include "battle/objects/MapObject.h"
#include "visuals/bubbles/ProgressBblMgr.h"

namespace orvanta {

class BattleMapView;
class MapObjectValueRequest;
class Unit;
class UniversalDamageViewControllerBase;
enum class BuildingLogAction : int32_t;

// Everything that takes part in a battle has hit points, receives damage and is destroyed once. README.md tells how the
// classes of a battle work together.
class BattleMapObject : public MapObject {
public:
    static constexpr std::string_view ZergPostFix = "_zerg";
    struct DamagePointData {
        Vector3 position;
        float radius = 0;
    };
    struct DestroyEffectCodes {
        std::string DefaultCode, CodeByClassId, CodeByClassIdWithSuffix;
        std::string UnitMovingStateCode; // empty unless a unit died on its way
    };

    // ---- Damage and destruction: BattleMapObject.cpp

    BattleMapObject();
    ~BattleMapObject() override;
    MapObjectType GetObjectType() const override { return MapObjectType::OtherBuilding; }
    Vector3 GetBSLocalScale() const override;

    virtual bool IsDefender() const { return true; }
    bool IsEnemy() const;
    bool IsItAttacker() const; // Only the statistics of the replay checker tell the sides apart by it.
    bool IsZerg() const { return HasClass("ruzoz"); }

    virtual void ReceiveDamage(const Hit& hit);
    int32_t DamageOf(const Hit& hit); // the hit points that it would take
    int32_t ReceiveSplashAmp() const;
    int32_t ApplyPerkDamageCoeff(bool perk, int32_t dmg) const;
    int32_t ApplyDmgReductionCoeff(int64_t time, int32_t damage);
    virtual int32_t ApplyAuraEffect(int32_t damage) { return damage; }
    void SetInvulnerable(int64_t invulnerableTill) { _invulnerableTill = invulnerableTill; }
    void SetupInitialHP();

    void Destroy(int64_t time);
    void OnDestroyed(int64_t time) override;
    void CreatePerk(int64_t time);
    virtual bool NeedFinishLastAction() const; // A shot that is under way lands although its shooter has fallen.
    void CheckFinishLastAction();
    virtual bool UseBulletsVsAir() const { return false; }

    Transform* DamagePoint() const;
    Vector3 DamagePointWorldPos() const;
    Vector3 DamagePosition() const;
    virtual float DamagePointRadius() const { return 0.5f; }
    DamagePointData GetDamagePointData() const { return {DamagePointWorldPos(), DamagePointRadius()}; }
    bool UseEpicDie() const;
    virtual bool NeedPlayOverdamageDieAnimation() const { return _needPlayOverdamageDieAnimation; }
    std::string GetDeadAnimationName() const { return {}; }

    // ---- The bar of hit points and the marks of damage: BattleMapObject.Bar.cpp

    void UpdateHitpointsBubble();
    void RefreshHpProgressBubbleLevel(bool resetCache);
    void SetBlinkToHpProgresBbl();
    void SetValueToHpProgressBbl(float in_value);
    void ReleaseHpProgresBbl() { ReleaseBar(_hpProgressBbl); }
    void SetAlwaysShowHpProgressBbl(bool in_enable);
    void CreateAndInitHpProgressBblWithAlwaysShow();
    void ResetInitialHPForBubble() { _initialHP = -1; }
    float GetLeftHpPart() const;
    virtual bool NoHitpointsBubble() const { return false; }
    virtual bool CanAutoremoveHitpointBubbleOnTimeout() const { return true; }
    virtual std::optional<Color> GetForceColor() const;

    virtual void ApplyUniversalDamageEffect(Vector3 damageCenterPos, int32_t attackerCode, int32_t damage);
    static bool UnitDoesntApplyDamageEffect(int32_t attackerCode);
    void SetUniversalDamage(Vector3 damageCenterPos, int32_t attackerCode);
    void TryInitDamageController();
    void ClearUniversalDamageController();
    bool ForceCantBeApplied() const;

    // ---- What is seen of its end: BattleMapObject.Wreck.cpp

    DestroyEffectCodes GetDestroyEffectCodes(bool forPrewarm) const;
    Task<> ApplyDestroyEffect();
    Task<bool> CreateDestroyEffectOrFalseOnCancelled(std::string code, Vector3 position, Quaternion rotation);
    Task<> ApplySelfDestroyEffect();
    bool IsPerformSpecialDestroy() const;
    Task<> PerformSpecialDestroy();
    void SetForcedSpecialDestroy(bool forced) { _forcedSpecialDestroy = forced; }
    virtual bool CanHaveForcedDestroy() const { return true; }
    Task<> PrewarmDestroyEffects() override;
    Task<> PrewarmSelfDestroyEffects();
    void ClearDestroyEffect();
    void ClearSelfDestroyEffect();
    void ClearSpecialDestroyEffect();
    void ClearDestroy() override;
    void Clear() override;
    void EnableCurrentStateEffects() override;

    virtual void OnEnterDeadState();
    virtual void OnEnterSelfDestroyState();
    int64_t DestroyCooldownMs() const;
    int64_t SelfDestroyCooldownMs() const;
    int64_t DestroyActiveTill() const { return _destroyActiveTill; }
    void SetDestroyActiveTill(int64_t time) { _destroyActiveTill = time; }
    bool IsAnimationPlaying() const override;
    bool CheckDeadAndSelfDestroyStatesAnimation() const;
    virtual bool NeedClearAfterDeath() const;

protected:
    using Bar = Ref<ProgressBblMgr::ProgressBarBubble>;
    struct Summons { // Describes a unit that joins the battle without the player's order.
        int32_t Code = 0;
        int64_t At = 0;
        Int2 Cell;
        Int2 DefaultCell; // The unit comes here when nobody can walk on `Cell`. Unset means `Cell`.
        bool Defender = false;
        bool SetState = false; // It waits for its time; otherwise the summoner deploys it.
        std::optional<Vector3> Point;
        bool Hero = false;
        int32_t SkinClass = 0, SkinCode = 0;
    };
    struct Wreck { // Holds one effect of the pool.
        std::string Code;
        Handle<SceneObject> Instance;
        bool Loading = false;
    };

    static BattleMapView* BattleView();
    bool IsAtHome() const; // The player looks at his own base, and does not edit it.
    static int32_t RowsToEdge(const MapObject& object) { return (object.Height() + 1) / 2 - 1; }
    Ref<MapObjectValueRequest> RequestFor(int32_t code, ConfigSections section) const; // for this object's side
    static int32_t SinceBattleStart(int64_t time);
    static uint32_t SeedAt(int64_t time);        // Whatever a battle draws at this time is seeded with it.
    static Unit* Summon(const Summons& summons); // none: no battle, or an unknown code
    Unit* SummonDefender(int32_t code, int64_t time, Int2 cell) const;
    void LogBuilding(int64_t time, BuildingLogAction action, const MapObject* target = nullptr) const;
    void CountDamage(const Hit& hit, int32_t damage) const;
    static bool ListsClass(std::span<const std::string> classIds, int32_t classId);
    static void AddName(Names& names, std::string name); // once
    void AddChild(std::vector<UnitParams>& children, int32_t code, int32_t skinClass = 0, int32_t skinCode = 0) const;
    std::vector<int32_t> GetIntListProperty(std::string_view key) const; // What is no number is left out.

    // These read a buffed number at the first use. A cache below 0 counts as unread.
    int32_t Cached(int32_t& cache, std::string_view key) const {
        return cache >= 0 ? cache : cache = GetBuffedProperty(key);
    }
    int32_t CachedCells(int32_t& cache, std::string_view key) const {
        return cache >= 0 ? cache : cache = GetCells(key);
    }
    int32_t Cached(std::optional<int32_t>& cache, std::string_view key, int32_t defaultValue = 0) const {
        return cache ? *cache : cache.emplace(GetBuffedProperty(key, defaultValue));
    }
    bool Cached(std::optional<bool>& cache, std::string_view key) const {
        return cache ? *cache : cache.emplace(GetProperty(key));
    }
    int32_t GetCells(std::string_view key) const; // The configuration counts 40 to a cell.

    template <class T> T* ViewPart() const { // Finds a component or an interface on the root of the view.
        SceneObject* view = GameObject();
        return view ? view->GetComponent<T>() : nullptr;
    }
    template <class T> T* ControllerAs() const { return dynamic_cast<T*>(ViewController()); }
    Component* ViewController() const;
    Bar CreateLifetimeBar(float startValue) const;
    static void ReleaseBar(Bar& bar);

    Wreck _destroyEffect, _selfDestroyEffect, _specialDestroyEffect;

private:
    void TakeOverkill(Vector3 damageCenterPos);
    void CreateHitpointsBar();
    Task<bool> LoadWreck(Wreck& wreck, std::string code, Vector3 position, Quaternion rotation, ObjectPrefabType type);
    static void ReturnWreck(Wreck& wreck, ObjectPrefabType type);
    Task<> PrewarmOwnDestroyEffects();
    Task<bool> PrewarmEffect(std::string code, ObjectPrefabType type);

    mutable int32_t _receiveSplashAmp = 0;
    int32_t _initialHP = -1; // The bar is full at this many.
    int64_t _invulnerableTill = 0, _destroyActiveTill = 0;
    bool _needPlayOverdamageDieAnimation = false, _forcedSpecialDestroy = false;
    bool _damageControllerInited = false, m_alwaysShow = false;
    Handle<UniversalDamageViewControllerBase> _damageController;
    mutable Handle<Animation> _destroyAnimationItem;
    Bar _hpProgressBbl;
};

} // namespace orvanta
