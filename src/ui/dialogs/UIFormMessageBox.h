#pragma once

#include "assets/resources/ResourcesManager.h"
#include "core/log/zoLog.h"
#include "engine/base/TypeName.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/text/Text.h"
#include "model/world/ResourceType.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/UIForm.h"
#include "ui/widgets/ButtonsSetup.h"

namespace orvanta {

class Cost;
class LayoutElement;
class UIIconValueCostCounter;
class UIMessageBoxSupplyWidget;
class UIStoreSubscriptionInvContentWidget;
class UISmoothTextCounter;
class ZOBtnStyle;
struct MessageBoxData;
enum class TimeFormatType : int32_t;

// Asks or tells: a message, up to three buttons, and what else is put into it. Tools open it with AddMessageBoxTool.
// SetMessage comes first, and empties all but the content widgets.
class UIFormMessageBox : public UIForm {
public:
    enum class WindowMode : int32_t { Normal = 0, Error = 1, OnlyInvariantContent = 2, OnlyInvariantContentError = 3 };
    BOOST_DESCRIBE_NESTED_ENUM(WindowMode, Normal, Error, OnlyInvariantContent, OnlyInvariantContentError)

    UIFormMessageBox();
    ~UIFormMessageBox() override;
    void Construct(ResourcesManager& resourcesManager) { _resourcesManager = &resourcesManager; }
    void OnCreate() override;
    void OnRemoved() override;

    // A click tells what SetMessage was given for it.
    UIAction<> YesClickEvent, NoClickEvent, CloseClickEvent, MessageTextTimeBecameInThePastEvent;

    // A message icon moves the text to the left, whatever its alignment.
    void SetMessage(ButtonsSetup buttons, std::string_view title, std::string_view message, Value yesCallbackParam = {},
                    Value noCallbackParam = {}, WindowMode mode = WindowMode::Normal,
                    ResourceType messageIconType = ResourceType::none, Value closeCallbackParam = {},
                    bool redNoButtonStyle = false, TextAnchor messageTextAlignment = TextAnchor::MiddleCenter);
    void SetMessage(ButtonsSetup buttons, const MessageBoxData& data);

    ButtonsSetup ButtonsMode() const { return _buttonsMode; }
    void SetButtonsMode(ButtonsSetup buttons);
    WindowMode Mode() const { return _mode; }
    void SetMode(WindowMode mode);

    void SetupButtonsTexts(std::string_view yesButtonText, std::string_view noButtonText);
    void SetupYesButtonText(std::string_view yesButtonText, const Handle<ZoFontStyle>& fontStyle = {});
    void SetupYesButtonCost(std::string_view yesButtonText, ResourceType type, bool iconFromRight,
                            TextAnchor counterAlignment, bool checkEnoughResourcesFontStyle); // a number is a price
    void SetupYesButtonCost(const Ref<Cost>& cost, bool iconFromRight, TextAnchor counterAlignment,
                            bool checkEnoughResourcesFontStyle);
    const Handle<ZoFontStyle>& GetStyle(const Cost& cost, bool checkEnoughResourcesFontStyle) const;
    void MarkYesAsDestructive(); // It turns red.
    // Shows the thing beside the dialog, in the place of a resource's icon.
    void ShowSubject(std::string_view iconId);
    void SetupYesButtonIcon(std::string_view iconId, std::optional<int32_t> iconWidth = {});

    // Counts from what it shows to the new values; none change nothing.
    void SetupSmoothCounters(std::string_view smoothCountersLabel, bool grayScale,
                             const std::vector<Ref<Cost>>& counterValues);
    void SetMessageTimeFormat(TimeFormatType type);
    void SetMessageEmptyTimeFormatStrings();
    void SetFormMinWidth(float value);

