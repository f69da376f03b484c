#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class QuestControlTool;
class UIEventArgs;
class UISantaTreeWidget;

class SantaTreeHelper { // It drives the sheet of the holiday tree in the window of tasks.
public:
    SantaTreeHelper(QuestControlTool& parentTool, UISantaTreeWidget& widget);
    void Refresh();
    void OnDressUp(const UIEventArgs&);
    void OnPassRewardItemClaimEventHandler(const UIEventArgs& args);

private:
    QuestControlTool& _parentTool; // It owns this one.
    const Handle<UISantaTreeWidget> _widget;
};

} // namespace orvanta
