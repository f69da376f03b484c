/*
 * Keeps a horizontal row of equal-width entries and gives a pooled widget only to those near the
 * middle of the window. Positions are shares from 0 to 1 of _way, the distance the content can
 * travel, and Init works out the share of every entry. On each frame OnFrame runs the snapping,
 * then UpdateSize hands out, takes back and scales widgets, then UpdateItemsPositionByScale packs
 * them. Glides and wobbles run as one job at a time; while _updateLocked is set the frame skips
 * UpdateSize, and whoever holds the lock calls it instead. Listeners may call Init from within an
 * event, so loops that raise events work on copies.
 */
#include "ui/scroll/ZoSimpleHScroll.h"

#include "core/log/zoLog.h"
#include "core/tasks/Job.h"
#include "engine/base/tasks/Routine.h"
#include "engine/base/tasks/Time.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Fields.h"
#include "engine/ui/input/PointerData.h"
#include "ui/controls/RectTransformExtensions.h"
#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

static const Registered<ZoSimpleHScroll> registered;

namespace {

constexpr float ItemsReach = 600; // from the middle, in the content's units

// The interface is optional for an item, so the result is null for widgets that don't implement it
// and callers must check.
IScalePositionCorrector* CorrectorOf(const Handle<UIScrollItem>& item) {
    return dynamic_cast<IScalePositionCorrector*>(item.Get());
}

} // namespace

IScalePositionCorrector::~IScalePositionCorrector() = default;
ZoSimpleHScroll::ZoSimpleHScroll() = default;
ZoSimpleHScroll::~ZoSimpleHScroll() = default;
ZoSimpleHScroll::ScrollData::~ScrollData() = default;

// A value above 0 replaces ScaleX in Scale(). The scale is applied at once from the last known
// position, without waiting for the row to move.
void ZoSimpleHScroll::ScrollData::SetOverrideScale(float scale) {
    if (scale == _overrideScale) return;
    _overrideScale = scale;
    UpdateScale(_lastNormalizedPos);
}

void ZoSimpleHScroll::ScrollData::SetFront() {
    if (Item) Item->GetTransform().SetFirstSibling();
}

void ZoSimpleHScroll::ScrollData::Miss() {
    Item = {};
}

void ZoSimpleHScroll::ScrollData::UpdateScale(float position) {
    _lastNormalizedPos = position;
    if (!_scroll) return;
    // With a MaxScale of 1.5 and a MinScale of 1, an entry half an item from the middle gets 0.5
    // and thus a scale of 1.25; from one whole item on it stays at 1. A range of 0 means that the
    // row can't move, and the entry counts as centred.
    const float away = NormalizeRange == 0 ? 0 : Maths::Clamp01(std::abs(Normalize - position) / NormalizeRange);
    ScaleX = _scroll->MaxScale - away * (_scroll->MaxScale - _scroll->MinScale);
    // ScaleX is already renewed here, even for an entry without a widget, since the packing and a
    // later widget read it. The corrector below runs only when the widget's scale really changes.
    if (!Item || Maths::Nearly(Item->GetTransform().LocalScale().x, Scale())) return;
    Item->GetTransform().SetLocalScale({Scale(), Scale(), Scale()});
    IScalePositionCorrector* corrector = CorrectorOf(Item);
    if (corrector && corrector->IsNeedCorrect()) corrector->CorrectPosition(Scale(), _scroll->MinScale);
}

void ZoSimpleHScroll::OnCreate() {
    ZoScrollRectBase::OnCreate();
    BeginDrag = {this, &ZoSimpleHScroll::DragBegins};
    Drag = {this, &ZoSimpleHScroll::DragGoesOn};
    EndDrag = {this, &ZoSimpleHScroll::DragEnds};
}

void ZoSimpleHScroll::OnRemoved() {
    // Dropped before ReleaseMove, which would otherwise call it while the object is being removed.
    _horizontalMoveJobCompleted = {};
    ReleaseMove();
}

