/*
 * Holds the model, view model, holder and form for the window of a unit. The model is moved into
 * the view model, whose UpdateStaticData turns it into bindable properties. The two clicks take
 * different ways out: closing goes through the form's own action, upgrading through an event of
 * the view model's class.
 */
#pragma once

#include "model/world/Label.h"
#include "ui/forms/UIActions.h"
#include "ui/infolines/LineInfoModel.h"
#include "ui/mvvm/Property.h"
#include "ui/mvvm/ViewModel.h"
#include "ui/mvvm/ViewModelHolder.h"
#include "ui/widgets/UIButtonModel.h"
#include "ui/widgets/UIFormWithInfoPopup.h"

namespace orvanta {

struct UIFormUnitInfoModel { // one kind of unit, as the scripts describe it
    Label Title, Description, Level;
    std::vector<LineInfoModel> LineInfoData;
    std::vector<FieldInfoModel> FieldInfoData;
    std::string Prefab;
    Ref<UIButtonModel> UpgradeButton;
    BOOST_DESCRIBE_CLASS(UIFormUnitInfoModel, (),
                         (Title, Description, Level, LineInfoData, FieldInfoData, Prefab, UpgradeButton), (), ())
};

class UIFormUnitInfoViewModel : public ViewModel<UIFormUnitInfoModel> {
public:
    // All view models of this class share this one event, and it carries no argument, so a
    // listener cannot tell from it which unit was meant. It lives as long as the program, so a
    // listener is not dropped together with a view model.
    static inline Event<> UpgradeButtonClicked;

    explicit UIFormUnitInfoViewModel(UIFormUnitInfoModel model) { SetModel(std::move(model)); }

    // PrefabModel gets the model's Prefab string, while the others get the texts of the labels of
    // the same name.
    Property<std::string> Title, Description, Level, PrefabModel;
    Property<std::optional<std::vector<LineInfoModel>>> LineInfoCollection;
    Property<std::optional<std::vector<FieldInfoModel>>> FieldInfoCollection;
    Property<Ref<UIButtonViewModel>> UpgradeButton;

    void UpdateStaticData() override;
    void OnUpgradeButtonClicked() { UpgradeButtonClicked(); }
    BOOST_DESCRIBE_CLASS(UIFormUnitInfoViewModel, (),
                         (Title, Description, Level, PrefabModel, LineInfoCollection, FieldInfoCollection,
                          UpgradeButton, OnUpgradeButtonClicked),
                         (), ())
};

class UIFormUnitInfoViewModelHolder : public ViewModelHolder<UIFormUnitInfoViewModel> {
    BOOST_DESCRIBE_CLASS(UIFormUnitInfoViewModelHolder, (ViewModelHolderBase), (), (), ())
};

class UIFormUnitInfo : public UIFormWithInfoPopup { // It describes a unit, and offers its next level.
public:
    UIAction<> CloseClicked;

    void OnCloseClicked() { InvokeUIAction(CloseClicked); }
    BOOST_DESCRIBE_CLASS(UIFormUnitInfo, (UIFormWithInfoPopup), (OnCloseClicked), (), ())
};

} // namespace orvanta
