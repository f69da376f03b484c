/*
 * Draws one reward cell of the pass from its data and status. RefreshItem leads: it stores the
 * state, sets the icon, plate and shade, switches all logical groups off and lets ShowState enable
 * the one that fits. A cell can be refreshed with other data, so the steps turn parts off as well
 * as on. PlayClaimAnimation works from the stored Data and leaves the state alone. A wrapper
 * around a gold cell and a progress bar complete the set.
 */
#include "ui/pass/UIPassBaseItem.h"

#include "config/texts/PassConstants.h"
#include "core/collections/Extentions.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/values/MathUtil.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "features/boxes/UniversalBoxHelper.h"
#include "features/pass/OrvantaPassData.h"
#include "features/pass/OrvantaPassHelper.h"
#include "features/skins/SkinsHelper.h"
#include "ui/boxes/UniversalBox.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/UICanvas.h"
#include "ui/inventory/UIInventoryItemAnimationController.h"
#include "ui/pass/UIPassRewardAnimationItemController.h"
#include "ui/text/ZoText.h"
#include "ui/widgets/UISelectableItem.h"

namespace orvanta {

using Texts = GlobalConstants::PassConstants;
using Type = PassRewardType;

static const Registered<UIPassBaseItem> cell;
static const Registered<UIPassGoldItem> goldCell;
static const Registered<UIActivateGoldPassPassGoldItem> listCell;
static const Registered<UIPassItemProgress> bar;

template <class T> static void Show(const Handle<T>& part, bool shown) {
    if (part) part->GetSceneObject().SetActive(shown);
}

// An empty text hides the part instead of showing a blank one, and the old string stays in it.
static void ShowText(const Handle<ZoText>& part, const std::string& text, bool wanted = true) {
    Show(part, wanted && !text.empty());
    if (part && wanted && !text.empty()) part->SetText(text);
}

UIPassBaseItem::~UIPassBaseItem() = default;

void UIPassBaseItem::OnCreate() {
    UIScrollItem::OnCreate();
    // SetupIcon resizes the icon, so the size from the scene is kept as the base for later
    // refreshes.
    if (Icon) _defaultIconSize = Icon->Rectangle().SizeDelta();
}

void UIPassBaseItem::Refresh(const Ref<IScrollItemData>& value) {
    UIScrollItem::Refresh(value);
    // With false here, a reward that is not available shows its lock unless it belongs to the free
    // line.
    RefreshItem(As<PassRewardData>(value), /*hasGoldPass=*/false);
}

void UIPassBaseItem::RefreshItem(const Ref<PassRewardData>& passData, bool hasGoldPass) {
    GetSceneObject().SetActive(bool(passData));
    // Set before the helpers run, because SetupIcon and ShowState read State and not the data's
    // status.
    State = passData ? passData->status : States::None;
    if (!passData) return;
    Data = passData;
    SetupIcon(*passData);
    SetupBack(*passData);
    SetupBlackoutSprite(*passData, State, /*firstNotMaxProgressItem=*/State == States::Available);
    // ShowState only enables groups, so the one from the previous state has to go first.
    DisableAllLogicalGroups();
    ShowState(*passData, hasGoldPass);
}

void UIPassBaseItem::ShowState(const PassRewardData& data, bool hasGoldPass) {
    if (State == States::None) return;
    // These two states cannot be pressed and leave the info button as it was.
    const bool isShownAlone = State == States::Received || State == States::BuyGoldPassInfo;
    EnableButton(!isShownAlone);
    if (State != States::Received) SetupCountName(data);
    if (!isShownAlone) ControlInfoButton(data);
    // Available is left out because SetupClaimButton sets the selection itself, by whether a claim
    // is possible.
    if (State != States::Available)
        ShowHideSelection(State == States::BuyGoldPassInfo && data.passType == PassItemType::Free);
    switch (State) {
    case States::NotAvailable:
        EnableLogicalGroup(LockedGroupId);
        return ControlIconLock(data.passType == PassItemType::Free, hasGoldPass);
    case States::Available:
        EnableLogicalGroup(NormalGroupId);
        return SetupClaimButton(data);
    case States::Received:
        EnableLogicalGroup(GotGroupId);
        if (ClaimedText) ClaimedText->SetText(Texts::Claimed.Text());
        return;
    case States::LockedWithoutGoldenPass:
        return EnableLogicalGroup(LockedNoGoldenPassBoughtGroupId);
    // BuyGoldPassInfo comes here: it looks normal but has no claim button.
    default:
        EnableLogicalGroup(NormalGroupId);
        if (GetButton) GetButton->SetActive(false);
        Show(CountV2Text, OrvantaPassHelper::PassV2());
        SetCountV2Text(data);
    }
}

void UIPassBaseItem::EnableButton(bool enabled) {
    if (!ItemButton) return;
    ItemButton->Setinteractable(enabled);
    ItemButton->DoStateTransition(enabled ? UISelectableItem::SelectionState::Normal
                                          : UISelectableItem::SelectionState::Disabled);
}

void UIPassBaseItem::SetupBack(const PassRewardData& data) {
    constexpr std::array<std::string_view, 3> plates{"ui_brd_plate_pass_blue", "ui_brd_plate_pass_yellow",
                                                     "diamond_reward_back"};
    // The pass type serves as an index, so the order of the plates must follow the enum. A value
    // past the last plate gives an empty name instead of reading outside the array.
    const auto line = size_t(data.passType);
    FormUtility::SetImageFromAtlas(Back.Get(), line < plates.size() ? plates[line] : "");
}

// ---- The icon

void UIPassBaseItem::SetupIcon(const PassRewardData& data) {
    // Rotation runs for dark matter only. Other types also get their angle set back, or a cell
    // that showed dark matter before would stay tilted.
    if (IconRotation) IconRotation->SetEnabled(data.type == Type::dark_matter);
    if (data.type != Type::dark_matter) Icon->GetTransform().SetLocalRotation({});
    // Starting from the scene's size keeps the size of an earlier crystal from carrying over.
    Vector2 size = _defaultIconSize;
    Show(Back, data.type != Type::card_full);
    Show(SkinIcon, false);
    Show(SkinBorder, false);
    // A full card shows its own picture and border in place of the icon, the plate and the rarity
    // mark.
    if (data.type == Type::card_full) {
        Show(Icon, false);
        Show(RarityActionIcon, false);
        SetupCard(data);
    } else {
        RewardIcon icon = data.GetIconId();
        // A box with a code takes the icon of its preview item instead of the general one; without
        // a preview the name is empty.
        if (data.type == Type::box && !data.code.empty()) {
            const auto preview = StaticDependenciesHolder::UniversalBoxHelper->GetUniversalBoxPreviewItem(data.code);
            icon.IconId = preview ? preview->iconName : "";
        }
        Show(Icon, FormUtility::SetImageFromAtlas(Icon.Get(), icon.IconId));
        const bool hasAction = data.type == Type::rarity && State != States::Received;
        Show(RarityActionIcon,
             hasAction && FormUtility::SetImageFromAtlas(RarityActionIcon.Get(), icon.RarityActionIcon));
        // The width follows the height to keep the proportions: a scene size of 100 by 80 and a
        // crystal height of 40 give 50 by 40. The test of size.y prevents a division by zero.
        if (icon.CrystalHeight > 0 && size.y > 0) size = {icon.CrystalHeight * size.x / size.y, icon.CrystalHeight};
    }
    Icon->Rectangle().SetSizeDelta(size);
}

void UIPassBaseItem::SetupCard(const PassRewardData& data) {
    // The number of the card is the name of its picture, and the border appears only together with
    // the picture.
    const bool found = FormUtility::SetImageFromAtlas(SkinIcon.Get(), std::to_string(data.Number()));
    Show(SkinIcon, found);
    Show(SkinBorder, found);
    if (found && SkinBorder) SkinsHelper::CardRarityBorderSetup(SkinBorder.Get(), data.Number());
}

void UIPassBaseItem::SetupBlackoutSprite(const PassRewardData& data, States state, bool firstNotMaxProgressItem) {
    // All shades go off first, so the early return leaves the cell clear and a change of type
    // leaves no second shade behind.
    SetBlackoutSpriteEnabled(data, false);
    Show(DarkMatterBlackoutSprite, false);
    if (firstNotMaxProgressItem) return;
    // Received rewards share the darker role of locked ones here: both take the locked colour, and
    // other states take the normal one.
    const bool isLocked = state == States::NotAvailable || state == States::Received;
    for (const Handle<Image>& shade : {BlackoutSprite, DarkMatterBlackoutSprite})
        if (shade) shade->SetColor(isLocked ? LockedStateLockedBackColor : NormalStateLockedBackColor);
    // A cell without a special shade for dark matter falls through to the ordinary one.
    if (data.type == Type::dark_matter && DarkMatterBlackoutSprite) return Show(DarkMatterBlackoutSprite, true);
    SetBlackoutSpriteEnabled(data, true);
}

void UIPassBaseItem::SetBlackoutSpriteEnabled(const PassRewardData& data, bool enabled) {
    // Cards use the skin shade only where the cell supports it; otherwise they share the common
    // shade. Whichever is not used is hidden.
    const bool isCard = SupportsSkinsBlackoutSprite && data.type == Type::card_full;
    Show(BlackoutSprite, enabled && !isCard);
    Show(SkinsBlackoutSprite, enabled && isCard);
}

// ---- Texts and marks

void UIPassBaseItem::SetupCountName(const PassRewardData& data) {
    const RewardTexts texts = data.GetCountAndName();
    const bool isCard = data.type == Type::card_full;
    ShowText(CountText, texts.Count);
    // The name goes to one of two labels, and the other is hidden.
    ShowText(CardNameText, texts.Name, isCard);
    ShowText(NameText, texts.Name, !isCard);
}

void UIPassBaseItem::SetupClaimButton(const PassRewardData& data) {
    // The Available state alone is not enough: this check decides on both the button and the
    // selection.
    const bool available = PassItemData::CheckClaimAvailableByRewardIdAndStars(&data).Result;
    if (GetButton) GetButton->SetActive(available);
    ShowHideSelection(available);
    if (available && GetButtonText) GetButtonText->SetText(Texts::Claim.Text());
}

void UIPassBaseItem::ControlIconLock(bool isFree, bool hasGoldPass) {
    Show(LockIcon, !isFree && !hasGoldPass);
}

void UIPassBaseItem::ControlInfoButton(const PassRewardData& data) {
    constexpr std::array explained{Type::dark_matter, Type::cards_chest, Type::card_full,
                                   Type::rarity,      Type::box,         Type::rest_point};
    Show(InfoButton, std::ranges::count(explained, data.type) > 0 || Extentions::IsCrystal(data.type));
}

void UIPassBaseItem::SetCountV2Text(const PassRewardData& data) {
    // A box with a count of 3 reads x3, while a count of 1 or another type clears the label.
    const bool counts = (data.type == Type::rarity || data.type == Type::box) && data.count >= 2;
    if (CountV2Text) CountV2Text->SetText(counts ? Format("x{0}", data.count) : "");
}

void UIPassBaseItem::ShowHideSelection(bool active) {
    for (const Handle<Graphic>& part : Selection)
        if (part) part->SetEnabled(active);
}

void UIPassBaseItem::PlayClaimAnimation(Callback<void()> completed) {
    // The animated item is moved under the canvas above this cell, if there is one; otherwise the
    // parent is null.
    const auto* canvas = GetSceneObject().GetComponentAbove<UICanvas>();
    RectTransform* parent = canvas ? RectTransform::Of(&canvas->GetTransform()) : nullptr;
    // A rarity has its own animation, which plays on the icon and replaces the general one.
    if (Data && Data->type == Type::rarity && InventoryItemAnimationController) {
        InventoryItemAnimationController->ParentToChange = parent;
        return InventoryItemAnimationController->Play(*Icon, std::move(completed));
    }
    // With nothing to play, the callback runs at once, so the caller is not left waiting.
    if (!AnimationController) return completed();
    AnimationController->ParentToChange = parent;
    AnimationController->CreateAndPlay(std::move(completed), "", /*returnOnlyStartToPlayAnimationCallback=*/false,
                                       /*withScaleItem=*/true);
}

// ---- The others

void UIActivateGoldPassPassGoldItem::Refresh(const Ref<IScrollItemData>& data) {
    UIScrollItem::Refresh(data);
    // The nested cell does the drawing; the wrapper only hands the data on.
    Item->RefreshBase(data);
}

void UIPassItemProgress::SetProgress(float progress) {
    // Zero needs a case of its own, since the minimum width below would show a piece of bar
    // without any progress.
    const bool isShown = !MathUtil::Approximately(progress, 0);
    Progress->GetSceneObject().SetActive(isShown);
    if (!isShown) return;
    const float height = Progress->Rectangle().SizeDelta().y;
    // With a minimum of 20 and a maximum of 200, progress of 0.05 gives 20 instead of 10, and 0.5
    // gives 100. Progress above 1 is not cut off here, so it makes the bar wider than the maximum.
    Progress->Rectangle().SetSizeDelta({std::max(MinProgresWidth, MaxProgresWidth * progress), height});
}

} // namespace orvanta
