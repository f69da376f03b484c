#pragma once

#include "features/events/ChristmasHelper.h"

namespace orvanta {

class ChristmasTree;
class QuestControlTool;
class RectTransform;
class UIGiftsToTheSquadWidget;
class UIPassRewardItem;
class UISantaTreeWidget;

class SantaTreeHelper { // drives the sheet of the holiday tree in the window of tasks
public:
    SantaTreeHelper(QuestControlTool& parentTool, UISantaTreeWidget& widget);
    void Refresh(bool forceReInitScroll);
    void RefreshScrollItems();
    const SpecialEventItemData* GetNextOrMaxAvailableDataItem() const; // none before the first Refresh
    void PlayDressUpAnimation();
    void OnPassRewardItemClaimEventHandler(UIPassRewardItem& sender);
    void OnInfoEventHandler(RectTransform* button);

private:
    Ref<ChristmasTree> Tree() const;
    void RefreshDressUpButtonAndOrnamentsCounter(const ChristmasTree& tree);

    QuestControlTool& _parentTool; // the owner
    const Handle<UISantaTreeWidget> _widget;
    ChristmasHelper::Levels _scrollDataItems;
};

class GiftsToTheSquadHelper { // the same for the gifts to the squad
public:
    explicit GiftsToTheSquadHelper(UIGiftsToTheSquadWidget& widget);
    void Refresh();

private:
    const Handle<UIGiftsToTheSquadWidget> _widget;
};

} // namespace orvanta