void ZoSimpleHScroll::Init(int32_t dataCount) {
    // The width is measured once, at the first Init that has a Prefab. A later change of Prefab or
    // ItemOverSpacing does not alter it.
    if (!_initialized && Prefab) {
        _itemWidth = Prefab->Rectangle().LocalRect().width + ItemOverSpacing;
        _initialized = true;
    }
    // It is not measured before, as the list may have got its place after it was made.
    const float middle = Rectangle().LocalRect().width / 2;
    // This is where the middle of item 0 lies, counted from the left end of the content. With
    // items of 100 in a window of 300 it is 150, or 50 with an EdgeRoom of 0.
    _offsetX = EdgeRoom ? *EdgeRoom + _itemWidth / 2 : middle;
    // The old entries must give back their widgets before the list is cleared, or the pool would
    // lose them.
    DeInit();
    SetPosition(0);
    SetVelocity({});
    _shouldControlPositionsByScale = ControlPositionsByScale;
    _currentIndex = 0;
    // No real position is -1, so the UpdateSize below can't take the row for unmoved and return
    // early.
    _lastScrollPos = -1;
    _lastSpeed = 0;
    _dataList.clear();
    _totalWidth = _itemWidth * float(dataCount - 1);
    // The content's width less the window's: 20 items of 100 in a window of 300 give 1900, and
    // 1700 with an EdgeRoom of 0. With one item or none it is 0, hence the checks before each
    // division by it.
    _way = std::max(0.0f, _totalWidth + 2 * (_offsetX - middle));
    if (Content()) Content()->SetSize(Axis::Horizontal, _totalWidth + 2 * _offsetX);
    for (int32_t i = 0; i < dataCount; ++i) {
        ScrollData& entry = *_dataList.emplace_back(New<ScrollData>(*this));
        entry.Index = i;
        // Without EdgeRoom item 5 of those 20 gets 500 / 1900. With EdgeRoom the first items can
        // fall below 0 and the last above 1, as they never reach the middle; PlaceOf clamps them.
        entry.Normalize = _way > 0 ? (_itemWidth * float(i) + _offsetX - middle) / _way : 0;
        entry.NormalizeRange = _way > 0 ? _itemWidth / _way : 0;
        if (i < _showCount) GiveItem(entry);
    }
    UpdateSize();
    UpdateItemsPositionByScale(false);
    _updateLocked = false;
    if (!IsEntry(_currentIndex)) return;
    TellSnapped(_currentIndex);
    OnScrollEndEvent(_currentIndex, GetCurrentIndexScrollItem());
}

void ZoSimpleHScroll::DeInit() {
    _updateLocked = true;
    ReleaseMove();
    for (const Ref<ScrollData>& entry : _dataList) ReturnItem(*entry);
}

UIScrollItem* ZoSimpleHScroll::TakeItem() {
    // Idle widgets may have been destroyed along with their parents, so dead handles go first.
    std::erase_if(_widgets, [](const auto& item) { return !item; });
    UIScrollItem* item = nullptr;
    if (!_widgets.empty()) {
        item = _widgets.back().Get();
        _widgets.pop_back();
    } else if (Prefab) {
        item = SceneObject::Instantiate(*Prefab, Vector3{}, Quaternion{});
    }
    if (!item) {
        zoLog::Error(this, "GetFormPool -> UIScrollItem not found component");
        return nullptr;
    }
    item->GetSceneObject().SetActive(true);
    _inUseList.push_back(item);
    return item;
}

void ZoSimpleHScroll::ReturnItem(ScrollData& entry) {
    // Copied because Miss clears the entry's handle. A widget that has been destroyed in the
    // meantime leaves the entry but doesn't enter the pool.
    const Handle<UIScrollItem> item = entry.Item;
    entry.Miss();
    if (!item) return;
    if (IScalePositionCorrector* corrector = CorrectorOf(item)) corrector->BeforeReturnToPool();
    item->GetSceneObject().SetActive(false);
    std::erase(_inUseList, item);
    _widgets.push_back(item);
}

// The event comes last, so that the listener finds the widget active, parented and in its place.
// Without a widget the entry stays empty and no event is raised.
void ZoSimpleHScroll::GiveItem(ScrollData& entry) {
    UIScrollItem* item = TakeItem();
    if (!item) return;
    entry.Item = item;
    RectTransformExtensions::SetParentDefault(item->Rectangle(), ItemsContainer.Get());
    PutItem(entry, _itemWidth * float(entry.Index) + _offsetX);
    OnUpdateItemEvent(entry.Index, entry);
}

void ZoSimpleHScroll::PutItem(const ScrollData& entry, float x) const {
    if (entry.Item) entry.Item->GetTransform().SetLocalPosition({x, StartPrefabPositionY, 0});
}

