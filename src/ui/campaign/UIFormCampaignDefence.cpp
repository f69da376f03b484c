/*
 * Runs the screen on which a player picks a defence perk from a scrolling list of cards. Setup
 * turns the map of codes and counts into records, sorts them and gives them to the list, whose
 * cards draw themselves from the records. The records are the lasting truth, because a card can be
 * reused for another record: changes of count, cooldown or choice are written there. A choice
 * travels through the static event OnSelected, which makes the other cards drop their selection
 * and tells the form the new code. DamageDone and Stars must be set before Setup or UpdateWidgets,
 * which only display them.
 */
#include "ui/campaign/UIFormCampaignDefence.h"

#include "config/ConfigQueryHelpers.h"
#include "config/texts/FormResourcesInBattleConstants.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Resources.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "model/world/LibModel.h"
#include "ui/controls/UIExtentions.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/Shown.h"
#include "ui/motion/UIMaskableGraphicAnimator.h"
#include "ui/motion/UISmoothTextCounter.h"
#include "ui/replay/UIFormPlayingReplay.h"
#include "ui/scroll/UIScrollList.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Card = UICampaignDefenceWidget;
using Form = UIFormCampaignDefence;

static const Registered<Card> card;
static const Registered<Form> form;

UICampaignDefenceWidget::~UICampaignDefenceWidget() = default;
UIFormCampaignDefence::~UIFormCampaignDefence() = default;

// ---- A card

void UICampaignDefenceWidget::OnDisable() {
    // The flag pairs each removal with one earlier Add, as a card may be disabled before it ever
    // got data.
    if (std::exchange(_isListening, false)) OnSelected.Remove(this, &Card::OnCardSelected);
    UIScrollItem::OnDisable();
}

// Slides the card at a steady speed towards the height of its state. With a speed of 60 and a
// frame of 0.02 s the step is 1.2, so a card at 5 with a target of 6 has less than a step left and
// lands on 6 exactly. That exact landing is what lets the equality test stop the motion.
void UICampaignDefenceWidget::OnFrame() {
    const float target = _state == DeployWidgetState::Selected ? SelectedStateY : 0,
                y = Container->AnchoredPosition().y;
    if (y == target) return;
    const float step = SelectedMotionSpeed * Time::SmoothDelta();
    Container->SetAnchoredPosition({0, std::abs(target - y) > step ? y + std::copysign(step, target - y) : target});
}

void UICampaignDefenceWidget::Refresh(const Ref<IScrollItemData>& data) {
    UIScrollItem::Refresh(data);
    const Ref<DeployUnitsInfo> record = As<DeployUnitsInfo>(data);
    if (!record) return;
    if (!std::exchange(_isListening, true)) OnSelected.Add(this, &Card::OnCardSelected);
    // A card reused for another code first falls back to Normal. Otherwise a card already Selected
    // would see no change when its new record is Selected too, and OnSelected would not be raised.
    // UnitCode is replaced before that, since the form reads it inside the event.
    if (std::exchange(UnitCode, record->Code) != record->Code) SetState(DeployWidgetState::Normal);
    SetShown(IconContainer, FormUtility::SetImageFromAtlas(Icon.Get(), std::to_string(record->ClassId)));
    CountText->SetText(std::to_string(record->Count));
    SetStars(record->Hero ? 0 : record->GetLevel());
    // An empty stock overrides the state in the record, so even the selected kind becomes Locked
    // once its count is 0.
    SetState(record->Count == 0 ? DeployWidgetState::Locked : record->State);
    // A cooldown only greys the card. Its state stays as it is, so another perk can still be
    // chosen meanwhile.
    const bool isGray = record->Disabled || record->Count == 0;
    for (Component* part : std::initializer_list<Component*>{Icon.Get(), BackNormal.Get(), CountText.Get()})
        UIExtentions::SetGrayScale(part, isGray);
    for (const Handle<Image>& star : Stars) UIExtentions::SetGrayScale(star.Get(), isGray);
    // New data puts the card in place at once; the slide in OnFrame is for state changes that come
    // without a Refresh, such as a click.
    Container->SetAnchoredPosition({0, _state == DeployWidgetState::Selected ? SelectedStateY : 0});
}

