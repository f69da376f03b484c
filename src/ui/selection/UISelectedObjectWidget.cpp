/*
 * Fills one button of the action bar from a SelectedObjectData record and passes its clicks on.
 * Refresh keeps the record, derives the action name that picks style, icon and caption, and hands
 * that name to ShowIcons and ShowTexts, which read the rest from _data. Parts with nothing to show
 * are switched off, so one template serves many kinds of button. The transparency is only marked
 * as due in _needsFading and gets written in OnLateFrame. A click reports the record's own action
 * name upwards, provided that CanBePressed agrees.
 */
#include "ui/selection/UISelectedObjectWidget.h"

#include "config/Icons.h"
#include "config/Names.h"
#include "engine/base/text/Strings.h"
#include "engine/scene/Fields.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Slider.h"
#include "engine/ui/text/Text.h"
#include "localisation/L10N.h"
#include "model/world/ResourceType.h"
#include "ui/controls/UIResourceSprite.h"
#include "ui/controls/ZOBtnStyle.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/FormUtility.h"
#include "ui/selection/SelectedObjectData.h"
#include "ui/text/ZoFontStyle.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using WarActions = GlobalConstants::SquadWarAsteroidActions;
static const Registered<UISelectedObjectWidget> registered;

using Pair = std::pair<std::string_view, std::string_view>;

// For these actions the text key is "fso_" followed by the action's name, so a name added here
// needs a text under exactly that key. CaptionOf looks here first: a name that also stood in
// CaptionKeys would take its key from this list.
static constexpr std::string_view CaptionedByName[] = {"accept",
                                                       ActionNames::FinishNow,
                                                       ActionNames::Gather,
                                                       ActionNames::Cancel,
                                                       ActionNames::Collect,
                                                       ActionNames::RechargeAll,
                                                       ActionNames::Recharge,
                                                       ActionNames::Reinforce,
                                                       ActionNames::Repair,
                                                       ActionNames::Info,
                                                       ActionNames::Move,
                                                       ActionNames::ColonizationWay,
                                                       ActionNames::Order,
                                                       ActionNames::Refuse,
                                                       ActionNames::Rearm,
                                                       ActionNames::RearmAll,
                                                       ActionNames::Squad,
                                                       ActionNames::RotateRow,
                                                       ActionNames::SelectRow,
                                                       ActionNames::Sell,
                                                       ActionNames::Upgrade,
                                                       ActionNames::UpgradeNow,
                                                       ActionNames::Request,
                                                       ActionNames::Reload,
                                                       ActionNames::ReloadAll,
                                                       ActionNames::Create,
                                                       ActionNames::StatueBoost,
                                                       ActionNames::BoostBuilders,
                                                       ActionNames::EditBase,
                                                       ActionNames::Delete,
                                                       ActionNames::Rotate,
                                                       ActionNames::Skins,
                                                       ActionNames::Inventory,
                                                       ActionNames::LandSkins,
                                                       ActionNames::FinishBuilding,
                                                       ActionNames::FinishHeroUpgrade,
                                                       ActionNames::InstantUpgrade,
                                                       ActionNames::InstantHeroUpgrade,
                                                       ActionNames::Zikkurat,
                                                       ActionNames::HelpEngineer};

// Actions whose text key can't be built from their name, or which share a text: the three mineral,
// uranium and gold ore fillers all read "fso_fill_storages".
static constexpr Pair CaptionKeys[] = {
    {ActionNames::Boost, "fso_burst"},
    {ActionNames::BoostOreExtractor, "fso_burst"},
    {ActionNames::BoostShip, "fso_burst"},
    {ActionNames::FinishProductionNow, "fso_finish_now"},
    {ActionNames::Research, "fso_research"},
    {ActionNames::Upgrade2, "fso_upgrade"},
    {ActionNames::StatueReclaim, "fso_reclaim"},
    {ActionNames::BoostExtractor, "fso_extractor_boost"},
    {ActionNames::BoostHeroLevel, "fso_hero_level_boost"},
    {ActionNames::BoostHeroRegen, "fso_hero_regen_boost"},
    {ActionNames::FillMineralStorages, "fso_fill_storages"},
    {ActionNames::FillUraniumStorages, "fso_fill_storages"},
    {ActionNames::FillGoldOreStorages, "fso_fill_storages"},
    {WarActions::Attack, "absw_attack"},
    {WarActions::Donate, "absw_donate"},
    {WarActions::Request, "absw_request"},
    {WarActions::Watch, "absw_watch"},
    {WarActions::Results, "absw_result"},
    {WarActions::EditBase, "fso_edit_base"},
    {WarActions::Visit, "sim_scout"},
    {ActionNames::HeroesDrones, "fso_heroes_drones"},
    {GlobalConstants::SelectedObjectIcons::IncubatorRechargeIconId, "fso_incubator_recharge"},
    {GlobalConstants::SelectedObjectIcons::IncubatorRechargeAllIconId, "fso_incubator_recharge_all"}};

