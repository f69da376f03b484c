#pragma once

#include "engine/ui/layout/LayoutGroup.h"
#include "ui/mvvm/ViewModelList.h"
#include "ui/skins/CardItemViewModelBase.h"

namespace orvanta {

struct ModuleItemsGroup { // one group of the list from which a module is chosen
    ModuleItemsGroup() = default;
    ModuleItemsGroup(std::string title, const std::vector<CardItem>& moduleItems);
    std::string Title;
    std::vector<Ref<CardItemViewModelBase>> ModuleItems;
};

class ModuleItemsGroupViewModel : public ViewModel<ModuleItemsGroup>, public IScrollItemData {
public:
    Property<std::string> Title;
    Property<bool> TitleIsActive;
    Property<Padding> GroupPadding;
    ScrollItemDataViewList<CardItemViewModelBase> Modules;
    void UpdateStaticData() override;
    std::string Name() const override { return {}; }
    BOOST_DESCRIBE_CLASS(ModuleItemsGroupViewModel, (), (Title, TitleIsActive, GroupPadding, Modules), (), ())
};

struct SelectModuleClassData { // The screen on which a module is chosen shows this.
    enum class States : int32_t { Loading = 0, Content = 1 };
    States CurrentState = States::Loading;
    std::string Title, Level, IconId; // of the building
    std::vector<Ref<ModuleItemsGroupViewModel>> ModuleGroups;
    const std::string& Name() const { return Title; }
};

} // namespace orvanta
