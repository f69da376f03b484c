#pragma once

#include "core/values/Int2.h"
#include "tools/chain/ToolBase.h"

namespace orvanta {

class BaseEditorTool : public ToolBase { // It is the root tool of the layout editor.
public:
    static Ref<BaseEditorTool> GetTool(MapView* view, const Value& data); // It restores what Save gave, or gives none.
    bool IsSquadMap() const;
    void PositionObject(MapObject& obj, Int2 position, bool pickNext, bool moveModelXZImmediate);
    void PickNextObj(int32_t startIndex, MapObject* current);
    void MarkDeleted(MapObject& obj, bool alone);
    void PlayRemoveSound();
    void ResetObjectsStates();
    void RefreshDeletedAndScroll(MapObject* obj);
    void RefreshSelectObjectHint(bool show);
    void ApplyAllowedAction(const Ref<ActionBase>& action, std::string_view objectId);
};

} // namespace orvanta
