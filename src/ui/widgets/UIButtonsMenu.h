#pragma once

#include "engine/ui/layout/VerticalLayoutGroup.h"

namespace orvanta {

class Image;
class ItemsAnimator;
class UIScrollList;
class ZOBtnStyle;
class ZO_Btn;

class UIMenuButton : public Component { // It marks a child of the menu as an entry.
public:
    Handle<ZO_Btn> Button;
    BOOST_DESCRIBE_CLASS(UIMenuButton, (Component), (Button), (), ())
};

// What can be done with a row, in a column of buttons beside it. The menu does not act on a choice: the button's click
// reaches the form, which reads its ContentString. Set it up, then show it.
class UIButtonsMenu : public VerticalLayoutGroup {
public:
    enum class VerticalAlingmentMode : int32_t { Top = 0, Center = 1, Bottom = 2 }; // above the row, on it, below
    struct ButtonSetupInfo {
        std::string IconContentStringKey; // It names an icon among the menu's children.
        bool Gray = false;
        std::string ReplayIdent;
        bool Enabled = true; // The menu only carries this for its callers.
        bool Selected = false;
    };
    using Texts = std::vector<std::string>;
    using ButtonsSetup = std::map<std::string, ButtonSetupInfo, std::less<>>; // by the entry's text

    UIButtonsMenu();
    ~UIButtonsMenu() override;
    void OnLateFrame() override;

    bool closeOnAnyTouch = false, hideOnlyIfTouchIsOutside = false;
    Handle<ZOBtnStyle> DefaultButtonStyle, SelecteButtonStyle;

    // With `pinToEdges`, a menu that would leave the list stands against the list's edge.
    void SetupButtonsWithAutoAlignment(RectTransform* item, UIScrollList* scroll, const Texts& content,
                                       bool pinToEdges = false);
    void SetupButtonsWithAutoAlignmentCustomButtonsSetup(RectTransform* item, UIScrollList* scroll,
                                                         const ButtonsSetup& customButtonsSetup, bool pinToEdges,
                                                         const Texts& content);
    void SetupButtons(VerticalAlingmentMode alignment, RectTransform* item, UIScrollList* scroll, const Texts& content);
    void SetupButtonsCustomButtonsSetup(VerticalAlingmentMode alignment, RectTransform* item, UIScrollList* scroll,
                                        const ButtonsSetup& customButtonsSetup, bool pinToEdges, const Texts& content);
    void SetupButtonsWidgetCustomCenter(RectTransform* item, UIScrollList* scroll, std::optional<Vector2> offset,
                                        bool pinToEdges, VerticalAlingmentMode alignment, const Texts& content);
    void SetupButtonsWithoutAutoAlignment(RectTransform* item, const Texts& content,
                                          const ButtonsSetup& customButtonsSetup = {},
                                          VerticalAlingmentMode alignment = VerticalAlingmentMode::Center);
    void AddContentToButtons(const Texts& content, const std::map<std::string, std::string>& customIconsSetup);

    void Initialize();
    void Show();
    static bool HideOpenOne(); // false: none is open
    void Hide(bool animation); // The entries keep their ContentString until the next set-up.
    void Clear(bool clearContentString);

    RectTransform* Target() const;
    const std::string& ReplayIdend() const { return _replayIdend; }
    bool Shown() const;
    bool IsGone() const;               // hidden, and the touch that closed it is over, with its click
    ZO_Btn* GetButtonFormPool() const; // These two give the first one without content, or none.
    UIMenuButton* GetMenuButtonFormPool() const;

    static VerticalAlingmentMode GetAlignment(float selectedWidgetY, float menuHalfHeight, float scrollUpY,
                                              float scrollBottomY);
    static bool InsideBounds(float selectedWidgetY, float menuHalfHeight, float scrollUpY, float scrollBottomY);

private:
    struct Placement {
        std::optional<VerticalAlingmentMode> Alignment; // Without one, the menu opens where it fits.
        Vector2 Offset;
        bool PinToEdges = false;
    };
    bool Fill(RectTransform* item, const Texts& content, const ButtonsSetup& setups); // false: there is no entry
    void AddEntries(const Texts& content, const ButtonsSetup& setups);
    void ApplySetup(ZO_Btn& button, const ButtonSetupInfo& setup);
    void Place(UIScrollList* scroll, const Placement& placement);
    void PlaceBesideTarget(VerticalAlingmentMode alignment, Vector2 offset);
    void StayOnScreen();
    void StandInFront();
    void StayWithinHeight();
    void PinToEdge(const UIScrollList& scroll, VerticalAlingmentMode alignment);
    VerticalAlingmentMode AlignmentIn(const UIScrollList& scroll, float worldY) const;
    Vector2 MenuSize() const;
    void HideContent();
    void ResetButtons(bool clearContentString);

    static inline Handle<UIButtonsMenu> _lastShown;
    Handle<ItemsAnimator> _menuAnimator;
    std::vector<Handle<UIMenuButton>> _menuButtons, _activeButtonsContent; // The top one comes first.
    std::vector<Handle<ZO_Btn>> _buttons;
    std::vector<Handle<Image>> _icons;
    Handle<RectTransform> _target;
    std::string _replayIdend;
    bool _inititialized = false, _justShown = false;
    BOOST_DESCRIBE_CLASS(UIButtonsMenu, (VerticalLayoutGroup),
                         (closeOnAnyTouch, hideOnlyIfTouchIsOutside, DefaultButtonStyle, SelecteButtonStyle), (), ())
};

} // namespace orvanta
