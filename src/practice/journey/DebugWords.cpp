#include "core/services/StaticDependenciesHolder.h"
#include "debug/console/DebugHelper.h"
#include "engine/outside/ScriptHost.h"
#include "practice/journey/JourneyWords.h"

namespace orvanta {

// The rows of the whole debug menu in their order, without those that only lead to a section. The menu was opened once.
static std::vector<Ref<DebugItem>> Rows() {
    DebugHelper& menu = *StaticDependenciesHolder::DebugHelper;
    const DebugHelper::DebugSection* root = menu.GetDataOrRoot("");
    if (!root) throw Error("The debug menu was not opened.");
    return menu.FindDebugItems(root->Data, " ", /*includeCategories=*/false);
}

static Ref<DebugItem> Row(int32_t number) { // from 1 on; none: there are not so many
    const std::vector<Ref<DebugItem>> rows = Rows();
    return number <= int32_t(rows.size()) ? rows[size_t(number - 1)] : nullptr;
}

static const JourneyWords words([](ScriptHost& script) {
    script.SetFunction("debug_row", [](int32_t number) {
        const Ref<DebugItem> row = Row(number);
        return row ? row->Path + "/" + row->Name() : std::string();
    });
    script.SetFunction("press_debug_row", [](int32_t number) {
        const Ref<DebugItem> row = Row(number);
        if (!row) throw Error("The debug menu has no row " + std::to_string(number));
        for (int32_t press = 0; press < (row->IsCheckBox() ? 2 : 1); ++press) {
            row->CheckBoxValue = !row->CheckBoxValue;
            row->OnClick(row, row->Arg);
        }
    });
});

} // namespace orvanta
