/*
 * Declares the tool behind the unit order form, which holds the current factory and the row of
 * factories the player can step through. Changing factory takes two events: Select stores a
 * direction and SwipeEndHandler applies it. The remaining state is what the last update of the
 * form left for the click handlers and the timer.
 */
#pragma once

#include "engine/base/tasks/Cancellation.h"
#include "features/army/UnitDetails.h"
#include "tools/chain/ToolBase.h"
#include "ui/army/UIFormOrderUnits.h"

namespace orvanta {

class FactoryBuilderMapObject;
class MapView;
class RectTransform;
class UIEventArgs;
class UIOrderUnitsItemWidget;
class UnlockersActivityChangedSignal;

class OrderUnitsTool : public ToolBase { // orders units at a factory, and steps from there to the others
public:
    static Ref<OrderUnitsTool> Create(MapView* view, FactoryBuilderMapObject& factory);
    OrderUnitsTool(MapView* view, Ref<FactoryBuilderMapObject> factory);
    ~OrderUnitsTool() override;

    Task<> SetupTool(CancellationToken cancellationToken) override;
    void OnChildRemoved() override;
    void BuilderTimerHandler() override;

protected:
    void AddAllForms() override;

private:
    void Listen(bool listen) override;
    void ListenToFactory(bool listen);
    void Close() { Destroy(/*stopAllJobs=*/false); }
    void SetupForm(UIFormOrderUnits& form);
    void RefreshForm();
    // The signal's content is not used; a change of unlockers refreshes the whole form.
    void OnUnlockersActivityChanged(const UnlockersActivityChangedSignal&) { RefreshForm(); }
    Task<> RefreshFormAsync();
    std::vector<Ref<UnitDetails>> GetAvailableUnits() const;
    void UpdateFormAndQueue();
    void UpdateForm(UIFormOrderUnits& form);
    bool SpaceportLimitsArmy() const;
    int32_t FactoryIndex() const;
    void FactoryStateChanged();

    void ItemClicked(UIOrderUnitsItemWidget& item);
    void Order(UIOrderUnitsItemWidget& item);
    void ExplainLock(UIOrderUnitsItemWidget& item);
    void InfoClicked(UIOrderUnitsItemWidget& item);
    void UnlockerTimerClicked(RectTransform* timer, int32_t unlockerCode);
    void RemoveHandler(const UIEventArgs& args);
    void FinishNowHandler();
    void ReinforceHandler();
    void ShowSpaceportHandler();
    void CurrentSheetChangedHandler();
    void SelectNext(const UIEventArgs& args) { Select(args, 1); }
    void SelectPrevious(const UIEventArgs& args) { Select(args, -1); }
    void Select(const UIEventArgs& args, int32_t defaultDirection);
    void SwipeEndHandler();

    // Shared by all instances, so the choice outlives each tool.
    static inline auto _lastOpenedOrderUnitsSheet = UIFormOrderUnits::SheetType::Factory;

    // Must stay declared before _zergBase and _factories, whose initialisers depend on it in this
    // order.
    Ref<FactoryBuilderMapObject> _factoryObject;
    bool _zergBase;
    // Filled once in the constructor, so a factory built later is not included.
    std::vector<Ref<FactoryBuilderMapObject>> _factories; // from left to right
    bool _militaryBaseIsFull = false, _lineIsFull = false, isSelecting = false;
    float _lastUpdateFormAndQueueTime = 0;
    // Only compared with the card clicked next, to recognise a repeated click.
    Handle<UIOrderUnitsItemWidget> _lastOrderClickedItem;
    // Places to move along _factories: 1 to the right, -1 to the left.
    int32_t selectDirection = 0;
};

} // namespace orvanta
