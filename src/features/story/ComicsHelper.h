#pragma once

#include "engine/base/tasks/Task.h"

namespace orvanta {

class ComicsHelper {
public:
    Task<bool> ShowIntroComics(CancellationToken token);
    Task<> WaitTillComicsFinished(CancellationToken token);
};

} // namespace orvanta
