#pragma once

#include "engine/base/tasks/Task.h"

namespace orvanta {

class ToolBase;

class INotification : public RefCounted { // has something to show when the player is free for it
public:
    ~INotification() override = default;
    virtual bool CanShow() = 0; // false: it is dropped
    // It waits so long once he is free, and begins anew when he has turned to something else meanwhile.
    virtual float SecondsBefore() const { return 0; }
    virtual Task<> Show(Ref<ToolBase> parentTool, CancellationToken token) = 0; // ends when the player is done with it
};

class IIgnoreCheckChildTools { // a notification that is shown over other tools, too
public:
    virtual ~IIgnoreCheckChildTools() = default;
};

} // namespace orvanta
