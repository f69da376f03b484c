/*
 * Declares a list row for one inbox message: handles to its parts in the scene, the state last
 * shown, and the two slots for work under way, a download and a hide. The form that owns the list
 * closes the row's place after the hide, and calls RestoreWidgetHeight to make it usable again.
 */
#pragma once

#include "engine/base/Callback.h"
#include "engine/draw/Texture.h"
#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

class Animator;
class Image;
class InboxMessage;
class LayoutElement;
class RawImage;
class UIBadgeWidget;
class ZOBtnStyle;
class ZO_Btn;
class ZoText;
// Declared with its underlying type so that it can be stored here; the type must match the one in
// the definition.
enum class InboxMessageType : int32_t;

// A message in the older inbox.
class UIInboxItemWidget : public UIScrollItem {
public:
    // Twice the normal speed: an animation of 1 second takes 0.5.
    static constexpr float HideAnimatorSpeed = 2;

    ~UIInboxItemWidget() override;
    void OnDisable() override;
    void Refresh(const Ref<IScrollItemData>& data) override;

    InboxMessageType Type() const { return _type; }
    const std::string& Title() const { return _title; }
    // An empty text hides its label; the same holds for SetMessage.
    void SetTitle(std::string title);
    const std::string& Message() const { return _message; }
    void SetMessage(std::string message);
    bool Selected() const { return _selected; }
    void SetSelected(bool selected);

    void Hide(Callback<void()> complete); // The callback runs once, also for a row that is taken away.
    void HideAnimationComplete();         // an event of the animation
    void RestoreWidgetHeight();           // after its place had closed

    Handle<SceneObject> Root, SelectedBackground, UnselectedBackground, FriendsPhotoGroup, ImageGroup, BadgeGroup;
    Handle<LayoutElement> Layout;
    // TexureImage shows loaded pictures and the default icon, AtlasImage the sprites; SetupImage
    // hides both before it shows one.
    Handle<RawImage> FriendsPhoto, TexureImage;
    Handle<Image> AtlasImage;
    Handle<Texture> DefaultIcon;
    Handle<UIBadgeWidget> badgeWidget;
    Handle<ZoText> TitleTextSprite, MessageTextSprite;
    Handle<ZO_Btn> InboxButton;
    Handle<ZOBtnStyle> RedButtonStyle, GreenButtonStyle, BlueButtonStyle;
    Handle<Animator> HideController;

private:
    void ShowButton(const InboxMessage& message);
    void ShowTexts(const InboxMessage& message);
    void ShowPicture(const InboxMessage& message);
    void SetupImage(const InboxMessage& message);
    Task<> DownloadImage(std::string address, CancellationToken token);

    InboxMessageType _type{};
    std::string _title, _message;
    bool _selected = false;
    // Waits from Hide until the animation ends or the row is disabled, and is empty otherwise.
    Callback<void()> _hidden;
    // Holds one download at most: a new image cancels the one before.
    RunSlot _download;
    // HideAnimationComplete is described as well, since the animation's event reaches it by name.
    BOOST_DESCRIBE_CLASS(UIInboxItemWidget, (UIScrollItem),
                         (Root, SelectedBackground, UnselectedBackground, FriendsPhotoGroup, ImageGroup, BadgeGroup,
                          Layout, FriendsPhoto, TexureImage, AtlasImage, DefaultIcon, badgeWidget, TitleTextSprite,
                          MessageTextSprite, InboxButton, RedButtonStyle, GreenButtonStyle, BlueButtonStyle,
                          HideController, HideAnimationComplete),
                         (), ())
};

} // namespace orvanta