void ZoSimpleHScroll::RefreshScrollItems() {
    // The list is copied because a listener may start it anew.
    const std::vector<Ref<ScrollData>> entries = _dataList;
    for (const Ref<ScrollData>& entry : entries)
        if (entry->Item) OnUpdateItemEvent(entry->Index, *entry);
}

UIScrollItem* ZoSimpleHScroll::GetCurrentIndexScrollItem() const {
    return IsEntry(_currentIndex) ? _dataList[_currentIndex]->Item.Get() : nullptr;
}

void ZoSimpleHScroll::UpdateSize() {
    const float position = Position();
    if (Maths::Nearly(position, _lastScrollPos)) return;
    // The stored position is clamped, so while the row is pulled past an end it differs from the
    // real one and the work is done on every call.
    _lastScrollPos = Maths::Clamp01(position);
    const std::vector<Ref<ScrollData>> entries = _dataList;
    // The entries that give their items back come first, so that the others take them.
    for (const Ref<ScrollData>& entry : entries)
        if (std::abs(_lastScrollPos - entry->Normalize) * _way > ItemsReach) ReturnItem(*entry);
    float nearest = std::numeric_limits<float>::max();
    for (const Ref<ScrollData>& entry : entries) {
        const float distance = std::abs(_lastScrollPos - entry->Normalize);
        // The widget comes before UpdateScale, because a used one still has the scale of its
        // former entry. With items of 100, six on either side are in reach, so 13 widgets at most.
        if (!entry->Item && distance * _way <= ItemsReach) GiveItem(*entry);
        entry->UpdateScale(_lastScrollPos);
        // Of two equally near entries the one with the lower index becomes the current one.
        if (distance >= nearest) continue;
        nearest = distance;
        _currentIndex = entry->Index;
    }
    if (IsEntry(_currentIndex)) OnUpdateItemSizeEvent(_currentIndex, GetCurrentIndexScrollItem());
}

// The items are scaled about their middles; beside the current one they stand edge to edge.
void ZoSimpleHScroll::UpdateItemsPositionByScale(bool force) {
    if (!ControlPositionsByScale || _dataList.size() < 2 || !IsEntry(_currentIndex)) return;
    const ScrollData& current = *_dataList[_currentIndex];
    float middle = _offsetX + _itemWidth * float(_currentIndex);
    if (!force && Maths::Nearly(current.ScaleX, MaxScale)) {
        // Once the current item has its full scale the row is packed one last time and then left
        // alone until the scale changes again.
        if (!std::exchange(_shouldControlPositionsByScale, false)) return;
    } else {
        _shouldControlPositionsByScale = true;
        if (!force && std::abs(Velocity().x) < MinVelocityStartLerp && current.Item) {
            const float delta = Time::UnscaledDelta();
            // At a frame time of 0.01566 s the share is about 0.047. The share grows with the
            // square of the frame time.
            const float share = delta * DefaultCurrentItemLerpSpeed * (delta / LerpSpeedDefaultDeltaTime);
            middle = Maths::Lerp(current.Item->GetTransform().LocalPosition().x, middle, share);
        }
    }
    PutItem(current, middle);
    for (const int32_t step : {-1, 1}) {
        float x = middle;
        for (int32_t i = _currentIndex + step; IsEntry(i) && _dataList[i]->Item; i += step) {
            // Half of each neighbour's scaled width: with items of 100 and scales of 1.5 and 1 the
            // middles are 125 apart. The walk ends at the first entry without a widget.
            x += float(step) * 0.5f * _itemWidth * (_dataList[i - step]->Scale() + _dataList[i]->Scale());
            PutItem(*_dataList[i], x);
        }
    }
}

void ZoSimpleHScroll::OnFrame() {
    if (SnapToNearest) StepSnap();
    if (!_updateLocked) UpdateSize();
    // Stored after StepSnap, which compares the present speed with that of the frame before.
    _lastSpeed = Velocity().x;
    UpdateItemsPositionByScale(false);
    if (!SupportsItemsCustomPositions) return;
    for (const Handle<UIScrollItem>& item : std::vector(_inUseList))
        if (IScalePositionCorrector* corrector = CorrectorOf(item)) corrector->CorrectItemPosition();
}

