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
        const Ref self(this);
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
    // When it is not set, the pop-up that is there hides.
    bool Show = false;
    // The arrow points at it. Without one it points at a place on the screen, in pixels.
    Handle<RectTransform> Position;
    Vector2 SceenPosition;
    float Pivot = 0.5f;
    UIUniversalPopupWidget::ArrowPosition ArrowPosition = UIUniversalPopupWidget::ArrowPosition::top;
    // It is called once, before the text is there.
    Callback<void(UIPopupInfoTextWidget*)> OnSetupCallback;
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
    // It fills the content at every opening.
    Callback<void(UIUniversalPopupContent*)> SetupCallback;
    bool Show = false;
    Handle<RectTransform> Position;
};

class PopupWidgetView : public PopupView<PopupContentData> {
public:
    using Data = PopupContentData;

private:
    const ClassInfo* ContentOf(const Data& data) const override { return data.WidgetType; }
    void Open(UIUniversalPopupContent& content, const Ref<Data>& data) override;
    BOOST_DESCRIBE_CLASS(PopupWidgetView, (ValueView), (), (), (popupWidget))
};

} // namespace orvanta