void UICampaignDefenceWidget::Clear() {
    UnitCode = INT32_MIN;
    SetState(DeployWidgetState::Normal);
    Container->SetAnchoredPosition({});
    CountText->SetText("");
    SetStars(0);
}

void UICampaignDefenceWidget::SetStars(int32_t number) {
    // cmp_less compares the unsigned index with the signed number by value: 2 shows the first two
    // stars, and a negative number shows none instead of turning into a huge one.
    for (size_t i = 0; i < Stars.size(); ++i) SetShown(Stars[i], std::cmp_less(i, number));
}

void UICampaignDefenceWidget::SetState(DeployWidgetState value) {
    // Setting the same state again does nothing, so OnSelected is raised only on a real change.
    // The new state is stored before the event, and the cards that give way go to Normal, which
    // raises nothing further.
    if (std::exchange(_state, value) == value) return;
    const bool isSelected = value == DeployWidgetState::Selected;
    BackNormal->SetSprite(Resources::Load<Sprite>(isSelected ? SelectedStateBackId : NormalStateBackId));
    if (isSelected) OnSelected(*this);
}

void UICampaignDefenceWidget::OnCardSelected(Card& selected) {
    if (&selected != this && _state == DeployWidgetState::Selected) SetState(DeployWidgetState::Normal);
}

// ---- The form

void UIFormCampaignDefence::OnEnable() {
    UIForm::OnEnable();
    DamageCounter->Mask = GlobalConstants::FormResourcesInBattleConstants::DamagePercentsFormat();
    DamageCounter->SetCounterValue(DamageDone); // It may have been set up without the words.
    DefenceItemsScroll->ScrollPopulated.Add(this, &Form::OnScrollPopulated);
    Card::OnSelected.Add(this, &Form::OnCardSelected);
}

void UIFormCampaignDefence::OnDisable() {
    if (DefenceItemsScroll) DefenceItemsScroll->ScrollPopulated.Remove(this, &Form::OnScrollPopulated);
    Card::OnSelected.Remove(this, &Form::OnCardSelected);
    UIForm::OnDisable();
}

void UIFormCampaignDefence::ResetForm() {
    // -1 stands for no choice.
    _selectedCode = -1;
    _cooldownIsActive = false;
    _records.clear();
    StarsAnimator->ReInit();
    SetShown(Frames, false);
    SetShown(ReturnHomeButton, true);
    for (UIScrollItem* card : DefenceItemsScroll->GetAllScrollWidgets())
        if (auto* own = dynamic_cast<Card*>(card)) own->Clear();
}

// Some kinds have no place in a factory, so the two ways to compare do not make one order: a sort that relied on one
// could fail. This one only ever swaps neighbours.
static void SortByPlaces(DeployUnitsInfo::List& records) {
    // The mixed rule can run in a circle. Take A with place 1 and class 30, B with no place and
    // class 20, C with place 2 and class 10: A goes before C by place, C before B and B before A
    // by class. From A, B, C the loop below swaps A and B, finds C not behind A, and ends with B,
    // A, C. Equal records are not swapped.
    const auto isBehind = [](const DeployUnitsInfo& a, const DeployUnitsInfo& b) {
        return a.FactoryPos && b.FactoryPos ? *a.FactoryPos > *b.FactoryPos : a.ClassId > b.ClassId;
    };
    for (size_t i = 1; i < records.size(); ++i)
        for (size_t at = i; at > 0 && isBehind(*records[at - 1], *records[at]); --at)
            std::swap(records[at - 1], records[at]);
}

