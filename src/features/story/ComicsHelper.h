#pragma once

#include "engine/base/tasks/Task.h"

namespace orvanta {

class ComicsHelper {
public:
    Task<bool> ShowIntroComics(CancellationToken token);
    Task<> WaitTillComicsFinished(CancellationToken token);
    bool IsComicsActive() const;
    bool AnyInteractiveUIElementsIsActive() const; // of those that show
};

} // namespace orvanta