// Works over two frames. When the speed has changed by less than ScrollToStartVelocity since the
// last frame, the direction is noted; the next call snaps, unless the row already stands within
// the epsilon. A drag ends any running move, and a running move holds off snapping.
void ZoSimpleHScroll::StepSnap() {
    if (_isDragging) return ReleaseMove();
    if (IsMoving() || _dataList.empty()) return;
    const float position = Position();
    if (std::exchange(_isSnappingTo, false)) {
        const auto distance = [&](const Ref<ScrollData>& entry) { return std::abs(entry->Normalize - position); };
        // The reference keeps the entry alive if a listener of the snap starts the list anew.
        const Ref<ScrollData> nearest = *std::ranges::min_element(_dataList, {}, distance);
        if (distance(nearest) >= SnapToNearestItemEpsilon) SnapTo(*nearest);
    } else if (std::abs(Velocity().x - _lastSpeed) < ScrollToStartVelocity && IsEntry(_currentIndex)) {
        _snapToSign = position >= _lastScrollPos ? 1 : -1;
        _isSnappingTo = true;
    }
}

void ZoSimpleHScroll::SnapTo(const ScrollData& entry) {
    SetPosition(entry.Normalize);
    StopMovement();
    _updateLocked = true;
    // Called directly because the lock just set stops the one in OnFrame.
    UpdateSize();
    Wobble(entry.Normalize);
    TellSnapped(entry.Index);
}

// Swings past the target, back beyond it and then home: 5 units to each side, 0.05 s for each of
// the first two legs and 0.1 s for the last, which also unlocks the updates. The legs are built in
// reverse, as each captures the one that follows it.
void ZoSimpleHScroll::Wobble(float target) {
    const float way = _way > 0 ? _inertiaAmplitude * float(_snapToSign) / _way : 0;
    const auto last = [=, this] {
        DoMoveHorizontalNormalized(target, _shakeDuration * 2, {}, {}, {this, &ZoSimpleHScroll::Unlock});
    };
    const auto second = [=, this] {
        DoMoveHorizontalNormalized(target - way, _shakeDuration, {}, Owned(this, last), {});
    };
    DoMoveHorizontalNormalized(target + way, _shakeDuration, {}, Owned(this, second), {});
}

void ZoSimpleHScroll::TellSnapped(int32_t index) {
    if (IsEntry(index)) OnSnappedToEvent(index, *Ref(_dataList[index]));
}

void ZoSimpleHScroll::DoMoveHorizontalNormalized(float end, float duration, Callback<void()> onUpdate,
                                                 Callback<void()> onMoveComplete, Callback<void()> jobCompleted) {
    // A leg of the wobble arrives here from within the routine that just ended. ReleaseMove
    // unhooks that job, so its end can't clear the new one.
    ReleaseMove();
    _moveEnd = end;
    _horizontalMoveJobCompleted = std::move(jobCompleted);
    const Ref<Job> job = Job::make(MoveRoutine(end, duration, std::move(onUpdate), std::move(onMoveComplete)), false);
    job->jobComplete.Add(this, &ZoSimpleHScroll::MoveEnded);
    // Stored before the start, so that MoveEnded clears the right job even if it ends at once.
    _doHorizontalNormalizedMoveJob = job;
    job->start();
}

Routine ZoSimpleHScroll::MoveRoutine(float end, float duration, Callback<void()> onUpdate,
                                     Callback<void()> onMoveComplete) {
    const float start = Position();
    for (float time = 0; time < duration && start != end;) {
        time += Time::UnscaledDelta();
        // The last frame usually overshoots the duration, so the share is capped at 1. A duration
        // of 0 skips the loop and jumps to the end.
        SetPosition(Maths::Lerp(start, end, Eased(Ease::OutQuad, std::min(time / duration, 1.0f))));
        onUpdate();
        co_yield orvanta::Step();
    }
    SetPosition(end);
    onMoveComplete();
}

bool ZoSimpleHScroll::IsMoving() const {
    return _doHorizontalNormalizedMoveJob != nullptr;
}

void ZoSimpleHScroll::MoveEnded(bool) {
    _doHorizontalNormalizedMoveJob = {};
    // Emptied before the call, because the callback may start another move and set it again.
    std::exchange(_horizontalMoveJobCompleted, {})();
}

// A move that is cut short still runs its completion callback, which is how ScrollTo gets
// SnapToNearest and the lock restored. MoveEnded is unhooked first, so that the callback can't run
// twice.
void ZoSimpleHScroll::ReleaseMove() {
    if (const Ref<Job> job = std::exchange(_doHorizontalNormalizedMoveJob, {})) {
        job->jobComplete.Remove(this, &ZoSimpleHScroll::MoveEnded);
        job->kill();
    }
    std::exchange(_horizontalMoveJobCompleted, {})();
}

