// With these words a journey opens any card, without the way there.

#include "app/root/AppViews.h"
#include "battle/objects/MapObject.h"
#include "config/ConfigLoader.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Strings.h"
#include "engine/outside/ScriptHost.h"
#include "features/upgrade/CardConfigs.h"
#include "features/upgrade/InfoUpgradeSetup.h"
#include "model/world/ConfigSearchHelper.h"
#include "practice/journey/JourneyWords.h"
#include "practice/journey/ScreenChecks.h"
#include "tools/upgrade/AltarInfoTool.h"
#include "tools/upgrade/UpgradeBuildingTool.h"
#include "ui/infolines/UIFieldInfoWidget.h"
#include "ui/infolines/UILineScaleWidget.h"
#include "ui/text/ZoText.h"
#include "ui/upgrade/UIFormInfoAndUpgrade.h"
#include "views/base/BuilderMapView.h"

namespace orvanta {

namespace {

using Mode = UpgradeBuildingTool::OpenMode;

// It throws instead of giving null, so the functions below use the result without a check of their
// own.
BuilderMapView* Home() {
    if (BuilderMapView* view = Holder::AppViews->CityMapView()) return view;
    throw Error("The base is not shown");
}

// The tool becomes a child of the view's active tool, and nobody awaits it: the word returns while
// the card may still be opening.
void Open(Ref<ToolBase> tool) {
    Home()->ActiveTool()->AddChildTool(std::move(tool)).Forget();
}

bool HasCard(const Dictionary* config, bool info) {
    return Holder::InfoUpgradeSetup->FindByConfig(config, info, /*ccCannon=*/false, /*squadCannonMode=*/false) !=
           nullptr;
}

// It gives false and opens nothing when the map has no such object or, with the exception below,
// the object has no card of the wanted kind.
bool OpenBuildingCard(int32_t id, bool upgrade) {
    const Ref<MapObject> object(Home()->FindObjectById(id));
    if (!object) return false;
    const Dictionary* item = cards::Configs().GetConfigItemByCode(object->Code());
    // An upgrade needs both its own card and a next level. At the last level, where UpgradeTo is
    // 0, the info card can still open while the upgrade gives false. A heroplace skips both
    // checks.
    if (!object->IsHeroplace() && (!HasCard(item, !upgrade) || (upgrade && cards::Number(item, "UpgradeTo") == 0)))
        return false;
    Open(UpgradeBuildingTool::Create(Home(), object.get(), upgrade ? Mode::BuildingUpgrade : Mode::BuildingInfo));
    return true;
}

// It gives the code of the object's class at its first or last level.
int32_t CodeAtEnd(int32_t id, bool last) {
    const MapObject* object = Home()->FindObjectById(id);
    Dictionary* item = object ? cards::Configs().GetConfigItemByCode(object->Code()) : nullptr;
    if (!item) return 0;
    // The chain follows UpgradeTo to the last level or UpgradeFrom to the first. With levels 11,
    // 12 and 13, an object of code 12 gives 13 when last is true and 11 otherwise.
    return cards::Number(ConfigSearchHelper::GetBuildingConfigChain(last ? "UpgradeTo" : "UpgradeFrom", item), "code");
}

// The object alone takes on another level: neither the world nor the map hears of it.
void PretendCode(int32_t id, int32_t code) {
    MapObject* object = Home()->GetObjOrAsteroidById(id);
    if (!object) return;
    object->SetCode(code);
    // Code and properties change together, or the object would keep the values of its old level
    // under the new code.
    object->SetProperties(cards::Configs().GetConfigItemByCode(code));
}

// It names what the open card lacks: the name or value of a row, or a text. Nothing is worth a row for a value of 0.
std::string EmptyRows() {
    std::string found;
    const SceneObject& card = ScreenChecks::Required("UIFormInfoAndUpgrade");
    const auto check = [&found](const ZoText& name, const ZoText& value) {
        // Whole texts are compared: a row "Damage" with the value "0" is reported as "[Damage:
        // 0]", while "10" or "0/5" passes.
        if (name.GetText().empty() || value.GetText().empty() || value.GetText() == "0" || value.GetText() == "0%")
            found += Format("[{0}: {1}]", name.GetText(), value.GetText());
    };
    for (const auto* row : card.GetComponentsBelow<UIFieldInfoWidget>(Search::ActiveOnly))
        check(*row->Label, *row->Counter);
    for (const auto* row : card.GetComponentsBelow<UILineScaleWidget>(Search::ActiveOnly)) {
        check(*row->RightUpperLabelTextSprite, *row->RightLowerCounterTextSprite);
        const LineScaleInfoData* popup = row->Data() ? row->Data()->PopupInfoData.get() : nullptr;
        if (popup && popup->ShowPopupWithCounterTextValue() && popup->CounterTextValue == popup->ForceCounterTextValue)
            found += Format("[no text {0}]", popup->ForceCounterTextValue);
    }
    const std::string& description = card.GetComponent<UIFormInfoAndUpgrade>()->CurrentObjectDescription;
    // A description that is a mere number counts as a missing text: "512" is reported as "[no text
    // 512]".
    if (Strings::ParseInt(description)) found += Format("[no text {0}]", description);
    return found;
}

// It goes through the first and last levels of the units and perks that have a card, and gives 0 after the last one.
int32_t NextUnitWithCard(int32_t after) {
    // 0 stands for "none yet". Both sections are searched in full for the smallest code above the
    // given one, so their order doesn't matter. If 300, 120 and 150 qualify, next becomes 300,
    // then 120, and stays there; the following call, with 120, gives 150.
    int32_t next = 0;
    for (const std::string_view section : {"units", "units_specials"}) {
        for (const auto& [key, entry] : *Holder::ConfigLoader->Section({section})) {
            const Dictionary* unit = entry.AsDictionary();
            const int32_t code = cards::Number(unit, "code");
            const bool isAtAnEnd = cards::Number(unit, "level") == 1 || cards::Number(unit, "UpgradeTo") == 0;
            // The card is looked up last, and so just for codes that would improve the result.
            if (code > after && (next == 0 || code < next) && isAtAnEnd && HasCard(unit, /*info=*/true)) next = code;
        }
    }
    return next;
}

bool OpenUnitCard(int32_t code, int32_t laboratoryId) {
    const Ref<MapObject> laboratory(Home()->FindObjectById(laboratoryId));
    const Dictionary* unit = cards::Configs().GetConfigAllUnitsByCode(code);
    // Only an upgrade can be refused. An id that the map doesn't know counts as no laboratory, and
    // then the info card is opened without these checks.
    if (laboratory && (cards::Number(unit, "UpgradeTo") == 0 || !HasCard(unit, /*info=*/false))) return false;
    Open(UpgradeBuildingTool::Create(Home(), laboratory.get(), laboratory ? Mode::UnitPerkUpgrade : Mode::UnitPerkInfo,
                                     {.UnitOrPerkCode = code}));
    return true;
}

// Journey::Play runs this function through JourneyWords::All(), before it loads the Lua files that
// build on such words.
const JourneyWords words([](ScriptHost& script) {
    script.SetFunction("open_building_card", [](int32_t id, bool upgrade) { return OpenBuildingCard(id, upgrade); });
    script.SetFunction("code_at_end", [](int32_t id, bool last) { return CodeAtEnd(id, last); });
    script.SetFunction("pretend_code", [](int32_t id, int32_t code) { PretendCode(id, code); });
    script.SetFunction("empty_rows", [] { return EmptyRows(); });
    script.SetFunction("next_unit_with_card", [](int32_t after) { return NextUnitWithCard(after); });
    script.SetFunction("open_unit_card", [](int32_t code, int32_t laboratoryId) { // Without one, it only informs.
        return OpenUnitCard(code, laboratoryId);
    });
    script.SetFunction("open_altar", [] { Open(AltarInfoTool::Create(Home())); });
});

} // namespace

} // namespace orvanta
