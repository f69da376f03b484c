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

// Lets the image beside it show the sprite at a path.
class UIResourceSprite : public Component {
public:
    ~UIResourceSprite() override;
    void OnCreate() override;
    const std::string& Uri() const { return resourceUri; }
    // An unknown path changes nothing.
    void SetUri(std::string uri);

private:
    Handle<Image> image;
    std::string resourceUri;
    BOOST_DESCRIBE_CLASS(UIResourceSprite, (Component), (Uri, SetUri), (), (resourceUri))
};

// Is a strip of buttons that slides in while the pointer is over it.
class UINestedButtons : public UIBase {
public:
    ~UINestedButtons() override;
    void OnRemoved() override;
    std::vector<Handle<RectTransform>> nestedButtons;
    Handle<RectTransform> content;
    // Maps seconds to the place of the strip.
    AnimationCurve positionCurveX;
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

// A handler stands on the same object or above.
struct ISwipeHandler {
    // The direction is 1 to the left and -1 to the right.
    virtual void SwipeHandler(float direction) {}
    virtual void SwipeInTheMiddleHandler() {}
    virtual void SwipeEndHandler() {}

protected:
    ~ISwipeHandler() = default;
};

// Tells quick movements of a finger to all handlers above.
class SwipeController : public Component, public IDrag {
public:
    // Counts pixels from one frame to the next.
    int32_t swipeTreshold = 50;
    void OnDrag(PointerData* data) override;
    // The clip that shows the swipe calls it.
    void SwipeInTheMiddle();
    void SwipeEnd();
    BOOST_DESCRIBE_CLASS(SwipeController, (Component), (swipeTreshold, SwipeInTheMiddle, SwipeEnd), (), ())

private:
    std::vector<ISwipeHandler*> Handlers() const;
};

class DragHandler : public Component, public IDrag {
public:
    void OnDrag(PointerData* data) override;
};

class PrizeCounterPopupController : public Component {
public:
    ~PrizeCounterPopupController() override;
    Handle<Animator> animator;
    void Animate(Callback<void()> callback);
    // The clip calls it.
    void AnimationComplete();

private:
    Callback<void()> _callback;
    BOOST_DESCRIBE_CLASS(PrizeCounterPopupController, (Component), (animator, AnimationComplete), (), ())
};

class RestPointsPopupAnimationController : public Component {
public:
    ~RestPointsPopupAnimationController() override;
    Handle<Animator> animator;
    void Show();
    // Nothing happens while it is hiding already.
    void Hide(Callback<void()> complete);
    // The clip calls it.
    void HidingComplete();

private:
    Callback<void()> _complete;
    bool _hiding = false;
    BOOST_DESCRIBE_CLASS(RestPointsPopupAnimationController, (Component), (animator, Show, HidingComplete), (), ())
};

// Holds the colours by the level of the command centre.
class SquadWarBubbleColorParams : public DataAsset {
public:
    struct CCLevelColorParams {
        int32_t CCLevel = 0;
        Color CCLevelBackColor;
        Handle<ZoFontStyle> CCLevelTextFontStyle;
        BOOST_DESCRIBE_CLASS(CCLevelColorParams, (), (CCLevel, CCLevelBackColor, CCLevelTextFontStyle), (), ())
    };
    ~SquadWarBubbleColorParams() override;
    // The list ends up sorted by level.
    std::vector<CCLevelColorParams> CCLevelColorParamsList;
    // Gives the colours of that level or the next, or else the last ones.
    const CCLevelColorParams* GetCColorParams(int32_t ccLevel) const;
    void OnAfterDeserialize() override;
    BOOST_DESCRIBE_CLASS(SquadWarBubbleColorParams, (DataAsset), (CCLevelColorParamsList), (), ())
};

// Shows one of four icons, or none.
class ResourceCollection : public Component {
public:
    ~ResourceCollection() override;
    Handle<Image> minerals, uranium, gold, deduva;
    void SetResource(ResourceType type);
    BOOST_DESCRIBE_CLASS(ResourceCollection, (Component), (minerals, uranium, gold, deduva), (), ())
};

// Marks the node of a building where its progress bubble floats.
class ProgressBubblePosition : public Component {};
// Marks the node of a building where its upgrade bubble floats.
class UpgradeBubblePosition : public Component {};

} // namespace orvanta
