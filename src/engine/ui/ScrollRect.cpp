/*
 * Moves a content rectangle inside a viewport by drag, wheel or a normalized position, lets it
 * coast after a drag and springs it back when it lies beyond an end. Positions are compared as
 * spans along one axis in the viewport's space, and Excess tells how far a move would overshoot.
 * Pointer events move the content at once and gather the distance dragged; StepAll then turns that
 * into speed or applies spring and coasting, and reports a changed state. Speed, drag and the list
 * of stepped objects are reset or updated in EngineSwitched.
 */
#include "engine/ui/ScrollRect.h"

#include "engine/base/Log.h"
#include "engine/base/tasks/Time.h"
#include "engine/scene/Fields.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/input/PointerData.h"

namespace orvanta {

static const Registered<ScrollRect> registered;

namespace {

constexpr float SpringTime = 0.06f; // seconds; the content is back after about three times as long
// The share of the speed that remains after one second of coasting; half is left after a third of
// a second.
constexpr float LeftAfterSecond = 0.125f;
// Weight of a fresh measurement per second of frame time. Frames of 0.1 seconds or longer replace
// the old speed entirely.
constexpr float SmoothingPerSecond = 10;
// Units per second. Decay by a factor never reaches zero, so slower speeds are cut off here.
constexpr float StillSpeed = 1;

std::vector<ScrollRect*>& SwitchedOn() {
    static std::vector<ScrollRect*> all;
    return all;
}

float& Along(Vector2& v, int32_t axis) {
    return axis == 0 ? v.x : v.y;
}
float Along(const Vector2& v, int32_t axis) {
    return axis == 0 ? v.x : v.y;
}

// Beyond an end the content follows less and less, up to one viewport length.
float Stretched(float beyond, float viewLength) {
    if (viewLength <= 0) return 0;
    // Pulled 100 beyond an end of a 200 long viewport: 100 * 0.55 / 200 = 0.275, and (1 - 1 /
    // 1.275) * 200 is about 43. The sign of the pull is kept.
    return std::copysign((1 - 1 / (std::abs(beyond) * 0.55f / viewLength + 1)) * viewLength, beyond);
}

} // namespace

// The tolerance keeps rounding noise from being reported as movement. Lengths count as well as the
// position, so a content that grows is reported even if its normalized position stays.
bool ScrollRect::State::operator==(const State& other) const {
    const auto same = [](Vector2 a, Vector2 b) { return std::abs(a.x - b.x) < 1e-5f && std::abs(a.y - b.y) < 1e-5f; };
    return same(Position, other.Position) && same(Content, other.Content) && same(View, other.View);
}

void ScrollRect::SetContent(const Handle<RectTransform>& content) {
    _content = content;
}

void ScrollRect::SetViewport(const Handle<RectTransform>& viewport) {
    _viewport = viewport;
}

const RectTransform& ScrollRect::View() const {
    return _viewport ? *_viewport.Get() : Rectangle();
}

ScrollRect::Span ScrollRect::ViewSpan(int32_t axis) const {
    const Rect rect = View().LocalRect();
    return axis == 0 ? Span{rect.x, rect.x + rect.width} : Span{rect.y, rect.y + rect.height};
}

ScrollRect::Span ScrollRect::ContentSpan(int32_t axis) const { // in the viewport's space
    const RectTransform& content = *_content.Get();
    const Rect rect = content.LocalRect();
    // Shortcut for a direct child without rotation: place 20, edges -50 and 50 and scale 2 give
    // -80 to 120. Any other parent or rotation needs the corners below.
    if (content.Parent() == &View() && SameBits(content.LocalRotation(), Quaternion{})) {
        const float place = axis == 0 ? content.LocalPosition().x : content.LocalPosition().y;
        const float scale = axis == 0 ? content.LocalScale().x : content.LocalScale().y;
        const float low = axis == 0 ? rect.x : rect.y, length = axis == 0 ? rect.width : rect.height;
        return {place + low * scale, place + (low + length) * scale};
    }
    std::array<Vector3, 4> corners;
    content.GetWorldCorners(corners);
    // Starts inside out, so the first corner sets both ends. The result encloses a rotated
    // content.
    Span span{std::numeric_limits<float>::max(), std::numeric_limits<float>::lowest()};
    for (const Vector3& corner : corners) {
        const Vector3 local = View().ToLocalPoint(corner);
        span = {std::min(span.Low, axis == 0 ? local.x : local.y), std::max(span.High, axis == 0 ? local.x : local.y)};
    }
    return span;
}

// How far the content has to move back, were it moved by `delta` first. What is shorter than the viewport rests on its
// pivot's side.
float ScrollRect::Excess(int32_t axis, float delta) const {
    const Span view = ViewSpan(axis), content = ContentSpan(axis);
    if (content.Length() <= view.Length() + 0.001f) {
        const float rest = view.Low + (view.Length() - content.Length()) * Along(_content->Pivot(), axis);
        return rest - content.Low - delta;
    }
    if (content.Low + delta > view.Low) return view.Low - content.Low - delta;
    if (content.High + delta < view.High) return view.High - content.High - delta;
    return 0;
}

Vector2 ScrollRect::Place() const { // of the content's pivot, in the viewport's space
    if (_content->Parent() == &View()) return {_content->LocalPosition().x, _content->LocalPosition().y};
    const Vector3 place = View().ToLocalPoint(_content->Position());
    return {place.x, place.y};
}

void ScrollRect::MoveContent(Vector2 delta) {
    if (delta.x == 0 && delta.y == 0) return;
    RectTransform& content = *_content.Get();
    // In a direct child the anchored position runs along the viewport's own axes, so the delta can
    // be added as it is. Otherwise it has to be turned into a world vector first.
    if (content.Parent() == &View())
        content.SetAnchoredPosition(content.AnchoredPosition() + delta);
    else
        content.SetPosition(content.Position() + View().ToWorldVector({delta.x, delta.y, 0}));
}

// 0 shows the left or bottom end, 1 the right or top. With a view of 0 to 100 and a content of -50
// to 250, 200 units are hidden and the result is 50 / 200 = 0.25. An axis with nothing hidden
// gives 0, which also avoids a division by zero.
Vector2 ScrollRect::NormalizedPosition() const {
    Vector2 position;
    for (int32_t axis = 0; axis < 2 && _content; ++axis) {
        const Span view = ViewSpan(axis), content = ContentSpan(axis);
        const float hidden = content.Length() - view.Length();
        Along(position, axis) = hidden > 0.001f ? (view.Low - content.Low) / hidden : 0;
    }
    return position;
}

void ScrollRect::SetNormalizedPosition(Vector2 value) {
    SetNormalizedPosition(Axis::Horizontal, value.x);
    SetNormalizedPosition(Axis::Vertical, value.y);
}

void ScrollRect::SetNormalizedPosition(Axis axis, float value) {
    if (!_content || !std::isfinite(value)) return;
    const auto along = int32_t(axis);
    const Span view = ViewSpan(along), content = ContentSpan(along);
    const float hidden = content.Length() - view.Length();
    Vector2 delta;
    // The inverse of the reading above. Values outside 0 to 1 are not clamped; on a scrolling axis
    // Step springs the content back. With nothing hidden the value is ignored and the content goes
    // to its resting place.
    Along(delta, along) = hidden > 0.001f ? view.Low - value * hidden - content.Low : Excess(along, 0);
    MoveContent(delta);
}

void ScrollRect::ShiftContent(Vector2 delta) {
    if (!_content) return;
    MoveContent(delta);
    // The start of the drag moves along; otherwise the next OnDrag would take the shift back. It
    // is not added to _dragged, so it gives no speed.
    _dragContent += delta;
}

bool ScrollRect::ToView(PointerData* data, Vector2& point) const {
    return data && _content && IsActiveAndEnabled() && data->Button == PointerButton::Left &&
           View().ScreenToLocal(data->Position, nullptr, point);
}

void ScrollRect::OnPotentialDrag(PointerData*) {
    StopMovement();
}

void ScrollRect::OnBeginDrag(PointerData* data) {
    Vector2 point;
    // While one pointer drags, a second cannot take over.
    if (!ToView(data, point) || (_dragger && *_dragger != data->PointerId)) return;
    _dragger = data->PointerId;
    _dragPoint = point;
    _dragContent = Place();
    _dragged = {};
}

void ScrollRect::OnDrag(PointerData* data) {
    Vector2 point;
    // Without a preceding OnBeginDrag _dragger is empty and matches no pointer.
    if (!data || _dragger != data->PointerId || !ToView(data, point)) return;
    const Vector2 place = Place();
    // Measured from the start of the drag and not from the last event, so the resistance beyond an
    // end depends on the whole pull and does not build up.
    Vector2 delta = _dragContent + point - _dragPoint - place;
    for (int32_t axis = 0; axis < 2; ++axis) {
        float& along = Along(delta, axis);
        if (!_scrolls[axis]) along = 0;
        // The excess alone would stop the content at its end; subtracting the stretched part lets
        // it go past by that much. An excess of -100 in a 200 long viewport leaves it about 43
        // beyond.
        if (const float excess = _scrolls[axis] ? Excess(axis, along) : 0; excess != 0)
            along += excess - Stretched(excess, ViewSpan(axis).Length());
    }
    MoveContent(delta);
    // Sums the moves really made, as several events may fall between two measurements.
    _dragged += delta;
}

void ScrollRect::OnEndDrag(PointerData* data) {
    // Null data ends the drag whichever pointer holds it.
    if (data && _dragger != data->PointerId) return;
    // What it did in the frame of its release counts, too, and before anybody asks for the speed.
    if (!(_dragged == Vector2{})) MeasureSpeed(Time::UnscaledDelta());
    _dragger.reset();
}

void ScrollRect::OnWheel(PointerData* data) {
    if (!data || !_content || !IsActiveAndEnabled()) return;
    StopMovement();
    Vector2 delta{-data->WheelDelta.x, -data->WheelDelta.y};
    // One wheel also serves a list that lies down.
    if (!_scrolls[1] && delta.x == 0) delta.x = -delta.y;
    delta *= _wheelStep;
    // Adding the excess stops the wheel at the ends, without the stretch that a drag allows.
    for (int32_t axis = 0; axis < 2; ++axis)
        Along(delta, axis) = _scrolls[axis] ? Along(delta, axis) + Excess(axis, Along(delta, axis)) : 0;
    MoveContent(delta);
}

void ScrollRect::MeasureSpeed(float seconds) {
    // Emptied on reading, so a way counts once. Without new moves the measured speed falls towards
    // zero, and a pointer that rests before its release does not fling the content.
    const Vector2 way = std::exchange(_dragged, {});
    if (seconds > 0) _velocity += (way / seconds - _velocity) * std::min(1.0f, seconds * SmoothingPerSecond);
}

void ScrollRect::Step(float seconds) {
    if (!_content || seconds <= 0) return;
    // The pointer owns the content during a drag; spring and coasting would pull against it.
    if (_dragger) return MeasureSpeed(seconds);
    Vector2 delta;
    for (int32_t axis = 0; axis < 2; ++axis) {
        float& speed = Along(_velocity, axis);
        if (!_scrolls[axis]) {
            speed = 0;
        } else if (const float excess = Excess(axis, 0); std::abs(excess) > 0.01f) {
            Along(delta, axis) = Maths::SmoothDamp(0, excess, speed, SpringTime, seconds);
            // The spring only creeps towards its goal, so the last 0.05 units are covered in one
            // go and the speed ends there.
            if (std::abs(excess - Along(delta, axis)) < 0.05f) Along(delta, axis) = excess, speed = 0;
        } else if (speed != 0) {
            // The power makes the decay independent of the frame rate: two steps of half the time
            // multiply to the same factor.
            speed *= std::pow(LeftAfterSecond, seconds);
            if (std::abs(speed) < StillSpeed) speed = 0;
            Along(delta, axis) = speed * seconds;
        }
    }
    MoveContent(delta);
}

ScrollRect::State ScrollRect::Now() const {
    State state;
    state.Position = NormalizedPosition();
    state.View = {ViewSpan(0).Length(), ViewSpan(1).Length()};
    if (_content) state.Content = {ContentSpan(0).Length(), ContentSpan(1).Length()};
    return state;
}

void ScrollRect::Report() {
    const State state = Now();
    if (_hasReported && state == _reported) return;
    _hasReported = true;
    _reported = state;
    try {
        // Caught here so that a hearer's exception does not keep StepAll from the remaining
        // objects.
        PositionChanged(state.Position);
    } catch (...) {
        Log::Write(std::current_exception(), this);
    }
    // What the hearers shifted is no new movement.
    _reported = Now();
}

void ScrollRect::StepAll() {
    // Works on a copy, because hearers may switch scroll areas on or off and so change the list
    // during the loop. For the same reason the state is asked again before each call.
    const std::vector<Ref<ScrollRect>> all(SwitchedOn().begin(), SwitchedOn().end());
    for (const Ref<ScrollRect>& one : all) {
        if (one->IsSwitchedOn()) one->Step(Time::UnscaledDelta());
        if (one->IsSwitchedOn()) one->Report();
    }
}

void ScrollRect::EngineSwitched(bool on) {
    UiBehaviour::EngineSwitched(on);
    // Removing it first keeps it in the list once even if it is switched on twice.
    std::erase(SwitchedOn(), this);
    if (on) SwitchedOn().push_back(this);
    _velocity = _dragged = {};
    _dragger.reset();
}

} // namespace orvanta
