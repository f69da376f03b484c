#pragma once

#include "ui/boxes/OpenObjectSetupData.h"
#include "views/base/BuilderMapView.h"

namespace orvanta {

class LandSkinsHelper;
class ModulesHighlight;
class Timers;
class UpgradeBubbles;

// The player's own base. It builds the base from his world, finishes the work that fell due while he was away, and from
// then on follows every change of the world. Each group of functions names the file that holds it.
class HomeMapView : public BuilderMapView {
public:
    using Notices = std::vector<OpenObjectSetupData>;
    using ObjectCallback = Callback<void(MapObject*)>;
    // The list is shared because routines add to it after their caller has returned.
    using SharedObjects = std::shared_ptr<MapObjectList>;

    static constexpr std::string_view RubinKey = "rubin_till", GalacticPortItemSeenKey = "gp_seen";

    HomeMapView();
    ~HomeMapView() override;

    // The base has followed the changes by then.
    Event<const Changes&> OnApplyChanges;
    Event<> RestPointsChanged;
    // It is the land whose trial has ended, while the player is still to be told.
    std::optional<std::string> DemoExpiredSkinId;

    // HomeMapView.cpp: loading, timers and leaving
    void ProcessWorldBeforeInit() override;
    // Gives false when the base stands on no land whose trial has ended.
    bool NoteExpiredLand();
    Task<> Init() override;
    Task<> CreateObjectsCleanHelper(Token token) override;
    Task<PrepareFirstToolResult> PrepareFirstTool(Token cancellationToken) override;
    void Dispose() override;
    using MapView::RegisterTimers;
    void RegisterTimers(std::type_index kind, const ListOf<ITimer>& timers) override;
    void AddPassPromoTimers();
    void AddOffersTimer();
    void UpdateDailyActivityCustomMapView() override;
    void UpdateOrvantaPassBubble() override;
    void UpdatesOnTutorialComplete();
    void ShowModulesNotification();
    void ResetDonateData();
    Ref<ToolBase> CreateAsteroidsTool() override;
    Ref<ToolBase> CreateRuzozAsteroidsTool() override;

    // HomeMapView.Changes.cpp; WorldChangesApplier does the work
    void ApplyChanges(const Changes& changes);

    // HomeMapView.Refresh.cpp: what is renewed over several frames
    // It gives the factory that was rebuilt together with the object, if any, and tells `cb` the same.
    Task<Ref<MapObject>> UpdateObjAfterUpgrade(int32_t objKey, SharedObjects objectSetForBuildingAction,
                                               ObjectCallback cb, bool checkModuleOverridePrefabCode);
    void UpdateUpgradeBubbles();
    Task<> UpdateAsteroids(Token cancellationToken);

    // HomeMapView.Notices.cpp: what is new for the player
    Notices SeeNewItems(bool checkCcCannon);

private:
    friend class WorldChangesApplier;

    Timers& OwnTimers();
    Task<> Initialize(World mapObjectsWorld, World unitsWorld, Token cancellationToken);
    void AddTimer(const Ref<ITimer>& timer);
    void ShowHeroDrones(bool areNew);
    void ReleaseHeroDrones();
    void CheckRestPoints();
    void ExecuteCheckRestPoints();
    Task<> CheckRestPointsRoutine(Token cancellationToken);
    void GreetPlayer(bool restored, Token cancellationToken);

    // HomeMapView.DueWork.cpp
    void ExecuteActionsForBuildingsAndAsteroids(const World& world);
    void FinishAsteroid(const std::string& id, const std::vector<std::string>& storages);
    void SendCommandCenterLevels(const Dictionary& item);

    void UpdateAfterNewBuilding(MapObject& newMapObj);
    void IntroduceToBaseTool(MapObject& newMapObj);
    void WithdrawFromBaseTool(MapObject& obj);
    void UpdatesForRemovingObject(const std::vector<CostValueType>& resourcesChanged, int32_t objKey, int32_t oldCode,
                                  int32_t specialResourceAdded);
    void UpdateRemoveObject(MapObject& removeObject);

    Task<> RebuildViewInPlace(Ref<MapObject> obj, Token token);
    MapObject* SelectedObject() const;
    void RefreshHintsAfterUpgrade(MapObject& obj);
    Task<> UpdateAfterCommandCenterUpgrade(Token token);
    Task<> UpdateUpgradeBubblesRoutine(Token cancellationToken);
    Task<> SetupRuzozObjects();

    const Dictionary* ReachedItem(int32_t classId) const;
    void SeeNewUnits(Notices& newObjectsToSee);
    void SeeNewBuildingKinds(const Dictionary* previousItem, const Dictionary* ccConfig, Notices& newObjectsToSee);
    void AddUnlockedBuildings(Notices& newObjectsToSee);
    static void ControlCcCannonItem(const Dictionary* previousItem, const Dictionary* currentItem,
                                    Notices& newObjectsToSee);
    void CheckGalacticPortNewObject(const Dictionary* ccConfig, Notices& newObjectsToSee);
    void ShowNewItemsAndRubin();
    // Gives false when the rubin is not known, and nothing is to be shown.
    bool AddRubinNotice(Notices& newObjectsToSee);
    void SaveRubinTill();

    LateService<LoggerOf<HomeMapView>> _logger{_container};
    LateService<UpgradeBubbles> _upgradeBubbles{_container};
    LateService<LandSkinsHelper> _landSkinsHelper{_container};
    Ref<Timers> _timers;
    RunSlot _upgradeBubblesCancellationTokenSource;
    Ref<ModulesHighlight> _modulesHighlight;
    std::map<int32_t, Ref<Unit>> _heroDrones;
    std::deque<Changes> _changesToApply;
    bool _isApplyingChanges = false;

    BOOST_DESCRIBE_CLASS(HomeMapView, (BuilderMapView), (), (), ())
};

} // namespace orvanta
