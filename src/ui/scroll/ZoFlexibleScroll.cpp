/*
 * Shows a long row of entries of differing lengths through a small set of reused containers. Init
 * sets the number of entries; moving the content leads through OnValueChanged to UpdateSize, which
 * binds containers to entries near the view and returns far ones to the pool, and
 * CalculatePositions then lays the entries out while holding the visible part still. Places are
 * kept as shares of the total length, counted from the left or bottom end. A wish to see an entry,
 * kept in _scrollIndex, and a running drag are both taken up again after a layout.
 */
#include "ui/scroll/ZoFlexibleScroll.h"

#include "core/log/zoLog.h"
#include "core/values/MathUtil.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/Fields.h"
#include "engine/ui/input/PointerData.h"
#include "ui/scroll/UIFlexibleScrollItem.h"

namespace orvanta {

static const Registered<ZoFlexibleScroll> registered;

ZoFlexibleScroll::ZoFlexibleScroll() = default;
ZoFlexibleScroll::~ZoFlexibleScroll() = default;

static float Along(Vector2 pair, Axis axis) {
    return axis == Axis::Horizontal ? pair.x : pair.y;
}

void ZoFlexibleScroll::OnCreate() {
    ZoScrollRectBase::OnCreate();
    BeginDrag = {this, &ZoFlexibleScroll::OnDragStarted};
    Drag = {this, &ZoFlexibleScroll::OnDragged};
    EndDrag = {this, &ZoFlexibleScroll::OnDragEnded};
}

void ZoFlexibleScroll::OnRemoved() {
    BeginDrag = Drag = EndDrag = {};
    if (_scrollToTween) _scrollToTween->Kill();
    // Goes before _dataList is reset, because EnqueueItem looks its entry up there. The loop runs
    // over a copy, as each call erases from _activeItems.
    for (int32_t index : std::set(_activeItems)) EnqueueItem(index);
    _dataList.reset();
    for (const Handle<UIFlexibleScrollItem>& container : std::exchange(_allWidgets, {}))
        if (container) DestroyObject(&container->GetSceneObject());
    _pool.clear();
}

// Geometry

void ZoFlexibleScroll::PrepareContent() {
    if (std::exchange(_isPrepared, true)) return;
    RectTransform& content = *Content();
    if (Axis() == Axis::Horizontal) {
        content.SetAnchorMin({0, 0});
        content.SetAnchorMax({0, 1});
        content.SetOffsetMin({0, 0});
    } else {
        content.SetAnchorMin({0, 1});
        content.SetAnchorMax({1, 1});
        content.SetOffsetMax({0, 0});
    }
}

float ZoFlexibleScroll::ViewportLength() const {
    const Rect rect = (Viewport() ? *Viewport() : Rectangle()).LocalRect();
    return Axis() == Axis::Horizontal ? rect.width : rect.height;
}

float ZoFlexibleScroll::ContentLength() const {
    const Rect rect = Content()->LocalRect();
    return Axis() == Axis::Horizontal ? rect.width : rect.height;
}

float ZoFlexibleScroll::Position() const {
    return Along(NormalizedPosition(), Axis());
}

// Gives the place in the middle of the view, counted from the low end of the content. With 1000 of
// content and 200 of view, positions 0, 0.5 and 1 give 100, 500 and 900. Just the second use is
// clamped, so beyond an end the result goes on with the position.
float ZoFlexibleScroll::Center() const {
    const float position = Position();
    return position * _totalSize + (0.5f - std::clamp(position, 0.0f, 1.0f)) * ViewportLength();
}

// An entry without a container counts with the default length, so its place and the total shift
// once it is bound to one of another size. _dataList must be set and hold the index.
float ZoFlexibleScroll::LengthOf(int32_t index) const {
    if (const UIFlexibleScrollItem* container = (*_dataList)[index].Item.Get()) return container->Length(Axis());
    return Axis() == Axis::Horizontal ? ItemDefaultWidth : ItemDefaultHeight;
}

ZoFlexibleScroll::Extent ZoFlexibleScroll::ExtentOf(int32_t index) const {
    const float middle = (*_dataList)[index].Normalize * _totalSize, half = LengthOf(index) / 2;
    return {middle - half, middle + half};
}

bool ZoFlexibleScroll::IsInSight(int32_t index) const {
    if (!_activeItems.contains(index)) return false;
    const Extent extent = ExtentOf(index);
    const float center = Center(), reach = ViewportLength() / 2 + 1; // A sum of floats may miss the edge by a hair.
    return extent.Low >= center - reach && extent.High <= center + reach;
}

float ZoFlexibleScroll::ContentOffset() const {
    return Along(Content()->AnchoredPosition(), Axis());
}

void ZoFlexibleScroll::SetContentOffset(float offset) {
    Vector2 place = Content()->AnchoredPosition();
    (Axis() == Axis::Horizontal ? place.x : place.y) = offset;
    Content()->SetAnchoredPosition(place);
}

float ZoFlexibleScroll::OffsetFor(float normalize) { // with that place in the viewport's middle, as far as it goes
    const float view = ViewportLength(), hidden = ContentLength() - view;
    // Content shorter than the view has one resting place, which the scroll rect decides: it is
    // sent to position 0, the offset is read, and the former offset is put back.
    if (hidden < 0) {
        const float present = ContentOffset();
        SetNormalizedPosition(Axis(), 0);
        const float rest = ContentOffset();
        SetContentOffset(present);
        return rest;
    }
    // For share 0.25, total 1000 and view 200, the place 250 gets 100 before it, so the offset is
    // -150. The vertical line counts from the top instead: 750 - 100 = 650. The clamp to 0 and 800
    // keeps the ends of the content from coming into the view.
    if (Axis() == Axis::Horizontal) return -std::clamp(normalize * _totalSize - view / 2, 0.0f, hidden);
    return std::clamp((1 - normalize) * _totalSize - view / 2, 0.0f, hidden);
}

void ZoFlexibleScroll::SetContentPositionByNormalize(float normalize) {
    SetContentOffset(OffsetFor(normalize));
}

// Entries

void ZoFlexibleScroll::Init(int32_t dataCount) {
    PrepareContent();
    // With an unchanged count the containers and the scroll position stay, and bound entries are
    // just announced anew. A handler may release entries, hence the copy and the second look into
    // the set.
    if (_dataList && int32_t(_dataList->size()) == dataCount) {
        for (int32_t index : std::set(_activeItems))
            if (_activeItems.contains(index)) OnRefreshItemEvent(index, (*_dataList)[index].Item.Get());
        return;
    }
    SetNormalizedPosition(Axis(), 0);
    StopMovement();
    // Lies outside 0 to 1, so that the UpdateSize below does not take the position for unchanged
    // and return early.
    _lastScrollPos = -1;
    _scrollIndex.reset();
    _current.reset();
    for (int32_t index : std::set(_activeItems)) EnqueueItem(index);
    _dataList.emplace(std::max(dataCount, 0));
    CalculatePositions({});
    // The position is that of the new length.
    SetNormalizedPosition(Axis(), 0);
    UpdateSize(false);
    for (const Handle<AbstractFocusItemProcessor>& processor : focusItemProcessors)
        if (processor) processor->ResetProcessor();
}

void ZoFlexibleScroll::CalculatePositions(std::optional<int32_t> changedItemIndex) {
    if (!_dataList) return;
    // The anchor is measured in the old layout, so it has to be found before PlaceEntries
    // overwrites the shares. It matters whether an index was given, not which; without one the
    // content is not held.
    const AnchorData anchor = changedItemIndex ? FindAnchor() : AnchorData();
    PlaceEntries();
    if (anchor.AnchorIndex >= 0 && _totalSize > 0) {
        const Extent extent = ExtentOf(anchor.AnchorIndex);
        const bool keepsShare = anchor.AnchorRatio > 0 && _activeItems.contains(anchor.AnchorIndex);
        // If the middle of the view stood at 0.75 of an entry from 200 to 300 and the entry now
        // spans 200 to 400, place 350 goes to the middle.
        const float place = keepsShare ? extent.Low + (extent.High - extent.Low) * anchor.AnchorRatio
                                       : extent.Middle() + anchor.AnchorCenterDistance;
        const Vector2 velocity = Velocity();
        SetContentPositionByNormalize(place / _totalSize);
        SetVelocity(velocity);
    }
    FollowRequests();
}

ZoFlexibleScroll::AnchorData ZoFlexibleScroll::FindAnchor() const { // by the old places
    const float center = Center();
    // The entry under the middle is preferred and kept as a ratio, so that it may grow. Otherwise
    // the nearest bound entry serves, with a signed distance from its middle. Without bound
    // entries the default stays, whose negative index tells the caller to leave the content alone.
    if (_current && *_current < int32_t(_dataList->size())) {
        const Extent extent = ExtentOf(*_current);
        if (extent.Contains(center))
            return {*_current, 0, std::clamp((center - extent.Low) / (extent.High - extent.Low), 0.0f, 1.0f)};
    }
    AnchorData nearest;
    for (int32_t index : _activeItems) {
        const float distance = center - ExtentOf(index).Middle();
        if (nearest.AnchorIndex < 0 || std::abs(distance) < std::abs(nearest.AnchorCenterDistance))
            nearest = {index, distance, 0};
    }
    return nearest;
}

void ZoFlexibleScroll::PlaceEntries() {
    _unplaced.reset();
    auto& entries = *_dataList;
    const bool lies = Axis() == Axis::Horizontal;
    const auto before = float(lies ? padding.Left : padding.Top), after = float(lies ? padding.Right : padding.Bottom);
    std::vector<float> middles(entries.size());
    // Lengths 100 and 200 with padding 20 on both sides and spacing 10 give middles 70 and 230 and
    // a total of 350; the spacing behind the last entry is taken off again. The shares need the
    // total, hence the second loop.
    float place = before;
    for (int32_t i = 0; i < int32_t(entries.size()); ++i) {
        const float length = LengthOf(i);
        middles[i] = place + length / 2;
        place += length + itemOverSpacing;
    }
    _totalSize = place + after - (entries.empty() ? 0 : itemOverSpacing);
    Content()->SetSize(Axis(), _totalSize);
    for (size_t i = 0; i < entries.size(); ++i) {
        const float share = _totalSize > 0 ? middles[i] / _totalSize : 0;
        // Shares count from the bottom in a vertical list while middles count from the top, so the
        // share is turned round: 70 of 350 gives 0.8.
        entries[i].Normalize = lies || _totalSize <= 0 ? share : 1 - share;
        if (UIFlexibleScrollItem* container = entries[i].Item.Get())
            container->Rectangle().SetAnchoredPosition(lies ? Vector2{middles[i], 0} : Vector2{0, -middles[i]});
    }
}

void ZoFlexibleScroll::FollowRequests() { // of the finger and of whoever wanted to see an entry
    if (_dragData) {
        ForgetFocus();
        // The drag goes on from where the content is now.
        ScrollRect::OnBeginDrag(_dragData.get());
    }
    // The wish outlives its tween: until a drag, the wheel or an Init with a new count clears it,
    // later layouts bring the entry back towards the middle.
    if (!_scrollIndex) return;
    if (*_scrollIndex >= int32_t(_dataList->size())) return;
    const float normalize = (*_dataList)[*_scrollIndex].Normalize;
    if (!_scrollToTween || !_scrollToTween->IsPlaying()) return SetContentPositionByNormalize(normalize);
    if (!MathUtil::Approximately(OffsetFor(normalize), _tweenTarget)) ScrollTo(*_scrollIndex, false);
}

void ZoFlexibleScroll::UpdateSize(bool checkOverNormalize) {
    const float position = Position();
    if (MathUtil::Approximately(position, _lastScrollPos)) return;
    // Calls from scrolling stop here at or beyond the ends; Init and ScrollTo pass false and so
    // bind containers there too.
    if (checkOverNormalize && (position >= 1 || position <= 0)) return;
    _lastScrollPos = std::clamp(position, 0.0f, 1.0f);
    if (!_dataList) return;
    const float center = Center(), view = ViewportLength();
    const auto current = std::find_if(_activeItems.begin(), _activeItems.end(),
                                      [&](int32_t index) { return ExtentOf(index).Contains(center); });
    _current = current != _activeItems.end() ? std::optional(*current) : std::nullopt;

    for (int32_t i = 0; _dataList && i < int32_t(_dataList->size()); ++i) {
        const Extent extent = ExtentOf(i);
        // The distance runs from the middle of the view to the nearer end of the entry. With a
        // view of 200 an entry gets a container below 200 and loses it above 200 +
        // AdditionalHideDistance, so a positive extra keeps one near the limit from changing back
        // and forth.
        const float distance = std::abs(std::abs(center - extent.Middle()) - (extent.High - extent.Low) / 2);
        const bool isBound = _activeItems.contains(i);
        if (distance < view && !isBound) {
            UIFlexibleScrollItem* container = DequeueItem();
            if (!container) return zoLog::Error(this, "ZoFlexibleScroll => DequeueItem => null");
            (*_dataList)[i].Item = container;
            container->Init(i);
            container->OnDimensionsChanged = {this, &ZoFlexibleScroll::ContainerChanged};
            _activeItems.insert(i);
            if (std::find(_allWidgets.begin(), _allWidgets.end(), container) == _allWidgets.end())
                _allWidgets.emplace_back(container);
            if (!_unplaced) _unplaced = i;
            OnCreateItemEvent(i, container);
        } else if (distance > view + AdditionalHideDistance && isBound) {
            EnqueueItem(i);
        }
    }
    // A container whose size did not change with its content would wait for its place for ever.
    if (_unplaced) CalculatePositions(_lastScrollPos > 0 ? _unplaced : std::nullopt);
}

UIFlexibleScrollItem* ZoFlexibleScroll::DequeueItem() {
    UIFlexibleScrollItem* container = nullptr;
    // Handles whose container has ended are dropped on the way; a new container is made when the
    // pool has none left.
    while (!container && !_pool.empty()) {
        container = _pool.front().Get();
        _pool.pop_front();
    }
    if (!container && itemTemplate) container = SceneObject::Instantiate(*itemTemplate, *itemsContainer);
    if (!container) {
        zoLog::Error(this, "GetFormPool -> UIFlexibleScrollItem not found component");
        return nullptr;
    }
    container->GetSceneObject().SetActive(true);
    RectTransform& place = container->Rectangle();
    const Vector2 anchor = Axis() == Axis::Horizontal ? Vector2{0, 0.5f} : Vector2{0.5f, 1};
    place.SetAnchorMin(anchor);
    place.SetAnchorMax(anchor);
    place.SetLocalPosition({place.LocalPosition().x, place.LocalPosition().y, 0});
    place.SetLocalScale({1, 1, 1});
    return container;
}

void ZoFlexibleScroll::EnqueueItem(int32_t index) {
    _activeItems.erase(index);
    // Emptying the handle makes LengthOf return the default length for this entry from now on.
    UIFlexibleScrollItem* container = std::exchange((*_dataList)[index].Item, {}).Get();
    if (!container) return;
    container->ResetItem();
    container->GetSceneObject().SetActive(false);
    _pool.emplace_back(container);
}

// Movement

void ZoFlexibleScroll::OnValueChanged(Vector2 position) {
    ZoScrollRectBase::OnValueChanged(position);
    UpdateSize(true);
    OnScrollEvent(this, position);
    for (int32_t index : std::set(_activeItems))
        if (_activeItems.contains(index)) CheckFocus(index);
}

void ZoFlexibleScroll::CheckFocus(int32_t index) {
    const UIFlexibleScrollItem* container = (*_dataList)[index].Item.Get();
    if (!container || !dynamic_cast<IFocusItem*>(container->Widget.Get())) return;
    const Extent extent = ExtentOf(index);
    const float center = Center();
    // An entry from 200 to 300 seen from 340 gives 40.
    const float distance =
        extent.Contains(center) ? 0 : std::min(std::abs(extent.Low - center), std::abs(extent.High - center));
    for (const Handle<AbstractFocusItemProcessor>& processor : focusItemProcessors)
        if (processor) processor->OnFocusItemDistanceChanged(distance);
}

void ZoFlexibleScroll::ScrollTo(int32_t index, bool instantly, Callback<void()> completedCallback) {
    // A refused call does not run completedCallback.
    if (IsDragging() || !_dataList || index < 0 || index >= int32_t(_dataList->size())) return;
    _scrollIndex = index;
    const float normalize = (*_dataList)[index].Normalize;
    if (instantly) {
        SetContentPositionByNormalize(normalize);
        UpdateSize(false);
        return completedCallback();
    }
    if (_scrollToTween) _scrollToTween->Kill();
    const float target = OffsetFor(normalize), way = std::abs(ContentOffset() - target);
    // The time shrinks as the way grows: 400 at a speed of 0.1 gives 1 / (20 * 0.1) = 0.5 before
    // the clamp. A way of 0 would divide by zero and takes the longest time instead.
    const float duration = way > 0 ? 1 / (std::sqrt(way) * scrollToSpeed) : scrollToMaxDuration;
    _tweenTarget = target;
    _scrollToTween = Tweens::To(Owned(this, [this] { return ContentOffset(); }),
                                Owned(this, [this](float offset) { SetContentOffset(offset); }), target,
                                std::clamp(duration, scrollToMinDuration, scrollToMaxDuration));
    _scrollToTween->SetEase(Ease::Linear)->SetUnscaled()->SetOwner(GetSceneObject());
    _scrollToTween->OnComplete(Owned(this, [this, completedCallback] {
        // Comes before the callback, so that containers near the target are bound when it runs.
        UpdateSize(false);
        completedCallback();
    }));
}

void ZoFlexibleScroll::ScrollTo(std::string_view itemName, bool smooth) {
    if (IsDragging()) return;
    const int32_t named = GetIndexByItemName ? GetIndexByItemName(itemName) : -1;
    if (named != -1) return ScrollTo(named, !smooth);
    // Without an index from the callback, just the bound entries can be found by name; no match
    // leaves the content as it is.
    for (int32_t index : _activeItems)
        if ((*_dataList)[index].Item && (*_dataList)[index].Item->Name() == itemName) return ScrollTo(index, !smooth);
}

void ZoFlexibleScroll::ForgetFocus() {
    if (Ref<Tween> tween = std::exchange(_scrollToTween, {})) tween->Kill();
    _scrollIndex.reset();
}

void ZoFlexibleScroll::OnDragStarted(PointerData* data) {
    ForgetFocus();
    _dragData = data;
}

void ZoFlexibleScroll::OnDragged(PointerData* data) {
    OnDragStarted(data);
    const float way = data ? Along(data->Delta, Axis()) : 0;
    _direction = way > 0 ? 1 : way < 0 ? -1 : 0;
}

void ZoFlexibleScroll::OnDragEnded(PointerData*) {
    // The speed takes its sign from the last drag step: a velocity of -300 with scrollingSpeed 2
    // and direction 1 gives 600, and a last step without movement gives 0.
    const float speed = std::abs(Along(Velocity(), Axis()) * scrollingSpeed) * _direction;
    SetVelocity(Axis() == Axis::Horizontal ? Vector2{speed, 0} : Vector2{0, speed});
    _dragData = nullptr;
}

void ZoFlexibleScroll::OnWheel(PointerData* data) {
    // Otherwise the next layout would pull the content back to the entry asked for before.
    _scrollIndex.reset();
    if (!data) return;
    // Notches add up, and so do the parts of one that a touchpad tells, until the wheel is turned back.
    const float push = mouseScrollSpeed * -data->WheelDelta.y, speed = Velocity().x;
    // A speed of 100 with a push of 50 gives 150; with a push of -50 it gives -50.
    SetVelocity({push * speed > 0 ? speed + push : push, 0});
}

} // namespace orvanta
