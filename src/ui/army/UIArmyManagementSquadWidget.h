/*
 * Declares the squad block, which pages through donated units and switches between asking for
 * units and removing them. Clicks about the squad leave as static events with the current record,
 * while pages and marks stay inside the block.
 */
#pragma once

#include "engine/base/tasks/Cancellation.h"
#include "features/army/ArmyManagementData.h"
#include "ui/army/ArmyBlockParts.h"
#include "ui/forms/UIBase.h"

namespace orvanta {

class Image;
class SceneObject;
class ZO_Btn;
class ZoText;

class UIArmyManagementSquadWidget : public UIBase { // This block shows the squad's gifts, and asks for more.
public:
    // Listeners get the block's current record as a plain pointer; the block gives up its hold on
    // it when the next Refresh brings another.
    static inline Event<SquadManagementData*> SquadClickEvent, FindSquadEvent, RequestEvent;
    static inline Event<> RemoveSquadUnitsEvent; // The records carry the marks.

    Handle<ZoText> SquadBaseText, FilledText, NotFilled, TimerText, CostCounter, Progress;
    std::vector<Handle<UIAvailableTechnologyWidget>> Units;
    Handle<SceneObject> RightScrollButton, LeftScrollButton, CostLayout, Checkbox;
    Handle<Image> SliderImage;
    Handle<ZO_Btn> GoButton, RequestButton, RemoveUnitsButton, CancelButton;
    float RequestCostUpdateInterval = 10; // seconds

    void OnEnable() override;
    void Refresh(Ref<SquadManagementData> data);

    void ScrollRight() { LayUnits(1); }
    void ScrollLeft() { LayUnits(-1); }
    void OnSquad() { SquadClickEvent(_data.get()); }
    void FindSquadClick() { FindSquadEvent(_data.get()); }
    void OnRequestClick() { RequestEvent(_data.get()); }
    void RemoveClick();
    void CancelClick();
    void RemoveAvailableTechnologyItem(const Value& sender);

private:
    // 1 asks for the next page, -1 for the one before, and 0 lays the units without turning.
    void LayUnits(int32_t pagesOn = 0);
    void LayButtons();
    void RefreshCosts();
    Task<> FollowRequest(CancellationToken token);

    Ref<SquadManagementData> _data;
    UnitPages _pages;
    // Held here as well as on the records, so that new records from a Refresh can be given the
    // marks again.
    RemovalMarks unitsToRemove;
    // Each Refresh cancels this job and restarts it only if a wait remains and the squad has room.
    RunSlot _requestJob;
    BOOST_DESCRIBE_CLASS(UIArmyManagementSquadWidget, (UIBase),
                         (SquadBaseText, FilledText, NotFilled, TimerText, CostCounter, Progress, Units,
                          RightScrollButton, LeftScrollButton, CostLayout, Checkbox, SliderImage, GoButton,
                          RequestButton, RemoveUnitsButton, CancelButton, RequestCostUpdateInterval, ScrollRight,
                          ScrollLeft, OnSquad, FindSquadClick, OnRequestClick, RemoveClick, CancelClick,
                          RemoveAvailableTechnologyItem),
                         (), ())
};

} // namespace orvanta
