/*
 * Fills the properties of the pictures between the stages. Both kinds copy the same display flags
 * through the base class, then part ways: a web picture is handed over as an address with a
 * callback for its result, while a comic page is fetched by a coroutine through a loader set from
 * outside. The loading sign is switched on before either request goes out.
 */
#include "ui/micropass/MicroPassPages.h"

#include "config/texts/PassConstants.h"
#include "engine/base/text/Strings.h"
#include "engine/scene/Fields.h"
#include "ui/mvvm/ViewModelHolder.h"
#include "ui/mvvm/ViewModelService.h"
#include "ui/story/ComicData.h"

namespace orvanta {

using Page = MicroPassPageViewModel;
using Comic = MicroPassComicsViewModel;

static const BindableViewModel<MicroPassArtViewModel> art;
static const BindableViewModel<Comic> comic;
static const Registered<MicroPassArtViewModelHolder> artHolder;
static const Registered<MicroPassComicsViewModelHolder> comicHolder;
static const Registered<MicroPassArtWidget> artWidget;
static const Registered<MicroPassComicsWidget> comicWidget;

// The data count pages from 1 and the comic from 0, so "3" gives 2. Text that is no number, such
// as a web address, gives nothing.
std::optional<int32_t> MicroPassArtItem::PageIndex() const {
    const std::optional<int32_t> page = Strings::ParseInt(Url);
    return page ? std::optional(*page - 1) : std::nullopt;
}

MicroPassPageViewModel::~MicroPassPageViewModel() = default;
MicroPassArtViewModel::~MicroPassArtViewModel() = default;
MicroPassComicsViewModel::~MicroPassComicsViewModel() = default;

void MicroPassPageViewModel::UpdateStaticData() {
    ShowLeftArrow.SetValue(Model->ShowLeftProgressArrows);
    ShowRightArrow.SetValue(Model->ShowRightProgressArrows);
    ShowProgress.SetValue(Model->ShowProgress);
    ShowArtBlurMask.SetValue(!Model->DisableArtBlurMask);
}

void MicroPassArtViewModel::UpdateStaticData() {
    // This must come before the address is set: if the answer came at once, switching the sign on
    // afterwards would cover a finished picture.
    ShowLoading.SetValue(true);
    Texture2dUrl.SetValue(
        New<MvvmParam<std::string, bool>>(Model->Url, Callback<void(bool)>(this, &MicroPassArtViewModel::OnLoaded)));
    Page::UpdateStaticData();
    SetLocked(Model->IsLocked);
}

void MicroPassComicsViewModel::UpdateStaticData() {
    // Nothing here waits for the load, so the flags and the caption don't depend on it. Without a
    // page number no load is started.
    if (const std::optional<int32_t> page = Model->PageIndex()) SetComicsArtByPage(*page).Forget();
    Page::UpdateStaticData();
    WatchComicsText.SetValue(GlobalConstants::PassConstants::MicroPassComicsWatch);
}

Task<> MicroPassComicsViewModel::SetComicsArtByPage(int32_t pageIndex) {
    // The old art goes first, so it isn't seen during the load or when there is nothing to load.
    ResetComicProperties();
    // Leaving before the loading sign is switched on keeps it from waiting for a load that was
    // never asked for.
    if (!LoadComicDataEvent || Model->ComicsPath.empty()) co_return;
    ShowLoading.SetValue(true);
    const Handle<ComicData> data = co_await LoadComicDataEvent(Model->ComicsPath);
    if (!data) co_return;
    // The lock is read after the wait, so it is the model's state at that moment that counts.
    SetLocked(Model->IsLocked);
    ShowLoading.SetValue(false);
    const ComicPage* page = data->GetPage(pageIndex);
    // A page the comic doesn't have gives an empty path and no focus, which also clears the focus
    // of an earlier page.
    ComicsArt.SetValue(page ? page->Image : "");
    FocusData.SetValue(page ? std::optional(page->microPassImageFocus) : std::nullopt);
}

} // namespace orvanta
