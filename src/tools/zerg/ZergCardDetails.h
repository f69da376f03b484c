#pragma once

#include "engine/base/Value.h"
#include "ui/widgets/UIUniversalPopupWidget.h"

namespace orvanta {

class FieldInfoDataViewModel;
class RectTransform;
class RuzozInfoItemViewModel;
class ToolBase;
class LineScaleInfoData;

// It answers presses on the rows of a zerg's card: with a popup, or with the card of the creature that the zerg bears.
class ZergCardDetails {
public:
    ZergCardDetails(ToolBase& tool, RuzozInfoItemViewModel& card, UIUniversalPopupWidget::ArrowPosition besideBars);
    void Listen(bool listen);

private:
    void OnFieldInfoDataViewModelClickedEventHandler(FieldInfoDataViewModel& row, const Value& button);
    void LineScaleOnInfoButtonClickedEvent(RectTransform* button, const LineScaleInfoData& data);
    void OpenCardOfBorn();

    ToolBase& _tool;
    RuzozInfoItemViewModel& _card;
    const UIUniversalPopupWidget::ArrowPosition _besideBars;
};

} // namespace orvanta
