/*
 * Fills one row of the pass with a level: its reward cells, its number, the bar and the logos of
 * this and the next season. Refresh does the visible work at once, while logos load in a coroutine
 * that checks on return whether the row still shows the same data. A carousel that scales rows
 * calls the correction methods at the end, which rely on the positions measured in Initialize.
 * Before a row goes back to its pool, its level plate must be returned to it.
 */
#include "ui/pass/UIPassScrollItem.h"

#include "assets/remote/TextureDownloadManager.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/values/MathUtil.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/RectTransform.h"
#include "features/pass/OrvantaPassData.h"
#include "ui/forms/FormUtility.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Row = UIPassScrollItem;

static const Registered<Row> registered;

UIPassScrollItem::~UIPassScrollItem() = default;

void UIPassScrollItem::OnCreate() {
    UIScrollItem::OnCreate();
    Initialize();
}

void UIPassScrollItem::Initialize() {
    // Called from OnCreate and from Refresh, whichever comes first, but measures once. Later the
    // logo is resized and the cells are moved, so measuring again would take changed values for
    // the defaults.
    if (std::exchange(_initialized, true)) return;
    if (ThisSeasonIcon) _defaultLogoSize = ThisSeasonIcon->Rectangle().SizeDelta();
    _baseStartY = PassBaseItem->rectTransform().AnchoredPosition().y;
    _goldStartY = PassGoldItem->rectTransform().AnchoredPosition().y;
}

void UIPassScrollItem::Refresh(const Ref<IScrollItemData>& data) {
    UIScrollItem::Refresh(data);
    Initialize();
    const auto level = As<PassItemData>(data);
    // Data of another kind leaves the row's own parts unchanged.
    if (!level) return;
    const auto isReceived = [](const Ref<PassRewardData>& reward) {
        return reward && reward->status == PassRewardState::Received;
    };
    const PassItemRewards& rewards = level->Rewards;
    PassLevelBack->SetSprite(level->GoldenPassBought ? PassLevelBackGold : PassLevelBackSilver);
    PassLevel->SetText(std::to_string(level->RewardId));
    // The level plate disappears once the base or the golden reward is received, unless
    // NotHidePassLevel is set. The diamond reward has no say in it.
    PassLevelBack->GetSceneObject().SetActive(
        NotHidePassLevel || (!isReceived(rewards.PassRewardBase) && !isReceived(rewards.PassRewardGolden)));
    PassBaseItem->RefreshItem(rewards.PassRewardBase, /*hasGoldPass=*/false);
    PassGoldItem->RefreshItem(rewards.PassRewardGolden, /*hasGoldPass=*/false);
    if (PassDiamondItem) PassDiamondItem->RefreshItem(rewards.PassRewardDiamond, /*hasGoldPass=*/false);
    ShowLogo(level->ThisSeasonLogo, level->LogosScale, ThisSeasonIcon, ThisSeasonIconGlow);
    ShowLogo(level->NextSeasonLogo, level->LogosScale, NextSeasonIcon, NextSeasonIconGlow);
    // Set for each level, not just for 1, because a reused row may have had its bar hidden by the
    // level before.
    if (HideFirstItemProgress) Progress->GetSceneObject().SetActive(level->RewardId != 1);
    Progress->SetProgress(level->ProgressData.ProgressValue);
    if (CanShowBuyProgress && BuyProgressButton) BuyProgressButton->SetActive(level->CanBuyProgress);
}

// ---- Logos

void UIPassScrollItem::ShowLogo(const OrvantaPassLogoData& logo, float scale, const Handle<RawImage>& image,
                                const Handle<SceneObject>& glow) {
    if (!image) return;
    // Hidden before loading, so that a reused row doesn't show the former level's logo meanwhile.
    // Without an address it stays hidden.
    image->GetSceneObject().SetActive(false);
    if (glow) glow->SetActive(false);
    if (!logo.ImageUrl.empty()) LoadLogo(logo, scale, image, glow).Forget();
}

