#pragma once

#include "ui/forms/UIForm.h"
#include "ui/mvvm/ViewModelHolder.h"
#include "ui/mvvm/views/PopupViews.h"

namespace orvanta {

class UICamera;

// Shows one text in a bubble beside an element or a point. It is its own view model.
class UIFormBubblePopup : public UIForm {
public:
    using ArrowPosition = UIUniversalPopupWidget::ArrowPosition;
    struct Options { // What is not given follows from the anchor's place, so that the bubble stays on the screen.
        Callback<void(UIPopupInfoTextWidget*)> SetupCallback;
        std::optional<float> Pivot;
        ArrowPosition Arrow = ArrowPosition::none;
    };
    static constexpr float PivotDeltaWidth = 0.1f, ArrowPosDeltaHeight = 0.05f; // shares of the screen

    ~UIFormBubblePopup() override;
    void Construct(UICamera& uiCamera) { _uiCamera = &uiCamera; }

    Property<Ref<PopupWidgetTextView::Data>> PopupData;

    void Show(std::string_view text, RectTransform* target, Options options);
    void Show(std::string_view text, Vector2 screenPosition, Options options);
    using UIForm::Hide;
    void Hide(Callback<void()> onHiddenCallback);
    bool IsShown() const { return _widget && _widget->IsActiveAndEnabled(); }

    static float GetDefaultPivot(Vector2 screenPoint);
    static ArrowPosition GetDefaultArrowPosition(Vector2 screenPoint);

private:
    void Open(std::string_view text, RectTransform* target, Vector2 screenPoint, Options options);

    UICamera* _uiCamera = nullptr;
    Handle<UIPopupInfoTextWidget> _widget;
    BOOST_DESCRIBE_CLASS(UIFormBubblePopup, (UIForm), (PopupData), (), ())
};

class UIFormBubblePopupViewModelHolder : public ViewModelHolder<UIFormBubblePopup> {
    BOOST_DESCRIBE_CLASS(UIFormBubblePopupViewModelHolder, (ViewModelHolderBase), (), (), ())
};

} // namespace orvanta
