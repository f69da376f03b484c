#pragma once

#include "engine/base/Bytes.h"
#include "engine/base/Event.h"
#include "engine/motion/Animator.h"
#include "engine/ui/UiBehaviour.h"
#include "ui/layouts/LayoutState.h"

namespace orvanta {

class Image;
class RawImage;
class Texture2D;
class ZO_Btn;
class ZoFontStyle;
class ZoText;

// A saved layout of the base. One tile of each sheet is selected; all are in the same mode, and in copy mode those that
// can take the copy show an arrow, all arrows in step.
class UIManageBaseItem : public UiBehaviour {
public:
    enum class Mode : int32_t { Normal = 0, Copy = 1 };
    BOOST_DESCRIBE_NESTED_ENUM(Mode, Normal, Copy)

    UIManageBaseItem();
    ~UIManageBaseItem() override;
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnRemoved() override;

    inline static Event<UIManageBaseItem&> OnSelected;
    inline static Event<> OnRememberIdleStateAnimationTime, OnModeChanged;
    static Mode CurrentMode() { return _currentMode; }
    static void SetCurrentMode(Mode mode);
    static void RememberIddleStateAnimationTime() { OnRememberIdleStateAnimationTime(); }

    Handle<ZO_Btn> Root;
    Handle<Image> Selection, LockedImage, CenterLabelPanel;
    Handle<RawImage> BaseImage; // the preview
    Handle<Animator> SelectionAnimator, ArrowAnimator;
    Handle<SceneObject> Arrow;
    Handle<ZoText> TitleLabel, CenterLabel;
    Color SelectedActiveLayoutColor, SelectedUnactiveLayoutColor, CopyModeSelectedColor;
    Handle<Texture2D> EmptyLayoutIcon;
    Handle<ZoFontStyle> NormalTitleFontStyle, CopyModeTitleFontStyle;
    bool MilitaryLayoutItem = false; // of the war base's sheet
    int32_t LayoutIndex = 0;
    bool ReloadScreenshot = false;
    int32_t ScreenshotHash = -1; // of the text shown last; -1 = none

    bool Selected() const { return _selected.value_or(false); }
    void SetSelected(bool selected);
    void SetSelectedProperty(bool selected); // nobody hears of it
    bool CopyFromItem() const { return _copyFromItem; }
    void SetCopyFromItem(bool copyFrom);
    bool NoImage() const { return _noImage; }
    void SetNoImage(bool noImage);
    LayoutState ItemLayoutState() const { return _itemLayoutState; }
    void SetItemLayoutState(LayoutState state);

    // A saved layout: its picture as text, "" for none. The form loads those that ReloadScreenshot then asks for.
    void ShowLayout(int32_t index, LayoutState state, const std::string& screenshot, bool isFormCopying);

    void RefreshCenterLabel(bool showLoadingIfNotActive);
    void LoadTexture(BytesView data); // a PNG or JPEG file
    void ShowLoadingText();
    void UpdateTitleLabel();
    void UpdateSelectionVisualStyle();
    void ManageArrow(bool immediately);
    void ShowArrow(bool immediately);
    void HideArrow();
    void ControlSelectionAnimation(bool immediately);
    void DestroyScreenshotTexure();

private:
    void Subscribe();
    void Unsubscribe();
    void OnSelectedHandler(UIManageBaseItem& sender);
    void OnModeChangedHandler();
    void RememberIdleTime();
    bool IsCopySource() const { return _currentMode == Mode::Copy && _copyFromItem; }
    bool IsGrey() const;

    static inline Mode _currentMode = Mode::Normal;
    static inline std::optional<float> _naTime; // of the arrows' idle animation
    Handle<Texture2D> _texure;                  // the decoded preview
    std::optional<bool> _selected;
    std::optional<int32_t> _selectionAnimatorStateForResore;
    bool _copyFromItem = false, _noImage = false, _subscribedToSelected = false;
    LayoutState _itemLayoutState = LayoutState::Empty;
    BOOST_DESCRIBE_CLASS(UIManageBaseItem, (UiBehaviour),
                         (Root, Selection, LockedImage, BaseImage, SelectionAnimator, Arrow, ArrowAnimator, TitleLabel,
                          CenterLabelPanel, CenterLabel, SelectedActiveLayoutColor, SelectedUnactiveLayoutColor,
                          CopyModeSelectedColor, EmptyLayoutIcon, NormalTitleFontStyle, CopyModeTitleFontStyle,
                          MilitaryLayoutItem),
                         (), ())
};

} // namespace orvanta
