/*
 * Turns a flat map of parameters into the state of an AsteroidBubble, and fills the simpler
 * bubbles from given texts. ApplyParams leads the way: FillFormatParameters collects the values,
 * the texts are formatted with them, SetupButtons and SetupAvatarIcon store what is there, and
 * SetSelected comes last because it decides from those flags what is seen. An online avatar
 * arrives later through DownloadImage, which shows it if its token still holds.
 */
#include "visuals/campaign/AsteroidBubble.h"

#include "app/root/AppGlobalState.h"
#include "assets/remote/TextureDownloadManager.h"
#include "assets/resources/CdnDnsFallback.h"
#include "battle/asteroids/Asteroid.h"
#include "config/Feature.h"
#include "config/texts/AsteroidBubbleConstants.h"
#include "config/texts/DialogStrings.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Strings.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Resources.h"
#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/RectTransform.h"
#include "localisation/L10N.h"
#include "platform/account/UserInfo.h"
#include "sync/commands/AsteroidActions.h"
#include "ui/controls/UIExtentions.h"
#include "ui/controls/ZOBtnStyle.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/motion/EnableDisableAnimations.h"
#include "ui/text/ZoText.h"
#include "visuals/bubbles/BubblesRotation.h"
#include "visuals/controllers/ViewTools.h"
#include <regex>

