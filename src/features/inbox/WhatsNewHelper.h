#pragma once

#include "engine/base/tasks/Task.h"

namespace orvanta {

class ToolBase;

class WhatsNewHelper {
public:
    Task<> Init(CancellationToken token);
    bool NeedShow() const;
    Task<> StartShowWhatsNew(Ref<ToolBase> parentTool, CancellationToken token);
    Task<> ShowCurrentVersionInfo(Ref<ToolBase> parentTool, CancellationToken token);
};

} // namespace orvanta
