#pragma once

#include "engine/base/tasks/Task.h"

namespace orvanta {

class ComicsLoader;
class ComicsTool;
class LocaleManager;
class SignalBus;
struct LockablePagesComic;

class ComicsHelper { // shows comics, one at a time
public:
    static constexpr std::string_view INTRO_COMICS_DATA_PATH = "Comics/Start/Intro";
    static inline bool ShowsIntro = true; // Journeys may begin after it.

    ComicsHelper(SignalBus& signalBus, LocaleManager& localeManager, ComicsLoader& comicsLoader);
    ~ComicsHelper();

    // True when the comic has been read, false when it did not show
    Task<bool> ShowIntroComics(CancellationToken token);
    Task<bool> ShowComics(std::string path, CancellationToken token, int32_t pageIndex = 0);
    Task<bool> ShowComics(LockablePagesComic comic, CancellationToken token, int32_t pageIndex = 0);
    Task<> WaitTillComicsFinished(CancellationToken token);
    bool IsComicsActive() const;
    bool AnyInteractiveUIElementsIsActive() const;
    void CloseComics();

private:
    void Reset();
    void OnLocaleApplied();

    LocaleManager& _localeManager;
    ComicsLoader& _comicsLoader;
    Ref<ComicsTool> _tool;
};

} // namespace orvanta
