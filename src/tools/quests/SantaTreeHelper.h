#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class ChristmasTree;
class QuestControlTool;
class RectTransform;
class UIEventArgs;
class UIGiftsToTheSquadWidget;
class UIPassRewardItem;
class UISantaTreeWidget;

class SantaTreeHelper { // It drives the sheet of the holiday tree in the window of tasks.
public:
    SantaTreeHelper(QuestControlTool& parentTool, UISantaTreeWidget& widget);
    void Refresh(bool forceReInitScroll);
    void OnDressUp(const UIEventArgs&);
    void OnPassRewardItemClaimEventHandler(UIPassRewardItem& sender);
    void OnInfoEventHandler(RectTransform* button);

private:
    Ref<ChristmasTree> Tree() const;
    void RefreshScrollItems();
    void RefreshNumbers(const ChristmasTree& tree);

    QuestControlTool& _parentTool; // It owns this one.
    const Handle<UISantaTreeWidget> _widget;
};

class GiftsToTheSquadHelper { // the same for the gifts to the squad
public:
    explicit GiftsToTheSquadHelper(UIGiftsToTheSquadWidget& widget);
    void Refresh();

private:
    const Handle<UIGiftsToTheSquadWidget> _widget;
};

} // namespace orvanta
