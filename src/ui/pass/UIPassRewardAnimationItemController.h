#pragma once

#include "ui/forms/UIBase.h"

namespace orvanta {

class Animator;
class CanvasGroup;
class Image;

// It lets copies of a claimed reward's icon fly up, above all else of the canvas. It sits on the icon that is copied,
// or beside it; the copies' clips end in one of the two functions at the bottom.
class UIPassRewardAnimationItemController : public UIBase {
public:
    ~UIPassRewardAnimationItemController() override;
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

    Handle<RectTransform> Root; // what is copied; none: the controller's own object
    Handle<Animator> AnimationController;
    Handle<CanvasGroup> AlphaGroup;
    Handle<Image> Icon;
    std::string UpAnimationId = "Up", ScaleAnimationId = "Scale"; // triggers of the animator
    // The copies go there, or else beside the controller.
    Handle<RectTransform> ParentToChange;

    // With returnOnlyStartToPlayAnimationCallback the copies wait for the callback's word to fly (true) or to go.
    Callback<void(bool)> CreateAndPlay(Callback<void()> completed, std::string_view overrideSpriteId,
                                       bool returnOnlyStartToPlayAnimationCallback, bool withScaleItem);
    void Play(std::string_view animationId, Callback<void()> completedCallback);
    void SetAnimationId(std::string_view animationId);
    bool SetSpriteToIcon(std::string_view spriteId);
    UIPassRewardAnimationItemController* CreateAnimationItem();
    void DestroyAndInvokeCompletedCallback();
    void InvokeCompletedCallback() { std::exchange(_completed, {})(); }
    void OnUpAnimationCompleted() { DestroyAndInvokeCompletedCallback(); }
    void OnScaleAnimationCompleted();

private:
    void End();
    std::string _animationToSetOnEnable;
    Callback<void()> _completed;
    BOOST_DESCRIBE_CLASS(UIPassRewardAnimationItemController, (UIBase),
                         (Root, AnimationController, AlphaGroup, Icon, UpAnimationId, ScaleAnimationId,
                          OnUpAnimationCompleted, OnScaleAnimationCompleted),
                         (), ())
};

} // namespace orvanta
