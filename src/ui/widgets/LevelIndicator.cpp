/*
 * Draws a row of level marks for two components. LevelIndicator is refreshed by a direct call and
 * LevelIndicatorView when its bound value changes, and both pass themselves to DrawMarks, which
 * relies on their fields having the same names.
 */
#include "ui/widgets/LevelIndicator.h"

#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "ui/controls/UIExtentions.h"
#include "ui/forms/FormUtility.h"

namespace orvanta {

static const Registered<LevelIndicator> indicator;
static const Registered<LevelIndicatorView> view;

static void DrawMarks(const auto& row, const LevelIndicatorData& data) {
    using enum LevelIndicatorData::Modes;
    const bool isUpgrade = data.Mode == UpgradeMode || data.Mode == UpgradeModeDontShowLockedLevels;
    const bool hidesLocked = data.Mode == DontShowLockedLevels || data.Mode == UpgradeModeDontShowLockedLevels;
    for (int32_t i = 0; i < std::ssize(row.items); ++i) {
        // At level 3 of 5 in an upgrade mode, marks 0 and 1 are unlocked, mark 2 is the next one,
        // and 3 and 4 are locked. At level 0 no mark is the next one.
        const bool isLit = i < data.Level, isNext = isUpgrade && i == data.Level - 1;
        FormUtility::SetImageFromAtlas(row.items[i].Get(), isNext  ? row.levelNeedUnlockSpriteId
                                                           : isLit ? row.levelUnlockedSpriteId
                                                                   : row.levelLockedSpriteId);
        // Set either way, so that a mark hidden earlier comes back when the level rises.
        row.items[i]->GetSceneObject().SetActive(isLit || !hidesLocked);
    }
}

void LevelIndicator::Refresh(const Data& data) {
    DrawMarks(*this, data);
}

void LevelIndicator::SetGrayScale(bool gray) {
    for (const Handle<Image>& item : items) UIExtentions::SetGrayScale(item.Get(), gray);
}

void LevelIndicatorView::OnValueChanged(const Data& value) {
    if (HasViewModel()) DrawMarks(*this, value);
}

} // namespace orvanta
