#pragma once

#include "ui/forms/UIForm.h"

namespace orvanta {

class UIFormMatchmakingDebugInDeploy : public UIForm { // Its button opens the tool below.
public:
    UIAction<> OpenEvent;
};

class MatchmakingDebugTool : public ToolBase { // It tells why the server has chosen this opponent.
public:
    using ToolBase::ToolBase;
};

} // namespace orvanta
