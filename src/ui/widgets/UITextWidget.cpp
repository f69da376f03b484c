/*
 * Shows one text entry of a scrolling list and reports when the moment named in it has passed.
 * Refresh copies the entry's settings to the text control. The control's event is heard from
 * creation until removal and handed on to the callback stored in the entry.
 */
#include "ui/widgets/UITextWidget.h"

#include "core/collections/IScrollItemData.h"
#include "engine/scene/Fields.h"
#include "ui/forms/UIEventArgs.h"

namespace orvanta {

static const Registered<UITextWidget> registered;

UITextWidget::~UITextWidget() = default;

void UITextWidget::OnCreate() {
    ZoText::TimeBecameInThePast.Add(this, &UITextWidget::OnTimeBecameInThePast);
}

void UITextWidget::OnRemoved() {
    ZoText::TimeBecameInThePast.Remove(this, &UITextWidget::OnTimeBecameInThePast);
}

void UITextWidget::Refresh(const Ref<IScrollItemData>& data) {
    UIScrollItem::Refresh(data);
    const Ref<TextWidgetData> text = As<TextWidgetData>(data);
    // Data of another class leaves the message as it was.
    if (!text) return;
    Message->TimeFormat = text->TimeFormat; // The formats come first, since setting the text applies them.
    if (text->IsEmptyTimeFormat) SetMessageEmptyTimeFormatStrings();
    Message->SetText(text->Text);
    Message->SetAlignment(text->AlignmentMode);
}

void UITextWidget::OnTimeBecameInThePast(ZoText& sender) {
    // The event is shared by the text controls, so one raised by another control is dropped here.
    if (Message != &sender) return;
    if (const Ref<TextWidgetData> text = As<TextWidgetData>(ScrollItemData))
        text->TimeBecamePastCallback(UIEventArgs(this));
}

} // namespace orvanta
