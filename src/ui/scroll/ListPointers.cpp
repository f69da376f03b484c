/*
 * Shows up and down buttons for entries of a scroll list that are out of sight, and scrolls to
 * them. The base class hides the buttons while the list moves and, once movement ends or a delay
 * has passed, asks Find for the nearest target in each direction; an index below zero means none.
 * Subclasses decide what counts: the first row, or rows that satisfy Matches, which are also
 * counted for the labels. Locking keeps the buttons hidden until the pointer is unlocked and
 * checked again.
 */
#include "ui/scroll/ListPointers.h"

#include "config/ConfigConstants.h"
#include "config/texts/DialogStrings.h"
#include "engine/base/tasks/Time.h"
#include "features/squad/SquadMembersHelper.h"
#include "sync/records/ChatMessage.h"
#include "sync/records/SquadInfo.h"
#include "tools/chain/Wiring.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/Shown.h"
#include "ui/motion/CounterSpriteAnimation.h"
#include "ui/scroll/UIScrollList.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static constexpr float CheckInvisibleRequestsDelay = 3;

static const Registered<OffScreenPointer> pointerBase;
static const Registered<CountingPointer> countingBase;
static const Registered<UIScrollUpDownController> upDown;
static const Registered<UILostRequestsPointer> requests;
static const Registered<UILostApprenticeRequestsPointer> members;

// ---- What they share

OffScreenPointer::~OffScreenPointer() = default;

void OffScreenPointer::OnCreate() {
    UIBase::OnCreate();
    HideButtons();
    Listen(true);
}

void OffScreenPointer::OnRemoved() {
    Listen(false);
    UIBase::OnRemoved();
}

// Connects and disconnects through the same lines, so both always cover the same events. Without a
// list there is nothing to do.
void OffScreenPointer::Listen(bool listen) {
    if (!ScrollToControll) return;
    const Wiring wire(this, listen);
    wire(ScrollToControll->ScrollPopulated, &OffScreenPointer::OnScrollPopulated);
    wire(ScrollToControll->ScrollMoved, &OffScreenPointer::HideButtons);
    wire(ScrollToControll->MouseWheelHappend, &OffScreenPointer::HideButtons);
    wire(ScrollToControll->ScrollMoveFinished, &OffScreenPointer::CheckInvisibleRequests);
}

void OffScreenPointer::ResetupScroll(UIScrollList* list) {
    if (ScrollToControll.Get() == list) return;
    // Listen works on the current ScrollToControll, so the old list must be let go before the
    // field changes. Otherwise it would go on calling this pointer.
    Listen(false);
    ScrollToControll = list;
    Listen(true);
}

// Each request starts the delay afresh: one made at 10 is due at 13, and another at 12 moves that
// to 15. Passing false cancels it.
void OffScreenPointer::SetNeedToCheckInvisibleRequestsWithDelay(bool isNeeded) {
    _targetUpdateTimeAfterScrollPopulated.reset();
    if (isNeeded) _targetUpdateTimeAfterScrollPopulated = Time::Real() + CheckInvisibleRequestsDelay;
}

void OffScreenPointer::OnLateFrame() {
    // The first test guards the dereference after it. While the pointer is locked, the due time is
    // kept, so the check runs once it is unlocked.
    if (NeedToCheckInvisibleRequestsWithDelay() && *_targetUpdateTimeAfterScrollPopulated <= Time::Real() && !Locked())
        CheckInvisibleRequests();
}

void OffScreenPointer::SetLocked(bool locked) {
    _locked = locked;
    if (locked) HideButtons();
}

void OffScreenPointer::UnlockAndStart() {
    if (!_locked) return;
    // The object is activated and unlocked before the check, which returns early for an inactive
    // or locked pointer.
    GetSceneObject().SetActive(true);
    SetLocked(false);
    CheckInvisibleRequests();
}

void OffScreenPointer::HideButtons() {
    // The animations are stopped along with hiding, so CheckInvisibleRequests finds them idle and
    // starts them again from there.
    for (const auto& animation : {FadeInAnimation, ButtonsAlphaAnimation})
        if (animation) animation->StopAnimation();
    SetShown(UpButton, false);
    SetShown(DownButton, false);
}

void OffScreenPointer::CheckInvisibleRequests() {
    // Cleared before the early returns, so a due check is not repeated in each frame when there is
    // nothing to examine.
    SetNeedToCheckInvisibleRequestsWithDelay(false);
    if (Locked() || !IsActiveAndEnabled() || !ScrollToControll || !ScrollToControll->ItemsData()) return;
    if (ScrollToControll->ItemsData()->Items().empty()) return;
    const Places found = Find();
    _scrollUpToCurrentIndex = found.Up;
    _scrollDownToCurrentIndex = found.Down;
    if (found.Up < 0 && found.Down < 0) return HideButtons();
    SetShown(UpButton, found.Up >= 0);
    SetShown(DownButton, found.Down >= 0);
    // A running animation is left alone, so repeated checks do not restart it.
    for (const auto& animation : {FadeInAnimation, ButtonsAlphaAnimation})
        if (animation && !animation->Running()) animation->StartAnimation();
}

