/*
 * Joins the rules of an asteroid with its look in one object, so that a change of state can update
 * both. Questions about capture and campaigns build on one another, from the class and the state
 * up to CampaignAsteroidAvailable, and the drawing methods choose by their answers. Clicks travel
 * from the bubble to this object and on to its two callback events, with the asteroid as the
 * argument. A derived class changes layers and the colour of the ring through the virtual methods
 * and keeps the rest.
 */
#pragma once

#include "battle/buildings/BuilderMapObject.h"
#include "config/GlobalConstants.h"
#include "config/Names.h"

namespace orvanta {

class ActionBase;
class AsteroidBubble;
class AsteroidViewController;
class GetAsteroidGUIParamsAction;
class SelectAsteroidHelper;
// The underlying type is given so that the enum can be returned by value without its header; it
// has to match the definition.
enum class AsteroidObjectType_ENUM : int32_t;

// An asteroid of the global map: the player's own, one with a resource, or one of a campaign. The rules fill its
// bubble: it runs their commands dry and shows the parameters that they write.
class Asteroid : public BuilderMapObject {
public:
    static constexpr float MOVE_INTERVAL_BETWEEN_ASTEROIDS = 2;
    // These numbers are compared with State() and also with states parsed from saved text in
    // SetPreviousEffect, so changing one changes the meaning of saved data.
    static constexpr int32_t EMPTY_ASTEROID_STATE = 6, ACTIVE_CAMPAIGN_ASTEROID_STATE = 7,
                             ACTIVE_BOSS_CAMPAIGN_ASTEROID_STATE = 10;
    Asteroid();
    ~Asteroid() override;
    // The events belong to the asteroid and not to the bubble, so their subscribers stay when the
    // bubble goes back to the pool and another one comes.
    Event<MapObject&> OnAsteroidBubbleClickedCallback, OnAsteroidButton2ClickedCallback;

    // What it is: Asteroid.cpp
    bool IsPlayerAsteroid() const { return HasClass(ObjectClasses::PlayerAsteroid); }
    bool IsResourceAsteroid() const { return HasClass(ObjectClasses::ResourceAsteroid); }
    bool IsAsteroidCaptured() const;
    bool CapturedByPirates() const;
    // A resource asteroid is an enemy until it is captured, whether pirates hold it or not.
    bool IsEnemyAsteroid() const { return IsResourceAsteroid() && !IsAsteroidCaptured(); }
    bool AvailableCCLevel() const;
    bool BossCampaignIsActive() const;
    // Ends with the campaign_end of the settings, while the next method ends with the time "at"
    // stored for this asteroid in the player's world. The two can differ, so one may be true when
    // the other is not.
    bool BossCampaignIsActiveNow() const { return BossCampaignIsActiveInternal(ItemInt("campaign_end")); }
    bool BossCampaignIsActiveOnAsteroid() const { return BossCampaignIsActiveInternal(OurValue("at")); }
    bool BossCampaignIsActiveInternal(int32_t at) const;
    bool BossAsteroidIsCaptured(int32_t state) const;
    bool CampaignAsteroidAvailable() const;
    // CampaignAsteroidAvailable is also true for a boss campaign, which is why that case is taken
    // out here.
    bool IsActiveCampaignAsteroid() const { return CampaignAsteroidAvailable() && !BossCampaignIsActive(); }
    bool CampaignCompleted() const;
    bool IsLockedOrNext() const;
    // It is static so that a configuration can be judged without an asteroid object; the next
    // method passes the asteroid's own properties.
    static bool CheckIsAvailableByAvailabilityPeriodAnCcLevel(const Dictionary* config,
                                                              bool resultIfNoAvailabilityPeriod,
                                                              std::optional<int32_t> ccLevel);
    bool IsAvailableByAvailabilityPeriodAndCcLevel(std::optional<int32_t> ccLevel) const;
    bool ShouldResetAsteroidByAvailability() const;
    bool WonMissionOnThisAsteroid() const;

    std::string GetAsteroidName(bool visit) const;
    static std::string GetAsteroidNameByID(std::string_view id, bool visit);
    static int32_t Renames(std::string_view id, bool visit);
    static std::string GetAsteroidIdByCode(int32_t code); // "" when there is none
    static std::string TextOfCapture(int32_t code);       // by pirates
    std::string GetAsteroidBuildingCode() const;
    std::string GetAsteroidExtractorCode() const { return ItemText("extractor_code"); }
    // This runs a command dry on every call, so keep the result rather than asking repeatedly.
    int32_t GetMissionCode() const { return GetAsteroidMissionCode(Code(), State(), ObjectId()); }
    static int32_t GetAsteroidMissionCode(int32_t code, int32_t state, int32_t objectId); // -1 when there is none

