/*
 * Ties the map of a base to what goes on around it: the mode the scene is in, upkeep requests,
 * quests, squad donations and scenery. Requests and signals come in through the public functions,
 * while the private part keeps the state they share, such as counters, flags, jobs and the number
 * of mode changes under way. Modes have public Enter functions and private GoTo functions, whose
 * shape fits the callback of ChangeMode. The class is abstract: a subclass has to supply the two
 * asteroid tools.
 */
#pragma once

#include "views/map/MapView.h"

namespace orvanta {

// A base outside battle, the player's own or a visited one. Each group of functions names the file that holds it.
class BuilderMapView : public MapView {
public:
    BuilderMapView();
    ~BuilderMapView() override;

    bool DoNotGenerateObstaclesTESTONLY = false, DoNotStopTimeTESTONLY = false;
    bool Destroying = false; // tools skip their work meanwhile

    // BuilderMapView.cpp: its frame and its end
    Event<> BuilderTimer; // once a second of the server's clock, on the player's own base
    Event<bool> PauseCallback;
    std::shared_ptr<IPrewarmLoader> GetPrewarmLoader() override;
    Ref<ILandSkinHelper> GetLandSkinHelper() override;
    Task<> AfterViewInited() override;
    void OnFrame() override;
    // The cancellation source _cts ends here, so a subclass that overrides this must call it too,
    // or work that holds its token is not told to stop.
    virtual void Dispose();
    void TouchHandler() override;
    // For this view the map is the buildable area: a cell that exists but cannot be built on
    // counts as outside.
    bool PositionIsInsideMap(const Int2& position) const override { return IsInBuildableArea(position); }
    void SubscribeToEvents();
    void UnsubscribeToEvents();
    void UnsubscribeToModelChangedAndResyncEvents();
    void OnBuilderTimer();
    void UpdateProgressBubbles();
    static void UpdateBubblesForObject(MapObject* obj);
    // Sets the counter to its limit of 30, not to 0, the value a new view starts with.
    void ResetCollectorsCounter() { _collectorsUpdateCounter = COLLECTORS_UPDATE_FREQUENCY; }
    void GameResumedNoResyncHandler();
    void ExecuteOnFinishOrResetAt(MapObject& obj);
    void KillAllTimers(); // of its objects
    void KillAllTimersAndFinishBuildingAnimation(bool forSquadWar);
    void ClearAllObjectsBubbles();
    void KillSpaceportJobs();
    void PausedHandler(bool pause);
    void HalvexConnectionStateChangedHandler(const HalvexConnectionStateChangedSignal& signal);
    int32_t GetSpaceportIdForResource(ResourceType res) const; // 0: none keeps it
    void CheckTimeOut();

    // BuilderMapView.Modes.cpp: one scene shows the base, the campaign maps, the editor ..., each under its root tool
    inline static std::string LastMainBuilderBaseScreeenshot;
    // The type is written with its namespace because the member has the same name. Inside the
    // class the plain name means the member.
    Ref<orvanta::RuzozResourcesTool> RuzozResourcesTool;
    // Null while no asteroid is chosen. The pointer is a plain one and the view's Ref keeps the
    // object, so a caller that wants to hold it longer needs a Ref of its own.
    MapObject* AsteroidToFocus() const { return _asteroidToFocus.get(); }
    void BackToMainBuilderMode();
    Task<> EnterCampaignMode(MapObject* asteroidToFocus = nullptr);
    void EnterCampaignModeAndShowGalacticPort();
    void EnterRuzozCampaignMode(MapObject* asteroidToFocus = nullptr);
    Task<> EnterRuzozBaseMode();
    Task<> EnterRuzozZigguratMode();
    // An empty id is a valid argument and differs from 0, so test whether it has a value before
    // reading it.
    void EnterSquadWarMode(std::optional<int32_t> squadWarId = {});
    Task<> EnterChangeAsteroidMode();
    Task<> EnterEditMode(bool forSquadWar, Ref<SaveData> layoutData, Token token);
    Task<> WaitModeChangeComplete(Token token);
    void SetEditModeZoom();
    void CreateZergResourcesTool();
    void DestroyZergResourcesTool();
    void SaveLastBuilderScreenshot();
    // A subclass must define this function and the next one, or it stays abstract and cannot be
    // created.
    virtual Ref<ToolBase> CreateAsteroidsTool() = 0;
    virtual Ref<ToolBase> CreateRuzozAsteroidsTool() = 0;

