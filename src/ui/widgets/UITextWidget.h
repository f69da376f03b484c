#pragma once

#include "ui/scroll/UIScrollItem.h"
#include "ui/text/ZoText.h"

namespace orvanta {

class TextWidgetData : public RefCounted, public IScrollItemData {
public:
    explicit TextWidgetData(std::string text = {}) : Text(std::move(text)) {}
    std::string Text;
    TextAnchor AlignmentMode = TextAnchor::UpperLeft;
    bool IsEmptyTimeFormat = false; // Moments are shown without "in" and "ago".
    TimeFormatType TimeFormat{};
    Callback<void(const UIEventArgs&)> TimeBecamePastCallback;
    int32_t SkipFramesCount = 0; // A panel waits so long before it measures the text.
    std::string Name() const override { return {}; }
};

class UITextWidget : public UIScrollItem { // It shows one message in a deck or list.
public:
    ~UITextWidget() override;
    void OnCreate() override;
    void OnRemoved() override;
    Handle<ZoText> Message;
    void Refresh(const Ref<IScrollItemData>& data) override;
    void SetMessageEmptyTimeFormatStrings() { Message->SetEmptyTimeFormatStrings(); }

private:
    void OnTimeBecameInThePast(ZoText& sender);
    BOOST_DESCRIBE_CLASS(UITextWidget, (UIScrollItem), (Message), (), ())
};

} // namespace orvanta
