/*
 * Moves the list by one row, smoothly to a given row, or at once by filling it anew around that
 * row. Wheel, steps and smooth scrolling leave their goal in _targetPosition, _targetIndex and
 * _scrolling; OnFrame then picks the next step towards a target row and brings the content closer.
 * Until _populated is set, frames do nothing and the scroll jobs wait. Changes of position come in
 * at OnValueChanged, which renews visibility and the spare rows.
 */
#include "ui/scroll/UIScrollList.h"

#include "core/tasks/Job.h"

namespace orvanta {

static int32_t Sign(float value) {
    return (value > 0) - (value < 0);
}

void UIScrollList::OnValueChanged(Vector2 position) {
    if (_formClosing) return;
    if (!(position == Vector2{}) || ContentSizeLessThenScrollSize()) {
        ScrollMoved(*this);
        SetScrollIsMoving();
    }
    if (scrollItemWidget && scrollItemWidget->controlVelocity)
        for (UIScrollItem* widget : GetVisibleWidgets()) widget->VelocityChanged(Along(scrollRect->Velocity()));
    UpdateVisibility();
    // While a fill runs it alone adds rows; adding some here too would shift the bounds under it.
    if (_populated && usePool && !ui_layout->rectChildren.empty()) KeepSpares();
}

void UIScrollList::SetScrollIsMoving() {
    _lastScrollMoveTime = Time::Real();
    _scrollIsMoving = true;
}

void UIScrollList::RaiseScrollLimitEvent(Vector2 position) {
    if (!ScrollLimit || Time::Real() - _lastScrollLimitEventAt < ScrollLimitInterval) return;
    const float share = ui_layout->type == UILayout::LayoutType::vertical ? position.y : position.x;
    // With the default thresholds a share of 1.25 reports true and -0.3 reports false; from -0.2
    // to 1.2 nothing is reported.
    if (share <= ScrollLimitTopThreshold && share >= ScrollLimitBottomThreshold) return;
    _lastScrollLimitEventAt = Time::Real();
    ScrollLimit(share > ScrollLimitTopThreshold);
}

void UIScrollList::Wheel(Vector2 delta) {
    if (Locked()) return;
    MouseWheelHappend(*this);
    scrollWheelSpeed = std::clamp(delta.y, scrollWheelMinSpeed, scrollWheelMaxSpeed);
    Step(delta.y >= 0 ? -1 : 1);
}

void UIScrollList::StepUp() {
    if (!Locked()) Step(-1);
}

void UIScrollList::StepDown() {
    if (!Locked()) Step(1);
}

void UIScrollList::Step(int32_t step) {
    if (ContentSizeLessThenScrollSize() || Dragging()) return;
    const std::vector<UIScrollItem*> widgets = GetVisibleWidgets();
    if (widgets.empty()) return;
    const UIScrollItem& widget = step < 0 ? *widgets.front() : *widgets.back();
    const float distance = UILayout::GetChildSizeAlongAxis(widget.Rectangle(), _axis) + ui_layout->spacing;
    const float direction = (_axis == Axis::Vertical ? step : -step) >= 0 ? 1.0f : -1.0f;
    // Counted from where the content is now, so steps made during a movement do not add up. In a
    // column, step 1 past a row of 40 with spacing 4 moves the content up by 44; in a horizontal
    // list the sign turns.
    _targetPosition = content->AnchoredPosition() + OnAxis(direction * distance);
    _scrolling = true;
}

void UIScrollList::OnFrame() {
    if (!_populated) return;
    if (_targetIndex != -1) StepToTarget();
    if (_scrolling) StepMovement();
}

void UIScrollList::OnLateFrame() {
    if (!_scrollIsMoving || Time::Real() - _lastScrollMoveTime <= ScrollMoveFinishedDeltaTime) return;
    _scrollIsMoving = false;
    ScrollMoveFinished(*this);
}

void UIScrollList::StepToTarget() {
    const int32_t first = FirstVisibleIndex(), offset = _targetIndex - first;
    if (Overshot(offset)) {
        JobHelper::kill_job(ScrollToJob);
        JobHelper::kill_job(jumpToJob);
        scrollRect->StopMovement();
        // The index is cleared before the last bit of the way, so ReachedTarget then asks for the
        // distance alone.
        return RestAt(std::exchange(_targetIndex, -1));
    }
    _previousOffset = offset;
    if (offset != 0) Step(Sign(float(offset)));
}

// The last bit of the way leads to where the row begins at the edge, so that the one before it is not cut in half.
void UIScrollList::RestAt(int32_t index) {
    for (const UIScrollItem* widget : GetAllScrollWidgets()) {
        if (GetDataIndex(widget) != index) continue;
        const Vector2 place = widget->Rectangle().AnchoredPosition();
        const auto& padding = ui_layout->padding;
        // The first row lies at -Top and gives 0; a row at -95 with Top 5 gives 90.
        _targetPosition = _axis == Axis::Vertical ? Vector2{0, -place.y - float(padding.Top)}
                                                  : Vector2{float(padding.Left) - place.x, 0};
        _scrolling = true;
        return;
    }
    EndScrollTo();
}

// A changed sign means that the target row was reached or passed: an offset going from 1 to 0
// counts, as does 1 to -2. The row must also be in view, otherwise the stepping goes on.
bool UIScrollList::Overshot(int32_t offset) {
    if (!_previousOffset || Sign(float(*_previousOffset)) == Sign(float(offset))) return false;
    const std::vector<int32_t> seen = GetVisibleItemsIndices();
    return std::ranges::find(seen, _targetIndex) != seen.end();
}

void UIScrollList::StepMovement() {
    if (Dragging()) _targetPosition = content->AnchoredPosition();
    const float speed = _targetIndex == -1 ? scrollWheelSpeed : scrollToSpeed;
    // At speed 10 a frame of 0.016 s covers 0.16 of the way left; the cap of 0.8 keeps a long
    // frame from jumping past the target.
    const float share = std::clamp(speed * Time::UnscaledDelta(), 0.0f, 0.8f);
    const Vector2 place = content->AnchoredPosition();
    content->SetAnchoredPosition(place + (_targetPosition - place) * share);
    if (ReachedEndOfData() || ReachedTarget()) EndScrollTo();
}

// An edge of the content is the end only if the outermost widget shows the outermost data;
// elsewhere more rows can still be added beyond it.
bool UIScrollList::ReachedEndOfData() {
    const std::vector<UIScrollItem*> widgets = GetAllScrollWidgets();
    if (widgets.empty()) return false;
    if (TopReached() && GetDataIndex(widgets.front()) < 1) return AlignByTop(), true;
    if (BottomReached() && GetDataIndex(widgets.back()) >= _data->Count() - 1) return AlignByBottom(), true;
    return false;
}

bool UIScrollList::ReachedTarget() const {
    return Length(content->AnchoredPosition() - _targetPosition) < 1 &&
           (_targetIndex == -1 || _targetIndex == FirstVisibleIndex());
}

void UIScrollList::EndScrollTo() {
    CancelScrollTo();
    _previousOffset.reset();
    // Raised last, so that a movement begun by a handler is not wiped out here.
    ScrollToCompleted(*this);
}

void UIScrollList::CancelScrollTo() {
    _targetIndex = -1;
    _scrolling = false;
}

void UIScrollList::OnPointerClick(PointerData*) {
    if (!Locked()) CancelScrollTo();
}

void UIScrollList::StopScroll() {
    JobHelper::kill_job(ScrollToJob);
    JobHelper::kill_job(jumpToJob);
    if (scrollRect) scrollRect->StopMovement();
}

void UIScrollList::ScrollTo(std::string_view itemName, bool smooth) {
    if (!_data) return;
    const ScrollItems& items = _data->Items();
    const auto found = std::ranges::find_if(items, [&](const auto& item) { return item && item->Name() == itemName; });
    if (found != items.end()) ScrollTo(int32_t(found - items.begin()), smooth);
}

void UIScrollList::ScrollTo(int32_t index, bool smooth) {
    if (index == -1 || Dragging()) return;
    JobHelper::kill_job(ScrollToJob);
    // The values are passed as arguments because a coroutine keeps its parameters, while captures
    // would be gone with the lambda object.
    ScrollToJob = Job::make([](Ref<UIScrollList> self, int32_t index, bool smooth) -> Routine {
        while (!self->_populated) {
            if (self->IsDestroyed()) co_return;
            co_yield orvanta::Step();
        }
        self->scrollRect->StopMovement();
        const bool isSeen = self->FirstVisibleIndex() == index;
        // Row 0 can be the first in view and yet be partly scrolled off. As a target index it
        // would give offset 0 and no step, so this case heads for the content's start instead.
        const bool isCutOff = isSeen && index == 0 && Length(self->content->AnchoredPosition()) >= 1;
        if (self->ContentSizeLessThenScrollSize() || (isSeen && !isCutOff)) {
            self->ResetPreviousOffset();
            self->ScrollToCompleted(*self);
        } else if (smooth && isCutOff) {
            self->_targetPosition = {};
            self->_scrolling = true;
        } else if (smooth) {
            self->_targetIndex = index;
        } else {
            self->JumpTo(index);
        }
    }(Ref(this), index, smooth));
}

void UIScrollList::JumpTo(int32_t index) {
    JobHelper::kill_job(jumpToJob);
    jumpToJob = Job::make(JumpToRoutine(index));
}

Routine UIScrollList::JumpToRoutine(int32_t index) {
    const Ref self(this);
    while (!_populated) {
        if (IsDestroyed()) co_return;
        co_yield orvanta::Step();
    }
    _populated = false;
    scrollRect->StopMovement();
    if (_data && _data->Count() > 0 && index < _data->Count()) {
        _data->SetToIndex(index);
        // Run to its end here, passing over its pauses, so that the jump does not spread over
        // several frames.
        for (Routine fill = Fill(true); fill.MoveNext();) {
        }
        UpdateVisibility();
    }
    _populated = true;
    _previousOffset.reset();
    ScrollToCompleted(*this);
}

} // namespace orvanta