    // BuilderMapView.Upkeep.cpp: commands that nobody has to give, or that are given once for many objects
    inline static Event<> OnUpdateDailyActivityEvent;
    // Nothing is rearmed during the call. It only raises a flag, so several calls before the flag
    // is taken down count as one request. Towers have a flag of their own and can be asked for
    // separately.
    void RunRearmAll() { _rearmAllBombs = true; }
    void RunReloadAll() { _reloadAllTowers = true; }
    void ProcessRearmAll();
    void ProcessReloadAll();
    bool ResumeProduction(); // whether any factory went on
    void SyncAllProcessesAndGenerateObstacles();
    void GenerateObstacles();
    void UpdateDailyActivity();
    // An empty hook: a subclass may override it but does not have to, unlike the pure virtual tool
    // functions above.
    virtual void UpdateDailyActivityCustomMapView() {}
    void StartAsteroidCampaignIfNeeded(int32_t objectId, int32_t code, int32_t state) override;
    // Static, so it can be called without a view. It takes the same three numbers as
    // StartAsteroidCampaignIfNeeded; waitingAction is empty by default, so it has to be tested
    // before it is called.
    static void CheckAsteroidCampaign(int32_t objectId, int32_t code, int32_t state,
                                      const Callback<void(int32_t)>& waitingAction = {}); // is told when it starts
    bool UpdateZergCampaignState();
    void UpdateInboxCounter();
    void CheckFBConnection();
    void CheckHasName();

    // BuilderMapView.Quests.cpp
    static constexpr int32_t STAR_BONUS_QUEST_CODE = 3001;
    // Shared by all views and not reset when one is destroyed, so a new view finds the count that
    // the last one left.
    inline static int32_t LastBonusStarsCount = 0;
    Event<> StarBonusQuestStartedEvent;
    void CheckStarBonus() override;
    void TryToStartStarBonusQuest();
    void StartBonusQuest();
    static int32_t NextStarBonusAt(); // server seconds
    bool StarBonusQuestStarted() const;
    bool StarBonusQuestCompleted() const;
    int32_t GetStarsCurrentBonusProgress(int32_t& currentProgress, int32_t& totalProgressValue); // stars gained since
    // No value and an empty list are different answers, and a caller has to tell them apart. The
    // action is passed by non-const reference, so the call may change it.
    std::optional<ListOf<CostValueType>> GetAvailableRewards(GetQuestRewardAction& action);
    void QuestStarteddHandler(int32_t questId);
    void QuestFinishedHandler(int32_t questId);

