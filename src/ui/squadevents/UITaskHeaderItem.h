/*
 * Declares one entry in a list of squad tasks: it holds a reference to its task data, a selected
 * flag and handles to the label, icons and canvas groups it drives. Both events are static and so
 * shared by all entries; the item passed as argument is what tells a listener which entry is
 * meant.
 */
#pragma once

#include "engine/base/Event.h"
#include "engine/ui/UiBehaviour.h"

namespace orvanta {

class CanvasGroup;
class Image;
class SquadTaskItemData;
class ZoText;

class UITaskHeaderItem : public UiBehaviour { // the head of a squad task; at most one of all is selected
public:
    UITaskHeaderItem();
    ~UITaskHeaderItem() override;
    void OnCreate() override;
    void OnRemoved() override;

    inline static Event<UITaskHeaderItem&> OnSelected, OnClicked;
    Handle<CanvasGroup> RootCanvasGroup, Selection;
    Handle<ZoText> TaskName;
    Handle<Image> TaskIcon, EasyPointsIcon, NormalPointsIcon, HardPointsIcon;
    std::string FallbackIconId;
    int32_t Code = 0;

    bool Selected() const { return _selected; }
    void SetSelected(bool selected);
    // Borrowed pointer: _data keeps the ownership, so callers must not hold the result beyond the
    // next Refresh or the life of the item.
    SquadTaskItemData* Data() const { return _data.get(); }
    void Refresh(const Ref<SquadTaskItemData>& data);
    void SetGrayscaleInteractable(bool grayscale, bool interactable);
    void SetGrayscale(bool grayscale);
    void OnItemClicked();

private:
    void OnSelectedHandler(UITaskHeaderItem& sender);
    void ShowIcon();
    void ShowPoints();
    bool _selected = false;
    Ref<SquadTaskItemData> _data;
    // These names are what reflection sees, so a renamed handle has to be renamed here too.
    BOOST_DESCRIBE_CLASS(UITaskHeaderItem, (UiBehaviour),
                         (RootCanvasGroup, Selection, TaskName, TaskIcon, EasyPointsIcon, NormalPointsIcon,
                          HardPointsIcon, FallbackIconId, OnItemClicked),
                         (), ())
};

} // namespace orvanta