// Switches the whole scene object, so whatever else sits on it or below it goes with the part.
static void Show(Component& part, bool shown) {
    part.GetSceneObject().SetActive(shown);
}

// An empty value hides the label but is still written, so no earlier text is left in it for the
// next time it is shown.
static void Write(ZoText& text, const std::string& value, const Handle<ZoFontStyle>& style) {
    Show(text, !value.empty());
    text.SetZoFontStyle(style);
    text.SetText(value);
}

// Gives the localised caption of an action, or an empty string for one that neither table knows;
// Write then hides the main label. FinishProductionNow, for example, is not in the first list and
// gets "fso_finish_now" from the second.
std::string UISelectedObjectWidget::CaptionOf(std::string_view action) {
    if (std::ranges::count(CaptionedByName, action)) return L10N::GetLocalizedL10NInfo("fso_" + std::string(action));
    const auto found = std::ranges::find(CaptionKeys, action, &Pair::first);
    if (found == std::end(CaptionKeys)) return {};
    const std::string caption = L10N::GetLocalizedL10NInfo(found->second);
    // These two are shown in capitals whatever the case of the localised text. The test is on the
    // action, so another action with the same key would keep its case.
    return action == WarActions::Visit || action == ActionNames::HeroesDrones ? Strings::Upper(caption) : caption;
}

Handle<ZOBtnStyle> UISelectedObjectWidget::ButtonStyleOf(std::string_view action) const {
    return action == ActionNames::Accept  ? acceptButtonStyle
           : action == WarActions::Attack ? attackButtonStyle
                                          : otherButtonStyle;
}

// May be called again and again on the same button, so each part is set both ways, on and off.
// Null drops the record and leaves the looks as they are; from then on CanBePressed is false and
// ActionName is empty.
void UISelectedObjectWidget::Refresh(Ref<SelectedObjectData> data) {
    _data = std::move(data);
    if (!_data) return;
    // A copy, because the suffix added below must not get into the record: ActionName still has to
    // report the plain name on a click.
    std::string action = _data->actionName;
    GetSceneObject().SetName(_data->ClassId + "_" + action);
    // For this class the two recharge actions go on under a suffixed name, which no longer equals
    // Recharge or RechargeAll, so their icon and caption are looked up separately. The scene
    // object has been named before this and keeps the plain action.
    if (_data->ClassId == "95100" && (action == ActionNames::Recharge || action == ActionNames::RechargeAll))
        action += "_incubator";
    if (ZO_Btn* button = GetComponent<ZO_Btn>()) button->SetStyle(ButtonStyleOf(action));
    ShowIcons(action);
    ShowTexts(action);
    // A progress of -1 stands for none and hides the slider; 0 is a real value and shows it at
    // that position.
    Show(*slider, _data->progress != -1);
    if (_data->progress != -1) slider->SetValue(_data->progress);
    sliderFillArea->SetColor(_data->progressColor == SelectedObjectData::ProgressColor::Green ? progressColorGreen
                                                                                              : progressColorYellow);
    // The alpha waits for OnLateFrame, while the canvas group takes or refuses input from now on.
    _needsFading = true;
    canvasGroup->SetInteractable(CanBePressed());
}