    MapObjectType GetObjectType() const override { return MapObjectType::Asteroid; }
    void OnStateChanged() override;
    void SetObjStateBasedOnState() override;
    void ExecuteOnFinish(bool process) override;

    // How it looks: Asteroid.View.cpp
    virtual std::string_view BubblesLayer() const { return GlobalConstants::CampaingAsteroidsBubblesLayer; }
    virtual std::string_view AsteroidsMapLayer() const { return GlobalConstants::AsteroidsMapLayer; }
    virtual bool IsRedCircleSelection() const;
    AsteroidViewController* ViewController() const;
    bool IsVisible() const;
    bool AsteroidAnimationIsPlaying() const;
    std::string GetCodeForEffect() const;
    AsteroidObjectType_ENUM GetAsteroidDefaultAnimationState() const;
    void UpdateAsteroidObjects(bool forceDelete);
    void TurnOnSelectEffect(bool isEnemy);
    void TurnOffSelectEffect();
    void InstantiateNewEventEffect();
    void SetPreviousEffect(std::span<const std::string> data); // its id, state and availability, as they were saved
    void RestartCapsuleLanding();
    void SwitchWireframeObject(bool in_active, Material* in_material);

    Ref<GetAsteroidGUIParamsAction> GetGuiParamsAction() const; // it has been run dry
    Ref<ActionBase> GetAsteroidOnClickAction() const;           // none when a click does nothing
    AsteroidBubble* Bubble() const;
    virtual void SetupAsteroidBubble();
    void SubscribeToOnAsteroidBubbleClick();
    void UnsubscribeToOnAsteroidBubbleClick();
    void OnAsteroidBubbleClicked() { OnAsteroidBubbleClickedCallback(*this); }
    void OnAsteroidButton2Clicked() { OnAsteroidButton2ClickedCallback(*this); }

    void OnSelectedChanged() override;
    // An asteroid has a single bubble of its own, so the name, level and progress bubbles of the
    // base class are switched off by empty overrides.
    void UpdateNameLevelBubble() override {}
    void UpdateProgressBubble() override {}
    void UpdateAsteroidBubble() override;
    void ReturnAsteroidBubbleToPool() override;
    std::string FindPrefabCode(bool buildingProcessPrefab) const override;
    ObjectPrefabType GetPrefabType() const override;
    void AfterInstantiate() override;
    Vector3 GetInstantiatePosition() const override;
    Vector3 GetTutorialPosition() const override;
    void Clear() override;

private:
    int32_t OurValue(std::string_view key) const;
    // Also true for an emptied boss asteroid while its campaign runs, although its state object is
    // not the captured one. Drawing code should ask this and not IsAsteroidCaptured alone.
    bool ShowsExtractor() const { return IsAsteroidCaptured() || BossAsteroidIsCaptured(State()); }
    Ref<ActionBase> OnClickActionOf(const GetAsteroidGUIParamsAction& params) const;

    // True while the handlers are on the current bubble; it guards against adding them twice.
    bool _asteroidBubbleClickSubscribed = false;
    // The last time of change that refreshed the bubble. It starts at 0, so an asteroid without a
    // change does not trigger a refresh.
    int32_t _lastBaseChangeCheck = 0;
    // Null until the first selection and again after Clear.
    Ref<SelectAsteroidHelper> _selectAsteroid;
    // Empty until SetPreviousEffect stores what stood here before; while empty, the current
    // building is used.
    std::string _previousBuildingCode;
};

class ZergAsteroid : public Asteroid { // of the zerg campaign's map
public:
    ~ZergAsteroid() override;
    std::string_view BubblesLayer() const override { return GlobalConstants::CampaingAsteroidsRuzozBubblesLayer; }
    std::string_view AsteroidsMapLayer() const override { return GlobalConstants::AsteroidsRuzozMapLayer; }
    // Red marks an open ordinary campaign here. Unlike in the base class, an enemy resource or a
    // boss campaign does not turn the ring red.
    bool IsRedCircleSelection() const override { return IsActiveCampaignAsteroid(); }
};

} // namespace orvanta
