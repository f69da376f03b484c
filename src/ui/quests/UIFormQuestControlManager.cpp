/*
 * Runs a form that shows one of five sheets at a time, with the buttons that switch between them.
 * A tap on a button just raises SwitchClicked with the number of the layout; the sheet changes
 * when ChangeSheetTo is called. The widgets of the holiday tree and the squad gifts are fetched
 * asynchronously and kept in the form. Countdowns of the tree come back through OnTimePassed,
 * which refreshes the button or reports a change of state. Quick taps on the character are counted
 * to choose its reaction.
 */
#include "ui/quests/UIFormQuestControlManager.h"

#include "config/texts/FormEarnDeduvasConstants.h"
#include "config/texts/FormGrowthFundConstants.h"
#include "config/texts/FormTaskManagerConstants.h"
#include "config/texts/GiftsToTheSquadConstants.h"
#include "config/texts/SantaTreeConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Enums.h"
#include "engine/base/tasks/Time.h"
#include "engine/base/text/Strings.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/Fields.h"
#include "features/events/SpecialEventsHelper.h"
#include "sync/queue/SyncQueue.h"
#include "ui/controls/UIExtentions.h"
#include "ui/events/UIGiftsToTheSquadWidget.h"
#include "ui/events/UISantaTreeWidget.h"
#include "ui/graphics/UIRenderer3D.h"
#include "ui/hud/UIResourcesInfoPanel.h"
#include "ui/pass/UIGrowthFundDeckWidget.h"
#include "ui/quests/TaskParts.h"
#include "ui/quests/TaskWidgets.h"
#include "ui/scroll/UIScrollList.h"
#include "ui/story/Render3DRandomAnimationsController.h"
#include "ui/widgets/UIPopupWidget.h"

