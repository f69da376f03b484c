/*
 * Replaces, saves and rebuilds the chain of tools under one root, and keeps track of its top. Only
 * the top tool is listened to: a child added to it becomes the new top, and its end moves the top
 * back to the last living tool. Changing and restoring the root both wait across frames, so they
 * check the token and the tools again after waiting.
 */
#include "tools/chain/Tools.h"

#include "app/root/AppGlobalState.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/ClassInfo.h"
#include "engine/base/Container.h"
#include "engine/base/tasks/Frame.h"
#include "model/world/LibModel.h"
#include "tools/chain/ToolBase.h"
#include "views/map/MapView.h"
#include "visuals/camera/TargetWatcher.h"

namespace orvanta {

Tools::Tools(LibModel& libModel, AppGlobalState& appGlobalState)
    : _libModel(libModel)
    , _appGlobalState(appGlobalState) {}

Tools::~Tools() {
    // The top tool may live on, and its events must not call into a Tools that is gone.
    Unsubscribe(_topTool.get());
}

Ref<ToolBase> Tools::TopTool() const {
    return _topTool;
}

void Tools::SetNewTopTool(Ref<ToolBase> tool) {
    if (tool && tool->IsDestroying()) return; // The present top tool is still followed.
    Unsubscribe(_topTool.get());
    // Set before the event, so a listener that asks TopTool() gets the new one. None is accepted
    // too and clears the top.
    _topTool = tool;
    TopToolChanged(tool.get());
    Subscribe(tool.get());
}

void Tools::Subscribe(ToolBase* tool) {
    if (tool == nullptr) {
        return;
    }
    // A tool is never subscribed twice.
    Unsubscribe(tool);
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
    // With root, A and B, the end of B makes A the top again.
    FollowLastTool();
}

void Tools::FollowLastTool() {
    SetNewTopTool(RootTool ? RootTool->GetLatestNotIsDestroyingChildOrOurself() : nullptr);
}

void Tools::DestroyRoot() {
    // Done first, so that the ending chain does not announce one parent after another as the top.
    // The callers choose the new top afterwards.
    Unsubscribe(_topTool.get());
    if (const Ref<ToolBase> root = RootTool) root->Destroy(false);
    RootTool = nullptr;
}

Task<> Tools::ChangeRootTool(Ref<ToolBase> newRoot, CancellationToken token) {
    if (MapView* view = RootTool ? RootTool->View() : nullptr; view && !view->IsDestroyed())
        view->ResetHighlightClassAndAction();
    DestroyRoot();
    if (const auto& watcher = StaticDependenciesHolder::TargetWatcher) watcher->Stop();
    co_await Frame::Next();
    if (token.IsCancelled()) co_return;
    DestroyRoot(); // An overlapping call may have set one meanwhile.
    // Set before the setup, so that the root can already be found while it runs.
    RootTool = newRoot;
    if (newRoot) {
        co_await newRoot->SetupTool(token);
        // Another call has put its own root here during the setup, and announcing the top is now
        // up to that call.
        if (RootTool != newRoot) co_return;
        RootToolChanged(*newRoot);
    }
    if (!token.IsCancelled()) FollowLastTool();
}

Task<bool> Tools::RestoreHierarchy(MapView* view) {
    if (!view || view->IsDestroyed()) co_return false;
    // Keeps the view alive across the waits below.
    const Ref<MapView> keptView(view);
    const CancellationToken token = view->CancellationToken;
    Ref<ToolBase> previous;
    // Empties the saved chain before the first wait, so that it cannot be restored twice.
    for (const ToolDataHolder& saved : std::exchange(_savedHierarchy, {})) {
        const Ref<ToolBase> tool = RestoreTool(*saved.type, view, saved.data);
        if (!tool) break;
        // Yields the tool of the round before. It is none in the first round, whose tool becomes
        // the root.
        if (const Ref<ToolBase> parent = std::exchange(previous, tool)) {
            co_await parent->AddChildTool(tool).Quietly();
        } else {
            view->FocusCommandCenter(/*smooth=*/false).Forget();
            DestroyRoot();
            RootTool = tool;
            co_await tool->SetupTool(token).Quietly();
        }
        if (token.IsCancelled() || tool->IsDestroying()) break;
        co_await tool->RestoreSetup(token).Quietly();
        if (co_await Frame::Skip(2, token).Quietly() || tool->IsDestroying()) break;
    }
    FollowLastTool();
    // True once a first tool was made, even if the loop stopped during its setup.
    co_return previous != nullptr;
}

void Tools::SaveHierarchy() {
    if (!_libModel.TutorialCompleted() || _appGlobalState.AppState == AppState::Visit) {
        return;
    }
    ResetHierarchy();
    // Goes from the root down, since restoring needs each parent before its child.
    for (Ref<ToolBase> tool = RootTool; tool; tool = tool->ChildTool()) {
        _savedHierarchy.push_back({&ClassInfo::Of(*tool), tool->Save()});
    }
}

static const RegisteredService<Tools> service;

} // namespace orvanta
