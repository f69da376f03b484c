/*
 * Watches the changes of the world for cards, activates the first level of those whose fragments
 * are all held, and keeps the skin codes of the ones that succeeded. The codes wait in a set until
 * GetPreviewDataAndClear takes them out and asks the scripts how to present them. Activation thus
 * happens during the change signal, and the preview only when somebody fetches it.
 */
#include "features/skins/FragmentsObserver.h"

#include "app/signals/ApplyChangesSignal.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/SignalBus.h"
#include "features/skins/SkinsHelper.h"
#include "model/world/ChangeValue.h"
#include "model/world/Label.h"
#include "scripting/lua/LuaHelper.h"
#include "sync/commands/InventoryActions.h"
#include "ui/boxes/OpenObjectSetupData.h"

namespace orvanta {

struct OpenPreviewIcon {
    std::string IconId;
    BOOST_DESCRIBE_CLASS(OpenPreviewIcon, (), (IconId), (), ())
};

struct OpenPreviewData {
    std::string ModelPath;
    OpenPreviewIcon Icon;
    Label LabelText, NameText, DescriptionText;
    BOOST_DESCRIBE_CLASS(OpenPreviewData, (), (ModelPath, Icon, LabelText, NameText, DescriptionText), (), ())
};

FragmentsObserver::FragmentsObserver(SignalBus& signalBus) {
    signalBus.Subscribe<ApplyChangesSignal>(this, &FragmentsObserver::OnApplyChanges);
}

void FragmentsObserver::OnApplyChanges(const ApplyChangesSignal& signal) {
    std::set<int32_t> classes;
    // atoi gives 0 for text that doesn't start with a number, so such an object is skipped like a
    // change of another class. The set makes a card with several changes count once.
    for (const Ref<ChangeValue>& change : signal.Changes)
        if (const int32_t card = change->Class == "cards" ? std::atoi(change->Object.c_str()) : 0) classes.insert(card);
    for (const int32_t card : classes) {
        if (SkinsHelper::SkinFirstLevelActivatedFromCurrentWorld(card)) continue;
        // One missing fragment holds the card back: counts of 2, 0, 1 do, counts of 2, 1, 1 don't.
        if (std::ranges::any_of(SkinsHelper::GetCardFragments(card), [](int32_t held) { return held <= 0; })) continue;
        if (New<FirstSkinActivationAction>(card)->ExecuteAction())
            _activatedCodes.insert(SkinsHelper::GetSkinCode(IntKey(card)));
    }
}

std::vector<OpenObjectSetupData> FragmentsObserver::GetPreviewDataAndClear() {
    std::vector<OpenObjectSetupData> entries;
    // The set is emptied before the scripts are called, so a second fetch doesn't show the same
    // card again.
    for (const int32_t code : std::exchange(_activatedCodes, {})) {
        const auto answer = StaticDependenciesHolder::LuaHelper->CallFunction<OpenPreviewData>("zo.getPreviewData",
                                                                                               LuaHelper::Twice(code));
        // Without an answer the entry is still added, with empty texts.
        const OpenPreviewData card = answer.value_or(OpenPreviewData{});
        entries.push_back({.UpLabelText = card.LabelText.Text(),
                           .BottomLabelText = card.NameText.Text(),
                           .DescriptionText = card.DescriptionText.Text(),
                           .FallbackTTSCode = card.DescriptionText.Key,
                           .Renderer3DPathForModel = card.ModelPath,
                           .ObjectIcon = card.Icon.IconId});
    }
    return entries;
}

} // namespace orvanta