// Every icon takes the room that the template gives it, for the sprites of goods are drawn far larger than glyphs.
void UISelectedObjectWidget::ShowIcons(std::string_view action) {
    // An icon named by the record wins over the one that belongs to the action. The view may point
    // into the record's string, which _data keeps alive during this call.
    const std::string_view icon =
        _data->iconId.empty() ? GlobalConstants::SelectedObjectIcons::Get(action) : std::string_view(_data->iconId);
    if (!icon.empty()) FormUtility::SetImageFromAtlas(mainIcon.Get(), icon);
    // The action icon's id alone decides between the two looks, an item with its decor or a single
    // main icon; they exclude each other.
    const bool isItem = !_data->InventoryActionIconId.empty();
    Show(*InventoryDecorIcon, isItem);
    Show(*mainIcon, !isItem);
    if (isItem) {
        FormUtility::SetImageFromAtlas(InventoryMainIcon.Get(), _data->InventoryIconId);
        FormUtility::SetImageFromAtlas(InventoryActionIcon.Get(), _data->InventoryActionIconId);
    }
    // Both resource slots follow the same rule: hidden for none, and told their resource either
    // way.
    for (const auto& [icons, resource] :
         {std::pair(resource1, _data->resource1), std::pair(resource2, _data->resource2)}) {
        Show(*icons, resource != ResourceType::none);
        icons->SetResource(resource);
    }
}

void UISelectedObjectWidget::ShowTexts(std::string_view action) {
    const SelectedObjectData& data = *_data;
    // The energy part has its own container besides the counter text, so both must go when there
    // is no energy to show.
    energy->SetActive(!data.energy.empty());
    Write(*energyCounterText, data.energy, availableStyle);
    // A text in the record replaces the caption. The action may carry the suffix from Refresh
    // here, so CaptionOf has to know that name as well.
    Write(*mainText, data.mainText.empty() ? CaptionOf(action) : data.mainText, StyleOf(data.mainTextStyle));
    // The colours of the first two extra texts follow resource1 and that of the third follows
    // resource2; the fourth names no resource.
    Write(*additionalText1, data.additionalText1, StyleOf(data.additionalTextStyle1, data.resource1));
    Write(*additionalText2, data.additionalText2, StyleOf(data.additionalTextStyle2, data.resource1));
    Write(*additionalText3, data.additionalText3, StyleOf(data.additionalTextStyle3, data.resource2));
    Write(*additionalText4, data.additionalText4, StyleOf(data.additionalTextStyle4));
}

// Unavailable beats the resource's colour, so a price that can't be met looks the same for all
// resources. A resource style counts only if the template has set it: uranium without
// uraniumFontStyle fails each test and ends at availableStyle. The reference points to a member
// and lives as long as the widget.
const Handle<ZoFontStyle>& UISelectedObjectWidget::StyleOf(SelectedObjectData::TextStyle style,
                                                           ResourceType resource) const {
    if (style == SelectedObjectData::TextStyle::unavailable) return unavailableStyle;
    if (resource == ResourceType::minerals && mineralsFontStyle) return mineralsFontStyle;
    if (resource == ResourceType::uranium && uraniumFontStyle) return uraniumFontStyle;
    if (resource == ResourceType::gold_ore && goldOreFontStyle) return goldOreFontStyle;
    return resource == ResourceType::spice && spiceFontStyle ? spiceFontStyle : availableStyle;
}

void UISelectedObjectWidget::OnLateFrame() {
    // The order matters: without a record the flag is not taken, so the fading is still due once
    // one arrives. With a record, the exchange clears the flag and the alpha is written once per
    // request.
    if (!_data || !std::exchange(_needsFading, false)) return;
    // Disabled buttons are half transparent even if they can still be pressed for their reason.
    canvasGroup->SetAlpha(_data->disabled ? 0.5f : 1);
}

// A disabled button with a reason in WhyDisabled stays pressable, so that the handler hears of the
// click and can tell why. Disabled without a reason, or without a record, it is dead.
bool UISelectedObjectWidget::CanBePressed() const {
    return _data && (!_data->disabled || !_data->WhyDisabled.empty());
}

void UISelectedObjectWidget::OnButtonClick() {
    if (CanBePressed()) GetSceneObject().CallUpwards(CLICK_HANDLER_NAME, ActionName());
}

} // namespace orvanta
