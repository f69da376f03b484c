#pragma once

#include "engine/ui/RectTransform.h"
#include "ui/forms/UIBase.h"

namespace orvanta {

class ViewModelHolderBase;

class IFocusItem { // a widget whose distance from the middle of its scroll matters
public:
    virtual ~IFocusItem();
};

class FlexibleScrollWidget : public UIBase { // what one entry of a flexible scroll shows
public:
    ~FlexibleScrollWidget() override;
    virtual ViewModelHolderBase* ViewModelHolder(); // the one beside it
    bool isLastSiblingIndex = false;                // drawn above its neighbours

private:
    BOOST_DESCRIBE_CLASS(FlexibleScrollWidget, (UIBase), (isLastSiblingIndex), (), ())
};

// The container of one entry, used again for others as the list moves. As long as its content.
class UIFlexibleScrollItem : public UIBase {
public:
    ~UIFlexibleScrollItem() override;
    Handle<RectTransform> contentRoot;
    Handle<FlexibleScrollWidget> Widget;
    Callback<void(int32_t)> OnDimensionsChanged; // the own rectangle got another size

    void Init(int32_t itemIndex);
    bool IsValid() const { return _initialized; }
    void SetWidget(FlexibleScrollWidget* widget, Callback<void(FlexibleScrollWidget*)> onRemove);
    void ResetItem(); // gives the widget back
    void ResetHandlers();
    float Length(Axis axis) const;
    float GetWidth() const { return Length(Axis::Horizontal); }
    float GetHeight() const { return Length(Axis::Vertical); }
    void OnRemoved() override;

protected:
    void OnRectChanged() override;

private:
    Callback<void(FlexibleScrollWidget*)> _onRemove;
    Vector2 _defaultSize;
    int32_t _index = -1;
    bool _initialized = false;
    BOOST_DESCRIBE_CLASS(UIFlexibleScrollItem, (UIBase), (contentRoot), (), ())
};

} // namespace orvanta
