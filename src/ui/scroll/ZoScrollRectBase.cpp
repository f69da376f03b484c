/*
 * Adds page settling and a glide to a given place on top of the engine's scroll rectangle. Drag
 * events go to the base class first, then to the page logic, then to the callbacks. Letting go
 * chooses a page and its normalized target; OnFrame eases towards that target until it is reached
 * and reports the arrival once. The flags _dragging and _sendfinish hold the easing back, so
 * whatever starts a new move has to clear them.
 */
#include "ui/scroll/ZoScrollRectBase.h"

#include "engine/base/tasks/Time.h"
#include "engine/scene/Fields.h"
#include "engine/ui/input/PointerData.h"
#include "engine/ui/layout/GridLayoutGroup.h"

namespace orvanta {

static const Registered<ZoScrollRectBase> registered;

ZoScrollRectBase::~ZoScrollRectBase() = default;

void ZoScrollRectBase::OnCreate() {
    // The listeners set on the template go, too.
    RemoveAllListeners();
    // The call stays virtual through this pointer, so a derived class that overrides
    // OnValueChanged gets the positions. Listeners added to PositionChanged before OnCreate are
    // lost.
    PositionChanged.Add(this, &ZoScrollRectBase::OnValueChanged);
}

void ZoScrollRectBase::OnValueChanged(Vector2 position) {
    // Stored before the listeners are told, so GetPage already answers for the new position when
    // they ask.
    scrollpercent = position.x;
    ValueChanged(position);
}

void ZoScrollRectBase::SetUseDrag(bool use) {
    _usegrag = use;
    // The end of a forbidden drag skips the page logic, so _dragging would stay set and StepPage
    // would stand still.
    if (!use) _dragging = false;
}

void ZoScrollRectBase::SetDragging(bool dragging) {
    _dragging = dragging;
    if (dragging) _sendfinish = false;
}

void ZoScrollRectBase::OnBeginDrag(PointerData* data) {
    if (!bUseScrollEvent || !UseDrag()) return;
    ScrollRect::OnBeginDrag(data);
    if (UseWhole) OnBeginDragWhole();
    BeginDrag(data);
}

void ZoScrollRectBase::OnDrag(PointerData* data) {
    if (!bUseScrollEvent || !UseDrag()) return;
    ScrollRect::OnDrag(data);
    if (UseWhole) OnDragWhole(data);
    Drag(data);
}

void ZoScrollRectBase::OnEndDrag(PointerData* data) {
    // Dragging was forbidden on the way.
    if (!bUseScrollEvent || !UseDrag()) return ScrollRect::OnEndDrag(data);
    ScrollRect::OnEndDrag(data);
    if (UseWhole) OnEndDragWhole();
    EndDrag(data);
}

void ZoScrollRectBase::OnPointerClick(PointerData*) {
    OnClick();
}

void ZoScrollRectBase::OnBeginDragWhole() {
    _dragging = true;
    _sendfinish = false;
}

void ZoScrollRectBase::OnDragWhole(const PointerData* data) {
    // Scales the last step to pixels per 1/30 s: 30 pixels in a frame of 0.02 s give 30 / 0.6 =
    // 50. The lower bound on the time avoids a division by zero.
    if (data) speed = data->Delta.x / (30 * std::max(Time::UnscaledDelta(), 0.001f));
}

void ZoScrollRectBase::OnEndDragWhole() {
    // A slow release takes the page at the current position, or keeps the old one if that page is
    // locked. A swipe to the right has positive speed and leads to a lower page. Without locks
    // GetNextUnlock may return -1 or Whole_Count, hence the clamp.
    if (std::abs(speed) < SpeedCritical) {
        const int32_t page = GetPage();
        if (mLocks.empty() || (page < int32_t(mLocks.size()) && !mLocks[page])) currentPage = page;
    } else {
        currentPage = std::clamp(GetNextUnlock(currentPage, speed > 0), 0, std::max(0, Whole_Count - 1));
    }
    bUpdateEnd = false;
    _dragging = false;
    speed = 0;
    UpdateScrollEndPos();
    EndDragItem(currentPage);
}

// With locks set, walks on until a page is free and stays on the current one if none is. With
// locks on page 2 only, going right from 1 gives 3.
int32_t ZoScrollRectBase::GetNextUnlock(int32_t current, bool left) const {
    const int32_t step = left ? -1 : 1;
    if (mLocks.empty()) return current + step;
    for (int32_t page = current + step; page >= 0 && page < int32_t(mLocks.size()); page += step)
        if (!mLocks[page]) return page;
    return current;
}

void ZoScrollRectBase::SetWhole(const GridLayoutGroup& grid, int32_t count) {
    UseWhole = true;
    Whole_PerOne = IsVertical() ? grid.CellSize().y : grid.CellSize().x;
    Whole_Count = count;
    // The way from the first page to the last, not the length of all pages: four pages of 100 give
    // 300, and page 2 then lies at 200 / 300.
    AllWidth = Whole_PerOne * float(count - 1);
    if (Content()) Content()->SetSizeDelta({AllWidth, 0});
}

void ZoScrollRectBase::UpdateScrollEndPos() {
    // A single page has nowhere to go.
    scrollendpos = AllWidth > 0 ? Whole_PerOne * float(currentPage) / AllWidth : 0;
}

void ZoScrollRectBase::SetPage(int32_t page, bool animate, Callback<void()> onFinish) {
    mPageAniFinish = std::move(onFinish);
    currentPage = page;
    UpdateScrollEndPos();
    if (animate) {
        // StepPage does the moving in later frames. Both flags must be cleared, or it would not
        // start or would report its arrival at once.
        _sendfinish = bUpdateEnd = false;
        return;
    }
    for (const Axis axis : {Axis::Horizontal, Axis::Vertical})
        if (Scrolls(axis)) SetNormalizedPosition(axis, scrollendpos);
}

int32_t ZoScrollRectBase::GetPage() const {
    // Position 1 with four pages gives 4, which the clamp brings back to 3. Without pages the
    // answer is 0.
    return std::clamp(Maths::ToInt(scrollpercent * float(Whole_Count)), 0, std::max(0, Whole_Count - 1));
}

void ZoScrollRectBase::OnFrame() {
    if (UseWhole) StepPage();
    if (bGotoStart) StepGoto();
}

void ZoScrollRectBase::StepPage() {
    if (_dragging || _sendfinish || !Content()) return;
    // Covers a share of the remaining way, 0.14 in a frame of 0.02 s. The clamp keeps a frame
    // longer than 1/7 s from overshooting.
    const float share = Maths::Clamp01(Time::UnscaledDelta() * 7);
    for (const Axis axis : {Axis::Horizontal, Axis::Vertical}) {
        if (!Scrolls(axis)) continue;
        const bool across = axis == Axis::Horizontal;
        const Vector2 now = NormalizedPosition();
        const float place = Maths::Lerp(across ? now.x : now.y, scrollendpos, share);
        const Rect content = Content()->LocalRect();
        const bool isThere = std::abs(scrollendpos - place) * (across ? content.width : content.height) < 2;
        SetNormalizedPosition(axis, isThere ? scrollendpos : place);
        bUpdateEnd = bUpdateEnd || isThere;
    }
    if (!bUpdateEnd) return;
    // Set before the callback runs, and the callback is taken out first, so it may call SetPage to
    // start the next move without being undone here.
    _sendfinish = true;
    std::exchange(mPageAniFinish, {})();
}

float ZoScrollRectBase::ContentPlace() const {
    const Vector2 place = Content()->AnchoredPosition();
    return IsVertical() ? place.y : place.x;
}

void ZoScrollRectBase::SetContentPlace(float value) {
    Vector2 place = Content()->AnchoredPosition();
    (IsVertical() ? place.y : place.x) = value;
    Content()->SetAnchoredPosition(place);
}

// Without animation this also ends a glide under way. With it, mGotoTemp must start at the current
// place, or a leftover value near the new goal would end the glide after one step.
void ZoScrollRectBase::Goto(float value, bool animate) {
    if (!Content()) return;
    mGotoValue = value;
    bGotoStart = animate;
    if (animate)
        mGotoTemp = ContentPlace();
    else
        SetContentPlace(value);
}

void ZoScrollRectBase::StepGoto() {
    // Tests the place of the previous step, so one more step follows once it is within 3 units.
    // Each step covers a fifth of the rest: from 0 to 100 it goes 20, 36, 48.8.
    bGotoStart = std::abs(mGotoTemp - mGotoValue) >= 3;
    mGotoTemp = Maths::Lerp(ContentPlace(), mGotoValue, 0.2f);
    SetContentPlace(mGotoTemp);
}

} // namespace orvanta
