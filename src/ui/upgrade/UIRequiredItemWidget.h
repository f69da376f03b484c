/*
 * Pairs the data of a required item with the scroll tile that shows it. The scroll view hands an
 * item to Refresh, and a click sends the tile itself to the listeners, who can ask its Data() for
 * the item.
 */
#pragma once

#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

class Image;
class ZoText;

class RequiredItemData : public RefCounted, public IScrollItemData {
public:
    RequiredItemData(int32_t classId, int32_t level, int32_t count) : ClassId(classId), Level(level), Count(count) {}
    int32_t ClassId, Level, Count;
    std::string Name() const override { return {}; }
};

class UIRequiredItemWidget : public UIScrollItem { // This tile shows what the next level requires.
public:
    // Defined in the .cpp, where Image and ZoText are complete types.
    ~UIRequiredItemWidget() override;
    Handle<Image> Icon;
    Handle<ZoText> LevelCounter, CountCounter;
    Handle<SceneObject> CountCounterLayout;
    Event<UIRequiredItemWidget&> OnItemClickedEvent;

    void Refresh(const Ref<IScrollItemData>& item) override;
    // This can be null, so check it before use, as Refresh does.
    Ref<RequiredItemData> Data() const { return As<RequiredItemData>(ScrollItemData); }
    void OnItemClicked() { OnItemClickedEvent(*this); }

private:
    BOOST_DESCRIBE_CLASS(UIRequiredItemWidget, (UIScrollItem),
                         (Icon, LevelCounter, CountCounter, CountCounterLayout, OnItemClicked), (), ())
};

} // namespace orvanta