// The arguments are taken by value because ShowLogo doesn't wait: references could be dangling
// once the download resumes this coroutine.
Task<> UIPassScrollItem::LoadLogo(OrvantaPassLogoData logo, float scale, Handle<RawImage> image,
                                  Handle<SceneObject> glow) {
    const Handle<Row> self(this);
    // Remembered before the first wait, to be compared with the row's data after it.
    const Ref<IScrollItemData> shown = ScrollItemData;
    const Handle<Texture> picture =
        co_await StaticDependenciesHolder::TextureDownloadManager->Load(logo.ImageUrl, -1, -1, /*addToPool=*/true);
    // A picture under a name other than the requested address counts as a failed download too.
    if (!picture || picture->Name() != logo.ImageUrl) {
        zoLog::Warn("OrvantaPassHelper::DownloadSeasonLogo", "Failed to download season texture " + logo.ImageUrl);
        co_return;
    }
    if (!self || !image || self->ScrollItemData != shown) co_return; // The row may show another level by now.
    image->GetSceneObject().SetActive(true);
    image->SetTexture(picture);
    // Starts from the size measured at first and not from the current one, so scales don't pile up
    // from refresh to refresh. The next season's logo uses the same default.
    const Vector2 size =
        FormUtility::Adjust(self->_defaultLogoSize, {float(picture->Width()), float(picture->Height())});
    image->Rectangle().SetSizeDelta({size.x * logo.LogoScale, size.y * logo.LogoScale});
    image->Rectangle().SetLocalScale({scale, scale, scale});
    // The logo sets only its horizontal offset; the height it stands at comes from the layout.
    image->Rectangle().SetAnchoredPosition({logo.LogoOffsetX, image->Rectangle().AnchoredPosition().y});
    if (!glow) co_return;
    glow->SetActive(true);
    glow->GetTransform().SetLocalScale({scale, scale, scale});
}

// ---- A carousel makes the row in its middle larger; the cells keep their distance and the bar its length.

float UIPassScrollItem::GetHalfHeightByScale(float height, float scaleDiff) {
    // Half of what the cell grows by, divided by the scale because positions are set in the row's
    // scaled units. A height of 100 at 1.25 gives 25 * 0.5 / 1.25 = 10, which is 12.5 on screen. A
    // scale of 1 gives 0.
    return (height * scaleDiff - height) * 0.5f / scaleDiff;
}

void UIPassScrollItem::CorrectPosition(float currentScale, float defaultScale) {
    // A default scale of about 0 is taken as 1, to avoid dividing by zero.
    const float scaleDiff = currentScale / (MathUtil::Approximately(defaultScale, 0) ? 1 : defaultScale);
    const auto place = [scaleDiff](UIPassBaseItem& cell, float startY, float side) {
        RectTransform& rectangle = cell.rectTransform();
        const float shift = side * GetHalfHeightByScale(rectangle.LocalRect().height, scaleDiff);
        // Dividing the start by the scale cancels the row's growth, and the shift makes room for
        // the larger cell. For a start of 200, a height of 100 and 1.25 this is 160 + 10 = 170, or
        // 212.5 on screen: with a centred pivot the lower edge stays at 150.
        rectangle.SetAnchoredPosition({rectangle.AnchoredPosition().x, startY / scaleDiff + shift});
    };
    place(*PassBaseItem, _baseStartY, 1);
    place(*PassGoldItem, _goldStartY, -1);
    // Shrinks the bar's root as the row grows: a row at 1.2 gives 0.8.
    const float scale = 2 - currentScale;
    if (ProgressRoot) ProgressRoot->SetLocalScale({scale, scale, scale});
    if (!ProgressSlider) return;
    const Vector3 slider = ProgressSlider->LocalScale();
    // Only the length is stretched, by the difference of the scales: 1.2 against a default of 1
    // gives 1.2.
    ProgressSlider->SetLocalScale({currentScale - defaultScale + 1, slider.y, slider.z});
}

void UIPassScrollItem::CorrectItemPosition() {
    Transform& plate = PassLevelBack->GetTransform();
    // On the first call the plate moves out of the row to the row's own parent, so the row's scale
    // no longer affects it. The old parent is kept both for the way back and as the sign that the
    // move is done.
    if (!_levelParent) {
        _levelParent = plate.Parent();
        plate.SetParent(GetTransform().Parent(), /*keepWorld=*/true);
    }
    // Both now have the same parent, so the local position can be copied as it is; it has to be
    // repeated whenever the row moves.
    plate.SetLocalPosition(GetTransform().LocalPosition());
}

void UIPassScrollItem::BeforeReturnToPool() {
    // Without this the plate would stay behind in the list when the row is pooled. The exchange
    // clears the stored parent, so the next use detaches the plate anew, and a row that never
    // detached it does nothing.
    if (Transform* parent = std::exchange(_levelParent, {}).Get())
        PassLevelBack->GetTransform().SetParent(parent, /*keepWorld=*/false);
}

} // namespace orvanta
