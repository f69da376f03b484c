/*
 * Shows a comic page by page, reads pages aloud and, during the first loading, reports its
 * progress on the last page. SetUp connects the buttons and opens the starting page; after that
 * each move changes the enumerator and goes through ShowPage, which refreshes the view model,
 * turns the form and starts the voice. News from the loading takes the shorter way through
 * UpdatePage, so it neither turns the page nor restarts the speech.
 */
#include "tools/story/ComicsTool.h"

#include "app/signals/ScreenSignals.h"
#include "assets/resources/LoadingProgressState.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "engine/base/SignalBus.h"
#include "platform/device/DialogsHelper.h"
#include "platform/device/TTSManager.h"
#include "tools/chain/ToolForms.h"
#include "ui/forms/UIFormManager.h"
#include "ui/loading/UIFormFirstScreen.h"

namespace orvanta {

using Tool = ComicsTool;

static std::vector<const ComicPage*> PagesOf(const ComicData& comic) {
    // These point into the comic's own Pages, which must not be changed while the tool lives.
    std::vector<const ComicPage*> pages;
    for (const ComicPage& page : comic.Pages) pages.push_back(&page);
    return pages;
}

Ref<Tool> ComicsTool::Create(const LockablePagesComic& comic, int32_t pageIndex) {
    return FactorySlot<Tool>().Create(comic, pageIndex);
}

// The parameter is moved from first, so the other members are built from _comic. The status is
// copied at once so that the last page has a text before the first change is reported.
ComicsTool::ComicsTool(LockablePagesComic comic, int32_t pageIndex, LoadingProgressState& loading,
                       Lazy<UIFormFirstScreen>& firstScreen)
    : _comic(std::move(comic))
    , _viewModel(New<ComicsViewModel>(_comic))
    , _pages(PagesOf(*_comic.Data))
    , _enumerator(_pages)
    , _firstPage(pageIndex)
    , _loading(loading)
    , _firstScreen(firstScreen)
    , _status(loading.Status) {}

ComicsTool::~ComicsTool() = default;

void ComicsTool::Initialize() {
    // This event is static and not tied to one comic, so the tool has to leave it again in
    // UnsubscribeToEvents.
    ComicPageViewModel::PageButtonClicked.Add(this, &Tool::MoveTo);
    if (!_comic.Data->IsPreloaderComic) return;
    _loading.OnStatusChanged.Add(this, &Tool::OnStatus);
    _loading.OnFinish.Add(this, &Tool::UpdatePage);
}

void ComicsTool::UnsubscribeToEvents() {
    ComicPageViewModel::PageButtonClicked.Remove(this, &Tool::MoveTo);
    _loading.OnStatusChanged.Remove(this, &Tool::OnStatus);
    _loading.OnFinish.Remove(this, &Tool::UpdatePage);
}

void ComicsTool::AddAllForms() {
    RegisterProxy<UIFormComics>([this](UIFormComics& form) { SetUp(form); })->Show(UIFormManager::TOP_CANVAS);
}

void ComicsTool::SetUp(UIFormComics& form) {
    Subscribe(_viewModel->NextClick, &Tool::Next);
    Subscribe(_viewModel->PreviousClick, &Tool::Previous);
    Subscribe(_viewModel->CloseClick, &Tool::Close);
    // Must be set before ShowPage, which turns the page only if it has a form.
    _form = &form;
    form.SetViewModel(_viewModel);
    _enumerator.MoveTo(_firstPage);
    // A starting index that leads to no page falls back to the first one.
    if (!_enumerator.Current()) _enumerator.MoveToFirst();
    ShowPage();
    if (_comic.Data->IsPreloaderComic) _firstScreen.Get().Disable(); // It would cover the pictures.
    Holder::Signals->Fire(ComicsInitializeSignal{_comic.Data->IsPreloaderComic});
}

void ComicsTool::Next() {
    if (_enumerator.MoveNext()) return ShowPage();
    // Going on from the last page closes the comic, with two exceptions. With navigation enabled
    // it stays until it is closed by its button, and a loading comic stays until the loading has
    // finished.
    const bool waits = _comic.Data->IsPreloaderComic && !_loading.Finished;
    if (!_comic.Data->NavigationEnabled && !waits) Destroy(false);
}

void ComicsTool::Previous() {
    if (_enumerator.MovePrevious()) ShowPage();
}

void ComicsTool::MoveTo(int32_t pageIndex) {
    if (_enumerator.MoveTo(pageIndex)) ShowPage();
}

void ComicsTool::ShowPage() {
    UpdatePage();
    if (_form) _form->TurnTo(PageIndex(), int32_t(_pages.size()));
    Speak();
}

int32_t ComicsTool::PageIndex() const {
    // Counted from zero, so the third page gives 2.
    return int32_t(std::ranges::find(_pages, _enumerator.Current()) - _pages.begin());
}

void ComicsTool::UpdatePage() {
    const ComicPage* page = _enumerator.Current();
    if (!page) return;
    // The status appears only on the last page, and the empty value takes it away once the loading
    // is finished.
    const bool waits = _comic.Data->IsPreloaderComic && !_loading.Finished && _enumerator.IsLast();
    _viewModel->SetModel({.Image = page->Image,
                          .Text = page->Text.Text(),
                          .CurrentPageIndex = PageIndex(),
                          .LoadingStatus = waits ? std::optional(_status) : std::nullopt});
    _viewModel->UpdateNavigationButtons(/*hasNext=*/!_enumerator.IsLast(), /*hasPrevious=*/!_enumerator.IsFirst());
}

void ComicsTool::OnStatus(const std::string& status) {
    _status = status;
    UpdatePage();
}

void ComicsTool::Speak() const {
    TTSManager& voice = *Holder::TTSManager;
    // The old voice is stopped before the checks below, so that turning to a locked page or one
    // without a speaker brings silence.
    voice.StopLoadingAndPlaying();
    voice.ResetLastPlayedClipInfo();
    const ComicPage& page = *_enumerator.Current();
    if (page.TtsAvatarType == AvatarType::None || _comic.IsPageLocked(PageIndex())) return;
    voice.LoadClipAndPlay(page.Text.Text(), page.Text.Key, DialogsHelper::GetAvatarTtsProfile(page.TtsAvatarType))
        .Forget();
}

bool ComicsTool::AnyInteractiveUIElementsIsActive() const {
    return _viewModel->UIInteractive();
}

void ComicsTool::Destroy(bool stopAllJobs) {
    // Keeps the closing signal from being fired twice.
    if (IsDestroying()) return;
    ToolBase::Destroy(stopAllJobs);
    Holder::TTSManager->StopLoadingAndPlaying();
    Holder::TTSManager->ResetLastPlayedClipInfo();
    Holder::Signals->Fire<ComicsDestroySignal>();
}

} // namespace orvanta
