/*
 * Declares one tool with two faces, chosen by the overload of Create: given a ReinforceData it
 * asks for confirmation, otherwise it shows the army overview. Form events reach the private
 * handlers, which work on _armyManagementData, the data last composed, and come back to UpdateForm
 * when units or resources have changed. Choices that must outlast a question or a change of mode
 * are kept in fields until the later step reads them.
 */
#pragma once

#include "engine/base/OrderedMap.h"
#include "engine/base/tasks/Cancellation.h"
#include "features/army/ArmyManagementData.h"
#include "model/world/CostValueType.h"
#include "model/world/ReinforceData.h"
#include "tools/chain/ToolBase.h"
#include "ui/army/UIFormArmyManagement.h"

namespace orvanta {

class ArmyManagementHeroData;
class FactoryBuilderMapObject;
class MapObject;
class MapView;
class OnSquadUnitsChangedSignal;
class SquadManagementData;
class UIFormMessageInputYesNo;
class UIFormReinforceConfirmation;
class UnlockersActivityChangedSignal;

// Drives the overview of the army, or asks whether one reinforcement is to be ordered. To reinforce is to order
// again what battles have cost. Each section names the file of its bodies.
class ReinforcementTool : public ToolBase {
public:
    using InputData = ReinforcementInputData;
    using DataType = ArmyManagementData::DataType;

    static Ref<ReinforcementTool> Create(MapView* view, const ReinforceData& reinforceData,
                                         DataType reinforceType = DataType::army);
    // With showReinforcementHelp, UpdateForm shows or hides a cursor marker according to whether
    // the army is full; inputData may be empty.
    static Ref<ReinforcementTool> Create(MapView* view, bool showReinforcementHelp, std::optional<InputData> inputData);
    ReinforcementTool(MapView* view, ReinforceData reinforceData, DataType reinforceType);
    ReinforcementTool(MapView* view, bool showReinforcementHelp, std::optional<InputData> inputData);
    ~ReinforcementTool() override;

    // A repeated call returns at once, so handlers may end in it without asking whether another
    // already did.
    void Destroy(bool stopAllJobs) override;
    void OnChildRemoved() override;
    void SendRequestDonate(const Value&) override;
    void UpdateForm();
    // While this is true, UpdateForm, ResourcesChanged and DonateUnitHandler return without doing
    // their work.
    bool ReinforceOrFinishProductionIsRunning() const { return _reinforceOrFinishProductionTask.IsPending(); }

protected:
    void AddAllForms() override;
    void RemoveAllForms() override;

private:
    // What to do after a change of mode. SelectZergZikkurat leads to the ziggurat and the rest to
    // the hive base, where values other than MoveIncubator go to the first factory.
    enum class ActionAfterModeComplete : int32_t {
        None = 0,
        MoveFactory = 1,
        SelectZergZikkurat = 2,
        MoveIncubator = 3
    };
    using Costs = OrderedMap<ResourceType, Ref<CostValueType>>;
    using Loop = Task<> (ReinforcementTool::*)(CancellationToken);
    struct Slices { // A long loop gives the frame back now and then.
        std::string Title, Message;
        float Start = 0;
        int32_t Count = 0;
    };
    static constexpr int32_t FRAMES_BEFORE_SHOWING_MSGBOX = 5;

    // ---- The two windows (ReinforcementTool.cpp)

    void Listen(bool listen) override;
    void SetupFormArmyManagemetn(UIFormArmyManagement& form);
    void SetupSheets(UIFormArmyManagement& form);
    void SetupFormReinforceConfirmation(UIFormReinforceConfirmation& form);
    void DonateUnitHandler();
    void ResourcesChanged();
    // Shares the delay of one frame and the silence during a pending task.
    void OnSquadUnitsChanged(const OnSquadUnitsChangedSignal&) { ResourcesChanged(); }
    void OnUnlockersActivityChangedSignalHandler(const UnlockersActivityChangedSignal& signal);
    void StartSquadWarAttackEventHandler();
    void RemoveUnitsHandler();
    void RemoveSquadUnitsHandler();
    void ShowFormMessageBox(); // asks whether the marked units are to go
    void YesFormMessageBox();
    void RequestHandler(SquadManagementData* squad);
    static void SetupFormInputForSendRequestDonate(UIFormMessageInputYesNo& form);
    // The text is not needed here; a refresh is all that follows.
    void MessageInputApplyHandler(const std::string&) { UpdateForm(); }

    // ---- What the overview shows (ReinforcementTool.Data.cpp)

