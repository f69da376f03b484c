/*
 * Holds small widget parts that mostly work apart from one another. The button strip runs a job
 * that moves its content along a curve, and each step also updates how much of the buttons is
 * filled. The swipe controller measures the speed of a drag and passes what it finds to the
 * handlers on its own object and its ancestors. The two popup controllers set animator triggers,
 * then wait for a completion call before they run the stored callback. The rest picks a sprite, a
 * colour entry or a resource icon.
 */
#include "ui/controls/UIResourceSprite.h"

#include "core/tasks/Job.h"
#include "engine/base/tasks/Time.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Resources.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/input/PointerData.h"
#include "model/world/ResourceType.h"
#include "ui/text/ZoFontStyle.h"

namespace orvanta {

static const Registered<UIResourceSprite> registeredSprite;
static const Registered<UINestedButtons> registeredButtons;
static const Registered<SwipeController> registeredSwipe;
static const Registered<DragHandler> registeredDrag;
static const Registered<PrizeCounterPopupController> registeredPrize;
static const Registered<RestPointsPopupAnimationController> registeredPoints;
static const Registered<SquadWarBubbleColorParams> registeredColors;
static const Registered<ResourceCollection> registeredCollection;
static const Registered<ProgressBubblePosition> registeredProgress;
static const Registered<UpgradeBubblePosition> registeredUpgrade;

// Image, Job and Animator are only forward-declared in the header, so the members that hold them
// are destroyed here, where the types are complete.
UIResourceSprite::~UIResourceSprite() = default;
UINestedButtons::~UINestedButtons() = default;
PrizeCounterPopupController::~PrizeCounterPopupController() = default;
RestPointsPopupAnimationController::~RestPointsPopupAnimationController() = default;
SquadWarBubbleColorParams::~SquadWarBubbleColorParams() = default;
ResourceCollection::~ResourceCollection() = default;

void UIResourceSprite::OnCreate() {
    image = GetSceneObject().GetComponent<Image>();
    if (!resourceUri.empty()) SetUri(resourceUri);
}

// The path is kept even when there is no image yet or nothing loads. A path set before OnCreate is
// thus applied by OnCreate, and after a failed load Uri() gives the new path while the old picture
// stays.
void UIResourceSprite::SetUri(std::string uri) {
    resourceUri = std::move(uri);
    if (!image) return;
    if (Sprite* sprite = Resources::Load<Sprite>(resourceUri)) image->SetSprite(sprite);
}

// ---- Buttons in a strip

void UINestedButtons::OnRemoved() {
    JobHelper::kill_job(_slideJob);
}

// Both directions share _currentTime, so a strip that turns back halfway goes on from where it is.
// Locked refuses new slides in either direction but doesn't stop one that is running.
void UINestedButtons::Slide(bool in) {
    if (Locked || !content || positionCurveX.IsEmpty()) return;
    JobHelper::kill_job(_slideJob);
    _slideJob = Job::make(SlideTo(this, in ? positionCurveX.Length() : positionCurveX.Keys().front().Time), false);
    // A reference of its own keeps the job alive through start(), whatever happens to _slideJob
    // meanwhile.
    const Ref<Job> job = _slideJob;
    job->start();
}

// Takes a handle instead of being a member, so the loop ends by itself once the strip is gone.
Routine UINestedButtons::SlideTo(Handle<UINestedButtons> self, float target) {
    while (self && self->_currentTime != target) {
        const float step = Time::Delta();
        // Goes towards the target by at most one frame's time and lands on it exactly, which the
        // != above relies on. With target 0.2 and steps of 0.15 the time runs 0, 0.15, 0.2.
        self->_currentTime = std::clamp(target, self->_currentTime - step, self->_currentTime + step);
        const float x = self->positionCurveX.Evaluate(self->_currentTime);
        self->content->SetAnchoredPosition({x, self->content->AnchoredPosition().y});
        self->UpdateFill();
        co_yield orvanta::Step();
    }
}

void UINestedButtons::UpdateFill() { // a button appears as far as it has come out
    std::array<Vector3, 4> own, its;
    Rectangle().GetWorldCorners(own);
    for (const Handle<RectTransform>& button : nestedButtons) {
        if (!button) continue;
        button->GetWorldCorners(its);
        const float width = its[2].x - its[0].x;
        const auto images = button->GetSceneObject().GetComponentsBelow<Image>(Search::WithInactive);
        // The share of the button that lies left of the strip's left edge. A button 100 wide whose
        // left edge is 50 beyond the strip's gets 0.5.
        if (!images.empty() && width > 0) images.front()->SetFillAmount((own[0].x - its[0].x) / width);
    }
}

void UINestedButtons::ResetButtons() {
    // The job has to go first, or its next step would move the content away from 0 again.
    JobHelper::kill_job(std::exchange(_slideJob, {}));
    _currentTime = 0;
    if (content) content->SetAnchoredPosition({0, 0});
}

// ---- Swipes

std::vector<ISwipeHandler*> SwipeController::Handlers() const {
    std::vector<ISwipeHandler*> handlers;
    for (const Transform* node = &GetTransform(); node; node = node->Parent())
        for (ISwipeHandler* handler : node->GetSceneObject().GetComponents<ISwipeHandler>())
            handlers.push_back(handler);
    return handlers;
}

void SwipeController::OnBeginDrag(PointerData* data) {
    _from = data->PressPosition;
    // One and a half frames back is the middle of the previous frame: at 60 frames per second the
    // drag counts as begun 25 ms ago.
    _since = Time::Exact(TimeKind::Unscaled) - 1.5 * Time::UnscaledDelta(); // He pressed within the frame before.
}

// Fast frames divide the way, and slow ones join it, so the speed is that of a tenth of a second.
void SwipeController::OnDrag(PointerData* data) {
    constexpr double shortest = 0.1;
    const double now = Time::Exact(TimeKind::Unscaled), seconds = now - _since;
    const Vector2 way = data->Position - _from;
    // With the threshold at 50, a swipe needs more than 150 pixels in the first 0.1 s, and after
    // that 1500 per second: 300 pixels for 0.2 s.
    const double needed = 30 * swipeTreshold * std::max(seconds, shortest);
    const bool isSwipe = std::abs(way.x) > std::max(needed, double(std::abs(way.y))); // and no list that is scrolled
    // Too short a time to judge a slow finger, so the start stays and the next call adds its way.
    // A fast one is told at once.
    if (!isSwipe && seconds < shortest) return;
    // Measuring starts afresh here after a swipe as well as after a slow stretch, so one long drag
    // can tell several swipes.
    _from = data->Position;
    _since = now;
    if (!isSwipe) return;
    for (ISwipeHandler* handler : Handlers()) handler->SwipeHandler(way.x < 0 ? 1.0f : -1.0f);
}

void SwipeController::SwipeInTheMiddle() {
    for (ISwipeHandler* handler : Handlers()) handler->SwipeInTheMiddleHandler();
}

void SwipeController::SwipeEnd() {
    for (ISwipeHandler* handler : Handlers()) handler->SwipeEndHandler();
}

void DragHandler::OnDrag(PointerData* data) {
    // Adds the finger's last step instead of taking over its position, so the element doesn't jump
    // when it is grabbed off its centre.
    GetTransform().SetPosition(GetTransform().Position() + Vector3{data->Delta.x, data->Delta.y, 0});
}

// ---- Popups

void PrizeCounterPopupController::Animate(Callback<void()> callback) {
    _callback = std::move(callback);
    GetSceneObject().SetActive(true);
    // The object can be active itself and still lie under an inactive parent, and then no trigger
    // is set.
    if (animator && GetSceneObject().ActiveInHierarchy()) animator->SetTrigger("Show");
}

void PrizeCounterPopupController::AnimationComplete() {
    if (!GetSceneObject().ActiveInHierarchy()) return;
    if (animator) animator->ResetTrigger("Show");
    // Hiding comes before the callback, so a callback that calls Animate again leaves the popup
    // visible. The exchange below makes each callback run once.
    GetSceneObject().SetActive(false);
    if (const auto callback = std::exchange(_callback, {})) callback();
}

void RestPointsPopupAnimationController::Show() {
    if (!animator) return;
    animator->ResetTrigger("Hide");
    animator->SetTrigger("Show");
}

void RestPointsPopupAnimationController::Hide(Callback<void()> complete) {
    if (_hiding) return;
    _complete = std::move(complete);
    _hiding = true;
    // Without an animator no clip would report the end, so the hiding completes at once.
    if (!animator) return HidingComplete();
    animator->ResetTrigger("Show");
    animator->SetTrigger("Hide");
}

void RestPointsPopupAnimationController::HidingComplete() {
    // Cleared before the callback runs, so that the callback may itself call Hide.
    _hiding = false;
    if (const auto complete = std::exchange(_complete, {})) complete();
}

// ---- Looks

void SquadWarBubbleColorParams::OnAfterDeserialize() {
    // GetCColorParams searches by halves and needs this order. Entries of equal level keep their
    // order, and the first of them is the one found.
    std::ranges::stable_sort(CCLevelColorParamsList, {}, &CCLevelColorParams::CCLevel);
}

// With levels 1, 5 and 10, level 3 gets the entry of 5 and level 12 that of 10. An empty list
// gives null. The pointer goes into the list and holds only until the list changes.
const SquadWarBubbleColorParams::CCLevelColorParams* SquadWarBubbleColorParams::GetCColorParams(int32_t ccLevel) const {
    if (CCLevelColorParamsList.empty()) return nullptr;
    const auto found = std::ranges::lower_bound(CCLevelColorParamsList, ccLevel, {}, &CCLevelColorParams::CCLevel);
    return found == CCLevelColorParamsList.end() ? &CCLevelColorParamsList.back() : &*found;
}

void ResourceCollection::SetResource(ResourceType type) {
    // Switches each icon on or off, so the one shown before disappears, and a type without an icon
    // hides all four.
    const auto show = [&](const Handle<Image>& image, ResourceType own) {
        if (image) image->GetSceneObject().SetActive(type == own);
    };
    show(minerals, ResourceType::minerals);
    show(uranium, ResourceType::uranium);
    show(gold, ResourceType::gold_ore);
    show(deduva, ResourceType::spice);
}

} // namespace orvanta
