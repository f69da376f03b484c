/*
 * Declares the sheet of the main base and its blocks for heroes and zergs. The sheet hands each
 * part of its record to the block that shows it. The blocks report clicks through static events,
 * so a listener subscribes to the class and not to one instance, and it receives plain pointers
 * without ownership.
 */
#pragma once

#include "core/collections/IScrollItemData.h"
#include "engine/base/tasks/Cancellation.h"
#include "features/army/ArmyManagementData.h"
#include "features/army/ReinforcementInputData.h"
#include "ui/forms/UIBase.h"
#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

class MapObject;
class SceneObject;
class UIArmyManagementSquadWidget;
class UIUnitsManagementWIdget;
class ZO_Btn;
class ZoText;

class UIAvailableZergWidget;

class UIArmyManagementHeroWidget : public UIBase { // This block shows which heroes are ready.
public:
    static inline Event<ArmyManagementData::DataType> FinishAllClickEvent;
    static inline Event<MapObject*> FinishHeroClickEvent;    // the hero's place
    static inline Event<MapObject*, int32_t> SkinClickEvent; // his place, the skin's class
    // Raised instead of SkinClickEvent when the clicked skin is a fake item.
    static inline Event<SkinItem*> OnFakeSkinItemClickEvent;

    Handle<ZoText> TitleText, CountText, AttentionText, Cost;
    Handle<ZO_Btn> FinishNowButton;
    Handle<SceneObject> Checkbox, CostLayout, NoPlaces;
    // Slot i belongs to hero i; heroes beyond the last slot are not drawn, though they still count
    // in the totals.
    std::vector<Handle<UIHeroSkinItemWidget>> Skins;
    // Read anew before each wait, so a changed value applies from the next round.
    float CostUpdateInterval = 5; // seconds

    void OnEnable() override;
    void Refresh(std::vector<Ref<ArmyManagementHeroData>> heroes, ReinforcementInputData::VisualMode visualMode);
    void FinishAllClick() { FinishAllClickEvent(ArmyManagementData::DataType::heroes); }
    void FinishHeroNow(const Value& sender);
    void OnSkinClick(const Value& sender);

private:
    void LayHeroes();
    bool RefreshCosts(); // true while there is something to pay for
    Task<> FollowCosts(CancellationToken token);

    // Kept after Refresh because the price loop goes through the heroes again on each round.
    std::vector<Ref<ArmyManagementHeroData>> _heroes;
    RunSlot _costJob;
    // Code that walks the description sees only the members listed here, so a new field or click
    // method has to be added to the list.
    BOOST_DESCRIBE_CLASS(UIArmyManagementHeroWidget, (UIBase),
                         (TitleText, CountText, AttentionText, Cost, FinishNowButton, Checkbox, CostLayout, NoPlaces,
                          Skins, CostUpdateInterval, FinishAllClick, FinishHeroNow, OnSkinClick),
                         (), ())
};

class UIArmyManagementRuzozWidget : public UIBase { // This block shows the cells of the zerg base.
public:
    // The pointer comes from the clicked tile's current record.
    static inline Event<ZergCellData*> OnZergClickedEvent;
    static inline Event<ArmyManagementData::DataType> GoButtonClickEvent;

    Handle<ZoText> Title, Progress;
    // Filled in order from the first cell; the shorter of the two lists sets how many tiles are
    // refreshed.
    std::vector<Handle<UIAvailableZergWidget>> Ruzoz;
    Handle<ZO_Btn> GoButton;

    void OnEnable() override;
    void OnDisable() override;
    void Refresh(Ref<ArmyManagementRuzoz> data);
    void GoButtonClick() { GoButtonClickEvent(ArmyManagementData::DataType::ruzoz); }

private:
    void OnCellClicked(UIScrollItem& item);

    Ref<ArmyManagementRuzoz> _data;
    BOOST_DESCRIBE_CLASS(UIArmyManagementRuzozWidget, (UIBase), (Title, Progress, Ruzoz, GoButton, GoButtonClick), (),
                         ())
};

class UIArmyManagementDeckWidget : public UIScrollItem { // This is the sheet of the main base.
public:
    // Both blocks share one widget type: the first gets the army part, the second the energy part.
    Handle<UIUnitsManagementWIdget> UnitsManagementWidget, EnergyManagementWidget;
    Handle<UIArmyManagementSquadWidget> SquadManagementWidget;
    Handle<UIArmyManagementHeroWidget> HeroesWidget;

    void Refresh(const Ref<IScrollItemData>& record) override;
    BOOST_DESCRIBE_CLASS(UIArmyManagementDeckWidget, (UIScrollItem),
                         (UnitsManagementWidget, EnergyManagementWidget, SquadManagementWidget, HeroesWidget), (), ())
};

} // namespace orvanta
