/*
 * Declares the view models, holders and widgets for the pictures that stand between the stages of
 * a pass. The base class carries the flags for loading, lock, arrows, progress and mask, and the
 * two derived classes add where the picture comes from. Comic pages depend on a static loader,
 * which has to be set before they update or no art is requested. Their clicks go out through a
 * static event with the item that was clicked.
 */
#pragma once

#include "ui/micropass/MicroPassAnimationViews.h"
#include "ui/micropass/MicroPassModels.h"
#include "ui/scroll/FlexibleScrollView.h"
#include "ui/scroll/UIFlexibleScrollItem.h"

namespace orvanta {

class ComicData;

// A picture between the stages. It is locked until the progress has passed it.
class MicroPassPageViewModel : public ViewModel<Ref<MicroPassArtItem>> {
public:
    ~MicroPassPageViewModel() override;
    Property<bool> ShowLoading, IsLocked, ShowLeftArrow, ShowRightArrow, ShowProgress, ShowArtBlurMask;
    Property<Ref<orvanta::AnimatorData>> AnimatorData;

    void UpdateStaticData() override;
    // The lock can be changed by itself, without running UpdateStaticData and so without asking
    // for the picture again.
    void SetLocked(bool isLocked) { IsLocked.SetValue(isLocked); }
    // InState makes a new object on each call, so a second blink sets a different reference
    // although the state's name is the same.
    void PlayBlinkAnimation() { AnimatorData.SetValue(InState("Blink")); }
    BOOST_DESCRIBE_CLASS(MicroPassPageViewModel, (),
                         (ShowLoading, IsLocked, ShowLeftArrow, ShowRightArrow, ShowProgress, ShowArtBlurMask,
                          AnimatorData),
                         (), ())
};

class MicroPassArtViewModel : public MicroPassPageViewModel { // It comes from the web.
public:
    explicit MicroPassArtViewModel(const Ref<MicroPassArtItem>& item) { SetModel(item); }
    ~MicroPassArtViewModel() override;
    Property<PictureByUrl> Texture2dUrl;
    void UpdateStaticData() override;

private:
    // The loading sign is the opposite of the result: success hides it, and a failed load leaves
    // it showing.
    void OnLoaded(bool isLoaded) { ShowLoading.SetValue(!isLoaded); }
    BOOST_DESCRIBE_CLASS(MicroPassArtViewModel, (MicroPassPageViewModel), (Texture2dUrl), (), ())
};

class MicroPassComicsViewModel : public MicroPassPageViewModel, public INamedItem { // a page of the pass's comic
public:
    using LoadComic = Task<Handle<ComicData>>(std::string path);
    // It is static, so one subscriber serves the comic pages of all passes and learns from the
    // item which was clicked.
    inline static Event<const Ref<MicroPassArtItem>&> ComicsWidgetClicked;
    // Unlike the event above, this returns a result: a task that yields the comic's data. While it
    // is unset, pages stay without art.
    inline static Callback<LoadComic> LoadComicDataEvent;
    explicit MicroPassComicsViewModel(const Ref<MicroPassArtItem>& item) { SetModel(item); }
    ~MicroPassComicsViewModel() override;
    Property<std::string> ComicsArt, WatchComicsText; // The art is a path.
    Property<std::optional<ImageFocusData>> FocusData;

    // Url holds the page number as the data give it, counted from 1, so "3" makes "page_3"
    // although the page is looked up at index 2.
    std::string Name() const override { return "page_" + Model->Url; }
    void UpdateStaticData() override;
    void NextClickHandle() { ComicsWidgetClicked(Model); }

private:
    Task<> SetComicsArtByPage(int32_t pageIndex);
    // Only the art is cleared; the focus keeps its value until a load has finished.
    void ResetComicProperties() { ComicsArt.SetValue(""); }
    BOOST_DESCRIBE_CLASS(MicroPassComicsViewModel, (MicroPassPageViewModel),
                         (ComicsArt, WatchComicsText, FocusData, NextClickHandle), (), ())
};

// The holders and widgets below add no behaviour; they give each kind of picture a type of its own
// that can be registered.
class MicroPassArtViewModelHolder : public ViewModelHolder<MicroPassArtViewModel> {
    BOOST_DESCRIBE_CLASS(MicroPassArtViewModelHolder, (ViewModelHolderBase), (), (), ())
};

class MicroPassComicsViewModelHolder : public ViewModelHolder<MicroPassComicsViewModel> {
    BOOST_DESCRIBE_CLASS(MicroPassComicsViewModelHolder, (ViewModelHolderBase), (), (), ())
};

class MicroPassArtWidget : public FlexibleScrollWidget {
    BOOST_DESCRIBE_CLASS(MicroPassArtWidget, (FlexibleScrollWidget), (), (), ())
};

class MicroPassComicsWidget : public FlexibleScrollWidget {
    BOOST_DESCRIBE_CLASS(MicroPassComicsWidget, (FlexibleScrollWidget), (), (), ())
};

} // namespace orvanta