    // BuilderMapView.Squad.cpp
    Event<> DonateFragmentCallback, DonateSpecialEventResourceCallback, UnitDonateCallback, SquadChanged;
    Event<int32_t> FragmentDonateCallback; // its code
    Event<bool> KickedFromSquad;           // silently
    // The recipient and the donor
    Event<const std::string&, const std::string&> InfoUnitDonated, InfoUnitSquadWarDonated;
    void DonateUnitHandler(const DonateUnitSignal& signal);
    // The same response type also reaches the fragment and special event handlers below. The
    // compiler therefore cannot notice when a response goes to the wrong one.
    void ExecuteDonateUnitAction(const Halvex::DonateUnitResponse& res);
    void OnDonateFragmentHandler(const Halvex::DonateUnitResponse& res);
    void OnDonateSpecialEventHandler(const Halvex::DonateUnitResponse& res);
    // Here token is a string, not the Token type that the mode functions take. The code is a view
    // that owns no characters, so it must be copied if it is needed after the caller's text is
    // gone.
    void OnDonateSpecialEventHandler(const std::string& recipientName, std::string_view code, const std::string& token);
    void DonateLimitReached(const Halvex::DonateUnitResponse& res);
    // A fragment is named by a text code here, while SquadWarDonateUnitHandler takes a number and
    // FragmentDonateCallback passes one on.
    void DonateFragmentHandler(const std::string& recipient_uid, std::string_view unit_code, const std::string& token);
    void SquadWarDonateUnitHandler(const std::string& recipientUid, int32_t unitCode, const std::string& token);
    void UnitDonated(const UnitDonatedToUsSignal& signal);
    void OnFragmentDonatedToSquadHandler(const Halvex::UnitDonatedToUsResponse& data);
    void OnSpecialEventDonatedToSquadHandler(const Halvex::DonateUnitResponse& res);
    void InfoUnitDonatedHandler(const UnitDonatedToSomeoneSignal& signal);
    // Mind the order: the donor comes first here, but InfoUnitDonated and InfoUnitSquadWarDonated
    // pass the recipient first. All of them are strings, so a swap compiles without a word.
    void InfoUnitDonatedHandlerInternal(const std::string& donorUid, const std::string& recipientUid, bool squadWar);
    void OnSquadKicked(const OnSquadKickedSignal& signal); // of any member
    void KickedFromSquadHandler(bool silentKick);
    void SquadChangedHandler();
    void NewMessageHandler(const ChatNewSquadMessageSignal& signal);
    void OnSquadWarBattleEvent(const OnSquadWarBattleSignal& signal);
    void StartSquadWarEventsTracking();

    // BuilderMapView.Scenery.cpp: partners' objects, the pass bubble, the ship, and where units stand
    enum class ORVANTA_PASS_BUBBLE_TYPE : int32_t { NONE = 0, SILVER, GOLDEN };
    std::vector<Handle<DeepIntegrationObject>> DeepIntegrationObjects;
    Task<> CreateDeepIntegrationObject();
    void DestroyDeepIntegrationObject();
    void SetOrvantaPassBubble(ORVANTA_PASS_BUBBLE_TYPE in_type);
    // Clearing goes through the setter with NONE, so that showing and removing a bubble share one
    // path.
    void ClearOrvantaPassBubble() { SetOrvantaPassBubble(ORVANTA_PASS_BUBBLE_TYPE::NONE); }
    void MoveShip();
    Vector3 GetShipStartPosition() const override;
    Vector3 GetShipDestinationPosition() const override;
    void SetShipInitialRotation(MapObject& ship) override;
    Int2 GetResearchCenterRallyPosition() const;
    Int2 GetShipRallyPosition(int32_t index) const;
    Ref<Unit> AddUnit(const UnitParams& params) override;

protected:
    void ResetSession(); // It undoes what a battle or another base may have left behind.

    // Needs 64 bits: a signed 32-bit count of milliseconds overflows after about 24.8 days.
    int64_t _builderTimer = 0; // ms of the server's clock at the last tick
    // These services are given _container in their initialisers, so it has to exist before the
    // members of this class are built.
    LateService<OffersHelper> _offersHelper{_container};
    LateService<RouletteV2Helper> _rouletteHelper{_container};
    LateService<MicroPassHelper> _microPassHelper{_container};
    LateService<UnlockersHelper> _unlockersHelper{_container};
    LateService<ShopSupplyHelper> _shopSupplyHelper{_container};
    CancellationSource _cts = CancellationSource::Create(); // ends with Dispose

private:
    static constexpr int32_t COLLECTORS_UPDATE_FREQUENCY = 30, BOOST_UPDATE_FREQUENCY = 5, REARM_INTERVAL = 3;
    static constexpr int32_t _attemptsToFindPos = 2, _shipRallyPointXMinOffset = 6, _shipRallyPointXMaxOffset = 3;
    // Declared only. A shared_ptr may hold an incomplete type because its deleter is fixed where
    // the object is made; a unique_ptr would need the full type wherever the view is destroyed.
    struct PassBubble;

