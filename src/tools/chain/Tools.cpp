#include "tools/chain/Tools.h"

#include "app/root/AppGlobalState.h"
#include "engine/base/ClassInfo.h"
#include "engine/base/Container.h"
#include "model/world/LibModel.h"
#include "tools/chain/ToolBase.h"

namespace orvanta {

Tools::Tools(LibModel& libModel, AppGlobalState& appGlobalState)
    : _libModel(libModel)
    , _appGlobalState(appGlobalState) {}

Tools::~Tools() {
    Unsubscribe(_topTool.get());
}

Ref<ToolBase> Tools::TopTool() const {
    return _topTool;
}

void Tools::SetNewTopTool(Ref<ToolBase> tool) {
    Unsubscribe(_topTool.get());
    if (tool && tool->IsDestroying()) {
        return;
    }
    _topTool = tool;
    TopToolChanged(tool.get());
    Subscribe(tool.get());
}

void Tools::Subscribe(ToolBase* tool) {
    if (tool == nullptr) {
        return;
    }
    Unsubscribe(tool); // never twice
    tool->ChildAdded.Add(this, &Tools::RootToolOnChildAdded);
    tool->Destroyed.Add(this, &Tools::OnTopToolDestroyed);
}

void Tools::Unsubscribe(ToolBase* tool) {
    if (tool != nullptr) {
        tool->ChildAdded.Remove(this, &Tools::RootToolOnChildAdded);
        tool->Destroyed.Remove(this, &Tools::OnTopToolDestroyed);
    }
}

void Tools::RootToolOnChildAdded(ToolBase& child) {
    SetNewTopTool(&child);
}

void Tools::OnTopToolDestroyed(ToolBase& tool) {
    Unsubscribe(&tool);
    SetNewTopTool(RootTool ? RootTool->GetLatestNotIsDestroyingChildOrOurself() : nullptr);
}

void Tools::SaveHierarchy() {
    if (!_libModel.TutorialCompleted() || _appGlobalState.AppState == AppState::Visit) {
        return;
    }
    ResetHierarchy();
    for (Ref<ToolBase> tool = RootTool; tool; tool = tool->ChildTool()) {
        _savedHierarchy.push_back({&ClassInfo::Of(*tool), tool->Save()});
    }
}

static const RegisteredService<Tools> service;

} // namespace orvanta
