/*
 * Holds the sheets of the task window, the buttons that switch them and the widget of each page.
 * Handlers for clicks on the window come in here; closing and the tree's help are passed on as UI
 * actions for the owner to act on. Three pages are handed out by plain getters, while the tree and
 * the squad gifts come as tasks to be awaited. InitializeWidget is the shared way to make a page's
 * widget and put it under its layout.
 */
#pragma once

#include "engine/ui/RectTransform.h"
#include "tools/quests/QuestControlTool.h"
#include "ui/dialogs/UIFormInvariantContent.h"
#include "ui/widgets/UIFormWithInfoPopup.h"

namespace orvanta {

class UIAchievementTaskWidget;
class UICommonTaskWidget;
class UIGrowthFundDeckWidget;
class UIGiftsToTheSquadWidget;
class UIRenderer3D;
class UISantaTreeProgress;
class UISantaTreeWidget;
class UIResourcesInfoPanel;
class SpecialEventItemData;
class ZOBtnStyle;
class ZO_Btn;
class ZoText;

// The window of tasks: one sheet shows, and buttons switch them.
class UIFormQuestControlManager : public UIFormWithInfoPopup {
public:
    using LayoutType = QuestControlTool::LayoutType;
    enum class HeaderVisualTypes : int32_t { Thin = 0, Wide = 1 };

    struct SwitchButton {
        // A plain number, so whoever sets or compares it has to keep to the values of LayoutType.
        int32_t Type = 0; // LayoutType
        Handle<SceneObject> Root, IndicatorRoot;
        Handle<ZO_Btn> Button;
        Handle<ZoText> IndicatorText; // how many rewards wait there
        BOOST_DESCRIBE_CLASS(SwitchButton, (), (Type, Root, IndicatorRoot, Button, IndicatorText), (), ())
    };

    class RepeatedClicksInfo { // The engineer has enough of quick taps after some.
    public:
        // The time must come from the same clock as _lastClickTime, in real seconds, or the
        // allowed interval of 0.5 means nothing.
        void OnClick(float now);
        // Stays true past the target: with a target of 5, counts of 5 and 6 both pass until the
        // count is lowered.
        bool TargetClicksCountReached() const { return _clicksCount >= _targetClicksCount; }

    private:
        float _maxAllowedIntervalBetweenClicks = 0.5f, _lastClickTime = 0; // real seconds
        int32_t _targetClicksCount = 5, _clicksCount = 0;
    };

    ~UIFormQuestControlManager() override;
    void OnCreate() override;
    void OnStart() override;
    void OnRemoved() override;

    UIAction<> CloseClicked, SwitchClicked, SantaTreeHelpEvent;
    UIAction<> OnSantaTreeStateChangedEvent; // The holiday began or ended.

    Handle<SceneObject> headerThin, headerWide, _commonTaskLayout, _achievementTaskLayout, _growthFundLayout,
        _santaTreeLayout, _giftsToTheSquadLayout;
    Handle<SceneObject> SheetButtons;
    Handle<ZoText> LoneSheetTitle; // The only sheet needs no button, and names the window.
    Handle<UIResourcesInfoPanel> _resourcesInfoPanel;
    // The entries lie in the vector by value, so a SwitchButton pointer into it goes bad when the
    // vector grows.
    std::vector<SwitchButton> _switchButtons;
    Vector2 _sheetsActiveButtonsOffset;
    Handle<ZOBtnStyle> ChosenTabStyle, OtherTabStyle;
    Handle<UICommonTaskWidget> _commonTaskWidget;
    Handle<UIAchievementTaskWidget> _achievementWidget;
    Handle<UIGrowthFundDeckWidget> _growthFundWidget;
    Handle<UISantaTreeWidget> _santaTreeWidget;
    Handle<UIGiftsToTheSquadWidget> _giftsToTheSquadWidget;
    Handle<SceneObject> santaTreeFrontItemsLayout; // over the sheet of the tree
    Handle<UISantaTreeProgress> santaTreeProgress;
    Handle<ZoText> santaTreeTillCounter;
    Handle<ZO_Btn> santaTreeHelpButton;

