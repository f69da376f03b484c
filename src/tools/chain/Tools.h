#pragma once

#include "engine/base/Event.h"
#include "engine/base/Value.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

class AppGlobalState;
class ClassInfo;
class LibModel;
class MapView;
class ToolBase;

struct ToolDataHolder { // a tool of the saved chain
    const ClassInfo* type;
    Value data; // what the tool wants to find again
};

// Holds the root of the tool chain and knows the top tool: the last one that is not being destroyed.
class Tools {
public:
    Tools(LibModel& libModel, AppGlobalState& appGlobalState);
    ~Tools();

    Event<ToolBase*> TopToolChanged;  // none: the chain is gone
    Event<ToolBase&> RootToolChanged; // the new one is set up

    Ref<ToolBase> RootTool;
    Ref<ToolBase> TopTool() const;
    void SetNewTopTool(Ref<ToolBase> tool); // and follows it: the next child or its end makes another one the top

    Task<> ChangeRootTool(Ref<ToolBase> newRoot, CancellationToken token);

    // The chain as it was when the player left the base, to be built again when he returns
    void SaveHierarchy(); // not before the tutorial is completed; a visit keeps what was saved before it
    Task<bool> RestoreHierarchy(MapView* view); // uses the chain up; true: a tool was restored
    static Ref<ToolBase> RestoreTool(const ClassInfo& type, MapView* view, const Value& data); // may be none
    void ResetHierarchy() { _savedHierarchy.clear(); }
    bool HasSavedHierarchy() const { return !_savedHierarchy.empty(); }

private:
    void DestroyRoot();
    void FollowLastTool();
    void Subscribe(ToolBase* tool);
    void Unsubscribe(ToolBase* tool);
    void RootToolOnChildAdded(ToolBase& child);
    void OnTopToolDestroyed(ToolBase& tool);

    LibModel& _libModel;
    AppGlobalState& _appGlobalState;
    Ref<ToolBase> _topTool;
    std::vector<ToolDataHolder> _savedHierarchy; // root first
};

} // namespace orvanta
