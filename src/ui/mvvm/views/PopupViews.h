#pragma once
// Views that open speech bubbles and other transient things.

#include "ui/mvvm/ValueViewBase.h"
#include "ui/widgets/UIPopupInfoTextWidget.h"
#include "ui/widgets/UIPopupWidget.h"

namespace orvanta {

// Opens and closes a bubble as records ask. One at a time: a new record ends what is still loading for the one before.
template <class Record> class PopupView : public ValueViewBase<Ref<Record>> {
public:
    void OnRemoved() override {
        ValueViewBase<Ref<Record>>::OnRemoved();
        ReleaseCancellationTokenSource();
    }
    void ReleaseCancellationTokenSource() { _run.Cancel(); }
    Task<> ControlPopupAsync(Ref<Record> data, CancellationToken token) {
        if (!data || !popupWidget) co_return;
        if (!data->Show) {
            if (popupWidget->IsShown()) popupWidget->Hide();
            co_return;
        }
        popupWidget->GetSceneObject().SetActive(false);
        popupWidget->HideOnTouchesEvent = true;
        const Handle<UIUniversalPopupContent> content =
            co_await popupWidget->GetInvariantContentObjectByType(ContentOf(*data), token);
        if (content && !token.IsCancelled()) Open(*content, data);
    }

protected:
    virtual const ClassInfo* ContentOf(const Record& data) const = 0;
    virtual void Open(UIUniversalPopupContent& content, const Ref<Record>& data) = 0;
    void OnValueChanged(const Ref<Record>& value) override {
        ControlPopupAsync(value, _run.Restart({this->DestroyToken()})).Forget();
    }
    Handle<UIPopupWidget> popupWidget;

private:
    RunSlot _run;
};

struct PopupTextData : RefCounted {
    std::string Text;
    bool Show = false;              // or hide what is there
    Handle<RectTransform> Position; // what the arrow points at; none: a place on the screen, in pixels
    Vector2 SceenPosition;
    float Pivot = 0.5f; // of the arrow, along its edge
    UIUniversalPopupWidget::ArrowPosition ArrowPosition = UIUniversalPopupWidget::ArrowPosition::top;
    Callback<void(UIPopupInfoTextWidget*)> OnSetupCallback; // once, before the text is there
    Callback<void()> OnHiddenCallback;
};

class PopupWidgetTextView : public PopupView<PopupTextData> {
public:
    using Data = PopupTextData;

private:
    const ClassInfo* ContentOf(const Data&) const override { return &ClassInfo::Of<UIPopupInfoTextWidget>(); }
    void Open(UIUniversalPopupContent& content, const Ref<Data>& data) override;
    BOOST_DESCRIBE_CLASS(PopupWidgetTextView, (ValueView), (), (), (popupWidget))
};

struct PopupContentData : RefCounted {
    const ClassInfo* WidgetType = nullptr;
    Callback<void(UIUniversalPopupContent*)> SetupCallback; // fills it, at every opening
    bool Show = false;
    Handle<RectTransform> Position;
};

class PopupWidgetView : public PopupView<PopupContentData> { // with any content
public:
    using Data = PopupContentData;

private:
    const ClassInfo* ContentOf(const Data& data) const override { return data.WidgetType; }
    void Open(UIUniversalPopupContent& content, const Ref<Data>& data) override;
    BOOST_DESCRIBE_CLASS(PopupWidgetView, (ValueView), (), (), (popupWidget))
};

} // namespace orvanta
