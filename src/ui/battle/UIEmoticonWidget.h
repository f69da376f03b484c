/*
 * Declares the emoticon item and the state it keeps between uses. The owner dresses it with the
 * Control methods, starts it with Show or one of the Hide methods, and calls ResetItem before
 * using it again. Two controllers work side by side: one moves the emoticon itself, the other
 * plays the clips by which the item comes and goes.
 */
#pragma once

#include "engine/base/Ref.h"
#include "ui/forms/UIBase.h"

namespace orvanta {

class Animation;
class Animator;
class Image;
class RectTransform;
class UISelectableItem;
class ZoFontStyle;
class ZoText;

// The values also index the list of hints in OnEnable, so a new one needs its hint at the same
// position.
enum class Emotions : int32_t { GoodLuck = 0, Hmm, GoodGame, Grrr, Oops, Thanks, WellPlayed, Wow }; // sent by number
BOOST_DESCRIBE_ENUM(Emotions, GoodLuck, Hmm, GoodGame, Grrr, Oops, Thanks, WellPlayed, Wow)

// One emoticon: a button of the deck, or what a watcher has sent. His help in an invasion shows as its icon.
class UIEmoticonWidget : public UIBase {
public:
    using Done = Callback<void()>;

    void OnCreate() override;
    void OnEnable() override;

    // Play and Stop switch this animator on and off; they have no effect on the appearance clips.
    Handle<Animator> EmoticonController;
    Handle<ZoText> SenderName, Hint;
    Emotions Emoticon = Emotions::GoodLuck;
    Handle<Animation> AppearanceController;
    // Clip names for AppearanceController. An empty name means that the matching call plays
    // nothing and reports nothing.
    std::string ShowItemAnimationId, HideItemAnimationId, HideWithScaleItemAnimationId;
    Handle<UISelectableItem> Button;
    Handle<Image> EmoticonBack, NotEmoticonIcon;
    std::string EmoticonsBackOurSquadId, EmoticonsBackOtherSquadId;
    Handle<ZoFontStyle> EmoticonsFontStyleOurSquad, EmoticonsFontStyleOtherSquad;
    Handle<RectTransform> NotEmoticonIconGroup;

    bool Locked() const { return _locked; }
    void SetLocked(bool locked);
    // Changes only when a clip has played to its end, so it still gives the old state while the
    // item is fading; ResetItem sets it to false.
    bool Hidden() const { return _hidden; }
    void Play();
    void Stop();
    void ResetItem();
    // Each of these three ends the one before, whose callback then never runs.
    void Show(Done callback, float secondsToSkipBeforeStart);
    void Hide(Done callback, float secondsToSkipBeforeStart);
    void HideWithScale(Done callback, float secondsToSkipBeforeStart);
    void ShowSenderName(bool active, std::string_view name);
    void ControlEmoticonStyle(bool ourSquad);
    void ControlItemStyleByCode(int32_t code);

private:
    void RememberInitialState();
    Task<> Appear(std::string clip, bool hides, Done callback, float delay);

    // Taken once, by the first RememberInitialState, and put back by each ResetItem.
    Vector2 _initialAnchoredPosition;
    Vector3 _initialScale;
    RunSlot _apprearanceItemJob;
    bool _locked = false, _hidden = false, _initialized = false;

    BOOST_DESCRIBE_CLASS(UIEmoticonWidget, (UIBase),
                         (EmoticonController, SenderName, Hint, Emoticon, AppearanceController, ShowItemAnimationId,
                          HideItemAnimationId, HideWithScaleItemAnimationId, Button, EmoticonBack, NotEmoticonIcon,
                          EmoticonsBackOurSquadId, EmoticonsBackOtherSquadId, EmoticonsFontStyleOurSquad,
                          EmoticonsFontStyleOtherSquad, NotEmoticonIconGroup),
                         (), ())
};

} // namespace orvanta
