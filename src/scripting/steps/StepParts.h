#pragma once

#include "engine/base/tasks/Task.h"

namespace orvanta {

// What a step of a tutorial is made of. Its parts run side by side, and it succeeds when all of them do.
class ITutorialStepComponent : public RefCounted {
public:
    virtual Task<bool> Run(CancellationToken cancellationToken) = 0;
    virtual void ClearOnCancel() {} // what must not outlive the tutorial
};

class ICompleteCondition : public RefCounted { // what a part waits for
public:
    virtual Task<bool> WaitTargetAction(CancellationToken cancellationToken) = 0;
};

struct ShowScope { // What runs with its token ends with the scope, also after an error.
    explicit ShowScope(std::initializer_list<CancellationToken> parents = {})
        : Source(CancellationSource::Create(parents)) {}
    ShowScope(const ShowScope&) = delete;
    ~ShowScope() { Source.Cancel(); }
    const CancellationSource Source;
};

class IPointerLabel : public RefCounted { // the words beside an arrow
public:
    virtual Task<> UpdateLabel(CancellationToken cancellationToken) = 0;
};

} // namespace orvanta
