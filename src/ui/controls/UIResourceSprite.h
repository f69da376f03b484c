#pragma once

#include "engine/motion/AnimationCurve.h"
#include "engine/scene/DataAsset.h"
#include "engine/ui/input/PointerEvents.h"
#include "ui/forms/UIBase.h"

namespace orvanta {

class Animator;
class Image;
class Job;
class ZoFontStyle;
enum class ResourceType : int32_t;

// Small parts of widgets.

class UIResourceSprite : public Component { // the image beside it shows the sprite at a path
public:
    ~UIResourceSprite() override;
    void OnCreate() override;
    const std::string& Uri() const { return resourceUri; }
    void SetUri(std::string uri); // an unknown one changes nothing

private:
    Handle<Image> image;
    std::string resourceUri;
    BOOST_DESCRIBE_CLASS(UIResourceSprite, (Component), (Uri, SetUri), (), (resourceUri))
};

class UINestedButtons : public UIBase { // a strip of buttons that slides in while the pointer is over it
public:
    ~UINestedButtons() override;
    void OnRemoved() override;
    std::vector<Handle<RectTransform>> nestedButtons;
    Handle<RectTransform> content;
    AnimationCurve positionCurveX; // seconds -> its place
    bool Locked = false;
    void OnEnter() { Slide(true); }
    void OnExit() { Slide(false); }
    void ResetButtons();

private:
    void Slide(bool in);
    static Routine SlideTo(Handle<UINestedButtons> self, float target);
    void UpdateFill();
    Ref<Job> _slideJob;
    float _currentTime = 0;
    BOOST_DESCRIBE_CLASS(UINestedButtons, (UIBase),
                         (nestedButtons, content, positionCurveX, Locked, OnEnter, OnExit, ResetButtons), (), ())
};

// On the same object as the SwipeController, or above.
struct ISwipeHandler {
    virtual void SwipeHandler(float direction) {} // 1: to the left, -1: to the right
    virtual void SwipeInTheMiddleHandler() {}
    virtual void SwipeEndHandler() {}

protected:
    ~ISwipeHandler() = default;
};

// Tells quick movements of a finger to all handlers above.
class SwipeController : public Component, public IBeginDrag, public IDrag {
public:
    int32_t swipeTreshold = 50; // pixels in 1/30 s
    void OnBeginDrag(PointerData* data) override;
    void OnDrag(PointerData* data) override;
    void SwipeInTheMiddle(); // from the clip that shows the swipe
    void SwipeEnd();
    BOOST_DESCRIBE_CLASS(SwipeController, (Component), (swipeTreshold, SwipeInTheMiddle, SwipeEnd), (), ())

private:
    std::vector<ISwipeHandler*> Handlers() const;
    Vector2 _from; // where the finger was at that time
    double _since = 0;
};

class DragHandler : public Component, public IDrag { // the element goes with the finger
public:
    void OnDrag(PointerData* data) override;
};

class PrizeCounterPopupController : public Component {
public:
    ~PrizeCounterPopupController() override;
    Handle<Animator> animator;
    void Animate(Callback<void()> callback);
    void AnimationComplete(); // from the clip

private:
    Callback<void()> _callback;
    BOOST_DESCRIBE_CLASS(PrizeCounterPopupController, (Component), (animator, AnimationComplete), (), ())
};

class RestPointsPopupAnimationController : public Component {
public:
    ~RestPointsPopupAnimationController() override;
    Handle<Animator> animator;
    void Show();
    void Hide(Callback<void()> complete); // nothing while it is hiding already
    void HidingComplete();                // from the clip

private:
    Callback<void()> _complete;
    bool _hiding = false;
    BOOST_DESCRIBE_CLASS(RestPointsPopupAnimationController, (Component), (animator, Show, HidingComplete), (), ())
};

class SquadWarBubbleColorParams : public DataAsset { // by the level of the command centre
public:
    struct CCLevelColorParams {
        int32_t CCLevel = 0;
        Color CCLevelBackColor;
        Handle<ZoFontStyle> CCLevelTextFontStyle;
        BOOST_DESCRIBE_CLASS(CCLevelColorParams, (), (CCLevel, CCLevelBackColor, CCLevelTextFontStyle), (), ())
    };
    ~SquadWarBubbleColorParams() override;
    std::vector<CCLevelColorParams> CCLevelColorParamsList;           // ends up sorted by level
    const CCLevelColorParams* GetCColorParams(int32_t ccLevel) const; // of that level or the next; else the last
    void OnAfterDeserialize() override;
    BOOST_DESCRIBE_CLASS(SquadWarBubbleColorParams, (DataAsset), (CCLevelColorParamsList), (), ())
};

class ResourceCollection : public Component { // shows one of four icons, or none
public:
    ~ResourceCollection() override;
    Handle<Image> minerals, uranium, gold, deduva;
    void SetResource(ResourceType type);
    BOOST_DESCRIBE_CLASS(ResourceCollection, (Component), (minerals, uranium, gold, deduva), (), ())
};

class ProgressBubblePosition : public Component {}; // on a node of a building: its progress bubble floats here
class UpgradeBubblePosition : public Component {};  // and its upgrade bubble here

} // namespace orvanta