    // More content below the message: the widget of that class, loaded when there is none yet. None when it cannot be,
    // or is no longer wanted.
    template <class T> Task<Handle<T>> GetInvariantContentWidget(bool aboveButtons, CancellationToken token) {
        const Handle<RectTransform> holder = aboveButtons ? InvariantContentHolderAboveButtons : InvariantContentHolder;
        Handle<T> widget = holder->GetSceneObject().template GetComponentBelow<T>(Search::WithInactive);
        if (!widget) {
            const std::string name(TypeName<T>());
            const Handle<SceneObject> prefab = co_await _resourcesManager->FindTemplateForFormItemAsync(name, token);
            if (token.IsCancelled() || !holder) co_return widget;
            if (!prefab) {
                zoLog::Error(this, "Prefab not found: " + name);
                co_return widget;
            }
            widget = FormUtility::InstantiateItem<T>(*prefab);
            if (!widget) {
                zoLog::Error(this, "Error widget instantiate: " + name);
                co_return widget;
            }
        }
        PutInto(holder, widget->GetTransform());
        co_return widget;
    }
    UIMessageBoxSupplyWidget* GetMessageSupplyWidget(); // of what is missing
    Task<Handle<UIStoreSubscriptionInvContentWidget>> GetStoreSubscriptionsContentWidget(CancellationToken token);

    void YesClickHandler();
    void NoClickHandler();
    void CloseClickHandler();
    bool Dismiss(); // as its X, its No or its only button does; false: it has none

    Handle<ZoText> TitleText, MessageText, SmoothCountersLabel;
    Handle<ZO_Btn> ButtonYes, ButtonNo, ButtonClose;
    Handle<RectTransform> MainLayout, SmoothCountersLayout, InvariantContentHolder, InvariantContentHolderAboveButtons;
    Handle<LayoutElement> RootLayout, MessageIconLayout, IconLayoutElement;
    Handle<Image> MessageIcon, YesButtonIcon, NormalModeTitleBack, ErrorModeTitleBack;
    Handle<UIIconValueCostCounter> YesButtonCounter;
    std::vector<Handle<UISmoothTextCounter>> SmoothCounters;
    Handle<ZoFontStyle> EnoughResourcesButtonStyle, NotEnoughResourcesButtonStyle, NormalSmoothCountersStyle,
        GreenSmoothCountersStyle;
    Handle<ZOBtnStyle> QuietNoButtonStyle, GreenYesButtonStyle, RedButtonStyle;
    Handle<SceneObject> SupplyPrefab;

private:
    void ResetForm();
    void ResetSmoothCounters();
    void SetupButtonsActivity();
    void SetupMessageIcon(ResourceType type);
    void ShowSmoothCounter(UISmoothTextCounter& counter, const Ref<Cost>& value, bool grayScale);
    void OnTimeBecameInThePast(ZoText& text);
    static void PutInto(const Handle<RectTransform>& holder, Transform& widget);

    ResourcesManager* _resourcesManager = nullptr;
    ButtonsSetup _buttonsMode = ButtonsSetup::YesNoClose;
    WindowMode _mode = WindowMode::Normal;
    std::optional<float> _defaultYesBtnIconWidth; // as laid out
    Value _yesCallbackParam, _noCallbackParam, _closeCallbackParam;
    bool _subscribedToEvents = false;
    BOOST_DESCRIBE_CLASS(UIFormMessageBox, (UIForm),
                         (TitleText, MessageText, SmoothCountersLabel, ButtonYes, ButtonNo, ButtonClose, MainLayout,
                          SmoothCountersLayout, InvariantContentHolder, InvariantContentHolderAboveButtons, RootLayout,
                          MessageIconLayout, IconLayoutElement, MessageIcon, YesButtonIcon, NormalModeTitleBack,
                          ErrorModeTitleBack, YesButtonCounter, SmoothCounters, EnoughResourcesButtonStyle,
                          NotEnoughResourcesButtonStyle, NormalSmoothCountersStyle, GreenSmoothCountersStyle,
                          QuietNoButtonStyle, GreenYesButtonStyle, RedButtonStyle, SupplyPrefab, YesClickHandler,
                          NoClickHandler, CloseClickHandler),
                         (), ())
};

} // namespace orvanta