void UIFormCampaignDefence::Setup(const Items& defenceItems, int32_t selectedDefenceItemCode) {
    // Must come before the loop, because Describe compares each code with it to mark the selected
    // record.
    _selectedCode = selectedDefenceItemCode;
    _records.clear();
    for (const auto& [code, count] : defenceItems) _records.push_back(Describe(code, count));
    SortByPlaces(_records);
    DefenceItemsScroll->Refresh({_records.begin(), _records.end()});
    UpdateWidgets();

    const LibModel& model = *StaticDependenciesHolder::LibModel;
    Attacker->Show(model.GetReplayAttackerName(), model.ReplayAttackerSquadName, model.ReplayAttackerSquadBadge,
                   model.ReplayAttackerSquadLevel);
    SetShown(Attacker->SquadLevel, false); // Only the defender's counts.
    Defender->Show(model.GetReplayDefenderName(), model.ReplayDefenderSquadName, model.ReplayDefenderSquadBadge,
                   model.ReplayDefenderSquadLevel);
}

Ref<DeployUnitsInfo> UIFormCampaignDefence::Describe(int32_t code, int32_t count) const {
    const Dictionary* config = StaticDependenciesHolder::ConfigQueryHelpers->GetConfigAllUnitsByCode(code);
    const auto number = [config](std::string_view key) { return DictionaryUtils::GetIntOrDefault(config, key, 0); };
    const auto record = New<DeployUnitsInfo>(number("class_id"), count, number("level"));
    record->Code = code;
    record->State = code == _selectedCode ? DeployWidgetState::Selected : DeployWidgetState::Normal;
    record->UnitType = DeployUnitsInfo::GetUnitType(config);
    // The place stays empty when the config has no such key. A default of 0 would pass for a real
    // place and skip the comparison by class in SortByPlaces.
    if (config && config->Contains("factory_pos")) record->FactoryPos = number("factory_pos");
    return record;
}

// When all cards fit, the list is locked and the frames are hidden; otherwise it scrolls between
// visible frames.
void UIFormCampaignDefence::OnScrollPopulated(UIScrollList& list) {
    const bool fits = list.ContentSizeLessThenScrollSize();
    if (fits)
        list.Lock();
    else
        list.Unlock();
    SetShown(Frames, !fits);
}

void UIFormCampaignDefence::UpdateWidgets() {
    StarsAnimator->UpdateObjects(Stars);
    DamageCounter->SetCounterValue(DamageDone);
}

void UIFormCampaignDefence::UpdatePerksCooldown(bool cooldownIsActive) {
    _cooldownIsActive = cooldownIsActive;
    for (const Ref<DeployUnitsInfo>& record : _records) {
        record->Disabled = cooldownIsActive;
        Redraw(record);
    }
}

void UIFormCampaignDefence::Deploy(const Items& defenceItems) {
    for (const Ref<DeployUnitsInfo>& record : _records) {
        if (record->Code != _selectedCode) continue;
        const auto left = defenceItems.find(record->Code);
        // A code that is missing from the map has been used up. Its record stays in the list with
        // a count of 0, and its card is drawn Locked.
        record->Count = left == defenceItems.end() ? 0 : left->second;
        Redraw(record);
    }
}

void UIFormCampaignDefence::Redraw(const Ref<DeployUnitsInfo>& record) {
    UIScrollItem* card = DefenceItemsScroll->GetWidgetAccordingData(record.get());
    // A record may have no card at the moment; the change is kept in the record.
    if (card) card->Refresh(record);
}

void UIFormCampaignDefence::HideReturnHomeButton() {
    SetShown(ReturnHomeButton, false);
}

void UIFormCampaignDefence::ItemClicked(Component* sender) {
    auto* card = FormUtility::FindParentObject<Card>(sender);
    // Locked and already selected cards ignore the click. For a Normal one SetState raises
    // OnSelected, which brings control to OnCardSelected below.
    if (card && card->State() == DeployWidgetState::Normal) card->SetState(DeployWidgetState::Selected);
}

void UIFormCampaignDefence::OnCardSelected(Card& card) {
    _selectedCode = card.UnitCode;
    // Keeps the records in step with the cards, or the next Redraw would bring the old choice
    // back. A used-up record may get Normal here, but Refresh still shows it as Locked.
    for (const Ref<DeployUnitsInfo>& record : _records)
        record->State = record->Code == _selectedCode ? DeployWidgetState::Selected : DeployWidgetState::Normal;
}

} // namespace orvanta
