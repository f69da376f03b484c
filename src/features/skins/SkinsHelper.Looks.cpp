// This file tells how cards and harvesters look.

#include "features/skins/SkinsHelper.h"
#include "config/ConfigLoader.h"
#include "config/Names.h"
#include "core/log/zoLog.h"
#include "engine/base/text/Format.h"
#include "features/skins/CardsHelper.h"
#include "features/upgrade/CardConfigs.h"
#include "localisation/L10N.h"
#include "model/world/LibModel.h"
#include "render/pools/ObjectsPool.h"
#include "ui/forms/FormUtility.h"
#include "ui/skins/UISegmentedCardWidget.h"

namespace orvanta {

using cards::Configs;

// The text comes from the localisation, and its places are filled from the card of the owned
// level, or of the first level if the skin is not owned. The card itself lists which of its fields
// to use, and a field that is a list takes several places. Fields holding 5 and [10, 20] thus fill
// three places with 5, 10 and 20, so the order of the listed keys must match the text.
std::string SkinsHelper::GetCardDescription(int32_t cardClassId) {
    const std::string text = L10N::GetCardDescription(cardClassId);
    const Dictionary* card =
        Configs().GetConfigCardByCode(GetSkinCode(cardClassId, /*returnFirstLevelIfZero=*/true, /*checkVisit=*/true));
    std::vector<std::string> values;
    for (const std::string& key : DictionaryUtils::GetListOrEmpty(card, "skin_info_format_params_props")) {
        const Value& value = (*card)[key];
        if (const List* several = value.AsList())
            for (const Value& each : *several) values.push_back(each.ToText());
        else if (!value.IsNone())
            values.push_back(value.ToText());
    }
    std::string filled;
    // With no values the text is returned as it stands, without a pass through the formatter.
    if (values.empty()) return text;
    if (TryFormatList(filled, text, std::vector<FormatArg>(values.begin(), values.end()))) return filled;
    zoLog::Error("SkinsHelper", Format("The description of card {0} does not fit its values", cardClassId));
    return text;
}

// The icon is read from the first level's card, so it stays the same as the skin rises. Class 7
// without an icon_id gives "7".
std::string SkinsHelper::GetCardIconId(int32_t classId) {
    const std::string icon = DictionaryUtils::GetStringOrEmpty(GetFirstLevelCardConfigByClassId(classId), "icon_id");
    return icon.empty() ? std::to_string(classId) : icon;
}

// A missing or unknown rarity name counts as Common.
RarityType SkinsHelper::GetCardRarityByCardCode(int32_t cardCode) {
    return EnumNamed<RarityType>(DictionaryUtils::GetStringOrEmpty(Configs().GetConfigCardByCode(cardCode), "rarity"))
        .value_or(RarityType::Common);
}

std::string_view SkinsHelper::GetRarityBorderId(int32_t cardCode) {
    return EnumUtils::GetBorderSpriteId(GetCardRarityByCardCode(cardCode));
}

// Segments follow the fragment numbers, which start at 1, so a fragmentNum of 0 highlights none.
// With counts 4, 4, 0, 0, 0 and 4 needed, the first two segments are available.
void SkinsHelper::CardIconSetup(UISegmentedCardWidget* icon, int32_t cardClassId, int32_t fragmentNum) {
    if (!icon) return;
    const int32_t needed = GetFragmentsToNextLevel(cardClassId);
    std::vector<FragmentModel> segments;
    for (const int32_t count : GetCardFragments(cardClassId))
        segments.push_back({.Highlight = int32_t(segments.size()) + 1 == fragmentNum, .Avalible = count >= needed});
    icon->Setup(GetCardIconId(cardClassId), segments);
}

// The result tells whether there was an image to set, not whether a sprite was found for it.
bool SkinsHelper::CardRarityBorderSetup(Image* borderImage, int32_t cardCode) {
    if (borderImage) FormUtility::SetImageFromAtlas(borderImage, GetRarityBorderId(cardCode));
    return borderImage != nullptr;
}

void SkinsHelper::CardRarityBorderSetup(UISegmentedCardWidget* icon, int32_t cardClassId) {
    if (!icon) return;
    // The first card found decides the rarity, and a class without cards leaves the border as it
    // was.
    const std::vector<CardItem> found = Holder::CardsHelper->GetCards(cardClassId);
    if (!found.empty()) icon->SetBorderImageByCardRarity(found.front().Rarity);
}

std::string SkinsHelper::GetHarvesterPath(int32_t harvesterCode) {
    return "Harvesters/UIFormPackInfo/" + GetHarvesterModelName(harvesterCode, /*shop=*/false);
}

std::string SkinsHelper::GetHarvesterShopPath(int32_t harvesterCode) {
    return "Harvesters/Shop/" + GetHarvesterModelName(harvesterCode, /*shop=*/true);
}

// The path and the token are taken by value because the coroutine outlives the callers, which
// return its task at once; a reference to their temporary path would dangle. An empty handle is
// passed on without being activated.
static Task<Handle<SceneObject>> Pooled(std::string path, CancellationToken token, bool forRenderer) {
    const Handle<SceneObject> model = co_await ObjectsPool::instance().request_obj_instance_async(
        std::move(path), "", {}, {}, ObjectPrefabType::Unknown, token, {}, forRenderer);
    if (model) model->SetActive(true);
    co_return model;
}

Task<Handle<SceneObject>> SkinsHelper::GetHarvesterModel(int32_t harvesterCode, CancellationToken token,
                                                         bool forRenderer) {
    return Pooled(GetHarvesterPath(harvesterCode), token, forRenderer);
}

Task<Handle<SceneObject>> SkinsHelper::GetHarvesterShopModel(int32_t harvesterCode, CancellationToken token,
                                                             bool forRenderer) {
    return Pooled(GetHarvesterShopPath(harvesterCode), token, forRenderer);
}

// The prefab type is the one that Pooled asks with.
void SkinsHelper::ReleaseHarvesterModel(SceneObject* harvester, int32_t) {
    ObjectsPool::instance().disable_obj(harvester, ObjectPrefabType::Unknown, /*forceDelete=*/false);
}

int32_t SkinsHelper::GetTasksAvailableChanges() {
    return Holder::LibModel->GetOurOrVisitValue(WorldSections::User, "stats", "tasks_changes");
}

} // namespace orvanta
