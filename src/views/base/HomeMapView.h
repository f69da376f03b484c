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
    using SharedObjects = std::shared_ptr<MapObjectList>; // routines add to it after their caller has returned

    static constexpr std::string_view RubinKey = "rubin_till", GalacticPortItemSeenKey = "gp_seen"; // preferences

    HomeMapView();
    ~HomeMapView() override;

    Event<const Changes&> OnApplyChanges; // the base has followed them
    Event<> RestPointsChanged;
    std::optional<std::string> DemoExpiredSkinId; // the land whose trial has ended; the player is still to be told

    // HomeMapView.cpp: loading, timers and leaving
    void ProcessWorldBeforeInit() override;
    bool NoteExpiredLand(); // false: the base stands on no land whose trial has ended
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
    // UpdateObjAfterUpgrade gives the factory that was rebuilt together with the object, or none, and tells `cb` too.
    Task<Ref<MapObject>> UpdateObjAfterUpgrade(int32_t objKey, SharedObjects objectSetForBuildingAction,
                                               ObjectCallback cb, bool checkModuleOverridePrefabCode);
    void UpdateUpgradeBubbles();
    void BeginAsteroidCampaigns(); // those that run, and that his command center opens
    Task<> UpdateAsteroids(Token cancellationToken);

    // HomeMapView.DueWork.cpp: what fights, and storages, are ready in time though he is away. The rest waits for the
    // base, which tells what is new.
    static void FinishWorkFromAfar(bool onlyStorages);

    // HomeMapView.Notices.cpp: what is new for the player
    static Notices UntoldNews; // what he had not heard of when he went into battle; he hears of it afterwards
    Notices SeeNewItems(bool checkCcCannon);    // it marks them as seen
    void AnnounceLevel(const Changes& changes); // that have brought it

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

    void ExecuteActionsForBuildingsAndAsteroids(const World& world);
    void FinishAsteroid(const std::string& id, const std::vector<std::string>& storages);
    void NoteLevels(const Changes& changes);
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
    bool AddRubinNotice(Notices& newObjectsToSee); // false: the rubin is not known, and nothing is to be shown
    void SaveRubinTill();

    LateService<LoggerOf<HomeMapView>> _logger{_container};
    LateService<UpgradeBubbles> _upgradeBubbles{_container};
    LateService<LandSkinsHelper> _landSkinsHelper{_container};
    Ref<Timers> _timers;
    RunSlot _upgradeBubblesCancellationTokenSource;
    Ref<ModulesHighlight> _modulesHighlight;
    std::map<int32_t, Ref<Unit>> _heroDrones; // by class
    std::set<int32_t> _builtClasses;          // of buildings that were built or upgraded while he was away
    std::vector<int32_t> _lostAsteroids;      // codes of those that pirates took while he was away
    std::deque<Changes> _changesToApply;
    bool _isApplyingChanges = false;

    BOOST_DESCRIBE_CLASS(HomeMapView, (BuilderMapView), (), (), ())
};

} // namespace orvanta
