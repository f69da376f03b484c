#pragma once

#include "engine/base/tasks/Task.h"

namespace orvanta {

class ToolBase;

// Has something to show when the player is free for it.
class INotification : public RefCounted {
public:
    ~INotification() override = default;
    // A notification that gives false is dropped.
    virtual bool CanShow() = 0;
    // It ends when the player is done with it.
    virtual Task<> Show(Ref<ToolBase> parentTool, CancellationToken token) = 0;
};

// Marks a notification that is shown over other tools, too.
class IIgnoreCheckChildTools {
public:
    virtual ~IIgnoreCheckChildTools() = default;
};

} // namespace orvanta