namespace orvanta {

using Keys = GetAsteroidGUIParamsAction;

static const AllRegistered<AsteroidBubble, AsteroidBubbleBase, OneButtonAsteroidBubble, BlackHoleBubble,
                           GalacticPortBubble, DeepIntegrationBubble>
    registered;

namespace {

// One value before translation. Text() looks it up as a key if Localize is set, and otherwise
// gives it as it is.
struct ParamsGroup {
    std::string Value;
    bool Localize = false;
    std::string Text() const { return Localize ? L10N::GetLocalizedL10NInfo(Value) : Value; }
};

// A hint may speak of the visited player, and of an asteroid by the name that its owner gave it.
void PutInName(ParamsGroup& parameter) {
    static const std::regex asteroid(R"(asteroid_(\d+))");
    std::smatch found;
    // Assigning a fresh group also resets Localize, so a name put in here is not looked up as a
    // translation key.
    if (parameter.Value == "player_name") {
        parameter = {Holder::UserInfo->visitUserName};
    } else if (std::regex_search(parameter.Value, found, asteroid)) {
        // "asteroid_12" gives the code 12. A number too long to parse counts as code 0, and if no
        // id is found the value stays as it was.
        const std::string id = Asteroid::GetAsteroidIdByCode(Strings::ParseInt(found.str(1)).value_or(0));
        if (!id.empty())
            parameter = {Asteroid::GetAsteroidNameByID(id, Holder::AppGlobalState->AppState == AppState::Visit)};
    }
}

// False means that there is no image, no icon id or no such sprite; the image then keeps the
// sprite it had.
bool ShowAvatar(const Handle<Image>& image, std::string_view iconId) {
    const Handle<Sprite> sprite =
        image && !iconId.empty() ? Resources::Load<Sprite>(Format("Tutorial/Icons/ui_{0}", iconId)) : nullptr;
    if (sprite) image->SetSprite(sprite);
    return bool(sprite);
}

// Animations take precedence, and the object with the buttons is then left alone. It is switched
// directly if there are none.
void ShowButtons(const Handle<EnableDisableAnimations>& animations, SceneObject* buttons, bool shown) {
    if (animations) {
        if (shown) return animations->Show();
        return animations->Hide();
    }
    if (buttons) buttons->SetActive(shown);
}

} // namespace

AsteroidBubble::AsteroidBubble() = default;
AsteroidBubble::~AsteroidBubble() = default;

void AsteroidBubble::OnRemoved() {
    BubblesRotation::Detach(*this);
}

AsteroidBubble::FormatParameters AsteroidBubble::FillFormatParameters(const Dictionary& parameters) {
    // For "button.text.g2.param_1", part 1 is "button.text", part 2 ".g2", part 4 the 2 and part 5
    // the 1. Part 3 is the "l" of the group and part 6 the ".l" at the end. The first part matches
    // as little as it can, or it would swallow the optional group.
    static const std::regex grammar(R"(^(.*?)(\.g(l)?(\d+))?\.param_(\d+)(\.l)?)");
    std::map<std::string, std::map<int32_t, ParamsGroup>> plain, joined;
    for (const auto& [key, value] : parameters) {
        std::smatch parts;
        if (key.find(".param_") == std::string::npos || !std::regex_search(key, parts, grammar)) continue;
        const ParamsGroup parameter{value.ToText(), parts[6].matched};
        // A piece is filed under the number of its group, a plain parameter under its own.
        const std::optional<int32_t> number = Strings::ParseInt(parts.str(parts[2].matched ? 4 : 5));
        if (!number) continue; // It is longer than any number of a value.
        if (!parts[2].matched) {
            plain[parts.str(1)][*number] = parameter;
            continue;
        }
        ParamsGroup& group = joined[parts.str(1)][*number];
        // Each piece is translated by its own mark before it is joined, and the whole once more if
        // a piece had the "l" of the group. The pieces follow each other in the order in which the
        // dictionary gives its keys.
        group.Value += parameter.Text();
        group.Localize = group.Localize || parts[3].matched;
    }
    // Joined values enter last, so they replace a plain value of the same key and number.
    for (const auto& [key, groups] : joined)
        for (const auto& [number, group] : groups) plain[key][number] = group;
    FormatParameters texts;
    for (auto& [key, groups] : plain) {
        // The map yields the numbers in ascending order, whatever the order of the keys. A missing
        // number leaves no gap: values 0 and 2 end up at places 0 and 1.
        for (auto& [number, group] : groups) {
            if (key == Keys::ParamHint) PutInName(group);
            texts[key].push_back(group.Text());
        }
    }
    return texts;
}

void AsteroidBubble::ApplyParams(const Dictionary& parameters) {
    FormatParameters values = FillFormatParameters(parameters);
    const auto textOf = [&](std::string_view key) {
        const std::string text = DictionaryUtils::GetStringOrEmpty(&parameters, key);
        // An absent text stays empty and is not formatted. The lookup adds an empty list for a
        // text without values.
        return text.empty() ? text : L10N::Format(text, values[std::string(key)]);
    };
    const std::string hint = textOf(Keys::ParamHint);
    const std::string color = Strings::Lower(DictionaryUtils::GetStringOrEmpty(&parameters, Keys::ParamButtonColor));
    _hintIsActive = !hint.empty();
    _hintOnSelectedOnly = DictionaryUtils::GetBoolOrDefault(&parameters, Keys::ParamHintShowOnSelectedOnly, false);
    Hint->SetText(hint);
    for (Image* part : {HintGroup->GetComponent<Image>(), HintArrowImage.Get()})
        if (part) part->SetColor(color == Keys::RedColor ? EnemyHintColor : DefaultHintColor);
    SetupButtons(parameters, textOf(Keys::ParamButtonText), color);
    SetupAvatarIcon(DictionaryUtils::GetStringOrEmpty(&parameters, Keys::ParamAvatarIconId),
                    DictionaryUtils::GetStringOrEmpty(&parameters, Keys::ParamAvatarIconUrl));
    // The selection itself is unchanged; the call applies the new flags to the hint and the button
    // groups.
    SetSelected(_selected);
}

void AsteroidBubble::SetupButtons(const Dictionary& parameters, const std::string& text, std::string_view color) {
    // The list is rebuilt with each setup, the optional button first and the change of base
    // second, each only if it is active.
    _actions.clear();
    _optionalButtonIsActive = !text.empty();
    // A missing value or one that is no number counts as 0, and so leaves the second button off.
    _optionalButton2IsActive =
        Strings::ParseInt(DictionaryUtils::GetStringOrEmpty(&parameters, Keys::ParamBaseChangeAllowed)).value_or(0) > 0;
    OptionalButton->SetText(text);
    if (_optionalButtonIsActive) {
        const bool gray = DictionaryUtils::GetBoolOrDefault(&parameters, Keys::ParamButtonGrayscale, false);
        OptionalButton->SetStyle(color == Keys::RedColor    ? RedOptionalButtonStyle
                                 : color == Keys::BlueColor ? BlueOptionalButtonStyle
                                                            : GreenOptionalButtonStyle);
        // Set in both cases, so that a bubble filled again loses the gray of its former
        // parameters.
        UIExtentions::SetGrayScale(OptionalButton.Get(), gray);
        _actions.push_back({text,
                            gray,
                            {this, &AsteroidBubble::OptionalButtonClicked},
                            DictionaryUtils::GetStringOrEmpty(&parameters, Keys::ParamActionIconId)});
    }
    if (!_optionalButton2IsActive) return;
    const std::string change(GlobalConstants::AsteroidBubbleConstants::ChangePirateBase.Text());
    OptionalButton2->SetText(change);
    _actions.push_back({change,
                        /*Disabled=*/false,
                        {this, &AsteroidBubble::OptionalButton2Clicked},
                        "ui_bbl_action_change_pirate_base"});
}

void AsteroidBubble::SetSelected(bool selected) {
    _selected = selected;
    BubblesRotation::SetInFront(*this, selected);
    // With this feature on, both buttons stay hidden even on a selected bubble, while Actions()
    // still lists them.
    const bool hasButtons = selected && !Feature::AsteroidsSelectActions();
    Switch(Button2Group, hasButtons && _optionalButton2IsActive);
    ShowButtons(enableDisableAnimations, &OptionalButton->GetSceneObject(), hasButtons && _optionalButtonIsActive);
    Switch(HintGroup, _hintIsActive && (selected || !_hintOnSelectedOnly));
}

void AsteroidBubble::SetupAvatarIcon(const std::string& iconId, const std::string& url) {
    // The slot is restarted even if no download follows, since each setup makes the picture of an
    // earlier one outdated.
    const CancellationToken token = _download.Restart({DestroyToken()});
    // An icon id wins over the address, which must be an HTTP one and needs a raw image to be
    // shown in.
    const bool isOnline = AvatarTexureImage && iconId.empty() && CdnDnsFallback::IsHttp(url);
    if (AvatarImage) AvatarImage->GetSceneObject().SetActive(!isOnline);
    if (AvatarTexureImage) AvatarTexureImage->GetSceneObject().SetActive(isOnline);
    // A local icon is visible at once if its sprite exists. For an online one the group stays
    // hidden until DownloadImage has the picture, so no empty frame shows.
    Switch(AvatarGroup, !isOnline && ShowAvatar(AvatarImage, iconId));
    if (isOnline) DownloadImage(url, token).Forget();
}

// The address and token are taken by value because the coroutine lives on after the caller's
// strings are gone.
Task<> AsteroidBubble::DownloadImage(std::string url, CancellationToken token) {
    const Vector2 size = AvatarTexureImage->GetComponent<RectTransform>()->SizeDelta();
    // Fractions are cut off and a side below one pixel becomes -1: 128.7 gives 128, and 0.4 gives
    // -1.
    const auto pixels = [](float side) { return side >= 1 ? static_cast<int32_t>(side) : -1; };
    const Handle<Texture> picture =
        co_await Holder::TextureDownloadManager->Load(url, pixels(size.x), pixels(size.y), /*addToPool=*/true);
    // The token is checked first, before any member is touched, because the bubble may have been
    // removed or given another avatar during the wait. The name must match the address, so another
    // picture is not shown.
    if (token.IsCancelled() || !picture || picture->Name() != url) co_return;
    AvatarTexureImage->SetTexture(picture);
    Switch(AvatarGroup, true);
}

// ---- The bubbles of the other objects

AsteroidBubbleBase::AsteroidBubbleBase() = default;
AsteroidBubbleBase::~AsteroidBubbleBase() = default;

// Unlike AsteroidBubble, the hint follows the selection alone, with no flags from parameters.
void AsteroidBubbleBase::SetSelected(bool selected) {
    _selected = selected;
    BubblesRotation::SetInFront(*this, selected);
    ShowButtons(Animations, ButtonGroup.Get(), selected);
    Switch(HintGroup, selected);
}

OneButtonAsteroidBubble::OneButtonAsteroidBubble() = default;
OneButtonAsteroidBubble::~OneButtonAsteroidBubble() = default;

// The hint comes as a translation key, while the label is text ready for display.
void OneButtonAsteroidBubble::Show(std::string_view hintKey, std::string_view label) {
    Hint->SetText(L10N::GetLocalizedL10NInfo(hintKey));
    OpenButton->SetText(label);
    for (const Handle<Image>& part : {HintBorderImage, HintArrowImage})
        if (part) part->SetColor(DefaultHintColor);
}

void BlackHoleBubble::RefreshBubble() {
    Show("bbl_name_black_hole", GlobalConstants::DialogStrings::BlackHoleHome.Text());
}

void GalacticPortBubble::RefreshBubble() {
    Show("shop_item_32100", GlobalConstants::DialogStrings::Open.Text());
}

DeepIntegrationBubble::DeepIntegrationBubble() = default;
DeepIntegrationBubble::~DeepIntegrationBubble() = default;

void DeepIntegrationBubble::RefreshBubble(std::string_view hint, std::string_view button1Text,
                                          std::string_view button2Text, bool button1Grayscale, bool button2Grayscale) {
    Hint->SetText(hint);
    Button1->SetText(button1Text);
    Button2->SetText(button2Text);
    UIExtentions::SetGrayScale(Button1.Get(), button1Grayscale);
    UIExtentions::SetGrayScale(Button2.Get(), button2Grayscale);
}

// The result is dropped: without a sprite for the id, the image keeps the one it had.
void DeepIntegrationBubble::SetupAvatarIcon(std::string_view paramAvatarIconId) {
    ShowAvatar(AvatarImage, paramAvatarIconId);
}

} // namespace orvanta
