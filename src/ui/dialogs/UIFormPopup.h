#pragma once

#include "core/tasks/Job.h"
#include "ui/forms/UIForm.h"

namespace orvanta {

class Image;
class PopupButton;
class PopupParameters;
class UIIconValueCostCounter;
class UwpHelper;
class ZO_Btn;
class ZoFontStyle;
class ZoText;

// A popup of the server, or a hint of the game: a title, a message, a button and a cross. What the player chose is told
// as five parameters: action, address, whether the blur screen goes, whether the address opens outside the game, kind.
class UIFormPopup : public UIForm {
public:
    UIFormPopup();
    ~UIFormPopup() override;
    void Construct(UwpHelper& uwpHelper) { _uwpHelper = &uwpHelper; }
    void OnEnable() override;
    void OnDisable() override;

    UIAction<> OnCloseClickedEvent, OnBottomButtonClickedEvent;

    // The query hears of every choice first, with the values of the bottom button, also when the popup is closed.
    void InitializePopup(const PopupParameters& param, UIAction<> onActionQuery = {});
    void UpdateMessageText(const PopupParameters& param);
    bool IgnoreBackButton() const;
    bool PopupIsActive() const { return IsActiveAndEnabled(); }
    void CloseClicked();
    void BottomButtonClicked();

    void SetTitleText(std::string_view text);
    void SetMessageText(std::string_view text);
    void SetBottomButtonText(std::string_view text);
    void SetTitleVisibility(bool visible);
    void SetBottomButtonVisibility(bool visible);
    void SetCloseButtonVisibility(bool visible);
    bool Error() const { return _error; }
    void SetError(bool error);

    std::string BottomButtonAction, BottomButtonUrl, MetaType;
    bool BottomButtonDisableBlurscreen = false;

    Handle<ZO_Btn> ButtonClose, ButtonBottom;
    Handle<RectTransform> Title; // with all that belongs to it
    Handle<Image> TitleNormal, TitleError;
    Handle<ZoFontStyle> TitleNormalFontStyle, TitleErrorFontStyle;
    Handle<ZoText> TitleTextSprite, MessageTextSprite;
    Handle<UIIconValueCostCounter> CostCounter;
    Handle<Image> Subject; // the thing that a hint is about

private:
    void Reset();
    void SetupButton(const PopupParameters& param);
    void ShowPrice(const PopupButton& button, std::string_view text);
    void RaiseBottomButton();
    Ref<UIEventArgs> Choice() const;
    static Routine PressLater(Handle<UIFormPopup> self, int32_t seconds);

    UwpHelper* _uwpHelper = nullptr;
    UIAction<> _onActionQuery;
    Callback<void()> _applyCallback;
    Ref<Job> _autoHandlerJob;
    bool _error = false, _app_open_url = false;
    BOOST_DESCRIBE_CLASS(UIFormPopup, (UIForm),
                         (ButtonClose, ButtonBottom, Title, TitleNormal, TitleError, TitleNormalFontStyle,
                          TitleErrorFontStyle, TitleTextSprite, MessageTextSprite, CostCounter, Subject, CloseClicked,
                          BottomButtonClicked),
                         (), ())
};

} // namespace orvanta