void OffScreenPointer::ScrollTo(int32_t index) {
    if (index != -1 && ScrollToControll) ScrollToControll->ScrollTo(index, /*smooth=*/true);
}

// ---- Back to the newest

void UIScrollUpDownController::OnEnable() {
    OffScreenPointer::OnEnable();
    if (UpButton) UpButton->SetText(GlobalConstants::DialogStrings::ScrollUpText.Text());
    if (DownButton) DownButton->SetText(GlobalConstants::DialogStrings::ScrollDownText.Text());
}

bool UIScrollUpDownController::IsAllowed() const {
    return ConfigConstants::show_chat_scroll_up_down_buttons != 0;
}

OffScreenPointer::Places UIScrollUpDownController::Find() {
    const Ref<IScrollItemData>& first = ScrollToControll->ItemsData()->Items().front();
    // Rows are compared by the identity of their data. The up button leads to index 0 unless that
    // first entry is fully visible; no target is given for the down button.
    const bool showsIt = std::ranges::any_of(ScrollToControll->GetFullyVisibleWidgets(),
                                             [&](const UIScrollItem* row) { return row->ScrollItemData == first; });
    return {.Up = showsIt ? -1 : 0};
}

// ---- To certain rows

CountingPointer::~CountingPointer() = default;

// Finds the range of rows in view, then walks outwards from both ends, so the first match on each
// side is the nearest. With rows 3 to 5 in view and matches at 0, 2, 7 and 8, Up is 2, Down is 7
// and both counters show 2. Matches inside the range are not counted.
OffScreenPointer::Places CountingPointer::Find() {
    const ScrollItems& items = ScrollToControll->ItemsData()->Items();
    int32_t first = -1, last = -1;
    for (const UIScrollItem* row : ScrollToControll->GetVisibleWidgets()) {
        const int32_t index = IsInView(row->Rectangle()) ? ScrollToControll->GetDataIndex(row) : -1;
        if (index < 0) continue;
        first = first < 0 ? index : std::min(first, index);
        last = std::max(last, index);
    }
    // When a row in view isn't required and there is none, both ends stay at -1: the upward loop
    // does not run and the downward one covers the whole list from index 0.
    if (_needsRowInView && first < 0) return {};
    int32_t above = 0, below = 0;
    Places found;
    for (int32_t index = first - 1; index >= 0; --index)
        if (Matches(*items[index]) && above++ == 0) found.Up = index;
    for (int32_t index = last + 1; index < static_cast<int32_t>(items.size()); ++index)
        if (Matches(*items[index]) && below++ == 0) found.Down = index;
    ShowText(UpCounter, std::to_string(above));
    ShowText(DownCounter, std::to_string(below));
    return found;
}

bool UILostRequestsPointer::IsAllowed() const {
    return ConfigConstants::show_lost_donate_requests_buttons != 0;
}

bool UILostRequestsPointer::Matches(const IScrollItemData& item) const {
    const auto* message = dynamic_cast<const ChatMessage*>(&item);
    // Of the chat's entries, these are donation requests that can still be donated to and are not
    // our own.
    return message && message->type == ChatMessageMode::DonateMessage && message->CanDonate() && !message->IsItOurs();
}

bool UILostRequestsPointer::IsInView(const RectTransform& row) const {
    return ScrollToControll->ChildRectFullVisible(row);
}

bool UILostApprenticeRequestsPointer::IsAllowed() const {
    // The setting governs the apprentice requests alone; pointers to live replays are allowed
    // whatever its value.
    return Type == RequestsPointerType::LiveReplays || ConfigConstants::show_lost_donate_requests_buttons != 0;
}

bool UILostApprenticeRequestsPointer::Matches(const IScrollItemData& item) const {
    const auto* member = dynamic_cast<const SquadMember*>(&item);
    // Separators share the record type of real members, so they are excluded before the role or
    // replay is looked at.
    if (!member || member->is_separator) return false;
    return Type == RequestsPointerType::LiveReplays ? member->LiveReplayIsAvailable()
                                                    : SquadMemberRole(member->type) == SquadMemberRole::apprentice;
}

bool UILostApprenticeRequestsPointer::IsInView(const RectTransform& row) const {
    return ScrollToControll->ChildRectFullVisibleInScrollRect(row);
}

} // namespace orvanta
