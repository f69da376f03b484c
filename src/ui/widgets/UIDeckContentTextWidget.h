#pragma once

#include "ui/forms/UIBase.h"

namespace orvanta {

class LayoutElement;
class TextWidgetData;
class UIDeck;

class UIDeckContentTextWidget : public UIBase { // This panel shrinks to a short text, and scrolls a long one.
public:
    ~UIDeckContentTextWidget() override;
    void OnCreate() override;
    Handle<UIDeck> Deck;
    void Refresh(const Ref<TextWidgetData>& data);
    void UpdateWidgetHeight(int32_t skipFramesCount);

private:
    void FitToText();
    Handle<LayoutElement> _layoutElement;
    float _defaultLayoutPreferredHeight = 0;
    BOOST_DESCRIBE_CLASS(UIDeckContentTextWidget, (UIBase), (Deck), (), ())
};

} // namespace orvanta