float ZoSimpleHScroll::PlaceOf(const ScrollData& entry) const {
    const float place = Maths::Clamp01(entry.Normalize);
    // With items of 100, an EdgeRoom of 30 and a window of 300, item 5 of 20 lies at 430 of 1760
    // and is shown at 400. The far end is kept as it is, since it need not be a multiple of the
    // item width.
    if (!EdgeRoom || place >= 1 || _way <= 0) return place;
    // What begins at the edge does so with a whole item.
    return std::min(1.0f, std::round(place * _way / _itemWidth) * _itemWidth / _way);
}

void ZoSimpleHScroll::ScrollTo(int32_t index, bool instantly, Callback<void()> completedCallback, float duration) {
    if (!IsEntry(index)) return;
    // Must precede the saving of SnapToNearest below: an interrupted scroll restores the flag
    // here, and otherwise its temporary false would be saved.
    ReleaseMove();
    const float end = PlaceOf(*_dataList[index]);
    if (instantly) {
        SetPosition(end);
        UpdateSize();
        UpdateItemsPositionByScale(true);
        TellSnapped(index);
        _updateLocked = false;
        // Checked again because a listener of the snap may have made the list shorter.
        if (IsEntry(index)) OnScrollEndEvent(index, _dataList[index]->Item.Get());
        completedCallback();
        return;
    }
    UpdateSize();
    _updateLocked = true;
    _snapToNearestBefore = std::exchange(SnapToNearest, false);
    DoMoveHorizontalNormalized(end, duration, {this, &ZoSimpleHScroll::ShowAtPlace}, {}, Owned(this, [=, this] {
                                   _updateLocked = false;
                                   ShowAtPlace();
                                   SnapToNearest = _snapToNearestBefore;
                                   TellSnapped(index);
                                   completedCallback();
                               }));
}

void ZoSimpleHScroll::ShowAtPlace() {
    UpdateSize();
    UpdateItemsPositionByScale(true);
}

void ZoSimpleHScroll::ScrollTo(const std::string& itemName, bool smooth) {
    if (GetIndexByItemName) ScrollTo(GetIndexByItemName(itemName), !smooth);
    for (const Ref<ScrollData>& entry : _dataList) {
        // Only entries with a widget can be matched by name; those out of reach need
        // GetIndexByItemName.
        if (!entry->Item || !entry->Item->ScrollItemData || entry->Item->ScrollItemData->Name() != itemName) continue;
        return ScrollTo(entry->Index, !smooth);
    }
}

void ZoSimpleHScroll::OnWheel(PointerData* data) {
    if (!data || !IsActiveAndEnabled() || _dataList.empty()) return;
    // A touchpad tells parts of a notch. They add up, and so do notches while the row still moves.
    _notches += data->WheelDelta.y;
    const float notches = std::trunc(_notches);
    if (notches == 0) return;
    _notches -= notches;
    StopMovement();
    const float item = _way > 0 ? _itemWidth / _way : 1;
    // Counts from the goal of a running move, so quick notches add up: during a glide to step 1,
    // another notch asks for step 2. A wish beyond an end finds the nearest end entry.
    const float wanted = (std::round((IsMoving() ? _moveEnd : Position()) / item) + notches) * item;
    const auto away = [&](const Ref<ScrollData>& entry) { return std::abs(PlaceOf(*entry) - wanted); };
    ScrollTo((*std::ranges::min_element(_dataList, {}, away))->Index, false);
}

void ZoSimpleHScroll::DragBegins(PointerData*) {
    _isDragging = true;
    ReleaseMove();
    // Set after ReleaseMove, whose callback may unlock the updates.
    _updateLocked = true;
    OnBeginDragEvent();
}

void ZoSimpleHScroll::DragGoesOn(PointerData*) {
    _isDragging = true;
    UpdateSize();
}

void ZoSimpleHScroll::DragEnds(PointerData*) {
    _isDragging = _updateLocked = false;
    SetVelocity(Velocity() * Speed);
}

void ZoSimpleHScroll::MakeDefaultParts() {
    ZoScrollRectBase::MakeDefaultParts();
    SetScrolls(Axis::Vertical, false);
    ItemsContainer = Content().Get();
}

} // namespace orvanta
