/*
 * Turns the state of a comic into bindable values for its form: pictures, texts, buttons and the
 * row of pages. UpdateStaticData is the centre: it compares the new picture with the shown one,
 * starts the transition if they differ, sets the texts and buttons, and reports at the end whether
 * the reader can do anything. Locked pages come from LockablePagesComic and change both the
 * transition and the cover. The form itself only makes the continue button shine and turns the sky
 * to the page.
 */
#include "ui/story/ComicsViewModel.h"

#include "config/texts/ShopStrings.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/motion/ComicPlayer.h"
#include "engine/scene/Fields.h"
#include "localisation/L10N.h"
#include "localisation/LocaleManager.h"
#include "platform/device/DialogsHelper.h"
#include "ui/motion/UIShiny.h"
#include "ui/mvvm/ViewModelService.h"
#include "visuals/story/ComicController.h"

namespace orvanta {

using Comics = ComicsViewModel;

static const Registered<ComicData> comic;
static const Registered<UIFormComics> form;
static const Registered<ComicsViewModelHolder> holder;
static const Registered<UIComicPageViewModelHolder> pageHolder;
static const Registered<UIComicPageWidget> pageWidget;
static const BindableViewModel<Comics> members;
static const BindableViewModel<ComicPageViewModel> page;

ComicData::~ComicData() = default;
ComicPageViewModel::~ComicPageViewModel() = default;
ComicsViewModel::~ComicsViewModel() = default;
UIFormComics::~UIFormComics() = default;

// Null for an index below 0 or past the last page; callers use that as the test for a page.
const ComicPage* ComicData::GetPage(int32_t index) const {
    return index >= 0 && index < int32_t(Pages.size()) ? &Pages[index] : nullptr;
}

// Unlocking needs no check, as erasing an absent index does nothing. Locking needs Data, so it
// must be set before the locks.
void LockablePagesComic::SetPageLocked(int32_t pageIndex, bool locked) {
    if (!locked)
        LockedPagesInfo.erase(pageIndex);
    else if (Data && Data->GetPage(pageIndex))
        LockedPagesInfo.insert(pageIndex);
}

void ComicPageViewModel::UpdateStaticData() {
    // Indices count from 0 and readers from 1, so page 0 is shown as 1.
    PageIndex.SetValue(std::to_string(Model.PageIndex + 1));
    IsLocked.SetValue(Model.IsLocked);
}

void UIFormComics::OnStart() {
    // The handlers use ContinueShine without a check, so they are only connected when it is there.
    if (!SkyWatcher || !ContinueShine) return;
    SkyWatcher->LastStepEvent.Add(this, &UIFormComics::OnLastPage);
    SkyWatcher->PenultimateStepEvent.Add(this, &UIFormComics::OnPageBeforeLast);
}

void UIFormComics::OnLastPage() {
    ContinueShine->Play();
}

void UIFormComics::OnPageBeforeLast() {
    ContinueShine->Stop();
}

void UIFormComics::TurnTo(int32_t page, int32_t pages) {
    if (!Sky) return;
    // The count goes first, so that GoTo works with the number of pages of this comic.
    Sky->SetStepCount(pages);
    Sky->GoTo(page);
}

void ComicsViewModel::UpdateStaticData() {
    const bool isLocked = _comic.IsPageLocked(Model.CurrentPageIndex);
    // Only a new picture comes in with a transition; an update that merely changes the text or the
    // loading status leaves the picture still.
    if (Model.Image != Sprite.Value()) ComeIn(isLocked);
    Text.SetValue(Model.Text);
    IsNavigationEnabled.SetValue(_comic.Data->NavigationEnabled);
    // The first page comes before the texts have been loaded, and the others shall say the same.
    ContinueButtonText.SetValue(Holder::LocaleManager->GetPreloaderMessage("ds_continue", "CONTINUE"));
    const ComicPage* page = _comic.Data->GetPage(Model.CurrentPageIndex);
    // Any loading status, even an empty one, takes the button away and shows the loading group
    // instead.
    IsContinueButtonEnabled.SetValue(page && page->ContinueButtonIsVisible && !Model.LoadingStatus);
    IsLoadingGroupEnabled.SetValue(Model.LoadingStatus.has_value());
    LoadingTitle.SetValue(L10N::GetLocalizedL10NInfo("hint_lts_loading", false, false));
    LoadingStatus.SetValue(Model.LoadingStatus.value_or(""));
    if (_comic.Data->NavigationEnabled) {
        CheckIsPageLocked(isLocked);
        ShowNavigation();
    }
    // Must come last, since it reads IsContinueButtonEnabled, which is set above.
    CheckInteractivity();
}

// The page before stays behind the one that comes in.
void ComicsViewModel::ComeIn(bool isLocked) {
    const ComicAnimation& animation = _comic.Data->AnimationParameters;
    // Taken before Sprite is overwritten, or both layers would show the new picture. At the first
    // page there is none, and the back layer stays off.
    BackSprite.SetValue(Sprite.Value());
    IsBackComicImageEnabled.SetValue(!Sprite.Value().empty());
    Sprite.SetValue(Model.Image);
    const auto front = New<AlphaWithScaleData>();
    // Through a page that fades in one sees the page before, and a locked one must not be seen.
    const bool wasLocked = std::exchange(_previousPageIsLocked, isLocked);
    front->AnimateAlpha = true;
    // From an open page to an open one the front starts transparent and fades in over FadeSeconds.
    // If either is locked it is opaque at once, and a locked page doesn't zoom either.
    front->AlphaInstantly = isLocked || wasLocked;
    front->NeedResetAlpha = !front->AlphaInstantly;
    front->Alpha = 1;
    front->AlphaDuration = animation.FadeSeconds;
    front->AnimateScale = front->NeedResetScale = !isLocked;
    front->ResetScale = animation.Zoom;
    front->Scale = 1;
    front->ScaleDuration = animation.ZoomSeconds;
    FrontImageAlphaScale.SetValue(front);
}

void ComicsViewModel::CheckIsPageLocked(bool isLocked) {
    const ComicAnimation& animation = _comic.Data->AnimationParameters;
    ComicMessage.SetValue(isLocked);
    PageLockedText.SetValue(L10N::GetLocalizedL10NInfo("coomicbook_need_unlock_levels_err"));
    const auto cover = New<AlphaWithScaleData>();
    cover->AnimateAlpha = true;
    cover->Alpha = isLocked ? animation.LockedImageAlpha : 0;
    // A locked page is covered at once, with the default settings to 0.9. An open one loses its
    // cover over FadeSeconds, 0.5 by default.
    cover->AlphaInstantly = isLocked;
    cover->AlphaDuration = animation.FadeSeconds;
    LockedImageAlphaScale.SetValue(cover);
}

void ComicsViewModel::ShowNavigation() {
    CloseButtonText.SetValue(GlobalConstants::ShopStrings::BackText);
    std::vector<Ref<ComicPageViewModel>> pages;
    for (int32_t i = 0; i < int32_t(_comic.Data->Pages.size()); ++i) {
        pages.push_back(New<ComicPageViewModel>(ComicPageModel{i, _comic.IsPageLocked(i)}));
        pages.back()->Selected.SetValue(i == Model.CurrentPageIndex);
    }
    PageItems.SetRange(pages);
}

// Without navigation the values are left untouched.
void ComicsViewModel::UpdateNavigationButtons(bool hasNext, bool hasPrevious) {
    if (!_comic.Data->NavigationEnabled) return;
    IsNextEnabled.SetValue(hasNext);
    IsPreviousEnabled.SetValue(hasPrevious);
}

void ComicsViewModel::CheckInteractivity() {
    const bool isInteractive = _comic.Data->NavigationEnabled || IsContinueButtonEnabled.Value();
    // The event is raised only on a change, so listeners aren't called at every update.
    if (std::exchange(_uiInteractive, isInteractive) != isInteractive) OnUiInteractivityChangedEvent(isInteractive);
}

} // namespace orvanta
