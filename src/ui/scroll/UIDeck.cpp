/*
 * Scrolls one large widget inside a fixed view and decides when the scroll buttons show. Refresh
 * makes the widget from its template at first use, hands it to the scroll rect as content and
 * fills it with data. Movement comes in two kinds: steps of a given distance, eased by a task
 * under _step, and scrolls to a named or given part, run as a job in _movementJob. Both measure
 * edges in the world, limit the way to what the widget still has beyond the view, and move it
 * through StepInstantly.
 */
#include "ui/scroll/UIDeck.h"

#include "core/log/zoLog.h"
#include "core/settings/PlatformHelper.h"
#include "core/tasks/Job.h"
#include "engine/scene/Fields.h"
#include "engine/ui/RectTransform.h"
#include "ui/scroll/UIManagedScrollRect.h"

namespace orvanta {

static const Registered<UIDeck> registered;
static const Registered<ScrollButtonsController> registeredButtons;

UIDeck::UIDeck() = default;
UIDeck::~UIDeck() = default;
ScrollButtonsController::~ScrollButtonsController() = default;

bool ScrollButtonsController::isAvailablePlatform() {
    switch (PlatformHelper::currentPlatform()) {
    case Platforms::canvas:
    case Platforms::editor:
    case Platforms::steam:
    case Platforms::mailru:
        return true;
    case Platforms::win8:
        return !PlatformHelper::IsWsaMobilePlatform();
    default:
        return false;
    }
}

void ScrollButtonsController::SetActive(bool active) {
    GetSceneObject().SetActive(active && isAvailablePlatform());
}

// This can only hide: it catches buttons that were switched on by other means than SetActive
// above.
void ScrollButtonsController::OnEnable() {
    if (!isAvailablePlatform()) GetSceneObject().SetActive(false);
}

// ---- Its widget

void UIDeck::OnCreate() {
    Initialize();
}

void UIDeck::OnEnable() {
    ControlButtonsVisibility();
}

// All three use the deck's members between frames, so they must stop with it.
void UIDeck::OnRemoved() {
    JobHelper::kill_job(_movementJob);
    JobHelper::kill_job(_controlScrollButtonsVisibilityJob);
    _step.Cancel();
}

void UIDeck::Initialize() {
    if (!_scrollRect) _scrollRect = GetComponent<ScrollRect>();
}

void UIDeck::Refresh(const Ref<IScrollItemData>& data, bool stopMoving, bool controlZeroAnchoredPosition) {
    // A refresh may come before OnCreate; Initialize looks for the scroll rect only while there is
    // none.
    Initialize();
    if (!_widget) {
        if (!itemTemplate) return zoLog::Error(this, "Refresh -> the deck has no template for its widget");
        _widget = SceneObject::Instantiate(*itemTemplate, GetTransform());
        if (!_widget) return zoLog::Error(this, "Refresh -> _widget is null");
        if (_scrollRect) _scrollRect->SetContent(&_widget->Rectangle());
    }
    // Clear only hides the widget, so a later refresh has to show it again.
    _widget->GetSceneObject().SetActive(true);
    // The place is reset only together with a stop; without stopMoving the last argument has no
    // effect.
    if (stopMoving) StopMoving(controlZeroAnchoredPosition);
    _widget->RefreshBase(data);
    ControlButtonsVisibility();
}

void UIDeck::Clear() {
    if (_widget) _widget->GetSceneObject().SetActive(false);
}

// Without content there is nothing to scroll, which counts as smaller. Only the axis that scrolls
// is compared.
bool UIDeck::ContentSizeLessThenDeckSize() const {
    if (!_scrollRect || !_scrollRect->Content()) return true;
    const Rect content = _scrollRect->Content()->LocalRect(), own = Rectangle().LocalRect();
    return _scrollRect->Scrolls(Axis::Vertical) ? content.height < own.height : content.width < own.width;
}

void UIDeck::StopMoving(bool controlZeroAnchoredPosition) {
    if (!_scrollRect) return;
    _scrollRect->StopMovement();
    if (controlZeroAnchoredPosition && _scrollRect->Content()) _scrollRect->Content()->SetAnchoredPosition({0, 0});
}

// Only a UIManagedScrollRect can be locked; over another scroll rect this does nothing and
// Locked() stays false.
void UIDeck::Lock() {
    if (auto* managed = dynamic_cast<UIManagedScrollRect*>(_scrollRect.Get())) managed->Lock();
}

void UIDeck::Unlock() {
    if (auto* managed = dynamic_cast<UIManagedScrollRect*>(_scrollRect.Get())) managed->Unlock();
}

bool UIDeck::Locked() const {
    const auto* managed = dynamic_cast<const UIManagedScrollRect*>(_scrollRect.Get());
    return managed && managed->Locked();
}

void UIDeck::SetScrollButtonsObjectsActive(bool active) {
    for (const Handle<SceneObject>& button : scrollButtonsObjects)
        if (button) button->SetActive(active);
}

void UIDeck::ControlButtonsVisibility() {
    if (!_widget || scrollButtonsObjects.empty()) return;
    JobHelper::kill_job(_controlScrollButtonsVisibilityJob);
    // The deck is passed as an argument, not captured: the lambda ends with this statement, while
    // the routine keeps its arguments until it resumes. The deck may end in between, hence the
    // handle.
    _controlScrollButtonsVisibilityJob = Job::make([](Handle<UIDeck> self) -> Routine {
        // The refreshed widget has its size by then.
        co_yield Step();
        if (self)
            self->SetScrollButtonsObjectsActive(ScrollButtonsController::isAvailablePlatform() &&
                                                !self->ContentSizeLessThenDeckSize());
    }(this));
}

// ---- Movement. Places are heights in the world; the widget moves up to show what lies further down.

struct Edges {
    float Bottom, Top;
};
static Edges EdgesOf(const RectTransform& rectangle) {
    std::array<Vector3, 4> corners;
    rectangle.GetWorldCorners(corners);
    return {corners[0].y, corners[1].y};
}

// How far the widget reaches above the deck, and so how far it may still move down. For a page of
// 500 in a deck of 200 this is 0 at the top and 300 at the end.
float UIDeck::GetAvailableTopDelta() const {
    return EdgesOf(_widget->Rectangle()).Top - EdgesOf(Rectangle()).Top;
}

// The counterpart below: 300 at the top of that page and 0 at its end. It is negative where a
// short widget ends above the deck's lower edge.
float UIDeck::GetAvailableBottomDelta() const {
    return EdgesOf(Rectangle()).Bottom - EdgesOf(_widget->Rectangle()).Bottom;
}

float UIDeck::LineOf(const RectTransform& rectangle) const {
    const Edges edges = EdgesOf(rectangle);
    return scrollingToDeckCenter ? (edges.Bottom + edges.Top) / 2 : edges.Top;
}

float UIDeck::GetWidgetPositionOnScroll() const {
    return _widget ? _widget->Rectangle().AnchoredPosition().y : 0;
}

void UIDeck::ScrollTo(float widgetPosition) {
    if (_widget) _widget->Rectangle().SetAnchoredPosition({0, widgetPosition});
}

void UIDeck::StepInstantly(float distance) {
    if (_widget) _widget->GetTransform().Translate({0, distance, 0}, Space::Own);
}

void UIDeck::StepBy(float distance, bool withAnimation) {
    const CancellationToken token = _step.Restart({DestroyToken()});
    if (withAnimation)
        MoveEased(distance, token).Forget();
    else
        StepInstantly(distance);
    // Buttons and CustomStep both come through here, so a listener such as the automatic scroll
    // hears of every step, eased or not.
    scrollButtonClicked();
}

void UIDeck::StepUp() {
    // Negative, because the widget moves down to show what lies above it. The smaller value wins,
    // so the last step ends at the edge: with 30 left, a step of 100 moves 30.
    if (_widget) StepBy(-std::min(GetAvailableTopDelta(), float(stepDistance)), true);
}

void UIDeck::StepDown() {
    if (_widget) StepBy(std::min(GetAvailableBottomDelta(), float(stepDistance)), true);
}

void UIDeck::CustomStep(float distance, Vector2 stepVector, bool withAnimation) {
    if (!_widget) return;
    // Exactly {0, 1} moves the widget up; any other vector moves it down.
    if (stepVector == Vector2{0, 1})
        StepBy(std::min(distance, GetAvailableBottomDelta()), withAnimation);
    else
        StepBy(-std::min(distance, GetAvailableTopDelta()), withAnimation);
}

// Each frame adds only what the eased way has grown since the last one. A distance of 100 at speed
// 500 takes 0.2 s, and half of it is done after 0.1 s. For a distance of 0 the loop does not run,
// so nothing is divided by zero.
Task<> UIDeck::MoveEased(float distance, CancellationToken token) {
    const float length = std::abs(distance / movementSpeed);
    float moved = 0;
    for (float elapsed = 0; elapsed < length && !token.IsCancelled(); elapsed += Time::UnscaledDelta()) {
        const float way = distance * std::clamp(Eased(Ease::InOutSine, elapsed / length), 0.0f, 1.0f);
        StepInstantly(way - moved);
        moved = way;
        co_await Frame::Next(token).Quietly();
    }
}

void UIDeck::ScrollTo(std::string_view itemName, bool smooth) {
    ScrollTo(std::string(itemName), {}, !smooth);
}

void UIDeck::ScrollTo(std::string widgetName, Completed completedCallback, bool instantly) {
    // An empty name starts nothing, and the callback is not called.
    if (!widgetName.empty()) StartScroll({}, std::move(widgetName), std::move(completedCallback), instantly);
}

void UIDeck::ScrollTo(RectTransform* target, Completed completedCallback, bool instantly) {
    if (target) StartScroll(target, {}, std::move(completedCallback), instantly);
}

void UIDeck::StartScroll(Handle<RectTransform> target, std::string name, Completed completedCallback, bool instantly) {
    // Two routines at once would both move the widget, so the earlier one goes first.
    JobHelper::kill_job(_movementJob);
    _movementJob =
        Job::make(ScrollRoutine(std::move(target), std::move(name), std::move(completedCallback), instantly));
}

RectTransform* UIDeck::FindWidgetToScroll(std::string_view widgetName) const {
    return _widget ? RectTransform::Of(_widget->GetTransform().FindBelow(widgetName)) : nullptr;
}

Routine UIDeck::ScrollRoutine(Handle<RectTransform> target, std::string name, Completed completedCallback,
                              bool instantly) {
    // The routine uses members after each pause, so it holds a reference to the deck.
    const Ref self(this);
    StopMoving(false);
    if (!name.empty()) target = FindWidgetToScroll(name);
    if (!target || !_widget) {
        completedCallback(nullptr);
        co_return;
    }
    const float line = LineOf(!scrollingToDeckCenter && scrollingRect ? *scrollingRect : Rectangle());
    // 1 if the target lies below the line and the widget must move up, -1 if it lies above, 0 if
    // they are level.
    const float direction = float((line > LineOf(*target)) - (line < LineOf(*target)));
    const auto distance = [&] { // that is left and possible
        // A widget shorter than the deck can give a negative delta; the limit must not fall below
        // the lower bound of the clamp.
        const float limit = std::max(0.0f, direction > 0 ? GetAvailableBottomDelta() : GetAvailableTopDelta());
        return std::clamp((line - LineOf(*target)) * direction, 0.0f, limit);
    };
    const float start = distance(), length = start / movementSpeed;
    if (!instantly) {
        float left = start;
        // With half a unit or less to go the loop is skipped, so a length of 0 is never used as a
        // divisor.
        for (float elapsed = 0; left > 0.5f;) {
            elapsed += Time::UnscaledDelta();
            const float share =
                std::clamp(Eased(Ease::InOutSine, std::clamp(elapsed / length, 0.0f, 1.0f)), 0.0f, 1.0f);
            const float next = start * (1 - share);
            StepInstantly((left - next) * direction);
            left = next;
            co_yield Step();
            if (!target || !_widget) co_return;
        }
    }
    // The rest is measured afresh, which also makes up for a layout that changed on the way. An
    // instant scroll does its whole way here.
    StepInstantly(distance() * direction);
    completedCallback(target.Get());
}

} // namespace orvanta
