/*
 * Declares the tool behind the ziggurat screen, which owns the view models that its forms display,
 * along with the tutorials and the selected zerg. The forms raise events on the view models, the
 * private handlers answer them, and the results go back into the same models, so the forms need
 * not know each other. The public part is small: what the tool chain overrides, and what the
 * tutorial reads or refreshes. The selected zerg links the card with the feeding and with the
 * listeners of the signal bus.
 */
#pragma once

#include "tools/chain/ToolBase.h"
#include "tools/zerg/ZergCardDetails.h"
#include "tools/zerg/ZergDeathTutorial.h"

namespace orvanta {

// Declarations suffice for these, as they are used here just through Ref, references and pointers.
// ZergCardDetails and ZergDeathTutorial are members by value and therefore need their headers.
class CameraModeChangeHelper;
class EvolutionWidgetViewModel;
class FormSelectRuzozViewModel;
class FormZergUnitInfoPanelViewModel;
class Image;
class ItemToFeedZerg;
class ItemToFeedZergViewModel;
class PointerData;
class RuzozBaseHelper;
class RuzozZigguratHelper;
class SignalBus;
class UIFormSelectRuzoz;
class UIFormZergFeeding;
class UIFormZergUnitInfoPanel;
class Transform;
class UITrigger;
class ZergCellViewModel;
class ZergFeedingViewModel;
class ZikkuratTutorial;

// The ziggurat: its cells at the left, the card of a cell's zerg beside them, and what this zerg can be fed below. Whom
// the player has chosen to be eaten, he throws onto the ziggurat.
class ZikkuratRuzozTool : public ToolBase {
public:
    ZikkuratRuzozTool(MapView* view, RuzozBaseHelper& ruzozBaseHelper, RuzozZigguratHelper& zigguratHelper,
                      CameraModeChangeHelper& cameraModes, SignalBus& signalBus);
    ~ZikkuratRuzozTool() override;

    Task<> SetupTool(CancellationToken cancellationToken) override;
    CameraMode GetToolCameraMode() const override;
    // The back command takes the same way as the back button of the form, to the zerg base.
    void BackHandler() override { OnBackEventHandler(); }
    void PerformTaps();
    // Takes the id of a cell, counted from 1, and not the code of a unit.
    void SelectZergUnitItem(int32_t cellId);

    // ---- For the tutorial, which sees what the player chooses, and feeds from a list of its own

    const FormSelectRuzozViewModel& Cells() const { return *_formSelectZergViewModel; }
    Transform* GetTransformBuildButton() const;
    Transform* GetTransformUnits() const; // the list of what a zerg can be fed
    Transform* GetTranformUnitByCode(int32_t code) const;
    Ref<ItemToFeedZerg> GetSelectedUnitFeedZerg() const;
    void UpdateZergFeedingForTutor();
    // Public for ZikkuratTutorial::Complete, which calls it to replace the tutorial's units in the
    // open card.
    void ReRefreshZergUnitInfoAndShow();

protected:
    void Initialize() override;
    void UnsubscribeToEvents() override;
    void AddAllForms() override;

private:
    // {0, 0} means that no zerg is selected. The comparison covers both fields, so the same unit
    // in another cell counts as a new selection; SetSelectedZerg relies on this.
    struct SelectedZergData {
        int32_t Code = 0, CellId = 0;
        bool operator==(const SelectedZergData&) const = default;
    };

    void Listen(bool listen) override;
    void SetupFormSelectRuzoz(UIFormSelectRuzoz& form);
    void SetupFormPanel(UIFormZergUnitInfoPanel& form);
    void SetupFormZergFeeding(UIFormZergFeeding& form);

    // ---- Cells and zergs

    void RefreshRuzozPlacesScroll();
    void RefreshRuzozUnitsScroll();
    void ReSetupForms();
    void CheckZikkuratTutorialStart();
    void OnZergPlaceWidgetClickedEventHandler(ZergCellViewModel& cell, const Value& button);
    void OnZergPlacesSelectedItemChangedEventHandler();
    void ShowSelectedCell(const ZergCellViewModel& cell);
    void DeselectSelectedUnitInfoPanel();
    void OnEvolutionWidgetClickedHandler(EvolutionWidgetViewModel& unit);
    void OnZergUnitSelectedItemChangedEventHandler();
    void OnBackEventHandler();
    void OnTutorEventHandler();
    void ShowNewFood();
    void OnResourcesChangedHandler();

    // ---- The card of a zerg (ZikkuratRuzozTool.Panel.cpp)

    void RefreshZergUnitInfoAndShow(int32_t unitCode, int32_t cellId, bool resetScrollOnShow);
    void ShowHideZergUnitInfoPanel(bool show, bool instantly, Callback<void()> callback = {});
    void SetSelectedZerg(SelectedZergData zerg);
    void OnBuildUnitEventHandler();
    void BuildZergUnitAndSetToCell(int32_t cellId, int32_t unitClassId);
    void OnZergBuilt(int32_t cellId, Image* icon);
    void OnDeleteUnitEventHandler();
    void ClearCell(int32_t cellId);
    void OnUnitInfoEventHandler(RectTransform* button);
    // Forced, because the player asks for this lesson himself from the card.
    void OnConsumeInBattleInfoEventHandler() { _zergDeathTutorial.Start(/*force=*/true); }

    // ---- Feeding (ZikkuratRuzozTool.Feeding.cpp)

    std::vector<Ref<ItemToFeedZerg>> ItemsToFeed(int32_t housing) const;
    void RefreshItemsScrollToFeedZerg(bool resetScroll);
    void ShowHideItemsToFeedZergUnit(bool show, bool instantly, bool resetScrollOnShow = false);
    int32_t GetSelectedZergAvailableHousingSpace() const;
    // The scroll stays where it is, since research may finish while the player is looking through
    // the list.
    void UnitToFeedResearchCompletedHandler() { RefreshItemsScrollToFeedZerg(/*resetScroll=*/false); }
    void OnItemToFeedZergClickedHandler(ItemToFeedZergViewModel& item);
    void OnClickWithPointerEventDataEvent(UITrigger& trigger, PointerData* data);
    void PerformDeploy(const Vector3& hit);

    // These four are references that the tool does not own, so the objects must outlive it.
    RuzozBaseHelper& _ruzozBaseHelper;
    RuzozZigguratHelper& _zigguratHelper;
    CameraModeChangeHelper& _cameraModes;
    SignalBus& _signalBus;
    // The Refs are const, so the forms and the tool share the same view models for the tool's
    // whole life. What changes is their contents, such as the card's model.
    const Ref<FormSelectRuzozViewModel> _formSelectZergViewModel;
    const Ref<FormZergUnitInfoPanelViewModel> _formZergUnitInfoPanelViewModel;
    const Ref<RuzozInfoItemViewModel> _zergUnitInfoViewModel;
    const Ref<ZergFeedingViewModel> _zergFeedingViewModel;
    const Ref<ZikkuratTutorial> _tutorial;
    ZergDeathTutorial _zergDeathTutorial;
    // Has to stay below _zergUnitInfoViewModel: members are initialised in the order of
    // declaration, and the constructor dereferences that Ref for this one.
    ZergCardDetails _cardDetails;
    std::vector<Vector3> _deployTaps; // since the last frame
    // Change it through SetSelectedZerg, which also fires the signal; a direct write would leave
    // the listeners with the old zerg.
    SelectedZergData _selectedZerg;
    // Set by the first check, even when the tutorial did not start.
    bool _checkedZikkuratTutorialStart = false;
};

} // namespace orvanta
