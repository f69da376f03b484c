/*
 * Shows a block of units or energy and turns its clicks into static events for listeners
 * elsewhere. Data comes in through Refresh, and the predicates read it from _data to tell one kind
 * of block from another. The scroll handlers go back to the same Lay methods with a page step, so
 * units and ready units each keep a page position of their own. Since the events are static, all
 * blocks share them, and a listener has to tell the blocks apart by the arguments.
 */
#pragma once

#include "features/army/ArmyManagementData.h"
#include "ui/army/ArmyBlockParts.h"
#include "ui/forms/UIBase.h"

namespace orvanta {

class FactoryBuilderMapObject;
class SceneObject;
class UIReinforceItemWidget;
class ZO_Btn;
class ZoText;

class UIArmyManagementFactoryWidget : public UIBase { // It tells how full one factory is, and opens it.
public:
    // One event serves all factory widgets, so the pointer it carries is what tells a listener
    // which factory was meant.
    static inline Event<FactoryBuilderMapObject*> ClickEvent;

    Handle<ZoText> FactoryNumberText, ProgressText;
    Handle<SceneObject> Checkbox, Glow;

    void Refresh(FactoryBuilderMapObject& factory, int32_t number, bool glow);
    void OnClick();

private:
    Handle<FactoryBuilderMapObject> _factory;
    BOOST_DESCRIBE_CLASS(UIArmyManagementFactoryWidget, (UIBase),
                         (FactoryNumberText, ProgressText, Checkbox, Glow, OnClick), (), ())
};

// This block shows an army, the ship's energy or the larvae, and what it takes to fill them.
class UIUnitsManagementWIdget : public UIBase {
public:
    using DataType = ArmyManagementData::DataType;

    // The DataType argument names the kind of block that was clicked, as all blocks raise these
    // same events.
    static inline Event<DataType> ReinforceClickEvent, FinishNowClickEvent, GoButtonClickEvent, OpenShipEvent;
    // These carry no argument, so a listener cannot learn from them which block raised them.
    static inline Event<> ActivateEvent, RemoveUnitsEvent, OnTimeBecameInThePastEvent;
    static inline Event<ArmyOrEnergyData*, int32_t> ShipSkinClickEvent; // the skin's class

    Handle<ZoText> ArmyText, CountText, RechargeTime;
    Handle<SceneObject> CostCounters, UnitsLayout, ReadyUnitsLayout, FactoryLayout, CheckBox, RechargeTimeContainer,
        ReinforceButtonGlow, FinishButtonGlow, ShipIsAsleep;
    std::vector<Handle<UIReinforceItemWidget>> ReinforcementWidgets;
    std::vector<Handle<UIAvailableTechnologyWidget>> ReadyUnitsWidgets;
    Handle<SceneObject> RightScrollButton, LeftScrollButton, ReadyUnitsRightScrollButton, ReadyUnitsLeftScrollButton,
        SkinsRightScrollButton, SkinsLeftScrollButton;
    Handle<ZO_Btn> ReinforceButton, FinishNowButton, GoButton, ShipButton, ActivateButton, RemoveUnitsButton,
        CancelButton;
    std::vector<Handle<ZoText>> ResourcesCosts; // Each stands in a parent of its own.
    std::vector<Handle<UIArmyManagementFactoryWidget>> Factories;
    Handle<UIHeroSkinItemWidget> ShipSkin;

    void OnCreate() override;
    void OnEnable() override;
    void OnRemoved() override;
    void Refresh(Ref<ArmyOrEnergyData> data);

    // These three differ only in the event and in the handler name they hand to Raise; keep that
    // string equal to the method's name when renaming.
    void ReinforceClick() { Raise(ReinforceClickEvent, "ReinforceClick"); }
    void FinishNowClick() { Raise(FinishNowClickEvent, "FinishNowClick"); }
    void GoButtonClick() { Raise(GoButtonClickEvent, "GoButtonClick"); }
    void OpenShipClick();
    void ActivateClick() { ActivateEvent(); }
    void RemoveClick() { RemoveUnitsEvent(); }
    void CancelClick();
    // The argument is a step in pages, 1 forward and -1 back. The default of 0 in LayUnits and
    // LayReadyUnits asks for no page turn.
    void ScrollRight() { LayUnits(1); }
    void ScrollLeft() { LayUnits(-1); }
    void ReadyUnitsScrollRight() { LayReadyUnits(1); }
    void ReadyUnitsScrollLeft() { LayReadyUnits(-1); }
    void RemoveAvailableTechnologyItem(const Value& sender);
    void OnSkinClick(const Value& sender);

private:
    // The predicates dereference _data without a check, so call them only once data has been set.
    bool IsEnergy() const { return _data->DataType == DataType::energy; }
    // Both army types count here. For a type that is neither of them nor energy, IsEnergy and
    // IsArmy are both false.
    bool IsArmy() const { return _data->DataType == DataType::army || _data->DataType == DataType::zergsarmy; }
    // An empty cost list is what counts as finished; no separate flag is kept.
    bool IsFinished() const { return _data->Costs.Count() == 0; }
    bool OffersGo() const;
    void Raise(const Event<DataType>& event, std::string_view handler);
    void LayButtons();
    void LayUnits(int32_t pagesOn = 0);
    void LayPrice();
    void LayFactories();
    void LayReadyUnits(int32_t pagesOn = 0);
    void LayRemoveButtons();
    void LayShip();
    void LayRechargeTime();
    void OnTimeBecameInThePast(ZoText& text);

    Ref<ArmyOrEnergyData> _data;
    // Two positions, so that scrolling one row leaves the other where it was.
    UnitPages _pages, _readyUnitsPages;
    RemovalMarks _unitsToRemove;
    // The handlers are described next to the fields, so that code using the description can find
    // them by name. A renamed member must be renamed here too, or the class no longer compiles.
    BOOST_DESCRIBE_CLASS(UIUnitsManagementWIdget, (UIBase),
                         (ArmyText, CountText, RechargeTime, CostCounters, UnitsLayout, ReadyUnitsLayout, FactoryLayout,
                          CheckBox, RechargeTimeContainer, ReinforceButtonGlow, FinishButtonGlow, ShipIsAsleep,
                          ReinforcementWidgets, ReadyUnitsWidgets, RightScrollButton, LeftScrollButton,
                          ReadyUnitsRightScrollButton, ReadyUnitsLeftScrollButton, SkinsRightScrollButton,
                          SkinsLeftScrollButton, ReinforceButton, FinishNowButton, GoButton, ShipButton, ActivateButton,
                          RemoveUnitsButton, CancelButton, ResourcesCosts, Factories, ShipSkin, ReinforceClick,
                          FinishNowClick, GoButtonClick, OpenShipClick, ActivateClick, RemoveClick, CancelClick,
                          ScrollRight, ScrollLeft, ReadyUnitsScrollRight, ReadyUnitsScrollLeft,
                          RemoveAvailableTechnologyItem, OnSkinClick),
                         (), ())
};

} // namespace orvanta
