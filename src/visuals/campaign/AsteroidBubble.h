/*
 * Declares the bubble that is driven by parameters and a family of simpler ones with fixed parts.
 * AsteroidBubble gets its content through ApplyParams, keeps it as flags and a list of actions,
 * and combines it with the selection in SetSelected. The others share SetSelected from
 * AsteroidBubbleBase and are filled by their own RefreshBubble. In both kinds a click on a button
 * ends in an event, so the owner decides what happens. Fields named in the describe lists are the
 * parts that come from the scene.
 */
#pragma once

#include "engine/base/Event.h"
#include "engine/base/tasks/Task.h"
#include "engine/scene/Component.h"

namespace orvanta {

class Dictionary;
// Forward declarations are enough here because the classes that hold handles to these types define
// their constructors and destructors in the source file, where the types are complete.
class EnableDisableAnimations;
class Image;
class RawImage;
class ZO_Btn;
class ZOBtnStyle;
class ZoText;

// It floats over an asteroid, and shows the hint, picture and buttons that the rules have written into a flat map.
class AsteroidBubble : public Component {
public:
    // One button in a form that can be shown elsewhere: its text, whether it is grayed, what a
    // click does and its icon.
    struct BubbleAction {
        std::string Name;
        bool Disabled = false;
        // Bound to a method of the bubble that listed it, so it raises the same event as the
        // bubble's own button.
        Callback<void()> Action;
        std::string ActionIconId;
    };
    using FormatParameters = std::map<std::string, std::vector<std::string>>;
    AsteroidBubble();
    ~AsteroidBubble() override;
    void OnRemoved() override;

    // The first is raised by OptionalButton despite its name, the second by OptionalButton2.
    Event<> AvatarButtonClicked, Button2Clicked;
    Handle<SceneObject> HintGroup, Button2Group, AvatarGroup;
    Handle<Image> HintArrowImage, AvatarImage;
    Handle<RawImage> AvatarTexureImage;
    Handle<ZoText> Hint;
    Handle<ZO_Btn> OptionalButton, OptionalButton2;
    Handle<EnableDisableAnimations> enableDisableAnimations;
    Handle<ZOBtnStyle> GreenOptionalButtonStyle, RedOptionalButtonStyle, BlueOptionalButtonStyle;
    // The enemy color is used for the hint if the button's color is given as red, and the default
    // one otherwise.
    Color EnemyHintColor, DefaultHintColor;

    // "KEY.param_N" is value N of the text under KEY, and "KEY.gN.param_M" a piece of it. An "l" behind the dot or the
    // "g" asks for a translation.
    static FormatParameters FillFormatParameters(const Dictionary& parameters);
    // May be called again at any time to replace the content. The present selection is kept and
    // applied to the new parts.
    void ApplyParams(const Dictionary& parameters);
    bool Selected() const { return _selected; }
    // Needs the flags that ApplyParams sets. Before that no button or hint counts as active, and
    // all three groups are switched off.
    void SetSelected(bool selected);
    // The next ApplyParams empties and refills this list, so references to its entries must not be
    // kept beyond it.
    const std::vector<BubbleAction>& Actions() const { return _actions; }
    void OptionalButtonClicked() { AvatarButtonClicked(); }
    void OptionalButton2Clicked() { Button2Clicked(); }

private:
    void SetupButtons(const Dictionary& parameters, const std::string& text, std::string_view color);
    void SetupAvatarIcon(const std::string& iconId, const std::string& url);
    Task<> DownloadImage(std::string url, CancellationToken token);

    // These say what the parameters offer, not what is visible. A button shows if it is active,
    // the bubble is selected and the feature of select actions is off. A hint shows without
    // selection too, unless _hintOnSelectedOnly is set.
    bool _selected = false, _optionalButtonIsActive = false, _optionalButton2IsActive = false;
    bool _hintIsActive = false, _hintOnSelectedOnly = false;
    std::vector<BubbleAction> _actions;
    // Holds the run of the avatar's download, and is restarted with each new avatar.
    RunSlot _download;
    BOOST_DESCRIBE_CLASS(AsteroidBubble, (Component),
                         (HintGroup, Button2Group, AvatarGroup, HintArrowImage, AvatarImage, AvatarTexureImage, Hint,
                          OptionalButton, OptionalButton2, enableDisableAnimations, GreenOptionalButtonStyle,
                          RedOptionalButtonStyle, BlueOptionalButtonStyle, EnemyHintColor, DefaultHintColor,
                          OptionalButtonClicked, OptionalButton2Clicked),
                         (), ())
};

// The bubbles of the other objects show all they have only while selected.
class AsteroidBubbleBase : public Component {
public:
    AsteroidBubbleBase();
    ~AsteroidBubbleBase() override;
    Handle<SceneObject> HintGroup, ButtonGroup;
    Handle<ZoText> Hint;
    Handle<EnableDisableAnimations> Animations; // Without them the buttons are simply switched.
    bool Selected() const { return _selected; }
    void SetSelected(bool selected);

private:
    bool _selected = false;
    BOOST_DESCRIBE_CLASS(AsteroidBubbleBase, (Component), (HintGroup, ButtonGroup, Hint, Animations), (), ())
};

// Adds a colored hint frame and a single button, whose click raises OpenClicked. Derived classes
// supply the texts through Show.
class OneButtonAsteroidBubble : public AsteroidBubbleBase {
public:
    OneButtonAsteroidBubble();
    ~OneButtonAsteroidBubble() override;
    Event<> OpenClicked;
    Handle<Image> HintBorderImage, HintArrowImage;
    Handle<ZO_Btn> OpenButton;
    Color DefaultHintColor{0, 0.5882353f, 0, 1};
    void OnOpenClicked() { OpenClicked(); }

protected:
    void Show(std::string_view hintKey, std::string_view label);
    BOOST_DESCRIBE_CLASS(OneButtonAsteroidBubble, (AsteroidBubbleBase),
                         (HintBorderImage, HintArrowImage, OpenButton, DefaultHintColor, OnOpenClicked), (), ())
};

class BlackHoleBubble : public OneButtonAsteroidBubble {
public:
    void RefreshBubble();
    BOOST_DESCRIBE_CLASS(BlackHoleBubble, (OneButtonAsteroidBubble), (), (), ())
};

class GalacticPortBubble : public OneButtonAsteroidBubble {
public:
    void RefreshBubble();
    BOOST_DESCRIBE_CLASS(GalacticPortBubble, (OneButtonAsteroidBubble), (), (), ())
};

// Has two buttons with separate events. Both lie in the one ButtonGroup of the base, so they
// appear and vanish together, and graying is the means to tell them apart.
class DeepIntegrationBubble : public AsteroidBubbleBase {
public:
    DeepIntegrationBubble();
    ~DeepIntegrationBubble() override;
    Event<> Button1Clicked, Button2Clicked;
    Handle<ZO_Btn> Button1, Button2;
    Handle<Image> AvatarImage;
    void RefreshBubble(std::string_view hint, std::string_view button1Text, std::string_view button2Text,
                       bool button1Grayscale, bool button2Grayscale);
    // Separate from RefreshBubble, so that texts can change without touching the picture.
    void SetupAvatarIcon(std::string_view paramAvatarIconId);
    void OptionalButton1Clicked() { Button1Clicked(); }
    void OptionalButton2Clicked() { Button2Clicked(); }
    BOOST_DESCRIBE_CLASS(DeepIntegrationBubble, (AsteroidBubbleBase),
                         (Button1, Button2, AvatarImage, OptionalButton1Clicked, OptionalButton2Clicked), (), ())
};

} // namespace orvanta
