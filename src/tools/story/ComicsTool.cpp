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
using Holder = StaticDependenciesHolder;

static std::vector<const ComicPage*> PagesOf(const ComicData& comic) {
    std::vector<const ComicPage*> pages;
    for (const ComicPage& page : comic.Pages) pages.push_back(&page);
    return pages;
}

Ref<Tool> Tool::Create(const LockablePagesComic& comic, int32_t pageIndex) {
    return FactorySlot<Tool>().Create(comic, pageIndex);
}

Tool::ComicsTool(LockablePagesComic comic, int32_t pageIndex, LoadingProgressState& loading,
                 Lazy<UIFormFirstScreen>& firstScreen)
    : _comic(std::move(comic))
    , _viewModel(New<ComicsViewModel>(_comic))
    , _pages(PagesOf(*_comic.Data))
    , _enumerator(_pages)
    , _firstPage(pageIndex)
    , _loading(loading)
    , _firstScreen(firstScreen)
    , _status(loading.Status) {}

Tool::~ComicsTool() = default;

void Tool::Initialize() {
    ComicPageViewModel::PageButtonClicked.Add(this, &Tool::MoveTo);
    if (!_comic.Data->IsPreloaderComic) return;
    _loading.OnStatusChanged.Add(this, &Tool::OnStatus);
    _loading.OnFinish.Add(this, &Tool::UpdatePage);
}

void Tool::UnsubscribeToEvents() {
    ComicPageViewModel::PageButtonClicked.Remove(this, &Tool::MoveTo);
    _loading.OnStatusChanged.Remove(this, &Tool::OnStatus);
    _loading.OnFinish.Remove(this, &Tool::UpdatePage);
}

void Tool::AddAllForms() {
    RegisterProxy<UIFormComics>([this](UIFormComics& form) { SetUp(form); })->Show(UIFormManager::TOP_CANVAS);
}

void Tool::SetUp(UIFormComics& form) {
    Subscribe(_viewModel->NextClick, &Tool::Next);
    Subscribe(_viewModel->PreviousClick, &Tool::Previous);
    Subscribe(_viewModel->CloseClick, &Tool::Close);
    _form = &form;
    form.SetViewModel(_viewModel);
    _enumerator.MoveTo(_firstPage);
    if (!_enumerator.Current()) _enumerator.MoveToFirst();
    ShowPage();
    if (_comic.Data->IsPreloaderComic) _firstScreen.Get().Disable(); // It would cover the pictures.
    Holder::Signals->Fire(ComicsInitializeSignal{_comic.Data->IsPreloaderComic});
}

void Tool::Next() {
    if (_enumerator.MoveNext()) return ShowPage();
    const bool waits = _comic.Data->IsPreloaderComic && !_loading.Finished;
    if (!_comic.Data->NavigationEnabled && !waits) Destroy(false);
}

void Tool::Previous() {
    if (_enumerator.MovePrevious()) ShowPage();
}

void Tool::MoveTo(int32_t pageIndex) {
    if (_enumerator.MoveTo(pageIndex)) ShowPage();
}

void Tool::ShowPage() {
    UpdatePage();
    if (_form) _form->TurnTo(PageIndex(), int32_t(_pages.size()));
    Speak();
}

int32_t Tool::PageIndex() const {
    return int32_t(std::ranges::find(_pages, _enumerator.Current()) - _pages.begin());
}

void Tool::UpdatePage() {
    const ComicPage* page = _enumerator.Current();
    if (!page) return;
    const bool waits = _comic.Data->IsPreloaderComic && !_loading.Finished && _enumerator.IsLast();
    _viewModel->SetModel({.Image = page->Image,
                          .Text = page->Text.Text(),
                          .CurrentPageIndex = PageIndex(),
                          .LoadingStatus = waits ? std::optional(_status) : std::nullopt});
    _viewModel->UpdateNavigationButtons(/*hasNext=*/!_enumerator.IsLast(), /*hasPrevious=*/!_enumerator.IsFirst());
}

void Tool::OnStatus(const std::string& status) {
    _status = status;
    UpdatePage();
}

void Tool::Speak() const {
    TTSManager& voice = *Holder::TTSManager;
    voice.StopLoadingAndPlaying();
    voice.ResetLastPlayedClipInfo();
    const ComicPage& page = *_enumerator.Current();
    if (page.TtsAvatarType == AvatarType::None || _comic.IsPageLocked(PageIndex())) return;
    voice.LoadClipAndPlay(page.Text.Text(), page.Text.Key, DialogsHelper::GetAvatarTtsProfile(page.TtsAvatarType))
        .Forget();
}

bool Tool::AnyInteractiveUIElementsIsActive() const {
    return _viewModel->UIInteractive();
}

void Tool::Destroy(bool stopAllJobs) {
    if (IsDestroying()) return;
    const Ref self(this);
    ToolBase::Destroy(stopAllJobs);
    Holder::TTSManager->StopLoadingAndPlaying();
    Holder::TTSManager->ResetLastPlayedClipInfo();
    Holder::Signals->Fire<ComicsDestroySignal>();
}

} // namespace orvanta
