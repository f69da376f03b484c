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

Ref<Tool> Tool::Create(const Handle<ComicData>& comic, int32_t pageIndex) {
    return FactorySlot<Tool>().Create(comic, pageIndex);
}

Tool::ComicsTool(Handle<ComicData> comic, int32_t pageIndex, LoadingProgressState& loading,
                 Lazy<UIFormFirstScreen>& firstScreen)
    : _comic(comic)
    , _pages(PagesOf(*comic))
    , _page(_pages)
    , _firstPage(pageIndex)
    , _loading(loading)
    , _firstScreen(firstScreen)
    , _status(loading.Status) {}

Tool::~ComicsTool() = default;

void Tool::Initialize() {
    if (!_comic->IsPreloaderComic) return;
    _loading.OnStatusChanged.Add(this, &Tool::OnStatus);
    _loading.OnFinish.Add(this, &Tool::Refresh);
}

void Tool::UnsubscribeToEvents() {
    _loading.OnStatusChanged.Remove(this, &Tool::OnStatus);
    _loading.OnFinish.Remove(this, &Tool::Refresh);
}

void Tool::AddAllForms() {
    RegisterProxy<UIFormComics>([this](UIFormComics& form) { SetUp(form); })->Show(UIFormManager::TOP_CANVAS);
}

void Tool::SetUp(UIFormComics& form) {
    Subscribe(form.NextClick, &Tool::Next);
    Subscribe(form.PreviousClick, &Tool::Previous);
    Subscribe(form.CloseClick, &Tool::Close);
    _page.MoveTo(_firstPage);
    if (!_page.Current()) _page.MoveToFirst();
    ShowPage();
    if (_comic->IsPreloaderComic) _firstScreen.Get().Disable(); // It would cover the pictures.
    Holder::Signals->Fire(ComicsInitializeSignal{_comic->IsPreloaderComic});
}

void Tool::Next() {
    if (_page.MoveNext()) return ShowPage();
    if (!_comic->NavigationEnabled && (!_comic->IsPreloaderComic || _loading.Finished)) Destroy(false);
}

void Tool::Previous() {
    if (_comic->NavigationEnabled && _page.MovePrevious()) ShowPage();
}

void Tool::ShowPage() {
    Refresh();
    Speak();
}

void Tool::Refresh() {
    const ComicPage* page = _page.Current();
    UIFormComics* form = GetForm<UIFormComics>();
    if (!page || !form) return;
    const bool waits = _comic->IsPreloaderComic && !_loading.Finished && _page.IsLast();
    const bool turns = _comic->NavigationEnabled;
    form->SetPage({.Image = page->Image,
                   .Text = page->Text.Text(),
                   .HasNext = turns && !_page.IsLast(),
                   .HasPrevious = turns && !_page.IsFirst(),
                   .HasContinue = page->ContinueButtonIsVisible && !waits,
                   .HasClose = turns,
                   .LoadingStatus = waits ? std::optional(_status) : std::nullopt});
}

void Tool::OnStatus(const std::string& status) {
    _status = status;
    Refresh();
}

void Tool::Speak() const {
    TTSManager& voice = *Holder::TTSManager;
    voice.StopLoadingAndPlaying();
    voice.ResetLastPlayedClipInfo();
    const ComicPage& page = *_page.Current();
    if (page.TtsAvatarType == AvatarType::None) return;
    voice.LoadClipAndPlay(page.Text.Text(), page.Text.Key, DialogsHelper::GetAvatarTtsProfile(page.TtsAvatarType))
        .Forget();
}

bool Tool::AnyInteractiveUIElementsIsActive() const {
    const UIFormComics* form = GetForm<UIFormComics>();
    return form && form->IsInteractive();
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
