/*
 * Holds the state of a screen on which units are ordered from a factory. Requests leave as events,
 * such as RemoveEvent or NextFactoryEvent, and the outcome comes back through the public values
 * and the setters. The queue icons have a path of their own: InitOrderQueue gets the widgets, and
 * UpdateQueueIcons has to follow each change of the queue, because UpdateWidgets does not redraw
 * them. Construct comes before all of this, as the tutorial check needs the model.
 */
#pragma once

#include "engine/base/OrderedMap.h"
#include "engine/base/tasks/Cancellation.h"
#include "features/army/UnitDetails.h"
#include "ui/army/UIOrderUnitsQueueItemWidget.h"
#include "ui/controls/UIResourceSprite.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/Shown.h"
#include "ui/forms/UIActions.h"
#include "ui/scroll/SharedScrollItemsPool.h"
#include "ui/widgets/SheetButtons.h"
#include "ui/widgets/UIFormWithInfoPopup.h"

namespace orvanta {

class Animator;
class CanvasGroup;
class ConfigQueryHelpers;
class Image;
class LibModel;
class OrderUnitsAnimationsController;
class RectTransform;
class SceneObject;
class UIDeck;
class UIIconValueCostCounter;
class UIOrderUnitsItemWidget;
class UIOrderUnitsQueueItemWidget;
class ZOBtnStyle;
class ZoFontStyle;
class ZoText;

// This is the screen of a factory. Its tool writes the public values, and then calls UpdateWidgets.
class UIFormOrderUnits : public UIFormWithInfoPopup, public ISwipeHandler {
public:
    // None is not the zero value here, so a zeroed SheetType would mean Factory.
    enum class SheetType : int32_t { Factory = 0, TechModule = 1, None = 2 };
    enum class TrainingPanelMode : int32_t { Production = 0, Reinforce = 1 };
    // This limits the groups shown and not the units: twenty units in one group take up a single
    // widget.
    static constexpr int32_t MaxVisibleQueueItemsCount = 8;

    void Construct(ConfigQueryHelpers& config, LibModel& libModel);
    void OnEnable() override;
    void OnDisable() override;
    void OnRemoved() override;

    // RemoveEvent carries the OrderQueueItemDetail of the clicked queue item; the others here are
    // raised without arguments.
    UIAction<> CloseEvent, RemoveEvent, FinishNowEvent, ReinforceEvent, ShowSpaceportEvent;
    UIAction<> NextFactoryEvent, PreviousFactoryEvent; // may carry the number of steps
    UIAction<> SwipeInTheMiddleEvent, CurrentSheetChangedEvent;

    // A single entry here is enough to turn the training panel and its button from production to
    // reinforcement.
    OrderedMap<int32_t, int32_t> Reinforce;                // class -> count
    // The order matters, because the index given to each queue item is counted along this list.
    std::vector<std::pair<int32_t, int32_t>> UnitsInQueue; // class and count; the first is in production
    std::vector<Ref<UnitDetails>> AvailableUnits;
    // Two limits are in use: currentUnits is compared with maxUnits to see if there is room, but
    // displayed against maxUnitsLimit. A BoostAmp of 1 leaves the build time unchanged even when
    // Boosted is set.
    int32_t TotalTime = 0, spiceNeeded = 0, FactoryId = 0, at = 0, maxUnits = 0, currentUnits = 0, maxUnitsLimit = 0,
            BoostAmp = 1;
    bool finishNowAvailable = true, Boosted = false;
    // UpdateWidgets derives this from Reinforce, so a value written from outside lasts only until
    // its next call.
    TrainingPanelMode trainingGroupMode = TrainingPanelMode::Production;

    Handle<ZoText> TimerTitle, Timer, UnitsLimitCounter, QueueHint, SpaceportText, SpaceportButtonText;
    Handle<UIIconValueCostCounter> FinishNowCounter;
    Handle<ZO_Btn> FinishNowButton, FactoryButton, TechModuleButton;
    Handle<SceneObject> TrainingPanel, SpaceportGroup, FactoryContent, TechModuleContent, SwitchFactoriesButtonsLayout,
        ScrollArrows;
    Handle<UIDeck> FactoryDeck, TechModuleDeck;
    Handle<RectTransform> QueueContainer;
    Handle<ZoFontStyle> AvailableStyle, UnavailableStyle, BigGreenStyle;
    // The position of a button is the index of its factory, so the order here decides which
    // factory a click selects.
    std::vector<Handle<ZO_Btn>> SwitchFactoriesButtons;
    Handle<ZOBtnStyle> ShownFactoryStyle, OtherFactoryStyle;
    Handle<Animator> SwipeAnimator;
    Handle<CanvasGroup> RootCanvasGroup;
    Handle<OrderUnitsAnimationsController> AnimationsController;
    int32_t SheetsActiveButtonsYOffset = 0;

