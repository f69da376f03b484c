/*
 * Runs what chat forms share: filling a list with messages, filtering it, sending what is typed
 * and passing presses in the rows on as events. FillChat keeps the unfiltered messages of each
 * list, gives the filtered ones to the list and waits for its ScrollPopulated, after which Filled
 * runs the hook and the caller's callback. A change of filter is saved and then refills the active
 * list from the kept messages. A derived form names the active list and decides through virtual
 * methods whether typing and filters apply. Answered requests wait in a queue, from which each
 * population of a list takes one.
 */
#include "ui/chat/UIChatFormBase.h"

#include "config/ConfigConstants.h"
#include "config/Feature.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormSquadControlConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Strings.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "render/pools/MasterAudioHelper.h"
#include "sync/records/ChatMessage.h"
#include "tools/chain/Wiring.h"
#include "ui/chat/UIChatMessageWidget.h"
#include "ui/controls/UIExtentions.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/Shown.h"
#include "ui/scroll/UIScrollList.h"
#include "ui/text/CharsFilterHelper.h"
#include "ui/text/InputProxy.h"
#include "ui/text/ZoText.h"
#include "ui/widgets/UIButtonsMenu.h"
#include "ui/widgets/UIPopupWidget.h"

namespace orvanta {

using Form = UIChatFormBase;
using Texts = GlobalConstants::FormSquadControlConstants;

static constexpr const char *noRequestsKey = "no_requests_msgs_filter", *fragmentsKey = "frag_req_filter",
                            *unitsKey = "units_req_filter";

static const Registered<UIChatFormBase> registered;

UIChatFormBase::~UIChatFormBase() = default;

void UIChatFormBase::OnCreate() {
    UIForm::OnCreate();
    // As long as no list has been filled, the RefillChat inside does nothing, so this loads and
    // draws the filters only.
    ReinitFilters();
}

void UIChatFormBase::OnEnable() {
    UIForm::OnEnable();
    HideButtonsMenu(/*animation=*/true);
    // Joined before the test of input, so that a form without a line to type in hears the event,
    // too.
    UIChatMessageWidget::DonateCardFragmentsInfoEvent.Add(this, &Form::OnFragmentsInfo);
    if (!input) return;
    input->SetPrompt(Texts::ClickToTypeMessage.Text());
    input->input->StaysActive = true;
    input->TakesMarkup = true;
    input->MaxLength = MaxMessageLength();
    // Brings the send button in line with text that is already there.
    OnMessageChanged(InputText());
    input->InputOwnerTextControlEvent = Callback<std::string(const std::string&)>(this, &Form::ControlText);
}

void UIChatFormBase::OnDisable() {
    UIChatMessageWidget::DonateCardFragmentsInfoEvent.Remove(this, &Form::OnFragmentsInfo);
    BreakInput();
    UIForm::OnDisable();
}

void UIChatFormBase::HideButtonsMenu(bool animation) {
    if (ButtonsMenu && ButtonsMenu->Shown()) ButtonsMenu->Hide(animation);
}

void UIChatFormBase::HideDonateFragmentsInfoPopupInstantly() {
    if (DonateFragmentsInfoPopup) DonateFragmentsInfoPopup->HideInstantly();
}

void UIChatFormBase::OnFragmentsInfo(UIChatMessageWidget& row) {
    // The event is static and reaches each enabled form, so a row that belongs to another form is
    // passed over here.
    if (!GetSceneObject().ActiveInHierarchy() || FormUtility::FindParentObject<UIChatFormBase>(&row) != this) return;
    HideButtonsMenu(/*animation=*/true);
    InvokeUIAction(DonateCardFragmentInfoEvent, &row);
}

// ---- What the player writes

int32_t UIChatFormBase::MaxMessageLength() const {
    return ConfigConstants::chat_message_max_chars;
}

static bool IsBlank(char letter) {
    // A byte of UTF-8 text above 127 may be a negative char, for which std::isspace is undefined
    // without the cast.
    return std::isspace(static_cast<uint8_t>(letter)) != 0;
}

// Runs of blanks become one.
std::string UIChatFormBase::ControlText(const std::string& text) const {
    std::string clean;
    for (size_t at = 0; at < text.size(); ++at) {
        // Only the first blank of a run is kept, and it is written as a space. Two newlines
        // between "a" and "b" give "a b", while a single newline stays as it is.
        const bool isInRun = at > 0 && IsBlank(text[at]) && IsBlank(text[at - 1]);
        const bool endsRun = at + 1 < text.size() && IsBlank(text[at]) && IsBlank(text[at + 1]);
        if (!isInRun) clean += endsRun ? ' ' : text[at];
    }
    // Cut after the runs are shortened, so that dropped blanks don't use up the limit.
    return Strings::Cut(clean, MaxMessageLength());
}

void UIChatFormBase::BreakInput() {
    if (input && input->State() == InputState::work) input->StopInput();
}

std::string UIChatFormBase::InputText() const {
    return input ? input->Message() : "";
}

void UIChatFormBase::RestoreMessage(std::string_view message) {
    if (!input) return;
    input->SetMessage(message);
    if (!message.empty()) input->KeepDraft();
    BreakInput();
}

void UIChatFormBase::OnIputFieldClicked(std::string) {
    HideButtonsMenu(/*animation=*/true);
    if (!MayType()) return RefuseInput();
    MasterAudioHelper::Play2DSound("gui", "text_output");
}

void UIChatFormBase::SendButtonClicked() {
    HideButtonsMenu(/*animation=*/true);
    const std::string text = InputText();
    if (text.empty() || !MayType()) return;
    // Otherwise the end of the input would send it, too.
    input->SetMessage("");
    BreakInput();
    OnMessageComplete(text, /*cancelled=*/false);
    // With a keyboard of his own he writes on, as after Enter.
    if (InputProxy::GetInputType() != InputType::Mobile) input->input->OnPointerClick(nullptr);
}

void UIChatFormBase::OnMessageComplete(std::string message, bool cancelled) {
    // This also stops the empty message that is left when SendButtonClicked has cleared the line:
    // all_of is true for an empty string.
    if (cancelled || std::ranges::all_of(message, IsBlank)) return;
    input->SetMessage("");
    InvokeUIAction(OnSendMessageEvent, ControlText(message));
}

void UIChatFormBase::OnMessageChanged(std::string message) {
    if (message.empty() && HasOtherDraft()) input->KeepDraft();
    // The gray is only a sign. SendButtonClicked tests the text and MayType itself.
    if (Feature::GoogleFeaturing())
        UIExtentions::SetGrayScale(ChatMessageSendButton.Get(), message.empty() || !MayType());
}

// ---- Buttons of the entries

Ref<ChatMessage> UIChatFormBase::MessageOf(Component* sender) {
    // Null if the sender isn't inside a row or the row holds no message. The callers then raise no
    // event.
    const auto* row = FormUtility::FindParentObject<UIChatMessageWidget>(sender);
    return Ref(row ? row->ChatMessage() : nullptr);
}

void UIChatFormBase::ChatMessageWidgetDonateClicked(Component* sender) {
    HideButtonsMenu(/*animation=*/true);
    if (const Ref<ChatMessage> message = MessageOf(sender)) InvokeUIAction(OnDonateChatMessageEvent, message);
}

void UIChatFormBase::ChatMessageWidgetReplayClicked(Component* sender) {
    HideButtonsMenu(/*animation=*/true);
    if (const Ref<ChatMessage> message = MessageOf(sender)) InvokeUIAction(ReplayClickedEvent, message);
}

void UIChatFormBase::TranslateButtonClicked(Component* sender) {
    HideButtonsMenu(/*animation=*/true);
    if (const Ref<ChatMessage> message = MessageOf(sender)) InvokeUIAction(TranslateMessageClickedEvent, message);
}

// ---- Filters

bool UIChatFormBase::AllowedByChatFilters(const ChatMessage& message) const {
    using Type = NoRequestMessagesFilterType;
    // With OnlyPlayersMesages a Message is shown and a shared replay is hidden; OtherMessages
    // shows both. Requests depend on their two switches alone, whatever this filter says.
    if (message.type == ChatMessageMode::Message) return _filters.NoRequestMessages != Type::None;
    if (message.type != ChatMessageMode::DonateMessage) return _filters.NoRequestMessages == Type::OtherMessages;
    return message.fragment || message.special_event ? _filters.CardsFragmentsIsOn : _filters.UnitsRequestsIsOn;
}

void UIChatFormBase::ReinitFilters() {
    PlayerPrefsManager& prefs = *Holder::StoredPrefsManager;
    // The defaults, 2 for OtherMessages and 1 for each switch, show everything to a player who has
    // never chosen.
    _filters.NoRequestMessages = static_cast<NoRequestMessagesFilterType>(prefs.GetInt(noRequestsKey, 2));
    _filters.CardsFragmentsIsOn = prefs.GetInt(fragmentsKey, 1) == 1;
    _filters.UnitsRequestsIsOn = prefs.GetInt(unitsKey, 1) == 1;
    DrawFilters();
    RefillChat();
}

void UIChatFormBase::SetFilters(Filters filters) {
    HideButtonsMenu(/*animation=*/true);
    _filters = filters;
    // The stored choice is what other chat forms take over when their ReinitFilters runs.
    PlayerPrefsManager& prefs = *Holder::StoredPrefsManager;
    prefs.SetInt(noRequestsKey, static_cast<int32_t>(filters.NoRequestMessages));
    prefs.SetInt(fragmentsKey, filters.CardsFragmentsIsOn ? 1 : 0);
    prefs.SetInt(unitsKey, filters.UnitsRequestsIsOn ? 1 : 0);
    prefs.Save();
    DrawFilters();
    RefillChat();
}

void UIChatFormBase::DrawFilters() const {
    const auto draw = [this](const Handle<ZO_Btn>& button, bool isOn) {
        if (!button) return;
        button->SetStyle(isOn ? FilterOnStyle : FilterOffStyle);
        if (Transform* tick = button->GetTransform().FindChild("Tick")) tick->GetSceneObject().SetActive(isOn);
    };
    // The button looks switched on in two of the three states; OnlyMessagesIndicator tells these
    // two apart.
    draw(NoRequestsMessagesSelection, _filters.NoRequestMessages != NoRequestMessagesFilterType::None);
    draw(CardsFragmentsRequestsSelection, _filters.CardsFragmentsIsOn);
    draw(UnitsRequestsSelection, _filters.UnitsRequestsIsOn);
    SetShown(OnlyMessagesIndicator, _filters.NoRequestMessages == NoRequestMessagesFilterType::OnlyPlayersMesages);
}

void UIChatFormBase::OnMessagesFilterClicked() {
    using Type = NoRequestMessagesFilterType;
    Filters filters = _filters;
    // One button goes round three states: OtherMessages (2), OnlyPlayersMesages (1), None (0),
    // then 2 again.
    filters.NoRequestMessages = filters.NoRequestMessages == Type::OtherMessages        ? Type::OnlyPlayersMesages
                                : filters.NoRequestMessages == Type::OnlyPlayersMesages ? Type::None
                                                                                        : Type::OtherMessages;
    SetFilters(filters);
}

void UIChatFormBase::OnCardsFragmentsRequestsFilterClicked() {
    Filters filters = _filters;
    filters.CardsFragmentsIsOn = !filters.CardsFragmentsIsOn;
    SetFilters(filters);
}

void UIChatFormBase::OnUnitsRequestsFilterClicked() {
    Filters filters = _filters;
    filters.UnitsRequestsIsOn = !filters.UnitsRequestsIsOn;
    SetFilters(filters);
}

// ---- The list

void UIChatFormBase::ShowLoading(std::string_view text) const {
    ShowText(LoadingMessagesHistorySprite, text, !text.empty());
}

void UIChatFormBase::ForgetChat(UIScrollList& list) {
    _messages.erase(&list);
    _fadeoutMessages.clear();
    list.Clear();
}

void UIChatFormBase::RefillChat() {
    UIScrollList* list = ActiveChatScroll();
    const auto known = _messages.find(list);
    // The messages are copied because FillChat assigns to this same map entry while it still reads
    // its parameter.
    if (list && known != _messages.end()) FillChat(*list, Messages(known->second), {});
}

void UIChatFormBase::FillChat(UIScrollList& list, const Messages& messages, Callback<void()> callback) {
    ListenTo(list);
    _messages[&list] = messages;
    _chatScrollRefreshedCallback = std::move(callback);
    Messages shown;
    std::ranges::copy_if(messages, std::back_inserter(shown), [this](const Ref<ChatMessage>& message) {
        return !FiltersCount() || AllowedByChatFilters(*message);
    });
    // Nothing will be populated, so Filled is called directly, with the text for an empty chat.
    if (shown.empty()) {
        list.Clear();
        _fadeoutMessages.clear();
        return Filled(GlobalConstants::DialogStrings::NoNewMessagesText.Text());
    }
    // The spinner goes into the filtered copy only. _messages stays free of it, so a refill can't
    // bring in a second one.
    if (!HistoryIsCompleted()) ChatMessage::AddSpinnerMessage(shown);
    list.StopScroll();
    list.Refresh(ScrollItems(shown.begin(), shown.end()));
}

void UIChatFormBase::ListenTo(UIScrollList& list) {
    // Wired twice, each handler would run twice for one event. A list stays in the set after
    // ForgetChat, because its wiring stays as well.
    if (!_heardLists.insert(&list).second) return;
    const Wiring wire(this, /*listen=*/true);
    wire(list.ScrollPopulated, &Form::OnScrollPopulated);
    wire(list.ScrollMoved, &Form::OnListMoved);
    wire(list.MouseWheelHappend, &Form::OnListTouched);
}

void UIChatFormBase::OnScrollPopulated(UIScrollList& list) {
    // The fade needs to know which rows are in view, so it comes before the list starts to scroll.
    FadeOutNext(list);
    if (ScrollsToNewest() && !_chatScrollWasDragged) list.ScrollTo(0, /*smooth=*/true);
    Filled("");
}

void UIChatFormBase::Filled(std::string_view note) {
    ShowLoading(note);
    ChatFilled();
    // Taken out before it is called, so that a FillChat inside the callback can leave a new one
    // waiting.
    std::exchange(_chatScrollRefreshedCallback, {})();
}

void UIChatFormBase::OnListMoved(UIScrollList& list) {
    // A scroll that the form starts itself, as in OnScrollPopulated, must not pass for a drag: it
    // would end the scrolling to the newest entry and break off the typing.
    if (!list.Dragging()) return;
    _chatScrollWasDragged = true;
    OnListTouched();
}

void UIChatFormBase::OnListTouched() {
    HideButtonsMenu(/*animation=*/true);
    BreakInput();
}

// ---- Requests that are answered fade out, one after each filling of the list.

void UIChatFormBase::FadeoutChatMessage(const Ref<ChatMessage>& message) {
    if (std::ranges::find(_fadeoutMessages, message) == _fadeoutMessages.end()) _fadeoutMessages.push_back(message);
}

void UIChatFormBase::FadeOutNext(UIScrollList& list) {
    if (_fadeoutMessages.empty() || !list.ItemsData()) return;
    const Ref<ChatMessage> message = _fadeoutMessages.front();
    _fadeoutMessages.pop_front();
    Messages entries;
    for (const Ref<IScrollItemData>& item : list.ItemsData()->Items())
        entries.push_back(Ref(dynamic_cast<ChatMessage*>(item.get())));
    const Ref<ChatMessage> entry = ChatMessage::GetPreviousDonateMessage(message.get(), entries);
    auto* row = dynamic_cast<UIChatMessageWidget*>(entry ? list.GetWidgetAccordingData(entry.get()) : nullptr);
    // A request whose row is missing or out of view has nothing to play. It is reported as
    // finished at once, so that listeners still hear of it.
    if (!row || !list.ChildRectVisible(row->rectTransform())) return FinishFadeout(message);
    row->PlayFadeoutAnimation(message, {this, &Form::FinishFadeout});
}

} // namespace orvanta
