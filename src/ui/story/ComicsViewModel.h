/*
 * Holds what a comic reader shows and how it hears of clicks. A ComicsModel describes the current
 * page; once it is set on ComicsViewModel, the page reaches the views as bindable properties.
 * Clicks on next, previous and close come back through the handler methods, which only pass them
 * on to the matching UIAction, so turning the page is left to whoever listens there. The page
 * buttons are view models of their own and report through a static event instead.
 */
#pragma once

#include "ui/forms/UIForm.h"
#include "ui/mvvm/ViewModelHolder.h"
#include "ui/mvvm/ViewModelList.h"
#include "ui/mvvm/views/MotionViews.h"
#include "ui/scroll/UIViewModelScrollItem.h"
#include "ui/story/ComicData.h"

namespace orvanta {

class ComicController;
class ComicPlayer;
class UIShiny;

struct ComicPageModel {
    int32_t PageIndex = 0;
    bool IsLocked = false;
};

class ComicPageViewModel : public ViewModel<ComicPageModel>, public IScrollItemData { // a button that leads to its page
public:
    // Static, so one subscription hears the buttons of every page. The argument is the number in
    // the model, not the text property of the same name.
    inline static Event<int32_t> PageButtonClicked;
    explicit ComicPageViewModel(ComicPageModel model) { SetModel(model); }
    ~ComicPageViewModel() override;
    Property<std::string> PageIndex; // as readers count
    Property<bool> Selected, IsLocked;

    // Follows the text property: a PageIndex of "3" gives "page_3".
    std::string Name() const override { return "page_" + PageIndex.Value(); }
    void UpdateStaticData() override;
    void OnPageButtonClickedHandler() { PageButtonClicked(Model.PageIndex); }

private:
    BOOST_DESCRIBE_CLASS(ComicPageViewModel, (), (PageIndex, Selected, IsLocked, OnPageButtonClickedHandler), (), ())
};

class UIComicPageViewModelHolder : public ViewModelHolder<ComicPageViewModel> {
    BOOST_DESCRIBE_CLASS(UIComicPageViewModelHolder, (ViewModelHolderBase), (), (), ())
};

class UIComicPageWidget : public UIViewModelScrollItem<ComicPageViewModel> {
    BOOST_DESCRIBE_CLASS(UIComicPageWidget, (UIScrollItem), (), (), ())
};

struct ComicsModel { // the page that shows
    std::string Image, Text;
    int32_t CurrentPageIndex = 0;
    std::optional<std::string> LoadingStatus; // of the game, behind the last page
};

class ComicsViewModel : public ViewModel<ComicsModel> {
public:
    // Shared by all instances, and the flag does not tell which comic sent it.
    inline static Event<bool> OnUiInteractivityChangedEvent; // whether the reader has to do something
    explicit ComicsViewModel(LockablePagesComic comic) : _comic(std::move(comic)) {}
    ~ComicsViewModel() override;
    UIAction<> NextClick, PreviousClick, CloseClick;

    // The sprites are paths.
    Property<std::string> Sprite, BackSprite, Text, PageLockedText, CloseButtonText, ContinueButtonText, LoadingTitle,
        LoadingStatus;
    Property<bool> IsNavigationEnabled, IsBackComicImageEnabled, IsNextEnabled, IsPreviousEnabled, ComicMessage,
        IsContinueButtonEnabled, IsLoadingGroupEnabled;
    // A fade and a jump of the front image differ in AlphaInstantly; Alpha is 1 and AnimateAlpha
    // is set on each page either way, as the test expects.
    Property<Ref<AlphaWithScaleData>> FrontImageAlphaScale, LockedImageAlphaScale;
    ScrollItemDataViewList<ComicPageViewModel> PageItems;

    void UpdateStaticData() override;
    void UpdateNavigationButtons(bool hasNext, bool hasPrevious);
    // Reads as false while nothing has been worked out yet; only _uiInteractive itself can tell
    // that state from a real false.
    bool UIInteractive() const { return _uiInteractive.value_or(false); }
    void NextClickHandle() { NextClick.ActionReference()(UIEventArgs(this)); }
    void PreviousClickHandle() { PreviousClick.ActionReference()(UIEventArgs(this)); }
    void OnCloseHandle() { CloseClick.ActionReference()(UIEventArgs(this)); }

private:
    void ShowNavigation();
    void ComeIn(bool isLocked);
    void CheckIsPageLocked(bool isLocked);
    void CheckInteractivity();

    const LockablePagesComic _comic;
    // A page's fade depends on the page before it as well as on its own lock: with page 2 alone
    // locked, neither page 2 nor page 3 fades in.
    bool _previousPageIsLocked = false;
    std::optional<bool> _uiInteractive;
    // Bindings can find by name only what is described here. A property left out of the list still
    // compiles but stays unknown to reflection.
    BOOST_DESCRIBE_CLASS(ComicsViewModel, (),
                         (Sprite, BackSprite, Text, PageLockedText, CloseButtonText, ContinueButtonText, LoadingTitle,
                          LoadingStatus, IsNavigationEnabled, IsBackComicImageEnabled, IsNextEnabled, IsPreviousEnabled,
                          ComicMessage, IsContinueButtonEnabled, IsLoadingGroupEnabled, FrontImageAlphaScale,
                          LockedImageAlphaScale, PageItems, NextClickHandle, PreviousClickHandle, OnCloseHandle),
                         (), ())
};

class ComicsViewModelHolder : public ViewModelHolder<ComicsViewModel> {
    BOOST_DESCRIBE_CLASS(ComicsViewModelHolder, (ViewModelHolderBase), (), (), ())
};

class UIFormComics : public UIForm { // The sky behind the pictures moves on with the pages.
public:
    ~UIFormComics() override;
    void OnStart() override;

    // Handles are not counted references, so the form does not keep these objects alive.
    Handle<ComicPlayer> Sky;
    Handle<ComicController> SkyWatcher;
    Handle<UIShiny> ContinueShine; // It invites to leave from the last page.

    void TurnTo(int32_t page, int32_t pages);

private:
    void OnLastPage();
    void OnPageBeforeLast();

    BOOST_DESCRIBE_CLASS(UIFormComics, (UIForm), (Sky, SkyWatcher, ContinueShine), (), ())
};

} // namespace orvanta