    SheetType CurrentSheet() const { return _currentSheet; }
    void SetCurrentSheet(SheetType sheet);
    int32_t FactoryIndex() const { return _factoryIndex; }
    void SetFactoryIndex(int32_t index);
    void UpdateWidgets();
    void SetSpaceportGroup(bool groupEnable) { SetShown(SpaceportGroup, groupEnable); }
    void ControlTechModuleGrayScale(bool gray);
    void CheckFactoryButtonsActivity(int32_t count, bool deactivateButtons);

    // Await this before UpdateQueueIcons, which has nothing to draw on until then. A call on a
    // filled queue returns at once.
    Task<> InitOrderQueue(CancellationToken token);
    void UpdateQueueIcons();
    void AddUnitClassToAnimate(const UIOrderUnitsItemWidget& itemWidget, bool startNow);
    void CheckRemovingAnimationIfRunning(int32_t classId);

    void OnClose() { InvokeUIAction(CloseEvent); }
    void RemoveClickHandler(const Value& data);
    void TrainingButtonClick() {
        // The mode is read at the moment of the click, so the same button raises whichever event
        // fits the last UpdateWidgets.
        InvokeUIAction(trainingGroupMode == TrainingPanelMode::Reinforce ? ReinforceEvent : FinishNowEvent);
    }
    void SpaceportButtonClick() { InvokeUIAction(ShowSpaceportEvent); }
    void NextFactoryClick() { SwitchFactory(/*next=*/true); }
    void PreviousFactoryClick() { SwitchFactory(/*next=*/false); }
    void SwitchFactoryButtonClicked(const Value& sender);
    void FactoryClickHandler() { SetCurrentSheet(SheetType::Factory); }
    void TechModuleClickHandler() { SetCurrentSheet(SheetType::TechModule); }
    void SwipeHandler(float sign) override;
    void SwipeInTheMiddleHandler() override { InvokeUIAction(SwipeInTheMiddleEvent); }
    void SwipeEndHandler() override;

private:
    void UpdateFinishNowButton();
    void RefreshOrderItems();
    void ShowInQueue(UIOrderUnitsQueueItemWidget& item, int32_t classId, int32_t count, int32_t index, bool reinforce);
    int32_t GetTimeToBuild(const OrderQueueItemDetail& data) const;
    void StartPendingAnimation(UIOrderUnitsQueueItemWidget& item, Image* from);
    void ShowScrollArrows();
    void SwitchFactory(bool next, std::optional<int32_t> step = {});

    ConfigQueryHelpers* _config = nullptr;
    LibModel* _libModel = nullptr;
    // Starting from None makes the first choice of Factory count as a change, so the buttons are
    // laid out.
    SheetType _currentSheet = SheetType::None;
    SheetButtons _sheetButtons;
    // The -1 makes the first SetFactoryIndex(0) count as a change, so the buttons get their styles
    // and numbers.
    int32_t _factoryIndex = -1, _factoriesCount = 0;
    // Empty until the first update, so that even a total of 0 seconds is written once.
    std::optional<int32_t> _lastTotalTime;
    std::optional<std::pair<std::string, bool>> _lastFinishNow; // the text, and whether he could pay
    // Kept so that OnRemoved returns the widgets to the pool they came from.
    Ref<SharedScrollItemsPool::ScrollItemsPool> _pool;
    // The widgets are on loan from _pool; the front one stands for the group in production, if
    // there is one.
    std::vector<Handle<UIOrderUnitsQueueItemWidget>> _queueItems;
    // Classes whose animation into the queue is still to start; StartPendingAnimation takes them
    // out.
    std::set<int32_t> _classesToAnimate;
    // Groups whose ignore flag was cleared for the current swipe and has to be set again at its
    // end.
    std::vector<Handle<CanvasGroup>> _groupsFollowingSwipe;
    bool _swiping = false;
    BOOST_DESCRIBE_CLASS(UIFormOrderUnits, (UIFormWithInfoPopup),
                         (TimerTitle, Timer, UnitsLimitCounter, SpaceportText, SpaceportButtonText, QueueHint,
                          FinishNowCounter, FinishNowButton, FactoryButton, TechModuleButton, TrainingPanel,
                          SpaceportGroup, FactoryContent, TechModuleContent, SwitchFactoriesButtonsLayout, ScrollArrows,
                          FactoryDeck, TechModuleDeck, QueueContainer, AvailableStyle, UnavailableStyle, BigGreenStyle,
                          SwitchFactoriesButtons, ShownFactoryStyle, OtherFactoryStyle, SwipeAnimator, RootCanvasGroup,
                          AnimationsController, SheetsActiveButtonsYOffset, OnClose, RemoveClickHandler,
                          TrainingButtonClick, SpaceportButtonClick, NextFactoryClick, PreviousFactoryClick,
                          SwitchFactoryButtonClicked, FactoryClickHandler, TechModuleClickHandler),
                         (), ())
};

} // namespace orvanta
