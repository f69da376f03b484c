/*
 * Declares the emoticon form with its deck, its mute button and the place where received emoticons
 * appear. Two flows share it: ShowEmoticon takes what others send and plays it one at a time, and
 * EmoticonClicked plays the player's own pick and reports it through EmoticonClickedEvent. They
 * keep separate states, so a received emoticon can play while the deck is locked by a pick.
 */
#pragma once

#include "engine/base/Ref.h"
#include "net/messages/InstantReplayMessages.h"
#include "ui/forms/UIForm.h"
#include "ui/replay/ReplaySpeedGate.h"

namespace orvanta {

class Animator;
class CanvasGroup;
class Component;
class Image;
class RectTransform;
class UIEmoticonWidget;
class UISelectableItem;
class ZoText;
enum class Emotions : int32_t;

// Watchers of a live battle send emoticons from its deck; those of others show one at a time, with the sender's name.
class UIFormEmoticons : public UIForm {
public:
    // The starting height lies far below the holder, so a new copy is out of sight until its clip
    // moves it. The scale makes it three quarters of full size.
    static constexpr float EMOTICON_DISPLAY_TIME = 2, EMOTICON_ICON_SCALE = 0.75f, EMOTICON_INITIAL_Y_POS = -100000;
    static constexpr std::string_view ShowTriggerId = "Show", HideTriggerId = "Hide", HiddenTriggerId = "Hidden";
    // Static, so the choice outlives any one form and holds for each of them.
    inline static bool Muted = false;

    struct EmoticonData {
        Emotions Emoticon{};
        std::string From;
        int32_t SquadId = 0, Code = 0;
        // Called after the shown copy has been destroyed. It may be left empty.
        Callback<void()> CompletedCallback;
    };

    void OnEnable() override;
    void OnLateFrame() override;

    UIAction<Emotions> EmoticonClickedEvent;

    std::vector<Handle<UIEmoticonWidget>> Emoticons;
    Handle<UISelectableItem> PopupButton, MuteButton;
    Handle<RectTransform> DeckHolder, SelectedHolder, ReceivedHolder, MuteGroup;
    Handle<Animator> AppearanceAnimator;
    Handle<CanvasGroup> DeckGroup;
    Handle<Image> MuteOn, MuteOff;
    Handle<ZoText> OnlineCounter;
    Vector2 ReceivedHolderDefaultPosition, MuteGroupDefaultPosition;

    void ShowEmoticon(EmoticonData data);
    void ShowEmoticon(const Halvex::InstantReplayBattleMessageData& message);
    void SetupMuteManual(bool isMute);
    void SetSubscribersCount(int32_t count);
    void ShowHidePopup(bool active); // Once it shows, it stays.
    void ShowHideEmoticons(bool active);
    void ControlPopupByReplaySpeed(int32_t speed);
    void SetEmoticonsPopupInteractableAndLock(bool interactable, bool locked);
    void HideInstantly();
    bool EmoticonsIsShown() const { return _emoticonsIsShown; }
    // It does not tell whether a received emoticon is playing.
    bool Locked() const { return _locked; } // The player's own emoticon is playing.

    void MuteClicked() { SetupMuteManual(!Muted); }
    void EmoticonsPopupClicked();
    void EmoticonClicked(Component* sender);

private:
    void SetLocked(bool locked);
    bool CanAnimate() const;
    void ShowHideEmoticonsDeck();
    void RefreshSpeedLabel();
    UIEmoticonWidget* GetWidget(Emotions emoticon) const;

    std::deque<EmoticonData> _queue;
    // Holds the sender of the received emoticon on screen, and is empty when the next may start.
    std::optional<std::string> _playingFrom;
    ReplaySpeedGate _speedGate;
    // _locked bars picks while one plays. _popupLocked makes the form ignore newly reported replay
    // speeds.
    bool _emoticonsIsShown = false, _locked = false, _popupLocked = false;

    BOOST_DESCRIBE_CLASS(UIFormEmoticons, (UIForm),
                         (Emoticons, PopupButton, MuteButton, DeckHolder, SelectedHolder, ReceivedHolder, MuteGroup,
                          AppearanceAnimator, DeckGroup, MuteOn, MuteOff, OnlineCounter, ReceivedHolderDefaultPosition,
                          MuteGroupDefaultPosition, MuteClicked, EmoticonsPopupClicked, EmoticonClicked),
                         (), ())
};

} // namespace orvanta
