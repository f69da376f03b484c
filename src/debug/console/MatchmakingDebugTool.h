#pragma once

#include "tools/chain/ToolBase.h"
#include "ui/forms/UIForm.h"

namespace orvanta {

class UIDeckContentTextWidget;

class UIFormMatchmakingDebugInDeploy : public UIForm { // its button opens the tool below
public:
    UIAction<> OpenEvent;
    void OnOpenClick() { InvokeUIAction(OpenEvent); }
    BOOST_DESCRIBE_CLASS(UIFormMatchmakingDebugInDeploy, (UIForm), (OnOpenClick), (), ())
};

class UIFormMatchmakingDebug : public UIForm { // a long text that scrolls
public:
    ~UIFormMatchmakingDebug() override;
    UIAction<> CloseEvent;
    void Initialize(std::string text);
    void OnCloseClick() { InvokeUIAction(CloseEvent); }

private:
    Handle<UIDeckContentTextWidget> _infoWidget;
    BOOST_DESCRIBE_CLASS(UIFormMatchmakingDebug, (UIForm), (OnCloseClick), (), (_infoWidget))
};

class MatchmakingDebugTool : public ToolBase { // tells why the server has chosen this opponent
public:
    using ToolBase::ToolBase;
    ~MatchmakingDebugTool() override;

protected:
    void AddAllForms() override;

private:
    static std::string FetchDebugInfo();
    static std::string FetchStatsBagInfo();
};

} // namespace orvanta