    void RunMap();
    void Listen(bool listen);
    void StopJobs();
    void RemoveScenery();

    // The callback takes just a Token. The GoTo functions below have that shape except
    // GoToSquadWarMode, whose id has to be bound first, for example in a lambda.
    Task<> ChangeMode(Callback<Task<>(Token)> changeModeProcess, Token token);
    void ChooseAsteroidToFocus(MapObject* asteroidToFocus);
    Task<> GoToBaseMode(Token token);
    Task<> GoToCampaignMode(Token token);
    Task<> GoToRuzozCampaignMode(Token token);
    Task<> GoToRuzozBaseMode(Token token);
    Task<> GoToRuzozZigguratMode(Token token);
    Task<> GoToChangeAsteroidMode(Token token);
    Task<> GoToSquadWarMode(std::optional<int32_t> squadWarId, Token token);
    void StopLifeOfBase(bool forSquadWar);
    static void SetStartPointMarker(bool shown);

    // The count lives in the caller's variable and is changed through the reference, so different
    // passes can each keep their own.
    bool PassIsDue(bool requested, int32_t& framesWaited);
    bool GenerateObstacle(int32_t code);
    bool FillFreeRandomPosition(Int2& position, int32_t width, int32_t height) const;
    void ResetAsteroidsIfNeeeded();
    Ref<SetDaysInRowCounterAction> UpdateUserActivity();
    void SetTimerForDaysUpdate(SetDaysInRowCounterAction& action);
    Routine TimerRoutine(float atRealTime);
    Routine AsteroidCampaignStartWaitingJob(int32_t objectId, int32_t code, int32_t state, int32_t campaignStart);
    Routine ControlStarBonusQuestBeginning(int32_t lastStartedAt);
    Task<> CreateDeepIntegrationObjectImpl();
    // The word class also declares ActionBase if it is not known yet, which is enough for a
    // reference.
    bool RunOrTell(class ActionBase& action); // The player is told what the rules have against it.
    void ProcessCreateUnitForBuilder(Unit& unit, const UnitParams& params);
    MapObject* GetMilitaryBaseOnStart(Unit& unit);

    Ref<ILandSkinHelper> _landSkinHelper;
    std::shared_ptr<IPrewarmLoader> _prewarmLoader; // the last one
    int32_t _collectorsUpdateCounter = 0, _boostUpdateCounter = 0, _lastRearm = 0, _lastReload = 0;
    bool _rearmAllBombs = false, _reloadAllTowers = false, _realStartCalled = false, _timeWasStopped = false;
    // A number and not a flag: with two changes running it is 2, and when one ends it is 1, so the
    // scene still counts as changing. A flag would be cleared by the first to finish.
    int32_t _modeChangeInProgress = 0; // how many: nothing keeps two from running at once
    Ref<MapObject> _asteroidToFocus;
    Ref<Job> _startAsteroidCampaignJob, _daysUpdateJob, _starBonusJob;
    Task<> _deepIntegrationTask;
    ORVANTA_PASS_BUBBLE_TYPE _currentBubbleType = ORVANTA_PASS_BUBBLE_TYPE::NONE;
    std::shared_ptr<PassBubble> _orvantaPassBubbleVfxHolder;
    OrderedMap<int32_t, OrderedMap<int32_t, int32_t>> _factoryUnits; // by factory and class: who has no place yet

    // The member lists are empty, so code that reads this description learns of the base class
    // MapView but of no field.
    BOOST_DESCRIBE_CLASS(BuilderMapView, (MapView), (), (), ())
};

} // namespace orvanta
