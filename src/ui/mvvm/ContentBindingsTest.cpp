/*
 * Checks the templates among the assets against the code that they are bound to. One test loads
 * the scene objects under /templates/, walks their components and asks the view model service
 * whether the bound model has the named property or method. The other loads the template files for
 * what that puts into the log, and measures their lines. Mistakes are gathered instead of ending a
 * test at the first one, so a single run lists them together.
 */
#include "engine/scene/Resources.h"
#include "engine/scene/assets/AssetStore.h"
#include "engine/ui/UiTest.h"
#include "ui/mvvm/BindingCallbacks.h"
#include "ui/mvvm/ViewModelService.h"
#include "ui/mvvm/views/ScrollViews.h"
#include "ui/mvvm/views/TextViews.h"

namespace orvanta {

using ContentBindingsTest = UiTest;

// Gives the property bindings of a component. Of these kinds of view, MultiTextView alone can have
// several. Other components give an empty list, so nothing is checked for them; callbacks are
// handled apart because they name methods.
static std::vector<BindingParameters> BindingsOf(const Component& component) {
    if (const auto* view = dynamic_cast<const ValueView*>(&component)) return {view->BindingParameters};
    if (const auto* items = dynamic_cast<const ItemsView*>(&component)) return {items->BindingParameters};
    if (const auto* scroll = dynamic_cast<const ScrollItemDataView*>(&component)) return {scroll->BindingParameters};
    if (const auto* text = dynamic_cast<const MultiTextView*>(&component)) return text->BindingParameters;
    return {};
}

// A misspelt name shows on the screen alone: as something that stays empty, or a button that does nothing.
TEST_F(ContentBindingsTest, TemplatesNameMembersThatTheirModelsHave) {
    const ViewModelService& service = ViewModelService::Instance();
    int32_t checked = 0;
    // The lookup comes in as a pointer to a member function, so that properties and methods share
    // the same rules and texts.
    const auto check = [&](const Component& component, const Handle<ViewModelHolderBase>& holder,
                           const std::string& target, auto has) {
        const std::string place =
            component.GetSceneObject().Path() + " " + std::string(ClassInfo::Of(component).Name());
        // Counted before the early returns, so parts that are left unbound count as well.
        ++checked;
        if (!holder && target.empty()) return; // Whoever uses this part binds it.
        if (!holder) return void(ADD_FAILURE() << place << " names no holder");
        EXPECT_TRUE((service.*has)(holder->ModelType(), target)) << place << " is bound to " << target;
    };
    for (const std::string& path : AssetStore::Paths()) {
        if (AssetStore::Files(path)->front().Path.find("/templates/") == std::string::npos) continue;
        const auto* top = Resources::Load<SceneObject>(path);
        if (!top) continue;
        // Inactive elements are searched too, or bindings in parts that start hidden would go
        // unchecked.
        for (const Component* component : top->GetComponentsBelow<Component>(Search::WithInactive)) {
            for (const BindingParameters& binding : BindingsOf(*component))
                check(*component, binding.ModelHolderBase, binding.Target, &ViewModelService::HasProperty);
            if (const auto* callback = dynamic_cast<const BindingCallbackBase*>(component))
                check(*component, callback->ModelHolderBase, callback->Target, &ViewModelService::HasMethod);
        }
    }
    // Without this the test would pass when no template was found at all.
    EXPECT_GT(checked, 0);
}

TEST_F(ContentBindingsTest, TemplatesLoadWithoutAMistakeAndHaveShortLines) {
    for (const std::string& path : AssetStore::Paths()) {
        const std::string& file = AssetStore::Files(path)->front().Path;
        if (file.find("/templates/") == std::string::npos || !file.ends_with(".json")) continue;
        // The result is dropped: what matters is what loading writes to the log, which is read
        // after the loop.
        Resources::Load<SceneObject>(path);
        std::ifstream lines(file);
        int32_t number = 1;
        for (std::string line; std::getline(lines, line); ++number)
            EXPECT_LE(line.size(), 120u) << file << ":" << number;
    }
    for (const std::string& line : log.Lines) ADD_FAILURE() << line;
}

} // namespace orvanta