namespace orvanta {

using Form = UIFormQuestControlManager;
using namespace TaskParts;
using namespace GlobalConstants;

static const Registered<UIFormQuestControlManager> registered;

UIFormQuestControlManager::~UIFormQuestControlManager() = default;

void UIFormQuestControlManager::RepeatedClicksInfo::OnClick(float now) {
    // A gap longer than the limit starts a new series at 1, since this click is its first; a gap
    // of exactly the limit still counts on. With a limit of 0.5, a click 0.3 after the last adds
    // one, and a click 0.7 after it sets the count back to 1.
    _clicksCount = now - _lastClickTime > _maxAllowedIntervalBetweenClicks ? 1 : _clicksCount + 1;
    // Stored after the comparison, which needs the time of the click before.
    _lastClickTime = now;
}

void UIFormQuestControlManager::OnCreate() {
    UIFormWithInfoPopup::OnCreate();
    ZoText::TimeBecameInThePast.Add(this, &Form::OnTimePassed);
}

void UIFormQuestControlManager::OnRemoved() {
    // The event is static and outlives the form, so the handler must be taken out or it would be
    // called for a form that is gone.
    ZoText::TimeBecameInThePast.Remove(this, &Form::OnTimePassed);
    UIFormWithInfoPopup::OnRemoved();
}

void UIFormQuestControlManager::OnStart() {
    UIForm::OnStart();
    for (const SwitchButton& button : _switchButtons)
        if (button.Button) button.Button->SetText(GetTitleText(static_cast<LayoutType>(button.Type)));
}

// Serves the switch buttons and the title of a lone sheet. A type without a case here gives an
// empty title.
std::string UIFormQuestControlManager::GetTitleText(LayoutType type) {
    switch (type) {
    case LayoutType::Common:
        return FormTaskManagerConstants::Title;
    case LayoutType::Achievement:
        return FormEarnDeduvasConstants::Title;
    case LayoutType::GrowthFund:
        return FormGrowthFundConstants::Title;
    case LayoutType::SantaTree:
        return SantaTreeConstants::Title;
    case LayoutType::GiftsToTheSquad:
        return GiftsToTheSquadConstants::Title;
    default:
        return {};
    }
}

UICommonTaskWidget* UIFormQuestControlManager::CommonTaskWidget() const {
    return _commonTaskWidget.Get();
}

UIAchievementTaskWidget* UIFormQuestControlManager::AchievementWidget() const {
    return _achievementWidget.Get();
}

UIGrowthFundDeckWidget* UIFormQuestControlManager::GrowthFundWidget() const {
    return _growthFundWidget.Get();
}

// The handles are passed by value, so the coroutine has its own copies while it waits. The last
// argument says which member of the form holds the widget: its present value goes into
// InitializeWidget, and the result is written back to it.
template <class T>
static Task<Handle<T>> MakeOnce(Handle<Form> form, Handle<SceneObject> layout, Handle<T> Form::*kept) {
    const Handle<T> widget = co_await Form::InitializeWidget(layout, (*form).*kept, form->DestroyToken());
    // The form may have been destroyed during the wait, so it is tested again before the widget is
    // stored.
    if (form) (*form).*kept = widget;
    co_return widget;
}

Task<Handle<UISantaTreeWidget>> UIFormQuestControlManager::GetSantaTreeWidget() {
    return MakeOnce(Handle(this), _santaTreeLayout, &Form::_santaTreeWidget);
}

Task<Handle<UIGiftsToTheSquadWidget>> UIFormQuestControlManager::GetGiftsToTheSquadWidget() {
    return MakeOnce(Handle(this), _giftsToTheSquadLayout, &Form::_giftsToTheSquadWidget);
}

// A type other than these two hides both headers.
void UIFormQuestControlManager::SetHeaderVisualType(HeaderVisualTypes type) {
    Show(headerThin, type == HeaderVisualTypes::Thin);
    Show(headerWide, type == HeaderVisualTypes::Wide);
}

// ---- Sheets and their buttons

void UIFormQuestControlManager::ChangeSheetTo(LayoutType type) {
    // The layouts are compared one by one, so a type that has no layout hides all five.
    Show(_commonTaskLayout, type == LayoutType::Common);
    Show(_achievementTaskLayout, type == LayoutType::Achievement);
    Show(_growthFundLayout, type == LayoutType::GrowthFund);
    Show(_santaTreeLayout, type == LayoutType::SantaTree);
    Show(_giftsToTheSquadLayout, type == LayoutType::GiftsToTheSquad);
    SetActiveSantaTreeFrontItemsActive(type == LayoutType::SantaTree);
    DisableAllLogicalGroups();
    // The id of the group is the name of the enum value, so renaming a LayoutType value means
    // renaming its logical group.
    EnableLogicalGroup(NameOf(type));
    ChangeActiveButtonTo(type);
}

void UIFormQuestControlManager::ChangeActiveButtonTo(LayoutType type) {
    constexpr float seconds = 0.2f;
    for (const SwitchButton& button : _switchButtons) {
        if (!button.Button) continue;
        const bool isActive = button.Type == int32_t(type);
        Transform& place = button.Button->GetTransform();
        // A slide left over from a quick earlier switch would go on pulling the button to its old
        // place, so it is ended first.
        Tweens::KillAll(place);
        const Vector2 offset = isActive ? _sheetsActiveButtonsOffset : Vector2{};
        // The target is a fixed local place and no step from the present one: the chosen button
        // goes to the offset, the others return to zero. Unscaled time lets the slide run while
        // the game is paused.
        Tweens::LocalMove(place, {offset.x, offset.y, 0}, seconds)->SetUnscaled();
        button.Button->SetStyle(isActive ? ChosenTabStyle : OtherTabStyle);
        button.Button->SetInteractable(true);
    }
}

// Gives null when no button has this type, and the first one if several do. The pointer leads into
// _switchButtons itself, so it must not be kept past a change to them.
UIFormQuestControlManager::SwitchButton* UIFormQuestControlManager::ButtonOf(LayoutType type) {
    const auto found = std::ranges::find(_switchButtons, int32_t(type), &SwitchButton::Type);
    return found != _switchButtons.end() ? &*found : nullptr;
}

void UIFormQuestControlManager::SetWaitingIndicator(LayoutType layout, int32_t count) {
    const SwitchButton* button = ButtonOf(layout);
    if (!button) return;
    Show(button->IndicatorRoot, count > 0);
    // Written for a count of 0 as well, though the indicator is hidden then.
    Say(button->IndicatorText, std::to_string(count));
}

void UIFormQuestControlManager::SetSwitchButtonActive(LayoutType type, bool active) {
    if (const SwitchButton* button = ButtonOf(type)) Show(button->Root, active);
    const auto isShown = [](const SwitchButton& button) { return button.Root && button.Root->ActiveSelf(); };
    // Counted after the change above, so that it includes the new state. With one button left
    // there is nothing to switch, and its title replaces the row of buttons. With none, or with
    // two and more, the row shows and the title hides.
    const bool isLone = std::ranges::count_if(_switchButtons, isShown) == 1;
    Show(SheetButtons, !isLone);
    Show(LoneSheetTitle, isLone);
    // The search cannot come up empty here, because isLone means that exactly one button passes
    // the same test.
    if (isLone) Say(LoneSheetTitle, GetTitleText(LayoutType(std::ranges::find_if(_switchButtons, isShown)->Type)));
}

void UIFormQuestControlManager::UpdateResources() {
    if (_resourcesInfoPanel) _resourcesInfoPanel->Refresh();
}

void UIFormQuestControlManager::OnLayoutSwitch(ZO_Btn* button) {
    // ContentString holds the number of the layout. A missing button or a text that is no number
    // raises no event.
    const auto layout = button ? Strings::ParseInt(button->ContentString) : std::nullopt;
    if (layout) InvokeUIAction(SwitchClicked, New<UIEventArgsWithObj>(this, *layout));
}

// ---- The holiday tree

void UIFormQuestControlManager::SetActiveSantaTreeFrontItemsActive(bool active) {
    Show(santaTreeFrontItemsLayout, active);
}

void UIFormQuestControlManager::RefreshNextRewardOrnamentProgress(const SpecialEventItemData* nextReward) {
    if (santaTreeProgress) santaTreeProgress->Refresh(nextReward);
}

void UIFormQuestControlManager::SetupSantaTreeTillCounter() {
    Say(santaTreeTillCounter, SpecialEventsHelper::GetSpecialEventTillCounter());
}

void UIFormQuestControlManager::RefreshSantaTreeHelpButton() {
    // Must stay in front of the two calls: ControlSantaTreeHelpButtonText uses the button without
    // a test of its own.
    if (!santaTreeHelpButton) return;
    ControlSantaTreeHelpButtonGrayScale();
    ControlSantaTreeHelpButtonText();
}

void UIFormQuestControlManager::ControlSantaTreeHelpButtonGrayScale() { // A tap on a gray one is told why.
    UIExtentions::SetGrayScale(santaTreeHelpButton.Get(),
                               !SpecialEventsHelper::CheckDonateRequestAvailability(/*showError=*/false));
}

void UIFormQuestControlManager::ControlSantaTreeHelpButtonText() {
    const int32_t next = SpecialEventsHelper::NextDonateRequest();
    // The countdown shows just in the state started_available and while the next request lies
    // later than server time. If next is 500 and the time is 499 the button counts down; at 500 it
    // shows its plain text again.
    const bool mustWait = SpecialEventsHelper::GetCurrentSpecialEventState() == ESpecialEventState::started_available &&
                          next > StaticDependenciesHolder::SyncQueue->ServerTimeSec();
    santaTreeHelpButton->ZoTextProp()->SetEmptyTimeFormatStrings();
    santaTreeHelpButton->SetText(mustWait ? Format("#@{0}##", next) : std::string(SantaTreeConstants::HelpButton));
}

void UIFormQuestControlManager::RefreshItemsAfterOrnamentRequest() {
    RefreshSantaTreeHelpButton();
    SetupSantaTreeTillCounter();
}

// Other texts raise this event too, so the form compares addresses to find its own two.
void UIFormQuestControlManager::OnTimePassed(ZoText& text) {
    if (&text == santaTreeTillCounter.Get()) {
        // Cleared before the event goes out, so that a new text set by a listener is not wiped.
        text.SetText("");
        InvokeUIAction(OnSantaTreeStateChangedEvent);
    } else if (santaTreeHelpButton && &text == santaTreeHelpButton->ZoTextProp().Get()) {
        // Asks again for the next request, so the button gets a new countdown or its plain text,
        // and its gray is set anew.
        RefreshSantaTreeHelpButton();
    }
}

// ---- The engineer does not like to be tapped.

void UIFormQuestControlManager::OnCommonSheetRendererClicked() {
    if (_commonTaskWidget) AnnoyEngineer(_commonTaskWidget->_npcRenderer);
}

void UIFormQuestControlManager::OnAchievementSheetRendererClicked() {
    if (_achievementWidget) AnnoyEngineer(_achievementWidget->_npcRenderer);
}

void UIFormQuestControlManager::AnnoyEngineer(const Handle<UIRenderer3D>& renderer) {
    using Engineer = Render3DRandomEngineerAnimationsController;
    // Taps on both sheets go into the same count, and they count even when no engineer is found
    // below.
    _engineerClicks.OnClick(Time::Real());
    const SceneObject* model = renderer ? renderer->ObjectToRender() : nullptr;
    const Handle<Engineer> engineer = model ? model->GetComponent<Engineer>() : nullptr;
    // Reached with null when there is no renderer, no model in it, or a model without this
    // component; nothing is played then.
    if (!engineer) return;
    // The callback keeps handles because the form or the engineer may be gone when it is called.
    // It reads the count at that moment, so taps made in the meantime matter too. It returns false
    // after starting the finger animation and true otherwise.
    engineer->PlayKickAnimation(/*instantly=*/false, [form = Handle<Form>(this), engineer] {
        if (!form || !engineer || !form->_engineerClicks.TargetClicksCountReached()) return true;
        engineer->PlayFingerUpAnimation(/*instantly=*/true);
        return false;
    });
}

} // namespace orvanta
