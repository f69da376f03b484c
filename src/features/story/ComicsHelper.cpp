/*
 * Opens a comic in a ComicsTool and lets the caller wait until it closes. A path goes through
 * ComicsLoader first; both routes meet in the ShowComics that takes a LockablePagesComic. That
 * coroutine shares _tool with the queries, CloseComics and the signal handlers, so _tool may
 * change while it waits.
 */
#include "features/story/ComicsHelper.h"

#include "app/signals/AppSignals.h"
#include "app/signals/SyncSignals.h"
#include "engine/base/Container.h"
#include "engine/base/SignalBus.h"
#include "engine/base/tasks/Frame.h"
#include "features/story/ComicsLoader.h"
#include "localisation/LocaleAppliedSignal.h"
#include "localisation/LocaleManager.h"
#include "tools/story/ComicsTool.h"

namespace orvanta {

using Helper = ComicsHelper;

ComicsHelper::ComicsHelper(SignalBus& signalBus, LocaleManager& localeManager, ComicsLoader& comicsLoader)
    : _localeManager(localeManager)
    , _comicsLoader(comicsLoader) {
    signalBus.Subscribe<RestartAppSignal>(this, &Helper::Reset);
    signalBus.Subscribe<OnForceReloadSignal>(this, &Helper::Reset);
    signalBus.Subscribe<ResyncSignal>(this, &Helper::Reset);
    signalBus.Subscribe<LocaleAppliedSignal>(this, &Helper::OnLocaleApplied);
}

ComicsHelper::~ComicsHelper() = default;

Task<bool> ComicsHelper::ShowIntroComics(CancellationToken token) {
    if (!ShowsIntro) co_return false;
    co_return co_await ShowComics(std::string(INTRO_COMICS_DATA_PATH), token);
}

Task<bool> ComicsHelper::ShowComics(std::string path, CancellationToken token, int32_t pageIndex) {
    const Handle<ComicData> comic = co_await _comicsLoader.Load(std::move(path), token);
    co_return comic&& co_await ShowComics(LockablePagesComic{comic}, token, pageIndex);
}

Task<bool> ComicsHelper::ShowComics(LockablePagesComic comic, CancellationToken token, int32_t pageIndex) {
    CloseComics();
    co_await Frame::Next();
    // Checked after the frame has passed, since the token may have been cancelled meanwhile.
    if (token.IsCancelled() || !comic.Data || comic.Data->Pages.empty()) co_return false;
    // The local Ref keeps hold of this tool even when CloseComics or a newer comic changes _tool
    // during the waits below.
    const Ref<ComicsTool> tool = _tool = ComicsTool::Create(comic, pageIndex);
    co_await _localeManager.LoadLocaleFont();
    if (!tool->IsDestroying()) tool->SetupTool(token).Forget();
    co_await tool->WaitDestroy(token);
    if (!tool->IsDestroying()) tool->Destroy(false);
    // A newer comic may have put its own tool here, and that one must stay.
    if (_tool == tool) _tool = nullptr;
    _comicsLoader.ReleaseLoader(comic.Data.Get());
    co_return true;
}

// Polls once a frame. It also returns on cancellation, so a return alone does not prove that the
// comic has closed.
Task<> ComicsHelper::WaitTillComicsFinished(CancellationToken token) {
    while (IsComicsActive() && !token.IsCancelled()) co_await Frame::Next();
}

bool ComicsHelper::IsComicsActive() const {
    return _tool && !_tool->IsDestroying();
}

bool ComicsHelper::AnyInteractiveUIElementsIsActive() const {
    return IsComicsActive() && _tool->AnyInteractiveUIElementsIsActive();
}

void ComicsHelper::Reset() {
    // The tool goes before the data that it shows.
    CloseComics();
    _comicsLoader.Clear();
}

void ComicsHelper::CloseComics() {
    // The field is emptied before Destroy runs, so code reached from there already finds no active
    // comic.
    if (const Ref<ComicsTool> tool = std::exchange(_tool, nullptr)) tool->Destroy(false);
}

void ComicsHelper::OnLocaleApplied() {
    if (_tool) _tool->UpdatePage();
}

} // namespace orvanta