    UICommonTaskWidget* CommonTaskWidget() const;
    UIAchievementTaskWidget* AchievementWidget() const;
    UIGrowthFundDeckWidget* GrowthFundWidget() const;
    Task<Handle<UISantaTreeWidget>> GetSantaTreeWidget(); // These two are made at the first call.
    Task<Handle<UIGiftsToTheSquadWidget>> GetGiftsToTheSquadWidget();

    void SetHeaderVisualType(HeaderVisualTypes type);
    void ChangeSheetTo(LayoutType type);
    void ChangeActiveButtonTo(LayoutType type);
    void SetWaitingIndicator(LayoutType layout, int32_t count);
    void SetSwitchButtonActive(LayoutType type, bool active);
    void UpdateResources();
    void SetActiveSantaTreeFrontItemsActive(bool active);
    void RefreshNextRewardOrnamentProgress(const SpecialEventItemData* nextReward);
    void SetupSantaTreeTillCounter();
    void RefreshSantaTreeHelpButton();
    void RefreshItemsAfterOrnamentRequest();
    // Static, so a title can be asked for without a window.
    static std::string GetTitleText(LayoutType type);

    // Closes nothing by itself: it raises CloseClicked, and whoever has set that action decides
    // what follows.
    void OnCloseFormClick() { InvokeUIAction(CloseClicked); }
    // The click brings the button, not a LayoutType; SwitchButton is the record that ties the two
    // together.
    void OnLayoutSwitch(ZO_Btn* button);
    void SantaTreeHelpButtonClicked() { InvokeUIAction(SantaTreeHelpEvent); }
    void OnCommonSheetRendererClicked();
    void OnAchievementSheetRendererClicked();

    // The widget of a page, made at the first call; none when it cannot be, or is no longer wanted.
    template <class T>
    static Task<Handle<T>> InitializeWidget(Handle<SceneObject> parent, Handle<T> widget, CancellationToken token) {
        // The handle comes by value, so the caller has to store the result: with an empty handle
        // passed again, the next call makes another widget.
        if (widget) co_return widget;
        // Parent and token are taken by value too, so the coroutine keeps its own copies while it
        // waits here; a reference could dangle.
        const Handle<T> made = co_await FormUtility::CreateFormItem<T>(token);
        if (!made) co_return made;
        // Asked only after the wait, because the parent may have gone or the work may have been
        // cancelled meanwhile.
        if (token.IsCancelled() || !parent) {
            // The new object has no place yet and no caller will get it, so it is destroyed whole,
            // not just its widget.
            DestroyObject(&made->GetSceneObject());
            co_return Handle<T>();
        }
        RectTransform& place = made->Rectangle();
        // The parent comes first, as the position and scale that follow are relative to it.
        place.SetParent(&parent->GetTransform(), false);
        place.SetAnchoredPosition({0, 0});
        place.SetLocalScale({1, 1, 1});
        co_return made;
    }

private:
    SwitchButton* ButtonOf(LayoutType type);
    void AnnoyEngineer(const Handle<UIRenderer3D>& renderer);
    void ControlSantaTreeHelpButtonGrayScale();
    void ControlSantaTreeHelpButtonText();
    void OnTimePassed(ZoText& text);

    // One counter serves the whole window; there is none for each renderer that AnnoyEngineer may
    // get.
    RepeatedClicksInfo _engineerClicks;
    // A member renamed above must be renamed in this list too, or the header does not compile.
    BOOST_DESCRIBE_CLASS(UIFormQuestControlManager, (UIFormWithInfoPopup),
                         (headerThin, headerWide, SheetButtons, LoneSheetTitle, _commonTaskLayout,
                          _achievementTaskLayout, _growthFundLayout, _resourcesInfoPanel, _switchButtons,
                          _sheetsActiveButtonsOffset, ChosenTabStyle, OtherTabStyle, _commonTaskWidget,
                          _achievementWidget, _growthFundWidget, _santaTreeLayout, _santaTreeWidget,
                          _giftsToTheSquadLayout, _giftsToTheSquadWidget, santaTreeFrontItemsLayout, santaTreeProgress,
                          santaTreeTillCounter, santaTreeHelpButton, SantaTreeHelpButtonClicked, OnCloseFormClick,
                          OnLayoutSwitch, OnCommonSheetRendererClicked, OnAchievementSheetRendererClicked),
                         (), ())
};

} // namespace orvanta
