/*
 * Declares the zerg bubble and its card, a deploy bar card with its motion and its selection logic
 * switched off. The card takes its look from the base class but reports taps through its own
 * static event, and ParentZergItem tells the listener which slot to change.
 */
#pragma once

#include "engine/base/Ref.h"
#include "ui/deploy/DeployUnitsInfo.h"
#include "ui/deploy/UIDeployUnitWidget.h"
#include "ui/widgets/UIUniversalPopupWidget.h"

namespace orvanta {

class HorizontalLayoutGroup;
class SceneObject;
class ZoText;
enum class DeployWidgetState : int32_t;

class UIPopupDeployUnitWidget : public UIDeployUnitWidget { // This card offers a zerg, and only reports a tap.
public:
    inline static Event<UIPopupDeployUnitWidget&> OnItemClickedEvent;

    Handle<SceneObject> SelectedItemIndicator;
    Handle<UIDeployUnitWidget> ParentZergItem{}; // The bubble was opened from this card of the bar.

    // The base class slides the card and counts down perks here; a card in the bubble does
    // neither.
    void OnFrame() override {}
    // Only stores the value. The base version would also announce a selection through OnSelected,
    // and the cards of the bar would answer by giving up theirs.
    void SetState(DeployWidgetState value) override { state = value; }
    void SetSelectableButtonEnabled(bool value);
    void EnableSelectedItemIndicator(bool isEnabled);
    void OnItemClickedHandler() { OnItemClickedEvent(*this); }

protected:
    // Keeps the normal back in every state; the selection is shown by SelectedItemIndicator.
    void ControlSelectedBackSprite(const DeployUnitsInfo&) override { ShowBack(/*selected=*/false); }
    void ControlSelectedBackSprite() override {}
    // The layout of the bubble places the card, so selection must not move it.
    void ControlWidgetAnchoredPosition() override {}

    BOOST_DESCRIBE_CLASS(UIPopupDeployUnitWidget, (UIDeployUnitWidget), (SelectedItemIndicator, OnItemClickedHandler),
                         (), ())
};

class UIChooseZergPopupContentWidget : public UIUniversalPopupContent { // This bubble offers the zergs of one slot.
public:
    Handle<ZoText> title;
    Handle<UIPopupDeployUnitWidget> itemTemplate;
    Handle<HorizontalLayoutGroup> layout;

    void Refresh(const DeployUnitsInfo::List& zergs, UIDeployUnitWidget& parent);

private:
    // Grows to the longest list shown so far; spare cards are hidden.
    std::vector<Handle<UIPopupDeployUnitWidget>> _items;

    BOOST_DESCRIBE_CLASS(UIChooseZergPopupContentWidget, (UIUniversalPopupContent), (title, itemTemplate, layout), (),
                         ())
};

} // namespace orvanta