    void ComposeFormData();
    Ref<ArmyOrEnergyData> AddSection(DataType type, ReinforceData reinforcement, std::optional<int32_t> spiceToFinish);
    void ComposeUnitsData(bool zergBase);
    void ComposeEnergyData();
    void ComposeHeroesData();
    void ComposeSquadData();
    void ComposeRuzozData();
    void ComposeLarvaData();

    // ---- Reinforcing and finishing (ReinforcementTool.Loops.cpp)

    void CloseHandler();
    void ReinforceHandler(DataType type);
    void ReinforceConfirmationHandler();
    void ChangeUnitsHandler();
    void ExecuteReinforceForOneFactory();
    void ExecuteReinforceAll();
    void ExecuteReinforceWithAllCostsCheck(const Callback<void()>& callback);
    bool ExecuteReinforceWithCostCheck(ResourceType resource, int32_t cost, const Callback<void()>& callback);
    void ReinforceCallbackOneFactory();
    void ReinforceCallbackAll();
    Task<> RunLoop(Loop loop);
    Task<> EndSlice(Slices& slices, CancellationToken token);
    Task<> ReinforceOneRoutineAsync(CancellationToken token);
    Task<> ReinforceAllItemsAsync(CancellationToken token);
    void ExecuteReinforceForFactory(FactoryBuilderMapObject& factory);
    void Recharge(MapObject* source);
    void FinishNowHandler(DataType type);
    std::optional<int32_t> SpiceToFinish(DataType type);
    void ExecuteFinishProductionWithCostCheck(Ref<CostValueType> price);
    void ShowFinishNowMessageBox(Ref<CostValueType> price);
    Task<> FinishProductionNowAllRoutineAsync(CancellationToken token);
    Task<> FinishEverything(CancellationToken token);
    void HeroFinishNowHandler(MapObject* heroplace);

    // ---- From the overview to other screens (ReinforcementTool.Navigation.cpp)

    void FactoryClickHandler(FactoryBuilderMapObject* factory);
    // Opens the building window as a child of this tool; a skinClassId of 0 is passed on when no
    // skin was clicked.
    void OpenInfo(MapObject* obj, int32_t skinClassId = 0);
    void OpenSquadHandler(SquadManagementData* squad);
    void SkinClickHandler(UIFormArmyManagement::SkinChoice choice) { OpenInfo(choice.Wearer, choice.ClassId); }
    void ShipSkinClickHandler(int32_t skinClassId);
    Task<> OpenShipHandler(DataType type);
    void OnFakeSkinItemClickEventHandler(SkinItem* item);
    void ActivateShipHandler();
    void FindSquadHandler(SquadManagementData* squad);
    // Ends by destroying the tool, whether or not the camera moved.
    void MoveCameraToObj(Ref<MapObject> obj, bool selectAfterMove);
    bool MoveCameraToObjZergBase(MapObject& obj); // false: has no place there
    Task<> GoButtonClickHandler(DataType type);
    void GoToShip();
    Task<> ZergClickedHandler(ZergCellData* cell);
    Task<> EnterZergMode(ActionAfterModeComplete action);
    void LoadingModeCompleteHandler(ActionAfterModeComplete action);

    std::optional<ReinforceData> _reinforceData; // being confirmed or carried out
    // Chooses the confirmation's title and button: army and heroes share one pair, energy has its
    // own.
    DataType _reinforceType = DataType::army;
    // _closeImmediately makes RemoveAllForms close the overview before the base class removes the
    // forms.
    bool _showReinforcementHelp = false, _closeImmediately = false, _messageBoxFormShown = false;
    // Set together with _unitsToRemove, since YesFormMessageBox reads the pair: army and zergsarmy
    // go to their military bases, squad to the squad building.
    DataType _unitsToRemoveType = DataType::army;
    // Refs to units of the composed data, held here until the question is answered.
    std::vector<Ref<AvailableTechnologyItem>> _unitsToRemove;
    // Empty for the confirmation and for an overview opened without it; then no callback runs in
    // Destroy.
    std::optional<InputData> _inputData;
    InputData::DestroyType _toolDestroyType = InputData::DestroyType::None;
    // Handlers such as GoToShip read it without testing for null, so UpdateForm must have composed
    // it first.
    Ref<ArmyManagementData> _armyManagementData;
    std::vector<Ref<MapObject>> _heroplaces; // those it listens to
    // Written by ZergClickedHandler and read once the ziggurat mode is reached.
    int32_t _zergCellId = 0;
    // Destroy cancels it before the base class ends the tool, so the loop is told to stop first.
    RunSlot _loop;
    Task<> _reinforceOrFinishProductionTask;
};

} // namespace orvanta
