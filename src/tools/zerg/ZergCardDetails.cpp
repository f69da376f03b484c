/*
 * Answers presses on the rows of a zerg's card. Listen connects or disconnects two events that
 * belong to the row classes and not to one card, so each handler first makes sure that no child
 * tool lies over its own. A press then toggles a text popup through the card's view model, or
 * opens a further card as a child tool.
 */
#include "tools/zerg/ZergCardDetails.h"

#include "battle/buildings/EvolutionChamberBuilderMapObject.h"
#include "engine/base/text/Strings.h"
#include "engine/scene/SceneObject.h"
#include "features/upgrade/InfoUpgradeSetupHelper.h"
#include "tools/chain/Wiring.h"
#include "tools/zerg/RuzozInfoTool.h"
#include "ui/infolines/InfoLineViews.h"
#include "ui/infolines/ZergUniqueAbility.h"
#include "ui/widgets/UIPopupInfoTextWidget.h"
#include "ui/zerg/RuzozInfoItemViewModel.h"
#include "views/map/MapView.h"

namespace orvanta {

using Details = ZergCardDetails;

ZergCardDetails::ZergCardDetails(ToolBase& tool, RuzozInfoItemViewModel& card,
                                 UIUniversalPopupWidget::ArrowPosition besideBars)
    : _tool(tool)
    , _card(card)
    , _besideBars(besideBars) {}

void ZergCardDetails::Listen(bool listen) {
    const Wiring wire(this, listen);
    wire(FieldInfoDataViewModel::OnClickedEvent, &Details::OnFieldInfoDataViewModelClickedEventHandler);
    wire(UIInfoUpgradeLineScaleView::OnInfoButtonClickedEvent, &Details::LineScaleOnInfoButtonClickedEvent);
}

static float GetParamInfoPopupPivot(std::string_view text) {
    // 10 characters give 0.5, 11 to 20 give 0.7, and 21 or more give 0.75.
    const int32_t length = Strings::Length(text);
    return length < 11 ? 0.5f : length < 21 ? 0.7f : 0.75f;
}

void ZergCardDetails::OnFieldInfoDataViewModelClickedEventHandler(FieldInfoDataViewModel& row, const Value& button) {
    if (_tool.ChildTool()) return; // It is the child's row.
    const auto ability = As<ZergUniqueAbility>(row.Model);
    if (ability && ability->Type == ZergUniqueAbility::Types::GivesBirthToFly) return OpenCardOfBorn();
    RectTransform* target = InfoPopup::TargetOf(button);
    const auto* view =
        target ? target->GetSceneObject().GetComponentBelow<UIFieldInfoOrUniqAbilityView>(Search::WithInactive)
               : nullptr;
    // A marker in the row's view, if there is one, takes the place of the pressed target as the
    // popup's anchor.
    if (view && view->PopupMarker()) target = view->PopupMarker();
    std::string text = row.Description;
    // Colons go before the length is measured: 11 characters with one colon count as 10 and get
    // the pivot 0.5.
    std::erase(text, ':');
    const float pivot = GetParamInfoPopupPivot(text);
    _card.ShowHideInfoPopup.Toggle(std::move(text), target, {pivot, InfoPopup::ArrowPosition::bottom});
}

void ZergCardDetails::LineScaleOnInfoButtonClickedEvent(RectTransform* button, const LineScaleInfoData& data) {
    const std::string text = InfoUpgradeSetupHelper::GetZergDamagePerSecondsInfoPopupText(data);
    if (_tool.ChildTool() || text.empty()) return;
    const auto centre = [](UIPopupInfoTextWidget* content) { content->AlignByCenter(); };
    _card.ShowHideInfoPopup.Toggle(text, button, {0.5f, _besideBars, centre});
}

void ZergCardDetails::OpenCardOfBorn() {
    // A card without a model and a zerg without a special code both give 0, and then no card
    // opens.
    const int32_t code = _card.Model ? _card.Model->SpecialCode() : 0;
    if (code == 0) return;
    // The new card keeps this card's view mode. As a child of this tool it also silences the
    // handlers above while it is open.
    _tool
        .AddChildTool(RuzozInfoTool::Create(
            _tool.View(),
            {.Code = code, .ViewMode = _card.Model->Mode, .SelectedObject = _tool.View()->EvolutionChamber}))
        .Forget();
}

} // namespace orvanta
